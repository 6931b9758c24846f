#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/picturestore.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/widgets/movielabel.h"
#include "utils/images/colorvalues.h"
#include "utils/images/imagefile.h"
#include "utils/system/mimemap.h"

#include <QDragEnterEvent>
#include <QFileInfo>
#include <QMimeData>
#include <QMovie>

bool Paster::isMovie() const { return m_movieLabel && m_movieLabel->movie(); }

void Paster::removeMovie()
{
    if (m_movieLabel)
        std::exchange(m_movieLabel, nullptr)->deleteLater(); // with its place in the scene
}

// The picture

void Paster::setImage(const QImage &image, bool clearScene)
{
    m_image = image;
    if (!m_loading)
        updateScenePicture(clearScene);
}

bool Paster::setSourceImage(const QImage &image, const PasterSource &source)
{
    const bool isText = source.kind == PasteKind::Text || source.kind == PasteKind::Html;
    if (image.isNull() || (isText && !PasterOptions::instance()->textToImage))
        return false;
    removeMovie();
    setImage(image, true);
    setSourceInfo(source);
    const bool isDownload =
        source.kind == PasteKind::File && QFileInfo(source.text).baseName() == imageFileNameForUrl(source.url);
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
    m_pin.sourcePath.clear();
    m_pin.mimeMap.clear();
    setAccessibleDescription(source.mimeData ? source.mimeData->text() : QString());
    if (source.kind == PasteKind::File) {
        m_pin.sourcePath = source.url.isEmpty() ? source.text : source.url;
        m_pin.mimeMap.insert(mimetypes::plainText, m_pin.sourcePath);
        return;
    }
    if (source.mimeData)
        m_pin.mimeMap = variantMapFromMimeData(source.mimeData);
    else if (source.kind == PasteKind::Text && !source.text.isEmpty())
        m_pin.mimeMap.insert(mimetypes::plainText, source.text);
    if (source.kind != PasteKind::Color)
        return;
    if (!m_pin.mimeMap.contains(mimetypes::color))
        m_pin.mimeMap.insert(mimetypes::color, parseColorText(textFromMimeMap(m_pin.mimeMap)));
    if (!m_pin.mimeMap.contains(mimetypes::colorSpace)) {
        const int space = Settings::instance()->value(keys::interfaceColorSpace).toInt();
        m_pin.mimeMap.insert(mimetypes::colorSpace, QByteArray::number(space));
    }
}

QString Paster::sourceText() const
{
    const QString &format = m_pin.mimeMap.contains(mimetypes::html) ? mimetypes::html : mimetypes::plainText;
    return m_pin.mimeMap.value(format).toString();
}

bool Paster::loadImageFile(const QString &path, const PasterSource *source)
{
    if (loadMovie(path, source))
        return true;
    const PasterSource file{nullptr, PasteKind::File, path, {}, {}};
    if (m_loading) {
        removeMovie();
        setImage(PictureStore::instance()->take(path), true);
        m_backupMade = !m_image.isNull();
        return m_backupMade;
    }
    if (!isSupportedImageFile(path) || !setSourceImage(PictureStore::instance()->take(path), source ? *source : file))
        return false;
    if (!m_folder.isEmpty() && PasterOptions::isBackupEnabled())
        keepPicture(PictureStore::instance()->addFile(path, m_folder)); // as it is, not encoded anew
    return true;
}

bool Paster::loadMovie(const QString &, const PasterSource *) { return false; }

void Paster::deltaMovieSpeed(double) {}

void Paster::setIgnoreFormat(bool b) { m_pin.ignoreFormat = b; }

// Replacing makes a new window, which the controller places.

bool Paster::replaceByMimeData(const QMimeData *, CV::PasterAction, bool) { return false; }

bool Paster::replaceByClipboard() { return false; }

bool Paster::replaceByFile(const QString &, CV::PasterAction) { return false; }

bool Paster::replaceByOpenFile() { return false; }

bool Paster::replaceByUrl(const QString &, CV::PasterAction) { return false; }

bool Paster::replaceByImage(const QImage &) { return false; }

void Paster::pinThumbnailAsImage() {}

void Paster::editPinnedColor() {}

void Paster::dragEnterEvent(QDragEnterEvent *event) { event->ignore(); }

void Paster::dragMoveEvent(QDragMoveEvent *event) { event->ignore(); }

void Paster::dropEvent(QDropEvent *event) { event->ignore(); }
