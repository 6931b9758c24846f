#include "app/applog.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/defaultfilename.h"
#include "utils/files/pathutils.h"
#include "utils/files/temporaryfiles.h"
#include "utils/images/imagefile.h"
#include "utils/system/mimemap.h"

#include <QFileInfo>
#include <QMimeData>
#include <QUrl>

namespace {

QString copyToUniquePath(const QString &source, const QString &path)
{
    QFile file(source);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    const QString target = resolveOutputPath(path, true, true);
    if (replaceFile(target, file.readAll()))
        return target;
    QFile::remove(target); // the name that was taken for the copy
    return {};
}

// Returns the path of the new file; empty when none could be written.
QString writeTemporaryFile(const QImage &image, const QString &existingFile)
{
    const QString folder = Settings::instance()->value(keys::internalTempDir).toString() + u'/';
    const bool hasFile = !existingFile.isEmpty() && QFile::exists(existingFile);
    const QString name = defaultOutputFileName(image, hasFile ? QFileInfo(existingFile).suffix() : QString());
    const QString path = hasFile ? copyToUniquePath(existingFile, folder + name)
                                 : saveImageToPath(image, folder + name, true, true, false);
    if (!path.isEmpty())
        rememberTemporaryFile(path);
    return path;
}

// Else they pile up for as long as the program runs. Whoever was to get the oldest one has it by now.
void removeOldFiles(const QString &newest)
{
    constexpr int keptFiles = 100;
    static QStringList files; // oldest first
    files.removeAll(newest);
    files.append(newest);
    while (files.size() > keptFiles)
        std::ignore = runInBackground(WaitsFor::OwnFiles, [oldest = files.takeFirst()] { QFile::remove(oldest); });
}

void putOnClipboard(const QImage &image, const QString &path, const std::shared_ptr<ExpectedImage> &expected)
{
    auto data = std::make_unique<QMimeData>();
    data->setImageData(image);
    if (path.isEmpty()) {
        logging::warn("Failed to write a file for the clipboard: the image alone is copied");
    } else {
        const QByteArray url = QUrl::fromLocalFile(path).toEncoded(QUrl::FullyEncoded);
        data->setData(mimetypes::uriList, url);
        data->setData(mimetypes::gnomeCopiedFiles, "copy\n" + url);
        removeOldFiles(path);
    }
    Clipboard::instance()->deliver(std::move(data), expected);
}

} // namespace

// Other programs wait meanwhile, many for five seconds. The disk may never answer.
QFuture<void> Clipboard::copyImageAsFile(const QImage &image, const Options &options)
{
    constexpr int longestWriting = 4000; // ms
    const auto writing = runInBackground(WaitsFor::OwnFiles, writeTemporaryFile, image, options.fileName);
    const auto put = [image, writing, expected = options.expected] {
        putOnClipboard(image, writing.resultCount() > 0 ? writing.result() : QString(), expected);
    };
    return FutureChain::observe(settledWithin(QFuture<void>(writing), longestWriting)).subscribe(put).future();
}
