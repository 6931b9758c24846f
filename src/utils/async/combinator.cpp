#include "utils/async/combinator.h"

namespace FutureChain::Private {

void CombinedFuture::cancelItemsWithResult()
{
    Observer observer;
    observer.canceled = [weak = weak_from_this()] {
        if (const auto self = weak.lock())
            self->cancelItems();
    };
    watch(future(), nullptr, std::move(observer));
}

void CombinedFuture::add(const QFuture<void> &future)
{
    if (m_result->future().isFinished())
        return;

    std::size_t index = 0;
    {
        const std::lock_guard lock(m_mutex);
        index = m_items.size();
        m_items.push_back({future, std::max(future.progressMaximum(), 1), future.progressValue()});
        reportProgress();
    }

    Observer observer;
    observer.finished = [self = shared_from_this(), index] { self->settle(index, false); };
    observer.canceled = [self = shared_from_this(), index] { self->settle(index, true); };
    observer.progressValue = [self = shared_from_this(), index](int value) {
        const std::lock_guard lock(self->m_mutex);
        self->m_items[index].progress = value;
        self->reportProgress();
    };
    observer.progressRange = [self = shared_from_this(), index](int, int maximum) {
        const std::lock_guard lock(self->m_mutex);
        if (maximum > 0)
            self->m_items[index].weight = maximum;
        self->reportProgress();
    };
    watch(future, nullptr, std::move(observer));
}

void CombinedFuture::settle(std::size_t index, bool canceled)
{
    bool allSettled = false;
    bool anyCanceled = false;
    {
        const std::lock_guard lock(m_mutex);
        m_items[index].progress = m_items[index].weight;
        m_anyCanceled = m_anyCanceled || canceled;
        anyCanceled = m_anyCanceled;
        allSettled = ++m_settledCount == m_items.size();
        reportProgress();
    }
    if (anyCanceled && (allSettled || !m_settleAll))
        m_result->cancel();
    else if (allSettled)
        m_result->complete();
}

void CombinedFuture::reportProgress()
{
    int weight = 0;
    int progress = 0;
    for (const Item &item : m_items) {
        weight += item.weight;
        progress += item.progress;
    }
    m_result->setProgressRange(DeferredFuture<void>::Target, 0, weight);
    m_result->setProgressValue(DeferredFuture<void>::Target, progress);
}

void CombinedFuture::cancelItems()
{
    std::vector<QFuture<void>> running;
    {
        const std::lock_guard lock(m_mutex);
        for (const Item &item : m_items) {
            if (item.future.isRunning())
                running.push_back(item.future);
        }
    }
    for (QFuture<void> &future : running)
        future.cancel();
}

} // namespace FutureChain::Private
