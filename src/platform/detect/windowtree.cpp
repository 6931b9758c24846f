/*
 * Asks an X server about its windows through XCB. The constructor connects, finds the root window
 * and looks up the property atoms, on which the other methods rely. The methods for many windows
 * send all requests with sendAll() and only then collect the answers, in the same order. A window
 * that has vanished meanwhile gives a null reply, which geometries(), titles() and the margins
 * turn into an empty entry, so that their results stay parallel to the list passed in. clientsOf()
 * climbs from the window manager's client list through parents() to find what each frame holds.
 */
#include "platform/detect/windowtree.h"

#include <QSet>

#include <cstdlib>
#include <memory>

#include <xcb/xcb.h>

namespace {

// Longer values are cut there: 65536 * 4 = 262144 bytes, so 65536 window ids or a title of 262144
// bytes.
constexpr quint32 longestValue = 65536; // in units of four bytes

// XCB allocates replies with malloc(), so they must go back through free(), not delete.
struct Free
{
    void operator()(void *reply) const { std::free(reply); }
};

template <typename Reply> using ReplyPointer = std::unique_ptr<Reply, Free>;

// Sends one request for each window before it waits for the first answer.
template <typename Send> auto sendAll(const QList<WId> &windows, Send send)
{
    QList<decltype(send(xcb_window_t()))> cookies;
    cookies.reserve(windows.size());
    for (const WId window : windows)
        cookies.append(send(xcb_window_t(window)));
    return cookies;
}

QList<quint32> valuesOf(const xcb_get_property_reply_t *reply)
{
    // A property that isn't set comes with format 0. With format 32, value_len counts items of
    // four bytes, so it is the number of values.
    if (!reply || reply->format != 32)
        return {};
    const auto *values = static_cast<const quint32 *>(xcb_get_property_value(reply));
    return {values, values + reply->value_len};
}

} // namespace

WindowTree::WindowTree(const QByteArray &displayName) : m_connection(xcb_connect(displayName.constData(), nullptr))
{
    if (xcb_connection_has_error(m_connection))
        return; // every answer will be empty
    // Has to follow the check above, since a failed connection has no setup to read. The root is
    // that of the first screen.
    m_root = xcb_setup_roots_iterator(xcb_get_setup(m_connection)).data->root;

    const auto ask = [this](const QByteArray &name) {
        return xcb_intern_atom(m_connection, false, quint16(name.size()), name.constData());
    };
    const auto atom = [this](xcb_intern_atom_cookie_t cookie) {
        const ReplyPointer<xcb_intern_atom_reply_t> reply(xcb_intern_atom_reply(m_connection, cookie, nullptr));
        return reply ? reply->atom : 0;
    };
    const auto clientList = ask("_NET_CLIENT_LIST");
    const auto workArea = ask("_NET_WORKAREA");
    const auto shadowExtents = ask("_GTK_FRAME_EXTENTS");
    const auto frameExtents = ask("_NET_FRAME_EXTENTS");
    // All four requests are out before this first wait, so that they cost one round trip instead
    // of four.
    m_clientList = atom(clientList);
    m_workArea = atom(workArea);
    m_shadowExtents = atom(shadowExtents);
    m_frameExtents = atom(frameExtents);
}

// xcb_connect() returns an object even when it fails, so there is one to release in either case.
WindowTree::~WindowTree() { xcb_disconnect(m_connection); }

QList<WId> WindowTree::children(WId window) const
{
    const ReplyPointer<xcb_query_tree_reply_t> reply(
        xcb_query_tree_reply(m_connection, xcb_query_tree(m_connection, xcb_window_t(window)), nullptr));
    if (!reply)
        return {};
    const xcb_window_t *windows = xcb_query_tree_children(reply.get());
    return {windows, windows + xcb_query_tree_children_length(reply.get())};
}

// KWin lays a larger window that can't be seen over each frame, for the mouse to grab it.
QList<WId> WindowTree::topLevelWindows() const
{
    const QList<WId> windows = children(m_root);
    const auto ask = [this](auto window) { return xcb_get_window_attributes(m_connection, window); };
    QList<WId> result;
    qsizetype i = 0;
    for (const auto cookie : sendAll(windows, ask)) {
        const ReplyPointer<xcb_get_window_attributes_reply_t> reply(
            xcb_get_window_attributes_reply(m_connection, cookie, nullptr));
        if (reply && reply->_class != XCB_WINDOW_CLASS_INPUT_ONLY)
            result.append(windows[i]);
        // Counts windows that are left out as well, so that windows[i] stays the one the next
        // cookie asked about.
        ++i;
    }
    return result;
}

QList<WId> WindowTree::parents(const QList<WId> &windows) const
{
    QList<WId> result;
    for (const auto cookie : sendAll(windows, [this](auto window) { return xcb_query_tree(m_connection, window); })) {
        const ReplyPointer<xcb_query_tree_reply_t> reply(xcb_query_tree_reply(m_connection, cookie, nullptr));
        // 0 stands for the parent of the root as well as for a window that is gone; clientsOf()
        // stops climbing at both.
        result.append(reply ? reply->parent : 0);
    }
    return result;
}

QList<quint32> WindowTree::rootValues(quint32 property) const
{
    const auto cookie = xcb_get_property(m_connection, false, m_root, property, XCB_ATOM_ANY, 0, longestValue);
    return valuesOf(
        ReplyPointer<xcb_get_property_reply_t>(xcb_get_property_reply(m_connection, cookie, nullptr)).get());
}

