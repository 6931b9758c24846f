/*
 * Compresses 32-bit pictures to PNG in parallel and leaves other formats to QImageWriter. The rows
 * are cut into bands, and each band is filtered and deflated by itself into a finished IDAT chunk,
 * primed with the bytes before it so that matches can reach across the border. PngEncoder::encode
 * joins the chunks in order and combines their checksums, so that together they hold one zlib
 * stream: the first band begins it, the last one ends the compressed data, and a small chunk after
 * them carries the checksum.
 */
#include "utils/images/pngencoder.h"

#include "utils/async/jobpart.h"

#include <QBuffer>
#include <QColorSpace>
#include <QDataStream>
#include <QImageWriter>
#include <QThread>
#include <QtEndian>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <zlib.h>

namespace {

// Deflate can't refer back further than this.
constexpr int dictionarySize = 32 * 1024;
constexpr qsizetype smallestBand = 64 * 1024; // smaller ones cost more than they bring

struct Picture
{
    // Only a reference: the image must outlive the work on all bands.
    const QImage &image;
    int channels;
    // A row of 1920 pixels with three channels takes 1 + 5760 = 5761 bytes.
    qsizetype rowSize; // as the compressor takes it: each row begins with the number of its filter
};

// Some rows, compressed by themselves
struct Band
{
    // The band runs from first up to, but not including, end.
    int first = 0;
    int end = 0;
    QByteArray chunk;   // of the file; empty when there was no memory
    uLong checksum = 0; // of the bytes before they were compressed
};

// The rows from the one above the first, with plain colours. To convert the whole picture at once takes a core of its
// own and as much memory again.
QImage plainRows(const QImage &image, int first, int end)
{
    const int top = std::max(first - 1, 0);
    // This image only borrows the memory of the picture and copies nothing; the conversion below
    // makes a copy of just these rows. PNG stores colours that are not multiplied by alpha.
    const QImage rows(image.constScanLine(top), image.width(), end - top, image.bytesPerLine(), image.format());
    const bool isPremultiplied = image.format() == QImage::Format_ARGB32_Premultiplied;
    return isPremultiplied ? rows.convertToFormat(QImage::Format_ARGB32) : rows;
}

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
    // With left + above - corner as the estimate, its distance to left shortens to above - corner,
    // and so on. For left 10, above 20 and corner 12 the estimate is 18 and the distances are 8, 2
    // and 6, so above wins. On a tie left goes before above and above before corner; a PNG reader
    // does the same, so this order must not change.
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
        // The difference wraps at 256, and so does the sum in the reader: 3 predicted as 250 is
        // stored as 9, and 250 + 9 gives 3 again.
        out[i] = quint8(row[i] - predict(left, int(above[i]), corner));
    };
    // The first pixel has no left neighbour, and zeros count in its place.
    for (qsizetype i = 0; i < channels; ++i)
        store(i, 0, 0);
    for (qsizetype i = channels; i < size; ++i)
        store(i, row[i - channels], above[i - channels]);
    quint32 sum = 0; // of the distances from 0: the smallest compresses best
    // Taken as a signed byte, 250 is -6 and counts 6, for it is as close to 0 as 6 is.
    for (qsizetype i = 0; i < size; ++i)
        sum += quint32(std::abs(int(qint8(out[i]))));
    return sum;
}

