/*
 * Checks the chaining of futures: a deferred is settled by hand, observe wraps a future or a
 * signal, and subscribe or context adds a step whose own future can be observed in turn. Results,
 * cancelling, exceptions and progress are followed through such chains, then through combinations
 * and time limits. Steps may need the event loop to run, so the tests settle a source and then
 * wait with QTRY_VERIFY. The last test covers Work, which counts as left while a future it awaits
 * is unfinished.
 */
#include "app/work.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"

#include <QElapsedTimer>
#include <QSemaphore>
#include <QSignalSpy>
#include <QTest>
#include <QThread>
#include <QTimer>
#include <QtConcurrentRun>

using namespace FutureChain;

// The signals cover three shapes: no argument, several arguments of which only the first becomes
// the result, and a QVariant that is passed on as it is.
class Sender : public QObject
{
    Q_OBJECT

signals:
    void done();
    void counted(int count, const QString &text);
    void changed(const QVariant &value);
};

class TestFutureChain : public QObject
{
    Q_OBJECT

private slots:
    void firstFinishWins();
    void lastHandleCancels();
    void continuationRunsLaterInItsThread();
    void functorReturnsAnything();
    void cancellingTravelsBothWays();
    void deadContextCancels();
    void missingResultCancels();
    void exceptionIsKept();
    void progressAddsUp();
    void signalByPointer();
    void signalByName_data();
    void signalByName();
    void combination_data();
    void combination();
    void emptyCombinationIsCancelled();
    void combinedProgress();
    void delays();
    void settlesInTime();
    void manyThreads();
    void workIsLeftUntilAllItsStepsHaveEnded();
};

// Whichever call settles a deferred first decides, and later ones are ignored. After cancel() the
// 5 isn't even stored, and after complete(5) a cancel() changes nothing.
void TestFutureChain::firstFinishWins()
{
    auto canceled = deferred<int>();
    canceled.cancel();
    canceled.complete(5);
    QVERIFY(canceled.future().isCanceled());
    QCOMPARE(canceled.future().resultCount(), 0);

    auto completed = deferred<int>();
    completed.complete(5);
    completed.cancel();
    QVERIFY(!completed.future().isCanceled());
    QCOMPARE(completed.future().result(), 5);
}

// When the last handle goes away unsettled, nobody can deliver a result any more, so the future is
// cancelled instead of leaving its waiters hanging. The pointer lets the test choose that moment.
void TestFutureChain::lastHandleCancels()
{
    auto handle = std::make_unique<Deferred<int>>(deferred<int>());
    const QFuture<int> future = handle->future();
    QVERIFY(!future.isFinished());
    handle.reset();
    QVERIFY(future.isFinished() && future.isCanceled());
}

void TestFutureChain::continuationRunsLaterInItsThread()
{
    QThread thread;
    QObject context;
    // The functor runs in the thread its context lives in, so the object has to be moved there
    // first. The thread's default run() provides the event loop that delivers the call.
    context.moveToThread(&thread);
    thread.start();

    QThread *ranIn = nullptr;
    const QFuture<void> done =
        observe(makeFinishedFuture(3)).context(&context, [&](int) { ranIn = QThread::currentThread(); }).future();
    QThread *subscribedIn = nullptr;
    const QFuture<void> subscribed =
        observe(makeFinishedFuture()).subscribe([&] { subscribedIn = QThread::currentThread(); }).future();
    // The source has already finished, yet the functor must not run inside subscribe(). ranIn
    // can't be checked here, as the other thread may be writing it just now.
    QVERIFY(!subscribedIn);
    QTRY_VERIFY(done.isFinished() && subscribed.isFinished());
    QCOMPARE(ranIn, &thread);
    QCOMPARE(subscribedIn, QCoreApplication::instance()->thread());
    // The thread must have ended before the locals are destroyed: the context lives in it, and
    // destroying a running QThread aborts the program.
    thread.quit();
    thread.wait();
}

// What a functor returns decides the next future: a plain value becomes its result, nothing gives
// a QFuture<void>, and a returned future is followed to its end rather than nested. A functor may
// take the result or leave it out.
void TestFutureChain::functorReturnsAnything()
{
    const auto source = observe(QtConcurrent::run([] { return QStringLiteral("12"); }));
    const QFuture<int> value = source.subscribe([](const QString &text) { return text.toInt(); }).future();
    auto inner = deferred<int>();
    const QFuture<int> followed = source.subscribe([&] { return inner.future(); }).future();
    const QFuture<void> chained = observe(followed).subscribe([] {}).future();

    QTRY_VERIFY(value.isFinished());
    QCOMPARE(value.result(), 12);
    // The functor has returned by now or soon will, but its step stays open until inner is
    // settled, and then takes over the 7.
    QVERIFY(!followed.isFinished());
    inner.complete(7);
    QTRY_VERIFY(chained.isFinished());
    QCOMPARE(followed.result(), 7);
}

