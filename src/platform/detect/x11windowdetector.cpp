/*
 * Turns the windows of the X server into a list of levels, topmost first, and answers by index
 * from that list. prepare() reads the windows through WindowTree, joins them with the pinned
 * windows and screens of snapshot(), and then reports that queries may come; clear() empties the
 * list. Rects, titles and sub-rects come from the list alone, while elementRect() asks the server
 * again for the child windows under a point. An index outside the list gives a default level with
 * a null rect and an empty title.
 */
#include "platform/detect/x11windowdetector.h"

#include "app/constants.h"
#include "platform/detect/windowtree.h"

#include <QRegion>

#include <algorithm>

namespace {

constexpr int captureWindowTitle = 1;

// Some window managers make the window around a client larger than what they draw, for the mouse to grab it.
QRect shownRect(const QRect &window, const QRect &client, const std::optional<QMargins> &frame)
{
    // With a frame of 1 left, 30 top, 1 right and 1 bottom, a client at 100,130 of 800x560 gives
    // 99,100 of 802x591, cut to the window. Without known frame margins or a valid client rect the
    // whole window counts.
    return frame && client.isValid() ? client.marginsAdded(*frame) & window : window;
}

} // namespace

WindowDetector_linux::WindowDetector_linux(QObject *parent) : WindowDetector(parent) {}

// Stands here because unique_ptr can delete a WindowTree only where the whole class is known, and
// the header just declares it.
WindowDetector_linux::~WindowDetector_linux() = default;

const WindowTree *WindowDetector_linux::windowTree()
{
    if (!m_windowTree && !snapshot().displayName.isEmpty())
        m_windowTree = std::make_unique<WindowTree>(snapshot().displayName);
    return m_windowTree.get();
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
    const WindowTree *const tree = windowTree();
    if (!tree)
        return;
    // The lists below share one index with windows; a window that vanishes between the questions
    // just leaves an empty entry.
    const QList<WId> windows = tree->topLevelWindows();
    const QList<WId> clients = tree->clientsOf(windows);
    const QList<QRect> geometries = tree->geometries(windows);
    const QList<QRect> clientGeometries = tree->geometries(clients);
    const QList<std::optional<QMargins>> frames = tree->frameMargins(clients);
    const QList<QMargins> shadows = tree->shadowMargins(clients);
    const QStringList titles = tree->titles(clients);

    const auto &pinnedWindows = snapshot().pinnedWindows;
    bool hasScreens = false;
    for (qsizetype i = windows.size() - 1; i >= 0; --i) {
        const QRect geometry = geometries[i];
        // An invalid rect means an unmapped or vanished window. Hidden and pinned windows are
        // looked up by the client, not by the frame.
        if (!geometry.isValid() || snapshot().hiddenWindows.contains(clients[i]))
            continue;
        WindowLevel level;
        level.handle = windows[i];
        level.title = titles[i];
        const auto pinned = pinnedWindows.find(clients[i]);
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
            // Shadows that a program draws itself are part of its window: 852x652 at 0,0 with 26
            // on each side leaves 800x600 at 26,26.
            level.rect = shownRect(geometry, clientGeometries[i], frames[i]).marginsRemoved(shadows[i]);
        }
        if (!isCapture)
            m_levels.append(level);
        if (!hasScreens && i == 0)
            appendScreens(level);
    }
}

void WindowDetector_linux::appendScreens(const WindowLevel &window)
{
    const QRect workArea = m_windowTree->workArea();
    WindowLevel level;
    level.handle = window.handle;
    level.title = window.title;
    for (const WindowSnapshot::Screen &screen : snapshot().screens) {
        const bool isPrimary = &screen == &snapshot().screens.first();
        level.rect = isPrimary ? screen.geometry & workArea : screen.geometry;
        m_levels.append(level);
        if (!isPrimary)
            continue;
        // What the work area leaves of the first screen becomes levels of its own. A screen of
        // 1920x1080 at 0,0 with a work area of 1920x1048 at 0,32 gives one panel, 1920x32 at 0,0.
        // With a null work area the whole screen comes out as a panel.
        for (const QRect &panel : QRegion(screen.geometry).subtracted(level.rect)) {
            level.rect = panel;
            m_levels.append(level);
        }
    }
}

QRect WindowDetector_linux::subRectAt(int index, const QPoint &pos, const QRect &currRect) const
{
    const WindowLevel level = m_levels.value(index);
    // With a current rect under the point, the search steps outwards to the first other rect that
    // encloses it, and at last to the level itself. Otherwise the first rect under the point wins,
    // so the order of subRects decides.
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
        // A sub-rect replaces the found element only if it lies inside it or nothing was found.
        if (part.isValid() && (!result.isValid() || result.contains(part)))
            result = part;
    }
    // Never reset to false here, so the caller has to set it before the first call.
    if (!*coversDesktop)
        *coversDesktop = isWholeDesktop(result);
    return result;
}

// Goes down the window tree, each time into the topmost child under the point.
QRect WindowDetector_linux::innermostRectAt(WId window, const QPoint &pos)
{
    const WindowTree *const tree = windowTree();
    if (!tree)
        return {};
    QRect rect = tree->geometries({window}).first();
    for (bool found = true; found;) {
        const QList<WId> children = tree->children(window);
        const QList<QRect> rects = tree->geometries(children);
        // children() lists bottom to top, so the search runs backwards. The null rects of hidden
        // children contain no point.
        const auto child =
            std::find_if(rects.crbegin(), rects.crend(), [&](const QRect &r) { return r.contains(pos); });
        found = child != rects.crend();
        if (found) {
            rect = *child;
            // Of five children, the second from the top is at distance 4 from crend(), which gives
            // index 3.
            window = children[std::distance(child, rects.crend()) - 1];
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
