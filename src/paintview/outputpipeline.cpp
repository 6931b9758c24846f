#include "app/applog.h"
#include "app/broadcaster.h"
#include "app/commandtext.h"
#include "paintview/paintview.h"
#include "paintview/waitingimage.h"
#include "platform/clipboard/clipboard.h"
#include "platform/services/shareui.h"
#include "recognition/ocrworker.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/printing.h"
#include "ui/windows/saveprompt.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/backgroundsave.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/externalcommands.h"

#include <QDateTime>
#include <QMetaMethod>

#include <algorithm>

using FutureChain::observe;

namespace {

// A finished image on its way to all targets.
struct Output
{
    QPointer<PaintView> view; // a pinned window may be closed before the last target is served
    Destination destination;
    QImage image;                 // with its decoration
    std::optional<QPoint> pinPos; // there a pinned image covers the area that it shows
    int cornerRadius = 0;         // of the border, when there is one
};

// One future for each target, by what it says about the whole output.
struct Steps
{
    QList<QFuture<bool>> direct;                             // count as output, whatever they yield
    QList<QFuture<bool>> dialogs{makeFinishedFuture(false)}; // count when they yield true; each waits for the last
    QList<QFuture<bool>> late;                               // only the command waits for them
    std::shared_ptr<bool> dialogFailed = std::make_shared<bool>(false);
    bool hasOnlyStandIn = false; // the direct step stands for no target
};

bool isPainted(const ImageDecoration &decoration)
{
    return decoration.shadowWidth > 0 || decoration.borderWidth > 0 || decoration.cornerRadius != 0 ||
           decoration.backgroundColor != QColor(Qt::transparent);
}

QImage finishedImage(QImage image, const Destination &destination)
{
    QImage finished = addBorderAndShadow(image, destination.decoration);
    image = QImage(); // else its pixels are copied for the text
    if (destination.sourceRect.isValid())
        finished.setText(QStringLiteral("Source"), QStringLiteral("Screen"));
    return finished;
}

Output prepareOutput(const QPointer<PaintView> &view, const QImage &finished, const Destination &destination)
{
    const ImageDecoration &decoration = destination.decoration;
    const int border = qMax(decoration.borderWidth, 0);
    Output output{view, destination, finished};
    if (destination.sourceRect.isValid()) {
        const int margin = border + qMax(decoration.shadowWidth, 0);
        output.pinPos = destination.sourceRect.topLeft() - QPoint(margin, margin);
    }
    if (decoration.cornerRadius > 0)
        output.cornerRadius = decoration.cornerRadius + border;
    return output;
}

ShowBubble failureNotice(const Destination &destination)
{
    return destination.showFailure ? destination.showFailure : showBubble;
}

// A cancelled step cancels the whole output, so that the window keeps the image.
QFuture<bool> failedStep(const QString &title, const QString &message, const Destination &destination)
{
    constexpr int msecs = 4000;
    logging::warn("{}: {}", title, message);
    failureNotice(destination)({title, message, QSystemTrayIcon::Warning, msecs, {}});
    return FutureChain::deferred<bool>().future();
}

// Files

QDateTime snipTime(const Destination &destination)
{
    return destination.snipTime ? QDateTime::fromMSecsSinceEpoch(destination.snipTime) : QDateTime();
}

QList<QFuture<bool>> saveToFiles(const Output &output)
{
    const Destination &destination = output.destination;
    logging::info("Saving the image to: {}", destination.files.join(u';'));
    QList<QFuture<bool>> steps;
    for (const QString &path : destination.files) {
        const bool isUnique = destination.uniqueNames || destination.patternFiles.contains(path);
        steps.append(backgroundSave(output.image, escapePattern(path), isUnique, destination.notify,
                                    snipTime(destination), destination.work, failureNotice(destination)));
    }
    return steps;
}

QFuture<bool> quickSave(const Output &output)
{
    const Settings *settings = Settings::instance();
    const bool notify = settings->value(keys::outputQuickSaveNotification).toBool();
    const QString path = settings->value(keys::outputQuickSavePath).toString();
    return backgroundSave(output.image, path, true, notify, snipTime(output.destination), output.destination.work,
                          failureNotice(output.destination));
}

// Dialogs

QFuture<bool> saveWithDialog(const Output &output, const std::shared_ptr<bool> &failed)
{
    const QFuture<bool> saving =
        saveImageWithPrompt(output.image, output.view, output.destination.work, failureNotice(output.destination));
    if (saving.isFinished())
        return saving; // no file was chosen
    const auto noteFailure = [failed](bool saved) {
        *failed = *failed || !saved;
        return saved;
    };
    return observe(saving).subscribe(noteFailure).future();
}

QFuture<bool> printWithDialog(const Output &output, const std::shared_ptr<bool> &failed)
{
    auto result = FutureChain::deferred<bool>();
    const auto finish = [result](bool printed) mutable { result.complete(printed); };
    const auto fail = [result, failed]() mutable {
        *failed = true;
        result.complete(false);
    };
    observe(printImage(output.image, output.view, failureNotice(output.destination))).context(qApp, finish, fail);
    return result.future();
}

template <typename Step> void appendDialog(Steps &steps, const Step &step)
{
    steps.dialogs.append(observe(steps.dialogs.last()).subscribe(step).future());
}

// The clipboard

QFuture<QImage> clipboardImage(const Output &output)
{
    if (!output.destination.whiteClipboardBackground)
        return makeFinishedFuture(output.image);
    ImageDecoration onWhite;
    onWhite.backgroundColor = Qt::white;
    return runInBackground(WaitsFor::Nothing, addBorderAndShadow, output.image, onWhite);
}

QFuture<bool> copyToClipboard(const Output &output)
{
    constexpr int alwaysAsFile = 1;
    const bool asFile = output.destination.flags.testFlag(DestinationFlag::CopyAsFile) ||
                        Settings::instance()->value(keys::outputCopyAsFileTrigger).toInt() == alwaysAsFile;
    const auto copy = [output, asFile](const QImage &image) {
        Clipboard::Options options;
        options.autoAlphaChannelRemoval = Settings::instance()->value(keys::outputAutoAlphaChannelRemoval).toBool();
        options.copyAsFile = asFile;
        options.fileName = output.destination.sourceFile;
        options.expected = output.destination.expected;
        const auto announce = [output, ratio = image.devicePixelRatio()] {
            const auto &expected = output.destination.expected;
            if (output.view && (!expected || expected->isDelivered()))
                emit output.view->copied(ratio, output.cornerRadius, output.pinPos);
            if (expected)
                expected->settle();
            return true;
        };
        return observe(Clipboard::instance()->setImage(image, options)).subscribe(announce).future();
    };
    return observe(clipboardImage(output)).subscribe(copy).future();
}

// The recognition tells by itself how it ended.
QFuture<bool> copyText(const Output &output)
{
    const auto copy = [destination = output.destination](const OcrResult &result) {
        if (result.text.isEmpty())
            destination.reportFailure(QStringLiteral("no text was recognized"));
        else
            Clipboard::instance()->setText(result.text);
        return true;
    };
    return observe(OcrWorker::instance()->recognize(output.image)).subscribe(copy).future();
}

// Once all targets are served

using FutureChain::Combinator;

FutureChain::Observable<void> whenSettled(const QList<QFuture<bool>> &steps,
                                          Combinator all = Combinator(Combinator::AllSettled))
{
    for (const QFuture<bool> &step : steps)
        all << step;
    return all.future();
}

QFuture<void> startCommand(const Destination &destination)
{
    const auto report = [destination](bool isStarted) {
        if (!isStarted)
            destination.reportFailure(QStringLiteral("the program of exec(…) can't be started"));
    };
    const auto starting = runOutputCommand(destination.command, destination.commandFolder, destination.commandFiles);
    return observe(starting).subscribe(report).future();
}

void reportFailures(const Steps &steps, const Destination &destination)
{
    const auto isFailed = [](const QFuture<bool> &step) {
        return step.isCanceled() || step.resultCount() == 0 || !step.result();
    };
    const QList<QFuture<bool>> asked = steps.direct + steps.dialogs.sliced(1); // the first one is where they begin
    if (std::any_of(asked.cbegin(), asked.cend(), isFailed))
        destination.reportFailure();
}

QFuture<QImage> resultOf(const Steps &steps, const WaitingImage &image)
{
    const auto isDone = [](const QFuture<bool> &step) { return step.result(); };
    const bool hasTarget = !steps.direct.isEmpty() && !steps.hasOnlyStandIn;
    if (hasTarget || std::any_of(steps.dialogs.cbegin(), steps.dialogs.cend(), isDone))
        return image.image();
    if (*steps.dialogFailed)
        return FutureChain::deferred<QImage>().future(); // cancelled
    return steps.hasOnlyStandIn ? image.image() : makeFinishedFuture(QImage());
}

} // namespace

