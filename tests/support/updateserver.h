#pragma once

#include "support/httpserver.h"

#include <QCryptographicHash>

struct FeedItem
{
    QString version;
    QString urls;
    QByteArray package; // that the checksum is made of
    QString notesUrl;
    QString minimumVersion;
    QString platform = "Q_OS_LINUX";
    QString pubDate = "2026.12.24";
};

inline QByteArray checksumOf(const QByteArray &data)
{
    return QCryptographicHash::hash(data, QCryptographicHash::Sha1).toHex();
}

inline QByteArray toXml(const FeedItem &item)
{
    return QString("<item><title>Corvella</title><pubDate>%1</pubDate><notesUrl>%2</notesUrl>"
                   "<notesVersion>%3</notesVersion><minimumVersion>%4</minimumVersion>"
                   "<enclosure version=\"%3\" platform=\"%5\" checksum=\"%6\" url=\"%7\"/></item>")
        .arg(item.pubDate, item.notesUrl, item.version, item.minimumVersion, item.platform, checksumOf(item.package),
             item.urls)
        .toUtf8();
}

inline QByteArray feedOf(const QList<FeedItem> &items)
{
    QByteArray feed = "<?xml version=\"1.0\"?><rss><channel>";
    for (const FeedItem &item : items)
        feed += toXml(item);
    return feed + "</channel></rss>";
}
