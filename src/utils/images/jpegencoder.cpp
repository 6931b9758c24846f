#include "utils/images/jpegencoder.h"

#include "utils/files/pathutils.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <vector>

namespace {

constexpr int blockSize = 8;
constexpr int blockArea = blockSize * blockSize;
constexpr int maxSide = 65535;
// 26 bits for each of 64 coefficients, doubled when every byte has to be escaped
constexpr int maxBytesPerBlock = 2 * 64 * 26 / 8 + 16;

constexpr std::array<quint8, blockArea> zigzag{0,  1,  8,  16, 9,  2,  3,  10, 17, 24, 32, 25, 18, 11, 4,  5,
                                               12, 19, 26, 33, 40, 48, 41, 34, 27, 20, 13, 6,  7,  14, 21, 28,
                                               35, 42, 49, 56, 57, 50, 43, 36, 29, 22, 15, 23, 30, 37, 44, 51,
                                               58, 59, 52, 45, 38, 31, 39, 46, 53, 60, 61, 54, 47, 55, 62, 63};

// The example tables of the standard, row by row
constexpr std::array<quint8, blockArea> luminanceQuantisation{
    16, 11,  10,  16, 24, 40, 51, 61, 12,  12,  14,  19,  26, 58, 60, 55,  14,  13,  16,  24, 40, 57,
    69, 56,  14,  17, 22, 29, 51, 87, 80,  62,  18,  22,  37, 56, 68, 109, 103, 77,  24,  35, 55, 64,
    81, 104, 113, 92, 49, 64, 78, 87, 103, 121, 120, 101, 72, 92, 95, 98,  112, 100, 103, 99};
constexpr std::array<quint8, blockArea> chrominanceQuantisation{
    17, 18, 24, 47, 99, 99, 99, 99, 18, 21, 26, 66, 99, 99, 99, 99, 24, 26, 56, 99, 99, 99,
    99, 99, 47, 66, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99,
    99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99, 99};

// Huffman tables: the number of codes of each length, then the symbols in the order of their codes
struct HuffmanSpec
{
    std::array<quint8, 16> counts;
    std::vector<quint8> symbols;
};

const HuffmanSpec luminanceDc{{0, 1, 5, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0, 0}, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}};
const HuffmanSpec chrominanceDc{{0, 3, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0},
                                {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11}};
const HuffmanSpec luminanceAc{
    {0, 2, 1, 3, 3, 2, 4, 3, 5, 5, 4, 4, 0, 0, 1, 0x7d},
    {0x01, 0x02, 0x03, 0x00, 0x04, 0x11, 0x05, 0x12, 0x21, 0x31, 0x41, 0x06, 0x13, 0x51, 0x61, 0x07, 0x22, 0x71,
     0x14, 0x32, 0x81, 0x91, 0xa1, 0x08, 0x23, 0x42, 0xb1, 0xc1, 0x15, 0x52, 0xd1, 0xf0, 0x24, 0x33, 0x62, 0x72,
     0x82, 0x09, 0x0a, 0x16, 0x17, 0x18, 0x19, 0x1a, 0x25, 0x26, 0x27, 0x28, 0x29, 0x2a, 0x34, 0x35, 0x36, 0x37,
     0x38, 0x39, 0x3a, 0x43, 0x44, 0x45, 0x46, 0x47, 0x48, 0x49, 0x4a, 0x53, 0x54, 0x55, 0x56, 0x57, 0x58, 0x59,
     0x5a, 0x63, 0x64, 0x65, 0x66, 0x67, 0x68, 0x69, 0x6a, 0x73, 0x74, 0x75, 0x76, 0x77, 0x78, 0x79, 0x7a, 0x83,
     0x84, 0x85, 0x86, 0x87, 0x88, 0x89, 0x8a, 0x92, 0x93, 0x94, 0x95, 0x96, 0x97, 0x98, 0x99, 0x9a, 0xa2, 0xa3,
     0xa4, 0xa5, 0xa6, 0xa7, 0xa8, 0xa9, 0xaa, 0xb2, 0xb3, 0xb4, 0xb5, 0xb6, 0xb7, 0xb8, 0xb9, 0xba, 0xc2, 0xc3,
     0xc4, 0xc5, 0xc6, 0xc7, 0xc8, 0xc9, 0xca, 0xd2, 0xd3, 0xd4, 0xd5, 0xd6, 0xd7, 0xd8, 0xd9, 0xda, 0xe1, 0xe2,
     0xe3, 0xe4, 0xe5, 0xe6, 0xe7, 0xe8, 0xe9, 0xea, 0xf1, 0xf2, 0xf3, 0xf4, 0xf5, 0xf6, 0xf7, 0xf8, 0xf9, 0xfa}};
