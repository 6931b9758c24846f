#include "clipboardservice.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QSocketNotifier>

#include <csignal>
#include <cstdio>

#include <unistd.h>

// Reads and writes the clipboard of a Wayland desktop for the program that has started this one.
int main(int argc, char **argv)
{
    const QCoreApplication application(argc, argv);
    std::signal(SIGPIPE, SIG_IGN); // others may stop reading

    // Nothing is ever written there: the other program has ended.
    const QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, &application, &QCoreApplication::quit);

    ClipboardService service;
    if (!service.isAvailable()) {
        std::fputs("This desktop shows its clipboard only to the program in front\n", stderr);
        return 1;
    }
    QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.registerObject(QStringLiteral("/"), &service, QDBusConnection::ExportAllSlots))
        return 1;
    // The helper of a program that is just ending makes room.
    bus.interface()->registerService(QStringLiteral("com.Corvella.ClipboardService"),
                                     QDBusConnectionInterface::ReplaceExistingService,
                                     QDBusConnectionInterface::AllowReplacement);
    return QCoreApplication::exec();
}
