#include "controller/traymenu.h"

#include "app/applog.h"
#include "app/commandwords.h"
#include "binding/hotkeystate.h"
#include "binding/settingbinder.h"
#include "settings/commandtables.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/widgets/cvmenu.h"
#include "ui/windows/widgethelpers.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"

#include <QCursor>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QTimer>
#include <QUrl>

namespace {

const QString snipHotkey = QStringLiteral("snip");
const QString pasteHotkey = QStringLiteral("paste");

// Names that the user typed may hold the mark of a mnemonic.
QString asMenuText(QString text) { return text.replace('&', "&&"); }

QString withEllipsis(const QString &text) { return text + QStringLiteral("..."); }

void openFile(const QString &path) { QDesktopServices::openUrl(QUrl::fromLocalFile(path)); }

QString configFileOfSettings()
{
    const QString pattern = Settings::instance()->value(keys::config).toString();
    return existingFilePath(expandFileNamePattern(pattern, true, false, true, false), homeConfigDir());
}

} // namespace

TrayMenu::TrayMenu(QWidget *parent) : QMenu(parent) { setFocusPolicy(Qt::StrongFocus); }

void TrayMenu::popupForCommand(bool fromTrayIcon)
{
    // The Shift key may belong to the hotkey that led here.
    m_shiftSelectsEnhanced = fromTrayIcon;
    if (!fromTrayIcon)
        QTimer::singleShot(1, this, [this] { popup(QCursor::pos()); });
}

void TrayMenu::updateContent()
{
    clearMenuDeep(this);
    const bool isEnhanced =
        enhanced || (m_shiftSelectsEnhanced && QGuiApplication::queryKeyboardModifiers() & Qt::ShiftModifier);
    if (isEnhanced)
        addHotkeyCommands();
    else
        addBasicCommands();
    addSeparator();
    addHotkeySwitch();
    addSeparator();

    QList<ImageGroupInfo> groups;
    emit requestImageGroupsInfo(groups);
    if (Settings::instance()->value(keys::autoBackup).toBool())
        addImageGroups(groups, !isEnhanced);
    else
        addShowEntry(groups);
    addSeparator();

    addCommand(this, withEllipsis(tr("Preferences")), CmdMode::OpenPreferences);
    if (Settings::instance()->value(keys::miscDevMode).toBool())
        addDeveloperMenu();
    addCommand(this, tr("Help"), CmdMode::Docs);
    addUpdateEntry();
    addSeparator();
    if (isEnhanced)
        addCommand(this, tr("Restart"), CmdMode::Restart);
    addCommand(this, tr("Exit"), CmdMode::Exit);
    m_shiftSelectsEnhanced = true;
}

// The shortcut only tells the key: the hotkey itself works everywhere, also while the menu is open.
QAction *TrayMenu::addEntry(QMenu *menu, const QString &text, const QKeySequence &shortcut)
{
    QAction *action = menu->addAction(text);
    action->setShortcut(shortcut);
    action->setShortcutContext(Qt::WidgetShortcut);
    return action;
}

void TrayMenu::addCommand(QMenu *menu, const QString &text, CmdMode mode, int groupIndex)
{
    CommandLine command(mode);
    command.groupIndex = groupIndex;
    connect(addEntry(menu, text), &QAction::triggered, this, [this, command] { emit commandTriggered(command); });
}

void TrayMenu::addCommandText(const QString &text, const QString &command, const QString &hotkeyId)
{
    const QKeySequence shortcut(SettingBinder::hotkeyText(hotkeyId), QKeySequence::NativeText);
    connect(addEntry(this, text, shortcut), &QAction::triggered, this,
            [this, command] { emit commandTextTriggered(command); });
}

void TrayMenu::addBasicCommands()
{
    addCommandText(tr("Snip"), "snip", snipHotkey);
    addCommandText(tr("Paste"), "paste", pasteHotkey);
    addCommand(this, translateHidden("Clear snip history"), CmdMode::ClearSnipHistory);
}

void TrayMenu::addHotkeyCommands()
{
    const QStringList ids = Settings::instance()->value(keys::hotkeyAll).toStringList();
    for (const QString &id : ids) {
        const QStringList data = Settings::instance()->value(hotkeyDataKey(id)).toStringList();
        const QString name = data.value(0);
        const QString command = data.value(1).trimmed();
        // The switch for the hotkeys has an entry of its own.
        if (!name.isEmpty() && !command.isEmpty() && command.compare(commandwords::toggleHotkeys, Qt::CaseInsensitive))
            addCommandText(asMenuText(translateHidden(name)), command, id);
    }
}

