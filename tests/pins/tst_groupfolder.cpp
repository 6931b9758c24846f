/*
 * Writes the pictures and records of a group into temporary folders, often with hardly any room on
 * the disk, and checks what can be read back. A group has its usual folder in the history and,
 * when that takes nothing, a detour elsewhere; reading the group joins both. Each test has a
 * history of its own, but the detours lie in a common place, so a test that makes one removes it
 * at the end. The notes in the records show which snapshot of a window has won.
 */
#include "app/constants.h"
#include "pins/groupdetour.h"
#include "pins/grouprecord.h"
#include "pins/housekeeping.h"
#include "support/fulldisk.h"
#include "support/testsettings.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/images/imageencoding.h"

#include <QDataStream>
#include <QDir>
#include <QTemporaryDir>
#include <QTest>

namespace {

// Its record holds a note behind the name of the picture.
PinSnapshot pin(int side, const QString &note = {})
{
    QImage image(side, side, QImage::Format_RGB32);
    // The files stay about as large as their pixels, so the tests can tell what fits on a full
    // disk: side 11 needs some 360 bytes, side 200 about 120000. The pixels depend on the side
    // alone.
    for (int i = 0; i < side * side; ++i)
        image.setPixel(i % side, i / side, 0xff000000 | uint(i) * 2654435761u); // hard to compress
    PinSnapshot pin{PinPicture::of(image), {}, {}};
    QDataStream stream(&pin.record, QIODevice::WriteOnly);
    // notesIn() reads the name and the note in this order; both have to change together.
    stream << pin.picture.name << note;
    return pin;
}

// The same window after something happened to it: the picture keeps its name and its file, and the
// record alone is new.
PinSnapshot changed(const PinSnapshot &former, const QString &note)
{
    PinSnapshot pin = former;
    pin.record.clear();
    QDataStream stream(&pin.record, QIODevice::WriteOnly);
    stream << pin.picture.name << note;
    return pin;
}

} // namespace

