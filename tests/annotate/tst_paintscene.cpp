#include "annotate/numbercounter.h"
#include "annotate/numberpaintitem.h"
#include "annotate/paintscene.h"
#include "annotate/rectellipsepaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"

#include <QApplication>
#include <QFocusEvent>
#include <QProcess>
#include <QRandomGenerator>
#include <QScopedValueRollback>
#include <QSignalSpy>
#include <QTest>
#include <QUndoStack>

#include <functional>
#include <memory>

// Draws, changes and undoes annotations with mouse and keys, as a user does.
class TestPaintScene : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void undoesAndRedoesEachStep();
    void squaresWhileShiftIsHeld();
    void keepsSquareWhenShiftIsReleasedLate();
    void keepsFlatBoxInReach();
    void forgetsKeysOfFormerDrags();
    void leavesNothingOfAClick();
    void keepsRedoUntilSomethingChanges();
    void drawsAtScreenSizeInAnyView_data();
    void drawsAtScreenSizeInAnyView();
    void clearsEverythingForGood();
    void undoesClearing();
    void undoesOrder_data();
    void undoesOrder();
    void keepsOrderOfWhatIsTouched();
    void followsToolbar();
    void pastesBesideAndElsewhere();
    void undoesFirstChangeOfPastedItem();
    void dragsCopyWithCtrl();
    void copiesNoEmptyTextBox();
    void raisesEditedItem();
    void takesBackAnnotationOfDoubleClick();
    void keepsDoubleClickOnCloseButton();
    void coversAreaOnRightPress();
    void beginsMarksCloseToOthers_data();
    void beginsMarksCloseToOthers();
    void beginsMosaicsCloseToFrames();
    void beginsMosaicsOnMagnifiers();
    void movesWhatIsPickedAtItsCorner();
    void picksHoveredItem();
    void leavesMosaicsToTheirTool();
    void picksWhatPointerJumpsOnto();
    void keepsBackgroundOfTexts();
    void endsDragOfItemThatIsSetDown();
    void marksHoveredItemWhereItIs();
    void showsHandlesOnAnyGrey();
    void showsCursorOfTool();
    void movesItemsByKeys();
    void undoesMoveByKeysAlone();
    void undoesGrowthAlone();
    void keepsGrowthOfMarkers();
    void numbersMarkers();
    void restartsNumbersAgainAndAgain();
    void countsFirstMarkerDownAndBack();
    void keepsNumberingWhenOthersArePasted();
    void leavesGroupWhoseOnlyMarkerIsClosed();
    void keepsHistory();
    void goesThroughKeptHistoryOfAllTools();
    void keepsEveryStepOfAnySession_data();
    void keepsEveryStepOfAnySession();
    void drawsThinLinesTheSameInParts();
    void hidesUnderMosaicAllTheTime();
    void showsBelowWhatIsStillThere();
    void survivesDamagedHistory();
    void readsPointerOfFormerFormat();
    void rendersWhatLiesBelow();
    void cutsHoleForDialogs();
    void givesUpSurfacesEverywhere();
    void diesWithSelectedItem();

private:
    // Handles work once they have been painted.
    void showHandles() { view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations); }
    PaintItem *drawRect(const QPointF &from, const QPointF &to);
    QRectF sceneRect(const PaintItem *item) const;
    QList<int> numbers() const;

    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
};

void TestPaintScene::initTestCase() { Settings::init({}); }

void TestPaintScene::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    QVERIFY(QTest::qWaitForWindowActive(view.get()));
    bar->setShape(Shape::RectEllipse);
}

void TestPaintScene::cleanup()
{
    view.reset();
    for (const SettingKey &key : {keys::annotateAutoSelectOnCreation, keys::interfaceFreeSelect})
        Settings::instance()->reset(key);
}

// Draws a rectangle and sets it down.
PaintItem *TestPaintScene::drawRect(const QPointF &from, const QPointF &to)
{
    view->drag(from, to);
    PaintItem *item = scene->currentItem();
    scene->finish();
    return item;
}

QRectF TestPaintScene::sceneRect(const PaintItem *item) const
{
    return item->graphicsItem()->mapRectToScene(item->rect());
}

void TestPaintScene::undoesAndRedoesEachStep()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *item = scene->currentItem();
    QVERIFY(item);
    QVERIFY(item->graphicsItem()->isSelected());
    QCOMPARE(sceneRect(item), QRectF(50, 40, 100, 60));

    view->waitForNextStep();
    view->drag({50, 70}, {70, 70}); // the left edge
    QCOMPARE(sceneRect(item), QRectF(70, 40, 80, 60));
    view->waitForNextStep();
    view->drag({90, 40}, {100, 50}); // beside the handles: moves
    QCOMPARE(scene->undoStack()->count(), 3);

    scene->undo();
    QCOMPARE(sceneRect(item), QRectF(70, 40, 80, 60));
    scene->undo();
    QCOMPARE(sceneRect(item), QRectF(50, 40, 100, 60));
    scene->undo();
    QVERIFY(scene->paintItems().isEmpty());

    scene->redo();
    QCOMPARE(sceneRect(item), QRectF(50, 40, 100, 60));
    scene->redoAll();
    QCOMPARE(sceneRect(item), QRectF(80, 50, 80, 60));
    QCOMPARE(scene->currentItem(), item);
}

void TestPaintScene::squaresWhileShiftIsHeld()
{
    view->press({50, 50});
    view->move({150, 90});
    view->pressKey(Qt::Key_Shift);
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(50, 50, 100, 100));
    view->releaseKey(Qt::Key_Shift);
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(50, 50, 100, 40));
    view->pressKey(Qt::Key_Space);
    view->move({160, 110});
    view->releaseKey(Qt::Key_Space);
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(60, 70, 100, 40));
    view->release({160, 110});
}

void TestPaintScene::keepsSquareWhenShiftIsReleasedLate()
{
    Settings::instance()->setValue(keys::annotateAutoSelectOnCreation, false);
    view->press({50, 50});
    view->move({150, 90});
    view->pressKey(Qt::Key_Shift);
    view->release({150, 90});
    const PaintItem *square = scene->paintItems().first();
    square->graphicsItem()->setFlag(QGraphicsItem::ItemIsFocusable);
    square->graphicsItem()->setFocus(); // as in a window that isn't active
    view->releaseKey(Qt::Key_Shift);
    QCOMPARE(sceneRect(square), QRectF(50, 50, 100, 100));
}

void TestPaintScene::keepsFlatBoxInReach()
{
    auto *box = dynamic_cast<RectEllipsePaintItem *>(drawRect({50, 50}, {150, 90}));
    QVERIFY(box);
    constexpr double roundingError = 1e-13;
    box->setRect({0, 0, 100, roundingError});
    scene->setCurrentItem(box);
    showHandles();
    view->pressKey(Qt::Key_Shift);
    view->drag({150, 50}, {160, 70});
    view->releaseKey(Qt::Key_Shift);
    QVERIFY(sceneRect(box).width() < 200);
}

