#pragma once

#include <QByteArray>
#include <QPolygon>
#include <QString>

namespace Barcodes {

struct Result
{
    QString text;
    QByteArray bytes;
    QPolygon position; // the four corners, or none
};

} // namespace Barcodes
