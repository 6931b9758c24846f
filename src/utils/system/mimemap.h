#pragma once

#include <QColor>
#include <QString>
#include <QVariantMap>

class QMimeData;

// A MIME map holds the formats of clipboard or dropped data as plain values that can be stored and sent.
namespace mimetypes {
inline const QString html = QStringLiteral("text/html");
inline const QString plainText = QStringLiteral("text/plain");
inline const QString uriList = QStringLiteral("text/uri-list");
inline const QString color = QStringLiteral("application/x-color");
inline const QString colorSpace = QStringLiteral("corvella/color-space");
inline const QString image = QStringLiteral("application/x-qt-image"); // a QImage
inline const QString png = QStringLiteral("corvella/png");             // the bytes of a PNG file
inline const QString gnomeCopiedFiles = QStringLiteral("x-special/gnome-copied-files");
} // namespace mimetypes

// The caller owns the returned data.
QMimeData *mimeDataFromVariantMap(const QVariantMap &map);
QMimeData *mimeDataForKey(const QVariantMap &map, const QString &key, const QString &targetFormat);

QVariantMap variantMapFromMimeData(const QMimeData *data); // texts and colours only
QString textFromMimeMap(const QVariantMap &map);
QString htmlFromMimeMap(const QVariantMap &map); // in the encoding that it names
QColor colorFromMimeMap(const QVariantMap &map); // invalid when there is none
QString htmlToPlainText(const QString &html);
