/*
 * Checks how the header of the history is read in its old and current layouts, and how GroupList
 * treats ids, the current group and the order. Bodies are put together by hand from a capture part
 * and group fields, read by HistoryHeader and compared with the sample groups. The tests of
 * GroupList work in memory alone and need no files.
 */
#include "pins/grouplist.h"
#include "pins/historyfiles.h"
#include "support/testsettings.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QTemporaryDir>
#include <QTest>

namespace {

// The ids start with different letters, so idsOf() can show a list as a short string: these three
// give "agm".
const ImageGroup home{"abcdef", 2, "Home"};
const ImageGroup work{"ghijkl", 1, "Work"};
const ImageGroup play{"mnopqr", 0, ""};

QString idsOf(const GroupList &list)
{
    QStringList ids;
    for (const ImageGroup &group : list.groups())
        ids << group.id.left(1);
    return ids.join("");
}

// The current one as it is written, older ones with all fields zero but for the number of tools
QByteArray capturePart(int format)
{
    QByteArray bytes;
    CaptureMemory memory;
    if (format == recordFormat) {
        QDataStream stream(&bytes, QIODevice::WriteOnly);
        stream.setVersion(recordStreamVersion);
        memory.areas = {{10, 20, 300, 200}};
        writeCaptureMemory(stream, memory);
        return bytes;
    }
    // The zeros are more than enough to read from. QDataStream is big-endian, so byte 3 is the low
    // byte of the first 32-bit number, which becomes 3.
    bytes.fill('\0', 4000);
    bytes[3] = 3;
    QDataStream stream(bytes);
    stream.setVersion(recordStreamVersion);
    // Where the reader stopped gives the length of the part. A failed reading gives an empty
    // array, which remembersCaptures() reports.
    return readCaptureMemory(stream, format, memory) ? bytes.first(stream.device()->pos()) : QByteArray();
}

template <typename... T> QByteArray body(int format, const T &...groupFields)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    // Format 201 starts with a flag. A lone false is a whole body too, as
    // readsHeaderWithoutGroups() shows.
    if (format == 201)
        stream << true;
    const QByteArray capture = capturePart(format);
    // Raw, because the << of a byte array would put its length in front.
    stream.writeRawData(capture.constData(), int(capture.size()));
    (stream << ... << groupFields);
    return bytes;
}

} // namespace

