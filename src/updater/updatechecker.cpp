/*
 * Looks for a newer version by asking servers for a feed, one after another. checkForUpdates
 * starts a DNS lookup while no addresses are known and otherwise requests the first feed;
 * requestNextFeed and feedFinished then take turns until a feed can be read or nextFeedUrl has no
 * address left. The result sits in proposedUpdate, and silent decides whether reportCheck and
 * showErrorDialog open windows or leave it at signals and the log. As everything runs on the event
 * loop, feedReply, dnsLookup and updating keep a second run from starting.
 */
#include "updater/updatechecker.h"

#include "app/applog.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/placement.h"
#include "updater/feedparser.h"
#include "updater/packagefile.h"
#include "updater/textrequest.h"
#include "updater/updaterdialog.h"
#include "utils/system/serviceaddresses.h"

#include <QCoreApplication>
#include <QDnsLookup>
#include <QHostAddress>
#include <QMessageBox>
#include <QNetworkReply>

namespace {

constexpr int feedTimeout = 12000;

// Qt's own sentences would name the address of the feed, or say nothing.
QString errorText(const QNetworkReply &reply)
{
    const QString text = reply.errorString();
    const bool isUseful = !text.contains(QLatin1String("Unknown error")) &&
                          !text.contains(QLatin1String("Error transferring")) && !text.isEmpty();
    // A missing page gives 404; without any answer from the server, Qt's own error number is used.
    const QVariant status = reply.attribute(QNetworkRequest::HttpStatusCodeAttribute);
    const QString code = status.isValid() ? status.toString() : QString::number(reply.error());
    return UpdateChecker::tr("Can't look for updates: %1").arg(isUseful ? text : code);
}

} // namespace

// Needs https and a known host, and keeps the order of the rest, because nextFeedUrl counts by
// position. The result can be empty.
QList<QUrl> trustedFeeds(const QList<QByteArray> &addresses)
{
    QList<QUrl> feeds;
    for (const QByteArray &address : addresses) {
        const QUrl url(QString::fromUtf8(address));
        const QString host = url.host(QUrl::FullyDecoded);
        const bool isKnown = std::any_of(feedHostSuffixes.begin(), feedHostSuffixes.end(),
                                         [&host](const QString &suffix) { return isHostBelow(host, suffix); });
        if (isKnown && url.scheme() == QLatin1String("https"))
            feeds << url;
    }
    return feeds;
}

UpdateChecker *UpdateChecker::instance()
{
    // Belongs to the application object, which must exist before the first call.
    static auto *checker = new UpdateChecker(QCoreApplication::instance());
    return checker;
}

UpdateChecker::UpdateChecker(QObject *parent)
    : QObject(parent), dnsName(feedListDnsName()), defaultFeedUrls(updateFeedAddresses())
{
    // With feedUrls filled from the start, checkForUpdates skips the lookup.
    if (areFeedAddressesReplaced())
        feedUrls = defaultFeedUrls;
    connect(this, &UpdateChecker::finishedFeedChecking, this,
            [this] { Settings::instance()->setValue(keys::updateStatus, int(proposedUpdate.isComplete())); });
    // startUpdate sets the flag for each server and updateFinished alone clears it: a download
    // that ended without that signal would block all later checks.
    connect(this, &UpdateChecker::updateStarted, this, [this] { updating = true; });
    connect(this, &UpdateChecker::updateFinished, this, [this] { updating = false; });
    connect(qApp, &QCoreApplication::aboutToQuit, this, &UpdateChecker::closeUpdaterWindow); // without its question
}

UpdateChecker::~UpdateChecker() = default;

bool UpdateChecker::isCheckingFeed() const { return feedReply || dnsLookup; }

