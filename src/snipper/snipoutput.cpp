#include "snipper/snipoutput.h"

#include "app/applog.h"
#include "paintview/paintview.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/files/backgroundsave.h"

#include <QCoreApplication>
#include <QDateTime>

SnipOutput::SnipOutput(const Destination &destination, SnipHistory &history, QObject *parent)
    : QObject(parent), m_destination(destination), m_history(history)
{
    m_destination.showFailure = [output = QPointer(this)](const Bubble &notice) {
        if (output)
            output->showFailure(notice);
        else
            showBubble(notice);
    };
}

bool SnipOutput::opensDialog(const Destination &destination)
{
    return bool(destination.flags & (DestinationFlag::FileDialog | DestinationFlag::Printer | DestinationFlag::Share));
}

void SnipOutput::expectCopy()
{
    if (m_destination.flags.testFlag(DestinationFlag::Clipboard))
        m_destination.expected = Clipboard::instance()->expectImage();
}

void SnipOutput::record(SnipRecord snip)
{
    if (!snip.screenshot.isNull())
        m_snip = m_history.add(std::move(snip));
}

QFuture<SnipOutput::End> SnipOutput::send(QImage image, PaintView &view)
{
    const auto onFinished = [this](const QImage &sent) {
        if (autoSaves && !sent.isNull()) {
            backgroundSave(sent, Settings::instance()->value(keys::outputAutoSavePath).toString(), true, false,
                           QDateTime::fromMSecsSinceEpoch(m_destination.snipTime));
        }
        finish(sent.isNull() ? End::Nothing : End::Served);
    };
    const auto onCanceled = [this] { finish(End::Failed); };
    if (image.isNull() && m_snip)
        showFailure({QCoreApplication::translate("Corvella", "Image not saved"), {}, QSystemTrayIcon::Warning});
    FutureChain::observe(view.outputImageGeneral(std::move(image), m_destination))
        .context(this, onFinished, onCanceled);
    Work::begin()->await(QFuture<void>(m_end.future()));
    return m_end.future();
}

void SnipOutput::finish(End end)
{
    m_hasFailed = m_hasFailed || end == End::Failed;
    if (m_hasFailed) {
        logging::warn("An output has failed");
        shown->hasFailed = m_snip && isShown();
    } else if (end == End::Served) {
        shown->hasFailed = false;
        if (shown->earlier)
            m_history.release(shown->earlier);
    }
    if (m_snip)
        settle(end);
    m_end.complete(end);
    deleteLater();
}

// What becomes of the snip in the history. As long as it is shown, only what was served is an earlier one.
void SnipOutput::settle(End end)
{
    const bool isWanted = end == End::Served || (end == End::Nothing && !isShown() && isKeptUnsent);
    if (m_hasFailed && !isShown())
        hold();
    else if (isWanted && !m_hasFailed)
        m_history.release(m_snip);
    else
        m_history.drop(m_snip);
}

void SnipOutput::hold()
{
    m_history.hold(m_snip);
    shown->earlier = m_snip;
}

void SnipOutput::showFailure(Bubble notice)
{
    m_hasFailed = true;
    if (m_snip) {
        constexpr int timeToDecide = 8000;
        notice.msecs = timeToDecide;
        notice.onClicked = [history = QPointer(&m_history), snip = shown] {
            if (history && snip->earlier)
                emit history->requested(snip->earlier);
        };
    }
    if (m_snip && !isShown()) {
        hold();
        notice.message = (notice.message + u'\n' + tr("Click here to open the snip again.")).trimmed();
    }
    if (isShown() && tellAbove)
        tellAbove((notice.title + u'\n' + notice.message).trimmed());
    showBubble(notice);
}
