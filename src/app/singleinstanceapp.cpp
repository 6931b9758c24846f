#include "app/singleinstanceapp.h"

#include "app/forwardedarguments.h"

#include <QDataStream>
#include <QDeadlineTimer>
#include <QDir>
#include <QElapsedTimer>
#include <QFile>
#include <QLocalServer>
#include <QLocalSocket>
#include <QMap>
#include <QRandomGenerator>
#include <QSharedMemory>
#include <QThread>
#include <cerrno>
#include <csignal>
#include <cstddef>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace {

// The content of the shared memory, by which starts find out whether there is a primary.
struct SharedInstanceState
{
    bool primaryRunning;
    quint32 secondaryCount; // never decreases: each later start has a number of its own
    qint64 primaryPid;
    quint16 checksum; // of everything before it
    char primaryUser[128];

    quint16 computeChecksum() const
    {
        return qChecksum(QByteArrayView(reinterpret_cast<const char *>(this), offsetof(SharedInstanceState, checksum)),
                         Qt::ChecksumIso3309);
    }
    void clearPrimary()
    {
        primaryRunning = false;
        primaryPid = -1;
        primaryUser[0] = 0;
        checksum = computeChecksum();
    }
    void reset()
    {
        secondaryCount = 0;
        clearPrimary();
    }
};
static_assert(sizeof(SharedInstanceState) == 152 && offsetof(SharedInstanceState, primaryUser) == 18);

constexpr qint64 shortestHandshake = 11;
constexpr qint64 longestHandshake = 4096;
constexpr qint64 checksumSize = sizeof(quint16);

using ConnectKind = handshake::Kind;
enum class Stage : quint8 { AwaitLength, AwaitHandshake, Ready };

struct PeerConnection
{
    qint64 handshakeLength = 0;
    quint32 instanceId = 0;
    Stage stage = Stage::AwaitLength;
    ForwardedMessageCollector collector;
};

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

// The framework makes and removes a segment in several steps, and starts at the same moment get in each other's way
// there. So only one process at a time attaches or lets go; the system frees the lock of one that dies.
class AttachLock
{
public:
    explicit AttachLock(const QString &key)
        : m_file(::open(QFile::encodeName(QDir::tempPath() + QLatin1Char('/') + key + QStringLiteral(".lock")),
                        O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600))
    {
        while (m_file >= 0 && ::flock(m_file, LOCK_EX) != 0 && errno == EINTR) {
        }
    }
    ~AttachLock()
    {
        if (m_file >= 0)
            ::close(m_file);
    }
    Q_DISABLE_COPY(AttachLock)

private:
    int m_file;
};

} // namespace

class SingleInstanceAppPrivate : public QObject
{
    Q_OBJECT

public:
    SingleInstanceAppPrivate(SingleInstanceApp *app, int options, const QByteArray &extraKeyData)
        : m_app(app), m_options(options), m_key(instanceKey(options, extraKeyData)), m_link(m_key)
    {
    }
    ~SingleInstanceAppPrivate() override;

    bool attachSharedState();
    void lockConsistentState();
    bool findPrimary();
    void becomePrimary();
    void registerFurtherInstance();

    SharedInstanceState *state() const { return static_cast<SharedInstanceState *>(m_memory->data()); }

    SingleInstanceApp *m_app;
    std::unique_ptr<QSharedMemory> m_memory;
    std::unique_ptr<QLocalServer> m_server; // of the primary
    quint32 m_instanceId = 0xffffffff;
    int m_options;
    QString m_key;
    InstanceLink m_link; // of a later start
    QMap<QLocalSocket *, PeerConnection> m_connections;

private slots:
    void slotConnectionEstablished();
    void slotDataAvailable(QLocalSocket *socket, uint instanceId);
    void slotClientConnectionClosed(QLocalSocket *socket, uint instanceId);

private:
    void readSocket(QLocalSocket *socket);
    void readHandshakeLength(QLocalSocket *socket);
    void readHandshake(QLocalSocket *socket);
};

SingleInstanceAppPrivate::~SingleInstanceAppPrivate()
{
    const QList<QLocalSocket *> peers = m_connections.keys();
    for (QLocalSocket *peer : peers)
        peer->disconnect(this);
    const AttachLock attachLock(m_key);
    if (m_memory && m_memory->isAttached()) {
        // Closing removes the socket's file. A start that waits for the lock makes a new one under the same name.
        m_memory->lock();
        m_server.reset();
        if (m_instanceId == 0 && state()->primaryPid == QCoreApplication::applicationPid())
            state()->clearPrimary();
        m_memory->unlock();
    }
    m_memory.reset();
}

