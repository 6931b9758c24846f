/*
 * Tests a row of combo boxes that together show one number, each box being a digit with its own
 * radix and the first counting most. Each test fills a fresh widget with the same two boxes, then
 * sets, reads or excludes values.
 */
#include "ui/widgets/multicombobox.h"

#include <QComboBox>
#include <QSignalSpy>
#include <QTest>

class TestMultiComboBox : public QObject
{
    Q_OBJECT

private slots:
    void showsValues();
    void refusesValues();
    void disablesWaysToExcludedValues();
};

namespace {

// The first box has an item less than its radix.
void fill(MultiComboBox &edit)
{
    // Refused: three items don't fit a radix of 2, and one data value doesn't match two items.
    QVERIFY(!edit.addComboBox(2, {"a", "b", "c"}));
    QVERIFY(!edit.addComboBox(3, {"a", "b"}, {1}));
    QVERIFY(edit.addComboBox(3, {"a", "b"}, {10, 20}));
    QVERIFY(edit.addComboBox(4, {"p", "q", "r", "s"}));
    QCOMPARE(edit.count(), 2);
}

bool isEnabled(const QComboBox *box, int row) { return box->model()->index(row, 0).flags() & Qt::ItemIsEnabled; }

} // namespace

void TestMultiComboBox::showsValues()
{
    MultiComboBox edit;
    QVERIFY(!edit.setValue(0)); // nothing to show it
    fill(edit);
    // With radix 4 in the second box, 7 is 1 * 4 + 3.
    QVERIFY(edit.setValue(7));
    QCOMPARE(edit.currentIndex(0), 1);
    QCOMPARE(edit.currentIndex(1), 3);
    QCOMPARE(edit.currentData(0), QVariant(20));
    QCOMPARE(edit.currentData(2), QVariant(-1));
    QCOMPARE(edit.value(), 7);

    QSignalSpy activated(&edit, &MultiComboBox::activated);
    edit.comboBox(1)->setCurrentIndex(0);
    QCOMPARE(activated.size(), 0);
    // setCurrentIndex must stay silent; a user's choice is imitated by emitting the box's own
    // signal.
    emit edit.comboBox(1)->activated(0);
    QCOMPARE(activated.first().first().toInt(), 4);
}

void TestMultiComboBox::refusesValues()
{
    MultiComboBox edit;
    fill(edit);
    edit.excludeValue(3);
    for (const int value : {-1, 3, 8}) { // 8 needs a third item in the first box
        // Starting from 5 proves that a refused value resets the boxes to 0.
        QVERIFY(edit.setValue(5));
        QVERIFY(!edit.setValue(value));
        QCOMPARE(edit.value(), 0);
    }
}

void TestMultiComboBox::disablesWaysToExcludedValues()
{
    MultiComboBox edit;
    fill(edit);
    edit.excludeIndexes({0, 2});
    edit.excludeIndexes({1, 2});
    edit.excludeIndexes({1}); // no value at all
    QVERIFY(edit.setValue(0));
    QVERIFY(!isEnabled(edit.comboBox(1), 2));
    QVERIFY(isEnabled(edit.comboBox(0), 1));
}

QTEST_MAIN(TestMultiComboBox)
#include "tst_multicombobox.moc"
