/*
 * Draws freehand strokes, erasers and mosaics with simulated pointer input, checks the painted
 * pixels and reads records of former versions. init() makes a new view for each test and takes
 * scene and bar from it, so neither may be used after cleanup() has dropped the view. A test
 * usually sets tool, width and fill on the bar, draws on the view, ends the item with
 * scene->finish() and looks at what render() returns. For the eraser and the mosaic, PenColorFill
 * means a box and NoFill a freehand stroke.
 */
#include "annotate/erasermosaic.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/formerrecord.h"
#include "support/testpaintview.h"
#include "ui/gpu/offscreensurface.h"

#include <QDataStream>
#include <QScopedValueRollback>
#include <QSignalSpy>
#include <QTest>
#include <QUndoStack>

#include <cmath>
#include <memory>

namespace {

// The largest difference of a colour channel
int difference(const QImage &a, const QImage &b)
{
    // Alpha is not compared. The size is taken from a, which b must at least reach.
    int largest = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            const QColor p = a.pixelColor(x, y);
            const QColor q = b.pixelColor(x, y);
            largest = std::max(
                {largest, std::abs(p.red() - q.red()), std::abs(p.green() - q.green()), std::abs(p.blue() - q.blue())});
        }
    }
    return largest;
}

} // namespace

// Freehand strokes, the eraser and the mosaic.
class TestStrokeItems : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void looksTheSameHoweverPainted_data();
    void looksTheSameHoweverPainted();
    void goesStraightWhileShiftIsHeld();
    void dotsWithClick();
    void bringsImageBack_data();
    void bringsImageBack();
    void hidesWhatIsBelow_data();
    void hidesWhatIsBelow();
    void coversWhatQuickHandsPass_data();
    void coversWhatQuickHandsPass();
    void hidesWithoutSource();
    void showsEffectInFirstOutput();
    void landsInPlaceAtAnyRatio();
    void undoesFirstChangeOfBox();
    void movesBoxWithFreshContent();
    void looksTheSameMadeAnew_data();
    void looksTheSameMadeAnew();
    void readsFormerCurves_data();
    void readsFormerCurves();
    void readsFormerMosaic();

private:
    void scribble(const QPointF &from);
    QImage render() { return view->render(PaintScene::ShowAnnotations); }

    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
};

void TestStrokeItems::initTestCase()
{
    setDefaultSurfaceFormat();
    Settings::init({});
    Settings::instance()->setValue(keys::interfaceFreeSelect, false); // a press draws, whatever lies below
}

void TestStrokeItems::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    QVERIFY(QTest::qWaitForWindowExposed(view.get()));
    bar->setShape(Shape::Pencil);
}

void TestStrokeItems::cleanup()
{
    view.reset();
    // undoesFirstChangeOfBox() changes this setting. It is put back here because a failed check
    // leaves a test early.
    Settings::instance()->reset(keys::annotateAutoSelectOnCreation);
}

// Presses and draws a sine wave of 400 moves, 239.4 wide and 40 to each side. The button stays
// down, and the caller has to end the stroke with view->release().
void TestStrokeItems::scribble(const QPointF &from)
{
    view->press(from);
    for (int i = 0; i < 400; ++i)
        view->move(from + QPointF(i * 0.6, 40 * std::sin(i * 0.1)));
}

void TestStrokeItems::looksTheSameHoweverPainted_data()
{
    QTest::addColumn<QColor>("color");
    QTest::addColumn<double>("zoom");
    QTest::newRow("opaque") << QColor(Qt::black) << 1.0;
    QTest::newRow("translucent") << QColor(0, 0, 255, 90) << 1.0;
    QTest::newRow("zoomed") << QColor(Qt::black) << 1.7;
}

