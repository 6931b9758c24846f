/*
 * Checks that a bar's parameters survive being saved and loaded, that records in older formats are
 * still understood, and that cut or altered ones don't upset the bar. TestBar passes a bar's
 * parameters through a data stream in both directions. OldRecord writes the fields of an older
 * format one by one, so the readsFormat tests must keep to the exact order and types of that
 * format. Both set the same stream version, since it decides how values such as fonts are encoded.
 */
#include "paintbar/colorboard.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QIODevice>
#include <QTemporaryDir>
#include <QTest>

#include <memory>

namespace {

constexpr int toolCount = 12;

// A bar with a host of its own.
struct TestBar
{
    explicit TestBar(int pens = 2)
    {
        // The setting must be written before the bar is made, as the bar takes its number of pens
        // from it then.
        Settings::instance()->setValue(keys::interfaceMaxPens, pens);
        bar = new PaintBar(&host, Qt::Tool);
    }
    PaintBar *operator->() const { return bar; }

    QByteArray record() const
    {
        QByteArray data;
        QDataStream stream(&data, QIODevice::WriteOnly);
        stream.setVersion(recordStreamVersion);
        bar->saveParams(stream);
        return data;
    }

    // The returned status tells of a failed read but not of bytes left over. These show in
    // isAllRead, so a test of a format has to check both.
    QDataStream::Status load(const QByteArray &data, uint version = recordFormat)
    {
        QDataStream stream(data);
        stream.setVersion(recordStreamVersion);
        bar->loadParams(stream, version);
        isAllRead = stream.atEnd();
        return stream.status();
    }

    QWidget host;
    PaintBar *bar;
    bool isAllRead = false;
};

// Writes records as former versions did.
class OldRecord
{
public:
    OldRecord() : m_stream(&data, QIODevice::WriteOnly) { m_stream.setVersion(recordStreamVersion); }

    // The type of the value decides what is written: an int takes four bytes, a bool one and a
    // double eight. So 3 and 3.0 can't stand for each other in a record.
    template <typename T> OldRecord &operator<<(const T &value)
    {
        m_stream << value;
        return *this;
    }

    OldRecord &addPens() { return *this << 2 << 3.0 << 5.0; }

    OldRecord &addCandidates()
    {
        *this << 4;
        for (int i = 0; i < 4; ++i)
            *this << QColor(i, i, i);
        return *this;
    }

    // Must be declared before m_stream: members are initialized in the order of their declaration,
    // and the stream is opened on this array.
    QByteArray data;

private:
    QDataStream m_stream;
};

} // namespace

