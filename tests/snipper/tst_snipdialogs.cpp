/*
 * Operates the dialogs for a custom snip and for size presets through their widgets, found by
 * object name, and checks what they return or store. Input goes in through check boxes, spin
 * boxes, the preset menu or the text field; updateResult() or the OK button turns it into args()
 * or stored presets. The presets are kept in settings shared by all tests, so each test that uses
 * them saves its own first.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/customsnipdialog.h"
#include "snipper/sizepresetsdialog.h"
#include "support/testsettings.h"

#include <QCheckBox>
#include <QDoubleSpinBox>
#include <QMenu>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

class TestSnipDialogs : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void acceptsOnlyInput();
    void comesBackWithTheLastInput();
    void limitsTheSize();
    void fillsInAPreset();
    void addsAPreset();
    void keepsWhatCanBeRead();

private:
    QTemporaryDir m_folder;
};

// The result is null if no child has both this name and this type, and callers use it without
// asking.
template <typename Widget> static Widget *child(const QWidget &dialog, const char *name)
{
    return dialog.findChild<Widget *>(QLatin1String(name));
}

// The index counts separators as well, since they are actions of the menu too.
static void chooseAction(const QWidget &dialog, int index)
{
    child<QPushButton>(dialog, "pb_preset")->menu()->actions().at(index)->trigger();
}

void TestSnipDialogs::acceptsOnlyInput()
{
    CustomSnipDialog dialog;
    auto *ok = child<QPushButton>(dialog, "okButton");
    QVERIFY(!ok->isEnabled());
    dialog.show();
    QVERIFY(QTest::qWaitForWindowActive(&dialog));
    child<QCheckBox>(dialog, "cb_delay")->setChecked(true);
    QVERIFY(ok->isEnabled() && ok->isDefault());
    child<QCheckBox>(dialog, "cb_delay")->setChecked(false);
    // With nothing checked there is nothing to accept, so Return closes the dialog as rejected.
    QTest::keyClick(&dialog, Qt::Key_Return);
    QVERIFY(!dialog.isVisible());
    QCOMPARE(dialog.result(), int(QDialog::Rejected));
}

void TestSnipDialogs::comesBackWithTheLastInput()
{
    CustomSnipDialog first;
    // The range is set before any delay, because a spin box limits values to its range; the second
    // dialog needs it before loadArgs() for the same reason.
    first.setDelayRange(0, 60);
    first.show();
    QVERIFY(QTest::qWaitForWindowActive(&first));
    child<QCheckBox>(first, "cb_topleft")->setChecked(true);
    child<QCheckBox>(first, "cb_delay")->setChecked(true);
    child<QSpinBox>(first, "sb_left")->setValue(-40);
    child<QSpinBox>(first, "sb_top")->setValue(30);
    child<QSpinBox>(first, "sb_height")->setValue(480);
    child<QDoubleSpinBox>(first, "dsb_delay")->setValue(12.5);
    child<QDoubleSpinBox>(first, "dsb_delay")->setFocus();
    // Notes that the delay had the focus, which is where the second dialog has to begin.
    first.updateFocus();
    child<QPushButton>(first, "okButton")->click();
    QCOMPARE(first.result(), int(QDialog::Accepted));
    QCOMPARE(first.args().topLeft, QPoint(-40, 30));
    // A height was entered, but the size isn't checked, so it is no part of the region.
    QVERIFY(!first.args().toPresetRegion().size);

    CustomSnipDialog second;
    second.setDelayRange(0, 60);
    // The former input is loaded only on request, not by the constructor.
    second.loadArgs();
    second.show();
    QVERIFY(QTest::qWaitForWindowActive(&second));
    QVERIFY(child<QDoubleSpinBox>(second, "dsb_delay")->hasFocus());
    second.updateResult();
    QCOMPARE(customSnipArgsToVariantList(second.args()), customSnipArgsToVariantList(first.args()));
}

void TestSnipDialogs::limitsTheSize()
{
    CustomSnipDialog dialog;
    // A limit of 0 means none: the width of 5000 becomes 1920, while the height stays.
    dialog.setMaximumSnipSize(QSize(1920, 0));
    dialog.setSizeAndTopLeft(QSize(5000, 5000), QPoint(7, 8));
    dialog.updateResult();
    QCOMPARE(dialog.args().size, QSize(1920, 5000));
    QCOMPARE(dialog.args().topLeft, QPoint(7, 8));
    // Filling in a position doesn't check its box.
    QVERIFY(!dialog.args().topLeftEnabled);
}

void TestSnipDialogs::fillsInAPreset()
{
    savePresetRegions(presetRegionsFromText("640 480 VGA\n---\n10 20 300 200"));
    CustomSnipDialog dialog;
    child<QCheckBox>(dialog, "cb_topleft")->setChecked(true);
    // This preset has no position, so choosing it unchecks the box that was checked above.
    chooseAction(dialog, 0);
    dialog.updateResult();
    QCOMPARE(dialog.args().size, QSize(640, 480));
    QVERIFY(!dialog.args().topLeftEnabled && !dialog.args().sizeEnabled);
    // Action 1 is the separator, so the second preset is action 2. Its four numbers are x, y,
    // width and height.
    chooseAction(dialog, 2);
    dialog.updateResult();
    QCOMPARE(dialog.args().size, QSize(300, 200));
    QCOMPARE(dialog.args().topLeft, QPoint(10, 20));
    QVERIFY(dialog.args().topLeftEnabled);
}

void TestSnipDialogs::addsAPreset()
{
    savePresetRegions({});
    CustomSnipDialog dialog;
    // The action is looked up each time, second from the end, as the menu grows with the presets.
    const auto addAction = [&] {
        const QList<QAction *> actions = child<QPushButton>(dialog, "pb_preset")->menu()->actions();
        return actions.at(actions.size() - 2);
    };
    // Without a size there is nothing to add.
    QVERIFY(!addAction()->isEnabled());
    dialog.setSizeAndTopLeft(QSize(111, 222));
    QVERIFY(addAction()->isEnabled());
    addAction()->trigger();
    QCOMPARE(presetRegionsToText(loadPresetRegions()), QString("111 222"));
    chooseAction(dialog, 0); // is in the menu already
    QVERIFY(addAction()->isEnabled());
}

void TestSnipDialogs::keepsWhatCanBeRead()
{
    savePresetRegions(presetRegionsFromText("500 500"));
    // Repeated spaces are tolerated, and the separator is kept. Dropped are the line with three
    // numbers, the empty one, the one with a width of 0, and the last, which repeats the first.
    const QString input = "1280   720 720p\n100 100 100\n---\n\n200 50 20 20 icon\n0 100\n1280 720 720p";
    SizePresetsDialog canceled;
    auto *edit = child<QPlainTextEdit>(canceled, "textEdit");
    QCOMPARE(edit->toPlainText(), QString("500 500"));
    edit->setPlainText(input);
    // Cancelling must leave the stored presets as they were, whatever has been typed.
    child<QPushButton>(canceled, "cancelButton")->click();
    QCOMPARE(presetRegionsToText(loadPresetRegions()), QString("500 500"));

    SizePresetsDialog accepted;
    child<QPlainTextEdit>(accepted, "textEdit")->setPlainText(input);
    child<QPushButton>(accepted, "okButton")->click();
    QCOMPARE(presetRegionsToText(loadPresetRegions()), QString("1280 720 720p\n---\n200 50 20 20 icon"));
}

QTEST_MAIN(TestSnipDialogs)
#include "tst_snipdialogs.moc"
