#include "app/commandtext.h"
#include "controller/corvella.h"
#include "controller/imagegroups.h"
#include "controller/pinnedwindows.h"
#include "paster/pintypes.h"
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

bool Corvella::pasteByCommand(const CommandLine &cli)
{
    const CV::PinOptions pin{.pos = cli.hasPos ? QPoint(cli.x, cli.y) : CV::PinOptions::noPosition,
                             .leavesKeyboard = cli.destination.leavesKeyboard};
    if (!cli.text.isEmpty())
        return cli.isHtml ? m_pinnedWindows->pasteHtml(cli.text, pin) : m_pinnedWindows->pasteText(cli.text, pin);
    return cli.args.isEmpty() ? paste(pin) : pasteFiles(cli, pin);
}

bool Corvella::pasteFiles(const CommandLine &cli, const CV::PinOptions &pin)
{
    const auto looking = runInBackground(WaitsFor::Others, resolvePasteFiles, cli.args);
    const PasteFiles files = waitForResult(looking, {.found = {}, .missing = cli.args});
    if (!files.missing.isEmpty())
        failCommand(cli, tr("File not found"), files.missing.join('\n'));
    return m_pinnedWindows->pasteFiles(files.found, pin);
}

void Corvella::pinSnip(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard)
{
    FutureChain::observe(m_groups->whenSettled()).context(this, [=, this] {
        m_pinnedWindows->pasteImageFromSnipper(image, pos, cornerRadius, leavesKeyboard);
    });
}

// During a capture the selected area is pinned instead of the clipboard.
bool Corvella::paste(const CV::PinOptions &pin)
{
    if (!isCaptureActive())
        return m_pinnedWindows->paste(pin);
    if (m_snipper->snipType() == SnipType::TransparentWhiteboard)
        return isTransparentForInput(m_snipper.get()) && m_pinnedWindows->paste(pin);
    if (m_snipper->childWindowCount() > 0)
        return false;
    QTimer::singleShot(0, m_snipper.get(), [this] { m_snipper->output(DestinationFlag::Pin, true); });
    return true;
}
