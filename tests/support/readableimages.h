#pragma once

#include <QImage>
#include <QString>

// Pictures to read, made by the usual programs for barcodes and by the fonts of this machine. Null when a program
// fails.
QImage qrCode(const QString &text, int moduleSize = 3);
QImage barcode(int kind, const QString &text); // the kinds as zint numbers them
QImage textPage(const QString &text, int pixelSize, bool lightOnDark = false);
