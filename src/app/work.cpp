#include "app/work.h"

#include <mutex>

namespace {

bool hasEnded(const QFuture<void> &step) { return step.isFinished(); }

struct Register
{
    std::mutex mutex; // guards the list, and what works hold: each part may run on a thread of its own
    QList<Work::Share> works;
};

// Never destroyed: threads may still work while the process ends.
Register &allWork()
{
    static auto *const all = new Register;
    return *all;
}

} // namespace

Work::Share Work::begin(const QString &name) { return Share(new Work(name)); }

QList<Work::Share> Work::left()
{
    Register &all = allWork();
    const std::lock_guard lock(all.mutex);
    all.works.removeIf([](const Share &work) { return std::ranges::all_of(work->m_steps, hasEnded); });
    return all.works;
}

void Work::await(const QFuture<void> &step)
{
    left(); // forgets what is done
    Register &all = allWork();
    const std::lock_guard lock(all.mutex);
    m_steps.removeIf(hasEnded);
    m_steps << step;
    if (const Share work = shared_from_this(); !all.works.contains(work))
        all.works << work;
}

QList<QFuture<void>> Work::steps() const
{
    const std::lock_guard lock(allWork().mutex);
    QList<QFuture<void>> steps = m_steps;
    steps.removeIf(hasEnded);
    return steps;
}

void Work::fail(const QString &reason)
{
    const std::lock_guard lock(allWork().mutex);
    m_hasFailed = true;
    if (!reason.isEmpty() && !m_reasons.contains(reason))
        m_reasons << reason;
}

bool Work::hasFailed() const
{
    const std::lock_guard lock(allWork().mutex);
    return m_hasFailed;
}

QStringList Work::reasons() const
{
    const std::lock_guard lock(allWork().mutex);
    return m_reasons;
}
