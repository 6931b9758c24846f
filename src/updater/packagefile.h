#pragma once

#include <QCryptographicHash>
#include <QStringList>
#include <memory>

class QTemporaryFile;
class QUrl;
struct ProposedUpdate;

// The package of an update on its way to the disk. It goes into the first of the folders that takes it and moves to the
// next when that one is full. Nothing stays of it unless it is kept.
class PackageFile
{
public:
    explicit PackageFile(const QStringList &folders);
    ~PackageFile();

    bool write(const QByteArray &data); // false when no folder takes it
    qint64 size() const { return m_size; }
    bool hasFailed() const { return !m_file; }
    QString folder() const { return m_folder; } // the last one when all have failed
    QString checksum() const { return QString::fromLatin1(m_hash.result().toHex()); }

    QString keep(const QString &name); // the path, or nothing when it failed

private:
    bool useNextFolder();
    bool append(const QByteArray &data);
    bool moveTo(const QString &path);

    QStringList m_folders; // not tried yet
    QString m_folder;
    std::unique_ptr<QTemporaryFile> m_file;
    qint64 m_size = 0;
    QCryptographicHash m_hash;
};

QStringList packageFolders();
QString packageFileName(const ProposedUpdate &update, const QUrl &url);
