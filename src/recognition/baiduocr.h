#pragma once

#include "recognition/webocrprovider.h"

#include "utils/async/futurechain.h"

// Sends the image as a form. The service asks for a token, which the keys buy and which lasts for weeks.
class BaiduOcr : public WebOcrProvider
{
    Q_OBJECT

public:
    QStringList languages() const override;
    void reset() override;
    QFuture<OcrResult> ocr(const QImage &image, const QString &language) override;

protected:
    QStringList configurationKeys() const override;
    QStringList accountKeys() const override;

private:
    bool isAccessTokenValid() const;
    QFuture<OcrResult> requestAccessToken(); // with an error, or empty once there is a token
    OcrResult storeAccessToken(const QJsonObject &reply);
    QFuture<OcrResult> postWithAccessToken(const QString &path, const QByteArray &form);
    OcrResult parseReply(const QJsonObject &reply) const;

    QString m_accessToken;
    qint64 m_accessTokenExpiry = 0;                            // in seconds since 1970
    QList<FutureChain::Deferred<OcrResult>> m_waitingForToken; // one request serves them all
};