const HuffmanSpec chrominanceAc{
    {0, 2, 1, 2, 4, 4, 3, 4, 7, 5, 4, 4, 0, 1, 2, 0x77},
    {0x00, 0x01, 0x02, 0x03, 0x11, 0x04, 0x05, 0x21, 0x31, 0x06, 0x12, 0x41, 0x51, 0x07, 0x61, 0x71, 0x13, 0x22,
     0x32, 0x81, 0x08, 0x14, 0x42, 0x91, 0xa1, 0xb1, 0xc1, 0x09, 0x23, 0x33, 0x52, 0xf0, 0x15, 0x62, 0x72, 0xd1,
     0x0a, 0x16, 0x24, 0x34, 0xe1, 0x25, 0xf1, 0x17, 0x18, 0x19, 0x1a, 0x26, 0x27, 0x28, 0x29, 0x2a, 0x35, 0x36,
     0x37, 0x38, 0x39, 0x3a, 0x43, 0x44, 0x45, 0x46, 0x47, 0x48, 0x49, 0x4a, 0x53, 0x54, 0x55, 0x56, 0x57, 0x58,
     0x59, 0x5a, 0x63, 0x64, 0x65, 0x66, 0x67, 0x68, 0x69, 0x6a, 0x73, 0x74, 0x75, 0x76, 0x77, 0x78, 0x79, 0x7a,
     0x82, 0x83, 0x84, 0x85, 0x86, 0x87, 0x88, 0x89, 0x8a, 0x92, 0x93, 0x94, 0x95, 0x96, 0x97, 0x98, 0x99, 0x9a,
     0xa2, 0xa3, 0xa4, 0xa5, 0xa6, 0xa7, 0xa8, 0xa9, 0xaa, 0xb2, 0xb3, 0xb4, 0xb5, 0xb6, 0xb7, 0xb8, 0xb9, 0xba,
     0xc2, 0xc3, 0xc4, 0xc5, 0xc6, 0xc7, 0xc8, 0xc9, 0xca, 0xd2, 0xd3, 0xd4, 0xd5, 0xd6, 0xd7, 0xd8, 0xd9, 0xda,
     0xe2, 0xe3, 0xe4, 0xe5, 0xe6, 0xe7, 0xe8, 0xe9, 0xea, 0xf2, 0xf3, 0xf4, 0xf5, 0xf6, 0xf7, 0xf8, 0xf9, 0xfa}};

struct HuffmanCode
{
    quint16 bits = 0;
    quint8 length = 0;
};
using HuffmanTable = std::array<HuffmanCode, 256>;

HuffmanTable buildCodes(const HuffmanSpec &spec)
{
    HuffmanTable table;
    quint16 code = 0;
    auto symbol = spec.symbols.begin();
    for (int length = 1; length <= 16; ++length) {
        for (int i = 0; i < spec.counts[length - 1]; ++i)
            table[*symbol++] = {code++, quint8(length)};
        code <<= 1;
    }
    return table;
}

// The values of one colour component in 8 × 8 pixels
struct Block
{
    alignas(32) float values[blockSize][blockSize];
};

struct Component
{
    std::array<quint8, blockArea> quantisation; // in zigzag order
    Block scale;                                // quantises, and completes the transform
    HuffmanTable dc;
    HuffmanTable ac;
};

Component makeComponent(const std::array<quint8, blockArea> &table, int quality, const HuffmanSpec &dc,
                        const HuffmanSpec &ac)
{
    constexpr std::array<float, blockSize> factors{1.0F, 1.387039845F, 1.306562965F, 1.175875602F,
                                                   1.0F, 0.785694958F, 0.541196100F, 0.275899379F};
    const int percent = quality < 50 ? 5000 / quality : 200 - 2 * quality;

    Component component{{}, {}, buildCodes(dc), buildCodes(ac)};
    for (int i = 0; i < blockArea; ++i) {
        const int position = zigzag[i];
        const int step = std::clamp((table[position] * percent + 50) / 100, 1, 255);
        const int row = position / blockSize;
        const int column = position % blockSize;
        component.quantisation[i] = quint8(step);
        component.scale.values[row][column] = 1.0F / (factors[row] * factors[column] * 8.0F) / float(step);
    }
    return component;
}

