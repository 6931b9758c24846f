#pragma once

#include <QDateTime>
#include <QHash>
#include <QSet>
#include <QStringList>
#include <QVariant>

// The entries of an INI file, changed in memory until save(). Entries that nobody touches stay in the file as
// they are. The file is readable by its owner only: it may hold passwords.
class ConfigFile
{
public:
    explicit ConfigFile(const QString &path);

    QString path() const { return m_path; }
    bool isWritable() const;
    static bool isReadable(const QString &path); // also when there is no file yet

    bool contains(const QString &key) const { return m_entries.contains(key); }
    QVariant value(const QString &key) const { return m_entries.value(key); } // invalid also for an emptied list
    QStringList keysOfGroup(const QString &group) const;

    void setValue(const QString &key, const QVariant &value);
    void remove(const QString &key);

    bool isModified() const { return !m_touched.isEmpty(); }
    bool save(); // true only when the new file is known to be whole; else the old one is untouched
    void makePrivate() const;

private:
    bool replaceFile(const QString &target) const;

    QString m_path;
    QHash<QString, QVariant> m_entries;
    QSet<QString> m_touched;
};

// Tells whether a file was changed since it was last looked at. One that can't be read has none.
struct FileStamp
{
    QDateTime time;
    qint64 size = -1;

    static FileStamp of(const QString &path);
    bool operator==(const FileStamp &) const = default;
};
