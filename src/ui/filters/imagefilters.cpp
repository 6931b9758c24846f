#include "ui/filters/imagefilters.h"

#include <QPainter>
#include <QRandomGenerator>
#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace {

enum EffectKind { Mosaic = 1, Blur = 2, Magnify = 4 };

struct Gray
{
    // Serves premultiplied colours too: it adds shares of the channels that make up one whole.
    QRgb operator()(QRgb color) const
    {
        const quint32 value = (11 * ((color >> 16) & 0xff) + 16 * ((color >> 8) & 0xff) + 5 * (color & 0xff)) >> 5;
        return (color & 0xff000000) | value * 0x010101;
    }
};

struct Inverted
{
    QRgb operator()(QRgb color) const { return color ^ 0x00ffffff; }
};

struct InvertedPremultiplied
{
    QRgb operator()(QRgb color) const { return (color & 0xff000000) | ((color >> 24) * 0x010101 - (color & 0xffffff)); }
};

template <typename Change> void changePixels(QImage &image, Change change)
{
    for (int y = 0; y < image.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(image.scanLine(y));
        std::transform(row, row + image.width(), row, change);
    }
}

template <typename Change, typename ChangePremultiplied>
QImage changedColors(const QImage &source, Change change, ChangePremultiplied changePremultiplied)
{
    QImage result = source;
    const QImage::Format format = source.format();
    if (source.colorCount() > 0) {
        QList<QRgb> colors = source.colorTable();
        std::transform(colors.begin(), colors.end(), colors.begin(), change);
        result.setColorTable(colors);
        return result;
    }
    switch (format) {
    case QImage::Format_RGB32:
    case QImage::Format_ARGB32:
        changePixels(result, change);
        return result;
    case QImage::Format_ARGB32_Premultiplied:
        changePixels(result, changePremultiplied);
        return result;
    default:
        break;
    }
    result.convertTo(source.hasAlphaChannel() ? QImage::Format_ARGB32 : QImage::Format_RGB32);
    changePixels(result, change);
    result.convertTo(format);
    return result;
}

// The average colour of a rectangle, each of the four bytes on its own.
QRgb averageColor(const QImage &image, const QRect &rect)
{
    std::array<quint64, 4> sums = {};
    for (int y = rect.top(); y <= rect.bottom(); ++y) {
        const uchar *pixel = image.constScanLine(y) + rect.left() * 4;
        std::array<quint32, 4> rowSums = {};
        for (int x = 0; x < rect.width(); ++x, pixel += 4) {
            for (int channel = 0; channel < 4; ++channel)
                rowSums[channel] += pixel[channel];
        }
        for (int channel = 0; channel < 4; ++channel)
            sums[channel] += rowSums[channel];
    }

    const quint64 count = quint64(rect.width()) * quint64(rect.height());
    std::array<uchar, 4> bytes;
    std::transform(sums.begin(), sums.end(), bytes.begin(), [count](quint64 sum) { return uchar(sum / count); });
    QRgb color = 0;
    std::copy(bytes.begin(), bytes.end(), reinterpret_cast<uchar *>(&color));
    return color;
}

QImage paintableCopy(const QImage &source)
{
    constexpr int paintableDepth = 16;
    if (source.depth() >= paintableDepth)
        return source;
    return source.convertToFormat(source.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied
                                                           : QImage::Format_RGB32);
}

// Finds bright pixels in an RGB32 image.
class BrightPixels
{
public:
    BrightPixels(const QImage &image, double threshold)
        : m_image(image), m_limit(std::floor(threshold * thousandths / brightnessUnit))
    {
    }

    bool isBrightRow(int y, int limit) const
    {
        const auto *row = reinterpret_cast<const QRgb *>(m_image.constScanLine(y));
        return std::count_if(row, row + m_image.width(), [this](QRgb color) { return isBright(color); }) > limit;
    }

    std::vector<int> countInColumns(int top, int bottom) const
    {
        std::vector<int> counts(size_t(m_image.width()), 0);
        for (int y = top; y <= bottom; ++y) {
            const auto *row = reinterpret_cast<const QRgb *>(m_image.constScanLine(y));
            for (size_t x = 0; x < counts.size(); ++x)
                counts[x] += isBright(row[x]);
        }
        return counts;
    }

private:
    static constexpr double thousandths = 1000.0;
    static constexpr double brightnessUnit = 0.0039; // of one step of 255

    bool isBright(QRgb color) const { return 299 * qRed(color) + 587 * qGreen(color) + 114 * qBlue(color) > m_limit; }

    const QImage &m_image;
    double m_limit = 0;
};

} // namespace

QImage applyImageEffect(const QImage &source, int kind, bool randomise, int seed, double amount)
{
    switch (kind) {
    case Mosaic:
        return mosaicImage(source, randomise, seed, amount);
    case Blur:
        return blurImage(source, amount);
    case Magnify:
        return magnifyImage(source, false, amount);
    default:
        return source;
    }
}

