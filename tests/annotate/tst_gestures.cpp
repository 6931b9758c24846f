/*
 * Feeds a paint view with pseudo-random mouse, key and parameter input, then checks that undoing
 * leads back to the blank picture, that redoing gives the same items and that a saved history
 * loads into a picture that looks alike. The test seeds the generator, act() picks a kind of input
 * by weight, and its helpers draw their details from the same generator. So an additional or moved
 * call of random() changes all the input that follows it for a given seed.
 */
#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "settings/settings.h"
#include "support/testpaintview.h"

#include <QApplication>
#include <QClipboard>
#include <QDataStream>
#include <QRandomGenerator>
#include <QTest>
#include <QUndoStack>
#include <QWheelEvent>

#include <memory>

// Annotates without any sense, as quickly as it can, and expects that nothing gets lost.
class TestGestures : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { Settings::init({}); }
    void init();
    void cleanup() { view.reset(); }

    void keepsEveryStep_data();
    void keepsEveryStep();

private:
    void act();
    void useMouse();
    void useKeys();
    void changeParameters();
    int random(int count) { return hand.bounded(count); }
    // From -20 to 419 and from -20 to 319, which reaches beyond the edges of the 400 x 300
    // picture.
    QPointF anyPoint() { return {double(random(440) - 20), double(random(340) - 20)}; }
    void goToStep(int step);
    QList<QByteArray> itemStates() const;
    QImage picture() { return view->render(PaintScene::ShowAnnotations); }

    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
    QRandomGenerator hand;
};

// A stroke that is drawn anew differs in single pixels of its edge from one that grew.
static bool isAlike(const QImage &a, const QImage &b)
{
    int differing = 0;
    for (int y = 0; y < a.height(); ++y) {
        for (int x = 0; x < a.width(); ++x) {
            const QRgb p = a.pixel(x, y);
            const QRgb q = b.pixel(x, y);
            // Summed over the channels: 7 in each make 21 and count, 6 in each make 18 and don't.
            const int distance = qAbs(qRed(p) - qRed(q)) + qAbs(qGreen(p) - qGreen(q)) + qAbs(qBlue(p) - qBlue(q));
            differing += distance > 20 ? 1 : 0;
        }
    }
    // Up to 59 such pixels pass, whatever the size of the picture.
    return a.size() == b.size() && differing < 60;
}

void TestGestures::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    QImage image(400, 300, QImage::Format_RGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            image.setPixel(x, y, qRgb(x / 2, y / 2, (x + y) / 4));
    }
    view->setImage(image);
    view->show();
    QVERIFY(QTest::qWaitForWindowExposed(view.get()));
}

void TestGestures::useMouse()
{
    const QPointF start = anyPoint();
    // Left in 11 of 12 cases; of the rest, two thirds are right and one third is middle.
    const Qt::MouseButton button = random(12) ? Qt::LeftButton : random(3) ? Qt::RightButton : Qt::MiddleButton;
    switch (random(8)) {
    case 0:
        view->click(start, button);
        break;
    case 1:
        view->doubleClick(start, button);
        break;
    case 2:
        for (int i = random(12); i > 0; --i)
            view->move(start + QPointF(i, i), Qt::NoButton);
        break;
    case 3: {
        const QPointF pos = view->mapFromScene(start);
        QWheelEvent event(pos, view->viewport()->mapToGlobal(pos), {}, {0, random(2) ? 120 : -120}, Qt::NoButton,
                          Qt::NoModifier, Qt::NoScrollPhase, false);
        QApplication::sendEvent(view->viewport(), &event);
        break;
    }
    // Half of the draws end here, in a freehand drag. When random(15) gives 0 there is no move
    // between the press and the release.
    default: {
        QPointF pos = start;
        view->move(pos, Qt::NoButton);
        view->press(pos, button);
        for (int i = random(15); i > 0; --i) {
            pos += QPointF(random(41) - 20, random(41) - 20);
            view->move(pos, button);
            // Now and then a key comes while the button is still down, so that it meets an
            // unfinished stroke.
            if (!random(40))
                useKeys();
        }
        view->release(pos, button);
        break;
    }
    }
}

void TestGestures::useKeys()
{
    // Z with Ctrl and V with Ctrl and Shift stand here twice, so each comes up in 2 of 24 draws.
    static const QList<std::pair<int, Qt::KeyboardModifiers>> keys{
        {Qt::Key_Z, Qt::ControlModifier},
        {Qt::Key_Z, Qt::ControlModifier},
        {Qt::Key_Y, Qt::ControlModifier},
        {Qt::Key_C, Qt::ControlModifier | Qt::ShiftModifier},
        {Qt::Key_V, Qt::ControlModifier | Qt::ShiftModifier},
        {Qt::Key_V, Qt::ControlModifier | Qt::ShiftModifier},
        {Qt::Key_Delete, {}},
        {Qt::Key_Backspace, {}},
        {Qt::Key_Tab, {}},
        {Qt::Key_Tab, Qt::ControlModifier},
        {Qt::Key_Plus, {}},
        {Qt::Key_Minus, {}},
        {Qt::Key_1, {}},
        {Qt::Key_2, {}},
        {Qt::Key_BracketLeft, {}},
        {Qt::Key_BracketRight, {}},
        {Qt::Key_Space, {}},
        {Qt::Key_Escape, {}},
        {Qt::Key_Shift, Qt::ShiftModifier},
        {Qt::Key_Control, Qt::ControlModifier},
        {Qt::Key_Right, Qt::ControlModifier},
        {Qt::Key_Up, Qt::ControlModifier},
        {Qt::Key_Return, {}},
        {Qt::Key_A, Qt::ControlModifier},
    };
    // One call in four types text. It goes out by UTF-16 units, so the emoji with its skin tone
    // arrives as four events, each with half a surrogate pair.
    if (!random(4)) {
        const QString text = random(2) ? QStringLiteral("Grüße") : QStringLiteral("👍🏽 x");
        for (const QChar c : text)
            QTest::sendKeyEvent(QTest::Click, view.get(), Qt::Key_unknown, c, Qt::NoModifier);
        return;
    }
    const auto [key, modifiers] = keys[random(int(keys.size()))];
    view->pressKey(key, modifiers);
    if (random(3))
        view->releaseKey(key);
}

