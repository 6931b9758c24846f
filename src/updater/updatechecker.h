#pragma once

#include "updater/proposedupdate.h"

#include <QDateTime>
#include <QObject>
#include <QPointer>
#include <memory>

class PackageFile;
class QDnsLookup;
class QMessageBox;
class QNetworkReply;
class UpdaterDialog;

// Looks for a newer version of the program, shows what is new in it and downloads it. The user installs the package;
// the program neither unpacks nor runs it. Lives as long as the application.
class UpdateChecker : public QObject
{
    Q_OBJECT

public:
    static UpdateChecker *instance();
    ~UpdateChecker() override;

    bool isCheckingFeed() const;
    bool isUpdating() const { return updating; }

    ProposedUpdate proposedUpdate; // incomplete when there is none
    QDateTime lastCheckTime;

    // Where feeds are found: the TXT records of the name list their addresses, else there are the built-in ones.
    QString dnsName;
    QList<QUrl> defaultFeedUrls;
    QList<QUrl> feedUrls; // those in use

signals:
    void feedCheckingStarted();
    void finishedFeedChecking();
    void updateStarted(); // for each server that is tried
    void updateFinished(bool success);
    void usingLatestVersion();
    void newVersionAvailable(const QString &version);

public slots:
    // A silent check only reports a new version. False when there is nothing to do but to show the window.
    bool checkForUpdates(bool silent = true);
    bool checkForUpdatesSilent() { return checkForUpdates(true); }
    bool checkForUpdatesNotSilent() { return checkForUpdates(false); }
    void cancelFeed();
    void showUpdaterDialog();
    void closeUpdaterWindow();

    void downloadAndInstallUpdate();
    void cancelUpdate(); // forgets the update
    void silentUpdate(); // goes on without the window
    void installUpdate();
    bool unzipUpdate(const QString &filePath, const QString &extDirPath, const QString &singleFileName = {});
    void removeZipFile();

private:
    explicit UpdateChecker(QObject *parent);

    // The feed
    bool startFeedDiscovery();
    void onTextRecord();
    void startFeedRequests();
    QUrl nextFeedUrl();
    void requestNextFeed(const QString &error);
    void requestFeed(const QUrl &url);
    void feedFinished();
    void reportCheck();

    // The package
    void retryUpdate();
    void startUpdate();
    void storeData(QNetworkReply *reply);
    void updatePackDownloadFinished(QNetworkReply *reply);
    void savePackage(const QString &name);
    void abortUpdate();

    void reportNotes(const QString &text);
    void showErrorDialog(const QString &text);
    void showBox(QMessageBox *box);

    QPointer<UpdaterDialog> updaterWindow;
    bool updating = false;
    bool silent = true;
    QPointer<QDnsLookup> dnsLookup;
    QPointer<QNetworkReply> feedReply;
    int feedIndex = 0;
    int feedAttempts = 0;
    std::unique_ptr<PackageFile> m_package; // while it arrives
    QString packFilePath;
};

// Those of a list of feeds that the program trusts. The list itself can be forged: only the certificate of a known
// host proves where a feed comes from.
QList<QUrl> trustedFeeds(const QList<QByteArray> &addresses);
