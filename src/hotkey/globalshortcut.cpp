#include "hotkey/globalshortcut.h"

#include "platform/x11/modifierwatch.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QAbstractEventDispatcher>
#include <QAbstractNativeEventFilter>
#include <QCoreApplication>
#include <QDebug>
#include <QHash>
#include <QMetaEnum>
#include <QScopedValueRollback>
#include <QTimer>
#include <xcb/xcb.h>

#include <X11/XKBlib.h>
#include <X11/Xlib.h>
#include <X11/Xproto.h>
#include <X11/extensions/XKBproto.h>
#include <X11/keysym.h>

class GlobalShortcutPrivate;

namespace {

constexpr int keyPart = 0x01FFFFFF;
constexpr quint32 relevantModifiers = ShiftMask | ControlMask | Mod1Mask | Mod4Mask;
constexpr quint32 lockStates[] = {0, Mod2Mask, LockMask, Mod2Mask | LockMask}; // Num Lock and Caps Lock

using XKey = QPair<quint32, quint32>; // key code and modifier mask

QHash<XKey, GlobalShortcutPrivate *> boundKeys;
QList<GlobalShortcutPrivate *> instances;
bool hasGrabFailed = false;
bool isProbing = false; // what fails then was told before
bool keysAreLent = false;

quint32 xModifierMask(Qt::KeyboardModifiers modifiers)
{
    quint32 mask = 0;
    if (modifiers & Qt::ShiftModifier)
        mask |= ShiftMask;
    if (modifiers & Qt::ControlModifier)
        mask |= ControlMask;
    if (modifiers & Qt::AltModifier)
        mask |= Mod1Mask;
    if (modifiers & Qt::MetaModifier)
        mask |= Mod4Mask;
    return mask;
}

bool hasSymbol(Display *display, quint32 keyCode, int layout, KeySym symbol)
{
    return XkbKeycodeToKeysym(display, KeyCode(keyCode), layout, 0) == symbol ||
           XkbKeycodeToKeysym(display, KeyCode(keyCode), layout, 1) == symbol;
}

int currentLayout(Display *display)
{
    XkbStateRec state{};
    return XkbGetState(display, XkbUseCoreKbd, &state) == Success ? state.group : 0;
}

// Where the key is in the current layout, else in any other one that the keyboard can be switched to. The recorded key
// comes first: there may be a second one with the same symbol.
quint32 xKeyCodeForKey(int key, quint32 recordedCode = 0)
{
    Display *display = x11Display();
    if (!display)
        return 0;
    const KeySym symbol = XStringToKeysym(QKeySequence(key).toString(QKeySequence::PortableText).toLatin1());
    if (symbol == NoSymbol)
        return 0;
    const int layout = currentLayout(display);
    if (recordedCode && hasSymbol(display, recordedCode, layout, symbol))
        return recordedCode;
    int first = 0;
    int last = 0;
    XDisplayKeycodes(display, &first, &last);
    for (int code = first; code <= last; ++code) {
        if (hasSymbol(display, quint32(code), layout, symbol))
            return quint32(code);
    }
    return XKeysymToKeycode(display, symbol);
}

int grabErrorHandler(Display *display, XErrorEvent *error)
{
    if (display != x11Display())
        return 1; // the window detection has met a window that is gone
    const bool isKnown =
        error->error_code == BadValue || error->error_code == BadWindow || error->error_code == BadAccess;
    if (isKnown && !isProbing)
        qWarning("Unable to register global hotkey: %d", error->error_code);
    if (error->request_code == X_GrabKey)
        hasGrabFailed = true;
    return 1;
}

template <typename Request> bool forEachLockState(const Request &request)
{
    Display *display = x11Display();
    if (!display)
        return false;
    const XErrorHandler previous = XSetErrorHandler(grabErrorHandler);
    for (const quint32 locks : lockStates)
        request(display, locks, DefaultRootWindow(display));
    XSync(display, False);
    XSetErrorHandler(previous);
    return true;
}

bool ungrabKey(quint32 keyCode, quint32 mask)
{
    return forEachLockState(
        [=](Display *display, quint32 locks, Window root) { XUngrabKey(display, int(keyCode), mask | locks, root); });
}

// False when another program holds the key in one of the lock states: a hotkey that works now and then is none.
bool grabKey(quint32 keyCode, quint32 mask)
{
    hasGrabFailed = false;
    const bool hasDisplay = forEachLockState([=](Display *display, quint32 locks, Window root) {
        XGrabKey(display, int(keyCode), mask | locks, root, True, GrabModeAsync, GrabModeAsync);
    });
    if (hasDisplay && hasGrabFailed)
        ungrabKey(keyCode, mask);
    return hasDisplay && !hasGrabFailed;
}

bool isKeyFree(quint32 keyCode, quint32 mask)
{
    const QScopedValueRollback<bool> probing(isProbing, true);
    return grabKey(keyCode, mask) && ungrabKey(keyCode, mask);
}

// The key as the rule for simple hotkeys knows it: a letter of a layout without Latin letters counts by what else
// is on the key, or as some letter.
int ruleKeyOf(int key, quint32 keyCode)
{
    if (QMetaEnum::fromType<Qt::Key>().valueToKey(key))
        return key;
    Display *display = x11Display();
    const KeySym symbol = display && keyCode ? XkbKeycodeToKeysym(display, KeyCode(keyCode), 0, 0) : NoSymbol;
    if (symbol >= XK_space && symbol <= XK_asciitilde)
        return QChar(ushort(symbol)).toUpper().unicode();
    const int named = nativeKeyToQtKey(quint32(symbol));
    return named ? named : Qt::Key_A;
}

bool isBetween(int key, int first, int last) { return key >= first && key <= last; }

// Keys that are needed for typing and for moving around.
bool isTooSimple(int key, Qt::KeyboardModifiers modifiers)
{
    if (Settings::instance()->value(keys::hotkey2AllowSimpleHotkeys).toBool())
        return false;
    const bool isArrow = isBetween(key, Qt::Key_Left, Qt::Key_Down);
    if (modifiers == Qt::NoModifier)
        return isArrow || isBetween(key, Qt::Key_Escape, Qt::Key_Delete) ||
               (isBetween(key, Qt::Key_Space, Qt::Key_AsciiTilde) && key != Qt::Key_QuoteLeft);
    if (modifiers == Qt::ShiftModifier)
        return isBetween(key, Qt::Key_Exclam, Qt::Key_AsciiTilde) && key != Qt::Key_QuoteLeft;
    return modifiers == Qt::KeypadModifier && isArrow;
}

// A key as the X server knows it
struct HeldKey
{
    int key = 0;
    quint32 code = 0;
    Qt::KeyboardModifiers modifiers;

