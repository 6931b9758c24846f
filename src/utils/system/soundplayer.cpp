#include "utils/system/soundplayer.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QDir>
#include <QLibrary>
#include <QThread>
#include <QUrl>

// Deleting an effect waits until its file has been read, which never happens once the
// application object is gone. So the effects end in its post routines.
namespace {

constexpr int threadTimeoutMs = 200;

// What plays sounds brings a dozen libraries along, which would hold up each start of the program.
QObject *newSoundEffect()
{
    using Create = QObject *(*)();
    const QString library = QCoreApplication::applicationDirPath() + QStringLiteral("/modules/libcorvella_sound.so");
    static const auto create = reinterpret_cast<Create>(QLibrary::resolve(library, "createSoundEffect"));
    if (!create)
        qWarning("No sounds: %s can't be loaded", qPrintable(library));
    return create ? create() : nullptr;
}

void play(QObject *effect, const QString &file)
{
    effect->setProperty("source", QUrl::fromLocalFile(file));
    QMetaObject::invokeMethod(effect, "play");
}

} // namespace

SoundPlayer::SoundPlayer(QObject *parent) : QObject(parent), m_thread(new QThread(this)), m_context(new QObject)
{
    m_context->moveToThread(m_thread);
    m_thread->start();
}

SoundPlayer::~SoundPlayer()
{
    m_thread->quit();
    if (m_thread->wait(threadTimeoutMs)) {
        delete m_effect;
        delete m_context;
    } else {
        m_thread->setParent(nullptr); // waits for a sound server that hangs, with a lock that others need
    }
}

SoundPlayer *SoundPlayer::instance()
{
    static SoundPlayer *player = [] {
        qAddPostRoutine([] { delete instance(); });
        return new SoundPlayer(nullptr);
    }();
    return player;
}

void SoundPlayer::playAsync(const QString &source)
{
    QMetaObject::invokeMethod(m_context, [this, source] {
        const QString file = existingFilePath(source, {});
        if (!m_effect && !file.isEmpty())
            m_effect = newSoundEffect();
        if (!m_effect)
            return;
        QMetaObject::invokeMethod(m_effect, "stop");
        if (!file.isEmpty())
            play(m_effect, file);
    });
}

static void playNow(const QString &file)
{
    if (file.isEmpty())
        return;
    static QObject *effect = nullptr;
    if (!effect) {
        effect = newSoundEffect();
        qAddPostRoutine([] { delete effect; });
    }
    if (effect)
        play(effect, file);
}

void playSoundOnce(const QString &path)
{
    const auto looking = runIn(poolFor(WaitsFor::Others), [path] { return existingFilePath(path, {}); });
    FutureChain::observe(looking).subscribe(playNow);
}

QString soundPath(const QString &pattern)
{
    const QString path = expandFileNamePattern(pattern, true, false, true, false);
    return path.isEmpty() ? path : QDir(QCoreApplication::applicationDirPath()).absoluteFilePath(path);
}

// With its meta object here, a program that uses other helpers needs no sound.
#include "moc_soundplayer.cpp"
