/*
 * Tests the items drawn over a capture one at a time, in a view of the size of the screen and
 * without a snipper. Each test puts an item into the scene of a fresh view, gives it an area, a
 * position or a text, and checks its geometry or the pixels it leaves on the white background. The
 * settings are shared by all tests, so a test that changes one has to put it back. Expected places
 * are derived from the primary screen, whatever its size.
 */
#include "annotate/paintscene.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/axisitems.h"
#include "snipper/cornertipitem.h"
#include "snipper/keycaps.h"
#include "snipper/textitems.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QPainter>
#include <QScreen>
#include <QTemporaryDir>
#include <QTest>

class TestOverlayItems : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void init() { m_view = std::make_unique<TestPaintView>(QGuiApplication::primaryScreen()->size(), true); }
    void cleanup() { m_view.reset(); }

    void placesMarkersOutsideTheArea_data();
    void placesMarkersOutsideTheArea();
    void invertsBelowAnAxisLine();
    void keepsHandlesOutOfPictures();

    void joinsKeysThatArePressedTogether();
    void namesTheKeysOfTheUser();
    void linesUpTheKeys();
    void makesRoomForTheArea();
    void vanishesUnderThePointer();

    void stacksTips();
    void flipsTipsAtTheScreenEdge();
    void cutsLongTips();

private:
    // The scene owns the item from here on, so no test deletes it. It is returned with its own
    // type for further calls.
    template <typename Item> Item *add(Item *item)
    {
        m_view->paintScene()->addItem(item);
        return item;
    }
    // Shows the view as on the screen, handles included, unlike render(), which makes the picture
    // for an output.
    QImage picture() { return m_view->grab().toImage(); }

    const QRect m_area{300, 200, 200, 100};
    QTemporaryDir m_folder;
    std::unique_ptr<TestPaintView> m_view;
};

void TestOverlayItems::placesMarkersOutsideTheArea_data()
{
    QTest::addColumn<int>("anchor");
    QTest::addColumn<QRect>("area");
    QTest::addColumn<QPointF>("pos");

    const QRect area(10, 20, 101, 51);
    // The area covers x 10 to 110 and y 20 to 70, as QRect::right() and bottom() are the last
    // pixels inside. One pixel further out gives 9,19 and 111,71.
    QTest::newRow("top left") << 0 << area << QPointF(9, 19);
    QTest::newRow("bottom right") << 2 << area << QPointF(111, 71);
    // The middle lies at 10 + 100 / 2 = 60.
    QTest::newRow("top") << 4 << area << QPointF(60, 19);
    QTest::newRow("right") << 5 << area << QPointF(111, 45);
    // Here x runs from -3 to 0. The middle of -1.5 becomes -1, so it is rounded towards zero.
    QTest::newRow("on a screen to the left") << 4 << QRect(QPoint(-3, 0), QPoint(0, 9)) << QPointF(-1, -1);
}

void TestOverlayItems::placesMarkersOutsideTheArea()
{
    QFETCH(int, anchor);
    QFETCH(QRect, area);
    QFETCH(QPointF, pos);
    MarkerItem marker{AnchorPos(anchor)};
    marker.updatePos(area, 1.0);
    QCOMPARE(marker.pos(), pos);
}

void TestOverlayItems::invertsBelowAnAxisLine()
{
    auto *line = add(new AxisLineItem(true));
    // Without a line there is nothing to repaint.
    QVERIFY(line->boundingRect().isEmpty());
    line->width = 1;
    line->setLine(QPointF(0, 50), QPointF(300, 50));
    // For a width of 1 the rectangle begins half a pixel before the line and reaches down to 51.5,
    // so row 52 must stay white.
    QCOMPARE(line->boundingRect(), QRectF(-0.5, 49.5, 301, 2));
    const QImage image = picture();
    QCOMPARE(image.pixelColor(100, 50), QColor(Qt::black));
    QCOMPARE(image.pixelColor(100, 52), QColor(Qt::white));

    // Mid-grey is its own inverse.
    QImage grey(m_view->size(), QImage::Format_RGB32);
    grey.fill(QColor(128, 128, 128));
    // Inverting 128 gives 127, which nobody could see, so the line has to be black on such a
    // background.
    m_view->paintScene()->setBackgroundImage(grey, false);
    QCOMPARE(picture().pixelColor(100, 50), QColor(Qt::black));
}

