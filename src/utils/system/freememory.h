#pragma once

// For the start of the program, which runs for weeks. Else the C library keeps the memory of large images that are
// gone, up to 64 MB for each thread that had one.
void returnFreeMemory();
