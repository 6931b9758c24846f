#pragma once

#include "platform/x11/sharedmemory.h"

#include <QImage>
#include <QRect>
#include <QRegion>
#include <QTimer>
#include <QWidget>

#include <deque>
#include <functional>

// Shows what windows paint, piece by piece, through a little memory that the X server sees, too. A window with memory
// of its own needs 33 MB for a 4K screen, and getting them from the system takes longer than the painting. GUI thread
// only.
class SharedCanvas
{
public:
    // The piece shows the part of the window that begins at the point. It is transparent at first.
    using PaintPiece = std::function<void(QImage &piece, const QPoint &topLeft)>;

    static SharedCanvas *instance();

    struct Window
    {
        WId id = 0;
        quint8 depth = 0; // bits of a pixel
    };

    bool isAvailable();
    static Window prepare(WId window); // before a window manager sees it
    // In one piece where painting a part takes as long as painting all.
    void show(const Window &window, const QRegion &region, bool inOnePiece, const PaintPiece &paint);
    void releaseMemory(); // comes by itself when nothing has been painted for a while

private:
    // A piece that the server may still have to read
    struct Sent
    {
        size_t begin = 0;
        size_t end = 0;
        unsigned int request = 0; // answered after that
    };

    SharedCanvas();
    void showRect(const Window &window, unsigned int context, const QRect &rect, bool inOnePiece,
                  const PaintPiece &paint);
    bool resize(size_t size);
    uchar *claim(size_t size);
    void forgetWhatIsRead();
    void waitForServer();

    std::optional<SharedMemory> m_memory;
    size_t m_next = 0; // where the next piece begins
    std::deque<Sent> m_sent;
    std::optional<bool> m_isAvailable;
    QTimer m_releaseTimer;
};
