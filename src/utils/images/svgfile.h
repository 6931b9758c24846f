#pragma once

#include <QByteArray>
#include <QImage>

// The document in the file, with the pictures in it that it links to, so that it can be kept elsewhere. Only what lies
// beside the file or in a folder there is taken: it may come from anybody.
QByteArray readSvg(const QString &path);

// Reads no file. Null when the drawing is empty or far too large.
QImage drawSvg(const QByteArray &svg, QByteArray *drawn = nullptr);
