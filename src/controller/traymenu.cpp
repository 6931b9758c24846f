#include "controller/traymenu.h"

#include "app/applog.h"
#include "app/commandwords.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/commandtables.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/widgets/cvmenu.h"
#include "ui/windows/menubackdrop.h"
#include "ui/windows/pointerfinder.h"
#include "updater/updatechecker.h"
#include "utils/files/diskguard.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"
#include "utils/system/session.h"

#include <QDesktopServices>
#include <QGuiApplication>
#include <QPointer>
#include <QUrl>

namespace {

const QString snipHotkey = QStringLiteral("snip");
const QString pasteHotkey = QStringLiteral("paste");

QString withEllipsis(const QString &text) { return text + QStringLiteral("..."); }

void openFile(const QString &path) { QDesktopServices::openUrl(QUrl::fromLocalFile(path)); }

QString configFileOfSettings()
{
    const QString pattern = Settings::instance()->value(keys::config).toString();
    const QString path = expandFileNamePattern(pattern, true, false, true, false);
    return askDisk(path, [path] { return existingFilePath(path, homeConfigDir()); }).value_or(QString());
}

} // namespace

TrayMenu::TrayMenu(const HotkeyRegistry &hotkeys, QWidget *parent) : QMenu(parent), m_hotkeys(hotkeys)
{
    setFocusPolicy(Qt::StrongFocus);
    MenuBackdrop::addTo(this);
    const auto refreshUpdate = [this] { refreshEntry(this, updateEntry()); };
    connect(UpdateChecker::instance(), &UpdateChecker::feedCheckingStarted, this, refreshUpdate);
    connect(UpdateChecker::instance(), &UpdateChecker::finishedFeedChecking, this, refreshUpdate);

    constexpr int updateDelay = 100; // many changes come together
    m_updateTimer.setSingleShot(true);
    m_updateTimer.setInterval(updateDelay);
    connect(&m_updateTimer, &QTimer::timeout, this, [this] {
        if (!isVisible())
            build(enhanced);
    });
    connect(&hotkeys, &HotkeyRegistry::changed, this, &TrayMenu::updateLater);
    connect(&hotkeys, &HotkeyRegistry::loaded, this, &TrayMenu::updateLater);
    connect(Settings::instance(), &Settings::settingUpdated, this, &TrayMenu::updateLater);
    connect(Themer::instance(), &Themer::updateLanguage, this, &TrayMenu::updateLater);
}

void TrayMenu::popupForCommand(bool fromTrayIcon)
{
    // The Shift key may belong to the hotkey that led here.
    m_shiftSelectsEnhanced = fromTrayIcon;
    // The panel opens the menu itself, but not each one can do it on Wayland. Those ask for it.
    if (!fromTrayIcon || isWaylandSession())
        connect(PointerFinder::start(), &PointerFinder::found, this, [this](const QPoint &place) { popup(place); });
}

void TrayMenu::updateContent()
{
    const bool isShiftHeld = m_shiftSelectsEnhanced && QGuiApplication::queryKeyboardModifiers() & Qt::ShiftModifier;
    m_shiftSelectsEnhanced = true;
    build(enhanced || isShiftHeld);
}

void TrayMenu::updateLater()
{
    if (!m_updateTimer.isActive())
        m_updateTimer.start();
}

void TrayMenu::build(bool isEnhanced)
{
    const MenuEntry separator;
    Entries entries = isEnhanced ? hotkeyCommands() : basicCommands();
    entries << separator << hotkeySwitch() << separator << imageEntries(isEnhanced) << separator
            << command(withEllipsis(tr("Preferences")), CmdMode::OpenPreferences) << developerMenu()
            << command(tr("Help"), CmdMode::Docs) << updateEntry() << separator;
    if (isEnhanced)
        entries << command(tr("Restart"), CmdMode::Restart);
    entries << command(tr("Exit"), CmdMode::Exit);
    showEntries(this, entries);
}

MenuEntry TrayMenu::command(const QString &text, CmdMode mode, int groupIndex)
{
    CommandLine command(mode);
    command.groupIndex = groupIndex;
    return {.id = QStringLiteral("%1 %2").arg(int(mode)).arg(groupIndex), .text = text, .run = [this, command] {
                emit commandTriggered(command);
            }};
}

// The hotkey itself works everywhere, also while the menu is open.
MenuEntry TrayMenu::commandText(const QString &text, const QString &command, const QString &hotkeyId)
{
    return {.id = command,
            .text = text,
            .run = [this, command] { emit commandTextTriggered(command); },
            .shortcut = QKeySequence(m_hotkeys.hotkeyText(hotkeyId), QKeySequence::NativeText)};
}

TrayMenu::Entries TrayMenu::basicCommands()
{
    return {commandText(tr("Snip"), "snip", snipHotkey), commandText(tr("Paste"), "paste", pasteHotkey),
            command(tr("Clear snip history"), CmdMode::ClearSnipHistory)};
}

