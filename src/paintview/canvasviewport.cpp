#include "paintview/canvasviewport.h"
#include "platform/x11/eventtype.h"

#include <QApplication>
#include <QPaintEvent>
#include <QWindow>

#include <utility>
#include <xcb/xproto.h>

CanvasViewport::CanvasViewport() { setBackgroundRole(QPalette::Base); }

void CanvasViewport::paintDirectly(bool hasWidgetsAbove)
{
    m_isDirect = true;
    m_hasWidgetsAbove = hasWidgetsAbove;
    window()->setAttribute(Qt::WA_PaintOnScreen);
    setWindowIcon({}); // only what has data of a window is painted on the screen
}

void CanvasViewport::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    if (!m_isDirect)
        return;
    QWindow *const native = window()->windowHandle();
    m_window = SharedCanvas::prepare(native->winId());
    m_isExposed = false;
    (m_hasWidgetsAbove ? qApp : static_cast<QObject *>(native))->installEventFilter(this);
}

// The X server shows what is painted from now on.
void CanvasViewport::expose(const QRegion &region)
{
    setAttribute(Qt::WA_Mapped); // which the framework does only for windows
    repaint(region);
}

void CanvasViewport::hideEvent(QHideEvent *event)
{
    QWidget::hideEvent(event);
    qApp->removeEventFilter(this);
    setAttribute(Qt::WA_Mapped, false);
}

// Widgets that lie above this one can't paint themselves.
bool CanvasViewport::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == window()->windowHandle())
        return filterExposure(event);
    if (event->type() != QEvent::UpdateRequest || !watched->isWidgetType())
        return false;
    const auto *widget = static_cast<QWidget *>(watched);
    if (widget != this && !widget->isWindow() && widget->window() == window())
        update(QRect(mapFromGlobal(widget->mapToGlobal(QPoint())), widget->size()));
    return false;
}

// The framework tells twice that a window has appeared.
bool CanvasViewport::filterExposure(QEvent *event)
{
    if (event->type() == QEvent::Expose) {
        const bool isExposed = window()->windowHandle()->isExposed();
        m_isToldAgain = isExposed && !std::exchange(m_isExposed, isExposed);
    }
    if (event->type() != QEvent::Paint)
        return false;
    if (!std::exchange(m_isToldAgain, false))
        expose(static_cast<QPaintEvent *>(event)->region());
    event->accept(); // else an exposure follows
    return true;
}

// So does the X server. Both follow on the same request then.
bool CanvasViewport::isKnownExposure(const void *message)
{
    const auto *event = static_cast<const xcb_generic_event_t *>(message);
    const int type = x11EventType(event);
    if (type == XCB_MAP_NOTIFY)
        m_mapRequest = event->sequence;
    return m_isDirect && type == XCB_EXPOSE && event->sequence == m_mapRequest;
}

void CanvasViewport::paint(const QRegion &region, bool inOnePiece,
                           const std::function<void(const QRegion &)> &paintPart)
{
    constexpr int margin = 2; // the smooth edges of what is painted lie outside
    QPoint offset;
    if (!m_isDirect || QWidget::redirected(&offset)) { // into a picture
        paintPart(region);
        return;
    }
    m_mapRequest.reset(); // its number comes again
    SharedCanvas::instance()->show(m_window, region, inOnePiece, [&](QImage &piece, const QPoint &topLeft) {
        m_piece = &piece;
        m_pieceTopLeft = topLeft;
        paintPart(QRect(topLeft, piece.size()).adjusted(-margin, -margin, margin, margin));
        m_piece = nullptr;
        paintWidgetsAbove(piece, topLeft);
    });
}

void CanvasViewport::paintWidgetsAbove(QImage &piece, const QPoint &topLeft) const
{
    if (!m_hasWidgetsAbove)
        return;
    QWidget *const host = window();
    for (QObject *child : host->children()) {
        auto *widget = qobject_cast<QWidget *>(child);
        if (!widget || widget == this || !widget->isVisible() || widget->isWindow() ||
            !widget->geometry().intersects(QRect(topLeft, piece.size())))
            continue;
        host->setAttribute(Qt::WA_PaintOnScreen, false); // else each part would fill its background
        widget->render(&piece, widget->pos() - topLeft, {}, DrawChildren);
        host->setAttribute(Qt::WA_PaintOnScreen);
    }
}

QPaintDevice *CanvasViewport::redirected(QPoint *offset) const
{
    if (!m_piece)
        return QWidget::redirected(offset);
    *offset = m_pieceTopLeft;
    return m_piece;
}
