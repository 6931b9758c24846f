#pragma once

#include <QFuture>
#include <QHash>
#include <QImage>
#include <QMutex>
#include <QObject>
#include <QSet>
#include <QString>
#include <optional>

// What an image file holds: a picture, or an animation that is played from the file
struct PictureFile
{
    QImage image;
    QString animation; // its format
};

// Keeps the pictures of pinned windows as files in the folders of their groups, and alone writes and deletes them.
// A file is written once and never changed, so that records can name it and other folders can link to it.
//
//   not yet there   the window shows the picture, its record still names the former file
//   there           the window names it in its record
//   released        no window needs it, but the last written record may name it
//   gone            a record that doesn't name it has been written
//
// Process-wide, for the GUI thread.
class PictureStore : public QObject
{
    Q_OBJECT

public:
    static PictureStore *instance();

    // Write on the thread pool. They yield the path once the whole file is on the disk, and an empty one when that
    // failed: the user has been told then, once until a picture can be saved again.
    QFuture<QString> add(const QImage &image, const QString &folder);
    // Copies the file, with another suffix if one is given. Whoever has made it may delete it before: then the content
    // is written, if it's given.
    QFuture<QString> addFile(const QString &file, const QString &folder, const QString &suffix = {},
                             const QImage &content = {});
    bool isWriting() const;
    void removeOnceKept(const QString &file); // a temporary one, of which a copy may still be in the making
    void waitForPictures();                   // before the last records are written

    // Decodes files on the thread pool, so that windows can take their pictures without a pause.
    QFuture<void> prepare(const QStringList &paths);
    PictureFile take(const QString &path); // reads the file if it isn't prepared
    void forget(const QStringList &paths);

    // The same picture in another folder: its path there, empty when there is no room for it.
    QString link(const QString &path, const QString &folder);

    void release(const QString &path);
    QSet<QString> released(const QString &folder) const; // names of files that are still there
    // A record with these file names has been written to the folder: deletes what was released and isn't named.
    void recorded(const QString &folder, const QSet<QString> &names);
    void discard(const QFuture<QString> &path); // that no record has ever named, perhaps before it is written

    // Each folder lists its pictures that may go, for the next run. Any other picture that the record doesn't name has
    // lost its window by accident, and stays. On any thread.
    static void writeReleased(const QString &folder, const QSet<QString> &names);
    static QStringList releasedAmong(const QStringList &paths); // of one folder

signals:
    void written(bool isWritten);

private:
    PictureStore() = default;
    QFuture<QString> follow(const QFuture<QString> &writing);
    void tellFailure();
    void keepPrepared(const QString &path, const PictureFile &file);

    QList<QFuture<QString>> m_writing;
    QHash<QString, QSet<QString>> m_released; // names by folder
    QMutex m_preparedMutex;
    QHash<QString, std::optional<PictureFile>> m_prepared; // by path; none while the file is read
    bool m_failureTold = false;
};
