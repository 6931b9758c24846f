/*
 * Fills a pinned window with a picture, a movie, a text image or a colour, and replaces it by
 * another window. Still pictures pass through setSourceImage and movies through playMovie, and
 * setSourceInfo then notes in m_pin where they came from. While m_loading is set, the content
 * comes from a kept file and that note stays as it was. Replacing packs the new content into mime
 * data and asks for a new window by a signal; the old one hides or goes only when the answer says
 * that something was pinned. Files, drops, the clipboard and finished downloads all take this
 * path.
 */
#include "annotate/paintscene.h"
#include "app/applog.h"
#include "app/constants.h"
#include "paster/imagedownload.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/picturereader.h"
#include "platform/clipboard/clipboard.h"
#include "platform/clipboard/foreignclipboard.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/widgets/movielabel.h"
#include "ui/windows/colordialogs.h"
#include "ui/windows/filedialog.h"
#include "ui/windows/windowhiding.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/images/colorvalues.h"
#include "utils/system/mimemap.h"

#include <QApplication>
#include <QDragEnterEvent>
#include <QFileInfo>
#include <QLocale>
#include <QMimeData>
#include <QMovie>
#include <QTimer>

#include <memory>

namespace {

QString namePatterns()
{
    // The two lists may share suffixes. From png and gif comes the pattern "*.png *.gif".
    QStringList suffixes = loadableImageSuffixes + animatedImageSuffixes;
    suffixes.removeDuplicates();
    return QStringLiteral("*.") + suffixes.join(QStringLiteral(" *."));
}

} // namespace

bool Paster::isMovie() const { return m_movieLabel && m_movieLabel->movie(); }

void Paster::removeMovie()
{
    // The member is empty at once, so isMovie() is false from here on, while the label lives until
    // the event loop deletes it.
    if (m_movieLabel)
        std::exchange(m_movieLabel, nullptr)->deleteLater(); // with its place in the scene
}

// The picture

void Paster::setImage(const QImage &image, bool clearScene)
{
    // While loading, only the image is stored and the scene is left alone.
    m_image = image;
    if (!m_loading)
        updateScenePicture(clearScene);
}

bool Paster::setSourceImage(const QImage &image, const PasterSource &source)
{
    // Refusing comes before any change, so a caller that gets false still has the former content.
    const bool isText = source.kind == PasteKind::Text || source.kind == PasteKind::Html;
    if (image.isNull() || (isText && !PasterOptions::instance()->textToImage))
        return false;
    removeMovie();
    setImage(image, true);
    setSourceInfo(source);
    // A file that is named after its address is the download of that address. Without this check
    // it would be fetched again, and each new window would replace itself by the next.
    const bool isDownload =
        source.kind == PasteKind::File && QFileInfo(source.text).baseName() == imageFileNameForUrl(source.url);
    // The picture at hand shows at once. If a download comes through later, its window takes the
    // place of this one, which is then destroyed.
    if (!source.url.isEmpty() && !isDownload)
        replaceByUrl(source.url, CV::PasterAction::Destroy);
    emit imageChanged();
    return true;
}

// A file's path takes the place of the data that it came with: they are those of a list of files.
void Paster::setSourceInfo(const PasterSource &source)
{
    if (m_loading)
        return; // the record tells it
    m_pin.sourceKind = source.kind;
    m_pin.sourceUrl = source.url;
    // Cleared first, so that nothing of the former source remains beside the new one.
    m_pin.sourcePath.clear();
    m_pin.mimeMap.clear();
    setAccessibleDescription(source.mimeData ? source.mimeData->text() : QString());
    if (source.kind == PasteKind::File) {
        // An address goes before the local path, so a downloaded file is remembered by where it
        // came from.
        m_pin.sourcePath = source.url.isEmpty() ? source.text : source.url;
        m_pin.mimeMap.insert(mimetypes::plainText, m_pin.sourcePath);
        return;
    }
    // The original data win, as they may hold more formats than the text alone.
    if (source.mimeData)
        m_pin.mimeMap = variantMapFromMimeData(source.mimeData);
    else if (source.kind == PasteKind::Text && !source.text.isEmpty())
        m_pin.mimeMap.insert(mimetypes::plainText, source.text);
    if (source.kind != PasteKind::Color)
        return;
    // Reads the text out of the map, so the map must have been filled above.
    if (!m_pin.mimeMap.contains(mimetypes::color))
        m_pin.mimeMap.insert(mimetypes::color, parseColorText(textFromMimeMap(m_pin.mimeMap)));
    if (!m_pin.mimeMap.contains(mimetypes::colorSpace)) {
        // The colour space is stored with the colour, because the setting may change while the
        // image stays pinned.
        const int space = Settings::instance()->value(keys::interfaceColorSpace).toInt();
        m_pin.mimeMap.insert(mimetypes::colorSpace, QByteArray::number(space));
    }
}

