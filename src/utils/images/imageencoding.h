#pragma once

#include <QByteArray>
#include <QFuture>
#include <QImage>

class QFileInfo;

enum class DataEncoding { Raw = 0, Base64 = 1, PercentEncodedBase64 = 2 };

QByteArray encodeImageData(const QImage &image, DataEncoding encoding); // as PNG
QFuture<QByteArray> encodeImageAsync(const QImage &image, DataEncoding encoding);

bool sameFileContents(const QFileInfo &a, const QFileInfo &b);
QByteArray readFileContents(const QString &path);

// Adds a margin in the colour of the first pixel to an image that is too small.
QImage padImageToMinimum(const QImage &image, int minWidth, int minHeight);