TrayMenu::Entries TrayMenu::hotkeyCommands()
{
    Entries entries;
    const QStringList ids = Settings::instance()->value(keys::hotkeyAll).toStringList();
    for (const QString &id : ids) {
        const QStringList data = Settings::instance()->value(hotkeyDataKey(id)).toStringList();
        const QString name = data.value(0);
        const QString command = data.value(1).trimmed();
        // The switch for the hotkeys has an entry of its own.
        if (!name.isEmpty() && !command.isEmpty() && command.compare(commandwords::toggleHotkeys, Qt::CaseInsensitive))
            entries << commandText(asMenuText(translateHidden(name)), command, id);
    }
    return entries;
}

MenuEntry TrayMenu::hotkeySwitch()
{
    MenuEntry entry = command(tr("Disable hotkeys"), CmdMode::ToggleHotkeys);
    entry.checked = !hotkeysEnabled();
    return entry;
}

TrayMenu::Entries TrayMenu::imageEntries(bool isEnhanced)
{
    QList<ImageGroupInfo> groups;
    emit requestImageGroupsInfo(groups);
    PinnedImages images;
    emit requestPinnedImages(images);
    const bool hasGroups = Settings::instance()->value(keys::autoBackup).toBool();

    Entries entries;
    if (hasGroups)
        entries << groupMenu(groups);
    if (hasGroups && images.offScreenCount > 0)
        entries << command(tr("Move off-screen images back (%1)").arg(images.offScreenCount), CmdMode::RecoverImages);
    const auto current = std::find_if(groups.begin(), groups.end(), std::mem_fn(&ImageGroupInfo::isCurrent));
    if ((!hasGroups || !isEnhanced) && current != groups.end() && current->pasterCount > 0)
        entries << command(images.areShown ? tr("Hide images") : tr("Show images"), CmdMode::ToggleImages);
    return entries;
}

MenuEntry TrayMenu::groupMenu(const QList<ImageGroupInfo> &groups)
{
    Entries entries;
    for (int i = 0; i < groups.size(); ++i) {
        const ImageGroupInfo &group = groups.at(i);
        entries << command(QStringLiteral("%1 (%2)").arg(asMenuText(group.title), QString::number(group.pasterCount)),
                           CmdMode::SwitchGroup, i);
        entries.last().id += group.title; // their order may change
        if (group.isCurrent)
            entries.last().checked = true;
    }
    const MenuEntry separator;
    entries << separator;
    const bool hasEmptyGroup =
        std::any_of(groups.begin(), groups.end(), [](const ImageGroupInfo &group) { return group.pasterCount < 1; });
    if (groups.size() > 1 && hasEmptyGroup)
        entries << command(tr("Remove empty groups"), CmdMode::ClearEmptyGroups);
    entries << command(withEllipsis(tr("New group")), CmdMode::CreateGroup) << separator
            << command(withEllipsis(tr("Group manager")), CmdMode::ShowGroupManager);

    const auto offerActions = [this](QMenu *menu) {
        connect(static_cast<CvMenu *>(menu), &CvMenu::contextMenuRequested, this, &TrayMenu::showGroupActions);
    };
    return {.id = "groups", .text = tr("Image groups"), .entries = entries, .setUp = offerActions};
}

// The menu may be built anew while this small one is open, and the question that follows may be open for long: the
// command runs when no menu is involved any more.
void TrayMenu::showGroupActions(const QPoint &pos, int groupIndex)
{
    QList<ImageGroupInfo> groups;
    emit requestImageGroupsInfo(groups);
    if (groupIndex < 0 || groupIndex >= groups.size())
        return;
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

TrayMenu::Entries TrayMenu::developerMenu() const
{
    if (!Settings::instance()->value(keys::miscDevMode).toBool())
        return {};
    Entries entries{{.id = "config", .text = tr("Open config file"), .run = [] { openFile(configFileOfSettings()); }}};
    const QString logFile = AppLog::instance()->filePath();
    if (!logFile.isEmpty()) {
        entries << MenuEntry{.id = "log", .text = tr("Open log file"), .run = [logFile] { openFile(logFile); }}
                << MenuEntry{.id = "flush", .text = tr("Flush log"), .run = [] { AppLog::instance()->flush(); }};
    }
    return {{.id = "developer", .text = tr("Developer"), .entries = entries}};
}

MenuEntry TrayMenu::updateEntry()
{
    constexpr int newVersionFound = 1;
    const bool isChecking = UpdateChecker::instance()->isCheckingFeed();
    const bool isUpdateReady = Settings::instance()->value(keys::updateStatus).toInt() == newVersionFound;
    QString text = isUpdateReady ? tr("New version available") : tr("Check for updates");
    if (isChecking)
        text = withEllipsis(tr("Checking for updates"));
    return {.id = "update",
            .text = text,
            .run = [] { UpdateChecker::instance()->checkForUpdatesNotSilent(); },
            .isEnabled = !isChecking};
}
