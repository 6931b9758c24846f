#include "snipper/sniprecord.h"

#include "annotate/paintitem.h"
#include "annotate/paintscene.h"
#include "app/applog.h"
#include "app/constants.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/images/pngencoder.h"

#include <QDataStream>
#include <QDir>
#include <QHash>
#include <QPicture>
#include <QSaveFile>

#include <cmath>

namespace {

const QString recordTag = QStringLiteral("Corvella snip");
constexpr int numberBase = 36;
constexpr int minimumDigits = 5; // names sort like their numbers

// The first formats that have a field, or no longer have it
constexpr qint32 firstWithCursor = 135;
constexpr qint32 firstWithCursorImage = 178;
constexpr qint32 firstWithCursorInScene = 191;
constexpr qint32 firstWithAspectRatio = 171;
constexpr qint32 firstWithCornerRadius = 198;

CursorImage readCursor(QDataStream &stream, qint32 format)
{
    if (format < firstWithCursor)
        return {};
    bool shown = false;
    stream >> shown;
    if (format >= firstWithCursorImage)
        return readCursorImage(stream, format);
    QPicture picture;
    stream >> picture;
    return {};
}

// No capture ever wrote anything else.
bool isPossible(const SnipRecord &record)
{
    const double ratio = record.aspectRatio.value_or(0);
    return isWithinReach(QPointF(record.area.topLeft())) && isWithinReach(QPointF(record.area.bottomRight())) &&
           std::isfinite(ratio) && ratio >= 0;
}

void readFields(QDataStream &stream, SnipRecord &record)
{
    if (record.format < firstWithCursorInScene)
        record.cursor = readCursor(stream, record.format);
    if (record.format >= firstWithAspectRatio)
        stream >> record.aspectRatio.emplace();
    stream >> record.area;
    if (record.format >= firstWithCornerRadius) {
        qint32 radius = 0;
        stream >> radius;
        record.cornerRadius = radius;
    }
    stream >> record.scene;
    if (!isPossible(record))
        stream.setStatus(QDataStream::ReadCorruptData);
}

// Numbers whose files are still being written, and whether they are wanted. Used on the thread of the history.
QHash<quint64, bool> &pendingNumbers()
{
    static QHash<quint64, bool> numbers;
    return numbers;
}

QString recordPath(const QString &folder, quint64 number)
{
    const QString digits = QString::number(number, numberBase).rightJustified(minimumDigits, u'0');
    return folder + u'/' + historyRecordFileName.arg(digits);
}

quint64 nextNumber(const QString &folder)
{
    const QFileInfoList files = snipRecordFiles(folder);
    quint64 next = files.isEmpty() ? 0 : 1;
    for (const QFileInfo &file : files) {
        bool isNumber = false;
        const uint number = file.baseName().toUInt(&isNumber, numberBase);
        if (isNumber)
            next = qMax(next, quint64(number) + 1);
    }
    for (auto it = pendingNumbers().cbegin(); it != pendingNumbers().cend(); ++it)
        next = qMax(next, it.key() + 1);
    while (QFileInfo::exists(recordPath(folder, next)))
        ++next;
    return next;
}

} // namespace

SnipRecordStatus readSnipRecord(QIODevice &device, SnipRecord &record)
{
    QDataStream stream(&device);
    QString tag;
    stream >> tag;
    if (tag != recordTag)
        return SnipRecordStatus::Foreign;
    stream >> record.format;
    if (!isRecordFormatSupported(record.format))
        return SnipRecordStatus::Foreign;

    stream.setVersion(recordStreamVersion);
    stream >> record.screenshot;
    if (!record.screenshot.isNull())
        readFields(stream, record);
    return record.screenshot.isNull() || stream.status() != QDataStream::Ok ? SnipRecordStatus::Broken
                                                                            : SnipRecordStatus::Read;
}

SnipRecordStatus readSnipRecord(const QString &path, SnipRecord &record)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly)) {
        logging::warn("Can't open the snip record {}: {}", path, file.errorString());
        return SnipRecordStatus::Broken;
    }
    const SnipRecordStatus status = readSnipRecord(file, record);
    if (status == SnipRecordStatus::Broken)
        logging::warn("The snip record {} is damaged", path);
    return status;
}

