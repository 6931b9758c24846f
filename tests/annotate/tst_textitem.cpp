/*
 * Types into text annotations with simulated keys, clicks and input method events and checks the
 * text, the undo steps and the painted letters. write() clicks on the scene, which begins a text
 * or goes on with the one there, and keeps it in item for the checks that follow. Keys go to the
 * view, and pressKey() tells whether they were taken; after finish() or Esc the text no longer
 * gets them. Pictures are rendered with or without decorations, so that caret and handles can be
 * told from the letters.
 */
#include "annotate/paintscene.h"
#include "annotate/textpaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/settings.h"
#include "support/clipboardowner.h"
#include "support/formerrecord.h"
#include "support/testpaintview.h"
#include "ui/gpu/offscreensurface.h"

#include <QClipboard>
#include <QDataStream>
#include <QFontMetricsF>
#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QMenu>
#include <QPainter>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QStyleOptionGraphicsItem>
#include <QTest>
#include <QTextCursor>
#include <QTextDocument>
#include <QTimer>
#include <QUndoStack>
#include <QWindow>

#include <cmath>
#include <memory>

// Types, restyles, moves and keeps texts, as a user does.
class TestTextItem : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup() { view.reset(); }

    void beginsLineAtClick_data();
    void beginsLineAtClick();
    void leavesNothingOfEmptyText();
    void undoesAndRedoesTyping();
    void goesOnWritingAfterUndo();
    void writesOnWhereUndoWas_data();
    void writesOnWhereUndoWas();
    void editsTextThatWasJustLeft();
    void keepsSizeAtOtherScale();
    void editsWithMouseAndKeys();
    void selectsByDoubleClick();
    void composesText();
    void keepsTextThatWasOnlyComposed();
    void pastesOnceByMiddleClick();
    void goesOnWhileTheClipboardIsRead();
    void pastesWhatFitsIntoAPicture();
    void writesOnOtherAnnotations();
    void paintsEveryPartAlike();
    void actsAsAnnotationWhilePaused();
    void followsToolbar();
    void goesOnAfterPopup();
    void goesOnWhileMenuIsOpen();
    void keepsColorOfUser();
    void turnsAndScalesByHandles();
    void keepsOutlineWhole();
    void outlinesLettersOnly_data();
    void outlinesLettersOnly();
    void showsCaretOnAnyColor_data();
    void showsCaretOnAnyColor();
    void keepsCaretSteady();
    void showsSamePictureOnScreenAndInImage();
    void keepsHistory();
    void readsFormerText_data();
    void readsFormerText();

private:
    static constexpr int shown = PaintScene::ShowAnnotations | PaintScene::ShowDecorations;

    // Types a text at the position, which stays in editing.
    TextPaintItem *write(const QPointF &pos, const QString &text);
    void type(const QString &text) { QTest::keyClicks(view.get(), text); }
    void compose(const QString &preedit, const QString &commit);
    QPointF onLetter(int position) const; // in the scene, at the left of the character
    QRect ink(const QImage &image) const; // what isn't white

    std::unique_ptr<TestPaintView> view;
    PaintScene *scene = nullptr;
    PaintBar *bar = nullptr;
    // The text of the last write(). It is not cleared between tests, so a test has to call write()
    // before it uses item or onLetter().
    TextPaintItem *item = nullptr;
};

void TestTextItem::initTestCase() { Settings::init({}); }

void TestTextItem::init()
{
    view = std::make_unique<TestPaintView>();
    scene = view->paintScene();
    bar = view->paintBar();
    view->show();
    // Keys and caret need an active window; an exposed one is not enough.
    view->activateWindow();
    QVERIFY(QTest::qWaitForWindowActive(view.get()));
    bar->setShape(Shape::Text);
    bar->setColor(Qt::red);
    // For a text the pen width is the scale of the item, so letters begin at their plain size.
    bar->setPenWidth(1);
}

// Clicks, takes what is then the current item and types through the view. If that item is not a
// text, item and the result are null, though the keys are still sent.
TextPaintItem *TestTextItem::write(const QPointF &pos, const QString &text)
{
    view->click(pos);
    item = dynamic_cast<TextPaintItem *>(scene->currentItem());
    type(text);
    view->render(shown); // handles work once they have been painted
    return item;
}

// Sends what an input method would: the preedit is shown but still open, the commit string goes
// into the text. The event goes straight to the view, so no input method has to be running.
void TestTextItem::compose(const QString &preedit, const QString &commit)
{
    QInputMethodEvent event(preedit, {});
    event.setCommitString(commit);
    QCoreApplication::sendEvent(view.get(), &event);
}

