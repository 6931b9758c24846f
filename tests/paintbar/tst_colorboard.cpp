/*
 * Drives a ColorBoard through its public calls and its child buttons, which the helpers look up by
 * object name and grid position. The first colour of a list becomes the current one and the others
 * become candidates, laid out from grid row 1 on. The tests follow a colour from the list through
 * clicks, wheel steps and a prepared colour dialog back to currentColor() and candidateColors().
 */
#include "paintbar/colorboard.h"
#include "settings/globals.h"
#include "support/colordialog.h"
#include "support/testsettings.h"
#include "ui/widgets/colorbutton.h"

#include <QGridLayout>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

ColorButton *swatch(const ColorBoard &board) { return board.findChild<ColorButton *>("customColor"); }

// Gives null for a cell without an item, which lets a test check that a row ends there. Grid row
// 1, column 0 holds the colour at index 1 of the list.
ColorButton *candidate(const ColorBoard &board, int row, int column)
{
    auto *grid = board.findChild<QGridLayout *>("form_layout");
    QLayoutItem *item = grid->itemAtPosition(row, column);
    return item ? qobject_cast<ColorButton *>(item->widget()) : nullptr;
}

// The red channel tells the index: colour 3 is (30, 0, 0). The alpha of 128 shows who keeps it,
// since candidates come out opaque.
QList<QColor> colors(int count)
{
    QList<QColor> colors;
    for (int i = 0; i < count; ++i)
        colors.append(QColor(10 * i, 0, 0, 128));
    return colors;
}

} // namespace

class ColorBoardTest : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void arrangesTheCandidates_data()
    {
        QTest::addColumn<int>("count");
        QTest::addColumn<double>("scale");
        QTest::addColumn<int>("lastRow");
        QTest::addColumn<int>("lastColumn");
        QTest::addColumn<int>("currentSide");
        QTest::addColumn<int>("candidateSide");
        QTest::newRow("one row") << 7 << 1.0 << 1 << 6 << 26 << 26;
        // Eight candidates make two rows of four, so the last column is 3. Two rows share the
        // height of the swatch: 26 / 2 = 13.
        QTest::newRow("two rows") << 8 << 1.0 << 2 << 3 << 26 << 13;
        QTest::newRow("all, enlarged") << 20 << 1.5 << 2 << 9 << 38 << 18;
    }

    void arrangesTheCandidates()
    {
        QFETCH(int, count);
        QFETCH(double, scale);
        QFETCH(int, lastRow);
        QFETCH(int, lastColumn);
        QCOMPARE(swatchExtent, 26);
        ColorBoard board;
        board.setScale(scale);
        QVERIFY(!board.setCandidateSize(9));
        QVERIFY(!board.setCandidateSize(21));
        // One colour more than there are candidates, because the first goes to the swatch. The
        // refused call with 10 colours would leave 9 candidates; it must not disturb the layout
        // checked below.
        QVERIFY(board.setCandidateColors(colors(count + 1)));
        QVERIFY(!board.setCandidateColors(colors(10)));
        QVERIFY(candidate(board, lastRow, lastColumn));
        QVERIFY(!candidate(board, lastRow, lastColumn + 1));
        QTEST(swatch(board)->width(), "currentSide");
        QTEST(candidate(board, lastRow, lastColumn)->width(), "candidateSide");

        board.setDpiScale(2 * uiScale); // also for candidates that come later
        // Picks a size other than the present one, so that the grid really changes. Both 18 and 20
        // have a second row, whose first cell is measured next.
        QVERIFY(board.setCandidateSize(count == 20 ? 18 : 20));
        QCOMPARE(2 * candidate(board, 2, 0)->width(), swatch(board)->width() - (scale > 1 ? 4 : 0));
    }

    void takesTheColorOfACandidateButNotItsAlpha()
    {
        ColorBoard board;
        QVERIFY(board.setCandidateColors(colors(11)));
        QCOMPARE(board.currentColor(), QColor(0, 0, 0, 128));
        QCOMPARE(board.candidateColors().value(3), QColor(30, 0, 0, 255));
        QSignalSpy changes(&board, &ColorBoard::colorChanged);
        candidate(board, 1, 2)->click();
        QCOMPARE(board.currentColor(), QColor(30, 0, 0, 128));
        QCOMPARE(changes.size(), 1);

        // Three wheel steps of 5 each: 128 + 15 = 143.
        emit swatch(board)->wheeled(3);
        QCOMPARE(board.currentColor().alpha(), 143);
        // An alpha beyond the range is cut to 255, so one step down gives 250.
        board.setAlpha(1000);
        board.stepAlpha(false);
        QCOMPARE(board.currentColor().alpha(), 250);

        board.setAlphaEnabled(false);
        QCOMPARE(board.currentColor(), QColor(30, 0, 0));
        QVERIFY(board.setCandidateColors(colors(11)));
        QCOMPARE(board.currentColor(), QColor(0, 0, 0));
    }

    void picksColorsInADialog()
    {
        ColorBoard board;
        QVERIFY(board.setCandidateColors(colors(5)));
        QSignalSpy picking(&board, &ColorBoard::pickingColor);
        QSignalSpy changes(&board, &ColorBoard::colorChanged);
        // Has to be prepared before the click, because click() returns only after the dialog is
        // closed; by then pickingColor has gone to true and back to false.
        answerColorDialog(Qt::green, false);
        swatch(board)->click();
        QCOMPARE(picking, (QList<QVariantList>{{true}, {false}}));
        QVERIFY(changes.contains(QVariantList{QColor(Qt::green)})); // shown while the dialog was open
        QCOMPARE(board.currentColor(), colors(5).first());
        answerColorDialog(Qt::green, true);
        swatch(board)->click();
        QCOMPARE(board.currentColor(), QColor(Qt::green));

        // From here on a click on a candidate edits it instead of choosing it, so the current
        // colour stays green.
        board.candidatesEditable = true;
        answerColorDialog(Qt::blue, true);
        candidate(board, 1, 1)->click();
        QCOMPARE(board.candidateColors().value(2), QColor(Qt::blue));
        QCOMPARE(board.currentColor(), QColor(Qt::green));
        answerColorDialog(Qt::red, false);
        candidate(board, 1, 1)->click();
        QCOMPARE(board.candidateColors().value(2), QColor(Qt::blue));
    }

private:
    // As a member it lasts through all test functions; the directory is removed from disk with the
    // test object.
    QTemporaryDir m_folder;
};

QTEST_MAIN(ColorBoardTest)
#include "tst_colorboard.moc"
