/*
 * Starts a request that may stay silent for one timeout and last for five, 12 s and 60 s for
 * 12000.
 */
#include "updater/textrequest.h"

#include "utils/system/networkclient.h"

QNetworkReply *requestText(const QUrl &url, int timeoutMs)
{
    constexpr int timeoutsInAll = 5;
    QNetworkReply *reply = NetworkClient::instance()->get(url, {.transferTimeoutMs = timeoutMs});
    NetworkClient::limitText(reply, timeoutsInAll * timeoutMs);
    return reply;
}
