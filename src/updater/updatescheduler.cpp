#include "updater/updatescheduler.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "updater/updatechecker.h"

#include <QCoreApplication>
#include <QTimer>
#include <chrono>

namespace {

void runScheduledCheck()
{
    constexpr int afterCapture = 30000;
    const Settings *settings = Settings::instance();
    if (!settings->value(keys::updateCheckOnStart).toBool())
        return;
    if (Scheduler::isCaptureActive && Scheduler::isCaptureActive()) {
        Scheduler::checkForUpdate(afterCapture);
        return;
    }
    UpdateChecker::instance()->checkForUpdatesSilent();
    if (settings->value(keys::updateCheckEvery).toBool())
        Scheduler::checkForUpdate(-1);
}

QTimer *createTimer()
{
    auto *timer = new QTimer(QCoreApplication::instance());
    timer->setSingleShot(true);
    timer->setTimerType(Qt::VeryCoarseTimer);
    QObject::connect(timer, &QTimer::timeout, timer, &runScheduledCheck);
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, timer, &QTimer::stop);
    return timer;
}

int configuredInterval()
{
    const std::chrono::hours interval(Settings::instance()->value(keys::updateCheckInterval).toInt());
    return int(std::chrono::milliseconds(interval).count());
}

} // namespace

void Scheduler::checkForUpdate(int delayMs)
{
    static QTimer *timer = createTimer();
    timer->stop();
    if (delayMs == 0)
        runScheduledCheck();
    else
        timer->start(delayMs < 0 ? configuredInterval() : delayMs);
}