// Adds the width of the letters before the position to the margin of the document; one more unit
// puts it just inside the character. The height is the middle of the whole text, so this holds for
// texts of one line only.
QPointF TestTextItem::onLetter(int position) const
{
    const double margin = item->document()->documentMargin();
    const double x = QFontMetricsF(item->font()).horizontalAdvance(item->toPlainText().left(position));
    return item->mapToScene(QPointF(margin + x + 1, item->textRect().center().y()));
}

QRect TestTextItem::ink(const QImage &image) const
{
    QRect found;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            // Values from 250 up count as white, which leaves out the faintest edges. Without any
            // ink the result is a null rectangle.
            if (qGray(image.pixel(x, y)) < 250)
                found |= QRect(x, y, 1, 1);
        }
    }
    return found;
}

void TestTextItem::beginsLineAtClick_data()
{
    QTest::addColumn<double>("zoom");
    QTest::addColumn<double>("rotation");
    QTest::addColumn<double>("scale");
    QTest::newRow("plain") << 1.0 << 0.0 << 1.0;
    QTest::newRow("large text") << 1.0 << 0.0 << 3.0;
    QTest::newRow("zoomed view") << 2.0 << 0.0 << 1.0;
    QTest::newRow("turned view") << 1.0 << 90.0 << 0.625;
}

// Upright and in its own size on screen, whatever the view does
void TestTextItem::beginsLineAtClick()
{
    QFETCH(double, zoom);
    QFETCH(double, rotation);
    QFETCH(double, scale);
    view->setZoom(zoom, rotation);
    bar->setPenWidth(scale);
    write({100, 100}, "HHH");
    QCOMPARE(item->scale(), scale);
    scene->finish();

    const QPoint clicked = view->mapFromScene(QPointF(100, 100));
    const QRect letters = ink(view->render(PaintScene::ShowAnnotations));
    const QFontMetricsF metrics(item->font());
    // The click marks the start of the line and the middle of its height.
    QVERIFY(std::abs(letters.left() - clicked.x()) <= 4 * scale);
    QVERIFY(std::abs(letters.center().y() - clicked.y()) <= 4 * scale);
    // The width grows with the scale of the text but not with the zoom: at zoom 2 the letters are
    // as wide as at zoom 1, and at scale 3 three times the advance, give or take 18 pixels.
    QVERIFY(std::abs(letters.width() - metrics.horizontalAdvance("HHH") * scale) <= 6 * scale);
}

void TestTextItem::leavesNothingOfEmptyText()
{
    view->click({100, 100});
    QVERIFY(scene->currentItem());
    // Clicking elsewhere ends the first text, which is empty and goes, and begins a second, hence
    // one item and not two.
    view->click({200, 200});
    QCOMPARE(scene->paintItems().size(), 1);
    view->pressKey(Qt::Key_Escape);
    QVERIFY(scene->paintItems().isEmpty());
    // Neither coming nor going may leave a step, or Ctrl+Z would seem to do nothing.
    QCOMPARE(scene->undoStack()->count(), 0);

    view->click({100, 100});
    QVERIFY(scene->deleteSelected()); // by its cross
    QVERIFY(scene->paintItems().isEmpty());
    QCOMPARE(scene->undoStack()->count(), 0);
}

void TestTextItem::undoesAndRedoesTyping()
{
    write({100, 100}, "one");
    view->waitForNextStep();
    type(" two");
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    QVERIFY(item->toPlainText().startsWith("one"));
    QVERIFY(item->toPlainText() != "one two");
    // How many steps the typing of " two" makes is left open, so this goes back one at a time. A
    // key that is not taken fails the check and ends the loop.
    while (item->toPlainText() != "one")
        QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    while (item->toPlainText() != "one two")
        QVERIFY(view->pressKey(Qt::Key_Y, Qt::ControlModifier));
    type("!");
    QCOMPARE(item->toPlainText(), "one two!");

    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier | Qt::ShiftModifier));
    QCOMPARE(item->toPlainText(), "one two!");
}

