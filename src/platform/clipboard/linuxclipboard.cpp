#include "platform/clipboard/linuxclipboard.h"

#include "platform/clipboard/copiedimage.h"
#include "platform/clipboard/foreignclipboard.h"
#include "platform/x11/x11helpers.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/mimetypes.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <memory>

namespace {

QImage prepared(const QImage &image, bool removeAlpha)
{
    return removeAlpha && !hasTransparentPixel(image) ? image.convertToFormat(QImage::Format_RGB32) : image;
}

class LinuxExpectedImage : public ExpectedImage
{
public:
    explicit LinuxExpectedImage(CopiedImage *image) : m_image(image) {}
    ~LinuxExpectedImage() override
    {
        if (m_image && !isDelivered())
            QGuiApplication::clipboard()->clear();
    }

protected:
    bool put(std::unique_ptr<QMimeData> data) override
    {
        if (m_image)
            m_image->fill(*data);
        return m_image;
    }

private:
    const QPointer<CopiedImage> m_image; // Whatever is copied next takes its place.
};

} // namespace

LinuxClipboard::LinuxClipboard(QObject *parent) : Clipboard(parent)
{
    // Who reads it may still be at work: it is replaced when it is asked for again.
    connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, [this] { m_isForeignOutdated = true; });
    m_release.setSingleShot(true);
    connect(&m_release, &QTimer::timeout, this, [this] { m_foreign.reset(); });
}

void LinuxClipboard::setMimeData(QMimeData *data)
{
    if (data->imageData().value<QImage>().isNull())
        return QGuiApplication::clipboard()->setMimeData(data);
    const std::unique_ptr<QMimeData> source(data);
    auto *const image = new CopiedImage;
    image->fill(*source);
    offer(image);
}

void LinuxClipboard::offer(CopiedImage *image)
{
    m_lastMark = image->mark();
    QGuiApplication::clipboard()->setMimeData(image);
}

// Without content null, as from an owner that doesn't answer.
const QMimeData *LinuxClipboard::mimeData()
{
    constexpr int lifetime = 30000; // ms; a picture takes a lot of memory
    constexpr int pause = 1000;     // until a program that gave nothing is asked again
    if (QGuiApplication::clipboard()->ownsClipboard() || !x11Display()) {
        m_isForeignOutdated = true;
        const QMimeData *data = QGuiApplication::clipboard()->mimeData();
        return data && !data->formats().isEmpty() ? data : nullptr;
    }
    if (!m_foreign || m_isForeignOutdated) {
        const int reading = ++m_readingCount;
        m_isForeignOutdated = false;
        m_foreign = readForeignClipboard();
        if (reading != m_readingCount)
            m_isForeignOutdated = true; // a later reading has ended meanwhile, perhaps of something newer
    }
    const bool isEmpty = m_foreign->formats().isEmpty();
    m_release.start(isEmpty ? pause : lifetime);
    return isEmpty ? nullptr : m_foreign.get();
}

bool LinuxClipboard::hasGiven(const QMimeData *data) const
{
    return data == m_foreign.get() || data == QGuiApplication::clipboard()->mimeData();
}

ExpectedImage *LinuxClipboard::makeRoomForImage()
{
    auto *const image = new CopiedImage;
    offer(image);
    return new LinuxExpectedImage(image);
}

// Clipboard managers may hold what was copied here, some at once. That shows when it has been read.
bool LinuxClipboard::ownsClipboard()
{
    return QGuiApplication::clipboard()->ownsClipboard() ||
           (m_foreign && !m_isForeignOutdated && m_foreign->hasFormat(mimetypes::copyMark) &&
            m_foreign->data(mimetypes::copyMark) == m_lastMark);
}

QFuture<void> LinuxClipboard::setImage(const QImage &image, const Options &options)
{
    if (image.isNull())
        return makeFinishedFuture();

    const auto preparing = runInBackground(WaitsFor::Nothing, prepared, image, options.autoAlphaChannelRemoval);
    const auto prepare = FutureChain::observe(preparing);
    if (options.copyAsFile)
        return prepare.subscribe([options](const QImage &ready) { return copyImageAsFile(ready, options); }).future();
    const auto put = [expected = options.expected](const QImage &ready) {
        auto data = std::make_unique<QMimeData>();
        data->setImageData(ready);
        instance()->deliver(std::move(data), expected);
    };
    return prepare.subscribe(put).future();
}
