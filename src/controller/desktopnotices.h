#pragma once

#include "app/broadcaster.h"

#include <QDBusPendingReply>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <memory>

// Shows notices where no tray icon of the program's own can: by the service of the desktop, else in a corner of the
// screen. Owned by the tray icon.
class DesktopNotices : public QObject
{
    Q_OBJECT

public:
    explicit DesktopNotices(QObject *parent = nullptr);

    void show(const Bubble &bubble);

    QList<Bubble> withdraw();   // those on the screen; the service takes a moment
    bool isWithdrawing() const; // in that moment

private slots:
    void follow(uint id, const QString &action);
    void forget(uint id, uint reason);

private:
    struct Notice
    {
        Bubble bubble;
        QDeadlineTimer end; // of its time on the screen; some desktops keep it in a list then
        QElapsedTimer sinceSent{};
        uint id = 0; // the service hasn't answered yet
        bool isWithdrawn = false;
    };

    void replaceUnanswered(const std::shared_ptr<Notice> &notice);
    void onAnswered(const std::shared_ptr<Notice> &notice, const QDBusPendingReply<uint> &answer);

    QList<std::shared_ptr<Notice>> m_notices;
    bool m_isServiceSilent = false; // the last notice got no answer yet
};
