/*
 * Draws a lens over a picture and checks where it and its source lie, what it shows and how it is
 * recorded. init() drags out a source of 50 x 30 at (100, 100), over which the lens appears, and
 * keeps that item in lens; tests that clear the scene don't use it afterwards. Most checks on the
 * contents first drag the lens away from its source, so that both can be looked at apart, and then
 * read pixels of the rendered picture.
 */
#include "annotate/magnifypaintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/formerrecord.h"
#include "support/testpaintview.h"

#include <QDataStream>
#include <QScopeGuard>
#include <QScreen>
#include <QTest>

#include <memory>

// The lens and its source.
class TestMagnifier : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Settings::init({}); }
    void init();
    void cleanup() { view.reset(); }

    void growsOverSource();
    void leavesNothingWithoutSource_data();
    void leavesNothingWithoutSource();
    void movesApartFromSource();
    void movesByItsMiddle();
    void showsSourceEnlarged_data();
    void showsSourceEnlarged();
    void hidesWhatMosaicHides_data();
    void hidesWhatMosaicHides();
    void hidesOnScreenAtOnce();
    void hidesUnderOtherMosaics();
    void followsNumbers();
    void readsFormerLens_data();
    void readsFormerLens();
    void keepsRecord();

private:
    QRectF inScene(const QRectF &rect) const { return lens->mapRectToScene(rect); }

    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
    MagnifyPaintItem *lens = nullptr;
};

void TestMagnifier::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    QVERIFY(QTest::qWaitForWindowExposed(view.get()));
    bar->setShape(Shape::Magnifier);
    // The pixel at the end counts too, so 100 to 149 gives a width of 50.
    view->drag({100, 100}, {149, 129});
    lens = dynamic_cast<MagnifyPaintItem *>(scene->currentItem());
    QVERIFY(lens);
    view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
}

void TestMagnifier::growsOverSource()
{
    // Twice the size about the same middle: 50 x 30 becomes 100 x 60, and (125, 115) less (50, 30)
    // is (75, 85). A level of 300 makes it 150 x 90, and the source stays.
    QCOMPARE(inScene(lens->itemRect()), QRectF(75, 85, 100, 60));
    QCOMPARE(inScene(lens->sourceRect()), QRectF(100, 100, 50, 30));
    bar->setEffectLevel(300);
    QCOMPARE(inScene(lens->itemRect()), QRectF(50, 70, 150, 90));
    QCOMPARE(inScene(lens->sourceRect()), QRectF(100, 100, 50, 30));
}

void TestMagnifier::leavesNothingWithoutSource_data()
{
    QTest::addColumn<QPointF>("end");
    QTest::newRow("click") << QPointF(300, 200);
    QTest::newRow("flat drag") << QPointF(350, 200);
}

void TestMagnifier::leavesNothingWithoutSource()
{
    QFETCH(QPointF, end);
    scene->clearPaintItems();
    view->drag({300, 200}, end);
    scene->finish();
    QVERIFY(scene->paintItems().isEmpty());
}

void TestMagnifier::movesApartFromSource()
{
    // (85, 90) is inside the lens but outside its source, so the lens alone moves, by (150, 100).
    // The next press, at (110, 110), meets the source, now uncovered, and shifts that by (-20,
    // 40).
    view->drag({85, 90}, {235, 190}); // beside the source
    QCOMPARE(inScene(lens->itemRect()), QRectF(225, 185, 100, 60));
    QCOMPARE(inScene(lens->sourceRect()), QRectF(100, 100, 50, 30));
    view->drag({110, 110}, {90, 150});
    QCOMPARE(inScene(lens->itemRect()), QRectF(225, 185, 100, 60));
    QCOMPARE(inScene(lens->sourceRect()), QRectF(80, 140, 50, 30));
}

