/*
 * Tests the item that dims a view around a chosen area, with its border, guide lines, animation
 * and use as a rubber band. Each test gets a new white view of 400 by 300 with one mask in its
 * scene. Colors are read from a full rendering by grab or render. To find leftovers of partial
 * repaints, that rendering is compared with what the window really shows on the screen, so the
 * window must be exposed before a test begins.
 */
#include "annotate/paintscene.h"
#include "paintview/maskitem.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QPropertyAnimation>
#include <QScreen>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

class TestMaskItem : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void init();
    void cleanup() { m_view.reset(); }

    void dimsEverythingButTheArea();
    void leavesNothingBehindWhenTheAreaChanges_data();
    void leavesNothingBehindWhenTheAreaChanges();
    void drawsTheWholeBorderOfANewArea();
    void glidesToTheNextArea();
    void showsInTheMagnifierWhatIsWanted();
    void drawsARubberBand();

private:
    QImage screen() const;

    QTemporaryDir m_folder;
    std::unique_ptr<TestPaintView> m_view;
    MaskItem *m_mask = nullptr;
};

void TestMaskItem::init()
{
    m_view = std::make_unique<TestPaintView>(QSize(400, 300), true);
    // Keeps the window manager from moving or decorating the window. Flags are set before show,
    // because changing them hides a visible window.
    m_view->setWindowFlags(Qt::Window | Qt::BypassWindowManagerHint);
    m_view->setGeometry(10, 10, 400, 300);
    m_mask = new MaskItem(false);
    // The scene takes over the mask, so the test never deletes it; the pointer is valid until
    // cleanup.
    m_view->paintScene()->addItem(m_mask);
    m_mask->maskColor = QColor(0, 0, 0, 128);
    m_mask->borderColor = Qt::red;
    m_mask->setFullRect(QRect(0, 0, 400, 300));
    m_view->show();
    QVERIFY(QTest::qWaitForWindowExposed(m_view.get()));
}

// What has really arrived there, repainted piece by piece
QImage TestMaskItem::screen() const
{
    // Both images are brought to one format before they are compared, since QImage also finds
    // images different whose formats differ in alpha.
    return m_view->screen()->grabWindow(m_view->winId()).toImage().convertToFormat(QImage::Format_RGB32);
}

void TestMaskItem::dimsEverythingButTheArea()
{
    m_mask->setMaskRect(QRectF(100, 100, 80, 60), false);
    const QImage image = m_view->grab().toImage();
    // The area covers columns 100 to 179 and rows 100 to 159, and none of that may be dimmed. The
    // border lies outside it, here two pixels wide: column 181 is still red and 182 already
    // dimmed.
    QCOMPARE(image.pixelColor(100, 100), QColor(Qt::white));
    QCOMPARE(image.pixelColor(179, 159), QColor(Qt::white));
    QCOMPARE(image.pixelColor(99, 130), QColor(Qt::red));
    QCOMPARE(image.pixelColor(181, 161), QColor(Qt::red));
    // Black with alpha 128 over white gives 255 - 128 = 127; one step is allowed for rounding.
    QVERIFY(qAbs(image.pixelColor(182, 130).red() - 127) <= 1);

    // With a height of 60 the radius is cut to 30. The point (101, 101) is then outside the
    // rounded corner, but (130, 101) in the upper edge is still inside.
    m_mask->setCornerRadius(100); // at most half the shorter side
    const QImage rounded = m_view->grab().toImage();
    QVERIFY(rounded.pixelColor(101, 101) != QColor(Qt::white));
    QCOMPARE(rounded.pixelColor(130, 101), QColor(Qt::white));

    // Without an area nothing is dimmed, rather than everything.
    m_mask->setMaskRect(QRectF(), false);
    QCOMPARE(m_view->grab().toImage().pixelColor(5, 5), QColor(Qt::white));
}

void TestMaskItem::leavesNothingBehindWhenTheAreaChanges_data()
{
    QTest::addColumn<int>("borderWidth");
    QTest::addColumn<int>("radius");
    QTest::addColumn<int>("guideLines");

    QTest::newRow("square") << 2 << 0 << 0;
    QTest::newRow("thick") << 5 << 0 << 0;
    QTest::newRow("rounded") << 3 << 20 << 0;
    QTest::newRow("guide lines") << 2 << 0 << 15;
    QTest::newRow("thick guide lines, rounded") << 5 << 12 << 15;
}