void TestPaintScene::forgetsKeysOfFormerDrags()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *item = scene->currentItem();

    view->pressKey(Qt::Key_Space); // after the drag
    view->press({90, 40});
    view->move({100, 50});
    view->releaseKey(Qt::Key_Space);
    view->move({110, 60});
    view->release({110, 60});
    QCOMPARE(sceneRect(item), QRectF(70, 60, 100, 60));

    view->pressKey(Qt::Key_Shift); // and released in another window
    for (const QEvent::Type type : {QEvent::FocusOut, QEvent::FocusIn}) {
        QFocusEvent event(type);
        QApplication::sendEvent(scene, &event);
    }
    view->drag({170, 120}, {200, 130});
    QCOMPARE(sceneRect(item), QRectF(70, 60, 130, 70));
}

void TestPaintScene::leavesNothingOfAClick()
{
    view->click({50, 50});
    QVERIFY(scene->paintItems().isEmpty());
    QCOMPARE(scene->undoStack()->count(), 0);
    QVERIFY(!scene->currentItem());
}

void TestPaintScene::keepsRedoUntilSomethingChanges()
{
    QSignalSpy canRedo(scene, &PaintScene::canRedoChanged);
    drawRect({10, 10}, {50, 50});
    drawRect({60, 10}, {90, 50});
    scene->undo();
    QCOMPARE(canRedo.count(), 1);

    bar->resetShape();
    view->click({200, 200}); // no tool: nothing happens
    QVERIFY(scene->undoStack()->canRedo());

    bar->setShape(Shape::RectEllipse);
    view->click({200, 200}); // an annotation that comes and goes
    QVERIFY(!scene->undoStack()->canRedo());
    QCOMPARE(canRedo.count(), 2);
    QCOMPARE(canRedo.last().first().toBool(), false);
}

void TestPaintScene::drawsAtScreenSizeInAnyView_data()
{
    QTest::addColumn<double>("zoom");
    QTest::addColumn<double>("rotation");
    QTest::newRow("plain") << 1.0 << 0.0;
    QTest::newRow("zoomed in") << 2.0 << 0.0;
    QTest::newRow("zoomed out and turned") << 0.5 << 90.0;
}

void TestPaintScene::drawsAtScreenSizeInAnyView()
{
    QFETCH(double, zoom);
    QFETCH(double, rotation);
    view->setZoom(zoom, rotation);
    bar->setPenWidth(4);
    const QRectF wanted(100, 80, 120, 100);
    PaintItem *item = drawRect(wanted.topLeft(), wanted.bottomRight());
    const auto isWanted = [&] {
        const QRectF r = sceneRect(item);
        return qAbs(r.left() - wanted.left()) < 1 && qAbs(r.top() - wanted.top()) < 1 &&
               qAbs(r.right() - wanted.right()) < 1 && qAbs(r.bottom() - wanted.bottom()) < 1;
    };
    QVERIFY(isWanted());

    // The stroke is four pixels wide on screen.
    const QTransform onScreen = item->graphicsItem()->deviceTransform(view->viewportTransform());
    QCOMPARE(std::sqrt(std::abs(onScreen.determinant())), 1.0);

    scene->setCurrentItem(item); // an item that is undone while it is selected comes back to the same place
    scene->undo();
    scene->redo();
    QVERIFY(isWanted());

    bar->setShape(Shape::Text); // and so does a text that is still being written
    view->click({30, 30});
    QTest::keyClicks(view.get(), QStringLiteral("a"));
    const QGraphicsItem *text = scene->currentItem()->graphicsItem();
    const QTransform former = text->sceneTransform();
    scene->deleteSelected();
    scene->undo();
    QCOMPARE(text->sceneTransform(), former);
    scene->undo();
    scene->redo();
    QCOMPARE(text->sceneTransform(), former);
}

void TestPaintScene::clearsEverythingForGood()
{
    drawRect({10, 10}, {50, 50});
    drawRect({60, 10}, {90, 50});
    QSignalSpy canUndo(scene, &PaintScene::canUndoChanged);
    scene->clearPaintItems();
    QVERIFY(scene->paintItems().isEmpty());
    QCOMPARE(scene->undoStack()->count(), 0);
    QCOMPARE(canUndo.count(), 1);
}

void TestPaintScene::undoesClearing()
{
    drawRect({10, 10}, {50, 50});
    bar->setShape(Shape::Number);
    for (double x : {50, 150, 250})
        view->click({x, 100});
    scene->undo();
    scene->finish();
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keydown"), QStringLiteral("shift")});
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier | Qt::ShiftModifier));
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keyup"), QStringLiteral("shift")});
    QVERIFY(scene->paintItems().isEmpty());
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    QCOMPARE(scene->paintItems().size(), 3); // as it was
    QCOMPARE(numbers(), (QList<int>{1, 2}));
    scene->redo();
    QCOMPARE(numbers(), (QList<int>{1, 2, 3})); // also what had been undone before
}

void TestPaintScene::undoesOrder_data()
{
    QTest::addColumn<std::function<void()>>("change"); // of the selected annotation
    QTest::newRow("move") << std::function<void()>([this] { view->drag({30, 30}, {40, 40}); });
    QTest::newRow("colour") << std::function<void()>([this] { bar->setColor(Qt::red); });
    QTest::newRow("deletion") << std::function<void()>([this] { scene->deleteSelected(); });
}

// What lies above something hides it, also after that was changed and undone.
void TestPaintScene::undoesOrder()
{
    QFETCH(std::function<void()>, change);
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::blue);
    PaintItem *lower = drawRect({20, 20}, {100, 100});
    bar->setColor(Qt::green);
    drawRect({140, 140}, {60, 60});
    const QImage before = view->render(PaintScene::ShowAnnotations);
    scene->setCurrentItem(lower);
    view->waitForNextStep();
    change();
    const QImage after = view->render(PaintScene::ShowAnnotations);
    QVERIFY(after != before);

    for (int i = 0; i < 2; ++i) {
        scene->undo();
        QCOMPARE(view->render(PaintScene::ShowAnnotations), before);
        scene->redo();
        QCOMPARE(view->render(PaintScene::ShowAnnotations), after);
    }
    scene->undo();
    scene->finish();
    QCOMPARE(view->render(PaintScene::ShowAnnotations), before);
}

// Picking something up raises it, which is no step.
void TestPaintScene::keepsOrderOfWhatIsTouched()
{
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::blue);
    PaintItem *lower = drawRect({20, 20}, {100, 100});
    bar->setColor(Qt::green);
    PaintItem *upper = drawRect({140, 140}, {60, 60});
    scene->setCurrentItem(upper);
    scene->deleteSelected();
    scene->setCurrentItem(lower);
    scene->undo();
    showHandles();
    view->click({120, 120});
    const QImage touched = view->render(PaintScene::ShowAnnotations);
    QCOMPARE(touched.pixelColor(80, 80), QColor(Qt::green));

    scene->undo();
    scene->redo();
    QCOMPARE(view->render(PaintScene::ShowAnnotations), touched);
    scene->redo();
    scene->undo();
    QCOMPARE(view->render(PaintScene::ShowAnnotations), touched);
}

