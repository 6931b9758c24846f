#include "recognition/barcodedecoder.h"

#include <QCoreApplication>

BarcodeDecoder *BarcodeDecoder::instance()
{
    static auto *decoder = new BarcodeDecoder(QCoreApplication::instance());
    return decoder;
}

bool BarcodeDecoder::isAvailable() { return false; }

void BarcodeDecoder::decodePixmap(qulonglong, const QPixmap &, const QRect &) {}
