/*
 * Checks the arithmetic of pinned pictures without opening a window. PinGeometry values are built
 * from a frame, zoom, rotation, mirroring and largest side, then asked for their transform, sizes
 * and zoom limits; free functions are given plain rectangles to drag, crop and snap. The tests
 * share no state, so their order doesn't matter. A function ending in _data fills a table which Qt
 * Test feeds row by row to its namesake, and the fetched names must match the columns.
 */
#include "paster/edgesegment.h"
#include "paster/pingeometry.h"

#include <QTest>

// At the scale 1.0: a margin of 12, a thumbnail's frame of 2 and a smallest side of 20.
class TestPinGeometry : public QObject
{
    Q_OBJECT

private slots:
    // Whichever way it is turned, the picture begins at the margin and its corners are where they belong.
    void showsThePictureWithinTheMargin_data()
    {
        QTest::addColumn<int>("rotation");
        QTest::addColumn<bool>("mirrored");
        QTest::addColumn<QPoint>("firstPixel"); // of the picture, in the window
        // At the zoom 1.5 the frame becomes 150 by 75, or 75 by 150 on its side. So the origin
        // lands at 12 + 150 = 162 when mirrored and at 12 + 75 = 87 when turned right: the
        // picture's outer edge, one past its last pixel.
        QTest::newRow("plain") << 0 << false << QPoint(12, 12);
        QTest::newRow("mirrored") << 0 << true << QPoint(162, 12);
        QTest::newRow("right") << 90 << false << QPoint(87, 12);
        QTest::newRow("over") << 180 << false << QPoint(162, 87);
        QTest::newRow("left") << 270 << false << QPoint(12, 162);
        QTest::newRow("left, mirrored") << 270 << true << QPoint(12, 12);
    }
    void showsThePictureWithinTheMargin()
    {
        QFETCH(const int, rotation);
        QFETCH(const bool, mirrored);
        QFETCH(const QPoint, firstPixel);
        const PinGeometry pin{.frame = {100, 50}, .zoom = 1.5, .rotation = rotation, .mirroredX = mirrored};
        const QTransform view = pin.viewTransform();
        QCOMPARE(view.map(QPoint(0, 0)), firstPixel);
        // The scaled size has to come with its sides swapped after a quarter turn, or the mapped
        // rectangle would not match it.
        QCOMPARE(view.mapRect(QRect(0, 0, 100, 50)), QRect(QPoint(12, 12), pin.scaledSizeRounded()));
        QCOMPARE(pin.windowSize(), pin.scaledSizeRounded() + QSize(24, 24));
        // The way back: fitting the picture into its own scaled size has to give the zoom it came
        // from, turned or not.
        QCOMPARE(pin.fitZoom(pin.scaledSizeRounded()), 1.5);
    }

    void stopsAtTheSmallestSize_data()
    {
        QTest::addColumn<AnchorPos>("handle");
        QTest::addColumn<QPoint>("offset");
        QTest::addColumn<QRect>("dragged");
        // The corner opposite the handle stays put. Here that is the bottom left one, so moving by
        // (10, 20) makes the width 200 + 10 and the height 100 - 20.
        QTest::newRow("corner") << AnchorPos::TopRight << QPoint(10, 20) << QRect(100, 120, 210, 80);
        // The rectangle doesn't flip over. It stops at 40 by 20 against the fixed right and bottom
        // edges: 300 - 40 = 260 and 200 - 20 = 180.
        QTest::newRow("corner, beyond the other") << AnchorPos::TopLeft << QPoint(999, 999) << QRect(260, 180, 40, 20);
        // An edge follows one axis, so the 20 downwards is ignored.
        QTest::newRow("right edge") << AnchorPos::Right << QPoint(-10, 20) << QRect(100, 100, 190, 100);
        QTest::newRow("bottom edge, beyond the top")
            << AnchorPos::Bottom << QPoint(0, -999) << QRect(100, 100, 200, 20);
        QTest::newRow("none") << AnchorPos::Inside << QPoint(10, 10) << QRect(100, 100, 200, 100);
    }
    void stopsAtTheSmallestSize()
    {
        QFETCH(const AnchorPos, handle);
        QFETCH(const QPoint, offset);
        QTEST(draggedByHandle(QRect(100, 100, 200, 100), handle, offset, {40, 20}), "dragged");
    }

