#pragma once

#include "platform/detect/windowdetector.h"

#include <QList>
#include <functional>

class QThread;
class QTimer;

// Runs window detection on a thread of its own and hands the answers back on the GUI thread. Of the hover queries
// only the newest wait, and a search that gets stuck is replaced by a new worker.
class ThreadedWindowDetector : public QObject
{
    Q_OBJECT

public:
    using DetectorFactory = std::function<WindowDetector *()>;

    static ThreadedWindowDetector *instance();
    explicit ThreadedWindowDetector(DetectorFactory factory, QObject *parent = nullptr);
    ~ThreadedWindowDetector() override;

    bool isReady() const;
    int pendingQueryCount() const;

public slots:
    void setup();
    void prepare(const QRect &desktopRect);
    void queryRectQueued(const QPoint &screenPos, bool deepScan, int requestId = 0,
                         const WindowDetector::ResultChecker &condition = {});
    void sleep();
    void finish(unsigned long timeout = 200);

signals:
    // Commands to the worker.
    void snapshotTaken(const WindowSnapshot &snapshot);
    void prepared(const QRect &desktopRect);
    void updateDesktop(const QRect &desktopRect);
    void clear();
    void clearLevels();
    void queryRect(const QPoint &screenPos, bool deepScan, int requestId,
                   const WindowDetector::ResultChecker &condition);
    void queryParentRect(const QPoint &screenPos, const QRect &currRect, int requestId);
    void queryChildRect(const QPoint &screenPos, const QRect &currRect, int requestId);

    // Answers of the worker.
    void gotRect(const QRect &rect, int requestId);
    void readyForQuery(bool ready);

private:
    struct DetectionQuery
    {
        QPoint screenPos;
        bool deepScan = false;
        int requestId = 0;
        WindowDetector::ResultChecker condition;
    };

    void connectDetector();
    void rememberDesktop(const QRect &desktopRect);
    void consumeQueries();
    void clearPendingQueries();
    void resetQueries();
    void onResult(const QRect &rect, int requestId);
    void onReady(bool ready);
    void onElementDetectionStarted(const QString &title, WId handle);
    void onElementDetectionEnded(const QString &title, WId handle);
    void onWatchdogTimeout();

    DetectorFactory m_factory;
    WindowDetector *m_detector = nullptr; // lives on m_thread and dies with it
    QThread *m_thread = nullptr;
    int m_worker = 0; // number of the current worker
    QTimer *m_watchdog = nullptr;
    QString m_inspectedTitle;
    WId m_inspectedHandle = 0;
    QRect m_desktopRect; // the last valid one, for a new worker
    QList<DetectionQuery> m_queries;
    bool m_busy = false;
    bool m_ready = false;
};
