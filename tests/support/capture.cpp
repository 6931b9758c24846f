/*
 * Puts a known picture on the screen, counts painted pixels and works a Snipper with mouse events,
 * so that tests can compare a capture with what was shown. KnownDesktop waits in its constructor
 * until the picture can be read back from the screen. DrivenSnipper takes global positions and
 * maps them to its viewport.
 */
#include "support/capture.h"

#include "settings/settings.h"

#include <QGuiApplication>
#include <QMetaProperty>
#include <QPaintEvent>
#include <QPainter>
#include <QScreen>
#include <QTest>

KnownDesktop::KnownDesktop()
{
    // Without the window manager there is no frame and no other placement, so window and screen
    // coordinates agree.
    setWindowFlags(Qt::Window | Qt::FramelessWindowHint | Qt::X11BypassWindowManagerHint);
    setGeometry(QGuiApplication::primaryScreen()->virtualGeometry());
    setPicture(pictureOf(size(), 0));
    show();
    // Kept outside Q_ASSERT, which drops its expression in release builds, and the waiting with
    // it.
    const bool isShown = waitUntilShown();
    Q_ASSERT(isShown);
}

bool KnownDesktop::waitUntilShown() const
{
    return QTest::qWaitFor([this] {
        const QPixmap shown = QGuiApplication::primaryScreen()->grabWindow(0, x(), y(), width(), height());
        // m_picture must be RGB32 as well, because images of different formats never compare
        // equal.
        return shown.toImage().convertToFormat(QImage::Format_RGB32) == m_picture;
    });
}

QImage KnownDesktop::pictureOf(const QSize &size, int blue)
{
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(image.scanLine(y));
        // With blue 0, the pixel at (300, 10) is (44, 10, 16), while (44, 10) has the same red and
        // green but blue 0. Colours stay distinct up to 4096 by 4096 pixels.
        for (int x = 0; x < size.width(); ++x)
            row[x] = qRgb(x & 0xff, y & 0xff, blue + (x >> 8) * 16 + (y >> 8));
    }
    return image;
}

void KnownDesktop::setPicture(const QImage &picture)
{
    m_picture = picture;
    update();
}

void KnownDesktop::paintEvent(QPaintEvent *) { QPainter(this).drawImage(0, 0, m_picture); }

bool PaintCounter::eventFilter(QObject *, QEvent *event)
{
    if (event->type() == QEvent::Paint) {
        // The rectangles of a region don't overlap, so no pixel of one event counts twice.
        for (const QRect &rect : static_cast<QPaintEvent *>(event)->region())
            pixels += qint64(rect.width()) * rect.height();
    }
    return false;
}

DrivenSnipper::DrivenSnipper()
{
    setupView();
    // Starts at the properties of Snipper itself, leaving those of its base classes alone.
    for (int i = Snipper::staticMetaObject.propertyOffset(); i < Snipper::staticMetaObject.propertyCount(); ++i) {
        const char *name = Snipper::staticMetaObject.property(i).name();
        setProperty(name, Settings::instance()->value(QStringLiteral("Snip/") + QLatin1String(name)));
    }
}

bool DrivenSnipper::waitFor(State wanted)
{
    return QTest::qWaitFor([this, wanted] { return state() == wanted && (wanted == State::Idle || isVisible()); });
}

bool DrivenSnipper::waitUntilSent()
{
    return QTest::qWaitFor([this] { return findChildren<SnipOutput *>().isEmpty(); });
}

void DrivenSnipper::press(const QPoint &pos, Qt::MouseButton button)
{
    move(pos);
    QTest::mousePress(viewport(), button, {}, viewport()->mapFromGlobal(pos));
}

void DrivenSnipper::move(const QPoint &pos)
{
    // Moves the real cursor too, since release() and any code that asks QCursor rely on it.
    QCursor::setPos(pos);
    QTest::mouseMove(viewport(), viewport()->mapFromGlobal(pos));
}

void DrivenSnipper::release(Qt::MouseButton button)
{
    QTest::mouseRelease(viewport(), button, {}, viewport()->mapFromGlobal(QCursor::pos()));
}

void DrivenSnipper::drag(const QRect &area)
{
    press(area.topLeft());
    move(area.center());
    // bottomRight() is the last pixel inside the area, so a drag over 30 pixels from x = 10 ends
    // at 39.
    move(area.bottomRight());
    release();
}
