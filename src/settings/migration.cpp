/*
 * Turns entries of an outdated form in a settings file into current settings and removes entries
 * that are no longer wanted. A conversion takes its old entry out of the file, works out the new
 * value and hands it to the target's store; where the result depends on another setting, it asks
 * the target's value. The settings must therefore be loaded before migrateLegacyEntries runs, and
 * a stored value must be readable at once. cleanObsoleteEntries works on the file alone and has to
 * run before the settings are read from it.
 */
#include "settings/migration.h"

#include "app/destination.h"
#include "settings/configfile.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"

#include <QColor>
#include <QSize>
#include <algorithm>
#include <array>
#include <optional>

namespace {

// The value is carried over unchanged, so a setting whose meaning or unit differs needs a
// conversion of its own.
struct MovedKey
{
    QString oldKey;
    QString newKey; // empty: the entry is only dropped
};

// A size larger than the number of rows would add rows with empty keys, so change both together.
const std::array<MovedKey, 25> movedKeys{{
    {"Snip/mask", keys::snipMaskColor},
    {"Snip/anchor_color", keys::snipAnchorBorderColor},
    {"Snip/history_size", keys::snipMaxRecords},
    {"Snip/area_history_size", keys::snipMaxAreas},
    {"Snip/line_width", keys::snipBorderWidth},
    {"Snip/shutter_sound", keys::snipSoundFile},
    {"Snip/auto_detect", keys::snipDetectWindows},
    {"Snip/detect_elements", keys::snipDetectUiElements},
    {"Snip/radius", keys::snipCornerRadius},
    {"Paste/text_width", keys::pasteMaxTextLineWidth},
    {"Paste/html_color", keys::pasteTextColor},
    {"Paste/html_margin", keys::pasteTextMargin},
    {"Paste/html_font", keys::pasteTextFont},
    {"Paste/opacity", keys::paste2DefaultOpacity},
    {"Paste/shadow", keys::paste2ShowShadow},
    {"Paste/smooth", keys::paste2SmoothScaling},
    {"Paste/closed_images", keys::paste2MaxHidden},
    {"Output/quality", keys::outputImageQuality},
    {"Output/name_pattern", keys::outputFileNamePattern},
    {"Interface/accent_color", keys::interfaceThemeColor},
    {"Interface/ui_font", keys::interfaceFont},
    {"Control/corner_size", keys::controlHotCornerSize},
    {"Update/beta", keys::updateIncludeBeta},
    {"ui_language", keys::language},
    {"window_geometry", QString()},
}};

// Without this entry in the file the old mouse actions are left as they are.
const QString mouseActionMarker = "Paste/has_mouse_actions";
const std::array<QString, 3> mouseActionNames{"close", "reset", "thumbnail"};
// Each name is part of an old and a new key: enter_key leads from Snip/enter_key_action to
// Snip/enter_key_output.
const std::array<QString, 3> outputActionNames{"enter_key", "double_click", "middle_click"};

const QString clearedHotkeysMarker = "hotkeys_cleared";
const QString trialAccount = "trial";
const std::array<QString, 14> recognitionAccountKeys{
    keys::ocrProvider,         keys::ocrBaiduApi,           keys::ocrBaiduLang,    keys::ocrBaiduApiKey,
    keys::ocrBaiduSecretKey,   keys::ocrTencentApi,         keys::ocrTencentLang,  keys::ocrTencentSecretId,
    keys::ocrTencentSecretKey, keys::ocrOcrspaceEngine,     keys::ocrOcrspaceLang, keys::ocrOcrspaceApiKey,
    keys::ocrTesseractOptions, keys::ocrTesseractExecutable};

// Reads and removes in one go, so that a conversion can't leave its old entry behind. An entry
// that is false or empty still counts as found.
std::optional<QVariant> take(ConfigFile &file, const QString &key)
{
    if (!file.contains(key))
        return std::nullopt;
    const QVariant value = file.value(key);
    file.remove(key);
    return value;
}

void migrateMovedKeys(ConfigFile &file, const MigrationTarget &target)
{
    for (const MovedKey &moved : movedKeys) {
        const std::optional<QVariant> value = take(file, moved.oldKey);
        // The entry is out of the file by now even if nothing is stored, which is how a row
        // without a new key drops it. An invalid value is held back, as store would write it to
        // the file although the settings refuse it.
        if (value && value->isValid() && !moved.newKey.isEmpty())
            target.store(moved.newKey, *value);
    }
}

// Joins a modifier and a gesture into one code: Ctrl and gesture 1 are both digit 1, so the result
// is 1 * 23 + 1 = 24.
void migrateMouseActions(ConfigFile &file, const MigrationTarget &target)
{
    if (!file.contains(mouseActionMarker))
        return;
    for (const QString &name : mouseActionNames) {
        const QString modifierKey = QStringLiteral("Paste/%1_modifier").arg(name);
        const QString gestureKey = QStringLiteral("Paste/%1_gesture").arg(name);
        // Both halves must be there before either is taken: the results of take are used below
        // without a check.
        if (!file.contains(modifierKey) || !file.contains(gestureKey))
            continue;
        const int modifier = take(file, modifierKey)->toInt();
        const int gesture = take(file, gestureKey)->toInt();
        const int code = encodeMouseAction(MouseActionPart::Modifier1 | MouseActionPart::Action,
                                           Qt::KeyboardModifiers(modifier), gesture);
        target.store(QStringLiteral("Hotkey2/mouse_action_for_%1").arg(name), qlonglong(code));
    }
}

void migrateSwitches(ConfigFile &file, const MigrationTarget &target)
{
    // Comes after the moved keys, so that a shadow switched off here prevails over the value from
    // Paste/shadow. Taking happens in the condition, so the switch leaves the file even when it
    // asks for no change.
    if (const auto withShadow = take(file, "Output/with_shadow"); withShadow && !withShadow->toBool()) {
        target.store(keys::outputShadowWidth, 0);
        target.store(keys::paste2ShowShadow, false);
    }
    if (const auto showLines = take(file, "Snip/show_auxiliary_lines"))
        target.store(keys::snipDisableAuxiliaryLines, !showLines->toBool());
    if (const auto follow = take(file, "Interface/theme_follows_tray"); follow && follow->toBool()) {
        QColor color(target.value(keys::interfaceTrayColor).toString());
        // Only a partly transparent tray color becomes the theme color, made opaque: #80ff0000 is
        // stored as #ffff0000.
        if (color.alpha() != 0 && color.alpha() != 255) {
            color.setAlpha(255);
            target.store(keys::interfaceThemeColor, color.name(QColor::HexArgb));
        }
    }
    // A tip that was switched off becomes a set bit. The bits are read anew for each tip, so that
    // both together give 0x1 | 0x2 = 3.
    const auto markTipRead = [&](const QString &oldKey, uint tip) {
        if (const auto show = take(file, oldKey); show && !show->toBool())
            target.store(keys::readTips, target.value(keys::readTips).toUInt() | tip);
    };
    markTipRead("Interface/show_first_tip", 0x1);
    markTipRead("Interface/show_second_tip", 0x2);
    if (const auto hexOnly = take(file, "Interface/hex_only"); hexOnly && hexOnly->toBool())
        target.store(keys::interfaceColorValues, "HEX");
}

void migrateChoices(ConfigFile &file, const MigrationTarget &target)
{
    static const QStringList trayCommands{"snip", "paste", "toggle-images", "open-preferences"};
    if (const auto choice = take(file, "Control/tray_action")) {
        // The old choice counts from 1: 1 gives "snip", 4 gives "open-preferences". With 0, 5 or a
        // text that is no number nothing is stored.
        const int index = choice->toInt() - 1;
        if (index >= 0 && index < trayCommands.size())
            target.store(keys::controlTrayLeftClick, trayCommands.at(index));
    }
    if (const auto hides = take(file, "Paste/esc_hides"); hides && hides->toBool())
        target.store(keys::pasteEscAction, 1);
}

// Takes a QSize or a text such as "800 600". Without exactly two words the size is invalid, and a
// word that is no number counts as 0; the caller drops both.
QSize sizeOf(const QVariant &value)
{
    if (value.typeId() == QMetaType::QSize)
        return value.toSize();
    const QStringList numbers = value.toString().split(' ', Qt::SkipEmptyParts);
    return numbers.size() == 2 ? QSize(numbers.at(0).toInt(), numbers.at(1).toInt()) : QSize();
}

void migratePresetSizes(ConfigFile &file, const MigrationTarget &target)
{
    // Once this entry is out of the file, later loads leave the regions alone.
    if (!take(file, "Snip/use_preset_sizes"))
        return;
    QStringList regions;
    for (const QVariant &preset : target.value(keys::snipPresetSizes).toList()) {
        const QSize size = sizeOf(preset);
        if (size.width() > 0 && size.height() > 0)
            regions << QStringLiteral("%1 %2").arg(size.width()).arg(size.height());
    }
    // Without a usable size the regions that are already set stay.
    if (!regions.isEmpty())
        target.store(keys::snipPresetRegions, regions);
}

void migrateSaveFolder(ConfigFile &file, const MigrationTarget &target, const QString &oldKey, const QString &newKey)
{
    if (const auto folder = take(file, oldKey)) {
        const QString pattern = target.value(keys::outputFileNamePattern).toString();
        // One call with both texts fills the places in a single pass; chained calls would take a
        // %1 inside the folder's name for a place to fill.
        target.store(newKey, QStringLiteral("%1/%2").arg(folder->toString(), pattern));
    }
}

int outputOfAction(int action)
{
    switch (action) {
    case 1:
        return int(DestinationFlag::Clipboard);
    case 2:
        return int(DestinationFlag::Pin);
    case 3:
        return int(DestinationFlag::FileDialog);
    case 4:
        return int(DestinationFlag::QuickSave);
    // No flag is set for an unknown number.
    default:
        return 0;
    }
}

} // namespace

