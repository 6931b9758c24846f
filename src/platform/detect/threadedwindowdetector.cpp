/*
 * Sends queries by signal to a WindowDetector on a worker thread and passes its answers on from
 * the thread this object lives in. prepare() starts or wakes the worker with a fresh snapshot,
 * sleep() lets it idle and finish() retires it. One hover query is in work at a time, and its
 * answer sends the next. A timer runs during an element search; when it fires, the worker is
 * replaced. The queue, the flags and the worker's number have no lock and belong to this object's
 * thread.
 */
#include "platform/detect/threadedwindowdetector.h"

#include "app/applog.h"

#include <QCoreApplication>
#include <QThread>
#include <QTimer>

ThreadedWindowDetector *ThreadedWindowDetector::instance()
{
    // The application object owns it, so the first call must come after that object is made, and
    // none after it is gone.
    static auto *const detector =
        new ThreadedWindowDetector([] { return WindowDetector::create(); }, QCoreApplication::instance());
    return detector;
}

ThreadedWindowDetector::ThreadedWindowDetector(DetectorFactory factory, QObject *parent)
    : QObject(parent), m_factory(std::move(factory)), m_watchdog(new QTimer(this))
{
    constexpr int longestSearch = 500;
    m_watchdog->setInterval(longestSearch);
    m_watchdog->setSingleShot(true);
    connect(m_watchdog, &QTimer::timeout, this, &ThreadedWindowDetector::onWatchdogTimeout);
    connect(this, &ThreadedWindowDetector::queryParentRect, this, &ThreadedWindowDetector::clearPendingQueries);
    connect(this, &ThreadedWindowDetector::queryChildRect, this, &ThreadedWindowDetector::clearPendingQueries);
    connect(this, &ThreadedWindowDetector::updateDesktop, this, &ThreadedWindowDetector::rememberDesktop);
}

ThreadedWindowDetector::~ThreadedWindowDetector() { finish(); }

bool ThreadedWindowDetector::isReady() const { return m_detector && m_ready; }

int ThreadedWindowDetector::pendingQueryCount() const { return int(m_queries.size()); }

void ThreadedWindowDetector::setup()
{
    if (m_detector)
        return;
    m_thread = new QThread;
    m_thread->setObjectName("window detector");
    // The factory must give an object without a parent, because moveToThread() refuses others. The
    // snapshot is set by a direct call, which has to come before the move.
    m_detector = m_factory();
    m_detector->setSnapshot(WindowSnapshot::take());
    m_detector->moveToThread(m_thread);
    // At the program's end nobody would deliver a deleteLater() any more.
    connect(m_thread, &QThread::finished, m_detector, [detector = m_detector] { delete detector; });
    connect(m_thread, &QThread::finished, m_thread, &QObject::deleteLater);
    connectDetector();
    m_thread->start(QThread::InheritPriority);
}

void ThreadedWindowDetector::connectDetector()
{
    using Self = ThreadedWindowDetector;
    connect(this, &Self::snapshotTaken, m_detector, &WindowDetector::setSnapshot);
    connect(this, &Self::prepared, m_detector, &WindowDetector::prepare);
    connect(this, &Self::updateDesktop, m_detector, &WindowDetector::updateDesktop);
    connect(this, &Self::clear, m_detector, &WindowDetector::clear);
    connect(this, &Self::clearLevels, m_detector, &WindowDetector::clearLevels);
    connect(this, &Self::queryRect, m_detector, &WindowDetector::queryRect);
    connect(this, &Self::queryParentRect, m_detector, &WindowDetector::queryParentRect);
    connect(this, &Self::queryChildRect, m_detector, &WindowDetector::queryChildRect);

    // Answers may still be on their way when their worker has been given up.
    const auto fromWorker = [this, worker = m_worker](auto handler) {
        return [this, worker, handler](const auto &...values) {
            // When worker 0 is given up, m_worker becomes 1. An answer of worker 0 that was
            // already queued still arrives, compares 0 with 1 and is dropped.
            if (worker == m_worker)
                (this->*handler)(values...);
        };
    };
    connect(m_detector, &WindowDetector::gotRect, this, fromWorker(&Self::onResult));
    connect(m_detector, &WindowDetector::readyForQuery, this, fromWorker(&Self::onReady));
    connect(m_detector, &WindowDetector::elementDetectionStarted, this, fromWorker(&Self::onElementDetectionStarted));
    connect(m_detector, &WindowDetector::elementDetectionEnded, this, fromWorker(&Self::onElementDetectionEnded));
}