// The source lies below the lens that has just been drawn.
void TestMagnifier::movesByItsMiddle()
{
    // (125, 115) is the middle of both. The press has to take the lens, which moves by (100, 40),
    // and not the source.
    view->drag({125, 115}, {225, 155});
    QCOMPARE(inScene(lens->itemRect()), QRectF(175, 125, 100, 60));
    QCOMPARE(inScene(lens->sourceRect()), QRectF(100, 100, 50, 30));
}

void TestMagnifier::showsSourceEnlarged_data()
{
    QTest::addColumn<bool>("withAnnotations");
    QTest::newRow("image") << false;
    QTest::newRow("with annotations") << true;
}

void TestMagnifier::showsSourceEnlarged()
{
    QFETCH(bool, withAnnotations);
    scene->clearPaintItems();
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    // The source will be 40 x 20 at (100, 100): its left half is green, and its right half is
    // covered by the blue box, which is an annotation and not part of the image.
    QPainter(&image).fillRect(100, 100, 20, 20, Qt::green);
    view->setImage(image);
    bar->setShape(Shape::RectEllipse);
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::blue);
    view->drag({120, 100}, {139, 119});
    scene->finish();

    bar->setShape(Shape::Magnifier);
    bar->setEffect(Effect::PixelMagnify);
    bar->setShapeFlags(withAnnotations ? ShapeFlags(ShapeFlag::MagnifyAnnotations) : ShapeFlags());
    view->drag({100, 100}, {139, 119});
    view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
    // At first the lens lies at (80, 90), about its source. (98, 95) is beside the source, so this
    // takes the lens 120 down, clear of what it shows.
    view->drag({98, 95}, {98, 215});
    scene->finish();
    // The lens is now at (80, 210), 80 x 40.
    const QImage result = view->render(PaintScene::ShowAnnotations);
    QCOMPARE(result.pixelColor(85, 215), QColor(Qt::green));
    // The halves meet at x = 120 in the lens: 118 is 38 from its left edge and shows 19 in the
    // source, still green; 122 shows 21, in the right half.
    QCOMPARE(result.pixelColor(118, 245), QColor(Qt::green));
    QCOMPARE(result.pixelColor(122, 245), QColor(withAnnotations ? Qt::blue : Qt::white));
}

void TestMagnifier::hidesWhatMosaicHides_data()
{
    QTest::addColumn<bool>("withAnnotations");
    QTest::addColumn<bool>("isLensFirst");
    QTest::addColumn<bool>("asBox");
    QTest::addColumn<Effect>("effect");
    for (const bool withAnnotations : {false, true}) {
        for (const bool isLensFirst : {false, true}) {
            for (const bool asBox : {false, true}) {
                for (const Effect effect : {Effect::Pixelate, Effect::Blur}) {
                    QTest::addRow("%s, %s first, %s %s", withAnnotations ? "annotations" : "image",
                                  isLensFirst ? "lens" : "mosaic", effect == Effect::Blur ? "blurred" : "pixelated",
                                  asBox ? "box" : "stroke")
                        << withAnnotations << isLensFirst << asBox << effect;
                }
            }
        }
    }
}

