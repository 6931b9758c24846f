/*
 * Draws lines with simulated mouse and key input in a TestPaintView and checks the points, the
 * selection, the painted pixels and the records of the items. init() gives each test and each data
 * row a new view with the arrow tool chosen. A drag makes a line of two points; single clicks add
 * corners to a polyline until a right or double click, Escape, another tool or finish() ends it.
 * The points of an item are relative to its first one.
 */
#include "annotate/linepaintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/formerrecord.h"
#include "support/testpaintview.h"
#include "ui/icons/arrowpath.h"

#include <QApplication>
#include <QDataStream>
#include <QMouseEvent>
#include <QTest>
#include <QUndoStack>

#include <memory>

// Lines, polylines, arrows and the highlighter.
class TestLineItems : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Settings::init({}); }
    void init();
    void cleanup() { view.reset(); }

    void dragsLine();
    void clicksPolyline();
    void endsPolylineByDoubleClick();
    void endsPolylineAtItsLastClick();
    void dropsClickWithoutLine();
    void keepsShortArrowBetweenItsEnds_data();
    void keepsShortArrowBetweenItsEnds();
    void paintsInsideBounds_data();
    void paintsInsideBounds();
    void keepsTextReadable();
    void readsFormerArrows_data();
    void readsFormerArrows();
    void keepsHeadsOfFormerLine();

private:
    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
};

void TestLineItems::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    QVERIFY(QTest::qWaitForWindowExposed(view.get()));
    bar->setShape(Shape::Arrow);
}

void TestLineItems::dragsLine()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *line = scene->currentItem();
    QVERIFY(line);
    QVERIFY(line->graphicsItem()->isSelected());
    QCOMPARE(line->points(), QList<QPointF>({{0, 0}, {100, 60}}));
    view->drag({300, 40}, {300, 200});
    QCOMPARE(scene->paintItems().size(), 2);
}

void TestLineItems::clicksPolyline()
{
    for (const QPointF &pos : {QPointF(50, 50), QPointF(100, 50), QPointF(100, 90)})
        view->click(pos);
    view->move({200, 200}, Qt::NoButton); // the floating end
    QVERIFY(scene->isDrawing());
    // The right click ends the line without adding its own place: (200, 200) is missing from the
    // points, and the last corner is (100, 90) less (50, 50).
    view->click({200, 200}, Qt::RightButton);
    QCOMPARE(scene->currentItem()->points(), QList<QPointF>({{0, 0}, {50, 0}, {50, 40}}));
    QVERIFY(scene->currentItem()->graphicsItem()->isSelected());
}

// The window above takes a double click that isn't accepted as the end of its work.
void TestLineItems::endsPolylineByDoubleClick()
{
    for (const QPointF &pos : {QPointF(50, 50), QPointF(100, 50), QPointF(100, 90)})
        view->click(pos);
    const QPointF pos = view->mapFromScene(QPointF(100, 90));
    // Sent by hand, since the event itself is asked afterwards whether it was accepted. It falls
    // on the last corner, which must not show up twice.
    QMouseEvent event(QEvent::MouseButtonDblClick, pos, view->mapToGlobal(pos), Qt::LeftButton, Qt::LeftButton,
                      Qt::NoModifier);
    QApplication::sendEvent(view->viewport(), &event);
    QVERIFY(event.isAccepted());
    QCOMPARE(scene->currentItem()->points(), QList<QPointF>({{0, 0}, {50, 0}, {50, 40}}));
    QVERIFY(!scene->isDrawing());
}

// However it ends: with another tool, or when the picture is put out.
void TestLineItems::endsPolylineAtItsLastClick()
{
    for (const QPointF &pos : {QPointF(50, 50), QPointF(100, 50), QPointF(100, 90)})
        view->click(pos);
    view->move({200, 200}, Qt::NoButton);
    bar->setShape(Shape::Pencil);
    QCOMPARE(scene->paintItems().size(), 1);
    QCOMPARE(scene->paintItems().first()->points(), QList<QPointF>({{0, 0}, {50, 0}, {50, 40}}));

    bar->setShape(Shape::Arrow);
    // One corner and a floating end make no line: finish() drops it, and it leaves no step on the
    // undo stack.
    view->click({250, 50});
    view->move({300, 200}, Qt::NoButton);
    scene->finish();
    QCOMPARE(scene->paintItems().size(), 1);
    QCOMPARE(scene->undoStack()->count(), 1);
}

void TestLineItems::dropsClickWithoutLine()
{
    // A single corner, ended once by Escape and once by a right click; neither way may leave an
    // item.
    view->click({50, 50});
    view->pressKey(Qt::Key_Escape); // only ends the line
    QVERIFY(!scene->isDrawing());
    view->click({50, 50});
    view->click({50, 50}, Qt::RightButton);
    QVERIFY(scene->paintItems().isEmpty());
}

void TestLineItems::keepsShortArrowBetweenItsEnds_data()
{
    QTest::addColumn<int>("styles");
    QTest::newRow("one head") << int(ArrowHeadNormal);
    // The shift binds tighter than the |, so this is a head at the end and the same one at the
    // start.
    QTest::newRow("two heads") << (ArrowHeadNormal | ArrowHeadNormal << arrowStartShift);
    QTest::newRow("tapered") << int(ArrowHeadFancy);
}

