#pragma once

#include <QByteArray>
#include <QMap>
#include <QNetworkProxy>
#include <QNetworkRequest>
#include <QString>
#include <QUrl>

class QHttpMultiPart;
class QNetworkAccessManager;
class QNetworkReply;

// Sends every HTTP request of the program, with the proxy of the settings. A reply
// deletes itself after its finished signal: use it in that handler, and keep
// pointers to it only as QPointer. GUI thread only.
class NetworkClient
{
public:
    struct RequestOptions
    {
        quint8 redirectPolicy = QNetworkRequest::NoLessSafeRedirectPolicy;
        quint8 primaryContentType = 1; // not 0: a form, 0: JSON
        qint32 transferTimeoutMs = 30000;
        QMap<QString, QString> queryItems;
        QMap<QString, QString> rawHeaders;
    };

    static NetworkClient *instance();

    QNetworkReply *get(const QUrl &url, const RequestOptions &options);
    QNetworkReply *head(const QUrl &url, const RequestOptions &options);
    QNetworkReply *post(const QUrl &url, const QByteArray &body, const RequestOptions &options);
    // The caller makes the body a child of the reply.
    QNetworkReply *postMultiPart(const QUrl &url, QHttpMultiPart *body, const RequestOptions &options);
    QNetworkReply *put(const QUrl &url, const QByteArray &body, const RequestOptions &options);

    QNetworkRequest buildRequest(const QUrl &url, bool hasBody, const RequestOptions &options);

    static QNetworkProxy proxyFromSettings(const QUrl &url);
    static QNetworkProxy systemProxyFor(const QUrl &url);
    static QUrl addQueryItems(QUrl url, const QMap<QString, QString> &items);
    // For answers that are texts: the request fails when the server sends more than such a text can have, or keeps
    // sending for very long.
    static void limitText(QNetworkReply *reply, int longestTimeMs);
    static bool isTimeUp(const QNetworkReply &reply); // or it was ended by the program
    // Names the program and its version, to the program's own servers only.
    static void addProductHeaders(QNetworkRequest &request);

private:
    NetworkClient() = default;
};
