#pragma once

#include <QImage>
#include <QRect>
#include <memory>
#include <vector>

// Reads the screen through memory that the X server shares with the program: the server writes the pixels there and
// nobody copies them. The memory is used again once its picture is gone. GUI thread only.
class ScreenMemory
{
public:
    ScreenMemory() = default;
    ~ScreenMemory();
    Q_DISABLE_COPY_MOVE(ScreenMemory)

    QImage read(const QRect &rect); // in pixels of the desktop; null when this display can't do it
    void release();                 // pictures that are still in use stay valid

private:
    struct Segment
    {
        std::shared_ptr<void> memory;
        size_t size = 0;
        quint32 serverId = 0;
    };

    Segment *findFree(size_t size);
    bool add(size_t size);
    bool fill(const Segment &segment, const QRect &rect);
    static void detach(const Segment &segment);

    std::vector<Segment> m_segments;
    bool m_isAvailable = true;
};