void TestLineItems::keepsShortArrowBetweenItsEnds()
{
    QFETCH(int, styles);
    bar->setShapeStyles(styles);
    bar->setPenWidth(14);
    view->drag({100, 100}, {125, 100});
    const QImage image = view->render(PaintScene::ShowAnnotations);
    QRect drawn;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            if (image.pixel(x, y) != qRgb(255, 255, 255))
                drawn |= QRect(x, y, 1, 1);
        }
    }
    // Covers x from 95 to 126 and y from 85 to 114, so the paint may pass the ends at 100 and 125
    // by 5 and 1 pixels. The line below keeps a missing or stunted arrow from passing.
    QVERIFY(QRect(95, 85, 32, 30).contains(drawn));
    QVERIFY(drawn.width() > 20 && drawn.height() > 10);
}

void TestLineItems::paintsInsideBounds_data()
{
    QTest::addColumn<int>("styles");
    // 0 has no head at either end. Each of the seven heads is tried at the end and, shifted, at
    // the start, which makes 15 rows in all.
    QTest::newRow("line") << 0;
    for (int head : {ArrowHeadNormal, ArrowHeadFancy, ArrowHeadHollow, ArrowHeadClean, ArrowHeadDot, ArrowHeadBar,
                     ArrowHeadDiamond}) {
        QTest::addRow("end 0x%x", unsigned(head)) << head;
        QTest::addRow("start 0x%x", unsigned(head)) << (head << arrowStartShift);
    }
}

// What lies outside would be cut off, or left behind when the item moves.
void TestLineItems::paintsInsideBounds()
{
    QFETCH(int, styles);
    bar->setShapeStyles(styles);
    bar->setColor(Qt::black);
    for (double width : {1.0, 4.0, 16.0}) {
        bar->setPenWidth(width);
        view->drag({120, 100}, {250, 160});
        QGraphicsItem *item = scene->currentItem()->graphicsItem();
        scene->finish();

        // The item paints alone on a transparent image, moved to its place in the scene. Then its
        // bounding rectangle is wiped, so whatever remains was painted outside.
        QImage image(400, 300, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.translate(item->pos());
        item->paint(&painter, nullptr, nullptr);
        painter.resetTransform();
        QImage empty(image.size(), image.format());
        empty.fill(Qt::transparent);
        // Without this an item that paints nothing would pass.
        QVERIFY(image != empty);
        // Clear makes pixels transparent whatever the colour. The rectangle is in scene
        // coordinates, hence the reset of the transform before.
        painter.setCompositionMode(QPainter::CompositionMode_Clear);
        painter.fillRect(item->sceneBoundingRect(), Qt::black);
        QCOMPARE(image, empty);
        scene->clearPaintItems();
    }
}

void TestLineItems::keepsTextReadable()
{
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(Qt::white);
    // The black bar stands for text: the highlighter has to turn white into yellow and leave black
    // as it is. Below, x = 80 lies on white and x = 105 in the bar; y = 100 is on the stroke and y
    // = 225 in the filled box.
    QPainter(&image).fillRect(100, 0, 10, 300, Qt::black);
    view->setImage(image);
    bar->setShape(Shape::Highlighter);
    bar->setColor(Qt::yellow);
    view->drag({50, 100}, {150, 100});
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 200}, {150, 250});
    scene->finish();

    const QImage result = view->render(PaintScene::ShowAnnotations);
    for (int y : {100, 225}) {
        QCOMPARE(result.pixelColor(80, y), QColor(Qt::yellow));
        QCOMPARE(result.pixelColor(105, y), QColor(Qt::black));
    }
}

void TestLineItems::readsFormerArrows_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("code");
    QTest::addColumn<int>("recorded");
    QTest::addColumn<int>("styles");
    QTest::newRow("131, plain head") << 131 << 4 << 0 << int(ArrowHeadNormal);
    QTest::newRow("131, fancy head") << 131 << 4 << 1 << int(ArrowHeadFancy);
    QTest::newRow("150, both ends") << 150 << 4 << 11 << ((ArrowHeadClean << arrowStartShift) | ArrowHeadClean);
    QTest::newRow("185, at the start") << 185 << 4 << 9 << (ArrowHeadDot << arrowStartShift);
    QTest::newRow("192") << 192 << 4 << int(ArrowHeadBar) << int(ArrowHeadBar);
    QTest::newRow("170, line") << 170 << 3 << 0 << 0;
}

void TestLineItems::readsFormerArrows()
{
    QFETCH(int, version);
    QFETCH(int, code);
    QFETCH(int, recorded);
    FormerItem former;
    former.version = version;
    former.code = code;
    former.fillMode = 0;
    former.shapeStyles = recorded;
    QByteArray record = former.toRecord();
    QDataStream out(&record, QIODevice::Append);
    out.setVersion(recordStreamVersion);
    // What follows the common part depends on code and version: two numbers for code 4, then a
    // bool up to 131, a 32 bit integer up to 179 and nothing more after that. The row of 150 thus
    // gets the integer, and the line of 170 gets nothing at all.
    if (code == 4)
        out << 4.5 << 0.5;
    if (code == 4 && version <= 131)
        out << bool(recorded);
    else if (code == 4 && version <= 179)
        out << qint32(recorded);

    QDataStream in(record);
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> item(readPaintItem(in, version));
    QVERIFY(item);
    // All bytes have to be used up: with several items in a row, the rest would be read as the
    // start of the next.
    QVERIFY(in.atEnd());
    QCOMPARE(item->shapeCode(), Shape::Arrow);
    QTEST(item->shapeStyles(), "styles");
}

void TestLineItems::keepsHeadsOfFormerLine()
{
    ArrowPaintItem line(true);
    line.setShapeStyles(ArrowHeadDot);
    const QByteArray state = line.toBytes();
    // Cleared in between, so that the head can come from nowhere but the bytes.
    line.setShapeStyles(0);
    line.restoreFromBytes(state);
    QCOMPARE(line.shapeStyles(), int(ArrowHeadDot));
}

QTEST_MAIN(TestLineItems)
#include "tst_lineitems.moc"
