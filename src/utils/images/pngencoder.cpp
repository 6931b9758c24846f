#include "utils/images/pngencoder.h"

#include "utils/async/partspool.h"

#include <QBuffer>
#include <QColorSpace>
#include <QDataStream>
#include <QImageWriter>
#include <QThread>
#include <QtConcurrentMap>
#include <QtEndian>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <zlib.h>

namespace {

constexpr int dictionarySize = 32 * 1024;
constexpr qsizetype smallestBand = 64 * 1024; // smaller ones cost more than they bring

// The picture as the compressor takes it: each row begins with the number of its filter.
struct Rows
{
    const QImage &image;
    int channels;
    qsizetype rowSize;
    QByteArray filtered;
};

struct Band
{
    qsizetype start = 0; // in the filtered bytes
    qsizetype size = 0;
    bool isLast = false;
    QByteArray compressed;
    uLong checksum = 0;
};

// Red, green, blue and alpha in the order of the file
void unpackRow(const QImage &image, int y, int channels, quint8 *out)
{
    const auto *pixels = reinterpret_cast<const QRgb *>(image.constScanLine(y));
    for (int x = 0; x < image.width(); ++x, out += channels) {
        out[0] = quint8(qRed(pixels[x]));
        out[1] = quint8(qGreen(pixels[x]));
        out[2] = quint8(qBlue(pixels[x]));
        if (channels == 4)
            out[3] = quint8(qAlpha(pixels[x]));
    }
}

// Of the pixel to the left, the one above and the one above that, the nearest to left + above - corner
int paeth(int left, int above, int corner)
{
    const int toLeft = std::abs(above - corner);
    const int toAbove = std::abs(left - corner);
    const int toCorner = std::abs(left + above - 2 * corner);
    const int nearer = toAbove <= toCorner ? above : corner;
    return toLeft <= toAbove && toLeft <= toCorner ? left : nearer;
}

template <typename Predict>
quint64 filterRow(const quint8 *row, const quint8 *above, qsizetype size, int channels, quint8 *out, Predict predict)
{
    const auto store = [&](qsizetype i, int left, int corner) {
        out[i] = quint8(row[i] - predict(left, int(above[i]), corner));
    };
    for (qsizetype i = 0; i < channels; ++i)
        store(i, 0, 0);
    for (qsizetype i = channels; i < size; ++i)
        store(i, row[i - channels], above[i - channels]);
    quint32 sum = 0; // of the distances from 0: the smallest compresses best
    for (qsizetype i = 0; i < size; ++i)
        sum += quint32(std::abs(int(qint8(out[i]))));
    return sum;
}

void filterRows(const Rows &rows, char *filtered, int first, int end)
{
    constexpr char likeAbove = 2;
    const qsizetype size = rows.rowSize - 1;
    std::array<QByteArray, 5> candidates;
    for (QByteArray &candidate : candidates)
        candidate.resize(size);
    QByteArray row(size, 0);
    QByteArray above(size, 0);
    const auto bytes = [](QByteArray &array) { return reinterpret_cast<quint8 *>(array.data()); };
    if (first > 0)
        unpackRow(rows.image, first - 1, rows.channels, bytes(above));
    for (int y = first; y < end; ++y) {
        unpackRow(rows.image, y, rows.channels, bytes(row));
        char *out = filtered + y * rows.rowSize;
        if (row == above) { // common on a screen
            out[0] = likeAbove;
            std::fill_n(out + 1, size, char(0));
            continue;
        }
        const auto filter = [&](int number, auto predict) {
            return filterRow(bytes(row), bytes(above), size, rows.channels, bytes(candidates[std::size_t(number)]),
                             predict);
        };
        const std::array<quint64, 5> sums{
            filter(0, [](int, int, int) { return 0; }), filter(1, [](int left, int, int) { return left; }),
            filter(2, [](int, int up, int) { return up; }),
            filter(3, [](int left, int up, int) { return (left + up) / 2; }), filter(4, paeth)};
        const auto best = std::min_element(sums.begin(), sums.end()) - sums.begin();
        out[0] = char(best);
        std::copy_n(candidates[std::size_t(best)].constData(), size, out + 1);
        row.swap(above);
    }
}

// Filtered pixels have many short matches that are hardly worth finding: a short search gives files of the same size in
// half the time.
void searchShortly(z_stream &stream)
{
    constexpr int goodLength = 8;
    constexpr int lazyLength = 16;
    constexpr int longestMatch = 258;
    constexpr int tries = 6;
    deflateTune(&stream, goodLength, lazyLength, longestMatch, tries);
}

void compressBand(const Rows &rows, int level, Band &band)
{
    const auto *bytes = reinterpret_cast<const Bytef *>(rows.filtered.constData()) + band.start;
    z_stream stream{};
    if (deflateInit2(&stream, level, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL, Z_FILTERED) != Z_OK)
        return;
    if (level == Z_DEFAULT_COMPRESSION)
        searchShortly(stream);
    const auto before = uInt(std::min<qsizetype>(band.start, dictionarySize));
    if (before > 0)
        deflateSetDictionary(&stream, bytes - before, before);
    constexpr int flushMarks = 64;
    band.compressed.resize(qsizetype(deflateBound(&stream, uLong(band.size))) + flushMarks);
    stream.next_in = const_cast<Bytef *>(bytes);
    stream.avail_in = uInt(band.size);
    stream.next_out = reinterpret_cast<Bytef *>(band.compressed.data());
    stream.avail_out = uInt(band.compressed.size());
    deflate(&stream, band.isLast ? Z_FINISH : Z_SYNC_FLUSH);
    band.compressed.truncate(qsizetype(stream.total_out));
    deflateEnd(&stream);
    band.checksum = adler32(adler32(0, nullptr, 0), bytes, uInt(band.size));
}

QByteArray number(quint32 value)
{
    QByteArray bytes(4, 0);
    qToBigEndian(value, bytes.data());
    return bytes;
}

void appendChunk(QByteArray &png, const char *type, const QByteArray &data)
{
    const qsizetype start = png.size() + 4;
    png += number(quint32(data.size())) + type + data;
    png +=
        number(quint32(crc32(0, reinterpret_cast<const Bytef *>(png.constData()) + start, uInt(png.size() - start))));
}

void appendText(QByteArray &png, const QString &key, const QString &text)
{
    constexpr int longestKey = 79;
    const QByteArray name = key.toLatin1().left(longestKey) + char(0);
    const QByteArray latin = text.toLatin1();
    if (QString::fromLatin1(latin) == text)
        appendChunk(png, "tEXt", name + latin);
    else
        appendChunk(png, "iTXt", name + QByteArray(4, 0) + text.toUtf8()); // not compressed, of no named language
}

// What the picture carries besides its pixels
void appendProperties(QByteArray &png, const QImage &image, const QString &software)
{
    if (const QByteArray profile = image.colorSpace().iccProfile(); !profile.isEmpty()) {
        constexpr int ownHeader = 4; // which the framework puts before the compressed bytes
        appendChunk(png, "iCCP", QByteArray("ICC profile") + QByteArray(2, 0) + qCompress(profile).mid(ownHeader));
    }
    if (image.dotsPerMeterX() > 0 && image.dotsPerMeterY() > 0)
        appendChunk(png, "pHYs",
                    number(quint32(image.dotsPerMeterX())) + number(quint32(image.dotsPerMeterY())) + char(1));
    const QString softwareKey = QStringLiteral("Software");
    const QStringList keys = image.textKeys();
    for (const QString &key : keys) {
        if (!key.isEmpty() && (key != softwareKey || software.isEmpty()))
            appendText(png, key, image.text(key));
    }
    if (!software.isEmpty())
        appendText(png, softwareKey, software);
}

QList<Band> bandsOf(const Rows &rows)
{
    const qsizetype size = rows.filtered.size();
    const qsizetype count = std::clamp<qsizetype>(size / smallestBand, 1, 2 * QThread::idealThreadCount());
    QList<Band> bands(count);
    for (qsizetype i = 0; i < count; ++i) {
        bands[i].start = size * i / count;
        bands[i].size = size * (i + 1) / count - bands[i].start;
    }
    bands.last().isLast = true;
    return bands;
}

void filterAll(Rows &rows)
{
    constexpr int rowsAtOnce = 64;
    QList<int> starts;
    for (int y = 0; y < rows.image.height(); y += rowsAtOnce)
        starts << y;
    char *filtered = rows.filtered.data();
    QtConcurrent::blockingMap(partsPool(), starts, [&rows, filtered](int first) {
        filterRows(rows, filtered, first, std::min(first + rowsAtOnce, rows.image.height()));
    });
}

QByteArray encodeWithQt(const QImage &image, int quality, const QString &software)
{
    QByteArray png;
    QBuffer buffer(&png);
    QImageWriter writer(&buffer, "png");
    writer.setQuality(quality);
    if (!software.isEmpty())
        writer.setText(QStringLiteral("Software"), software);
    return writer.write(image) ? png : QByteArray();
}

} // namespace

