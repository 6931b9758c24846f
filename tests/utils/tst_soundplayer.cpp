/*
 * Checks how sound names turn into paths, and that a burst of play requests, some empty and one
 * for a missing file, is taken in while the multimedia library appears in the process only after
 * playing was asked for.
 */
#include "utils/system/soundplayer.h"

#include <QDir>
#include <QFile>
#include <QTest>

class TestSoundPlayer : public QObject
{
    Q_OBJECT

private slots:
    void soundFiles();
    void quickRequests();
};

// Half a second of silence.
static void writeSound(const QString &path)
{
    // Unsigned 8-bit samples rest at 0x80; at 44100 a second, 22050 of them last 0.5 s.
    QByteArray samples(22050, '\x80');
    QFile file(path);
    QVERIFY(file.open(QIODevice::WriteOnly));
    QDataStream stream(&file);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream.writeRawData("RIFF", 4);
    // The size leaves out itself and "RIFF": 4 bytes of "WAVE", 24 of the format chunk and 8
    // before the samples make 36.
    stream << quint32(36 + samples.size());
    stream.writeRawData("WAVEfmt ", 8);
    stream << quint32(16) << quint16(1) << quint16(1) << quint32(44100) << quint32(44100) << quint16(1) << quint16(8);
    stream.writeRawData("data", 4);
    stream << quint32(samples.size());
    stream.writeRawData(samples.constData(), int(samples.size()));
}

void TestSoundPlayer::soundFiles()
{
    QTemporaryDir folder(QCoreApplication::applicationDirPath() + "/sounds-XXXXXX");
    // No a.wav is created here: the path alone is compared.
    const QString name = QDir(folder.path()).dirName() + "/a.wav";
    QCOMPARE(soundPath(name), folder.filePath("a.wav"));
    QVERIFY(soundPath("").isEmpty());
}

static bool isLoaded(const char *library)
{
    QFile maps("/proc/self/maps");
    return maps.open(QFile::ReadOnly) && maps.readAll().contains(library);
}

// The program may end while a sound plays.
void TestSoundPlayer::quickRequests()
{
    QVERIFY(!isLoaded("libQt6Multimedia"));
    QTemporaryDir folder;
    writeSound(folder.filePath("a.wav"));
    SoundPlayer *player = SoundPlayer::instance();
    // Every third request, from i = 0 on, is empty: 7 of the 20.
    for (int i = 0; i < 20; ++i)
        player->playAsync(i % 3 ? folder.filePath("a.wav") : QString());
    playSoundOnce("");
    playSoundOnce(folder.filePath("a.wav"));
    QTRY_VERIFY(isLoaded("libQt6Multimedia")); // the player's thread comes to them
    player->playAsync(folder.filePath("missing.wav"));
}

QTEST_MAIN(TestSoundPlayer)
#include "tst_soundplayer.moc"
