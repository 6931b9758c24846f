/*
 * Puts real pinned windows on an X11 desktop, changes them through their own methods or through
 * pointer and key input, and compares the pixels that the screen then shows with the picture they
 * were given. A shared helper builds each window with the picture's top left corner at a chosen
 * global point, so expected areas and cut-outs can be computed from that point. Checks that depend
 * on the window manager or on painting are repeated until they hold or time out. Two helper
 * classes serve as a concurrent onlooker and as neighbouring windows. The fixed coordinates assume
 * a desktop where nothing else lies in these places.
 */
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/zoominputdialog.h"
#include "platform/x11/compositorwatch.h"
#include "platform/x11/x11helpers.h"
#include "support/desktop.h"
#include "support/foreignwindow.h"
#include "support/testsettings.h"
#include "ui/windows/openwindows.h"

#include <QApplication>
#include <QDoubleSpinBox>
#include <QPainter>
#include <QProcess>
#include <QRandomGenerator>
#include <QScreen>
#include <QTemporaryDir>
#include <QTest>

#include <atomic>
#include <cstdlib>
#include <memory>
#include <thread>

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <xcb/xcb.h>

namespace {

// Another program that looks at the screen all the time
class Observer
{
public:
    explicit Observer(const QRect &area) : m_area(area), m_thread([this] { watch(); }) {}
    // Joins the thread even when a failed check leaves the test before it has asked for the
    // images; destroying a std::thread that is still joinable ends the program.
    ~Observer() { seen(); }

    // Stops the watching and waits for the thread before it touches the list, which is why the
    // list needs no lock. A second call finds nothing to join and returns the same images.
    QList<QImage> seen() // each once
    {
        m_isWatching = false;
        if (m_thread.joinable())
            m_thread.join();
        return m_seen;
    }

private:
    void watch()
    {
        // A connection of its own, so the thread never shares Qt's, which the main thread uses
        // meanwhile. With null as its name, xcb takes the display from the environment.
        xcb_connection_t *const connection = xcb_connect(nullptr, nullptr);
        const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(connection)).data->root;
        while (m_isWatching) {
            const auto request =
                xcb_get_image(connection, XCB_IMAGE_FORMAT_Z_PIXMAP, root, qint16(m_area.x()), qint16(m_area.y()),
                              quint16(m_area.width()), quint16(m_area.height()), ~0U);
            xcb_get_image_reply_t *const reply = xcb_get_image_reply(connection, request, nullptr);
            // This image merely borrows the memory of the reply. What is kept must therefore be a
            // deep copy, taken before the reply is freed. A picture that was seen before is not
            // stored again, so the list grows with the number of different states and not with
            // time.
            const QImage image(xcb_get_image_data(reply), m_area.width(), m_area.height(), QImage::Format_RGB32);
            if (!m_seen.contains(image))
                m_seen << image.copy();
            std::free(reply);
        }
        xcb_disconnect(connection);
    }

    const QRect m_area;
    QList<QImage> m_seen;
    std::atomic<bool> m_isWatching = true;
    std::thread m_thread; // the last one: it uses the others
};

// A window in one plain colour that asks to stay on top, as other windows of the program may. With
// its single colour a test can tell from the screen alone whether something covers part of it, and
// the click counter tells whether the mouse reaches it too.
class Panel : public QWidget
{
public:
    Panel(const QColor &color, const QRect &area) : QWidget(nullptr, Qt::Window | Qt::WindowStaysOnTopHint)
    {
        setPalette(color);
        setGeometry(area);
    }

    // Compares the screen with an evenly filled image of the same size, so a single pixel of
    // another window within the area makes it false. The area is the content without the frame
    // that a window manager adds.
    bool isSeen() const // all of it
    {
        QImage image(size(), QImage::Format_RGB32);
        image.fill(palette().color(QPalette::Window));
        return screenAt({mapToGlobal(QPoint()), size()}) == image;
    }