void TestFutureChain::cancellingTravelsBothWays()
{
    bool called = false;
    bool told = false;
    auto source = deferred<int>();
    // The second functor of context() is called on cancelling, in place of the first. It is only
    // told: the steps after it are cancelled all the same.
    const auto last = observe(source.future())
                          .context(
                              this, [&] { called = true; }, [&] { told = true; })
                          .subscribe([&] { called = true; })
                          .future();
    source.cancel();
    QTRY_VERIFY(last.isFinished());
    QVERIFY(last.isCanceled() && told && !called);

    auto other = deferred<int>();
    auto inner = deferred<void>();
    // Two ways back up the chain: downstream has to reach the source it still waits for, following
    // the future that its functor has returned.
    QFuture<void> downstream = observe(other.future()).subscribe([] {}).future();
    QFuture<void> following = observe(makeFinishedFuture()).subscribe([&] { return inner.future(); }).future();
    QTest::qWait(1); // lets the second one follow
    downstream.cancel();
    following.cancel();
    QTRY_VERIFY(other.future().isCanceled() && inner.future().isCanceled());
}

// The step is cancelled inside reset(), without the event loop. Completing the source afterwards
// must not call a functor whose context is gone, and processEvents() gives a wrongly queued call
// the chance to show up.
void TestFutureChain::deadContextCancels()
{
    auto source = deferred<int>();
    auto context = std::make_unique<QObject>();
    bool called = false;
    const QFuture<void> next = observe(source.future()).context(context.get(), [&] { called = true; }).future();
    context.reset();
    QVERIFY(next.isCanceled() && next.isFinished());
    source.complete(1);
    QCoreApplication::processEvents();
    QVERIFY(!called);
}

void TestFutureChain::missingResultCancels()
{
    // A QFutureInterface can finish with neither a result nor a cancellation. A functor that wants
    // an int then has nothing to be called with, so its step is cancelled.
    QFutureInterface<int> empty(QFutureInterfaceBase::Running);
    bool called = false;
    const QFuture<void> next = observe(empty.future()).subscribe([&](int) { called = true; }).future();
    empty.reportFinished();
    QTRY_VERIFY(next.isFinished());
    QVERIFY(next.isCanceled() && !called);
}

void TestFutureChain::exceptionIsKept()
{
    // Both overrides are needed to keep the type: those of QException would throw and copy just
    // the base class, and the check for Failure would not be met.
    class Failure : public QException
    {
    public:
        void raise() const override { throw *this; }
        QException *clone() const override { return new Failure(*this); }
    };
    QFuture<void> known = observe(makeFinishedFuture()).subscribe([] { throw Failure(); }).future();
    // An int is no QException and can't be cloned by Qt, so it arrives as QUnhandledException.
    QFuture<void> unknown = observe(makeFinishedFuture()).subscribe([] { throw 5; }).future();
    QTRY_VERIFY(known.isFinished() && unknown.isFinished());
    QVERIFY(known.isCanceled());
    QVERIFY_EXCEPTION_THROWN(known.waitForFinished(), Failure);
    QVERIFY_EXCEPTION_THROWN(unknown.waitForFinished(), QUnhandledException);
}

// A step shows the progress of its source and, once it follows another future, the sum of both.
void TestFutureChain::progressAddsUp()
{
    QFutureInterface<void> source(QFutureInterfaceBase::Running);
    source.setProgressRange(0, 10);
    source.setProgressValue(3);
    QFutureInterface<void> target(QFutureInterfaceBase::Running);
    target.setProgressRange(0, 5);
    target.setProgressValue(4);

    auto result = deferred<void>();
    result.track(source.future());
    QCOMPARE(result.future().progressMaximum(), 10);
    const QFuture<void> next = observe(source.future()).subscribe([&] { return target.future(); }).future();
    QCOMPARE(next.progressValue(), 3);
    source.reportFinished();
    // The ranges add up to 10 + 5 = 15. The value is 3 + 4 = 7, since the finished source counts
    // with the 3 it had reached, not with its full 10.
    QTRY_COMPARE(next.progressMaximum(), 15);
    QCOMPARE(next.progressValue(), 7);
    target.reportFinished();
    QTRY_VERIFY(next.isFinished());
}

