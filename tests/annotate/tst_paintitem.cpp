#include "annotate/paintscene.h"
#include "annotate/rectellipsepaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/settings.h"
#include "support/formerrecord.h"
#include "support/testpaintview.h"

#include <QBuffer>
#include <QScopedValueRollback>
#include <QTest>

#include <cmath>
#include <memory>

// Handles, drags and records of single items.
class TestPaintItem : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Settings::init({}); }
    void findsHandles_data();
    void findsHandles();
    void resizes_data();
    void resizes();
    void keepsRatioAtTheEdgeOfTheImage();
    void movesWhileSpaceIsHeld();
    void turnsToRoundAngles_data();
    void turnsToRoundAngles();
    void constrainsLines_data();
    void constrainsLines();
    void keepsRecord();
    void readsFormerThinFrame();
    void readsFormerFormats_data();
    void readsFormerFormats();
    void refusesBrokenRecords_data();
    void refusesBrokenRecords();
    void givesToolsTheirWidths();
};

namespace {

// A rectangle whose handles have been seen.
class Rect : public RectEllipsePaintItem
{
public:
    explicit Rect(const QRectF &rect, const QList<QPointF> &points = {}, bool rectMode = true)
    {
        setUp();
        m_rectMode = rectMode;
        m_points = rectMode ? QList<QPointF>{rect.topLeft(), rect.bottomRight()} : points;
        m_finishTime = 1;
    }
    bool showsHandles() const override { return true; }
    bool isValid() const override { return rectMode() ? RectEllipsePaintItem::isValid() : true; }
    using PaintItem::m_modifiers;
    using PaintItem::m_points;
};

void drag(Rect &item, const QPointF &from, const QPointF &to, Qt::KeyboardModifiers modifiers = {})
{
    item.m_modifiers = modifiers;
    item.beginDrag(from);
    item.dragTo(to);
    item.endDrag();
}

} // namespace

void TestPaintItem::findsHandles_data()
{
    QTest::addColumn<QRectF>("rect");
    QTest::addColumn<QPointF>("pos");
    QTest::addColumn<int>("anchor");
    const QRectF large(0, 0, 200, 100);
    const QRectF tiny(0, 0, 8, 8);
    QTest::newRow("corner") << large << QPointF(0, 0) << int(AnchorPos::TopLeft);
    QTest::newRow("edge") << large << QPointF(200, 52) << int(AnchorPos::Right);
    QTest::newRow("outline") << large << QPointF(40, 100) << int(AnchorPos::Move);
    QTest::newRow("rotation disc") << large << QPointF(100, -16) << int(AnchorPos::Rotate);
    QTest::newRow("inside") << large << QPointF(50, 50) << int(AnchorPos::NoAnchor);
    QTest::newRow("outside") << large << QPointF(260, 50) << int(AnchorPos::NoAnchor);
    QTest::newRow("corner of a tiny one") << tiny << QPointF(0, 0) << int(AnchorPos::TopLeft);
    QTest::newRow("between handles of a tiny one") << tiny << QPointF(3, 0) << int(AnchorPos::Move);
}

void TestPaintItem::findsHandles()
{
    QFETCH(QRectF, rect);
    QFETCH(QPointF, pos);
    QFETCH(int, anchor);
    QCOMPARE(int(Rect(rect).hitTest(pos)), anchor);
}

