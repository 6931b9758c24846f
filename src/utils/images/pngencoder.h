#pragma once

#include <QByteArray>
#include <QImage>
#include <QString>

class QDataStream;

// Writes PNG files on all cores: bands of the picture are compressed side by side, each with the end of the former one
// as its dictionary, into one standard file. May be used on any thread.
namespace PngEncoder {

// Quality is 0 (smallest file) to 100 (quickest), or -1 for the usual compromise. Empty when the picture can't be
// written.
QByteArray encode(const QImage &image, int quality = -1, const QString &software = {});

// In the form that QDataStream reads as an image
void write(QDataStream &stream, const QImage &image);

} // namespace PngEncoder