void TestPaintScene::followsToolbar()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *item = scene->currentItem();
    bar->setColor(Qt::blue);
    bar->setPenRadius(7);
    bar->setFillMode(FillMode::PenColorFill);
    bar->setSubShape(SubShape::Ellipse);
    QCOMPARE(item->color(), QColor(Qt::blue));
    QCOMPARE(item->penRadius(), 7);
    QCOMPARE(item->fillMode(), FillMode::PenColorFill);
    QCOMPARE(item->subShape(), SubShape::Ellipse);

    scene->finish();
    bar->setColor(Qt::green);
    QCOMPARE(item->color(), QColor(Qt::blue));

    scene->setCurrentItem(scene->paintItems().first()); // its parameters come back to the toolbar
    QCOMPARE(bar->currentParams().penColor, QColor(Qt::blue));
    QCOMPARE(item->color(), QColor(Qt::blue));
}

void TestPaintScene::pastesBesideAndElsewhere()
{
    view->drag({50, 40}, {150, 100});
    QVERIFY(scene->copySelected());
    QVERIFY(scene->paste());
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(62, 52, 100, 60));
    QVERIFY(scene->paste());
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(74, 64, 100, 60));

    TestPaintView other(QSize(300, 300));
    QVERIFY(other.paintScene()->paste());
    const QPointF offset = sceneRect(other.paintScene()->currentItem()).center() - QPointF(150, 150);
    QVERIFY(qAbs(offset.x()) < 3);
    QVERIFY(qAbs(offset.y()) < 12); // its rotation handle counts

    scene->clearPaintItems();
    view->setZoom(2);
    view->drag({50, 40}, {150, 100});
    QVERIFY(scene->copySelected());
    QVERIFY(other.paintScene()->paste());
    const QPointF zoomedOffset = sceneRect(other.paintScene()->currentItem()).center() - QPointF(150, 150);
    QVERIFY(qAbs(zoomedOffset.x()) < 3);
    QVERIFY(qAbs(zoomedOffset.y()) < 12);
}

void TestPaintScene::undoesFirstChangeOfPastedItem()
{
    view->drag({50, 40}, {150, 100});
    scene->copySelected();
    scene->paste();
    const PaintItem *copy = scene->currentItem();
    const QRectF former = sceneRect(copy);
    view->waitForNextStep();
    view->drag({62, 60}, {100, 100});
    QVERIFY(sceneRect(copy) != former);
    scene->undo();
    QCOMPARE(scene->paintItems().size(), 2);
    QCOMPARE(sceneRect(copy), former);
}

void TestPaintScene::dragsCopyWithCtrl()
{
    view->drag({50, 40}, {150, 100});
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keydown"), QStringLiteral("ctrl")});
    view->drag({50, 55}, {90, 75});
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keyup"), QStringLiteral("ctrl")});

    const QList<PaintItem *> items = scene->paintItems();
    QCOMPARE(items.size(), 2);
    QCOMPARE(sceneRect(items[0]), QRectF(90, 60, 100, 60));
    QCOMPARE(sceneRect(items[1]), QRectF(50, 40, 100, 60));
}

void TestPaintScene::copiesNoEmptyTextBox()
{
    bar->setShape(Shape::Text);
    view->click({100, 100});
    const QRectF box = sceneRect(scene->currentItem());
    const QPointF edge(box.center().x(), box.bottom() - 2);
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keydown"), QStringLiteral("ctrl")});
    view->drag(edge, edge + QPointF(60, 40));
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keyup"), QStringLiteral("ctrl")});
    QCOMPARE(scene->undoStack()->count(), 0);
}

void TestPaintScene::raisesEditedItem()
{
    PaintItem *first = drawRect({10, 10}, {50, 50});
    PaintItem *second = drawRect({20, 20}, {60, 60});
    QCOMPARE(scene->paintItems(), (QList<PaintItem *>{second, first}));
    scene->setCurrentItem(first);
    QCOMPARE(scene->paintItems(), (QList<PaintItem *>{first, second}));
    QVERIFY(first->graphicsItem()->zValue() < 2);
}

void TestPaintScene::takesBackAnnotationOfDoubleClick()
{
    view->isCapture = true;
    bar->setShape(Shape::Number);
    view->doubleClick({100, 100});
    QVERIFY(!view->isDoubleClickTaken);
    QVERIFY(scene->paintItems().isEmpty());
    QCOMPARE(scene->undoStack()->count(), 0);

    view->isCapture = false;
    view->doubleClick({100, 100});
    QCOMPARE(scene->paintItems().size(), 1);
}

// To the view it would mean the end of the capture.
void TestPaintScene::keepsDoubleClickOnCloseButton()
{
    view->isCapture = true;
    for (Shape tool : {Shape::Text, Shape::Number}) {
        bar->setShape(tool);
        view->click({100, 100});
        QTest::keyClicks(view.get(), "x");
        scene->setCurrentItem(scene->paintItems().value(0));
        PaintItem *item = scene->currentItem();
        QVERIFY(item);
        const QPointF cross = item->buttonRect(PaintItem::CloseFlag).center();
        view->doubleClick(item->graphicsItem()->mapToScene(cross));
        QVERIFY(view->isDoubleClickTaken);
        QVERIFY(scene->paintItems().isEmpty());
    }
}

void TestPaintScene::coversAreaOnRightPress()
{
    view->hasContextMenu = true;
    view->click({50, 50}, Qt::RightButton);
    QVERIFY(scene->paintItems().isEmpty());

    view->hasContextMenu = false;
    view->press({50, 50}, Qt::RightButton);
    QVERIFY(scene->currentItem());
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(0, 0, 399, 299));
    view->release({50, 50}, Qt::RightButton);

    scene->finish();
    scene->addQuickRectItem(QRect(10, 20, 30, 40), 3); // somebody else's answer
    QVERIFY(!scene->currentItem());
    scene->addQuickRectItem(QRect(10, 20, 30, 40), PaintScene::quickRectRequest);
    QCOMPARE(sceneRect(scene->currentItem()), QRectF(10, 20, 29, 39));
}

void TestPaintScene::picksWhatPointerJumpsOnto()
{
    bar->setFillMode(FillMode::PenColorFill);
    PaintItem *first = drawRect({20, 20}, {60, 60});
    drawRect({200, 20}, {260, 60});
    view->press({40, 40}); // a finger doesn't move there first
    view->release({40, 40});
    QCOMPARE(scene->currentItem(), first);
    scene->finish();
    view->press({40, 40}); // it hasn't left what was set down
    view->release({40, 40});
    QVERIFY(scene->currentItem() != first);
}

