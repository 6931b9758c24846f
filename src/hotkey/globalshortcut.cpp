#include "hotkey/globalshortcut.h"

#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QAbstractEventDispatcher>
#include <QAbstractNativeEventFilter>
#include <QDebug>
#include <QHash>
#include <QMetaEnum>
#include <xcb/xcb.h>

#include <X11/XKBlib.h>
#include <X11/Xlib.h>
#include <X11/Xproto.h>
#include <X11/keysym.h>

namespace {

constexpr int keyPart = 0x01FFFFFF;
constexpr quint32 relevantModifiers = ShiftMask | ControlMask | Mod1Mask | Mod4Mask;
constexpr quint32 lockStates[] = {0, Mod2Mask, LockMask, Mod2Mask | LockMask}; // Num Lock and Caps Lock

using XKey = QPair<quint32, quint32>; // key code and modifier mask

QHash<XKey, GlobalShortcut *> boundKeys;
int instanceCount = 0;
bool hasGrabFailed = false;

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

quint32 xKeyCodeForKey(int key)
{
    Display *display = x11Display();
    if (!display)
        return 0;
    const KeySym symbol = XStringToKeysym(QKeySequence(key).toString(QKeySequence::PortableText).toLatin1());
    return symbol == NoSymbol ? 0 : XKeysymToKeycode(display, symbol);
}

int grabErrorHandler(Display *display, XErrorEvent *error)
{
    if (display != x11Display())
        return 1; // the window detection has met a window that is gone
    if (error->error_code == BadValue || error->error_code == BadWindow || error->error_code == BadAccess)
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

void dispatchKey(quint32 keyCode, quint32 mask)
{
    GlobalShortcut *shortcut = boundKeys.value({keyCode, mask});
    if (shortcut && shortcut->isEnabled())
        emit shortcut->activated();
}

class KeyPressFilter : public QAbstractNativeEventFilter
{
public:
    bool nativeEventFilter(const QByteArray &, void *message, qintptr *) override
    {
        const auto *event = static_cast<const xcb_key_press_event_t *>(message);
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

    xcb_keycode_t m_releasedKey = 0;
    xcb_timestamp_t m_releaseTime = 0;
};

void countInstances(int change)
{
    static KeyPressFilter filter;
    instanceCount += change;
    QAbstractEventDispatcher *dispatcher = QAbstractEventDispatcher::instance();
    if (!dispatcher)
        return;
    if (instanceCount == 1 && change > 0)
        dispatcher->installNativeEventFilter(&filter);
    else if (instanceCount == 0)
        dispatcher->removeNativeEventFilter(&filter);
}

} // namespace

class GlobalShortcutPrivate
{
public:
    explicit GlobalShortcutPrivate(GlobalShortcut *owner) : q(owner) { countInstances(1); }
    ~GlobalShortcutPrivate() { countInstances(-1); }
    Q_DISABLE_COPY_MOVE(GlobalShortcutPrivate)

    int bindKey(const QKeySequence &sequence);
    bool unbindKey();

    GlobalShortcut *q;
    bool enabled = true;
    bool live = true;
    int key = 0;
    quint32 keyCode = 0;
    Qt::KeyboardModifiers modifiers;
    QStringList ignoredList;

private:
    void readSequence(const QKeySequence &sequence);
    BindResult tryToBind();
    void forgetKey();
};

// A second combination holds the X key code and the modifiers with which the keys were recorded.
void GlobalShortcutPrivate::readSequence(const QKeySequence &sequence)
{
    const int first = sequence[0].toCombined();
    key = first & keyPart;
    modifiers = Qt::KeyboardModifiers(first & ~keyPart);
    const uint second = sequence.count() > 1 ? uint(sequence[1].toCombined()) : 0;
    keyCode = second & keyPart;
    if (keyCode == 0)
        keyCode = xKeyCodeForKey(key);
    else if (second > uint(keyPart))
        modifiers = Qt::KeyboardModifiers(int(second & ~uint(keyPart)));
}

BindResult GlobalShortcutPrivate::tryToBind()
{
    if (isTooSimple(ruleKeyOf(key, keyCode), modifiers))
        return TooSimple;
    const XKey xKey(keyCode, xModifierMask(modifiers));
    if (GlobalShortcut *other = boundKeys.value(xKey)) {
        if (live) {
            qWarning() << "Shortcut already registered:" << q->shortcut();
            return InUse;
        }
        other->clearShortcut();
    }
    if (keyCode == 0)
        return Unrecognized;
    if (!grabKey(xKey.first, xKey.second))
        return GrabFailed;
    boundKeys.insert(xKey, q);
    return Bound;
}

int GlobalShortcutPrivate::bindKey(const QKeySequence &sequence)
{
    if (sequence.isEmpty())
        return Bound;
    readSequence(sequence);
    const BindResult result = tryToBind();
    if (result == Bound) {
        qDebug() << "Shortcut bound:" << q->shortcut();
        emit q->bound();
    } else {
        qWarning() << "GlobalShortcut failed to register:" << q->shortcut() << " [" << int(result) << "]";
        forgetKey();
    }
    return result;
}

bool GlobalShortcutPrivate::unbindKey()
{
    const XKey xKey(keyCode, xModifierMask(modifiers));
    if (boundKeys.value(xKey) == q && ungrabKey(xKey.first, xKey.second)) {
        boundKeys.remove(xKey);
        qDebug() << "Shortcut unbound:" << q->shortcut();
        forgetKey();
        emit q->unbound();
        return true;
    }
    if (!q->shortcut().isEmpty())
        qWarning() << "GlobalShortcut failed to unregister:" << q->shortcut();
    if (boundKeys.value(xKey) == q)
        boundKeys.remove(xKey); // without a display there is nothing to release, and the owner may be gone soon
    forgetKey();
    return false;
}

void GlobalShortcutPrivate::forgetKey()
{
    key = 0;
    modifiers = Qt::NoModifier;
}

GlobalShortcut::GlobalShortcut(QObject *parent) : QObject(parent), d(std::make_unique<GlobalShortcutPrivate>(this)) {}

GlobalShortcut::GlobalShortcut(const QKeySequence &sequence, QObject *parent) : GlobalShortcut(parent)
{
    setShortcut(sequence);
}

GlobalShortcut::~GlobalShortcut() { clearShortcut(); }

int GlobalShortcut::setShortcut(const QKeySequence &sequence)
{
    if (shortcut() == sequence && isEnabled())
        return Bound;
    if (isBound())
        d->unbindKey();
    return d->bindKey(sequence);
}

QKeySequence GlobalShortcut::shortcut() const
{
    return isBound() ? QKeySequence(int(d->modifiers) | d->key) : QKeySequence();
}

bool GlobalShortcut::clearShortcut() { return !isBound() || d->unbindKey(); }

bool GlobalShortcut::isBound() const { return d->key != 0; }

bool GlobalShortcut::isEnabled() const { return d->enabled; }

void GlobalShortcut::setLive(bool live) { d->live = live; }

void GlobalShortcut::setIgnoredList(const QStringList &applications) { d->ignoredList = applications; }

QStringList GlobalShortcut::ignoredList() const { return d->ignoredList; }

void GlobalShortcut::setEnabled(bool b) { d->enabled = b; }

void GlobalShortcut::setDisabled(bool b) { d->enabled = !b; }
