/*
 * Leaves the header files, temporary files and known folders of a history to their owner alone. As
 * the user may keep other things beside them, a folder has to match both a name in ownFolders()
 * and the check of its content in holdsNothingElse() before its permissions change.
 */
#include "utils/files/historyprivacy.h"

#include "app/constants.h"
#include "utils/files/diskguard.h"
#include "utils/files/temporaryfiles.h"

#include <QDir>
#include <QFile>

namespace {

const QString temporaryFolder = QStringLiteral("temp");

// Folders of the history, and the names of the files that lie in them
struct OwnFolder
{
    QString name;
    QStringList files;
    // A folder named "photos" fits the six letters, too, so an empty one is no proof there.
    bool mayBeEmpty = true;
};

const QList<OwnFolder> &ownFolders()
{
    static const QList<OwnFolder> folders{{QStringLiteral("[a-z]").repeated(6),
                                           {groupFilePrefix + u'*', QStringLiteral("pin-*")},
                                           false}, // like many words
                                          {QStringLiteral("snip"), {historyRecordNamePattern, historyLeftoverPattern}},
                                          {temporaryFolder, {}}};
    return folders;
}

bool holdsNothingElse(const QDir &folder, const OwnFolder &own)
{
    const qsizetype all = folder.entryList(QDir::AllEntries | QDir::NoDotAndDotDot).size();
    // Without file names, as for "temp", only an empty folder qualifies.
    if (all == 0 || own.files.isEmpty())
        return all == 0 && own.mayBeEmpty;
    // One foreign file or subfolder among three entries gives 2 against 3, and the folder is left
    // alone.
    return folder.entryList(own.files, QDir::Files).size() == all;
}

} // namespace

void hideHistoryFromOthers(const QString &historyFolder)
{
    constexpr QFile::Permissions ownFile = QFile::ReadOwner | QFile::WriteOwner;
    expectWaiting(historyFolder);
    const QDir history(historyFolder);
    for (const QString &header : history.entryList({historyHeaderFileName + u'*'}, QDir::Files))
        QFile::setPermissions(history.filePath(header), ownFile);
    for (const QString &file : temporaryFilesIn(history.filePath(temporaryFolder)))
        QFile::setPermissions(file, ownFile);
    for (const OwnFolder &own : ownFolders()) {
        // Changing the permissions of a link would change the folder that it leads to.
        for (const QString &name :
             history.entryList({own.name}, QDir::Dirs | QDir::NoDotAndDotDot | QDir::NoSymLinks)) {
            // Without the right to execute, even the owner couldn't enter the folder.
            if (holdsNothingElse(history.filePath(name), own))
                QFile::setPermissions(history.filePath(name), ownFile | QFile::ExeOwner);
        }
    }
}
