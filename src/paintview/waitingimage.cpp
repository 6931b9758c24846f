#include "paintview/waitingimage.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/pngencoder.h"

#include <QCoreApplication>
#include <QTimer>

namespace {

QImage unpack(const QByteArray &png, const QImage &properties)
{
    QImage image = QImage::fromData(png).convertToFormat(properties.format());
    image.setDevicePixelRatio(properties.devicePixelRatio());
    for (const QString &key : properties.textKeys())
        image.setText(key, properties.text(key));
    return image;
}

} // namespace

WaitingImage::WaitingImage(const QImage &image)
    : m_properties(image.copy(0, 0, 1, 1)), m_content(std::make_shared<Content>(Content{.image = image, .packed = {}}))
{
    constexpr int usualTime = 1000; // ms, of an output
    QTimer::singleShot(usualTime, qApp, [weak = std::weak_ptr(m_content)] {
        const std::shared_ptr<Content> content = weak.lock();
        if (!content)
            return;
        content->packed = runInBackground(WaitsFor::Nothing, PngEncoder::encode, content->image, -1, QString());
        FutureChain::observe(content->packed).subscribe([weak](const QByteArray &png) {
            if (const std::shared_ptr<Content> content = weak.lock(); content && !png.isEmpty())
                content->image = {};
        });
    });
}

QFuture<QImage> WaitingImage::image() const
{
    if (!m_content->image.isNull())
        return makeFinishedFuture(m_content->image);
    return runInBackground(WaitsFor::Nothing, unpack, m_content->packed.result(), m_properties);
}
