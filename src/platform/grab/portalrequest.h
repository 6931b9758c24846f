#pragma once

#include <QDBusMessage>
#include <QObject>
#include <QVariantMap>

// A question to the desktop portal, which answers with a signal: perhaps before the call has returned, perhaps only
// after the user has decided something, perhaps never. Deletes itself after the answer.
class PortalRequest : public QObject
{
    Q_OBJECT

public:
    static constexpr uint succeeded = 0;
    static constexpr uint cancelled = 1; // by the user; other codes: refused or failed
    static constexpr uint noService = uint(-1);

    PortalRequest(const QString &token, QObject *parent); // the "handle_token" of the call
    ~PortalRequest() override;

    void send(const QDBusMessage &call);

signals:
    void ended(uint code, const QVariantMap &values); // once

private slots:
    void gotScreenshotResponse(uint code, const QVariantMap &values);

private:
    void subscribe(const QString &path);
    void unsubscribe();
    void end(uint code, const QVariantMap &values);

    QString m_path;
    bool m_isOver = false;
};
