#pragma once

#include <QByteArray>
#include <QImage>
#include <QList>
#include <QPolygon>
#include <QString>

namespace Barcodes {

struct Result
{
    QString text;
    QByteArray bytes;
    QPolygon position;         // the four corners, or none
    bool isMatrixCode = false; // such as a QR code, not bars
};

// Looks for barcodes of all kinds, on any thread. 0 stands for as many as there are.
QList<Result> decodeImage(const QImage &image, int maxResults);

} // namespace Barcodes
