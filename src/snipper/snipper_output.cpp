#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/maskitem.h"
#include "platform/grab/screengrabber.h"
#include "settings/globals.h"
#include "snipper/areacontrols.h"
#include "ui/widgets/tiplabel.h"
#include "utils/async/futurechain.h"
#include "utils/images/emptyimage.h"
#include "utils/system/screens.h"
#include "utils/system/soundplayer.h"

#include <QPainter>
#include <QTextDocument>

namespace {

QString describeDestination(const Destination &destination)
{
    if (!destination.flags)
        return QStringLiteral("nowhere");
    const std::pair<DestinationFlag, QString> names[] = {
        {DestinationFlag::Clipboard, QStringLiteral("clipboard")},
        {DestinationFlag::OcrToClipboard, QStringLiteral("ocr_clipboard")},
        {DestinationFlag::QuickSave, QStringLiteral("quick save")},
        {DestinationFlag::Pin, QStringLiteral("pin")},
        {DestinationFlag::FileDialog, QStringLiteral("file dialog")},
        {DestinationFlag::Printer, QStringLiteral("printer")},
        {DestinationFlag::Share, QStringLiteral("share")},
        {DestinationFlag::Success, QStringLiteral("success")},
        {DestinationFlag::Files, QStringLiteral("files: ") + destination.files.join(u';')},
        {DestinationFlag::Command, QStringLiteral("a command")},
    };
    QStringList parts;
    for (const auto &[flag, name] : names) {
        if (destination.flags.testFlag(flag))
            parts.append(name);
    }
    return parts.join(QStringLiteral(", "));
}

} // namespace

void Snipper::output(const Destination &destination) { output(destination, true); }

void Snipper::output(DestinationFlags flags) { output(flags, true); }

void Snipper::output(DestinationFlags flags, bool thenQuit) { output(Destination{.flags = flags}, thenQuit); }

void Snipper::outputByShortcut(DestinationFlags flags, bool thenQuit) { output(flags, thenQuit); }

void Snipper::output(const Destination &destination, bool thenQuit) { startOutput(destination, thenQuit); }

QFuture<void> Snipper::startOutput(const Destination &destination, bool thenQuit)
{
    if (!m_capture->active) {
        quit();
        return makeFinishedFuture();
    }
    if (m_state == State::Refreshing) {
        if (destination.flags)
            return makeFinishedFuture(); // there is no picture right now
        stopScreenRefreshAnimation();
    }

    m_capture->outputDestination = m_capture->mergedDestination(destination);
    m_capture->outputDestination.snipTime = m_capture->snipTime;
    logging::info("Output to {}: {} {} {} x {}", describeDestination(m_capture->outputDestination), m_capture->area.x(),
                  m_capture->area.y(), m_capture->area.width(), m_capture->area.height());
    paintScene()->endComposition();
    if (!paintScene()->isWriting()) // which goes on when a dialog is cancelled
        paintScene()->finish();
    if (m_capture->options.type == SnipType::SuperSnip && isTooSmallForSuperSnip())
        m_capture->outputDestination.flags = {};
    if (!m_capture->outputDestination.flags || !m_capture->area.isValid()) {
        if (thenQuit)
            quit(m_settings.recordUnsavedScreenshots);
        return makeFinishedFuture();
    }
    return sendArea(thenQuit);
}

SnipOutput *Snipper::createOutput()
{
    Destination &destination = m_capture->outputDestination;
    destination.decoration = decorationFor(destination.decoration, cornerRadius());
    destination.sourceRect = m_capture->area;
    auto *output = new SnipOutput(destination, m_history, this);
    output->autoSaves = autoSaveApplies();
    output->isKeptUnsent = m_settings.recordUnsavedScreenshots;
    output->shown = m_capture->shown;
    output->isShown = [this, capture = std::weak_ptr(m_capture)] {
        return isCurrent(capture) && m_capture->active && m_state != State::Idle;
    };
    output->tellAbove = [this](const QString &text) {
        constexpr int timeToRead = 6000;
        const QString plain = Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text; // a name with a "<"
        TipLabel::showText(m_capture->area.center(), plain, this, timeToRead);
    };
    return output;
}

// Without a dialog the capture ends here: the user goes on in another program while the picture is rendered and sent.
QFuture<void> Snipper::sendArea(bool thenQuit)
{
    SnipOutput *output = createOutput();
    const std::shared_ptr<Capture> capture = m_capture;
    const Destination sent = capture->outputDestination;
    if (wantsOutputSound(sent.flags))
        SoundPlayer::instance()->playAsync(m_settings.soundFile);
    if (m_state == State::Idle)
        return sendSilently(output);

    capture->awaitsRecord = capture->options.type != SnipType::ColorPicking;
    const bool endsNow = thenQuit && !output->opensDialog() && capture->childWindowCount == 0;
    if (endsNow) {
        output->expectCopy();
        m_earlierAreas.remember(capture->area);
        capture->shown->hasFailed = false; // this output has it from now on
        quit();
    } else if (output->opensDialog()) {
        onChildWindowChanged(true);
    }
    if (std::exchange(capture->awaitsRecord, false))
        output->record(makeRecord());
    QFuture<void> done;
    const QFuture<SnipOutput::End> end = output->send(renderArea(), *this);
    if (endsNow) {
        done = QFuture<void>(end);
    } else {
        const auto goOn = [this, weak = std::weak_ptr(capture), sent, thenQuit](SnipOutput::End end) {
            if (isCurrent(weak))
                completeOutput(sent, end, thenQuit);
        };
        done = FutureChain::observe(end).context(this, goOn).future();
    }
    capture->outputs << done;
    return done;
}

