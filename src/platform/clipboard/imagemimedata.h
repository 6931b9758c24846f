#pragma once

#include "platform/clipboard/heldrequests.h"

#include <QFuture>
#include <QImage>
#include <QMimeData>

// Clipboard data with an image. Other programs ask for it as PNG, usually at once: it is encoded on the thread
// pool from the start, and they wait until it is there.
class ImageMimeData : public QMimeData
{
    Q_OBJECT

public:
    ImageMimeData(const QMimeData &source, const QImage &image);
    ~ImageMimeData() override;

protected:
    QVariant retrieveData(const QString &mimeType, QMetaType preferredType) const override;

private:
    QFuture<QByteArray> m_png;
    HeldRequests m_requests{"image/png"};
};
