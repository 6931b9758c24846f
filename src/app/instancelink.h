#pragma once

#include <QByteArray>
#include <QDataStream>
#include <QLocalSocket>
#include <QString>

// What the key of an instance is made of, and whether a second start announces itself.
enum SingleInstanceOption {
    PerUser = 0x1,
    NotifyOnSecondStart = 0x4,
    IgnoreVersion = 0x8,
    IgnoreExecutablePath = 0x10
};
inline constexpr int instanceOptions = PerUser | IgnoreVersion | IgnoreExecutablePath; // of the program

void setProgramIdentity(); // the key of an instance is made of it
QString currentUserName();
QString instanceKey(int options, const QByteArray &extraData = {}); // also the name of its socket

// Every connection opens with a 64-bit length and as many bytes of handshake:
// the instance key (QByteArray), the kind (8 bits), the instance number (32 bits), a checksum of these (16 bits).
namespace handshake {
constexpr auto streamVersion = QDataStream::Qt_5_6;
enum class Kind : qint8 { FreshStart = 1, SecondStart = 2, Resume = 3 };
quint16 checksum(const QByteArray &bytes);
} // namespace handshake

bool writeAll(QLocalSocket *socket, const QByteArray &bytes, int timeoutMs);

// The way from a later start to the running instance. Needs a QCoreApplication, but no window system.
class InstanceLink
{
public:
    explicit InstanceLink(const QString &key) : m_key(key) {}

    // Waits for an instance whose queue is full. Does nothing while connected.
    bool open(int timeoutMs, handshake::Kind kind, quint32 instanceId);
    bool send(const QByteArray &message, int timeoutMs); // true when all of it is on its way
    QByteArray waitForReply(int timeoutMs);              // -1 waits without limit

private:
    QString m_key;
    QLocalSocket m_socket;
};

// The state of the socket afterwards: "connecting" means that somebody listens whose queue is full.
QLocalSocket::LocalSocketState tryConnection(QLocalSocket &socket, const QString &key);

// The process at the other end
struct SocketPeer
{
    qint64 processId = 0; // 0: unknown
    uint userId = uint(-1); // nobody
};
SocketPeer peerOf(const QLocalSocket &socket);
