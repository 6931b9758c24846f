#include "platform/clipboard/imagemimedata.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/pngencoder.h"

#include <QColor>

// The copy lives as long as the clipboard's content: speed counts for more than size.
static QByteArray encodeQuickly(const QImage &image)
{
    constexpr int quick = 80;
    return PngEncoder::encode(image, quick);
}

ImageMimeData::ImageMimeData(const QMimeData &source, const QImage &image)
    : m_png(runInBackground(WaitsFor::Nothing, encodeQuickly, image))
{
    setImageData(image);
    const auto color = source.colorData().value<QColor>(); // has no bytes of its own
    if (color.isValid())
        setColorData(color);
    for (const QString &format : source.formats()) {
        if (!hasFormat(format))
            setData(format, source.data(format));
    }
    FutureChain::observe(m_png).context(this, [this] { m_requests.release(); });
}

ImageMimeData::~ImageMimeData() { m_png.cancel(); }

QVariant ImageMimeData::retrieveData(const QString &mimeType, QMetaType preferredType) const
{
    if (mimeType == QStringLiteral("image/png"))
        return m_png.result();
    return QMimeData::retrieveData(mimeType, preferredType);
}
