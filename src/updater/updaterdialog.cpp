#include "updater/updaterdialog.h"

#include "app/applog.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/widgets/spinner.h"
#include "ui/windows/messageboxes.h"
#include "ui_updaterdialog.h"
#include "updater/textrequest.h"
#include "updater/updatechecker.h"
#include "utils/system/networkclient.h"

#include <QCloseEvent>
#include <QNetworkReply>

namespace {

const QString releaseDate = QStringLiteral("2026.01.18"); // of this version

QString toHtml(const QString &plainText) { return Qt::convertFromPlainText(plainText, Qt::WhiteSpaceNormal); }

QString dateText(const QString &date) { return date.isEmpty() ? QString() : QStringLiteral("(%1)").arg(date); }

bool isSilent(const QNetworkReply &reply)
{
    return NetworkClient::isTimeUp(reply) || !reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).isValid();
}

} // namespace

UpdaterDialog::UpdaterDialog(QWidget *parent)
    : QDialog(parent, Qt::Window | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint | Qt::WindowCloseButtonHint),
      ui(std::make_unique<Ui_updatedialog>())
{
    constexpr QSize size(600, 400);
    ui->setupUi(this);
    resize(scaled(size.width()), scaled(size.height()));
    setupSpinner();
    updateHtmlStyle();

    connect(Themer::instance(), &Themer::updateLanguage, this, &UpdaterDialog::retranslateUi);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &UpdaterDialog::updateHtmlStyle);
    UpdateChecker *checker = UpdateChecker::instance();
    connect(checker, &UpdateChecker::feedCheckingStarted, this, &UpdaterDialog::showState);
    connect(checker, &UpdateChecker::finishedFeedChecking, this, &UpdaterDialog::updateReleaseInfo);
    connect(checker, &UpdateChecker::updateStarted, this, [this] {
        ui->progress->setValue(0);
        showState();
    });
    connect(checker, &UpdateChecker::updateFinished, this, &UpdaterDialog::showState);
    connect(ui->pb_recheck, &QPushButton::clicked, checker, &UpdateChecker::checkForUpdatesNotSilent);
    connect(ui->pb_install, &QPushButton::clicked, checker, &UpdateChecker::downloadAndInstallUpdate);
    connect(ui->pb_cancel, &QPushButton::clicked, this, &UpdaterDialog::close);
    updateReleaseInfo();
}

UpdaterDialog::~UpdaterDialog() { logging::info("The update window is closed"); }

void UpdaterDialog::setupSpinner()
{
    m_spinner = new BusySpinner(ui->group_loadingChangelog, false, false);
    m_spinner->setRevolutionsPerSecond(0.88);
    m_spinner->setMinimumTrailOpacity(10);
    m_spinner->setTrailFadePercentage(20);
    m_spinner->setNumberOfLines(12);
    m_spinner->setLineLength(4 * uiScale);
    m_spinner->setLineWidth(uiScale);
    m_spinner->setInnerRadius(2.75 * uiScale);
    m_spinner->setColor(palette().color(QPalette::WindowText));
    ui->horizontalLayout_4->insertWidget(0, m_spinner);
}

void UpdaterDialog::showState()
{
    const UpdateChecker *checker = UpdateChecker::instance();
    const ProposedUpdate &update = checker->proposedUpdate;
    const bool isChecking = checker->isCheckingFeed();
    const bool isUpdating = checker->isUpdating();
    const bool isKnown = update.isComplete();

    ui->lb_currentVersion->setText(QCoreApplication::applicationVersion());
    ui->lb_currentPubDate->setText(dateText(releaseDate));
    ui->lb_latestVersion->setText(isKnown ? update.version : QStringLiteral("-"));
    ui->lb_latestPubDate->setText(isKnown ? dateText(update.pubDate) : QString());
    ui->lb_lastCheckTime->setText(
        isChecking ? QString() : QLocale::system().toString(checker->lastCheckTime, QLocale::ShortFormat));

    ui->pb_recheck->setText(isChecking ? tr("Checking...") : tr("Check again"));
    ui->pb_recheck->setEnabled(!isChecking && !isUpdating);
    ui->pb_install->setEnabled(isKnown && !isChecking && !isUpdating && !m_isLoading);
    ui->pb_cancel->setText(isUpdating ? tr("Hide") : tr("Cancel"));
    ui->progress->setVisible(isUpdating);
    ui->group_loadingChangelog->setVisible(m_isLoading);
    ui->textBrowser->setPlaceholderText(m_isLoading ? QString() : tr("There are no release notes."));
    if (m_isLoading != m_spinner->isSpinning())
        m_isLoading ? m_spinner->start() : m_spinner->stop();
}