void TestGestures::changeParameters()
{
    switch (random(12)) {
    case 0:
        bar->setColor(QColor::fromHsv(random(360), 255, 255, 55 + random(200)));
        break;
    case 1:
        bar->setPenWidth(random(50));
        break;
    case 2:
        bar->setFillMode(FillMode(random(6)));
        break;
    case 3:
        bar->setSubShape(random(2));
        break;
    case 4:
        // From Qt::SolidLine to Qt::DashDotDotLine; 0 would be Qt::NoPen.
        bar->setPenStyle(Qt::PenStyle(1 + random(5)));
        break;
    case 5:
        bar->setArrowStartStyle(random(8));
        break;
    case 6:
        bar->setArrowEndStyle(random(8));
        break;
    case 7:
        bar->setMagnifyStyle(random(4));
        break;
    case 8:
        bar->setEffect(Effect(1 + random(4)));
        break;
    case 9:
        bar->setEffectLevel(random(400));
        break;
    case 10:
        bar->toggleOutline();
        break;
    case 11:
        bar->setFontBold(random(2));
        break;
    }
}

void TestGestures::act()
{
    // Out of 20: 10 for the mouse, 4 for keys, 2 for parameters, 2 for another shape, and 1 each
    // for pending events and for painting in between.
    const int choice = random(20);
    if (choice < 10)
        useMouse();
    else if (choice < 14)
        useKeys();
    else if (choice < 16)
        changeParameters();
    else if (choice < 18)
        bar->setShapeByIndex(random(10));
    else if (choice < 19)
        QApplication::processEvents();
    else
        picture();
}

// In no order: selecting an item raises it, which isn't a step of its own.
QList<QByteArray> TestGestures::itemStates() const
{
    QList<QByteArray> states;
    for (const PaintItem *item : scene->paintItems())
        states.append(item->toBytes());
    std::sort(states.begin(), states.end());
    return states;
}

void TestGestures::goToStep(int step)
{
    // Ends work in progress first, so that the index read below is that of a finished state.
    scene->finish();
    QUndoStack *stack = scene->undoStack();
    while (stack->index() != step) {
        const int former = stack->index();
        former > step ? scene->undo() : scene->redo();
        // An undo or redo without effect fails here instead of looping forever.
        QVERIFY(stack->index() != former);
    }
    scene->finish();
}

void TestGestures::keepsEveryStep_data()
{
    QTest::addColumn<int>("seed");
    // Unset it gives 0, and the seeds are 0, 1 and 2. Three in a row from 0 or above include one
    // with the remainder 1, which runs zoomed.
    const int first = qEnvironmentVariableIntValue("GESTURES_SEED"); // others can be tried from outside
    for (int seed = first; seed < first + 3; ++seed)
        QTest::addRow("%d", seed) << seed;
}

void TestGestures::keepsEveryStep()
{
    QFETCH(int, seed);
    hand.seed(seed);
    if (seed % 3 == 1)
        view->setZoom(1.5, 90); // as an image on the desktop may be
    const QImage blank = picture();
    bar->setShape(Shape::RectEllipse);
    for (int i = 0; i < 300; ++i)
        act();
    view->release({}, Qt::LeftButton);
    scene->finish();

    // The index, not the count: steps undone at the end lie beyond it, and goToStep() must come
    // back to this one.
    const int step = scene->undoStack()->index();
    const QImage annotated = picture();
    const QList<QByteArray> states = itemStates();
    QByteArray history;
    // Saved before goToStep() moves the index. Neither stream sets a version, so both use Qt's
    // default and agree.
    QDataStream out(&history, QIODevice::WriteOnly);
    scene->saveHistory(out);

    goToStep(0);
    QCOMPARE(scene->paintItems().size(), 0);
    QCOMPARE(picture(), blank);
    goToStep(step);
    QCOMPARE(itemStates(), states);

    QDataStream in(history);
    scene->loadHistory(in, recordFormat);
    QCOMPARE(in.status(), QDataStream::Ok);
    scene->finish();
    QVERIFY(isAlike(picture(), annotated));
    // The loaded history has to hold the earlier steps too, since the way back to blank leads
    // through them.
    goToStep(0);
    QCOMPARE(picture(), blank);
}

QTEST_MAIN(TestGestures)
#include "tst_gestures.moc"
