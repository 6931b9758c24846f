#include "paster/pinviewport.h"

#include <QWindow>

PinViewport::PinViewport() { setBackgroundRole(QPalette::Base); }

void PinViewport::paintDirectly()
{
    m_isDirect = true;
    window()->setAttribute(Qt::WA_PaintOnScreen);
    setWindowIcon({}); // only what has data of a window is painted on the screen
}

void PinViewport::showEvent(QShowEvent *event)
{
    QWidget::showEvent(event);
    if (m_isDirect)
        m_window = SharedCanvas::prepare(window()->windowHandle()->winId());
}

// The X server shows what is painted from now on.
void PinViewport::expose(const QRegion &region)
{
    setAttribute(Qt::WA_Mapped); // which the framework does only for windows
    repaint(region);
}

void PinViewport::hideEvent(QHideEvent *event)
{
    QWidget::hideEvent(event);
    setAttribute(Qt::WA_Mapped, false);
}

void PinViewport::paint(const QRegion &region, bool inOnePiece, const std::function<void(const QRegion &)> &paintPart)
{
    constexpr int margin = 2; // the smooth edges of what is painted lie outside
    QPoint offset;
    if (!m_isDirect || QWidget::redirected(&offset)) { // into a picture
        paintPart(region);
        return;
    }
    SharedCanvas::instance()->show(m_window, region, inOnePiece, [&](QImage &piece, const QPoint &topLeft) {
        m_piece = &piece;
        m_pieceTopLeft = topLeft;
        paintPart(QRect(topLeft, piece.size()).adjusted(-margin, -margin, margin, margin));
        m_piece = nullptr;
    });
}

QPaintDevice *PinViewport::redirected(QPoint *offset) const
{
    if (!m_piece)
        return QWidget::redirected(offset);
    *offset = m_pieceTopLeft;
    return m_piece;
}
