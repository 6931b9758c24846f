#pragma once

#include <QImage>
#include <QString>

// Reading and writing of image files, on any thread.

int imageQualityFor(const QString &path); // -1: the default of the format

// Relative paths start at the configuration folder. A unique path is taken with an empty file, so that two saves
// at once never get the same: the caller removes it when it writes nothing.
QString resolveOutputPath(const QString &path, bool makeUnique, bool createParent);

QByteArray encodeForFile(const QImage &image, const QString &path, bool keepAlpha); // in the format of its suffix
bool writeImageFile(const QImage &image, const QString &path, bool keepAlpha);      // a failure keeps the old file
QString saveImageToPath(const QImage &image, const QString &path, bool makeUnique, bool createParent, bool keepAlpha);
QString saveToPath(const QByteArray &content, const QString &path, bool makeUnique, bool createParent);

QImage loadImageFile(const QString &path, QByteArray *svgData = nullptr);
QImage imageFromData(QByteArray data); // of any format
bool isSupportedImageFile(const QString &path);
