// Types and clicks in a Wayland session as a person would: the compositor takes it for real devices.
// Reads lines such as "move 100 200", "press", "release", "press 273", "wheel -1" (towards the user), "down 29",
// "up 29" and "key 46" (with the codes of linux/input-event-codes.h), and answers each one with "done".

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <iostream>
#include <sstream>
#include <string>

#include <linux/input-event-codes.h>
#include <sys/mman.h>
#include <unistd.h>
#include <wayland-client.h>
#include <xkbcommon/xkbcommon.h>

namespace {

// The protocols, as far as they are spoken here. No argument names an object, except where a type is given.
const wl_interface *noTypes[6] = {};

// KWin's input for tests
const wl_message fakeInputRequests[] = {
    {"authenticate", "ss", noTypes},  {"pointer_motion", "ff", noTypes},
    {"button", "uu", noTypes},        {"axis", "uf", noTypes},
    {"touch_down", "2uff", noTypes},  {"touch_motion", "2uff", noTypes},
    {"touch_up", "2u", noTypes},      {"touch_cancel", "2", noTypes},
    {"touch_frame", "2", noTypes},    {"pointer_motion_absolute", "3ff", noTypes},
    {"keyboard_key", "4uu", noTypes},
};
// A request is sent by its position in the table, so the order of the entries matters as much as
// their signatures. In a signature a leading digit is the version that introduced the request, "u"
// an unsigned number, "f" a fixed-point number and "s" a string. The 11 must match the number of
// entries.
const wl_interface fakeInputInterface = {"org_kde_kwin_fake_input", 4, 11, fakeInputRequests, 0, nullptr};
// Positions in fakeInputRequests, to be changed together with it: FakeMotion is 9, the absolute
// motion, not the relative one at 1.
enum FakeInputRequest { Authenticate = 0, FakeButton = 2, FakeAxis = 3, FakeMotion = 9, FakeKey = 10 };

// The virtual devices of other compositors
const wl_message keyboardRequests[] = {
    {"keymap", "uhu", noTypes}, {"key", "uuu", noTypes}, {"modifiers", "uuuu", noTypes}, {"destroy", "", noTypes}};
// The "h" in the keymap's signature is a file descriptor, which travels beside the message rather
// than in it.
const wl_interface keyboardInterface = {"zwp_virtual_keyboard_v1", 1, 4, keyboardRequests, 0, nullptr};
enum KeyboardRequest { Keymap = 0, Key = 1, Modifiers = 2 };

const wl_message pointerRequests[] = {{"motion", "uff", noTypes},
                                      {"motion_absolute", "uuuuu", noTypes},
                                      {"button", "uuu", noTypes},
                                      {"axis", "uuf", noTypes},
                                      {"frame", "", noTypes}};
const wl_interface pointerInterface = {"zwlr_virtual_pointer_v1", 1, 5, pointerRequests, 0, nullptr};
enum PointerRequest { MotionAbsolute = 1, Button = 2, Axis = 3, Frame = 4 };

// One entry per argument of the request below: "o" takes the seat, "n" creates an object of the
// second type.
const wl_interface *keyboardTypes[] = {&wl_seat_interface, &keyboardInterface};
const wl_message keyboardManagerRequests[] = {{"create_virtual_keyboard", "on", keyboardTypes}};
const wl_interface keyboardManagerInterface = {"zwp_virtual_keyboard_manager_v1", 1, 1,
                                               keyboardManagerRequests,           0, nullptr};
const wl_interface *pointerTypes[] = {&wl_seat_interface, &pointerInterface};
const wl_message pointerManagerRequests[] = {{"create_virtual_pointer", "?on", pointerTypes}};
const wl_interface pointerManagerInterface = {
    "zwlr_virtual_pointer_manager_v1", 1, 1, pointerManagerRequests, 0, nullptr};

// Filled by addGlobal during the first roundtrip in main. A member that is still null afterwards
// was not announced by the compositor.
struct Compositor
{
    wl_seat *seat = nullptr;
    wl_proxy *fakeInput = nullptr;
    wl_proxy *keyboardManager = nullptr;
    wl_proxy *pointerManager = nullptr;
};

// Called once for each global the compositor announces. Here "name" is the number to bind by,
// while "interface" is the text that tells what the global is.
void addGlobal(void *data, wl_registry *registry, uint32_t name, const char *interface, uint32_t version)
{
    auto *compositor = static_cast<Compositor *>(data);
    // Binding to a higher version than announced is a protocol error, and one above our own table
    // would promise requests it lacks. For the fake input, 6 announced gives 4, and 3 announced
    // gives 3.
    const auto bind = [&](const wl_interface &type) {
        return static_cast<wl_proxy *>(
            wl_registry_bind(registry, name, &type, std::min(version, uint32_t(type.version))));
    };
    // Version 1 is enough, as the seat only serves as an argument when the virtual devices are
    // created.
    if (!std::strcmp(interface, wl_seat_interface.name))
        compositor->seat = static_cast<wl_seat *>(wl_registry_bind(registry, name, &wl_seat_interface, 1));
    else if (!std::strcmp(interface, fakeInputInterface.name))
        compositor->fakeInput = bind(fakeInputInterface);
    else if (!std::strcmp(interface, keyboardManagerInterface.name))
        compositor->keyboardManager = bind(keyboardManagerInterface);
    else if (!std::strcmp(interface, pointerManagerInterface.name))
        compositor->pointerManager = bind(pointerManagerInterface);
}

// Milliseconds for the events' time stamps: 12 s and 345678901 ns give 12345. The value wraps
// around after about 49 days, so only differences mean something.
uint32_t now()
{
    timespec time = {};
    clock_gettime(CLOCK_MONOTONIC, &time);
    return uint32_t(time.tv_sec * 1000 + time.tv_nsec / 1000000);
}

constexpr int wheelStep = 10;

class Devices
{
public:
    virtual ~Devices() = default;
    virtual void move(int x, int y) = 0;
    virtual void button(uint32_t code, bool isDown) = 0;
    virtual void wheel(int steps) = 0; // away from the user
    virtual void key(uint32_t code, bool isDown) = 0;
};

class KWinDevices : public Devices
{
public:
    explicit KWinDevices(wl_proxy *input) : m_input(input)
    {
        // Sent from the constructor so that it precedes any input on this object.
        wl_proxy_marshal(m_input, Authenticate, "Test", "Test input");
    }
    void move(int x, int y) override
    {
        wl_proxy_marshal(m_input, FakeMotion, wl_fixed_from_int(x), wl_fixed_from_int(y));
    }
    // The bool is passed as an int, which fits the "u" of the signature: 1 for pressed, 0 for
    // released.
    void button(uint32_t code, bool isDown) override { wl_proxy_marshal(m_input, FakeButton, code, isDown); }
    void wheel(int steps) override
    {
        // Wayland counts scrolling down as positive, hence the sign: "wheel -1" becomes +10,
        // towards the user.
        wl_proxy_marshal(m_input, FakeAxis, WL_POINTER_AXIS_VERTICAL_SCROLL, wl_fixed_from_int(-wheelStep * steps));
    }
    void key(uint32_t code, bool isDown) override { wl_proxy_marshal(m_input, FakeKey, code, isDown); }

private:
    wl_proxy *m_input;
};

class VirtualDevices : public Devices
{
public:
    explicit VirtualDevices(const Compositor &compositor)
        : m_keyboard(create(compositor.keyboardManager, keyboardInterface, compositor.seat)),
          m_pointer(create(compositor.pointerManager, pointerInterface, compositor.seat))
    {
        // Needs m_keyboard, and must come before any key: the protocol treats a key without a
        // keymap as an error.
        sendKeymap();
    }
    void move(int x, int y) override
    {
        // The protocol takes a position as a share of a given extent, so x = 640 of 1280 is the
        // middle of the screen. SIZE, such as "1920x1080", has to match the real screen for the
        // coordinates to be pixels.
        const char *size = std::getenv("SIZE");
        int width = 1280;
        int height = 800;
        if (size)
            std::sscanf(size, "%dx%d", &width, &height);
        wl_proxy_marshal(m_pointer, MotionAbsolute, now(), x, y, width, height);
        // Ends the group of pointer events that belong together; the compositor may hold them back
        // until then.
        wl_proxy_marshal(m_pointer, Frame);
    }
    void button(uint32_t code, bool isDown) override
    {
        wl_proxy_marshal(m_pointer, Button, now(), code, isDown);
        wl_proxy_marshal(m_pointer, Frame);
    }
    void wheel(int steps) override
    {
        wl_proxy_marshal(m_pointer, Axis, now(), WL_POINTER_AXIS_VERTICAL_SCROLL,
                         wl_fixed_from_int(-wheelStep * steps));
        wl_proxy_marshal(m_pointer, Frame);
    }
    void key(uint32_t code, bool isDown) override
    {
        // XKB key codes are those of Linux plus 8: 29, the left Ctrl key, is 37 in the keymap. The
        // request itself takes the Linux code.
        constexpr uint32_t firstCode = 8; // of the keymap
        wl_proxy_marshal(m_keyboard, Key, now(), code, isDown);
        // The protocol has a separate request for modifiers, so they are tracked here and sent
        // after each key. Thus "down 29", "key 46", "up 29" arrives as Ctrl+C.
        xkb_state_update_key(m_state, code + firstCode, isDown ? XKB_KEY_DOWN : XKB_KEY_UP);
        const auto modifiers = [this](xkb_state_component part) { return xkb_state_serialize_mods(m_state, part); };
        wl_proxy_marshal(m_keyboard, Modifiers, modifiers(XKB_STATE_MODS_DEPRESSED), modifiers(XKB_STATE_MODS_LATCHED),
                         modifiers(XKB_STATE_MODS_LOCKED), 0);
    }

private:
    static wl_proxy *create(wl_proxy *manager, const wl_interface &type, wl_seat *seat)
    {
        // Request 0 is the only one in either manager's table. The nullptr holds the place of the
        // new object's id, which the library fills in.
        return wl_proxy_marshal_constructor(manager, 0, &type, seat, nullptr);
    }
    void sendKeymap()
    {
        const xkb_rule_names names = {nullptr, nullptr, "us", nullptr, nullptr};
        xkb_keymap *const keymap =
            xkb_keymap_new_from_names(xkb_context_new(XKB_CONTEXT_NO_FLAGS), &names, XKB_KEYMAP_COMPILE_NO_FLAGS);
        m_state = xkb_state_new(keymap);
        const std::string text = xkb_keymap_get_as_string(keymap, XKB_KEYMAP_FORMAT_TEXT_V1);
        // A file in memory, since the compositor reads the keymap through a descriptor. The size
        // written and the size sent both include the closing null character.
        const int file = memfd_create("keymap", 0);
        if (write(file, text.c_str(), text.size() + 1) < 0)
            std::perror("keymap");
        wl_proxy_marshal(m_keyboard, Keymap, uint32_t(XKB_KEYMAP_FORMAT_TEXT_V1), file, uint32_t(text.size() + 1));
    }

