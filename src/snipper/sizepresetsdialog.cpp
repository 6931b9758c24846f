#include "snipper/sizepresetsdialog.h"

#include "settings/presetregion.h"
#include "ui/widgets/helpbutton.h"
#include "ui_sizepresetsdialog.h"
#include "utils/images/appicon.h"

SizePresetsDialog::SizePresetsDialog(QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint |
                          Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint),
      m_ui(std::make_unique<Ui::textinputdialog>())
{
    m_ui->setupUi(this);
    setWindowIcon(appIconEx());
    setWindowTitle(tr("Edit presets"));
    m_ui->textEdit->setPlainText(presetRegionsToText(loadPresetRegions()));
    m_ui->textEdit->moveCursor(QTextCursor::End);
    connect(m_ui->okButton, &QPushButton::clicked, this, &SizePresetsDialog::applyText);

    setupHelpButton(m_ui->pb_help);
    m_ui->pb_help->setToolTip(tr("Format:\n"
                                 "• For size: width height\n"
                                 "• For region: left top width height\n"
                                 "\n"
                                 "• Can name your preset by appending the name at the end of the line\n"
                                 "• Can use \"---\" as seperator\n"
                                 "\n"
                                 "Examples:\n"
                                 "500 500\n"
                                 "200 200 100 100\n"
                                 "---\n"
                                 "1280 720 720p\n"
                                 "200 50 20 20 icon"));
}

SizePresetsDialog::~SizePresetsDialog() = default;

void SizePresetsDialog::applyText() { savePresetRegions(presetRegionsFromText(m_ui->textEdit->toPlainText())); }
