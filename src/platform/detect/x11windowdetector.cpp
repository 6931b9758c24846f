#include "platform/detect/x11windowdetector.h"

#include "app/constants.h"
#include "platform/x11/x11helpers.h"

#include <QHash>
#include <QRegion>
#include <optional>
#include <vector>

#include <X11/Xlib.h>

namespace {

constexpr int captureWindowTitle = 1;

// Bottom to top; nothing when the server doesn't know the window.
std::optional<std::vector<Window>> childrenOf(Display *display, Window window)
{
    Window root = 0;
    Window parent = 0;
    Window *children = nullptr;
    unsigned count = 0;
    if (!XQueryTree(display, window, &root, &parent, &children, &count) || !children)
        return std::nullopt;
    std::vector<Window> result(children, children + count);
    XFree(children);
    return result;
}

// Window managers put windows into frames; titles and the margins of client-side shadows are on the window inside.
QHash<Window, Window> clientsByFrame(Display *display)
{
    constexpr long longestList = 65536;
    QHash<Window, Window> clients;
    for (const Window client :
         readWindowProperty32(display, 0, "_NET_CLIENT_LIST", longestList).value_or(QList<quint32>())) {
        Window root = 0;
        Window parent = client;
        Window frame = 0;
        while (parent != root) {
            frame = parent;
            Window *children = nullptr;
            unsigned count = 0;
            if (!XQueryTree(display, frame, &root, &parent, &children, &count))
                break;
            XFree(children);
        }
        clients.insert(frame, client);
    }
    return clients;
}

QString windowName(Display *display, Window window)
{
    char *name = nullptr;
    if (!XFetchName(display, window, &name))
        return {};
    const QString result = QString::fromLocal8Bit(name);
    XFree(name);
    return result;
}

} // namespace

WindowDetector_linux::WindowDetector_linux(QObject *parent) : WindowDetector(parent) {}

WindowDetector_linux::~WindowDetector_linux()
{
    if (m_display)
        XCloseDisplay(m_display);
}

Display *WindowDetector_linux::display()
{
    if (!m_display && !snapshot().displayName.isEmpty())
        m_display = XOpenDisplay(snapshot().displayName.constData());
    return m_display;
}

int WindowDetector_linux::levelCount() const { return int(m_levels.size()); }

QRect WindowDetector_linux::levelRect(int index) const { return m_levels.value(index).rect; }

QString WindowDetector_linux::levelTitle(int index) const { return m_levels.value(index).title; }

bool WindowDetector_linux::isPinnedLevel(int index) const
{
    return m_levels.value(index).kind == WindowLevel::PinnedWindow;
}

bool WindowDetector_linux::forcesDeepScan(int) const { return false; }

void WindowDetector_linux::prepare(const QRect &desktopRect)
{
    WindowDetector::prepare(desktopRect);
    enumerateLevels();
    emit readyForQuery(true);
}

void WindowDetector_linux::clear()
{
    m_levels.clear();
    emit readyForQuery(false);
}

