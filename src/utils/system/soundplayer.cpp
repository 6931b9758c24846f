#include "utils/system/soundplayer.h"

#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"

#include <QCoreApplication>
#include <QSoundEffect>
#include <QThread>
#include <QUrl>

// Deleting an effect waits until its file has been read, which never happens once the
// application object is gone. So the effects end in its post routines.
namespace {
constexpr int threadTimeoutMs = 200;
}

SoundPlayer::SoundPlayer(QObject *parent) : QObject(parent), m_thread(new QThread(this)), m_effect(new QSoundEffect)
{
    m_effect->moveToThread(m_thread);
    m_thread->start();
}

SoundPlayer::~SoundPlayer()
{
    m_thread->quit();
    if (m_thread->wait(threadTimeoutMs))
        delete m_effect;
    else
        m_thread->setParent(nullptr); // waits for a sound server that hangs, with a lock that others need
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
    QMetaObject::invokeMethod(m_effect, [effect = m_effect, source] {
        if (effect->isPlaying())
            effect->stop();
        if (source.isEmpty())
            return;
        effect->setSource(QUrl::fromLocalFile(source));
        effect->play();
    });
}

void playSoundOnce(const QString &path)
{
    if (path.isEmpty())
        return;
    static QSoundEffect *effect = nullptr;
    if (!effect) {
        effect = new QSoundEffect;
        qAddPostRoutine([] { delete effect; });
    }
    effect->setSource(QUrl::fromLocalFile(path));
    effect->setLoopCount(1);
    effect->play();
}

QString soundFile(const QString &pattern)
{
    return existingFilePath(expandFileNamePattern(pattern, true, false, true, false), QString());
}

// With its meta object here, a program that uses other helpers needs no sound.
#include "moc_soundplayer.cpp"
