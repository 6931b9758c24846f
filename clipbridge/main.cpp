#include "clipboardservice.h"

#include <QCoreApplication>
#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QSocketNotifier>

#include <csignal>
#include <cstdio>

#include <unistd.h>

// Reads and writes the clipboard of a Wayland desktop for the program that has started this one. What was copied stays
// there when that has ended.
int main(int argc, char **argv)
{
    const QCoreApplication application(argc, argv);
    for (const int signal : {SIGPIPE, SIGINT, SIGHUP}) // others may stop reading, or end the other program
        std::signal(signal, SIG_IGN);

    ClipboardService service;
    if (!service.isAvailable()) {
        std::fputs("This desktop shows its clipboard only to the program in front\n", stderr);
        return 1;
    }
    QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.registerObject(QStringLiteral("/"), &service, QDBusConnection::ExportAllSlots))
        return 1;
    // The helper of a program that is just ending makes room.
    const QString name = QStringLiteral("com.Corvella.ClipboardService");
    bus.interface()->registerService(name, QDBusConnectionInterface::ReplaceExistingService,
                                     QDBusConnectionInterface::AllowReplacement);

    // Nothing is ever written there: the other program has ended.
    QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, &service, [&] {
        input.setEnabled(false);
        bus.unregisterService(name);
        service.endAfterCopy();
    });
    return QCoreApplication::exec();
}