void TestOverlayItems::keepsHandlesOutOfPictures()
{
    constexpr int everything = PaintScene::ShowAnnotations | PaintScene::ShowDecorations | PaintScene::ShowMask;
    auto *marker = add(new MarkerItem(AnchorPos::Left));
    marker->setColor(Qt::blue);
    // An invalid colour is ignored, and the blue set before it stays.
    marker->setColor(QColor()); // is no colour
    marker->setRadius(6);
    marker->updatePos(m_area, 0);
    const QPoint center = marker->pos().toPoint();
    QCOMPARE(picture().pixelColor(center), QColor(Qt::blue));
    // Even with all the flags set, the handle is left out of a rendered picture; the background
    // shows in its place.
    QCOMPARE(m_view->render(everything).pixelColor(center), QColor(Qt::white));
    // Only for the magnifier is it rendered, and then as a decoration: annotations alone still
    // leave it out.
    marker->setInMagnifier(true);
    QCOMPARE(m_view->render(everything).pixelColor(center), QColor(Qt::blue));
    QCOMPARE(m_view->render(PaintScene::ShowAnnotations).pixelColor(center), QColor(Qt::white));
    // The handle can't be hit by the mouse, so it never hides an annotation from the pointer.
    QCOMPARE(m_view->itemAt(center), nullptr);
}

// Key caps and the panel that shows them

