#include "settings/configfile.h"

#include "settings/inifile.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QSettings>
#include <cerrno>
#include <fcntl.h>
#include <unistd.h>

namespace {

constexpr QFile::Permissions anyWrite = QFile::WriteOwner | QFile::WriteGroup | QFile::WriteOther;

bool isAccessible(const QString &path, int mode)
{
    return faccessat(AT_FDCWD, QFile::encodeName(path).constData(), mode, AT_EACCESS) == 0;
}

// Where links lead, so that a linked file is replaced and not its link.
QString realPath(const QString &path)
{
    const QString canonical = QFileInfo(path).canonicalFilePath();
    return canonical.isEmpty() ? path : canonical;
}

} // namespace

FileStamp FileStamp::of(const QString &path)
{
    const QFileInfo info(path);
    return info.exists() && ConfigFile::isReadable(path) ? FileStamp{info.lastModified(), info.size()} : FileStamp{};
}

ConfigFile::ConfigFile(const QString &path) : m_path(path)
{
    const QSettings file(path, QSettings::IniFormat);
    for (const QString &key : file.allKeys())
        m_entries.insert(key, file.value(key));
}

bool ConfigFile::isWritable() const
{
    const QString target = realPath(m_path);
    const bool isLocked = !(QFile::permissions(target) & anyWrite); // which wouldn't stop root
    if (QFileInfo::exists(target) && (isLocked || !isAccessible(target, R_OK | W_OK)))
        return false;
    QDir folder = QFileInfo(target).absoluteDir();
    while (!folder.exists() && !folder.isRoot())
        folder.setPath(QFileInfo(folder.path()).absolutePath()); // the missing ones will be created
    return isAccessible(folder.path(), W_OK | X_OK);
}

bool ConfigFile::isReadable(const QString &path) { return isAccessible(path, R_OK) || errno == ENOENT; }

QStringList ConfigFile::keysOfGroup(const QString &group) const
{
    QStringList keys;
    for (auto entry = m_entries.begin(); entry != m_entries.end(); ++entry) {
        if (entry.key().startsWith(group + '/'))
            keys << entry.key();
    }
    return keys;
}

void ConfigFile::setValue(const QString &key, const QVariant &value)
{
    if (contains(key) && storedForm(m_entries.value(key)) == storedForm(value))
        return;
    m_entries.insert(key, value);
    m_touched.insert(key);
}

void ConfigFile::remove(const QString &key)
{
    if (m_entries.remove(key))
        m_touched.insert(key);
}

void ConfigFile::makePrivate() const
{
    constexpr QFile::Permissions ofOwner = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;
    constexpr QFile::Permissions ofOthers = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther;
    const QFile::Permissions permissions = QFile::permissions(m_path);
    if (permissions & ofOthers)
        QFile::setPermissions(m_path, permissions & ofOwner);
}

bool ConfigFile::save()
{
    if (!isModified())
        return true;
    if (!replaceFile(realPath(m_path)))
        return false;
    m_touched.clear();
    return true;
}

bool ConfigFile::replaceFile(const QString &target) const { return changeIniFile(target, m_entries, m_touched); }
