#include "recognition/ocrproviderbase.h"
#include "recognition/ocrworker.h"
#include "recognition/tencentocr.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/httpserver.h"
#include "support/testsettings.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QTemporaryDir>
#include <QTest>
#include <QUrlQuery>

namespace {

enum Index { Baidu = 1, Tencent = 3, OcrSpace = 4 };

QByteArray json(QByteArray text) { return text.replace('\'', '"'); } // easier to read

const QByteArray goodToken = json("{'access_token': 'token & more', 'expires_in': 2592000}");

QImage picture(const QColor &color = Qt::red)
{
    QImage image(40, 30, QImage::Format_ARGB32);
    image.fill(color);
    return image;
}

QImage imageOf(const QByteArray &base64) { return QImage::fromData(QByteArray::fromBase64(base64)); }

OcrResult wait(const QFuture<OcrResult> &future)
{
    return QTest::qWaitFor([&] { return future.isFinished(); }) && future.resultCount() > 0
               ? future.result()
               : OcrResult(QStringLiteral("(no result)"));
}

void set(const QString &key, const QVariant &value) { Settings::instance()->setValue(key, value); }

} // namespace

// Each service is a server of this machine that answers as the test says.
class TestWebOcr : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_folder.path());
        set(keys::updateProxyType, 2); // QNetworkProxy::NoProxy
        set(keys::ocrPlaySound, false);
        for (const char *variable : {"CORVELLA_URL_BAIDU", "CORVELLA_URL_TENCENT", "CORVELLA_URL_OCRSPACE"})
            qputenv(variable, m_server.url(QString()).toString().toUtf8());
    }

    void init()
    {
        const QStringList secrets{keys::ocrBaiduApiKey, keys::ocrBaiduSecretKey, keys::ocrTencentSecretId,
                                  keys::ocrTencentSecretKey, keys::ocrOcrspaceApiKey};
        for (const QString &key : secrets)
            set(key, "secret of " + key.section('/', 1));
        OcrWorker::instance()->provider(Baidu)->reset();
        m_server.requests.clear();
    }

    void baiduBuysOneTokenForAll()
    {
        m_server.respond = [](const HttpRequest &request) {
            if (request.method == "GET")
                return HttpResponse{200, goodToken, {}, 50};
            return HttpResponse{
                200, json("{'words_result': ["
                          " {'words': 'Hello', 'location': {'left': 10, 'top': 10, 'width': 50, 'height': 20}},"
                          " {'words': 'world', 'location': {'left': 70, 'top': 12, 'width': 60, 'height': 20}},"
                          " {'words': 'again', 'location': {'left': 10, 'top': 40, 'width': 60, 'height': 20}}]}")};
        };
        OcrProviderBase *provider = OcrWorker::instance()->provider(Baidu);
        const QFuture<OcrResult> first = provider->ocr(picture(), "ENG");
        const QFuture<OcrResult> second = provider->ocr(picture(Qt::blue), "");
        QCOMPARE(wait(first).text, "Hello world\nagain");
        QCOMPARE(wait(second).text, "Hello world\nagain");
        QCOMPARE(wait(provider->ocr(picture(), "")).text, "Hello world\nagain");

        QCOMPARE(m_server.requests.size(), 4);
        const QUrlQuery token(QUrl(m_server.requests.first().target).query());
        QCOMPARE(token.queryItemValue("client_id", QUrl::FullyDecoded), "secret of baidu_api_key");
        QCOMPARE(token.queryItemValue("client_secret", QUrl::FullyDecoded), "secret of baidu_secret_key");
        const auto isInEnglish = [](const HttpRequest &request) {
            return request.body.endsWith("&detect_direction=true&language_type=ENG");
        };
        const auto english = std::find_if(m_server.requests.cbegin(), m_server.requests.cend(), isInEnglish);
        QVERIFY(english != m_server.requests.cend());
        const HttpRequest &post = *english;
        QVERIFY(post.target.startsWith("/rest/2.0/ocr/v1/accurate?"));
        QCOMPARE(QUrlQuery(QUrl(post.target).query()).queryItemValue("access_token", QUrl::FullyDecoded),
                 "token & more");
        const QByteArray image = post.body.mid(6, post.body.indexOf('&') - 6);
        QCOMPARE(imageOf(QByteArray::fromPercentEncoding(image)), picture());
    }

    void baiduBuysATokenForNewKeys()
    {
        m_server.respond = [](const HttpRequest &request) {
            return HttpResponse{200,
                                request.method == "GET" ? goodToken : json("{'words_result': [{'words': 'text'}]}")};
        };
        OcrProviderBase *provider = OcrWorker::instance()->provider(Baidu);
        QCOMPARE(wait(provider->ocr(picture(), "")).text, "text");
        set(keys::ocrBaiduApiKey, "another");
        QCOMPARE(wait(provider->ocr(picture(), "")).text, "text");
        QCOMPARE(m_server.requests.size(), 4);
        QVERIFY(m_server.requests.at(2).target.contains("client_id=another"));
    }

    void ocrspaceTakesAForm()
    {
        m_server.respond = [](const HttpRequest &) {
            return HttpResponse{200, json("{'IsErroredOnProcessing': false,"
                                          " 'ParsedResults': [{'ParsedText': 'ab'}, {'ParsedText': 'cd'}]}")};
        };
        QCOMPARE(wait(OcrWorker::instance()->provider(OcrSpace)->ocr(picture(), "ger")).text, "ab\ncd");
        const HttpRequest &request = m_server.requests.first();
        QCOMPARE(request.target, "/parse/image");
        QCOMPARE(request.headers.value("apikey"), "secret of ocrspace_api_key");
        QMap<QByteArray, QByteArray> fields;
        for (const QString &part : QString(request.body).split("form-data; name=\"").mid(1))
            fields.insert(part.section('"', 0, 0).toUtf8(), part.section("\r\n", 2, 2).toUtf8());
        QCOMPARE(fields.value("language"), "ger");
        QCOMPARE(fields.value("OCREngine"), "2");
        const QByteArray image = fields.value("base64Image");
        QVERIFY(image.startsWith("data:image/png;base64,"));
        QCOMPARE(imageOf(image.mid(image.indexOf(',') + 1)), picture());
    }

    void tencentTakesASignedRequest()
    {
        m_server.respond = [](const HttpRequest &) {
            return HttpResponse{
                200, json("{'Response': {'TextDetections': ["
                          " {'DetectedText': 'one', 'ItemPolygon': {'X': 10, 'Y': 20, 'Width': 30, 'Height': 10}},"
                          " {'DetectedText': 'two', 'ItemPolygon': {'X': 50, 'Y': 21, 'Width': 30, 'Height': 10}}]}}")};
        };
        const OcrResult result = wait(OcrWorker::instance()->provider(Tencent)->ocr(picture(), "mix"));
        QCOMPARE(result.text, "one two");
        QCOMPARE(result.lines.first().rect, QRect(QPoint(10, 20), QPoint(79, 30)));

        const HttpRequest &request = m_server.requests.first();
        const TencentOcr::Account account{"secret of tencent_secret_id", "secret of tencent_secret_key"};
        QCOMPARE(request.headers.value("content-type"), "application/json");
        QCOMPARE(request.headers.value("x-tc-action"), "GeneralBasicOCR");
        QCOMPARE(QString(request.headers.value("authorization")),
                 TencentOcr::authorization(account, request.headers.value("host"),
                                           request.headers.value("x-tc-timestamp").toLongLong(),
                                           TencentOcr::sha256Hex(request.body)));
        const QJsonObject body = QJsonDocument::fromJson(request.body).object();
        QCOMPARE(body.value("LanguageType").toString(), "mix");
        QCOMPARE(imageOf(body.value("ImageBase64").toString().toUtf8()), picture());
    }

    void tencentSignature() // computed by another program
    {
        QCOMPARE(TencentOcr::authorization({"ID", "KEY"}, "127.0.0.1:8080", 1700000000, TencentOcr::sha256Hex("{}")),
                 "TC3-HMAC-SHA256 Credential=ID/2023-11-14/ocr/tc3_request, SignedHeaders=content-type;host, "
                 "Signature=80af17da49c899fd72ed0aae296db13929b70e4da8371da1e52fbd6a2c196b0d");
    }

    void everyFailureSaysWhy_data()
    {
        QTest::addColumn<int>("provider");
        QTest::addColumn<int>("status");
        QTest::addColumn<QByteArray>("body");
        QTest::addColumn<QString>("reason");
        const QMap<QByteArray, int> providers{{"Baidu", Baidu}, {"Tencent", Tencent}, {"Ocrspace", OcrSpace}};
        for (auto it = providers.begin(); it != providers.end(); ++it) {
            QTest::newRow(it.key() + ", keys refused") << it.value() << 403 << QByteArray("{}") << "refused your keys";
            QTest::newRow(it.key() + ", broken") << it.value() << 500 << QByteArray() << "error 500";
            QTest::newRow(it.key() + ", no JSON") << it.value() << 200 << QByteArray("<html>") << "something unknown";
        }
        QTest::newRow("Baidu, message") << int(Baidu) << 200 << json("{'error_description': 'no quota'}") << "no quota";
        QTest::newRow("Tencent, message")
            << int(Tencent) << 200
            << json("{'Response': {'Error': {'Message': 'no quota for secret of tencent_secret_id'}}}")
            << "no quota for ...";
        QTest::newRow("Ocrspace, messages")
            << int(OcrSpace) << 200 << json("{'IsErroredOnProcessing': true, 'ErrorMessage': ['a', 'b']}") << "a; b";
    }
    void everyFailureSaysWhy()
    {
        QFETCH(int, provider);
        QFETCH(int, status);
        QFETCH(QByteArray, body);
        QFETCH(QString, reason);
        m_server.respond = [=](const HttpRequest &) { return HttpResponse{status, body}; };
        const OcrResult result = wait(OcrWorker::instance()->provider(provider)->ocr(picture(), ""));
        QVERIFY2(result.errorMessage.contains(reason), qPrintable(result.errorMessage));
        QVERIFY2(!result.errorMessage.contains("secret"), qPrintable(result.errorMessage));
        QVERIFY(result.text.isEmpty());
    }

    void keysStayWithTheService_data()
    {
        QTest::addColumn<int>("provider");
        QTest::newRow("Baidu") << int(Baidu);
        QTest::newRow("Tencent") << int(Tencent);
        QTest::newRow("Ocrspace") << int(OcrSpace);
    }
    void keysStayWithTheService()
    {
        QFETCH(int, provider);
        HttpServer other;
        m_server.respond = [&](const HttpRequest &) {
            return HttpResponse{307, {}, {{"Location", other.url("/elsewhere").toEncoded()}}};
        };
        const OcrResult result = wait(OcrWorker::instance()->provider(provider)->ocr(picture(), ""));
        QVERIFY(!result.errorMessage.isEmpty());
        QVERIFY(other.requests.isEmpty());
    }

    void brokenAnswersEnd_data()
    {
        QTest::addColumn<HttpResponse>("answer");
        QTest::addColumn<QString>("reason");
        QTest::newRow("too short") << HttpResponse{200, "{", {}, 0, false, "100", true} << "broke off";
        QTest::newRow("too long") << HttpResponse{200, QByteArray(8 << 20, ' '), {}, 0, false, "99999999"} << "in time";
    }
    void brokenAnswersEnd()
    {
        QFETCH(HttpResponse, answer);
        QFETCH(QString, reason);
        m_server.respond = [=](const HttpRequest &) { return answer; };
        const OcrResult result = wait(OcrWorker::instance()->provider(OcrSpace)->ocr(picture(), ""));
        QVERIFY2(result.errorMessage.contains(reason), qPrintable(result.errorMessage));
    }

    void saysWhatToEnterWhenThereIsNoKey()
    {
        set(keys::ocrOcrspaceApiKey, "");
        m_server.respond = [=](const HttpRequest &) { return HttpResponse{403}; };
        const OcrResult result = wait(OcrWorker::instance()->provider(OcrSpace)->ocr(picture(), ""));
        QVERIFY2(result.errorMessage.contains("Enter your keys"), qPrintable(result.errorMessage));
    }

    // The first answer comes last, and a service may never answer at all.
    void aNewerImageReplacesTheOlder_data()
    {
        QTest::addColumn<int>("provider");
        QTest::addColumn<bool>("hangs");
        QTest::newRow("Baidu, late") << int(Baidu) << false;
        QTest::newRow("Baidu, never") << int(Baidu) << true;
        QTest::newRow("Ocrspace, late") << int(OcrSpace) << false;
        QTest::newRow("Ocrspace, never") << int(OcrSpace) << true;
    }
    void aNewerImageReplacesTheOlder()
    {
        QFETCH(int, provider);
        QFETCH(bool, hangs);
        int posts = 0;
        m_server.respond = [&](const HttpRequest &request) {
            if (request.method == "GET")
                return HttpResponse{200, goodToken};
            const bool isFirst = ++posts == 1;
            HttpResponse response;
            response.body = json("{'IsErroredOnProcessing': false, 'ParsedResults': [{'ParsedText': 'TEXT'}],"
                                 " 'words_result': [{'words': 'TEXT'}]}")
                                .replace("TEXT", isFirst ? "old" : "new");
            response.delayMs = isFirst ? 100 : 300;
            response.hangs = isFirst && hangs;
            return response;
        };
        const QFuture<OcrResult> older = OcrWorker::instance()->recognizeWith(picture(Qt::green), provider);
        QTRY_COMPARE(posts, 1);
        const QFuture<OcrResult> newer = OcrWorker::instance()->recognizeWith(picture(Qt::yellow), provider);
        QCOMPARE(wait(newer).text, "new");
        QVERIFY(older.isCanceled());
    }

private:
    QTemporaryDir m_folder;
    HttpServer m_server;
};

QTEST_MAIN(TestWebOcr)
#include "tst_webocr.moc"