void TestOverlayItems::joinsKeysThatArePressedTogether()
{
    KeyCapLayout row = buildKeyCapLayout(CornerTipItem::SelectScreen);
    // The rectangles of the keys are valid only after measuring.
    row.measure(interfaceFont(1.0), 1.0);
    const QRectF ctrl = row.keys.at(0).rect;
    const QRectF letter = row.keys.at(2).rect;
    QCOMPARE(letter.left() - ctrl.right(), 4.5);
    QCOMPARE(letter.width(), letter.height());
    QVERIFY(ctrl.width() > letter.width());

    // The size is fractional, and the extra pixel keeps the last edge from being cut off.
    QImage image(row.size().toSize() + QSize(1, 1), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    row.draw(&painter);
    painter.end();
    // Looks two pixels into the gap of 4.5 between the caps: something that joins them must be
    // painted there.
    QVERIFY(image.pixelColor(QPointF(ctrl.right() + 2, ctrl.center().y()).toPoint()).alpha() > 100);
}

void TestOverlayItems::namesTheKeysOfTheUser()
{
    // Builds the layout anew on each call, so it follows the current setting.
    const auto label = [](int type) { return buildKeyCapLayout(type).keys.first().label; };
    QCOMPARE(label(CornerTipItem::MovePointer), QString("W"));
    QCOMPARE(label(CornerTipItem::MoveArea), QStringLiteral("↑"));

    auto *panel = add(new CornerTipItem(interfaceFont(1.0)));
    panel->setTipTypes(CornerTipItem::MoveArea);
    panel->setArea(m_area);
    const QImage before = picture();
    Settings::instance()->setValue(keys::hotkey2ExchangeWasdAndArrowKeys, true);
    QCOMPARE(label(CornerTipItem::MoveArea), QString("W"));
    // The panel doesn't take up the new keys until it is laid out again.
    panel->layout();
    QVERIFY(picture() != before); // the pictures of the old keys aren't used again
    Settings::instance()->setValue(keys::hotkey2ExchangeWasdAndArrowKeys, false);
}

void TestOverlayItems::linesUpTheKeys()
{
    auto *panel = add(new CornerTipItem(interfaceFont(1.0)));
    panel->setArea(m_area);
    QVERIFY(!panel->isVisible() || panel->boundingRect().isEmpty());
    panel->setTipTypes(CornerTipItem::Refresh);
    const QRectF one = panel->sceneBoundingRect();
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    // The panel keeps 12 pixels from the left and lower edges. On a screen with 1080 rows bottom()
    // is 1079, so it ends at 1067.
    QCOMPARE(one.left(), 12.0);
    QCOMPARE(one.bottom(), screen.bottom() - 12.0);

    panel->setTipTypes(CornerTipItem::Refresh | CornerTipItem::EarlierAreas);
    KeyCapLayout wide = buildKeyCapLayout(CornerTipItem::EarlierAreas);
    KeyCapLayout narrow = buildKeyCapLayout(CornerTipItem::Refresh);
    wide.measure(interfaceFont(1.0), 1.0);
    narrow.measure(interfaceFont(1.0), 1.0);
    const double textWidth = qMax(wide.descriptionWidth, narrow.descriptionWidth);
    // The columns are shared by all rows: the widest keys and the widest description set the
    // width, even if they belong to different rows. The tolerance allows for rounding.
    QVERIFY(qAbs(panel->boundingRect().width() - (24 + wide.keysWidth + 14 + textWidth)) <= 1);
    panel->setTipTypes(0);
    QVERIFY(!panel->isVisible());
}

void TestOverlayItems::makesRoomForTheArea()
{
    auto *panel = add(new CornerTipItem(interfaceFont(1.0)));
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    panel->setTipTypes(CornerTipItem::Refresh);
    panel->setArea(screen);
    QVERIFY(panel->isVisible());
    // An area over the whole screen doesn't matter until it has to be avoided; then no place is
    // left, and the panel hides.
    panel->setAvoidArea(true);
    panel->layout();
    QVERIFY(!panel->isVisible());
    // A smaller area brings it back without a call of layout().
    panel->setArea(m_area);
    QVERIFY(panel->isVisible());

    // The label covers the rows from bottom - 50 to bottom - 27, and the area begins at bottom -
    // 25. The panel has to move above both.
    const QRect label(0, screen.bottom() - 50, 130, 24); // of an area at the lower edge
    panel->setControls(label);
    panel->setArea({0, screen.bottom() - 25, screen.width(), 26});
    QVERIFY(panel->isVisible());
    QVERIFY(panel->sceneBoundingRect().bottom() < label.top());
}

void TestOverlayItems::vanishesUnderThePointer()
{
    auto *panel = add(new CornerTipItem(interfaceFont(1.0)));
    panel->setTipTypes(CornerTipItem::Refresh);
    panel->setArea(m_area);
    const QPoint center = panel->sceneBoundingRect().center().toPoint();
    // Takes a pixel close to the upper edge of the panel, where its background is enough to tell
    // it from the white view.
    const auto isPainted = [&] { return picture().pixelColor(center.x(), int(panel->y()) + 4) != QColor(Qt::white); };
    QVERIFY(isPainted());
    panel->updateHover(center);
    QVERIFY(!isPainted());
    // A null point counts as a pointer that is elsewhere.
    panel->updateHover(QPointF());
    QVERIFY(isPainted());
}

// Tips beside the pointer

void TestOverlayItems::stacksTips()
{
    auto *tips = add(new TooltipItem(interfaceFont(1.0)));
    tips->setArea(m_area);
    tips->updatePos(QPointF(100, 100));
    tips->setText(QStringList{"first"});
    // The tip begins 14 pixels to the right of the pointer and 14 below it.
    QCOMPARE(tips->pos(), QPointF(114, 114));
    const double one = tips->boundingRect().height();
    tips->setText(QStringList{"first", "second"});
    // Two tips of one line each are stacked with a gap of 2.
    QCOMPARE(tips->boundingRect().height(), 2 * one + 2);
    tips->setText(QStringList());
    QVERIFY(!tips->isVisible());
}

void TestOverlayItems::flipsTipsAtTheScreenEdge()
{
    auto *tips = add(new TooltipItem(interfaceFont(1.0)));
    tips->setArea(m_area);
    tips->setText(QStringList{"a tip"});
    const double width = tips->boundingRect().width();
    const int right = QGuiApplication::primaryScreen()->geometry().right();
    // With the offset of 14 the tip ends exactly at the last column, which still fits.
    tips->updatePos(QPointF(right - 14 - width, 100));
    QCOMPARE(tips->sceneBoundingRect().right(), double(right));
    // One pixel further it no longer fits and flips to the left, ending 14 pixels before the
    // pointer.
    tips->updatePos(QPointF(right - 13 - width, 100));
    QCOMPARE(tips->sceneBoundingRect().right(), right - 13 - width - 14);

    const int bottom = QGuiApplication::primaryScreen()->geometry().bottom();
    // Only 6 pixels remain below the offset, so the tip goes above the pointer.
    tips->updatePos(QPointF(100, bottom - 20));
    QCOMPARE(tips->sceneBoundingRect().bottom(), bottom - 20 - 14.0);
}

void TestOverlayItems::cutsLongTips()
{
    auto *tips = add(new TooltipItem(interfaceFont(1.0)));
    tips->setArea(m_area);
    // The last line break is removed, as it would begin a sixteenth line.
    tips->setText(QStringList{QString(QStringLiteral("line\n")).repeated(15).chopped(1)});
    const double fifteen = tips->boundingRect().height();
    tips->setText(QStringList{QString(QStringLiteral("line\n")).repeated(5000)});
    const double cut = tips->boundingRect().height();
    // 5000 lines are cut to somewhat more than the height of 15, but less than that of 18.
    QVERIFY(cut > fifteen && cut < fifteen * 1.2);
}

QTEST_MAIN(TestOverlayItems)
#include "tst_overlayitems.moc"
