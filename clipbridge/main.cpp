#include "clipboardservice.h"

#include <QDBusConnection>
#include <QDBusConnectionInterface>
#include <QGuiApplication>
#include <QSocketNotifier>

#include <unistd.h>

// Reads and writes the clipboard of a Wayland desktop for the program that has started this one.
int main(int argc, char **argv)
{
    QGuiApplication application(argc, argv);
    QGuiApplication::setQuitOnLastWindowClosed(false);

    // Nothing is ever written there: the other program has ended.
    const QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, &application, &QCoreApplication::quit);

    ClipboardService service;
    QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.registerObject(QStringLiteral("/"), &service, QDBusConnection::ExportAllSlots))
        return 1;
    // The helper of a program that is just ending makes room.
    bus.interface()->registerService(QStringLiteral("com.Corvella.ClipboardService"),
                                     QDBusConnectionInterface::ReplaceExistingService,
                                     QDBusConnectionInterface::AllowReplacement);
    return QCoreApplication::exec();
}
