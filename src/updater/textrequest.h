#pragma once

class QNetworkReply;
class QUrl;

// Asks for a feed or for release notes. The request fails when the server sends nothing for the given time, keeps
// sending for very long or sends more than such texts can have.
QNetworkReply *requestText(const QUrl &url, int timeoutMs);
