#include "controller/corvella.h"
#include "controller/pinnedwindows.h"
#include "platform/x11/x11helpers.h"
#include "snipper/snipper.h"

#include <QDir>
#include <QTimer>

namespace {

// An entry that ends with a slash is no file but the folder of those that follow.
QStringList resolvePasteFiles(const QStringList &entries, const QString &folder)
{
    QDir current(folder);
    QStringList files;
    for (const QString &entry : entries) {
        if (entry.endsWith('/') || entry.endsWith('\\'))
            current.setPath(entry.chopped(1) + u'/');
        else if (const QFileInfo file(current, entry); file.isFile())
            files << file.absoluteFilePath();
    }
    return files;
}

} // namespace

void Corvella::pasteByCommand(const CommandLine &cli)
{
    const QPoint pos = cli.hasPos ? QPoint(cli.x, cli.y) : CV::PinOptions::noPosition;
    if (!cli.text.isEmpty())
        cli.isHtml ? m_pinnedWindows->pasteHtml(cli.text, pos) : m_pinnedWindows->pasteText(cli.text, pos);
    else if (!cli.args.isEmpty())
        m_pinnedWindows->pasteFiles(resolvePasteFiles(cli.args, QCoreApplication::applicationDirPath()), pos);
    else
        paste(pos);
}

// During a capture the selected area is pinned instead of the clipboard.
void Corvella::paste(const QPoint &pos)
{
    if (!isCaptureActive()) {
        m_pinnedWindows->paste(pos);
    } else if (m_snipper->snipType() == SnipType::TransparentWhiteboard) {
        if (isTransparentForInput(m_snipper.get()))
            m_pinnedWindows->paste(pos);
    } else if (m_snipper->childWindowCount() <= 0) {
        QTimer::singleShot(0, m_snipper.get(), [this] { m_snipper->output(DestinationFlag::Pin, true); });
    }
}
