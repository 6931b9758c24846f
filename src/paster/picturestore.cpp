/*
 * Saves pictures as files with fresh names, copies or links them into other folders, and deletes
 * them when nothing names them any more. add() and addFile() run on pool threads and pass through
 * follow(), whose list of futures is what isWriting(), removeOnceKept() and waitForPictures() go
 * by. A file given to release() stays on disk until recorded() gets a set of names without it; the
 * list file beside it carries the same knowledge to releasedAmong(). Apart from this, prepare()
 * decodes files ahead for take(), and a mutex guards that table because pool threads write to it.
 */
#include "paster/picturestore.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/constants.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/pathutils.h"
#include "utils/images/imagefile.h"
#include "utils/images/svgfile.h"

#include <QDateTime>
#include <QDeadlineTimer>
#include <QDir>
#include <QFileInfo>
#include <QImageReader>
#include <QRandomGenerator>
#include <QRegularExpression>
#include <QSaveFile>
#include <QThread>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <iterator>

namespace {

// No two pictures ever get the same name, also in different folders: windows move between them.
QString freshPath(const QString &folder, const QString &ratioMarker, const QString &suffix)
{
    // Several pictures may be named within one millisecond, so the time alone isn't enough: the
    // letters add 26^4 = 456976 possibilities.
    constexpr int letterCount = 4;
    QString letters;
    for (int i = 0; i < letterCount; ++i)
        letters += QChar(u'a' + QRandomGenerator::global()->bounded(26));
    const QString time = QDateTime::currentDateTime().toString(QStringLiteral("yyyyMMddhhmmsszzz"));
    const QString ending = suffix.isEmpty() ? QString() : u'.' + suffix;
    return QStringLiteral("%1/pin-%2-%3").arg(folder, time, letters) + ratioMarker + ending;
}

// Readers take the pixel ratio of a picture from the end of its name.
QString ratioMarker(double ratio) { return ratio >= 2 ? QStringLiteral("@%1x").arg(int(ratio)) : QString(); }

QString ratioMarkerOf(const QString &file)
{
    static const QRegularExpression marker(QStringLiteral("@[2-9]x$"));
    return marker.match(QFileInfo(file).baseName()).captured();
}

// A part of a file never takes its name.
bool copyFile(const QString &from, const QString &to)
{
    constexpr qint64 chunkSize = 1 << 20;
    QFile source(from);
    QSaveFile copy(to);
    if (!source.open(QIODevice::ReadOnly) || !copy.open(QIODevice::WriteOnly))
        return false;
    for (;;) {
        const QByteArray chunk = source.read(chunkSize);
        // An empty chunk means the end or a failed read, and error() tells which. Returning
        // without commit() leaves the target as it was, since QSaveFile writes to a temporary file
        // first.
        if (chunk.isEmpty())
            return source.error() == QFile::NoError && copy.flush() && copy.commit();
        if (copy.write(chunk) != chunk.size())
            return false;
    }
}

QString addNow(const QImage &image, const QString &folder)
{
    const QString path = freshPath(folder, ratioMarker(image.devicePixelRatio()), QStringLiteral("png"));
    if (ensureDirExists(QDir(folder)) && writeImageFile(image, path, true))
        return path;
    QFile::remove(path);
    return {};
}

QString addFileNow(const QString &file, const QString &folder, const QString &suffix, const QImage &content)
{
    const QString path =
        freshPath(folder, ratioMarkerOf(file), suffix.isEmpty() ? QFileInfo(file).suffix().toLower() : suffix);
    // A suffix taken from the file is in lower case by now, so DRAWING.SVG is recognized too. If
    // readSvg() yields nothing, the file is copied as it is.
    const QByteArray drawing = path.endsWith(QStringLiteral(".svg")) ? readSvg(file) : QByteArray();
    if (ensureDirExists(QDir(folder)) && (drawing.isEmpty() ? copyFile(file, path) : replaceFile(path, drawing)))
        return path;
    // The source may be gone already; the picture in memory then becomes a PNG under another fresh
    // name.
    return content.isNull() ? QString() : addNow(content, folder);
}

// Whatever the file is called
QString animationIn(const QString &path)
{
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true);
    return reader.supportsAnimation() && reader.imageCount() > 1 ? QString::fromLatin1(reader.format()) : QString();
}