void TestPaintScene::beginsMarksCloseToOthers_data()
{
    QTest::addColumn<Shape>("tool");
    QTest::addColumn<FillMode>("fill");
    QTest::addColumn<SubShape>("subShape");
    QTest::addColumn<QPointF>("beside"); // the corner at (100, 80), in pixels of the screen
    QTest::newRow("mosaic") << Shape::Mosaic << FillMode::PenColorFill << SubShape::Rectangle << QPointF(-5, -5);
    QTest::newRow("mosaic's edge") << Shape::Mosaic << FillMode::PenColorFill << SubShape::Rectangle << QPointF(1, 1);
    QTest::newRow("frame") << Shape::RectEllipse << FillMode::NoFill << SubShape::Rectangle << QPointF(-10, -10);
    QTest::newRow("in a frame") << Shape::RectEllipse << FillMode::NoFill << SubShape::Rectangle << QPointF(10, 10);
    QTest::newRow("box") << Shape::RectEllipse << FillMode::PenColorFill << SubShape::Rectangle << QPointF(-10, 0);
    QTest::newRow("ellipse") << Shape::RectEllipse << FillMode::NoFill << SubShape::Ellipse << QPointF(10, 0);
    QTest::newRow("line") << Shape::Arrow << FillMode::NoFill << SubShape::Rectangle << QPointF(-10, 0);
}

// With handles and without, in views of any zoom
void TestPaintScene::beginsMarksCloseToOthers()
{
    QFETCH(Shape, tool);
    QFETCH(FillMode, fill);
    QFETCH(SubShape, subShape);
    QFETCH(QPointF, beside);
    const QPointF corner(100, 80);
    for (double zoom : {1.0, 0.5, 3.0}) {
        view->setZoom(zoom);
        bar->setShape(Shape::NoShape);
        bar->setShape(tool);
        bar->setFillMode(fill);
        bar->setSubShape(subShape);
        for (bool isSelected : {true, false}) {
            scene->clearPaintItems();
            view->drag(corner, {300, 200});
            const PaintItem *first = scene->currentItem();
            QVERIFY(first && first->isValid());
            const QRectF place = sceneRect(first);
            if (!isSelected)
                scene->finish();
            view->drag(corner + beside / zoom, {200, 280});
            QCOMPARE(scene->paintItems().size(), 2);
            QCOMPARE(sceneRect(first), place);
        }
        if (tool == Shape::Arrow)
            continue;
        const QRectF place = sceneRect(scene->currentItem());
        const QPointF onHandle =
            tool == Shape::Mosaic ? QPointF(6, 6) : QPointF(-7, -7); // as it is drawn, or beside it
        view->drag(place.topLeft() + onHandle / zoom, {10, 20});
        QCOMPARE(scene->paintItems().size(), 2);
        QCOMPARE(sceneRect(scene->currentItem()).bottomRight(), place.bottomRight());
    }
}

void TestPaintScene::beginsMosaicsCloseToFrames()
{
    const PaintItem *frame = drawRect({100, 80}, {300, 200});
    const QRectF place = sceneRect(frame);
    bar->setShape(Shape::Mosaic);
    view->drag({105, 85}, {295, 195});
    QCOMPARE(scene->paintItems().size(), 2);
    QCOMPARE(sceneRect(frame), place);
}

// Nobody has seen its handles yet.
void TestPaintScene::movesWhatIsPickedAtItsCorner()
{
    const PaintItem *frame = drawRect({100, 80}, {300, 200});
    const QRectF place = sceneRect(frame);
    scene->finish();
    view->move({200, 140}, Qt::NoButton);
    view->move({100, 80}, Qt::NoButton);
    view->drag({100, 80}, {110, 90});
    QCOMPARE(sceneRect(frame), place.translated(10, 10));
    view->drag({110, 90}, {100, 80});
    QCOMPARE(sceneRect(frame), place.translated(10, 10).adjusted(-10, -10, 0, 0));
}

// They show what may have to be hidden, too.
void TestPaintScene::beginsMosaicsOnMagnifiers()
{
    bar->setShape(Shape::Magnifier);
    view->drag({100, 80}, {200, 160});
    const PaintItem *magnifier = scene->paintItems().first();
    const QRectF place = sceneRect(magnifier);
    bar->setShape(Shape::Mosaic);
    view->move(place.center() - QPointF(30, 0), Qt::NoButton);
    view->drag(place.center() - QPointF(10, 10), place.center() + QPointF(10, 10));
    QCOMPARE(scene->paintItems().size(), 2);
    QCOMPARE(sceneRect(magnifier), place);
}

void TestPaintScene::picksHoveredItem()
{
    PaintItem *item = drawRect({50, 40}, {150, 100});
    view->move({147, 100}, Qt::NoButton);
    QVERIFY(!item->hoverHighlight()); // it has just been set down
    for (int x = 200; x < 220; ++x)
        view->move({double(x), 200}, Qt::NoButton);
    view->move({100, 40}, Qt::NoButton);
    QVERIFY(item->hoverHighlight());

    view->press({100, 40});
    view->release({100, 40});
    QCOMPARE(scene->currentItem(), item);
    QVERIFY(item->graphicsItem()->isSelected());
    QCOMPARE(scene->undoStack()->count(), 1); // only looked at
    scene->finish();
    view->move({104, 40}, Qt::NoButton);
    QVERIFY(!item->hoverHighlight());
    for (int x = 105; x < 115; ++x)
        view->move({double(x), 40}, Qt::NoButton);
    QVERIFY(item->hoverHighlight()); // without leaving it

    Settings::instance()->setValue(keys::interfaceFreeSelect, false);
    bar->setShape(Shape::Number);
    view->move({200, 200}, Qt::NoButton);
    view->move({100, 40}, Qt::NoButton);
    QVERIFY(!item->hoverHighlight());
}

// What they hide stays hidden when something else is drawn there.
void TestPaintScene::leavesMosaicsToTheirTool()
{
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 40}, {150, 100});
    const PaintItem *mosaic = scene->currentItem();
    const QRectF place = sceneRect(mosaic);

    bar->setShape(Shape::RectEllipse);
    view->drag({100, 70}, {250, 200});
    QCOMPARE(scene->paintItems().size(), 2);
    QCOMPARE(sceneRect(mosaic), place);

    bar->setShape(Shape::Mosaic);
    view->drag({60, 50}, {70, 70});
    QCOMPARE(scene->paintItems().size(), 2);
    QCOMPARE(sceneRect(mosaic), place.translated(10, 20));
}

void TestPaintScene::keepsBackgroundOfTexts()
{
    bar->setShape(Shape::Text);
    bar->setFillMode(FillMode::PenColorFill);
    const QColor background = bar->currentBackgroundColor();
    QVERIFY(background.alpha() > 0);
    for (Shape tool : {Shape::Number, Shape::Magnifier, Shape::RectEllipse}) {
        bar->setShape(tool);
        view->drag({50, 50}, {100, 90});
        scene->finish();
    }
    bar->setShape(Shape::Text);
    QCOMPARE(bar->currentBackgroundColor(), background);
}

void TestPaintScene::endsDragOfItemThatIsSetDown()
{
    view->drag({50, 40}, {150, 100});
    PaintItem *item = scene->currentItem();
    view->press({100, 40});
    view->move({110, 50});
    bar->setShape(Shape::Pencil);
    const QPointF place = item->graphicsItem()->pos();
    view->move({200, 200});
    view->release({200, 200});
    QCOMPARE(item->graphicsItem()->pos(), place);

    scene->setCurrentItem(item);
    view->press({110, 50});
    view->move({120, 60});
    scene->deleteSelected();
    view->release({120, 60});
    scene->undo();
    QVERIFY(!item->isMouseHeld()); // else it has no handles
    QCOMPARE(item->graphicsItem()->pos(), place + QPointF(10, 10));
    scene->undo();
    QVERIFY(item->graphicsItem()->pos() != place + QPointF(10, 10));
}

