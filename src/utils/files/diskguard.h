#pragma once

#include "utils/async/futurechain.h"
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

// A look at a file, from its beginning to its end. One that nobody waits for any longer may hang on the drive for ever:
// until it comes back, others aren't sent there.
class DriveVisit : public std::enable_shared_from_this<DriveVisit>
{
public:
    bool begin(const QString &path); // follows the links in it, on the thread that looks. False: the drive keeps silent
    void end();
    void giveUp();

    template <typename Look> auto guarded(const QString &path, Look look)
    {
        return [path, visit = shared_from_this(), look = std::move(look)]() mutable {
            std::optional<std::invoke_result_t<Look>> answer;
            if (visit->begin(path))
                answer = look();
            visit->end();
            return answer;
        };
    }

private:
    bool enter(const QString &drive);

    QString m_drive; // where it is now
    bool m_isGivenUp = false;
    bool m_hasEnded = false;
};

// Looks that another thread takes while this one waits for them all, though not longer than a user would like to.
class DiskQuestion
{
public:
    template <typename Answer> struct Asked
    {
        std::future<std::optional<Answer>> answer;
        std::shared_ptr<DriveVisit> visit;
    };

    explicit DiskQuestion(std::chrono::milliseconds patience = std::chrono::seconds(1))
        : m_deadline(Clock::now() + patience)
    {
    }

    template <typename Look> static auto ask(const QString &path, Look look)
    {
        using Answer = std::invoke_result_t<Look>;
        const auto visit = std::make_shared<DriveVisit>();
        const auto task =
            std::make_shared<std::packaged_task<std::optional<Answer>()>>(visit->guarded(path, std::move(look)));
        poolFor(WaitsFor::Others)->start([task] { (*task)(); });
        return Asked<Answer>{task->get_future(), visit};
    }

    // Nothing when the drive doesn't answer in time, or has just kept silent.
    template <typename Answer> std::optional<Answer> answer(Asked<Answer> asked) const
    {
        if (asked.answer.wait_until(m_deadline) == std::future_status::ready)
            return asked.answer.get();
        asked.visit->giveUp();
        return std::nullopt;
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_deadline;
};

// The path tells the drive that the look is about.
template <typename Look> auto askDisk(const QString &path, Look look)
{
    return DiskQuestion().answer(DiskQuestion::ask(path, std::move(look)));
}

// The same while this thread goes on. The future always ends: with nothing when the drive keeps silent for so long.
template <typename Look> auto askDiskLater(const QString &path, int longestMs, Look look)
{
    const auto visit = std::make_shared<DriveVisit>();
    const auto looking = runIn(poolFor(WaitsFor::Others), visit->guarded(path, std::move(look)));
    const auto answer = [visit, looking] {
        if (looking.isFinished())
            return looking.result();
        visit->giveUp();
        return decltype(looking.result())();
    };
    return FutureChain::observe(settledWithin(QFuture<void>(looking), longestMs)).subscribe(answer).future();
}
