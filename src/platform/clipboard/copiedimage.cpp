#include "platform/clipboard/copiedimage.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imagefile.h"
#include "utils/images/pngencoder.h"
#include "utils/system/mimetypes.h"

#include <QColor>
#include <QCoreApplication>
#include <QImage>
#include <QUuid>

#include <utility>

namespace {

const QString png = QStringLiteral("image/png");
const QString bitmap = QStringLiteral("image/bmp"); // virtual machines and Windows programs take nothing else

bool isEncodedFormat(const QString &format) { return format.startsWith(QStringLiteral("image/")); }

// The copy lives as long as the clipboard's content: speed counts for more than size.
QByteArray encode(const QImage &image, const QString &format)
{
    constexpr int quick = 80;
    if (format == png)
        return PngEncoder::encode(image, quick);
    return encodeForFile(image, QString(format).replace(u'/', u'.'), false);
}

} // namespace

CopiedImage::CopiedImage()
    : m_mark(QUuid::createUuid().toByteArray(QUuid::Id128)),
      m_requests([this](const QByteArray &name) { return isReady(name); })
{
}

CopiedImage::~CopiedImage()
{
    for (QFuture<QByteArray> &encoding : m_encoded)
        encoding.cancel();
}

void CopiedImage::fill(const QMimeData &source)
{
    setImageData(source.imageData());
    setData(mimetypes::copyMark, m_mark);
    const auto color = source.colorData().value<QColor>(); // has no bytes of its own
    if (color.isValid())
        setColorData(color);
    for (const QString &format : source.formats()) {
        if (!hasFormat(format))
            setData(format, source.data(format));
    }
    m_isFilled = true;
    isEncoded(png); // begins
    m_requests.repeat();
}

// The framework would offer an image in every format that it can write. Some clipboard managers ask for all of them.
QStringList CopiedImage::formats() const
{
    QStringList formats = QMimeData::formats();
    return formats.removeAll(mimetypes::image) > 0 ? QStringList{png, bitmap} + formats : formats;
}

bool CopiedImage::hasFormat(const QString &mimeType) const
{
    return QMimeData::formats().contains(mimeType) || formats().contains(mimeType);
}

QVariant CopiedImage::retrieveData(const QString &mimeType, QMetaType preferredType) const
{
    if (!isEncodedFormat(mimeType))
        return QMimeData::retrieveData(mimeType, preferredType);
    const auto encoding = m_encoded.constFind(mimeType);
    return encoding != m_encoded.cend() ? encoding->result() : encode(imageData().value<QImage>(), mimeType);
}

bool CopiedImage::isReady(const QByteArray &name)
{
    if (QCoreApplication::closingDown())
        return true; // the last chance to answer
    if (!m_isFilled)
        return false;
    if (name == "MULTIPLE") { // names several formats elsewhere
        const bool hasPng = isEncoded(png);
        return isEncoded(bitmap) && hasPng;
    }
    return !isEncodedFormat(name) || isEncoded(name);
}

bool CopiedImage::isEncoded(const QString &format)
{
    if (const auto encoding = m_encoded.constFind(format); encoding != m_encoded.cend())
        return encoding->isFinished();
    const auto encoding = runInBackground(WaitsFor::Nothing, encode, imageData().value<QImage>(), format);
    m_encoded.insert(format, encoding);
    FutureChain::observe(encoding).context(this, [this] { m_requests.repeat(); });
    return false;
}