PictureFile readFile(const QString &path)
{
    if (!QFileInfo(path).isFile())
        return {};
    const QString animation = animationIn(path);
    if (!animation.isEmpty())
        return {{}, animation};
    return {isSupportedImageFile(path) ? loadImageFile(path) : QImage(), {}};
}

QString releasedListPath(const QString &folder)
{
    return folder + u'/' + groupFilePrefix + QStringLiteral("-released"); // a name in each line
}

} // namespace

// Never destroyed: the thread pool may still write while the process ends.
PictureStore *PictureStore::instance()
{
    static auto *const store = new PictureStore;
    return store;
}

QFuture<QString> PictureStore::add(const QImage &image, const QString &folder)
{
    // This pool is the one that waitForPictures() waits for without a limit; addFile() uses the
    // other, as its source may lie on a slow disk.
    return follow(runInBackground(WaitsFor::OwnFiles, addNow, image, folder));
}

QFuture<QString> PictureStore::addFile(const QString &file, const QString &folder, const QString &suffix,
                                       const QImage &content)
{
    return follow(runInBackground(WaitsFor::Others, addFileNow, file, folder, suffix, content));
}

QFuture<QString> PictureStore::follow(const QFuture<QString> &writing)
{
    m_writing.removeIf([](const QFuture<QString> &other) { return other.isFinished(); });
    m_writing << writing;
    // A success clears m_failureTold, so that the next failure is told again.
    FutureChain::observe(writing).context(this, [this](const QString &path) {
        if (path.isEmpty())
            tellFailure();
        else
            m_failureTold = false;
        emit written(!path.isEmpty());
    });
    return writing;
}

bool PictureStore::isWriting() const
{
    return std::any_of(m_writing.begin(), m_writing.end(),
                       [](const QFuture<QString> &writing) { return !writing.isFinished(); });
}

void PictureStore::removeOnceKept(const QString &file)
{
    // Waits for all writes that are pending now, not just those that read this file. With none
    // pending there is nothing to wait for.
    QtFuture::whenAll(m_writing.begin(), m_writing.end()).then(this, [file](const QList<QFuture<QString>> &) {
        QFile::remove(file);
    });
}

void PictureStore::waitForPictures()
{
    constexpr int patience = 2000; // ms; with a disk that a file is copied from
    constexpr int pause = 5;
    poolFor(WaitsFor::OwnFiles)->waitForDone();
    const QDeadlineTimer deadline(patience);
    // Polling needs no event loop: the futures finish on the pool threads. Copies that take longer
    // than the two seconds are no longer waited for.
    while (isWriting() && !deadline.hasExpired())
        QThread::msleep(pause);
}

QFuture<void> PictureStore::prepare(const QStringList &paths)
{
    {
        const QMutexLocker lock(&m_preparedMutex);
        // An empty entry marks the path as wanted. There is no count: preparing it twice still
        // leaves one entry, which a single forget() removes.
        for (const QString &path : paths)
            m_prepared.insert(path, std::nullopt);
    }
    struct Progress
    {
        std::atomic<qsizetype> begun = 0;
        std::atomic<qsizetype> read = 0;
    };
    const auto progress = std::make_shared<Progress>();
    auto reading = FutureChain::deferred<void>();
    const auto readRest = [this, paths, progress, reading]() mutable {
        for (qsizetype i = progress->begun++; i < paths.size(); i = progress->begun++) {
            keepPrepared(paths.at(i), readFile(paths.at(i)));
            // begun passes the end while the last files are still being decoded, so completion
            // hangs on read, which rises after each result is stored.
            if (++progress->read == paths.size())
                reading.complete();
        }
    };
    const qsizetype readers = std::min<qsizetype>(paths.size(), QThread::idealThreadCount());
    for (qsizetype i = 0; i < readers; ++i) // no part of any work: whoever waits may give them up
        std::ignore = QtConcurrent::run(poolFor(WaitsFor::Others), readRest);
    return paths.isEmpty() ? makeFinishedFuture() : reading.future();
}

