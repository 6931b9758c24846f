#pragma once

#include <QString>

// Keeps a folder for one instance, also before those of other machines that share it. The system gives it back when the
// process ends, however that happens: the file that stays in the folder means nothing.
class FolderLock
{
public:
    FolderLock() = default;
    ~FolderLock() { release(); }
    Q_DISABLE_COPY(FolderLock)

    // False when another process has the folder; one that ends gets the time to do so. Where nothing can be locked,
    // anybody has it.
    bool take(const QString &folder, int timeoutMs);
    // False while the folder is away with its drive, or when another process has taken it since. A folder that somebody
    // has deleted is made anew.
    bool holds();
    void release();
    QString folder() const { return m_folder; } // that was taken last

private:
    QString m_folder;
    int m_file = -1;
    bool m_isOthers = false; // another process has the folder
};
