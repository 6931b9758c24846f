#pragma once

#include "recognition/webocrprovider.h"

// Sends the image as a form, with the key in a header.
class Ocrspace : public WebOcrProvider
{
    Q_OBJECT

public:
    QStringList languages() const override;
    QFuture<OcrResult> ocr(const QImage &image, const QString &language) override;

protected:
    QStringList configurationKeys() const override;
    QStringList accountKeys() const override;

private:
    OcrResult parseOcrspaceReply(const QJsonObject &reply) const;
};
