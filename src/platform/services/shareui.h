#pragma once

#include <QFuture>
#include <QImage>
#include <QObject>

// Hands an image to the share sheet of the platform, where there is one.
class ShareUI : public QObject
{
    Q_OBJECT

public:
    static bool isAvailable();
    static ShareUI *instance();

public slots:
    virtual QFuture<bool> show(QImage image); // true when the image was shared

protected:
    explicit ShareUI(QObject *parent);
};
