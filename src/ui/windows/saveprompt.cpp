#include "ui/windows/saveprompt.h"

#include "ui/windows/imagesavedialog.h"
#include "utils/async/futurechain.h"
#include "utils/files/backgroundsave.h"
#include "utils/images/imagefile.h"

#include <QThreadPool>
#include <QtConcurrentRun>

QFuture<bool> saveImageWithPrompt(const QImage &image, QWidget *parent)
{
    const QString path = getImageSavePath(parent);
    if (path.isEmpty())
        return makeFinishedFuture(false);

    const auto save = [=] { return saveImageToPath(image, path, false, false, false); };
    const auto report = [path](const QString &written) {
        if (written.isEmpty())
            showSaveFailure(path);
        else
            rememberSavePath(path);
        return !written.isEmpty();
    };
    return FutureChain::observe(QtConcurrent::run(QThreadPool::globalInstance(), save)).subscribe(report).future();
}
