/*
 * Decides which live windows are seen and in what order they appear. This rests on the common
 * state Paster::pastersShown and on whether a window is solo: then the others stay hidden.
 * showAllPasters() fills the queue m_shownLater, showNext() takes one window from it per timer
 * call, and allShown tells when it has ended; work that must come after goes through
 * onceAllShown(). Flashing, bringing windows back onto the screen and letting clicks through work
 * on the same list of windows.
 */
#include "app/applog.h"
#include "paster/paster.h"
#include "pins/pinnedwindows.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "snipper/snipper.h"
#include "ui/widgets/tiplabel.h"

#include <QTimer>

#include <algorithm>

namespace {

constexpr double flashOpacity = 0.6;

// Lowest first, topmost last. Windows with equal numbers keep the order they came in.
QList<Paster *> sortedByStacking(QList<Paster *> windows)
{
    std::stable_sort(windows.begin(), windows.end(),
                     [](const Paster *a, const Paster *b) { return a->zOrder() < b->zOrder(); });
    return windows;
}

} // namespace

int PinnedWindows::visiblePasterCount() const
{
    return int(std::count_if(m_live.begin(), m_live.end(),
                             [](const std::unique_ptr<Paster> &window) { return window->isVisible(); }));
}

int PinnedWindows::shownPasterCount() const
{
    // Counts what is meant to be seen, not what is visible yet: of 5 windows with 2 solo it gives
    // 2, with none solo 5, and 0 while all are hidden. visiblePasterCount() may be lower while the
    // queue is being worked off.
    const auto soloCount = int(std::count_if(m_live.begin(), m_live.end(),
                                             [](const std::unique_ptr<Paster> &window) { return window->isSolo(); }));
    if (!Paster::pastersShown)
        return 0;
    return soloCount > 0 ? soloCount : pasterCount();
}

int PinnedWindows::offScreenPasterCount() const
{
    return int(std::count_if(m_live.begin(), m_live.end(),
                             [](const std::unique_ptr<Paster> &window) { return window->isOffScreen(); }));
}

bool PinnedWindows::isAnyPasterFlashing() const
{
    return std::any_of(m_live.begin(), m_live.end(),
                       [](const std::unique_ptr<Paster> &window) { return window->isFlashing(); });
}

bool PinnedWindows::isAnyVisiblePasterSolo() const
{
    return std::any_of(m_live.begin(), m_live.end(),
                       [](const std::unique_ptr<Paster> &window) { return window->isSolo() && window->isVisible(); });
}

// Windows tell by the common state whether they are closed or only hidden.
void PinnedWindows::activatePasters(bool b, bool forceUpdate)
{
    // With forceUpdate the windows are brought in line even if the state stays the same.
    if (b == Paster::pastersShown && !forceUpdate)
        return;
    logging::info("The pinned images are shown: {}", b);
    Paster::pastersShown = b;
    if (b) {
        showAllPasters();
    } else {
        const QList<Paster *> all = windows();
        for (Paster *window : all)
            window->hide();
    }
    emit shownChanged();
    emit saveNeeded();
}

void PinnedWindows::showHidePasters()
{
    if (!m_snipper || m_snipper->state() == Snipper::State::Idle)
        activatePasters(!Paster::pastersShown, true);
}

void PinnedWindows::onSoloChanged(bool isSolo)
{
    // Only the end of solo shows windows from here. If another solo window remains, showInOrder()
    // still holds the ordinary ones back.
    if (!isSolo && Paster::pastersShown)
        showAllPasters();
    emit shownChanged();
    emit saveNeeded();
}

// The others come back with the last window that was shown alone. Several may leave in a row.
void PinnedWindows::endSoloWith(const Paster *leaving)
{
    // Put off to the event loop, so that the leaving window can be gone before showInOrder() asks
    // whether any is solo.
    if (leaving->isSolo())
        QTimer::singleShot(0, this, [this] { onSoloChanged(false); });
}

// They keep their order, which is counted anew. One appears after the other, so that painting them doesn't hold up
// other events.
void PinnedWindows::showAllPasters()
{
    // While the queue holds windows, a call of showNext() is already due and goes on with the new
    // list. Starting another would run two chains over one queue.
    const bool isUnderWay = !m_shownLater.isEmpty();
    m_shownLater = beginStacking();
    if (!isUnderWay)
        showNext();
}

