/*
 * In a debug build, ends the program when a guarded thread is about to wait for something it must
 * not depend on. The wait functions at the end replace the system's: they have expectWait() look
 * through the call stack for the library that waits, then pass their arguments on to the system's
 * own function. The flag is kept per thread, and RunningThreadAwaited lifts it for its lifetime.
 * With NDEBUG the guard does nothing.
 */
#include "utils/async/waitguard.h"

#ifdef NDEBUG

void guardWaits(bool) {}
RunningThreadAwaited::RunningThreadAwaited() = default;
RunningThreadAwaited::~RunningThreadAwaited() = default;

#else

#include <algorithm>
#include <array>
#include <cstdarg>
#include <dlfcn.h>
#include <execinfo.h>
#include <linux/futex.h>
#include <poll.h>
#include <pthread.h>
#include <string>
#include <string_view>
#include <sys/syscall.h>
#include <utility>

static thread_local bool isGuarded = false;

void guardWaits(bool isOn) { isGuarded = isOn; }
// The old value is put back rather than true: the inner one of two nested objects saves false, so
// waiting stays allowed until the outer one goes.
RunningThreadAwaited::RunningThreadAwaited() : m_wasGuarded(std::exchange(isGuarded, false)) {}
RunningThreadAwaited::~RunningThreadAwaited() { isGuarded = m_wasGuarded; }

namespace {

bool isIn(std::string_view library, std::initializer_list<std::string_view> names)
{
    return std::any_of(names.begin(), names.end(),
                       [library](std::string_view name) { return library.find(name) != std::string_view::npos; });
}

// Those through which all others wait are passed over.
std::string_view waitingLibrary(const void *caller)
{
    std::array<void *, 32> frames = {};
    const auto end = frames.begin() + backtrace(frames.data(), int(frames.size()));
    // The search starts at the caller's frame, which leaves out the functions of this file.
    for (auto frame = std::find(frames.begin(), end, caller); frame != end; ++frame) {
        Dl_info place = {};
        const std::string_view library = dladdr(*frame, &place) ? place.dli_fname : "";
        if (!isIn(library, {"libQt6Core", "libstdc++", "libc.so"}))
            return library;
    }
    return {};
}

void expectWait(const void *caller)
{
    if (!isGuarded)
        return;
    // Finding the library and printing the message may wait as well, and would otherwise lead back
    // here without end.
    isGuarded = false; // for what follows
    const std::string_view library = waitingLibrary(caller);
    // A part of the name is enough: libX takes in libX11. When no library was found, the empty
    // name matches nothing and the program ends too.
    if (!isIn(library, {"libxcb", "libX", "XcbQpa", "libQt6Gui"}))
        qFatal("The whole desktop waits for what %s waits for", std::string(library).c_str());
    isGuarded = true;
}

template <typename Function> Function *original(const char *name)
{
    // RTLD_NEXT looks behind this object in the search order. A search from the start could find
    // the replacement, which would then call itself for ever.
    return reinterpret_cast<Function *>(dlsym(RTLD_NEXT, name));
}

} // namespace

// All waiting comes through these, also the framework's. They take the place of the system's functions.
extern "C" {

// Callers pass only as many values as their call takes; what is read beyond them doesn't matter.
__attribute__((no_sanitize_address)) long syscall(long number, ...) noexcept
{
    static auto *const call = original<long(long, long, long, long, long, long, long)>("syscall");
    std::array<long, 6> values = {};
    va_list list;
    va_start(list, number);
    for (long &value : values)
        value = va_arg(list, long);
    va_end(list);
    // The mask takes off the flags: a private wait, 128, becomes 0, which is FUTEX_WAIT. Calls
    // that wake others pass unchecked.
    const long command = values[1] & FUTEX_CMD_MASK;
    if (number == SYS_futex && (command == FUTEX_WAIT || command == FUTEX_WAIT_BITSET))
        expectWait(__builtin_return_address(0));
    return call(number, values[0], values[1], values[2], values[3], values[4], values[5]);
}

int pthread_cond_wait(pthread_cond_t *condition, pthread_mutex_t *mutex)
{
    static auto *const call = original<int(pthread_cond_t *, pthread_mutex_t *)>("pthread_cond_wait");
    expectWait(__builtin_return_address(0));
    return call(condition, mutex);
}

int pthread_cond_timedwait(pthread_cond_t *condition, pthread_mutex_t *mutex, const timespec *end)
{
    static auto *const call =
        original<int(pthread_cond_t *, pthread_mutex_t *, const timespec *)>("pthread_cond_timedwait");
    expectWait(__builtin_return_address(0));
    return call(condition, mutex, end);
}

int ppoll(pollfd *files, nfds_t count, const timespec *longest, const sigset_t *blocked)
{
    static auto *const call = original<int(pollfd *, nfds_t, const timespec *, const sigset_t *)>("ppoll");
    expectWait(__builtin_return_address(0));
    return call(files, count, longest, blocked);
}
}

#endif
