#pragma once

#include "recognition/barcodereader.h"

#include <QList>
#include <QObject>
#include <QPixmap>
#include <QRect>

// Reads barcodes from images for any component and answers with the id that the component gave.
// Owned by the application object.
class BarcodeDecoder : public QObject
{
    Q_OBJECT

public:
    struct Result
    {
        QRect region; // that was searched; invalid when nothing was found
        QList<Barcodes::Result> results;
    };

    static BarcodeDecoder *instance();
    static bool isAvailable(); // false: no request is ever answered

public slots:
    void decodePixmap(qulonglong id, const QPixmap &pixmap, const QRect &region);

signals:
    void newResult(const BarcodeDecoder::Result &result, qulonglong id);

private:
    using QObject::QObject;
};
