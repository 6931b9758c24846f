#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/maskitem.h"
#include "platform/grab/screengrabber.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "utils/async/futurechain.h"
#include "utils/files/backgroundsave.h"
#include "utils/system/soundplayer.h"

#include <QDateTime>
#include <QPainter>

struct Snipper::RunningOutput
{
    Destination destination;
    std::weak_ptr<Capture> capture; // that it belongs to
    bool opensDialog = false;
    bool autoSave = false;
    bool thenQuit = false;
};

namespace {

constexpr DestinationFlags dialogTargets =
    DestinationFlag::FileDialog | DestinationFlag::Printer | DestinationFlag::Share;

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
        {DestinationFlag::Command, QStringLiteral("command: %1 ").arg(destination.command)},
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
        quit(false, -1);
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
    paintScene()->finish(); // a text being typed belongs to the picture
    if (m_capture->options.type == SnipType::SuperSnip && isTooSmallForSuperSnip())
        m_capture->outputDestination.flags = {};
    if (!m_capture->outputDestination.flags || !m_capture->area.isValid()) {
        if (thenQuit)
            quit(m_settings.recordUnsavedScreenshots, -1);
        return makeFinishedFuture();
    }
    return sendArea(thenQuit);
}

// Renders the area and hands it to the targets of the output destination.
QFuture<void> Snipper::sendArea(bool thenQuit)
{
    Destination &destination = m_capture->outputDestination;
    destination.decoration = decorationFor(destination.decoration, cornerRadius());
    destination.sourceRect = m_capture->area;
    if (wantsOutputSound(destination.flags))
        SoundPlayer::instance()->playAsync(m_settings.soundFile);

    RunningOutput output{destination, m_capture};
    output.opensDialog = bool(destination.flags & dialogTargets);
    output.autoSave = autoSaveApplies();
    output.thenQuit = thenQuit;
    if (output.opensDialog)
        onChildWindowChanged(true);

    auto done = FutureChain::deferred<void>();
    const auto onFinished = [this, output, done](const QImage &image) mutable {
        completeOutput(output, image);
        done.complete();
    };
    const auto onCanceled = [this, output, done]() mutable {
        cancelOutput(output);
        done.complete();
    };
    FutureChain::observe(outputImageGeneral(renderArea(), m_capture->outputDestination))
        .context(this, onFinished, onCanceled);
    m_capture->lastOutput = done.future();
    return done.future();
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
    const bool isFiner = m_state != State::Idle && m_capture->screenshot.devicePixelRatio() != appDevicePixelRatio;
    const QImage image = isFiner ? renderPixels(m_capture->area) : grabRegion(m_capture->area).toImage();
    if (image.isNull())
        logging::warn("There is no picture of the area");
    return image;
}

// In the pixels of the screenshot, of which a scaled Wayland desktop has more than the capture.
QImage Snipper::renderPixels(const QRect &region)
{
    const double ratio = m_capture->screenshot.devicePixelRatio();
    const QRect part = region.translated(-m_capture->desktopRect.topLeft());
    const QRect pixels = toPixels(part, ratio);
    QImage image(pixels.size(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(ratio);
    image.fill(Qt::transparent);

    constexpr QMargins rim(1, 1, 1, 1); // else a border of half a pixel stays empty
    const QRectF place(part.topLeft() - QPointF(pixels.topLeft()) / ratio, part.size());
    QPainter painter(&image);
    render(&painter, place.marginsAdded(rim), part.marginsAdded(rim));
    return image;
}

// The output may have taken longer than its capture.
void Snipper::completeOutput(const RunningOutput &output, const QImage &image)
{
    const bool isLive = isCurrent(output.capture) && m_capture->active;
    if (output.opensDialog && isCurrent(output.capture))
        onChildWindowChanged(false);
    if (image.isNull()) {
        const bool mayGoOn = output.opensDialog && m_state != State::Idle && !m_capture->outputsWhenSelected();
        if (isLive && mayGoOn)
            paintBar()->finishBarFades(); // the user thinks again
        else if (isLive)
            quit(m_settings.recordUnsavedScreenshots, -1);
        return;
    }

    if (output.autoSave) {
        backgroundSave(image, Settings::instance()->value(keys::outputAutoSavePath).toString(), true, false,
                       QDateTime::fromMSecsSinceEpoch(output.destination.snipTime));
    }
    if (!isLive)
        return;
    if (!output.thenQuit) {
        rememberArea(output.destination);
        saveScene();
        paintBar()->finishBarFades();
    } else if (m_state == State::Idle) {
        quit(output.destination.flags.testFlag(DestinationFlag::Success), -1);
    } else if (m_capture->childWindowCount > 0) {
        m_capture->endsAfterDialog = true;
    } else {
        quit(true, 0);
    }
}

// A target failed, and the user has been told. The snip stays, to be sent elsewhere.
void Snipper::cancelOutput(const RunningOutput &output)
{
    logging::warn("The output to {} failed", describeDestination(output.destination));
    if (output.opensDialog && isCurrent(output.capture))
        onChildWindowChanged(false);
    if (!isCurrent(output.capture) || !m_capture->active)
        return;
    if (m_state == State::Idle) {
        quit(false, -1);
        return;
    }
    if (m_capture->outputsWhenSelected()) {
        continueByHand();
        return;
    }
    paintBar()->finishBarFades();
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