QByteArray PngEncoder::encode(const QImage &source, int quality, const QString &software)
{
    const QImage image =
        source.format() == QImage::Format_ARGB32_Premultiplied ? source.convertToFormat(QImage::Format_ARGB32) : source;
    if (image.format() != QImage::Format_RGB32 && image.format() != QImage::Format_ARGB32)
        return encodeWithQt(source, quality, software);

    const int channels = image.format() == QImage::Format_RGB32 ? 3 : 4;
    Rows rows{image, channels, 1 + qsizetype(image.width()) * channels, {}};
    rows.filtered.resize(rows.rowSize * image.height());
    filterAll(rows);

    const int level = quality < 0 ? Z_DEFAULT_COMPRESSION : (100 - std::min(quality, 100)) * 9 / 91;
    QList<Band> bands = bandsOf(rows);
    QtConcurrent::blockingMap(partsPool(), bands, [&](Band &band) { compressBand(rows, level, band); });

    constexpr char bitsPerChannel = 8;
    const char colorType = channels == 3 ? 2 : 6;
    QByteArray png("\x89PNG\r\n\x1a\n", 8);
    appendChunk(png, "IHDR",
                number(quint32(image.width())) + number(quint32(image.height())) + bitsPerChannel + colorType +
                    QByteArray(3, 0));
    appendProperties(png, image, software);
    uLong checksum = adler32(0, nullptr, 0);
    for (Band &band : bands) {
        if (band.compressed.isEmpty())
            return {}; // no memory
        checksum = adler32_combine(checksum, band.checksum, z_off_t(band.size));
        if (band.start == 0)
            band.compressed.prepend("\x78\x9c", 2); // what follows is a deflate stream with a window of 32 KB
        if (band.isLast)
            band.compressed += number(quint32(checksum));
        appendChunk(png, "IDAT", band.compressed);
    }
    appendChunk(png, "IEND", {});
    return png;
}

void PngEncoder::write(QDataStream &stream, const QImage &image)
{
    const QByteArray png = image.isNull() ? QByteArray() : encode(image);
    stream << qint32(png.isEmpty() ? 0 : 1);
    stream.writeRawData(png.constData(), int(png.size()));
}