void TestPaintItem::resizes_data()
{
    QTest::addColumn<QPointF>("from");
    QTest::addColumn<QPointF>("to");
    QTest::addColumn<Qt::KeyboardModifiers>("modifiers");
    QTest::addColumn<QRectF>("result");
    const Qt::KeyboardModifiers none;
    const Qt::KeyboardModifiers shift = Qt::ShiftModifier;
    const Qt::KeyboardModifiers ctrl = Qt::ControlModifier;
    QTest::newRow("click") << QPointF(201, 102) << QPointF(201, 102) << none << QRectF(0, 0, 200, 100);
    QTest::newRow("corner") << QPointF(0, 0) << QPointF(10, 20) << none << QRectF(10, 20, 190, 80);
    QTest::newRow("past the other corner") << QPointF(0, 0) << QPointF(220, 130) << none << QRectF(200, 100, 20, 30);
    QTest::newRow("left") << QPointF(0, 50) << QPointF(10, 70) << none << QRectF(10, 0, 190, 100);
    QTest::newRow("top") << QPointF(100, 0) << QPointF(90, 10) << none << QRectF(0, 10, 200, 90);
    QTest::newRow("right") << QPointF(200, 50) << QPointF(210, 70) << none << QRectF(0, 0, 210, 100);
    QTest::newRow("bottom") << QPointF(100, 100) << QPointF(90, 90) << none << QRectF(0, 0, 200, 90);
    QTest::newRow("corner, ratio") << QPointF(200, 100) << QPointF(240, 100) << shift << QRectF(0, 0, 240, 120);
    QTest::newRow("edge, ratio") << QPointF(200, 50) << QPointF(300, 50) << shift << QRectF(0, 0, 300, 150);
    QTest::newRow("edge, centre") << QPointF(200, 50) << QPointF(210, 50) << ctrl << QRectF(-10, 0, 220, 100);
    QTest::newRow("corner, centre and ratio")
        << QPointF(0, 0) << QPointF(-20, 0) << (shift | ctrl) << QRectF(-20, -10, 240, 120);
}

void TestPaintItem::resizes()
{
    QFETCH(QPointF, from);
    QFETCH(QPointF, to);
    QFETCH(Qt::KeyboardModifiers, modifiers);
    QFETCH(QRectF, result);
    Rect item({0, 0, 200, 100});
    drag(item, from, to, modifiers);
    QCOMPARE(item.rect(), result);
    QCOMPARE(item.m_points.first(), result.topLeft());
}

void TestPaintItem::keepsRatioAtTheEdgeOfTheImage()
{
    TestPaintView view(QSize(400, 300));
    view.show();
    QVERIFY(QTest::qWaitForWindowExposed(&view));
    auto *item = new Rect({200, 100, 100, 50});
    view.paintScene()->addPaintItem(item);
    drag(*item, {300, 150}, {600, 400}, Qt::ShiftModifier);
    QCOMPARE(item->rect(), QRectF(200, 100, 199, 99.5));
}

void TestPaintItem::movesWhileSpaceIsHeld()
{
    Rect item({0, 0, 200, 100});
    item.beginDrag({200, 100});
    item.dragTo({220, 120});
    QVERIFY(item.startSpaceMove());
    item.dragTo({230, 130});
    QCOMPARE(item.rect(), QRectF(0, 0, 220, 120));
    QCOMPARE(item.pos(), QPointF(10, 10));
    item.endSpaceMove();
    item.dragTo({240, 120});
    QCOMPARE(item.rect(), QRectF(0, 0, 240, 120));

    item.beginDrag({231.1, 111.1}); // the handle, at its very edge
    QVERIFY(item.startSpaceMove());
    item.endSpaceMove();
    item.dragTo({251.1, 131.1});
    QCOMPARE(item.rect(), QRectF(0, 0, 260, 140));
}

void TestPaintItem::turnsToRoundAngles_data()
{
    QTest::addColumn<QPointF>("to");
    QTest::addColumn<double>("angle");
    const auto at = [](double degrees) {
        return QPointF(100 * std::cos(qDegreesToRadians(degrees)), 100 * std::sin(qDegreesToRadians(degrees)));
    };
    QTest::newRow("near 30") << at(30.05) << 30.0;
    QTest::newRow("between") << at(30.2) << 30.2;
    QTest::newRow("back") << at(-20) << -20.0;
    QTest::newRow("centre") << QPointF() << 0.0;
    // Rounding makes the cosine of parallel vectors larger than 1.
    for (int i = 1; i <= 12; ++i)
        QTest::addRow("parallel %d", i) << QPointF(i, 0) * 1.1 << 0.0;
}

