#include "platform/x11/sharedcanvas.h"

#include "platform/x11/x11helpers.h"
#include "utils/system/session.h"

#include <QGuiApplication>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <utility>

#include <X11/Xlib.h>
#include <xcb/shm.h>
#include <xcb/xcbext.h>

namespace {

constexpr size_t pieceSize = 2 << 20;       // stays in the processor's cache until the server reads it
constexpr size_t usualSize = 4 * pieceSize; // the server reads some while others are painted

// Some compositors blank what lies between several parts that have changed. These two points stay as they are, but the
// server tells of the whole rectangle between them.
void reportAsOne(const SharedCanvas::Window &window, xcb_gcontext_t context, const QRect &rect)
{
    const quint32 function = XCB_GX_NOOP;
    const std::array corners{xcb_point_t{qint16(rect.left()), qint16(rect.top())},
                             xcb_point_t{qint16(rect.right()), qint16(rect.bottom())}};
    xcb_connection_t *const connection = x11Connection();
    xcb_change_gc(connection, context, XCB_GC_FUNCTION, &function);
    xcb_poly_point(connection, XCB_COORD_MODE_ORIGIN, xcb_drawable_t(window.id), context, corners.size(),
                   corners.data());
}

} // namespace

SharedCanvas::SharedCanvas()
{
    using namespace std::chrono_literals;
    m_releaseTimer.setSingleShot(true);
    m_releaseTimer.setInterval(2min);
    m_releaseTimer.callOnTimeout([this] { releaseMemory(); });
}

// Never destroyed: windows may outlive whatever would destroy it.
SharedCanvas *SharedCanvas::instance()
{
    static auto *const canvas = new SharedCanvas;
    return canvas;
}

bool SharedCanvas::isAvailable()
{
    if (!m_isAvailable)
        m_isAvailable =
            !isWaylandSession() && qGuiApp->devicePixelRatio() == 1.0 && canShareMemory() && resize(usualSize);
    return *m_isAvailable;
}

// The framework would tell the window manager of each picture in this counter. Without it nobody waits for that.
SharedCanvas::Window SharedCanvas::prepare(WId window)
{
    Display *const display = x11Display();
    XDeleteProperty(display, window, XInternAtom(display, "_NET_WM_SYNC_REQUEST_COUNTER", False));
    xcb_connection_t *const connection = x11Connection();
    xcb_get_geometry_reply_t *const geometry =
        xcb_get_geometry_reply(connection, xcb_get_geometry(connection, xcb_drawable_t(window)), nullptr);
    const quint8 depth = geometry ? geometry->depth : 0;
    std::free(geometry);
    return {window, depth};
}

void SharedCanvas::show(const Window &window, const QRegion &region, bool inOnePiece, const PaintPiece &paint)
{
    if (!window.depth || region.isEmpty())
        return;
    m_releaseTimer.start();
    forgetWhatIsRead();
    xcb_connection_t *const connection = x11Connection();
    const xcb_gcontext_t context = xcb_generate_id(connection);
    xcb_create_gc(connection, context, xcb_drawable_t(window.id), 0, nullptr);
    for (const QRect &rect : region)
        showRect(window, context, rect, inOnePiece, paint);
    if (region.rectCount() > 1)
        reportAsOne(window, context, region.boundingRect());
    xcb_free_gc(connection, context);
    xcb_flush(connection);
}

void SharedCanvas::showRect(const Window &window, unsigned int context, const QRect &rect, bool inOnePiece,
                            const PaintPiece &paint)
{
    const size_t rowSize = size_t(rect.width()) * sharedBytesPerPixel;
    const size_t wholeSize = rowSize * size_t(rect.height());
    const bool fitsWhole = inOnePiece && (wholeSize <= m_memory->size || resize(wholeSize));
    const int rowsAtOnce = fitsWhole ? rect.height() : std::max(1, int(pieceSize / rowSize));

    xcb_connection_t *const connection = x11Connection();
    for (int row = 0; row < rect.height(); row += rowsAtOnce) {
        const QRect part(rect.x(), rect.y() + row, rect.width(), std::min(rowsAtOnce, rect.height() - row));
        uchar *const pixels = claim(rowSize * size_t(part.height()));
        QImage piece(pixels, part.width(), part.height(), qsizetype(rowSize), QImage::Format_ARGB32_Premultiplied);
        piece.fill(Qt::transparent);
        paint(piece, part.topLeft());
        const auto begin = size_t(pixels - static_cast<uchar *>(m_memory->bytes.get()));
        xcb_shm_put_image(connection, xcb_drawable_t(window.id), context, quint16(part.width()), quint16(part.height()),
                          0, 0, quint16(part.width()), quint16(part.height()), qint16(part.x()), qint16(part.y()),
                          window.depth, XCB_IMAGE_FORMAT_Z_PIXMAP, false, m_memory->serverId, quint32(begin));
        m_sent.push_back({begin, m_next, xcb_get_input_focus(connection).sequence});
        if (rowsAtOnce < rect.height())
            xcb_flush(connection); // the server reads it while the next one is painted
    }
}

// The system gives new memory as late as it is written to.
void SharedCanvas::releaseMemory() { resize(usualSize); }

bool SharedCanvas::resize(size_t size)
{
    const std::optional<SharedMemory> memory = shareMemory(size);
    if (!memory)
        return false;
    if (m_memory) {
        while (!m_sent.empty())
            waitForServer();
        detachFromServer(*m_memory);
    }
    m_memory = memory;
    m_next = 0;
    return true;
}

// The place that was sent the longest time ago
uchar *SharedCanvas::claim(size_t size)
{
    const size_t begin = m_next + size <= m_memory->size ? m_next : 0;
    const auto isBeingRead = [&](const Sent &sent) { return sent.begin < begin + size && sent.end > begin; };
    while (std::any_of(m_sent.begin(), m_sent.end(), isBeingRead))
        waitForServer();
    m_next = begin + size;
    return static_cast<uchar *>(m_memory->bytes.get()) + begin;
}

// Else many small pieces would leave as many answers, among which each other one is looked for.
void SharedCanvas::forgetWhatIsRead()
{
    void *reply = nullptr;
    xcb_generic_error_t *error = nullptr;
    while (!m_sent.empty() && xcb_poll_for_reply(x11Connection(), m_sent.front().request, &reply, &error)) {
        std::free(std::exchange(reply, nullptr));
        std::free(std::exchange(error, nullptr));
        m_sent.pop_front();
    }
}

void SharedCanvas::waitForServer()
{
    xcb_connection_t *const connection = x11Connection();
    std::free(xcb_get_input_focus_reply(connection, {m_sent.front().request}, nullptr));
    m_sent.pop_front();
}
