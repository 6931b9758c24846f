#pragma once

#include <QDir>
#include <QString>

// The absolute path of an existing file or folder, else empty. An empty base is the program's folder.
QString existingFilePath(const QString &name, const QString &base);
QString existingDirPath(const QString &name, const QString &base);
// Creates missing parents too. But nothing takes the place of a history that is away with its drive: it would lie below
// the drive, and pass for the history.
bool ensureDirExists(const QDir &dir);
void makePrivateDir(const QString &path); // nobody else may look into it, even if it was there before
QString absolutePathOf(const QString &path);

bool isSameFile(const QString &a, const QString &b); // the same path, not the same content
bool filesAreEqual(const QString &a, const QString &b);
bool fileStartsWithBytes(const QString &path, const QString &prefix);
// Of an ordinary file that isn't longer. One that others name may be a device or a pipe, which has no end.
QByteArray readOrdinaryFile(const QString &path, qint64 longest);

// Takes the name by creating the file, so that no other save gets it.
bool claimName(const QString &path);
// Replaces the file only when all bytes have been written. Where no second file can stand beside it, it is overwritten.
// Never follows a link that another user has laid.
bool replaceFile(const QString &path, const QByteArray &content);

QString homeConfigDir();
QString historyFilePath();                   // of the history header
bool isHistoryThere();                       // false while its drive is away, on any thread
bool isAwayWithHistory(const QString &path); // what is written there would lie below the drive
bool isHistoryOnOtherDisk();                 // than the settings, as it was found at the start
QString findPrefixedArgument();              // the value of --config= on the command line, else empty

// Why the history of a run isn't in the folder where it should be
struct HistoryDetour
{
    enum Reason { None, Missing, InUse } reason = None;
    QString folder;
};

// Derives the history and temporary folders from "history_dir" and keeps them for this instance. Another one, also on
// another machine, may have the history already, or its drive may be away. Then this instance takes a detour: a folder
// of its own, from which the image groups come back at a start that has the history.
HistoryDetour updateInternalDirs();
QStringList detourFolders(); // of all instances
QString takeDetour();        // for what is new, when the history goes away during the run
