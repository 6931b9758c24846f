/*
 * Converts preset regions to lines of text and back, either joined into one text or as the list
 * that the settings keep. A region without a size stands for a separator throughout. Lines that
 * can't be read are dropped on the way in, and repeated lines are removed both when reading and
 * when saving.
 */
#include "settings/presetregion.h"

#include "settings/keys.h"
#include "settings/settings.h"

#include <QSet>

namespace {

const QString separatorLine = QStringLiteral("---");

// toText gives an empty text for a separator, so its line is put in here.
QString lineOf(const PresetRegion &region) { return region.size ? region.toText() : separatorLine; }

QStringList linesOf(const QList<PresetRegion> &regions)
{
    QStringList lines;
    for (const PresetRegion &region : regions)
        lines << lineOf(region);
    return lines;
}

} // namespace

PresetRegion::PresetRegion(const QSize &size) : size(size) {}

PresetRegion::PresetRegion(const QRect &rect)
{
    // The size stays unset, which makes the entry a separator.
    if (rect.isEmpty())
        return;
    topLeft = rect.topLeft();
    size = rect.size();
}

PresetRegion PresetRegion::fromText(const QString &line)
{
    const QStringList words = line.simplified().split(QChar(u' '));
    QList<int> numbers;
    // Numbers are collected up to the first other word, where the name begins: "10 20 300 200 main
    // window" gives four numbers and the name "main window".
    for (const QString &word : words) {
        bool isNumber = false;
        const int number = word.toInt(&isNumber);
        if (!isNumber)
            break;
        numbers << number;
    }
    if (numbers.size() != 2 && numbers.size() != 4)
        return {};

    // In both forms the size is the last two numbers.
    const QSize size(numbers.at(numbers.size() - 2), numbers.last());
    if (size.isEmpty())
        return {};

    PresetRegion region(size);
    if (numbers.size() == 4)
        region.topLeft = QPoint(numbers.at(0), numbers.at(1));
    if (words.size() > numbers.size())
        region.name = words.sliced(numbers.size()).join(QChar(u' '));
    return region;
}

QString PresetRegion::toText() const
{
    if (!size)
        return {};
    QString text = QStringLiteral("%1 %2").arg(size->width()).arg(size->height());
    if (topLeft)
        text.prepend(QStringLiteral("%1 %2 ").arg(topLeft->x()).arg(topLeft->y()));
    if (name)
        text += QChar(u' ') + *name;
    return text;
}

QString PresetRegion::displayText() const
{
    if (!size)
        return {};
    if (name)
        return *name;
    const QString extent = QStringLiteral("%1 × %2").arg(size->width()).arg(size->height());
    if (!topLeft)
        return extent;
    return QStringLiteral("(%1, %2)  ").arg(topLeft->x()).arg(topLeft->y()) + extent;
}

QString presetRegionsToText(const QList<PresetRegion> &regions) { return linesOf(regions).join(QChar(u'\n')); }

QList<PresetRegion> presetRegionsFromText(const QString &text)
{
    return presetRegionsFromLines(text.split(QChar(u'\n'), Qt::SkipEmptyParts));
}

QList<PresetRegion> presetRegionsFromLines(QStringList lines)
{
    removeDuplicateLines(lines);
    QList<PresetRegion> regions;
    for (const QString &line : std::as_const(lines)) {
        const PresetRegion region = PresetRegion::fromText(line);
        // fromText returns the same for a separator and for an unreadable line; only the text
        // tells them apart.
        if (region.size || line == separatorLine)
            regions << region;
    }
    return regions;
}

void savePresetRegions(const QList<PresetRegion> &regions)
{
    QStringList lines = linesOf(regions);
    removeDuplicateLines(lines);
    Settings::instance()->setValue(keys::snipPresetRegions, lines);
}

QList<PresetRegion> loadPresetRegions()
{
    return presetRegionsFromLines(Settings::instance()->value(keys::snipPresetRegions).toStringList());
}

// Compares whole lines: a second "300 200" goes, but "300 200 banner" stays beside the first.
void removeDuplicateLines(QStringList &lines)
{
    QSet<QString> seen;
    lines.removeIf([&seen](const QString &line) {
        if (line == separatorLine)
            return false;
        const bool isRepeated = seen.contains(line);
        seen.insert(line);
        return isRepeated;
    });
}
