#pragma once

#include <QObject>
#include <QPointer>
#include <QString>

class QNetworkReply;

// Fetches the image at a web address into a file of the temporary folder, if it isn't too large. Deletes itself
// afterwards, and ends early with its parent: the window that asked for it.
class ImageDownload : public QObject
{
    Q_OBJECT

public:
    ImageDownload(const QString &url, QObject *parent);
    ~ImageDownload() override;

    static bool isPossible(const QString &url);

signals:
    void finished(const QString &path); // of the file; only when there is one

private:
    void stop();
    void follow(QNetworkReply *reply, void (ImageDownload::*next)(QNetworkReply *));
    void checkHead(QNetworkReply *head);
    void checkSize(qint64 received, qint64 total);
    void save(QNetworkReply *reply);

    const QString m_url;
    QString m_type; // also the suffix of the file
    QPointer<QNetworkReply> m_reply;
};
