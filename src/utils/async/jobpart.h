#pragma once

#include <algorithm>
#include <atomic>
#include <functional>
#include <iterator>
#include <memory>
#include <vector>

// A part of a job whose thread waits for it, as of a picture. Another thread does it, or the waiting one when none has
// begun: so it waits for nobody but a thread that is at it, however many are busy or can't be started.
class JobPart
{
public:
    explicit JobPart(std::function<void()> work);
    ~JobPart() { finish(); }
    JobPart(JobPart &&) = default;
    JobPart &operator=(JobPart &&) = delete;

    void finish();

private:
    struct State;
    std::shared_ptr<State> m_state; // none when it is finished
};

int jobThreads(); // that do parts at the same time

// Calls the function with each of the items, on as many threads as there are, and returns when all are done.
template <typename Items, typename Function> void finishInParts(Items &items, const Function &function)
{
    const auto count = std::ptrdiff_t(std::size(items));
    std::atomic<std::ptrdiff_t> next = 0;
    const auto work = [&] {
        for (std::ptrdiff_t i = next++; i < count; i = next++)
            function(items[i]);
    };
    std::vector<JobPart> helpers;
    for (std::ptrdiff_t i = 1; i < std::min<std::ptrdiff_t>(count, jobThreads()); ++i)
        helpers.emplace_back(work);
    work();
}
