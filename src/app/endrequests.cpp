/*
 * Turns a signal or a call of endProgram() into an orderly end of the event loop. The signal
 * handler only writes a byte into a pipe; a socket notifier reads it in the event loop, where
 * endProgram() can run. That makes the application leave and starts one timer object, which looks
 * at the remaining work until it is done or its time is up. What is left then is logged and, where
 * it has a name, shown for a moment before the loop exits.
 */
#include "app/endrequests.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/work.h"

#include <QCoreApplication>
#include <QSocketNotifier>
#include <QTimer>
#include <algorithm>
#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <unistd.h>

namespace {

enum PipeEnd { ReadEnd, WriteEnd };
int signalPipe[2] = {-1, -1};

// Runs between any two instructions of the program: all the rest is done by the event loop.
void passOn(int signal)
{
    // The interrupted code may be about to read errno, so write() must not leave its own value
    // there.
    const int error = errno;
    const auto number = char(signal);
    [[maybe_unused]] const ssize_t written = ::write(signalPipe[WriteEnd], &number, 1);
    errno = error;
}

void onSignal()
{
    char signal = 0;
    // The pipe doesn't block: without a byte the read fails at once and nothing is ended.
    if (::read(signalPipe[ReadEnd], &signal, 1) != 1)
        return;
    logging::info("Quit, asked by signal {}", int(signal));
    endProgram();
}

constexpr qint64 longestWork = 5000;

qint64 now() { return QDeadlineTimer::current().deadline(); }

// A delayed snip is taken when its time comes soon.
bool isAwaited(const Work::Share &work, qint64 beginOfEnd)
{
    constexpr qint64 longestPause = 10000;
    // A pause that is over counts from the beginning of the end. One with 3000 ms left is awaited
    // for up to 8000 ms; one with 10000 ms or more isn't awaited at all.
    const qint64 begin = std::max(work->pause.deadline(), beginOfEnd);
    return begin < beginOfEnd + longestPause && now() < begin + longestWork;
}

// True when the user is told of it.
bool reportUnfinished(const QList<Work::Share> &works, int noticeTime)
{
    constexpr qsizetype mostNames = 3;
    QStringList names;
    for (const Work::Share &work : works) {
        logging::warn("The program ends before this is done: {}", work->name);
        if (!work->name.isEmpty() && names.size() < mostNames)
            names << work->name;
    }
    if (names.isEmpty())
        return false;
    showBubble(
        {QCoreApplication::translate("Corvella", "Not finished"),
         QCoreApplication::translate("Corvella", "The program ends before this is done:") + u'\n' + names.join(u'\n'),
         QSystemTrayIcon::Warning,
         noticeTime,
         {}});
    return true;
}

// Looks again and again whether the event loop can end.
class ProgramEnd : public QTimer
{
public:
    explicit ProgramEnd(QObject *parent) : QTimer(parent)
    {
        constexpr int pause = 10;
        connect(this, &QTimer::timeout, this, &ProgramEnd::look);
        start(pause);
    }

private:
    void look()
    {
        constexpr int quietLooks = 2; // some steps follow each other without a share in any work
        constexpr int noticeTime = 3000;
        // A question that stays open holds up the end for 5 seconds at most.
        const bool isAsking = closeQuestions && !closeQuestions() && now() < m_begin + longestWork;
        QList<Work::Share> works = Work::left();
        works.removeIf([](const Work::Share &work) { return work->isForUser; });
        const auto isAwaitedNow = [this](const Work::Share &work) { return isAwaited(work, m_begin); };
        // Anything still awaited sets the count back to 0, so the quiet looks must follow each
        // other directly.
        m_quietLooks = isAsking || std::any_of(works.begin(), works.end(), isAwaitedNow) ? 0 : m_quietLooks + 1;
        if (m_quietLooks < quietLooks)
            return;
        // Without this the next look would show the notice again and plan a second exit.
        stop();
        QTimer::singleShot(reportUnfinished(works, noticeTime) ? noticeTime : 0, this,
                           [] { QCoreApplication::exit(0); });
    }

    const qint64 m_begin = now();
    int m_quietLooks = 0;
};

} // namespace

void endProgram(Successor successor)
{
    static bool isEnding = false;
    if (auto *application = qobject_cast<SingleInstanceApp *>(qApp))
        application->leave(successor);
    // Further calls still reach leave() with their successor, but only the first one starts the
    // timer.
    if (!std::exchange(isEnding, true))
        new ProgramEnd(qApp);
}

void followEndRequests(QObject *owner)
{
    if (::pipe2(signalPipe, O_CLOEXEC | O_NONBLOCK) != 0) {
        logging::warn("Signals end the program without saving: {}", qt_error_string());
        return;
    }
    auto *notifier = new QSocketNotifier(signalPipe[ReadEnd], QSocketNotifier::Read, owner);
    QObject::connect(notifier, &QSocketNotifier::activated, owner, onSignal);

    for (const int signal : {SIGTERM, SIGHUP, SIGINT}) {
        struct sigaction action = {};
        ::sigaction(signal, nullptr, &action);
        if (action.sa_handler == SIG_IGN)
            continue; // whoever started the program wants it to stay
        // Drops the flags and the mask that the query above has filled in.
        action = {};
        action.sa_handler = passOn;
        action.sa_flags = SA_RESTART;
        if (signal == SIGINT) // from the keyboard, where a second one means it
            action.sa_flags |= int(SA_RESETHAND);
        ::sigaction(signal, &action, nullptr);
    }
}
