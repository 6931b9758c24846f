#include "utils/async/pendingwork.h"

#include "app/applog.h"

#include <QAbstractEventDispatcher>
#include <QDeadlineTimer>
#include <QThreadPool>

void finishPendingWork(int longestMs)
{
    constexpr int pause = 20;

    const QDeadlineTimer deadline(longestMs);
    QAbstractEventDispatcher *events = QAbstractEventDispatcher::instance();
    while (!QThreadPool::globalInstance()->waitForDone(pause) ||
           events->processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::ExcludeSocketNotifiers)) {
        if (deadline.hasExpired()) {
            logging::warn("The program ends before all of its work is done");
            return;
        }
    }
}
