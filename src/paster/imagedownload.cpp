#include "paster/imagedownload.h"

#include "app/applog.h"
#include "app/constants.h"
#include "paster/pastesources.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/images/imagefile.h"
#include "utils/system/networkclient.h"

#include <QFileInfo>
#include <QNetworkReply>

namespace {

const NetworkClient::RequestOptions requestOptions{.transferTimeoutMs = 20000};

bool isImageType(const QString &type)
{
    return loadableImageSuffixes.contains(type) || animatedImageSuffixes.contains(type);
}

qint64 largestSize()
{
    constexpr qint64 mebibyte = 1 << 20;
    return Settings::instance()->value(keys::miscAutoDownloadMaxImageSizeMb).toInt() * mebibyte;
}

// Servers may send a page or half a picture, whatever type they have named.
bool savePicture(const QString &path, const QByteArray &content)
{
    if (ensureDirExists(QFileInfo(path).dir()) && replaceFile(path, content) && !loadImageFile(path).isNull())
        return true;
    QFile::remove(path);
    return false;
}

} // namespace

bool ImageDownload::isPossible(const QString &url)
{
    const QString scheme = QUrl(url).scheme();
    return scheme == QStringLiteral("http") || scheme == QStringLiteral("https");
}

ImageDownload::ImageDownload(const QString &url, QObject *parent) : QObject(parent), m_url(url)
{
    follow(NetworkClient::instance()->head(QUrl(url), requestOptions), &ImageDownload::checkHead);
}

ImageDownload::~ImageDownload() { stop(); }

void ImageDownload::stop()
{
    if (!m_reply)
        return;
    m_reply->disconnect(this);
    m_reply->abort();
}

void ImageDownload::follow(QNetworkReply *reply, void (ImageDownload::*next)(QNetworkReply *))
{
    m_reply = reply;
    connect(reply, &QNetworkReply::finished, this, [this, reply, next] {
        m_reply = nullptr;
        (this->*next)(reply);
    });
}

void ImageDownload::checkHead(QNetworkReply *head)
{
    const qint64 length = head->header(QNetworkRequest::ContentLengthHeader).toLongLong();
    const QString contentType = head->header(QNetworkRequest::ContentTypeHeader).toString().toLower();
    m_type = contentType.section(u'/', -1);
    if (head->error() != QNetworkReply::NoError) {
        logging::error("Failed to query image: {}", head->errorString());
    } else if (length > largestSize()) {
        logging::debug("Content too large: {}", length);
    } else if (!isImageType(m_type)) {
        logging::debug("Unsupported content type: {}", contentType);
    } else {
        follow(NetworkClient::instance()->get(QUrl(m_url), requestOptions), &ImageDownload::save);
        connect(m_reply, &QNetworkReply::downloadProgress, this, &ImageDownload::checkSize);
        return;
    }
    deleteLater();
}

// Servers may name no length at first, or a wrong one.
void ImageDownload::checkSize(qint64 received, qint64 total)
{
    const qint64 length = qMax(received, total);
    if (length <= largestSize())
        return;
    logging::debug("Content too large: {}", length);
    stop();
    deleteLater();
}

void ImageDownload::save(QNetworkReply *reply)
{
    if (reply->error() != QNetworkReply::NoError) {
        logging::error("Failed to download image: {}", reply->errorString());
        deleteLater();
        return;
    }
    const QString folder = Settings::instance()->value(keys::internalTempDir).toString();
    const QString path = QStringLiteral("%1/%2.%3").arg(folder, imageFileNameForUrl(m_url), m_type);
    const auto saving = runInBackground(WaitsFor::OwnFiles, savePicture, path, reply->readAll());
    FutureChain::observe(saving).context(this, [this, path](bool isSaved) {
        if (isSaved)
            emit finished(path);
        else
            logging::warn("What was downloaded to {} is no image, or couldn't be saved", path);
        deleteLater();
    });
}
