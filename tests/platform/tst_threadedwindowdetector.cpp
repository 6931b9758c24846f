/*
 * Tests ThreadedWindowDetector with workers whose deep searches stop at a gate until the test lets
 * them pass. That fixes which query is running and which ones wait, without relying on slow work.
 * init() starts each test with a closed gate and one ready worker; the tests queue numbered
 * queries and read the numbers of the answers. cleanup() opens the gate before it destroys the
 * detector.
 */
#include "platform/detect/threadedwindowdetector.h"

#include <QSemaphore>
#include <QSignalSpy>
#include <QTest>

namespace {

QSemaphore gate; // lets one deep search pass

// Answers hover queries with a rectangle at the point; deep ones wait at the gate first.
class GatedDetector : public WindowDetector
{
public:
    int levelCount() const override { return 1; }
    QRect levelRect(int) const override { return {0, 0, 1000, 1000}; }
    QRect subRectAt(int, const QPoint &, const QRect &) const override { return {}; }
    QString levelTitle(int) const override { return {}; }
    bool isPinnedLevel(int) const override { return false; }
    bool forcesDeepScan(int) const override { return false; }
    QRect elementRect(int, const QPoint &pos, const QRect &, bool *) override
    {
        // The two signals enclose the wait, so from outside a closed gate looks like a search that
        // has begun and doesn't end.
        emit elementDetectionStarted("window", 5);
        gate.acquire();
        emit elementDetectionEnded("window", 5);
        return {pos, QSize(10, 10)};
    }
    void prepare(const QRect &desktopRect) override
    {
        WindowDetector::prepare(desktopRect);
        emit readyForQuery(true);
    }
    void clear() override { emit readyForQuery(false); }
};

// The second argument of gotRect is the number given with the query.
QList<int> idsOf(const QSignalSpy &answers)
{
    QList<int> ids;
    for (const auto &answer : answers)
        ids.append(answer[1].toInt());
    return ids;
}

} // namespace

class TestThreadedWindowDetector : public QObject
{
    Q_OBJECT

private slots:
    void init()
    {
        // cleanup() leaves permits behind, and with them a deep search would not wait.
        while (gate.tryAcquire())
            ;
        m_workers = 0;
        // Called for each worker, so a count of 2 means that the first one has been replaced.
        m_detector = std::make_unique<ThreadedWindowDetector>([this] {
            ++m_workers;
            return new GatedDetector;
        });
        m_detector->prepare(QRect(0, 0, 1000, 1000));
        QTRY_VERIFY(m_detector->isReady());
    }
    void cleanup()
    {
        // A worker still held at the gate could not finish otherwise.
        gate.release(100);
        m_detector.reset();
    }

    void onlyTheNewestQueriesWait()
    {
        QSignalSpy answers(m_detector.get(), &ThreadedWindowDetector::gotRect);
        // Query 1 reaches the gate and can't be called back. Of the other five the newest three
        // stay, so 2 and 3 get no answer.
        for (int id = 1; id <= 6; ++id)
            m_detector->queryRectQueued(QPoint(id, id), true, id);
        gate.release(10);
        QTRY_COMPARE(answers.size(), 4);
        QCOMPARE(idsOf(answers), QList<int>({1, 4, 5, 6}));
        QCOMPARE(answers.last()[0].toRect(), QRect(6, 6, 10, 10));
    }

    void wheelStepsDropWhatWaits()
    {
        QSignalSpy answers(m_detector.get(), &ThreadedWindowDetector::gotRect);
        m_detector->queryRectQueued(QPoint(1, 1), true, 1);
        m_detector->queryRectQueued(QPoint(2, 2), true, 2);
        // Query 1 is already running and is answered, but 2 is still waiting and gives way to the
        // step.
        emit m_detector->queryChildRect(QPoint(50, 50), QRect(), 3);
        gate.release(10);
        QTRY_COMPARE(answers.size(), 2);
        QCOMPARE(idsOf(answers), QList<int>({1, 3}));
        // A later hover query has to work as usual.
        m_detector->queryRectQueued(QPoint(4, 4), false, 4);
        QTRY_COMPARE(answers.size(), 3);
    }

    void stuckSearchIsReplacedAtOnce()
    {
        QSignalSpy answers(m_detector.get(), &ThreadedWindowDetector::gotRect);
        // The gate stays closed, so this search can't end by itself.
        m_detector->queryRectQueued(QPoint(1, 1), true, 1);
        QTRY_COMPARE(m_workers, 2); // given up
        QTRY_VERIFY(m_detector->isReady());
        m_detector->queryRectQueued(QPoint(2, 2), false, 2);
        QTRY_COMPARE(answers.size(), 1);
        // The first worker now finishes query 1, whose answer must not turn up among the others.
        gate.release(1); // the old one gets on: nobody listens any more
        m_detector->queryRectQueued(QPoint(3, 3), false, 3);
        QTRY_COMPARE(answers.size(), 2);
        QCOMPARE(idsOf(answers), QList<int>({2, 3}));
    }

    void sleepForgetsQueriesAndReadiness()
    {
        // One query runs and one waits: sleep() has to forget both.
        m_detector->queryRectQueued(QPoint(1, 1), true, 1);
        m_detector->queryRectQueued(QPoint(2, 2), true, 2);
        m_detector->sleep();
        QVERIFY(!m_detector->isReady());
        QCOMPARE(m_detector->pendingQueryCount(), 0);
    }

private:
    std::unique_ptr<ThreadedWindowDetector> m_detector;
    int m_workers = 0;
};

QTEST_MAIN(TestThreadedWindowDetector)
#include "tst_threadedwindowdetector.moc"
