#pragma once

#include <QList>
#include <QMetaType>
#include <QObject>
#include <QSystemTrayIcon> // names the icons of bubbles
#include <functional>

struct Bubble
{
    QString title;
    QString message;
    int icon = 1; // QSystemTrayIcon::MessageIcon
    int msecs = 2000;
    std::function<void()> onClicked;
};
using Tip = quint32; // one bit for each tip
enum class TrayStatus { Normal = 0, Busy = 1 };
Q_DECLARE_METATYPE(Bubble)
Q_DECLARE_METATYPE(TrayStatus)

// Carries notices from any component to the tray icon. Bubbles that come before the icon exists are kept.
class Broadcaster : public QObject
{
    Q_OBJECT

public:
    static Broadcaster *instance(); // null once the process is ending

    QList<Bubble> takePendingBubbles(); // from now on requests go to the other receivers only

signals:
    void requestBubble(const Bubble &bubble);
    void trayStatusChanged(TrayStatus status);
    void tipClicked(Tip tipID);
    void updateReport(const QString &msg, const QString &changelog);

private:
    Broadcaster();
    ~Broadcaster() override;

    QList<Bubble> m_pending;
};

using ShowBubble = std::function<void(const Bubble &)>;
void showBubble(const Bubble &bubble); // from any component; nothing happens once the process is ending