    wl_proxy *m_keyboard;
    wl_proxy *m_pointer;
    xkb_state *m_state = nullptr;
};

// Numbers left out stay 0, so a plain "press" means the left button. An empty or unknown line does
// nothing, yet main still answers it.
void carryOut(const std::string &line, Devices &devices)
{
    std::istringstream words(line);
    std::string action;
    int first = 0;
    int second = 0;
    words >> action >> first >> second;
    if (action == "move")
        devices.move(first, second);
    else if (action == "press" || action == "release")
        devices.button(first ? uint32_t(first) : BTN_LEFT, action == "press");
    else if (action == "wheel")
        devices.wheel(first);
    // Separate from the chain above, and two conditions rather than one, so that "key" runs
    // through both: down, then up.
    if (action == "down" || action == "key")
        devices.key(uint32_t(first), true);
    if (action == "up" || action == "key")
        devices.key(uint32_t(first), false);
}

} // namespace

int main()
{
    wl_display *const display = wl_display_connect(nullptr);
    if (!display)
        return 1;
    Compositor compositor;
    // The second callback ignores globals that go away, but has to exist as the library calls it.
    // The listener is not copied, so it must live as long as the registry is in use.
    const wl_registry_listener listener = {addGlobal, [](void *, wl_registry *, uint32_t) {}};
    wl_registry_add_listener(wl_display_get_registry(display), &listener, &compositor);
    // The globals are announced before the roundtrip's answer, so all those present have reached
    // addGlobal when this returns.
    wl_display_roundtrip(display);

    Devices *devices = nullptr;
    // KWin's interface comes first; otherwise both managers are needed, as VirtualDevices creates
    // a keyboard and a pointer.
    if (compositor.fakeInput)
        devices = new KWinDevices(compositor.fakeInput);
    else if (compositor.keyboardManager && compositor.pointerManager)
        devices = new VirtualDevices(compositor);
    else
        return 1;
    for (std::string line; std::getline(std::cin, line);) {
        carryOut(line, *devices);
        // Sends the buffered requests and waits until the compositor has handled them. So "done"
        // means that the input has arrived there, not that an application has reacted to it.
        wl_display_roundtrip(display);
        // std::endl also flushes, without which a caller waiting at a pipe would not see the
        // answer.
        std::cout << "done" << std::endl;
    }
    return 0;
}
