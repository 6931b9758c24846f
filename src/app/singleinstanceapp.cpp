#include "app/singleinstanceapp.h"

#include "app/endrequests.h"
#include "app/forwardedarguments.h"
#include "app/instanceplace.h"

#include <QDataStream>
#include <QDeadlineTimer>
#include <QLocalSocket>
#include <QMap>
#include <QRandomGenerator>
#include <QSocketNotifier>
#include <QThread>
#include <pwd.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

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
    bool isTaken = false; // what it asked for is being done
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

} // namespace

class SingleInstanceAppPrivate : public QObject
{
    Q_OBJECT

public:
    SingleInstanceAppPrivate(SingleInstanceApp *app, int options, const QByteArray &extraKeyData)
        : m_app(app), m_options(options), m_key(instanceKey(options, extraKeyData)), m_place(m_key), m_link(m_key)
    {
    }

    void findRole();
    void leave(Successor successor);
    QLocalSocket *socketOf(uint instanceId) const;

    SingleInstanceApp *m_app;
    quint32 m_instanceId = 0xffffffff;
    int m_options;
    QString m_key;
    InstancePlace m_place;
    std::unique_ptr<QSocketNotifier> m_newConnection; // as long as the primary takes commands
    InstanceLink m_link;                              // of a later start
    QMap<QLocalSocket *, PeerConnection> m_connections;

private slots:
    void slotConnectionEstablished();
    void slotDataAvailable(QLocalSocket *socket, uint instanceId);
    void slotClientConnectionClosed(QLocalSocket *socket, uint instanceId);

private:
    bool isStranger(const SocketPeer &peer) const { return (m_options & PerUser) && peer.userId != ::geteuid(); }
    bool findPrimary();
    void becomePrimary();
    void readSocket(QLocalSocket *socket);
    void readHandshakeLength(QLocalSocket *socket);
    void readHandshake(QLocalSocket *socket);
};

void SingleInstanceAppPrivate::findRole()
{
    constexpr int longestSearch = 5000; // the place isn't free, and nobody is there yet
    constexpr int pause = 5;
    const QDeadlineTimer deadline(longestSearch);
    while (!m_place.take()) {
        if (findPrimary())
            return;
        if (deadline.hasExpired()) {
            qWarning("Later starts can't reach this instance: another program has its name");
            break;
        }
        QThread::msleep(pause);
    }
    becomePrimary();
}

bool SingleInstanceAppPrivate::findPrimary()
{
    if (m_link.socket().connect() == InstanceSocket::State::Closed)
        return false;
    m_instanceId = QRandomGenerator::global()->generate();
    return true;
}

void SingleInstanceAppPrivate::becomePrimary()
{
    m_instanceId = 0;
    m_place.waitForFormerInstance();
    if (m_place.listener() < 0)
        return;
    m_newConnection = std::make_unique<QSocketNotifier>(m_place.listener(), QSocketNotifier::Read);
    connect(m_newConnection.get(), &QSocketNotifier::activated, this,
            &SingleInstanceAppPrivate::slotConnectionEstablished);
}

// Starts whose commands weren't taken yet lose their connection and try again.
void SingleInstanceAppPrivate::leave(Successor successor)
{
    if (!m_newConnection)
        return;
    m_newConnection.reset();
    if (successor == Successor::OwnProcess)
        m_place.keepForNextProcess();
    else
        m_place.leave();
    const QList<QLocalSocket *> sockets = m_connections.keys();
    for (QLocalSocket *socket : sockets) {
        if (!m_connections.value(socket).isTaken)
            socket->abort();
    }
}

QLocalSocket *SingleInstanceAppPrivate::socketOf(uint instanceId) const
{
    for (auto it = m_connections.cbegin(); it != m_connections.cend(); ++it) {
        if (it->stage == Stage::Ready && it->instanceId == instanceId)
            return it.key();
    }
    return nullptr;
}

void SingleInstanceAppPrivate::slotConnectionEstablished()
{
    const int file = ::accept4(m_place.listener(), nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
    if (file < 0)
        return;
    if (isStranger(peerOfSocket(file))) {
        ::close(file);
        return;
    }
    auto *socket = new QLocalSocket(this);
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
    socket->setSocketDescriptor(file);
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
    connect(this, &QCoreApplication::aboutToQuit, this, [this] { leave(Successor::Anybody); });
    d->findRole();
    if (isPrimary())
        return;
    if (!allowSecondary) {
        d->m_link.open(timeoutMs, ConnectKind::FreshStart, d->m_instanceId);
        d.reset();
        ::exit(EXIT_SUCCESS);
    }
    if (options & NotifyOnSecondStart)
        d->m_link.open(timeoutMs, ConnectKind::SecondStart, d->m_instanceId);
}

SingleInstanceApp::~SingleInstanceApp() = default;

void SingleInstanceApp::findRole() { d->findRole(); }

void SingleInstanceApp::leave(Successor successor) { d->leave(successor); }

bool SingleInstanceApp::isPrimary() const { return d->m_instanceId == 0; }

bool SingleInstanceApp::isSecondary() const { return !isPrimary(); }

uint SingleInstanceApp::instanceId() const { return d->m_instanceId; }

qint64 SingleInstanceApp::runningInstancePid() const
{
    return isPrimary() ? applicationPid() : d->m_link.socket().peer().processId;
}

QString SingleInstanceApp::runningInstanceUser() const
{
    const passwd *entry = ::getpwuid(d->m_link.socket().peer().userId);
    return isPrimary() || !entry ? currentUserName() : QString::fromLocal8Bit(entry->pw_name);
}

InstanceLink *SingleInstanceApp::link() const { return &d->m_link; }

bool SingleInstanceApp::sendMessage(const QByteArray &message, int timeoutMs)
{
    if (isPrimary())
        return false;
    return d->m_link.open(timeoutMs, ConnectKind::Resume, d->m_instanceId) && d->m_link.send(message, timeoutMs);
}

bool SingleInstanceApp::takeMessage(uint instanceId)
{
    constexpr int answerTimeout = 100;
    if (!d->m_newConnection)
        return false;
    if (QLocalSocket *socket = d->socketOf(instanceId)) {
        d->m_connections[socket].isTaken = true;
        writeAll(socket, takenAnswer, answerTimeout);
    }
    return true;
}

bool SingleInstanceApp::sendReply(uint instanceId, const QByteArray &reply, int timeoutMs)
{
    QLocalSocket *socket = d->socketOf(instanceId);
    return socket && writeAll(socket, reply, timeoutMs);
}

QByteArray SingleInstanceApp::waitForReply(int timeoutMs)
{
    if (isPrimary())
        return {};
    d->m_link.open(timeoutMs, ConnectKind::Resume, d->m_instanceId);
    return d->m_link.waitForReply(timeoutMs);
}

// As from the desktop at the end of the session
bool SingleInstanceApp::event(QEvent *event)
{
    if (event->type() != QEvent::Quit)
        return QApplication::event(event);
    endProgram();
    return true;
}

#include "singleinstanceapp.moc"
