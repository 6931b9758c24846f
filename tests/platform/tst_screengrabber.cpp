/*
 * Checks which screenshot source fits a session, how a grabbed picture is cut to the requested
 * rectangle, and that a real X11 grab covers two monitors. The first two are table tests and need
 * no particular screen layout. The last one depends on main(), which splits the screen before the
 * application starts.
 */
#include "platform/grab/screengrabber.h"

#include <QApplication>
#include <QPainter>
#include <QScreen>
#include <QTest>
#include <QWidget>
#include <cstdlib>

class TestScreenGrabber : public QObject
{
    Q_OBJECT

private slots:
    void picksTheScreenshotServiceOfTheSession_data()
    {
        QTest::addColumn<SessionKind>("session");
        QTest::addColumn<ScreenshotSource>("expected");
        // The last member of SessionKind is a function that returns a version, -1 if it can't be
        // found out. 40 and -1 lead to the shell's own service and 43 to the portal. The rows with
        // nullptr have to be decided without asking.
        const auto unknown = [] { return -1; };
        const auto open = [] { return 40; };
        const auto closed = [] { return 43; };
        // The second and third flags are set here as well, yet the first one, being false,
        // decides.
        QTest::newRow("X11") << SessionKind{false, true, true, nullptr} << ScreenshotSource::X11;
        QTest::newRow("KDE") << SessionKind{true, true, false, nullptr} << ScreenshotSource::KWin;
        QTest::newRow("old GNOME") << SessionKind{true, false, true, open} << ScreenshotSource::GnomeShell;
        QTest::newRow("unknown GNOME") << SessionKind{true, false, true, unknown} << ScreenshotSource::GnomeShell;
        QTest::newRow("new GNOME") << SessionKind{true, false, true, closed} << ScreenshotSource::Portal;
        QTest::newRow("others") << SessionKind{true, false, false, nullptr} << ScreenshotSource::Portal;
    }
    void picksTheScreenshotServiceOfTheSession()
    {
        QFETCH(SessionKind, session);
        QFETCH(ScreenshotSource, expected);
        QCOMPARE(screenshotSourceFor(session), expected);
    }

    void cutsTheRequestedPartOut_data()
    {
        QTest::addColumn<QSize>("picture");
        QTest::addColumn<QRect>("request");
        QTest::addColumn<QRect>("desktop");
        QTest::addColumn<QRect>("part"); // of the picture
        QTest::addColumn<double>("ratio");
        const QRect one(0, 0, 1920, 1080);
        // It starts left of zero, so a request at x = -1800 begins 120 pixels into the picture.
        const QRect two(-1920, 0, 3840, 1080);
        QTest::newRow("as requested") << QSize(300, 200) << QRect(5, 5, 300, 200) << one << QRect(0, 0, 300, 200)
                                      << 1.0;
        QTest::newRow("finer desktop") << QSize(3840, 2160) << one << one << QRect(0, 0, 3840, 2160) << 2.0;
        // The width is doubled, but 2000 / 1080 is about 1.85. Without a common scale the whole
        // picture comes back with ratio 1.
        QTest::newRow("other shape") << QSize(3840, 2000) << one << one << QRect(0, 0, 3840, 2000) << 1.0;
        QTest::newRow("part of the desktop")
            << QSize(3840, 1080) << QRect(-1800, 100, 300, 200) << two << QRect(120, 100, 300, 200) << 1.0;
        // 5760 / 3840 and 1620 / 1080 both give 1.5, so x is (-1800 + 1920) * 1.5 = 180 and the
        // width 300 * 1.5 = 450.
        QTest::newRow("part of a finer desktop")
            << QSize(5760, 1620) << QRect(-1800, 100, 300, 200) << two << QRect(180, 150, 450, 300) << 1.5;
        // 1875 / 1496 is about 1.253 and 1001 / 801 about 1.250: the slight difference must still
        // count as a scale of 1.25.
        const QRect scaled(0, 0, 1496, 801); // of 1875 x 1001 pixels
        QTest::newRow("desktop with a rounded size")
            << QSize(1875, 1001) << scaled << scaled << QRect(0, 0, 1875, 1001) << 1.25;
        // The height is 150 * 1.25 = 187.5, rounded up to 188.
        QTest::newRow("part of one") << QSize(1875, 1001) << QRect(100, 100, 200, 150) << scaled
                                     << QRect(125, 125, 250, 188) << 1.25;
        // Two pixels of difference in 2250 are no scale: the ratio stays 1 and a part is cut at
        // its unscaled position.
        const QRect rounded(0, 0, 2248, 1405);
        QTest::newRow("rounded without a scale")
            << QSize(2250, 1405) << rounded << rounded << QRect(0, 0, 2250, 1405) << 1.0;
        QTest::newRow("part of that") << QSize(2250, 1405) << QRect(10, 10, 300, 200) << rounded
                                      << QRect(10, 10, 300, 200) << 1.0;
        QTest::newRow("part in another shape")
            << QSize(500, 500) << QRect(10, 10, 300, 200) << one << QRect(0, 0, 500, 500) << 1.0;
    }
    void cutsTheRequestedPartOut()
    {
        QFETCH(QSize, picture);
        QFETCH(QRect, request);
        QFETCH(QRect, desktop);
        QFETCH(QRect, part);
        QFETCH(double, ratio);
        // Only the expected part is green. As the size is checked too, a cut shifted by a single
        // pixel would have a black pixel in one of the two corners compared below, unless the part
        // fills the picture.
        QImage image(picture, QImage::Format_RGB32);
        image.fill(Qt::black);
        QPainter painter(&image);
        painter.fillRect(part, Qt::green);
        painter.end();
        const QPixmap result = fitPixmapToRect(QPixmap::fromImage(image), request, desktop);
        QCOMPARE(result.size(), part.size());
        QCOMPARE(result.devicePixelRatio(), ratio);
        QCOMPARE(result.toImage().pixelColor(0, 0), QColor(Qt::green));
        QCOMPARE(result.toImage().pixelColor(part.width() - 1, part.height() - 1), QColor(Qt::green));
    }

