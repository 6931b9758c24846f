#pragma once

#include "annotate/shape.h"
#include "paintview/paintview.h"
#include "utils/files/recordfile.h"

#include <QEvent>

// A view of an image at a zoom and a rotation, as a pinned window or (by its flags)
// the capture window would be.
class TestPaintView : public PaintView
{
    Q_OBJECT

public:
    explicit TestPaintView(const QSize &imageSize = QSize(400, 300), bool isCapture = false);

    void setImage(const QImage &image);
    void setZoom(double zoom, double rotation = 0.0);

    // Positions are those of the image.
    void press(const QPointF &pos, Qt::MouseButton button = Qt::LeftButton);
    void move(const QPointF &pos, Qt::MouseButtons buttons = Qt::LeftButton);
    void release(const QPointF &pos, Qt::MouseButton button = Qt::LeftButton);
    void doubleClick(const QPointF &pos, Qt::MouseButton button = Qt::LeftButton);
    void drag(const QPointF &from, const QPointF &to);
    void click(const QPointF &pos, Qt::MouseButton button = Qt::LeftButton);
    bool pressKey(int key, Qt::KeyboardModifiers modifiers = Qt::NoModifier); // true when the scene took it
    void releaseKey(int key);
    QImage render(int displayFlags); // the image with its annotations

    static void waitForNextStep(); // until a change can be undone by itself
    QByteArray history() const;
    bool loadHistory(const QByteArray &history, int version = recordFormat); // true when all of it was read

    bool isCapture;
    bool hasContextMenu = false;
    QList<Destination> outputs;
    bool isDoubleClickTaken = false; // by the scene; the last one

    QPoint globalCursorPos() const override { return QCursor::pos(); }
    QPoint cursorPos() const override { return {}; }
    bool wantsColorPicker() const override { return false; }
    QPixmap grabRegion(const QRect &) override { return {}; }
    bool isDoubleClickCommand() const override { return isCapture; }
    bool keepsOwnCursor() const override { return isCapture; }
    bool showAnnotationContextMenu() override { return hasContextMenu; }
    QRectF paintAreaInScene() const override { return sceneRect(); }
    QRect imageGeometry() const override { return imageViewRect(); }
    QRect paintableRect() const override { return imageViewRect(); }
    QRect imageViewRect() const override { return mapFromScene(sceneRect()).boundingRect().adjusted(0, 0, -1, -1); }
    double rotationAngle() const override { return m_rotation; }
    double zoomFactor() const override { return m_zoom; }
    void doShowPaintBar(bool) override {}
    void doHidePaintBar(bool, bool) override {}
    QRect dialogArea() const override { return geometry(); }
    bool isCaptureWindow() const override { return isCapture; }
    void output(const Destination &destination) override { outputs.append(destination); }
    void updateColorPicker(bool) override {}

protected:
    void keyPressEvent(QKeyEvent *event) override { forwardKeyPress(event); }
    void mouseDoubleClickEvent(QMouseEvent *event) override;

private:
    void sendMouse(QEvent::Type type, const QPointF &pos, Qt::MouseButton button, Qt::MouseButtons buttons);

    double m_zoom = 1.0;
    double m_rotation = 0.0;
};