// The next letters and Esc are for the text, not for the view.
void TestTextItem::goesOnWritingAfterUndo()
{
    view->click({50, 50});
    type("first");
    scene->finish();
    write({100, 100}, "wrong");
    const QPointF place = item->scenePos();
    for (int step = 0; step < 2; ++step) { // one more than the text has
        // Taking back "wrong" leaves an empty text at the same place that is still edited, so the
        // new letters go there.
        QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
        type("new");
        // Asked anew instead of using item, as undo may have put another object there.
        auto *text = dynamic_cast<TextPaintItem *>(scene->currentItem());
        QVERIFY(text);
        QCOMPARE(text->toPlainText(), "new");
        QCOMPARE(text->scenePos(), place);
        QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    }
    QVERIFY(view->pressKey(Qt::Key_Y, Qt::ControlModifier));
    QVERIFY(view->pressKey(Qt::Key_Escape));
    QVERIFY(!scene->currentItem());
    // With nothing left to edit, the second Esc is not taken.
    QVERIFY(!view->pressKey(Qt::Key_Escape));
}

void TestTextItem::writesOnWhereUndoWas_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("typed");
    QTest::addColumn<QString>("result");
    QTest::newRow("in the middle") << "hello world" << 2 << "XX"
                                   << "heYllo world";
    // When "helllo" goes back to "hello", comparing the two texts can't tell which l has gone. The
    // caret must still be at 3, where the l was typed.
    QTest::newRow("between equal letters") << "hello" << 3 << "l"
                                           << "helYlo";
    QTest::newRow("at the end") << "hello" << 5 << "!"
                                << "helloY";
}

void TestTextItem::writesOnWhereUndoWas()
{
    QFETCH(QString, text);
    QFETCH(int, place);
    QFETCH(QString, typed);
    write({50, 100}, text);
    view->waitForNextStep();
    view->pressKey(Qt::Key_Home);
    for (int i = 0; i < place; ++i)
        view->pressKey(Qt::Key_Right);
    type(typed);
    QVERIFY(view->pressKey(Qt::Key_Z, Qt::ControlModifier));
    QCOMPARE(item->toPlainText(), text);
    type("Y");
    QTEST(item->toPlainText(), "result");
}

void TestTextItem::editsTextThatWasJustLeft()
{
    write({50, 100}, "text");
    // onLetter() adds 1, which is taken off here to hit the very end of the letters.
    const QPointF end = onLetter(4) - QPointF(1, 0);
    view->move(end, Qt::NoButton);
    view->pressKey(Qt::Key_Escape);
    QVERIFY(!scene->currentItem());
    view->press(end); // without a move
    view->release(end);
    QCOMPARE(scene->currentItem(), item);
    type("!");
    QCOMPARE(item->toPlainText(), "text!");
}

// As with a laptop that is docked between two starts
void TestTextItem::keepsSizeAtOtherScale()
{
    const QScopedValueRollback scale(uiScale, 2.0);
    bar->setShape(Shape::Number);
    view->click({300, 200});
    bar->setShape(Shape::Text);
    write({50, 100}, "text");
    scene->finish();
    const QByteArray history = view->history();
    const QImage picture = view->render(PaintScene::ShowAnnotations);

    // Saved at scale 2 and read at scale 1, the pictures must be equal pixel by pixel. The guard
    // above still puts back the value from before the test.
    uiScale = 1.0;
    TestPaintView other;
    other.show();
    QVERIFY(QTest::qWaitForWindowExposed(&other));
    QVERIFY(other.loadHistory(history));
    QCOMPARE(other.render(PaintScene::ShowAnnotations), picture);
    // Saving at scale 1 what came from scale 2 must not convert it a second time.
    QVERIFY(other.loadHistory(other.history())); // and once more
    QCOMPARE(other.render(PaintScene::ShowAnnotations), picture);
}

void TestTextItem::editsWithMouseAndKeys()
{
    write({50, 100}, "Hello world");
    QVERIFY(!view->pressKey(Qt::Key_C, Qt::ControlModifier)); // nothing is selected: for the view
    view->click(onLetter(5));
    type(",");
    QCOMPARE(item->toPlainText(), "Hello, world");
    view->press(onLetter(0));
    view->move(onLetter(3));
    view->move(onLetter(5));
    view->release(onLetter(5));
    QCOMPARE(item->textCursor().selectedText(), "Hello");
    view->pressKey(Qt::Key_X, Qt::ControlModifier);
    QCOMPARE(item->toPlainText(), ", world");
    view->pressKey(Qt::Key_End);
    view->pressKey(Qt::Key_V, Qt::ControlModifier);
    QCOMPARE(item->toPlainText(), ", worldHello");
    view->pressKey(Qt::Key_Home);
    // The caret is at the start of the line, yet the line is not split: the new one begins after
    // its end.
    QVERIFY(view->pressKey(Qt::Key_Return, Qt::ControlModifier)); // below the line
    type("x");
    QCOMPARE(item->toPlainText(), ", worldHello\nx");

    // A finished text is edited where it is clicked, also when the pointer has never left it.
    item->setPlainText("Hello world");
    view->pressKey(Qt::Key_Escape);
    QVERIFY(!scene->currentItem());
    view->move(onLetter(10), Qt::NoButton);
    view->click(onLetter(5));
    QCOMPARE(scene->currentItem(), item);
    type("!");
    QCOMPARE(item->toPlainText(), "Hello! world");
    QCOMPARE(scene->paintItems().size(), 1);
}

