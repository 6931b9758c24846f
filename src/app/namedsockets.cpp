#include "app/namedsockets.h"

#include <array>
#include <cstring>
#include <linux/netlink.h>
#include <linux/rtnetlink.h>
#include <linux/sock_diag.h>
#include <linux/unix_diag.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

bool sendRequest(int file)
{
    struct
    {
        nlmsghdr header{};
        unix_diag_req query{};
    } request;
    request.header.nlmsg_len = sizeof(request);
    request.header.nlmsg_type = SOCK_DIAG_BY_FAMILY;
    request.header.nlmsg_flags = NLM_F_REQUEST | NLM_F_DUMP;
    request.query.sdiag_family = AF_UNIX;
    request.query.udiag_states = 1U << TCP_LISTEN | 1U << TCP_CLOSE;
    request.query.udiag_show = UDIAG_SHOW_NAME | UDIAG_SHOW_UID;
    return ::send(file, &request, sizeof(request), 0) == ssize_t(sizeof(request));
}

NamedSocket readSocket(const nlmsghdr *message)
{
    NamedSocket socket;
    auto size = int(message->nlmsg_len - NLMSG_LENGTH(sizeof(unix_diag_msg)));
    const auto *first = static_cast<const char *>(NLMSG_DATA(message)) + NLMSG_ALIGN(sizeof(unix_diag_msg));
    for (const auto *part = reinterpret_cast<const rtattr *>(first); RTA_OK(part, size); part = RTA_NEXT(part, size)) {
        const auto *content = static_cast<const char *>(RTA_DATA(part));
        const auto length = qsizetype(RTA_PAYLOAD(part));
        if (part->rta_type == UNIX_DIAG_UID && length == sizeof(socket.userId))
            std::memcpy(&socket.userId, content, sizeof(socket.userId));
        else if (part->rta_type == UNIX_DIAG_NAME && length > 1 && content[0] == '\0') // else it is the path of a file
            socket.name = QString::fromLatin1(content + 1, length - 1);
    }
    return socket;
}

} // namespace

QList<NamedSocket> namedSockets(const QString &start)
{
    QList<NamedSocket> sockets;
    const int file = ::socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC, NETLINK_SOCK_DIAG);
    bool isDone = !sendRequest(file);
    while (!isDone) {
        alignas(nlmsghdr) std::array<char, 32768> bytes;
        auto size = int(::recv(file, bytes.data(), bytes.size(), 0));
        isDone = size <= 0;
        for (const auto *message = reinterpret_cast<const nlmsghdr *>(bytes.data()); NLMSG_OK(message, size);
             message = NLMSG_NEXT(message, size)) {
            isDone = isDone || message->nlmsg_type != SOCK_DIAG_BY_FAMILY; // the end, or an error
            const NamedSocket socket = isDone ? NamedSocket() : readSocket(message);
            const bool isWhole = !socket.name.isEmpty() && socket.userId != NamedSocket().userId;
            if (isWhole && socket.name.startsWith(start))
                sockets << socket;
        }
    }
    ::close(file);
    return sockets;
}
