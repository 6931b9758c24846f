#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QDialog>
#include <QGraphicsRectItem>
#include <QGraphicsSceneMouseEvent>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>

// What only the windows know and change.
class OpenView : public TestPaintView
{
public:
    using TestPaintView::m_backgroundColor;
    using TestPaintView::m_backgroundMode;
    using TestPaintView::TestPaintView;

    double sourceRatio = 1.0;

    bool wantsColorPicker() const override { return true; }
    QPixmap grabRegion(const QRect &rect) override
    {
        QPixmap pixmap(rect.size() * sourceRatio);
        pixmap.setDevicePixelRatio(sourceRatio);
        pixmap.fill(Qt::green);
        return pixmap;
    }
};

// Notes the clicks that reach a scene.
class ClickRecorder : public QObject
{
public:
    explicit ClickRecorder(PaintScene *scene) { scene->installEventFilter(this); }

    int count = 0;
    Qt::KeyboardModifiers modifiers;

protected:
    bool eventFilter(QObject *, QEvent *event) override
    {
        if (event->type() == QEvent::GraphicsSceneMousePress) {
            ++count;
            modifiers = static_cast<QGraphicsSceneMouseEvent *>(event)->modifiers();
        }
        return false;
    }
};

class TestPaintViewBase : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_dir.path()); }
    void followsModifiers();
    void recentCtrlIsTooSoon();
    void ctrlStaysOutOfTheScene();
    void paintsBackgrounds_data();
    void paintsBackgrounds();
    void itemsLeaveNothingBehind();
    void makesToolbarWhenNeeded();
    void bringsToolbarForUndoneAnnotation();
    void dialogIsInReachOverTheView();
    void dialogOfADialogIsInReachToo();
    void toolbarWaitsForTheDialogAndTheCapture();
    void modifiersChangeTheColorPicker();
    void fontsHaveOneHeight();

private:
    QTemporaryDir m_dir;
};

void TestPaintViewBase::followsModifiers()
{
    TestPaintView view;
    QSignalSpy changes(&view, &PaintView::modifierChanged);
    const auto change = [&](int i) { return changes.at(i); };
    view.resetModifiers();
    view.updateModifier(Qt::Key_A, true, 0);
    QCOMPARE(changes.size(), 0);

    for (const int key : {Qt::Key_Shift, Qt::Key_Shift, Qt::Key_Control}) // the second one is a repeated press
        view.updateModifier(key, true, 0);
    QCOMPARE(view.heldModifiers(), Qt::ShiftModifier | Qt::ControlModifier);
    view.resetModifiers();
    QCOMPARE(view.heldModifiers(), Qt::NoModifier);
    QCOMPARE(changes.size(), 5);
    QCOMPARE(change(3), QVariantList({QVariant::fromValue(Qt::ControlModifier), false}));
    QCOMPARE(change(4), QVariantList({QVariant::fromValue(Qt::ShiftModifier), false}));
}

// Dozens of pinned windows are only looked at.
void TestPaintViewBase::makesToolbarWhenNeeded()
{
    TestPaintView source;
    source.paintBar()->setShape(Shape::Pencil);
    source.paintBar()->setPenWidth(17);
    source.paintBar()->setColor(Qt::magenta);

    TestPaintView view;
    view.setToolMemory(source.paintBar()->memoryForPin());
    view.show();
    QVERIFY(QTest::qWaitForWindowExposed(&view));
    view.drag({20, 20}, {90, 90});
    view.click({50, 50}, Qt::RightButton);
    for (const int key : {Qt::Key_Shift, Qt::Key_Tab, Qt::Key_B, Qt::Key_1, Qt::Key_Delete})
        view.pressKey(key);
    view.hidePaintBar();
    QVERIFY(!view.render(PaintScene::ShowAnnotations).isNull());
    QVERIFY(!view.hasPaintBar());
    QCOMPARE(view.toolMemory().tool(Shape::Pencil).penColor, QColor(Qt::magenta));

    view.togglePaintBar();
    QVERIFY(view.hasPaintBar());
    QCOMPARE(view.paintBar()->currentShape(), Shape::NoShape);
    view.paintBar()->setShape(Shape::Pencil);
    view.drag({20, 50}, {90, 50});
    QCOMPARE(view.render(PaintScene::ShowAnnotations).pixelColor(60, 57), QColor(Qt::magenta));
    QVERIFY(view.paintBar()->toolBarWindow()->findChild<QWidget *>("pb_undo")->isEnabled());
}

// Undoing in a window that was loaded selects the annotation, which the toolbar then shows.
void TestPaintViewBase::bringsToolbarForUndoneAnnotation()
{
    TestPaintView source;
    source.paintBar()->setShape(Shape::RectEllipse);
    source.drag({20, 20}, {90, 90});
    QVERIFY(source.paintScene()->deleteSelected());

    TestPaintView view;
    QVERIFY(view.loadHistory(source.history()));
    QVERIFY(!view.hasPaintBar());
    view.paintScene()->undo();
    QVERIFY(view.hasPaintBar());
    QCOMPARE(view.paintBar()->currentShape(), Shape::RectEllipse);
    QVERIFY(view.paintBar()->toolBarWindow()->findChild<QWidget *>("pb_redo")->isEnabled());
}

