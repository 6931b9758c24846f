#include "app/commandtext.h"
#include "app/constants.h"
#include "app/instancelink.h"
#include "app/instanceplace.h"
#include "app/laterstart.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QRandomGenerator>
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>
#include <optional>
#include <unistd.h>

// Most starts only hand a command to the running instance. They get by with the core of the framework; everything else
// is in a library that is loaded when there is no instance yet.

namespace {

// Names with variables or times take the whole program.
bool hasPlainNames(const QStringList &arguments)
{
    return std::none_of(arguments.cbegin() + 1, arguments.cend(), [](const QString &argument) {
        return argument.contains(QChar(u'%')) || argument.contains(QChar(u'$'));
    });
}

QString plainName(const QString &name)
{
    return outputImageSuffixes.contains(QFileInfo(name).suffix().toLower()) ? name : QString();
}

// Nothing when there is no instance, or when the command is one for the whole program.
std::optional<int> tryLaterStart(int argc, char **argv)
{
    constexpr int connectTimeout = 5000;
    setProgramIdentity();
    InstanceLink link(instanceKey(instanceOptions));
    if (InstancePlace::isInherited() || link.socket().connect() == InstanceSocket::State::Closed)
        return std::nullopt;
    if (link.isOpen() && link.socket().peer().userId != ::geteuid())
        return std::nullopt;

    const QCoreApplication application(argc, argv);
    const QStringList arguments = withoutConfigOption(QCoreApplication::arguments());
    if (!hasPlainNames(arguments))
        return std::nullopt;
    link.open(connectTimeout, handshake::Kind::Resume, QRandomGenerator::global()->generate());
    return runLaterStart(link, arguments, plainName);
}

int runProgram(int argc, char **argv)
{
    const QString program = QFileInfo(QFile::symLinkTarget(QStringLiteral("/proc/self/exe"))).absolutePath();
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
    const std::optional<int> exitCode = tryLaterStart(argc, argv);
    return exitCode ? *exitCode : runProgram(argc, argv);
}
