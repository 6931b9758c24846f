#include "recognition/barcodereader.h"

#include "ui/filters/imagefilters.h"
#include "utils/images/imagedecoration.h"

#define ZX_USE_UTF8
#include <ZXing/ReadBarcode.h>

#include <algorithm>
#include <type_traits>

namespace Barcodes {
namespace {

using ZXing::Binarizer;

// Newer versions of the library can do more than the oldest one that serves here, and give things other names.
#if __has_include(<ZXing/Barcode.h>)
using Options = ZXing::ReaderOptions;
void keepCodabarEnds(Options &) {} // it always does
#else
using Options = ZXing::DecodeHints;
void keepCodabarEnds(Options &options) { options.setReturnCodabarStartEnd(true); }
#endif

template <typename T> constexpr bool canInvert = requires(T options) { options.setTryInvert(true); };
template <typename T> constexpr bool hasTextModes = requires(T options) { options.textMode(); };

template <typename T> void setNewerOptions(T &options)
{
    if constexpr (canInvert<T>)
        options.setTryInvert(true);
    if constexpr (hasTextModes<T>)
        options.setTextMode(std::decay_t<decltype(options.textMode())>::HRI);
}

// Without a list of formats the library looks for all that it knows. Most Code 39 barcodes have no check digit, so it
// asks for none.
Options readerOptions(int maxResults)
{
    Options options;
    options.setTryCode39ExtendedMode(true);
    keepCodabarEnds(options);
    options.setMaxNumberOfSymbols(uint8_t(std::clamp(maxResults, 0, 255)));
    setNewerOptions(options);
    return options;
}

// The order of the colours
ZXing::ImageFormat libraryFormat(QImage::Format format)
{
    switch (format) {
    case QImage::Format_RGB32:
    case QImage::Format_ARGB32:
        return ZXing::ImageFormat::BGR;
    case QImage::Format_RGB888:
    case QImage::Format_RGBX8888:
    case QImage::Format_RGBA8888:
        return ZXing::ImageFormat::RGB;
    case QImage::Format_Grayscale8:
        return ZXing::ImageFormat::Lum;
    default:
        return ZXing::ImageFormat::None;
    }
}

// A code whose place the library doesn't know has more than one corner at the origin.
QPolygon polygonOf(const ZXing::Position &corners, const QPoint &offset)
{
    QPolygon polygon;
    for (const ZXing::PointI &corner : corners)
        polygon.append({corner.x, corner.y});
    return polygon.count(QPoint()) > 1 ? QPolygon() : polygon.translated(offset);
}

// As printed below the bars. Newer versions of the library fill the shorter codes of products up to 13 digits.
std::string textOf(const auto &found)
{
    const std::string text = found.text();
    if constexpr (requires { found.extra("UPCE"); }) {
        if (const std::string shortText = found.extra("UPCE"); !shortText.empty())
            return shortText;
        if (found.format() == ZXing::BarcodeFormat::EAN13 && text.starts_with('0'))
            return text.substr(1);
    }
    return text;
}

Result toResult(const auto &found, const QPoint &offset)
{
    const ZXing::BarcodeFormats matrixCodes = ZXing::BarcodeFormat::MatrixCodes;
    const auto &bytes = found.bytes();
    return {QString::fromStdString(textOf(found)),
            QByteArray(reinterpret_cast<const char *>(bytes.data()), bytes.size()), polygonOf(found.position(), offset),
            matrixCodes.testFlag(found.format())};
}

QList<Result> scanImage(const QImage &image, const QRect &part, const Options &options)
{
    QList<Result> results;
    try {
        const ZXing::ImageView whole(image.constBits(), image.width(), image.height(), libraryFormat(image.format()),
                                     int(image.bytesPerLine()), image.depth() / 8);
        const ZXing::ImageView view = whole.cropped(part.x(), part.y(), part.width(), part.height());
        for (const auto &found : ZXing::ReadBarcodes(view, options)) {
            if (found.isValid() && !found.text().empty())
                results.append(toResult(found, part.topLeft()));
        }
    } catch (const std::exception &) {
        return {}; // such as a picture that is too large for the library
    }
    return results;
}

// Its check digit may be a sign that begins a pair in the extended mode.
QList<Result> readCheckedCode39(const QImage &image, int maxResults)
{
    Options options = readerOptions(maxResults);
    options.setFormats(ZXing::BarcodeFormat::Code39);
    options.setValidateCode39CheckSum(true);
    return scanImage(image, image.rect(), options);
}

QImage inverted(const QImage &image)
{
    QImage result = image.convertToFormat(QImage::Format_Grayscale8);
    result.invertPixels();
    return result;
}

QList<Result> decodeOpaqueImage(const QImage &source, int maxResults)
{
    const bool isReadable = libraryFormat(source.format()) != ZXing::ImageFormat::None;
    const QImage image = isReadable ? source : source.convertToFormat(QImage::Format_Grayscale8);
    Options options = readerOptions(maxResults);
    QList<Result> results = scanImage(image, image.rect(), options);
    if (results.isEmpty() && !canInvert<Options>)
        results = scanImage(inverted(image), image.rect(), options);
    if (!results.isEmpty())
        return results;

    options.setBinarizer(Binarizer::GlobalHistogram);
    results = scanImage(image, image.rect(), options);
    if (!results.isEmpty())
        return results;
    const QRect content = contentRect(image, 0.4, 0.05);
    if (content != image.rect())
        results = scanImage(image, content, options);
    return results.isEmpty() ? readCheckedCode39(image, maxResults) : results;
}

} // namespace

QList<Result> decodeImage(const QImage &source, int maxResults)
{
    if (source.isNull())
        return {};
    if (!hasTransparentPixel(source))
        return decodeOpaqueImage(source, maxResults);
    const auto on = [&source](const QColor &ground) {
        ImageDecoration decoration;
        decoration.backgroundColor = ground;
        return addBorderAndShadow(source, decoration);
    };
    const QList<Result> results = decodeOpaqueImage(on(Qt::white), maxResults);
    return results.isEmpty() ? decodeOpaqueImage(on(Qt::black), maxResults) : results; // the code may be white
}

} // namespace Barcodes
