/*
 * Checks that background work still gets done when threads are short, and that a hopeless wait is
 * noticed. One test forbids the system new threads and then uses the lasting ones, another fills
 * the pool with blocked jobs, and the last one lets a child process run into a wait that can't
 * end. Semaphores hold jobs back until the situation under test is reached.
 */
#include "utils/async/jobpart.h"
#include "utils/async/pools.h"
#include "utils/async/waitguard.h"

#include <QImage>
#include <QSemaphore>
#include <QTest>
#include <array>
#include <csignal>
#include <cstdlib>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// While it lives, the system starts no more threads. No limit binds root.
class NoMoreThreads
{
public:
    NoMoreThreads()
    {
        ::getrlimit(RLIMIT_NPROC, &m_usual);
        // Only the soft limit goes down. An ordinary user may raise it again up to the hard limit,
        // but could not undo a lowered hard limit.
        const rlimit none{.rlim_cur = 1, .rlim_max = m_usual.rlim_max};
        ::setrlimit(RLIMIT_NPROC, &none);
        // The saved user ID remains 0, which lets the destructor become root again.
        if (m_isRoot)
            std::ignore = ::setresuid(nobody, nobody, 0);
    }
    // The rights of root come back first, then the limit, the reverse of the constructor's order.
    ~NoMoreThreads()
    {
        if (m_isRoot)
            std::ignore = ::setresuid(0, 0, 0);
        ::setrlimit(RLIMIT_NPROC, &m_usual);
    }
    Q_DISABLE_COPY_MOVE(NoMoreThreads)

private:
    static constexpr uid_t nobody = 65534;
    // Read before the constructor's body changes the user. Asking again in the destructor would
    // give the changed ID.
    const bool m_isRoot = ::getuid() == 0;
    rlimit m_usual = {};
};

} // namespace

class TestPools : public QObject
{
    Q_OBJECT

private slots:
    // Has to happen before any test forbids new threads, since the jobs then depend on threads
    // that already run.
    void initTestCase() { startLastingThreads(); }
    void allGoesOnWithoutNewThreads();
    void partsAreDoneWhenAllThreadsAreBusy();
    void wholeDesktopWaitsForNobody();
};

void TestPools::allGoesOnWithoutNewThreads()
{
    const NoMoreThreads limit;
    // Proves that the limit is effective. Otherwise the rest would pass without showing anything.
    QVERIFY(!startThread([] {}));

    QSemaphore mayGoOn;
    QList<QFuture<int>> answers;
    for (const WaitsFor kind :
         {WaitsFor::Nothing, WaitsFor::History, WaitsFor::Detour, WaitsFor::OwnFiles, WaitsFor::Others}) {
        // The comma expression first blocks on the semaphore and then returns 1.
        answers << runInBackground(kind, [&mayGoOn] { return mayGoOn.acquire(), 1; }); // the next has to wait for it
        answers << runInBackground(kind, [] { return 2; });
    }
    mayGoOn.release(int(answers.size()));
    // Even positions hold the blocked jobs with the answer 1, odd ones those queued behind them
    // with 2: position 3 gives 3 % 2 + 1 = 2.
    for (qsizetype i = 0; i < answers.size(); ++i)
        QTRY_VERIFY(answers.at(i).isFinished() && answers.at(i).result() == i % 2 + 1);

    QImage large(3000, 2000, QImage::Format_RGB32); // the framework converts it on several threads
    large.fill(Qt::red);
    large.convertTo(QImage::Format_RGBA8888);
    QCOMPARE(large.pixelColor(2999, 1999), QColor(Qt::red));
}

void TestPools::partsAreDoneWhenAllThreadsAreBusy()
{
    QSemaphore mayGoOn;
    for (int i = 0; i < jobThreads(); ++i)
        partsPool()->start([&mayGoOn] { mayGoOn.acquire(); });
    std::array<int, 1000> numbers = {};
    // The pool's jobs are released only after this call, so it must not depend on them. If it
    // waited for a free pool thread, the test would hang.
    finishInParts(numbers, [](int &number) { ++number; });
    mayGoOn.release(jobThreads());
    // The jobs refer to the local semaphore and have to end before it goes out of scope.
    QVERIFY(partsPool()->waitForDone());
    // Counts the ones: a number left out would be 0, and one handled twice would be 2.
    QCOMPARE(std::count(numbers.begin(), numbers.end(), 1), 1000);
}

// The debug build ends at a wait for something that may never come.
void TestPools::wholeDesktopWaitsForNobody()
{
#ifdef NDEBUG
    QSKIP("The debug build only");
#endif
    constexpr unsigned int longestWait = 10; // s
    // The expected abort ends the whole process, so it happens in a child. If the guard doesn't
    // act, the alarm ends the child with another signal, and the test fails instead of hanging.
    const pid_t child = ::fork();
    if (child == 0) {
        ::alarm(longestWait);
        std::signal(SIGABRT, SIG_DFL); // the test's own handler tells of it at length
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext &, const QString &) {});
        guardWaits(true);
        QSemaphore().acquire();
        // Reached only if the wait returns. Leaves at once, without running the cleanup inherited
        // from the parent.
        std::_Exit(EXIT_SUCCESS);
    }
    int status = 0;
    QCOMPARE(::waitpid(child, &status, 0), child);
    QVERIFY(WIFSIGNALED(status));
    QCOMPARE(WTERMSIG(status), SIGABRT);
}

QTEST_GUILESS_MAIN(TestPools)
#include "tst_pools.moc"
