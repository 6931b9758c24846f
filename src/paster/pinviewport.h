#pragma once

#include "platform/x11/sharedcanvas.h"

#include <QWidget>

#include <functional>

class QImage;

// The area in which a pinned window shows its picture. On a usual X server it paints on the canvas that all windows
// have in common; else the window has memory of its own.
class PinViewport : public QWidget
{
public:
    PinViewport();

    void paintDirectly(); // without memory of the window's own; once the window has all its parts
    bool isPaintedDirectly() const { return m_isDirect; }
    void expose(const QRegion &region); // where the window has come to light
    // Answers a paint event: `paintPart` paints with a painter on this widget.
    void paint(const QRegion &region, bool inOnePiece, const std::function<void(const QRegion &)> &paintPart);

    QPaintEngine *paintEngine() const override { return nullptr; }

protected:
    void showEvent(QShowEvent *event) override;
    void hideEvent(QHideEvent *event) override;
    QPaintDevice *redirected(QPoint *offset) const override;

private:
    bool m_isDirect = false;
    SharedCanvas::Window m_window; // the native one
    QImage *m_piece = nullptr;     // of the canvas, while it is painted
    QPoint m_pieceTopLeft;
};
