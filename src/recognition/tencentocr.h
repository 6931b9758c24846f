#pragma once

#include "recognition/webocrprovider.h"

// Sends the image as JSON, in a signed request.
class TencentOcr : public WebOcrProvider
{
    Q_OBJECT

public:
    struct Account
    {
        QString secretId;
        QString secretKey;
    };

    QStringList languages() const override;
    QFuture<OcrResult> ocr(const QImage &image, const QString &language) override;

    // The header that signs a request: `time` in seconds since 1970, `bodyHash` by sha256Hex.
    static QString authorization(const Account &account, const QString &host, qint64 time, const QByteArray &bodyHash);
    static QByteArray sha256Hex(const QByteArray &data);

protected:
    QStringList configurationKeys() const override;
    QStringList accountKeys() const override;

private:
    OcrResult parseReply(const QJsonObject &reply) const;
};
