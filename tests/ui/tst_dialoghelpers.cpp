#include "settings/keys.h"
#include "settings/settings.h"
#include "support/dialogs.h"
#include "ui/windows/colordialogs.h"
#include "ui/windows/messageboxes.h"
#include "ui/windows/widgethelpers.h"

#include <QApplication>
#include <QCheckBox>
#include <QColorDialog>
#include <QComboBox>
#include <QFontDialog>
#include <QFontInfo>
#include <QMenu>
#include <QPointer>
#include <QTest>

class TestDialogHelpers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void confirmation_data();
    void confirmation();
    void questionCanBeSwitchedOff();
    void parentDiesBehindItsDialog();
    void colorDialog();
    void colorDialogClosesPopups();
    void fontDialogKeepsItsSize();
    void fontDialogBeginsWithTheFontInUse();
    void deepMenu();
    void comboBoxRows();
};

void TestDialogHelpers::initTestCase()
{
    Settings::instance()->addDefault(keys::pasteConfirmBulkClose, true);
    Settings::instance()->addDefault(keys::fontDialogSize, QSize(-1, -1));
}

void TestDialogHelpers::confirmation_data()
{
    using Button = QMessageBox::StandardButton;
    QTest::addColumn<Button>("defaultButton");
    QTest::addColumn<Button>("clicked");
    QTest::addColumn<bool>("expected");
    QTest::newRow("yes") << QMessageBox::No << QMessageBox::Yes << true;
    QTest::newRow("no") << QMessageBox::Yes << QMessageBox::No << false;
    QTest::newRow("ok") << QMessageBox::Cancel << QMessageBox::Ok << true;
    QTest::newRow("cancel") << QMessageBox::Ok << QMessageBox::Cancel << false;
}

void TestDialogHelpers::confirmation()
{
    QFETCH(QMessageBox::StandardButton, defaultButton);
    QFETCH(QMessageBox::StandardButton, clicked);
    whenOpen<QMessageBox>([clicked](QMessageBox *box) { box->button(clicked)->click(); });
    QTEST(askConfirmation("Title", "Text", {}, {}, defaultButton, nullptr), "expected");
}

void TestDialogHelpers::questionCanBeSwitchedOff()
{
    const QString key = keys::pasteConfirmBulkClose;
    const auto answer = [](QMessageBox::StandardButton button) {
        whenOpen<QMessageBox>([button](QMessageBox *box) {
            box->checkBox()->setChecked(true);
            box->button(button)->click();
        });
    };
    answer(QMessageBox::Cancel);
    QVERIFY(!askConfirmation("Title", "Text", "More", key, QMessageBox::Ok, nullptr));
    QVERIFY(Settings::instance()->value(key).toBool());
    answer(QMessageBox::Ok);
    QVERIFY(askConfirmation("Title", "Text", "More", key, QMessageBox::Ok, nullptr));
    QVERIFY(!Settings::instance()->value(key).toBool());
    QVERIFY(askConfirmation("Title", "Text", "More", key, QMessageBox::Ok, nullptr)); // without asking
}

void TestDialogHelpers::parentDiesBehindItsDialog()
{
    const QPointer<QWidget> first = new QWidget;
    whenOpen<QMessageBox>([first](QMessageBox *) { delete first; });
    QVERIFY(!askConfirmation("Title", "Text", {}, {}, QMessageBox::Ok, first));

    const QPointer<QWidget> second = new QWidget;
    whenOpen<QFontDialog>([second](QFontDialog *) { delete second; });
    bool accepted = true;
    QCOMPARE(getFontFromDialog(QFont("Serif", 20), second, "Font", &accepted), QFont("Serif", 20));
    QVERIFY(!accepted);
}

void TestDialogHelpers::colorDialog()
{
    QObject context;
    QList<QColor> seen;
    const auto choose = [&](int result) {
        whenOpen<QColorDialog>([result](QColorDialog *dialog) {
            dialog->setCurrentColor(Qt::red);
            result ? dialog->accept() : dialog->reject();
        });
        return getColorFromDialog(QColor(1, 2, 3, 4), nullptr, "Color", false, Qt::green, &context,
                                  [&](const QColor &color) { seen << color; });
    };
    QCOMPARE(choose(QDialog::Accepted), QColor(Qt::red));
    QCOMPARE(seen, QList<QColor>{Qt::red});
    QCOMPARE(QColorDialog::customColor(0), QColor(Qt::green));
    QVERIFY(!choose(QDialog::Rejected).isValid());
}

// They would have the keys and the first click.
void TestDialogHelpers::colorDialogClosesPopups()
{
    QMenu menu;
    QMenu *submenu = menu.addMenu("Colors");
    menu.popup({0, 0});
    submenu->popup({100, 0});
    const QWidget *popup = submenu;
    whenOpen<QColorDialog>([&popup](QColorDialog *dialog) {
        popup = QApplication::activePopupWidget();
        dialog->reject();
    });
    getColorFromDialog(Qt::red, submenu, "Color", false, {}, nullptr, {});
    QVERIFY(!popup);
}

void TestDialogHelpers::fontDialogKeepsItsSize()
{
    const auto open = [](const std::function<void(QFontDialog *)> &act) {
        whenOpen<QFontDialog>([act](QFontDialog *dialog) {
            act(dialog);
            dialog->reject();
        });
        bool accepted = true;
        getFontFromDialog({}, nullptr, "Font", &accepted);
        return accepted;
    };
    QVERIFY(!open([](QFontDialog *dialog) { dialog->resize(640, 480); }));
    QCOMPARE(Settings::instance()->value(keys::fontDialogSize).toSize(), QSize(640, 480));
    QSize size;
    open([&](QFontDialog *dialog) { size = dialog->size(); });
    QCOMPARE(size, QSize(640, 480));
}

void TestDialogHelpers::fontDialogBeginsWithTheFontInUse()
{
    QFont inUse("Sans", 11); // which is no family: it stands for one
    whenOpen<QFontDialog>([](QFontDialog *dialog) { dialog->accept(); });
    QFont chosen = getFontFromDialog(inUse, nullptr, "Font");
    for (const bool isBold : {false, true}) {
        inUse.setBold(isBold);
        chosen.setBold(isBold);
        QCOMPARE(QFontInfo(chosen).family(), QFontInfo(inUse).family());
        QCOMPARE(QFontInfo(chosen).styleName(), QFontInfo(inUse).styleName());
    }
}

void TestDialogHelpers::deepMenu()
{
    QMenu menu;
    QMenu other;
    const QPointer<QMenu> own = menu.addMenu("Own");
    menu.addMenu(&other);
    menu.addAction("Action");
    clearMenuDeep(&menu);
    QVERIFY(menu.isEmpty());
    QTRY_VERIFY(!own);
    other.addAction("Still alive");
}

void TestDialogHelpers::comboBoxRows()
{
    QComboBox box;
    box.addItem("First", 1);
    box.addItem("Second", 2);
    setComboBoxItemDisabledByData(&box, 2, true);
    QVERIFY(isComboBoxItemEnabled(&box, 0));
    QVERIFY(!isComboBoxItemEnabled(&box, 1));
    setComboBoxItemDisabled(&box, 1, false);
    QVERIFY(isComboBoxItemEnabled(&box, 1));
    QVERIFY(!isComboBoxItemEnabled(&box, 5));
}

QTEST_MAIN(TestDialogHelpers)
#include "tst_dialoghelpers.moc"
