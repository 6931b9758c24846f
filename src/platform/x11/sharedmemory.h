#pragma once

#include <QtGlobal>

#include <cstddef>
#include <memory>
#include <optional>

// Memory that the program and the X server both see: pixels go from one to the other without being sent.
struct SharedMemory
{
    std::shared_ptr<void> bytes; // valid as long as anybody holds them
    size_t size = 0;
    quint32 serverId = 0;
};

constexpr int sharedBytesPerPixel = 4;

// False where a picture needs to be converted for the screen, or there is no X server.
bool canShareMemory();
// Nothing when the server doesn't see it, as one on another machine. For the GUI thread, like the next one.
std::optional<SharedMemory> shareMemory(size_t size);
void detachFromServer(const SharedMemory &memory);