void TestTextItem::selectsByDoubleClick()
{
    write({50, 100}, "one two");
    view->doubleClick(onLetter(5));
    QCOMPARE(item->textCursor().selectedText(), "two");
    view->doubleClick(onLetter(1));
    QCOMPARE(item->textCursor().selectedText(), "one");
}

void TestTextItem::composesText()
{
    write({50, 100}, "a");
    const QRect before = ink(view->render(PaintScene::ShowAnnotations));
    compose("nihao", {});
    // Open input is painted, as the width below shows, but is not in the text until it is
    // committed.
    QCOMPARE(item->toPlainText(), "a");
    QVERIFY(ink(view->render(PaintScene::ShowAnnotations)).width() > 3 * before.width());
    compose({}, QString::fromUtf8("你好😀"));
    QCOMPARE(item->toPlainText(), QString::fromUtf8("a你好😀"));

    // What is open is not part of the text when the item is set down without an input method.
    compose("xyz", {});
    scene->finish();
    QCOMPARE(item->toPlainText(), QString::fromUtf8("a你好😀"));
    const QRect after = ink(view->render(PaintScene::ShowAnnotations));
    // Undo and redo must not bring the open letters back, so the ink has to cover the same area as
    // before.
    scene->undo();
    scene->redo();
    scene->finish();
    QCOMPARE(ink(view->render(PaintScene::ShowAnnotations)), after);
}

void TestTextItem::keepsTextThatWasOnlyComposed()
{
    view->click({50, 100});
    // The letters come without any key press, and the text must not be taken for an empty one and
    // dropped.
    compose({}, QString::fromUtf8("你好"));
    scene->finish();
    QCOMPARE(scene->paintItems().size(), 1);
}

void TestTextItem::pastesOnceByMiddleClick()
{
    write({50, 100}, "a");
    QGuiApplication::clipboard()->setText("b");
    QGuiApplication::clipboard()->setText("c", QClipboard::Selection);
    // Pastes the "b" of the clipboard and not the "c" of the selection, once, and behind the "a"
    // although the click was at its left edge.
    view->click(onLetter(0), Qt::MiddleButton);
    QCOMPARE(item->toPlainText(), "ab");

    QGuiApplication::clipboard()->clear(); // nothing to paste
    view->click(onLetter(0), Qt::MiddleButton);
    QVERIFY(view->pressKey(Qt::Key_V, Qt::ControlModifier));
    QCOMPARE(item->toPlainText(), "ab");
}

// The program that owns it takes its time.
void TestTextItem::goesOnWhileTheClipboardIsRead()
{
    write({50, 100}, "a");
    ClipboardOwner owner("b");
    owner.hangFor(100);
    QVERIFY(view->pressKey(Qt::Key_V, Qt::ControlModifier));
    // Compared at once: the pasted text must be there when pressKey() returns, although the owner
    // was slow.
    QCOMPARE(item->toPlainText(), "ab");
}

