#include "ui/widgets/movielabel.h"

#include <QBuffer>
#include <QDataStream>
#include <QImageReader>
#include <QMovie>

#include <memory>

namespace {

constexpr int minSpeed = 10;
constexpr int maxSpeed = 1000;
constexpr int speedStep = 50;
constexpr uint lastVersionWithoutStoppedFrame = 172;

enum RecordedState : qint32 { Stopped = 0, Paused = 1, Running = 2 };

int wrappedFrame(int frame, int count, bool isLooping)
{
    if (!isLooping)
        return qBound(0, frame, count - 1);
    return (frame % count + count) % count;
}

// The frames of a recorded screen take gigabytes.
bool canKeepFrames(const QMovie &movie)
{
    constexpr qint64 mostBytes = 512 * 1024 * 1024;
    constexpr int bytesPerPixel = 4;
    QIODevice *const file = movie.device();
    const qint64 place = file->pos();
    const QSize size = QImageReader(file).size();
    file->seek(place);
    return qint64(size.width()) * size.height() * bytesPerPixel * movie.frameCount() <= mostBytes;
}

// Frames that aren't kept are only found one after the other.
bool goToFrame(QMovie &movie, int wanted)
{
    const int frame = qBound(0, wanted, movie.frameCount() - 1); // a damaged record may name any
    if (movie.jumpToFrame(frame))
        return true;
    bool isThere = movie.jumpToFrame(0);
    while (isThere && movie.currentFrameNumber() < frame)
        isThere = movie.jumpToNextFrame();
    return isThere;
}

} // namespace

MovieLabel::MovieLabel(QWidget *parent) : QLabel(parent)
{
    setAttribute(Qt::WA_MouseTracking);
    setAttribute(Qt::WA_TranslucentBackground);
}

bool MovieLabel::setFile(const QString &fileName)
{
    const QByteArray format = fileName.endsWith(".gif", Qt::CaseInsensitive) ? "gif" : QByteArray();
    return play(std::make_unique<QMovie>(fileName, format));
}

bool MovieLabel::setContent(const QByteArray &content)
{
    auto *device = new QBuffer;
    device->setData(content);
    device->open(QIODevice::ReadOnly);
    auto next = std::make_unique<QMovie>(device);
    device->setParent(next.get());
    return play(std::move(next));
}

bool MovieLabel::play(std::unique_ptr<QMovie> next)
{
    if (!next->isValid() || next->frameCount() <= 1)
        return false;
    next->setCacheMode(canKeepFrames(*next) ? QMovie::CacheAll : QMovie::CacheNone);
    next->jumpToFrame(0);
    next->setSpeed(100);

    QMovie *old = movie();
    next->setParent(this);
    setMovie(next.get());
    next.release()->start();
    if (old)
        old->deleteLater();
    return true;
}

bool MovieLabel::isPlaying() const { return m_isResting || (movie() && movie()->state() == QMovie::Running); }

void MovieLabel::setResting(bool b)
{
    if (b == m_isResting || !isPlaying())
        return;
    m_isResting = b;
    movie()->setPaused(b);
}

void MovieLabel::saveState(QDataStream &stream) const
{
    if (!movie())
        return;
    const RecordedState recorded = isPlaying() ? Running : movie()->state() == QMovie::Paused ? Paused : Stopped;
    stream << qint32(movie()->speed()) << qint32(recorded);
    if (recorded != Running)
        stream << qint32(movie()->currentFrameNumber());
}

void MovieLabel::loadState(QDataStream &stream, uint version)
{
    qint32 speed = 100;
    qint32 state = Running;
    qint32 frame = 0;
    stream >> speed >> state;
    if (version > lastVersionWithoutStoppedFrame ? state != Running : state == Paused)
        stream >> frame;
    if (!movie() || !movie()->isValid() || stream.status() != QDataStream::Ok)
        return;

    movie()->setSpeed(speed);
    if (state == Running)
        return;
    if (state == Paused)
        movie()->setPaused(true);
    else
        movie()->stop();
    goToFrame(*movie(), frame);
}

void MovieLabel::togglePause()
{
    if (!movie())
        return;
    setResting(false);
    if (movie()->state() == QMovie::NotRunning)
        movie()->start();
    else
        movie()->setPaused(movie()->state() == QMovie::Running);
    emit playingChanged();
}

void MovieLabel::increaseSpeed(int deltaPercent)
{
    if (!movie())
        return;
    const int wanted = movie()->speed() + deltaPercent;
    int speed = qBound(minSpeed, wanted, maxSpeed);
    if (wanted > speedStep && speed % speedStep != 0)
        speed = (speed + speedStep / 2) / speedStep * speedStep;
    movie()->setSpeed(speed);
    emit speedChanged();
}

void MovieLabel::resetSpeed()
{
    if (movie())
        increaseSpeed(100 - movie()->speed());
}

bool MovieLabel::walk(int deltaFrame)
{
    if (!movie() || movie()->state() == QMovie::Running || movie()->frameCount() < 1)
        return false;
    const int frame =
        wrappedFrame(movie()->currentFrameNumber() + deltaFrame, movie()->frameCount(), movie()->loopCount() != 0);
    if (!goToFrame(*movie(), frame))
        return false;
    emit frameWalked();
    return true;
}
