/*
 * Waits for the pools and delivers events in turn until both are idle or the time is up.
 */
#include "utils/async/pendingwork.h"

#include "app/applog.h"
#include "utils/async/pools.h"

#include <QAbstractEventDispatcher>
#include <QDeadlineTimer>

void finishPendingWork(int longestMs)
{
    constexpr int pause = 20;

    const QDeadlineTimer deadline(longestMs);
    QAbstractEventDispatcher *events = QAbstractEventDispatcher::instance();
    // Events are delivered only once the pools are idle. One that was handled may have begun new
    // work, so both are asked again.
    while (!waitForBackground(pause) ||
           events->processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::ExcludeSocketNotifiers)) {
        if (deadline.hasExpired()) {
            logging::warn("The program ends before all of its work is done");
            return;
        }
    }
}
