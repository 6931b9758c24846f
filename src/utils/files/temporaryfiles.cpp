#include "utils/files/temporaryfiles.h"

#include "app/applog.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

QString listPath(const QDir &folder)
{
    return folder.filePath(QStringLiteral(".corvella-files"));
} // a name in each line

} // namespace

void rememberTemporaryFile(const QString &path)
{
    const QFileInfo file(path);
    QFile list(listPath(file.dir()));
    if (!list.open(QIODevice::Append | QIODevice::Unbuffered) || list.write(file.fileName().toUtf8() + '\n') < 0)
        logging::warn("{} will stay when the program ends", path);
}

void removeTemporaryFiles()
{
    const QString path = Settings::instance()->value(keys::internalTempDir).toString();
    if (path.isEmpty())
        return;
    QDir folder(path);
    QFile list(listPath(folder));
    if (!list.open(QIODevice::ReadOnly))
        return;
    int removed = 0;
    for (const QByteArray &line : list.readAll().split('\n')) {
        const QString name = QString::fromUtf8(line);
        if (!name.isEmpty() && !name.contains(u'/'))
            removed += folder.remove(name);
    }
    list.remove();
    logging::info("Removed {} temporary files from {}", removed, folder.absolutePath());
}