bool SingleInstanceAppPrivate::attachSharedState()
{
    const AttachLock attachLock(m_key);
    // A segment outlives a process that crashed. Attaching and letting go removes it when nobody else holds it.
    QSharedMemory(m_key).attach();

    // A segment of a crashed program can also turn up under the number of a new key file. It is in the way of making one,
    // and Qt 6.8 removes it only when it fails to attach.
    constexpr int attempts = 2;
    for (int i = 0; i < attempts; ++i) {
        m_memory = std::make_unique<QSharedMemory>(m_key);
        if (m_memory->create(sizeof(SharedInstanceState))) {
            m_memory->lock();
            state()->reset();
            m_memory->unlock();
            return true;
        }
        if (m_memory->attach())
            return true;
    }
    qCritical() << "SingleInstanceApp: Unable to attach to shared memory block:" << int(m_memory->error());
    qCritical().noquote() << m_memory->errorString();
    return false;
}

// Returns with the memory locked.
void SingleInstanceAppPrivate::lockConsistentState()
{
    constexpr int longestWait = 5000;
    constexpr int shortestPause = 8;
    constexpr int pauseVariation = 10;

    QElapsedTimer timer;
    timer.start();
    for (;;) {
        m_memory->lock();
        if (state()->checksum == state()->computeChecksum())
            return;
        if (timer.elapsed() > longestWait) {
            qWarning("SingleInstanceApp: Shared memory block has been in an inconsistent state from more than 5s. "
                     "Assuming primary instance failure.");
            state()->reset();
        }
        m_memory->unlock();
        QThread::msleep(shortestPause + QRandomGenerator::global()->bounded(pauseVariation));
    }
}

// Whoever listens on the socket is the primary, whatever the memory says: many systems remove old files from the folder
// for temporary files, and once the one that leads to the memory is gone, later starts get a new memory that knows of
// no primary. And a memory can be shared with the instances of another such folder, since its number is made of a few
// bits of that file's.
bool SingleInstanceAppPrivate::findPrimary()
{
    InstanceSocket socket(m_key);
    if (socket.connect() != InstanceSocket::State::Connected)
        return socket.state() == InstanceSocket::State::Busy;
    const SocketPeer peer = socket.peer();
    if (peer.processId == 0 || ((m_options & PerUser) && peer.userId != ::geteuid()))
        return false;
    if (!state()->primaryRunning)
        state()->secondaryCount = QRandomGenerator::global()->generate(); // numbers that no earlier start waits under
    state()->primaryRunning = true;
    state()->primaryPid = peer.processId;
    state()->checksum = state()->computeChecksum();
    return true;
}

void SingleInstanceAppPrivate::becomePrimary()
{
    constexpr int longestQueue = 1000; // of starts that a busy instance hasn't noticed yet

    QLocalServer::removeServer(m_key);
    m_server = std::make_unique<QLocalServer>();
    m_server->setListenBacklogSize(longestQueue);
    m_server->setSocketOptions(m_options & PerUser ? QLocalServer::UserAccessOption : QLocalServer::WorldAccessOption);
    if (!m_server->listen(m_key))
        qWarning().noquote() << "Later starts can't reach this instance:" << m_server->errorString();
    connect(m_server.get(), &QLocalServer::newConnection, this, &SingleInstanceAppPrivate::slotConnectionEstablished);

    state()->primaryRunning = true;
    state()->primaryPid = QCoreApplication::applicationPid();
    qstrncpy(state()->primaryUser, currentUserName().toUtf8().constData(), sizeof(state()->primaryUser));
    state()->checksum = state()->computeChecksum();
    m_instanceId = 0;
}

void SingleInstanceAppPrivate::registerFurtherInstance()
{
    m_instanceId = ++state()->secondaryCount;
    state()->checksum = state()->computeChecksum();
}

void SingleInstanceAppPrivate::slotConnectionEstablished()
{
    QLocalSocket *socket = m_server->nextPendingConnection();
    if (!socket)
        return;
    m_connections.insert(socket, {});

    connect(socket, &QLocalSocket::aboutToClose, this, [this, socket] {
        if (m_connections.contains(socket))
            slotClientConnectionClosed(socket, m_connections[socket].instanceId);
    });
    connect(socket, &QLocalSocket::disconnected, this, [this, socket] {
        if (m_connections.remove(socket))
            socket->deleteLater();
    });
    connect(socket, &QLocalSocket::readyRead, this, [this, socket] { readSocket(socket); });
}

void SingleInstanceAppPrivate::readSocket(QLocalSocket *socket)
{
    if (!m_connections.contains(socket))
        return;
    switch (m_connections[socket].stage) {
    case Stage::AwaitLength:
        readHandshakeLength(socket);
        break;
    case Stage::AwaitHandshake:
        readHandshake(socket);
        break;
    case Stage::Ready:
        slotDataAvailable(socket, m_connections[socket].instanceId);
    }
}

