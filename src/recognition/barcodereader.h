#pragma once

#include <QByteArray>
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

} // namespace Barcodes