// A stroke is kept in pieces while it grows. It must not show.
void TestStrokeItems::looksTheSameHoweverPainted()
{
    QFETCH(QColor, color);
    QFETCH(double, zoom);
    view->setZoom(zoom);
    bar->setColor(color);
    bar->setPenWidth(9);
    view->press({40, 150});
    for (int i = 0; i < 400; ++i) {
        view->move(QPointF(40, 150) + QPointF(i * 0.6, 40 * std::sin(i * 0.1)));
        // 40 paintings on the way, so that the stroke is painted while it grows and not only at
        // its end.
        if (i % 10 == 0)
            render();
    }
    const QImage grown = render();
    const auto *item = dynamic_cast<PencilPaintItem *>(scene->currentItem());
    QVERIFY(item && item->points().size() < 390); // thinned already

    // Paints the item's points in one go, as a single polyline. They are the thinned points, so
    // only the way of painting is judged and not the thinning.
    const auto differenceToDirect = [&](const QImage &picture) {
        QImage direct(picture.size(), picture.format());
        direct.fill(Qt::white);
        QPainter painter(&direct);
        painter.setRenderHint(QPainter::Antialiasing);
        // From the item's coordinates to the scene and on to the pixels of the view; Qt applies
        // the left factor first.
        painter.setTransform(item->sceneTransform() * view->viewportTransform());
        painter.setPen(QPen(color, 9, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        painter.drawPolyline(item->points());
        painter.end();
        return difference(picture, direct);
    };
    // Gives 127 for the opaque rows and 45 for an alpha of 90, as a fainter colour also differs
    // less from the white below it.
    const int unnoticeable = color.alpha() / 2; // half a pixel at the edge
    QCOMPARE_LT(differenceToDirect(grown), unnoticeable);

    view->release({280, 150});
    render();
    QCOMPARE_LT(differenceToDirect(render()), unnoticeable);
}

void TestStrokeItems::goesStraightWhileShiftIsHeld()
{
    view->press({50, 50});
    for (int x = 50; x <= 100; x += 2)
        view->move(QPointF(x, 50));
    auto *item = dynamic_cast<PencilPaintItem *>(scene->currentItem());
    QVERIFY(item);
    const qsizetype count = item->points().size();
    // While the line is straight its end is replaced: the second call moves it from (150, 80) to
    // (200, 150), so both together add one point.
    item->extendTo({150, 80});
    item->extendTo({200, 150});
    QCOMPARE(item->points().size(), count + 1);
    item->applyConstraints(); // Shift is released
    for (int x = 200; x <= 250; x += 2)
        item->feedPosition(QPointF(x, 150));
    QVERIFY(item->points().size() > count + 10);
    // Index count is the point that the two calls of extendTo() share, and drawing on must not
    // have moved it. Points are in the item's coordinates, hence the mapping.
    QCOMPARE(item->mapToScene(item->points()[count]), QPointF(200, 150));
    view->release({250, 150});
    QVERIFY(!scene->currentItem()); // strokes can't be selected
}

void TestStrokeItems::dotsWithClick()
{
    bar->setColor(Qt::black);
    bar->setPenWidth(10);
    // A press and release at one place has no length, yet it must leave a dot, and one undo must
    // remove it.
    view->click({50, 50});
    QCOMPARE(render().pixelColor(50, 50), QColor(Qt::black));
    QCOMPARE(scene->paintItems().size(), 1);
    scene->undo();
    QVERIFY(scene->paintItems().isEmpty());
}

void TestStrokeItems::bringsImageBack_data()
{
    QTest::addColumn<QColor>("image");
    QTest::addColumn<bool>("asBox");
    // Alpha 255, 1 and 0: the eraser must give back what the image had, also where that is almost
    // or wholly transparent.
    for (const QColor &color : {QColor(20, 200, 90), QColor(0, 0, 0, 1), QColor(Qt::transparent)}) {
        QTest::addRow("stroke over alpha %d", color.alpha()) << color << false;
        QTest::addRow("box over alpha %d", color.alpha()) << color << true;
    }
}

void TestStrokeItems::bringsImageBack()
{
    QFETCH(QColor, image);
    QFETCH(bool, asBox);
    QImage background(400, 300, QImage::Format_ARGB32_Premultiplied);
    background.fill(image);
    view->setImage(background);
    bar->setShape(Shape::RectEllipse);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({20, 20}, {380, 280});
    scene->finish();
    const QColor annotation = render().pixelColor(100, 100);

    bar->setShape(Shape::Eraser);
    bar->setPenWidth(30);
    bar->setFillMode(asBox ? FillMode::PenColorFill : FillMode::NoFill);
    if (asBox) {
        view->drag({50, 120}, {300, 180});
    } else {
        scribble({50, 150});
        view->release({290, 150});
    }
    scene->finish();
    const QImage result = render();
    // Both ways reach (60, 155): the box spans 50 to 300 by 120 to 180, and the first flank of the
    // wave passes about 9 to the left, with a pen width of 30. Neither reaches (200, 30), as the
    // wave stays between 110 and 190.
    QCOMPARE(result.pixelColor(60, 155), image);
    QCOMPARE(result.pixelColor(200, 30), annotation);
    scene->undo();
    QCOMPARE(render().pixelColor(60, 155), annotation);
}

void TestStrokeItems::hidesWhatIsBelow_data()
{
    QTest::addColumn<int>("effect");
    QTest::addColumn<bool>("asBox");
    QTest::addColumn<bool>("isTransparent");
    for (Effect effect : {Effect::Pixelate, Effect::Blur}) {
        for (bool asBox : {false, true}) {
            for (bool isTransparent : {false, true}) {
                QTest::addRow("%s %s%s", effect == Effect::Blur ? "blur" : "mosaic", asBox ? "box" : "stroke",
                              isTransparent ? " on nothing" : "")
                    << int(effect) << asBox << isTransparent;
            }
        }
    }
}

// Fine stripes are gone, whatever there is behind them.
void TestStrokeItems::hidesWhatIsBelow()
{
    QFETCH(int, effect);
    QFETCH(bool, asBox);
    QFETCH(bool, isTransparent);
    QImage image(400, 300, QImage::Format_ARGB32_Premultiplied);
    image.fill(isTransparent ? Qt::transparent : Qt::white);
    {
        QPainter painter(&image);
        // Two black columns, then two of the background, so colour or alpha changes at every even
        // x. The painter ends with the braces, before the view gets the image.
        for (int x = 0; x < 400; x += 4)
            painter.fillRect(x, 0, 2, 300, Qt::black);
    }
    view->setImage(image);
    bar->setShape(Shape::Mosaic);
    bar->setEffect(Effect(effect));
    bar->setEffectLevel(12);
    bar->setPenWidth(50);
    bar->setFillMode(asBox ? FillMode::PenColorFill : FillMode::NoFill);
    if (asBox) {
        view->drag({10, 100}, {390, 200});
    } else {
        view->press({10, 150});
        render(); // makes the effect of what is near
        for (int x = 10; x <= 390; x += 5)
            view->move(QPointF(x, 150));
        render();
        view->release({390, 150});
    }
    scene->finish();

    const auto steps = [](const QImage &picture, int y) { // strong changes from one pixel to the next
        // Each column adds 0 or 1, since the sum of both differences is compared with 128 before
        // it is added. Alpha counts too, because black stripes on nothing have the same red as
        // their gaps.
        int count = 0;
        for (int x = 280; x < 380; ++x)
            count += std::abs(picture.pixelColor(x, y).alpha() - picture.pixelColor(x - 1, y).alpha()) +
                         std::abs(picture.pixelColor(x, y).red() - picture.pixelColor(x - 1, y).red()) >
                     128;
        return count;
    };
    const QImage result = render();
    // Above the effect the stripes are untouched: of the 100 columns from 280 to 379 the 50 even
    // ones change. This also proves that steps() notices stripes.
    QVERIFY(steps(result, 20) >= 50);
    QVERIFY(steps(result, 150) <= 10);
}

void TestStrokeItems::coversWhatQuickHandsPass_data()
{
    using Points = QList<QPointF>;
    QTest::addColumn<Shape>("tool");
    QTest::addColumn<Points>("moves"); // the last one is where the button is released
    QTest::newRow("pencil") << Shape::Pencil << Points{{80, 150}, {200, 150}, {350, 150}};
    // With a single position the button goes down at (30, 150) and comes up at (350, 150) without
    // a move, so the release itself has to extend the stroke.
    QTest::newRow("pencil, no move") << Shape::Pencil << Points{{350, 150}};
    QTest::newRow("mosaic") << Shape::Mosaic << Points{{80, 150}, {200, 150}, {350, 150}};
    QTest::newRow("mosaic, no move") << Shape::Mosaic << Points{{350, 150}};
    QTest::newRow("mosaic back and forth")
        << Shape::Mosaic << Points{{200, 150}, {350, 150}, {200, 160}, {100, 170}, {300, 180}, {150, 190}};
}

// Stripes show wherever the stroke isn't.
void TestStrokeItems::coversWhatQuickHandsPass()
{
    QFETCH(Shape, tool);
    QFETCH(QList<QPointF>, moves);
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    {
        QPainter painter(&image);
        for (int x = 0; x < 400; x += 2)
            painter.fillRect(x, 0, 1, 300, Qt::black);
    }
    view->setImage(image);
    bar->resetShape();
    bar->setShape(tool);
    bar->setPenWidth(20);
    view->press({30, 150});
    // The last position is left to the release, so the list must have at least one.
    for (qsizetype i = 0; i + 1 < moves.size(); ++i)
        view->move(moves[i]);
    view->release(moves.last());

    const QImage result = render();
    for (const QPointF &pos : moves) {
        // Looks at eight pairs of neighbours around each position. Uncovered stripes are one pixel
        // wide and would give 8 strong changes; one is tolerated.
        int stripes = 0;
        for (int x = int(pos.x()) - 4; x < int(pos.x()) + 4; ++x)
            stripes +=
                std::abs(result.pixelColor(x, int(pos.y())).red() - result.pixelColor(x + 1, int(pos.y())).red()) > 128;
        QVERIFY2(stripes <= 1, qPrintable(QStringLiteral("%1 at %2").arg(stripes).arg(pos.x())));
    }
}

void TestStrokeItems::hidesWithoutSource()
{
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::red);
    view->setImage(image);
    // From here on the mosaic has no picture of what is below it and must show plain gray rather
    // than let the image through.
    view->setViewRectOutdated();
    view->drag({50, 100}, {300, 200});
    scene->finish();
    QCOMPARE(render().pixelColor(150, 150), QColor(Qt::gray));
    view->updateViewRect(view->sceneRect());
    QCOMPARE(render().pixelColor(150, 150), QColor(Qt::red));
    scene->paintItems().first()->setEffect(Effect::SmoothMagnify); // from a damaged record
    QCOMPARE(render().pixelColor(150, 150), QColor(Qt::gray));
}

// The effect is made while the output is painted.
void TestStrokeItems::showsEffectInFirstOutput()
{
    bar->setShape(Shape::RectEllipse);
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::blue);
    view->drag({20, 20}, {380, 280});
    scene->finish();
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 100}, {300, 200});
    scene->finish();
    // Blue comes from the filled box and not from the image, so the mosaic has to include the
    // annotations below it at the first call of render().
    QCOMPARE(render().pixelColor(150, 150), QColor(Qt::blue));
}