QByteArray filterRows(const Picture &picture, int first, int end)
{
    constexpr char likeAbove = 2;
    const qsizetype size = picture.rowSize - 1;
    std::array<QByteArray, 5> candidates;
    for (QByteArray &candidate : candidates)
        candidate.resize(size);
    QByteArray row(size, 0);
    // The row above the picture's first one counts as zeros.
    QByteArray above(size, 0);
    const auto bytes = [](QByteArray &array) { return reinterpret_cast<quint8 *>(array.data()); };
    const QImage plain = plainRows(picture.image, first, end);
    int plainY = 0;
    // When the rows don't start at the top, plainRows has put the row before them in front. It
    // serves only for comparison and gets no output.
    if (first > 0)
        unpackRow(plain, plainY++, picture.channels, bytes(above));
    QByteArray filtered((end - first) * picture.rowSize, Qt::Uninitialized);
    char *out = filtered.data();
    for (; plainY < plain.height(); ++plainY, out += picture.rowSize) {
        unpackRow(plain, plainY, picture.channels, bytes(row));
        // Filter 2 gives nothing but zeros for such a row, so the other filters needn't be tried.
        if (row == above) { // common on a screen
            out[0] = likeAbove;
            std::fill_n(out + 1, size, char(0));
            continue;
        }
        const auto filter = [&](int number, auto predict) {
            return filterRow(bytes(row), bytes(above), size, picture.channels, bytes(candidates[std::size_t(number)]),
                             predict);
        };
        const std::array<quint64, 5> sums{
            filter(0, [](int, int, int) { return 0; }), filter(1, [](int left, int, int) { return left; }),
            filter(2, [](int, int up, int) { return up; }),
            filter(3, [](int left, int up, int) { return (left + up) / 2; }), filter(4, paeth)};
        // On equal sums the filter with the lowest number is taken.
        const auto best = std::min_element(sums.begin(), sums.end()) - sums.begin();
        out[0] = char(best);
        std::copy_n(candidates[std::size_t(best)].constData(), size, out + 1);
        // The current row becomes the one above without a copy; the other buffer is overwritten by
        // the next row.
        row.swap(above);
    }
    return filtered;
}

QByteArray number(quint32 value)
{
    QByteArray bytes(4, 0);
    qToBigEndian(value, bytes.data());
    return bytes;
}

// A part of the file: the length of its content, its type of four letters, the content, a checksum of type and content.
QByteArray startOfChunk(const char *type) { return number(0) + type; }

void finishChunk(QByteArray &chunk)
{
    constexpr int lengthSize = 4;
    constexpr int typeSize = 4;
    // The length, left at 0 by startOfChunk, counts the content alone, while the checksum also
    // covers the type. The content must therefore be complete before this call.
    qToBigEndian(quint32(chunk.size() - lengthSize - typeSize), chunk.data());
    const auto *checked = reinterpret_cast<const Bytef *>(chunk.constData()) + lengthSize;
    chunk += number(quint32(crc32(0, checked, uInt(chunk.size() - lengthSize))));
}

QByteArray chunkOf(const char *type, const QByteArray &content)
{
    QByteArray chunk = startOfChunk(type) + content;
    finishChunk(chunk);
    return chunk;
}

// Filtered pixels have many short matches that are hardly worth finding: with a short search files of about the same
// size take half the time.
void searchShortly(z_stream &stream)
{
    constexpr int goodLength = 8;
    constexpr int lazyLength = 16;
    constexpr int longestMatch = 258;
    constexpr int tries = 8;
    deflateTune(&stream, goodLength, lazyLength, longestMatch, tries);
}

