#pragma once

#include "utils/async/pools.h"

#include <QFileInfo>
#include <QString>
#include <chrono>
#include <future>
#include <memory>
#include <optional>

// A folder that a user can choose may lie on a drive or share that no longer answers, and whoever looks at it waits
// with it. So the thread that draws the windows never does: another one looks, with runInBackground() or askDisk().
//
// Whatever reads, writes or looks at such files says so first. The debug build ends when it is that thread.

void expectWaiting(const QString &path); // this thread may have to wait for the drive of the path
QFileInfo lookAt(const QString &path);   // for isFile(), isWritable() and the like

void guardWindows(bool isOn); // from now on the calling thread draws windows, or no longer does

// For what that thread does all the same. The reason stands for a comment.
class WaitingAllowed
{
public:
    explicit WaitingAllowed(const char *reason);
    ~WaitingAllowed();
    Q_DISABLE_COPY_MOVE(WaitingAllowed)
};

// Looks that another thread takes while this one waits for them all, though not longer than a user would like to.
class DiskQuestion
{
public:
    template <typename Look> static auto ask(Look look)
    {
        const auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Look>()>>(std::move(look));
        poolFor(WaitsFor::Others)->start([task] { (*task)(); });
        return task->get_future();
    }

    // Nothing when the drive doesn't answer in time.
    template <typename Answer> std::optional<Answer> answer(std::future<Answer> asked) const
    {
        if (asked.wait_until(m_deadline) != std::future_status::ready)
            return std::nullopt;
        return asked.get();
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_deadline = Clock::now() + std::chrono::seconds(1);
};

template <typename Look> auto askDisk(Look look) { return DiskQuestion().answer(DiskQuestion::ask(std::move(look))); }