void UpdaterDialog::retranslateUi()
{
    ui->retranslateUi(this);
    showState();
}

void UpdaterDialog::refreshProgress(qlonglong bytesReceived, qlonglong bytesTotal)
{
    if (bytesTotal > 0 && bytesReceived <= bytesTotal)
        ui->progress->setValue(qRound(100.0 * double(bytesReceived) / double(bytesTotal)));
}

void UpdaterDialog::clearNotes()
{
    m_releaseNotes.clear();
    ui->textBrowser->setCurrentCharFormat({});
    ui->textBrowser->clear();
}

void UpdaterDialog::appendNotes(const QString &text) { ui->textBrowser->append(toHtml(text)); }

void UpdaterDialog::updateReleaseInfo()
{
    if (!m_isLoading) {
        clearNotes();
        m_isLoading = true;
        m_silentHosts.clear();
        m_described = UpdateChecker::instance()->proposedUpdate;
        m_described.notesRestart = true;
        requestNotes(m_described.nextReleaseNotesUrl(false));
    }
    showState();
}

// The notes of each version come from the first of its addresses that answers.
void UpdaterDialog::requestNotes(QUrl url)
{
    constexpr int timeout = 8000;
    while (!url.isEmpty() && m_silentHosts.contains(url.authority()))
        url = m_described.nextReleaseNotesUrl(false);
    if (url.isEmpty()) {
        finishNotes();
        return;
    }
    QNetworkReply *reply = requestText(url, timeout);
    connect(reply, &QNetworkReply::finished, this, [this, reply, url] {
        const bool isLoaded = reply->error() == QNetworkReply::NoError;
        if (isLoaded) {
            const QString text = QString::fromUtf8(reply->readAll());
            m_releaseNotes << (Qt::mightBeRichText(text) ? text : toHtml(text));
            showReleaseNotes();
        } else if (isSilent(*reply)) {
            m_silentHosts << url.authority();
        }
        requestNotes(m_described.nextReleaseNotesUrl(isLoaded));
    });
}

void UpdaterDialog::finishNotes()
{
    m_isLoading = false;
    if (!m_releaseNotes.isEmpty())
        Settings::instance()->setValue(keys::updateChangelog, ui->textBrowser->toHtml());
    showState();
}

void UpdaterDialog::showReleaseNotes() { ui->textBrowser->setHtml(m_releaseNotes.join(QStringLiteral("<hr>"))); }

// The colour of links is taken when a text is set.
void UpdaterDialog::updateHtmlStyle()
{
    ui->textBrowser->document()->setDefaultStyleSheet(QStringLiteral("a {color: %1;}").arg(Themer::linkColor().name()));
    if (!m_releaseNotes.isEmpty())
        showReleaseNotes();
}

void UpdaterDialog::closeEvent(QCloseEvent *event)
{
    const UpdateChecker *checker = UpdateChecker::instance();
    if (checker->isUpdating()) // goes on without the window
        return;
    const bool isSure =
        !checker->proposedUpdate.isComplete() ||
        askConfirmation(tr("Update"), tr("Close the window without the update?"), {}, {}, QMessageBox::No, this);
    event->setAccepted(isSure);
    if (isSure)
        emit cancelUpdateRequest();
}