// On any thread. The file may have been given up meanwhile.
void PictureStore::keepPrepared(const QString &path, const PictureFile &file)
{
    const QMutexLocker lock(&m_preparedMutex);
    if (const auto wanted = m_prepared.find(path); wanted != m_prepared.end())
        *wanted = file;
}

PictureFile PictureStore::take(const QString &path)
{
    {
        const QMutexLocker lock(&m_preparedMutex);
        // The entry goes with the result: a second take() reads the file again. If it's still
        // being decoded, the file is read here and keepPrepared() drops the late result.
        if (const std::optional<PictureFile> file = m_prepared.take(path))
            return *file;
    }
    return readFile(path);
}

void PictureStore::forget(const QStringList &paths)
{
    const QMutexLocker lock(&m_preparedMutex);
    for (const QString &path : paths)
        m_prepared.remove(path);
}

QString PictureStore::link(const QString &path, const QString &folder)
{
    const QString target = freshPath(folder, ratioMarkerOf(path), QFileInfo(path).suffix());
    if (!ensureDirExists(QDir(folder)))
        return {};
    std::error_code error;
    // A hard link takes no room for the data but can't cross file systems; then the file is
    // copied. Sharing the data is possible because a picture file isn't changed after it is
    // written.
    std::filesystem::create_hard_link(QFile::encodeName(path).constData(), QFile::encodeName(target).constData(),
                                      error);
    if (!error || copyFile(path, target))
        return target;
    logging::warn("No copy of the picture {} could be made in {}", path, folder);
    return {};
}

void PictureStore::release(const QString &path)
{
    if (path.isEmpty())
        return;
    const QFileInfo file(path);
    m_released[file.absolutePath()] << file.fileName();
    QFile list(releasedListPath(file.path())); // no record may be written there in this run
    // The line break goes first, so that a name can't run into a last line without one. The empty
    // line this gives a new list matches no file name.
    if (list.open(QIODevice::Append))
        list.write('\n' + file.fileName().toUtf8());
}

QSet<QString> PictureStore::released(const QString &folder) const { return m_released.value(absolutePathOf(folder)); }

void PictureStore::recorded(const QString &folder, const QSet<QString> &names)
{
    const auto released = m_released.find(absolutePathOf(folder));
    if (released == m_released.end())
        return;
    // With a and b released and b still in the record, a is deleted and b waits for a later
    // record.
    for (const QString &name : *released - names) {
        if (!QFile::remove(released.key() + u'/' + name))
            logging::warn("The picture {} of a closed window couldn't be deleted", name);
    }
    released->intersect(names);
    if (released->isEmpty())
        m_released.erase(released);
}

void PictureStore::discard(const QFuture<QString> &path)
{
    FutureChain::observe(path).context(this, [](const QString &written) { QFile::remove(written); });
}

// A list that is cut or too old keeps a picture too many.
void PictureStore::writeReleased(const QString &folder, const QSet<QString> &names)
{
    const QByteArray text = QStringList(names.begin(), names.end()).join(u'\n').toUtf8();
    QFile list(releasedListPath(folder));
    // Reading has moved to the end, so after resize(0) the position has to go back, or the new
    // text would start behind a gap. An unchanged list isn't written.
    if (list.open(QIODevice::ReadWrite) && list.readAll() != text && list.resize(0) && list.seek(0))
        list.write(text);
}

QStringList PictureStore::releasedAmong(const QStringList &paths)
{
    QFile list(releasedListPath(paths.isEmpty() ? QString() : QFileInfo(paths.constFirst()).path()));
    const QStringList names =
        list.open(QIODevice::ReadOnly) ? QString::fromUtf8(list.readAll()).split(u'\n') : QStringList();
    QStringList released;
    std::copy_if(paths.begin(), paths.end(), std::back_inserter(released),
                 [&names](const QString &path) { return names.contains(QFileInfo(path).fileName()); });
    return released;
}

void PictureStore::tellFailure()
{
    constexpr int noticeTime = 6000;
    logging::warn("A pinned picture couldn't be saved");
    // The log gets every failure, the bubble shows the first until follow() sees a success.
    if (m_failureTold)
        return;
    m_failureTold = true;
    showBubble({tr("Pinned image not saved"),
                tr("There may be no room on the disk. The image stays on the screen, and saving it is tried again."),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}
