#include "paster/magneticwindow.h"

#include "paster/edgesegment.h"
#include "paster/paster.h"
#include "platform/detect/windowdetector.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/screens.h"

#include <QGuiApplication>
#include <QScreen>

#include <algorithm>
#include <utility>

namespace {

int configuredThreshold()
{
    constexpr double usual = 20;
    const int threshold = Settings::instance()->value(keys::pasteMagneticAttachThreshold).toInt();
    return threshold > 0 ? threshold : scaled(usual);
}

QList<QRect> screenRects()
{
    QList<QRect> rects;
    const QList<QScreen *> screens = QGuiApplication::screens();
    for (const QScreen *screen : screens)
        rects << screen->geometry();
    return rects;
}

} // namespace

MagneticWindow::MagneticWindow(Paster *target, Qt::KeyboardModifiers requiredModifiers)
    : QObject(target), m_target(target), m_requiredModifiers(requiredModifiers), m_threshold(configuredThreshold())
{
    target->installEventFilter(this);
}

// A drag moves the window and sets its cursor anew when it ends.
bool MagneticWindow::eventFilter(QObject *watched, QEvent *event)
{
    if (event->type() == QEvent::Move && m_target->isBeingMoved())
        m_isDragged = true;
    else if (event->type() == QEvent::CursorChange && std::exchange(m_isDragged, false))
        magneticAttach();
    return QObject::eventFilter(watched, event);
}

void MagneticWindow::magneticAttach()
{
    // The key may have been released since the button was.
    if (!m_target->isWindow() || !(QGuiApplication::keyboardModifiers() & m_requiredModifiers))
        return;
    const QList<QRect> screens = screenRects();
    const QList<Paster *> moved = Paster::selectedWindows.reachedFrom(m_target);
    QList<QRect> own;
    for (const Paster *window : moved)
        own += window->occupiedRects();
    WindowDetector *detector = WindowDetector::create();
    QList<QRect> windows = WindowDetector::levelRects(detector);
    detector->deleteLater();
    windows.removeIf([&](const QRect &window) {
        return window == virtualDesktopRect() || screens.contains(window) ||
               std::any_of(own.cbegin(), own.cend(), [&](const QRect &rect) { return rect.contains(window); });
    });
    const QRect image = m_target->imageGlobalRect();
    const QPoint offset = snapPosition(image, windows, screens, m_threshold) - image.topLeft();
    for (Paster *window : moved)
        window->move(window->pos() + offset);
}
