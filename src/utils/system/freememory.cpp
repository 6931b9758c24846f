#include "utils/system/freememory.h"

#include <malloc.h>

void returnFreeMemory()
{
    constexpr int largeBytes = 4 * 1024 * 1024;
    constexpr int heaps = 2;               // that all threads share
    mallopt(M_MMAP_THRESHOLD, largeBytes); // from here on an allocation has pages of its own
    mallopt(M_TRIM_THRESHOLD, largeBytes);
    mallopt(M_ARENA_MAX, heaps);
}