// The files of a group, wherever they lie.
class TestGroupFolder : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        guardWindows(false); // the program has other threads for all this
    }
    void init()
    {
        // One folder for each test function and each row of its data, so none finds files of
        // another.
        m_history = m_dir.filePath(QString(QTest::currentTestFunction()) + u'-' + QTest::currentDataTag());
        // The name has to match the id in detourOfRun(), else the detours wouldn't belong to this
        // group.
        m_folder = m_history + "/abcdef";
    }

    // On a full disk the replaced window stands in for the new one.
    void namesOnlyPicturesThatAreThere()
    {
        GroupFolder files(m_folder);
        const PinSnapshot former = pin(10);
        QVERIFY(files.write({true, {former}}).isWhole);
        PinSnapshot large = pin(200);
        // Says which snapshot the large one replaces. With 5000 bytes of room the large picture
        // can't be written, so this one stays in the record. The one with side 201 has nothing to
        // fall back on and is left out, while the small one behind it still fits.
        large.former = std::make_shared<const PinSnapshot>(former);
        const PinSnapshot small = pin(11);
        {
            const FullDisk disk(5000);
            const KeptPins kept = files.write({true, {large, pin(201), small}});
            QVERIFY(!kept.isWhole);
            QCOMPARE(kept.pictures, (QSet<QString>{former.picture.name, small.picture.name}));
        }
        QCOMPARE(recorded(), (QStringList{former.picture.name, small.picture.name}));
        QVERIFY(files.write({true, {large, small}}).isWhole);
        QCOMPARE(recorded(), (QStringList{large.picture.name, small.picture.name}));
        QCOMPARE(pictures().size(), 2); // the others went
    }

    void writesAgainWhatSomebodyHasDeleted()
    {
        GroupFolder files(m_folder);
        const PinSnapshot kept = pin(10);
        QVERIFY(files.write({true, {kept}}).isWhole);
        // The object has already written this picture once. It must not rely on that memory, but
        // notice that the file is gone and write it again.
        QVERIFY(QDir(m_folder).removeRecursively());
        QVERIFY(files.write({true, {kept}}).isWhole);
        QCOMPARE(recorded(), QStringList{kept.picture.name});
        QCOMPARE(pictures(), recorded());
    }

    void leavesPicturesOfOthers()
    {
        const PinSnapshot other = pin(10);
        QVERIFY(QDir().mkpath(m_folder) && other.picture.writeTo(m_folder));
        GroupFolder files(m_folder);
        QVERIFY(files.write({true, {pin(11)}}).isWhole);
        // Writing an empty group removes what this object has written, and nothing that was in the
        // folder before it.
        QVERIFY(files.write({}).isWhole);
        QCOMPARE(pictures(), QStringList{other.picture.name});
    }

    // What is there by then counts.
    void stopsForANewerSnapshot()
    {
        GroupFolder files(m_folder);
        const PinSnapshots pins{pin(10), pin(11), pin(12)};
        // The function asks for a stop from the start. Even so the first picture is written and
        // recorded, so a series of quick changes can't keep everything from being saved.
        const KeptPins kept = files.write({true, pins}, [] { return true; });
        QVERIFY(kept.isStopped && !kept.isWhole);
        QCOMPARE(recorded(), QStringList{pins.first().picture.name});
    }

    void addsWindowsFromAnotherGroup()
    {
        const QString other = m_history + "/ghijkl";
        const PinSnapshot moved = pin(10);
        QVERIFY(GroupFolder(other).write({true, {moved}}).isWhole);
        QVERIFY(GroupFolder(m_folder).write({true, {pin(11)}}).isWhole);
        {
            const FullDisk disk(100); // a link needs no room, the record does
            QVERIFY(!addToGroup(m_folder, {moved}, other));
            // The picture was there for a moment without a record that names it. After the failure
            // it has to be gone again, so just the one with side 11 remains.
            QCOMPARE(pictures().size(), 1);
        }
        QVERIFY(addToGroup(m_folder, {moved, pin(12)}, other));
        QCOMPARE(recorded().size(), 3);
        QCOMPARE(pictures().size(), 3);

        // This object is told that the moved picture alone is its own, so writing nothing removes
        // that one and leaves those with sides 11 and 12. Adding it once more makes three again.
        QVERIFY(GroupFolder(m_folder, {moved.picture.name}).write({}).isWhole); // it goes, and comes back
        QVERIFY(addToGroup(m_folder, {moved}, other));
        QCOMPARE(countOfKeptPictures(m_folder), 3);
    }

    // The history takes nothing for a while, and the program ends before it does again.
    void bringsDetourBack_data()
    {
        QTest::addColumn<bool>("isLoaded"); // the group, before something was pinned
        QTest::addColumn<int>("room");      // in the history before the end came
        QTest::addColumn<QStringList>("notes");
        // The group was loaded, so the detour speaks for all of it: "first" has become "changed",
        // and "closed" is gone because the detour doesn't name it.
        QTest::newRow("all") << true << 0 << QStringList{"new", "changed"};
        // Both later pictures fit, so the history is complete and newer, and the detour no longer
        // counts.
        QTest::newRow("all, but they are back") << true << 100000 << QStringList{"last", "large"};
        // The picture with side 13 needs about 500 bytes and fits, the one with side 100 needs
        // about 30000 and doesn't. The history has something newer but not all of it, so the
        // detour is added behind it.
        QTest::newRow("all, but there is something newer") << true << 3000 << QStringList{"last", "new", "changed"};
        // The group wasn't loaded, so the run knew nothing of its windows. What it wrote comes on
        // top, and both windows from the history stay.
        QTest::newRow("additions") << false << 0 << QStringList{"first", "closed", "new", "changed"};
    }
    void bringsDetourBack()
    {
        QFETCH(const bool, isLoaded);
        QFETCH(const int, room);
        const PinSnapshot first = pin(10, "first");
        GroupFolder files(m_folder);
        const KeptPins kept = files.write({true, {first, pin(11, "closed")}});
        const auto detour = detourOfRun(isLoaded);
        QVERIFY(detour->write({true, {pin(12, "new"), changed(first, "changed")}}, 1, kept.pictures).isWhole);
        if (room > 0) {
            const FullDisk disk(room);
            // Number 2 follows the 1 of the detour, which thereby learns what the history was
            // about to get and whether that is complete. With no room this step is left out, as if
            // the program had ended before.
            files.write({true, {pin(13, "last"), pin(100, "large")}}, {}, announcesTo(*detour, 2));
        }

        if (!isLoaded) // none of the others passes for a closed one
            QCOMPARE(countOfKeptPictures(m_folder), 3);
        const StoredGroup group = readGroup(m_folder);
        QTEST(notesIn(group.record), "notes");
        QVERIFY(!group.detour.isEmpty());
        // Reading the group alone must not use the detour up; it stays until it is removed
        // explicitly.
        detour->remove();
        QVERIFY(readGroup(m_folder).detour.isEmpty());
    }

    // The history had room for one record, but not for the next.
    void keepsRecordThatAnotherCouldNotReplace_data()
    {
        QTest::addColumn<bool>("isNextRun");
        QTest::newRow("same run") << false;
        QTest::newRow("next run") << true;
    }
    void keepsRecordThatAnotherCouldNotReplace()
    {
        QFETCH(const bool, isNextRun);
        auto detour = detourOfRun(true);
        auto files = std::make_shared<GroupFolder>(m_folder);
        const PinSnapshot first = pin(10, "first");
        const PinSnapshot second = pin(11, "second");
        QVERIFY(detour->write({true, {first}}, 1, {}).isWhole);
        // The history now has both windows under a higher number than the detour, so the detour is
        // out of date.
        QVERIFY(files->write({true, {first, second}}, {}, announcesTo(*detour, 2)).isWhole);
        if (isNextRun) {
            // New objects know just what lies on the disk, as after a new start.
            detour = detourOfRun(true);
            files = std::make_shared<GroupFolder>(m_folder);
        }
        for (int number = 3; number < 5; ++number) {
            const FullDisk disk(300); // enough for the files of the detour
            // 300 characters take 600 bytes in the stream, so the record can't fit into 300 bytes
            // of room, and the next one with 400 characters even less. Both attempts are announced
            // and fail, and the record written as number 2 has to remain valid.
            const PinSnapshot large = changed(first, QString(100 * number, u'x'));
            files->write({true, {large, second}}, {}, announcesTo(*detour, number));
        }
        QCOMPARE(notesIn(readGroup(m_folder).record), (QStringList{"first", "second"}));
        const PinSnapshot drawn = changed(second, "drawn");
        // A later detour has to win over the history again, despite the announcements that came to
        // nothing.
        QVERIFY(detour->write({true, {first, drawn}}, 5, {second.picture.name}).isWhole);
        QCOMPARE(notesIn(readGroup(m_folder).record), (QStringList{"first", "drawn"}));
        detour->remove();
    }

    // Else nothing that happens to the windows of a damaged record would be saved until there is room.
    void keepsCopyOfRecordOnFullDisk()
    {
        const QString record = m_folder + u'/' + groupFilePrefix;
        QVERIFY(ensureDirExists(m_folder));
        QVERIFY(replaceFile(record, "damaged"));
        {
            // The damaged record has 7 bytes and 3 are free, so keeping it must not depend on room
            // for its content a second time.
            const FullDisk disk(3);
            QVERIFY(keepCopyOfRecordFile(record, failedRecordsReason));
        }
        // A new record takes the place of the damaged one, and the copy must not change with it.
        QVERIFY(GroupFolder(m_folder).write({true, {pin(10)}}).isWhole);
        const QStringList copies = keptRecordsIn(m_folder);
        QCOMPARE(copies.size(), 1);
        QCOMPARE(readFileContents(m_folder + u'/' + copies.constFirst()), QByteArray("damaged"));
    }

    // Every run goes on with what the others have left, whether it knows that or not.
    void goesOnWithADetour()
    {
        const PinSnapshot first = pin(10, "first");
        const PinSnapshot second = pin(11, "second");
        const PinSnapshot third = pin(12, "third");
        QVERIFY(detourOfRun(true)->write({true, {first}}, 1, {}).isWhole);
        // This run hasn't loaded the group, so its window is added to what the first run left.
        QVERIFY(detourOfRun(false)->write({true, {second}}, 1, {first.picture.name}).isWhole);
        QCOMPARE(readGroup(m_folder).detourPictures.size(), 2);
        QCOMPARE(notesIn(readGroup(m_folder).record), (QStringList{"first", "second"}));
        // Loaded again, the run regards both waiting windows as its own. Its snapshot without the
        // first one therefore means that this was closed, and it disappears along with its
        // picture.
        const auto detour = detourOfRun(true);
        QVERIFY(detour->write({true, {second, third}}, 1, {}).isWhole);
        QCOMPARE(notesIn(readGroup(m_folder).record), (QStringList{"second", "third"}));
        QCOMPARE(readGroup(m_folder).detourPictures.size(), 2);
        detour->remove();
    }

    // Earlier versions made a folder for each run.
    void joinsDetoursOfOneGroup()
    {
        const auto detour = detourOfRun(true);
        QVERIFY(detour->write({true, {pin(10, "first")}}, 1, {}).isWhole);
        const QString other = takeDetour() + "/ghijkl";
        // Makes the first detour look as if it lay in a folder with another name, so the next
        // write creates a second one for the same group.
        QVERIFY(QDir().rename(takeDetour() + "/abcdef", other));
        QVERIFY(detourOfRun(true)->write({true, {pin(11, "second")}}, 1, {}).isWhole);
        // The search must list a single group, and the odd folder has to be gone by then. Its
        // window comes behind those of the folder that stays.
        QCOMPARE(findGroups({}, m_history).list.groups().size(), 1);
        QVERIFY(!QFileInfo::exists(other));
        const StoredGroup group = readGroup(m_folder);
        QCOMPARE(notesIn(group.record), (QStringList{"second", "first"}));
        QCOMPARE(group.detourPictures.size(), 2);
        detour->remove();
    }

