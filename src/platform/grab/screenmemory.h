#pragma once

#include "platform/x11/sharedmemory.h"

#include <QImage>
#include <QRect>
#include <atomic>
#include <memory>
#include <optional>
#include <vector>

// Reads the screen through memory that the X server shares with the program. Memory that is used for the first time
// costs more than the pixels in it, above all in the server. So strip after strip goes through a small shared piece,
// and large pages, which are used again once their picture is gone, take the whole. GUI thread only.
class ScreenMemory
{
public:
    ScreenMemory() = default;
    ~ScreenMemory();
    Q_DISABLE_COPY_MOVE(ScreenMemory)

    QImage read(const QRect &rect); // in pixels of the desktop; null when this display can't do it
    void release();                 // pictures that are still in use stay valid

private:
    struct Block
    {
        std::shared_ptr<void> memory;
        size_t size = 0;
        std::atomic_bool isUsed = true; // by a picture, which may go on any thread
        bool hasPages = false;          // it has been written to
    };

    std::shared_ptr<Block> takeBlock(size_t size);
    bool readStrips(const QRect &rect, Block &block) const;

    std::vector<std::shared_ptr<Block>> m_blocks;
    std::optional<SharedMemory> m_strips;
};
