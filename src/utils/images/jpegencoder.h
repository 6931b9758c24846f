#pragma once

#include <QByteArray>
#include <QImage>
#include <QString>

// Writes baseline JPEG files.
namespace JpegEncoder {

// Quality is 1 to 100. Downsampling halves the resolution of the colours. The comment may be null. Empty when
// the image is null or has a side beyond 65500 pixels.
QByteArray encode(const QImage &image, quint8 quality, bool downsample, const char *comment);
bool saveJpeg(const QString &path, const QImage &image, quint8 quality, bool downsample, const char *comment);

} // namespace JpegEncoder
