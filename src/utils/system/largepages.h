#pragma once

#include <cstddef>
#include <memory>

// Empty memory for a large picture, in large pages if there are any: the first use of small ones takes longer than
// painting the picture. Null when there is no room.
std::shared_ptr<void> reserveLargePages(size_t size);
