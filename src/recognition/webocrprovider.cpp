#include "recognition/webocrprovider.h"

#include "settings/settings.h"
#include "utils/async/futurechain.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkReply>

size_t WebOcrProvider::configurationHash() const
{
    QString values;
    for (const QString &key : configurationKeys())
        values += Settings::instance()->value(key).toString();
    return qHash(values, 0);
}

NetworkClient::RequestOptions WebOcrProvider::requestOptions()
{
    return {.redirectPolicy = QNetworkRequest::SameOriginRedirectPolicy};
}

QFuture<OcrResult> WebOcrProvider::answerTo(QNetworkReply *reply, const Reader &read) const
{
    constexpr int longestTime = 120000;
    NetworkClient::limitText(reply, longestTime);
    auto answer = FutureChain::deferred<OcrResult>();
    connect(reply, &QNetworkReply::finished, this, [this, reply, read, answer]() mutable {
        if (reply->error() == QNetworkReply::NoError)
            answer.complete(read(QJsonDocument::fromJson(reply->readAll()).object()));
        else
            answer.complete(failure(errorOf(reply)));
    });
    auto *watcher = new QFutureWatcher<OcrResult>(reply);
    connect(watcher, &QFutureWatcherBase::canceled, reply, &QNetworkReply::abort);
    watcher->setFuture(answer.future());
    return answer.future();
}

OcrResult WebOcrProvider::failure(const QString &message) const
{
    QString text = message.isEmpty() ? tr("The web service answered something unknown.") : message;
    for (const QString &key : accountKeys()) {
        const QString secret = Settings::instance()->value(key).toString();
        if (secret.isEmpty())
            return OcrResult(tr("Enter your keys for the web service in the preferences, or install the package "
                                "tesseract-ocr and choose it there."));
        text.replace(secret, QStringLiteral("...")); // a service may repeat what it was sent
    }
    return OcrResult(text);
}

// Without the address of the request: it holds keys.
QString WebOcrProvider::errorOf(QNetworkReply *reply) const
{
    const QString host = reply->url().host();
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    if (NetworkClient::isTimeUp(*reply))
        return tr("%1 didn't answer in time.").arg(host);
    if (status == 401 || status == 403)
        return tr("%1 refused your keys. Check them in the preferences.").arg(host);
    if (status >= 200 && status < 300)
        return tr("The answer of %1 broke off.").arg(host);
    if (status != 0)
        return tr("%1 answered with the error %2.").arg(host).arg(status);
    return tr("%1 can't be reached: %2").arg(host, reply->errorString());
}
