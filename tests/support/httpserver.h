#pragma once

#include <QByteArray>
#include <QList>
#include <QMap>
#include <QTcpServer>
#include <QUrl>

#include <functional>
#include <optional>

class QTcpSocket;

struct HttpRequest
{
    QByteArray method;
    QByteArray target;                    // path and query, or a whole address when the server is used as a proxy
    QMap<QByteArray, QByteArray> headers; // names in lower case
    QByteArray body;
};

struct HttpResponse
{
    int status = 200;
    QByteArray body;
    QMap<QByteArray, QByteArray> headers;
    int delayMs = 0;
    bool hangs = false;                      // never answers
    std::optional<QByteArray> claimedLength; // in place of the true one; none at all when it is empty
    bool closes = false;                     // the connection, after the body
};

// A real HTTP server on the local machine that keeps what it was asked. Serves as
// an HTTP proxy as well: it then answers in place of the server.
class HttpServer : public QTcpServer
{
    Q_OBJECT

public:
    HttpServer();

    QUrl url(const QString &path = "/") const;

    std::function<HttpResponse(const HttpRequest &)> respond;
    QList<HttpRequest> requests;

private:
    void readFrom(QTcpSocket *socket);
};
