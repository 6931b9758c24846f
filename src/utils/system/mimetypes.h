#pragma once

#include <QString>

// The names of the formats that are copied and dropped
namespace mimetypes {
inline const QString html = QStringLiteral("text/html");
inline const QString plainText = QStringLiteral("text/plain");
inline const QString uriList = QStringLiteral("text/uri-list");
inline const QString color = QStringLiteral("application/x-color");
inline const QString colorSpace = QStringLiteral("corvella/color-space");
inline const QString image = QStringLiteral("application/x-qt-image"); // a QImage
inline const QString png = QStringLiteral("corvella/png");             // the bytes of a PNG file
inline const QString copyMark = QStringLiteral("corvella/copy");       // names a copy of this program, whoever holds it
inline const QString gnomeCopiedFiles = QStringLiteral("x-special/gnome-copied-files");
} // namespace mimetypes