void TrayMenu::addHotkeySwitch()
{
    QAction *action = addEntry(this, tr("Disable hotkeys"));
    action->setCheckable(true);
    action->setChecked(!hotkeysEnabled());
    connect(action, &QAction::triggered, this, [this] { emit commandTriggered(CommandLine(CmdMode::ToggleHotkeys)); });
}

void TrayMenu::addImageGroups(const QList<ImageGroupInfo> &groups, bool withShowEntry)
{
    auto *menu = new CvMenu(tr("Image groups"), this);
    addMenu(menu);
    for (int i = 0; i < groups.size(); ++i) {
        const ImageGroupInfo &group = groups.at(i);
        addCommand(menu, QStringLiteral("%1 (%2)").arg(asMenuText(group.title), QString::number(group.pasterCount)),
                   CmdMode::SwitchGroup, i);
        menu->actions().constLast()->setCheckable(group.isCurrent);
        menu->actions().constLast()->setChecked(group.isCurrent);
    }
    connect(menu, &CvMenu::contextMenuRequested, this, [this, count = groups.size()](const QPoint &pos, int index) {
        if (index >= 0 && index < count)
            showGroupActions(pos, index);
    });
    menu->addSeparator();

    PinnedImages images;
    emit requestPinnedImages(images);
    if (images.offScreenCount > 0)
        addCommand(this, tr("Move %1 off-screen image(s) back").arg(images.offScreenCount), CmdMode::RecoverImages);
    if (withShowEntry)
        addShowEntry(groups);
    const bool hasEmptyGroup =
        std::any_of(groups.begin(), groups.end(), [](const ImageGroupInfo &group) { return group.pasterCount < 1; });
    if (groups.size() > 1 && hasEmptyGroup)
        addCommand(menu, tr("Remove empty groups"), CmdMode::ClearEmptyGroups);
    addCommand(menu, withEllipsis(tr("New group")), CmdMode::CreateGroup);
    menu->addSeparator();
    addCommand(menu, withEllipsis(tr("Group manager")), CmdMode::ShowGroupManager);
}

void TrayMenu::addShowEntry(const QList<ImageGroupInfo> &groups)
{
    const auto current = std::find_if(groups.begin(), groups.end(), std::mem_fn(&ImageGroupInfo::isCurrent));
    if (current == groups.end() || current->pasterCount < 1)
        return;
    PinnedImages images;
    emit requestPinnedImages(images);
    addCommand(this, images.areShown ? tr("Hide images") : tr("Show images"), CmdMode::ToggleImages);
}

// The menu may be built anew while this small one is open, and the question that follows may be open for long: the
// command runs when no menu is involved any more.
void TrayMenu::showGroupActions(const QPoint &pos, int groupIndex)
{
    const QPointer<TrayMenu> self(this);
    CommandLine command(CmdMode::None);
    {
        QMenu menu;
        const QAction *rename = menu.addAction(tr("Rename"));
        menu.addAction(tr("Remove"));
        const QAction *chosen = menu.exec(pos);
        if (chosen)
            command.mode = chosen == rename ? CmdMode::RenameGroup : CmdMode::RemoveGroup;
    }
    if (!self || command.mode == CmdMode::None)
        return;
    command.groupIndex = groupIndex;
    if (command.mode == CmdMode::RemoveGroup)
        hide();
    QTimer::singleShot(0, this, [this, command] { emit commandTriggered(command); });
}

void TrayMenu::addDeveloperMenu()
{
    auto *menu = new CvMenu(tr("Developer"), this);
    addMenu(menu);
    connect(addEntry(menu, tr("Open config file")), &QAction::triggered, this,
            [file = configFileOfSettings()] { openFile(file); });
    const QString logFile = AppLog::instance()->filePath();
    if (logFile.isEmpty())
        return;
    connect(addEntry(menu, tr("Open log file")), &QAction::triggered, this, [logFile] { openFile(logFile); });
    connect(addEntry(menu, tr("Flush log")), &QAction::triggered, this, [] { AppLog::instance()->flush(); });
}

void TrayMenu::addUpdateEntry()
{
    constexpr int newVersionFound = 1;
    const bool isUpdateReady = Settings::instance()->value(keys::updateStatus).toInt() == newVersionFound;
    const QAction *action = addEntry(this, isUpdateReady ? tr("New version available") : tr("Check for updates"));
    connect(action, &QAction::triggered, this, &TrayMenu::updateCheckRequested);
}