void TestTextItem::pastesWhatFitsIntoAPicture()
{
    write({50, 100}, "a");
    // 10 characters 800,000 times make 8 million, of which fewer than 50,000 may be kept. The
    // second paste must not go beyond that either.
    const QString text = QString("long text\n").repeated(800'000);
    QGuiApplication::clipboard()->setText(text);
    for (int i = 0; i < 2; ++i) {
        view->pressKey(Qt::Key_V, Qt::ControlModifier);
        QCOMPARE_LT(item->toPlainText().size(), 50'000);
        QVERIFY(item->toPlainText().startsWith("a" + text.left(10'000)));
    }
    // With everything selected the paste replaces the full text; a limit that still counted the
    // old letters would refuse the "b".
    view->pressKey(Qt::Key_A, Qt::ControlModifier);
    QGuiApplication::clipboard()->setText("b");
    QVERIFY(view->pressKey(Qt::Key_V, Qt::ControlModifier));
    QCOMPARE(item->toPlainText(), "b");
}

// What is typed beside a line or on a mosaic belongs to a text, not to them.
void TestTextItem::writesOnOtherAnnotations()
{
    bar->setShape(Shape::Arrow);
    view->drag({50, 100}, {350, 100});
    bar->setShape(Shape::Mosaic);
    bar->setFillMode(FillMode::PenColorFill);
    view->drag({50, 150}, {350, 250});
    bar->setShape(Shape::Text);
    // The first place is only 4 below the arrow, the second is in the middle of the mosaic. If the
    // click picked up one of them, item would be null.
    for (const QPointF &pos : {QPointF(150, 104), QPointF(150, 200)}) {
        write(pos, "c");
        QVERIFY(item);
        QCOMPARE(item->toPlainText(), "c");
    }
    view->click({160, 104}); // on the first text
    // The arrow, the mosaic and two texts: clicking on a text again adds none.
    QCOMPARE(scene->paintItems().size(), 4);
}

// Letters beside the picture aren't painted, but those that reach into it are.
void TestTextItem::paintsEveryPartAlike()
{
    write({50, 100}, "fjQ_Wg");
    item->finishEditing();
    // Paints one part, shifted to the corner of its own image so that it can be compared with the
    // same part of the whole. The turn by 10 degrees makes the borders cut the letters at a slant.
    const auto paint = [this](const QRect &part) {
        QImage image(part.size(), QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::white);
        QPainter painter(&image);
        painter.translate(-part.topLeft());
        painter.rotate(10);
        const QStyleOptionGraphicsItem option;
        item->paint(&painter, &option, nullptr);
        return image;
    };
    constexpr int side = 7;
    const QRect all(0, 0, 20 * side, 10 * side);
    const QImage whole = paint(all);
    // Makes sure that there are letters in the picture; 200 blank parts would be alike as well.
    QVERIFY(ink(whole).width() > 8 * side);
    for (int x = 0; x < all.width(); x += side) {
        for (int y = 0; y < all.height(); y += side)
            QCOMPARE(paint({x, y, side, side}), whole.copy(x, y, side, side));
    }
}

void TestTextItem::actsAsAnnotationWhilePaused()
{
    write({100, 100}, "text");
    // A point 2 below the upper edge of the text, where a drag moves the item instead of selecting
    // letters.
    const QPointF margin = item->mapToScene(item->textRect().topLeft() + QPointF(20, 2));
    view->drag(margin, margin + QPointF(30, 20));
    const QPointF place = item->scenePos();
    QVERIFY(item->isCaretPaused());
    // While the caret is paused an arrow key shifts the item by 1. Once typing has woken the
    // caret, the same kind of key moves the caret and the item stays.
    QVERIFY(view->pressKey(Qt::Key_Right));
    QCOMPARE(item->scenePos(), place + QPointF(1, 0));
    QCOMPARE(item->toPlainText(), "text");
    type("S"); // with Shift
    QCOMPARE(item->toPlainText(), "textS");
    QVERIFY(!item->isCaretPaused());
    QVERIFY(view->pressKey(Qt::Key_Left));
    QCOMPARE(item->scenePos(), place + QPointF(1, 0));

    // The margin has moved along with the text. Clicking on it pauses the caret again, so Delete
    // removes the whole item and not a letter.
    view->click(margin + QPointF(30, 20));
    QVERIFY(view->pressKey(Qt::Key_Delete));
    QVERIFY(scene->paintItems().isEmpty());
    scene->undo();
    // item is still used here, so undo has to bring back the same object and not a copy.
    QCOMPARE(item->toPlainText(), "textS");
}

void TestTextItem::followsToolbar()
{
    write({50, 100}, "text");
    const int letterSize = item->font().pixelSize();
    bar->setFontBold(true);
    bar->setFontItalic(true);
    // Becomes a scale of 2.0 on the item; the pixel size of the font stays as it was.
    bar->setFontScale("15");
    bar->setFillMode(FillMode::WhiteFill);
    bar->setOutlineMode(OutlineMode::BlackOutline);
    QVERIFY(item->font().bold());
    QVERIFY(item->font().italic());
    QCOMPARE(item->scale(), 2.0);
    QCOMPARE(item->font().pixelSize(), letterSize);
    QCOMPARE(item->fillMode(), FillMode::WhiteFill);
    QCOMPARE(item->outlineColor(), QColor(Qt::black));
    type("!");
    QCOMPARE(item->toPlainText(), "text!");
    scene->finish();

    // A plain text, then back to the first, whose style the toolbar shows.
    bar->setFontBold(false);
    bar->setFontScale("7");
    TextPaintItem *first = item;
    write({50, 200}, "other");
    QVERIFY(!item->font().bold());
    // Selecting a text brings its style to the toolbar. It must not work the other way round, or
    // the first text would lose its bold letters to the plain style set there.
    scene->setCurrentItem(first);
    QVERIFY(bar->textFont().bold());
    QCOMPARE(bar->penWidthAt(Shape::Text, 0), 2.0);
    QVERIFY(first->font().bold());
}

// The list of a combo box takes the focus twice.
void TestTextItem::goesOnAfterPopup()
{
    write({50, 100}, "text");
    for (QEvent::Type type : {QEvent::FocusOut, QEvent::FocusOut, QEvent::FocusIn}) {
        QFocusEvent event(type, Qt::PopupFocusReason);
        QCoreApplication::sendEvent(view.get(), &event);
    }
    // The caret steps back over the last letter, so the s comes before the final t. Both keys must
    // arrive although there were two FocusOut for one FocusIn.
    view->pressKey(Qt::Key_Left);
    type("s");
    QCOMPARE(item->toPlainText(), "texst");
}

// The menu opens under the pointer that has just pressed the button.
void TestTextItem::goesOnWhileMenuIsOpen()
{
    write({50, 100}, "text");
    auto *button = view->findChild<QPushButton *>("pb_background");
    QVERIFY(button);
    button->setChecked(true);
    const QPointer<QMenu> menu = button->menu();
    QVERIFY(menu);
    const auto isOpen = [&] { // a slow window manager may still move the keyboard, which closes menus
        if (!menu->isVisible())
            menu->popup(view->mapToGlobal(QPoint(0, 0)));
        return menu->windowHandle()->isExposed();
    };
    QTRY_VERIFY(isOpen());
    // An open popup has the keyboard, so the keys go to its focus widget. The space and the
    // letters must get from there to the text instead of choosing an entry or another tool.
    QTest::keyClicks(QApplication::activePopupWidget()->focusWidget(), " be");
    QTRY_COMPARE(item->toPlainText(), "text be");
    QCOMPARE(bar->currentShape(), Shape::Text);
    menu->close();
}

void TestTextItem::keepsColorOfUser()
{
    const QColor own(10, 200, 30, 180);
    bar->setCustomBackgroundColor(own);
    bar->setFillMode(FillMode::BlackFill);
    write({50, 100}, "text");
    // The black fill takes only the opacity of the user's colour, 180. It must not overwrite that
    // colour, which CustomFill brings back whole.
    QCOMPARE(item->backgroundColor(), QColor(0, 0, 0, 180));
    bar->setFillMode(FillMode::CustomFill);
    QCOMPARE(item->backgroundColor(), own);
}

void TestTextItem::turnsAndScalesByHandles()
{
    write({150, 150}, "text");
    const QPointF center = item->mapToScene(item->textRect().center());
    // Handles are given in the item's coordinates and move with it, so their place in the scene is
    // worked out when it is needed.
    const auto handle = [this](const QPointF &pos) { return item->mapToScene(pos); };

    // To every side and back, also by exactly no turn at all
    view->press(handle(item->rotationHandlePos()));
    for (const QPointF &side : {QPointF(0, -50), QPointF(0, -100), QPointF(70, 70.5), QPointF(-80, 0), QPointF(1, 5)}) {
        view->move(center + side);
        QVERIFY(std::isfinite(item->rotation()));
    }
    view->move(center + QPointF(-80, 0));
    view->release(center + QPointF(-80, 0));
    // Straight left of the center is a quarter turn against the clock, which Qt counts as
    // negative.
    QCOMPARE(item->rotation(), -90.0);
    QVERIFY(QLineF(item->mapToScene(item->textRect().center()), center).length() < 0.01);

    view->render(shown);
    const QPointF grip = handle(item->buttonRect(PaintItem::BottomRightGrip).center());
    view->press(grip);
    // A distance of zero must not become a scale of zero, from which the text could not be pulled
    // up again.
    view->move(center); // no size at all
    QVERIFY(item->scale() > 0);
    // Twice as far from the center as the grip was gives twice the size.
    view->move(center + (grip - center) * 2);
    view->release(center + (grip - center) * 2);
    QVERIFY(std::abs(item->scale() - 2) < 0.1);
    QVERIFY(QLineF(item->mapToScene(item->textRect().center()), center).length() < 0.01);
    QCOMPARE(bar->penWidthAt(Shape::Text, 0), item->scale());
}

// Letters that reach over the start of the line are whole, and so is what is around them.
void TestTextItem::keepsOutlineWhole()
{
    QFont font("DejaVu Serif");
    font.setItalic(true);
    bar->setOutlineMode(OutlineMode::BlackOutline);
    bar->setOutlineWidth(8);
    bar->setPenWidth(4);
    write({100, 150}, "j");
    item->setFontScaled(font);
    scene->finish();
    const QRect outlined = ink(view->render(PaintScene::ShowAnnotations));
    item->setOutlineMode(OutlineMode::NoOutline);
    const QRect letter = ink(view->render(PaintScene::ShowAnnotations));
    const int right = outlined.right() - letter.right();
    // 16 is half the outline width of 8 times the scale of 4.
    QVERIFY(right >= 4 * 4);
    // The outline must reach as far on the left as on the right, so nothing is cut off where the j
    // hangs over the start.
    QVERIFY(std::abs(letter.left() - outlined.left() - right) <= 3);
}

void TestTextItem::outlinesLettersOnly_data()
{
    QTest::addColumn<bool>("onGpu");
    QTest::newRow("processor") << false;
    QTest::newRow("graphics card") << true;
}

void TestTextItem::outlinesLettersOnly()
{
    QFETCH(bool, onGpu);
    const QScopedValueRollback gpu(gpuEffectsEnabled, onGpu);
    bar->setPenWidth(4);
    // Half transparent, so that an outline painted below the letter would shine through and change
    // its colour.
    bar->setColor(QColor(255, 0, 0, 128));
    write({50, 150}, "I");
    item->setFontScaled(QFont("DejaVu Sans")); // without serifs
    scene->finish();
    const QImage plain = view->render(PaintScene::ShowAnnotations);
    const QPoint inside = ink(plain).center();
    item->setOutlineMode(OutlineMode::CustomOutline);
    item->setOutlineColor(Qt::blue);
    item->setOutlineWidth(4);
    const QImage outlined = view->render(PaintScene::ShowAnnotations);
    QCOMPARE(gpuEffectsEnabled, onGpu);
    QCOMPARE(outlined.pixelColor(inside), plain.pixelColor(inside)); // nothing shows through
    // Four pixels beside the letter is still outline; eleven is beyond it, where a soft shadow
    // must be visible but not strong.
    const QPoint beside(ink(plain).left() - 4, inside.y());
    QCOMPARE(outlined.pixelColor(beside), QColor(Qt::blue));
    const int shadow = outlined.pixelColor(ink(plain).left() - 11, inside.y()).lightness();
    QVERIFY(shadow < 252 && shadow > 150);

    item->setPlainText(QString::fromUtf8("😀"));
    const QImage emoji = view->render(PaintScene::ShowAnnotations);
    // The width makes sure that the emoji was painted at all. It gets no outline, so turning the
    // outline off must not change the picture.
    QVERIFY(ink(emoji).width() > 50);
    item->setOutlineMode(OutlineMode::NoOutline);
    QCOMPARE(view->render(PaintScene::ShowAnnotations), emoji);
}

void TestTextItem::showsCaretOnAnyColor_data()
{
    QTest::addColumn<QColor>("color");
    // Middle grays are the hard ones: 127 inverted is 128, which could not be seen, so inverting
    // what is below is not enough for a caret.
    for (int gray : {0, 64, 127, 128, 200, 255})
        QTest::addRow("gray %d", gray) << QColor(gray, gray, gray);
    QTest::newRow("green") << QColor(0, 150, 60);
}

void TestTextItem::showsCaretOnAnyColor()
{
    QFETCH(QColor, color);
    QImage image(400, 300, QImage::Format_RGB32);
    image.fill(color);
    view->setImage(image);
    view->click({100, 100});
    const QImage with = view->render(shown);
    const QImage without = view->render(PaintScene::ShowAnnotations);
    int strongest = 0;
    // The caret of the empty text is looked for at the click, give or take three pixels.
    for (int x = 97; x < 104; ++x) {
        const QColor a = with.pixelColor(x, 100);
        const QColor b = without.pixelColor(x, 100);
        for (int difference : {a.red() - b.red(), a.green() - b.green(), a.blue() - b.blue()})
            strongest = qMax(strongest, std::abs(difference));
    }
    // Black or white can reach this on any gray: on 128 black is 128 away, on 127 white is.
    QVERIFY(strongest >= 127);
}

// On desktops whose carets don't blink
void TestTextItem::keepsCaretSteady()
{
    const int former = QApplication::cursorFlashTime();
    const auto restore = qScopeGuard([former] { QApplication::setCursorFlashTime(former); });
    QApplication::setCursorFlashTime(0);
    write({100, 100}, "a");
    // Without blinking no timer may keep firing; single shots are allowed.
    for (const QTimer *timer : item->findChildren<QTimer *>())
        QVERIFY(timer->isSingleShot() || !timer->isActive());
    QVERIFY(!item->isCaretPaused());
    view->clearFocus();
    QVERIFY(item->isCaretPaused());
}

void TestTextItem::showsSamePictureOnScreenAndInImage()
{
    bar->setOutlineMode(OutlineMode::WhiteOutline);
    bar->setFillMode(FillMode::BlackFill);
    write({50, 100}, "Text ");
    compose({}, QString::fromUtf8("你好"));
    scene->finish();
    const auto matches = [this] {
        const QImage screen = view->grab().toImage().convertToFormat(QImage::Format_RGB32);
        return screen == view->render(PaintScene::ShowAnnotations).convertToFormat(QImage::Format_RGB32);
    };
    // Away from the text, so that no sign of hovering gets into the picture of the screen.
    view->move({390, 290}, Qt::NoButton);
    QVERIFY(matches());
    item->setColor(Qt::green); // finished texts change by undo, too
    QVERIFY(matches());
    view->setZoom(1.5);
    // Painted at once at 1.5, so that a picture kept for that zoom would show up as wrong at 2.
    // The right one may take a moment, hence the retry.
    view->viewport()->repaint();
    view->setZoom(2);
    view->viewport()->repaint();
    QTRY_VERIFY(matches());
}

void TestTextItem::keepsHistory()
{
    write({50, 100}, "first");
    view->pressKey(Qt::Key_Return);
    compose({}, QString::fromUtf8("第二😀"));
    bar->setFontBold(true);
    bar->setPenWidth(1.5);
    scene->finish();
    const QImage picture = view->render(PaintScene::ShowAnnotations);

    TestPaintView other;
    other.show();
    QVERIFY(QTest::qWaitForWindowExposed(&other));
    QVERIFY(other.loadHistory(view->history()));
    QCOMPARE(other.render(PaintScene::ShowAnnotations), picture);
    auto *loaded = dynamic_cast<TextPaintItem *>(other.paintScene()->paintItems().value(0));
    QVERIFY(loaded);
    QCOMPARE(loaded->toPlainText(), item->toPlainText());
    QCOMPARE(loaded->font(), item->font());
    QVERIFY(loaded->isFinished());
    other.paintScene()->setCurrentItem(loaded);
    // The caret goes to the end. Here that is 10: "first", the line break, two characters and an
    // emoji that counts as two in UTF-16.
    QCOMPARE(loaded->textCursor().position(), int(loaded->toPlainText().size()));
}

void TestTextItem::readsFormerText_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("isOutlined");
    for (int version : {128, 147, 154, 160, 171, 172, 189}) {
        QTest::addRow("%d", version) << version << false;
        QTest::addRow("%d, outlined", version) << version << true;
    }
    QTest::newRow("190") << 190 << true; // by the common part of the record
}

void TestTextItem::readsFormerText()
{
    QFETCH(int, version);
    QFETCH(bool, isOutlined);
    FormerItem former;
    former.version = version;
    former.code = int(Shape::Text);
    former.points.clear();
    QByteArray bytes = former.toRecord();
    QDataStream out(&bytes, QIODevice::Append);
    out.setVersion(recordStreamVersion);
    out << QFont("DejaVu Sans", 40);
    // Up to version 189 the text has a flag of its own. For 190 nothing is added here, and the
    // outline must come from what toRecord() wrote.
    if (version <= 189)
        out << isOutlined;
    out << QString("one\ntwo");

    QDataStream in(bytes);
    in.setVersion(recordStreamVersion);
    const std::unique_ptr<PaintItem> read(readPaintItem(in, version));
    QVERIFY(read);
    QVERIFY(in.atEnd());
    const auto *text = static_cast<TextPaintItem *>(read.get());
    QCOMPARE(text->toPlainText(), "one\ntwo");
    QCOMPARE(text->font().family(), "DejaVu Sans");
    // The letters come out at 24 pixels, not at the size of 40 the font was written with.
    QCOMPARE(text->font().pixelSize(), 24);
    QCOMPARE(text->outlineMode(), isOutlined ? OutlineMode::ContrastOutline : OutlineMode::NoOutline);
    QVERIFY(!isOutlined || version == 190 || text->outlineColor().isValid());
}

int main(int argc, char **argv)
{
    // Comes before the application is made, for which QTEST_MAIN would leave no place.
    setDefaultSurfaceFormat();
    QApplication application(argc, argv);
    TestTextItem test;
    return QTest::qExec(&test, argc, argv);
}
#include "tst_textitem.moc"
