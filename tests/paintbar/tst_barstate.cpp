/*
 * Drives a paint bar through its setters, combo boxes and buttons, and checks the resulting
 * parameters, signals and output requests. init() writes the settings and then makes a new bar for
 * each test, in this order because the number of pens is fixed when the bar is made. Many setters
 * work on the current tool, so tests call setShape() first; calling it again with the same tool
 * switches that tool off unless tools are kept. In followsSelectedItem() the data goes the other
 * way, from a drawn item into the bar.
 */
#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/colorboard.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/colordialog.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QComboBox>
#include <QPushButton>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include <memory>

namespace {

// Selects the entry by its data and not by its position, so the tests don't depend on the order of
// the entries. The box is found by its object name, which must exist, as the pointer isn't
// checked.
void choose(const PaintBar &bar, const char *comboBox, uint value)
{
    auto *box = bar.paramBarWindow()->findChild<QComboBox *>(comboBox);
    box->setCurrentIndex(box->findData(value));
}

} // namespace

// What the toolbar remembers for each tool, and what it tells about its changes.
class BarStateTest : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void init()
    {
        // Written again before each test, since some tests change these values and the settings
        // outlive the bar.
        Settings::instance()->setValue(keys::interfaceSeparateColorsForShapes, false);
        Settings::instance()->setValue(keys::interfaceMaxPens, 2);
        Settings::instance()->setValue(keys::outputCopyAsFileTrigger, 2);
        Settings::instance()->setValue(keys::outputShadowWidth, 32);
        m_host = std::make_unique<QWidget>();
        m_bar = new PaintBar(m_host.get(), Qt::Tool);
    }

    // The bar was made with this host and goes with it, so m_bar must not be used again until
    // init() has made the next one.
    void cleanup() { m_host.reset(); }

    void switchesTools()
    {
        QStringList log;
        connect(m_bar, &PaintBar::shapeAboutToChange, this, [&](Shape shape) {
            // Asking the bar for its shape inside the slot proves that the signal comes before the
            // change: currentShape() must still give the former tool.
            log.append(QString("from %1 to %2").arg(int(m_bar->currentShape())).arg(int(shape)));
        });
        connect(m_bar, &PaintBar::editToggled, this, [&](bool on) { log.append(on ? "on" : "off"); });
        connect(m_bar, &PaintBar::shapeChanged, this, [&](Shape shape) { log.append(QString::number(int(shape))); });
        // Returns what was logged since the last call and empties the log, so each check sees only
        // the signals of its own step.
        const auto taken = [&log] { return std::exchange(log, {}).join(' '); };

        m_bar->setShape(Shape::NoShape);
        QCOMPARE(taken(), QString());
        m_bar->setShape(Shape::Pencil);
        // The order is fixed: announcement, editToggled, shapeChanged. The toggle comes only on
        // the way from no tool to a tool or back, so the change from 5 to 7 below has none.
        QCOMPARE(taken(), QString("from 0 to 5 on 5"));
        m_bar->setShape(Shape::Text);
        QCOMPARE(taken(), QString("from 5 to 7 7"));
        m_bar->setKeepTool(true);
        m_bar->setShape(Shape::Text);
        QCOMPARE(taken(), QString());
        m_bar->setKeepTool(false);
        m_bar->setShape(Shape::Text); // once more: off
        QCOMPARE(taken(), QString("from 7 to 0 off 0"));

        // Steps wrap around: one back from no tool is Eraser, and three forward from there lead
        // past the end to Arrow.
        m_bar->setToNextShape(-1);
        QCOMPARE(m_bar->currentShape(), Shape::Eraser);
        m_bar->setToNextShape(3);
        QCOMPARE(m_bar->currentShape(), Shape::Arrow);
        // An index beyond the tools is ignored, while a negative one means no tool.
        m_bar->setShapeByIndex(10);
        QCOMPARE(m_bar->currentShape(), Shape::Arrow);
        m_bar->setShapeByIndex(-5);
        QCOMPARE(m_bar->currentShape(), Shape::NoShape);
    }

    void limitsPens_data()
    {
        QTest::addColumn<int>("setting");
        QTest::addColumn<int>("pens");
        QTest::newRow("none") << 0 << 1;
        QTest::newRow("three") << 3 << 3;
        // The setting is limited to the range from 1 to 5, so 0 gives one pen and 9 gives five.
        QTest::newRow("many") << 9 << 5;
    }

    void limitsPens()
    {
        QFETCH(int, setting);
        QFETCH(int, pens);
        Settings::instance()->setValue(keys::interfaceMaxPens, setting);
        // The bar from init() already has its two pens, so the setting needs a new one. The host
        // is declared first so that the bar is destroyed before it; the other way round the host
        // would delete a child that lives on the stack.
        QWidget host;
        PaintBar bar(&host, Qt::Tool);
        QCOMPARE(bar.toolParams(Shape::Pencil).penWidths.size(), pens);
        QCOMPARE(bar.toolParams(Shape::Text).penWidths.size(), 1);
        QCOMPARE(bar.penWidthAt(Shape::LegacyLine, -1), 0.0); // has none
    }

    void keepsPensOfEachTool()
    {
        m_bar->setShape(Shape::RectEllipse);
        QSignalSpy widths(m_bar, &PaintBar::penWidthChanged);
        QSignalSpy changes(m_bar, &PaintBar::parameterChanged);
        // Pen 0 is selected, so a new width for pen 1 is stored without a signal. It shows up
        // later, when selectPen(1) reports 9.
        m_bar->setPenWidthAt(Shape::RectEllipse, 1, 9); // not the selected one
        QCOMPARE(widths.size(), 0);
        m_bar->setPenWidth(1000);
        QCOMPARE(widths, (QList<QVariantList>{{maxPenWidth(Shape::RectEllipse)}}));
        QCOMPARE(changes.size(), 1);
        m_bar->selectPen(1);
        QCOMPARE(widths.last(), QVariantList{9.0});
        // There are two pens, 0 and 1, so asking for pen 2 leaves pen 1 selected.
        m_bar->selectPen(2);
        QCOMPARE(m_bar->currentParams().penSlot, 1);
        m_bar->setShape(Shape::Pencil);
        QCOMPARE(m_bar->currentParams().penSlot, 0);
        QCOMPARE(m_bar->penWidthAt(Shape::Pencil, -1), defaultPenWidth(Shape::Pencil));

        m_bar->setShape(Shape::Highlighter);
        // A filled highlighter has no stroke and so no use for a pen width. Selecting a pen has to
        // end the fill, or the chosen width would have no effect.
        m_bar->setFillMode(FillMode::PenColorFill);
        QVERIFY(!m_bar->usesPenWidth());
        QVERIFY(m_bar->currentShapeHasFill());
        m_bar->selectPen(0); // a stroke again
        QVERIFY(m_bar->usesPenWidth());
        m_bar->setPenRadius(40);
        QCOMPARE(m_bar->currentParams().penRadius, 30);
        m_bar->setOutlineWidth(-1);
        QCOMPARE(m_bar->currentParams().outlineWidth, 0.0);
    }

    void combinesArrowHeads()
    {
        m_bar->setShape(Shape::Arrow);
        choose(*m_bar, "cbb_arrowStartStyle", 0x1000000);
        choose(*m_bar, "cbb_arrowEndStyle", 8);
        // The start style is in the high bits and the end style in the low ones, so both fit in
        // one number: 0x1000000 + 8 = 0x1000008.
        QCOMPARE(m_bar->currentParams().shapeStyles, 0x1000008);

        QVERIFY(m_bar->switchSubShape());
        QCOMPARE(m_bar->currentParams().shapeStyles, 0);
        QVERIFY(m_bar->switchSubShape());
        QCOMPARE(m_bar->currentParams().shapeStyles, 0x1000008);

        // This style can't be combined. Choosing it drops the end style 8, and choosing an end
        // style drops it in turn, which gives 8 and not 0x2000008.
        choose(*m_bar, "cbb_arrowStartStyle", 0x2000000); // stands alone
        QCOMPARE(m_bar->currentParams().shapeStyles, 0x2000000);
        choose(*m_bar, "cbb_arrowEndStyle", 8);
        QCOMPARE(m_bar->currentParams().shapeStyles, 8);
    }

    void sharesColorsButNotTheHighlightersAlpha()
    {
        m_bar->setShape(Shape::Highlighter);
        QCOMPARE(m_bar->currentParams().penColor.alpha(), 128);
        m_bar->setColor(QColor(0, 0, 255, 100));
        QCOMPARE(m_bar->toolParams(Shape::Pencil).penColor.blue(), 255);
        m_bar->setShape(Shape::Pencil);
        // With shared colours only red, green and blue are passed on. Pencil stays opaque, and the
        // highlighter gets its alpha of 100 back when it's selected again.
        QCOMPARE(m_bar->currentParams().penColor, QColor(0, 0, 255, 255));
        m_bar->setShape(Shape::Highlighter);
        QCOMPARE(m_bar->currentParams().penColor, QColor(0, 0, 255, 100));

        Settings::instance()->setValue(keys::interfaceSeparateColorsForShapes, true);
        m_bar->setShape(Shape::RectEllipse);
        m_bar->setColor(Qt::green);
        QCOMPARE(m_bar->toolParams(Shape::Highlighter).penColor, QColor(0, 0, 255, 100));
        QList<QColor> palette(5, Qt::black);
        // A new palette recolours the tools even though their colours are separate now; again the
        // highlighter keeps its alpha.
        m_bar->setCandidateColors(palette);
        QCOMPARE(m_bar->toolParams(Shape::Highlighter).penColor, QColor(0, 0, 0, 100));
        QCOMPARE(m_bar->currentParams().penColor, QColor(Qt::black));
    }

    void derivesFillAndOutline_data()
    {
        QTest::addColumn<QColor>("pen");
        QTest::addColumn<int>("fill");
        QTest::addColumn<QColor>("background");
        QTest::addColumn<int>("outlineMode");
        QTest::addColumn<QColor>("outline");
        const QColor pen(200, 0, 0, 60);
        QTest::newRow("none") << pen << 0 << QColor(Qt::transparent) << 0 << QColor(Qt::transparent);
        // The contrast to a dark pen is white and to a light one, as in the next row, a dark grey
        // of 32. The background has the alpha set for backgrounds, 100, while the outline takes
        // over that of the pen, 60.
        QTest::newRow("contrast") << pen << 1 << QColor(255, 255, 255, 100) << 1 << QColor(255, 255, 255, 60);
        QTest::newRow("contrast to light")
            << QColor(255, 255, 200) << 1 << QColor(32, 32, 32, 100) << 1 << QColor(32, 32, 32);
        QTest::newRow("white") << pen << 3 << QColor(255, 255, 255, 100) << 2 << QColor(255, 255, 255, 60);
        QTest::newRow("black") << pen << 4 << QColor(0, 0, 0, 100) << 3 << QColor(0, 0, 0, 60);
        QTest::newRow("custom") << pen << 5 << QColor(1, 2, 3, 100) << 4 << QColor(4, 5, 6, 60);
    }

    void derivesFillAndOutline()
    {
        QFETCH(QColor, pen);
        QFETCH(int, fill);
        QFETCH(int, outlineMode);
        m_bar->setShape(Shape::Text);
        m_bar->setCustomBackgroundColor(QColor(1, 2, 3));
        m_bar->setBackgroundColorAlpha(100);
        m_bar->setCustomOutlineColor(QColor(4, 5, 6));
        m_bar->setFillMode(FillMode(fill));
        m_bar->setOutlineMode(OutlineMode(outlineMode));
        QSignalSpy background(m_bar, &PaintBar::backgroundColorChanged);
        m_bar->setColor(pen);
        QTEST(m_bar->currentBackgroundColor(), "background");
        QTEST(m_bar->currentOutlineColor(), "outline");
        // One signal is due only in the row with the light pen, the only one with green in it,
        // where the contrast turns from white to grey. In the other rows the new pen leaves the
        // background as it was, so there must be no signal.
        QCOMPARE(background.size(), pen.green() && fill ? 1 : 0); // red on red contrasts as before
        // The toggling below starts from a visible outline, which the row without one doesn't
        // have.
        if (outlineMode == 0)
            return;
        m_bar->toggleOutline();
        QCOMPARE(m_bar->currentOutlineColor(), QColor(Qt::transparent));
        m_bar->toggleOutline();
        QTEST(m_bar->currentOutlineColor(), "outline");
    }

    void takesBackColorsOfCancelledDialog()
    {
        m_bar->setShape(Shape::Text);
        m_bar->setOutlineMode(OutlineMode::CustomOutline);
        const QColor former = m_bar->currentOutlineColor();
        QSignalSpy changes(m_bar, &PaintBar::outlineColorChanged);
        QSignalSpy picking(m_bar, &PaintBar::pickingColor);
        // The answer has to be prepared before the dialog opens, as the checks follow the call
        // directly. Blue is shown while the dialog is open, so the signal reports it, but
        // cancelling has to bring the former colour back.
        answerColorDialog(Qt::blue, false);
        m_bar->pickCustomOutlineColor();
        QVERIFY(changes.contains(QVariantList{QColor(Qt::blue)}));
        QCOMPARE(m_bar->currentOutlineColor(), former);
        QCOMPARE(picking, (QList<QVariantList>{{true}, {false}}));
        m_bar->setFillMode(FillMode::CustomFill);
        answerColorDialog(Qt::blue, true);
        m_bar->pickCustomBackgroundColor();
        QCOMPARE(m_bar->currentBackgroundColor(), QColor(Qt::blue));
    }

    void keepsLevelOfEachEffect()
    {
        m_bar->setShape(Shape::Pencil);
        m_bar->setEffect(Effect::Blur);
        QCOMPARE(m_bar->currentParams().effect, Effect::NoEffect);

        m_bar->setShape(Shape::Mosaic);
        // The level 1 is raised to the minimum of 3. Blur then comes with its own level of 6, and
        // switching back finds the 3 again.
        m_bar->setEffectLevel(1);
        QCOMPARE(m_bar->currentEffectLevel(), 3);
        QSignalSpy levels(m_bar, &PaintBar::effectLevelChanged);
        m_bar->switchEffect();
        QCOMPARE(m_bar->currentParams().effect, Effect::Blur);
        QCOMPARE(levels.last(), QVariantList{6});
        m_bar->switchEffect();
        QCOMPARE(m_bar->currentEffectLevel(), 3);

        m_bar->setShape(Shape::Magnifier);
        QCOMPARE(m_bar->effectLevelText(), QString("2.00"));
        // The level is a percentage: 200 is shown as 2.00. One step adds 20, and the other effect
        // has the same 220 after the switch.
        m_bar->increaseEffectLevel(1);
        m_bar->switchEffect();
        QCOMPARE(m_bar->currentEffectLevel(), 220); // one level for both
        m_bar->setEffectLevel(1000);
        QCOMPARE(m_bar->currentEffectLevel(), 600);
    }

    void scalesText()
    {
        m_bar->setShape(Shape::RectEllipse);
        const double rectWidth = m_bar->penWidthAt(Shape::RectEllipse, 0);
        m_bar->setFontScale("3");
        QCOMPARE(m_bar->penWidthAt(Shape::RectEllipse, 0), rectWidth);
        m_bar->setShape(Shape::Text);
        m_bar->setFontScale("3");
        // Scales count from 1, so scale 3 is two steps above the smallest width. Text that isn't a
        // number leaves the width alone.
        const double width = minPenWidth(Shape::Text) + 2 * penWidthStep(Shape::Text);
        QCOMPARE(m_bar->penWidthAt(Shape::Text, 0), width);
        m_bar->setFontScale("large");
        QCOMPARE(m_bar->penWidthAt(Shape::Text, 0), width);
    }

    void followsSelectedItem()
    {
        TestPaintView view;
        PaintBar *bar = view.paintBar();
        bar->setShape(Shape::RectEllipse);
        bar->setColor(QColor(10, 20, 30, 200));
        bar->selectPen(1);
        bar->setPenWidth(7);
        bar->setPenRadius(12);
        bar->setPenStyle(Qt::DashLine);
        bar->setSubShape(SubShape::Ellipse);
        view.drag({50, 50}, {200, 150});
        const PaintItem *item = view.paintScene()->currentItem();
        QVERIFY(item);
        const QByteArray before = item->toBytes();

        // Without a selection the following changes stay in the bar and don't reach the item,
        // whose bytes are compared at the end.
        view.paintScene()->clearSelection();
        bar->setShape(Shape::Pencil);
        bar->setColor(Qt::red);
        bar->setShape(Shape::RectEllipse);
        // Pen 1 is still selected here and loses its width of 7; then pen 0 is selected. Syncing
        // has to restore both the pen and its width, so neither check can pass by chance.
        bar->setPenWidth(2);
        bar->selectPen(0);
        bar->setPenRadius(0);
        bar->setPenStyle(Qt::SolidLine);
        bar->setSubShape(SubShape::Rectangle);
        bar->setShape(Shape::Pencil);

        bar->syncParamsFromItem(item);
        QCOMPARE(bar->currentShape(), Shape::RectEllipse);
        const ToolParams &params = bar->currentParams();
        QCOMPARE(params.penColor, QColor(10, 20, 30, 200));
        QCOMPARE(params.penSlot, 1);
        QCOMPARE(bar->penWidthAt(Shape::RectEllipse, -1), 7.0);
        QCOMPARE(params.penRadius, 12);
        QCOMPARE(params.penStyle, Qt::DashLine);
        QCOMPARE(params.subShape, SubShape::Ellipse);
        // Setting the bar from the item must not write anything back to the item.
        QCOMPARE(item->toBytes(), before);
        QVERIFY(!bar->isSyncingFromItem());
    }

    void takesCustomOutlineThatLooksLikeTheFormerOne()
    {
        const std::unique_ptr<PaintItem> text(createPaintItem(int(Shape::Text)));
        text->setOutlineMode(OutlineMode::CustomOutline);
        text->setOutlineColor(Qt::white);
        m_bar->setShape(Shape::Text);
        // White as a mode and white as a custom colour look the same. Syncing has to take over the
        // custom colour even though the visible one doesn't change.
        m_bar->setOutlineMode(OutlineMode::WhiteOutline);
        m_bar->syncParamsFromItem(text.get());
        QCOMPARE(m_bar->currentOutlineColor(), QColor(Qt::white));
    }

    void requestsOutput_data()
    {
        QTest::addColumn<QString>("button");
        QTest::addColumn<Qt::KeyboardModifiers>("modifiers");
        QTest::addColumn<bool>("shadow");
        QTest::addColumn<int>("flags");
        QTest::addColumn<int>("shadowWidth");
        const Qt::KeyboardModifiers none;
        const Qt::KeyboardModifiers ctrl = Qt::ControlModifier;
        QTest::newRow("copy") << "pb_copy" << none << false << 0x4 << 0;
        QTest::newRow("copy, decorated") << "pb_copy" << none << true << 0x4 << 32;
        // The flags add up: 0x4 for copying and 0x8 for doing it as a file give 0xC.
        QTest::newRow("copy as file") << "pb_copy" << Qt::KeyboardModifiers(Qt::AltModifier) << false << 0xC << 0;
        QTest::newRow("save quickly") << "pb_save" << Qt::KeyboardModifiers(Qt::ShiftModifier) << true << 0x200 << 32;
        // Ctrl reverses the decoration for one request: an enabled shadow is left out here, and a
        // disabled one is added in the next row. The switch itself stays as it was, which the last
        // check of requestsOutput() confirms.
        QTest::newRow("plain for once") << "pb_pin" << ctrl << true << 0x10 << 0;
        QTest::newRow("decorated for once") << "pb_save" << ctrl << false << 0x20 << 32;
        QTest::newRow("cancel") << "pb_cancel" << none << false << 0 << 0;
    }

    void requestsOutput()
    {
        QFETCH(QString, button);
        QFETCH(Qt::KeyboardModifiers, modifiers);
        QFETCH(bool, shadow);
        m_bar->enableShadowForOutput(shadow);
        Destination destination;
        connect(m_bar, qOverload<const Destination &>(&PaintBar::outputRequest), this,
                [&](const Destination &requested) { destination = requested; });
        m_host->show();
        m_bar->toolBarWindow()->show();
        QTest::mouseClick(m_bar->toolBarWindow()->findChild<QPushButton *>(button), Qt::LeftButton, modifiers);
        QTEST(int(destination.flags), "flags");
        QTEST(destination.decoration.shadowWidth, "shadowWidth");
        QCOMPARE(destination.decoration.borderWidth, 0);
        QCOMPARE(m_bar->isShadowForOutputEnabled(), shadow);
    }

    void decoratesForOneOutput()
    {
        m_bar->enableBorderForOutput(true);
        // Done twice, because the second round must not take the overridden state for the user's
        // choice. 0 means none and 1 the width from the settings, here 32; the -1 below returns to
        // the switches, with a border and no shadow.
        for (int output = 0; output < 2; ++output) {
            m_bar->setBorderWidthForOutput(0);
            m_bar->setShadowWidthForOutput(1);
        }
        QCOMPARE(m_bar->outputDecoration().borderWidth, 0);
        QCOMPARE(m_bar->outputDecoration().shadowWidth, 32);
        m_bar->setBorderWidthForOutput(-1);
        m_bar->setShadowWidthForOutput(-1);
        QCOMPARE(m_bar->outputDecoration().borderWidth, 1);
        QCOMPARE(m_bar->outputDecoration().shadowWidth, 0);
        QCOMPARE(m_bar->outputDecoration().shadowColor, QColor("#909090"));
        m_bar->setShadowWidthForOutput(2);
        QCOMPARE(m_bar->outputDecoration().shadowWidth, 4); // the smallest one
    }

    void hidesOutputOptions()
    {
        m_bar->enableShadowForOutput(true);
        m_bar->setBorderWidthForOutput(5);
        // Hidden options give plain output without being forgotten: the border of 5 is back as
        // soon as they are shown again.
        Settings::instance()->setValue(keys::interfaceHideOutputOptions, true);
        QCOMPARE(m_bar->outputDecoration().shadowWidth, 0);
        QCOMPARE(m_bar->outputDecoration().borderWidth, 0);
        Settings::instance()->setValue(keys::interfaceHideOutputOptions, false);
        QCOMPARE(m_bar->outputDecoration().borderWidth, 5);
    }

private:
    QTemporaryDir m_folder;
    std::unique_ptr<QWidget> m_host;
    PaintBar *m_bar = nullptr;
};

QTEST_MAIN(BarStateTest)
#include "tst_barstate.moc"
