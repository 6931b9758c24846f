#pragma once

#include <QObject>
#include <QStringList>

// Tells when another program begins to write a picture into one of the folders.
class NewPictureWatch : public QObject
{
    Q_OBJECT

public:
    explicit NewPictureWatch(const QStringList &folders);
    ~NewPictureWatch() override;

signals:
    void appeared();

private:
    void readNews();

    const int m_news;
};