void TestStrokeItems::landsInPlaceAtAnyRatio()
{
    // 800 x 600 pixels at ratio 2 cover 400 x 300 in the scene, so one unit is two pixels.
    QImage image(800, 600, QImage::Format_RGB32);
    image.setDevicePixelRatio(2);
    image.fill(Qt::white);
    view->setImage(image);
    bar->setShape(Shape::RectEllipse);
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::blue);
    view->drag({20, 20}, {380, 280});
    scene->finish();
    bar->setShape(Shape::Eraser);
    bar->setFillMode(FillMode::PenColorFill);
    // Dragging from 200 to 249 includes the last unit, so the edges are at 200 and 250, which
    // makes pixels 400 to 499 at ratio 2. The four comparisons below look at both sides of these
    // edges.
    view->drag({200, 100}, {249, 149});
    scene->finish();
    bar->setFillMode(FillMode::NoFill);
    bar->setPenWidth(20);
    scribble({60, 200});
    view->release({300, 200});

    const QImage small = render();
    // QGraphicsView::render() has no parameter for what is shown, so the flags are set for as long
    // as the guard lives.
    const SceneDisplayFlagsGuard flags(view.get(), PaintScene::ShowAnnotations);
    for (int i = 0; i < 3; ++i) { // the later ones from the kept picture of the stroke
        QImage large(800, 600, QImage::Format_ARGB32_Premultiplied);
        large.setDevicePixelRatio(2);
        QPainter painter(&large);
        view->QGraphicsView::render(&painter, QRectF(0, 0, 400, 300), QRect(0, 0, 400, 300));
        painter.end();
        QCOMPARE(large.pixelColor(399, 250), QColor(Qt::blue));
        QCOMPARE(large.pixelColor(400, 250), QColor(Qt::white));
        QCOMPARE(large.pixelColor(499, 250), QColor(Qt::white));
        QCOMPARE(large.pixelColor(500, 250), QColor(Qt::blue));
        large.setDevicePixelRatio(1);
        const QImage reduced = large.scaled(400, 300, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        const QRect inside(30, 30, 340, 240);
        QVERIFY(difference(small.copy(inside), reduced.copy(inside)) < 128);
    }
}

