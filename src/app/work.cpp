#include "app/work.h"

#include <mutex>

namespace {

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
    all.works.removeIf([](const Share &work) {
        work->forgetEndedSteps();
        return work->m_steps.isEmpty();
    });
    return all.works;
}

void Work::await(const QFuture<void> &step)
{
    left(); // forgets what is done
    Register &all = allWork();
    const std::lock_guard lock(all.mutex);
    m_steps << step;
    if (const Share work = shared_from_this(); !all.works.contains(work))
        all.works << work;
}

void Work::forgetEndedSteps()
{
    m_steps.removeIf([this](const QFuture<void> &step) {
        m_hasFailed = m_hasFailed || step.isCanceled();
        return step.isFinished();
    });
}

QList<QFuture<void>> Work::steps()
{
    const std::lock_guard lock(allWork().mutex);
    forgetEndedSteps();
    return m_steps;
}

void Work::fail(const QString &reason)
{
    const std::lock_guard lock(allWork().mutex);
    m_hasFailed = true;
    if (!reason.isEmpty() && !m_reasons.contains(reason))
        m_reasons << reason;
}

bool Work::hasFailed()
{
    const std::lock_guard lock(allWork().mutex);
    forgetEndedSteps();
    return m_hasFailed;
}

QStringList Work::reasons() const
{
    const std::lock_guard lock(allWork().mutex);
    return m_reasons;
}
