#pragma once

#include "utils/async/futurechain.h"

#include <vector>

namespace FutureChain {
namespace Private {

// The futures of one combination; each of them shares it until it has ended.
class CombinedFuture : public std::enable_shared_from_this<CombinedFuture>
{
public:
    explicit CombinedFuture(bool settleAll) : m_settleAll(settleAll) {}

    QFuture<void> future() const { return m_result->future(); }
    void cancelItemsWithResult();
    void add(const QFuture<void> &future);

private:
    struct Item
    {
        QFuture<void> future;
        int weight = 1;
        int progress = 0;
    };

    void settle(std::size_t index, bool canceled);
    void reportProgress();
    void cancelItems();

    const std::shared_ptr<DeferredFuture<void>> m_result = std::make_shared<DeferredFuture<void>>();
    const bool m_settleAll;
    std::mutex m_mutex; // guards the fields below
    std::vector<Item> m_items;
    std::size_t m_settledCount = 0;
    bool m_anyCanceled = false;
};

} // namespace Private

// Finishes once every added future has finished: (combine() << first << second).future(). When one of them is
// cancelled the combination is too: at once, which cancels the others, or after all have ended.
class Combinator
{
public:
    enum Mode { FailFast = 0, AllSettled = 1 };

    explicit Combinator(Mode mode) : d(std::make_shared<Private::CombinedFuture>(mode == AllSettled))
    {
        d->cancelItemsWithResult();
    }

    template <typename T> Combinator &operator<<(const QFuture<T> &future)
    {
        d->add(QFuture<void>(future));
        return *this;
    }

    Observable<void> future() const { return Observable<void>(d->future()); }

private:
    std::shared_ptr<Private::CombinedFuture> d;
};

inline Combinator combine(Combinator::Mode mode = Combinator::FailFast) { return Combinator(mode); }

} // namespace FutureChain
