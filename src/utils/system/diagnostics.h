#pragma once

#include <QString>

class QThread;

void logApplicationInfo();
void logScreenInfo();

// Stops a worker thread: asks it to end, and terminates it when it hasn't ended in time. -1 waits without limit.
// One that still runs then has no parent any more and must not be deleted.
void quitThreadOrTerminate(const QString &name, QThread *thread, int timeoutMs);
