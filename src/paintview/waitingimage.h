#pragma once

#include <QFuture>
#include <QImage>

#include <memory>

// An image for whoever waits for the end of its output. Some targets never answer: after a moment only the small form
// of the image is left.
class WaitingImage
{
public:
    explicit WaitingImage(const QImage &image);

    QFuture<QImage> image() const;

private:
    struct Content
    {
        QImage image; // null once it is packed
        QFuture<QByteArray> packed;
    };

    QImage m_properties; // one pixel with all that isn't packed
    std::shared_ptr<Content> m_content;
};