void TestPaintItem::turnsToRoundAngles()
{
    QFETCH(QPointF, to);
    QFETCH(double, angle);
    TestPaintView view(QSize(400, 300));
    view.show();
    QVERIFY(QTest::qWaitForWindowExposed(&view));
    view.paintBar()->setShape(Shape::RectEllipse);
    view.drag({100, 100}, {300, 200});
    view.render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
    const QGraphicsItem *item = view.paintScene()->currentItem()->graphicsItem();

    if (std::abs(to.x()) + std::abs(to.y()) < 20) { // whole pixels lie on one line with the centre
        view.press({200, 84});
        view.move({200, 150 - 5 * to.x()});
        QCOMPARE(item->rotation(), angle);
        return;
    }
    QVERIFY(std::abs(turnAngle({100, 0}, to) - angle) < 0.1);
}

void TestPaintItem::constrainsLines_data()
{
    QTest::addColumn<QPointF>("to");
    QTest::addColumn<QPointF>("result");
    QTest::newRow("horizontal") << QPointF(10, 4) << QPointF(10, 0);
    QTest::newRow("diagonal") << QPointF(10, 6) << QPointF(6, 6);
    QTest::newRow("steep diagonal") << QPointF(-6, 10) << QPointF(-6, 6);
    QTest::newRow("vertical") << QPointF(3, 10) << QPointF(0, 10);
}

void TestPaintItem::constrainsLines()
{
    QFETCH(QPointF, to);
    QFETCH(QPointF, result);
    Rect item({}, {QPointF(0, 0), QPointF(50, 50)}, false);
    item.m_modifiers = Qt::ShiftModifier;
    item.beginDrag({50, 50});
    item.dragTo(to);
    QCOMPARE(item.points().last(), result);
    item.applyConstraints(); // the key repeats
    QCOMPARE(item.points().last(), result);
    item.m_modifiers = {};
    item.applyConstraints();
    QCOMPARE(item.points().last(), to);
}

void TestPaintItem::keepsRecord()
{
    Rect item({1, 2, 30, 40});
    item.setColor(QColor(1, 2, 3, 4));
    item.setOutlineColor(Qt::blue);
    item.setPenWidth(7);
    item.setPenRadius(9);
    item.setPenStyle(Qt::DotLine);
    item.setFillMode(FillMode::TranslucentFill);
    item.setSubShape(SubShape::Ellipse);
    item.setShapeFlags(ShapeFlag::MagnifyAnnotations);
    item.setPos(5, 6);
    item.setRotation(33);
    item.setTransform(QTransform::fromScale(2, 2));

    const QByteArray record = writePaintItems({&item, &item});
    const QScopedValueRollback otherScale(uiScale, 2.0); // leaves pictures as they are
    const QList<PaintItem *> copies = readPaintItems(record);
    QCOMPARE(copies.size(), 2);
    for (PaintItem *copy : copies) {
        QCOMPARE(copy->shapeCode(), Shape::RectEllipse);
        QCOMPARE(copy->toBytes(), item.toBytes());
        delete copy;
    }
}

// Rectangles used to be kept with the outline that texts had last.
void TestPaintItem::readsFormerThinFrame()
{
    const auto bytesOf = [](double width) {
        QByteArray bytes;
        QDataStream(&bytes, QIODevice::WriteOnly) << width;
        return bytes;
    };
    Rect item({1, 2, 30, 40});
    QByteArray record = writePaintItems({&item});
    const qsizetype place = record.indexOf(bytesOf(-1));
    QVERIFY(place > 0);
    record.replace(place, sizeof(double), bytesOf(3));
    const QList<PaintItem *> copies = readPaintItems(record);
    QCOMPARE(copies.size(), 1);
    QCOMPARE(copies.first()->outlineWidth(), uiScale);
    delete copies.first();
}

static QByteArray formerRecord(int version, int code, int penSlot, double penWidth, bool isEllipse)
{
    FormerItem item;
    item.version = version;
    item.code = code;
    item.penSlot = penSlot;
    item.penWidth = penWidth;
    item.subShape = isEllipse;
    QByteArray record = item.toRecord();
    if (version >= 158 && version <= 186)
        record.append(char(isEllipse));
    return record;
}

