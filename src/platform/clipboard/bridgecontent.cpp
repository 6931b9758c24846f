/*
 * Writes a map into an anonymous file in memory and hands over its descriptor; the other side
 * reads the map back from it.
 */
#include "platform/clipboard/bridgecontent.h"

#include <QDBusUnixFileDescriptor>
#include <QDataStream>
#include <QFile>

#include <sys/mman.h>

QVariant packedForBridge(const QVariantMap &content)
{
    QDBusUnixFileDescriptor descriptor;
    // The object takes the descriptor over without duplicating it, and closes it.
    descriptor.giveFileDescriptor(memfd_create("corvella-clipboard", MFD_CLOEXEC));
    QFile file;
    if (file.open(descriptor.fileDescriptor(), QFile::WriteOnly)) {
        QDataStream stream(&file);
        stream << content;
    }
    return QVariant::fromValue(descriptor);
}

QVariantMap unpackedFromBridge(const QVariant &packed)
{
    const auto descriptor = packed.value<QDBusUnixFileDescriptor>();
    QFile file;
    // A passed descriptor shares its position with the writer's, which stands at the end after
    // writing; without seek(0) nothing would be read.
    if (!descriptor.isValid() || !file.open(descriptor.fileDescriptor(), QFile::ReadOnly) || !file.seek(0))
        return {};
    QDataStream stream(&file);
    QVariantMap content;
    stream >> content;
    return stream.status() == QDataStream::Ok ? content : QVariantMap();
}
