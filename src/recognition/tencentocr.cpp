#include "recognition/tencentocr.h"

#include "recognition/wordreader.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imageencoding.h"
#include "utils/system/networkclient.h"
#include "utils/system/serviceaddresses.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QJsonDocument>
#include <QJsonObject>
#include <QMessageAuthenticationCode>
#include <QNetworkReply>
#include <QTimeZone>

namespace {

struct SignedBody
{
    QByteArray data;
    QByteArray hash;
};

bool isAccurate()
{
    return Settings::instance()->value(keys::ocrTencentApi).toString() == QLatin1String("general_accurate");
}

SignedBody makeBody(const QImage &image, const QString &language)
{
    QJsonObject object{{"ImageBase64", QString::fromLatin1(encodeImageData(image, DataEncoding::Base64))}};
    if (!language.isEmpty())
        object.insert(QStringLiteral("LanguageType"), language);
    const QByteArray data = QJsonDocument(object).toJson();
    return {data, TencentOcr::sha256Hex(data)};
}

QByteArray sign(const QByteArray &key, const QByteArray &message)
{
    return QMessageAuthenticationCode::hash(message, key, QCryptographicHash::Sha256);
}

QNetworkReply *postSigned(const SignedBody &body, const QString &action)
{
    const Settings *settings = Settings::instance();
    const TencentOcr::Account account{settings->value(keys::ocrTencentSecretId).toString(),
                                      settings->value(keys::ocrTencentSecretKey).toString()};
    const QUrl url = serviceAddress(Service::Tencent);
    const qint64 time = QDateTime::currentSecsSinceEpoch();
    NetworkClient::RequestOptions options = WebOcrProvider::requestOptions();
    options.primaryContentType = 0; // JSON, which the signature names
    options.rawHeaders = {
        {"Authorization", TencentOcr::authorization(account, url.authority(), time, body.hash)},
        {"X-TC-Action", action},
        {"X-TC-Timestamp", QString::number(time)},
        {"X-TC-Version", "2018-11-19"},
    };
    return NetworkClient::instance()->post(url, body.data, options);
}

} // namespace

QStringList TencentOcr::languages() const
{
    static const QStringList codes{"auto", "zh",  "zh_rare", "mix", "jap", "kor", "fre", "spa",
                                   "por",  "ger", "ita",     "rus", "may", "vie", "hol", "swe",
                                   "fin",  "dan", "nor",     "hun", "tha", "hi",  "ara"};
    return isAccurate() ? QStringList(QString()) : codes;
}

QStringList TencentOcr::configurationKeys() const
{
    return {keys::ocrTencentApi, keys::ocrTencentLang, keys::ocrTencentSecretId, keys::ocrTencentSecretKey};
}

QStringList TencentOcr::accountKeys() const { return {keys::ocrTencentSecretId, keys::ocrTencentSecretKey}; }

QFuture<OcrResult> TencentOcr::ocr(const QImage &image, const QString &language)
{
    const QString action = isAccurate() ? QStringLiteral("GeneralAccurateOCR") : QStringLiteral("GeneralBasicOCR");
    const auto send = [this, action](const SignedBody &body) {
        return answerTo(postSigned(body, action), [this](const QJsonObject &reply) { return parseReply(reply); });
    };
    return FutureChain::observe(runInBackground(WaitsFor::Nothing, makeBody, image, language))
        .context(this, send)
        .future();
}

QByteArray TencentOcr::sha256Hex(const QByteArray &data)
{
    return QCryptographicHash::hash(data, QCryptographicHash::Sha256).toHex();
}

QString TencentOcr::authorization(const Account &account, const QString &host, qint64 time, const QByteArray &bodyHash)
{
    const QByteArray algorithm = "TC3-HMAC-SHA256";
    const QByteArray service = "ocr";
    const QByteArray terminator = "tc3_request";
    const QByteArray headerNames = "content-type;host";
    const QByteArray headers = "content-type:application/json\nhost:" + host.toUtf8() + '\n';
    const QByteArray date =
        QDateTime::fromSecsSinceEpoch(time, QTimeZone::utc()).toString(QStringLiteral("yyyy-MM-dd")).toUtf8();

    const QByteArray scope = date + '/' + service + '/' + terminator;
    const QByteArray request = QByteArrayList{"POST", "/", "", headers, headerNames, bodyHash}.join('\n');
    const QByteArray text = QByteArrayList{algorithm, QByteArray::number(time), scope, sha256Hex(request)}.join('\n');
    const QByteArray key = sign(sign(sign("TC3" + account.secretKey.toUtf8(), date), service), terminator);
    return QStringLiteral("%1 Credential=%2/%3, SignedHeaders=%4, Signature=%5")
        .arg(algorithm, account.secretId, scope, headerNames, sign(key, text).toHex());
}

OcrResult TencentOcr::parseReply(const QJsonObject &reply) const
{
    const QJsonValue response = reply.value(QLatin1String("Response"));
    if (response.isUndefined())
        return failure({});
    const QJsonObject content = response.toObject();
    if (content.contains(QLatin1String("Error"))) {
        const QJsonObject error = content.value(QLatin1String("Error")).toObject();
        return failure(QString::fromUtf8(QJsonDocument(error).toJson(QJsonDocument::Compact)));
    }
    static const WordReader reader{"DetectedText", "ItemPolygon", {"X", "Y", "Width", "Height"}};
    return OcrResult(reader.wordsIn(content.value(QLatin1String("TextDetections"))));
}
