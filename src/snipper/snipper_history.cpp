#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "platform/detect/threadedwindowdetector.h"
#include "snipper/areacontrols.h"
#include "snipper/capturememory.h"
#include "utils/files/recordfile.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QDataStream>
#include <QScreen>

// Recording

SnipRecord Snipper::makeRecord() const
{
    return {.format = recordFormat,
            .screenshot = m_capture->screenshot.toImage(),
            .cursor = {},
            .aspectRatio = m_aspectRatio,
            .area = m_capture->area,
            .cornerRadius = m_settings.cornerRadius,
            .scene = serialiseScene()};
}

QByteArray Snipper::serialiseScene() const
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(recordStreamVersion);
    paintScene()->saveHistory(stream);
    return bytes;
}

void Snipper::setMaxReplayNum(uint count)
{
    m_history.maximum = count;
    m_history.prune();
}

void Snipper::clearScenes()
{
    m_history.clear();
    m_capture->historyPosition = 0;
}

// Replay

// As it is now: the user may have drawn more since.
void Snipper::keepFailedSnip()
{
    const SnipHistory::Snip former = std::exchange(m_capture->shown->earlier, m_history.add(makeRecord()));
    m_history.hold(m_capture->shown->earlier);
    if (former && former->isHeld)
        m_history.drop(former);
}

// Passes by what is damaged. Of a record from another version nothing is shown.
bool Snipper::loadHistoryRecord(int step)
{
    if (m_capture->shown->hasFailed) {
        keepFailedSnip();
        m_capture->historyPosition = m_history.positionOf(m_capture->shown->earlier);
    }
    int position = m_capture->historyPosition + step;
    SnipRecord record;
    std::optional<SnipRecordStatus> status = m_history.read(position, record);
    while (status == SnipRecordStatus::Broken) {
        position += step;
        status = m_history.read(position, record);
    }
    if (!status)
        return false;
    m_capture->historyPosition = position;
    m_capture->shown = std::make_shared<ShownSnip>(ShownSnip{.earlier = m_history.presentAt(position)});
    if (status == SnipRecordStatus::Read)
        restoreRecord(record);
    update();
    return true;
}

void Snipper::restoreRecord(const SnipRecord &record)
{
    emit ThreadedWindowDetector::instance()->clear(); // what it knows are the live windows
    const QScreen *screen = screenNearestTo(m_capture->desktopRect.center());
    const double ratio = screen ? screen->devicePixelRatio() : 1.0;
    QRect area = record.area;
    confineRect(area, m_capture->desktopRect); // its monitor may have gone since
    const QPoint offset = area.topLeft() - record.area.topLeft();
    QImage screenshot = record.screenshot;
    if (!offset.isNull())
        screenshot = screenshot.copy(QRect(-offset * ratio, m_capture->desktopRect.size() * ratio));
    screenshot.setDevicePixelRatio(ratio);
    m_capture->screenshot = QPixmap::fromImage(screenshot);
    if (record.cursor)
        paintScene()->setCursorImage(*record.cursor);
    if (record.aspectRatio)
        setAspectRatio(*record.aspectRatio, true);
    else
        resetAspectRatio();
    applyScreenshot(true);
    setSnipRect(area);
    if (record.cornerRadius)
        setCornerRadius(*record.cornerRadius);
    else
        enableRoundedCorner(false);

    QDataStream scene(record.scene);
    scene.setVersion(recordStreamVersion);
    paintScene()->loadHistory(scene, record.format);
    if (!offset.isNull())
        paintScene()->moveHistory(offset);
    if (paintScene()->isWriting())
        paintScene()->finish(); // the next keys go on through the history
    if (setState(State::Selected))
        showPaintBar(true);
}

void Snipper::loadOlderRecord()
{
    if (!m_history.isEmpty() && !loadHistoryRecord(1))
        QApplication::beep();
}

// From the newest record it leads back to the live screens.
void Snipper::loadNewerRecord()
{
    if (m_history.isEmpty())
        return;
    if (m_capture->historyPosition == 0) {
        QApplication::beep();
        return;
    }
    if (loadHistoryRecord(-1))
        return;
    m_capture->successor = SnipOptions();
    closeWithoutOutput();
}

// A snip whose targets have failed
void Snipper::reopen(const SnipHistory::Snip &snip) { start(SnipOptions{.earlierSnip = snip}); }

// Areas of earlier outputs

CaptureMemory Snipper::memory() const
{
    return {paintBar()->memory(), m_earlierAreas.all(), m_controls->pixelUnit->pixelUnit()};
}

void Snipper::recall(const CaptureMemory &memory)
{
    paintBar()->takeMemory(memory.tools);
    m_earlierAreas.setAll(memory.areas);
    m_controls->pixelUnit->setPixelUnit(memory.pixelUnit);
}
