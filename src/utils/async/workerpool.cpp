/*
 * Runs queued jobs on detached threads that are started as they are needed. start() and
 * startAtOnce() first see to a thread, then queue the job and wake one. work() takes jobs in turn
 * until its thread has rested too long, unless it is a lasting one. One mutex guards the queue and
 * the counts by which they decide.
 */
#include "utils/async/workerpool.h"

#include "app/applog.h"

#include <chrono>
#include <system_error>
#include <thread>
#include <utility>

bool startThread(std::function<void()> work)
{
    try {
        std::thread(std::move(work)).detach();
        return true;
    } catch (const std::system_error &) {
        logging::warn("The system starts no more threads");
        return false;
    }
}

WorkerPool::WorkerPool(int mostThreads, int lastingThreads)
    : m_mostThreads(mostThreads), m_lastingThreads(lastingThreads)
{
    const std::lock_guard lock(m_mutex);
    while (m_threads < m_lastingThreads && addThread()) {
    }
}

void WorkerPool::start(Job job)
{
    {
        const std::lock_guard lock(m_mutex);
        // The answer doesn't matter here: without a thread for it, the job stays in the queue
        // until a busy one comes free.
        findThread();
        add(std::move(job));
    }
    m_hasJob.notify_one(); // the thread would wait for the lock
}

bool WorkerPool::startAtOnce(Job job)
{
    {
        const std::lock_guard lock(m_mutex);
        if (!findThread())
            return false;
        add(std::move(job));
    }
    m_hasJob.notify_one();
    return true;
}

bool WorkerPool::waitForDone(int longestMs)
{
    std::unique_lock lock(m_mutex);
    const auto isDone = [this] { return m_unfinished == 0; };
    if (longestMs >= 0)
        return m_isDone.wait_for(lock, std::chrono::milliseconds(longestMs), isDone);
    m_isDone.wait(lock, isDone);
    return true;
}

// For one more job than there are
bool WorkerPool::findThread() { return int(m_jobs.size()) < m_free || (m_threads < m_mostThreads && addThread()); }

void WorkerPool::add(Job job)
{
    m_jobs.push_back(std::move(job));
    ++m_unfinished;
}

bool WorkerPool::addThread()
{
    // Read before the count goes up: with 2 lasting threads, those started at counts 0 and 1 last
    // and the next one doesn't.
    if (!startThread([this, isLasting = m_threads < m_lastingThreads] { work(isLasting); }))
        return false;
    ++m_threads;
    // Counted as free before it runs. It needs the lock that the caller holds, so it can't take a
    // job before this.
    ++m_free;
    return true;
}

void WorkerPool::work(bool isLasting)
{
    constexpr std::chrono::seconds longestRest(30);
    const auto hasJob = [this] { return !m_jobs.empty(); };
    std::unique_lock lock(m_mutex);
    for (;;) {
        if (isLasting)
            m_hasJob.wait(lock, hasJob);
        else if (!m_hasJob.wait_for(lock, longestRest, hasJob))
            break;
        --m_free;
        Job job = std::move(m_jobs.front());
        m_jobs.pop_front();
        lock.unlock();
        job();
        job = nullptr; // what it holds may take a while to go
        lock.lock();
        ++m_free;
        if (--m_unfinished == 0)
            m_isDone.notify_all();
    }
    // The lock has been held since the last look at the queue, so no new job can count on a thread
    // that is leaving.
    --m_free;
    --m_threads;
}
