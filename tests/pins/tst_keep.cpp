/*
 * Checks that pinned images and their groups outlast quitting, killing, switching, full disks,
 * missing drives and damaged files. A test pins pictures of different widths, destroys the
 * controller, often changes the files, and makes a new controller on the same folders. The widths
 * of the windows then tell which pictures came back and in which order, while the picture files
 * and the number in the group record are counted apart from them. Saving goes on in the
 * background, so the tests wait for it or call saveData() before the end.
 */
#include "annotate/paintscene.h"
#include "app/broadcaster.h"
#include "controller/corvella.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "pins/grouprecord.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "pins/pinstore.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"

#include <QDir>
#include <QScreen>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include <memory>

namespace {

// The width is the name of a picture in these tests: a side of 80 gives 80 by 40, and widths()
// finds it again as 80.
QImage picture(int side, QRgb color = 0xff3080c0)
{
    QImage image(side, side / 2, QImage::Format_RGB32);
    image.fill(color);
    return image;
}

QString historyFolder() { return QFileInfo(historyFilePath()).path(); }

} // namespace

// Pinned windows and image groups over the end of the program.
class TestKeep : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void init()
    {
        // Both the history and its detours go before the start, as pins left in either could come
        // back in the next test.
        QDir(historyFolder()).removeRecursively();
        for (const QString &detour : detourFolders())
            QDir(detour).removeRecursively();
        // Static, so it outlives the controller and would still be false after a test that hid the
        // images.
        Paster::pastersShown = true;
        start();
    }
    void cleanup() { end(); }

    void bringsPinsBack()
    {
        QVERIFY(m_pins->pasteImage(picture(80), {.pos = {300, 200}}));
        QVERIFY(m_pins->pasteImage(picture(60, 0xffc08030), {.pos = {500, 250}}));
        Paster *first = m_pins->windows().first();
        first->setZoom(2);
        first->clicked(); // on top of the other
        // Taken after the zoom, so the size has to come back as well as the position.
        const QRect place = first->imageGlobalRect();
        m_controller->saveData();

        restart();
        QTRY_COMPARE(m_pins->windows().size(), 2);
        first = m_pins->windows().first();
        QTRY_VERIFY(first->isVisible());
        QCOMPARE(first->imageGlobalRect(), place);
        // QImage compares the format too, and the one read from the file may have another.
        QCOMPARE(first->image().convertToFormat(QImage::Format_RGB32), picture(80));
        QTRY_VERIFY(first->zOrder() > m_pins->windows().last()->zOrder());
        // Zoom and order belong to the record; there is still one file for each picture.
        QCOMPARE(pictureFiles().size(), 2);
    }

    // Below the image it lies where the next one is.
    void bringsToolbarBackAboveTheNeighbour()
    {
        const QColor neighbour(Qt::magenta);
        // At a scale of 1 this one is 300 by 150 and ends at y = 350, just where the neighbour
        // starts. The neighbour reaches from x = 200 to 800, so a toolbar below the first image
        // lies over it.
        QVERIFY(m_pins->pasteImage(picture(300), {.pos = {300, 200}}));
        QVERIFY(m_pins->pasteImage(picture(600, neighbour.rgb()), {.pos = {200, 350}}));
        Paster *first = m_pins->windows().first();
        first->showPaintBar(false);
        first->clicked();
        m_controller->saveData();

        restart();
        QTRY_COMPARE(m_pins->windows().size(), 2);
        first = m_pins->windows().first();
        // Reads a single pixel of the screen in the middle of the toolbar. If it has the colour of
        // the neighbour, that window is on top.
        const auto isCovered = [&] {
            const QPoint place = first->paintBar()->toolBarGlobalRect().center();
            return first->screen()->grabWindow(0, place.x(), place.y(), 1, 1).toImage().pixelColor(0, 0) == neighbour;
        };
        // Both must be there first: while the neighbour is missing, nothing could cover the
        // toolbar and the next check would pass for nothing.
        QTRY_VERIFY(first->isPaintBarShown() && m_pins->windows().last()->isVisible());
        QTRY_VERIFY(!isCovered());
    }

    // The program is killed as soon as its files are there.
    void keepsNewAndClosedPinsAtOnce()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QVERIFY(m_pins->pasteImage(picture(60)));
        // There is no saveData() here, so the record must have been written on account of the new
        // pins alone.
        QTRY_COMPARE(savedCount(), 2);
        restart();
        QTRY_COMPARE(m_pins->windows().size(), 2);
        // Hiding a single window closes it, unlike activatePasters(false), which keeps the windows
        // in the list.
        m_pins->windows().first()->hide();
        QTRY_COMPARE(savedCount(), 1);
        restart();
        QTRY_COMPARE(m_pins->windows().size(), 1);
        QCOMPARE(m_pins->windows().first()->image().width(), 60);
        QTRY_COMPARE(pictureFiles().size(), 1);
    }

    void keepsHiddenPinsHidden()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        m_pins->activatePasters(false);
        QCOMPARE(m_pins->windows().size(), 1);
        m_controller->saveData();
        // Set back on purpose: only the record can make it false again during the restart.
        Paster::pastersShown = true;
        restart();
        QTRY_COMPARE(m_pins->windows().size(), 1);
        QVERIFY(!m_pins->windows().first()->isVisible());
        QVERIFY(!Paster::pastersShown);
        m_pins->activatePasters(true);
        QVERIFY(m_pins->windows().first()->isVisible());
    }

    // The one that is shown alone is neither the first nor the last.
    void keepsTheOthersHidden()
    {
        for (const int side : {80, 60, 40, 20})
            QVERIFY(m_pins->pasteImage(picture(side)));
        // Gives the store another change to finish first, so that the wait below is for the one
        // made by the solo view.
        m_pins->windows().at(1)->setZoom(2);
        QTRY_VERIFY(isSaved());
        m_pins->windows().at(2)->soloSelection();
        QTRY_COMPARE(m_pins->visiblePasterCount(), 1);
        QCoreApplication::processEvents(); // the change is told later
        QTRY_VERIFY(isSaved());
        restart();
        QTRY_COMPARE(m_pins->pasterCount(), 4);
        const auto visible = [this] {
            QList<int> widths;
            for (const Paster *window : m_pins->windows()) {
                if (window->isVisible())
                    widths << window->image().width();
            }
            return widths;
        };
        QTRY_COMPARE(visible(), QList<int>{40});
        // Hiding and showing all must not end the solo view: only 40 comes back, until
        // toggleSolo() shows all four.
        m_pins->activatePasters(false);
        m_pins->activatePasters(true);
        QTRY_COMPARE(visible(), QList<int>{40});
        m_pins->windows().first()->toggleSolo();
        QTRY_COMPARE(visible().size(), 4);
    }

    // One group is on the screen, the others are files.
    void switchesGroups()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QVERIFY(m_pins->pasteImage(picture(60)));
        run("create-group Work");
        run("switch-group Work");
        QCOMPARE(m_groups->currentTitle(), "Work");
        // The windows of the first group are gone from the list, not just hidden, and come back
        // from its files.
        QCOMPARE(m_pins->pasterCount(), 0);
        QVERIFY(m_pins->pasteImage(picture(40)));
        run("switch-group-prev");
        QCOMPARE(widths(), (QList<int>{80, 60}));
        restart();
        QTRY_COMPARE(widths(), (QList<int>{80, 60}));
        run("switch-group"); // the next one
        QCOMPARE(widths(), QList<int>{40});
        // An unknown title changes nothing.
        run("switch-group Nowhere");
        QCOMPARE(widths(), QList<int>{40});
        // The counts come from the list of groups, so they also cover the group that is not on the
        // screen.
        QCOMPARE(counts(), (QList<int>{2, 1}));
    }

    // A mosaic may hide a secret: it doesn't wait for the next save of all changes.
    void keepsDrawingsSoon()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_VERIFY(isSaved());
        m_pins->windows().first()->paintBar()->setShape(Shape::RectEllipse);
        m_pins->windows().first()->paintScene()->addQuickRectItem(QRect(5, 5, 20, 10), PaintScene::quickRectRequest);
        // Again without saveData(): the drawing has to reach the disk by the store's own doing
        // before the restart.
        QTRY_VERIFY(isSaved());
        restart();
        QTRY_COMPARE(m_pins->pasterCount(), 1);
        QCOMPARE(m_pins->windows().first()->paintScene()->paintItems().size(), 1);
    }

    // Changes are saved together after a while, or when the group goes.
    void keepsPlaceOverASwitch()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        // The pin is written first, so the move below is a change of its own. Nothing waits for
        // it, and the switch has to write it before the windows go.
        QTRY_COMPARE(savedCount(), 1);
        const QPoint place(100, 60);
        m_pins->windows().first()->move(place);
        m_pins->windows().first()->clicked();
        run("switch-group Work");
        run("switch-group-prev");
        QCOMPARE(m_pins->windows().first()->pos(), place);
    }

    // A script doesn't wait until the windows have changed.
    void pinsIntoTheGroupThatWasAskedFor()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_COMPARE(savedCount(), 1);
        run("create-group Work");
        // Unlike run(), this doesn't wait for the futures, so the later commands arrive while the
        // switch is still going on. They must act on Work all the same: the pin of the first group
        // survives empty-group, and the text and the snip make two in Work.
        for (const char *command : {"switch-group Work", "empty-group", "paste --plain text", "hide-images",
                                    "snip --area 10 10 40 20 -o pin"})
            m_controller->execCmd(command, CMD_TRIGGER_SOURCE::SecondInstance);
        QTRY_COMPARE(m_pins->pasterCount(), 2);
        QCOMPARE(m_groups->currentTitle(), "Work");
        QCOMPARE(counts(), (QList<int>{1, 2}));
        run("switch-group-prev");
        QCOMPARE(widths(), QList<int>{80});
    }

    void movesSelectionToAnotherGroup()
    {
        for (const int side : {80, 60, 40})
            QVERIFY(m_pins->pasteImage(picture(side)));
        run("create-group Work");
        // One window is selected and the move is called on another one: both go, so 80 and 60
        // leave and 40 stays.
        m_pins->windows().at(0)->setSelected(true);
        m_pins->windows().at(1)->moveToGroupBulk(1);
        QTRY_COMPARE(widths(), QList<int>{40});
        QCOMPARE(counts(), (QList<int>{1, 2}));
        m_controller->saveData();
        restart();
        QTRY_COMPARE(widths(), QList<int>{40});
        run("switch-group Work");
        QCOMPARE(widths(), (QList<int>{80, 60}));
        // The files move along with the windows: two in Work, one left in the first group.
        QTRY_COMPARE(pictureFiles("Work").size(), 2);
        // From the last group the next one is the first again.
        run("switch-group");
        QTRY_COMPARE(pictureFiles(m_groups->currentTitle()).size(), 1);
    }

    // The group becomes the current one before the picture is on the disk.
    void movesToTheGroupThatIsAboutToAppear()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QVERIFY(m_pins->pasteImage(picture(40)));
        run("create-group Work");
        m_controller->saveData();
        end();
        // launch() instead of start(), because the test has to act before the saved group is read.
        // That is why the first window below is the new picture and not 80.
        launch();
        QVERIFY(m_pins->pasteImage(picture(3000))); // takes longer than the group
        m_pins->windows().first()->moveToGroupBulk(1);
        // The order matters: the picture is on its way to Work when Work itself becomes the
        // current group. It must show up there once, neither lost nor doubled.
        QVERIFY(m_groups->switchToGroup(1));
        QTRY_COMPARE(savedCount("Work"), 1);
        QCOMPARE(widths(), QList<int>{3000});
        // 80 and 40 stay in the first group, although the program left it while it was still being
        // read.
        QCOMPARE(counts(), (QList<int>{2, 1}));
        restart();
        QTRY_COMPARE(widths(), QList<int>{3000});
        run("switch-group-prev");
        QTRY_COMPARE(pictureFiles().size(), 2);
    }

    void removesGroupWithItsFiles()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        run("switch-group Work");
        QVERIFY(m_pins->pasteImage(picture(60)));
        QTRY_COMPARE(pictureFiles("Work").size(), 1);
        // Taken before the removal, as folderOf() looks the title up in the list.
        const QString folder = folderOf("Work");
        QVERIFY(m_groups->removeGroup(1, false));
        QTRY_COMPARE(widths(), QList<int>{80});
        QTRY_VERIFY(!QFileInfo::exists(folder));
        QCOMPARE(m_groups->list().size(), 1);

        // There is always one.
        QVERIFY(m_groups->removeGroup(0, false));
        QTRY_COMPARE(m_pins->pasterCount(), 0);
        QTRY_COMPARE(counts(), QList<int>{0});
        QVERIFY(!m_groups->removeGroup(0, false));
    }

    // A closed window comes back in the group that is current then.
    void takesClosedPinsAlong()
    {
        // Room for one closed window, so that reopenLast() has something to bring back.
        m_pins->setProperty("max_hidden", 1);
        QVERIFY(m_pins->pasteImage(picture(80)));
        // The name is set once the picture has its file. The window is closed after that, so its
        // file lies in the group that is removed next.
        QTRY_VERIFY(!m_pins->windows().first()->backupFileName().isEmpty());
        m_pins->windows().first()->hide();
        run("create-group Work");
        run("switch-group Work");
        QVERIFY(m_groups->removeGroup(0, false));
        QTRY_COMPARE(m_groups->list().size(), 1);
        QVERIFY(m_pins->reopenLast());
        // The picture must have been taken out of the folder of the removed group, or the restart
        // would find nothing.
        QTRY_COMPARE(savedCount("Work"), 1);
        restart();
        QTRY_COMPARE(widths(), QList<int>{80});
    }

    void staysWhenTheDiskIsFull()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        QTRY_COMPARE(savedCount(), 1);
        {
            // The disk counts as full until the end of this block.
            const FullDisk disk(100);
            QVERIFY(m_pins->pasteImage(picture(600)));
            // True means that the switch has begun. It is given up later, because 600 can't be
            // written, and both windows stay.
            QVERIFY(m_groups->switchToGroup(1));
            QTRY_VERIFY(m_groups->whenSwitched().isFinished());
            QCOMPARE(widths(), (QList<int>{80, 600}));
            QStringList notices;
            // Declared after the list, so it is destroyed first and ends the connection before the
            // list goes.
            const QObject listener;
            connect(Broadcaster::instance(), &Broadcaster::requestBubble, &listener,
                    [&notices](const Bubble &notice) { notices << notice.title; });
            m_pins->windows().last()->moveToGroupBulk(1);
            QTRY_VERIFY(notices.contains("Images not moved"));
            QCOMPARE(widths(), (QList<int>{80, 600}));
        }
        QVERIFY(m_pins->windows().last()->isVisible());
        // The comma runs the command anew at each try, until a switch gets through.
        QTRY_VERIFY((run("switch-group Work"), m_pins->pasterCount() == 0)); // a last write may still fail
        run("switch-group-prev");
        QCOMPARE(widths(), (QList<int>{80, 600}));
    }

    // What couldn't be written is written before the group goes.
    void keepsPlaceThatDidNotFitOnTheDisk()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        QTRY_VERIFY(isSaved());
        const QPoint place(100, 60);
        {
            const FullDisk disk(100);
            m_pins->windows().first()->move(place);
            m_pins->activatePasters(true, true); // saves at once
            // Made after the call that saves, which is early enough because the result arrives
            // through the event loop.
            QSignalSpy written(m_groups->findChild<PinStore *>(), &PinStore::finished);
            QVERIFY(written.wait());
            // The signal carries whether the writing worked. This makes sure that the place is
            // really not on the disk yet.
            QCOMPARE(written.first().first().toBool(), false);
        }
        // There is room again, so the switch itself has to write the place before it lets the
        // window go.
        run("switch-group Work");
        QTRY_COMPARE(m_pins->pasterCount(), 0);
        run("switch-group-prev");
        QCOMPARE(m_pins->windows().first()->pos(), place);
    }

    // The program is killed before the picture of the new one is on the disk.
    void keepsReplacedPinUntilTheNewOneIsSaved()
    {
        // No closed window is kept for reopening, so nothing but the wait for the new picture
        // protects the old file.
        m_pins->setProperty("max_hidden", 0);
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_VERIFY(isSaved());
        {
            // Enough for the record but not for the large picture. The record could therefore name
            // a picture that isn't there, if the order of writing were wrong.
            constexpr int roomForRecord = 5000;
            const FullDisk disk(roomForRecord);
            QSignalSpy tries(m_groups->findChild<PinStore *>(), &PinStore::finished);
            m_pins->windows().first()->replaceByImage(picture(3000));
            QCOMPARE(widths(), QList<int>{3000});
            QVERIFY(tries.wait());
            // Ends inside the block, while the disk is still full, so that the last writes can't
            // save the new picture either.
            end();
        }
        start();
        QTRY_COMPARE(widths(), QList<int>{80});
        m_pins->windows().first()->replaceByImage(picture(60));
        QTRY_VERIFY(!m_pins->windows().first()->backupFileName().isEmpty());
        // Once the new picture is written the old file goes, and one is left.
        QTRY_COMPARE(pictureFiles().size(), 1);
        restart();
        QTRY_COMPARE(widths(), QList<int>{60});
    }

    // The first group may be read once more, when some of them wait on the detour already.
    void keepsPinsThatAreMadeBeforeTheirGroupIsRead()
    {
        const QString folder = historyFolder() + "/abcdef";
        // A store of its own, apart from the controller, so that the test decides when the group
        // counts as read. The store is declared after the windows it refers to and is destroyed
        // before them.
        PinnedWindows pins;
        PinStore store(&pins);
        pins.adoptFolder(folder);
        store.setGroup(folder);
        QVERIFY(pins.pasteImage(picture(80)));
        // The store knows the folder but not yet what is in it, so the picture waits on the detour
        // instead of going into the group.
        QTRY_COMPARE(pinsInDetour(), 1);
        // The group is read while one picture is on the detour already. The next one has to join
        // it there, and a later reading must find both.
        store.expect(inTest([&] { return readGroup(folder); }));
        QVERIFY(pins.pasteImage(picture(60)));
        QTRY_COMPARE(pinsInDetour(), 2);
        QTRY_COMPARE(inTest([&] { return readGroup(folder); }).detourPictures.size(), 2);
    }

    // Another instance had the history, or its drive was away from the start.
    void bringsGroupsBackFromADetour_data()
    {
        QTest::addColumn<bool>("isFull");
        QTest::newRow("room") << false;
        QTest::newRow("no room for their names at first") << true;
    }
    void bringsGroupsBackFromADetour()
    {
        QFETCH(const bool, isFull);
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_VERIFY(isSaved());
        // The first group with 80 is complete in the real history before that is left for another
        // folder.
        m_controller->saveData();
        end();
        const QString history = historyFolder();
        takeDetour(); // by this process: the history is that of another one
        // The number is one that no detour here has: with one folder present it is 3. The
        // controller below then takes that folder for its history.
        const QString detour = QFileInfo(history).path() + "/history-of-instance-%1";
        Settings::instance()->setValue(keys::internalHistoryDir, detour.arg(detourFolders().size() + 2));
        start();
        QVERIFY(m_pins->pasteImage(picture(60)));
        // Leaves the first group of that folder empty, so that it isn't brought along: Work and
        // Art join the one in the real history, which makes three.
        m_pins->windows().first()->hide(); // nobody needs the first group
        for (const char *name : {"Work", "Art"})
            run(QStringLiteral("create-group ") + name);
        run("switch-group Art");
        QVERIFY(m_pins->pasteImage(picture(40)));
        QTRY_COMPARE(savedCount("Art"), 1);
        end();
        Settings::instance()->setValue(keys::internalHistoryDir, history);
        if (isFull) {
            // The first start after the return can't write a thing. The groups must still be on
            // the detour for the start after it.
            const FullDisk disk(100);
            launch();
            end();
        }
        restart();
        QTRY_COMPARE(widths(), QList<int>{80});
        QCOMPARE(m_groups->list().size(), 3);
        QVERIFY(m_groups->indexOfGroupByTitle("Work") > 0);
        // After the failed start the order may differ, so it is checked only when there was room
        // from the beginning.
        if (!isFull)
            QCOMPARE(m_groups->indexOfGroupByTitle("Art"), 2);
        run("switch-group Art");
        QCOMPARE(widths(), QList<int>{40});
        run("switch-group-prev");
        QCOMPARE(widths(), QList<int>{80});
    }

    void keepsPinsWhileTheDriveIsAway()
    {
        inTest(updateInternalDirs); // takes the history
        restart();
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        QTRY_VERIFY(isSaved());
        const QString away = historyFolder() + "-away";
        // Renaming the folder plays a drive that was unplugged.
        QVERIFY(QFile::rename(historyFolder(), away));
        QVERIFY(m_pins->pasteImage(picture(60)));
        run("switch-group Work");
        // The switch isn't made: 60 couldn't be written to its group, so both windows stay on the
        // screen.
        QCOMPARE(widths(), (QList<int>{80, 60}));
        QTRY_COMPARE(pinsInDetour(), 1);
        QSignalSpy notices(Broadcaster::instance(), &Broadcaster::requestBubble);
        // The removal is accepted at first and fails later, which the notice tells. Both groups
        // stay in the list.
        QVERIFY(m_groups->removeGroup(1, false));
        QTRY_COMPARE(notices.size(), 1);
        QCOMPARE(notices.first().first().value<Bubble>().title, "Image group not removed");
        QCOMPARE(m_groups->list().size(), 2);
        // The missing folder must not be made anew by any of this, or the real one couldn't get
        // its name back below.
        QVERIFY(!QFileInfo::exists(historyFolder()));

        QVERIFY(QFile::rename(away, historyFolder()));
        QVERIFY(m_pins->pasteImage(picture(40)));
        // The next save after the return takes all three pins into the group and clears the
        // detour.
        QTRY_COMPARE(savedCount(), 3);
        QTRY_COMPARE(pinsInDetour(), 0);
        restart();
        QTRY_COMPARE(widths(), (QList<int>{80, 60, 40}));
    }

    void keepsElsewhereWhatTheGroupCannotTake()
    {
        inTest(updateInternalDirs); // takes the history
        restart();
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_VERIFY(!m_pins->windows().first()->backupFileName().isEmpty());
        const QString folder = m_pins->folder();
        QVERIFY(QFile::rename(folder, folder + "-away"));
        // As on a full disk, no picture can be written there.
        QVERIFY(inTest([&] { return replaceFile(folder, "no folder"); }));
        QVERIFY(m_pins->pasteImage(picture(60)));
        m_controller->saveData();
        // Compared without waiting: saveData() has to be done with the detour when it returns.
        QCOMPARE(pinsInDetour(), 1);
        QVERIFY(QFile::remove(folder) && QFile::rename(folder + "-away", folder));
    }

    // Nothing of it is on the screen, but it isn't empty.
    void keepsGroupWhoseFileCannotBeRead()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work");
        QTRY_COMPARE(savedCount(), 1);
        run("switch-group Work");
        // The path is taken by the first group's title-less form, so it stays the same while Work
        // is current.
        const QString path = groupFile();
        // A folder in the place of the file: something is there under the name, but it can't be
        // read as a record.
        QVERIFY(QFile::rename(path, path + "-away") && QDir().mkdir(path));
        run("switch-group-prev");
        QCOMPARE(m_pins->pasterCount(), 0);
        // The count of 1 is kept. A 0 from the empty screen would make the group look as if
        // nothing were lost.
        QCOMPARE(counts(), (QList<int>{1, 0}));
        QVERIFY(QDir().rmdir(path) && QFile::rename(path + "-away", path));
        // Leaving and coming back makes the group be read once more.
        run("switch-group Work");
        run("switch-group-prev");
        QCOMPARE(widths(), QList<int>{80});
    }

    // What can be read comes back, the rest is kept aside, and no picture goes.
    void survivesDamagedRecords_data()
    {
        QTest::addColumn<int>("length"); // of the file, in hundredths
        // Fifteen rows, from an empty file to 98 hundredths of it.
        for (int length = 0; length < 100; length += 7)
            QTest::addRow("%d %%", length) << length;
    }

    void survivesDamagedRecords()
    {
        QFETCH(int, length);
        for (const int side : {80, 60, 40})
            QVERIFY(m_pins->pasteImage(picture(side)));
        QTRY_COMPARE(savedCount(), 3);
        // Asked for before end(), since groupFile() needs the groups of a living controller.
        const QString path = groupFile();
        end();
        QFile file(path);
        QVERIFY(file.resize(file.size() * length / 100));
        start();
        // The damaged record is kept under a longer name next to the new one.
        QTRY_COMPARE(QFileInfo(groupFile()).dir().entryList({"group.dat.*.*"}).size(), 1);
        QTRY_COMPARE(savedCount(), m_pins->pasterCount());
        QCOMPARE(pictureFiles().size(), 3);
        // Windows are read in order up to the damage, so those that come back are the first ones:
        // with two left they are 80 and 60.
        QCOMPARE(widths(), (QList<int>{80, 60, 40}).mid(0, m_pins->pasterCount()));
        restart(); // it isn't found damaged again
        QTRY_COMPARE(savedCount(), m_pins->pasterCount());
        // Still one copy, so the first start has left a record that reads well.
        QCOMPARE(QFileInfo(groupFile()).dir().entryList({"group.dat.*.*"}).size(), 1);
    }

    // Bytes that say nonsense, anywhere in the file, neither hang the start nor cost a picture.
    void survivesNonsenseInRecords()
    {
        for (const int side : {80, 60, 40}) {
            QVERIFY(m_pins->pasteImage(picture(side)));
            Paster *window = m_pins->windows().last();
            // Each window gets a drawing, so that the nonsense also hits painted items and not
            // just the places of windows.
            window->paintBar()->setShape(Shape::RectEllipse);
            window->paintScene()->addQuickRectItem(QRect(5, 5, 20, 10), PaintScene::quickRectRequest);
        }
        m_controller->saveData();
        const QString path = groupFile();
        QFile file(path);
        QVERIFY(file.open(QFile::ReadOnly));
        const QByteArray record = file.readAll();
        file.close();
        constexpr int damageCount = 25;
        for (int i = 0; i < damageCount; ++i) {
            end();
            const QStringList copies = QFileInfo(path).dir().entryList({"group.dat.*.*"});
            // Copies of the former round go, so they don't pile up over the rounds.
            for (const QString &copy : copies)
                QFile::remove(QFileInfo(path).path() + '/' + copy);
            QByteArray damaged = record;
            // Starts from the good record each time and overwrites four bytes, a step further in
            // each round: with 1000 bytes at 0, 40, 80 and so on to 960. Read as a 32-bit number
            // they are 2147483647 in odd rounds and -2 in even ones, the worst a length or count
            // can say.
            damaged.replace(record.size() * i / damageCount, 4, i % 2 ? "\x7f\xff\xff\xff" : "\xff\xff\xff\xfe");
            QVERIFY(file.open(QFile::WriteOnly | QFile::Truncate));
            file.write(damaged);
            file.close();
            start();
            QTRY_COMPARE(savedCount(), m_pins->pasterCount());
            QCOMPARE(pictureFiles().size(), 3);
        }
    }

    void findsGroupsWithoutHeader()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_COMPARE(savedCount(), 1);
        end();
        // The list of groups is lost with the header, so the group has to be found by its folder.
        // The user is told once.
        QVERIFY(inTest([&] { return replaceFile(historyFilePath(), "no header"); }));
        const QSignalSpy notices(Broadcaster::instance(), &Broadcaster::requestBubble);
        start();
        QTRY_COMPARE(widths(), QList<int>{80});
        QTRY_COMPARE(notices.size(), 1);
    }

    // A record may get lost, or an older one may come back from a backup. The user closed one of the pins.
    void keepsPicturesThatNoRecordNames_data()
    {
        QTest::addColumn<bool>("isOlder");
        QTest::addColumn<QString>("missingFile"); // in the folder of the group
        QTest::addColumn<int>("keptPictures");
        QTest::newRow("missing record") << false << "" << 3;
        QTest::newRow("older record") << true << "" << 3;
        QTest::newRow("no record and no header") << false << "../header.dat" << 3;
        QTest::newRow("older record, no list of what may go") << true << "group.dat-released" << 3;
    }
    void keepsPicturesThatNoRecordNames()
    {
        QFETCH(const bool, isOlder);
        QFETCH(const QString, missingFile);
        QFETCH(const int, keptPictures);
        QVERIFY(m_pins->pasteImage(picture(80)));
        QTRY_COMPARE(savedCount(), 1);
        const QString path = groupFile();
        // This record names 80 alone. Put back later, it knows nothing of the pins made after it.
        const QByteArray older = inTest([&] { return readFileContents(path); });
        for (const int side : {60, 40, 20})
            QVERIFY(m_pins->pasteImage(picture(side)));
        QTRY_COMPARE(savedCount(), 4);
        // The user closed 20, so its picture may go; the other three must stay, whatever the
        // record says.
        m_pins->windows().last()->hide();
        m_controller->saveData();
        end();
        QVERIFY(inTest([&] { return isOlder ? replaceFile(path, older) : QFile::remove(path); }));
        QVERIFY(missingFile.isEmpty() || QFile::remove(QFileInfo(path).path() + '/' + missingFile));

        const QSignalSpy notices(Broadcaster::instance(), &Broadcaster::requestBubble);
        // Several starts, because a picture that is spared at the first one could still be cleared
        // away at the next.
        for (int i = 0; i < 3; ++i) {
            start();
            QTRY_COMPARE(savedCount(), isOlder ? 1 : 0);
            QTRY_COMPARE(pictureFiles().size(), keptPictures);
            m_controller->saveData();
            end();
        }
        // The loss is told at the first start and not again. A lost header adds a notice of its
        // own.
        QCOMPARE(notices.size(), missingFile.contains("header") ? 2 : 1);
        QVERIFY(notices.last().first().value<Bubble>().message.contains(QFileInfo(path).path()));

        // What is destroyed from now on goes all the same.
        start();
        QVERIFY(m_pins->pasteImage(picture(100)));
        QTRY_COMPARE(pictureFiles().size(), keptPictures + 1);
        m_groups->emptyGroup();
        // Only pictures of present windows go. With the older record these are 100 and 80, so 4
        // files become 2; without a record it is 100 alone, and 3 remain.
        QTRY_COMPARE(pictureFiles().size(), isOlder ? keptPictures - 1 : keptPictures);
    }

    void bringsGroupsBackWithTheBackups()
    {
        QVERIFY(m_pins->pasteImage(picture(80)));
        run("create-group Work"); // stays empty
        QTRY_COMPARE(savedCount(), 1);
        m_controller->saveData();
        Settings::instance()->setValue(keys::autoBackup, false);
        restart();
        QVERIFY(m_pins->pasteImage(picture(60)));
        m_controller->saveData();
        restart();
        // With backups off, neither the old pins are read nor is 60 written, so it is gone for
        // good after the restart.
        QCOMPARE(m_pins->pasterCount(), 0);
        QVERIFY(m_pins->pasteImage(picture(40)));
        Settings::instance()->setValue(keys::autoBackup, true);
        // Switching backups on reads the old pins while the program runs. They come after the ones
        // already there, and saving goes on for both.
        QTRY_COMPARE(widths(), (QList<int>{40, 80}));
        QTRY_COMPARE(savedCount(), 2);
        QCOMPARE(m_groups->indexOfGroupByTitle("Work"), 1);
    }

