#pragma once

#include "recognition/ocrproviderbase.h"
#include "utils/system/networkclient.h"

#include <QObject>

#include <functional>

class QJsonObject;
class QNetworkReply;

// What the web services have in common: how a reply becomes a result.
class WebOcrProvider : public QObject, public OcrProviderBase
{
    Q_OBJECT

public:
    size_t configurationHash() const override;

    // The keys go to the service only, not to a host that it redirects to.
    static NetworkClient::RequestOptions requestOptions();

protected:
    using Reader = std::function<OcrResult(const QJsonObject &)>;

    virtual QStringList configurationKeys() const = 0; // of the settings that change what is read
    virtual QStringList accountKeys() const = 0;       // of the settings without which the service refuses

    // Cancelling the future gives the request up.
    QFuture<OcrResult> answerTo(QNetworkReply *reply, const Reader &read) const;
    OcrResult failure(const QString &message) const; // never with an empty message

private:
    QString errorOf(QNetworkReply *reply) const;
};
