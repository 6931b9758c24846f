#include "support/testpaintview.h"

#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"

#include <QApplication>
#include <QDataStream>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPainter>

#include <dlfcn.h>
#include <time.h>

// All of this process reads the time here, so that it can pass without waiting. The C library's own function asks the
// kernel only where it must: benchmarks are linked with this, too.
static int passedSeconds = 0;
extern "C" int clock_gettime(clockid_t clock, timespec *time) noexcept
{
    static const auto ask = reinterpret_cast<int (*)(clockid_t, timespec *)>(dlsym(RTLD_NEXT, "clock_gettime"));
    const int result = ask(clock, time);
    time->tv_sec += passedSeconds;
    return result;
}

TestPaintView::TestPaintView(const QSize &imageSize, bool isCapture)
    : PaintView(nullptr, false, isCapture, isCapture, false, Qt::Tool | Qt::FramelessWindowHint), isCapture(isCapture)
{
    if (!isCapture)
        makePaintBarLater(); // as pinned windows do
    setupView();
    resize(imageSize);
    QImage image(imageSize, QImage::Format_RGB32);
    image.fill(Qt::white);
    setImage(image);
}

void TestPaintView::setImage(const QImage &image)
{
    paintScene()->setBackgroundImage(image, false);
    updateViewRect(QRectF(QPointF(), image.deviceIndependentSize()));
}

void TestPaintView::setZoom(double zoom, double rotation)
{
    m_zoom = zoom;
    m_rotation = rotation;
    QTransform transform;
    transform.rotate(rotation);
    transform.scale(zoom, zoom);
    setTransform(transform);
    resize(transform.mapRect(sceneRect()).size().toSize());
}

void TestPaintView::sendMouse(QEvent::Type type, const QPointF &pos, Qt::MouseButton button, Qt::MouseButtons buttons)
{
    const QPointF viewPos = mapFromScene(pos);
    QMouseEvent event(type, viewPos, viewport()->mapToGlobal(viewPos), button, buttons, Qt::NoModifier);
    QApplication::sendEvent(viewport(), &event);
}

void TestPaintView::mouseDoubleClickEvent(QMouseEvent *event)
{
    PaintView::mouseDoubleClickEvent(event);
    isDoubleClickTaken = event->isAccepted();
}

void TestPaintView::press(const QPointF &pos, Qt::MouseButton button)
{
    sendMouse(QEvent::MouseButtonPress, pos, button, button);
}

void TestPaintView::move(const QPointF &pos, Qt::MouseButtons buttons)
{
    sendMouse(QEvent::MouseMove, pos, Qt::NoButton, buttons);
}

void TestPaintView::release(const QPointF &pos, Qt::MouseButton button)
{
    sendMouse(QEvent::MouseButtonRelease, pos, button, Qt::NoButton);
}

void TestPaintView::doubleClick(const QPointF &pos, Qt::MouseButton button)
{
    click(pos, button);
    sendMouse(QEvent::MouseButtonDblClick, pos, button, button);
    release(pos, button);
}

void TestPaintView::drag(const QPointF &from, const QPointF &to)
{
    move(from, Qt::NoButton);
    press(from);
    move((from + to) / 2);
    move(to);
    release(to);
}

void TestPaintView::click(const QPointF &pos, Qt::MouseButton button)
{
    move(pos, Qt::NoButton);
    press(pos, button);
    release(pos, button);
}

bool TestPaintView::pressKey(int key, Qt::KeyboardModifiers modifiers)
{
    QKeyEvent event(QEvent::KeyPress, key, modifiers);
    forwardKeyPress(&event);
    return event.isAccepted();
}

void TestPaintView::releaseKey(int key)
{
    QKeyEvent event(QEvent::KeyRelease, key, Qt::NoModifier);
    QApplication::sendEvent(paintScene(), &event);
}

QImage TestPaintView::render(int displayFlags)
{
    const SceneDisplayFlagsGuard guard(this, displayFlags);
    QImage image(size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    QGraphicsView::render(&painter);
    return image;
}

void TestPaintView::waitForNextStep() { ++passedSeconds; } // longer than PaintItem::quickChange

QByteArray TestPaintView::history() const
{
    QByteArray bytes;
    QDataStream out(&bytes, QIODevice::WriteOnly);
    out.setVersion(recordStreamVersion);
    paintScene()->saveHistory(out);
    return bytes;
}

bool TestPaintView::loadHistory(const QByteArray &history, int version)
{
    QDataStream in(history);
    in.setVersion(recordStreamVersion);
    paintScene()->loadHistory(in, version);
    return in.status() == QDataStream::Ok && in.atEnd();
}