void TestPaintViewBase::recentCtrlIsTooSoon()
{
    TestPaintView view;
    QVERIFY(!view.isCtrlCTooSoon(0));
    constexpr quint64 largestTime = 0xffff'ffff;
    for (const quint64 time : {quint64(1000), largestTime - 3}) {
        view.updateModifier(Qt::Key_Control, false, time); // a release counts as well
        QVERIFY(view.isCtrlCTooSoon((time + 7) & largestTime));
        QVERIFY(!view.isCtrlCTooSoon((time + 8) & largestTime));
    }
}

void TestPaintViewBase::ctrlStaysOutOfTheScene()
{
    TestPaintView view;
    const ClickRecorder recorder(view.paintScene());
    QTest::mousePress(view.viewport(), Qt::LeftButton, Qt::ControlModifier | Qt::ShiftModifier, QPoint(20, 20));
    QCOMPARE(recorder.modifiers, Qt::ShiftModifier);
}

void TestPaintViewBase::paintsBackgrounds_data()
{
    QTest::addColumn<int>("mode");
    QTest::addColumn<QColor>("corner");
    QTest::addColumn<QColor>("nextCell");
    const QColor clear(0, 0, 0, 0);
    QTest::newRow("none") << 0 << clear << clear;
    QTest::newRow("clickable") << 1 << QColor(0, 0, 0, 1) << QColor(0, 0, 0, 1);
    QTest::newRow("dark") << 2 << QColor(48, 48, 48) << QColor(32, 32, 32);
    QTest::newRow("light") << 3 << QColor(222, 222, 222) << QColor(Qt::white);
    QTest::newRow("color") << 4 << QColor(Qt::blue) << QColor(Qt::blue);
    QTest::newRow("unknown") << 5 << clear << clear;
}

