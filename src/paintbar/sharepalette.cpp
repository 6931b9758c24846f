#include "paintbar/sharepalette.h"

#include "paintbar/colorboard.h"
#include "settings/defaults.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QDataStream>
#include <QIODevice>
#include <QtEndian>

#include <algorithm>

// The text is Base64 of compressed data:
//
//   qint8   format, 2 (1 is still read)
//   qint32  type, 1
//   qint32  current size
//   qint32  number of palettes
//   qint32  number of distinct colours, then each as a quint32 0xAARRGGBB, ascending
//   for each palette: qint32 number of colours, then for each a quint8, its place among the distinct ones
//
// Format 1 goes on after the current size with the colours of that one palette.

namespace {

constexpr int masterSize = 21; // the largest palette, which the others are derived from
constexpr int masterRow = 10;  // candidates in each of its two rows

QList<QColor> readColors(QDataStream &stream, int count)
{
    QList<QColor> colors;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        quint32 rgba = 0;
        stream >> rgba;
        colors.append(QColor::fromRgba(rgba));
    }
    return colors;
}

QList<QColor> readIndexedColors(QDataStream &stream, const QList<QColor> &table)
{
    qint32 count = 0;
    stream >> count;
    QList<QColor> colors;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        quint8 index = 0;
        stream >> index;
        if (index < table.size())
            colors.append(table[index]);
    }
    return colors;
}

// The text may come from the clipboard: a small one can announce, or hold, gigabytes.
QByteArray unpack(const QString &text)
{
    constexpr int maxSize = 4096; // all valid palettes together take less than 1 KB
    if (text.size() > maxSize)
        return {};
    const QByteArray packed = QByteArray::fromBase64(text.toUtf8());
    if (packed.size() <= int(sizeof(quint32)) || qFromBigEndian<quint32>(packed.constData()) > maxSize)
        return {};
    return qUncompress(packed);
}

} // namespace

SharePalette::SharePalette() { loadFromSettings(); }

SharePalette::SharePalette(const QString &text) { fromText(text); }

void SharePalette::loadFromSettings() { fromText(Settings::instance()->value(keys::interfacePalette).toString()); }

QString SharePalette::defaultPaletteText() { return ::defaultPaletteText; }

bool SharePalette::isValid() const { return palettes.contains(currentSize); }

QList<QColor> SharePalette::find(int size) const { return palettes.value(size); }

QColor SharePalette::currentColor() const { return find(currentSize).value(0, Qt::red); }

void SharePalette::setPalette(const QList<QColor> &colors)
{
    const int size = int(colors.size());
    if (!ColorBoard::isValidCandidateSize(size - 1))
        return;
    palettes[size] = colors;
    if (currentSize == -1 && palettes.size() == 1)
        currentSize = size;
}

bool SharePalette::ensurePalette(int size)
{
    const int candidates = size - 1;
    if (!ColorBoard::isValidCandidateSize(candidates))
        return false;
    if (palettes.contains(size))
        return true;
    QList<QColor> colors = find(masterSize);
    if (colors.size() < size)
        colors = SharePalette(defaultPaletteText()).find(masterSize);
    if (ColorBoard::hasTwoRows(candidates)) {
        const int row = candidates / 2;
        std::copy_n(colors.cbegin() + 1 + masterRow, row, colors.begin() + 1 + row);
    }
    setPalette(colors.first(size));
    return true;
}

QString SharePalette::toText() const
{
    QList<QRgb> table;
    for (const QList<QColor> &colors : palettes) {
        for (const QColor &color : colors)
            table.append(color.rgba());
    }
    std::sort(table.begin(), table.end());
    table.erase(std::unique(table.begin(), table.end()), table.end());

    QByteArray data;
    QDataStream stream(&data, QIODevice::WriteOnly);
    stream.setVersion(QDataStream::Qt_5_6);
    stream << qint8(2) << qint32(typeId()) << qint32(currentSize) << qint32(palettes.size()) << qint32(table.size());
    for (const QRgb rgba : std::as_const(table))
        stream << quint32(rgba);
    for (auto it = palettes.cbegin(); it != palettes.cend(); ++it) {
        if (it->size() != it.key()) {
            stream << qint32(0);
            continue;
        }
        stream << qint32(it->size());
        for (const QColor &color : *it)
            stream << quint8(std::lower_bound(table.cbegin(), table.cend(), color.rgba()) - table.cbegin());
    }
    return QString::fromLatin1(qCompress(data, 9).toBase64());
}

void SharePalette::fromText(const QString &text)
{
    const QByteArray data = unpack(text);
    QDataStream stream(data);
    stream.setVersion(QDataStream::Qt_5_6);
    qint8 format = 0;
    qint32 type = 0;
    qint32 size = 0;
    stream >> format >> type >> size;
    if (stream.status() != QDataStream::Ok || type != typeId())
        return;
    currentSize = size;

    if (format == 1) {
        const QList<QColor> colors = readColors(stream, size);
        if (stream.status() == QDataStream::Ok)
            setPalette(colors);
        return;
    }
    qint32 paletteCount = 0;
    qint32 colorCount = 0;
    stream >> paletteCount >> colorCount;
    const QList<QColor> table = readColors(stream, colorCount);
    for (int i = 0; i < paletteCount; ++i) {
        const QList<QColor> colors = readIndexedColors(stream, table);
        if (stream.status() != QDataStream::Ok)
            return;
        setPalette(colors);
    }
}