QImage blurImage(const QImage &source, double radius)
{
    QImage result = source;
    stackBlur(result, radius / source.devicePixelRatio());
    return result;
}

QSize mosaicGridSize(const QSize &size, double tileSize)
{
    return {int(std::ceil(size.width() / tileSize)), int(std::ceil(size.height() / tileSize))};
}

QImage mosaicImage(const QImage &source, bool randomise, int seed, double tileSize, const ImagePart &part)
{
    if (source.isNull() || !(tileSize > 0))
        return source;
    tileSize = std::max(tileSize, 1.0); // smaller tiles, as a damaged file may ask for, only take time

    const QSize whole = part.wholeSizeFor(source);
    const QSize grid = mosaicGridSize(whole, tileSize);
    QImage result(grid, source.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    if (result.isNull())
        return source;
    result.setDevicePixelRatio(source.devicePixelRatio());

    const QImage pixels = source.convertToFormat(result.format()); // averages of translucent colours need it
    const double tileWidth = double(whole.width()) / grid.width();
    const double tileHeight = double(whole.height()) / grid.height();
    const int radius = int(std::max(1.0, std::floor(0.375 * tileSize - 0.5)));
    QRandomGenerator random{quint32(seed)};

    const int firstRow = std::max(0, int(part.pos.y() / tileHeight) - 1);
    const int endRow = std::min(grid.height(), int((part.pos.y() + source.height()) / tileHeight) + 2);
    if (firstRow > 0 || endRow < grid.height())
        result.fill(Qt::transparent);
    constexpr quint64 numbersForTile = 4; // two for each coordinate
    random.discard(numbersForTile * quint64(grid.width()) * quint64(firstRow));
    for (int v = firstRow; v < endRow; ++v) {
        auto *row = reinterpret_cast<QRgb *>(result.scanLine(v));
        for (int u = 0; u < grid.width(); ++u) {
            const double across = randomise ? random.generateDouble() : 0.5;
            const double down = randomise ? random.generateDouble() : 0.5;
            const QPoint centre = QPoint(int((across + u) * tileWidth), int((down + v) * tileHeight)) - part.pos;
            const QRect window =
                QRect(centre - QPoint(radius, radius), centre + QPoint(radius, radius)).intersected(source.rect());
            row[u] = window.isValid() ? averageColor(pixels, window) : 0;
        }
    }
    result.convertTo(QImage::Format_ARGB32);
    return result;
}

QImage magnifyImage(const QImage &source, bool smooth, double factor)
{
    if (source.isNull() || !(factor > 0) || factor == 1.0)
        return source;

    const QImage picture = paintableCopy(source);
    QImage result(picture.size(), picture.format());
    result.setDevicePixelRatio(picture.devicePixelRatio());
    result.fill(Qt::transparent);
    QRectF part(QPointF(), QSizeF(picture.size()) / factor);
    part.moveCenter(QRectF(picture.rect()).center());

    QPainter painter(&result);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter.drawImage(QRectF(QPointF(), picture.deviceIndependentSize()), picture, part);
    return result;
}

QImage grayscaleImage(const QImage &source) { return changedColors(source, Gray(), Gray()); }

QImage invertImage(const QImage &source) { return changedColors(source, Inverted(), InvertedPremultiplied()); }

QRect contentRect(const QImage &source, double threshold, double fraction)
{
    constexpr int smallestSide = 11;
    if (source.width() < smallestSide || source.height() < smallestSide)
        return source.rect();

    const QImage image = source.convertToFormat(QImage::Format_RGB32);
    const BrightPixels bright(image, threshold);
    const int rowLimit = int(std::ceil(image.width() * fraction));
    int top = 0;
    while (top < image.height() && !bright.isBrightRow(top, rowLimit))
        ++top;
    if (top == image.height())
        return source.rect(); // nothing to cut down to
    int bottom = image.height() - 1;
    while (bottom > top && !bright.isBrightRow(bottom, rowLimit))
        --bottom;

    const std::vector<int> counts = bright.countInColumns(top, bottom);
    const int columnLimit = int(std::ceil((bottom - top + 1) * fraction));
    const auto isContent = [columnLimit](int count) { return count > columnLimit; };
    const auto first = std::find_if(counts.begin(), counts.end(), isContent);
    if (first == counts.end())
        return source.rect();
    const auto last = std::find_if(counts.rbegin(), counts.rend(), isContent);

    return {QPoint(int(first - counts.begin()), top), QPoint(int(counts.rend() - last) - 1, bottom)};
}

QImage cropToContent(const QImage &source, double threshold, double fraction)
{
    const QRect content = contentRect(source, threshold, fraction);
    return content == source.rect() ? source : source.copy(content).convertToFormat(QImage::Format_RGB32);
}
