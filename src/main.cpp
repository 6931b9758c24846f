#include "app/commandtext.h"
#include "app/destination.h"
#include "app/instancelink.h"
#include "app/instanceplace.h"
#include "app/laterstart.h"
#include "utils/files/filenamepattern.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QRandomGenerator>
#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>
#include <optional>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

// Most starts only hand a command to the running instance. They get by with the core of the framework; everything else
// is in a library that is loaded when there is no instance yet.

namespace {

// A bare environment lacks it, and all that the program keeps is there.
void completeEnvironment()
{
    const passwd *user = qEnvironmentVariableIsEmpty("HOME") ? ::getpwuid(::geteuid()) : nullptr;
    if (user)
        qputenv("HOME", user->pw_dir);
}

// Nothing when there is no instance.
std::optional<int> tryLaterStart(int argc, char **argv)
{
    constexpr int connectTimeout = 5000;
    InstanceLink link(instanceKey(instanceOptions));
    if (InstancePlace::isInherited() || link.socket().connect() == InstanceSocket::State::Closed)
        return std::nullopt;

    const QCoreApplication application(argc, argv);
    expandOutputName = expandOutputPath;
    link.open(connectTimeout, handshake::Kind::Resume, QRandomGenerator::global()->generate());
    return runLaterStart(link, withoutConfigOption(QCoreApplication::arguments()));
}

// As /tmp is: others could have laid there what the program loads.
bool isForEverybody(const QString &folder)
{
    struct stat state = {};
    return ::stat(QFile::encodeName(folder).constData(), &state) == 0 && (state.st_mode & S_ISVTX) &&
           (state.st_mode & (S_IWGRP | S_IWOTH));
}

int runProgram(int argc, char **argv)
{
    const QString program = QFileInfo(QFile::symLinkTarget(QStringLiteral("/proc/self/exe"))).absolutePath();
    if (isForEverybody(program))
        return refuseStart(QStringLiteral("others can put files into %1; it needs a folder of its own").arg(program));
    void *library = dlopen(qPrintable(program + QStringLiteral("/modules/libcorvella.so")), RTLD_LAZY);
    const auto run = library ? reinterpret_cast<int (*)(int, char **)>(dlsym(library, "runCorvella")) : nullptr;
    if (!run) {
        std::fprintf(stderr, "corvella: %s\n", dlerror());
        return EXIT_FAILURE;
    }
    return run(argc, argv);
}

} // namespace

int main(int argc, char **argv)
{
    completeEnvironment();
    setProgramIdentity();
    if (answerAboutProgram(withoutConfigOption(commandLineOf(argc, argv))))
        return EXIT_SUCCESS;
    const std::optional<int> exitCode = tryLaterStart(argc, argv);
    return exitCode ? *exitCode : runProgram(argc, argv);
}
