#pragma once

#include "utils/files/diskguard.h"

// Registers all settings with their defaults. Their file, the history and the temporary files lie in the given folder.
// From then on the thread of the test draws windows: it must wait for no drive.
void initTestSettings(const QString &folder);

// What a test itself does with files
template <typename Work> auto inTest(const Work &work)
{
    const WaitingAllowed allowed("a test has no other thread");
    return work();
}
