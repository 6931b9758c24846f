#include "snipper/windowpicker.h"

#include "platform/detect/threadedwindowdetector.h"

#include <QTimer>
#include <utility>

namespace {

constexpr int pauseMs = 66;
constexpr int repeatsAfterStop = 3;
constexpr int firstAreaDelayMs = 250; // until then the window under the cursor may still be a menu that closes

} // namespace

WindowPicker::WindowPicker(ThreadedWindowDetector *detector, QObject *parent)
    : QObject(parent), m_detector(detector), m_pause(new QTimer(this)), m_firstAreaDelay(new QTimer(this))
{
    m_pause->setSingleShot(true);
    m_pause->setInterval(pauseMs);
    m_firstAreaDelay->setSingleShot(true);
    connect(m_pause, &QTimer::timeout, this, &WindowPicker::due);
    connect(m_firstAreaDelay, &QTimer::timeout, this, [this] { emit foundFirstArea(m_firstArea); });
    connect(m_detector, &ThreadedWindowDetector::gotRect, this, &WindowPicker::handleDetectedRect);
    connect(m_detector, &ThreadedWindowDetector::readyForQuery, this, &WindowPicker::onWindowDetectorReady);
}

void WindowPicker::start(bool elements)
{
    m_sinceStart.start();
    m_pause->stop();
    m_firstAreaDelay->stop();
    m_elements = elements;
    m_askedForElements = !elements; // so that the first question is a new one
    m_levelSteps = 0;
    m_repeats = 0;
    m_lastCursor = {};
    m_isClickOpen = false;
}

void WindowPicker::follow(const QPoint &cursor, const QRect &shown)
{
    if (m_pause->isActive())
        return;
    ask(cursor, shown);
    m_isOutdated = false;
    m_levelSteps = 0;
    m_lastCursor = cursor;
    m_askedForElements = m_elements;
    m_pause->start();
}

// Elements are asked for a few more times once the cursor stands still, since some programs tell only their outer ones
// at first: then something smaller than the shown area is wanted.
void WindowPicker::ask(const QPoint &cursor, const QRect &shown)
{
    const bool hasMoved = cursor != m_lastCursor;
    if (!m_elements) {
        m_repeats = 0;
        if (m_askedForElements || hasMoved || m_isOutdated)
            m_detector->queryRectQueued(cursor, false, HoverRequest);
        return;
    }
    if (m_askedForElements && m_levelSteps != 0) {
        if (m_levelSteps > 0)
            emit m_detector->queryParentRect(cursor, shown, HoverRequest);
        else
            emit m_detector->queryChildRect(cursor, shown, HoverRequest);
        return;
    }

    m_repeats = hasMoved ? repeatsAfterStop : qMax(m_repeats - 1, 0);
    if (m_askedForElements && m_repeats == 0 && !m_isOutdated)
        return;
    const bool isRepeat = m_repeats > 0 && m_repeats < repeatsAfterStop && !m_isOutdated;
    WindowDetector::ResultChecker condition;
    if (isRepeat && shown.contains(cursor))
        condition = [shown](const QRect &candidate) { return !candidate.contains(shown); };
    m_detector->queryRectQueued(cursor, true, HoverRequest, condition);
}

void WindowPicker::askAgain(const QPoint &cursor)
{
    emit m_detector->clearLevels();
    m_detector->queryRectQueued(cursor, m_elements, HoverRequest);
}

// The window first: to find its elements takes longer.
void WindowPicker::askForFirstArea(const QPoint &cursor)
{
    const auto acceptAll = [](const QRect &) { return true; };
    if (m_elements)
        m_detector->queryRectQueued(cursor, false, FirstAreaRequest, acceptAll);
}

void WindowPicker::askForClick(const QPoint &cursor)
{
    if (cursor == m_lastCursor)
        return; // what is shown lies below it
    m_isClickOpen = true;
    m_lastCursor = cursor;
    m_detector->queryRectQueued(cursor, m_elements, ClickRequest);
}

bool WindowPicker::stepLevel(int steps)
{
    if (!m_elements && steps > 0)
        return false;
    m_elements = true;
    m_levelSteps = steps;
    return true;
}

void WindowPicker::handleDetectedRect(const QRect &rect, int requestId)
{
    if (rect.isValid() && (requestId == HoverRequest || requestId == ClickRequest))
        emit found(rect);
    if (requestId == ClickRequest && std::exchange(m_isClickOpen, false))
        emit clickAnswered();
    if (rect.isValid() && requestId == FirstAreaRequest) {
        m_firstArea = rect;
        m_firstAreaDelay->start(int(qMax<qint64>(firstAreaDelayMs - m_sinceStart.elapsed(), 0)));
    }
}

void WindowPicker::onWindowDetectorReady(bool isReady)
{
    if (!isReady)
        return;
    m_isOutdated = true;
    emit due();
}