bool UpdateChecker::checkForUpdates(bool isSilent)
{
    const bool isWindowOpen = updaterWindow && updaterWindow->isVisible();
    if (isSilent && isWindowOpen)
        return false;
    // A hidden window is only shown again; with one that is already visible a new check can
    // follow.
    if (!isSilent && updaterWindow) {
        showUpdaterDialog();
        if (!isWindowOpen)
            return false;
    }
    // A request by the user during the lookup makes the result visible; a silent one doesn't mute
    // a check that the user asked for.
    if (dnsLookup) // the check that follows it serves both
        silent = silent && isSilent;
    if (isCheckingFeed() || updating)
        return false;

    silent = isSilent;
    if (feedUrls.isEmpty()) {
        if (!startFeedDiscovery())
            qCritical("Feed URL not set.");
        return false;
    }
    // An update found earlier is shown at once, without asking the servers again.
    if (!silent && !updaterWindow && proposedUpdate.isComplete())
        showUpdaterDialog();
    else
        startFeedRequests();
    return true;
}

bool UpdateChecker::startFeedDiscovery()
{
    if (dnsName.isEmpty())
        return false;
    dnsLookup = new QDnsLookup(QDnsLookup::TXT, dnsName, this);
    if (const QHostAddress server(feedListDnsServer()); !server.isNull())
        dnsLookup->setNameserver(server);
    connect(dnsLookup, &QDnsLookup::finished, this, &UpdateChecker::onTextRecord);
    dnsLookup->lookup();
    // requestFeed sends this signal again for each server; finishedFeedChecking comes once at the
    // end.
    emit feedCheckingStarted();
    return true;
}

void UpdateChecker::onTextRecord()
{
    if (dnsLookup->error() != QDnsLookup::NoError)
        logging::warn("Can't look up the list of update feeds: {}", dnsLookup->errorString());
    QList<QByteArray> addresses;
    const QList<QDnsTextRecord> records = dnsLookup->textRecords();
    for (const QDnsTextRecord &record : records)
        addresses << record.values();
    // The lookup is still sending its signal, so it can't be deleted on the spot. The pointer is
    // cleared by hand, or the lookup would count as running until it is gone.
    dnsLookup->deleteLater();
    dnsLookup = nullptr;

    feedUrls = trustedFeeds(addresses);
    if (feedUrls.isEmpty())
        feedUrls = defaultFeedUrls;
    startFeedRequests();
}

void UpdateChecker::startFeedRequests()
{
    feedAttempts = 0;
    requestNextFeed({});
}

// Each address once, beginning with the one that answered last time. Developers may choose a single one.
QUrl UpdateChecker::nextFeedUrl()
{
    const int count = int(feedUrls.size());
    if (feedAttempts >= count)
        return {};
    const Settings *settings = Settings::instance();
    const int forced = settings->value(keys::updateForceFeed).toInt();
    if (forced >= 0 && forced < count) {
        feedIndex = forced;
        // Lets the next call give up, so that no other server is tried.
        feedAttempts = count;
    } else {
        // Three addresses and a stored 2 give 2, 0, 1; a stored 4 from a longer list starts at 1.
        const uint first = settings->value(keys::updateLastFeed).toUInt();
        feedIndex = int((feedAttempts == 0 ? first : uint(feedIndex) + 1) % uint(count));
        ++feedAttempts;
    }
    logging::debug("Asking update server {} of {}", feedIndex + 1, count);
    return feedUrls.at(feedIndex);
}

void UpdateChecker::requestNextFeed(const QString &error)
{
    if (const QUrl url = nextFeedUrl(); !url.isEmpty()) {
        if (!error.isEmpty())
            logging::warn("Trying the next update server: {}", error);
        requestFeed(url);
        return;
    }
    // requestFeed has emptied proposedUpdate, so the stored status becomes 0, and the text is that
    // of the last server.
    emit finishedFeedChecking();
    showErrorDialog(error);
}

void UpdateChecker::requestFeed(const QUrl &url)
{
    proposedUpdate.clear();
    feedReply = requestText(url, feedTimeout);
    connect(feedReply, &QNetworkReply::finished, this, &UpdateChecker::feedFinished);
    emit feedCheckingStarted();
}