void TestPaintItem::readsFormerFormats_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("code");
    QTest::addColumn<int>("penSlot");
    QTest::addColumn<double>("penWidth");
    QTest::addColumn<bool>("isFilled");
    QTest::addColumn<bool>("isEllipse");
    QTest::newRow("128") << 128 << 1 << 3 << 9.0 << false << false;
    QTest::newRow("140, thick pen") << 140 << 1 << 3 << 9.0 << false << false;
    QTest::newRow("140, filled") << 140 << 1 << 0 << 1.0 << true << false;
    QTest::newRow("157, ellipse") << 157 << 2 << 0 << 3.0 << true << true;
    for (int version : {150, 160, 170, 176, 178, 181, 186, 188, 189, 195, 201})
        QTest::addRow("%d", version) << version << 1 << 0 << 3.0 << true << (version > 157);
}

void TestPaintItem::readsFormerFormats()
{
    QFETCH(int, version);
    QFETCH(int, code);
    QFETCH(int, penSlot);
    QFETCH(double, penWidth);
    QFETCH(bool, isFilled);
    QFETCH(bool, isEllipse);
    const QByteArray record = formerRecord(version, code, penSlot, penWidth, isEllipse);
    QDataStream in(record);
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> item(readPaintItem(in, version));
    QVERIFY(item);
    QVERIFY(in.atEnd());
    QCOMPARE(item->rect(), QRectF(0, 0, 30, 20));
    QCOMPARE(item->graphicsItem()->pos(), QPointF(7, 8));
    QCOMPARE(item->penWidth(), penWidth);
    QCOMPARE(item->fillMode(), isFilled ? FillMode::PenColorFill : FillMode::NoFill);
    QCOMPARE(item->subShape(), isEllipse ? SubShape::Ellipse : SubShape::Rectangle);
    QCOMPARE(item->outlineMode(), version >= 190 ? OutlineMode::ContrastOutline : OutlineMode::NoOutline);
}

void TestPaintItem::refusesBrokenRecords_data()
{
    QTest::addColumn<QByteArray>("record");
    QTest::addColumn<int>("version");
    const QByteArray sound = formerRecord(201, 1, 0, 3.0, false);
    QTest::newRow("unknown kind") << formerRecord(201, 99, 0, 3.0, false) << 201;
    QTest::newRow("ellipse of its own") << formerRecord(158, 2, 0, 3.0, false) << 158;
    QTest::newRow("cut off") << sound.first(sound.size() - 4) << 201;
    QTest::newRow("width") << formerRecord(201, 1, 0, qQNaN(), false) << 201;
    QByteArray points = sound;
    points.replace(5, 4, "\xff\xff\xff\xff", 4);
    QTest::newRow("4 billion points") << points << 201;
    QByteArray rotation = sound;
    rotation.replace(rotation.size() - 8, 8, "\x7f\xf8\0\0\0\0\0\0", 8);
    QTest::newRow("rotation") << rotation << 201;
    FormerItem distant;
    distant.points = {{0, 0}, {1e300, 20}};
    QTest::newRow("endless") << distant.toRecord() << 201;
    distant.points = {{1e12, 0}, {1e12 + 30, 20}};
    QTest::newRow("out of reach") << distant.toRecord() << 201;
    FormerItem broad;
    broad.penWidth = 1e12;
    QTest::newRow("broad") << broad.toRecord() << 201;
}

void TestPaintItem::refusesBrokenRecords()
{
    QFETCH(QByteArray, record);
    QFETCH(int, version);
    QDataStream in(record);
    in.setVersion(recordStreamVersion);
    QVERIFY(!readPaintItem(in, version));
    QVERIFY(in.status() != QDataStream::Ok);
}

void TestPaintItem::givesToolsTheirWidths()
{
    QCOMPARE(maxPenWidth(Shape::Text), 9.125);
    QCOMPARE(maxPenWidth(Shape::Number), 9.12);
    QCOMPARE(arrowStyleFromLegacyIndex(10), 0x1000001);
    QCOMPARE(arrowStyleFromLegacyIndex(13), 1);
    QCOMPARE(shapeFromName(QStringLiteral("mosaic")), Shape::Mosaic);
    QVERIFY(!shapeFromName(QStringLiteral("Mosaic")));
}

QTEST_MAIN(TestPaintItem)
#include "tst_paintitem.moc"
