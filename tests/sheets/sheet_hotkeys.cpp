/*
 * Builds a form with one labelled row per editor state, shows it and saves a grab of the window to
 * the path given as first argument. Two local lambdas create the rows, and the settings are
 * initialised before any editor exists. The exit code is 1 if the window doesn't appear, no path
 * is given or saving fails.
 */
#include "hotkey/globalshortcut.h"
#include "hotkey/mouseactionedit.h"
#include "hotkey/shortcutedit.h"
#include "settings/globals.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"

#include <QApplication>
#include <QFormLayout>
#include <QTest>
#include <QWidget>

// Draws the hotkey and mouse action editors in all their states.
int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    Settings::init({});

    QWidget sheet;
    auto *layout = new QFormLayout(&sheet);
    const auto addHotkey = [&](const QString &label, const QKeySequence &keys) {
        auto *edit = new ShortcutEdit(&sheet);
        const auto hotkey = std::make_shared<GlobalShortcut>(keys);
        edit->retranslateUi();
        edit->share(hotkey);
        layout->addRow(label, edit);
        // Returned so that a caller can still change the hotkey after the editor has received it,
        // as the paused row does.
        return hotkey;
    };
    addHotkey("Held", QKeySequence("Ctrl+Shift+F3"));
    // Uses the same keys as the row above in a second GlobalShortcut, so the order of these two
    // rows matters.
    addHotkey("Refused", QKeySequence("Ctrl+Shift+F3"));
    addHotkey("Paused", QKeySequence("F1"))->setPaused(true);
    addHotkey("Empty", {});

    const auto addMouseAction = [&](const QString &label, int parts, int code) {
        auto *edit = new MouseActionEdit(&sheet);
        edit->setup(parts);
        edit->setValue(code);
        layout->addRow(label, edit);
    };
    addMouseAction("One modifier", MouseActionPart::Modifier1, 3);
    // The parts are flags and can be combined with a bitwise or.
    addMouseAction("Two modifiers", MouseActionPart::Modifier1 | MouseActionPart::Modifier2, 25);
    addMouseAction("Modifier and gesture", MouseActionPart::Modifier1 | MouseActionPart::Action, 48);

    sheet.show();
    if (!QTest::qWaitForWindowExposed(&sheet))
        return 1;
    QTest::qWait(100);
    return argc > 1 && sheet.grab().save(argv[1]) ? 0 : 1;
}
