#include "platform/x11/heldkeys.h"

#include "platform/x11/x11helpers.h"
#include "utils/async/pools.h"

#include <QDeadlineTimer>
#include <QSet>

#include <cstdlib>
#include <memory>
#include <poll.h>
#include <xcb/xcb.h>

namespace {

QSet<xcb_keycode_t> pressedKeys(xcb_connection_t *connection)
{
    constexpr int keysInByte = 8;
    QSet<xcb_keycode_t> keys;
    const std::unique_ptr<xcb_query_keymap_reply_t, decltype(&std::free)> keymap(
        xcb_query_keymap_reply(connection, xcb_query_keymap(connection), nullptr), std::free);
    for (int i = 0; keymap && i < int(sizeof(keymap->keys)) * keysInByte; ++i) {
        if (keymap->keys[i / keysInByte] & (1 << i % keysInByte))
            keys << xcb_keycode_t(i);
    }
    return keys;
}

// A modifier key may be released before the key that repeats.
void grab(xcb_connection_t *connection, const QSet<xcb_keycode_t> &keys)
{
    constexpr quint16 heldModifiers = XCB_MOD_MASK_SHIFT | XCB_MOD_MASK_CONTROL | XCB_MOD_MASK_1 | XCB_MOD_MASK_4;
    constexpr quint16 allModifiers = 0xff;
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(connection)).data->root;
    const std::unique_ptr<xcb_query_pointer_reply_t, decltype(&std::free)> pointer(
        xcb_query_pointer_reply(connection, xcb_query_pointer(connection, root), nullptr), std::free);
    const quint16 modifiers = pointer ? pointer->mask & allModifiers : 0;
    for (const xcb_keycode_t key : keys) {
        for (const quint16 mask : {modifiers, quint16(modifiers & ~heldModifiers)})
            xcb_grab_key(connection, false, root, mask, key, XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_SYNC);
    }
    std::free(xcb_get_input_focus_reply(connection, xcb_get_input_focus(connection), nullptr)); // it has them now
}

// Each event stops the keyboard until it is answered, but a repetition comes as two: a release and a press. A second
// answer to it would be one to the next key, which would be lost.
bool isToBeAnswered(xcb_connection_t *connection, const xcb_key_press_event_t &event)
{
    return event.response_type == XCB_KEY_PRESS ||
           (event.response_type == XCB_KEY_RELEASE && !pressedKeys(connection).contains(event.detail));
}

// Other keys that are pressed meanwhile go on to their window.
void dropRepeats(xcb_connection_t *connection, QSet<xcb_keycode_t> keys)
{
    constexpr int interval = 10; // ms; nobody presses a released key again so soon
    constexpr int longestTime = 30000;
    const QDeadlineTimer end(longestTime);
    while (!end.hasExpired() && !keys.intersect(pressedKeys(connection)).isEmpty()) {
        while (const std::unique_ptr<xcb_generic_event_t, decltype(&std::free)> event{
            xcb_poll_for_event(connection), std::free}) {
            const auto *key = reinterpret_cast<const xcb_key_press_event_t *>(event.get());
            if (!isToBeAnswered(connection, *key))
                continue;
            const bool isOther = key->response_type == XCB_KEY_PRESS && !keys.contains(key->detail);
            xcb_allow_events(connection, isOther ? XCB_ALLOW_REPLAY_KEYBOARD : XCB_ALLOW_SYNC_KEYBOARD,
                             XCB_CURRENT_TIME);
        }
        xcb_flush(connection);
        pollfd news{.fd = xcb_get_file_descriptor(connection), .events = POLLIN, .revents = 0};
        ::poll(&news, 1, interval);
    }
}

} // namespace

void dropRepeatsOfHeldKeys()
{
    if (!x11Connection())
        return;
    const QSet<xcb_keycode_t> keys = pressedKeys(x11Connection());
    if (keys.isEmpty())
        return;
    const std::shared_ptr<xcb_connection_t> connection(xcb_connect(nullptr, nullptr), xcb_disconnect);
    if (xcb_connection_has_error(connection.get()))
        return;
    grab(connection.get(), keys); // the next window may get the keyboard before a thread has started
    // Without a thread that answers, the keyboard would stand still: the end of the connection gives it back.
    poolFor(WaitsFor::Others)->startAtOnce([connection, keys] { dropRepeats(connection.get(), keys); });
}
