/*
 * Builds and sends HTTP requests through one shared access manager. Each sending method first
 * calls buildRequest, which does more than build: it also sets the proxy of the shared manager for
 * the address, then adds query items, headers, the redirect policy and the timeout. Callers get
 * the running reply, may put limits on it with limitText, and can ask isTimeUp afterwards why it
 * failed.
 */
#include "utils/system/networkclient.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/system/serviceaddresses.h"
#include "utils/text/webtext.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>
#include <QTimer>
#include <QUrlQuery>

namespace {

constexpr char formContentType[] = "application/x-www-form-urlencoded";
constexpr char jsonContentType[] = "application/json";
constexpr char productHeader[] = "X-Corvella-Version";

// Ends with the application, like everything that needs its event loop.
QNetworkAccessManager *sharedManager()
{
    // The application deletes the manager as its child; the QPointer then turns null instead of
    // dangling.
    static QPointer<QNetworkAccessManager> manager;
    if (!manager) {
        manager = new QNetworkAccessManager(QCoreApplication::instance());
        manager->setAutoDeleteReplies(true);
    }
    return manager;
}

// Without this an & within a value would start a new query item: a&b becomes a%26b. The result is
// pure ASCII, so Latin-1 loses nothing.
QString encoded(const QString &text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

} // namespace

NetworkClient *NetworkClient::instance()
{
    static NetworkClient client;
    return &client;
}

QNetworkReply *NetworkClient::get(const QUrl &url, const RequestOptions &options)
{
    return sharedManager()->get(buildRequest(url, false, options));
}

QNetworkReply *NetworkClient::head(const QUrl &url, const RequestOptions &options)
{
    return sharedManager()->head(buildRequest(url, false, options));
}

QNetworkReply *NetworkClient::post(const QUrl &url, const QByteArray &body, const RequestOptions &options)
{
    return sharedManager()->post(buildRequest(url, true, options), body);
}

QNetworkReply *NetworkClient::postMultiPart(const QUrl &url, QHttpMultiPart *body, const RequestOptions &options)
{
    // Passed as a request without a body, because Qt writes the multipart content type itself,
    // with the boundary that the parts use.
    return sharedManager()->post(buildRequest(url, false, options), body);
}

QNetworkReply *NetworkClient::put(const QUrl &url, const QByteArray &body, const RequestOptions &options)
{
    return sharedManager()->put(buildRequest(url, true, options), body);
}

QNetworkRequest NetworkClient::buildRequest(const QUrl &url, bool hasBody, const RequestOptions &options)
{
    // Read anew for each request, so changed settings apply from the next one on.
    sharedManager()->setProxy(proxyFromSettings(url));
    QNetworkRequest request(addQueryItems(url, options.queryItems));
    addProductHeaders(request);
    if (hasBody)
        request.setHeader(QNetworkRequest::ContentTypeHeader,
                          options.primaryContentType ? formContentType : jsonContentType);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, int(options.redirectPolicy));
    request.setTransferTimeout(options.transferTimeoutMs);
    // These come last, so a caller's header replaces one of the same name that was set above.
    for (auto it = options.rawHeaders.begin(); it != options.rawHeaders.end(); ++it)
        request.setRawHeader(it.key().toUtf8(), it.value().toUtf8());
    return request;
}

QNetworkProxy NetworkClient::proxyFromSettings(const QUrl &url)
{
    const Settings *settings = Settings::instance();
    const int type = settings->value(keys::updateProxyType).toInt();
    if (type == QNetworkProxy::NoProxy)
        return QNetworkProxy(QNetworkProxy::NoProxy);
    // Any type other than none, SOCKS5 and HTTP means the proxy of the system.
    if (type != QNetworkProxy::Socks5Proxy && type != QNetworkProxy::HttpProxy)
        return systemProxyFor(url);

    QNetworkProxy proxy(QNetworkProxy::ProxyType(type), settings->value(keys::updateProxyServer).toString(),
                        quint16(settings->value(keys::updateProxyPort).toInt()));
    // Any user name, even a made-up one, makes proxies without a login refuse.
    if (settings->value(keys::updateProxyAuth).toBool()) {
        proxy.setUser(settings->value(keys::updateServerUsername).toString());
        proxy.setPassword(settings->value(keys::updateServerPassword).toString());
    }
    return proxy;
}

QNetworkProxy NetworkClient::systemProxyFor(const QUrl &url)
{
    const QNetworkProxyQuery query(url, QNetworkProxyQuery::UrlRequest);
    // The list is in order of preference, and only the first entry is used.
    return QNetworkProxyFactory::systemProxyForQuery(query).value(0);
}

QUrl NetworkClient::addQueryItems(QUrl url, const QMap<QString, QString> &items)
{
    if (items.isEmpty())
        return url;
    // Starts from the query that the address already has, so its items stay.
    QUrlQuery query(url);
    for (auto it = items.begin(); it != items.end(); ++it)
        query.addQueryItem(encoded(it.key()), encoded(it.value()));
    url.setQuery(query);
    return url;
}

void NetworkClient::limitText(QNetworkReply *reply, int longestTimeMs)
{
    constexpr qint64 maxSize = 4 << 20;
    // Counts the bytes that nobody has read yet, so the limit of 4 MiB holds for the whole answer
    // only if the caller reads it at the end.
    QObject::connect(reply, &QNetworkReply::readyRead, reply, [reply] {
        if (reply->bytesAvailable() > maxSize)
            reply->abort();
    });
    // The transfer timeout starts again whenever data arrives, so a server that sends slowly needs
    // this limit on the total time. With the reply as context, the timer does nothing once the
    // reply is gone.
    QTimer::singleShot(longestTimeMs, reply, &QNetworkReply::abort);
}

bool NetworkClient::isTimeUp(const QNetworkReply &reply)
{
    // Both limits of limitText end in abort(), so a text that was too long counts here too.
    return reply.error() == QNetworkReply::OperationCanceledError ||
           reply.error() == QNetworkReply::TimeoutError; // what newer versions of the framework call a transfer's end
}

void NetworkClient::addProductHeaders(QNetworkRequest &request)
{
    const QString host = request.url().host(QUrl::FullyDecoded).toLower();
    // Requests to other hosts keep Qt's own user agent and get no version header.
    if (!isHostBelow(host, feedHostSuffixes.first()))
        return;
    request.setHeader(QNetworkRequest::UserAgentHeader, buildUserAgent());
    request.setRawHeader(productHeader, QCoreApplication::applicationVersion().toLocal8Bit());
}
