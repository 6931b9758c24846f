#pragma once

#include <QByteArray>
#include <QDataStream>
#include <QString>

// What the key of an instance is made of, and whether a second start announces itself.
enum SingleInstanceOption {
    PerUser = 0x1, // and for each home folder, where the settings and the history are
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

// The process at the other end
struct SocketPeer
{
    qint64 processId = 0;   // 0: unknown
    uint userId = uint(-1); // nobody
};
SocketPeer peerOfSocket(int file);

// The caller's end of the socket of this user's instance. It uses the system's calls: to load the framework's network
// library takes as long as all the rest of a start that only hands a command over.
class InstanceSocket
{
public:
    enum class State { Closed, Busy, Connected }; // busy: somebody listens whose queue is full

    explicit InstanceSocket(const QString &key) : m_key(key) {}
    ~InstanceSocket() { close(); }
    Q_DISABLE_COPY(InstanceSocket)

    State connect(); // does nothing while connected
    void close();
    State state() const { return m_state; }
    SocketPeer peer() const { return peerOfSocket(m_file); }
    bool write(const QByteArray &bytes, int timeoutMs); // true when all of it is on its way
    QByteArray read(int timeoutMs);                     // what is there, once something is; -1 waits without limit

private:
    State call(const QString &name);
    bool waitUntil(short event, int timeoutMs) const;

    QString m_key;
    State m_state = State::Closed;
    int m_file = -1;
};

// The way from a later start to the running instance. Needs a QCoreApplication, but no window system.
class InstanceLink
{
public:
    explicit InstanceLink(const QString &key) : m_key(key), m_socket(key) {}

    InstanceSocket &socket() { return m_socket; }

    // Waits for an instance whose queue is full. Does nothing once it is open.
    bool open(int timeoutMs, handshake::Kind kind, quint32 instanceId);
    bool isOpen() const { return m_socket.state() == InstanceSocket::State::Connected; }
    bool send(const QByteArray &message, int timeoutMs); // true when all of it is on its way
    QByteArray waitForReply(int timeoutMs);              // -1 waits without limit

private:
    QString m_key;
    InstanceSocket m_socket;
    bool m_isOpen = false;
};