void TestStrokeItems::undoesFirstChangeOfBox()
{
    Settings::instance()->setValue(keys::annotateAutoSelectOnCreation, false);
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 100}, {150, 200});
    PaintItem *box = scene->paintItems().value(0);
    QVERIFY(box);
    const QPointF place = box->graphicsItem()->pos();
    // The undo below must take back the move alone, so the move must not be joined to the step
    // that made the box.
    view->waitForNextStep();
    scene->setCurrentItem(box);
    view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
    view->drag({100, 150}, {160, 150});
    QVERIFY(box->graphicsItem()->pos() != place);
    scene->undo();
    // The box itself must survive the undo. Had the move not been recorded, the undo would remove
    // the box instead.
    QCOMPARE(scene->paintItems(), QList<PaintItem *>{box});
    QCOMPARE(box->graphicsItem()->pos(), place);
}

// Only the part under a finished box is kept; elsewhere it needs another.
void TestStrokeItems::movesBoxWithFreshContent()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter(&image).fillRect(200, 0, 200, 300, Qt::green);
    view->setImage(image);
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({20, 100}, {120, 200});
    PaintItem *box = scene->currentItem();
    scene->finish();
    QCOMPARE(render().pixelColor(70, 150), QColor(Qt::white));
    // Goes from 20 to 120 on white to 260 to 360 on green. The item is moved directly, without the
    // pointer, and has to get the picture of its new place by itself.
    box->graphicsItem()->setPos(box->graphicsItem()->pos() + QPointF(240, 0));
    QCOMPARE(render().pixelColor(310, 150), QColor(Qt::green));
}

