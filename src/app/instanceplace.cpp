#include "app/instanceplace.h"

#include <QDeadlineTimer>
#include <QThread>
#include <algorithm>
#include <cstddef>
#include <cstring>
#include <fcntl.h>
#include <unistd.h>

namespace {

const char listenerVariable[] = "CORVELLA_LISTENER"; // the number of the file that a restarted process goes on with

int bindSocket(const QString &name)
{
    const InstanceAddress address(name);
    const int file = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (file < 0 || ::bind(file, address.data(), address.size) == 0)
        return file;
    ::close(file);
    return -1;
}

int takeInheritedListener(const QString &name)
{
    bool isNumber = false;
    const int file = qEnvironmentVariableIntValue(listenerVariable, &isNumber);
    qunsetenv(listenerVariable);
    const InstanceAddress expected(name);
    sockaddr_un address{};
    socklen_t size = sizeof(address);
    if (!isNumber || ::getsockname(file, reinterpret_cast<sockaddr *>(&address), &size) != 0 || size != expected.size ||
        std::memcmp(&address, &expected.address, size) != 0)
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
    constexpr int longestQueue = 1000; // of starts that a busy instance hasn't noticed yet
    m_listener = takeInheritedListener(m_key);
    if (m_listener < 0)
        m_listener = bindSocket(m_key);
    return m_listener >= 0 && ::listen(m_listener, longestQueue) == 0;
}

// The second name stays taken until the process is gone.
void InstancePlace::waitForFormerInstance() const
{
    constexpr int longestEnd = 20000;
    constexpr int pause = 5;
    const QDeadlineTimer deadline(longestEnd);
    while (bindSocket(m_key + QStringLiteral("-runs")) < 0 && !deadline.hasExpired())
        QThread::msleep(pause);
}

void InstancePlace::leave()
{
    if (m_listener >= 0)
        ::close(m_listener);
    m_listener = -1;
}

void InstancePlace::keepForNextProcess() { m_isKept = m_listener >= 0; }
