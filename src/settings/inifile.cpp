#include "settings/inifile.h"

#include "app/applog.h"
#include "settings/initext.h"

#include <QDataStream>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QRandomGenerator>
#include <QSettings>
#include <algorithm>
#include <cstdio>
#include <optional>
#include <sys/stat.h>
#include <unistd.h>

namespace {

constexpr QFile::Permissions ownerOnly = QFile::ReadOwner | QFile::WriteOwner;
const QString draftMark = QStringLiteral(".draft-");

QByteArray packed(const QVariant &value)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(QDataStream::Qt_4_0); // the one in which QSettings keeps values that aren't text
    stream << value;
    return bytes;
}

QByteArray readForm(const QVariant &value)
{
    const int type = value.typeId();
    const bool isPlain = type == QMetaType::QStringList || type == QMetaType::QVariantList ||
                         type == QMetaType::QString || type == QMetaType::UnknownType;
    return isPlain ? storedForm(value) : packed(value);
}

std::optional<QByteArray> contentOf(const QString &path)
{
    QFile file(path);
    if (!file.exists())
        return QByteArray();
    if (!file.open(QFile::ReadOnly))
        return std::nullopt;
    return file.readAll();
}

bool createPrivate(const QString &path)
{
    return QFile(path).open(QIODevice::WriteOnly) && QFile::setPermissions(path, ownerOnly);
}

bool writeAll(const QString &path, const QByteArray &content)
{
    QFile file(path);
    return file.open(QIODevice::WriteOnly) && file.write(content) == content.size() && file.flush();
}

// For a start as root: the file stays that of the user.
void giveToOwnerOf(const QString &original, const QString &path)
{
    struct stat owner;
    if (::geteuid() == 0 && ::stat(QFile::encodeName(original).constData(), &owner) == 0 &&
        ::chown(QFile::encodeName(path).constData(), owner.st_uid, owner.st_gid) != 0)
        logging::warn("{} belongs to root now: {}", original, qt_error_string());
}

bool keepDamagedFile(const QString &path)
{
    const QString copy = path + ".damaged";
    QFile::remove(copy);
    if (!QFile::copy(path, copy) || !QFile::setPermissions(copy, ownerOnly))
        return false;
    giveToOwnerOf(path, copy);
    logging::warn("Some lines of the settings file would get lost: it is kept as {}", copy);
    return true;
}

// A file beside another one, under a name that was never used: QSettings remembers what it wrote under a name.
class Draft
{
public:
    explicit Draft(const QString &target)
        : path(target + draftMark + QString::number(QRandomGenerator::global()->generate64(), 36))
    {
    }
    ~Draft() { QFile::remove(path); }
    Q_DISABLE_COPY(Draft)

    const QString path;
};

// The lines in which QSettings writes these entries.
IniText linesOf(const IniEntries &entries, const QString &target)
{
    const Draft draft(target);
    if (entries.isEmpty() || !createPrivate(draft.path))
        return IniText({});
    {
        QSettings file(draft.path, QSettings::IniFormat);
        for (auto entry = entries.begin(); entry != entries.end(); ++entry)
            file.setValue(entry.key(), entry.value());
    }
    return IniText(contentOf(draft.path).value_or(QByteArray()));
}

// On a nearly full disk QSettings writes a part of a file and reports success.
bool holdsChanges(const QString &path, const IniEntries &entries, const QSet<QString> &touched)
{
    const QSettings file(path, QSettings::IniFormat);
    const QStringList keys = file.allKeys(); // reads all: asked for one, it overlooks [Hotkey] beside [Hotkey/Sub]
    return std::all_of(touched.begin(), touched.end(), [&](const QString &key) {
        return keys.contains(key) == entries.contains(key) &&
               readForm(file.value(key)) == storedForm(entries.value(key));
    });
}

} // namespace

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

bool changeIniFile(const QString &target, const IniEntries &entries, const QSet<QString> &touched)
{
    const std::optional<QByteArray> former = contentOf(target);
    if (!former || !QDir().mkpath(QFileInfo(target).absolutePath()))
        return false;
    IniEntries changed;
    IniEntries removed;
    for (const QString &key : touched)
        (entries.contains(key) ? changed : removed).insert(key, entries.value(key, QString()));

    IniText text(*former);
    const bool isUnusable = text.endsInsideOfEntry();
    const IniText changes = linesOf(isUnusable ? entries : changed, target);
    if ((isUnusable || text.hasCutEntry(changes)) && !keepDamagedFile(target))
        return false;
    if (isUnusable)
        text = IniText({});
    text.put(changes);
    text.remove(linesOf(removed, target));

    const Draft draft(target);
    if (!createPrivate(draft.path) || !writeAll(draft.path, text.text()) || !holdsChanges(draft.path, entries, touched))
        return false;
    giveToOwnerOf(target, draft.path);
    return std::rename(QFile::encodeName(draft.path).constData(), QFile::encodeName(target).constData()) == 0;
}

void removeLeftDrafts(const QString &path)
{
    const QFileInfo target(QFileInfo(path).canonicalFilePath());
    if (target.fileName().isEmpty())
        return;
    QDir folder = target.absoluteDir();
    for (const QString &name : folder.entryList(QDir::Files | QDir::Hidden)) {
        if (name.startsWith(target.fileName() + draftMark))
            folder.remove(name);
    }
}