void TestStrokeItems::looksTheSameMadeAnew_data()
{
    QTest::addColumn<int>("tool");
    QTest::addColumn<int>("effect");
    QTest::addColumn<double>("ratio");
    QTest::addColumn<bool>("onGraphicsCard");
    for (double ratio : {1.0, 1.5}) {
        for (bool onGraphicsCard : {false, true}) {
            const char *where = onGraphicsCard ? " on the graphics card" : "";
            QTest::addRow("mosaic at %g%s", ratio, where)
                << int(Shape::Mosaic) << int(Effect::Pixelate) << ratio << onGraphicsCard;
            QTest::addRow("blur at %g%s", ratio, where)
                << int(Shape::Mosaic) << int(Effect::Blur) << ratio << onGraphicsCard;
        }
        QTest::addRow("lens at %g", ratio) << int(Shape::Magnifier) << int(Effect::SmoothMagnify) << ratio << false;
    }
}

// While it is edited, an item has a picture of all that is below it, later only of what it shows.
void TestStrokeItems::looksTheSameMadeAnew()
{
    QFETCH(int, tool);
    QFETCH(int, effect);
    QFETCH(double, ratio);
    QFETCH(bool, onGraphicsCard);
    // Sets the switch for this row and puts it back on every way out, also when a check fails and
    // returns early.
    const QScopedValueRollback card(gpuEffectsEnabled, onGraphicsCard);
    QImage image(QSize(400, 300) * ratio, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        // Red and green tell the place, blue makes tiles of 7 by 5 pixels. In a picture shifted by
        // one pixel red mostly differs by 1, which the limit below allows, but blue differs by 255
        // at the edges of the tiles.
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x % 256, y % 256, (x / 7 + y / 5) % 2 * 255));
    }
    image.setDevicePixelRatio(ratio);
    view->setImage(image);
    bar->setShape(Shape::RectEllipse);
    // Its corner at (200, 150) lies within the item drawn next, so that there is an annotation
    // below the effect as well as the image.
    view->drag({20, 20}, {200, 150});
    scene->finish();

    bar->setShape(Shape(tool));
    bar->setEffect(Effect(effect));
    bar->setFillMode(FillMode::PenColorFill);
    bar->setShapeFlags(ShapeFlag::MagnifyAnnotations);
    view->drag({111, 103}, {261, 187});
    // Paints the effect while the item is still edited, so that it is made from the large picture
    // before finish() is called.
    render();
    scene->finish();
    const QImage former = render();
    scene->updateItemsSources();
    const QImage anew = render();
    QVERIFY2(difference(anew, former) <= 1, qPrintable(QString::number(difference(anew, former))));
    QCOMPARE(gpuEffectsEnabled, onGraphicsCard); // no surface has failed
}