static QRect changedArea(const QImage &a, const QImage &b)
{
    QRect area;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            if (a.pixel(x, y) != b.pixel(x, y))
                area |= QRect(x, y, 1, 1);
        }
    }
    return area;
}

void TestPaintScene::marksHoveredItemWhereItIs()
{
    view->setZoom(1.5, 90);
    PaintItem *item = drawRect({50, 40}, {150, 100});
    scene->onShapeChanged(); // the pointer needn't travel
    const QRect place = view->mapFromScene(sceneRect(item)).boundingRect();
    const QImage plain = view->render(PaintScene::ShowAnnotations);
    view->move({100, 40}, Qt::NoButton);
    scene->renderBelow(0); // a picture for others in between
    const QRect marked = changedArea(plain, view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations));
    QVERIFY(place.adjusted(-2, -2, 2, 2).contains(marked));
    QVERIFY(marked.contains(place.adjusted(4, 4, -4, -4)));
    view->move({300, 250}, Qt::NoButton);
    QCOMPARE(view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations), plain);
}

void TestPaintScene::showsHandlesOnAnyGrey()
{
    for (int grey = 0; grey <= 255; grey += 15) {
        QImage image(400, 300, QImage::Format_RGB32);
        image.fill(qRgb(grey, grey, grey));
        view->setImage(image);
        view->drag({50, 40}, {150, 100});
        const QImage plain = view->render(PaintScene::ShowAnnotations);
        const QImage marked = view->render(PaintScene::ShowAnnotations | PaintScene::ShowDecorations);
        int contrast = 0;
        for (int x = 140; x < 160; ++x)
            contrast = qMax(contrast, qAbs(qRed(marked.pixel(x, 103)) - qRed(plain.pixel(x, 103))));
        QVERIFY2(contrast >= 40, qPrintable(QString::number(grey)));
        scene->deleteSelected();
    }
}

void TestPaintScene::showsCursorOfTool()
{
    const auto shape = [this] { return view->viewport()->cursor().shape(); };
    bar->setShape(Shape::Text);
    view->move({100, 100}, Qt::NoButton);
    QTRY_COMPARE(shape(), Qt::IBeamCursor);
    bar->resetShape();
    view->move({101, 100}, Qt::NoButton);
    QTRY_VERIFY(!view->viewport()->testAttribute(Qt::WA_SetCursor));
    bar->setShape(Shape::Pencil);
    view->move({100, 100}, Qt::NoButton);
    QTRY_COMPARE(shape(), Qt::BitmapCursor);
    const QCursor pencil = view->viewport()->cursor();
    bar->resetShape();
    view->move({101, 100}, Qt::NoButton);
    bar->setShape(Shape::Pencil); // the same cursor as before
    view->move({100, 100}, Qt::NoButton);
    QTRY_COMPARE(view->viewport()->cursor().pixmap().toImage(), pencil.pixmap().toImage());

    const auto picture = [this] { return view->viewport()->cursor().pixmap().toImage(); };
    bar->setShape(Shape::Number);
    view->move({101, 100}, Qt::NoButton);
    QTRY_VERIFY(picture() != pencil.pixmap().toImage());
    const QImage disc = picture();
    bar->setShapeStyles(2);
    view->move({100, 100}, Qt::NoButton);
    QTRY_VERIFY(picture() != disc);
}

void TestPaintScene::movesItemsByKeys()
{
    view->setZoom(1, 90);
    view->drag({50, 40}, {150, 100});
    const QRectF former = sceneRect(scene->currentItem());
    QVERIFY(view->pressKey(Qt::Key_Left));
    const QPointF moved = sceneRect(scene->currentItem()).topLeft() - former.topLeft();
    QCOMPARE(view->mapFromScene(QPointF(100, 100) + moved) - view->mapFromScene(QPointF(100, 100)), QPoint(-1, 0));

    QVERIFY(view->pressKey(Qt::Key_Delete));
    QVERIFY(scene->paintItems().isEmpty());
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    QCOMPARE(scene->paintItems().size(), 1);
}

QList<int> TestPaintScene::numbers() const
{
    QList<int> found;
    for (PaintItem *item : scene->paintItems()) {
        if (const auto *marker = dynamic_cast<NumberPaintItem *>(item))
            found.prepend(marker->number());
    }
    return found;
}

void TestPaintScene::undoesMoveByKeysAlone()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *item = scene->currentItem();
    view->waitForNextStep();
    QVERIFY(view->pressKey(Qt::Key_Right, Qt::ControlModifier));
    const QRectF moved = sceneRect(item);
    QVERIFY(moved != QRectF(50, 40, 100, 60));
    view->waitForNextStep();
    view->drag({90, 40}, {120, 70});
    QVERIFY(sceneRect(item) != moved);
    scene->undo();
    QCOMPARE(sceneRect(item), moved);
    scene->undo();
    QCOMPARE(sceneRect(item), QRectF(50, 40, 100, 60));
}

void TestPaintScene::undoesGrowthAlone()
{
    view->drag({50, 40}, {150, 100});
    const PaintItem *item = scene->currentItem();
    view->waitForNextStep();
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keydown"), QStringLiteral("shift")});
    view->pressKey(Qt::Key_2);
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keyup"), QStringLiteral("shift")});
    QCOMPARE(sceneRect(item), QRectF(49, 39, 102, 62));
    view->waitForNextStep();
    view->drag({90, 39}, {120, 70});
    scene->undo();
    QCOMPARE(sceneRect(item), QRectF(49, 39, 102, 62));
}

void TestPaintScene::keepsGrowthOfMarkers()
{
    bar->setShape(Shape::Number);
    view->click({150, 100});
    scene->finish();
    const PaintItem *marker = scene->paintItems().first();
    scene->setCurrentItem(scene->paintItems().first());
    const double width = sceneRect(marker).width();
    const double factor = marker->penWidth(); // that the digit is drawn with
    view->waitForNextStep();
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keydown"), QStringLiteral("shift")});
    for (int i = 0; i < 5; ++i)
        view->pressKey(Qt::Key_2);
    QProcess::execute(QStringLiteral("xdotool"), {QStringLiteral("keyup"), QStringLiteral("shift")});
    QCOMPARE(sceneRect(marker).width(), width + 10);
    QCOMPARE(marker->penWidth() / factor, (width + 10) / width);
    scene->undo();
    QCOMPARE(sceneRect(marker).width(), width);
    scene->redo();
    QCOMPARE(sceneRect(marker).width(), width + 10);
}

