#pragma once

#include <QByteArray>
#include <QImage>
#include <QList>
#include <QString>
#include <memory>

// The picture of a pinned window, as a file keeps it. That file is written once and never changed, so that records can
// name it: whatever else a window shows later is another picture with another name.
struct PinPicture
{
    QString name;       // of the file, in any folder; no two pictures ever get the same
    QImage image;       // none for an animation
    QByteArray content; // of the file that it was pinned from, which is kept as it is

    static PinPicture of(const QImage &image);
    static PinPicture ofFile(const QString &file, const QString &suffix, const QImage &image,
                             const QByteArray &content);

    bool canBeWritten() const { return !image.isNull() || !content.isEmpty(); }
    bool writeTo(const QString &folder) const; // on any thread; a part of a file never takes the name
};

// A pinned window at one moment
struct PinSnapshot
{
    PinPicture picture;
    QByteArray record;                         // begins with the name of the picture
    std::shared_ptr<const PinSnapshot> former; // stands in for it until the picture is on the disk
};
using PinSnapshots = QList<PinSnapshot>;
