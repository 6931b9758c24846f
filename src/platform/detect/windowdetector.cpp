/*
 * Finds the rectangle under a point by searching the levels from the top down, then cuts it to the
 * desktop. queryRect() looks afresh, while queryParentRect() and queryChildRect() walk outward and
 * back along m_levelStack. Each query emits one gotRect even when there is nothing to show, and a
 * caller that waits for the answer depends on it. The snapshot has to be set before prepare(), and
 * prepare() has to come before the queries.
 */
#include "platform/detect/windowdetector.h"

#include "app/applog.h"
#include "platform/detect/x11windowdetector.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <algorithm>
#include <array>

namespace {

// An int would overflow: 50000 x 50000 is 2,500,000,000, above its limit of 2,147,483,647.
qint64 area(const QRect &rect) { return qint64(rect.width()) * rect.height(); }

} // namespace

WindowDetector::WindowDetector(QObject *parent) : QObject(parent) {}

WindowDetector *WindowDetector::create(QObject *parent) { return new WindowDetector_linux(parent); }

QList<QRect> WindowDetector::levelRects(WindowDetector *detector)
{
    detector->setSnapshot(WindowSnapshot::take());
    detector->prepare(QRect());
    QList<QRect> rects;
    rects.reserve(detector->levelCount());
    for (int i = 0; i < detector->levelCount(); ++i)
        rects.append(detector->levelRect(i));
    detector->clear();
    return rects;
}

// No window is recorded through this, so the watchdog only replaces the worker.
bool WindowDetector::shouldRecordCrash(WId) { return false; }

void WindowDetector::setSnapshot(const WindowSnapshot &snapshot) { m_snapshot = snapshot; }

void WindowDetector::prepare(const QRect &desktopRect)
{
    clear();
    clearLevels();
    updateDesktop(desktopRect);
}

void WindowDetector::clearLevels() { m_levelStack.clear(); }

void WindowDetector::updateDesktop(const QRect &desktopRect)
{
    if (desktopRect.isValid())
        m_desktopRect = desktopRect;
}

void WindowDetector::queryRect(const QPoint &screenPos, bool deepScan, int requestId, const ResultChecker &condition)
{
    // Inside a rectangle that the user has stepped to, nothing changes.
    const auto isInside = [&screenPos](const QRect &rect) { return rect.contains(screenPos); };
    if (deepScan && std::any_of(m_levelStack.cbegin(), m_levelStack.cend(), isInside)) {
        emit gotRect(QRect(), requestId);
        return;
    }
    clearLevels();
    const QRect rect = findRectAt(screenPos, QRect(), deepScan);
    // A rejected rectangle is answered too, as an invalid one; without it the next waiting hover
    // query would not be sent.
    emit gotRect(!condition || condition(rect) ? rect : QRect(), requestId);
}

void WindowDetector::queryParentRect(const QPoint &screenPos, const QRect &currRect, int requestId)
{
    if (!currRect.contains(screenPos)) {
        clearLevels();
        emit gotRect(findRectAt(screenPos, QRect(), true), requestId);
        return;
    }
    if (m_levelStack.isEmpty())
        m_levelStack.append(currRect);

    const QRect window = findRectAt(screenPos, QRect(), false);
    QRect choice = probeParentRect(currRect, window);
    const QRect enclosing = findRectAt(screenPos, currRect, true);
    const bool isStep = enclosing.isValid() && enclosing != currRect && enclosing.contains(currRect);
    // The smaller step wins: with 100 x 50 shown, a probed 400 x 300 (120,000) loses to an
    // enclosing 200 x 100 (20,000). At equal area the enclosing one is taken.
    if (isStep && !(choice.isValid() && area(choice) < area(enclosing)))
        choice = enclosing;
    if (!choice.isValid() && window != currRect && window.contains(currRect))
        choice = window; // all around there were parts of its frame
    if (choice.isValid())
        m_levelStack.append(choice);
    emit gotRect(m_levelStack.last(), requestId);
}