void TestMaskItem::leavesNothingBehindWhenTheAreaChanges()
{
    QFETCH(int, borderWidth);
    QFETCH(int, radius);
    QFETCH(int, guideLines);
    m_mask->borderWidth = borderWidth;
    m_mask->setCornerRadius(radius);
    m_mask->setGuideLines(GuideLineTypes(guideLines));
    // A small change, growth around the old area, a jump to a place apart from it, and no area at
    // last. Each step must repaint both what the old area drew and what the new one draws.
    const QList<QRectF> areas{{100, 100, 80, 60}, {102, 101, 80, 61}, {40, 30, 201, 171}, {300, 200, 30, 30}, {}};
    for (const QRectF &area : areas) {
        m_mask->setMaskRect(area, false);
        // Repaints come through the event loop, so the screen may need some time to catch up.
        QTRY_COMPARE(screen(), m_view->grab().toImage().convertToFormat(QImage::Format_RGB32));
    }
    m_mask->setMaskRect(areas.first(), false);
    // Turns every guide line over, 0 to 15 or 15 to 0, and the next line changes the radius in
    // every row, such as 20 to 10. The area stays, so these setters must ask for the repaint
    // themselves.
    m_mask->setGuideLines(GuideLineTypes(15 ^ guideLines));
    m_mask->setCornerRadius(30 - radius);
    QTRY_COMPARE(screen(), m_view->grab().toImage().convertToFormat(QImage::Format_RGB32));
}

void TestMaskItem::drawsTheWholeBorderOfANewArea()
{
    m_mask->showBorders(false); // until a drag has begun
    m_mask->setMaskRect(QRectF(100, 100, 1, 1), false);
    // Waits until the state without borders is on the screen. Otherwise both changes could end in
    // one repaint and hide a missing one.
    QTRY_COMPARE(screen(), m_view->grab().toImage().convertToFormat(QImage::Format_RGB32));
    m_mask->showBorders(true);
    m_mask->setMaskRect(QRectF(100, 100, 80, 60), false);
    QTRY_COMPARE(screen(), m_view->grab().toImage().convertToFormat(QImage::Format_RGB32));
}

void TestMaskItem::glidesToTheNextArea()
{
    const QRectF first(100, 100, 80, 60);
    const QRectF second(10, 20, 300, 200);
    m_mask->setMaskRect(first, true); // nothing to start from
    QCOMPARE(m_mask->aniRect(), first);

    QSignalSpy steps(m_mask, &MaskItem::animationRectChanged);
    m_mask->setMaskRect(second, true);
    // maskRect is the goal at once, while aniRect is what is shown on the way there.
    QCOMPARE(m_mask->maskRect(), second);
    QCOMPARE(m_mask->aniRect(), first);
    QTRY_VERIFY(m_mask->aniRect() != first);
    m_mask->setMaskRect(first, true); // from wherever it is
    QTRY_COMPARE(m_mask->aniRect(), first);
    // Two jumps, there and back, would give two signals; more of them show that there were steps
    // between.
    QVERIFY(steps.count() > 2);
    QTRY_COMPARE(screen(), m_view->grab().toImage().convertToFormat(QImage::Format_RGB32));
}

void TestMaskItem::showsInTheMagnifierWhatIsWanted()
{
    constexpr int everything = PaintScene::ShowAnnotations | PaintScene::ShowDecorations | PaintScene::ShowMask;
    m_mask->setMaskRect(QRectF(100, 100, 80, 60), false);
    m_mask->maskInMagnifier = false;
    // Outside the area nothing is dimmed, yet the border is drawn: the two switches work
    // independently. The second half turns them around, and the border's place is then dimmed like
    // the rest.
    QImage image = m_view->render(everything);
    QCOMPARE(image.pixelColor(5, 5), QColor(Qt::white));
    QCOMPARE(image.pixelColor(99, 130), QColor(Qt::red));
    m_mask->borderInMagnifier = false;
    m_mask->maskInMagnifier = true;
    image = m_view->render(everything);
    QVERIFY(image.pixelColor(5, 5) != QColor(Qt::white));
    QCOMPARE(image.pixelColor(99, 130), image.pixelColor(5, 5));

    // Without ShowMask the mask stays out, even with maskInMagnifier still on.
    image = m_view->render(PaintScene::ShowAnnotations); // as for an output image
    QCOMPARE(image.pixelColor(5, 5), QColor(Qt::white));
}

void TestMaskItem::drawsARubberBand()
{
    m_view->setZoom(2.0);
    m_view->resize(800, 600);
    auto *band = new MaskItem(true);
    m_view->paintScene()->addItem(band);
    band->maskColor = Qt::blue;
    band->minimumArea = 100;
    band->setMaskRect(QRectF(50, 50, 4, 4), false);
    // The minimum counts in pixels of the view: at a zoom of 2 this is 64, below 100, while 20 by
    // 20 in the scene makes 1600.
    QVERIFY(!band->isAreaAboveMinimum()); // 8 by 8 pixels of the view
    band->setMaskRect(QRectF(50, 50, 20, 20), false);
    QVERIFY(band->isAreaAboveMinimum());
    const QColor inside = m_view->grab().toImage().pixelColor(120, 120);
    // Blue laid over white leaves the blue channel at 255 and lowers the red one, so the band must
    // be tinted inside, unlike the area of a mask.
    QVERIFY(inside.red() < 170 && inside.blue() == 255);
}

QTEST_MAIN(TestMaskItem)
#include "tst_maskitem.moc"
