#include "utils/images/photoorientation.h"

#include <QDataStream>
#include <QImageIOHandler>
#include <QImageReader>
#include <QTransform>

#include <algorithm>
#include <iterator>

namespace {

// WebP: "RIFF", the size, "WEBP", then parts of a name, a size and as many bytes, filled up to an even number
QByteArray exifOfWebp(QIODevice &file)
{
    constexpr qint64 headerSize = 12;
    constexpr quint32 enough = 1 << 16; // the orientation comes before any preview
    if (!file.seek(headerSize))
        return {};
    QDataStream stream(&file);
    stream.setByteOrder(QDataStream::LittleEndian);
    while (!stream.atEnd()) {
        const QByteArray name = file.read(4);
        quint32 size = 0;
        stream >> size;
        if (name == "EXIF")
            return file.read(std::min(size, enough));
        if (!file.seek(file.pos() + size + size % 2))
            return {};
    }
    return {};
}

// Exif: "II*\0" or "MM\0*", where the first list begins; there its length, then entries of twelve bytes
int orientationIn(QByteArray exif)
{
    constexpr int markSize = 4;
    constexpr quint16 orientationTag = 0x112;
    if (exif.startsWith("Exif"))
        exif.remove(0, 6);
    QDataStream stream(exif);
    stream.setByteOrder(exif.startsWith("II") ? QDataStream::LittleEndian : QDataStream::BigEndian);
    stream.skipRawData(markSize);
    quint32 start = 0;
    quint16 count = 0;
    stream >> start;
    stream.device()->seek(start);
    stream >> count;
    for (; count > 0 && stream.status() == QDataStream::Ok; --count) {
        quint16 tag = 0, type = 0, value = 0, unused = 0;
        quint32 length = 0;
        stream >> tag >> type >> length >> value >> unused;
        if (tag == orientationTag)
            return value;
    }
    return 0;
}

} // namespace

QImage turnedUpright(const QImage &image, const QImageReader &reader)
{
    // By the numbers of Exif, which begin with 1
    constexpr QImageIOHandler::Transformation turns[] = {
        QImageIOHandler::TransformationNone,     QImageIOHandler::TransformationNone,
        QImageIOHandler::TransformationMirror,   QImageIOHandler::TransformationRotate180,
        QImageIOHandler::TransformationFlip,     QImageIOHandler::TransformationFlipAndRotate90,
        QImageIOHandler::TransformationRotate90, QImageIOHandler::TransformationMirrorAndRotate90,
        QImageIOHandler::TransformationRotate270};
    if (reader.format() != "webp" || reader.supportsOption(QImageIOHandler::ImageTransformation))
        return image;
    const int orientation = orientationIn(exifOfWebp(*reader.device()));
    if (orientation <= 1 || orientation >= int(std::size(turns)))
        return image;
    const int turn = turns[orientation];
    const QImage mirrored =
        image.mirrored(turn & QImageIOHandler::TransformationMirror, turn & QImageIOHandler::TransformationFlip);
    return turn & QImageIOHandler::TransformationRotate90 ? mirrored.transformed(QTransform().rotate(90)) : mirrored;
}
