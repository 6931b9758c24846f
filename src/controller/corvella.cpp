#include "controller/corvella.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/commandrunner.h"
#include "app/endrequests.h"
#include "app/singleinstanceapp.h"
#include "binding/settingbinder.h"
#include "controller/startupnotices.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "platform/x11/textresolution.h"
#include "platform/x11/workarea.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "ui/theme/themer.h"
#include "ui/windows/windowhiding.h"
#include "updater/updatescheduler.h"
#include "utils/async/pools.h"
#include "utils/system/autostart.h"
#include "utils/system/desktoplayout.h"

#include <QDialog>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QSessionManager>
#include <QSslConfiguration>
#include <QTimer>

namespace {

// Loads the system's certificates, so that the first secure request doesn't hold up the GUI thread.
void prefetch()
{
    QElapsedTimer timer;
    timer.start();
    QSslConfiguration::defaultConfiguration();
    logging::info("Loaded the TLS configuration in {} ms", timer.elapsed());
}

// A session that starts what ran at its end would start the program a second time beside its own autostart entry.
void offerRestart(QSessionManager &session)
{
    session.setRestartHint(isOwnAutostartEntry() ? QSessionManager::RestartNever : QSessionManager::RestartIfRunning);
}

void closeMenus()
{
    for (QWidget *popup = QApplication::activePopupWidget(); popup && popup->close();)
        popup = QApplication::activePopupWidget();
}

} // namespace

Corvella::Corvella(QWidget *parent)
    : QWidget(parent, Qt::WindowStaysOnTopHint), m_hotkeys(new HotkeyRegistry(this)),
      m_trayMenu(new TrayMenu(*m_hotkeys, this)), m_trayIcon(new TrayIcon(this, m_trayMenu)),
      m_pinnedWindows(new PinnedWindows(this)), m_groups(new ImageGroups(m_pinnedWindows, this)),
      m_headerTimer(new QTimer(this))
{
    keepWorkAreaInScale(this);
    runCommand = [this](const QString &cmd, CMD_TRIGGER_SOURCE source) { return execCmd(cmd, source); };
    closeQuestions = [this] { return closeAllQuestions(); };

    connectProgram();
    connectTray();
    connectHistory();
    connectGroups();
    connectUpdater();
    followDesktop();
    SettingBinder::applyAll({}); // the hotkeys, too
    m_trayIcon->setIconVisible(!Settings::instance()->value(keys::interfaceHideTrayIcon).toBool());

    // Nobody has to wait for the rest.
    loadHistory();
    m_startingUp = false;

    connect(this, &Corvella::frontAppChanged, this, &Corvella::onFrontAppChanged);
    m_trayMenu->updateContent(); // some desktops don't open an empty menu
    showPendingBubbles();
    QTimer::singleShot(0, this, [this] {
        captureWindow();
        std::ignore = runInBackground(WaitsFor::Nothing, prefetch);
    });
}

Corvella::~Corvella()
{
    logging::info("Closing the controller");
    runCommand = nullptr;
    closeQuestions = nullptr;
    withdrawNotices = nullptr;
    Scheduler::isCaptureActive = nullptr;
    m_snipper.reset(); // while its signals can still be answered
}

void Corvella::connectProgram()
{
    if (auto *application = qobject_cast<SingleInstanceApp *>(qApp)) {
        connect(application, &SingleInstanceApp::receivedMessage, this, &Corvella::parseArgsFromSecondInstance,
                Qt::QueuedConnection);
    }
    connect(Themer::instance(), &Themer::updateLanguage, this, &Corvella::retranslateUi);
    connect(SettingBinder::instance(), &SettingBinder::settingsApplied, m_hotkeys, &HotkeyRegistry::load);
    connect(SettingBinder::instance(), &SettingBinder::settingsApplied, this, &Corvella::updateAllSettings);
    connect(Settings::instance(), &Settings::settingUpdated, SettingBinder::instance(),
            &SettingBinder::onSettingUpdated);
    connect(Settings::instance(), &Settings::settingUpdated, this, &Corvella::updateSetting);
    connect(m_hotkeys, &HotkeyRegistry::activated, this, &Corvella::onHotkeyActivated);
    connect(m_hotkeys, &HotkeyRegistry::changed, this, &Corvella::updateTooltip);
    connect(m_hotkeys, &HotkeyRegistry::failed, this, &notifyFailedHotkeys);
}

void Corvella::followDesktop()
{
    new TextResolution(this);
    connect(DesktopLayout::instance(), &DesktopLayout::scaleChanged, this, [this] {
        m_trayIcon->updateIcon();
        m_arePreferencesOutdated = m_preferences;
        dropOutdatedPreferences();
    });
}

