/*
 * Checks the binary record of a PinState: what write() produces, read() must restore, including
 * records laid out as older format versions had them, and damaged ones must be refused. written()
 * and recordOf() build records in memory, and readsAll() reads one back and checks that it stops
 * exactly at its end. Writer and reader have to set the same stream version, since QDataStream
 * encodes some types differently from version to version.
 */
#include "paster/pinstate.h"
#include "utils/files/recordfile.h"

#include <QBuffer>
#include <QDataStream>
#include <QTest>

#include <limits>

namespace {

QByteArray written(const std::function<void(QDataStream &)> &write)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    write(stream);
    return bytes;
}

QByteArray recordOf(const PinState &state)
{
    return written([&state](QDataStream &stream) { state.write(stream); });
}

// The whole record was read, and nothing behind it.
bool readsAll(PinState &state, const QByteArray &record, int version = recordFormat)
{
    // The four extra bytes give a read that goes too far something to consume, so it shows in the
    // position even if the stream reports no error.
    const QByteArray next = record + "next";
    QDataStream stream(next);
    stream.setVersion(recordStreamVersion);
    return state.read(stream, version) && stream.device()->pos() == record.size();
}

// A state with unusual values in most fields, so that a field left out or swapped with its
// neighbour shows after reading.
PinState fullState()
{
    PinState state;
    state.sourceKind = PasteKind::Color;
    state.sourcePath = "/pictures/ein Bild.png";
    state.sourceUrl = "https://example.invalid/a.png";
    state.mimeMap = {{"application/x-color", QColor(1, 2, 3, 4)}, {"text/plain", "Grün"}};
    state.ignoreFormat = true;
    state.smoothScaling = false;
    state.backgroundMode = 4;
    state.backgroundColor = QColor(9, 8, 7, 6);
    state.shadowShown = false;
    state.defaultZoom = 0.5;
    state.zoom = 1.235;
    state.zoomBeforeReset = 2.5;
    state.opacityBeforeReset = 0.45;
    state.mirroredY = true;
    state.inverted = true;
    state.rotation = 270;
    state.imageOpacity = 0.6;
    state.cornerRadius = 12;
    state.clickThrough = true;
    state.topmost = false;
    state.solo = true;
    state.desktopNumber = 1;
    // Left of the origin, as a window on a second screen can be, so the sign has to survive.
    state.position = QPoint(-300, 40);
    state.place = PinPlace{QRect(90, 40, 300, 200), 2.5, {"DP-2", QRect(0, 0, 1280, 800), 1.5}, 1.25};
    // Too large for a signed 32-bit number, which ends at 2,147,483,647, but within the unsigned
    // range.
    state.zOrder = 4'000'000'000;
    state.thumbnail = true;
    state.thumbnailRect = QRect(10, 20, 128, 78);
    state.thumbnailTransform1 = QTransform::fromTranslate(-8, -18).scale(1.5, 1.5);
    state.thumbnailTransform2 = QTransform::fromTranslate(-3, 0);
    return state;
}

} // namespace

class TestPinState : public QObject
{
    Q_OBJECT

private slots:
    void writesWhatItReads_data()
    {
        QTest::addColumn<PinState>("state");
        PinState withoutThumbnail = fullState();
        withoutThumbnail.thumbnail = false;
        withoutThumbnail.thumbnailTransform1 = withoutThumbnail.thumbnailTransform2 = {};
        QTest::newRow("new") << PinState();
        QTest::newRow("thumbnail") << fullState();
        QTest::newRow("no thumbnail any more") << withoutThumbnail;
    }
    void writesWhatItReads()
    {
        QFETCH(const PinState, state);
        const QByteArray record = recordOf(state);
        PinState read = fullState(); // of other windows nothing is left
        // Cleared by hand, so nothing is asked of read() about old transforms. The row with a
        // thumbnail still proves that they are in the record, since its expected ones aren't
        // empty.
        read.thumbnailTransform1 = read.thumbnailTransform2 = {};
        QVERIFY(readsAll(read, record));
        QVERIFY(read == state);
        // Writing the restored state again must give the same bytes, which also covers anything
        // the comparison of states might leave out.
        QCOMPARE(recordOf(read), record);
    }

    // A former version keeps it with the data that the picture was pasted with, and may have moved the window since.
    void placeCountsOnlyForTheSamePosition()
    {
        PinState state = fullState();
        QDataStream record(recordOf(state));
        record.setVersion(recordStreamVersion);
        QString source;
        QVariantMap data;
        // The record begins with the path and the URL. Both are read into the same variable and
        // dropped, as only the map behind them matters.
        record >> source >> source >> data;
        // The place travels as one additional entry in the map, so a version that doesn't know it
        // passes it on untouched.
        QCOMPARE(data.size(), state.mimeMap.size() + 1);

        PinState ofFormerVersion = state;
        ofFormerVersion.mimeMap = data;
        // The place now exists only as that entry in the map, as after a round trip through such a
        // version. Reading has to turn it back into a place and take the entry out of the map.
        ofFormerVersion.place.reset();
        PinState read;
        QVERIFY(readsAll(read, recordOf(ofFormerVersion)));
        QVERIFY(read == state);
        // One pixel is enough to make the stored place outdated. It is dropped then, but its entry
        // must still not remain among the pasted data.
        ofFormerVersion.position += QPoint(1, 0);
        QVERIFY(readsAll(read, recordOf(ofFormerVersion)));
        QVERIFY(!read.place);
        QCOMPARE(read.mimeMap, state.mimeMap);
    }

