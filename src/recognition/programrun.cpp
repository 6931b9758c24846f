#include "recognition/programrun.h"

#include "utils/async/futurechain.h"

#include <QFutureWatcher>
#include <QProcessEnvironment>

namespace {

// Threads that wait for each other in a busy loop: where other programs need the processor too, a page took minutes
// instead of a second.
QProcessEnvironment calmEnvironment()
{
    const QString threadLimit = QStringLiteral("OMP_THREAD_LIMIT");
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    if (!environment.contains(threadLimit))
        environment.insert(threadLimit, QStringLiteral("1"));
    return environment;
}

} // namespace

QFuture<ProgramOutcome> runProgram(const QString &program, const QStringList &arguments,
                                   const QFuture<QByteArray> &input, QObject *owner)
{
    auto result = FutureChain::deferred<ProgramOutcome>();
    auto *process = new QProcess(owner);
    process->setProcessEnvironment(calmEnvironment());

    auto end = [result, process](int exitCode) mutable {
        result.complete(ProgramOutcome{exitCode, process->error(), process->readAllStandardOutput(),
                                       process->readAllStandardError()});
        process->deleteLater();
    };
    QObject::connect(process, &QProcess::finished, process, [end](int exitCode, QProcess::ExitStatus status) mutable {
        end(status == QProcess::NormalExit ? exitCode : -1);
    });
    // A program that ends early breaks the pipe. What it has to say is in its exit code and its texts.
    QObject::connect(process, &QProcess::errorOccurred, process, [end](QProcess::ProcessError error) mutable {
        if (error == QProcess::FailedToStart)
            end(-1);
    });
    auto *watcher = new QFutureWatcher<ProgramOutcome>(process);
    QObject::connect(watcher, &QFutureWatcherBase::canceled, process, &QProcess::kill);
    watcher->setFuture(result.future());

    process->start(program, arguments);
    FutureChain::observe(input).context(process, [process](const QByteArray &bytes) {
        if (process->state() == QProcess::NotRunning)
            return;
        process->write(bytes);
        process->closeWriteChannel();
    });
    return result.future();
}
