#include "recognition/baiduocr.h"

#include "recognition/wordreader.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/pools.h"
#include "utils/images/imageencoding.h"
#include "utils/system/networkclient.h"
#include "utils/system/serviceaddresses.h"

#include <QDateTime>
#include <QJsonObject>
#include <QNetworkReply>

using FutureChain::observe;

namespace {

constexpr int renewalTime = 86400; // seconds before a token ends

QString api() { return Settings::instance()->value(keys::ocrBaiduApi).toString(); }

QUrl address(const QString &path)
{
    QUrl url = serviceAddress(Service::Baidu);
    url.setPath(path);
    return url;
}

QString recognitionPath()
{
    static const QStringList names{"accurate", "general", "general_basic"};
    const QString name = api();
    return QStringLiteral("/rest/2.0/ocr/v1/") + (names.contains(name) ? name : QStringLiteral("accurate_basic"));
}

QByteArray makeForm(const QImage &image, const QString &language)
{
    const QByteArray languageField = language.isEmpty() ? QByteArrayLiteral("&detect_language=true")
                                                        : "&language_type=" + QUrl::toPercentEncoding(language);
    return "image=" + encodeImageData(image, DataEncoding::PercentEncodedBase64) + "&detect_direction=true" +
           languageField;
}

} // namespace

QStringList BaiduOcr::languages() const
{
    static const QStringList many{"auto_detect", "CHN_ENG", "ENG", "JAP", "KOR", "FRE", "SPA", "POR", "GER",
                                  "ITA",         "RUS",     "DAN", "DUT", "MAL", "SWE", "IND", "POL", "ROM",
                                  "TUR",         "GRE",     "HUN", "THA", "VIE", "ARA", "HIN"};
    static const QStringList few{"", "CHN_ENG", "ENG", "JAP", "KOR", "FRE", "SPA", "POR", "GER", "ITA", "RUS"};
    const QString name = api();
    return name == QLatin1String("accurate") || name == QLatin1String("accurate_basic") ? many : few;
}

QStringList BaiduOcr::configurationKeys() const
{
    return {keys::ocrBaiduApi, keys::ocrBaiduLang, keys::ocrBaiduApiKey, keys::ocrBaiduSecretKey};
}

QStringList BaiduOcr::accountKeys() const { return {keys::ocrBaiduApiKey, keys::ocrBaiduSecretKey}; }

void BaiduOcr::reset()
{
    m_accessToken.clear();
    m_accessTokenExpiry = 0;
}

QFuture<OcrResult> BaiduOcr::ocr(const QImage &image, const QString &language)
{
    const auto send = [this, path = recognitionPath()](const QByteArray &form) {
        return postWithAccessToken(path, form);
    };
    return observe(runInBackground(WaitsFor::Nothing, makeForm, image, language)).context(this, send).future();
}

bool BaiduOcr::isAccessTokenValid() const
{
    return !m_accessToken.isEmpty() && QDateTime::currentSecsSinceEpoch() < m_accessTokenExpiry - renewalTime;
}

QFuture<OcrResult> BaiduOcr::requestAccessToken()
{
    if (isAccessTokenValid())
        return makeFinishedFuture(OcrResult());
    const auto waiting = FutureChain::deferred<OcrResult>();
    m_waitingForToken.append(waiting);
    if (m_waitingForToken.size() > 1)
        return waiting.future();

    const Settings *settings = Settings::instance();
    NetworkClient::RequestOptions options = WebOcrProvider::requestOptions();
    options.queryItems = {{"grant_type", "client_credentials"},
                          {"client_id", settings->value(keys::ocrBaiduApiKey).toString()},
                          {"client_secret", settings->value(keys::ocrBaiduSecretKey).toString()}};
    QNetworkReply *reply = NetworkClient::instance()->get(address(QStringLiteral("/oauth/2.0/token")), options);
    const auto answerAll = [this](const OcrResult &outcome) {
        for (auto &call : std::exchange(m_waitingForToken, {}))
            call.complete(outcome);
    };
    observe(answerTo(reply, [this](const QJsonObject &answer) {
        return storeAccessToken(answer);
    })).context(this, answerAll);
    return waiting.future();
}

OcrResult BaiduOcr::storeAccessToken(const QJsonObject &reply)
{
    m_accessToken = reply.value(QLatin1String("access_token")).toString();
    m_accessTokenExpiry = QDateTime::currentSecsSinceEpoch() + reply.value(QLatin1String("expires_in")).toInt();
    return isAccessTokenValid() ? OcrResult() : failure(reply.value(QLatin1String("error_description")).toString());
}

QFuture<OcrResult> BaiduOcr::postWithAccessToken(const QString &path, const QByteArray &form)
{
    const auto post = [=, this](const OcrResult &tokenOutcome) {
        if (!tokenOutcome.errorMessage.isEmpty())
            return makeFinishedFuture(tokenOutcome);
        NetworkClient::RequestOptions options = WebOcrProvider::requestOptions();
        options.queryItems.insert(QStringLiteral("access_token"), m_accessToken);
        QNetworkReply *reply = NetworkClient::instance()->post(address(path), form, options);
        return answerTo(reply, [this](const QJsonObject &answer) { return parseReply(answer); });
    };
    return observe(requestAccessToken()).context(this, post).future();
}

OcrResult BaiduOcr::parseReply(const QJsonObject &reply) const
{
    const QJsonValue error = reply.value(QLatin1String("error_msg"));
    if (!error.isUndefined())
        return failure(error.toString());
    static const WordReader reader{"words", "location", {"left", "top", "width", "height"}};
    return OcrResult(reader.wordsIn(reply.value(QLatin1String("words_result"))));
}
