#include "app/applog.h"
#include "app/broadcaster.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pastesources.h"
#include "paster/picturereader.h"
#include "pins/pinnedwindows.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "snipper/snipper.h"
#include "ui/windows/messageboxes.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/system/mimemap.h"
#include "utils/system/screens.h"

#include <QMimeData>
#include <QScreen>
#include <QUrl>

#include <algorithm>

// Every way of pinning something ends in pin().

struct PinnedWindows::Request
{
    CV::PinOptions pin;
    CV::PasterOptions options;
    QFuture<void> former = makeFinishedFuture(); // whose windows come first
    QPointer<Paster> replaced = {};
    QList<PasteCandidate> items = {};
    std::shared_ptr<const QMimeData> data = {}; // of the items, when they have to wait
    QStringList files = {};
    bool movesPresent = false; // what is there already comes to the given place, too
};

struct PinnedWindows::Outcome
{
    QList<Paster *> made;
    QList<Paster *> present; // show what was to be pinned already
    QStringList unreadable;  // files
};

namespace {

constexpr int mostUnaskedItems = 9;
constexpr double keptOpacity = -1.0;  // while it flashes
constexpr int longestReading = 20000; // ms; of all files of a request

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
std::shared_ptr<const QMimeData> detach(QList<PasteCandidate> &items, const QMimeData *data)
{
    const std::shared_ptr<const QMimeData> kept(mimeDataFromVariantMap(variantMapFromMimeData(data)));
    for (PasteCandidate &item : items)
        item.mimeData = item.mimeData ? kept.get() : nullptr;
    return kept;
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

// An image has no files to wait for.
bool PinnedWindows::pasteImage(const QImage &image, const CV::PinOptions &pin)
{
    constexpr int smallest = 2;
    if (image.width() <= smallest && image.height() <= smallest) {
        logging::info("An image of {} x {} isn't pinned", image.width(), image.height());
        return false;
    }
    QMimeData data;
    data.setImageData(image);
    return pinMimeData(&data, pin, defaults).result().hasPinned;
}

QFuture<CV::PinAnswer> PinnedWindows::paste(CV::PinOptions options)
{
    options.checkDuplicates = options.reopenClosed = true;
    return inTurn(pin(Clipboard::instance()->mimeData(), {options, defaults, m_lastPaste}));
}

QFuture<CV::PinAnswer> PinnedWindows::pasteText(const QString &text, CV::PinOptions options)
{
    if (text.isEmpty())
        return makeFinishedFuture(CV::PinAnswer());
    options.checkDuplicates = true;
    QMimeData data;
    data.setText(text);
    return inTurn(pin(&data, {options, defaults, m_lastPaste}));
}

QFuture<CV::PinAnswer> PinnedWindows::pasteHtml(const QString &html, CV::PinOptions options)
{
    if (html.isEmpty())
        return makeFinishedFuture(CV::PinAnswer());
    options.checkDuplicates = true;
    QMimeData data;
    data.setHtml(html);
    return inTurn(pin(&data, {options, defaults, m_lastPaste}));
}

QFuture<CV::PinAnswer> PinnedWindows::pasteFiles(const QFuture<QStringList> &paths, CV::PinOptions options)
{
    options.checkDuplicates = true;
    const auto pinFound = [this, options, former = m_lastPaste](const QStringList &paths) {
        if (paths.isEmpty())
            return makeFinishedFuture(CV::PinAnswer());
        QList<QUrl> urls;
        for (const QString &path : paths)
            urls << QUrl::fromLocalFile(path);
        QMimeData data;
        data.setUrls(urls);
        return pin(&data, {options, defaults, former});
    };
    return inTurn(FutureChain::observe(paths).context(this, pinFound).future());
}

// What is pasted next comes later on the screen, too. A disk that keeps silent doesn't hold it up for long.
QFuture<CV::PinAnswer> PinnedWindows::inTurn(const QFuture<CV::PinAnswer> &paste)
{
    constexpr int longestHold = 5000; // ms
    if (!paste.isFinished()) {
        FutureChain::Combinator all(FutureChain::Combinator::AllSettled);
        all << m_lastPaste << paste; // this one may be refused before its turn
        m_lastPaste = settledWithin(all.future().future(), longestHold);
    }
    return paste;
}

QFuture<CV::PinAnswer> PinnedWindows::pinMimeData(const QMimeData *data, const CV::PinOptions &pinOptions,
                                                  const CV::PasterOptions &options)
{
    return pin(data, {pinOptions, options});
}

void PinnedWindows::replace(Paster *former, const QMimeData *data, const CV::PinOptions &pin,
                            const CV::PasterOptions &options, QFuture<CV::PinAnswer> &answer)
{
    answer = this->pin(data, {.pin = pin, .options = options, .replaced = former});
}

QFuture<CV::PinAnswer> PinnedWindows::pin(const QMimeData *data, Request request)
{
    // Whatever runs events may replace the clipboard's data.
    const bool isFromClipboard = !data || Clipboard::instance()->hasGiven(data);
    const bool isOwnCopy = data && data->hasImage() && isFromClipboard && Clipboard::instance()->ownsClipboard();
    request.items = pasteItemsFromMimeData(data, request.options.ignoreFormat);
    request.files = filesOf(request.items);
    const bool isAsking = request.items.size() > mostUnaskedItems;
    if (isAsking || !request.files.isEmpty() || !request.former.isFinished())
        request.data = detach(request.items, data);

    if (!Paster::pastersShown)
        activatePasters(true);
    CV::PinOptions &pin = request.pin;
    if (pin.checkDuplicates && isFromClipboard && isPastedAgain()) {
        if (m_autoHideAll)
            activatePasters(false, true);
        return makeFinishedFuture(CV::PinAnswer{.isComplete = true});
    }
    request.movesPresent = pin.pos != CV::PinOptions::noPosition;
    if (isOwnCopy) {
        pin.cornerRadius = m_lastCornerRadius;
        if (pin.pos == CV::PinOptions::noPosition && m_appearWhereSnipped)
            pin.pos = m_lastSnipPos.value_or(pin.pos);
        if (!m_lastSnipPos) // an image that the program itself has put on the clipboard is shown as it is
            request.options.opacity = 1.0;
        for (PasteCandidate &item : request.items)
            item.image.setDevicePixelRatio(m_lastCopyScale);
    }
    pin.plainOutput = pin.plainOutput || isFromClipboard;
    if (isAsking && !askForItems(int(request.items.size())))
        return makeFinishedFuture(CV::PinAnswer());

    const QFuture<void> reading = settledWithin(PictureReader::instance()->prepare(request.files), longestReading);
    if (reading.isFinished() && request.former.isFinished())
        return makeFinishedFuture(carryOut(request));
    const auto awaitFormer = [former = request.former] { return former; };
    const auto goOn = [this, request]() mutable { return carryOut(request); };
    return FutureChain::observe(reading).context(this, awaitFormer).context(this, goOn).future();
}

// Most of what may be asked for is there already: then the window shows itself, so that a second paste doesn't lay the
// same image over it.
CV::PinAnswer PinnedWindows::carryOut(Request &request)
{
    PictureReader *reader = PictureReader::instance();
    QStringList silent;
    Outcome outcome;
    bool isPinned = false;
    for (const PasteCandidate &item : std::as_const(request.items)) {
        if (item.kind == PasteKind::File && !reader->isPrepared(item.text))
            silent << item.text;
        else
            isPinned = pinItem(item, request, outcome) || isPinned;
    }
    reader->forget(request.files);
    if (request.replaced && windows().contains(request.replaced)) {
        const PinSnapshot kept = request.replaced->snapshot(); // until the pictures of the new ones are on the disk
        for (Paster *window : std::as_const(outcome.made))
            window->standInFor(kept);
    }
    if (!silent.isEmpty())
        tellUnreadable(tr("The disk with the file doesn't answer:"), silent);
    if (!outcome.unreadable.isEmpty())
        tellUnreadable(tr("The file holds no image that can be read, or one that is too large:"), outcome.unreadable);

    const bool isAnySilent = !silent.isEmpty();
    const bool isReopened =
        !isPinned && !isAnySilent && request.pin.reopenClosed && reopenLast(request.pin.leavesKeyboard);
    if (!isPinned && !isReopened && (!isAnySilent || !outcome.present.isEmpty()))
        flashPasters(outcome.present.isEmpty() ? windows() : outcome.present);
    const bool isThere = isPinned || isReopened || !outcome.present.isEmpty();
    return {.hasPinned = isPinned, .isComplete = isThere && !isAnySilent && outcome.unreadable.isEmpty()};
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

bool PinnedWindows::pinItem(const PasteCandidate &item, Request &request, Outcome &outcome)
{
    CV::PinOptions &pin = request.pin;
    const double opacity = request.options.opacity;
    const bool isFile = item.kind == PasteKind::File;
    if (Paster *same = pin.checkDuplicates ? findPaster(m_live, item, opacity, outcome.made) : nullptr) {
        outcome.present << same;
        if (request.movesPresent) {
            moveTo(*same, pin);
            emit saveNeeded();
        }
        if (!same->isVisible()) {
            showNewPaster(same, pin.leavesKeyboard);
            return false;
        }
        return isFile && pinPath(item, request, outcome);
    }
    if (Paster *closed = pin.checkDuplicates ? findPaster(m_closed, item, opacity, {}) : nullptr) {
        if (request.movesPresent)
            moveTo(*closed, pin);
        reopenClosedPaster(closed, pin.leavesKeyboard);
        return true;
    }
    std::unique_ptr<Paster> window = createPaster(request.options);
    if (!(isFile ? window->loadImageFile(item.text, &item) : window->setSourceImage(item.image, item))) {
        if (isFile && m_doNotPasteFilePath && item.url.isEmpty())
            outcome.unreadable << item.text;
        return isFile && pinPath(item, request, outcome);
    }
    Paster *added = add(std::move(window));
    outcome.made << added;
    added->setImageOpacity(opacity);
    place(*added, pin);
    showNewPaster(added, pin.leavesKeyboard);
    return true;
}

// Of a file without a picture, or when it is pasted once more. What was downloaded for a window and can't be read never
// takes that window's place.
bool PinnedWindows::pinPath(const PasteCandidate &file, Request &request, Outcome &outcome)
{
    if (m_doNotPasteFilePath || !file.url.isEmpty())
        return false;
    return pinItem({nullptr, PasteKind::Text, file.text, {}, pathImage(file.text)}, request, outcome);
}

void PinnedWindows::place(Paster &window, CV::PinOptions &pin) const
{
    ToolMemory tools = m_snipper ? m_snipper->paintBar()->memoryForPin() : window.toolMemory();
    if (pin.plainOutput)
        tools.hasShadow = tools.hasBorder = false;
    window.setToolMemory(tools);
    window.setCornerRadius(pin.cornerRadius);
    if (m_isClickThrough)
        window.setInputTransparency(true);
    window.setSelected(pin.select);
    moveTo(window, pin);
}

// The next image of the same request comes beside it.
void PinnedWindows::moveTo(Paster &window, CV::PinOptions &pin)
{
    constexpr double step = 20;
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
        showOnTop(window);
        if (m_flashOnPasted)
            onceAllShown(window, [window] { window->startFlashing(flashInterval, keptOpacity); });
        emit saveNeeded();
    };
    if (m_snipper && m_snipper->isVisible() &&
        !(m_snipper->snipType() == SnipType::TransparentWhiteboard && isTransparentForInput(m_snipper)))
        connect(m_snipper, &Snipper::aboutToQuit, window, showNow, Qt::SingleShotConnection);
    else
        showNow();
}

// What is there already

// A window that still shows just what it was made from; null when there is none. A request may name one file twice.
Paster *PinnedWindows::findPaster(const Windows &windows, const PasteCandidate &item, double opacity,
                                  const QList<Paster *> &made) const
{
    const PictureFile file =
        item.kind == PasteKind::File ? PictureReader::instance()->prepared(item.text) : PictureFile();
    const auto isSameFile = [&](const Paster &window) {
        const QString path = QDir::toNativeSeparators(item.text);
        return QDir::toNativeSeparators(window.sourcePath()).compare(path, Qt::CaseInsensitive) == 0 &&
               (window.isMovie() ? window.picture().content == file.content : window.image() == file.image);
    };
    const auto isSame = [&](const std::unique_ptr<Paster> &window) {
        if (!window->isUnmodified())
            return false;
        if (!item.url.isEmpty() && window->sourceUrl() == item.url)
            return true;
        if (item.kind == PasteKind::File)
            return !made.contains(window.get()) && isSameFile(*window);
        const bool isText = item.kind == PasteKind::Text || item.kind == PasteKind::Html;
        return !item.image.isNull() && (!isText || window->sourceText() == item.text) &&
               window->hasSameImage(item.image, opacity);
    };
    const auto found = std::find_if(windows.begin(), windows.end(), isSame);
    return found == windows.end() ? nullptr : found->get();
}