void Corvella::connectHistory()
{
    m_headerTimer->setSingleShot(true);
    connect(m_headerTimer, &QTimer::timeout, this, &Corvella::saveHeader_async);
    connect(m_groups, &ImageGroups::groupsUpdated, this, &Corvella::saveHeaderSoon);
    connect(m_groups, &ImageGroups::removed, this, &Corvella::saveHeader_async);
    connect(qApp, &QGuiApplication::commitDataRequest, this, [this] { saveData(); });
    connect(qApp, &QGuiApplication::saveStateRequest, this, &offerRestart);
}

void Corvella::connectTray()
{
    connect(m_trayIcon, &TrayIcon::activated, this, &Corvella::onTrayIconClicked);
    connect(m_trayMenu, &TrayMenu::commandTriggered, this,
            [this](const CommandLine &command) { execCmd(command, CMD_TRIGGER_SOURCE::TrayMenu); });
    connect(m_trayMenu, &TrayMenu::commandTextTriggered, this,
            [this](const QString &command) { execCmd(command, CMD_TRIGGER_SOURCE::TrayMenu); });
    connect(Broadcaster::instance(), &Broadcaster::trayStatusChanged, m_trayIcon, &TrayIcon::setStatus);
    withdrawNotices = [this] { return m_trayIcon->withdrawNotices(); };
}

// Notices from before the tray icon was there
void Corvella::showPendingBubbles()
{
    Broadcaster *broadcaster = Broadcaster::instance();
    const QList<Bubble> pending = broadcaster->takePendingBubbles();
    connect(broadcaster, &Broadcaster::updateReport, this, &Corvella::onUpdateReport);
    connect(broadcaster, &Broadcaster::requestBubble, m_trayIcon, &TrayIcon::showBubble);
    if (pending.isEmpty())
        return;
    QTimer::singleShot(0, this, [pending, broadcaster] {
        for (const Bubble &bubble : pending)
            emit broadcaster->requestBubble(bubble);
    });
}

void Corvella::updateTrayIconVisibility()
{
    m_trayIcon->setIconVisible(!Settings::instance()->value(keys::interfaceHideTrayIcon).toBool());
    constexpr int answerTime = 500; // of the desktop's panel
    QTimer::singleShot(answerTime, this, [this] { showStartupNotices(*m_hotkeys, m_trayIcon->isInPanel()); });
}

Snipper *Corvella::captureWindow()
{
    if (!m_snipper)
        createCaptureWindow();
    return m_snipper.get();
}

void Corvella::createCaptureWindow()
{
    m_snipper = std::make_unique<Snipper>();
    m_snipper->setupView();
    for (const QString &key : std::as_const(Settings::instance()->keys)) {
        if (key.startsWith(QLatin1String("Snip/")))
            updateProperty(key);
    }
    connect(m_snipper.get(), &Snipper::ready, this, &Corvella::onCaptureShown);
    connect(m_snipper.get(), &Snipper::snipped, this, &Corvella::onCaptureEnded);
    connect(m_snipper.get(), &PaintView::pinImageRequest, this, &Corvella::pinSnip);
    m_pinnedWindows->setCaptureWindow(m_snipper.get());
    restoreCaptureMemory();
}

bool Corvella::isCaptureActive() const { return m_snipper && m_snipper->state() != Snipper::State::Idle; }

bool Corvella::isUntouchedSuperSnip() const
{
    return isCaptureActive() && m_snipper->snipType() == SnipType::SuperSnip && !m_snipper->wasTouched();
}

void Corvella::onCaptureShown()
{
    if (m_hotCornerTimer)
        m_hotCornerTimer->stop();
    if (m_superSnipTimer)
        m_superSnipTimer->start(); // its keys may have been released before the capture was there
    closeMenus(); // an open one is in the picture now. It holds the mouse and the keyboard, which the capture needs.
}

bool Corvella::closeAllQuestions()
{
    closeMenus();
    const QWidgetList windows = QApplication::topLevelWidgets();
    for (QWidget *window : windows) {
        if (auto *dialog = qobject_cast<QDialog *>(window); dialog && dialog->isModal() && dialog->isVisible())
            dialog->reject();
    }
    if (!isCaptureActive())
        return true;
    m_snipper->breakOff();
    return false;
}

void Corvella::onCaptureEnded()
{
    m_cornerDwell.skipVisit(); // an area that was drawn into the corner of the screen leaves the pointer there
    for (QTimer *timer : {m_hotCornerTimer, m_superSnipTimer}) {
        if (timer)
            timer->start();
    }
    m_trayIcon->returnNotices();
    saveHeader_async();
}

void Corvella::keyPressEvent(QKeyEvent *event) { event->accept(); }

void Corvella::keyReleaseEvent(QKeyEvent *event) { event->accept(); }
