#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "platform/detect/threadedwindowdetector.h"
#include "snipper/areacontrols.h"
#include "snipper/capturememory.h"
#include "snipper/heldinput.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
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

// Also an area that the user was about to send
void Snipper::saveAtSuddenEnd()
{
    const bool isOpen = m_capture->active && isAreaFixed() && m_capture->options.type != SnipType::ColorPicking;
    if (isOpen || m_capture->awaitsRecord)
        m_history.add(makeRecord());
    m_history.saveAtSuddenEnd();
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

// The user's input waits for the picture that it is meant for.
void Snipper::findRecord(int step, const std::function<void()> &whenNone)
{
    if (m_capture->shown->hasFailed) {
        keepFailedSnip();
        m_capture->historyPosition = m_history.positionOf(m_capture->shown->earlier);
    }
    const auto show = [this, whenNone, capture = std::weak_ptr(m_capture)](const auto &found) {
        if (!isCurrent(capture) || m_state == State::Quitting)
            return;
        const bool isChoosing = m_state == State::Hovering || m_state == State::Selected;
        if (!found)
            whenNone();
        else if (isChoosing) // not yet drawing on the former picture, by the toolbar
            showRecord(*found);
        m_heldInput->release();
    };
    m_heldInput->hold();
    FutureChain::observe(m_history.find(m_capture->historyPosition + step, step)).context(this, show);
}

// Of a record from another version nothing is shown.
void Snipper::showRecord(const SnipHistory::Found &found)
{
    m_capture->historyPosition = found.position;
    m_capture->shown = std::make_shared<ShownSnip>(ShownSnip{.earlier = found.present});
    if (found.status == SnipRecordStatus::Read)
        restoreRecord(found.record);
    update();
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
    if (!m_history.isEmpty())
        findRecord(1, [] { QApplication::beep(); });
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
    findRecord(-1, [this] {
        m_capture->successor = SnipOptions();
        closeWithoutOutput();
    });
}

// A snip whose targets have failed. Its picture is unpacked before the capture begins, and for no longer.
void Snipper::reopen(const SnipHistory::Snip &snip)
{
    const auto unpack = [content = *snip] { return std::make_shared<const SnipRecord>(content.read()); };
    const auto packAgain = [snip] {
        if (snip->packed && snip->packed->isFinished())
            snip->record.reset();
    };
    const auto show = [this, snip](const std::shared_ptr<const SnipRecord> &record) {
        snip->record = record;
        return start(SnipOptions{.earlierSnip = snip});
    };
    FutureChain::observe(runInBackground(WaitsFor::Nothing, unpack)).context(this, show).subscribe(packAgain);
}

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