void migrateLegacyEntries(ConfigFile &file, const MigrationTarget &target)
{
    // Has to be first, as later steps read or replace what it stores: the save folders need the
    // name pattern, and the switches may set the shadow and the theme color again.
    migrateMovedKeys(file, target);
    migrateMouseActions(file, target);
    migrateSwitches(file, target);
    migrateChoices(file, target);
    migratePresetSizes(file, target);
    migrateSaveFolder(file, target, "Output/quick_save_folder", keys::outputQuickSavePath);
    migrateSaveFolder(file, target, "Output/auto_save_folder", keys::outputAutoSavePath);
    for (const QString &name : outputActionNames) {
        if (const auto action = take(file, QStringLiteral("Snip/%1_action").arg(name)))
            target.store(QStringLiteral("Snip/%1_output").arg(name), outputOfAction(action->toInt()));
    }
}

void cleanObsoleteEntries(ConfigFile &file)
{
    const QStringList hotkeys = file.keysOfGroup("Hotkey");
    // Joining the parts makes a list of empty texts count as empty too. An empty group would also
    // pass this test, hence the separate check below.
    const bool allEmpty = std::all_of(hotkeys.begin(), hotkeys.end(), [&](const QString &key) {
        return file.value(key).toStringList().join(QString()).isEmpty();
    });
    if (!hotkeys.isEmpty() && allEmpty && file.value(clearedHotkeysMarker).toBool()) {
        for (const QString &key : hotkeys)
            file.remove(key);
        // With the marker gone, hotkeys that are emptied later stay as they are.
        file.remove(clearedHotkeysMarker);
    }

    // The account must match as a whole, the two addresses need only contain the word. One hit
    // removes all the keys of the list, and loading then uses their built-in values.
    if (file.value("OCR/account").toString() == trialAccount ||
        file.value("OCR/recognition_url").toString().contains(trialAccount) ||
        file.value("OCR/token_url").toString().contains(trialAccount)) {
        for (const QString &key : recognitionAccountKeys)
            file.remove(key);
    }
}
