/*
 * Maps private memory, which the kernel hands out zeroed, and unmaps it with the last shared
 * pointer.
 */
#include "utils/system/largepages.h"

#include <sys/mman.h>

std::shared_ptr<void> reserveLargePages(size_t size)
{
    void *const address = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (address == MAP_FAILED)
        return {};
    // Only a hint: the memory is usable whatever the result.
    madvise(address, size, MADV_HUGEPAGE);
    return {address, [size](void *memory) { munmap(memory, size); }};
}