void TestPaintScene::numbersMarkers()
{
    bar->setShape(Shape::Number);
    for (double x : {50, 150, 250})
        view->click({x, 100});
    scene->finish();
    QCOMPARE(numbers(), (QList<int>{1, 2, 3}));

    PaintItem *second = scene->paintItems()[1];
    scene->setCurrentItem(second);
    scene->deleteSelected();
    QCOMPARE(numbers(), (QList<int>{1, 2}));
    scene->undo();
    QCOMPARE(numbers(), (QList<int>{1, 2, 3}));

    scene->onItemPlusClicked();
    QCOMPARE(static_cast<NumberPaintItem *>(second)->number(), 3);
    scene->onItemRestartClicked();
    QCOMPARE(numbers(), (QList<int>{1, 1, 2}));
    view->click({50, 200});
    QCOMPARE(numbers().last(), 2);

    scene->finish();
    scene->setCurrentItem(scene->paintItems().first());
    scene->onItemPlusClicked(); // the last one can't go up
    scene->undo();
    QCOMPARE(numbers(), (QList<int>{1, 1, 2, 2}));

    const QByteArray history = view->history();
    const QList<int> former = numbers();
    QVERIFY(view->loadHistory(history));
    QCOMPARE(numbers(), former);
}

void TestPaintScene::restartsNumbersAgainAndAgain()
{
    bar->setShape(Shape::Number);
    for (int i = 0; i < 260; ++i) {
        scene->clearPaintItems();
        view->click({50, 100});
        view->click({150, 100});
        scene->onItemRestartClicked();
        QCOMPARE(numbers(), (QList<int>{1, 1}));
    }
}

void TestPaintScene::countsFirstMarkerDownAndBack()
{
    bar->setShape(Shape::Number);
    view->click({50, 100});
    for (int i = 0; i < 4; ++i)
        scene->onItemPlusClicked();
    view->click({150, 100});
    view->click({250, 100});
    scene->finish();
    scene->setCurrentItem(scene->paintItems().last());
    QCOMPARE(numbers(), (QList<int>{6, 7, 5}));
    scene->onItemMinusClicked();
    QCOMPARE(numbers(), (QList<int>{5, 6, 4}));
    scene->undo();
    QCOMPARE(numbers(), (QList<int>{5, 6, 7}));
}

void TestPaintScene::keepsNumberingWhenOthersArePasted()
{
    PaintItem *rect = drawRect({50, 150}, {90, 190});
    bar->setShape(Shape::Number);
    for (double x : {50, 150, 250})
        view->click({x, 60});
    scene->finish();
    PaintItem *last = scene->paintItems().first();
    scene->setCurrentItem(rect);
    QVERIFY(scene->copySelected());
    scene->setCurrentItem(last);
    scene->onItemRestartClicked();
    QVERIFY(scene->paste());
    bar->setShape(Shape::Number);
    view->click({250, 180});
    QCOMPARE(numbers(), (QList<int>{1, 2, 1, 2}));
}

void TestPaintScene::leavesGroupWhoseOnlyMarkerIsClosed()
{
    bar->setShape(Shape::Number);
    for (double x : {50, 150, 250})
        view->click({x, 60});
    scene->onItemRestartClicked();
    QCOMPARE(numbers(), (QList<int>{1, 2, 1}));
    const PaintItem *item = scene->currentItem();
    view->click(item->graphicsItem()->mapToScene(item->buttonRect(PaintItem::CloseFlag).center()));
    QCOMPARE(numbers(), (QList<int>{1, 2}));
    scene->finish();
    view->click({150, 180});
    QCOMPARE(numbers(), (QList<int>{1, 2, 3}));
}

// Upright lines, one pixel wide
static QImage stripes(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::white);
    for (int x = 0; x < size.width(); x += 2) {
        for (int y = 0; y < size.height(); ++y)
            image.setPixel(x, y, qRgb(0, 0, 0));
    }
    return image;
}

void TestPaintScene::keepsHistory()
{
    view->drag({50, 40}, {150, 100});
    view->waitForNextStep();
    view->drag({50, 55}, {70, 55});
    drawRect({200, 40}, {250, 100});
    scene->undo();
    const QImage picture = view->render(PaintScene::ShowAnnotations);

    const QByteArray history = view->history();

    TestPaintView other;
    other.show();
    QVERIFY(QTest::qWaitForWindowExposed(&other));
    other.paintBar()->setShape(Shape::RectEllipse);
    QVERIFY(other.loadHistory(history));
    QCOMPARE(other.render(PaintScene::ShowAnnotations), picture);

    PaintScene *loaded = other.paintScene();
    QCOMPARE(loaded->undoStack()->count(), 3);
    QCOMPARE(loaded->undoStack()->index(), 2);
    loaded->undo();
    QCOMPARE(sceneRect(loaded->paintItems().first()), QRectF(50, 40, 100, 60));
    loaded->undo();
    QVERIFY(loaded->paintItems().isEmpty());
    loaded->redoAll();
    QCOMPARE(loaded->paintItems().size(), 2);
}

static QList<QImage> picturesOfHistory(TestPaintView *view)
{
    PaintScene *scene = view->paintScene();
    scene->finish();
    QList<QImage> pictures{view->render(PaintScene::ShowAnnotations)};
    while (scene->undoStack()->canUndo()) {
        scene->undo();
        pictures.append(view->render(PaintScene::ShowAnnotations));
    }
    return pictures;
}

void TestPaintScene::goesThroughKeptHistoryOfAllTools()
{
    view->setImage(stripes(view->size()));
    const auto draw = [this](Shape tool, const QPointF &from, const QPointF &to) {
        bar->setShape(tool);
        view->drag(from, to);
    };
    draw(Shape::RectEllipse, {20, 20}, {120, 90});
    draw(Shape::Highlighter, {30, 40}, {200, 40});
    draw(Shape::Arrow, {60, 100}, {200, 60});
    draw(Shape::Pencil, {20, 120}, {150, 160});
    bar->setShape(Shape::Text);
    view->click({220, 40});
    QTest::keyClicks(view.get(), QStringLiteral("abc"));
    bar->setShape(Shape::Number);
    view->click({230, 100});
    view->click({270, 100});
    scene->onItemRestartClicked();
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 30}, {180, 140});
    view->waitForNextStep();
    bar->increaseEffectLevel(3);
    draw(Shape::Magnifier, {210, 30}, {260, 70});
    bar->setShape(Shape::Eraser);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({100, 10}, {140, 200});
    scene->undo();

    const QByteArray history = view->history();
    TestPaintView other;
    other.show();
    QVERIFY(QTest::qWaitForWindowExposed(&other));
    other.setImage(stripes(other.size()));
    QVERIFY(other.loadHistory(history));

    const int steps = scene->undoStack()->count();
    QVERIFY(steps >= 11);
    scene->redoAll();
    other.paintScene()->redoAll();
    const QList<QImage> pictures = picturesOfHistory(view.get());
    QCOMPARE(pictures.size(), steps + 1);
    QCOMPARE(picturesOfHistory(&other), pictures);
    for (int step = steps - 1; step >= 0; --step) {
        scene->redo();
        QCOMPARE(view->render(PaintScene::ShowAnnotations), pictures[step]);
    }
}