    // The primary screen is the right one: its left neighbour must be on the picture too.
    void grabsAllScreens()
    {
        // These two checks make a missing monitor layout show up here and not as a wrong pixel
        // later.
        QCOMPARE(QGuiApplication::screens().size(), 2);
        QCOMPARE(QGuiApplication::primaryScreen()->geometry().x(), 640);
        QWidget window(nullptr, Qt::X11BypassWindowManagerHint);
        window.setPalette(QColor(10, 200, 30));
        // The window spans x = 600 to 679, so the border between the monitors at 640 runs through
        // its middle.
        window.setGeometry(600, 100, 80, 50);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window));

        const QRect desktop = QGuiApplication::primaryScreen()->virtualGeometry();
        ScreenGrabber *const grabber = ScreenGrabber::instance();
        const auto grab = [grabber](const QRect &rect) { return grabber->grab(rect).toImage(); };
        // An exposed window may not be painted yet, so the grab is repeated until its colour
        // shows.
        QTRY_COMPARE(grab(desktop).pixelColor(600, 100), QColor(10, 200, 30));
        const QImage picture = grab(desktop);
        QCOMPARE(picture.size(), desktop.size());
        // This is the last pixel of the window, 600 + 80 - 1 and 100 + 50 - 1. The next one to the
        // right is outside.
        QCOMPARE(picture.pixelColor(679, 149), QColor(10, 200, 30));
        QVERIFY(picture.pixelColor(680, 149) != QColor(10, 200, 30));
        const QImage part = grab(QRect(599, 99, 82, 52));
        QCOMPARE(part, picture.copy(599, 99, 82, 52));
        // grabWindow() counts from the corner of the primary screen, hence -640 for the left edge
        // of the desktop.
        QCOMPARE(picture, QGuiApplication::primaryScreen()->grabWindow(0, -640, 0, 1280, 800).toImage());

        // A picture stays as it is when the screen changes and is read again.
        const QImage before = picture.copy();
        // The copy above has pixels of its own. A plain assignment would share them with the
        // picture, and the last comparison could not notice a change.
        window.setPalette(QColor(200, 10, 30));
        QTRY_COMPARE(grab(desktop).pixelColor(600, 100), QColor(200, 10, 30));
        QCOMPARE(picture, before);
    }
};

int main(int argc, char **argv)
{
    // Makes two monitors of 640 by 800 side by side, the asterisk marking the right one as
    // primary. This has to happen before QApplication reads the screens, and the test stops if
    // either command fails.
    if (std::system("xrandr --setmonitor '*right' 640/169x800/211+640+0 screen &&"
                    "xrandr --setmonitor left 640/169x800/211+0+0 none"))
        return 1;
    QApplication application(argc, argv);
    TestScreenGrabber test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_screengrabber.moc"
