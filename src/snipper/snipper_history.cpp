#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/snipbuttons.h"
#include "platform/detect/threadedwindowdetector.h"
#include "snipper/sniprecord.h"
#include "utils/async/futurechain.h"
#include "utils/files/pathutils.h"
#include "utils/files/recordfile.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QDataStream>
#include <QDir>
#include <QScreen>

namespace {

// Formats of the history header
constexpr int firstWithDouble = 141;
constexpr int lastWithDouble = 165;
constexpr int firstWithOneArea = 143;
constexpr int firstWithAreas = 145;
constexpr int firstWithPixelUnit = 185;

} // namespace

// Recording

void Snipper::saveScene()
{
    if (m_capture->screenshot.isNull() || m_settings.maxRecords == 0) // it would be deleted as soon as it is written
        return;
    SnipRecord record;
    record.format = recordFormat;
    record.scene = std::exchange(m_capture->serialisedScene, {});
    if (record.scene.isNull())
        record.scene = serialiseScene();
    record.screenshot = m_capture->screenshot.toImage();
    record.aspectRatio = m_aspectRatio;
    record.area = m_capture->historyRect;
    record.cornerRadius = m_settings.cornerRadius;
    writeRecord(record);
}

// A snip that couldn't be written, as on a full disk, is still there for the next capture. It is tried again before the
// next one, so that they stay in order.
void Snipper::writeRecord(const SnipRecord &record)
{
    const QString folder = snipRecordFolder();
    if (!ensureDirExists(QDir(folder))) {
        logging::warn("Can't create the folder of the snip records {}", folder);
        m_unwrittenRecord = std::make_shared<SnipRecord>(record);
        return;
    }
    if (const auto former = std::exchange(m_unwrittenRecord, nullptr)) {
        FutureChain::observe(addSnipRecord(folder, *former)).context(this, [this, former](bool isWritten) {
            if (!isWritten && !m_unwrittenRecord)
                m_unwrittenRecord = former;
            removeHistoryRecords();
        });
    }
    FutureChain::observe(addSnipRecord(folder, record)).context(this, [this, record](bool isWritten) {
        if (!isWritten)
            m_unwrittenRecord = std::make_shared<SnipRecord>(record);
        removeHistoryRecords();
    });
}

QByteArray Snipper::serialiseScene() const
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    paintScene()->saveHistory(stream);
    return bytes;
}

void Snipper::removeHistoryRecords() const { pruneSnipRecords(snipRecordFolder(), m_settings.maxRecords); }

void Snipper::setMaxReplayNum(uint count)
{
    m_settings.maxRecords = count;
    removeHistoryRecords();
}

void Snipper::clearScenes()
{
    clearSnipRecords(snipRecordFolder());
    m_unwrittenRecord.reset();
    m_capture->historyPosition = 0;
}

// Replay

// Shows the record at the history position. The one that couldn't be written is the newest.
bool Snipper::loadHistoryRecord(bool *outOfRange)
{
    const QFileInfoList files = snipRecordFiles(snipRecordFolder());
    const int firstFile = m_unwrittenRecord ? 2 : 1;
    const bool isInRange = m_capture->historyPosition > 0 && m_capture->historyPosition < firstFile + files.size();
    if (outOfRange)
        *outOfRange = !isInRange;
    if (!isInRange)
        return false;

    logging::info("Showing snip {} of {}", m_capture->historyPosition, firstFile + files.size() - 1);
    SnipRecord record;
    SnipRecordStatus status = SnipRecordStatus::Read;
    if (m_capture->historyPosition < firstFile)
        record = *m_unwrittenRecord;
    else
        status = readSnipRecord(files.at(m_capture->historyPosition - firstFile).filePath(), record);
    if (status == SnipRecordStatus::Read)
        restoreRecord(record);
    update();
    return status != SnipRecordStatus::Broken;
}

void Snipper::restoreRecord(const SnipRecord &record)
{
    emit ThreadedWindowDetector::instance()->clear(); // what it knows are the live windows
    m_capture->screenshot = QPixmap::fromImage(record.screenshot);
    if (const QScreen *screen = screenNearestTo(m_capture->desktopRect.center()))
        m_capture->screenshot.setDevicePixelRatio(screen->devicePixelRatio());
    if (record.cursor)
        paintScene()->setCursorImage(*record.cursor);
    if (record.aspectRatio)
        setAspectRatio(*record.aspectRatio, true);
    else
        resetAspectRatio();
    applyScreenshot(true);
    setSnipRect(record.area, true);
    if (record.cornerRadius)
        setCornerRadius(*record.cornerRadius);
    else
        enableRoundedCorner(false);

    QDataStream scene(record.scene);
    scene.setVersion(recordStreamVersion);
    paintScene()->loadHistory(scene, record.format);
    if (setState(State::Selected))
        showPaintBar(true);
}

bool Snipper::loadOlderRecord()
{
    if (m_settings.maxRecords == 0)
        return false;
    const int before = m_capture->historyPosition;
    bool outOfRange = false;
    while (!outOfRange && uint(m_capture->historyPosition) < m_settings.maxRecords) {
        ++m_capture->historyPosition;
        if (loadHistoryRecord(&outOfRange))
            return true;
    }
    m_capture->historyPosition = before;
    QApplication::beep();
    return false;
}

// From the newest record it leads back to the live screens.
bool Snipper::loadNewerRecord()
{
    if (m_settings.maxRecords == 0)
        return false;
    const int before = m_capture->historyPosition;
    bool outOfRange = false;
    while (!outOfRange && m_capture->historyPosition > 1) {
        --m_capture->historyPosition;
        if (loadHistoryRecord(&outOfRange))
            return true;
    }
    if (m_capture->historyPosition == 1) {
        m_capture->restartAfterQuit = true;
        closeWithoutOutput();
        return false;
    }
    m_capture->historyPosition = before;
    QApplication::beep();
    return false;
}

// Areas of earlier outputs

void Snipper::rememberArea(bool addToList)
{
    const QRect sent = m_capture->outputDestination.sourceRect; // the area may have changed while it was saved
    m_capture->historyRect = sent.isValid() ? sent : m_capture->area;
    if (addToList)
        m_earlierAreas.remember(m_capture->historyRect);
}

// The capture window's part of the history header

void Snipper::saveHeader(QDataStream &stream) const
{
    paintBar()->saveParams(stream);
    stream << m_earlierAreas.all() << qint32(m_pixelUnitButton->pixelUnit());
}

void Snipper::loadHeader(QDataStream &stream, int version)
{
    paintBar()->loadParams(stream, uint(version));
    if (version >= firstWithDouble && version <= lastWithDouble) {
        double unused = 0;
        stream >> unused;
    }
    if (version < firstWithOneArea)
        return;
    if (version < firstWithAreas) {
        QRect area;
        stream >> area;
        m_earlierAreas.remember(area);
        return;
    }
    QList<QRect> areas;
    stream >> areas;
    m_earlierAreas.setAll(areas);
    if (version >= firstWithPixelUnit) {
        qint32 unit = 0;
        stream >> unit;
        m_pixelUnitButton->setPixelUnit(PixelUnit(unit));
    }
}