class BarRecordTest : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void init() { Settings::instance()->setValue(keys::interfaceSeparateColorsForShapes, true); }

    void bringsEverythingBack()
    {
        TestBar source;
        source->setPenWidth(1); // no tool has a width of 0, which a record can't bring back
        source->setCandidateColors({Qt::green, Qt::red, Qt::blue, Qt::cyan, Qt::white});
        source->setFontFamily("DejaVu Sans Mono");
        source->setFontBold(true);
        source->enableBorderForOutput(true);
        // Effects, colours and styles go to the current tool, so each setShape() decides where the
        // values after it end up. Arrow comes last and is thus the current tool that the record
        // has to bring back.
        source->setShape(Shape::Mosaic);
        source->setEffect(Effect::Blur);
        source->setEffectLevel(17);
        source->setShape(Shape::Highlighter);
        source->setColor(QColor(1, 2, 3, 44));
        source->setShape(Shape::Arrow);
        source->setShapeStyles(0x1000008);
        source->setShapeStyles(0);
        // The pen is selected first, so that the width of 11 goes to pen 1. The -1 in penWidthAt()
        // below asks for the selected pen.
        source->selectPen(1);
        source->setPenWidth(11);
        source->setPenRadius(13);
        source->setOutlineWidth(3.5);
        source->setPenStyle(Qt::DotLine);
        source->setFillMode(FillMode::CustomFill);
        source->setOutlineMode(OutlineMode::CustomOutline);
        source->setCustomOutlineColor(Qt::yellow);
        source->setCustomBackgroundColor(Qt::magenta);
        source->setSubShape(SubShape::Ellipse);
        source->setShapeFlag(ShapeFlag::MagnifyAnnotations, true);

        TestBar copy;
        QCOMPARE(copy.load(source.record()), QDataStream::Ok);
        QVERIFY(copy.isAllRead);
        QCOMPARE(copy->currentShape(), Shape::Arrow);
        QCOMPARE(copy->currentParams().penStyle, Qt::DotLine);
        QCOMPARE(copy->penWidthAt(Shape::Arrow, -1), 11.0);
        QCOMPARE(copy->currentOutlineColor(), QColor(Qt::yellow));
        QCOMPARE(copy->toolParams(Shape::Highlighter).penColor, QColor(1, 2, 3, 44));
        QCOMPARE(copy->textFont().family(), QString("DejaVu Sans Mono"));
        QVERIFY(copy->isBorderForOutputEnabled());
        // Equal bytes also cover the saved values that have no check of their own above.
        QCOMPARE(copy.record(), source.record()); // and all the rest

        TestBar reset;
        // Unlike load(), this takes over the parameters of the tools but not the choice of the
        // current one.
        reset->copyParamsFrom(source.bar, true);
        QCOMPARE(reset->currentShape(), Shape::NoShape);
        QCOMPARE(reset->toolParams(Shape::Arrow).penRadius, 13);
    }

    void keepsChosenDecorationBehindForcedOne()
    {
        TestBar source;
        source->enableShadowForOutput(true);
        // These widths override the switches: 0 takes the shadow away and 1 adds a border, though
        // only the shadow is enabled. A record keeps the switches, so the next bar has the shadow.
        // copyParamsFrom() takes over the result instead, so the copy has the border.
        source->setShadowWidthForOutput(0);
        source->setBorderWidthForOutput(1);
        TestBar next;
        QCOMPARE(next.load(source.record()), QDataStream::Ok);
        QVERIFY(next->isShadowForOutputEnabled());
        QVERIFY(!next->isBorderForOutputEnabled());

        TestBar copy; // of a picture that was pinned by the same capture
        copy->copyParamsFrom(source.bar, true);
        QVERIFY(!copy->isShadowForOutputEnabled());
        QVERIFY(copy->isBorderForOutputEnabled());
    }

    void keepsItsNumberOfPens()
    {
        TestBar source(5);
        source->setShape(Shape::Pencil);
        source->setPenWidthAt(Shape::Pencil, 1, 23);
        // The record has five pens and pen 4 selected, but the reading bar has only two. The
        // selection moves to the last one left, pen 1, which keeps its own width of 23.
        source->selectPen(4);
        TestBar copy(2);
        QCOMPARE(copy.load(source.record()), QDataStream::Ok);
        QCOMPARE(copy->currentParams().penWidths.size(), 2);
        QCOMPARE(copy->currentParams().penSlot, 1);
        QCOMPARE(copy->penWidthAt(Shape::Pencil, -1), 23.0);
    }

    void readsFormat145()
    {
        OldRecord record;
        record << 3 << 7 << 8 << 9;
        record << QFont("Serif") << QColor(Qt::blue) << 10 << 200 << 90; // arrow heads, alphas
        // The single level 9 goes to two entries of the mosaic tool's levels. The arrow's width is
        // stored as a multiple of 0.28, so 1.12 comes back as 4. The last number is the current
        // tool, 4 for Arrow.
        record << true << true << 9 << 0.28 * 4 << 1.25 << 4;
        TestBar bar;
        QCOMPARE(bar.load(record.data, 145), QDataStream::Ok);
        QVERIFY(bar.isAllRead);
        QCOMPARE(bar->currentShape(), Shape::Arrow);
        QCOMPARE(bar->currentParams().shapeStyles, 0x1000001);
        QCOMPARE(bar->penWidthAt(Shape::Arrow, 0), 4.0);
        QCOMPARE(bar->penWidthAt(Shape::Text, 0), 1.25);
        QCOMPARE(bar->toolParams(Shape::Number).penColor, QColor(Qt::blue));
        QCOMPARE(bar->toolParams(Shape::Mosaic).effect, Effect::Blur);
        QCOMPARE(bar->toolParams(Shape::Mosaic).effectLevels, (QList<int>{0, 9, 9, 0, 0}));
    }

    void readsFormat150()
    {
        OldRecord record;
        record << toolCount;
        // Each tool has pen 1 selected, hence the width of 5 below. Only tool 8, Mosaic, has its
        // second value set, which has to become PenColorFill.
        for (int i = 0; i < toolCount; ++i)
            (record << 1 << (i == 8)).addPens();
        record << QFont("Serif") << QColor(Qt::blue) << 0 << 200 << 90;
        record << false << false << 9 << 2; // an ellipse
        TestBar bar;
        QCOMPARE(bar.load(record.data, 150), QDataStream::Ok);
        QVERIFY(bar.isAllRead);
        QCOMPARE(bar->currentShape(), Shape::RectEllipse);
        QCOMPARE(bar->currentParams().subShape, SubShape::Ellipse);
        QCOMPARE(bar->penWidthAt(Shape::RectEllipse, -1), 5.0);
        QCOMPARE(bar->toolParams(Shape::Mosaic).fillMode, FillMode::PenColorFill);
        QCOMPARE(bar->toolParams(Shape::Mosaic).effect, Effect::Pixelate);
        QCOMPARE(bar->toolParams(Shape::Magnifier).effect, Effect::SmoothMagnify); // not in the record
        QCOMPARE(bar->toolParams(Shape::Magnifier).shapeStyles, 2);
    }

    void readsFormat170()
    {
        OldRecord record;
        record << toolCount;
        // The red part equals the number of the tool, so the colour (5, 0, 0) shows that Pencil,
        // number 5, got its own entry and not a neighbour's.
        for (int i = 0; i < toolCount; ++i)
            (record << 0 << 0 << QColor(i, 0, 0)).addPens();
        record.addCandidates() << 1 << QFont("Serif") << 0 << 200 << 90;
        record << true << 2 << 9 << 10 << 5;
        TestBar bar;
        QCOMPARE(bar.load(record.data, 170), QDataStream::Ok);
        QVERIFY(bar.isAllRead);
        QCOMPARE(bar->currentShape(), Shape::Pencil);
        QCOMPARE(bar->currentParams().penColor, QColor(5, 0, 0));
        QCOMPARE(bar->currentParams().customBackgroundColor, QColor(Qt::black));
        QCOMPARE(bar->toolParams(Shape::RectEllipse).subShape, SubShape::Ellipse);
        const ToolParams &text = bar->toolParams(Shape::Text);
        QCOMPARE(text.lastFillMode, FillMode::BlackFill);
        // The alpha of 210 isn't taken from the record, whose numbers in this place are 200 and
        // 90.
        QCOMPARE(text.customBackgroundColor, QColor(0, 0, 0, 210));
        QCOMPARE(text.outlineMode, OutlineMode::BlackOutline);
        QCOMPARE(bar->toolParams(Shape::Number).customBackgroundColor, QColor(0, 0, 0, 210));
        // The record has two levels here, 9 and 10, where formats 145 and 150 have one that is
        // used twice.
        QCOMPARE(bar->toolParams(Shape::Mosaic).effectLevels, (QList<int>{0, 9, 10, 0, 0}));
    }

    void readsFormat185_data()
    {
        QTest::addColumn<int>("tool");
        QTest::addColumn<int>("styles");
        // The record gives the Arrow entry the style 10 in both rows. Only the current tool at its
        // end differs: with 4 the style becomes 0x1000001, with 3 the arrow is left without heads.
        QTest::newRow("arrow") << 4 << 0x1000001;
        QTest::newRow("line") << 3 << 0;
    }

    void readsFormat185()
    {
        QFETCH(int, tool);
        OldRecord record;
        record << toolCount;
        for (int i = 0; i < toolCount; ++i) {
            record << 0 << 0 << 3 << QColor(Qt::red) << QColor(Qt::green) << QColor(Qt::white);
            (record << 6 << 1.5 << 2 << (i == 4 ? 10 : 1)).addPens();
        }
        record.addCandidates() << 0 << QFont("Serif") << 200 << 90;
        record << false << 1 << 9 << 10 << true << false << 2 << tool;
        TestBar bar;
        QCOMPARE(bar.load(record.data, 185), QDataStream::Ok);
        QVERIFY(bar.isAllRead);
        QCOMPARE(int(bar->currentShape()), tool);
        QTEST(bar->toolParams(Shape::Arrow).shapeStyles, "styles");
        QCOMPARE(bar->toolParams(Shape::Arrow).lastOutlineMode, OutlineMode::WhiteOutline);
        QVERIFY(bar->toolParams(Shape::Magnifier).shapeFlags.testFlag(ShapeFlag::MagnifyAnnotations));
        QVERIFY(bar->isShadowForOutputEnabled());
        QVERIFY(!bar->isBorderForOutputEnabled());
    }

    void readsFormat195()
    {
        OldRecord record;
        record << toolCount;
        for (int i = 0; i < toolCount; ++i) {
            record << 0 << 1 << 3 << QColor(Qt::red) << QColor(Qt::green) << QColor(Qt::blue);
            (record << 6 << 1.5 << 2 << 0x10 << (i == 7 ? 1 : 0) << 1).addPens();
            // The effect comes first, then a list of five levels. Mosaic keeps the whole list,
            // Magnifier only its first entry, 11, since its effects share one level.
            record << 2 << 5 << 11 << 12 << 13 << 14 << 15;
        }
        record.addCandidates() << QFont("Serif") << 200 << 90 << 8 << false << true << 2 << 7;
        TestBar bar;
        QCOMPARE(bar.load(record.data, 195), QDataStream::Ok);
        QVERIFY(bar.isAllRead);
        QCOMPARE(bar->currentParams().outlineMode, OutlineMode::CustomOutline);
        QCOMPARE(bar->toolParams(Shape::Pencil).outlineMode, OutlineMode::NoOutline);
        // Taken over as it is, whereas the 10 of format 185 has to be converted.
        QCOMPARE(bar->toolParams(Shape::Arrow).shapeStyles, 0x10);
        QCOMPARE(bar->toolParams(Shape::Mosaic).effectLevels, (QList<int>{11, 12, 13, 14, 15}));
        QCOMPARE(bar->toolParams(Shape::Magnifier).effectLevels, (QList<int>{11}));
        bar->setShape(Shape::Magnifier);
        QCOMPARE(bar->currentEffectLevel(), 11); // blur: within its limits
    }

    void survivesDamage()
    {
        TestBar source;
        source->setShape(Shape::Pencil);
        source->setColor(Qt::green);
        const QByteArray record = source.record();
        TestBar copy;
        const QColor former = copy->toolParams(Shape::Text).penColor;
        // Lengths of 0, 41, 82 and so on stay below the full size, so the end is missing each
        // time. Such a load has to fail and leave the bar as it was, even if the first tools could
        // be read.
        for (int length = 0; length < record.size(); length += 41) {
            QVERIFY(copy.load(record.first(length)) != QDataStream::Ok);
            QCOMPARE(copy->currentShape(), Shape::NoShape);
            QCOMPARE(copy->toolParams(Shape::Text).penColor, former);
        }

        QByteArray huge = record;
        // The record begins with the count as a four-byte integer, here 2147483647. Loading has to
        // fail on it instead of trying to read that many tools.
        huge.replace(0, 4, QByteArray::fromHex("7fffffff")); // number of tools
        QVERIFY(copy.load(huge) != QDataStream::Ok);
        for (int i = 0; i < record.size(); i += 7) {
            QByteArray damaged = record;
            // One byte is inverted in a fresh copy each time. The status isn't checked, because
            // the result may still be a readable record. What matters is that levels and widths
            // stay within their limits for each tool.
            damaged[i] = char(damaged[i] ^ 0xFF);
            copy.load(damaged);
            for (const int tool : shapeToolOrder) {
                copy->setShape(tool);
                const int level = copy->currentEffectLevel();
                QVERIFY(level >= 0 && level <= 600);
                QVERIFY(copy->penWidthAt(Shape(tool), -1) <= maxPenWidth(Shape(tool)));
            }
        }
    }

private:
    QTemporaryDir m_folder;
};

QTEST_MAIN(BarRecordTest)
#include "tst_barrecord.moc"
#include "utils/files/recordfile.h"