void TestPaintViewBase::paintsBackgrounds()
{
    OpenView view(QSize(60, 40));
    QFETCH(int, mode);
    view.m_backgroundMode = mode;
    view.m_backgroundColor = Qt::blue;
    QImage image(100, 40, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    view.drawBackgroundLayer(&painter, image.rect());
    QTEST(image.pixelColor(5, 5), "corner");
    QTEST(image.pixelColor(25, 5), "nextCell");
    QCOMPARE(image.pixelColor(61, 5).alpha(), 0); // beside the paint area
}

// As the capture window and the pinned windows are: no window manager controls them.
static std::unique_ptr<TestPaintView> unmanagedView(const QSize &size, bool isCapture)
{
    auto view = std::make_unique<TestPaintView>(size, isCapture);
    view->setWindowFlags(Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint);
    view->setupView();
    view->show();
    return QTest::qWaitForWindowExposed(view.get()) ? std::move(view) : nullptr;
}

void TestPaintViewBase::itemsLeaveNothingBehind()
{
    const auto view = unmanagedView(QSize(400, 300), true);
    QVERIFY(view);
    const auto seen = [&view] {
        return qApp->primaryScreen()->grabWindow(0).toImage().pixelColor(view->mapToGlobal(QPoint(150, 50)));
    };
    QGraphicsRectItem *row = view->paintScene()->addRect(20, 20, 200, 60, Qt::NoPen, Qt::blue);
    QTRY_COMPARE(seen(), QColor(Qt::blue));
    row->setRect(20, 20, 50, 60);
    view->viewport()->repaint(350, 250, 10, 10); // something else is painted first
    QTRY_COMPARE(seen(), QColor(Qt::white));
}

void TestPaintViewBase::dialogOfADialogIsInReachToo()
{
    const auto view = unmanagedView(QSize(1000, 700), true);
    QVERIFY(view);
    const auto open = [](QDialog &dialog, const QRect &rect, const QColor &color) {
        dialog.setModal(true);
        dialog.setPalette(color);
        dialog.setGeometry(rect);
        dialog.show();
    };
    const auto seen = [](const QPoint &place) {
        return qApp->primaryScreen()->grabWindow(0).toImage().pixelColor(place);
    };
    QDialog first;
    open(first, QRect(200, 200, 150, 80), Qt::magenta);
    QTRY_COMPARE(seen({210, 210}), QColor(Qt::magenta));

    QDialog second(&first);
    open(second, QRect(300, 150, 400, 300), Qt::cyan);
    QTRY_COMPARE(seen({650, 400}), QColor(Qt::cyan));
    QCOMPARE(seen({210, 240}), QColor(Qt::magenta));
    QCOMPARE(seen({210, 155}), QColor(Qt::white)); // beside both
    second.hide();
    QTRY_COMPARE(seen({650, 400}), QColor(Qt::white));
    QTRY_COMPARE(seen({210, 240}), QColor(Qt::magenta));
}

void TestPaintViewBase::toolbarWaitsForTheDialogAndTheCapture()
{
    const auto pinned = unmanagedView(QSize(300, 200), false);
    auto closed = unmanagedView(QSize(300, 200), false);
    const auto capture = unmanagedView(QSize(600, 400), true);
    QVERIFY(pinned && closed && capture);
    for (TestPaintView *view : {pinned.get(), closed.get()}) {
        view->showPaintBar();
        view->paintBar()->show(false);
    }
    QVERIFY(pinned->paintBar()->isShown());

    QDialog dialog;
    dialog.setModal(true);
    dialog.show();
    QTRY_VERIFY(!pinned->paintBar()->isShown());
    dialog.hide();
    QCoreApplication::processEvents();
    QVERIFY(!pinned->paintBar()->isShown());
    closed.reset();
    capture->hide();
    QVERIFY(pinned->paintBar()->isShown());

    dialog.show();
    QTRY_VERIFY(!pinned->paintBar()->isShown());
    dialog.hide();
    QTRY_VERIFY(pinned->paintBar()->isShown());
}

void TestPaintViewBase::dialogIsInReachOverTheView()
{
    const auto clickAt = [](const QPoint &pos) {
        QProcess::execute("xdotool", {"mousemove", QString::number(pos.x()), QString::number(pos.y()), "click", "1"});
    };
    const auto view = unmanagedView(QSize(1000, 700), true);
    QVERIFY(view);
    const ClickRecorder recorder(view->paintScene());
    struct ClickCounter : QDialog
    {
        void mousePressEvent(QMouseEvent *) override { ++clicks; }
        int clicks = 0;
    } dialog;
    dialog.setModal(true);
    dialog.setPalette(Qt::magenta);
    dialog.resize(200, 100);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowActive(&dialog));
    dialog.move(300, 200);
    QTRY_COMPARE(dialog.pos(), QPoint(300, 200));
    const QPoint place = dialog.geometry().center();
    const auto seen = [place] { return qApp->primaryScreen()->grabWindow(0).toImage().pixelColor(place); };
    QTRY_COMPARE(seen(), QColor(Qt::magenta));
    clickAt(place);
    QTRY_COMPARE(dialog.clicks, 1);

    dialog.hide();
    QTRY_VERIFY((clickAt(place), QTest::qWait(20), recorder.count > 0)); // the dialog may still be going
    QTRY_COMPARE(seen(), QColor(Qt::white));

    dialog.show();
    QTRY_COMPARE(seen(), QColor(Qt::magenta));
    view->hide();
    dialog.hide();
    view->show();
    QTRY_COMPARE(seen(), QColor(Qt::white));
}

void TestPaintViewBase::modifiersChangeTheColorPicker()
{
    OpenView view;
    ColorPicker *picker = getColorPicker();
    QVERIFY(!isColorPickerVisible());
    QVERIFY(picker->showFor(&view));
    QTRY_VERIFY(isColorPickerVisible());
    const auto release = [&](int key) {
        QKeyEvent event(QEvent::KeyRelease, key, Qt::NoModifier);
        QApplication::sendEvent(&view, &event);
        return picker->currentColorValue();
    };
    QCOMPARE(picker->currentColorValue(), ColorValue::Rgb);
    view.pressKey(Qt::Key_Shift);
    QCOMPARE(release(Qt::Key_Shift), ColorValue::Hex);
    view.pressKey(Qt::Key_Shift);
    view.pressKey(Qt::Key_A); // now Shift was only a part of another key
    QCOMPARE(release(Qt::Key_Shift), ColorValue::Hex);
    view.pressKey(Qt::Key_Shift);
    view.updateModifier(Qt::Key_B, true, 0); // of a binding, so it isn't forwarded
    QCOMPARE(release(Qt::Key_Shift), ColorValue::Hex);

    view.pressKey(Qt::Key_Control);
    release(Qt::Key_Control);
    QCOMPARE(picker->subPixelIndex(), 0); // a single pixel under the pointer
    view.sourceRatio = 2.0;
    QTRY_COMPARE(picker->sourcePixelRatio(), 2.0);
    view.pressKey(Qt::Key_Control);
    release(Qt::Key_Control);
    QCOMPARE(picker->subPixelIndex(), 1);
    picker->hide();
}

void TestPaintViewBase::fontsHaveOneHeight()
{
    for (const double factor : {0.9, 1.5}) {
        const double difference =
            QFontMetricsF(interfaceFont(factor)).height() - QFontMetricsF(monospaceFont(factor)).height();
        QVERIFY(qAbs(difference) <= 2.0);
    }
}

QTEST_MAIN(TestPaintViewBase)
#include "tst_paintview.moc"