    void limitsTheZoom_data()
    {
        QTest::addColumn<QSize>("frame");
        QTest::addColumn<int>("largestSide");
        QTest::addColumn<double>("minimum");
        QTest::addColumn<double>("maximum");
        QTest::addColumn<QSize>("smallestWindow");
        // The minimum brings the shorter side to 20: 20 / 50 = 0.4. The picture is then 40 by 20,
        // and the margins add 24 each way.
        QTest::newRow("usual") << QSize(100, 50) << 12000 << 0.4 << 10.0 << QSize(64, 44);
        QTest::newRow("limited by the setting") << QSize(1000, 500) << 4000 << 0.04 << 4.0 << QSize(64, 44);
        // A width of 10 would need the zoom 2 to reach 20, but 1000 / 1000 allows no more than 1,
        // so the minimum gives way.
        QTest::newRow("narrow") << QSize(10, 1000) << 1000 << 1.0 << 1.0 << QSize(34, 1024);
        // 20 / 206 is about 0.097, yet the minimum is the full tenth. The height of 20.6 is
        // rounded to 21, hence 21 + 24 = 45.
        QTest::newRow("nearly a tenth") << QSize(400, 206) << 12000 << 0.1 << 10.0 << QSize(64, 45);
        QTest::newRow("larger than allowed") << QSize(8000, 4000) << 4000 << 0.005 << 0.5 << QSize(64, 44);
    }
    void limitsTheZoom()
    {
        QFETCH(const QSize, frame);
        QFETCH(const int, largestSide);
        const PinGeometry pin{.frame = frame, .largestSide = largestSide};
        QTEST(pin.minZoom(), "minimum");
        QTEST(pin.maxZoom(), "maximum");
        QTEST(pin.minWindowSize(), "smallestWindow");
        QCOMPARE(pin.clampZoom(99), pin.maxZoom());
    }

    void stepsTheZoomInTenths_data()
    {
        QTest::addColumn<QSize>("frame");
        QTest::addColumn<double>("zoom");
        QTest::addColumn<double>("delta");
        QTest::addColumn<double>("result");
        const QSize large(400, 300);
        QTest::newRow("in") << large << 1.0 << 0.1 << 1.1;
        QTest::newRow("out") << large << 1.0 << -0.1 << 0.9;
        // Between two tenths, a step goes to the neighbouring tenth instead of adding its full
        // amount, which would give 1.33.
        QTest::newRow("in, to the next tenth") << large << 1.23 << 0.1 << 1.3;
        QTest::newRow("out, to the next tenth") << large << 1.23 << -0.1 << 1.2;
        QTest::newRow("several") << large << 1.0 << 0.3 << 1.3;
        QTest::newRow("to the smallest") << QSize(100, 50) << 0.45 << -0.1 << 0.4;
        QTest::newRow("at the smallest") << QSize(100, 50) << 0.4 << -0.1 << 0.4;
        QTest::newRow("at the largest") << QSize(1000, 500) << 4.0 << 0.1 << 4.0;
    }
    void stepsTheZoomInTenths()
    {
        QFETCH(const QSize, frame);
        QFETCH(const double, zoom);
        QFETCH(const double, delta);
        QFETCH(const double, result);
        const PinGeometry pin{.frame = frame, .zoom = zoom, .largestSide = 4000};
        QCOMPARE(pin.steppedZoom(delta), result);
    }

    void snapsTheZoomToWholePixels()
    {
        const PinGeometry pin{.frame = {400, 300}, .largestSide = 12000};
        // 400 * 1.2345 = 493.8, so the width becomes 494 whole pixels and the zoom is derived from
        // that.
        QCOMPARE(pin.clampZoom(1.2345), 494 / 400.0);
    }

