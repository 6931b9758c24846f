#pragma once

#include <QLabel>
#include <QMovie>
#include <memory>

class QDataStream;

// Plays an animated picture that can be paused, stepped and sped up, and keeps its
// state in the record of a pinned window.
class MovieLabel : public QLabel
{
    Q_OBJECT

public:
    explicit MovieLabel(QWidget *parent = nullptr);

    // False, and the old picture stays, when the file isn't an animation.
    bool setFile(const QString &fileName);
    bool setContent(const QByteArray &content); // of such a file

    bool isPlaying() const;  // also while it rests
    void setResting(bool b); // as nobody sees it

    // State record, 32-bit integers: speed in percent; 0 stopped, 1 paused or 2
    // running; the frame, unless running (up to version 172: only when paused).
    void saveState(QDataStream &stream) const;
    void loadState(QDataStream &stream, uint version);

public slots:
    void togglePause();
    void increaseSpeed(int deltaPercent);
    void resetSpeed();
    bool walk(int deltaFrame);

signals:
    void playingChanged();
    void speedChanged();
    void frameWalked();

private:
    bool play(std::unique_ptr<QMovie> next);

    bool m_isResting = false; // and will play on
};
