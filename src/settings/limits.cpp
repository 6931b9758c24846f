/*
 * Decides which values a setting may take and replaces those it may not. withinLimits tries the
 * kinds in turn, and the first that fits decides: a colour has to be readable, a key with choices
 * has to hold one of them, and a number is clamped to the range from rangeOf, if there is one.
 * What can't be used at all gives way to the built-in value. The tables are static locals, filled
 * at the first call and only read after that.
 */
#include "settings/limits.h"

#include "app/destination.h"
#include "settings/globals.h"
#include "settings/keys.h"

#include <QColor>
#include <QHash>
#include <QSet>
#include <algorithm>
#include <cmath>

namespace {

// In milliseconds, whereas day counts seconds; a range must use the one that fits its key's unit.
constexpr int second = 1000;
constexpr int day = 24 * 60 * 60;

const QHash<QString, SettingRange> &ranges()
{
    static const QHash<QString, SettingRange> table{
        {keys::interfaceMagnifierPixelScale, {4, 16}},
        {keys::interfaceMaxPens, {1, 5}},
        {keys::snipMaxRecords, {0, 1000}},
        {keys::snipMaxAreas, {1, 100}},
        {keys::snipBorderWidth, {0, 100}},
        {keys::snipCornerRadius, {-5000, 5000}},
        {keys::snipAnchorsThreshold, {0, 100000}},
        {keys::snipCtrlCMinInterval, {0, 10 * second}},
        {keys::pasteMaxTextLineWidth, {0, 10000}},
        {keys::pasteMaxWindowSize, {100, 100000}},
        {keys::pasteMagneticAttachThreshold, {0, 1000}},
        {keys::paste2MaxHidden, {0, 100}},
        {keys::paste2DefaultOpacity, {10, 100}},
        {keys::controlHotCornerTriggerDelay, {10, 2 * second}},
        {keys::controlHotCornerTimerInterval, {10, 2 * second}},
        {keys::outputShadowWidth, {0, 200}},
        {keys::outputBorderWidth, {0, 100}},
        {keys::outputImageQuality, {-1, 100}},
        {keys::outputImageQualityPng, {-1, 100}},
        {keys::outputImageQualityJpg, {-1, 100}},
        {keys::outputImageQualityJpeg, {-1, 100}},
        {keys::outputImageQualityWebp, {-1, 100}},
        {keys::outputImageQualityBmp, {-1, 100}},
        {keys::updateCheckInterval, {1, 100}},
        {keys::updateProxyPort, {0, 65535}},
        {keys::miscReloadConfigIntervalSec, {0, day}},
        {keys::miscSaveConfigIntervalSec, {0, day}},
        {keys::miscDoubleTapInterval, {0, 10 * second}},
        {keys::miscAutoDownloadMaxImageSizeMb, {0, 2000}},
    };
    return table;
}

// Maxima for scale one. The table is filled only once, so rangeOf scales them at each call instead
// of finding a scaled number here.
const QHash<QString, SettingRange> &rangesForScaleOne()
{
    static const QHash<QString, SettingRange> table{
        {keys::pasteThumbnailWidth, {1, 500}},
        {keys::pasteThumbnailHeight, {1, 500}},
        {keys::pasteTextMargin, {0, 100}},
        {keys::controlHotCornerSize, {1, 100}},
    };
    return table;
}

const QHash<QString, QVariantList> &choices()
{
    static const QVariantList offAndOn{0, 1};
    static const QVariantList escapeActions{0, 1, 2};
    // Zero or a single destination; any other number falls back to the built-in value in
    // withinLimits.
    static const QVariantList outputs{0, int(DestinationFlag::Clipboard), int(DestinationFlag::Pin),
                                      int(DestinationFlag::FileDialog), int(DestinationFlag::QuickSave)};
    static const QHash<QString, QVariantList> table{
        {keys::outputCopyAsFileTrigger, {1, 2, 0}},
        {keys::snipEnterKeyOutput, outputs},
        {keys::snipDoubleClickOutput, outputs},
        {keys::snipMiddleClickOutput, outputs},
        {keys::snipDefaultShape, {0, 1, 4, 5, 6, 8, 7, 10, 11, 9}},
        {keys::pasteEscAction, escapeActions},
        {keys::pasteShiftEscAction, escapeActions},
        {keys::paste2DefaultBackgroundMode, {0, 1, 2, 3, 4}},
        {keys::hotkeySuperSnip, {0, 1, 2, 4, 3}},
        {keys::hotkey2WheelForZoom, offAndOn},
        {keys::hotkey2KeyForZoom, offAndOn},
        {keys::hotkey2WheelForOpacity, offAndOn},
        {keys::hotkey2KeyForOpacity, offAndOn},
        {keys::hotkey2MouseForSelectionThumbnail, offAndOn},
        {keys::updateProxyType, {2, 0, 3, 1}},
        {keys::ocrProvider, {1, 3, 4, 2}},
        {keys::ocrBaiduApi, {"accurate", "general", "general_basic", "accurate_basic"}},
        {keys::ocrTencentApi, {"general_basic", "general_accurate"}},
        {keys::ocrOcrspaceEngine, {1, 2}},
    };
    return table;
}

// A colour key that is absent here passes withinLimits unread, as long as its built-in value is
// text.
bool isColor(const QString &key)
{
    static const QSet<QString> colors{keys::outputShadowColor,
                                      keys::outputBorderColor,
                                      keys::interfaceThemeColor,
                                      keys::interfaceTrayColor,
                                      keys::snipMaskColor,
                                      keys::snipAnchorBorderColor,
                                      keys::snipColorColor,
                                      keys::pasteShadowColor,
                                      keys::pasteTextColor,
                                      keys::pasteTextBackgroudColor,
                                      keys::paste2CustomBackgroundColor};
    return colors.contains(key);
}

// Asked about the built-in value, as the stored one may have come back as text. A bool doesn't
// count as a number, so settings with a bool stay unchecked.
bool isNumber(const QVariant &value)
{
    const int type = value.typeId();
    return type == QMetaType::Int || type == QMetaType::LongLong || type == QMetaType::Double;
}

} // namespace