// Collects codes and escapes the bytes that would look like markers.
class BitWriter
{
public:
    explicit BitWriter(std::size_t rowCapacity) : m_row(rowCapacity) {}

    void put(quint32 bits, int length)
    {
        m_bits = m_bits << length | bits;
        m_pending += length;
        if (m_pending >= 32)
            emitWord();
    }
    void put(HuffmanCode code) { put(code.bits, code.length); }

    void endRow(QByteArray &out)
    {
        out.append(reinterpret_cast<const char *>(m_row.data()), qsizetype(m_size));
        m_size = 0;
    }

    void end(QByteArray &out)
    {
        put(0x7f, 7); // fills the last byte
        while (m_pending >= 8)
            emitByte(quint8(m_bits >> (m_pending -= 8)));
        endRow(out);
    }

private:
    void emitWord()
    {
        m_pending -= 32;
        const auto word = quint32(m_bits >> m_pending);
        const bool hasEscape = (~word - 0x01010101U) & word & 0x80808080U;
        for (int shift = 24; shift >= 0; shift -= 8) {
            const auto byte = quint8(word >> shift);
            if (hasEscape)
                emitByte(byte);
            else
                m_row[m_size++] = byte;
        }
    }

    void emitByte(quint8 byte)
    {
        m_row[m_size++] = byte;
        if (byte == 0xff)
            m_row[m_size++] = 0;
    }

    std::vector<quint8> m_row;
    std::size_t m_size = 0;
    quint64 m_bits = 0;
    int m_pending = 0; // bits not yet emitted
};

// One-dimensional cosine transform (Arai, Agui, Nakajima) along the first index, for all positions of the second
void transform(Block &block)
{
    auto &v = block.values;
    for (int i = 0; i < blockSize; ++i) {
        const float t0 = v[0][i] + v[7][i];
        const float t7 = v[0][i] - v[7][i];
        const float t1 = v[1][i] + v[6][i];
        const float t6 = v[1][i] - v[6][i];
        const float t2 = v[2][i] + v[5][i];
        const float t5 = v[2][i] - v[5][i];
        const float t3 = v[3][i] + v[4][i];
        const float t4 = v[3][i] - v[4][i];

        const float u0 = t0 + t3;
        const float u3 = t0 - t3;
        const float u1 = t1 + t2;
        const float u2 = t1 - t2;
        const float z1 = (u2 + u3) * 0.70710677F;
        v[0][i] = u0 + u1;
        v[4][i] = u0 - u1;
        v[2][i] = u3 + z1;
        v[6][i] = u3 - z1;

        const float o0 = t4 + t5;
        const float o1 = t5 + t6;
        const float o2 = t6 + t7;
        const float z5 = (o0 - o2) * 0.38268343F;
        const float z2 = o0 * 0.5411961F + z5;
        const float z4 = o2 * 1.306563F + z5;
        const float z3 = o1 * 0.70710677F;
        const float z11 = t7 + z3;
        const float z13 = t7 - z3;
        v[5][i] = z13 + z2;
        v[3][i] = z13 - z2;
        v[1][i] = z11 + z4;
        v[7][i] = z11 - z4;
    }
}

void transpose(Block &block)
{
    for (int i = 0; i < blockSize; ++i) {
        for (int j = i + 1; j < blockSize; ++j)
            std::swap(block.values[i][j], block.values[j][i]);
    }
}

// The size category of a value and the bits that tell it from the others of its category
struct Magnitude
{
    explicit Magnitude(int value)
        : category(std::bit_width(quint32(std::abs(value)))),
          bits(quint32(value < 0 ? value + (1 << category) - 1 : value))
    {
    }

    int category;
    quint32 bits;
};