void TestStrokeItems::readsFormerCurves_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<QList<int>>("runEnds");
    QTest::addColumn<QPointF>("end");
    // Ten of the eleven points make three cubic curves, 1 + 3 * 3, which end at index 9, (90, 0).
    // The last point is left over and dropped.
    QTest::newRow("one curve") << 140 << QList<int>() << QPointF(90, 0);
    QTest::newRow("curves and a line") << 160 << QList<int>{4, 11} << QPointF(100, 20);
    // With the ends 4 and 10 the runs hold the points 0 to 3 and 4 to 9. Point 10 is in no run and
    // must still become the end.
    QTest::newRow("curves and a left-over") << 160 << QList<int>{4, 10} << QPointF(100, 20);
    QTest::newRow("plain points") << 169 << QList<int>() << QPointF(100, 20);
}

void TestStrokeItems::readsFormerCurves()
{
    QFETCH(int, version);
    QFETCH(QList<int>, runEnds);
    FormerItem former;
    former.version = version;
    former.code = int(Shape::Pencil);
    former.fillMode = 0;
    former.penSlot = 1;
    former.points.clear();
    for (int i = 0; i < 11; ++i)
        former.points.append(QPointF(i * 10, i % 3 ? 20 : 0)); // every third one is on the curve
    QByteArray record = former.toRecord();
    // Only these versions have the ends of the runs behind the common part; with others the extra
    // bytes would make atEnd() fail.
    if (version >= 144 && version <= 168) {
        QDataStream out(&record, QIODevice::Append);
        out << runEnds;
    }

    QDataStream in(record);
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> item(readPaintItem(in, version));
    QVERIFY(item);
    QVERIFY(in.atEnd());
    QCOMPARE(item->points().first(), QPointF(0, 0));
    QTEST(item->points().last(), "end");
    double highest = 0;
    for (const QPointF &point : item->points()) {
        if (point.x() <= 30)
            highest = qMax(highest, point.y());
    }
    // The first curve has the heights 0, 20, 20 and 0, which gives 3/8 * 20 + 3/8 * 20 = 15 in its
    // middle. Plain points are kept as they are and reach 20.
    if (version <= 168)
        QVERIFY(highest > 14 && highest < 16); // curves stay below their control points
    else
        QCOMPARE(highest, 20);

    // What is written now is read as it looks.
    const QList<PaintItem *> copies = readPaintItems(writePaintItems({item.get()}));
    QCOMPARE(copies.size(), 1);
    QCOMPARE(copies.first()->points(), item->points());
    qDeleteAll(copies);
}

void TestStrokeItems::readsFormerMosaic()
{
    FormerItem former;
    former.version = 150;
    former.code = int(Shape::Mosaic);
    QByteArray record = former.toRecord();
    QDataStream out(&record, QIODevice::Append);
    // The flag is read as blur and the number as its level.
    out << true << qint32(9);
    QDataStream in(record);
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> item(readPaintItem(in, 150));
    QVERIFY(item);
    QVERIFY(in.atEnd());
    QCOMPARE(item->effect(), Effect::Blur);
    QCOMPARE(item->effectLevel(), 9);
}

QTEST_MAIN(TestStrokeItems)
#include "tst_strokeitems.moc"
