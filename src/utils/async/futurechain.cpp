#include "utils/async/futurechain.h"

namespace FutureChain::Private {

void attach(QFutureWatcherBase *watcher, QObject *context, Observer observer)
{
    const auto shared = std::make_shared<Observer>(std::move(observer));

    // A cancelled future also finishes: the first of the two signals counts.
    const auto settle = [watcher, shared] {
        const Observer callbacks = std::exchange(*shared, {});
        const bool canceled = watcher->isCanceled();
        watcher->disconnect();
        watcher->deleteLater();
        if (const auto &callback = canceled ? callbacks.canceled : callbacks.finished)
            callback();
    };
    QObject::connect(watcher, &QFutureWatcherBase::finished, context, settle);
    QObject::connect(watcher, &QFutureWatcherBase::canceled, context, settle);

    if (shared->progressValue)
        QObject::connect(watcher, &QFutureWatcherBase::progressValueChanged, context, shared->progressValue);
    if (shared->progressRange)
        QObject::connect(watcher, &QFutureWatcherBase::progressRangeChanged, context, shared->progressRange);
    if (shared->started)
        QObject::connect(watcher, &QFutureWatcherBase::started, context, shared->started);
    if (shared->suspended) {
        QObject::connect(watcher, &QFutureWatcherBase::suspending, context, [shared] { shared->suspended(true); });
        QObject::connect(watcher, &QFutureWatcherBase::resumed, context, [shared] { shared->suspended(false); });
    }

    QObject::connect(context, &QObject::destroyed, watcher, [watcher] { delete watcher; });
    if (watcher->thread() != context->thread())
        watcher->moveToThread(context->thread());
}

} // namespace FutureChain::Private
