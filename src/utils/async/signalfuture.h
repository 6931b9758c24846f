#pragma once

#include "utils/async/futurechain.h"

#include <QObject>
#include <QVariant>

namespace FutureChain {
namespace Private {

template <typename... Args> struct FirstValue
{
    using Type = void;
};
template <typename First, typename... Rest> struct FirstValue<First, Rest...>
{
    using Decayed = std::decay_t<First>;
    // An empty class carries nothing: it is the tag by which Qt marks a signal as private.
    using Type = std::conditional_t<std::is_empty_v<Decayed>, void, Decayed>;
};

} // namespace Private

// Finishes with the first argument of the signal's first emission, from the event loop of the calling thread;
// cancelled when the sender dies before.
template <typename Sender, typename Owner, typename... Args>
auto observe(Sender *sender, void (Owner::*signal)(Args...))
{
    using Value = typename Private::FirstValue<Args...>::Type;

    Deferred<Value> result = deferred<Value>();
    auto *receiver = new QObject;
    const auto once = Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection);
    if constexpr (std::is_void_v<Value>) {
        const auto deliver = [result, receiver]() mutable {
            receiver->deleteLater();
            result.complete();
        };
        QObject::connect(sender, signal, receiver, deliver, once);
    } else {
        const auto deliver = [result, receiver](const Value &value) mutable {
            receiver->deleteLater();
            result.complete(value);
        };
        QObject::connect(sender, signal, receiver, deliver, once);
    }
    // With the receiver goes the last share in the result, which cancels it.
    QObject::connect(sender, &QObject::destroyed, receiver, [receiver] { delete receiver; });
    return Observable<Value>(result.future());
}

// The same for a signal known by its signature: "finished(int)", with or without the code that SIGNAL() adds.
Observable<QVariant> observe(QObject *sender, const QString &signal);

} // namespace FutureChain
