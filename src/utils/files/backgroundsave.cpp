#include "utils/files/backgroundsave.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "utils/async/futurechain.h"
#include "utils/files/filenamepattern.h"
#include "utils/images/imagefile.h"

#include <QThreadPool>
#include <QtConcurrentRun>

namespace {

constexpr int successMsecs = 1000;
constexpr int failureMsecs = 4000;

void showSuccess(const QString &path)
{
    const QString message = QStringLiteral("%1\n%2").arg(QCoreApplication::translate("Corvella", "Saved to:"), path);
    showBubble({QCoreApplication::translate("Corvella", "Image saved"),
                message,
                QSystemTrayIcon::Information,
                successMsecs,
                {}});
}

} // namespace

void showSaveFailure(const QString &path)
{
    const QString message =
        QStringLiteral("%1\n%2").arg(QCoreApplication::translate("Corvella", "Can't write the file:"), path);
    showBubble({QCoreApplication::translate("Corvella", "Image not saved"),
                message,
                QSystemTrayIcon::Warning,
                failureMsecs,
                {}});
}

QFuture<bool> backgroundSave(const QImage &image, const QString &path, bool avoidOverwrite, bool notify,
                             const QDateTime &time)
{
    const QString target = expandFileNamePattern(path, true, true, true, true, time);
    if (target.isEmpty()) {
        logging::warn("Not a valid path for an image: {}", path);
        showSaveFailure(path);
        return makeFinishedFuture(false);
    }

    const auto save = [=] { return saveImageToPath(image, target, avoidOverwrite, true, false); };
    const auto report = [=](const QString &written) {
        if (written.isEmpty()) {
            logging::warn("Failed to save image: {}", target);
            showSaveFailure(target);
            return false;
        }
        logging::info("Image saved: {}", written);
        if (notify)
            showSuccess(written);
        return true;
    };
    return FutureChain::observe(QtConcurrent::run(QThreadPool::globalInstance(), save)).subscribe(report).future();
}