// Fine stripes stand for a password.
void TestMagnifier::hidesWhatMosaicHides()
{
    QFETCH(bool, withAnnotations);
    QFETCH(bool, isLensFirst);
    QFETCH(bool, asBox);
    QFETCH(Effect, effect);
    Settings::instance()->setValue(keys::interfaceFreeSelect, false); // a press draws, whatever lies below
    // Runs also when a failed check leaves the test early, so the setting doesn't reach the next
    // row.
    const auto reset = qScopeGuard([] { Settings::instance()->reset(keys::interfaceFreeSelect); });
    scene->clearPaintItems();
    bar->resetShape();
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    {
        QPainter painter(&image);
        for (int x = 0; x < 400; x += 4)
            painter.fillRect(x, 0, 2, 300, Qt::black);
    }
    view->setImage(image);

    const auto drawMosaic = [&] {
        bar->setShape(Shape::Mosaic);
        bar->setEffect(effect);
        bar->setEffectLevel(12);
        bar->setPenWidth(50);
        bar->setFillMode(asBox ? FillMode::PenColorFill : FillMode::NoFill);
        // Either form covers the source, 100 to 140 by 100 to 120: the box outright, the stroke
        // with its width of 50 from y = 85 to 135.
        asBox ? view->drag({60, 80}, {180, 140}) : view->drag({60, 110}, {180, 110});
        scene->finish();
    };
    // A lens of 80 x 40 at (80, 210) that shows what is at (100, 100)
    const auto drawLens = [&] {
        bar->setShape(Shape::Magnifier);
        bar->setEffect(Effect::PixelMagnify);
        bar->setShapeFlags(withAnnotations ? ShapeFlags(ShapeFlag::MagnifyAnnotations) : ShapeFlags());
        view->drag({100, 100}, {139, 119});
        view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
        view->drag({98, 95}, {98, 215});
        scene->finish();
    };
    // Counts the sharp changes of brightness along one row. Four pixels at each side are left out,
    // so that the borders don't count.
    const auto stripesFrom = [this](int left, int y, int width) {
        const QImage result = view->render(PaintScene::ShowAnnotations);
        int count = 0;
        for (int x = left + 4; x < left + width - 4; ++x)
            count += std::abs(result.pixelColor(x, y).red() - result.pixelColor(x - 1, y).red()) > 100;
        return count;
    };

    if (isLensFirst) {
        drawLens();
        // Edges 2 apart in the image are 4 apart in the lens, and 72 compared pixels hold about
        // 18. This proves that the stripes can be seen before the mosaic hides them.
        const int enlarged = stripesFrom(80, 230, 80);
        QVERIFY(enlarged > 15 && enlarged < 20);
        drawMosaic();
    } else {
        drawMosaic();
        drawLens();
    }
    QCOMPARE_LE(stripesFrom(80, 230, 80), 4);  // in the lens
    QCOMPARE_LE(stripesFrom(100, 110, 40), 4); // in place
    if (isLensFirst) {
        // The undo takes the mosaic away, and the lens has to show the stripes again. In the other
        // order the last step would belong to the lens.
        scene->undo();
        QCOMPARE_GE(stripesFrom(80, 230, 80), 15);
    }
}

// While the mosaic is being drawn, only what is below it is painted anew by itself.
void TestMagnifier::hidesOnScreenAtOnce()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter(&image).fillRect(100, 100, 50, 30, Qt::green);
    view->setImage(image);
    view->drag({85, 90}, {235, 190}); // beside the source
    scene->finish();
    // Reads the screen at the middle of the moved lens, which covers (225, 185) to (325, 245).
    // render() would paint anew and so couldn't tell whether the view was updated.
    const auto lensOnScreen = [this] {
        const QPoint pos = view->viewport()->mapToGlobal(view->mapFromScene(QPoint(275, 215)));
        return view->screen()->grabWindow(0, pos.x(), pos.y(), 1, 1).toImage().pixelColor(0, 0);
    };
    QTRY_COMPARE(lensOnScreen(), QColor(Qt::green));

    bar->setShape(Shape::Mosaic);
    bar->setEffect(Effect::Blur);
    bar->setEffectLevel(50);
    bar->setPenWidth(50);
    bar->setFillMode(FillMode::NoFill);
    // No release yet: the stroke, 50 wide at y = 115, already covers the source from y = 100 to
    // 130.
    view->press({70, 115});
    view->move({170, 115});
    QTRY_VERIFY(lensOnScreen() != QColor(Qt::green));
    view->release({170, 115});
}

