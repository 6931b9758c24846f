#include "settings/commandtables.h"

#include <QCoreApplication>

namespace {

constexpr char nameContext[] = "GlobalShortcutContainer";
constexpr char presetContext[] = "CommandPresets";

struct Template
{
    const char *command; // null: a separator
    const char *name;
};

constexpr Template templates[] = {
    {"snip", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip")},
    {"snip --full", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip the whole desktop")},
    {"snip --last", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip the last area")},
    {"snip --active-window", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip the active window")},
    {"snip --active-screen", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip the active screen")},
    {"snip --custom", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Custom snip")},
    {"snip --delay 3", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip in 3 seconds")},
    {"snip -o clipboard", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip and copy")},
    {"snip -o quick-save", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip and save")},
    {"snip -o ocr_clipboard", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Snip and recognize text")},
    {"pick-color", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Pick a color")},
    {"barcode-scan", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Scan barcodes")},
    {"whiteboard", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Whiteboard")},
    {"transparent-whiteboard", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Transparent whiteboard")},
    {},
    {"paste", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Paste")},
    {"paste-as-image", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Convert the clipboard to an image")},
    {"paste-as-plain-text", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Convert the clipboard to plain text")},
    {"toggle-images", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Hide/show all images")},
    {"toggle-click-through", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Toggle mouse click-through")},
    {"no-click-through", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Cancel mouse click-through")},
    {},
    {"switch-groups", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Switch to another image group")},
    {"switch-group", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Switch to the next image group")},
    {"create-group", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Create an image group")},
    {"show-group-manager", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Image group manager")},
    {"toggle-hotkeys", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Disable/enable hotkeys")},
    {"toggle-hot-corners", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Disable/enable hot corners")},
    {"open-preferences", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Preferences")},
    {"show-tray-menu", QT_TRANSLATE_NOOP("GlobalShortcutContainer", "Show the tray menu")},
};

struct Preset
{
    const char *command; // null: a separator
    const char *word;
    const char *secondWord = nullptr;
    bool isTool = false;
};

constexpr char toolCategory[] = QT_TRANSLATE_NOOP("CommandPresets", "Tool");
constexpr Preset presets[] = {
    {"snip -o clipboard", QT_TRANSLATE_NOOP("CommandPresets", "Copy")},
    {"snip -o pin", QT_TRANSLATE_NOOP("CommandPresets", "Pin")},
    {"snip -o quick-save", QT_TRANSLATE_NOOP("CommandPresets", "Quick save")},
    {},
    {"tool rectangle", QT_TRANSLATE_NOOP("CommandPresets", "Rectangle"), QT_TRANSLATE_NOOP("CommandPresets", "Ellipse"),
     true},
    {"tool line", QT_TRANSLATE_NOOP("CommandPresets", "Line"), QT_TRANSLATE_NOOP("CommandPresets", "Arrow"), true},
    {"tool pencil", QT_TRANSLATE_NOOP("CommandPresets", "Pencil"), nullptr, true},
    {"tool highlighter", QT_TRANSLATE_NOOP("CommandPresets", "Highlighter"), nullptr, true},
    {"tool mosaic", QT_TRANSLATE_NOOP("CommandPresets", "Mosaic"), QT_TRANSLATE_NOOP("CommandPresets", "Blur"), true},
    {"tool text", QT_TRANSLATE_NOOP("CommandPresets", "Text"), nullptr, true},
    {"tool number", QT_TRANSLATE_NOOP("CommandPresets", "Number"), nullptr, true},
    {"tool magnifier", QT_TRANSLATE_NOOP("CommandPresets", "Magnifier"), nullptr, true},
    {"tool eraser", QT_TRANSLATE_NOOP("CommandPresets", "Eraser"), nullptr, true},
    {},
    {"none", QT_TRANSLATE_NOOP("CommandPresets", "Do nothing")},
};

QString translate(const char *context, const QString &text)
{
    return QCoreApplication::translate(context, text.toUtf8().constData());
}

QString presetName(const Preset &preset, const QString &category)
{
    const QString word = translateHiddenPreset(preset.word);
    if (!preset.isTool)
        return word;
    if (!preset.secondWord)
        return translateHiddenPreset(QT_TRANSLATE_NOOP("CommandPresets", "%1: %2")).arg(category, word);
    return translateHiddenPreset(QT_TRANSLATE_NOOP("CommandPresets", "%1: %2/%3"))
        .arg(category, word, translateHiddenPreset(preset.secondWord));
}

} // namespace

QList<QStringList> commandTemplates()
{
    QList<QStringList> table;
    for (const Template &entry : templates) {
        if (entry.command)
            table << QStringList{entry.command, translateHidden(entry.name)};
        else
            table << QStringList{QString(), QString()};
    }
    return table;
}

QList<QStringList> commandPresets()
{
    const QString category = translateHiddenPreset(toolCategory);
    QList<QStringList> table;
    for (const Preset &entry : presets) {
        if (entry.command)
            table << QStringList{entry.command, presetName(entry, category)};
        else
            table << QStringList{QString(), QString()};
    }
    return table;
}

QString translateHidden(const QString &text) { return translate(nameContext, text); }

QString translateHiddenPreset(const QString &text) { return translate(presetContext, text); }
