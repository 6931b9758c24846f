/*
 * Carries out the commands that carryOut() passes on, and ties groups, pinned windows and the tray
 * to each other. Simple commands are done when their call returns. Making or switching a group
 * only begins there: its future is awaited, and then the outcome is put into the command's work
 * through finished(). connectGroups() must run after the tray icon, the menu, the groups and the
 * pinned windows have been made, and only once, since a second run would double the connections.
 */
#include "app/applog.h"
#include "controller/corvella.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "pins/groupmanagerdialog.h"
#include "pins/groupswitcher.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "snipper/snipper.h"
#include "utils/async/futurechain.h"
#include "utils/async/timerfuture.h"

// The commands for all pinned windows and for the image groups

QFuture<void> Corvella::execPinCommand(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    switch (cli.mode) {
    case CmdMode::ShowImages:
    case CmdMode::HideImages:
        m_pinnedWindows->activatePasters(cli.mode == CmdMode::ShowImages, true);
        break;
    case CmdMode::ToggleImages:
        m_pinnedWindows->showHidePasters();
        break;
    case CmdMode::NoClickThrough:
        m_pinnedWindows->cancelImagesClickThrough();
        break;
    case CmdMode::ToggleClickThrough:
        toggleClickThrough();
        break;
    case CmdMode::RecoverImages:
        m_pinnedWindows->ensurePastersOnScreen();
        break;
    case CmdMode::EmptyGroup:
        m_groups->emptyGroup();
        break;
    case CmdMode::SwitchGroups:
        // The failure is already reported here, so the ordinary finished future below will do.
        if (!PasterOptions::isBackupEnabled()) {
            failCommand(cli, tr("No image groups"), tr("They need \"Auto backup\" in the preferences."));
            break;
        }
        return finished(cli, showGroupSwitcher(), "there are no groups to choose from");
    case CmdMode::SwitchGroup:
        // groupOf() settles which group is meant before anything is switched. Without an index or
        // a title that is the next one, which makes this the counterpart of SwitchGroupPrev.
        return switchGroup(cli, groupOf(cli));
    case CmdMode::SwitchGroupPrev:
        return switchGroup(cli, m_groups->previousGroup());
    case CmdMode::CreateGroup:
        return createGroup(cli, source);
    case CmdMode::ShowGroupManager:
        GroupManagerDialog::showInstance(m_groups);
        break;
    case CmdMode::ClearEmptyGroups:
        m_groups->clearEmptyGroups();
        break;
    case CmdMode::RenameGroup:
        m_groups->renameGroup(cli.groupIndex, cli.text);
        break;
    case CmdMode::RemoveGroup:
        m_groups->removeGroup(cli.groupIndex, true);
        break;
    default:
        break;
    }
    return makeFinishedFuture();
}

QFuture<void> Corvella::createGroup(const CommandLine &cli, CMD_TRIGGER_SOURCE source)
{
    // Only a command from the tray menu gives the dialog a parent; from elsewhere it stands alone.
    QWidget *parent = source == CMD_TRIGGER_SOURCE::TrayMenu ? m_trayMenu : nullptr;
    // A title in the command makes the group without asking. The dialog appears only if there is
    // none.
    const int index = cli.text.isEmpty() ? m_groups->showNewGroupDialog(parent) : m_groups->createGroup(cli.text);
    const auto finish = [cli](bool isCreated) { return finished(cli, isCreated, "the group wasn't made"); };
    // A negative index means that nothing was begun, for which there is nothing to wait. Otherwise
    // isCreated() delivers the outcome, and that decides rather than the index.
    return index < 0 ? finish(false) : FutureChain::observe(m_groups->isCreated()).context(this, finish).future();
}

int Corvella::groupOf(const CommandLine &cli) const
{
    // An index goes before a title, and a title before the next group. With index -1 and the text
    // "Work", the group is looked up by its title.
    if (cli.groupIndex >= 0)
        return cli.groupIndex;
    if (cli.text.isEmpty())
        return m_groups->nextGroup();
    // An unknown title is reported here, but the negative index is still returned. switchGroup()
    // relies on switchToGroup() to refuse it.
    const int index = m_groups->indexOfGroupByTitle(cli.text);
    if (index < 0)
        failCommand(cli, tr("Image group not changed"), tr("There is no group \"%1\".").arg(cli.text));
    return index;
}

