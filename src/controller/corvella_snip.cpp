#include "controller/corvella.h"

#include "app/applog.h"
#include "platform/x11/frontwindow.h"
#include "platform/x11/modifierwatch.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/settings.h"
#include "snipper/snipper.h"
#include "utils/async/futurechain.h"
#include "utils/system/screens.h"

#include <QCursor>
#include <QDateTime>
#include <QGuiApplication>
#include <QScreen>
#include <QTimer>

namespace {

constexpr int largestCoordinate = 1'000'000; // keeps sums of numbers from a command line in range

int limited(int number) { return std::clamp(number, -largestCoordinate, largestCoordinate); }

// Somebody may wait for the picture.
QFuture<void> refuse(const Destination &destination)
{
    logging::warn("No capture: there is nothing in its area");
    destination.reportFailure(QStringLiteral("there is nothing in this area"));
    return makeFinishedFuture();
}

} // namespace

QFuture<void> Corvella::snip(const CommandLine &cli)
{
    if (cli.destination.work)
        cli.destination.work->isForUser = !cli.destination.hasTargets() || cli.destination.hold;
    if (cli.delay > 0)
        return snipLater(cli);

    Snipper *snipper = captureWindow();
    if (cli.snipType == SnipType::Custom)
        return snipper->startDelayed(-1.0, cli.destination); // asks for the delay
    Destination destination = cli.destination;
    destination.snipTime = QDateTime::currentMSecsSinceEpoch();
    switch (cli.snipType) {
    case SnipType::ActiveWindow: {
        // A pinned image that has the keyboard isn't active for the window manager, nor is any other window then.
        const QRect window = activeWindowOfManager() ? activeWindowRect() : FrontWindow::instance()->rect();
        return window.isValid() ? snipper->start(window, destination) : refuse(destination);
    }
    case SnipType::ActiveScreen:
        return snipActiveScreen(destination);
    case SnipType::SizeAtCursor:
        if (cli.width <= 0 || cli.height <= 0)
            return refuse(destination);
        return snipper->start(QSize(limited(cli.width), limited(cli.height)), cli.keepAspectRatio, destination);
    case SnipType::GivenArea:
        return snipGivenArea(cli, destination);
    default:
        return snipper->start(cli.snipType, destination);
    }
}

QFuture<void> Corvella::snipLater(const CommandLine &cli)
{
    constexpr double longestDelay = std::numeric_limits<int>::max();
    CommandLine immediate = cli;
    immediate.delay = 0;
    const int delay = int(std::min(cli.delay * 1000, longestDelay));
    cli.destination.reportPause(delay);
    return FutureChain::observe(delayFuture(delay))
        .context(this, [this, immediate] { return snip(immediate); })
        .future();
}

QFuture<void> Corvella::snipActiveScreen(const Destination &destination)
{
    const QScreen *screen = screenNearestTo(QCursor::pos());
    if (!screen)
        return refuse(destination);
    return captureWindow()->start(screen->geometry(), destination);
}

QFuture<void> Corvella::snipGivenArea(const CommandLine &cli, const Destination &destination)
{
    const QRect area(limited(cli.x), limited(cli.y), limited(cli.width), limited(cli.height));
    const bool isUnattended = destination.hasTargets() && !destination.hold;
    if (!screensRegion().intersects(area) || (area.isEmpty() && isUnattended))
        return refuse(destination);
    return captureWindow()->start(area, destination); // one without a size is chosen by hand
}

void Corvella::setSuperSnip(uint mode)
{
    constexpr uint highestMode = 5;
    constexpr int interval = 15; // ms, while the keys are held: a quick hand presses soon after it has moved
    if (mode == 0 || mode > highestMode) {
        removeTimer(m_superSnipTimer);
        return;
    }
    if (m_superSnipTimer)
        return;
    m_superSnipTimer = new QTimer(this);
    connect(m_superSnipTimer, &QTimer::timeout, this, &Corvella::checkSuperSnip);
    m_superSnipTimer->setInterval(interval);
    auto *watch = new ModifierWatch(m_superSnipTimer);
    connect(watch, &ModifierWatch::changed, this, [this] {
        m_superSnipTimer->start();
        checkSuperSnip();
    });
}

Qt::KeyboardModifiers Corvella::superSnipModifiers()
{
    const int code = Settings::instance()->value(keys::hotkeyModKeyForSuperSnip).toInt();
    int modifiers = 0;
    int gesture = 0;
    decodeMouseAction(code, MouseActionPart::Modifier1 | MouseActionPart::Modifier2, modifiers, gesture);
    return Qt::KeyboardModifiers(modifiers);
}

// A capture lasts as long as the keys are held, unless the mouse was used in it.
void Corvella::checkSuperSnip()
{
    const Qt::KeyboardModifiers modifiers = superSnipModifiers();
    if (!modifiers)
        return;
    using Held = SuperSnipTrigger::Held;
    auto held = Held::Nothing;
    if (QGuiApplication::queryKeyboardModifiers() == modifiers) {
        const bool isAlone = pressedKeyCount() <= int(qPopulationCount(uint(modifiers))) && !isMouseButtonDown();
        held = isAlone ? Held::Modifiers : Held::MoreThanThem;
    } else if (isUntouchedSuperSnip()) {
        m_snipper->output(Destination(), true);
    }
    if (held == Held::Nothing && m_superSnipTimer)
        m_superSnipTimer->stop(); // the next key that is pressed starts it
    if (m_superSnipTrigger.tick(held, QCursor::pos()) && !isCaptureActive())
        captureWindow()->startSuperSnip();
}