void PinnedWindows::showNext()
{
    const QList<Paster *> all = windows();
    // Only addresses are compared, so a pointer to a window that no longer exists is dropped
    // without being followed.
    while (!m_shownLater.isEmpty() && !all.contains(m_shownLater.constFirst()))
        m_shownLater.removeFirst(); // it was closed meanwhile
    // Hiding the windows ends the queue too, and allShown is emitted all the same. Whoever waits
    // for it must look at the common state, as showOnTop() does.
    if (m_shownLater.isEmpty() || !Paster::pastersShown) {
        m_shownLater.clear();
        emit allShown();
        return;
    }
    showInOrder(m_shownLater.takeFirst());
    QTimer::singleShot(1, this, &PinnedWindows::showNext);
}

void PinnedWindows::onceAllShown(const QObject *context, const std::function<void()> &goOn)
{
    // Runs at once if nothing is queued. Otherwise it runs a single time, and not at all if the
    // context is destroyed before.
    if (m_shownLater.isEmpty())
        goOn();
    else
        connect(this, &PinnedWindows::allShown, context, goOn, Qt::SingleShotConnection);
}

// A new window, above those that have yet to appear
void PinnedWindows::showOnTop(Paster *window)
{
    // Taken out of the queue, or it would appear at its old place instead of after the others.
    m_shownLater.removeOne(window);
    onceAllShown(window, [this, window] {
        if (!Paster::pastersShown)
            return; // hidden with the others meanwhile
        if (isAnyVisiblePasterSolo())
            window->joinSolo();
        window->show();
    });
}

QList<Paster *> PinnedWindows::beginStacking() const
{
    // Only the counter starts again; the windows still have their former numbers, by which they
    // are sorted here.
    Paster::lastZOrder = 1;
    Paster::lastTouched = nullptr;
    return sortedByStacking(windows());
}

void PinnedWindows::showInOrder(Paster *window)
{
    const bool isAnySolo =
        std::any_of(m_live.begin(), m_live.end(), [](const std::unique_ptr<Paster> &other) { return other->isSolo(); });
    // A window held back by a solo one is touched without being shown, so that it still takes its
    // place in the order.
    if (isAnySolo && !window->isSolo())
        window->touch(true);
    else
        window->showAndTouch();
}

void PinnedWindows::flashPasters(const QList<Paster *> &windows)
{
    // The window is the timer's context: if it is closed before its turn, it is skipped.
    for (Paster *window : windows)
        QTimer::singleShot(0, window, [window] { window->startFlashing(flashInterval, flashOpacity); });
}

void PinnedWindows::ensurePastersOnScreen()
{
    const QList<Paster *> all = windows();
    for (Paster *window : all) {
        if (window->ensureOnScreen())
            window->startFlashing(flashInterval, flashOpacity);
    }
}

void PinnedWindows::setImagesClickThrough(bool b)
{
    m_isClickThrough = b;
    const QList<Paster *> all = windows();
    for (Paster *window : all)
        window->setInputTransparency(b);
    emit clickThroughChanged(b);
}

void PinnedWindows::cancelImagesClickThrough()
{
    constexpr int displayTime = 1000;
    setImagesClickThrough(false);
    TipLabel::showText(QCursor::pos() + QPoint(scaled(10), scaled(6)), tr("All images take clicks again"), nullptr,
                       displayTime);
}

// The one that is seen there; no window there: all take clicks again.
void PinnedWindows::toggleTransparencyByCursorPosition()
{
    if (!Paster::pastersShown)
        return;
    const QList<Paster *> all = sortedByStacking(windows());
    // Searched from the back, so the topmost comes first: of two overlapping windows with numbers
    // 4 and 7 under the cursor, 7 is toggled.
    const auto found = std::find_if(all.rbegin(), all.rend(), [cursor = QCursor::pos()](const Paster *window) {
        return window->isVisible() && window->imageGlobalRect().contains(cursor);
    });
    if (found == all.rend())
        cancelImagesClickThrough();
    else
        (*found)->toggleInputTransparency();
}

void PinnedWindows::flashAfterSwitch()
{
    if (!m_flashAfterSwitch)
        return;
    // The list is taken when the queue has ended, so it holds the windows that exist then.
    onceAllShown(this, [this] { flashPasters(windows()); });
}

int PinnedWindows::flashTimeAfterSwitch() const
{
    return m_flashAfterSwitch ? Paster::flashColorCount * flashInterval : 0;
}

bool PinnedWindows::isCaptureInTheWay() const
{
    // A capture that lets input through doesn't count, nor does an idle one.
    return m_snipper && m_snipper->state() != Snipper::State::Idle && !isTransparentForInput(m_snipper);
}
