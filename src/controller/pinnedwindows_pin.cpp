#include "app/applog.h"
#include "controller/pinnedwindows.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pastesources.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "snipper/snipper.h"

#include <QFile>
#include <QMimeData>
#include <QUrl>

// Every way of pinning something ends in pinMimeData().

void PinnedWindows::setCaptureWindow(Snipper *snipper)
{
    m_snipper = snipper;
    connect(snipper, &PaintView::copied, this, &PinnedWindows::updateLastCopyInfo);
    connect(snipper, &PaintView::pinImageRequest, this, &PinnedWindows::pasteImageFromSnipper, Qt::QueuedConnection);
}

void PinnedWindows::updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos)
{
    m_lastSnipPos = snipPos;
    m_lastCopyScale = dpr;
    m_lastCornerRadius = cornerRadius;
}

bool PinnedWindows::pasteImageFromSnipper(const QImage &image, const QPoint &pos, int cornerRadius)
{
    return pasteImage(image, {.pos = m_appearWhereSnipped ? pos : CV::PinOptions::noPosition,
                              .cornerRadius = cornerRadius,
                              .reopenClosed = true,
                              .plainOutput = true});
}

bool PinnedWindows::pasteImage(const QImage &image, const CV::PinOptions &pin)
{
    constexpr int smallest = 2;
    if (image.width() <= smallest && image.height() <= smallest) {
        logging::info("An image of {} x {} isn't pinned", image.width(), image.height());
        return false;
    }
    QMimeData data;
    data.setImageData(image);
    return pinMimeData(&data, pin, defaults);
}

bool PinnedWindows::paste(const QPoint &pos)
{
    return pinMimeData(Clipboard::instance()->mimeData(), {.pos = pos, .checkDuplicates = true, .reopenClosed = true},
                       defaults);
}

bool PinnedWindows::pasteText(const QString &text, const QPoint &pos)
{
    QMimeData data;
    data.setText(text);
    return !text.isEmpty() && pinMimeData(&data, {.pos = pos, .checkDuplicates = true}, defaults);
}

bool PinnedWindows::pasteHtml(const QString &html, const QPoint &pos)
{
    QMimeData data;
    data.setHtml(html);
    return !html.isEmpty() && pinMimeData(&data, {.pos = pos, .checkDuplicates = true}, defaults);
}

bool PinnedWindows::pasteFiles(const QStringList &paths, const QPoint &pos)
{
    QList<QUrl> urls;
    for (const QString &path : paths) {
        if (QFile::exists(path))
            urls << QUrl::fromLocalFile(path);
    }
    QMimeData data;
    data.setUrls(urls);
    return !urls.isEmpty() && pinMimeData(&data, {.pos = pos, .checkDuplicates = true}, defaults);
}

void PinnedWindows::pinOK(const QMimeData *md, CV::PinOptions pinOpt, CV::PasterOptions options, bool &ok)
{
    ok = pinMimeData(md, pinOpt, options);
}

bool PinnedWindows::pinMimeData(const QMimeData *data, CV::PinOptions pin, const CV::PasterOptions &options)
{
    // Whatever runs events may replace the clipboard's data.
    const bool isOwnCopy = data == Clipboard::instance()->mimeData() && Clipboard::instance()->ownsClipboard();
    const QList<PasteCandidate> items = pasteItemsFromMimeData(data, options.ignoreFormat);
    if (isOwnCopy) {
        pin.cornerRadius = m_lastCornerRadius;
        pin.plainOutput = true;
        if (pin.pos == CV::PinOptions::noPosition && m_appearWhereSnipped)
            pin.pos = m_lastSnipPos.value_or(pin.pos);
    }

    bool isPinned = false;
    for (PasteCandidate item : items) {
        if (isOwnCopy)
            item.image.setDevicePixelRatio(m_lastCopyScale);
        std::unique_ptr<Paster> window = createPaster(options);
        if (!fill(*window, item))
            continue;
        Paster *added = add(std::move(window));
        // An image that the program itself has put on the clipboard is shown as it is.
        added->setImageOpacity(isOwnCopy && !m_lastSnipPos ? 1.0 : options.opacity);
        place(*added, pin);
        showNewPaster(added);
        isPinned = true;
    }
    return isPinned || (pin.reopenClosed && reopenLast());
}

bool PinnedWindows::fill(Paster &window, PasteCandidate item) const
{
    if (item.kind == PasteKind::File) {
        if (window.loadImageFile(item.text))
            return true;
        if (m_doNotPasteFilePath && item.url.isEmpty())
            return false;
        item.kind = PasteKind::Text;
    }
    return window.setSourceImage(item.image, item);
}

// The next image of the same request comes beside it.
void PinnedWindows::place(Paster &window, CV::PinOptions &pin) const
{
    constexpr double step = 20;
    ToolMemory tools = m_snipper ? m_snipper->paintBar()->memoryForPin() : window.toolMemory();
    if (pin.plainOutput)
        tools.hasShadow = tools.hasBorder = false;
    window.setToolMemory(tools);
    window.setCornerRadius(pin.cornerRadius);
    window.setSelected(pin.select);
    if (pin.pos == CV::PinOptions::noPosition)
        window.centerOnScreen();
    else if (pin.centerOnPos)
        window.moveImageCenterTo(pin.pos);
    else
        window.moveImageTo(pin.pos);
    pin.centerOnPos = false;
    pin.pos = window.imageGlobalRect().topLeft() + QPoint(scaled(step), scaled(step));
}

// Over a capture it would be in the way.
void PinnedWindows::showNewPaster(Paster *window)
{
    const bool isCaptured =
        m_snipper && m_snipper->isVisible() &&
        !(m_snipper->snipType() == SnipType::TransparentWhiteboard && isTransparentForInput(m_snipper));
    if (isCaptured)
        connect(
            m_snipper, &Snipper::aboutToQuit, window, [window] { window->show(); }, Qt::SingleShotConnection);
    else
        window->show();
}