QString Paster::sourceText() const
{
    // HTML goes before plain text. If neither is there, the result is an empty string.
    const QString &format = m_pin.mimeMap.contains(mimetypes::html) ? mimetypes::html : mimetypes::plainText;
    return m_pin.mimeMap.value(format).toString();
}

// Files

bool Paster::loadImageFile(const QString &path, const PasterSource *source)
{
    // While loading, the path names a kept picture, whose source is already on record.
    if (m_loading)
        return loadKeptPicture(path);
    const PasterSource file{nullptr, PasteKind::File, path, {}, {}};
    const PictureFile content = PictureReader::instance()->read(path);
    // Asked first: a file with an animation becomes a movie, and its still image isn't used.
    if (!content.animation.isEmpty())
        return loadMovie(path, content, source ? *source : file);
    if (!setSourceImage(content.image, source ? *source : file))
        return false;
    // Comes last because it takes m_image, which setSourceImage has just set.
    setPicture(PinPicture::ofFile(path, {}, m_image, content.content));
    return true;
}

// Whoever made the file may change or delete it meanwhile.
bool Paster::loadMovie(const QString &path, const PictureFile &file, const PasterSource &source)
{
    // Tried before anything else changes, so a movie that can't be played leaves the former
    // content in place.
    if (!playMovie(file.content))
        return false;
    // A movie has no still image: m_image becomes null, and the label in the scene shows the
    // frames.
    setImage({}, true);
    setSourceInfo(source);
    hidePaintBar();
    emit imageChanged();
    setPicture(PinPicture::ofFile(path, file.animation, {}, file.content));
    return true;
}

bool Paster::playMovie(const QByteArray &content)
{
    // The label belongs to this pointer until its content proves playable. On failure it is
    // deleted here and the former movie goes on.
    auto label = std::make_unique<MovieLabel>();
    if (!label->setContent(content))
        return false;
    // Only now is there something to replace the old label with.
    removeMovie();
    m_movieLabel = label.release();
    m_movieLabel->setFixedSize(m_movieLabel->movie()->frameRect().size());
    connect(m_movieLabel, &MovieLabel::speedChanged, this, &Paster::tuned);
    connect(m_movieLabel, &MovieLabel::frameWalked, this, &Paster::tuned);
    connect(m_movieLabel, &MovieLabel::playingChanged, this, [this] {
        showTip(m_movieLabel->isPlaying() ? tr("Playing") : tr("Paused"));
        tuned();
    });
    paintScene()->addWidget(m_movieLabel); // which owns it
    return true;
}

bool Paster::loadKeptPicture(const QString &path)
{
    const PictureFile file = PictureReader::instance()->prepared(path);
    // If the movie doesn't play, the still image of the same file is shown instead.
    const bool isPlaying = !file.animation.isEmpty() && playMovie(file.content);
    // A failed playMovie() leaves the former label in place, and it would lie over the new image.
    if (!isPlaying)
        removeMovie();
    setImage(file.image, true);
    m_picture = {QFileInfo(path).fileName(), m_image, isPlaying ? file.content : QByteArray()};
    // False only if neither a movie nor an image came out of the file.
    m_isKept = isPlaying || !m_image.isNull();
    return m_isKept;
}

void Paster::deltaMovieSpeed(double delta)
{
    // QMovie gives its speed in percent, so 150 is shown as 1.5×.
    constexpr double normal = 100;
    if (!isMovie())
        return;
    // The fraction is cut off: a delta of 0.9 changes nothing.
    m_movieLabel->increaseSpeed(int(delta));
    showTip(tr("Speed: %1×").arg(QLocale().toString(m_movieLabel->movie()->speed() / normal, 'f', 1)));
}

// Text and colours

