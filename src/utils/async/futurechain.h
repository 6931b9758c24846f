#pragma once

#include <QCoreApplication>
#include <QException>
#include <QFuture>
#include <QFutureInterface>
#include <QFutureWatcher>
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <type_traits>
#include <utility>

// Chains asynchronous steps: observe(future).subscribe([](const QImage &image) { … }).future()
// A continuation runs in the thread of its context object, never inside the call that attaches it. Cancelling
// travels both ways along a chain; a step whose context object dies is cancelled.
namespace FutureChain {
template <typename T> class Deferred;
template <typename T> Deferred<T> deferred();

namespace Private {

struct Observer
{
    std::function<void()> finished;
    std::function<void()> canceled;
    std::function<void(int)> progressValue;
    std::function<void(int, int)> progressRange;
    std::function<void()> started;
    std::function<void(bool)> suspended;
};

void attach(QFutureWatcherBase *watcher, QObject *context, Observer observer);

// Calls the observer in the context's thread until the future has ended or the context is gone. The application
// stands in for a null context.
template <typename T> void watch(const QFuture<T> &future, QObject *context, Observer observer)
{
    if (!context)
        context = QCoreApplication::instance();
    if (!context)
        return; // the program is ending
    auto *watcher = new QFutureWatcher<T>;
    attach(watcher, context, std::move(observer));
    watcher->setFuture(future);
}

// The side of a future that finishes it. Whoever may still finish it shares it: once nobody does, an unfinished
// future is cancelled. The first finish wins.
template <typename T> class DeferredFuture
{
public:
    enum Stage { Source = 0, Target = 1 }; // what a continuation waits for, and what its functor returned

    ~DeferredFuture() { cancel(); }

    QFuture<T> future() { return m_interface.future(); }

    template <typename... V> void complete(V &&...value)
    {
        if (m_settled.exchange(true))
            return;
        if constexpr (sizeof...(V) > 0)
            m_interface.reportResult(T(std::forward<V>(value)...));
        m_interface.reportFinished();
    }

    void completeLike(const QFuture<T> &finished)
    {
        if (m_settled.exchange(true))
            return;
        if constexpr (!std::is_void_v<T>) {
            for (int i = 0; i < finished.resultCount(); ++i)
                m_interface.reportResult(finished.resultAt(i), i);
        }
        m_interface.reportFinished();
    }

    void cancel()
    {
        if (m_settled.exchange(true))
            return;
        m_interface.reportCanceled();
        m_interface.reportFinished();
    }

    void fail(const std::exception_ptr &error)
    {
        if (m_settled.exchange(true))
            return;
        m_interface.reportException(error);
        m_interface.reportFinished();
    }

    void reportStarted() { m_interface.reportStarted(); }
    void setSuspended(bool on) { m_interface.setSuspended(on); }

    void setProgressValue(Stage stage, int value)
    {
        const std::lock_guard lock(m_mutex);
        m_progress[stage].value = value;
        m_interface.setProgressValue(m_progress[Source].value + m_progress[Target].value);
    }

    void setProgressRange(Stage stage, int minimum, int maximum)
    {
        const std::lock_guard lock(m_mutex);
        m_progress[stage].length = maximum - minimum;
        const int length = m_progress[Source].length + m_progress[Target].length;
        if (length == m_interface.progressMaximum())
            return;
        m_interface.setProgressRange(0, length); // sets the value back
        m_interface.setProgressValue(m_progress[Source].value + m_progress[Target].value);
    }

private:
    struct Progress
    {
        int value = 0;
        int length = 0;
    };

    QFutureInterface<T> m_interface{QFutureInterfaceBase::Running};
    std::atomic_bool m_settled = false;
    std::mutex m_mutex; // guards the progress
    Progress m_progress[2];
};

// Reports the progress of a future as one of the stages of another.
template <typename T, typename U>
void forwardProgress(const std::shared_ptr<DeferredFuture<T>> &to, typename DeferredFuture<T>::Stage stage,
                     const QFuture<U> &from, Observer &observer)
{
    const std::weak_ptr<DeferredFuture<T>> weak = to;
    to->setProgressRange(stage, from.progressMinimum(), from.progressMaximum());
    to->setProgressValue(stage, from.progressValue());
    observer.progressValue = [weak, stage](int value) {
        if (const auto deferred = weak.lock())
            deferred->setProgressValue(stage, value);
    };
    observer.progressRange = [weak, stage](int minimum, int maximum) {
        if (const auto deferred = weak.lock())
            deferred->setProgressRange(stage, minimum, maximum);
    };
}

template <typename T> struct Unwrapped
{
    using Type = T;
    static constexpr bool isFuture = false;
};
template <typename T> struct Unwrapped<QFuture<T>>
{
    using Type = T;
    static constexpr bool isFuture = true;
};

template <typename F, typename T> constexpr bool takesResult()
{
    if constexpr (std::is_void_v<T>)
        return false;
    else
        return std::is_invocable_v<F &, T>;
}

template <typename F, typename T> decltype(auto) callWithResult(F &functor, [[maybe_unused]] const QFuture<T> &source)
{
    if constexpr (takesResult<F, T>())
        return functor(source.resultAt(0));
    else
        return functor();
}

template <typename F, typename T>
using ReturnType = std::decay_t<decltype(callWithResult(std::declval<F &>(), std::declval<const QFuture<T> &>()))>;

} // namespace Private

// A future that code finishes by hand, or lets follow another one. Copies share it; when the last one goes, an
// unfinished future is cancelled.
template <typename T> class Deferred
{
public:
    QFuture<T> future() const { return d->future(); }

    template <typename... V> void complete(V &&...value)
    {
        if constexpr ((Private::Unwrapped<std::decay_t<V>>::isFuture || ...))
            follow(value...);
        else
            d->complete(std::forward<V>(value)...);
    }

    void cancel() { d->cancel(); }
    void fail(const std::exception_ptr &error) { d->fail(error); }

    template <typename U> void track(const QFuture<U> &future)
    {
        Private::Observer observer;
        forwardState(future, observer);
        Private::watch(future, nullptr, std::move(observer));
    }

private:
    template <typename U> friend class Observable;
    friend Deferred deferred<T>();

    Deferred() : d(std::make_shared<Private::DeferredFuture<T>>()) {}

    void follow(const QFuture<T> &target)
    {
        Private::Observer observer;
        observer.finished = [d = d, target] { d->completeLike(target); };
        observer.canceled = [d = d] { d->cancel(); };
        forwardState(target, observer);
        Private::watch(target, nullptr, std::move(observer));
        cancelWith(target, nullptr);
    }

    template <typename U> void forwardState(const QFuture<U> &from, Private::Observer &observer)
    {
        Private::forwardProgress(d, Private::DeferredFuture<T>::Target, from, observer);
        const std::weak_ptr<Private::DeferredFuture<T>> weak = d;
        observer.started = [weak] {
            if (const auto deferred = weak.lock())
                deferred->reportStarted();
        };
        observer.suspended = [weak](bool on) {
            if (const auto deferred = weak.lock())
                deferred->setSuspended(on);
        };
    }

    // Whoever cancels this future cancels the one that it waits for.
    template <typename U> void cancelWith(QFuture<U> source, QObject *context)
    {
        Private::Observer observer;
        observer.canceled = [source]() mutable { source.cancel(); };
        Private::watch(future(), context, std::move(observer));
    }

    std::shared_ptr<Private::DeferredFuture<T>> d;
};

template <typename T> Deferred<T> deferred() { return Deferred<T>(); }

template <typename T> class Observable
{
public:
    explicit Observable(const QFuture<T> &future) : m_future(future) {}

    QFuture<T> future() const { return m_future; }

    // The functor takes the result or nothing. What it returns becomes the result of the returned future, which
    // follows a returned QFuture.
    template <typename F> auto subscribe(F &&onFinished) const
    {
        return context(QCoreApplication::instance(), std::forward<F>(onFinished));
    }

    template <typename F> auto context(QObject *context, F &&onFinished) const
    {
        return this->context(context, std::forward<F>(onFinished), std::function<void()>());
    }

    template <typename F, typename C> auto context(QObject *context, F &&onFinished, C &&onCanceled) const
    {
        using Functor = std::decay_t<F>;
        using Next = typename Private::Unwrapped<Private::ReturnType<Functor, T>>::Type;

        Deferred<Next> next = deferred<Next>();
        Private::Observer observer;
        observer.finished = [next, source = m_future, functor = Functor(std::forward<F>(onFinished))]() mutable {
            run(next, source, functor);
        };
        observer.canceled = [next, onCanceled = std::function<void()>(std::forward<C>(onCanceled))]() mutable {
            if (onCanceled)
                onCanceled();
            next.cancel();
        };
        Private::forwardProgress(next.d, Private::DeferredFuture<Next>::Source, m_future, observer);
        Private::watch(m_future, context, std::move(observer));
        next.cancelWith(m_future, context);
        return Observable<Next>(next.future());
    }

private:
    template <typename Next, typename F> static void run(Deferred<Next> &next, const QFuture<T> &source, F &functor)
    {
        if (Private::takesResult<F, T>() && source.resultCount() == 0) {
            next.cancel(); // finished without the result that the functor asks for
            return;
        }
        try {
            if constexpr (std::is_void_v<Private::ReturnType<F, T>>) {
                Private::callWithResult(functor, source);
                next.complete();
            } else {
                next.complete(Private::callWithResult(functor, source));
            }
        } catch (const QException &) {
            next.fail(std::current_exception());
        } catch (...) {
            next.fail(std::make_exception_ptr(QUnhandledException(std::current_exception())));
        }
    }

    QFuture<T> m_future;
};

template <typename T> Observable<T> observe(const QFuture<T> &future) { return Observable<T>(future); }

} // namespace FutureChain

template <typename T> QFuture<T> makeFinishedFuture(const T &value)
{
    auto finished = FutureChain::deferred<T>();
    finished.complete(value);
    return finished.future();
}

inline QFuture<void> makeFinishedFuture()
{
    auto finished = FutureChain::deferred<void>();
    finished.complete();
    return finished.future();
}

// The rest of the library, so that one include is enough
#include "utils/async/combinator.h"
#include "utils/async/signalfuture.h"
#include "utils/async/timerfuture.h"