private:
    void end()
    {
        // There is no saveData() here, so tests that need a last save call it themselves. m_pins
        // and m_groups point to nothing valid until launch().
        m_controller.reset();
        waitForBackground(); // as at the end of the program
    }
    void launch()
    {
        // Doesn't wait for the first group, for tests that act while it is being read.
        m_controller = std::make_unique<Corvella>();
        m_pins = m_controller->findChild<PinnedWindows *>();
        m_groups = m_controller->findChild<ImageGroups *>();
    }
    void start()
    {
        launch();
        QTRY_VERIFY(m_groups->whenSwitched().isFinished());
        // The header is there before a test goes on, since several of them change or replace the
        // files right away.
        QTRY_VERIFY(QFileInfo::exists(historyFilePath()));
    }
    void restart()
    {
        end();
        start();
    }

    void run(const QString &command)
    {
        // Waits with the event loop running, so the next line of a test sees the command done.
        const QFuture<void> done = m_controller->execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
        QTRY_VERIFY(done.isFinished());
    }

    QList<int> widths() const
    {
        QList<int> widths;
        for (const Paster *window : m_pins->windows())
            widths << window->image().width();
        return widths;
    }
    QList<int> counts() const
    {
        QList<int> counts;
        for (const ImageGroup &group : m_groups->list().groups())
            counts << group.pasterCount;
        return counts;
    }

    // An empty title: the first group
    QString folderOf(const QString &title) const
    {
        const int index = title.isEmpty() ? 0 : m_groups->indexOfGroupByTitle(title);
        // An index outside the list gives a group without an id here, and the path is then that of
        // the history folder itself.
        return historyFolder() + '/' + m_groups->list().groups().value(index).id;
    }
    QString groupFile(const QString &title = {}) const { return folderOf(title) + "/group.dat"; }
    static int savedCountIn(const QString &path)
    {
        const QByteArray body = inTest([&] { return readRecordFile(path, groupRecordTag).body; });
        // The -1 for a missing or short file differs from the 0 of an empty group, so a wait for 0
        // isn't met by a file that isn't there.
        return body.size() < 5 ? -1 : body.at(4); // the low byte of the number of windows
    }
    int savedCount(const QString &title = {}) const { return savedCountIn(groupFile(title)); }
    static int pinsInDetour()
    {
        int count = 0;
        // Counts pictures in the folders of the groups, one level below the detour of this
        // process.
        const QDir detour(inTest(takeDetour));
        for (const QString &group : detour.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
            count += int(QDir(detour.filePath(group)).entryList({"pin-*"}).size());
        return count;
    }
    bool isSaved() const { return m_groups->findChild<PinStore *>()->isSaved(); }
    QStringList pictureFiles(const QString &title = {}) const
    {
        // Looks at the disk alone, so it also counts pictures that no record names.
        return QFileInfo(groupFile(title)).dir().entryList({"pin-*"}, QDir::Files);
    }

    QTemporaryDir m_folder;
    std::unique_ptr<Corvella> m_controller;
    PinnedWindows *m_pins = nullptr;
    ImageGroups *m_groups = nullptr;
};

QTEST_MAIN(TestKeep)
#include "tst_keep.moc"