void Paster::setIgnoreFormat(bool b)
{
    if (b == m_pin.ignoreFormat || m_pin.thumbnail) // which would show a part of another picture
        return;
    m_pin.ignoreFormat = b;
    emit stateChanged(false);
    // Only a formatted text has another look. Of a picture, the text is its path or its caption.
    const QImage image =
        isVisible() && m_pin.sourceKind == PasteKind::Html ? textVariantToImage(m_pin.mimeMap, b) : QImage();
    if (image.isNull())
        return;
    // Taken before the new image changes the size of the window. The window then grows or shrinks
    // around this point and is brought back if it left the screen.
    const QPoint center = geometry().center();
    setImage(image, false);
    emit imageChanged();
    moveImageCenterTo(center);
    ensureOnScreen();
}

void Paster::editPinnedColor()
{
    const QColor former = colorFromMimeMap(m_pin.mimeMap);
    const QColor color = getColorFromDialog(former, this, tr("Color of the image"), false, {}, nullptr, {});
    // An invalid colour or the same one leaves the image and its data as they are.
    if (!color.isValid() || color == former)
        return;
    m_pin.mimeMap.insert(mimetypes::color, color);
    setImage(colorCardImage(color), false);
    emit imageChanged();
}

// Replacing makes a new window, which the controller places. This one goes only when there is one.

QFuture<CV::PinAnswer> Paster::replaceByMimeData(const QMimeData *data, CV::PasterAction postAction, bool atCursor,
                                                 bool leavesKeyboard)
{
    constexpr double distance = 20;
    CV::PinOptions pin;
    pin.pos = atCursor ? QCursor::pos() : mapToGlobal(imageRect().topLeft());
    // The old window stays in this case, so the new one is shifted to leave both visible: at a
    // scale of 1, a corner at (100, 100) gives (120, 120).
    if (!atCursor && postAction == CV::PasterAction::None)
        pin.pos += QPoint(scaled(distance), scaled(distance));
    pin.centerOnPos = atCursor;
    pin.select = isSelected();
    pin.leavesKeyboard = leavesKeyboard;
    const CV::PasterOptions look{.shadow = m_pin.shadowShown,
                                 .ignoreFormat = m_pin.ignoreFormat,
                                 .smoothScaling = m_pin.smoothScaling,
                                 .opacity = m_pin.imageOpacity,
                                 .backgroundMode = m_pin.backgroundMode};
    QFuture<CV::PinAnswer> answer;
    // The receiver fills in the answer during this call, so it has to be connected directly. A
    // queued call would come after the answer has been looked at.
    emit requestNewPaster(data, pin, look, answer);
    // The answer may come when this window is long gone, which the QPointer notices. If nothing
    // was pinned, the old window stays.
    const auto makeRoom = [former = QPointer<Paster>(this), postAction](const CV::PinAnswer &answer) {
        if (former && answer.hasPinned)
            former->doAction(postAction);
    };
    // An answer that is already there is acted on at once, before this method returns. Callers
    // must expect the window to be hidden by then.
    if (answer.isResultReadyAt(0))
        makeRoom(answer.result());
    else
        FutureChain::observe(answer).subscribe(makeRoom);
    return answer;
}

void Paster::replaceByClipboard()
{
    replaceByMimeData(Clipboard::instance()->mimeData(), CV::PasterAction::Hide, false);
}

void Paster::replaceByFile(const QString &fn, CV::PasterAction postAction)
{
    // Lives on the stack, so the receiver must have read it when replaceByMimeData returns.
    QMimeData data;
    data.setUrls({QUrl::fromLocalFile(fn)});
    // An empty path does nothing, so replaceByOpenFile can pass on whatever the dialog gave.
    if (!fn.isEmpty())
        replaceByMimeData(&data, postAction, false);
}

void Paster::replaceByOpenFile()
{
    // Read once, so that what is hidden before the dialog is also restored if the setting changes
    // meanwhile.
    const bool isHiding = Settings::instance()->value(keys::pasteHiddenOnFileDialog).toBool();
    if (isHiding)
        hideOrRestoreTopLevelWindows(false);
    const QString filter = tr("Images (%1)").arg(namePatterns()) + QStringLiteral(";;") + tr("All files (*)");
    // The dialog runs its own event loop, in which this window may be destroyed. The other windows
    // come back in either case, hence the order below.
    const QPointer<Paster> guard(this);
    const QString path = chooseFile(this, tr("Replace image"), {}, filter);
    if (isHiding)
        hideOrRestoreTopLevelWindows(true);
    if (guard)
        replaceByFile(path, CV::PasterAction::Hide);
}

