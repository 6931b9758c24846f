#include "preferences/hotkeyrow.h"

#include "hotkey/hotkeyregistry.h"
#include "hotkey/shortcutedit.h"
#include "settings/commandtables.h"
#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "ui/widgets/helpbutton.h"
#include "ui/windows/placement.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QPushButton>

HotkeyRow::HotkeyRow(CommandDialog::Kind kind)
    : edit(new ShortcutEdit), m_kind(kind), m_editButton(new QPushButton), m_name(new QLabel),
      m_helpButton(new QPushButton)
{
    auto *style = new FitContentPushButtonStyle;
    style->setParent(m_editButton);
    m_editButton->setStyle(style);
    m_editButton->setAutoDefault(false);
    m_helpButton->setAutoDefault(false);
    const int iconExtent = qRound(0.75 * smallIconExtent);
    m_editButton->setIconSize({iconExtent, iconExtent});
    setButtonIcon(m_editButton, icons::pencil(iconExtent));
    setupHelpButton(m_helpButton);

    auto *layout = new QHBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    for (QWidget *widget : std::initializer_list<QWidget *>{m_editButton, m_name, m_helpButton})
        layout->addWidget(widget);
    layout->addStretch();

    connect(m_editButton, &QPushButton::clicked, this, &HotkeyRow::openDialog);
    connect(Themer::instance(), &Themer::updateLanguage, this, &HotkeyRow::showTexts);
}

HotkeyRow::~HotkeyRow()
{
    if (m_dialog)
        m_dialog->close();
}

void HotkeyRow::setCommand(const Command &command, const QString &explanation)
{
    m_command = command;
    m_explanation = explanation;
    for (QPushButton *button : {m_editButton, m_helpButton})
        button->setEnabled(isCommandAvailable(command.text));
    showTexts();
}

void HotkeyRow::showTexts()
{
    const QString name = translateHidden(m_command.name);
    constexpr int longestName = 50; // letters
    const QFontMetrics metrics = m_name->fontMetrics();
    const QString shown = metrics.elidedText(name, Qt::ElideRight, longestName * metrics.averageCharWidth());
    m_name->setText(tr("%1:").arg(shown));
    m_name->setToolTip(shown == name ? QString() : name);
    m_editButton->setToolTip(tr("Edit command"));
    m_editButton->setAccessibleName(tr("Edit command"));
    edit->setAccessibleName(name);
    m_helpButton->setToolTip(translateHidden(m_explanation));
    m_helpButton->setVisible(!m_explanation.isEmpty());
}

void HotkeyRow::openDialog()
{
    if (bringToFront(m_dialog))
        return;
    m_dialog = new CommandDialog(window(), m_kind, true);
    const QString shownName = translateHidden(m_command.name);
    m_dialog->setFields(shownName, m_command.text, m_command.ignoredPrograms);
    connect(m_dialog, &CommandDialog::commandReady, this,
            [this, shownName](const QString &name, const QString &text, const QString &ignoredPrograms) {
                // A name that nobody has changed can still be translated.
                emit edited({name == shownName ? m_command.name : name, text, ignoredPrograms});
            });
    connect(m_dialog, &CommandDialog::commandRemoved, this, &HotkeyRow::removed);
    m_dialog->show();
}
