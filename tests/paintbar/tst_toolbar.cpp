/*
 * Tests PaintBar, which shows a bar of tools and, below it, a bar with the parameters of the
 * chosen tool. Before each test function init() builds a new bar under a plain host widget, and
 * the tests reach the buttons, popups and sliders by object name under that host. Input goes in as
 * clicks, wheel and key events; the results are read from the parameters, the signals and the
 * geometry. Some tests build a bar of their own, where the window flags, the host or the global
 * scale matter.
 */
#include "paintbar/paintbar.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"
#include "ui/icons/arrowpath.h"
#include "ui/theme/themer.h"

#include <QComboBox>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPointer>
#include <QPushButton>
#include <QSignalSpy>
#include <QSlider>
#include <QTemporaryDir>
#include <QTest>
#include <QTranslator>
#include <QWheelEvent>

#include <memory>

namespace {

// With these flags the bars are windows of their own; the tests for bars inside their host pass
// Qt::SubWindow instead.
constexpr Qt::WindowFlags windowFlags = Qt::Tool | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint;

// Sends one event per step. 120 is the angle of one usual wheel notch, and its sign gives the
// direction: turnWheel(label, -3) sends three events of -120. sendEvent() delivers at once, so the
// effect can be checked right after the call.
void turnWheel(QWidget *widget, int steps)
{
    for (int i = 0; i < qAbs(steps); ++i) {
        QWheelEvent event({5, 5}, widget->mapToGlobal(QPointF(5, 5)), {}, {0, steps > 0 ? 120 : -120}, Qt::NoButton,
                          Qt::NoModifier, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(widget, &event);
    }
}

class ShoutingTranslator : public QTranslator
{
public:
    // A translator without a loaded file calls itself empty by default, and Qt then announces no
    // change of language when it is installed.
    bool isEmpty() const override { return false; }
    QString translate(const char *, const char *text, const char *, int) const override
    {
        return QString::fromUtf8(text).toUpper();
    }
};

} // namespace

// The widgets of the toolbar: what they change, how they follow the tool and where the bars stand.
class ToolBarTest : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        Themer::setThemeColor(Qt::blue);
    }

    // Qt Test calls this before each test function, and barsGoWithTheirOpenPopups() also calls it
    // itself. Assigning the new host destroys a former one together with its bar.
    void init()
    {
        Settings::instance()->setValue(keys::interfaceSeparateColorsForShapes, false);
        QCursor::setPos(1000, 10); // over none of the bars
        m_host = std::make_unique<QWidget>();
        m_bar = new PaintBar(m_host.get(), windowFlags);
    }

    // The bar is destroyed with its host, so m_bar is invalid from here until the next init().
    void cleanup() { m_host.reset(); }

    void startsWithoutTool()
    {
        QVERIFY(!m_bar->isShown());
        QVERIFY(m_bar->paramBarWindow()->isHidden());
        QCOMPARE(m_bar->currentShape(), Shape::NoShape);
        QVERIFY(!button("pb_undo")->isEnabled() && !button("pb_redo")->isEnabled());
        QVERIFY(button("pb_none")->isHidden() && button("pb_share")->isHidden());
    }

    void buttonsSwitchTools()
    {
        const std::pair<const char *, Shape> tools[] = {
            {"pb_rectEllipse", Shape::RectEllipse}, {"pb_arrow", Shape::Arrow},       {"pb_pencil", Shape::Pencil},
            {"pb_highlight", Shape::Highlighter},   {"pb_mosaic", Shape::Mosaic},     {"pb_text", Shape::Text},
            {"pb_number", Shape::Number},           {"pb_magnify", Shape::Magnifier}, {"pb_eraser", Shape::Eraser}};
        m_bar->show();
        // Each click moves from one tool to the next without switching the former off first; the
        // parameter bar has to stay visible throughout.
        for (const auto &[name, tool] : tools) {
            button(name)->click();
            QCOMPARE(m_bar->currentShape(), tool);
            QVERIFY(m_bar->paramBarWindow()->isVisible());
        }
        button("pb_eraser")->click(); // once more: off
        QCOMPARE(m_bar->currentShape(), Shape::NoShape);
        QVERIFY(!button("pb_eraser")->isChecked());
        QVERIFY(m_bar->isShown() && !m_bar->paramBarWindow()->isVisible());
    }

    void wheelStepsValues_data()
    {
        QTest::addColumn<Shape>("tool");
        QTest::addColumn<QString>("widget");
        QTest::addColumn<bool>("checked");
        // How to read the watched value from the parameters. This lets a single test body serve
        // values that lie in different fields, or in a list.
        QTest::addColumn<std::function<double(const ToolParams &)>>("value");
        QTest::addColumn<double>("change");
        using Value = std::function<double(const ToolParams &)>;
        const Value secondPen = [](const ToolParams &p) { return p.penWidths.value(1); };
        const Value radius = [](const ToolParams &p) { return p.penRadius; };
        const Value outline = [](const ToolParams &p) { return p.outlineWidth; };
        // The levels are kept per effect, so this reads the one of the effect that is current at
        // the time of the call.
        const Value level = [](const ToolParams &p) { return p.effectLevels.value(int(p.effect)); };
        QTest::newRow("pen") << Shape::Pencil << "pb_pen1" << false << secondPen << 3.0;
        QTest::newRow("corner") << Shape::RectEllipse << "pb_rect" << true << radius << 3.0;
        // While its button is unchecked, the wheel must not change the outline; the next row
        // checks the button first and then expects three steps of 0.2, together 0.6.
        QTest::newRow("no outline") << Shape::Text << "pb_outlined" << false << outline << 0.0;
        QTest::newRow("outline") << Shape::Text << "pb_outlined" << true << outline << 0.6;
        QTest::newRow("no background") << Shape::Text << "pb_background" << false << radius << 0.0;
        QTest::newRow("background") << Shape::Text << "pb_background" << true << radius << 3.0;
        QTest::newRow("effect") << Shape::Mosaic << "pb_effectPreview" << false << level << 3.0;
        // The label beside the preview takes the wheel too and has to change the same level.
        QTest::newRow("effect's value") << Shape::Mosaic << "lb_effectLevelLabel" << false << level << 3.0;
    }

    void wheelStepsValues()
    {
        QFETCH(Shape, tool);
        QFETCH(QString, widget);
        QFETCH(bool, checked);
        QFETCH(std::function<double(const ToolParams &)>, value);
        QFETCH(double, change);
        m_bar->setShape(tool);
        auto *target = m_host->findChild<QWidget *>(widget);
        if (checked)
            qobject_cast<QPushButton *>(target)->setChecked(true);
        // Read only after the button has been checked, so that a change made by the checking
        // itself isn't counted as a wheel step.
        const double before = value(m_bar->currentParams());
        turnWheel(target, 3);
        // QCOMPARE compares doubles with a tolerance, which a sum of steps such as 0.2 needs.
        QCOMPARE(value(m_bar->currentParams()), before + change);
    }

    void popupsBelongToCheckedButtons()
    {
        m_bar->setShape(Shape::Text);
        auto *background = button("pb_background");
        QVERIFY(!background->menu());
        background->setChecked(true);
        QVERIFY(background->menu());
        QVERIFY(m_bar->currentParams().fillMode != FillMode::NoFill);

        // The wheel over a caption moves its slider, and so does a typed number.
        QMenu *menu = background->menu();
        menu->popup({300, 300});
        const QList<QSlider *> sliders = menu->findChildren<QSlider *>();
        QCOMPARE(sliders.size(), 2);
        // The order in which findChildren() returns the two sliders isn't relied on: the one that
        // reaches 255 is for the alpha.
        QSlider *opacity = sliders[0]->maximum() == 255 ? sliders[0] : sliders[1];
        QSlider *radius = sliders[0]->maximum() == 255 ? sliders[1] : sliders[0];
        for (QLabel *label : menu->findChildren<QLabel *>()) {
            // A caption names its slider in this property. Labels without it yield null, which
            // never equals the opacity slider.
            if (label->property("WheelProxy").value<QSlider *>() == opacity)
                turnWheel(label, -3);
        }
        // Three steps down of 5 each take the alpha from 210 to 195. The other slider stays at 5,
        // so the wheel reached only its own.
        QCOMPARE(m_bar->currentBackgroundColor().alpha(), 210 - 15);
        QCOMPARE(radius->value(), 5);
        auto *edit = menu->findChild<QLineEdit *>();
        // With the old number selected, the typed text replaces it instead of being added to it.
        edit->selectAll();
        // Only 17 may arrive: the letter is refused, and 178 doesn't take effect either.
        QTest::keyClicks(edit, "17x8");
        QCOMPARE(m_bar->currentParams().penRadius, 17);
        menu->close();

        // Unchecking takes the popup away and turns the fill off, as checking did the opposite
        // above.
        background->setChecked(false);
        QVERIFY(!background->menu());
        QCOMPARE(m_bar->currentParams().fillMode, FillMode::NoFill);
    }

    void keysPassOpenPopups_data()
    {
        QTest::addColumn<Qt::WindowFlags>("flags");
        QTest::newRow("bars in the view") << (Qt::SubWindow | Qt::FramelessWindowHint);
        QTest::newRow("bars as windows") << windowFlags;
    }

    void keysPassOpenPopups()
    {
        // Stands for the view that owns the bars and counts the undo keys that reach it.
        struct View : QWidget
        {
            int undone = 0;
            void keyPressEvent(QKeyEvent *event) override { undone += event->matches(QKeySequence::Undo); }
        } view;
        QFETCH(Qt::WindowFlags, flags);
        // Declared after the view, so it is destroyed first and leaves its parent's list of
        // children before the view deletes what remains there.
        PaintBar bar(&view, flags);
        bar.setShape(Shape::RectEllipse);
        // The key goes straight to the menu, which would have the keyboard while open. The macro
        // below waits, so the view may also receive it from the event loop.
        QTest::keyClick(view.findChild<QPushButton *>("pb_rect")->menu(), Qt::Key_Z, Qt::ControlModifier);
        QTRY_COMPARE(view.undone, 1);
    }

    // As when a pinned window is closed by a key.
    void barsGoWithTheirOpenPopups()
    {
        for (const char *name : {"pb_more", "pb_rect"}) {
            // The end of each round destroys the host, so every popup needs a new bar.
            init();
            m_bar->setShape(Shape::RectEllipse);
            m_bar->updatePaintRect({300, 100, 700, 400}, 2, 6);
            m_bar->show();
            // QPointer turns null when the menu is destroyed, which makes the check after the
            // reset possible.
            const QPointer<QMenu> menu = button(name)->menu();
            QVERIFY(menu);
            menu->popup({100, 100});
            // The popup must really be on the screen when the host goes, else this would only test
            // a closed menu.
            QVERIFY(QTest::qWaitForWindowExposed(menu));
            m_host.reset();
            QVERIFY(!menu);
        }
    }

    void cornersOfOtherToolsStay()
    {
        m_bar->setShape(Shape::RectEllipse);
        m_bar->setPenRadius(20);
        // The radius of 20 went to the rectangle tool alone; the text tool still has its 5.
        QCOMPARE(m_bar->toolParams(Shape::Text).penRadius, 5);
    }

    // Widgets that only follow the tool don't choose anything.
    void switchingToolsChangesNoParameter()
    {
        // This spy watches from the start, while the two further down begin only after the clicks
        // and setShapeStyles(), which are choices and may emit.
        const QSignalSpy outlineChanged(m_bar, &PaintBar::outlineWidthChanged);
        m_bar->setShape(Shape::Highlighter);
        button("pb_rectFill")->click();
        m_bar->setShape(Shape::Mosaic);
        button("pb_ellipseFill")->click();
        QCOMPARE(m_bar->currentParams().subShape, SubShape::Ellipse);
        m_bar->setShape(Shape::Arrow);
        // The style of the arrow's start lies in shifted bits, and the combo box carries its data
        // in the same shifted form, so both can be compared directly below.
        m_bar->setShapeStyles(ArrowHeadFancy << arrowStartShift);

        const QSignalSpy fillChanged(m_bar, &PaintBar::fillModeChanged);
        const QSignalSpy stylesChanged(m_bar, &PaintBar::shapeStylesChanged);
        // The highlighter was given the filled rectangle and the mosaic the filled ellipse, so the
        // shared buttons have to change their check marks on the way without emitting anything.
        for (Shape tool : {Shape::Highlighter, Shape::Mosaic, Shape::Eraser, Shape::Highlighter, Shape::Arrow})
            m_bar->setShape(tool);
        QCOMPARE(fillChanged.count(), 0);
        QCOMPARE(stylesChanged.count(), 0);
        QCOMPARE(outlineChanged.count(), 0);
        QCOMPARE(m_host->findChild<QComboBox *>("cbb_arrowStartStyle")->currentData().toInt(),
                 ArrowHeadFancy << arrowStartShift);
        m_bar->setShape(Shape::Mosaic);
        QVERIFY(button("pb_ellipseFill")->isChecked());
    }

    void standsAroundTheArea()
    {
        const QSignalSpy scaleChanged(m_bar, &PaintBar::dpiChanged);
        m_bar->updatePaintRect({300, 100, 700, 400}, 2, 6);
        m_bar->show();
        QVERIFY(m_bar->isShown());
        const QRect tools = m_bar->toolBarWindow()->geometry();
        // QRect::right() is the last pixel inside: 300 + 700 - 1 = 999. Likewise the area's bottom
        // is 100 + 400 - 1 = 499, and the two distances 2 and 6 put the bar at 507.
        QCOMPARE(tools.right(), 999);
        QCOMPARE(tools.top(), 499 + 2 + 6);
        QCOMPARE(tools.size(), m_bar->toolBarWindow()->sizeHint());

        // In place at once, before the layouts hear of the widgets that come and go.
        for (Shape tool : {Shape::Text, Shape::Eraser, Shape::Magnifier}) {
            m_bar->setShape(tool);
            const QRect params = m_bar->paramBarGlobalRect();
            // bottomLeft() still belongs to the tool bar, so an offset of 3 leaves two free pixel
            // rows between the bars.
            QCOMPARE(params.topLeft(), tools.bottomLeft() + QPoint(0, 3));
            // Lets the event loop run so that the layouts catch up; afterwards the rectangle must
            // still be the one computed at once.
            QTest::qWait(1);
            QCOMPARE(m_bar->paramBarGlobalRect(), params);
            QCOMPARE(params.size(), m_bar->paramBarWindow()->sizeHint());
        }
        QCOMPARE(m_bar->barGeometries().size(), 2);
        QCursor::setPos(m_bar->paramBarGlobalRect().center());
        QVERIFY(m_bar->containsCursor());
        // Hiding the bars also gives up the tool, and the pointer, which still rests where the
        // parameter bar was, no longer counts as being over a bar.
        m_bar->hide();
        QVERIFY(!m_bar->containsCursor());
        QCOMPARE(m_bar->currentShape(), Shape::NoShape);
        QCOMPARE(scaleChanged.count(), 0);
    }

    // As in the capture window, whose bars are no windows of their own.
    void standsInsideItsHost()
    {
        QWidget host;
        // Without a window manager the host stands exactly where setGeometry() puts it, which the
        // subtraction of (50, 40) below relies on.
        host.setWindowFlags(Qt::X11BypassWindowManagerHint);
        host.setGeometry(50, 40, 1000, 700);
        PaintBar bar(&host, Qt::SubWindow | Qt::FramelessWindowHint);
        host.show();
        QVERIFY(QTest::qWaitForWindowExposed(&host));
        bar.updatePaintRect({300, 100, 700, 400}, 0, 0);
        bar.show();
        QVERIFY(!bar.toolBarWindow()->isWindow());
        QCOMPARE(bar.toolBarGlobalRect().bottomRight().x(), 999);
        QCOMPARE(bar.toolBarGlobalRect().top(), 499);
        // A child widget's pos() is relative to its host, so the host's origin is taken off the
        // global position.
        QCOMPARE(bar.toolBarWindow()->pos(), bar.toolBarGlobalRect().topLeft() - QPoint(50, 40));
    }

    void takesTheScaleOfItsScreen()
    {
        // Changed before the bar is built, so that it starts out for a scale of 1.5 with buttons
        // of 48 pixels.
        const double formerScale = std::exchange(uiScale, 1.5);
        const int formerExtent = std::exchange(toolButtonExtent, 48);
        QWidget host;
        PaintBar bar(&host, windowFlags);
        const QSignalSpy scaleChanged(&bar, &PaintBar::dpiChanged);
        const QComboBox *box = host.findChild<QComboBox *>("cbb_penStyle");
        QCOMPARE(bar.toolBarWindow()->sizeHint().height(), 48);
        const int formerBoxHeight = box->sizeHint().height();
        bar.updatePaintRect({300, 100, 700, 400}, 0, 0);
        bar.adjustBarPositions();
        // Two calls that place the bars, but one announcement: the second finds the scale already
        // at 1.0.
        QCOMPARE(scaleChanged.count(), 1);
        QCOMPARE(scaleChanged.first().first().toDouble(), 1.0);
        // 48 / 1.5 = 32. The combo box shrinks in the same ratio, two thirds.
        QCOMPARE(bar.toolBarGlobalRect().height(), 32);
        QCOMPARE(box->sizeHint().height(), formerBoxHeight * 2 / 3);
        // The other test functions use the same globals, so the former values have to come back.
        uiScale = formerScale;
        toolButtonExtent = formerExtent;
    }

    void wantedBarsComeBack()
    {
        TestPaintView view;
        PaintBar *bar = view.paintBar();
        // Brings running fades to their end at once, so that the test needn't wait for them.
        bar->finishBarFades();
        QVERIFY(!bar->isShown());
        view.showPaintBar();
        // Hiding doesn't cancel the request made by showPaintBar(): once the fades are finished,
        // the bar is shown again.
        bar->hideBars(false, false);
        bar->finishBarFades();
        QVERIFY(bar->isShown());
    }

    void keysFormatText()
    {
        const auto press = [this](int key, Qt::KeyboardModifiers modifiers) {
            QKeyEvent event(QEvent::KeyPress, key, modifiers);
            // A new key event counts as accepted, so it is ignored first; only a bar that handles
            // the key then makes isAccepted() true.
            event.ignore();
            m_bar->handleKeyPress(&event);
            return event.isAccepted();
        };
        m_bar->setShape(Shape::Pencil);
        QVERIFY(!press(Qt::Key_B, Qt::ControlModifier));
        m_bar->setShape(Shape::Text);
        // Without Ctrl the letter is left alone, since with the text tool it may be meant as text.
        QVERIFY(!press(Qt::Key_B, Qt::NoModifier));
        QVERIFY(press(Qt::Key_B, Qt::ControlModifier));
        QVERIFY(press(Qt::Key_I, Qt::ControlModifier));
        QVERIFY(press(Qt::Key_O, Qt::ControlModifier));
        QVERIFY(m_bar->textFont().bold() && m_bar->textFont().italic());
        QVERIFY(m_bar->currentParams().outlineMode != OutlineMode::NoOutline);
        for (const char *name : {"pb_bold", "pb_italic", "pb_outlined"})
            QVERIFY(button(name)->isChecked());
        press(Qt::Key_B, Qt::ControlModifier);
        QVERIFY(!m_bar->textFont().bold() && !button("pb_bold")->isChecked());
    }

    void followsTheLanguage()
    {
        ShoutingTranslator translator;
        QCoreApplication::installTranslator(&translator);
        // Emitted by hand, because the bar renews its texts on this signal.
        emit Themer::instance()->updateLanguage();
        QCOMPARE(button("pb_save")->toolTip(), "SAVE TO FILE (CTRL+S)");
        QCOMPARE(button("pb_pencil")->toolTip(), "PENCIL (CTRL+3, B)");
        QCOMPARE(m_host->findChild<QComboBox *>("cbb_penStyle")->toolTip(), "PEN STYLE");
        QCoreApplication::removeTranslator(&translator);
    }

private:
    // Null if the host has no button of that name, so a renamed button ends the test at the first
    // use of the result.
    QPushButton *button(const char *name) const { return m_host->findChild<QPushButton *>(name); }

    QTemporaryDir m_folder;
    std::unique_ptr<QWidget> m_host;
    // Belongs to m_host and must not be deleted here.
    PaintBar *m_bar = nullptr;
};

QTEST_MAIN(ToolBarTest)
#include "tst_toolbar.moc"
