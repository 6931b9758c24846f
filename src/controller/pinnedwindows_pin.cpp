#include "app/applog.h"
#include "app/broadcaster.h"
#include "controller/pinnedwindows.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pastesources.h"
#include "paster/picturereader.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "snipper/snipper.h"
#include "ui/windows/messageboxes.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/system/screens.h"

#include <QFile>
#include <QMimeData>
#include <QScreen>
#include <QUrl>

#include <algorithm>

// Every way of pinning something ends in pinMimeData().

namespace {

constexpr int mostUnaskedItems = 9;
constexpr double keptOpacity = -1.0; // while it flashes

QStringList filesOf(const QList<PasteCandidate> &items)
{
    QStringList paths;
    for (const PasteCandidate &item : items) {
        if (item.kind == PasteKind::File)
            paths << item.text;
    }
    return paths;
}

// While events run, the clipboard may get other data.
void detach(QList<PasteCandidate> &items, const QMimeData *data, QMimeData &kept)
{
    const QStringList formats = data->formats();
    for (const QString &format : formats)
        kept.setData(format, data->data(format));
    for (PasteCandidate &item : items)
        item.mimeData = item.mimeData ? &kept : nullptr;
}

void tellUnreadable(const QString &reason, const QStringList &files)
{
    constexpr int noticeTime = 5000;
    constexpr int mostNames = 3;
    showBubble({PinnedWindows::tr("Image not pinned"),
                reason + u'\n' + files.first(std::min<qsizetype>(files.size(), mostNames)).join(u'\n'),
                QSystemTrayIcon::Warning,
                noticeTime,
                {}});
}

} // namespace

void PinnedWindows::setCaptureWindow(Snipper *snipper)
{
    m_snipper = snipper;
    connect(snipper, &PaintView::copied, this, &PinnedWindows::updateLastCopyInfo);
}

void PinnedWindows::updateLastCopyInfo(double dpr, int cornerRadius, const std::optional<QPoint> &snipPos)
{
    m_lastSnipPos = snipPos;
    m_lastCopyScale = dpr;
    m_lastCornerRadius = cornerRadius;
}

// That image has neither a place nor round corners.
QFuture<bool> PinnedWindows::turnClipboardIntoImage()
{
    const auto announce = [this](const QImage &image) {
        if (!image.isNull())
            updateLastCopyInfo(image.devicePixelRatio(), 0, {});
        return !image.isNull();
    };
    return FutureChain::observe(convertClipboardToImage()).context(this, announce).future();
}