void Paster::replaceByImage(const QImage &img)
{
    QMimeData data;
    data.setImageData(img);
    replaceByMimeData(&data, CV::PasterAction::Hide, false);
}

void Paster::pinThumbnailAsImage()
{
    if (m_pin.thumbnail)
        replaceByImage(renderImage(true, 1.0));
}

// Web images. What is shown of them may be a smaller picture or only the address.

bool Paster::replaceByUrl(const QString &url, CV::PasterAction postAction)
{
    // True means only that a download has begun. Its result comes through the signal, if at all.
    if (!ImageDownload::isPossible(url))
        return false;
    auto *download = new ImageDownload(url, this);
    // Closing the image gives up its download. Hiding all pins at once doesn't emit imageHidden,
    // so the download then goes on.
    connect(this, &Paster::imageHidden, download, &QObject::deleteLater);
    connect(download, &ImageDownload::finished, this,
            [this, url, postAction](const QString &path) { replaceByDownload(url, path, postAction); });
    return true;
}

// Many a new image is on its way to its place just then: it doesn't vanish under the user's hand.
void Paster::replaceByDownload(const QString &url, const QString &path, CV::PasterAction postAction)
{
    constexpr int retryInterval = 100;
    // Looks again every 100 ms: a drag that ends after 250 ms is followed by the replacement at
    // 300 ms.
    if (isVisible() && (m_drag || QApplication::activePopupWidget() || QApplication::activeModalWidget())) {
        QTimer::singleShot(retryInterval, this, [=, this] { replaceByDownload(url, path, postAction); });
        return;
    }
    const auto removeFile = [path] {
        std::ignore = runInBackground(WaitsFor::OwnFiles, [path] { QFile::remove(path); });
    };
    // An image that was hidden, changed or is being drawn on keeps its place, and the downloaded
    // file is thrown away.
    if (isVisible() && isUnmodified() && !m_editing) {
        // An ampersand has to be escaped within an HTML attribute.
        const QString source = QString(url).replace(u'&', QStringLiteral("&amp;"));
        QMimeData data;
        data.setHtml(QStringLiteral("<img src=\"%1\">").arg(source));
        // The data carry both: the address tells the origin, and the local file saves fetching it
        // again.
        data.setUrls({QUrl::fromLocalFile(path)});
        // The new window may take the keyboard only if this one has it now.
        const QFuture<CV::PinAnswer> answer = replaceByMimeData(&data, postAction, false, !isActiveWindow());
        // The file is needed until the answer is there. Both outcomes then remove it.
        FutureChain::observe(answer).context(nullptr, removeFile, removeFile);
    } else {
        removeFile();
    }
}

// Drops. An editor would delete the text that was moved out of it.

static void acceptCopy(QDropEvent *event)
{
    event->setDropAction(Qt::CopyAction);
    event->accept();
}

void Paster::dragEnterEvent(QDragEnterEvent *event)
{
    const QMimeData *data = event->mimeData();
    logging::trace("Dragged over a pinned image: {}", data->formats().join(u' '));
    expectForeignDrop();
    // The formats are looked at only here; dragMoveEvent asks for nothing but m_editing.
    if (!m_editing && (data->hasUrls() || data->hasHtml() || data->hasText() || data->hasImage()))
        acceptCopy(event);
    else
        event->ignore();
}

void Paster::dragMoveEvent(QDragMoveEvent *event)
{
    if (m_editing)
        event->ignore();
    else
        acceptCopy(event);
}

void Paster::dropEvent(QDropEvent *event)
{
    acceptCopy(event);
    if (m_editing)
        return;
    const bool isAdded =
        PasterOptions::instance()->dragNDropNoReplace || event->modifiers().testFlag(Qt::ShiftModifier);
    // A drag with a source began in this program, and its data can be read as they are. Others are
    // read by readForeignDrop, and where that gives nothing, the event's own data serve.
    const std::unique_ptr<const QMimeData> foreign =
        event->source() ? nullptr : readForeignDrop(event->mimeData()->formats());
    // With Shift or the option, the old image stays beside the new one, which is centred on the
    // pointer.
    replaceByMimeData(foreign ? foreign.get() : event->mimeData(),
                      isAdded ? CV::PasterAction::None : CV::PasterAction::Hide, true);
}