QRect WindowTree::workArea() const
{
    const QList<quint32> values = rootValues(m_workArea);
    return values.size() < 4 ? QRect() : QRect(int(values[0]), int(values[1]), int(values[2]), int(values[3]));
}

QList<WId> WindowTree::clientsOf(const QList<WId> &topLevelWindows) const
{
    const QSet<WId> frames(topLevelWindows.begin(), topLevelWindows.end());
    QHash<WId, WId> clientByFrame;
    QList<WId> clients;
    for (const quint32 client : rootValues(m_clientList))
        clients.append(client);
    // Each client starts as its own ancestor. If frame 10 holds 20 and 20 holds client 30, the
    // ancestor goes from 30 to 20 to 10, which is in frames, and 30 is noted for 10. A client
    // without a frame is found in the first turn and stands for itself.
    QList<WId> ancestors = clients;
    while (!clients.isEmpty()) { // one step up in each turn
        QList<WId> inside;
        QList<WId> lowerAncestors;
        for (qsizetype i = 0; i < clients.size(); ++i) {
            if (frames.contains(ancestors[i])) {
                // A frame that holds several clients keeps the one noted last, as insert()
                // replaces the value.
                clientByFrame.insert(ancestors[i], clients[i]);
            } else if (ancestors[i]) {
                // A client whose ancestor is 0 is not carried over, which ends the loop for
                // clients that lie in none of the given windows.
                inside.append(clients[i]);
                lowerAncestors.append(ancestors[i]);
            }
        }
        clients = inside;
        ancestors = parents(lowerAncestors);
    }

    QList<WId> result;
    for (const WId frame : topLevelWindows)
        result.append(clientByFrame.value(frame, frame));
    return result;
}

QList<QRect> WindowTree::geometries(const QList<WId> &windows) const
{
    const auto attributes =
        sendAll(windows, [this](auto window) { return xcb_get_window_attributes(m_connection, window); });
    const auto sizes = sendAll(windows, [this](auto window) { return xcb_get_geometry(m_connection, window); });
    // xcb_get_geometry() gives a position relative to the parent; translating the window's own 0,
    // 0 gives its place on the root instead.
    const auto positions =
        sendAll(windows, [this](auto window) { return xcb_translate_coordinates(m_connection, window, m_root, 0, 0); });

    QList<QRect> result;
    for (qsizetype i = 0; i < windows.size(); ++i) {
        const ReplyPointer<xcb_get_window_attributes_reply_t> state(
            xcb_get_window_attributes_reply(m_connection, attributes[i], nullptr));
        const ReplyPointer<xcb_get_geometry_reply_t> size(xcb_get_geometry_reply(m_connection, sizes[i], nullptr));
        const ReplyPointer<xcb_translate_coordinates_reply_t> position(
            xcb_translate_coordinates_reply(m_connection, positions[i], nullptr));
        const bool isShown = state && size && position && state->map_state != XCB_MAP_STATE_UNMAPPED;
        result.append(isShown ? QRect(position->dst_x, position->dst_y, size->width, size->height) : QRect());
    }
    return result;
}

QStringList WindowTree::titles(const QList<WId> &windows) const
{
    const auto ask = [this](auto window) {
        return xcb_get_property(m_connection, false, window, XCB_ATOM_WM_NAME, XCB_ATOM_STRING, 0, longestValue);
    };
    QStringList result;
    for (const auto cookie : sendAll(windows, ask)) {
        const ReplyPointer<xcb_get_property_reply_t> reply(xcb_get_property_reply(m_connection, cookie, nullptr));
        const auto *text = reply ? static_cast<const char *>(xcb_get_property_value(reply.get())) : nullptr;
        // The text has no closing null byte, so the length has to be given. A title of another
        // type than STRING arrives with length 0 and becomes empty.
        result.append(text ? QString::fromLocal8Bit(text, xcb_get_property_value_length(reply.get())) : QString());
    }
    return result;
}

QList<std::optional<QMargins>> WindowTree::margins(const QList<WId> &windows, quint32 property) const
{
    const auto ask = [=, this](auto window) {
        return xcb_get_property(m_connection, false, window, property, XCB_ATOM_ANY, 0, 4);
    };
    QList<std::optional<QMargins>> result;
    for (const auto cookie : sendAll(windows, ask)) {
        const ReplyPointer<xcb_get_property_reply_t> reply(xcb_get_property_reply(m_connection, cookie, nullptr));
        const QList<quint32> values = valuesOf(reply.get()); // left, right, top, bottom
        // The property's order differs from that of QMargins, which takes left, top, right,
        // bottom: 4, 5, 30, 6 becomes QMargins(4, 30, 5, 6). A missing property gives nullopt,
        // which shownRect() must tell from a frame of zero width.
        if (values.size() < 4)
            result.append(std::nullopt);
        else
            result.append(QMargins(int(values[0]), int(values[2]), int(values[1]), int(values[3])));
    }
    return result;
}

QList<QMargins> WindowTree::shadowMargins(const QList<WId> &windows) const
{
    QList<QMargins> result;
    for (const std::optional<QMargins> &shadow : margins(windows, m_shadowExtents))
        result.append(shadow.value_or(QMargins()));
    return result;
}

QList<std::optional<QMargins>> WindowTree::frameMargins(const QList<WId> &windows) const
{
    return margins(windows, m_frameExtents);
}