// What the files of the history say, and the list of image groups in them.
class TestHistory : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }

    void remembersCaptures()
    {
        CaptureMemory memory;
        QDataStream stream(capturePart(recordFormat));
        stream.setVersion(recordStreamVersion);
        QVERIFY(readCaptureMemory(stream, recordFormat, memory));
        QCOMPARE(memory.areas, (QList<QRect>{{10, 20, 300, 200}}));
        // The reader must take exactly what the writer wrote, or the groups behind it would be
        // read from the wrong place.
        QVERIFY(stream.atEnd());
        for (int format = oldestRecordFormat; format < recordFormat; ++format)
            QVERIFY2(!capturePart(format).isEmpty(), qPrintable(QString::number(format)));
    }

    void readsGroupsOfEveryLayout_data()
    {
        QTest::addColumn<int>("format");
        QTest::addColumn<QByteArray>("content");
        QTest::addColumn<QString>("previousId");
        const QStringList ids{home.id, work.id};
        const QStringList titles{home.title, work.title};
        const QList<qint32> counts{home.pasterCount, work.pasterCount};
        const auto add = [](int format, const QByteArray &content, const QString &previousId) {
            QTest::addRow("%d", format) << format << content << previousId;
        };
        // From 157 on the fields of a group stand together after the number of groups; before,
        // there were three lists side by side. The last number is the index of the current group,
        // here 1 for work. The extra fields come before the groups: 200 and 201 have a flag there
        // that says whether groups follow.
        const auto whole = [](int format, const auto &...tail) {
            return body(format, tail..., qint32(2), home.id, home.title, qint32(2), work.id, work.title, qint32(1),
                        qint32(1));
        };
        // From 162 on the id of the previous group ends the body.
        QByteArray previous;
        QDataStream stream(&previous, QIODevice::WriteOnly);
        stream << home.id;
        add(100, body(100, ids, titles, counts, qint32(1)), {});
        add(156, body(156, ids, titles, counts, qint32(1)), {});
        add(157, whole(157), {});
        add(161, whole(161), {});
        add(162, whole(162) + previous, home.id);
        add(200, whole(200, true) + previous, home.id);
        add(201, whole(201, true) + previous, home.id);
    }

    void readsGroupsOfEveryLayout()
    {
        QFETCH(int, format);
        QFETCH(QByteArray, content);
        HistoryHeader header;
        QVERIFY(header.read({format, content}));
        QVERIFY(header.groups);
        QCOMPARE(idsOf(*header.groups), "ag");
        QCOMPARE(header.groups->groups().last().title, work.title);
        QCOMPARE(header.groups->groups().first().pasterCount, 2);
        QCOMPARE(header.groups->currentId(), work.id);
        QTEST(header.groups->previousId(), "previousId");
        // Only the current format is written, so only there must the bytes come out the same.
        if (format == recordFormat)
            QCOMPARE(header.toBody(), content);

        // The cuts hit the groups at the end. No half-read list may come out, but the capture
        // memory in front of them is kept.
        for (const int missing : {1, 5, 40}) {
            HistoryHeader cut;
            QVERIFY(!cut.read({format, content.chopped(missing)}));
            QVERIFY(!cut.groups);
            QCOMPARE(cut.capture->areas, header.capture->areas);
        }
    }

    void readsHeaderWithoutGroups()
    {
        HistoryHeader header;
        QVERIFY(header.read({200, body(200, false)}));
        QVERIFY(!header.groups);
        QVERIFY(header.read({201, QByteArray(1, '\0')}));
        QVERIFY(!header.read({201, QByteArray()}));
        // Four of these bytes make the number 2139062143, so a count must not be believed before
        // the bytes are there.
        QVERIFY(!header.read({201, QByteArray(40, '\x7f')})); // millions of tools
    }

    // Folders are deleted by these names.
    void leavesBadIdsOut()
    {
        // Only home and work are left. Index 5 counts in the list as given and becomes 1, and
        // index 4, the second home, leads to the first one. Indexes outside are brought to the
        // nearest end, and an empty list gives -1. An unknown previous id is dropped.
        QList<ImageGroup> groups{home, {"", 0, ""}, {"..", 0, ""}, {"../x", 0, ""}, {home.id, 7, "again"}, work};
        const GroupList list(groups, 5, "nowhere");
        QCOMPARE(idsOf(list), "ag");
        QCOMPARE(list.currentId(), work.id);
        QCOMPARE(list.previousId(), QString());
        QCOMPARE(GroupList(groups, 4, {}).currentId(), home.id);
        QCOMPARE(GroupList(groups, -1, {}).current(), 0);
        QCOMPARE(GroupList(groups, 99, {}).current(), 1);
        QCOMPARE(GroupList({}, 3, {}).current(), -1);
    }

    void removesGroups()
    {
        GroupList list({home, work, play}, 0, {});
        list.setCurrent(2);
        // An index outside the list changes nothing, so the previous group is still home.
        list.setCurrent(17);
        QCOMPARE(list.previousId(), home.id);
        list.remove(1);
        QCOMPARE(list.currentId(), play.id);
        // Removing the current group goes back to home, which then is no longer the previous one.
        list.remove(1);
        QCOMPARE(list.currentId(), home.id);
        QCOMPARE(list.previousId(), QString());
        list.remove(0);
        // The second removal meets an empty list and does nothing.
        list.remove(0);
        QCOMPARE(list.current(), -1);
        QCOMPARE(list.append(work), 0);
    }

    void reordersGroups()
    {
        GroupList list({home, work, play}, 1, home.id);
        // Groups that aren't named go to the end. Here that gives the order there is already, so
        // the answer is false. Below, unknown and repeated ids are skipped and home follows last.
        QVERIFY(!list.reorder({home.id, work.id}));
        QVERIFY(list.reorder({play.id, "gone", play.id, work.id})); // one was made while the user moved the others
        QCOMPARE(idsOf(list), "mga");
        QCOMPARE(list.currentId(), work.id);
    }

private:
    QTemporaryDir m_folder;
};

QTEST_MAIN(TestHistory)
#include "tst_history.moc"