static QImage paintedInParts(TestPaintView *view, int extent)
{
    const SceneDisplayFlagsGuard flags(view, PaintScene::ShowAnnotations);
    QImage picture(view->size(), QImage::Format_RGB32);
    QPainter painter(&picture);
    for (int y = 0; y < picture.height(); y += extent) {
        for (int x = 0; x < picture.width(); x += extent) {
            QImage part(QSize(extent, extent), QImage::Format_RGB32);
            view->viewport()->render(&part, {}, QRect(QPoint(x, y), part.size()) & view->rect());
            painter.drawImage(x, y, part);
        }
    }
    return picture;
}

static int countOtherPixels(const QImage &a, const QImage &b)
{
    constexpr int roundingOfEdges = 40;
    int count = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x)
            count += qAbs(qGray(a.pixel(x, y)) - qGray(b.pixel(x, y))) > roundingOfEdges;
    }
    return count;
}

void TestPaintScene::keepsEveryStepOfAnySession_data()
{
    QTest::addColumn<bool>("isCapture");
    QTest::addColumn<double>("zoom");
    QTest::newRow("capture") << true << 1.0;
    QTest::newRow("pinned image") << false << 1.0;
    QTest::newRow("pinned image at 125 %") << false << 1.25;
    QTest::newRow("pinned image at 200 %") << false << 2.0;
}

void TestPaintScene::drawsThinLinesTheSameInParts()
{
    view->setImage(stripes(view->size()));
    bar->setShape(Shape::Magnifier);
    bar->setPenWidth(1);
    view->drag({81, 62}, {133, 113});
    view->drag({107, 87}, {261, 181}); // apart from its source
    scene->finish();
    QCOMPARE(countOtherPixels(paintedInParts(view.get(), 57), paintedInParts(view.get(), 1000)), 0);
}

// Whatever was done in whatever order: all of it can be undone and redone, now and when it is loaded from a record.
void TestPaintScene::keepsEveryStepOfAnySession()
{
    QFETCH(bool, isCapture);
    QFETCH(double, zoom);
    view = std::make_unique<TestPaintView>(QSize(400, 300), isCapture);
    scene = view->paintScene();
    bar = view->paintBar();
    TestPaintView other(QSize(400, 300), isCapture);
    const QImage image = stripes(view->size());
    for (TestPaintView *each : {&other, view.get()}) {
        each->setImage(image);
        each->setZoom(zoom);
        each->show();
        QVERIFY(QTest::qWaitForWindowExposed(each));
    }
    view->activateWindow();
    QVERIFY(QTest::qWaitForWindowActive(view.get()));
    const auto picture = [](TestPaintView &of) { return of.render(PaintScene::ShowAnnotations); };
    const QImage bare = picture(*view);

    QRandomGenerator random(1);
    const auto place = [&] { return QPointF(random.bounded(10, 390), random.bounded(10, 290)); };
    int tool = 0;
    const auto draw = [&] { // with each tool in turn
        constexpr int toolCount = 9;
        tool = tool % toolCount + 1;
        bar->setShapeByIndex(tool);
        view->drag(place(), place());
    };
    const auto write = [&] {
        bar->setShape(Shape::Text);
        view->click(place());
        QTest::keyClicks(view.get(), QStringLiteral("x2"));
    };
    const auto touch = [&] { // with a hand that trembles
        const QPointF pos = place();
        view->click(pos);
        view->waitForNextStep();
        view->press(pos);
        view->move(pos + QPointF(2, 1));
        view->move(pos);
        view->release(pos);
    };
    const std::vector<std::function<void()>> actions{
        [&] { bar->setShapeByIndex(random.bounded(1, 10)); },
        [&] { bar->setFillMode(FillMode(random.bounded(0, 3))); },
        [&] { bar->setColor(QColor::fromHsv(random.bounded(360), 255, 200)); },
        draw,
        draw,
        [&] { view->click(place()); },
        [&] { view->click(place(), Qt::RightButton); },
        [&] { view->doubleClick(place()); },
        write,
        [&] { view->pressKey(Qt::Key_Backspace); },
        [&] { view->pressKey(Qt::Key_Tab); },
        [&] { view->pressKey(Qt::Key_Left); },
        [&] { scene->setCurrentItem(scene->paintItems().value(random.bounded(5))); },
        [&] { scene->copySelected(); },
        [&] { scene->paste(); },
        [&] { scene->deleteSelected(); },
        [&] { scene->undo(); },
        [&] { scene->redo(); },
        [&] { showHandles(); },
        [&] { view->waitForNextStep(); },
        touch,
    };
    const auto goTo = [](PaintScene *in, int index) { // false when a step is missing or new
        const QUndoStack *steps = in->undoStack();
        const int count = steps->count();
        while (steps->index() != index) {
            const int next = steps->index() + (index < steps->index() ? -1 : 1);
            next < steps->index() ? in->undo() : in->redo();
            if (steps->index() != next || steps->count() != count)
                return false;
        }
        in->finish();
        return steps->index() == index && steps->count() == count;
    };

    for (int step = 1; step <= 200; ++step) {
        actions[size_t(random.bounded(int(actions.size())))]();
        if (step % 20 != 0)
            continue;
        const QByteArray after = "after " + QByteArray::number(step) + " actions";
        scene->finish();
        const int index = scene->undoStack()->index();
        const int count = scene->undoStack()->count();
        // What was only picked lies on top of the others, which is no step, until one of them comes back.
        QVERIFY2(goTo(scene, 0) && goTo(scene, count) && goTo(scene, index), after);
        const QImage drawn = picture(*view);
        constexpr int smallPart = 57;
        QVERIFY2(countOtherPixels(paintedInParts(view.get(), smallPart), paintedInParts(view.get(), 1000)) == 0, after);
        QVERIFY2(other.loadHistory(view->history()), after);
        QCOMPARE(other.paintScene()->undoStack()->index(), index);
        QCOMPARE(other.paintScene()->undoStack()->count(), count);
        // The edges of letters round otherwise after other letters were painted.
        for (TestPaintView *each : {view.get(), &other}) {
            QVERIFY2(countOtherPixels(picture(*each), drawn) == 0, after);
            QVERIFY2(goTo(each->paintScene(), 0), after);
            QVERIFY2(picture(*each) == bare, after);
            QVERIFY2(goTo(each->paintScene(), count) && goTo(each->paintScene(), index), after);
            QVERIFY2(countOtherPixels(picture(*each), drawn) == 0, after);
        }
    }
}

// How much of the stripes can be seen in a part of a picture
static double legibility(const QImage &picture, const QRect &part)
{
    int edges = 0;
    for (int y = part.top(); y <= part.bottom(); ++y) {
        for (int x = part.left(); x < part.right(); ++x)
            edges += qAbs(qGray(picture.pixel(x, y)) - qGray(picture.pixel(x + 1, y))) > 100;
    }
    return double(edges) / (part.width() * part.height());
}

