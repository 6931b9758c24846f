/*
 * Drives the dialogs, list and menu of the image groups through a real Corvella, by commands, key
 * presses and clicks, and checks the result in ImageGroups. A test starts from an emptied history
 * folder with the groups A to D, and its controller is destroyed at the end. The widgets are
 * looked up by type or object name once a command has opened them. Much of the result arrives
 * through the event loop, so checks after an action often have to wait.
 */
#include "controller/corvella.h"
#include "pins/groupmanagerdialog.h"
#include "pins/groupswitcher.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "support/dialogs.h"
#include "support/testsettings.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"

#include <QApplication>
#include <QCheckBox>
#include <QContextMenuEvent>
#include <QDialogButtonBox>
#include <QDir>
#include <QLineEdit>
#include <QListWidget>
#include <QMessageBox>
#include <QProcess>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

#include <functional>
#include <memory>

// The windows in which image groups are made, sorted and chosen.
class TestGroupWindows : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void init()
    {
        // The folder goes before the controller is made, so that the groups of the former test
        // don't come back.
        QDir(QFileInfo(historyFilePath()).path()).removeRecursively();
        m_controller = std::make_unique<Corvella>();
        m_groups = m_controller->findChild<ImageGroups *>();
        // A new controller has one group already. It is waited for and takes the place of A at
        // index 0.
        QTRY_VERIFY(m_groups->whenSwitched().isFinished());
        m_groups->renameGroup(0, "A");
        for (const char *title : {"B", "C", "D"})
            m_groups->createGroup(title);
    }
    void cleanup()
    {
        m_controller.reset();
        waitForBackground(); // as at the end of the program
    }

    void asksForTheNameOfANewGroup()
    {
        whenOpen<QDialog>([](QDialog *dialog) {
            auto *ok = dialog->findChild<QDialogButtonBox *>()->button(QDialogButtonBox::Ok);
            // This handler has to be set before the click, because the box opens during it. The
            // dialog stays open after the refusal, and the same button works once a name is there.
            whenOpen<QMessageBox>([](QMessageBox *box) { box->accept(); });
            ok->click(); // without a name
            QVERIFY(dialog->isVisible());
            dialog->findChild<QLineEdit *>()->setText("E");
            // With the box checked the new group becomes the current one, which the last check
            // waits for.
            dialog->findChild<QCheckBox *>()->setChecked(true);
            ok->click();
        });
        m_controller->execCmd("create-group", CMD_TRIGGER_SOURCE::Hotkey);
        QCOMPARE(titles(), "ABCDE");
        QTRY_COMPARE(m_groups->currentTitle(), "E");
    }

    void managesGroupsInAList()
    {
        m_controller->execCmd("show-group-manager", CMD_TRIGGER_SOURCE::Hotkey);
        // The pointer clears itself when the dialog is destroyed, which the end of the test relies
        // on.
        QPointer<GroupManagerDialog> manager;
        for (QWidget *window : QApplication::topLevelWidgets())
            manager = manager ? manager.data() : qobject_cast<GroupManagerDialog *>(window);
        QVERIFY(manager);
        auto *list = manager->findChild<QListWidget *>();
        QCOMPARE(list->count(), 4);

        // Edits a title in place as a user would. What is passed as meanwhile runs while the
        // editor is open. An editor is deleted late, so without the wait findChild() could return
        // the one of the former call.
        const auto rename = [&](int row, const QString &title, const std::function<void()> &meanwhile = {}) {
            QTRY_VERIFY(!list->findChild<QLineEdit *>()); // the former one
            list->setCurrentRow(row);
            list->editItem(list->item(row));
            list->findChild<QLineEdit *>()->setText(title);
            if (meanwhile)
                meanwhile();
            QTest::keyClick(list->findChild<QLineEdit *>(), Qt::Key_Return);
        };
        rename(1, "X");
        QTRY_COMPARE(titles(), "AXCD");
        // A group made during the edit must neither end it nor get lost: AXCD becomes YXCDE.
        rename(0, "Y", [this] { m_groups->createGroup("E"); });
        QTRY_COMPARE(titles(), "YXCDE");
        QTRY_COMPARE(list->count(), 5);
        m_groups->removeGroup(4, false);
        rename(0, "A");
        QTRY_COMPARE(titles(), "AXCD");
        // An empty title is refused, and the row shows the old one again.
        rename(1, "");
        QTRY_COMPARE(list->item(1)->text(), "X");
        QCOMPARE(titles(), "AXCD");

        // Rows moved by code stand for a drag, so the signal is emitted by hand. The groups then
        // follow the rows: AXCD becomes DAXC.
        list->insertItem(0, list->takeItem(3));
        emit manager->itemMoved();
        QCOMPARE(titles(), "DAXC");

        // The current one and another, without a question: both are empty.
        list->clearSelection();
        // Rows 1 and 3 of DAXC are A and C, so D and X remain.
        list->item(1)->setSelected(true);
        list->item(3)->setSelected(true);
        manager->findChild<QPushButton *>("pb_remove")->click();
        QTRY_COMPARE(titles(), "DX");
        QTRY_COMPARE(list->count(), 2);

        // The dialog is closed while an editor and its context menu are still open, and must be
        // destroyed all the same.
        list->editItem(list->item(0));
        auto *editor = list->findChild<QLineEdit *>();
        QContextMenuEvent openMenu(QContextMenuEvent::Keyboard, {}, editor->mapToGlobal(QPoint()));
        QApplication::sendEvent(editor, &openMenu);
        QVERIFY(QApplication::activePopupWidget());
        manager->close();
        QTRY_VERIFY(!manager);
    }

    // The keys are those of the hotkey: its modifiers are held while the mark moves on.
    void switchesWhenTheKeysAreReleased()
    {
        // xdotool presses the key for the whole window system, not just for one widget.
        press({"keydown", "Control_L"});
        m_controller->execCmd("switch-groups", CMD_TRIGGER_SOURCE::Hotkey);
        auto *switcher = m_controller->findChild<GroupSwitcher *>();
        QTRY_VERIFY(switcher->isVisible());
        // The text is the title with the number of images. The first command marks the group after
        // A, the second one moves on to C.
        QCOMPARE(switcher->activeAction()->text(), "B (0)");
        m_controller->execCmd("switch-groups", CMD_TRIGGER_SOURCE::Hotkey);
        QCOMPARE(switcher->activeAction()->text(), "C (0)");
        // Time alone must not choose a group while the key is down.
        QTest::qWait(200);
        QVERIFY(switcher->isVisible());
        press({"keyup", "Control_L"});
        QTRY_COMPARE(m_groups->currentTitle(), "C");
    }

private:
    // QCOMPARE returns from this function only, so the calling test goes on with the failure
    // noted.
    static void press(const QStringList &keys) { QCOMPARE(QProcess::execute("xdotool", keys), 0); }

    QString titles() const
    {
        QString titles;
        for (const ImageGroup &group : m_groups->list().groups())
            titles += group.title;
        return titles;
    }

    QTemporaryDir m_folder;
    std::unique_ptr<Corvella> m_controller;
    // Belongs to m_controller and goes with it; init() sets it anew.
    ImageGroups *m_groups = nullptr;
};

QTEST_MAIN(TestGroupWindows)
#include "tst_groupwindows.moc"