void encodeBlock(Block &block, const Component &component, int &previousDc, BitWriter &writer)
{
    transpose(block); // rows first
    transform(block);
    transpose(block);
    transform(block);

    std::array<int, blockArea> quantised;
    const float *values = &block.values[0][0];
    const float *scale = &component.scale.values[0][0];
    for (int i = 0; i < blockArea; ++i) {
        const float value = values[i] * scale[i];
        quantised[i] = int(value + std::copysign(0.5F, value));
    }

    const Magnitude dc(quantised[0] - previousDc);
    previousDc = quantised[0];
    writer.put(component.dc[dc.category]);
    writer.put(dc.bits, dc.category);

    quint64 remaining = 0; // a bit for each coefficient that isn't 0
    for (int i = 1; i < blockArea; ++i)
        remaining |= quint64(quantised[zigzag[i]] != 0) << i;
    int last = 0;
    while (remaining) {
        const int position = std::countr_zero(remaining);
        remaining &= remaining - 1;
        int zeros = position - last - 1;
        last = position;
        for (; zeros > 15; zeros -= 16)
            writer.put(component.ac[0xf0]);
        const Magnitude ac(quantised[zigzag[position]]);
        const HuffmanCode code = component.ac[zeros << 4 | ac.category];
        writer.put(quint32(code.bits) << ac.category | ac.bits, code.length + ac.category);
    }
    if (last != blockArea - 1)
        writer.put(component.ac[0]);
}

// The pixels of one coding unit. Beyond the image its edge repeats.
class Tile
{
public:
    static constexpr int maxSize = 2 * blockSize;

    void load(const QImage &image, int left, int top, int size)
    {
        const int inside = std::min(size, image.width() - left);
        for (int y = 0; y < size; ++y) {
            const int line = std::min(top + y, image.height() - 1);
            const auto *source = reinterpret_cast<const QRgb *>(image.constScanLine(line)) + left;
            std::memcpy(m_pixels[y], source, std::size_t(inside) * sizeof(QRgb));
            std::fill(m_pixels[y] + inside, m_pixels[y] + size, source[inside - 1]);
        }
    }

    void grey(Block &out) const
    {
        convert(out, 0, 0, [](float red, float, float) { return red - 128.0F; });
    }

    void luminance(Block &out, int left = 0, int top = 0) const
    {
        convert(out, left, top, [](float red, float green, float blue) {
            return 0.299F * red + 0.587F * green + 0.114F * blue - 128.0F;
        });
    }

    void chrominance(Block &blue, Block &red) const
    {
        convert(blue, 0, 0, blueDifference);
        convert(red, 0, 0, redDifference);
    }

    void halvedChrominance(Block &blue, Block &red) const
    {
        for (int y = 0; y < blockSize; ++y) {
            for (int x = 0; x < blockSize; ++x) {
                float sums[3] = {};
                for (const QRgb pixel : {m_pixels[2 * y][2 * x], m_pixels[2 * y][2 * x + 1], m_pixels[2 * y + 1][2 * x],
                                         m_pixels[2 * y + 1][2 * x + 1]}) {
                    sums[0] += float(qRed(pixel));
                    sums[1] += float(qGreen(pixel));
                    sums[2] += float(qBlue(pixel));
                }
                blue.values[y][x] = 0.25F * blueDifference(sums[0], sums[1], sums[2]);
                red.values[y][x] = 0.25F * redDifference(sums[0], sums[1], sums[2]);
            }
        }
    }

private:
    static float blueDifference(float red, float green, float blue)
    {
        return -0.16874F * red - 0.33126F * green + 0.5F * blue;
    }
    static float redDifference(float red, float green, float blue)
    {
        return 0.5F * red - 0.41869F * green - 0.08131F * blue;
    }

    template <typename F> void convert(Block &out, int left, int top, F component) const
    {
        for (int y = 0; y < blockSize; ++y) {
            const QRgb *pixels = m_pixels[top + y] + left;
            for (int x = 0; x < blockSize; ++x) {
                out.values[y][x] = component(float(int(pixels[x] >> 16 & 0xff)), float(int(pixels[x] >> 8 & 0xff)),
                                             float(int(pixels[x] & 0xff)));
            }
        }
    }

    QRgb m_pixels[maxSize][maxSize];
};

void appendWord(QByteArray &out, int value) { out.append(char(value >> 8)).append(char(value)); }

void appendSegment(QByteArray &out, int marker, const QByteArray &content)
{
    appendWord(out, marker);
    appendWord(out, int(content.size()) + 2);
    out.append(content);
}

void appendHuffmanTable(QByteArray &out, int id, const HuffmanSpec &spec)
{
    out.append(char(id));
    out.append(reinterpret_cast<const char *>(spec.counts.data()), qsizetype(spec.counts.size()));
    out.append(reinterpret_cast<const char *>(spec.symbols.data()), qsizetype(spec.symbols.size()));
}