void WindowDetector_linux::enumerateLevels()
{
    Display *const display = this->display();
    const auto windows = display ? childrenOf(display, XRootWindow(display, 0)) : std::nullopt;
    if (!windows)
        return;

    const QHash<Window, Window> clients = clientsByFrame(display);
    const auto &pinnedWindows = snapshot().pinnedWindows;
    bool hasScreens = false;
    for (auto window = windows->rbegin(); window != windows->rend(); ++window) {
        const QRect geometry = x11WindowGeometry(display, *window);
        const Window client = clients.value(*window, *window);
        if (!geometry.isValid() || snapshot().hiddenWindows.contains(client))
            continue;
        WindowLevel level;
        level.handle = *window;
        level.title = windowName(display, client);
        const auto pinned = pinnedWindows.find(client);
        if (pinned != pinnedWindows.end())
            level.kind = WindowLevel::PinnedWindow;
        else if (level.title == windowTitleForKind(captureWindowTitle))
            level.kind = WindowLevel::CaptureWindow;

        // The screens lie above a window that covers them all, else below everything. The capture window shows what
        // lies below it, and may be there already when this thread gets its turn.
        const bool isCapture = level.kind == WindowLevel::CaptureWindow;
        if (!hasScreens && !isCapture && geometry == snapshot().virtualGeometry) {
            appendScreens(level);
            hasScreens = true;
        }
        if (level.kind == WindowLevel::PinnedWindow) {
            level.rect = pinned->imageRect;
            level.subRects = pinned->detectionRects;
        } else {
            level.rect = geometry.marginsRemoved(gtkFrameExtents(display, client));
        }
        if (!isCapture)
            m_levels.append(level);
        if (!hasScreens && window + 1 == windows->rend())
            appendScreens(level);
    }
}

void WindowDetector_linux::appendScreens(const WindowLevel &window)
{
    const QRect workArea = x11WorkArea(m_display);
    WindowLevel level;
    level.handle = window.handle;
    level.title = window.title;
    for (const WindowSnapshot::Screen &screen : snapshot().screens) {
        const bool isPrimary = &screen == &snapshot().screens.first();
        level.rect = isPrimary ? screen.geometry & workArea : screen.geometry;
        m_levels.append(level);
        if (!isPrimary)
            continue;
        for (const QRect &panel : QRegion(screen.geometry).subtracted(level.rect)) {
            level.rect = panel;
            m_levels.append(level);
        }
    }
}

QRect WindowDetector_linux::subRectAt(int index, const QPoint &pos, const QRect &currRect) const
{
    const WindowLevel level = m_levels.value(index);
    const bool isStep = currRect.isValid() && currRect.contains(pos);
    for (const QRect &rect : level.subRects) {
        if (isStep ? rect != currRect && rect.contains(currRect) : rect.contains(pos))
            return rect;
    }
    return level.rect.contains(pos) ? level.rect : QRect();
}

QRect WindowDetector_linux::elementRect(int index, const QPoint &pos, const QRect &currRect, bool *coversDesktop)
{
    const WindowLevel level = m_levels.value(index);
    if (!level.rect.contains(pos))
        return {};

    emit elementDetectionStarted(level.title, level.handle);
    QRect result = innermostRectAt(level.handle, pos) & level.rect;
    emit elementDetectionEnded(level.title, level.handle);

    if (!level.subRects.isEmpty()) {
        const QRect part = subRectAt(index, pos, currRect);
        if (part.isValid() && (!result.isValid() || result.contains(part)))
            result = part;
    }
    if (!*coversDesktop)
        *coversDesktop = isWholeDesktop(result);
    return result;
}

// Goes down the window tree, each time into the topmost child under the point.
QRect WindowDetector_linux::innermostRectAt(WId window, const QPoint &pos)
{
    Display *const display = this->display();
    if (!display)
        return {};
    QRect rect = x11WindowGeometry(display, window);
    for (bool found = true; found;) {
        found = false;
        const auto children = childrenOf(display, window).value_or(std::vector<Window>());
        for (auto child = children.rbegin(); child != children.rend() && !found; ++child) {
            const QRect childRect = x11WindowGeometry(display, *child);
            if (childRect.contains(pos)) {
                window = *child;
                rect = childRect;
                found = true;
            }
        }
    }
    return rect.contains(pos) ? rect : QRect(); // a screen may lie behind a smaller window
}

bool WindowDetector_linux::isWholeDesktop(const QRect &rect) const
{
    const QRect desktop = snapshot().virtualGeometry;
    const double ratio = snapshot().devicePixelRatio;
    return rect == QRect(qRound(desktop.x() * ratio), qRound(desktop.y() * ratio), qRound(desktop.width() * ratio),
                         qRound(desktop.height() * ratio));
}