    int clicks = 0;

protected:
    void mousePressEvent(QMouseEvent *) override { ++clicks; }
};

} // namespace

// How a pinned window shows its picture: zoom, turning, thumbnails, and where a move ends.
class TestPinView : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        PasterOptions::setOption("shadow_color", QColor(Qt::gray));
        // cutsAThumbnailOutInPlace() expects exactly these 50 x 40 pixels.
        PasterOptions::setOption("thumbnail_width", 50);
        PasterOptions::setOption("thumbnail_height", 40);
    }

    // The point lies 100 pixels right of the picture's corner and 75 below it. At zoom 1.5 the
    // picture has 600 x 450 pixels and the same spot of it lies at 150 and 113, so the corner has
    // to move to about (250, 162) to keep it below the cursor.
    void keepsThePointBelowTheCursor()
    {
        const auto window = shown({300, 200});
        const QPoint point(400, 275); // a quarter of the way in both directions
        for (const double zoom : {1.5, 2.0, 0.5}) {
            // The point is converted anew in each round, because the window has moved and changed
            // its size in the round before. The factors refer to the original size, not to the
            // previous zoom.
            window->setZoom(zoom, window->mapFromGlobal(point));
            const QRect image = window->imageGlobalRect();
            QCOMPARE(image.size(), (QSizeF(400, 300) * zoom).toSize());
            // Window positions are whole pixels, so one pixel of rounding is allowed, though the
            // rounds must not add up to more.
            QVERIFY(((point - image.topLeft()) - QPoint(qRound(100 * zoom), qRound(75 * zoom))).manhattanLength() <= 1);
        }
    }

    // At x = -390 the picture still has 10 of its 400 columns on the screen. At a tenth of its
    // size it is 40 wide, and with an unchanged left edge it would end far outside.
    void comesBackToTheScreenWhenItShrinks()
    {
        const auto window = shown({-390, 200});
        window->setZoom(0.1);
        QVERIFY(!window->isOffScreen());
    }

    void turnsAroundItsCenter()
    {
        const auto window = shown({300, 200});
        const QPoint center = window->geometry().center();
        window->rotateImage(90);
        QCOMPARE(window->imageRect().size(), QSize(300, 400));
        // The center of a QRect is rounded to whole pixels, hence the tolerance.
        QVERIFY((window->geometry().center() - center).manhattanLength() <= 1);
        QTRY_COMPARE(screenAt(window->imageGlobalRect()), picture({400, 300}).transformed(QTransform().rotate(90)));
        window->setMirroring(true, false);
        // The order matters: mirroring applies to the picture as it was before turning. Turned
        // first and then mirrored left to right, it would look different.
        QTRY_COMPARE(screenAt(window->imageGlobalRect()),
                     picture({400, 300}).mirrored(true, false).transformed(QTransform().rotate(90)));
    }

    // Collects the five complete states, the first one and one after each quarter turn, while the
    // observer keeps taking pictures of the same area. An intermediate state that reached the
    // screen, such as a new size with the old content, would be among the observer's images but
    // not among the complete ones.
    void turnsAtOnce()
    {
        const auto window = shown({200, 100}, picture({900, 500}));
        const QRect area(0, 0, 1200, 800);
        // The picture has to be there in full first, else a half shown window would count as a
        // complete state.
        QTRY_COMPARE(screenAt(window->imageGlobalRect()), picture({900, 500}));
        QList<QImage> whole{screenAt(area)};
        Observer observer(area);
        for (int i = 0; i < 4; ++i) {
            window->rotateImage(90);
            QCoreApplication::processEvents();
            whole << screenAt(area);
        }
        // Asking for the images ends the thread, so nothing is added to them during the
        // comparison.
        for (const QImage &image : observer.seen())
            QVERIFY(whole.contains(image));
    }

    // The first reset goes to the original size and full opacity, the second one back to what was
    // set before. The zoom returns as 1.2 and not as the 1.23 passed in, so it gets rounded on the
    // way.
    void resetsAndReturns()
    {
        const auto window = shown({300, 200});
        window->setZoom(1.23);
        window->setImageOpacity(0.6);
        window->reset(QPoint(50, 50));
        QCOMPARE(window->zoomFactor(), 1.0);
        QCOMPARE(window->state().imageOpacity, 1.0);
        window->reset(QPoint(50, 50));
        QCOMPARE(window->zoomFactor(), 1.2);
        QCOMPARE(window->state().imageOpacity, 0.6);
    }

    // What a thumbnail shows doesn't move on the screen, neither when it begins nor when it ends.
    void cutsAThumbnailOutInPlace_data()
    {
        QTest::addColumn<QSize>("size");
        QTest::newRow("usual") << QSize(400, 300);
        QTest::newRow("wide") << QSize(600, 100); // at its smallest zoom it is wider than the thumbnail
    }
    void cutsAThumbnailOutInPlace()
    {
        QFETCH(const QSize, size);
        const auto window = shown({300, 200}, picture(size));
        const QRect full = window->imageGlobalRect();
        // The pointer decides which part remains. The point (500, 250) lies inside the picture for
        // both sizes, as even the flat one reaches from y = 200 to 300.
        xdotool({"mousemove", "500", "250", "sleep", "0.1"});
        window->setThumbnail(true);
        const QRect part = QRect(window->mapToGlobal(window->imageRect().topLeft()), window->imageRect().size());
        QCOMPARE(part.size(), QSize(50, 40));
        QVERIFY(part.contains(500, 250));
        // Shifted by the corner of the full picture, the area on the screen becomes the area
        // within the picture. A thumbnail that began at (475, 230) would have to show what the
        // picture has from (175, 30) on.
        QTRY_COMPARE(screenAt(part), picture(size).copy(part.translated(-full.topLeft())));

        window->move(window->pos() + QPoint(50, 0));
        window->zoomBySteps(1, false); // doesn't count here
        window->setThumbnail(false);
        // Moving the thumbnail has to move the hidden full picture by the same 50 pixels, and the
        // zoom step must have left its size alone.
        QCOMPARE(window->imageGlobalRect(), full.translated(50, 0));
        QTRY_COMPARE(screenAt(window->imageGlobalRect()), picture(size));
    }

    void letsOtherWindowsCoverIt()
    {
        const ForeignWindow other("other", {350, 250, 500, 150});
        const auto window = shown({300, 200});
        // Lies within both windows: the picture covers (300, 200) to (700, 500), the other window
        // (350, 250) to (850, 400).
        const QRect common(400, 300, 60, 40);
        const QImage part = picture({400, 300}).copy(common.translated(-300, -200));
        QTRY_COMPARE(screenAt(common), part);
        window->setTopmost(false);
        QVERIFY(QTest::qWaitForWindowExposed(window.get()));
        // At x = 800 the click hits the other window to the right of the picture, so it brings
        // that window forward without touching the pinned one.
        xdotool({"mousemove", "800", "300", "click", "1"});
        QTRY_VERIFY(screenAt(common) != part);
        QCOMPARE(window->imageGlobalRect().topLeft(), QPoint(300, 200));
        xdotool({"set_desktop", "1"}); // where only the image goes along
        QTRY_COMPARE(screenAt(common), part);
        xdotool({"set_desktop", "0"});
        window->setTopmost(true);
        QTRY_COMPARE(screenAt(common), part);
    }

    void coversAnImageThatNeedNotStayOnTop()
    {
        const auto upper = shown({300, 200});
        const auto lower = shown({600, 400});
        lower->setTopmost(false);
        QVERIFY(QTest::qWaitForWindowExposed(lower.get()));
        upper->raise();
        // The two overlap in the 100 x 100 pixels from (600, 400) on. There the upper one shows
        // its picture from (300, 200) on and the lower one from (0, 0) on, so the comparison tells
        // which of them is in front.
        const QRect common = upper->imageGlobalRect() & lower->imageGlobalRect();
        QTRY_COMPARE(screenAt(common), picture({400, 300}).copy(common.translated(-300, -200)));
    }

    void showsTheToolbarOfAnImageThatNeedNotStayOnTop()
    {
        const auto window = shown({300, 200});
        QWidget *toolBar = window->paintBar()->toolBarWindow();
        window->setTopmost(false);
        window->togglePaintBar();
        QTRY_VERIFY(toolBar->isVisible());
        QVERIFY(QTest::qWaitForWindowExposed(toolBar));
        QVERIFY(OpenWindows::instance()->areas().isEmpty()); // else the toolbar would make room for itself
        // The toolbar has to survive the change back as well, while it is open.
        window->setTopmost(true);
        QTRY_VERIFY(toolBar->isVisible());
    }

    void roundsItsCorners()
    {
        const auto window = shown({300, 200});
        window->setCornerRadius(20);
        const QImage image = window->grabRegion({}).toImage();
        // The pixel (1, 1) is about 27 pixels away from the center of the rounding at (20, 20), so
        // it lies outside the radius. The pixel (8, 8) is about 17 away and has to keep its colour
        // in full.
        QCOMPARE(image.pixelColor(1, 1).alpha(), 0);
        QCOMPARE(image.pixelColor(398, 298).alpha(), 0);
        QCOMPARE(image.pixelColor(8, 8), picture({400, 300}).pixelColor(8, 8));
    }

    void paintsPartsThatFitTogether_data()
    {
        QTest::addColumn<double>("zoom");
        QTest::addColumn<bool>("smooth");
        QTest::addColumn<int>("rotation");
        QTest::addColumn<bool>("mirrored");
        QTest::addColumn<uint>("opaqueBits"); // of each pixel
        QTest::newRow("as it is") << 1.0 << true << 0 << false << 0xff000000;
        QTest::newRow("smaller") << 0.37 << true << 90 << false << 0xff000000;
        QTest::newRow("larger") << 1.2 << true << 180 << true << 0xff000000;
        QTest::newRow("much larger") << 7.3 << true << 0 << false << 0xff000000;
        QTest::newRow("much larger, turned") << 7.3 << true << 270 << true << 0xff000000;
        QTest::newRow("translucent") << 2.0 << true << 90 << false << 0u;
        QTest::newRow("sharp") << 1.2 << false << 90 << false << 0xff000000;
    }
    // Paints the window once as a whole and then again in strips, and expects the same pixels. If
    // scaling or turning of a strip began at a slightly different place of the picture than for
    // the whole, a seam would show, and noise makes it visible everywhere.
    void paintsPartsThatFitTogether()
    {
        QFETCH(const double, zoom);
        QFETCH(const uint, opaqueBits);
        // Chosen so that the zoomed picture has about 600 x 500 pixels in each row of the table:
        // 82 x 68 pixels at 7.3, 1622 x 1351 at 0.37.
        QImage noise((QSizeF(600, 500) / zoom).toSize(), QImage::Format_ARGB32);
        // The fixed seed gives the same noise in each run, so a failure can be repeated.
        QRandomGenerator random(1);
        for (int y = 0; y < noise.height(); ++y) {
            for (int x = 0; x < noise.width(); ++x)
                noise.setPixel(x, y, random.generate() | opaqueBits);
        }
        const auto window = shown({100, 50}, noise);
        QFETCH(const bool, smooth);
        window->enableSmoothScaling(smooth);
        window->setZoom(zoom);
        // The radius grows with the zoom, so it is divided here to stay near 30 pixels on the
        // screen: at 7.3 it is 4, which makes 29.
        window->setCornerRadius(int(30 / zoom));
        QFETCH(const int, rotation);
        window->rotateImage(rotation);
        QFETCH(const bool, mirrored);
        window->setMirroring(mirrored, false);
        QCoreApplication::processEvents();

        // repaint() paints at once, unlike update(), so the screen can be read right after it.
        // Events still waiting were handled before, lest they paint between the two pictures.
        window->viewport()->repaint();
        const QRect seen = window->imageGlobalRect().adjusted(1, 1, -1, -1); // its half pixels may differ by a shade
        const QImage whole = screenAt(seen);
        constexpr int rows = 70;
        // The last strip may reach beyond the lower edge; Qt clips it.
        for (int y = 0; y < window->height(); y += rows)
            window->viewport()->repaint(0, y, window->width(), rows);
        QCOMPARE(screenAt(seen), whole);
    }

    void snapsWithShift()
    {
        const auto window = shown({8, 200});
        // Goes in two steps with pauses, so the window gets separate move events: drag(100, 105)
        // stops at 102 and then at 105. The distance between both values is how far the window
        // should move without snapping.
        const auto drag = [](int fromX, int toX) {
            xdotool({"mousemove", QString::number(fromX), "300", "mousedown", "1", "mousemove",
                     QString::number(toX - 3), "300", "sleep", "0.05", "mousemove", QString::number(toX), "300",
                     "sleep", "0.05", "mouseup", "1", "sleep", "0.05"});
        };
        drag(100, 105);
        // 8 + 5 = 13: without Shift it stays there, close to the edge as it is.
        QTRY_COMPARE(window->imageGlobalRect().left(), 13);
        xdotool({"keydown", "shift"});
        drag(200, 202); // elsewhere: no double click
        // A failing check returns from the function at once. Without this guard Shift would then
        // stay pressed for the tests that follow. With Shift held, the two pixels to the right
        // lead to the edge at 0 instead of 15.
        const auto release = qScopeGuard([] { xdotool({"keyup", "shift"}); });
        QTRY_COMPARE(window->imageGlobalRect().left(), 0);
    }

    // For the window manager the preferences and the like lie below pinned windows.
    void leavesOtherWindowsOpen()
    {
        const auto pin = shown({300, 200});
        const QRegion shape = pin->mask();
        // Cuts the expected part out of the picture at its original size, so this holds only while
        // the zoom is 1.
        const auto isPinSeenAt = [&pin](const QRect &area) {
            return screenAt(area) == picture({400, 300}).copy(area.translated(-pin->imageGlobalRect().topLeft()));
        };
        const auto isPinWhole = [&] { return isPinSeenAt(pin->imageGlobalRect()); };
        Panel inside(Qt::magenta, {350, 260, 100, 80});
        // Sticks out on the right: the picture ends at x = 700 and this one at 850. The other one
        // lies inside it completely.
        Panel across(Qt::cyan, {600, 300, 250, 100});
        inside.show();
        QTRY_VERIFY(inside.isSeen());
        across.show();
        QTRY_VERIFY(across.isSeen() && inside.isSeen());
        // The place must be free for the mouse as well, not just for the eye.
        xdotool({"mousemove", "400", "300", "click", "1"});
        QTRY_COMPARE(inside.clicks, 1);

        pin->moveImageTo({320, 230});
        pin->raiseAndActivate();
        QTRY_VERIFY(inside.isSeen() && across.isSeen());
        pin->setZoom(1.5);
        QTRY_VERIFY(inside.isSeen() && across.isSeen());
        pin->setZoom(1);
        // Now the other window moves and the pinned one stands still; the free place has to follow
        // here too.
        inside.setGeometry(400, 350, 150, 100);
        QTRY_VERIFY(inside.isSeen());

        across.close();
        inside.showMinimized();
        QTRY_VERIFY(isPinWhole());
        inside.showNormal();
        QTRY_VERIFY(inside.isSeen());
        moveWindowToDesktop(&inside, 1);
        QTRY_VERIFY(isPinWhole());
        bringToCurrentDesktop(&inside);
        QTRY_VERIFY(inside.isSeen());

        const unsigned long rolledUp = XInternAtom(x11Display(), "_NET_WM_STATE_SHADED", False);
        changeNetWmState(inside.winId(), true, rolledUp);
        // When rolled up, a window keeps little more than its title bar. The area tested starts 60
        // pixels below its top, where its content was, and the picture has to be back there
        // although the window isn't closed or minimized.
        QTRY_VERIFY(isPinSeenAt({inside.pos() + QPoint(20, 60), QSize(60, 40)}));
        changeNetWmState(inside.winId(), false, rolledUp);
        QTRY_VERIFY(inside.isSeen());

        // All that some window managers do with a window behind a tab
        const Atom hidden = XInternAtom(x11Display(), "_NET_WM_STATE_HIDDEN", False);
        // Writes the property on the window itself instead of asking the window manager, and
        // appends, so the other states remain. For format 32 Xlib expects an array of long, which
        // is what an Atom is.
        XChangeProperty(x11Display(), inside.winId(), XInternAtom(x11Display(), "_NET_WM_STATE", False), XA_ATOM, 32,
                        PropModeAppend, reinterpret_cast<const unsigned char *>(&hidden), 1);
        QTRY_VERIFY(isPinWhole());
        setStaysOnTop(&inside, false); // the window manager writes all states anew
        QTRY_VERIFY(inside.isSeen());

        // The extreme case: the other window is larger than the pinned one on all sides, so no
        // part of the pinned one remains uncovered.
        inside.setGeometry(pin->geometry().adjusted(-20, -20, 20, 20));
        QTRY_VERIFY(inside.isSeen());
        inside.close();
        QTRY_VERIFY(isPinWhole());
        QCOMPARE(pin->mask(), shape);
    }

    void standsOutWithoutCompositor()
    {
        if (isCompositingActive())
            QSKIP("the screen shines through");
        // A cyan background makes it possible to tell the places where the window is cut away from
        // those where it paints a backdrop of its own.
        QWidget below(nullptr, Qt::ToolTip);
        below.setPalette(QColor(Qt::cyan));
        below.setGeometry(250, 150, 500, 400);
        below.show();
        QImage drawing(100, 80, QImage::Format_ARGB32);
        drawing.fill(Qt::transparent);
        // The painter is a temporary and ends with this statement, so the image isn't being
        // painted on any more when it is handed over.
        QPainter(&drawing).fillRect(40, 30, 20, 20, Qt::black);
        const auto window = shown({300, 200}, drawing);
        window->setCornerRadius(10);
        // Takes fractions of the picture's size, so the same spot can be looked at with another
        // zoom: (0.2, 0.5) is the transparent pixel (20, 40), and (0.5, 0.5) lies in the black
        // square.
        const auto seen = [&window](double x, double y) {
            const QRect image = window->imageGlobalRect();
            const QPoint place = image.topLeft() + QPoint(int(x * image.width()), int(y * image.height()));
            return QColor(screenAt({place, QSize(1, 1)}).pixel(0, 0));
        };
        QTRY_COMPARE(seen(0.2, 0.5), QColor(Qt::white));
        QCOMPARE(seen(0.5, 0.5), QColor(Qt::black));
        QTRY_COMPARE(seen(0, 0), QColor(Qt::cyan));
        window->setZoom(3);
        // The spot is now (6, 4) in a picture of 300 x 240. A radius still at 10 would leave it
        // inside; it is cut off because the radius has grown to 30 with the zoom.
        QTRY_COMPARE(seen(0.02, 0.02), QColor(Qt::cyan));
        window->processImage(Paster::ToggleInverted);
        QTRY_COMPARE(seen(0.5, 0.5), QColor(Qt::white));
        // The square has turned white, so the backdrop has to become dark for it to stand out. It
        // exists on the screen alone: the rendered image is still transparent there.
        QVERIFY(seen(0.2, 0.5).lightness() < 50);
        QCOMPARE(window->renderImage().pixelColor(20, 40).alpha(), 0);
    }

    void isTranslucentAsSoonAsItCanBe()
    {
        if (isCompositingActive())
            QSKIP("there is a compositor already");
        const auto window = shown({300, 200});
        const QRect image = window->imageGlobalRect();
        const CompositorWatch watch(nullptr);
        // This connection is what lets the window change over while it is open; the checks of the
        // attribute below wait for its effect.
        connect(&watch, &CompositorWatch::changed, window.get(), &Paster::adaptToCompositor);
        QWidget below(nullptr, Qt::ToolTip);
        below.setPalette(Qt::white);
        below.setGeometry(image.adjusted(-50, -50, 50, 50));
        below.show();
        window->raise();
        // Two pixels left of the picture and 100 below its upper edge, where the shadow would be.
        // Without a compositor the white window below must show there unchanged.
        const auto besideImage = [&] { return screenAt({image.topLeft() - QPoint(2, -100), QSize(1, 1)}).pixel(0, 0); };
        QTRY_COMPARE(screenAt(image), picture({400, 300}));
        QTRY_COMPARE(besideImage(), 0xffffffff);

        QProcess compositor;
        // The empty configuration keeps settings of the machine out of the test.
        compositor.start("picom", {"--config", "/dev/null", "--backend", "xrender"});
        QTRY_VERIFY(window->testAttribute(Qt::WA_TranslucentBackground));
        window->raise();
        const auto isInShadow = [&] {
            const int gray = qGray(besideImage());
            return gray > 50 && gray < 250;
        };
        QTRY_VERIFY(isInShadow()); // the compositor blackens the screen before it shows the windows
        QTRY_COMPARE(screenAt(image), picture({400, 300}));

        compositor.terminate();
        QVERIFY(compositor.waitForFinished());
        QTRY_VERIFY(!window->testAttribute(Qt::WA_TranslucentBackground));
        window->raise();
        QTRY_COMPARE(screenAt(image), picture({400, 300}));
        QTRY_COMPARE(besideImage(), 0xffffffff);
    }

    void asksForTheZoom()
    {
        ZoomInputDialog dialog(nullptr, {400, 200}, {20, 20}, 1.0, 10.0);
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        auto *zoom = dialog.findChild<QDoubleSpinBox *>("dsb_zoom");
        auto *width = dialog.findChild<QSpinBox *>("sb_width");
        auto *height = dialog.findChild<QSpinBox *>("sb_height");
        QCOMPARE(zoom->value(), 100.0);
        // Ten times the width of 400, from the largest zoom passed in.
        QCOMPARE(width->maximum(), 4000);

        width->setFocus();
        // Typing has to replace the former number, not add digits to it. 300 of 400 pixels make 75
        // percent, and the height follows with 150 of 200. The field shows percent, while zoom()
        // returns the factor.
        width->selectAll();
        QTest::keyClicks(width, "300");
        QCOMPARE(zoom->value(), 75.0);
        QCOMPARE(height->value(), 150);
        QCOMPARE(dialog.zoom(), 0.75);

        height->setFocus();
        dialog.accept();
        ZoomInputDialog next(nullptr, {400, 200}, {20, 20}, 1.0, 10.0);
        next.show();
        QVERIFY(QTest::qWaitForWindowActive(&next));
        QCOMPARE(next.focusWidget()->objectName(), QString("sb_height")); // looked at, not changed
    }

private:
    // The point is where the picture begins, not the window, which has a margin around it. It is
    // moved before it is shown, so it appears in its place at once. Tests compare the screen with
    // a new picture() of the same size, so that function has to return the same pixels for it each
    // time.
    std::unique_ptr<Paster> shown(const QPoint &topLeft, const QImage &image = picture({400, 300})) const
    {
        auto window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_dir.path());
        window->setupView();
        window->setSourceImage(image, {});
        window->moveImageTo(topLeft);
        window->show();
        // QVERIFY returns without a value and can't be used in a function that has one. If the
        // window doesn't appear, the checks of the caller fail.
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(window.get());
        return window;
    }

    QTemporaryDir m_dir;
};

QTEST_MAIN(TestPinView)
#include "tst_pinview.moc"