    XKey xKey() const { return {code, xModifierMask(modifiers)}; }
};

// A second combination holds the X key code and the modifiers with which the keys were recorded. The code tells the
// keys of the keypad from others, and those of layouts without Latin letters.
HeldKey keyOf(const QKeySequence &sequence)
{
    const int first = sequence[0].toCombined();
    const uint second = sequence.count() > 1 ? uint(sequence[1].toCombined()) : 0;
    HeldKey held{first & keyPart, second & keyPart, Qt::KeyboardModifiers(first & ~keyPart)};
    if (held.code != 0 && second > uint(keyPart))
        held.modifiers = Qt::KeyboardModifiers(int(second & ~uint(keyPart)));
    if (held.code == 0 || isBetween(held.key, Qt::Key_A, Qt::Key_Z)) {
        if (const quint32 code = xKeyCodeForKey(held.key, held.code))
            held.code = code;
    }
    return held;
}

} // namespace

class GlobalShortcutPrivate
{
public:
    explicit GlobalShortcutPrivate(GlobalShortcut *owner);
    ~GlobalShortcutPrivate();
    Q_DISABLE_COPY_MOVE(GlobalShortcutPrivate)

    static void followLayout();
    static bool isAnyKeyTaken(); // by another program
    static void retryTakenKeys();
    void bindKey(bool fromOthers = false);
    bool unbindKey();
    void loseKey(BindResult reason);

    GlobalShortcut *q;
    QKeySequence wanted;
    BindResult result = Bound;
    HeldKey held; // without a key: none
    bool enabled = true;
    bool paused = false;
    QStringList ignoredList;

private:
    BindResult tryToBind(const HeldKey &key, bool fromOthers);
};