void compressBand(const Picture &picture, int level, Band &band)
{
    z_stream stream{};
    // The negative window size gives a raw stream without header and checksum, since those may
    // appear only once for all bands. On failure the chunk stays empty, which encode takes as the
    // sign to give up.
    if (deflateInit2(&stream, level, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL, Z_FILTERED) != Z_OK)
        return;
    if (level == Z_DEFAULT_COMPRESSION)
        searchShortly(stream);
    // As many rows as fill the dictionary, if there are that many: at 5761 bytes a row, 32768 /
    // 5761 + 1 = 6 rows, or 34566 bytes, of which the last 32768 are used.
    const int rowsBefore = int(std::min<qsizetype>(band.first, dictionarySize / picture.rowSize + 1));
    // The rows before the band are filtered a second time here, so that bands needn't wait for
    // each other. The choice of a filter depends only on a row and the one above it, so the bytes
    // equal those the previous band compresses. They must, or matches into the dictionary would
    // unpack to wrong pixels.
    const QByteArray filtered = filterRows(picture, band.first - rowsBefore, band.end);
    const qsizetype before = rowsBefore * picture.rowSize;
    const auto *bytes = reinterpret_cast<const Bytef *>(filtered.constData()) + before;
    const auto size = uInt(filtered.size() - before);
    const auto dictionary = uInt(std::min<qsizetype>(before, dictionarySize));
    if (dictionary > 0)
        deflateSetDictionary(&stream, bytes - dictionary, dictionary);

    constexpr int flushMarks = 64;
    band.chunk = startOfChunk("IDAT");
    if (band.first == 0)
        band.chunk += QByteArray("\x78\x9c", 2); // what follows is a deflate stream with a window of 32 KB
    const qsizetype start = band.chunk.size();
    // The whole band goes through a single call of deflate, so the output needs room for the worst
    // case and for the marks that a flush adds.
    band.chunk.resize(start + qsizetype(deflateBound(&stream, size)) + flushMarks);
    stream.next_in = const_cast<Bytef *>(bytes);
    stream.avail_in = size;
    stream.next_out = reinterpret_cast<Bytef *>(band.chunk.data()) + start;
    stream.avail_out = uInt(band.chunk.size() - start);
    // The flush ends the band on a whole byte without closing the stream, so that the next band's
    // bytes can follow directly. Only the last band marks the end.
    deflate(&stream, band.end == picture.image.height() ? Z_FINISH : Z_SYNC_FLUSH);
    band.chunk.truncate(start + qsizetype(stream.total_out));
    deflateEnd(&stream);
    finishChunk(band.chunk);
    // Only the band's own bytes count, not the rows before it, as the checksums are combined
    // later. The inner call gives the starting value.
    band.checksum = adler32(adler32(0, nullptr, 0), bytes, size);
}

QByteArray textChunk(const QString &key, const QString &text)
{
    constexpr int longestKey = 79;
    const QByteArray name = key.toLatin1().left(longestKey) + char(0);
    const QByteArray latin = text.toLatin1();
    // Letters that Latin-1 lacks don't survive the way there and back, and such a text is stored
    // as UTF-8 instead.
    if (QString::fromLatin1(latin) == text)
        return chunkOf("tEXt", name + latin);
    return chunkOf("iTXt", name + QByteArray(4, 0) + text.toUtf8()); // not compressed, of no named language
}

// What the picture carries besides its pixels
QByteArray propertyChunks(const QImage &image, const QString &software)
{
    QByteArray chunks;
    if (const QByteArray profile = image.colorSpace().iccProfile(); !profile.isEmpty()) {
        constexpr int ownHeader = 4; // which the framework puts before the compressed bytes
        // The two zero bytes end the name and give the compression method.
        chunks += chunkOf("iCCP", QByteArray("ICC profile") + QByteArray(2, 0) + qCompress(profile).mid(ownHeader));
    }
    // The last byte says that the numbers are pixels per metre.
    if (image.dotsPerMeterX() > 0 && image.dotsPerMeterY() > 0)
        chunks +=
            chunkOf("pHYs", number(quint32(image.dotsPerMeterX())) + number(quint32(image.dotsPerMeterY())) + char(1));
    const QString softwareKey = QStringLiteral("Software");
    const QStringList keys = image.textKeys();
    for (const QString &key : keys) {
        // The picture's own entry for the software gives way to the one passed in, so that the key
        // doesn't appear twice.
        if (!key.isEmpty() && (key != softwareKey || software.isEmpty()))
            chunks += textChunk(key, image.text(key));
    }
    if (!software.isEmpty())
        chunks += textChunk(softwareKey, software);
    return chunks;
}

