#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/placekeeper.h"
#include "ui/widgets/movielabel.h"
#include "utils/files/recordfile.h"
#include "utils/system/mimemap.h"

#include <QDataStream>
#include <QFileInfo>
#include <QScopedValueRollback>

// The record of a pinned window. Its container tells the format.
//
//   name         QString  of the picture's file in the folder of the group; when it is empty, the record ends here
//   state        see pinstate.cpp
//   animation    bool
//   its state    see movielabel.h                        with an animation
//   toolbar      bool, then its record (paintbar)        without one
//   annotations  the record of the scene (annotate)

// The picture

QString Paster::backupFileName() const { return m_isKept ? m_picture.name : QString(); }

QString Paster::backupFilePath() const { return m_isKept ? m_folder + u'/' + m_picture.name : QString(); }

bool Paster::backupImageFile()
{
    if (!m_isKept)
        emit pictureChanged();
    return m_isKept;
}

void Paster::setKeptIn(const QString &folder)
{
    m_folder = folder;
    m_isKept = true;
    m_former.reset();
}

void Paster::standInFor(const PinSnapshot &former) { m_former = std::make_shared<const PinSnapshot>(former); }

// The former file serves until the new one is on the disk.
void Paster::setPicture(const PinPicture &picture)
{
    if (m_isKept)
        standInFor(snapshot());
    m_isKept = false;
    m_picture = picture;
    emit pictureChanged();
}

// The record

PinSnapshot Paster::snapshot()
{
    QByteArray record;
    QDataStream stream(&record, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    writeRecord(stream);
    return {m_picture, record, m_former};
}

void Paster::writeRecord(QDataStream &stream)
{
    stream << m_picture.name;
    m_pin.position = pos();
    m_pin.place = m_placeKeeper->place();
    m_pin.write(stream);
    stream << isMovie();
    if (isMovie()) {
        m_movieLabel->saveState(stream);
    } else {
        stream << isPaintBarWanted();
        writeToolMemory(stream, toolMemory());
    }
    paintScene()->saveHistory(stream);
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
    const bool isLoaded = loadImageFile(m_folder + u'/' + name);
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
    if (m_pin.place)
        m_placeKeeper->bringBackTo(*m_pin.place);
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
