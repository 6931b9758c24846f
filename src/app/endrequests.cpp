#include "app/endrequests.h"

#include "app/applog.h"

#include <QCoreApplication>
#include <QSocketNotifier>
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
    const int error = errno;
    const auto number = char(signal);
    [[maybe_unused]] const ssize_t written = ::write(signalPipe[WriteEnd], &number, 1);
    errno = error;
}

void onSignal()
{
    char signal = 0;
    if (::read(signalPipe[ReadEnd], &signal, 1) != 1)
        return;
    logging::info("Quit, asked by signal {}", int(signal));
    endProgram();
}

} // namespace

void endProgram(Successor successor)
{
    if (auto *application = qobject_cast<SingleInstanceApp *>(qApp))
        application->leave(successor);
    QCoreApplication::exit(0);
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
        action = {};
        action.sa_handler = passOn;
        action.sa_flags = SA_RESTART;
        if (signal == SIGINT) // from the keyboard, where a second one means it
            action.sa_flags |= int(SA_RESETHAND);
        ::sigaction(signal, &action, nullptr);
    }
}
