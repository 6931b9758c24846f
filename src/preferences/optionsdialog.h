#pragma once

#include <QColor>
#include <QDialog>
#include <QList>
#include <QPointer>
#include <functional>
#include <memory>

class CommandDialog;
class HotkeyRegistry;
class LocalShortcutContainer;
class MouseActionEdit;
class QComboBox;
class QPushButton;
class TabFitter;
class Ui_optionsdialog;
struct Choice;
using Ui_OptionsDialog = Ui_optionsdialog;

// The preferences window, with one source file for each group of pages. Made when it is first opened, owned by the
// controller. Each control acts at once.
class OptionsDialog : public QDialog
{
    Q_OBJECT

public:
    explicit OptionsDialog(const HotkeyRegistry &hotkeys, QWidget *parent = nullptr);
    ~OptionsDialog() override;

    // Hands the colours to the toolbar of the capture window or to those of the pinned ones.
    std::function<void(const QList<QColor> &colors, bool pinned)> applyPalette;

public slots:
    void show();
    void fitSize(); // after rows have come or gone
    void retranslateUi();
    void updateLanguage(int index);
    void updateHtmlStyle();
    void updateTrayColorWidgets();
    void updateCopyAsFileTrigger();

    // Hotkeys and commands
    void initGlobalHotkeyOptions();
    void initLocalHotkeyOptions();
    void showAddHotkeyDialog();
    void addCommand(const QString &name, const QString &cmd, const QString &ignoredList);
    void showAddOutputCommmandDialog();
    void addOutputCommand(const QString &name, const QString &cmd);
    void showKeyBindings();

protected:
    void changeEvent(QEvent *event) override;

private:
    void initAllOptions();
    void hideUnsupportedWidgets();
    void setupHelpButtons();
    void retranslateUiExtra(); // the texts that aren't in the form
    void explainControls();
    // Shows a setting now and after each change, in controls that the binder can't serve.
    void follow(const QString &key, const std::function<void()> &show);
    void setupPlayButton(QPushButton *button, const QString &soundKey);
    void showTip(const QString &text); // beside the pointer

    // General
    void initGeneralOptions();
    void initLogOptions();
    void openLogFile();
    void detectLangFiles();
    bool confirmConfigFileSwitch();
    void applyConfigFileLocation();

    // Interface
    void initInterfaceOptions();
    void showTrayMode();
    void initColorValues();
    void showColorValues();
    void initColorButtons();
    void showPalette();
    void updatePaletteMenu();
    void exportPalette();
    void importPalette();

    // Snip, paste
    void initSnipOptions();
    void initPasteOptions();
    void askForBackground(int formerMode);
    void initConversionOptions();
    void updateTextToImagePreview();

    // Output
    void initOutputOptions();
    bool checkFileName(const QString &pattern);
    void updateNamePreviews();
    void initOcrOptions();
    void bindOcrService(int provider, const QString &apiKey, QComboBox *apis, const QList<Choice> &choices,
                        const QString &languageKey, QComboBox *languages);
    void showProviderPage();
    void updateTesseractPreview();

    // Control
    void initHotkey2Options();
    static void setupImageAction(MouseActionEdit *edit);
    void initControlOptions();
    void updateHotCornerWidgets();
    void updateHotCornerPreview(const QWidget *focused);
    void updateCommandPresetMenus();

    // Update, about
    void initUpdateOptions();
    void updateProxyWidgets();
    void showUpdateCheck(); // whether one is running
    void retranslateAbout();
    void buildAboutHtml();

    const HotkeyRegistry &m_hotkeys;
    std::unique_ptr<Ui_OptionsDialog> ui;
    TabFitter *m_fitter;
    bool m_wasShown = false;
    LocalShortcutContainer *m_userCommands;
    QPointer<CommandDialog> m_addHotkeyDialog;
    QPointer<CommandDialog> m_addUserCommandDialog;
    QPointer<QDialog> m_keyBindingDialog;
    int m_tesseractPreview = 0; // number of the last one
    int languageIndex = 0;      // of the language in use
};
