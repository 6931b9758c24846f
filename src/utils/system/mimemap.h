#pragma once

#include "utils/system/mimetypes.h"

#include <QColor>
#include <QString>
#include <QVariantMap>

class QMimeData;

// A MIME map holds the formats of clipboard or dropped data as plain values that can be stored and sent.

// The caller owns the returned data.
QMimeData *mimeDataFromVariantMap(const QVariantMap &map);
QMimeData *mimeDataForKey(const QVariantMap &map, const QString &key, const QString &targetFormat);

QVariantMap variantMapFromMimeData(const QMimeData *data); // texts and colours only
QString textFromMimeMap(const QVariantMap &map);
QString htmlFromMimeMap(const QVariantMap &map); // in the encoding that it names
QColor colorFromMimeMap(const QVariantMap &map); // invalid when there is none
QString htmlToPlainText(const QString &html);
