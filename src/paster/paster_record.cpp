#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/picturestore.h"
#include "ui/widgets/movielabel.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/system/mimemap.h"

#include <QDataStream>
#include <QFileInfo>
#include <QMovie>
#include <QScopedValueRollback>
#include <QTimer>

// The record of a pinned window. Its container tells the format.
//
//   name         QString  of the picture's file in the folder of the group; when it is empty, the record ends here
//   state        see pinstate.cpp
//   animation    bool
//   its state    see movielabel.h                        with an animation
//   toolbar      bool, then its record (paintbar)        without one
//   annotations  the record of the scene (annotate)

// The file of the picture

QString Paster::backupFilePath() const
{
    return m_backupFileName.isEmpty() ? QString() : m_folder + u'/' + m_backupFileName;
}

bool Paster::backupImageFile()
{
    adoptPicture();
    // Somebody may have tidied up.
    m_backupMade = m_backupMade && (QFile::exists(backupFilePath()) || !isHistoryThere());
    if (m_backupMade || m_picture || m_folder.isEmpty() || !PasterOptions::isBackupEnabled())
        return m_backupMade;
    if (isMovie()) {
        const QMovie *movie = m_movieLabel->movie();
        const QString file = movie->fileName();
        const QImage rest = QFile::exists(file) ? QImage() : movie->currentImage(); // better than nothing
        keepPicture(PictureStore::instance()->addFile(file, m_folder, {}, rest));
    } else if (!m_image.isNull()) {
        keepPicture(PictureStore::instance()->add(m_image, m_folder));
    }
    return false;
}

void Paster::onImageChanged()
{
    m_backupMade = false;
    if (m_picture)
        PictureStore::instance()->discard(*std::exchange(m_picture, std::nullopt));
    // Unless a file comes with the image. Writing takes all processors: a new window appears first.
    constexpr int timeToAppear = 100; // ms
    QTimer::singleShot(isVisible() ? 0 : timeToAppear, this, &Paster::backupImageFile);
}

void Paster::keepPicture(const QFuture<QString> &path)
{
    m_picture = path;
    FutureChain::observe(path).context(this, [this] { adoptPicture(); });
}

// The former file serves until the new one is on the disk.
void Paster::adoptPicture()
{
    constexpr int retryInterval = 30000;
    if (!m_picture || !m_picture->isFinished())
        return;
    QString path = std::exchange(m_picture, std::nullopt)->result();
    if (!path.isEmpty() && QFileInfo(path).path() != QFileInfo(m_folder + u'/').path()) {
        PictureStore::instance()->release(path); // the window has changed its group meanwhile
        path = PictureStore::instance()->link(path, m_folder);
    }
    if (path.isEmpty()) {
        QTimer::singleShot(retryInterval, this, &Paster::backupImageFile);
        return;
    }
    PictureStore::instance()->release(backupFilePath());
    m_backupFileName = QFileInfo(path).fileName();
    m_backupMade = true;
    emit pictureKept();
}

void Paster::releasePicture()
{
    if (m_picture)
        PictureStore::instance()->discard(*std::exchange(m_picture, std::nullopt));
    PictureStore::instance()->release(backupFilePath());
    m_backupFileName.clear();
    m_folder.clear(); // a new window may still be about to write its picture
}

void Paster::moveToFolder(const QString &folder)
{
    if (folder == m_folder)
        return;
    const QString former = backupFilePath();
    const QString path = former.isEmpty() ? QString() : PictureStore::instance()->link(former, folder);
    PictureStore::instance()->release(former);
    m_folder = folder;
    m_backupFileName = QFileInfo(path).fileName();
    if (path.isEmpty())
        m_backupMade = false; // the next record writes it anew
}

// The record

bool Paster::writeRecord(QDataStream &stream)
{
    backupImageFile();
    stream << m_backupFileName;
    if (m_backupFileName.isEmpty())
        return false;
    m_pin.position = pos();
    m_pin.write(stream);
    stream << isMovie();
    if (isMovie()) {
        m_movieLabel->saveState(stream);
    } else {
        stream << isPaintBarWanted();
        writeToolMemory(stream, toolMemory());
    }
    paintScene()->saveHistory(stream);
    return true;
}

bool Paster::readRecord(QDataStream &stream, int version)
{
    QString name;
    stream >> name;
    name = QFileInfo(name).fileName(); // nothing outside the folder
    if (name.isEmpty())
        return false;

    const QScopedValueRollback loading(m_loading, true);
    if (!m_pin.read(stream, version))
        return false;
    m_backupFileName = name;
    const bool isLoaded = loadImageFile(backupFilePath());
    if (isLoaded)
        applyState();
    else
        logging::warn("The picture {} of a pinned window is missing", name);
    readTools(stream, version);
    paintScene()->loadHistory(stream, version);
    return isLoaded;
}

// What the record says becomes visible.
void Paster::applyState()
{
    if (m_pin.zOrder > lastZOrder) {
        lastZOrder = m_pin.zOrder;
        lastTouched = this;
    }
    if (m_pin.sourceKind != PasteKind::File)
        setAccessibleDescription(textFromMimeMap(m_pin.mimeMap));
    updateScenePicture(true);
    updateMinSize();
    setTopmost(m_pin.topmost);
    if (m_pin.clickThrough)
        setInputTransparency(true);
    const double zoom = m_pin.zoom;
    move(m_pin.position);
    if (m_pin.thumbnail)
        setThumbnail(true);
    else
        setZoom(zoom);
    updateTransform();
    setOpacity(m_pin.imageOpacity);
}

void Paster::readTools(QDataStream &stream, int version)
{
    bool hasMovie = false;
    stream >> hasMovie;
    if (hasMovie) {
        MovieLabel unused; // when the animation can't be played
        MovieLabel *label = m_movieLabel ? m_movieLabel : &unused;
        label->loadState(stream, uint(version));
        label->setResting(!isVisible());
        return;
    }
    bool isBarWanted = false;
    stream >> isBarWanted;
    if (isBarWanted)
        showPaintBar(false);
    ToolMemory tools = toolMemory();
    if (readToolMemory(stream, uint(version), tools))
        setToolMemory(tools);
}
