/*
 * Names the pictures of pinned windows and writes them to disk. Both factories give a picture a
 * fresh name whose end carries the pixel ratio. When it is written, bytes kept from a source file
 * take precedence, and the image is encoded only without them.
 */
#include "paster/pinpicture.h"

#include "utils/files/pathutils.h"
#include "utils/images/imageencoding.h"
#include "utils/images/imagefile.h"

#include <QDateTime>
#include <QFileInfo>
#include <QRandomGenerator>
#include <QRegularExpression>

namespace {

const QString png = QStringLiteral("png");

// The letters tell apart names made within the same millisecond, with 26^4 = 456,976
// possibilities. The marker goes right before the dot, as in "@2x.png".
QString freshName(const QString &ratioMarker, const QString &suffix)
{
    constexpr int letterCount = 4;
    QString letters;
    for (int i = 0; i < letterCount; ++i)
        letters += QChar(u'a' + QRandomGenerator::global()->bounded(26));
    const QString time = QDateTime::currentDateTime().toString(QStringLiteral("yyyyMMddhhmmsszzz"));
    const QString ending = suffix.isEmpty() ? QString() : u'.' + suffix;
    return QStringLiteral("pin-%1-%2").arg(time, letters) + ratioMarker + ending;
}

// Readers take the pixel ratio of a picture from the end of its name.
QString ratioMarker(double ratio) { return ratio >= 2 ? QStringLiteral("@%1x").arg(int(ratio)) : QString(); }

QString ratioMarkerOf(const QString &file)
{
    static const QRegularExpression marker(QStringLiteral("@[2-9]x$"));
    return marker.match(QFileInfo(file).baseName()).captured();
}

} // namespace

PinPicture PinPicture::of(const QImage &image)
{
    // A ratio of 1.5 gets no marker, and 2.5 is cut to "@2x".
    return {freshName(ratioMarker(image.devicePixelRatio()), png), image, {}};
}

PinPicture PinPicture::ofFile(const QString &file, const QString &suffix, const QImage &image,
                              const QByteArray &content)
{
    // A suffix that is passed in wins over the one of the file and is not lowercased.
    const QString ending = suffix.isEmpty() ? QFileInfo(file).suffix().toLower() : suffix;
    return {freshName(ratioMarkerOf(file), ending), image, content};
}

bool PinPicture::writeTo(const QString &folder) const
{
    const QString path = folder + u'/' + name;
    if (!content.isEmpty())
        return replaceFile(path, content);
    // Whatever the name says: readers look at the content, too.
    return name.endsWith(png) ? writeImageFile(image, path, true)
                              : replaceFile(path, encodeImageData(image, DataEncoding::Raw));
}