    // Records as former versions wrote them. What they lacked keeps the value of the new window.
    void readsFormerFormats_data()
    {
        QTest::addColumn<int>("version");
        // Each version at which the layout below changes is in the list, and the entry before it
        // still has the older layout. 149, for example, is the last with a transform at the end,
        // and 150 has none.
        for (const int version :
             {100, 133, 134, 137, 146, 147, 149, 150, 151, 154, 161, 163, 167, 169, 170, 174, 175, 196, 197, 201})
            QTest::addRow("%d", version) << version;
    }
    void readsFormerFormats()
    {
        QFETCH(const int, version);
        const QTransform thumbnailView = QTransform::fromTranslate(5, 6);
        // Spells the layout out by hand instead of using write(), which knows only the current
        // one. Integers are cast to qint32 because their width decides how many bytes are written.
        const QByteArray record = written([&](QDataStream &out) {
            out << QString("/a.png");
            if (version >= 167)
                out << QString("https://example.invalid");
            out << QVariantMap{{"text/plain", "a"}} << qint32(3) << true << false;
            if (version >= 151)
                out << qint32(4);
            if (version >= 169)
                out << QColor(Qt::green);
            out << false << 0.5 << 2.0;
            if (version >= 163)
                out << 3.0;
            if (version >= 174)
                out << 0.7;
            // The two flags are the horizontal and the vertical mirroring, in this order.
            if (version >= 134)
                out << true << false;
            if (version >= 146)
                out << true;
            if (version >= 175)
                out << true;
            out << qint32(90) << 0.8;
            if (version >= 147)
                out << true;
            if (version >= 154)
                out << false;
            if (version >= 161)
                out << true;
            if (version >= 170)
                out << qint32(1);
            if (version >= 197)
                out << qint32(7);
            out << QPoint(3, 4) << qint32(5);
            if (version >= 137)
                out << false << QRect(1, 2, 3, 4);
            if (version >= 137 && version < 150)
                out << thumbnailView;
        });

        // These values differ from the ones in the record, so it can be told whether a field was
        // read or kept. Version 150 has no background mode and keeps 1, while 151 reads 4.
        PinState created;
        created.backgroundMode = 1;
        created.backgroundColor = Qt::red;
        created.desktopNumber = 0;
        PinState state = created;
        QVERIFY(readsAll(state, record, version));
        QCOMPARE(state.sourceUrl, version >= 167 ? "https://example.invalid" : "");
        QCOMPARE(state.backgroundMode, version >= 151 ? 4 : 1);
        QCOMPARE(state.backgroundColor, QColor(version >= 169 ? Qt::green : Qt::red));
        // The fallbacks -1.0 here and 1.0 below are what a new PinState starts with, as created
        // doesn't set them.
        QCOMPARE(state.zoomBeforeReset, version >= 163 ? 3.0 : -1.0);
        QCOMPARE(state.opacityBeforeReset, version >= 174 ? 0.7 : 1.0);
        QCOMPARE(state.mirroredX, version >= 134);
        QCOMPARE(state.grayscale, version >= 146);
        QCOMPARE(state.inverted, version >= 175);
        QCOMPARE(state.clickThrough, version >= 147);
        // The record says false from 154 on. Before that the field is missing and the window stays
        // on top.
        QCOMPARE(state.topmost, version < 154);
        QCOMPARE(state.solo, version >= 161);
        QCOMPARE(state.desktopNumber, version >= 170 ? 1 : 0);
        QCOMPARE(state.cornerRadius, version >= 197 ? 7 : 0);
        QCOMPARE(state.thumbnailTransform1, version >= 137 && version < 150 ? thumbnailView : QTransform());
        QCOMPARE(state.zoom, 2.0);
        QCOMPARE(state.rotation, 90);
        QCOMPARE(state.imageOpacity, 0.8);
        QCOMPARE(state.position, QPoint(3, 4));
        QCOMPARE(state.zOrder, 5u);
    }

    void refusesDamagedData_data()
    {
        QTest::addColumn<QByteArray>("record");
        const QByteArray record = recordOf(fullState());
        // Changes a single field of a new state, so that this field is the only reason to refuse
        // the record.
        const auto addRecord = [](const char *name, const std::function<void(PinState &)> &change) {
            PinState state;
            change(state);
            QTest::newRow(name) << recordOf(state);
        };
        QTest::newRow("nothing") << QByteArray();
        // A text is stored as four bytes of length and two per character. The path of 22
        // characters takes 48 bytes, so 20 bytes end after its eighth character.
        QTest::newRow("cut within the texts") << record.first(20);
        QTest::newRow("cut before the last number") << record.chopped(1);
        addRecord("a zoom of nothing", [](PinState &state) { state.zoom = 0; });
        // Comparisons with NaN are false, so a check such as "zoom <= 0" would let it through.
        addRecord("a zoom that is no number",
                  [](PinState &state) { state.defaultZoom = std::numeric_limits<double>::quiet_NaN(); });
        // Other tests here read 90 and 270 without complaint, but an angle between quarter turns
        // must be refused.
        addRecord("an angle", [](PinState &state) { state.rotation = 45; });
        addRecord("an unknown kind", [](PinState &state) { state.sourceKind = PasteKind(77); });
    }
    void refusesDamagedData()
    {
        QFETCH(const QByteArray, record);
        QDataStream stream(record);
        stream.setVersion(recordStreamVersion);
        PinState state;
        QVERIFY(!state.read(stream, recordFormat));
        // The bytes of a record with a bad value are complete, so the stream finds no error by
        // itself. read() has to set the status, so that whoever goes on with the stream notices.
        QVERIFY(stream.status() != QDataStream::Ok);
    }
};

// Colours and transforms are plain values here, so no GUI application and no display are needed.
QTEST_GUILESS_MAIN(TestPinState)
#include "tst_pinstate.moc"
