#pragma once

#include <QObject>
#include <QString>

class QThread;

// Plays one sound at a time on a thread of its own. Ends with the application object.
class SoundPlayer : public QObject
{
    Q_OBJECT

public:
    ~SoundPlayer() override;

    static SoundPlayer *instance();

public slots:
    // Stops the current sound and plays the local file, if one is given.
    void playAsync(const QString &source);

private:
    explicit SoundPlayer(QObject *parent);

    QThread *m_thread = nullptr;
    QObject *m_context = nullptr; // lives on the thread
    QObject *m_effect = nullptr;  // made there with the first sound
};

// Plays the local file once, on the GUI thread.
void playSoundOnce(const QString &path);

// The path that a sound setting means: its pattern expanded, beginning in the program's folder. The file may be
// missing: then nothing is played.
QString soundPath(const QString &pattern);
