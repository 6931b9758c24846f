// Saves a picture of each page of the preferences, and of the dialogs for hotkeys and commands, into a folder.
// QT_ENABLE_HIGHDPI_SCALING=0 QT_FONT_DPI=144 shows them at the scale 1.5. Further arguments: "dark", "long" for longer
// texts, the code of a language such as "de".

#include "hotkey/hotkeyregistry.h"
#include "preferences/optionsdialog.h"
#include "settings/globals.h"
#include "support/longtexts.h"
#include "support/testsettings.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "utils/system/screens.h"
#include "utils/text/translations.h"

#include <QAbstractButton>
#include <QApplication>
#include <QTabWidget>
#include <QTemporaryDir>
#include <QTest>

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QStringList arguments = app.arguments();
    // Declared before everything that uses the settings, so it is destroyed last; its destructor
    // removes the folder and its contents.
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    // The scale comes first, as the extents below are derived from it.
    uiScale = iconUiScale = uiScaleOf(nullptr);
    smallIconExtent = scaled(16);
    // Clearing the lowest bit rounds down to an even number, so an extent of 39 becomes 38 and can
    // be halved without a remainder.
    toolButtonExtent = scaled(32) & ~1;
    swatchExtent = scaled(26) & ~1;
    QApplication::setStyle(new GlobalAppStyle);
    Themer::setThemeColor(systemAccentColor());
    // Each argument is offered as a language, the program name and the folder included.
    for (const QString &argument : arguments)
        loadTranslations(argument);
    LongTexts texts;
    // Qt asks the translator installed last first, so the long texts take precedence. Both this
    // and the dark palette must be in place before the dialog is built.
    if (arguments.contains("long"))
        QCoreApplication::installTranslator(&texts);
    if (arguments.contains("dark")) {
        Themer::setAppDarkMode(true);
        QApplication::setPalette(QPalette(QColor(50, 50, 50)));
    }

    HotkeyRegistry hotkeys;
    hotkeys.load();
    OptionsDialog dialog(hotkeys);
    dialog.show();
    auto *pages = dialog.findChild<QTabWidget *>("tw_options");
    for (int i = 0; i < pages->count(); ++i) {
        pages->setCurrentIndex(i);
        auto *inner = pages->currentWidget()->findChild<QTabWidget *>();
        // A page without inner tabs gets exactly one pass, with j = 0.
        for (int j = 0; j < (inner ? inner->count() : 1); ++j) {
            if (inner)
                inner->setCurrentIndex(j);
            constexpr int animationTime = 700;
            // Keeps the event loop running until the page change has been animated; an earlier
            // grab would catch it half way.
            QTest::qWait(animationTime);
            // Page 2 with its second inner tab becomes "21.png". The first argument must name an
            // existing folder, since save() does not create one.
            dialog.grab().save(QStringLiteral("%1/%2%3.png").arg(arguments.at(1)).arg(i).arg(j));
        }
    }
    for (const char *button : {"pb_addHotkey", "pb_newActionCommand", "pb_keybindings"}) {
        dialog.findChild<QAbstractButton *>(button)->click();
        auto *opened = dialog.findChild<QDialog *>();
        opened->grab().save(QStringLiteral("%1/%2.png").arg(arguments.at(1), button));
        // The next findChild() would find this dialog again if it stayed a child of the
        // preferences.
        delete opened;
    }
    return 0;
}
