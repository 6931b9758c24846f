/*
 * Builds a message and writes it to a socket that deletes itself once sway answers or an error
 * occurs; the answer isn't read.
 */
#include "platform/services/swaycommand.h"

#include <QCoreApplication>
#include <QLocalSocket>

QByteArray swayMessage(quint32 type, const QByteArray &text)
{
    // In the machine's own byte order: a text of 5 bytes with type 0 gives 05 00 00 00 00 00 00 00
    // on a little-endian one.
    const quint32 numbers[] = {quint32(text.size()), type};
    return "i3-ipc" + QByteArray(reinterpret_cast<const char *>(numbers), sizeof(numbers)) + text;
}

void tellSway(const QByteArray &command)
{
    constexpr quint32 runCommand = 0;
    const QString socket = qEnvironmentVariable("SWAYSOCK");
    if (socket.isEmpty())
        return;
    auto *const sway = new QLocalSocket(QCoreApplication::instance());
    QObject::connect(sway, &QLocalSocket::readyRead, sway, &QObject::deleteLater); // a closed one would be overlooked
    QObject::connect(sway, &QLocalSocket::errorOccurred, sway, &QObject::deleteLater);
    sway->connectToServer(socket);
    sway->write(swayMessage(runCommand, command));
}
