/*
 * Lets a piece of work run at most once, on a pool thread or on the thread that finishes the part,
 * whichever gets to it first.
 */
#include "utils/async/jobpart.h"

#include "utils/async/pools.h"
#include "utils/async/waitguard.h"

#include <QThread>

struct JobPart::State
{
    enum Stage { Waiting, Begun, Done };

    bool begin()
    {
        int stage = Waiting;
        if (!m_stage.compare_exchange_strong(stage, Begun))
            return false;
        work();
        m_stage = Done;
        m_stage.notify_all();
        return true;
    }

    void wait() const
    {
        const RunningThreadAwaited allowed;
        m_stage.wait(Begun);
    }

    std::function<void()> work;

private:
    std::atomic<int> m_stage = Waiting;
};

JobPart::JobPart(std::function<void()> work) : m_state(std::make_shared<State>())
{
    m_state->work = std::move(work);
    // The pool may come to this long after the part is finished. Its share keeps the state alive,
    // and begin() then returns false without touching the work.
    partsPool()->start([state = m_state] { state->begin(); });
}

void JobPart::finish()
{
    if (m_state && !m_state->begin())
        m_state->wait();
    m_state.reset();
}

int jobThreads() { return QThread::idealThreadCount(); }