// The former group may stay: its images can't be saved. Whoever waits for the command may want a picture of the new
// one.
QFuture<void> Corvella::switchGroup(const CommandLine &cli, int index)
{
    if (!m_groups->switchToGroup(index))
        return finished(cli, false, "this group can't be chosen now");
    // The id is remembered rather than the index, since the list may change before the switch is
    // over and the index could then mean another group.
    const QString id = m_groups->list().groups().at(index).id;
    // The end of the switch doesn't yet mean success: only if the wanted group is now the current
    // one has it worked. The time of the flash is reported as late work, apart from the future
    // returned here, which doesn't wait for it.
    const auto check = [this, cli, id] {
        cli.destination.reportLateWork(delayFuture(m_pinnedWindows->flashTimeAfterSwitch()));
        return finished(cli, m_groups->list().currentId() == id, "the former group had to stay");
    };
    return FutureChain::observe(m_groups->whenSwitched()).context(this, check).future();
}

// The key that opened it moves its mark while it is open.
bool Corvella::showGroupSwitcher()
{
    if (m_pinnedWindows->isCaptureInTheWay())
        return false;
    // An open switcher is asked about first, so that pressing the key again moves the mark instead
    // of opening a second one. Both count as success.
    if (m_groupSwitcher && m_groupSwitcher->isVisible()) {
        m_groupSwitcher->markNext();
    } else if (m_groups->list().size() == 0) {
        logging::warn("There are no image groups to switch between");
        return false;
    } else {
        m_groupSwitcher = new GroupSwitcher(m_groups, this);
        m_groupSwitcher->popupInCenter();
    }
    return true;
}

// On a transparent whiteboard it is the whiteboard that lets the clicks through.
void Corvella::toggleClickThrough()
{
    // During any other kind of capture the command does nothing.
    if (!isCaptureActive())
        m_pinnedWindows->toggleTransparencyByCursorPosition();
    else if (m_snipper->snipType() == SnipType::TransparentWhiteboard)
        m_snipper->toggleClickThrough();
}

QStringList Corvella::pinSummary() const
{
    const int total = m_pinnedWindows->pasterCount();
    const int shown = m_pinnedWindows->shownPasterCount();
    // With 5 images of which 3 are shown, the line reads "Pinned images: 5, 3 of them shown". The
    // second number is left out when all are shown.
    QStringList lines{shown == total ? tr("Pinned images: %1").arg(total)
                                     : tr("Pinned images: %1, %2 of them shown").arg(total).arg(shown)};
    if (const QString title = m_groups->currentTitle(); !title.isEmpty())
        lines << tr("Group: %1").arg(title);
    return lines;
}

void Corvella::connectGroups()
{
    connect(m_groups, &ImageGroups::groupsUpdated, this, &Corvella::updateTooltip);
    connect(m_pinnedWindows, &PinnedWindows::shownChanged, this, &Corvella::updateTooltip);
    connect(m_groups, &ImageGroups::groupsUpdated, m_trayMenu, &TrayMenu::updateLater);
    connect(m_pinnedWindows, &PinnedWindows::shownChanged, m_trayMenu, &TrayMenu::updateLater);
    connect(m_pinnedWindows, &PinnedWindows::changed, m_trayMenu, &TrayMenu::updateLater); // their places, too
    // Images can end up off screen without having moved themselves, which changes the count that
    // the menu asks for below.
    connect(qApp, &QGuiApplication::screenRemoved, m_trayMenu, &TrayMenu::updateLater);
    connect(m_pinnedWindows, &PinnedWindows::requestGroupsInfo, m_groups, &ImageGroups::getImageGroupsInfo);
    // This signal is a question: the receiver writes the answer into the argument. It must
    // therefore be called directly, not through a queue, or the sender would go on with an empty
    // title.
    connect(m_pinnedWindows, &PinnedWindows::requestCurrentGroupTitle, this,
            [this](QString &title) { title = m_groups->currentTitle(); });
    connect(m_pinnedWindows, &PinnedWindows::clickThroughChanged, m_trayIcon, &TrayIcon::setClickThrough);
    connect(m_pinnedWindows, &PinnedWindows::requestPreferencesDialog, this, &Corvella::openPreferences);
    connect(m_trayMenu, &TrayMenu::requestImageGroupsInfo, m_groups, &ImageGroups::getImageGroupsInfo);
    // Another question answered through its argument. The state is read only when the menu asks,
    // so there is no copy to keep up to date.
    connect(m_trayMenu, &TrayMenu::requestPinnedImages, this, [this](TrayMenu::PinnedImages &images) {
        images = {.areShown = Paster::pastersShown, .offScreenCount = m_pinnedWindows->offScreenPasterCount()};
    });
}
