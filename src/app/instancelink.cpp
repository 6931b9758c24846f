#include "app/instancelink.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDeadlineTimer>
#include <QThread>
#include <pwd.h>
#include <sys/socket.h>
#include <unistd.h>

void setProgramIdentity()
{
    QCoreApplication::setApplicationName(QStringLiteral("Corvella"));
    QCoreApplication::setOrganizationName(QStringLiteral("Corvella"));
    QCoreApplication::setOrganizationDomain(QStringLiteral("corvella.invalid"));
    QCoreApplication::setApplicationVersion(QStringLiteral(CORVELLA_VERSION));
}

QString currentUserName()
{
    const passwd *entry = ::getpwuid(::geteuid());
    const QString name = entry ? QString::fromLocal8Bit(entry->pw_name) : QString();
    return name.isEmpty() ? qEnvironmentVariable("USER") : name;
}

QString instanceKey(int options, const QByteArray &extraData)
{
    QCryptographicHash hash(QCryptographicHash::Sha256);
    hash.addData("corvella-instance");
    hash.addData(QCoreApplication::applicationName().toUtf8());
    hash.addData(QCoreApplication::organizationName().toUtf8());
    hash.addData(QCoreApplication::organizationDomain().toUtf8());
    hash.addData(extraData);
    if (!(options & IgnoreVersion))
        hash.addData(QCoreApplication::applicationVersion().toUtf8());
    if (!(options & IgnoreExecutablePath))
        hash.addData(QCoreApplication::applicationFilePath().toUtf8());
    if (options & PerUser)
        hash.addData(currentUserName().toUtf8());
    return QString::fromLatin1(hash.result().toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals));
}

quint16 handshake::checksum(const QByteArray &bytes) { return qChecksum(QByteArrayView(bytes), Qt::ChecksumIso3309); }

bool writeAll(QLocalSocket *socket, const QByteArray &bytes, int timeoutMs)
{
    const QDeadlineTimer deadline(timeoutMs);
    if (socket->write(bytes) != bytes.size())
        return false;
    while (socket->bytesToWrite() > 0) {
        if (!socket->waitForBytesWritten(int(deadline.remainingTime())))
            return false;
    }
    return socket->state() == QLocalSocket::ConnectedState;
}

QLocalSocket::LocalSocketState tryConnection(QLocalSocket &socket, const QString &key)
{
    if (socket.state() != QLocalSocket::ConnectedState) {
        socket.abort();
        socket.connectToServer(key);
    }
    return socket.state();
}

SocketPeer peerOf(const QLocalSocket &socket)
{
    ucred peer;
    socklen_t size = sizeof(peer);
    if (::getsockopt(int(socket.socketDescriptor()), SOL_SOCKET, SO_PEERCRED, &peer, &size) != 0)
        return {};
    return {peer.pid, peer.uid};
}

bool InstanceLink::open(int timeoutMs, handshake::Kind kind, quint32 instanceId)
{
    constexpr int pauseBetweenTries = 10;
    if (m_socket.state() == QLocalSocket::ConnectedState)
        return true;
    const QDeadlineTimer deadline(timeoutMs);
    while (tryConnection(m_socket, m_key) == QLocalSocket::ConnectingState && !deadline.hasExpired())
        QThread::msleep(pauseBetweenTries);
    if (m_socket.state() != QLocalSocket::ConnectedState)
        return false;

    QByteArray body;
    QDataStream bodyStream(&body, QIODevice::WriteOnly);
    bodyStream.setVersion(handshake::streamVersion);
    bodyStream << m_key.toLatin1() << qint8(kind) << qint32(instanceId);
    bodyStream << qint16(handshake::checksum(body));

    QByteArray header;
    QDataStream headerStream(&header, QIODevice::WriteOnly);
    headerStream.setVersion(handshake::streamVersion);
    headerStream << qint64(body.size());
    return writeAll(&m_socket, header + body, timeoutMs);
}

bool InstanceLink::send(const QByteArray &message, int timeoutMs)
{
    return m_socket.state() == QLocalSocket::ConnectedState && writeAll(&m_socket, message, timeoutMs);
}

QByteArray InstanceLink::waitForReply(int timeoutMs)
{
    if (m_socket.bytesAvailable() == 0) // the answer may have come while events were processed
        m_socket.waitForReadyRead(timeoutMs);
    return m_socket.readAll();
}
