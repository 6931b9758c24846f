#include "app/instanceplace.h"

#include "app/instancelink.h"
#include "app/namedsockets.h"

#include <QDeadlineTimer>
#include <QRandomGenerator>
#include <QThread>
#include <algorithm>
#include <cstddef>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>

namespace {

const char listenerVariable[] = "CORVELLA_LISTENER"; // the number of the file that a restarted process goes on with

constexpr QChar standInMark(u'.'); // between the name and what makes it another one

QList<NamedSocket> holdersOf(const QString &name)
{
    QList<NamedSocket> sockets = namedSockets(name);
    sockets.removeIf(
        [&](const NamedSocket &socket) { return socket.name != name && !socket.name.startsWith(name + standInMark); });
    return sockets;
}

int bindSocket(const QString &name)
{
    const InstanceAddress address(name);
    const int file = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (file < 0 || ::bind(file, address.data(), address.size) == 0)
        return file;
    ::close(file);
    return -1;
}

// -1 when another process of this user has the name, or when the system doesn't tell whose it is.
int takeName(const QString &name)
{
    constexpr int longestQueue = 1000; // of starts that a busy instance hasn't noticed yet
    if (!namesOfThisUser(name).isEmpty())
        return -1;
    int file = bindSocket(name);
    if (file < 0 && !holdersOf(name).isEmpty() && namesOfThisUser(name).isEmpty()) {
        file = bindSocket(name + standInMark + QString::number(QRandomGenerator::system()->generate64()));
        if (namesOfThisUser(name).size() > 1) { // two at once
            ::close(file);
            file = -1;
        }
    }
    if (file >= 0)
        ::listen(file, longestQueue);
    return file;
}

int takeInheritedListener(const QString &name)
{
    bool isNumber = false;
    const int file = qEnvironmentVariableIntValue(listenerVariable, &isNumber);
    qunsetenv(listenerVariable);
    const InstanceAddress expected(name);
    sockaddr_un address{};
    socklen_t size = sizeof(address);
    if (!isNumber || ::getsockname(file, reinterpret_cast<sockaddr *>(&address), &size) != 0 || size < expected.size ||
        std::memcmp(&address, &expected.address, expected.size) != 0)
        return -1;
    ::fcntl(file, F_SETFD, FD_CLOEXEC);
    return file;
}

} // namespace

InstanceAddress::InstanceAddress(const QString &name)
{
    const QByteArray bytes = name.toLatin1().left(sizeof(address.sun_path) - 1);
    address.sun_family = AF_UNIX;
    std::copy(bytes.cbegin(), bytes.cend(), address.sun_path + 1); // behind a byte 0
    size = socklen_t(offsetof(sockaddr_un, sun_path) + 1 + size_t(bytes.size()));
}

QStringList namesOfThisUser(const QString &name)
{
    QStringList names;
    const QList<NamedSocket> holders = holdersOf(name);
    for (const NamedSocket &socket : holders) {
        if (socket.userId == ::geteuid())
            names << socket.name;
    }
    return names;
}

InstancePlace::~InstancePlace()
{
    if (!m_isKept) {
        leave();
        return;
    }
    ::fcntl(m_listener, F_SETFD, 0);
    qputenv(listenerVariable, QByteArray::number(m_listener));
}

bool InstancePlace::isInherited() { return qEnvironmentVariableIsSet(listenerVariable); }

bool InstancePlace::take()
{
    m_listener = takeInheritedListener(m_key);
    if (m_listener < 0)
        m_listener = takeName(m_key);
    return m_listener >= 0;
}

// The second name stays taken until the process is gone.
void InstancePlace::waitForFormerInstance() const
{
    constexpr int longestEnd = 20000;
    constexpr int pause = 5;
    const QString name = m_key + QStringLiteral("-runs");
    const QDeadlineTimer deadline(longestEnd);
    while (takeName(name) < 0 && !deadline.hasExpired()) {
        InstanceSocket former(name);
        if (former.connect() == InstanceSocket::State::Connected)
            former.read(int(deadline.remainingTime())); // nothing comes but its end
        else
            QThread::msleep(pause);
    }
}

void InstancePlace::leave()
{
    if (m_listener >= 0)
        ::close(m_listener);
    m_listener = -1;
}

void InstancePlace::keepForNextProcess() { m_isKept = m_listener >= 0; }
