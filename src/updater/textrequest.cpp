#include "updater/textrequest.h"

#include "utils/system/networkclient.h"

#include <QNetworkReply>
#include <QTimer>

QNetworkReply *requestText(const QUrl &url, int timeoutMs)
{
    constexpr qint64 maxSize = 4 << 20;
    constexpr int timeoutsInAll = 5;
    QNetworkReply *reply = NetworkClient::instance()->get(url, {.transferTimeoutMs = timeoutMs});
    QObject::connect(reply, &QNetworkReply::readyRead, reply, [reply] {
        if (reply->bytesAvailable() > maxSize)
            reply->abort();
    });
    QTimer::singleShot(timeoutsInAll * timeoutMs, reply, &QNetworkReply::abort);
    return reply;
}
