#pragma once

#include <functional>

// The silent checks for updates: one a while after the start, then one after each interval of the settings.
class Scheduler
{
public:
    // In so many milliseconds; 0: now, negative: after the interval. Replaces a check that was planned before.
    static void checkForUpdate(int delayMs);

    // Set by the controller. A notice would get into the picture.
    static inline std::function<bool()> isCaptureActive;
};