QByteArray header(const QImage &image, const QList<const Component *> &components, bool downsample, const char *comment)
{
    const bool colored = components.size() > 1;
    QByteArray out("\xff\xd8", 2);
    appendSegment(out, 0xffe0, QByteArray("JFIF\0\1\1\0\0\1\0\1\0\0", 14));
    if (comment)
        appendSegment(out, 0xfffe, comment);

    QByteArray quantisation;
    for (int i = 0; i < (colored ? 2 : 1); ++i) {
        quantisation.append(char(i));
        quantisation.append(reinterpret_cast<const char *>(components[i]->quantisation.data()), blockArea);
    }
    appendSegment(out, 0xffdb, quantisation);

    QByteArray frame(1, char(8)); // bits of each value
    appendWord(frame, image.height());
    appendWord(frame, image.width());
    frame.append(char(components.size()));
    QByteArray scan(1, char(components.size()));
    for (int i = 0; i < components.size(); ++i) {
        frame.append(char(i + 1)).append(char(i == 0 && downsample ? 0x22 : 0x11)).append(char(i == 0 ? 0 : 1));
        scan.append(char(i + 1)).append(char(i == 0 ? 0x00 : 0x11));
    }
    appendSegment(out, 0xffc0, frame);

    QByteArray huffman;
    appendHuffmanTable(huffman, 0x00, luminanceDc);
    appendHuffmanTable(huffman, 0x10, luminanceAc);
    if (colored) {
        appendHuffmanTable(huffman, 0x01, chrominanceDc);
        appendHuffmanTable(huffman, 0x11, chrominanceAc);
    }
    appendSegment(out, 0xffc4, huffman);
    appendSegment(out, 0xffda, scan + QByteArray("\0\x3f\0", 3));
    return out;
}

} // namespace

QByteArray JpegEncoder::encode(const QImage &source, quint8 quality, bool downsample, const char *comment)
{
    if (source.isNull() || source.width() > maxSide || source.height() > maxSide)
        return {};
    const bool isReadable = source.format() == QImage::Format_RGB32 || source.format() == QImage::Format_ARGB32;
    const QImage image = isReadable ? source : source.convertToFormat(QImage::Format_RGB32);
    const bool colored = !image.isGrayscale();
    downsample = downsample && colored;

    const int clampedQuality = std::clamp<int>(quality, 1, 100);
    const Component luminance = makeComponent(luminanceQuantisation, clampedQuality, luminanceDc, luminanceAc);
    const Component chrominance = makeComponent(chrominanceQuantisation, clampedQuality, chrominanceDc, chrominanceAc);
    QList<const Component *> components{&luminance};
    if (colored)
        components << &chrominance << &chrominance;

    QByteArray out = header(image, components, downsample, comment);
    const int unitSize = downsample ? 2 * blockSize : blockSize;
    const int unitsPerRow = (image.width() + unitSize - 1) / unitSize;
    BitWriter writer(std::size_t(unitsPerRow) * 6 * maxBytesPerBlock);
    int previousDc[3] = {};
    Tile tile;
    Block first;
    Block second;
    for (int y = 0; y < image.height(); y += unitSize) {
        for (int x = 0; x < image.width(); x += unitSize) {
            tile.load(image, x, y, unitSize);
            if (!colored) {
                tile.grey(first);
                encodeBlock(first, luminance, previousDc[0], writer);
                continue;
            }
            for (int top = 0; top < unitSize; top += blockSize) {
                for (int left = 0; left < unitSize; left += blockSize) {
                    tile.luminance(first, left, top);
                    encodeBlock(first, luminance, previousDc[0], writer);
                }
            }
            downsample ? tile.halvedChrominance(first, second) : tile.chrominance(first, second);
            encodeBlock(first, chrominance, previousDc[1], writer);
            encodeBlock(second, chrominance, previousDc[2], writer);
        }
        writer.endRow(out);
    }
    writer.end(out);
    appendWord(out, 0xffd9);
    return out;
}

bool JpegEncoder::saveJpeg(const QString &path, const QImage &image, quint8 quality, bool downsample,
                           const char *comment)
{
    if (path.isEmpty())
        return false;
    const QByteArray bytes = encode(image, quality, downsample, comment);
    return !bytes.isEmpty() && replaceFile(path, bytes);
}
