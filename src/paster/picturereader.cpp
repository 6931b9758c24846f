/*
 * Decodes image files on pool threads before they are needed and hands the results out by path. A
 * call to prepare() counts one user per path and starts loops that divide the files among
 * themselves; keep() stores each result while its entry still exists. prepared() and read() take a
 * copy under the same mutex, and read() decodes on the calling thread when nothing is stored.
 * Entries leave the table through forget(), so its calls have to match those of prepare(), or the
 * pictures stay in memory.
 */
#include "paster/picturereader.h"

#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/imageencoding.h"
#include "utils/images/imagefile.h"
#include "utils/images/svgfile.h"

#include <QFileInfo>
#include <QImageReader>
#include <QThread>

#include <algorithm>
#include <atomic>

namespace {

// Whatever the file is called
QString animationIn(const QString &path)
{
    QImageReader reader(path);
    reader.setDecideFormatFromContent(true);
    // A GIF with a single frame counts as a still picture and is decoded like one.
    return reader.supportsAnimation() && reader.imageCount() > 1 ? QString::fromLatin1(reader.format()) : QString();
}

PictureFile readFile(const QString &path)
{
    if (!QFileInfo(path).isFile())
        return {};
    const QString animation = animationIn(path);
    if (!animation.isEmpty())
        return {{}, animation, readFileContents(path)};
    const QImage image = isSupportedImageFile(path) ? loadImageFile(path) : QImage();
    if (image.isNull())
        return {};
    const QByteArray drawing =
        path.endsWith(QStringLiteral(".svg"), Qt::CaseInsensitive) ? readSvg(path) : QByteArray();
    return {image, {}, drawing.isEmpty() ? readFileContents(path) : drawing};
}

} // namespace

// Never destroyed: the thread pool may still read while the process ends.
PictureReader *PictureReader::instance()
{
    static auto *const reader = new PictureReader;
    return reader;
}

QFuture<void> PictureReader::prepare(const QStringList &paths, const QString &otherFolder)
{
    {
        const QMutexLocker lock(&m_mutex);
        for (const QString &path : paths)
            ++m_files[path].users;
    }
    struct Progress
    {
        std::atomic<qsizetype> begun = 0;
        std::atomic<qsizetype> read = 0;
    };
    const auto progress = std::make_shared<Progress>();
    auto reading = FutureChain::deferred<void>();
    // Every loop gets a copy of this, but the counters are shared. With three files and two loops,
    // one takes index 0, the other 1, and whichever is done first takes 2.
    const auto readRest = [this, paths, otherFolder, progress, reading]() mutable {
        for (qsizetype i = progress->begun++; i < paths.size(); i = progress->begun++) {
            const QString &path = paths.at(i);
            const bool isElsewhere = !otherFolder.isEmpty() && !QFileInfo::exists(path);
            // Stored under the path that was asked for, even when the file came from the other
            // folder.
            keep(path, readFile(isElsewhere ? otherFolder + u'/' + QFileInfo(path).fileName() : path));
            if (++progress->read == paths.size())
                reading.complete();
        }
    };
    const qsizetype readers = std::min<qsizetype>(paths.size(), QThread::idealThreadCount());
    for (qsizetype i = 0; i < readers; ++i) // no part of any work: whoever waits may give them up
        std::ignore = runIn(poolFor(WaitsFor::Others), readRest);
    // Without paths no loop runs, so nothing would complete the deferred future.
    return paths.isEmpty() ? makeFinishedFuture() : reading.future();
}

// On any thread. The file may have been given up meanwhile.
void PictureReader::keep(const QString &path, const PictureFile &file)
{
    const QMutexLocker lock(&m_mutex);
    if (const auto wanted = m_files.find(path); wanted != m_files.end())
        wanted->file = file;
}

bool PictureReader::isPrepared(const QString &path) const
{
    const QMutexLocker lock(&m_mutex);
    return m_files.value(path).file.has_value();
}

PictureFile PictureReader::prepared(const QString &path) const
{
    const QMutexLocker lock(&m_mutex);
    return m_files.value(path).file.value_or(PictureFile());
}

PictureFile PictureReader::read(const QString &path) const
{
    {
        const QMutexLocker lock(&m_mutex);
        if (const std::optional<PictureFile> file = m_files.value(path).file)
            return *file;
    }
    // Outside the lock, so that a slow file doesn't hold up the other threads.
    return readFile(path);
}

void PictureReader::forget(const QStringList &paths)
{
    const QMutexLocker lock(&m_mutex);
    for (const QString &path : paths) {
        // A path prepared twice stays until it is forgotten twice.
        if (const auto entry = m_files.find(path); entry != m_files.end() && --entry->users == 0)
            m_files.erase(entry);
    }
}
