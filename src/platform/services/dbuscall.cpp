/*
 * Sends the call without blocking, then runs a nested event loop until the watcher reports an
 * answer or the application quits.
 */
#include "platform/services/dbuscall.h"

#include <QDBusConnection>
#include <QDBusPendingCallWatcher>

QDBusMessage callAndWait(const QDBusMessage &call, QEventLoop::ProcessEventsFlags events)
{
    const QDBusPendingCallWatcher answer(QDBusConnection::sessionBus().asyncCall(call));
    QEventLoop loop;
    QObject::connect(&answer, &QDBusPendingCallWatcher::finished, &loop, &QEventLoop::quit);
    loop.exec(events);
    return answer.reply();
}
