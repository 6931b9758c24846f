#pragma once

#include <QFuture>
#include <QHash>
#include <QImage>
#include <QMutex>
#include <QString>
#include <optional>

// What an image file holds: a picture, or an animation that is played from the content
struct PictureFile
{
    QImage image;
    QString animation;  // its format
    QByteArray content; // to be kept elsewhere: a drawing has the pictures in it that it links to
};

// Reads image files on the thread pool, so that windows can take their pictures without a pause. Process-wide.
class PictureReader
{
public:
    static PictureReader *instance();

    // A file that isn't there may lie in the other folder.
    QFuture<void> prepare(const QStringList &paths, const QString &otherFolder = {});
    bool isPrepared(const QString &path) const;
    PictureFile prepared(const QString &path) const; // empty when it wasn't prepared or holds no picture
    PictureFile read(const QString &path) const;     // the same, but reads the file if it isn't prepared
    void forget(const QStringList &paths);           // once for each time that they were prepared

private:
    struct Entry
    {
        int users = 0;
        std::optional<PictureFile> file; // none until it is read
    };

    PictureReader() = default;
    void keep(const QString &path, const PictureFile &file);

    mutable QMutex m_mutex;
    QHash<QString, Entry> m_files; // by path
};
