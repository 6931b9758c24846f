#include "settings/keys.h"
#include "settings/settings.h"
#include "support/httpserver.h"
#include "utils/system/networkclient.h"

#include <QHttpMultiPart>
#include <QNetworkReply>
#include <QPointer>
#include <QSignalSpy>
#include <QTcpSocket>
#include <QTest>
#include <QTimer>

// A SOCKS 5 proxy that passes everything on to one server.
class SocksProxy : public QTcpServer
{
    Q_OBJECT

public:
    explicit SocksProxy(quint16 targetPort) : m_targetPort(targetPort)
    {
        listen(QHostAddress::LocalHost);
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket *client = nextPendingConnection();
            connect(client, &QTcpSocket::readyRead, this, [this, client] { read(client); });
        });
    }

    bool wantsLogin = false;
    QByteArray login; // "user/password"
    int tunnels = 0;

private:
    enum State { Greeting, Login, Request, Tunnel };

    void read(QTcpSocket *client)
    {
        const QByteArray data = client->readAll();
        switch (m_states[client]) {
        case Greeting: {
            const char method = wantsLogin ? 2 : 0;
            const bool isOffered = data.mid(2, data[1]).contains(method);
            client->write(QByteArray{"\x05", 1} + (isOffered ? method : '\xFF'));
            m_states[client] = wantsLogin ? Login : Request;
            break;
        }
        case Login:
            login = data.mid(2, data[1]) + '/' + data.mid(3 + data[1]);
            client->write(QByteArray("\x01\x00", 2));
            m_states[client] = Request;
            break;
        case Request: {
            auto *server = new QTcpSocket(client);
            server->connectToHost(QHostAddress::LocalHost, m_targetPort);
            connect(server, &QTcpSocket::readyRead, client, [=] { client->write(server->readAll()); });
            m_servers[client] = server;
            m_states[client] = Tunnel;
            ++tunnels;
            client->write(QByteArray("\x05\x00\x00\x01\x7f\x00\x00\x01\x00\x50", 10));
            break;
        }
        case Tunnel:
            m_servers[client]->write(data);
            break;
        }
    }

    quint16 m_targetPort;
    QHash<QTcpSocket *, State> m_states;
    QHash<QTcpSocket *, QTcpSocket *> m_servers;
};

class TestNetworkClient : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void queryAndHeaders();
    void bodies();
    void repliesDeleteThemselves();
    void stalledTransferEnds();
    void socksProxy_data();
    void socksProxy();
    void httpProxy();
    void systemProxy();
    void productHeaders_data();
    void productHeaders();

private:
    void useProxy(QNetworkProxy::ProxyType type, quint16 port, const QString &user = {}, const QString &password = {});
};

// The error and body of a reply, once it has finished.
static std::pair<int, QByteArray> resultOf(QNetworkReply *reply)
{
    std::pair<int, QByteArray> result(-1, {});
    QEventLoop loop;
    QObject::connect(reply, &QNetworkReply::finished, &loop, [&] {
        result = {reply->error(), reply->isOpen() ? reply->readAll() : QByteArray()};
        loop.quit();
    });
    QTimer::singleShot(10000, &loop, &QEventLoop::quit);
    loop.exec();
    return result;
}

void TestNetworkClient::initTestCase()
{
    QCoreApplication::setApplicationVersion("1.2.3");
    qunsetenv("http_proxy");
    for (const SettingKey &key : {keys::updateProxyServer, keys::updateServerUsername, keys::updateServerPassword})
        Settings::instance()->addDefault(key, "");
    for (const SettingKey &key : {keys::updateProxyType, keys::updateProxyPort})
        Settings::instance()->addDefault(key, 0);
    Settings::instance()->addDefault(keys::updateProxyAuth, false);
}

void TestNetworkClient::init() { useProxy(QNetworkProxy::NoProxy, 0); }

void TestNetworkClient::useProxy(QNetworkProxy::ProxyType type, quint16 port, const QString &user,
                                 const QString &password)
{
    Settings *settings = Settings::instance();
    settings->setValue(keys::updateProxyType, int(type));
    settings->setValue(keys::updateProxyServer, "127.0.0.1");
    settings->setValue(keys::updateProxyPort, port);
    settings->setValue(keys::updateProxyAuth, !user.isEmpty());
    settings->setValue(keys::updateServerUsername, user);
    settings->setValue(keys::updateServerPassword, password);
}

void TestNetworkClient::queryAndHeaders()
{
    HttpServer server;
    server.respond = [](const HttpRequest &) { return HttpResponse{.body = "fine"}; };
    const NetworkClient::RequestOptions options{.queryItems = {{"text", "a+b & c=%41 é"}, {"z", "1"}},
                                                .rawHeaders = {{"X-Test", "yes"}, {"User-Agent", "tester"}}};
    const auto [error, body] = resultOf(NetworkClient::instance()->get(server.url("/path?old=%2B"), options));
    QCOMPARE(error, int(QNetworkReply::NoError));
    QCOMPARE(body, "fine");
    const HttpRequest request = server.requests.value(0);
    QCOMPARE(request.target, "/path?old=%2B&text=a%2Bb%20%26%20c%3D%2541%20%C3%A9&z=1");
    QCOMPARE(request.headers.value("x-test"), "yes");
    QCOMPARE(request.headers.value("user-agent"), "tester");
}

