#include "controller/pinnedwindows.h"

#include "paster/paster.h"
#include "paster/pasteroptions.h"

#include <QMimeData>
#include <QThread>
#include <QTimer>

#include <algorithm>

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

} // namespace

PinnedWindows::PinnedWindows(QObject *parent) : QObject(parent) {}

PinnedWindows::~PinnedWindows() = default;

QList<Paster *> PinnedWindows::windows() const
{
    QList<Paster *> windows;
    for (const std::unique_ptr<Paster> &window : m_live)
        windows << window.get();
    return windows;
}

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
    connect(added, &Paster::pictureKept, this, &PinnedWindows::saveNeeded);
    connect(added, &Paster::requestNewPaster, this, &PinnedWindows::pinOK);
    connect(added, &PaintView::copied, this, &PinnedWindows::updateLastCopyInfo);
    m_live.push_back(std::move(window));
    emit countChanged();
    return added;
}

// The last ones can be reopened.
void PinnedWindows::close(Paster *window)
{
    if (std::unique_ptr<Paster> closed = takeFrom(m_live, window)) {
        m_closed.push_back(std::move(closed));
        emit countChanged();
    }
    while (m_closed.size() > m_maxHidden)
        retire(takeFrom(m_closed, m_closed.front().get()));
    emit saveNeeded();
}

bool PinnedWindows::reopenLast()
{
    if (m_closed.empty())
        return false;
    m_live.push_back(takeFrom(m_closed, m_closed.back().get()));
    m_live.back()->show();
    emit countChanged();
    emit saveNeeded();
    return true;
}

void PinnedWindows::destroy(Paster *window)
{
    if (std::unique_ptr<Paster> destroyed = takeFrom(m_live, window)) {
        retire(std::move(destroyed));
        emit countChanged();
    }
    emit saveNeeded();
}

// The window disappears at once and takes part in nothing any more. Its menu or dialog may still be open, though, and
// returns into it.
void PinnedWindows::retire(std::unique_ptr<Paster> window)
{
    window->setSelected(false);
    window->hidePaintBar(false, false, true);
    window->QWidget::hide();
    window->releasePicture();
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
