#include "support/menus.h"
#include "support/testsettings.h"
#include "ui/widgets/cvcombobox.h"
#include "ui/widgets/cvmenu.h"
#include "ui/widgets/cvwidgets.h"
#include "ui/widgets/outputoptionswidget.h"

#include <QAbstractItemView>
#include <QSignalSpy>
#include <QSpinBox>
#include <QTemporaryDir>
#include <QTest>
#include <QWheelEvent>

class TestCvWidgets : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void nearestItem_data();
    void nearestItem();
    void wheelLeavesTypedNumber();
    void readOnlyBoxOpensFromItsText();
    void boxGoesWithItsOpenList();
    void chosenEntryKeepsMenuOpen();
    void spaceTriggersItsEntry();
    void outputOptionsAgree();
    void temporaryStateIsGivenBack();

private:
    QTemporaryDir m_folder;
};

namespace {

void turnWheel(QWidget *widget, int steps)
{
    const QPointF center = widget->rect().center();
    QWheelEvent event(center, widget->mapToGlobal(center), {}, {0, steps * 120}, Qt::NoButton, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(widget, &event);
}

} // namespace

void TestCvWidgets::nearestItem_data()
{
    QTest::addColumn<QStringList>("items");
    QTest::addColumn<QString>("text");
    QTest::addColumn<int>("index");
    const QStringList numbers{"8", "10", "12"};
    QTest::newRow("exact") << numbers << "10" << 1;
    QTest::newRow("between") << numbers << "11" << 1;
    QTest::newRow("below all") << numbers << "7" << -1;
    QTest::newRow("above all") << numbers << "99" << 2;
    QTest::newRow("no number") << numbers << "abc" << -1;
    QTest::newRow("stops at a word") << QStringList{"8", "x", "12"} << "13" << 0;
}

void TestCvWidgets::nearestItem()
{
    QFETCH(QStringList, items);
    QFETCH(QString, text);
    CvComboBox box;
    box.addItems(items);
    QTEST(box.findNearest(text), "index");
}

void TestCvWidgets::wheelLeavesTypedNumber()
{
    for (const bool inverted : {false, true}) {
        CvComboBox box;
        box.addItems({"8", "10", "12"});
        box.setEditable(true);
        box.invertWheel = inverted;
        const QSignalSpy indexChanged(&box, &QComboBox::currentIndexChanged);
        box.setCurrentText("11");
        QCOMPARE(box.currentText(), "11");
        QCOMPARE(box.currentIndex(), 1);
        QCOMPARE(indexChanged.count(), 0);
        turnWheel(&box, 1);
        QCOMPARE(box.currentText(), inverted ? "12" : "10");
        box.setCurrentText("11");
        turnWheel(&box, -1);
        QCOMPARE(box.currentText(), inverted ? "10" : "12");
    }
}

void TestCvWidgets::readOnlyBoxOpensFromItsText()
{
    CvComboBox box;
    box.addItems({"1", "2", "3"});
    box.setEditable(true);
    box.setEditReadOnly(true);
    box.setCurrentText("2");
    box.popupWidth = 130;
    box.resize(100, 30);
    box.show();
    QVERIFY(QTest::qWaitForWindowExposed(&box));
    QTest::mouseClick(&box, Qt::LeftButton, {}, {10, 15});
    QTRY_VERIFY(box.view()->isVisible());
    QCOMPARE(box.view()->window()->width(), 130);
    QCOMPARE(box.view()->currentIndex().row(), 1);
    box.hidePopup();
}

void TestCvWidgets::boxGoesWithItsOpenList()
{
    auto box = std::make_unique<CvFontComboBox>();
    box->useAlignedStyle();
    box->show();
    QVERIFY(QTest::qWaitForWindowExposed(box.get()));
    box->showPopup();
    QTRY_VERIFY(box->view()->hasFocus());
    box.reset(); // the list tells its style that it lost the focus
}

void TestCvWidgets::chosenEntryKeepsMenuOpen()
{
    CvMenu menu;
    QAction *staying = menu.addAction("Staying");
    QAction *closing = menu.addAction("Closing");
    menu.keepOpenActions = {staying};
    const QSignalSpy stayed(staying, &QAction::triggered);
    const QSignalSpy closed(closing, &QAction::triggered);
    menu.popup({50, 50});
    QVERIFY(QTest::qWaitForWindowExposed(&menu));
    clickEntry(&menu, staying);
    QCOMPARE(stayed.count(), 1);
    QVERIFY(menu.isVisible() && staying->isEnabled());
    clickEntry(&menu, closing, Qt::RightButton);
    QCOMPARE(closed.count(), 0);
    clickEntry(&menu, closing);
    QCOMPARE(closed.count(), 1);
    QVERIFY(!menu.isVisible());
}

void TestCvWidgets::spaceTriggersItsEntry()
{
    CvMenu menu;
    menu.addAction("Other");
    const QSignalSpy triggered(menu.addAction("Hide\tSpace"), &QAction::triggered);
    menu.popup({50, 50});
    QVERIFY(QTest::qWaitForWindowExposed(&menu));
    QTest::keyClick(&menu, Qt::Key_Space);
    QCOMPARE(triggered.count(), 1);
    QVERIFY(!menu.isVisible());
}

void TestCvWidgets::outputOptionsAgree()
{
    OutputOptionsWidget one;
    OutputOptionsWidget other;
    one.findChild<QSpinBox *>("sb_shadow")->setValue(21);
    one.setBorderColor(QColor(1, 2, 3, 100));
    QCOMPARE(other.shadowWidth(), 21);
    QCOMPARE(other.borderColor(), QColor(1, 2, 3));
    QCOMPARE(OutputOptionsWidget().shadowWidth(), 21);
}

void TestCvWidgets::temporaryStateIsGivenBack()
{
    OutputOptionsWidget options;
    auto *box = options.findChild<QCheckBox *>("cb_shadow");
    options.enableShadow(true);
    options.enableShadow(false, true);
    QVERIFY(!options.isShadowEnabled() && !box->isEnabled());
    options.maybeRestoreShadow();
    QVERIFY(options.isShadowEnabled() && box->isEnabled());
    options.enableShadow(false);
    options.maybeRestoreShadow();
    QVERIFY(!options.isShadowEnabled());
}

QTEST_MAIN(TestCvWidgets)
#include "tst_cvwidgets.moc"