    void cutsThumbnails_data()
    {
        QTest::addColumn<QPoint>("center");
        QTest::addColumn<QSize>("size");
        QTest::addColumn<QRect>("crop");
        // The centre follows QRect::center(), which rounds down for even sizes: (351 + 450) / 2 =
        // 400.
        QTest::newRow("in the middle") << QPoint(400, 300) << QSize(100, 60) << QRect(351, 271, 100, 60);
        QTest::newRow("at the corner") << QPoint(20, 20) << QSize(100, 100) << QRect(12, 12, 100, 100);
        // The crop is pushed back inside the picture, which ends 12 before the window's edge: 788
        // - 100 = 688 and 588 - 100 = 488.
        QTest::newRow("at the other corner") << QPoint(799, 599) << QSize(100, 100) << QRect(688, 488, 100, 100);
        // The width is cut to 800 - 2 * 14 = 772, so that the thumbnail's window is no wider than
        // the original one.
        QTest::newRow("larger than the picture") << QPoint(400, 300) << QSize(2000, 100) << QRect(15, 251, 772, 100);
    }
    void cutsThumbnails()
    {
        QFETCH(const QPoint, center);
        QFETCH(const QSize, size);
        QFETCH(const QRect, crop);
        const QSize window(800, 600);
        QCOMPARE(thumbnailCrop(window, center, size), crop);
        // 14 is the margin of 12 plus the thumbnail's frame of 2.
        QCOMPARE(thumbnailWindowRect(crop, window), crop.adjusted(-14, -14, 14, 14));
    }

    void snapsToEdges_data()
    {
        QTest::addColumn<QList<QRect>>("windows"); // topmost first
        QTest::addColumn<QPoint>("from");
        QTest::addColumn<QPoint>("to");
        const QList<QRect> one{QRect(400, 300, 200, 200)};
        const QList<QRect> covered{QRect(500, 250, 300, 100), QRect(400, 300, 200, 200)};
        QTest::newRow("nothing near") << one << QPoint(100, 700) << QPoint(100, 700);
        // Both axes snap independently: 612 is 12 away from the right edge at 600, and 305 is 5
        // away from the top at 300.
        QTest::newRow("beside the right edge, lined up") << one << QPoint(612, 305) << QPoint(600, 300);
        // The moved window is 50 wide, so its right edge at 395 is what snaps to 400.
        QTest::newRow("beside the left edge") << one << QPoint(345, 390) << QPoint(350, 390);
        QTest::newRow("inside, flush with the left edge") << one << QPoint(407, 390) << QPoint(400, 390);
        QTest::newRow("below") << one << QPoint(480, 510) << QPoint(480, 500);
        QTest::newRow("just within the threshold") << one << QPoint(619, 390) << QPoint(600, 390);
        // The threshold itself is excluded: a distance of 19 snaps, 20 doesn't.
        QTest::newRow("at the threshold") << one << QPoint(620, 390) << QPoint(620, 390);
        QTest::newRow("screen corner") << one << QPoint(-9, 7) << QPoint(0, 0);
        QTest::newRow("screen edge from outside") << one << QPoint(1005, 600) << QPoint(1000, 600);
        QTest::newRow("visible part of an edge") << covered << QPoint(610, 420) << QPoint(600, 420);
        // The edge at x = 600 is hidden here by the window on top, so x stays. The y goes to 250,
        // the upper edge of that covering window.
        QTest::newRow("covered part of an edge") << covered << QPoint(610, 265) << QPoint(610, 250);
    }
    void snapsToEdges()
    {
        QFETCH(const QList<QRect>, windows);
        QFETCH(const QPoint, from);
        QFETCH(const QPoint, to);
        const QList<QRect> screens{QRect(0, 0, 1000, 800), QRect(1000, 0, 1000, 800)};
        QCOMPARE(snapPosition(QRect(from, QSize(50, 40)), windows, screens, 20), to);
    }
};

QTEST_GUILESS_MAIN(TestPinGeometry)
#include "tst_pingeometry.moc"