// The history keeps whole screens, of which the area is a part then.
QFuture<void> Snipper::sendSilently(SnipOutput *output)
{
    const QRect area = m_capture->area;
    const QRect desktop = virtualDesktopRect();
    const bool isRecorded = m_capture->outputDestination.flags.testFlag(DestinationFlag::Success);
    const QPixmap photo = ScreenGrabber::instance()->grab(isRecorded ? desktop : area);
    if (photo.isNull())
        explainMissingPicture();
    QImage picture = photo.toImage();
    if (isRecorded && !photo.isNull()) {
        m_capture->screenshot = photo;
        output->record(makeRecord());
        const double ratio = photo.devicePixelRatio();
        picture = picture.copy(toPixels(area.translated(-desktop.topLeft()), ratio));
        picture.setDevicePixelRatio(ratio);
    }
    const QFuture<void> done(output->send(std::move(picture), *this));
    quit();
    return done;
}

bool Snipper::isTooSmallForSuperSnip() const
{
    constexpr double minimumExtent = 10;
    return qMin(m_capture->area.width() - 1, m_capture->area.height() - 1) < scaled(minimumExtent);
}

bool Snipper::wantsOutputSound(DestinationFlags flags) const
{
    return (m_settings.clipboardSound && flags.testFlag(DestinationFlag::Clipboard)) ||
           (m_settings.quickSaveSound && flags.testFlag(DestinationFlag::QuickSave));
}

bool Snipper::autoSaveApplies() const { return m_settings.autoSave && !m_capture->outputDestination.noAutoSave; }

QImage Snipper::renderArea()
{
    const SceneDisplayFlagsGuard guard(this, PaintScene::ShowAnnotations);
    const bool isFiner = m_capture->screenshot.devicePixelRatio() != appDevicePixelRatio;
    const QImage image = isFiner ? renderPixels(m_capture->area) : renderRegion(m_capture->area);
    if (image.isNull())
        logging::warn("There is no picture of the area");
    return image;
}

QImage Snipper::renderRegion(const QRect &region)
{
    const QSize size(qRound(region.width() * appDevicePixelRatio), qRound(region.height() * appDevicePixelRatio));
    QImage image = emptyImage(size);
    image.setDevicePixelRatio(appDevicePixelRatio);
    QPainter painter(&image);
    render(&painter, {}, QRect(region.topLeft() - m_capture->desktopRect.topLeft(), size));
    return image;
}

// In the pixels of the screenshot, of which a scaled Wayland desktop has more than the capture.
QImage Snipper::renderPixels(const QRect &region)
{
    const double ratio = m_capture->screenshot.devicePixelRatio();
    const QRect part = region.translated(-m_capture->desktopRect.topLeft());
    const QRect pixels = toPixels(part, ratio);
    QImage image = emptyImage(pixels.size());
    image.setDevicePixelRatio(ratio);

    constexpr QMargins rim(1, 1, 1, 1); // else a border of half a pixel stays empty
    const QRectF place(part.topLeft() - QPointF(pixels.topLeft()) / ratio, part.size());
    QPainter painter(&image);
    render(&painter, place.marginsAdded(rim), part.marginsAdded(rim));
    return image;
}

// The capture has waited for its output, as it has opened a dialog or is to stay.
void Snipper::completeOutput(const Destination &sent, SnipOutput::End end, bool thenQuit)
{
    const bool hadDialog = SnipOutput::opensDialog(sent);
    if (hadDialog)
        onChildWindowChanged(false);
    if (!m_capture->active)
        return;
    if (end == SnipOutput::End::Served) {
        m_earlierAreas.remember(sent.sourceRect);
        if (!thenQuit)
            paintBar()->finishBarFades();
        else if (m_capture->childWindowCount > 0)
            m_capture->endsAfterDialog = true;
        else
            quit();
    } else if (end == SnipOutput::End::Nothing && (!hadDialog || m_capture->outputsWhenSelected())) {
        quit(m_settings.recordUnsavedScreenshots);
    } else if (m_capture->outputsWhenSelected()) {
        continueByHand();
    } else {
        paintBar()->finishBarFades(); // the user thinks again, or sends it elsewhere
    }
}

// Gives a capture that was to end by itself all that it takes to go on.
void Snipper::continueByHand()
{
    m_capture->autoDestination = {};
    if (m_capture->options.type == SnipType::SuperSnip)
        m_capture->options.type = SnipType::Normal;
    m_mask->maskSuppressed = false;
    m_mask->update();
    m_controls->setButtonsVisible(true);
    paintBar()->setKeepTool(false);
    if (setState(State::Selected))
        maybeShowPaintBar();
}