void TestNetworkClient::bodies()
{
    HttpServer server;
    NetworkClient *client = NetworkClient::instance();
    resultOf(client->post(server.url(), "a=1", {}));
    resultOf(client->post(server.url(), "{}", {.primaryContentType = 0}));
    auto *form = new QHttpMultiPart(QHttpMultiPart::FormDataType);
    QHttpPart part;
    part.setHeader(QNetworkRequest::ContentDispositionHeader, "form-data; name=\"x\"");
    part.setBody("value");
    form->append(part);
    QNetworkReply *reply = client->postMultiPart(server.url(), form, {});
    form->setParent(reply);
    resultOf(reply);
    resultOf(client->head(server.url(), {}));

    QCOMPARE(server.requests.size(), 4);
    QCOMPARE(server.requests[0].headers.value("content-type"), "application/x-www-form-urlencoded");
    QCOMPARE(server.requests[0].body, "a=1");
    QCOMPARE(server.requests[1].headers.value("content-type"), "application/json");
    QVERIFY(server.requests[2].headers.value("content-type").startsWith("multipart/form-data"));
    QVERIFY(server.requests[2].body.contains("value"));
    QCOMPARE(server.requests[3].method, "HEAD");
}

void TestNetworkClient::repliesDeleteThemselves()
{
    HttpServer server;
    const QPointer<QNetworkReply> reply = NetworkClient::instance()->get(server.url(), {});
    resultOf(reply);
    QTRY_VERIFY(!reply);
}

void TestNetworkClient::stalledTransferEnds()
{
    HttpServer server;
    server.respond = [](const HttpRequest &) { return HttpResponse{.hangs = true}; };
    const auto result = resultOf(NetworkClient::instance()->get(server.url(), {.transferTimeoutMs = 200}));
    QVERIFY(result.first == QNetworkReply::OperationCanceledError || result.first == QNetworkReply::TimeoutError);
}

void TestNetworkClient::socksProxy_data()
{
    QTest::addColumn<QString>("user");
    QTest::addColumn<bool>("wantsLogin");
    QTest::newRow("without login") << "" << false;
    QTest::newRow("with login") << "someone" << true;
}

void TestNetworkClient::socksProxy()
{
    QFETCH(QString, user);
    QFETCH(bool, wantsLogin);
    HttpServer server;
    SocksProxy proxy(server.serverPort());
    proxy.wantsLogin = wantsLogin;
    useProxy(QNetworkProxy::Socks5Proxy, proxy.serverPort(), user, "secret");
    const auto result = resultOf(NetworkClient::instance()->get(QUrl("http://somewhere.invalid/x"), {}));
    QCOMPARE(result.first, int(QNetworkReply::NoError));
    QCOMPARE(proxy.tunnels, 1);
    QCOMPARE(proxy.login, wantsLogin ? "someone/secret" : "");
    QCOMPARE(server.requests.value(0).target, "/x");
}

void TestNetworkClient::httpProxy()
{
    HttpServer proxy;
    proxy.respond = [](const HttpRequest &request) {
        if (request.headers.value("proxy-authorization") == "Basic " + QByteArray("someone:secret").toBase64())
            return HttpResponse{.body = "by proxy"};
        return HttpResponse{.status = 407, .headers = {{"Proxy-Authenticate", "Basic realm=\"test\""}}};
    };
    useProxy(QNetworkProxy::HttpProxy, proxy.serverPort(), "someone", "secret");
    const auto result = resultOf(NetworkClient::instance()->get(QUrl("http://somewhere.invalid/x"), {}));
    QCOMPARE(result.second, "by proxy");
    QCOMPARE(proxy.requests.last().target, "http://somewhere.invalid/x");

    useProxy(QNetworkProxy::HttpProxy, proxy.serverPort());
    const auto refused = resultOf(NetworkClient::instance()->get(QUrl("http://elsewhere.invalid/x"), {}));
    QCOMPARE(refused.first, int(QNetworkReply::ProxyAuthenticationRequiredError));
}

void TestNetworkClient::systemProxy()
{
    HttpServer proxy;
    HttpServer server;
    qputenv("http_proxy", proxy.url().toEncoded());
    useProxy(QNetworkProxy::DefaultProxy, 0);
    resultOf(NetworkClient::instance()->get(server.url("/x"), {}));
    QCOMPARE(proxy.requests.size(), 1);

    useProxy(QNetworkProxy::NoProxy, 0);
    resultOf(NetworkClient::instance()->get(server.url("/x"), {}));
    QCOMPARE(proxy.requests.size(), 1);
    QCOMPARE(server.requests.size(), 1);
    qunsetenv("http_proxy");
}

void TestNetworkClient::productHeaders_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<bool>("expected");
    QTest::newRow("own server") << "http://Updates1.CORVELLA.invalid/" << true;
    QTest::newRow("own domain") << "http://corvella.invalid/" << true;
    QTest::newRow("same ending") << "http://notcorvella.invalid/" << false;
    QTest::newRow("in the middle") << "http://corvella.invalid.example/" << false;
}

void TestNetworkClient::productHeaders()
{
    QFETCH(QString, address);
    HttpServer proxy;
    useProxy(QNetworkProxy::HttpProxy, proxy.serverPort());
    resultOf(NetworkClient::instance()->get(QUrl(address), {}));
    QTEST(proxy.requests.value(0).headers.value("x-corvella-version") == "1.2.3", "expected");
}

QTEST_GUILESS_MAIN(TestNetworkClient)
#include "tst_networkclient.moc"
