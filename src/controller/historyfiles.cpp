#include "controller/historyfiles.h"

#include "app/applog.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QDateTime>
#include <QFileInfo>

namespace {

// Empty files are cleaned away, and an empty copy would tell nobody anything.
bool describeEmptyFile(const QString &copy)
{
    QFile file(copy);
    return file.open(QIODevice::WriteOnly) && file.write("The file was empty.\n") > 0;
}

} // namespace

RecordContent readRecordFile(const QString &path, const QString &tag)
{
    waitForRecordFile(path);
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        logging::warn("Can't read {}: {}", path, file.errorString());
        return {};
    }
    QDataStream stream(&file);
    QString foundTag;
    RecordContent content;
    stream >> foundTag;
    if (foundTag != tag) {
        logging::warn("{} isn't a record of the kind {}", path, tag);
        return {};
    }
    stream >> content.format;
    if (stream.status() != QDataStream::Ok || !isRecordFormatSupported(content.format))
        return content;
    stream.setVersion(recordStreamVersion);
    if (content.format < firstWrappedRecordFormat)
        content.body = file.readAll();
    else
        stream >> content.body;
    return content;
}

QString unsupportedFormatReason(qint32 format) { return QStringLiteral("unsupported-%1").arg(format); }

bool keepCopyOfRecordFile(const QString &path, const QString &reason)
{
    const QFileInfo file(path);
    const QString time = file.lastModified().toString(QStringLiteral("yyyyMMdd-hhmmss-zzz"));
    const QString copy = QStringLiteral("%1.%2.%3").arg(path, reason, time);
    const bool isKept =
        QFileInfo::exists(copy) || (file.size() > 0 ? QFile::copy(path, copy) : describeEmptyFile(copy));
    if (isKept)
        logging::info("{} is kept as {}", path, copy);
    else
        logging::warn("No copy of {} could be made", path);
    return isKept;
}
