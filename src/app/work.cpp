#include "app/work.h"

#include <algorithm>
#include <mutex>
#include <utility>
#include <vector>

namespace {

thread_local const WorkScope *innermostScope = nullptr;

struct Register
{
    std::mutex mutex; // guards the list
    std::vector<std::weak_ptr<Work>> works;
};

// Never destroyed: threads may still work while the process ends.
Register &allWork()
{
    static auto *const all = new Register;
    return *all;
}

} // namespace

Work::Share Work::begin(const QString &name)
{
    const Share work(new Work(name));
    Register &all = allWork();
    const std::lock_guard lock(all.mutex);
    std::erase_if(all.works, [](const std::weak_ptr<Work> &other) { return other.expired(); });
    all.works.push_back(work);
    return work;
}

Work::Share Work::current(const QString &name) { return innermostScope ? innermostScope->m_work : begin(name); }

QList<Work::Share> Work::left()
{
    QList<Share> left;
    Register &all = allWork();
    const std::lock_guard lock(all.mutex);
    for (const std::weak_ptr<Work> &work : all.works) {
        if (const Share share = work.lock())
            left << share;
    }
    return left;
}

WorkScope::WorkScope(Work::Share work) : m_work(std::move(work)), m_outer(std::exchange(innermostScope, this)) {}

WorkScope::~WorkScope() { innermostScope = m_outer; }