std::optional<SettingRange> rangeOf(const QString &key)
{
    if (const auto range = ranges().constFind(key); range != ranges().constEnd())
        return *range;
    // Only the maximum depends on the scale; the minimum stays as written.
    if (const auto range = rangesForScaleOne().constFind(key); range != rangesForScaleOne().constEnd())
        return SettingRange{range->minimum, scaled(range->maximum)};
    return std::nullopt;
}

// An unknown key gives an empty list, which withinLimits takes for no restriction by choice.
QVariantList choicesOf(const QString &key) { return choices().value(key); }

QVariant withinLimits(const QString &key, const QVariant &value, const QVariant &builtIn)
{
    if (isColor(key))
        return QColor(value.toString()).isValid() || value == builtIn ? value : builtIn;
    // No nearest choice is sought: for snipDefaultShape a 2 isn't listed and becomes the built-in
    // value, not 1 or 4.
    if (const QVariantList known = choicesOf(key); !known.isEmpty())
        return known.contains(value) ? value : builtIn;
    if (!isNumber(builtIn))
        return value;

    // Text counts as well: "12" is read as 12.
    bool isRead = false;
    const double number = value.toDouble(&isRead);
    // NaN fails every comparison below and would end up as the maximum, or pass where no range is
    // set.
    if (!isRead || !std::isfinite(number))
        return builtIn;
    const auto range = rangeOf(key);
    // Inside the range the value goes back as it came, text or number, without rounding: for
    // interfaceMaxPens 4.5 stays 4.5, while 9 becomes 5 and 0 becomes 1.
    if (!range || (number >= range->minimum && number <= range->maximum))
        return value;
    return number < range->minimum ? range->minimum : range->maximum;
}
