#include "pins/pinnedwindows.h"

#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "platform/x11/compositorwatch.h"

#include <QMimeData>
#include <QThread>
#include <QTimer>

#include <algorithm>
#include <functional>

namespace {

std::unique_ptr<Paster> takeFrom(std::vector<std::unique_ptr<Paster>> &windows, const Paster *window)
{
    const auto found = std::find_if(windows.begin(), windows.end(),
                                    [window](const std::unique_ptr<Paster> &other) { return other.get() == window; });
    if (found == windows.end())
        return nullptr;
    std::unique_ptr<Paster> taken = std::move(*found);
    windows.erase(found);
    return taken;
}

QList<Paster *> pointersTo(const std::vector<std::unique_ptr<Paster>> &windows)
{
    QList<Paster *> pointers;
    for (const std::unique_ptr<Paster> &window : windows)
        pointers << window.get();
    return pointers;
}

} // namespace

PinnedWindows::PinnedWindows(QObject *parent) : QObject(parent)
{
    connect(new CompositorWatch(this), &CompositorWatch::changed, this, [] {
        const QList<Paster *> all = Paster::allByStacking();
        for (Paster *window : all)
            window->adaptToCompositor();
    });
}

PinnedWindows::~PinnedWindows() = default;

QList<Paster *> PinnedWindows::windows() const { return pointersTo(m_live); }

QList<Paster *> PinnedWindows::closedWindows() const { return pointersTo(m_closed); }

std::unique_ptr<Paster> PinnedWindows::createPaster(const CV::PasterOptions &options) const
{
    auto window = std::make_unique<Paster>(nullptr, options, m_folder);
    window->setupView();
    return window;
}

Paster *PinnedWindows::add(std::unique_ptr<Paster> window)
{
    Paster *added = window.get();
    connect(added, &Paster::imageHidden, this, &PinnedWindows::close);
    connect(added, &Paster::requestDestroy, this, [this, added] { destroy(added); });
    connect(added, &Paster::touched, this, &PinnedWindows::changed);
    connect(added, &Paster::drawn, this, &PinnedWindows::drawn);
    connect(added, &Paster::pictureChanged, this, &PinnedWindows::saveNeeded);
    connect(added, &Paster::requestGroupsInfo, this, &PinnedWindows::requestGroupsInfo);
    connect(added, &Paster::requestCurrentGroupTitle, this, &PinnedWindows::requestCurrentGroupTitle);
    connect(added, &Paster::requestPreferencesDialog, this, &PinnedWindows::requestPreferencesDialog);
    connect(added, &Paster::moveToGroupRequest, this, &PinnedWindows::moveToGroupRequest);
    connect(added, &Paster::soloChanged, this, &PinnedWindows::onSoloChanged, Qt::QueuedConnection);
    connect(added, &Paster::requestNewPaster, this, std::bind_front(&PinnedWindows::replace, this, added));
    connect(added, &PaintView::copied, this, &PinnedWindows::updateLastCopyInfo);
    m_live.push_back(std::move(window));
    emit countChanged();
    return added;
}

// The last ones can be reopened.
void PinnedWindows::close(Paster *window)
{
    if (std::unique_ptr<Paster> closed = takeFrom(m_live, window)) {
        endSoloWith(closed.get());
        m_closed.push_back(std::move(closed));
        emit countChanged();
    }
    while (m_closed.size() > m_maxHidden)
        retire(takeFrom(m_closed, m_closed.front().get()));
    emit saveNeeded();
}

bool PinnedWindows::reopenLast(bool leavesKeyboard)
{
    if (m_closed.empty())
        return false;
    reopenClosedPaster(m_closed.back().get(), leavesKeyboard);
    return true;
}

void PinnedWindows::reopenClosedPaster(const Paster *window, bool leavesKeyboard)
{
    std::unique_ptr<Paster> closed = takeFrom(m_closed, window);
    if (!closed)
        return;
    closed->bringIntoReach(); // its monitor may be gone
    closed->leaveKeyboardOnNextShow(leavesKeyboard);
    m_live.push_back(std::move(closed));
    showOnTop(m_live.back().get());
    emit countChanged();
    emit saveNeeded();
}

void PinnedWindows::destroy(Paster *window)
{
    if (std::unique_ptr<Paster> destroyed = takeFrom(m_live, window)) {
        endSoloWith(destroyed.get());
        retire(std::move(destroyed));
        emit countChanged();
    }
    emit saveNeeded();
}

void PinnedWindows::setAside(const QList<QPointer<Paster>> &windows, bool isAside)
{
    for (const QPointer<Paster> &window : windows) {
        if (window && isAside) {
            window->setSelected(false);
            window->hidePaintBar(false, false, true);
            window->QWidget::hide();
        } else if (window && Paster::pastersShown) {
            window->showAndTouch();
        }
    }
}

// The window disappears at once and takes part in nothing any more. Its menu or dialog may still be open, though, and
// returns into it.
void PinnedWindows::retire(std::unique_ptr<Paster> window)
{
    window->setSelected(false);
    window->hidePaintBar(false, false, true);
    window->QWidget::hide();
    window->blockSignals(true);
    disconnect(PasterController::instance(), nullptr, window.get(), nullptr);
    m_retired.push_back(std::move(window));
    reap();
}

// No window is deleted while an event loop runs within the handling of an event.
void PinnedWindows::reap()
{
    constexpr int retryInterval = 50;
    if (QThread::currentThread()->loopLevel() > 1) {
        QTimer::singleShot(retryInterval, this, &PinnedWindows::reap);
        return;
    }
    for (std::unique_ptr<Paster> &window : m_retired)
        window.release()->deleteLater();
    m_retired.clear();
}
