#pragma once

#include <QDBusMessage>
#include <QEventLoop>

// Calls a service of the session and delivers events until it has answered: it may wait for this program in turn.
// The result is no reply when the call failed or the program is to end.
QDBusMessage callAndWait(const QDBusMessage &call, QEventLoop::ProcessEventsFlags events = QEventLoop::AllEvents);