void UpdateChecker::feedFinished()
{
    // Cleared first: isCheckingFeed must be false for those who hear finishedFeedChecking, and
    // requestNextFeed puts a new reply here.
    QNetworkReply *reply = std::exchange(feedReply, nullptr);
    if (!reply)
        return;
    if (reply->error() != QNetworkReply::NoError) {
        requestNextFeed(errorText(*reply));
        return;
    }
    QString error;
    const std::optional<ProposedUpdate> update = parseFeed(reply->readAll(), installedVersion(), &error);
    if (!update) {
        requestNextFeed(error);
        return;
    }
    proposedUpdate = *update;
    if (proposedUpdate.isComplete())
        lastCheckTime = QDateTime::currentDateTime();
    // Only a feed that could be read becomes the first one of the next check.
    Settings::instance()->setValue(keys::updateLastFeed, feedIndex);
    emit finishedFeedChecking();
    reportCheck();
}

void UpdateChecker::reportCheck()
{
    if (!proposedUpdate.isComplete()) {
        logging::info("No available update");
        if (!silent)
            emit usingLatestVersion();
        return;
    }
    logging::info("New version available: {}", proposedUpdate.version);
    if (silent)
        emit newVersionAvailable(proposedUpdate.version);
    else
        showUpdaterDialog();
}

void UpdateChecker::cancelFeed()
{
    if (feedReply)
        feedReply->abort();
}

void UpdateChecker::showUpdaterDialog()
{
    if (!updaterWindow) {
        updaterWindow = new UpdaterDialog;
        // Connected before startUpdate adds the abort of the download: the update is cleared
        // first, so the aborted download finds no further server.
        connect(updaterWindow, &UpdaterDialog::cancelUpdateRequest, this, &UpdateChecker::cancelUpdate);
        connect(updaterWindow, &UpdaterDialog::silentUpdateRequest, this, &UpdateChecker::silentUpdate);
    }
    updaterWindow->show();
    bringToFront(updaterWindow);
}

void UpdateChecker::closeUpdaterWindow()
{
    if (!updaterWindow)
        return;
    updaterWindow->hide();
    // The call can come from a signal of the window itself, which must survive it. The empty
    // pointer makes the other methods treat it as gone at once.
    updaterWindow->deleteLater();
    updaterWindow = nullptr;
}

void UpdateChecker::silentUpdate()
{
    // Later failures of the download go to the log alone, but installUpdate still shows its box.
    silent = true;
    closeUpdaterWindow();
}

void UpdateChecker::reportNotes(const QString &text)
{
    logging::info("Updater: {}", text);
    if (updaterWindow)
        updaterWindow->appendNotes(text);
}

void UpdateChecker::showErrorDialog(const QString &text)
{
    logging::error("{}", text);
    if (silent)
        return;
    const bool hasWindow = updaterWindow && updaterWindow->isVisible();
    auto *box = new QMessageBox(hasWindow ? updaterWindow.data() : nullptr);
    box->setIcon(QMessageBox::Critical);
    box->setTextFormat(Qt::PlainText); // parts of it come from servers
    box->setText(text);
    box->setWindowFlags(Qt::Dialog | Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint |
                        Qt::WindowCloseButtonHint);
    showBox(box);
}

// Nothing waits for the box, and without the update window it must not block the others: a capture may be running.
void UpdateChecker::showBox(QMessageBox *box)
{
    // The box deletes itself; callers create it with new and keep no pointer.
    box->setAttribute(Qt::WA_DeleteOnClose);
    box->setWindowTitle(QStringLiteral("Corvella"));
    box->setWindowModality(box->parentWidget() ? Qt::WindowModal : Qt::NonModal);
    box->setWindowFlag(Qt::WindowStaysOnTopHint, !box->parentWidget());
    box->show();
}
