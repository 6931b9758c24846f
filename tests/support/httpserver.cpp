/*
 * Answers HTTP requests on a local port for tests and records each one in requests. Incoming bytes
 * gather per socket until takeRequest() finds a whole request; respond then chooses the answer,
 * which toBytes() turns into text and a timer sends. Without respond, a default HttpResponse is
 * used.
 */
#include "httpserver.h"

#include <QTcpSocket>
#include <QTimer>

namespace {

// The first complete request of the buffer is taken out of it.
bool takeRequest(QByteArray &buffer, HttpRequest &request)
{
    const qsizetype headEnd = buffer.indexOf("\r\n\r\n");
    if (headEnd < 0)
        return false;
    QList<QByteArray> lines = buffer.left(headEnd).split('\n');
    const QList<QByteArray> start = lines.takeFirst().trimmed().split(' ');
    request.method = start.value(0);
    request.target = start.value(1);
    for (const QByteArray &line : lines) {
        const qsizetype colon = line.indexOf(':');
        request.headers.insert(line.left(colon).toLower(), line.mid(colon + 1).trimmed());
    }
    // A missing header gives 0, so the request ends with its head.
    const qsizetype length = request.headers.value("content-length").toLongLong();
    // The buffer stays as it is until the rest of the body arrives, and the head is then parsed
    // again.
    if (buffer.size() < headEnd + 4 + length)
        return false;
    request.body = buffer.mid(headEnd + 4, length);
    buffer.remove(0, headEnd + 4 + length);
    return true;
}

QByteArray toBytes(const HttpResponse &response, bool withBody)
{
    QByteArray bytes = "HTTP/1.1 " + QByteArray::number(response.status) + " Answer\r\n";
    // claimedLength can differ from the real size to fake a cut or overlong answer; an empty one
    // leaves the header out. An answer to HEAD still states the length of the body it omits.
    const QByteArray length = response.claimedLength.value_or(QByteArray::number(response.body.size()));
    if (!length.isEmpty())
        bytes += "Content-Length: " + length + "\r\n";
    for (auto it = response.headers.begin(); it != response.headers.end(); ++it)
        bytes += it.key() + ": " + it.value() + "\r\n";
    return bytes + "\r\n" + (withBody ? response.body : QByteArray());
}

} // namespace

HttpServer::HttpServer()
{
    // The system picks a free port, which url() reads back.
    listen(QHostAddress::LocalHost);
    connect(this, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket *socket = nextPendingConnection()) {
            connect(socket, &QTcpSocket::readyRead, this, [this, socket] { readFrom(socket); });
            connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        }
    });
}

QUrl HttpServer::url(const QString &path) const
{
    return QUrl(QString("http://127.0.0.1:%1%2").arg(serverPort()).arg(path));
}

void HttpServer::readFrom(QTcpSocket *socket)
{
    QByteArray buffer = socket->property("buffer").toByteArray() + socket->readAll();
    HttpRequest request;
    // One read may bring several requests or just part of one; what remains is kept on the socket
    // for the next read.
    while (takeRequest(buffer, request)) {
        requests << request;
        const HttpResponse response = respond ? respond(request) : HttpResponse();
        const QByteArray answer = toBytes(response, request.method != "HEAD");
        const auto send = [socket, answer, closes = response.closes] {
            socket->write(answer);
            if (closes)
                socket->disconnectFromHost();
        };
        // A hanging request is recorded but gets no answer. The socket is the timer's context, so
        // a delayed answer is dropped if the socket is deleted first.
        if (!response.hangs)
            QTimer::singleShot(response.delayMs, socket, send);
        request = {};
    }
    socket->setProperty("buffer", buffer);
}
