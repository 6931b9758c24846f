#pragma once

#include "platform/x11/sharedcanvas.h"

#include <QWidget>

#include <functional>
#include <optional>

class QImage;

// The area in which a view shows its scene. On a usual X server it paints on the canvas that all windows have in
// common, and with it the widgets that lie over it in the window; else the window has memory of its own.
class CanvasViewport : public QWidget
{
public:
    CanvasViewport();

    // Without memory of the window's own; once the window has all its parts
    void paintDirectly(bool hasWidgetsAbove);
    bool isPaintedDirectly() const { return m_isDirect; }
    void expose(const QRegion &region); // where the window has come to light
    bool isKnownExposure(const void *nativeEvent);
    // Answers a paint event: `paintPart` paints with a painter on this widget.
    void paint(const QRegion &region, bool inOnePiece, const std::function<void(const QRegion &)> &paintPart);

    QPaintEngine *paintEngine() const override { return nullptr; }

protected:
    void showEvent(QShowEvent *event) override;
    void hideEvent(QHideEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    QPaintDevice *redirected(QPoint *offset) const override;

private:
    bool filterExposure(QEvent *event);
    void paintWidgetsAbove(QImage &piece, const QPoint &topLeft) const;

    bool m_isDirect = false;
    bool m_hasWidgetsAbove = false;
    bool m_isExposed = false;
    bool m_isToldAgain = false;
    std::optional<quint16> m_mapRequest;
    SharedCanvas::Window m_window; // the native one
    QImage *m_piece = nullptr;     // of the canvas, while it is painted
    QPoint m_pieceTopLeft;
};