namespace {

// What the key starts may handle events for a while. When it adds an event filter meanwhile, the framework would show
// the same key press to this one again.
void dispatchKey(quint32 keyCode, quint32 mask)
{
    const GlobalShortcutPrivate *shortcut = boundKeys.value({keyCode, mask});
    if (shortcut && shortcut->enabled && !keysAreLent)
        QMetaObject::invokeMethod(shortcut->q, &GlobalShortcut::activated, Qt::QueuedConnection);
}

// The keyboard tells of a change with many events.
void followLayoutSoon()
{
    static bool isPending = false;
    if (std::exchange(isPending, true))
        return;
    QTimer::singleShot(0, qApp, [] {
        isPending = false;
        GlobalShortcutPrivate::followLayout();
    });
}

// Nothing tells when another program lets a key go or ends. As a rule, the user has just clicked or typed then.
void retryTakenKeysSoon()
{
    constexpr int delay = 2000; // ms
    static bool isPending = false;
    if (isPending || !GlobalShortcutPrivate::isAnyKeyTaken())
        return;
    isPending = true;
    QTimer::singleShot(delay, qApp, [] {
        isPending = false;
        GlobalShortcutPrivate::retryTakenKeys();
    });
}

class KeyPressFilter : public QAbstractNativeEventFilter
{
public:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override
    {
        if (isOfNewLayout(message))
            followLayoutSoon();
        const auto *event = static_cast<const xcb_key_press_event_t *>(message);
        if (event->response_type == m_keyboardEventType)
            retryTakenKeysSoon(); // somebody uses the keyboard or the mouse
        if (event->response_type == XCB_KEY_RELEASE) {
            m_releasedKey = event->detail;
            m_releaseTime = event->time;
        } else if (event->response_type == XCB_KEY_PRESS && !isRepeat(*event)) {
            dispatchKey(event->detail, event->state & relevantModifiers);
        }
        return false;
    }

private:
    // A key that is held down is let go and pressed again at the same moment, many times a second. One press must not
    // switch something on and off again.
    bool isRepeat(const xcb_key_press_event_t &press) const
    {
        return press.detail == m_releasedKey && press.time == m_releaseTime;
    }

    // Each modifier key changes the state, too.
    bool isOfNewLayout(const void *message)
    {
        const auto *event = static_cast<const xkbStateNotify *>(message);
        if (event->type == MappingNotify)
            return true;
        if (m_keyboardEventType == 0 || event->type != m_keyboardEventType)
            return false;
        if (event->xkbType != XkbStateNotify)
            return event->xkbType == XkbNewKeyboardNotify || event->xkbType == XkbMapNotify;
        return std::exchange(m_layout, event->group) != event->group;
    }

    const int m_keyboardEventType = keyboardEventType();
    int m_layout = 0;
    xcb_keycode_t m_releasedKey = 0;
    xcb_timestamp_t m_releaseTime = 0;
};

// The filter is there as long as any shortcut.
void listen(bool on)
{
    static KeyPressFilter filter;
    QAbstractEventDispatcher *dispatcher = QAbstractEventDispatcher::instance();
    if (!dispatcher)
        return;
    if (on)
        dispatcher->installNativeEventFilter(&filter);
    else
        dispatcher->removeNativeEventFilter(&filter);
}

} // namespace

GlobalShortcutPrivate::GlobalShortcutPrivate(GlobalShortcut *owner) : q(owner)
{
    if (instances.isEmpty())
        listen(true);
    instances << this;
}

GlobalShortcutPrivate::~GlobalShortcutPrivate()
{
    instances.removeOne(this);
    if (instances.isEmpty())
        listen(false);
}

// Letters may have moved to other keys, also from one shortcut's to another's.
void GlobalShortcutPrivate::followLayout()
{
    Display *display = x11Display();
    if (!display)
        return;
    XMappingEvent refresh{};
    refresh.type = MappingNotify;
    refresh.display = display;
    refresh.request = MappingKeyboard;
    XRefreshKeyboardMapping(&refresh); // the library doesn't see these events by itself

    QList<GlobalShortcutPrivate *> moved;
    std::copy_if(instances.begin(), instances.end(), std::back_inserter(moved), [](const GlobalShortcutPrivate *d) {
        return !d->wanted.isEmpty() && !d->paused && keyOf(d->wanted).code != d->held.code;
    });
    for (GlobalShortcutPrivate *d : std::as_const(moved)) {
        if (d->q->isBound())
            d->unbindKey();
    }
    for (GlobalShortcutPrivate *d : std::as_const(moved))
        d->bindKey();
}

bool GlobalShortcutPrivate::isAnyKeyTaken()
{
    return std::any_of(instances.begin(), instances.end(),
                       [](const GlobalShortcutPrivate *d) { return d->result == GrabFailed; });
}

void GlobalShortcutPrivate::retryTakenKeys()
{
    if (keysAreLent)
        return;
    const QList<GlobalShortcutPrivate *> all = instances;
    for (GlobalShortcutPrivate *d : all) {
        if (d->result != GrabFailed)
            continue;
        const XKey key = keyOf(d->wanted).xKey();
        if (!boundKeys.contains(key) && isKeyFree(key.first, key.second))
            d->bindKey();
    }
}