private:
    // The function keeps a reference to the detour, which must live as long as the writing that
    // calls it. The number puts this attempt in order among the others of the test.
    static GroupFolder::Announce announcesTo(GroupDetour &detour, int number)
    {
        return [&detour, number](const QByteArray &record, const QByteArray &former, bool isWhole) {
            detour.announceReturn(number, record, former, isWhole);
        };
    }
    // After the group was loaded all that waits there are its windows.
    static std::shared_ptr<GroupDetour> detourOfRun(bool isLoaded)
    {
        const QString id = QStringLiteral("abcdef");
        if (!isLoaded)
            return std::make_shared<GroupDetour>(id);
        // The names that already lie in the detour are handed over as windows of this run. Without
        // them it could add something but not drop what others left.
        const QStringList pictures = readGroup(takeDetour() + u'/' + id).pictures;
        return std::make_shared<GroupDetour>(id, QSet<QString>(pictures.begin(), pictures.end()));
    }
    static QStringList notesIn(const RecordContent &record, bool areNames = false)
    {
        QStringList notes;
        GroupRecordReader reader(record);
        while (reader.hasNext()) {
            // The name comes first in the stream and has to be read even when just the note is
            // wanted.
            reader.readNext([&](QDataStream &stream, int, bool) {
                QString name;
                QString note;
                stream >> name >> note;
                notes << (areNames ? name : note);
                return true;
            });
        }
        return notes;
    }
    // In the order of the record, and from the usual folder alone, whereas readGroup() takes the
    // detour into account as well.
    QStringList recorded() const { return notesIn(readRecordFile(m_folder + "/group.dat", groupRecordTag), true); }
    // Sorted by file name and not as recorded, so the two lists can be compared directly just for
    // a single picture; otherwise the tests count.
    QStringList pictures() const { return QDir(m_folder).entryList({"pin-*"}, QDir::Files, QDir::Name); }

    QTemporaryDir m_dir;
    QString m_history;
    QString m_folder;
};

QTEST_MAIN(TestGroupFolder)
#include "tst_groupfolder.moc"
