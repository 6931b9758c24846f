#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>

// False when the system starts no more threads, as where their number is limited.
bool startThread(std::function<void()> work);

// Takes jobs in the order in which they come. Some of its threads run from the beginning and never end, so that a
// system without room for more delays a job at most. (The framework's pools take a thread that didn't start for one
// that works: its job is never done.) Never to be destroyed: threads may still work while the process ends.
class WorkerPool
{
public:
    using Job = std::function<void()>;

    explicit WorkerPool(int mostThreads, int lastingThreads = 1);

    void start(Job job);
    bool startAtOnce(Job job); // false when it would have to wait for a thread: then it isn't done
    bool waitForDone(int longestMs = -1);

private:
    bool findThread();
    bool addThread();
    void add(Job job);
    void work(bool isLasting);

    const int m_mostThreads;
    const int m_lastingThreads;
    std::mutex m_mutex; // guards the following
    std::condition_variable m_hasJob;
    std::condition_variable m_isDone;
    std::deque<Job> m_jobs;
    int m_threads = 0;
    int m_free = 0;       // threads that wait for a job
    int m_unfinished = 0; // jobs
};