// A mosaic over the lens shows it as it is now.
void TestMagnifier::hidesUnderOtherMosaics()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter(&image).fillRect(100, 100, 25, 30, Qt::black);
    view->setImage(image);
    view->drag({85, 90}, {235, 190}); // beside the source
    scene->finish();
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    const auto picture = [this] { return view->render(PaintScene::ShowAnnotations); };
    // This box lies on the lens, the next one on the source. The first must then show the lens
    // without what the second hides.
    view->drag({230, 190}, {320, 240});
    scene->finish();
    picture();
    view->drag({95, 95}, {160, 135});
    scene->finish();
    picture(); // in which the lens finds that its source is hidden
    const QImage shown = picture();
    // Takes the sources anew. If that changed the picture, the box on the lens would have shown an
    // earlier state of it.
    scene->updateItemsSources();
    QCOMPARE(shown, picture());
}

// Markers below a lens get other numbers when one elsewhere goes.
void TestMagnifier::followsNumbers()
{
    scene->clearPaintItems();
    bar->setShape(Shape::Number);
    view->click({50, 50});
    PaintItem *first = scene->currentItem();
    view->click({250, 150});
    bar->setShape(Shape::Magnifier);
    bar->setShapeFlags(ShapeFlag::MagnifyAnnotations);
    view->drag({200, 100}, {299, 199});
    scene->finish();
    // In the middle of the lens, which is 200 x 200 about (250, 150) and shows the second marker
    // enlarged.
    const QRect shown(220, 120, 60, 60);
    const QImage second = view->render(PaintScene::ShowAnnotations).copy(shown);
    scene->setCurrentItem(first);
    QVERIFY(scene->deleteSelected());
    // Without the first marker the second gets another number, and the lens has to follow; the
    // undo brings back the former picture.
    QVERIFY(view->render(PaintScene::ShowAnnotations).copy(shown) != second);
    scene->undo();
    scene->finish();
    QCOMPARE(view->render(PaintScene::ShowAnnotations).copy(shown), second);
}

void TestMagnifier::readsFormerLens_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("showsAnnotations");
    for (int version : {180, 188, 189}) {
        QTest::addRow("%d", version) << version << false;
        QTest::addRow("%d, with annotations", version) << version << true;
    }
}

void TestMagnifier::readsFormerLens()
{
    QFETCH(int, version);
    QFETCH(bool, showsAnnotations);
    FormerItem former;
    former.version = version;
    former.code = int(Shape::Magnifier);
    // In these records the field for the styles holds the annotations flag, and the one for the
    // fill mode holds the style: 1 and 2 have to come back as the flag and as style 2.
    former.shapeStyles = showsAnnotations ? 1 : 0;
    former.fillMode = 2;
    former.effect = int(Effect::SmoothMagnify);
    former.effectLevel = 200;
    QDataStream in(former.toRecord());
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> item(readPaintItem(in, version));
    QVERIFY(item);
    QVERIFY(in.atEnd());
    QCOMPARE(item->effect(), Effect::SmoothMagnify);
    QCOMPARE(item->effectLevel(), 200);
    QCOMPARE(item->shapeStyles(), 2);
    QCOMPARE(item->shapeFlags().testFlag(ShapeFlag::MagnifyAnnotations), showsAnnotations);
    // At 200 the source is half the lens and in its middle: 7.75 + 15.5 + 7.75 gives a width of
    // 31, and 5.25 + 10.5 + 5.25 a height of 21.
    QCOMPARE(static_cast<MagnifyPaintItem *>(item.get())->sourceRect(), QRectF(7.75, 5.25, 15.5, 10.5));
}

void TestMagnifier::keepsRecord()
{
    // Moves the lens off its source first, so that a source simply placed in the middle of the
    // copy wouldn't pass.
    view->drag({85, 90}, {235, 190});
    const QList<PaintItem *> copies = readPaintItems(writePaintItems({lens}));
    QCOMPARE(copies.size(), 1);
    QCOMPARE(static_cast<MagnifyPaintItem *>(copies.first())->sourceRect(), lens->sourceRect());
    qDeleteAll(copies);
}

QTEST_MAIN(TestMagnifier)
#include "tst_magnifier.moc"
