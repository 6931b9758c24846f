/*
 * Downloads the package from one server after another, compares its checksum and shows the user
 * where it lies. retryUpdate picks the next server and startUpdate begins a fresh file; storeData
 * fills it and updatePackDownloadFinished judges the result. A fault of the server leads back to
 * retryUpdate, a full disk straight to abortUpdate, a good file through savePackage to
 * installUpdate. Both ends send updateFinished, which lets new checks start again.
 */
#include "app/applog.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "updater/packagefile.h"
#include "updater/unzip.h"
#include "updater/updatechecker.h"
#include "updater/updaterdialog.h"
#include "utils/images/appicon.h"
#include "utils/system/externalcommands.h"
#include "utils/system/networkclient.h"

#include <QFile>
#include <QGridLayout>
#include <QMessageBox>
#include <QNetworkReply>
#include <QPushButton>

namespace {

constexpr qint64 bufferSize = 2 << 20;             // what piles up while the machine is busy is stored in one go
constexpr qint64 maxPackageSize = qint64(1) << 30; // a server that never stops must not fill the disk

int statusOf(const QNetworkReply &reply)
{
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt(); // 0 when it never answered
}

QString failure(const QString &reason) { return UpdateChecker::tr("The download failed: %1").arg(reason); }

} // namespace

void UpdateChecker::downloadAndInstallUpdate()
{
    if (updaterWindow)
        updaterWindow->clearNotes();
    silent = false;
    // Resets the count, so that a new try by the user asks every server again.
    proposedUpdate.packIndex = proposedUpdate.packAttempts = 0;
    retryUpdate();
}

void UpdateChecker::retryUpdate()
{
    if (proposedUpdate.nextPackUrl().isEmpty()) {
        abortUpdate();
        return;
    }
    reportNotes(tr("Downloading the update..."));
    startUpdate();
}

void UpdateChecker::startUpdate()
{
    emit updateStarted();
    // A new file for each server: the bytes and the hash of a broken attempt must not mix with the
    // next. The former one is deleted by this.
    m_package = std::make_unique<PackageFile>(packageFolders());
    // The checksum is that of the file itself, not of what a decoder makes of it.
    QNetworkReply *reply = NetworkClient::instance()->get(proposedUpdate.currentPackUrl(),
                                                          {.rawHeaders = {{"Accept-Encoding", "identity"}}});
    reply->setReadBufferSize(bufferSize);
    connect(reply, &QNetworkReply::readyRead, this, [this, reply] { storeData(reply); });
    connect(reply, &QNetworkReply::finished, this, [this, reply] { updatePackDownloadFinished(reply); });
    if (updaterWindow) {
        connect(reply, &QNetworkReply::downloadProgress, updaterWindow, &UpdaterDialog::refreshProgress);
        connect(updaterWindow, &UpdaterDialog::cancelUpdateRequest, reply, &QNetworkReply::abort);
    }
}

void UpdateChecker::storeData(QNetworkReply *reply)
{
    // Read even when it is thrown away: an error page longer than the buffer would otherwise hold
    // up the reply.
    const QByteArray data = reply->readAll();
    if (statusOf(*reply) / 100 != 2) // the page that explains an error
        return;
    // The abort leads to updatePackDownloadFinished, which asks hasFailed to tell a full disk from
    // a package that is too large.
    if (!m_package->write(data) || m_package->size() > maxPackageSize)
        reply->abort();
}

void UpdateChecker::updatePackDownloadFinished(QNetworkReply *reply)
{
    // Comes first because the abort in storeData also sets an error on the reply. Taken for a
    // fault of the server, a full disk would make every other server be tried in vain.
    if (m_package->hasFailed()) {
        savePackage({});
        return;
    }
    if (reply->error() != QNetworkReply::NoError) {
        logging::warn("Error {} of the update server: {}", int(reply->error()), reply->errorString());
        const int status = statusOf(*reply);
        // A break after status 200 and no answer at all count as a lost connection, a 503 as an
        // error of the server.
        reportNotes(failure(status / 100 == 2 || status == 0 ? tr("the connection was lost.")
                                                             : tr("the server answered with error %1.").arg(status)));
        retryUpdate();
        return;
    }
    // Compared as text: the feed has to give SHA-1 in lower-case hex digits, as checksum() does.
    if (m_package->checksum() != proposedUpdate.checksum) {
        reportNotes(failure(tr("the file isn't the one that was announced.")));
        retryUpdate();
        return;
    }
    savePackage(packageFileName(proposedUpdate, reply->url()));
}

void UpdateChecker::savePackage(const QString &name)
{
    const QString path = m_package->hasFailed() ? QString() : m_package->keep(name);
    if (path.isEmpty()) {
        reportNotes(failure(tr("it can't be saved in %1. Is the disk full?").arg(m_package->folder())));
        // Not before the message, which asks the package for its folder.
        m_package.reset();
        abortUpdate();
        return;
    }
    m_package.reset();
    packFilePath = path;
    reportNotes(tr("Saved as %1").arg(path));
    installUpdate();
}

void UpdateChecker::installUpdate()
{
    if (packFilePath.isEmpty())
        return;
    closeUpdaterWindow();
    Settings::instance()->setValue(keys::updateStatus, 0);
    emit updateFinished(true);

    constexpr int iconSize = 64;
    constexpr int minimumWidth = 420;
    auto *box = new QMessageBox;
    box->setWindowFlags(Qt::Dialog | Qt::MSWindowsFixedSizeDialogHint);
    box->setIconPixmap(appIconPixmap(scaled(iconSize)));
    box->setTextInteractionFlags(Qt::NoTextInteraction);
    box->setText(tr("The update has been downloaded and can be installed now."));
    box->setInformativeText(packFilePath);
    box->addButton(tr("Close"), QMessageBox::RejectRole);
    QPushButton *showFile = box->addButton(tr("Show in folder"), QMessageBox::ActionRole);
    box->setDefaultButton(showFile);
    // Takes a copy of the path, as packFilePath can change or be emptied before the click.
    connect(showFile, &QPushButton::clicked, this, [path = packFilePath] { showInFileManager(path); });
    // A message box takes its size from its layout, so an empty row of the wanted width widens it.
    if (auto *grid = qobject_cast<QGridLayout *>(box->layout())) {
        auto *spacer = new QSpacerItem(scaled(minimumWidth), 0, QSizePolicy::Minimum, QSizePolicy::Expanding);
        grid->addItem(spacer, grid->rowCount(), 0, 1, grid->columnCount());
    }
    showBox(box);
}

void UpdateChecker::abortUpdate()
{
    emit updateFinished(false);
    showErrorDialog(tr("The update couldn't be downloaded.") + ' ' + tr("Please try again later."));
}

void UpdateChecker::cancelUpdate()
{
    closeUpdaterWindow();
    proposedUpdate.clear();
    Settings::instance()->setValue(keys::updateChangelog, QString());
}

bool UpdateChecker::unzipUpdate(const QString &filePath, const QString &extDirPath, const QString &singleFileName)
{
    return unzip(filePath, extDirPath, singleFileName, [this](const QString &text) { reportNotes(text); });
}

void UpdateChecker::removeZipFile()
{
    if (packFilePath.isEmpty())
        return;
    // A package that is already gone counts as removed. The path is forgotten either way, so a
    // second call does nothing.
    const bool isGone = !QFile::exists(packFilePath) || QFile::remove(packFilePath);
    reportNotes(isGone ? tr("The package has been removed.") : tr("The package can't be removed."));
    packFilePath.clear();
}