// More than there are cores: some parts of a screen take much longer than others.
QList<Band> bandsOf(const Picture &picture)
{
    constexpr int bandsPerCore = 4;
    const int height = picture.image.height();
    const qsizetype most = std::min(bandsPerCore * QThread::idealThreadCount(), height);
    // For 1920 x 1080 pixels with three channels, 6221880 bytes would allow 94 bands; with 8 cores
    // the limit is 32. A small picture gets one band, and no band is without rows, as there are
    // never more bands than rows.
    const int count = int(std::clamp<qsizetype>(height * picture.rowSize / smallestBand, 1, most));
    QList<Band> bands(count);
    for (int i = 0; i < count; ++i) {
        // Each band ends where the next one begins: 10 rows in 3 bands give 0 to 3, 3 to 6 and 6
        // to 10. The wider type keeps the product from overflowing.
        bands[i].first = int(qint64(height) * i / count);
        bands[i].end = int(qint64(height) * (i + 1) / count);
    }
    return bands;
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

QByteArray PngEncoder::encode(const QImage &image, int quality, const QString &software)
{
    // The bands read pixels as 32-bit QRgb values, which holds only for these three formats. A
    // null image has none of them and goes to Qt as well.
    if (image.format() != QImage::Format_RGB32 && image.format() != QImage::Format_ARGB32 &&
        image.format() != QImage::Format_ARGB32_Premultiplied)
        return encodeWithQt(image, quality, software);

    const int channels = image.format() == QImage::Format_RGB32 ? 3 : 4;
    const Picture picture{image, channels, 1 + qsizetype(image.width()) * channels};
    // A higher quality means less compression: 0 gives level 9, 50 gives 4, and from 90 on the
    // level is 0, which stores the bytes uncompressed. A negative quality takes the default level,
    // the only one with the short search.
    const int level = quality < 0 ? Z_DEFAULT_COMPRESSION : (100 - std::min(quality, 100)) * 9 / 91;
    QList<Band> bands = bandsOf(picture);
    // Each call writes to its own band only and shares nothing but the picture, which it just
    // reads.
    finishInParts(bands, [&](Band &band) { compressBand(picture, level, band); });

    uLong checksum = adler32(0, nullptr, 0);
    qsizetype size = 0;
    for (const Band &band : std::as_const(bands)) {
        // One missing band would spoil the picture, so there is no result at all.
        if (band.chunk.isEmpty())
            return {};
        // Combining needs the bands in file order and the length of the later part before
        // compression, filter bytes included.
        checksum = adler32_combine(checksum, band.checksum, z_off_t((band.end - band.first) * picture.rowSize));
        size += band.chunk.size();
    }
    constexpr char bitsPerChannel = 8;
    // PNG's number for plain colours is 2, and 6 for colours with alpha. The three zeros in the
    // header stand for the compression, the filter method and no interlacing.
    const char colorType = channels == 3 ? 2 : 6;
    QByteArray png = QByteArray("\x89PNG\r\n\x1a\n", 8) +
                     chunkOf("IHDR", number(quint32(image.width())) + number(quint32(image.height())) + bitsPerChannel +
                                         colorType + QByteArray(3, 0)) +
                     propertyChunks(image, software);
    // Readers join the content of successive IDAT chunks, so the checksum that ends the zlib
    // stream can stand in a chunk of its own. No other chunk may come between it and the bands.
    const QByteArray end = chunkOf("IDAT", number(quint32(checksum))) + chunkOf("IEND", {});
    png.reserve(png.size() + size + end.size());
    for (const Band &band : std::as_const(bands))
        png += band.chunk;
    png += end;
    return png;
}

void PngEncoder::write(QDataStream &stream, const QImage &image)
{
    const QByteArray png = image.isNull() ? QByteArray() : encode(image);
    // A failed encoding is written like a null image, as a 0 with nothing after it. No length is
    // written, so a reader has to find the end from the PNG data itself.
    stream << qint32(png.isEmpty() ? 0 : 1);
    stream.writeRawData(png.constData(), int(png.size()));
}