void TestPaintScene::hidesUnderMosaicAllTheTime()
{
    view->setImage(stripes(view->size()));
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    const auto isHidden = [this](const QRect &part) {
        return legibility(view->render(PaintScene::ShowAnnotations), part) < 0.3;
    };
    QVERIFY(!isHidden({60, 60, 80, 60}));

    view->press({50, 50});
    for (int x = 60; x <= 150; x += 10) {
        view->move({double(x), 130});
        QVERIFY(isHidden(QRect(52, 52, x - 54, 76)));
    }
    view->release({150, 130});
    const QRect place(52, 52, 96, 76);
    QVERIFY(isHidden(place));
    scene->finish();
    QVERIFY(isHidden(place));

    // Picked again and moved, also while there is no new picture of what lies below
    scene->setCurrentItem(scene->paintItems().first());
    scene->currentItem()->moveBy({60, 0});
    QVERIFY(isHidden(place.translated(60, 0)));
    scene->finish();
    QVERIFY(isHidden(place.translated(60, 0)));
    view->setViewRectOutdated();
    scene->undo();
    QVERIFY(isHidden(place));
    scene->redo();
    QVERIFY(isHidden(place.translated(60, 0)));
    view->setImage(stripes(view->size()));
    QVERIFY(isHidden(place.translated(60, 0)));

    const QByteArray history = view->history();
    view->setViewRectOutdated();
    QVERIFY(view->loadHistory(history));
    QVERIFY(isHidden(place.translated(60, 0)));
}

// A mosaic shows nothing of annotations that are no longer below it.
void TestPaintScene::showsBelowWhatIsStillThere()
{
    const auto picture = [this] { return view->render(PaintScene::ShowAnnotations); };
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 50}, {200, 200});
    PaintItem *mosaic = scene->currentItem();
    const QImage plain = picture();

    bar->setShape(Shape::RectEllipse);
    bar->setColor(Qt::red);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({220, 80}, {280, 150});
    PaintItem *box = scene->currentItem();
    scene->finish();
    const QImage beside = picture();
    scene->setCurrentItem(box);
    view->waitForNextStep();
    box->moveBy({-100, 0});
    scene->setCurrentItem(mosaic); // now it is on top
    QCOMPARE(picture().pixelColor(150, 110), QColor(Qt::red));

    scene->undo();
    QCOMPARE(picture(), beside);
    scene->redo();
    scene->setCurrentItem(mosaic);
    picture();
    scene->undo();
    scene->setCurrentItem(mosaic);
    scene->undo();
    QCOMPARE(picture(), plain);
}

// Whatever is cut off or broken, reading ends, and what was complete is there.
void TestPaintScene::survivesDamagedHistory()
{
    drawRect({50, 40}, {150, 100});
    drawRect({200, 40}, {250, 100});
    const QByteArray history = view->history();

    qsizetype most = 0;
    for (qsizetype size = 0; size < history.size(); size += 7) {
        QVERIFY(!view->loadHistory(history.first(size)));
        QVERIFY(scene->paintItems().size() >= most);
        most = scene->paintItems().size();
    }
    QCOMPARE(most, 2);

    QTest::failOnWarning(QRegularExpression(QStringLiteral("index out of range")));
    for (qsizetype at = 60; at < history.size(); at += 3) {
        QByteArray damaged = history;
        damaged.replace(at, 4, "\x7f\xff\xff\xff", 4);
        view->loadHistory(damaged);
        view->render(PaintScene::ShowAnnotations);
        QVERIFY(scene->undoStack()->count() <= 2);
    }

    // What is drawn afterwards still lies above and below as it should.
    scene->clearPaintItems();
    PaintItem *first = drawRect({10, 10}, {50, 50});
    PaintItem *second = drawRect({20, 20}, {60, 60});
    scene->setCurrentItem(first);
    QCOMPARE(scene->paintItems(), (QList<PaintItem *>{first, second}));
}

void TestPaintScene::readsPointerOfFormerFormat()
{
    QByteArray history;
    QDataStream out(&history, QIODevice::WriteOnly);
    out.setVersion(recordStreamVersion);
    QPixmap pointer(20, 40);
    pointer.fill(Qt::red);
    out << qint64(1) << true << qint32(0) << QRect(QPoint(10, 20), QPoint(29, 59)) << pointer;
    out << qint32(0) << qint32(0) << qint32(0);

    QVERIFY(view->loadHistory(history, 194));
    const QImage image = view->render(PaintScene::ShowAnnotations);
    QCOMPARE(image.pixelColor(11, 21), QColor(Qt::red));
    QCOMPARE(image.pixelColor(28, 58), QColor(Qt::red));
    QCOMPARE(image.pixelColor(31, 61), QColor(Qt::white));
}

void TestPaintScene::rendersWhatLiesBelow()
{
    bar->setFillMode(FillMode::PenColorFill);
    bar->setColor(Qt::red);
    PaintItem *lower = drawRect({10, 10}, {100, 100});
    bar->setColor(Qt::blue);
    PaintItem *upper = drawRect({150, 150}, {50, 50});

    const QImage image = scene->renderBelow(upper->graphicsItem()->zValue());
    QCOMPARE(image.size(), QSize(400, 300));
    QCOMPARE(image.pixelColor(75, 75), QColor(Qt::red));
    QCOMPARE(image.pixelColor(125, 125), QColor(Qt::white));
    QCOMPARE(view->render(PaintScene::ShowAnnotations).pixelColor(75, 75), QColor(Qt::blue));
    QCOMPARE(scene->renderBelow(2).pixelColor(75, 75), QColor(Qt::blue));
    scene->setCurrentItem(lower); // raises it
    QCOMPARE(scene->renderBelow(2).pixelColor(75, 75), QColor(Qt::red));

    view->setViewRectOutdated();
    QVERIFY(scene->renderBelow(2).isNull());
}

void TestPaintScene::cutsHoleForDialogs()
{
    const int onScreen = PaintScene::ShowAnnotations | PaintScene::ShowDecorations;
    scene->setViewRects({QRectF(100, 100, 50, 40)});
    QCOMPARE(view->render(onScreen).pixelColor(120, 120), QColor(Qt::transparent));
    QCOMPARE(view->render(PaintScene::ShowAnnotations).pixelColor(120, 120), QColor(Qt::white)); // an output
    QCOMPARE(scene->renderBelow(2).pixelColor(120, 120), QColor(Qt::white));
    scene->setViewRects({});
    QCOMPARE(view->render(onScreen).pixelColor(120, 120), QColor(Qt::white));
}

void TestPaintScene::givesUpSurfacesEverywhere()
{
    const QScopedValueRollback enabled(gpuEffectsEnabled, true);
    TestPaintView other;
    if (!scene->blurSurface() || !other.paintScene()->blurSurface())
        QSKIP("No OpenGL here");
    scene->disableOpenGL();
    QVERIFY(!scene->blurSurface());
    QVERIFY(!other.paintScene()->blurSurface());
    QVERIFY(!other.paintScene()->mosaicSurface());
}

void TestPaintScene::diesWithSelectedItem()
{
    view->drag({50, 40}, {150, 100});
    drawRect({200, 40}, {250, 100});
    scene->undo();
    scene->setCurrentItem(scene->paintItems().first());
    QSignalSpy changes(scene, &PaintScene::selectionChanged);
    view.reset();
    QCOMPARE(changes.count(), 0);
}

QTEST_MAIN(TestPaintScene)
#include "tst_paintscene.moc"
