/*
 * Gets a path from the dialog, writes the image in the background and then remembers the path or
 * shows the failure; an empty path ends it with false before any work is registered.
 */
#include "ui/windows/saveprompt.h"

#include "ui/windows/imagesavedialog.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/backgroundsave.h"
#include "utils/images/imagefile.h"

QFuture<bool> saveImageWithPrompt(const QImage &image, QWidget *parent, const Work::Share &command,
                                  const ShowBubble &showFailure)
{
    const QString path = getImageSavePath(parent);
    if (path.isEmpty())
        return makeFinishedFuture(false);

    // Holds copies, since the caller's image may be gone by the time the pool runs this.
    const auto save = [=] { return saveImageToPath(image, path, false, false, false); };
    const auto report = [=](const QString &written) {
        if (written.isEmpty())
            showSaveFailure(path, command, showFailure);
        else
            rememberSavePath(path);
        return !written.isEmpty();
    };
    const auto saving = FutureChain::observe(runInBackground(WaitsFor::Others, save)).subscribe(report).future();
    Work::begin(path)->await(QFuture<void>(saving));
    return saving;
}
