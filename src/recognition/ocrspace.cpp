#include "recognition/ocrspace.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imageencoding.h"
#include "utils/system/networkclient.h"
#include "utils/system/serviceaddresses.h"

#include <QHttpMultiPart>
#include <QJsonArray>
#include <QJsonObject>
#include <QNetworkReply>

namespace {

QString engine() { return Settings::instance()->value(keys::ocrOcrspaceEngine).toString(); }

QHttpPart makeFormDataPart(const QString &name, const QByteArray &value)
{
    QHttpPart part;
    part.setHeader(QNetworkRequest::ContentDispositionHeader, QStringLiteral("form-data; name=\"%1\"").arg(name));
    part.setBody(value);
    return part;
}

QNetworkReply *postOcrForm(const QByteArray &picture, const QMap<QString, QString> &fields)
{
    auto *form = new QHttpMultiPart(QHttpMultiPart::FormDataType);
    form->append(makeFormDataPart(QStringLiteral("base64Image"), picture));
    for (auto it = fields.begin(); it != fields.end(); ++it)
        form->append(makeFormDataPart(it.key(), it.value().toUtf8()));

    QUrl url = serviceAddress(Service::Ocrspace);
    url.setPath(QStringLiteral("/parse/image"));
    NetworkClient::RequestOptions options = WebOcrProvider::requestOptions();
    options.rawHeaders.insert(QStringLiteral("apikey"),
                              Settings::instance()->value(keys::ocrOcrspaceApiKey).toString());
    QNetworkReply *reply = NetworkClient::instance()->postMultiPart(url, form, options);
    form->setParent(reply);
    return reply;
}

// The service sends a text or a list of texts.
QString errorText(const QJsonValue &message)
{
    if (!message.isArray())
        return message.toString();
    QStringList texts;
    for (const QJsonValue &text : message.toArray())
        texts.append(text.toString());
    return texts.join(QStringLiteral("; "));
}

} // namespace

QStringList Ocrspace::languages() const
{
    static const QStringList codes{"eng", "chs", "cht", "hrv", "fre", "ger", "gre", "cze", "ita",
                                   "spa", "rus", "jpn", "kor", "dan", "dut", "pol", "swe", "fin",
                                   "por", "slv", "hun", "tha", "vnm", "ara", "ukr", "bul", "tur"};
    const bool canDetect = engine() == QLatin1String("2");
    return canDetect ? QStringList("auto") + codes : codes;
}

QStringList Ocrspace::configurationKeys() const
{
    return {keys::ocrOcrspaceEngine, keys::ocrOcrspaceLang, keys::ocrOcrspaceApiKey};
}

QStringList Ocrspace::accountKeys() const { return {keys::ocrOcrspaceApiKey}; }

QFuture<OcrResult> Ocrspace::ocr(const QImage &image, const QString &language)
{
    QMap<QString, QString> fields{{"scale", "true"}, {"OCREngine", engine()}};
    if (!language.isEmpty())
        fields.insert(QStringLiteral("language"), language);

    const auto encode = [image] { return "data:image/png;base64," + encodeImageData(image, DataEncoding::Base64); };
    const auto send = [this, fields](const QByteArray &picture) {
        return answerTo(postOcrForm(picture, fields),
                        [this](const QJsonObject &reply) { return parseOcrspaceReply(reply); });
    };
    return FutureChain::observe(runInBackground(WaitsFor::Nothing, encode)).context(this, send).future();
}

OcrResult Ocrspace::parseOcrspaceReply(const QJsonObject &reply) const
{
    const QJsonValue hasFailed = reply.value(QLatin1String("IsErroredOnProcessing"));
    const QJsonValue results = reply.value(QLatin1String("ParsedResults"));
    if (hasFailed.toBool())
        return failure(errorText(reply.value(QLatin1String("ErrorMessage"))));
    if (!hasFailed.isBool() || !results.isArray())
        return failure({});

    QList<OcrWord> words;
    for (const QJsonValue &result : results.toArray())
        words.append({result.toObject().value(QLatin1String("ParsedText")).toString(), QRect()});
    return OcrResult(words);
}
