#include "app/instancelink.h"

#include "app/instanceplace.h"

#include <QCoreApplication>
#include <QCryptographicHash>
#include <QDeadlineTimer>
#include <QDir>
#include <QThread>
#include <algorithm>
#include <cerrno>
#include <poll.h>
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

// By the name that all ways to it have in common
static QString homeFolder()
{
    const QString path = QDir::home().canonicalPath();
    return path.isEmpty() ? QDir::homePath() : path;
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
    if (options & PerUser) {
        hash.addData(currentUserName().toUtf8());
        hash.addData(homeFolder().toUtf8());
    }
    return QString::fromLatin1(hash.result().toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals));
}

quint16 handshake::checksum(const QByteArray &bytes) { return qChecksum(QByteArrayView(bytes), Qt::ChecksumIso3309); }

InstanceSocket::State InstanceSocket::connect()
{
    if (m_state == State::Connected || call(m_key) == State::Connected)
        return m_state;
    const QStringList names = namesOfThisUser(m_key);
    for (const QString &name : names) {
        if (call(name) != State::Closed)
            return m_state;
    }
    return m_state = State::Closed;
}

// Another user who answers counts as nobody.
InstanceSocket::State InstanceSocket::call(const QString &name)
{
    close();
    m_file = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    const InstanceAddress address(name);
    const bool isAnswered = ::connect(m_file, address.data(), address.size) == 0;
    const bool isBusy = !isAnswered && (errno == EAGAIN || errno == EINTR);
    if (isAnswered && peer().userId == ::geteuid()) {
        m_state = State::Connected;
    } else {
        close();
        m_state = isBusy ? State::Busy : State::Closed;
    }
    return m_state;
}

void InstanceSocket::close()
{
    if (m_file >= 0)
        ::close(m_file);
    m_file = -1;
    m_state = State::Closed;
}

SocketPeer peerOfSocket(int file)
{
    ucred peer;
    socklen_t size = sizeof(peer);
    if (::getsockopt(file, SOL_SOCKET, SO_PEERCRED, &peer, &size) != 0)
        return {};
    return {peer.pid, peer.uid};
}

// Also true when the other end is gone, which the next call on the socket tells.
bool InstanceSocket::waitUntil(short event, int timeoutMs) const
{
    const QDeadlineTimer deadline(timeoutMs);
    for (;;) {
        pollfd socket{m_file, event, 0};
        const int ready = ::poll(&socket, 1, int(deadline.remainingTime()));
        if (ready >= 0 || errno != EINTR)
            return ready > 0;
    }
}

bool InstanceSocket::write(const QByteArray &bytes, int timeoutMs)
{
    const QDeadlineTimer deadline(timeoutMs);
    qsizetype written = 0;
    while (m_state == State::Connected && written < bytes.size()) {
        const ssize_t count = ::send(m_file, bytes.constData() + written, size_t(bytes.size() - written), MSG_NOSIGNAL);
        if (count >= 0)
            written += count;
        else if (errno != EAGAIN && errno != EINTR)
            close();
        else if (!waitUntil(POLLOUT, int(deadline.remainingTime())))
            return false;
    }
    return m_state == State::Connected;
}

QByteArray InstanceSocket::read(int timeoutMs)
{
    constexpr qsizetype longestAnswer = 4096;
    if (m_state != State::Connected || !waitUntil(POLLIN, timeoutMs))
        return {};
    QByteArray bytes(longestAnswer, 0);
    const ssize_t count = ::recv(m_file, bytes.data(), size_t(bytes.size()), 0);
    bytes.truncate(std::max<ssize_t>(count, 0));
    if (bytes.isEmpty())
        close();
    return bytes;
}

bool InstanceLink::open(int timeoutMs, handshake::Kind kind, quint32 instanceId)
{
    constexpr int pauseBetweenTries = 10;
    if (m_isOpen && m_socket.state() == InstanceSocket::State::Connected)
        return true;
    const QDeadlineTimer deadline(timeoutMs);
    while (m_socket.connect() == InstanceSocket::State::Busy && !deadline.hasExpired())
        QThread::msleep(pauseBetweenTries);

    QByteArray body;
    QDataStream bodyStream(&body, QIODevice::WriteOnly);
    bodyStream.setVersion(handshake::streamVersion);
    bodyStream << m_key.toLatin1() << qint8(kind) << qint32(instanceId);
    bodyStream << qint16(handshake::checksum(body));

    QByteArray header;
    QDataStream headerStream(&header, QIODevice::WriteOnly);
    headerStream.setVersion(handshake::streamVersion);
    headerStream << qint64(body.size());
    m_isOpen = m_socket.write(header + body, timeoutMs);
    return m_isOpen;
}

bool InstanceLink::send(const QByteArray &message, int timeoutMs) { return m_socket.write(message, timeoutMs); }

QByteArray InstanceLink::waitForReply(int timeoutMs) { return m_socket.read(timeoutMs); }
