#pragma once

#include "updater/proposedupdate.h"

#include <QDialog>
#include <QSet>
#include <memory>

class BusySpinner;
class Ui_updatedialog;

// Shows a new version with its release notes, and the download once it runs. Owned by the update checker.
class UpdaterDialog : public QDialog
{
    Q_OBJECT

public:
    explicit UpdaterDialog(QWidget *parent = nullptr);
    ~UpdaterDialog() override;

public slots:
    void retranslateUi();
    void updateReleaseInfo(); // after a check
    void refreshProgress(qlonglong bytesReceived, qlonglong bytesTotal);
    void clearNotes();
    void appendNotes(const QString &text);
    void updateHtmlStyle();
    void reject() override { close(); } // the Esc key asks like the close button

signals:
    void cancelUpdateRequest(); // the user doesn't want this update
    void silentUpdateRequest();

protected:
    void closeEvent(QCloseEvent *event) override;

private:
    void setupSpinner();
    void showState(); // of the update checker
    void requestNotes(QUrl url);
    void finishNotes();
    void showReleaseNotes();

    std::unique_ptr<Ui_updatedialog> ui;
    BusySpinner *m_spinner;

    bool m_isLoading = false;
    ProposedUpdate m_described;  // whose notes are loaded
    QStringList m_releaseNotes;  // of its versions, as HTML
    QSet<QString> m_silentHosts; // aren't asked again
};
