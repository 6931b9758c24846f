#include "settings/configfile.h"

#include "app/applog.h"

#include <QDataStream>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QRandomGenerator>
#include <QSettings>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace {

constexpr QFile::Permissions ownerOnly = QFile::ReadOwner | QFile::WriteOwner;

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

QByteArray packed(const QVariant &value)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(QDataStream::Qt_4_0); // the one in which QSettings keeps values that aren't text
    stream << value;
    return bytes;
}

// What a value looks like once it is in the file: QSettings reads numbers back as text, a list of one text as that
// text and an empty list as nothing.
QByteArray storedForm(const QVariant &value)
{
    switch (value.typeId()) {
    case QMetaType::UnknownType:
        return {};
    case QMetaType::QString:
    case QMetaType::Bool:
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Double:
        return value.toString().toUtf8();
    case QMetaType::QStringList:
    case QMetaType::QVariantList: {
        QByteArrayList forms;
        for (const QVariant &item : value.toList())
            forms << storedForm(item);
        return forms.join('\0');
    }
    default: {
        QVariant readBack;
        QDataStream stream(packed(value));
        stream.setVersion(QDataStream::Qt_4_0);
        stream >> readBack;
        return packed(readBack);
    }
    }
}

QByteArray readForm(const QVariant &value)
{
    const int type = value.typeId();
    const bool isPlain = type == QMetaType::QStringList || type == QMetaType::QVariantList ||
                         type == QMetaType::QString || type == QMetaType::UnknownType;
    return isPlain ? storedForm(value) : packed(value);
}

bool haveSameEntries(const QSettings &written, const QSettings &read)
{
    const QStringList keys = written.allKeys();
    if (read.status() != QSettings::NoError || read.allKeys().size() != keys.size())
        return false;
    return std::all_of(keys.begin(), keys.end(), [&](const QString &key) {
        return read.contains(key) && readForm(read.value(key)) == storedForm(written.value(key));
    });
}

bool copyOrCreate(const QString &source, const QString &path)
{
    const bool isThere = QFileInfo::exists(source) ? QFile::copy(source, path) : QFile(path).open(QIODevice::WriteOnly);
    return isThere && QFile::setPermissions(path, ownerOnly);
}

bool isDamaged(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return false;
    const QByteArrayList lines = file.readAll().split('\n');
    return std::any_of(lines.begin(), lines.end(), [](const QByteArray &line) {
        const QByteArray text = line.trimmed();
        const bool isOther = text.isEmpty() || text.startsWith(';') || (text.startsWith('[') && text.endsWith(']'));
        return !isOther && !text.contains('=');
    });
}

bool keepDamagedFile(const QString &path)
{
    const QString copy = path + ".damaged";
    QFile::remove(copy);
    if (!copyOrCreate(path, copy))
        return false;
    logging::warn("Some lines of the settings file are no entries: it is kept as {}", copy);
    return true;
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
    if (QFileInfo::exists(target) && !isAccessible(target, R_OK | W_OK))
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
    const QFileInfo info(m_path);
    if (info.exists() &&
        info.permissions() & (QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther | QFile::WriteOther))
        QFile::setPermissions(m_path, ownerOnly);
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

// On a nearly full disk QSettings writes a part of the file and reports success. So the new file is made beside
// the old one, given another name, because QSettings remembers what it wrote under the first, and read again
// before it takes the old one's place.
bool ConfigFile::replaceFile(const QString &target) const
{
    if (!QDir().mkpath(QFileInfo(target).absolutePath()) || (isDamaged(target) && !keepDamagedFile(target)))
        return false;
    const quint32 number = QRandomGenerator::global()->generate();
    const QString draft = QStringLiteral("%1.%2").arg(target).arg(number, 8, 16, QChar('0'));
    const QString candidate = draft + ".new";
    const bool isReplaced =
        copyOrCreate(target, draft) && writeChanges(draft, candidate) &&
        std::rename(QFile::encodeName(candidate).constData(), QFile::encodeName(target).constData()) == 0;
    if (!isReplaced) {
        QFile::remove(draft);
        QFile::remove(candidate);
    }
    return isReplaced;
}

bool ConfigFile::writeChanges(const QString &draft, const QString &candidate) const
{
    QSettings written(draft, QSettings::IniFormat);
    for (const QString &key : m_touched) {
        if (contains(key))
            written.setValue(key, m_entries.value(key));
        else
            written.remove(key);
    }
    written.sync();
    // A format error only tells of lines that the old file had.
    return written.status() != QSettings::AccessError && QFile::rename(draft, candidate) &&
           haveSameEntries(written, QSettings(candidate, QSettings::IniFormat));
}