QByteArray packSnipRecord(const SnipRecord &record)
{
    QByteArray content;
    QDataStream stream(&content, QIODevice::WriteOnly);
    stream << recordTag << recordFormat;
    stream.setVersion(recordStreamVersion);
    PngEncoder::write(stream, record.screenshot);
    stream << record.aspectRatio.value_or(0.0) << record.area << qint32(record.cornerRadius.value_or(0))
           << record.scene;
    return content;
}

bool writeSnipRecord(const QString &path, const QByteArray &content)
{
    QSaveFile file(path);
    if (!file.open(QFile::WriteOnly)) {
        logging::warn("Can't write the snip record {}: {}", path, file.errorString());
        return false;
    }
    // A full disk takes a part, and the commit wouldn't notice.
    if (file.write(content) != content.size() || !file.flush())
        file.cancelWriting();
    if (!file.commit()) {
        logging::warn("The snip record {} isn't complete: {}", path, file.errorString());
        return false;
    }
    logging::info("Recorded the snip");
    return true;
}

QString snipRecordFolder()
{
    return Settings::instance()->value(keys::internalHistoryDir).toString() + QStringLiteral("/snip");
}

QFileInfoList snipRecordFiles(const QString &folder)
{
    return QDir(folder).entryInfoList({historyRecordNamePattern}, QDir::Files | QDir::Readable,
                                      QDir::Name | QDir::IgnoreCase | QDir::Reversed);
}

// Writing may take a while, which holds up nothing else in the history.
QFuture<QString> addSnipRecord(const QString &folder, const QFuture<QByteArray> &content)
{
    const auto takeNumber = [folder]() -> std::optional<quint64> {
        if (!ensureDirExists(QDir(folder))) {
            logging::warn("Can't create the folder of the snip records {}", folder);
            return std::nullopt;
        }
        const quint64 number = nextNumber(folder);
        pendingNumbers().insert(number, true);
        return number;
    };
    const auto write = [folder, content](std::optional<quint64> number) {
        if (!number)
            return makeFinishedFuture(QString());
        const QString path = recordPath(folder, *number);
        const auto release = [number, path](bool isWritten) {
            return runInBackground(WaitsFor::History, [number, path, isWritten] {
                const bool isWanted = pendingNumbers().take(*number);
                if (!isWanted)
                    QFile::remove(path);
                return isWritten || !isWanted ? path : QString();
            });
        };
        const auto writing =
            runInBackground(WaitsFor::Others, [path, content] { return writeSnipRecord(path, content.result()); });
        return FutureChain::observe(writing).subscribe(release).future();
    };
    return FutureChain::observe(runInBackground(WaitsFor::History, takeNumber)).subscribe(write).future();
}

void addLastSnipRecord(const QString &folder, const QByteArray &content)
{
    if (ensureDirExists(QDir(folder)))
        writeSnipRecord(recordPath(folder, nextNumber(folder)), content);
}

void pruneSnipRecords(const QString &folder, uint count)
{
    QFileInfoList files = snipRecordFiles(folder);
    if (files.size() >= 2 && filesAreEqual(files.at(0).filePath(), files.at(1).filePath())) {
        QFile::remove(files.first().canonicalFilePath());
        files.removeFirst();
    }
    while (files.size() > qsizetype(count))
        QFile::remove(files.takeLast().filePath());

    // Where unnamed files don't exist, writes in progress look like leftovers.
    if (!pendingNumbers().isEmpty())
        return;
    const QFileInfoList leftovers =
        QDir(folder).entryInfoList({historyLeftoverPattern}, QDir::Files | QDir::Readable, QDir::Name);
    for (const QFileInfo &file : leftovers)
        QFile::remove(file.canonicalFilePath());
}

void clearSnipRecords(const QString &folder)
{
    std::ignore = runInBackground(WaitsFor::History, [folder] {
        for (bool &isWanted : pendingNumbers())
            isWanted = false;
        pruneSnipRecords(folder, 0);
    });
}