QFuture<QImage> PaintView::outputImageGeneral(QImage image, const Destination &destination)
{
    if (image.isNull())
        destination.reportFailure();
    if (image.isNull() || !destination.flags)
        return makeFinishedFuture(QImage());
    const QPointer<PaintView> view = this;
    if (!isPainted(destination.decoration))
        return serveTargets(view, finishedImage(std::move(image), destination), destination);
    // To paint a large shadow takes longer than a window may stand still.
    auto paint = [image = std::move(image), destination]() mutable {
        return finishedImage(std::move(image), destination);
    };
    auto result = FutureChain::deferred<QImage>(); // a chain would keep the painted image until its end
    const auto serve = [view, destination, result](const QImage &finished) mutable {
        result.complete(serveTargets(view, finished, destination));
    };
    observe(runInBackground(WaitsFor::Nothing, std::move(paint))).subscribe(serve);
    return result.future();
}

QFuture<QImage> PaintView::serveTargets(const QPointer<PaintView> &view, const QImage &finished,
                                        const Destination &destination)
{
    const Output output = prepareOutput(view, finished, destination);
    const auto wants = [&](DestinationFlag flag) { return destination.flags.testFlag(flag); };
    Steps steps;
    if (wants(DestinationFlag::Files))
        steps.direct.append(saveToFiles(output));
    if (wants(DestinationFlag::QuickSave))
        steps.direct.append(quickSave(output));
    if (wants(DestinationFlag::FileDialog))
        appendDialog(steps, [output, failed = steps.dialogFailed] { return saveWithDialog(output, failed); });
    if (wants(DestinationFlag::Printer))
        appendDialog(steps, [output, failed = steps.dialogFailed] { return printWithDialog(output, failed); });
    if (wants(DestinationFlag::Share))
        appendDialog(steps, [image = output.image] { return ShareUI::instance()->show(image); });
    if (wants(DestinationFlag::Clipboard))
        steps.direct.append(copyToClipboard(output));
    if (wants(DestinationFlag::Pin) && output.pinPos && view)
        steps.direct.append(view->requestPin(output.image, *output.pinPos, output.cornerRadius, destination));
    if (wants(DestinationFlag::OcrToClipboard)) {
        steps.late.append(copyText(output));
        destination.reportLateWork(QFuture<void>(steps.late.last()));
        steps.direct.append(makeFinishedFuture(true));
    }

    const QString command = wants(DestinationFlag::Command) ? destination.command : QString();
    steps.hasOnlyStandIn = steps.direct.isEmpty() && (wants(DestinationFlag::Success) || !command.isEmpty());
    if (steps.hasOnlyStandIn)
        steps.direct.append(makeFinishedFuture(true));

    const FutureChain::Observable<void> settled = whenSettled(steps.direct + steps.dialogs);
    const auto report = [steps, destination] { reportFailures(steps, destination); };
    const auto finish = [steps, report, image = WaitingImage(output.image)] {
        report();
        return resultOf(steps, image);
    };
    const auto result = settled.context(qApp, finish, report);
    destination.reportLateWork(QFuture<void>(result.future()));
    if (!command.isEmpty())
        destination.reportLateWork(whenSettled(steps.late, Combinator(Combinator::AllSettled) << result.future())
                                       .subscribe([destination] { return startCommand(destination); })
                                       .future());
    return result.future();
}

QFuture<bool> PaintView::requestPin(const QImage &image, const QPoint &pos, int cornerRadius,
                                    const Destination &destination)
{
    static const QMetaMethod request = QMetaMethod::fromSignal(&PaintView::pinImageRequest);
    if (!isSignalConnected(request))
        return failedStep(tr("Image not pinned"), tr("Pinned images aren't available yet."), destination);
    emit pinImageRequest(image, pos, cornerRadius, destination.leavesKeyboard);
    return makeFinishedFuture(true);
}
