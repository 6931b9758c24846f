#include "snipper/snipper.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/customsnipdialog.h"
#include "ui/windows/placement.h"
#include "utils/async/futurechain.h"
#include "utils/system/screens.h"

#include <QScopedValueRollback>

#include <cmath>

namespace {

constexpr double maximumDelay = 60;     // seconds
constexpr int delayAfterDialogMs = 250; // until the dialog has vanished from the screen

QPointer<CustomSnipDialog> customSnipDialog;

DestinationFlags superSnipTargets()
{
    switch (Settings::instance()->value(keys::hotkeySuperSnip).toInt()) {
    case 1:
        return DestinationFlag::Pin;
    case 2:
        return DestinationFlag::Clipboard;
    case 4:
        return DestinationFlag::Clipboard | DestinationFlag::Pin;
    default:
        return {};
    }
}

Destination destinationFor(DestinationFlags flags)
{
    Destination destination;
    destination.flags = flags;
    return destination;
}

// Runs later, and yields a future that ends when the started capture has.
template <typename Start>
QFuture<void> startAfter(int ms, Snipper *snipper, const Destination &destination, const Start &start)
{
    destination.reportPause(ms);
    return FutureChain::observe(delayFuture(ms)).context(snipper, start).future();
}

} // namespace

QRect areaAtCursor(const QSize &size)
{
    QRect area(QPoint(0, 0), size);
    area.moveCenter(QCursor::pos());
    return area;
}

QFuture<void> Snipper::start(SnipType type, const Destination &autoDestination)
{
    return start(SnipOptions{.type = type}, autoDestination);
}

QFuture<void> Snipper::start(const QRect &area, const Destination &autoDestination)
{
    if (!area.isValid())
        return start(SnipOptions(), autoDestination);
    return start(SnipOptions{.type = SnipType::GivenArea, .topLeft = area.topLeft(), .size = area.size()},
                 autoDestination);
}

QFuture<void> Snipper::start(const QPoint &topLeft, const Destination &autoDestination)
{
    return start(SnipOptions{.type = SnipType::FromTopLeft, .topLeft = topLeft}, autoDestination);
}

QFuture<void> Snipper::start(const QSize &size, bool keepAspectRatio, const Destination &autoDestination)
{
    if (size.isEmpty())
        return makeFinishedFuture();
    return start(SnipOptions{.type = SnipType::SizeAtCursor, .keepAspectRatio = keepAspectRatio, .size = size},
                 autoDestination);
}

QFuture<void> Snipper::start(const Destination &autoDestination) { return start(SnipOptions(), autoDestination); }

QFuture<void> Snipper::startAndAutoCopy() { return start(destinationFor(DestinationFlag::Clipboard)); }

QFuture<void> Snipper::startWhiteboard(bool activeScreenOnly, const QColor &color, const Destination &autoDestination)
{
    SnipOptions options{.type = SnipType::Whiteboard, .activeScreenOnly = activeScreenOnly};
    if (color == QColor(Qt::transparent))
        options.type = SnipType::TransparentWhiteboard;
    else
        options.color = color;
    return start(options, autoDestination);
}

QFuture<void> Snipper::startSuperSnip() { return start(SnipType::SuperSnip, destinationFor(superSnipTargets())); }

bool Snipper::endSuperSnip() { return postMouseEvent(Qt::LeftButton, QEvent::MouseButtonRelease); }

// Any other delay opens the dialog.
QFuture<void> Snipper::startDelayed(double seconds, const Destination &autoDestination)
{
    if (seconds >= 0 && seconds <= maximumDelay)
        return startAfter(int(seconds * 1000), this, autoDestination,
                          [this, autoDestination] { return start(autoDestination); });
    return m_state == State::Idle ? startCustomSnip(autoDestination) : makeFinishedFuture();
}

QFuture<void> Snipper::startCustomSnip(const Destination &autoDestination)
{
    if (bringToFront(customSnipDialog))
        return makeFinishedFuture();
    CustomSnipDialog dialog(nullptr);
    customSnipDialog = &dialog;
    dialog.setDelayRange(0, maximumDelay);
    dialog.loadArgs();
    if (dialog.exec() != QDialog::Accepted)
        return makeFinishedFuture();
    const CustomSnipArgs args = dialog.args();
    const int delay = args.delayEnabled ? int(std::lround(args.delay * 1000)) : delayAfterDialogMs;
    return startAfter(delay, this, autoDestination,
                      [this, args, autoDestination] { return startCustom(args, autoDestination); });
}

QFuture<void> Snipper::startCustom(const CustomSnipArgs &args, const Destination &autoDestination)
{
    if (args.topLeftEnabled && args.sizeEnabled)
        return start(QRect(args.topLeft, args.size), autoDestination);
    if (args.topLeftEnabled)
        return start(args.topLeft, autoDestination);
    if (args.sizeEnabled)
        return start(args.size, false, autoDestination);
    return start(autoDestination);
}

// Silent snips: an area that is known before, sent without showing the window

std::optional<QFuture<void>> Snipper::trySilentSnip(const Destination &destination)
{
    if (destination.hold || !destination.hasTargets())
        return std::nullopt;
    const QRect area = silentSnipArea();
    if (!area.isValid())
        return std::nullopt;
    m_capture->active = true;
    m_capture->area = area;
    const QScopedValueRollback<bool> taking(m_isTakingSilentSnip, true);
    return startOutput(destination, true);
}

QRect Snipper::silentSnipArea()
{
    const QRect desktop = virtualDesktopRect();
    switch (m_capture->options.type) {
    case SnipType::FullDesktop:
        return desktop;
    case SnipType::LastArea:
        return previousArea();
    case SnipType::SizeAtCursor:
        return areaAtCursor(m_capture->options.size) & desktop;
    case SnipType::GivenArea:
        return QRect(m_capture->options.topLeft, m_capture->options.size) & desktop;
    default:
        return {};
    }
}
