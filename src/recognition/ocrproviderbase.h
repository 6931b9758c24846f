#pragma once

#include "recognition/ocrresult.h"

#include <QFuture>
#include <QImage>
#include <QStringList>

// A program or web service that reads the text in images. GUI thread only.
class OcrProviderBase
{
public:
    virtual QStringList languages() const = 0; // codes to choose from
    virtual size_t configurationHash() const = 0;
    virtual void reset() {} // forgets what belongs to the account

    // Each call has an answer of its own; cancelling the future gives the work up. A failure is a result as well.
    virtual QFuture<OcrResult> ocr(const QImage &image, const QString &language) = 0;

protected:
    ~OcrProviderBase() = default;
};