void TestFutureChain::signalByPointer()
{
    auto sender = std::make_unique<Sender>();
    const QFuture<int> counted = observe(sender.get(), &Sender::counted).future();
    const QFuture<void> done = observe(sender.get(), &Sender::done).future();
    emit sender->counted(1, {});
    emit sender->counted(2, {});
    // The signal has been emitted twice, but its result is delivered only when events are
    // processed. The first emission counts, so the result is 1.
    QVERIFY(!counted.isFinished());
    QTRY_VERIFY(counted.isFinished());
    QCOMPARE(counted.result(), 1);

    QTimer timer;
    // Its only argument is Qt's private marker type, which must not become a result.
    const QFuture<void> timeout = observe(&timer, &QTimer::timeout).future(); // a private signal
    timer.start(1);
    QTRY_VERIFY(timeout.isFinished() && !timeout.isCanceled());

    QVERIFY(!done.isFinished());
    // A deleted sender can't emit any more, so what still waits for it is cancelled at once.
    sender.reset();
    QVERIFY(done.isCanceled());
}

void TestFutureChain::signalByName_data()
{
    QTest::addColumn<QString>("signal");
    QTest::addColumn<QVariant>("value");

    QTest::newRow("no argument") << "done()" << QVariant();
    // SIGNAL() puts a digit in front of the signature, so both spellings have to be understood.
    QTest::newRow("with the code") << SIGNAL(done()) << QVariant();
    QTest::newRow("first argument") << "counted(int,QString)" << QVariant(4);
    QTest::newRow("variant") << "changed(QVariant)" << QVariant("text");
}

void TestFutureChain::signalByName()
{
    QFETCH(QString, signal);
    Sender sender;
    const QFuture<QVariant> future = observe(&sender, signal).future();
    // Every row emits all three signals, so a future that listened to the wrong one would get a
    // different value.
    emit sender.done();
    emit sender.counted(4, {});
    emit sender.changed("text");
    QTRY_VERIFY(future.isFinished());
    QTEST(future.result(), "value");

    // Without its parentheses the name is no signature and matches nothing. The expected warning
    // must be announced before the call, and the test fails if it doesn't come.
    QTest::ignoreMessage(QtWarningMsg, "FutureChain::Private::Proxy: No such signal:  \"done\"");
    QVERIFY(observe(&sender, "done").future().isCanceled());
}

void TestFutureChain::combination_data()
{
    QTest::addColumn<int>("mode");
    QTest::newRow("fail fast") << int(Combinator::FailFast);
    QTest::newRow("all settled") << int(Combinator::AllSettled);
}

void TestFutureChain::combination()
{
    QFETCH(int, mode);
    auto first = deferred<int>();
    auto second = deferred<void>();
    auto third = deferred<QString>();
    // The lambda lets the combinator go out of scope while its parts are still open, so the
    // combination has to live on without it.
    const auto all =
        [&] {
            return (combine(Combinator::Mode(mode)) << first.future() << second.future() << third.future()).future();
        }()
            .future();

    first.complete(1);
    second.cancel();
    // FailFast ends with the first cancelled part and cancels those still open. AllSettled waits
    // for third as well, yet ends cancelled too, because second was.
    if (mode == Combinator::FailFast) {
        QTRY_VERIFY(all.isFinished());
        QTRY_VERIFY(third.future().isCanceled());
    } else {
        // Gives a wrong early end the time to happen before the check.
        QTest::qWait(10);
        QVERIFY(!all.isFinished());
        third.complete("x");
        QTRY_VERIFY(all.isFinished());
    }
    QVERIFY(all.isCanceled());

    const auto good = (combine() << makeFinishedFuture(1) << makeFinishedFuture()).future().future();
    QTRY_VERIFY(good.isFinished());
    QVERIFY(!good.isCanceled());
}

void TestFutureChain::emptyCombinationIsCancelled()
{
    // No part could ever settle it, so it is cancelled from the start.
    const QFuture<void> future = combine().future().future();
    QVERIFY(future.isCanceled() && future.isFinished());
}

void TestFutureChain::combinedProgress()
{
    QFutureInterface<void> measured(QFutureInterfaceBase::Running);
    measured.setProgressRange(0, 50);
    auto plain = deferred<void>();
    const QFuture<void> all = (combine() << measured.future() << plain.future()).future().future();
    // A part without a range of its own counts as one step: 50 + 1 = 51.
    QCOMPARE(all.progressMaximum(), 51);
    measured.setProgressValue(20);
    QTRY_COMPARE(all.progressValue(), 20);
    // Finishing counts a part as complete: its share rises from 20 to the whole 50, while plain
    // still adds nothing.
    measured.reportFinished();
    QTRY_COMPARE(all.progressValue(), 50);
}