void ThreadedWindowDetector::prepare(const QRect &desktopRect)
{
    rememberDesktop(desktopRect);
    if (m_thread && !m_thread->isRunning())
        finish(); // the system had no room for one more thread; now it may
    setup();
    resetQueries();
    m_thread->setPriority(QThread::HighPriority);
    // Both signals are queued to the same thread and arrive in this order, so the worker prepares
    // with the new snapshot. After an invalid argument the last valid rectangle is sent.
    emit snapshotTaken(WindowSnapshot::take());
    emit prepared(m_desktopRect);
}

void ThreadedWindowDetector::rememberDesktop(const QRect &desktopRect)
{
    if (desktopRect.isValid())
        m_desktopRect = desktopRect;
}

void ThreadedWindowDetector::sleep()
{
    resetQueries();
    if (m_thread)
        m_thread->setPriority(QThread::LowestPriority);
}

void ThreadedWindowDetector::finish(unsigned long timeout)
{
    resetQueries();
    m_watchdog->stop();
    if (!m_detector)
        return;
    disconnect(this, nullptr, m_detector, nullptr);
    disconnect(m_detector, nullptr, this, nullptr);
    ++m_worker;
    m_detector = nullptr; // its thread deletes it
    QThread *const thread = std::exchange(m_thread, nullptr);
    // A worker in the middle of a search sees quit() only after it, hence the time limit. One that
    // ends in time is deleted here; its own deleteLater() covers the other case.
    thread->quit();
    if (thread->wait(timeout))
        delete thread;
    else // ending it by force could leave a lock of the whole process behind; it deletes itself when it gets on
        logging::warn("The window detector is stuck and was left behind");
}

void ThreadedWindowDetector::queryRectQueued(const QPoint &screenPos, bool deepScan, int requestId,
                                             const WindowDetector::ResultChecker &condition)
{
    // With one query in work and B, C and D waiting, a new E pushes out B, which then gets no
    // answer. The condition runs on the worker's thread and must not touch widgets.
    constexpr int mostWaiting = 3;
    if (!m_detector)
        return;
    m_queries.append({screenPos, deepScan, requestId, condition});
    while (m_queries.size() > mostWaiting)
        m_queries.removeFirst();
    if (!m_busy)
        consumeQueries();
}

void ThreadedWindowDetector::consumeQueries()
{
    if (m_queries.isEmpty())
        return;
    const DetectionQuery query = m_queries.takeFirst();
    m_busy = true;
    emit queryRect(query.screenPos, query.deepScan, query.requestId, query.condition);
}

void ThreadedWindowDetector::clearPendingQueries()
{
    m_queries.clear();
    m_busy = false;
}

void ThreadedWindowDetector::resetQueries()
{
    clearPendingQueries();
    m_inspectedTitle.clear();
    m_inspectedHandle = 0;
    m_ready = false;
}

void ThreadedWindowDetector::onResult(const QRect &rect, int requestId)
{
    m_busy = false;
    // The next query goes out before the listeners hear of this one, so the worker doesn't idle
    // while they react.
    consumeQueries();
    emit gotRect(rect, requestId);
}

void ThreadedWindowDetector::onReady(bool ready)
{
    emit readyForQuery(ready);
    m_ready = ready;
}

void ThreadedWindowDetector::onElementDetectionStarted(const QString &title, WId handle)
{
    m_inspectedTitle = title;
    m_inspectedHandle = handle;
    // Starting again resets the 500 ms, so they are counted per element search, not per query.
    m_watchdog->start();
}

void ThreadedWindowDetector::onElementDetectionEnded(const QString &, WId)
{
    m_inspectedTitle.clear();
    m_inspectedHandle = 0;
    m_watchdog->stop();
}

void ThreadedWindowDetector::onWatchdogTimeout()
{
    constexpr unsigned long lastChance = 10;
    logging::debug("Restarting unresponsive window detector...");
    // Title and handle are read first, because finish() clears them. prepare() then builds a new
    // worker, as finish() has left m_detector null.
    if (WindowDetector::shouldRecordCrash(m_inspectedHandle))
        addToCrashList(m_inspectedTitle);
    finish(lastChance);
    prepare(m_desktopRect);
}