void SingleInstanceAppPrivate::readHandshakeLength(QLocalSocket *socket)
{
    PeerConnection &connection = m_connections[socket];
    if (socket->bytesAvailable() < qint64(sizeof(connection.handshakeLength)))
        return;
    QDataStream stream(socket);
    stream.setVersion(handshake::streamVersion);
    stream >> connection.handshakeLength;
    if (connection.handshakeLength < shortestHandshake || connection.handshakeLength > longestHandshake) {
        socket->close();
        return;
    }
    connection.stage = Stage::AwaitHandshake;
    readHandshake(socket);
}

void SingleInstanceAppPrivate::readHandshake(QLocalSocket *socket)
{
    PeerConnection &connection = m_connections[socket];
    if (socket->bytesAvailable() < connection.handshakeLength)
        return;

    const QByteArray body = socket->read(connection.handshakeLength);
    QDataStream stream(body);
    stream.setVersion(handshake::streamVersion);
    QByteArray name;
    qint8 kind = 0;
    qint32 instanceId = 0;
    qint16 checksum = 0;
    stream >> name >> kind >> instanceId >> checksum;
    if (stream.status() != QDataStream::Ok || QLatin1String(name.constData()) != m_key ||
        quint16(checksum) != handshake::checksum(body.chopped(checksumSize))) {
        socket->close();
        return;
    }

    connection.stage = Stage::Ready;
    connection.instanceId = quint32(instanceId);
    const bool announced = ConnectKind(kind) == ConnectKind::FreshStart ||
                           (ConnectKind(kind) == ConnectKind::SecondStart && (m_options & NotifyOnSecondStart));
    if (announced)
        emit m_app->instanceStarted();
    if (socket->bytesAvailable() > 0)
        slotDataAvailable(socket, quint32(instanceId));
}

void SingleInstanceAppPrivate::slotDataAvailable(QLocalSocket *socket, uint instanceId)
{
    const QList<QByteArray> messages = m_connections[socket].collector.add(socket->readAll());
    for (const QByteArray &message : messages)
        emit m_app->receivedMessage(instanceId, message);
}

// What a refused peer has sent besides its handshake is nobody's message.
void SingleInstanceAppPrivate::slotClientConnectionClosed(QLocalSocket *socket, uint instanceId)
{
    if (m_connections[socket].stage == Stage::Ready && socket->bytesAvailable() > 0)
        slotDataAvailable(socket, instanceId);
}

SingleInstanceApp::SingleInstanceApp(int &argc, char **argv, bool allowSecondary, int options,
                                     const QByteArray &extraKeyData, int timeoutMs)
    : QApplication(argc, argv), d(std::make_unique<SingleInstanceAppPrivate>(this, options, extraKeyData))
{
    if (!d->attachSharedState()) {
        d.reset();
        ::exit(EXIT_FAILURE);
    }
    d->lockConsistentState();
    if (!d->findPrimary()) {
        d->becomePrimary();
    } else if (allowSecondary) {
        d->registerFurtherInstance();
        if (options & NotifyOnSecondStart)
            d->m_link.open(timeoutMs, ConnectKind::SecondStart, d->m_instanceId);
    } else {
        d->m_memory->unlock();
        d->m_link.open(timeoutMs, ConnectKind::FreshStart, d->m_instanceId);
        d.reset();
        ::exit(EXIT_SUCCESS);
    }
    d->m_memory->unlock();
}

SingleInstanceApp::~SingleInstanceApp() = default;

bool SingleInstanceApp::isPrimary() const { return d->m_server != nullptr; }

bool SingleInstanceApp::isSecondary() const { return !isPrimary(); }

uint SingleInstanceApp::instanceId() const { return d->m_instanceId; }

qint64 SingleInstanceApp::runningInstancePid() const
{
    d->m_memory->lock();
    const qint64 pid = d->state()->primaryPid;
    d->m_memory->unlock();
    return pid;
}

QString SingleInstanceApp::runningInstanceUser() const
{
    d->m_memory->lock();
    const QString user = QString::fromUtf8(d->state()->primaryUser);
    d->m_memory->unlock();
    return user;
}

InstanceLink *SingleInstanceApp::link() const { return &d->m_link; }

bool SingleInstanceApp::sendMessage(const QByteArray &message, int timeoutMs)
{
    if (isPrimary())
        return false;
    return d->m_link.open(timeoutMs, ConnectKind::Resume, d->m_instanceId) && d->m_link.send(message, timeoutMs);
}

bool SingleInstanceApp::sendReply(uint instanceId, const QByteArray &reply, int timeoutMs)
{
    for (auto it = d->m_connections.cbegin(); it != d->m_connections.cend(); ++it) {
        if (it->stage == Stage::Ready && it->instanceId == instanceId)
            return writeAll(it.key(), reply, timeoutMs);
    }
    return false;
}

QByteArray SingleInstanceApp::waitForReply(int timeoutMs)
{
    if (isPrimary())
        return {};
    d->m_link.open(timeoutMs, ConnectKind::Resume, d->m_instanceId);
    return d->m_link.waitForReply(timeoutMs);
}

#include "singleinstanceapp.moc"