BindResult GlobalShortcutPrivate::tryToBind(const HeldKey &key, bool fromOthers)
{
    if (isTooSimple(ruleKeyOf(key.key, key.code), key.modifiers))
        return TooSimple;
    const XKey xKey = key.xKey();
    if (GlobalShortcutPrivate *other = boundKeys.value(xKey)) {
        if (!fromOthers)
            return InUse;
        other->loseKey(InUse);
    }
    if (key.code == 0)
        return Unrecognized;
    if (!grabKey(xKey.first, xKey.second))
        return GrabFailed;
    if (keysAreLent)
        ungrabKey(xKey.first, xKey.second);
    boundKeys.insert(xKey, this);
    return Bound;
}

void GlobalShortcutPrivate::bindKey(bool fromOthers)
{
    result = Bound;
    if (!wanted.isEmpty() && !paused) {
        const HeldKey key = keyOf(wanted);
        result = tryToBind(key, fromOthers);
        if (result == Bound) {
            held = key;
            qDebug() << "Shortcut bound:" << q->shortcut();
            emit q->bound();
        } else {
            qWarning() << "GlobalShortcut failed to register:" << QKeySequence(wanted[0]) << " [" << int(result) << "]";
        }
    }
    emit q->changed();
}

// False when the X server can't be told, as without a display. The key is given up all the same: its owner may be gone
// soon.
bool GlobalShortcutPrivate::unbindKey()
{
    const QKeySequence keys = q->shortcut();
    const XKey xKey = held.xKey();
    const bool isReleased = ungrabKey(xKey.first, xKey.second);
    boundKeys.remove(xKey);
    held = {};
    if (isReleased)
        qDebug() << "Shortcut unbound:" << keys;
    else
        qWarning() << "GlobalShortcut failed to unregister:" << keys;
    emit q->unbound();
    return isReleased;
}

void GlobalShortcutPrivate::loseKey(BindResult reason)
{
    unbindKey();
    result = reason;
    emit q->changed();
}

GlobalShortcut::GlobalShortcut(QObject *parent) : QObject(parent), d(std::make_unique<GlobalShortcutPrivate>(this)) {}

GlobalShortcut::GlobalShortcut(const QKeySequence &sequence, QObject *parent) : GlobalShortcut(parent)
{
    setShortcut(sequence);
}

GlobalShortcut::~GlobalShortcut()
{
    blockSignals(true);
    clearShortcut();
}

int GlobalShortcut::setShortcut(const QKeySequence &sequence)
{
    if (sequence == d->wanted && isBound() && isEnabled())
        return Bound;
    if (isBound())
        d->unbindKey();
    d->wanted = sequence;
    d->bindKey();
    return d->result;
}

int GlobalShortcut::takeOver()
{
    if (!isBound())
        d->bindKey(true);
    return d->result;
}

QKeySequence GlobalShortcut::shortcut() const
{
    return isBound() ? QKeySequence(int(d->held.modifiers) | d->held.key) : QKeySequence();
}

QKeySequence GlobalShortcut::wantedShortcut() const { return d->wanted; }

BindResult GlobalShortcut::result() const { return d->result; }

bool GlobalShortcut::clearShortcut()
{
    const bool isReleased = !isBound() || d->unbindKey();
    d->wanted = {};
    d->bindKey();
    return isReleased;
}

bool GlobalShortcut::isBound() const { return d->held.key != 0; }

bool GlobalShortcut::isEnabled() const { return d->enabled; }

void GlobalShortcut::setPaused(bool paused)
{
    if (paused == d->paused)
        return;
    d->paused = paused;
    if (isBound())
        d->unbindKey();
    d->bindKey();
}

bool GlobalShortcut::isPaused() const { return d->paused; }

void GlobalShortcut::setIgnoredList(const QStringList &applications) { d->ignoredList = applications; }

QStringList GlobalShortcut::ignoredList() const { return d->ignoredList; }

void GlobalShortcut::lendKeysToEditor(bool lend)
{
    if (std::exchange(keysAreLent, lend) == lend)
        return;
    const QHash<XKey, GlobalShortcutPrivate *> keys = boundKeys;
    for (auto key = keys.begin(); key != keys.end(); ++key) {
        if (lend)
            ungrabKey(key.key().first, key.key().second);
        else if (!grabKey(key.key().first, key.key().second))
            key.value()->loseKey(GrabFailed); // another program was faster
    }
}

bool GlobalShortcut::areKeysLent() { return keysAreLent; }

void GlobalShortcut::setEnabled(bool b) { d->enabled = b; }

void GlobalShortcut::setDisabled(bool b) { d->enabled = !b; }
