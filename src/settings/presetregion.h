#pragma once

#include <QList>
#include <QPoint>
#include <QRect>
#include <QSize>
#include <QString>
#include <QStringList>
#include <optional>

// An entry of the user's list of sizes and areas to snip. As a line of text: "width height" or
// "left top width height", then a name if it has one; "---" is a separator.
struct PresetRegion
{
    std::optional<QPoint> topLeft;
    std::optional<QSize> size; // none: a separator
    std::optional<QString> name;

    PresetRegion() = default;
    explicit PresetRegion(const QSize &size);
    explicit PresetRegion(const QRect &rect);
    static PresetRegion fromText(const QString &line);
    QString toText() const;
    QString displayText() const;
};

QString presetRegionsToText(const QList<PresetRegion> &regions);
QList<PresetRegion> presetRegionsFromText(const QString &text);
QList<PresetRegion> presetRegionsFromLines(QStringList lines);
void savePresetRegions(const QList<PresetRegion> &regions);
QList<PresetRegion> loadPresetRegions();
void removeDuplicateLines(QStringList &lines); // keeps all separators
