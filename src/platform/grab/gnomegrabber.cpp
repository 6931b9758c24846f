/*
 * Has GNOME Shell take a picture over D-Bus and write it to a file, then loads the file, deletes
 * it and fits the picture to the wanted rect.
 */
#include "platform/grab/gnomegrabber.h"

#include "utils/files/filenamepattern.h"

#include <QCoreApplication>
#include <QFile>

ScreenGrabber_gnomewayland *ScreenGrabber_gnomewayland::instance()
{
    qInfo("Screenshot source: org.gnome.Shell.Screenshot");
    static auto *const grabber = new ScreenGrabber_gnomewayland(QCoreApplication::instance());
    return grabber;
}

QPixmap ScreenGrabber_gnomewayland::grab(const QRect &rect)
{
    const QString name = QStringLiteral("org.gnome.Shell.Screenshot");
    QDBusMessage call = QDBusMessage::createMethodCall(name, QStringLiteral("/org/gnome/Shell/Screenshot"), name,
                                                       QStringLiteral("Screenshot"));
    constexpr bool includeCursor = false;
    constexpr bool flash = false;
    const QString pattern = QStringLiteral("/tmp/Corvella_$yyyy-MM-dd_HH-mm-ss-zzz$.png");
    call << includeCursor << flash << expandFileNamePattern(pattern, true, true, false, false);

    const QDBusMessage answer = ask(call);
    if (answer.type() != QDBusMessage::ReplyMessage)
        return {};
    // The answer holds a success flag and the path of the file; without arguments the flag reads
    // as false.
    if (!answer.arguments().value(0).toBool()) {
        qWarning("Screenshot operation failed");
        return {};
    }
    const QString file = answer.arguments().value(1).toString();
    const QPixmap picture(file);
    // The pixmap has read the file by now, so the file may go, even if loading failed.
    QFile::remove(file);
    return fitToRect(picture, rect);
}