// What takes too long goes on, though nobody waits for it any more.
void TestFutureChain::settlesInTime()
{
    // Far more than QTRY_VERIFY waits by default, so afterGiven can only end in time because given
    // was settled.
    constexpr int never = 60000;
    auto given = deferred<void>();
    auto silent = deferred<void>();
    const QFuture<void> afterGiven = settledWithin(given.future(), never);
    const QFuture<void> afterSilent = settledWithin(silent.future(), 20);
    QVERIFY(!afterGiven.isFinished() && !afterSilent.isFinished());
    // A cancelled future counts as settled, and the one that waited for it isn't cancelled itself.
    // silent runs into its 20 ms and must stay open and untouched.
    given.cancel();
    QTRY_VERIFY(afterGiven.isFinished() && afterSilent.isFinished());
    QVERIFY(!afterGiven.isCanceled() && !afterSilent.isCanceled());
    QVERIFY(!silent.future().isFinished() && !silent.future().isCanceled());
}

void TestFutureChain::delays()
{
    // With nothing to wait for, the future is finished on return, without the event loop.
    QVERIFY(delayFuture(0).isFinished());
    QVERIFY(delayFuture(-1).isFinished());
    QElapsedTimer timer;
    timer.start();
    const QFuture<void> delay = delayFuture(60);
    QVERIFY(!delay.isFinished());
    QTRY_VERIFY(delay.isFinished());
    // The bound is below 60 because timers may fire a little early.
    QVERIFY(timer.elapsed() >= 50);

    bool delivered = false;
    QMetaObject::invokeMethod(
        this, [&] { delivered = true; }, Qt::QueuedConnection);
    timer.restart();
    // The 3000 ms are a limit, not a fixed wait: the queued call must have been delivered and the
    // function be back before they are over.
    processEventsFor(3000);
    QVERIFY(delivered && timer.elapsed() < 3000);

    QTemporaryDir dir;
    const QString path = dir.filePath("late");
    // The file is made by a timer of this very thread, so it can only appear if waitForFile()
    // processes events while it waits.
    QTimer::singleShot(30, this, [&] { QVERIFY(QFile(path).open(QIODevice::WriteOnly)); });
    waitForFile(path, 5000, 5);
    QVERIFY(QFile::exists(path));
    timer.restart();
    // A file that never comes must use up the 40 ms. The check allows for a slightly early end.
    waitForFile(dir.filePath("never"), 40, 5);
    QVERIFY(timer.elapsed() >= 35);
}

// Finishing, following and dropping handles on many threads at once must neither crash nor lose a result.
void TestFutureChain::manyThreads()
{
    constexpr int count = 500;
    QAtomicInt sum = 0;
    QList<QFuture<void>> futures;
    for (int i = 0; i < count; ++i) {
        const auto made = QtConcurrent::run([] {
            auto value = deferred<int>();
            const QFuture<int> future = value.future();
            // The copy in the lambda keeps the deferred alive. Without it, value would be the last
            // handle, and its end would cancel the future before complete(1).
            QThreadPool::globalInstance()->start([value]() mutable { value.complete(1); });
            return future;
        });
        // made holds a future within a future: the first step returns the inner one to be
        // followed, the second adds its 1. The sum is 500 only if no result was lost or counted
        // twice.
        futures << observe(made)
                       .subscribe([](const QFuture<int> &inner) { return inner; })
                       .subscribe([&](int value) { sum += value; })
                       .future();
    }
    QTRY_VERIFY(std::all_of(futures.begin(), futures.end(), [](const auto &future) { return future.isFinished(); }));
    QCOMPARE(sum.loadRelaxed(), count);
}

void TestFutureChain::workIsLeftUntilAllItsStepsHaveEnded()
{
    // Compares names, so an empty one finds work that was begun without a name.
    const auto isLeft = [](const QString &name) {
        const QList<Work::Share> left = Work::left();
        return std::any_of(left.begin(), left.end(), [&](const Work::Share &work) { return work->name == name; });
    };
    QSemaphore disk;
    auto answer = deferred<void>();
    const Work::Share snip = Work::begin("snip");
    // Work that awaits nothing isn't left, even though it has begun.
    QVERIFY(!isLeft("snip"));
    snip->await(answer.future());
    QVERIFY(isLeft("snip"));
    // The semaphore starts at 0, so the job blocks until release() and the test decides when it
    // ends.
    const auto writing = runInBackground(WaitsFor::Others, [&] { disk.acquire(); });
    QVERIFY(isLeft({})); // whoever began it
    snip->await(writing);
    answer.complete();
    // The first of two awaited futures has ended, which must not drop the work while the other is
    // open.
    QVERIFY(isLeft("snip"));
    disk.release();
    QTRY_VERIFY(!isLeft("snip") && !isLeft({}));

    // Work that had nothing left can await something again. Cancelling ends a step as completing
    // does, here without the event loop.
    auto later = deferred<void>();
    snip->await(later.future());
    QVERIFY(isLeft("snip"));
    later.cancel();
    QVERIFY(!isLeft("snip"));
}

QTEST_GUILESS_MAIN(TestFutureChain)
#include "tst_futurechain.moc"