void WindowDetector::queryChildRect(const QPoint &screenPos, const QRect &currRect, int requestId)
{
    if (currRect.contains(screenPos)) {
        // Drops the shown rectangle: from 50 x 20, 200 x 100 and 800 x 600 inside one another,
        // with the last one shown, 200 x 100 is left on top and becomes the answer. It stays there
        // for the next step.
        while (!m_levelStack.isEmpty() && m_levelStack.last().contains(currRect))
            m_levelStack.removeLast();
        if (!m_levelStack.isEmpty() && m_levelStack.last().contains(screenPos)) {
            emit gotRect(m_levelStack.last(), requestId);
            return;
        }
    }
    clearLevels();
    emit gotRect(findRectAt(screenPos, QRect(), true), requestId);
}

QRect WindowDetector::findRectAt(const QPoint &pos, const QRect &currRect, bool deep)
{
    QRect result = levelRectAt(pos, currRect, deep);
    // A window across two 1920 x 1080 screens equals the 3840 x 1080 desktop; the free area of one
    // screen is taken instead. A point on a panel lies outside that area and ends as the single
    // pixel below.
    const bool spansScreens = result == m_desktopRect && m_snapshot.screens.size() > 1;
    if (!result.isValid() || spansScreens) {
        const WindowSnapshot::Screen *screen = m_snapshot.screenNearestTo(pos);
        result = screen && screen->availableGeometry.contains(pos) ? screen->availableGeometry : QRect();
    }
    // Cutting with an unset desktop would empty every result.
    if (m_desktopRect.isValid())
        result &= m_desktopRect;
    if (!result.isValid())
        result = QRect(pos, pos);
    logging::trace("Found {} at {}", result, pos);
    return result;
}

// The rectangle of the topmost level that has something to say about the point.
QRect WindowDetector::levelRectAt(const QPoint &pos, const QRect &currRect, bool deep)
{
    for (int i = 0; i < levelCount(); ++i) {
        const QRect level = levelRect(i);
        if (!level.contains(pos))
            continue;
        logging::trace("Level \"{}\" {}", levelTitle(i), level);
        if (!deep && !forcesDeepScan(i))
            return level;
        // Only an outward step passes a valid currRect. From the bare image of 300 x 200 it goes
        // on to the one with its shadow, 324 x 224 at a margin of 12.
        if (isPinnedLevel(i) && currRect == level) {
            const int margin = m_snapshot.shadowMargin;
            return level.adjusted(-margin, -margin, margin, margin);
        }
        bool coversDesktop = false;
        const QRect element = elementRect(i, pos, currRect, &coversDesktop);
        if (!coversDesktop)
            return element.isValid() ? element : level;
    }
    return {};
}

// Looks just outside the middle of each edge for the smallest rectangle around the current one.
QRect WindowDetector::probeParentRect(const QRect &currRect, const QRect &candidate)
{
    if (currRect.contains(candidate))
        return {};
    const int middleX = int((qint64(currRect.left()) + currRect.right()) / 2);
    const int middleY = int((qint64(currRect.top()) + currRect.bottom()) / 2);
    // For x from 100 to 199 and y from 50 to 99 these are (99, 74), (200, 74), (149, 49) and (149,
    // 100). Those outside the candidate are skipped below.
    const std::array probes = {QPoint(currRect.left() - 1, middleY), QPoint(currRect.right() + 1, middleY),
                               QPoint(middleX, currRect.top() - 1), QPoint(middleX, currRect.bottom() + 1)};
    bool hasProbe = false;
    QRect best;
    for (const QPoint &probe : probes) {
        if (!candidate.contains(probe))
            continue;
        hasProbe = true;
        const QRect rect = findRectAt(probe, QRect(), true);
        if (rect.contains(currRect) && (!best.isValid() || area(rect) <= area(best)))
            best = rect;
    }
    // An invalid result means that no probe found anything around; queryParentRect() then turns to
    // its other candidates.
    return hasProbe ? best : candidate;
}

bool addToCrashList(const QString &title)
{
    if (title.isEmpty())
        return false;
    // A list that doesn't exist yet reads as empty, so the first title creates it.
    Settings *settings = Settings::instance();
    settings->setValue(keys::snipCrashes, settings->value(keys::snipCrashes).toStringList() << title);
    logging::debug("Added \"{}\" into \"Snip/crashes\"", title);
    return true;
}