bool PinnedWindows::pasteImageFromSnipper(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard)
{
    return pasteImage(image, {.pos = m_appearWhereSnipped ? pos : CV::PinOptions::noPosition,
                              .cornerRadius = cornerRadius,
                              .reopenClosed = true,
                              .plainOutput = true,
                              .leavesKeyboard = leavesKeyboard});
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

bool PinnedWindows::paste(CV::PinOptions options)
{
    options.checkDuplicates = options.reopenClosed = true;
    return pin(Clipboard::instance()->mimeData(), options, defaults).isComplete;
}

bool PinnedWindows::pasteText(const QString &text, CV::PinOptions options)
{
    options.checkDuplicates = true;
    QMimeData data;
    data.setText(text);
    return !text.isEmpty() && pin(&data, options, defaults).isComplete;
}

bool PinnedWindows::pasteHtml(const QString &html, CV::PinOptions options)
{
    options.checkDuplicates = true;
    QMimeData data;
    data.setHtml(html);
    return !html.isEmpty() && pin(&data, options, defaults).isComplete;
}

bool PinnedWindows::pasteFiles(const QStringList &paths, CV::PinOptions options)
{
    options.checkDuplicates = true;
    QList<QUrl> urls;
    for (const QString &path : paths) {
        if (QFile::exists(path))
            urls << QUrl::fromLocalFile(path);
    }
    QMimeData data;
    data.setUrls(urls);
    return !urls.isEmpty() && pin(&data, options, defaults).isComplete;
}

void PinnedWindows::pinOK(const QMimeData *md, CV::PinOptions pinOpt, CV::PasterOptions options, bool &ok)
{
    ok = pinMimeData(md, pinOpt, options);
}

bool PinnedWindows::pinMimeData(const QMimeData *data, const CV::PinOptions &pinOptions,
                                const CV::PasterOptions &options)
{
    return pin(data, pinOptions, options).hasPinned;
}

// Most of what may be asked for is there already: then the window shows itself, so that a second paste doesn't lay the
// same image over it.
PinnedWindows::Answer PinnedWindows::pin(const QMimeData *data, CV::PinOptions pin, const CV::PasterOptions &options)
{
    // Whatever runs events may replace the clipboard's data.
    const bool isFromClipboard = !data || Clipboard::instance()->hasGiven(data);
    const bool isOwnCopy = data && data->hasImage() && isFromClipboard && Clipboard::instance()->ownsClipboard();
    QList<PasteCandidate> items = pasteItemsFromMimeData(data, options.ignoreFormat);
    QMimeData keptData;
    const QStringList files = filesOf(items);
    if (!files.isEmpty() || items.size() > mostUnaskedItems)
        detach(items, data, keptData);

    if (!Paster::pastersShown)
        activatePasters(true);
    if (pin.checkDuplicates && isFromClipboard && isPastedAgain()) {
        if (m_autoHideAll)
            activatePasters(false, true);
        return {.isComplete = true};
    }
    if (items.size() > mostUnaskedItems && !askForItems(int(items.size())))
        return {};
    if (!files.isEmpty() && !waitForFuture(PictureReader::instance()->prepare(files))) {
        PictureReader::instance()->forget(files);
        tellUnreadable(tr("The disk with the file doesn't answer:"), files);
        return {};
    }

    if (isOwnCopy)
        pin.cornerRadius = m_lastCornerRadius;
    if (isOwnCopy && pin.pos == CV::PinOptions::noPosition && m_appearWhereSnipped)
        pin.pos = m_lastSnipPos.value_or(pin.pos);
    pin.plainOutput = pin.plainOutput || isFromClipboard;
    // An image that the program itself has put on the clipboard is shown as it is.
    const double opacity = isOwnCopy && !m_lastSnipPos ? 1.0 : options.opacity;

    bool isPinned = false;
    Leftovers left;
    for (PasteCandidate &item : items) {
        if (isOwnCopy)
            item.image.setDevicePixelRatio(m_lastCopyScale);
        isPinned = pinItem(item, pin, options, opacity, left) || isPinned;
    }
    PictureReader::instance()->forget(files);
    const bool isReopened = !isPinned && pin.reopenClosed && reopenLast(pin.leavesKeyboard);
    if (!isPinned && !isReopened)
        flashPasters(left.present.isEmpty() ? windows() : left.present);
    if (!left.unreadable.isEmpty())
        tellUnreadable(tr("The file holds no image that can be read, or one that is too large:"), left.unreadable);
    const bool isThere = isPinned || isReopened || !left.present.isEmpty();
    return {.hasPinned = isPinned, .isComplete = isThere && left.unreadable.isEmpty()};
}

// While the answer to the first time still flashes, the key once more hides all.
bool PinnedWindows::isPastedAgain()
{
    constexpr int longestFlash = 1000; // ms
    const bool isAgain = m_sincePaste.isValid() && !m_sincePaste.hasExpired(longestFlash) && isAnyPasterFlashing();
    m_sincePaste.start();
    return isAgain;
}

bool PinnedWindows::askForItems(int count) const
{
    return askConfirmation(tr("Pin images"), tr("Do you want to pin %n images?", nullptr, count), {}, {},
                           QMessageBox::No, nullptr);
}

bool PinnedWindows::pinItem(const PasteCandidate &item, CV::PinOptions &pin, const CV::PasterOptions &options,
                            double opacity, Leftovers &left)
{
    const bool isFile = item.kind == PasteKind::File;
    if (Paster *same = pin.checkDuplicates ? findPaster(m_live, item, opacity) : nullptr) {
        left.present << same;
        if (!same->isVisible()) {
            showNewPaster(same, pin.leavesKeyboard);
            return false;
        }
        return isFile && pinPath(item, pin, options, opacity, left);
    }
    if (Paster *closed = pin.checkDuplicates ? findPaster(m_closed, item, opacity) : nullptr) {
        reopenClosedPaster(closed, pin.leavesKeyboard);
        return true;
    }
    std::unique_ptr<Paster> window = createPaster(options);
    if (!(isFile ? window->loadImageFile(item.text, &item) : window->setSourceImage(item.image, item))) {
        if (isFile && m_doNotPasteFilePath && item.url.isEmpty())
            left.unreadable << item.text;
        return isFile && pinPath(item, pin, options, opacity, left);
    }
    Paster *added = add(std::move(window));
    added->setImageOpacity(opacity);
    place(*added, pin);
    showNewPaster(added, pin.leavesKeyboard);
    return true;
}

// Of a file without a picture, or when it is pasted once more. What was downloaded for a window and can't be read never
// takes that window's place.
bool PinnedWindows::pinPath(const PasteCandidate &file, CV::PinOptions &pin, const CV::PasterOptions &options,
                            double opacity, Leftovers &left)
{
    if (m_doNotPasteFilePath || !file.url.isEmpty())
        return false;
    return pinItem({nullptr, PasteKind::Text, file.text, {}, pathImage(file.text)}, pin, options, opacity, left);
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
    if (m_isClickThrough)
        window.setInputTransparency(true);
    window.setSelected(pin.select);
    if (pin.pos == CV::PinOptions::noPosition)
        window.centerOnScreen();
    else if (pin.centerOnPos)
        window.moveImageCenterTo(pin.pos);
    else
        window.moveImageTo(pin.pos);
    window.ensureOnScreen(); // the position may be that of a screen that is gone
    const QPoint distance(scaled(step), scaled(step));
    pin.centerOnPos = false;
    pin.pos = window.imageGlobalRect().topLeft() + distance;
    if (!screensRegion().contains(pin.pos + distance))
        pin.pos = screenNearestTo(pin.pos)->geometry().topLeft();
}

// Over a capture it would be in the way.
void PinnedWindows::showNewPaster(Paster *window, bool leavesKeyboard)
{
    window->leaveKeyboardOnNextShow(leavesKeyboard);
    const auto showNow = [this, window] {
        if (isAnyVisiblePasterSolo())
            window->joinSolo();
        window->show();
        if (m_flashOnPasted)
            window->startFlashing(flashInterval, keptOpacity);
        emit saveNeeded();
    };
    if (m_snipper && m_snipper->isVisible() &&
        !(m_snipper->snipType() == SnipType::TransparentWhiteboard && isTransparentForInput(m_snipper)))
        connect(m_snipper, &Snipper::aboutToQuit, window, showNow, Qt::SingleShotConnection);
    else
        showNow();
}

// What is there already

// A window that still shows just what it was made from; null when there is none.
Paster *PinnedWindows::findPaster(const Windows &windows, const PasteCandidate &item, double opacity) const
{
    const PictureFile file =
        item.kind == PasteKind::File ? PictureReader::instance()->prepared(item.text) : PictureFile();
    const auto isSameFile = [&](const Paster &window) {
        const QString path = QDir::toNativeSeparators(item.text);
        return (window.closed || !window.backupFileName().isEmpty()) && // else it is of the same request
               QDir::toNativeSeparators(window.sourcePath()).compare(path, Qt::CaseInsensitive) == 0 &&
               (window.isMovie() ? window.picture().content == file.content : window.image() == file.image);
    };
    const auto isSame = [&](const std::unique_ptr<Paster> &window) {
        if (!window->isUnmodified())
            return false;
        if (!item.url.isEmpty() && window->sourceUrl() == item.url)
            return true;
        if (item.kind == PasteKind::File)
            return isSameFile(*window);
        const bool isText = item.kind == PasteKind::Text || item.kind == PasteKind::Html;
        return !item.image.isNull() && (!isText || window->sourceText() == item.text) &&
               window->hasSameImage(item.image, opacity);
    };
    const auto found = std::find_if(windows.begin(), windows.end(), isSame);
    return found == windows.end() ? nullptr : found->get();
}
