/*
 * Finds out what a Paste command is to pin and passes it to the pinned windows. A text goes first,
 * then file names; without either, it is the selected area of a running capture or else the
 * clipboard. File names are looked up in the background, with a limit on the wait. The PinAnswer
 * tells the caller whether everything asked for was pinned.
 */
#include "app/commandtext.h"
#include "controller/corvella.h"
#include "paster/pintypes.h"
#include "pins/imagegroups.h"
#include "pins/pinnedwindows.h"
#include "platform/x11/x11helpers.h"
#include "snipper/snipper.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"

#include <QCoreApplication>
#include <QDir>
#include <QTimer>

namespace {

struct PasteFiles
{
    QStringList found;
    QStringList missing;
};

// An entry that ends with a slash is no file but the folder of those that follow. Names in hotkeys begin in the home
// folder; a terminal has made its own absolute.
PasteFiles resolvePasteFiles(const QStringList &entries)
{
    // For example, "/pics/", "a.png", "b.png" gives /pics/a.png and /pics/b.png. A folder without
    // a slash at its end counts as missing, since it isn't a file.
    QDir current = QDir::home();
    PasteFiles files;
    for (const QString &entry : entries) {
        if (entry.endsWith('/') || entry.endsWith('\\'))
            current.setPath(withHomeFolder(entry.chopped(1) + u'/'));
        else if (const QFileInfo file(current, withHomeFolder(entry)); file.isFile())
            files.found << file.absoluteFilePath();
        else
            files.missing << file.absoluteFilePath();
    }
    return files;
}

} // namespace

QFuture<CV::PinAnswer> Corvella::pasteByCommand(const CommandLine &cli)
{
    const CV::PinOptions pin{.pos = cli.hasPos ? QPoint(cli.x, cli.y) : CV::PinOptions::noPosition,
                             .leavesKeyboard = cli.destination.leavesKeyboard};
    if (!cli.text.isEmpty())
        return cli.isHtml ? m_pinnedWindows->pasteHtml(cli.text, pin) : m_pinnedWindows->pasteText(cli.text, pin);
    return cli.args.isEmpty() ? paste(pin) : pasteFiles(cli, pin);
}

QFuture<CV::PinAnswer> Corvella::pasteFiles(const CommandLine &cli, const CV::PinOptions &pin)
{
    constexpr int longestLook = 20000; // ms
    const QFuture<PasteFiles> looking = runInBackground(WaitsFor::Others, resolvePasteFiles, cli.args);
    const auto takeFound = [cli, looking] {
        // If the look took too long, result() would block, so all names are reported as missing
        // instead. When only some are missing, the others are still pinned.
        const PasteFiles files = looking.isFinished() ? looking.result() : PasteFiles{.found = {}, .missing = cli.args};
        if (!files.missing.isEmpty())
            failCommand(cli, tr("File not found"), files.missing.join('\n'));
        return files.found;
    };
    const QFuture<void> looked = settledWithin(QFuture<void>(looking), longestLook);
    return m_pinnedWindows->pasteFiles(FutureChain::observe(looked).context(this, takeFound).future(), pin);
}

void Corvella::pinSnip(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard)
{
    // Waits until the groups have settled, so that the snip doesn't land among windows that are
    // just being exchanged. Everything is captured by value, as the caller has returned by then.
    FutureChain::observe(m_groups->whenSettled()).context(this, [=, this] {
        m_pinnedWindows->pasteImageFromSnipper(image, pos, cornerRadius, leavesKeyboard);
    });
}

// During a capture the selected area is pinned instead of the clipboard.
QFuture<CV::PinAnswer> Corvella::paste(const CV::PinOptions &pin)
{
    if (!isCaptureActive())
        return m_pinnedWindows->paste(pin);
    const bool isBoard = m_snipper->snipType() == SnipType::TransparentWhiteboard;
    // A whiteboard that lets clicks through counts as no capture, so the clipboard is pinned.
    if (isBoard && isTransparentForInput(m_snipper.get()))
        return m_pinnedWindows->paste(pin);
    // A whiteboard that takes clicks, or a snipper with child windows open, pins nothing and
    // answers so.
    const bool isPinned = !isBoard && m_snipper->childWindowCount() <= 0;
    // The output comes after this call has returned, so the answer below is given before it. With
    // the snipper as the context, the call is dropped if the snipper is gone first.
    if (isPinned)
        QTimer::singleShot(0, m_snipper.get(), [this] { m_snipper->output(DestinationFlag::Pin, true); });
    return makeFinishedFuture(CV::PinAnswer{.hasPinned = isPinned, .isComplete = isPinned});
}
