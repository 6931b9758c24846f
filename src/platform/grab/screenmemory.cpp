#include "platform/grab/screenmemory.h"

#include "utils/async/partspool.h"

#include "platform/x11/x11helpers.h"

#include <QRandomGenerator>
#include <QtConcurrent>
#include <numeric>

#include <X11/Xlib.h>
#include <sys/ipc.h>
#include <sys/shm.h>
#include <xcb/shm.h>

namespace {

constexpr int bytesPerPixel = 4;

template <typename T> using Reply = std::unique_ptr<T, decltype(&std::free)>;
template <typename T> Reply<T> owned(T *reply) { return {reply, &std::free}; }

bool canShareMemory(xcb_connection_t *connection)
{
    const xcb_query_extension_reply_t *const extension = xcb_get_extension_data(connection, &xcb_shm_id);
    return extension && extension->present;
}

// Others are left to the framework, which converts them.
bool hasUsualPixels(Display *display)
{
    const int screen = DefaultScreen(display);
    const Visual *const visual = DefaultVisual(display, screen);
    return DefaultDepth(display, screen) == 24 && ImageByteOrder(display) == LSBFirst && visual->red_mask == 0xff0000 &&
           visual->green_mask == 0xff00 && visual->blue_mask == 0xff && QSysInfo::ByteOrder == QSysInfo::LittleEndian;
}

// The server leaves there what it likes.
void setUnusedByte(QImage &image)
{
    constexpr int rowsAtOnce = 128;
    QList<int> strips((image.height() + rowsAtOnce - 1) / rowsAtOnce);
    std::iota(strips.begin(), strips.end(), 0);
    auto *const pixels = reinterpret_cast<QRgb *>(image.bits());
    const qsizetype width = image.width();
    const qsizetype count = width * image.height();
    QtConcurrent::blockingMap(partsPool(), strips, [=](int strip) {
        QRgb *const end = pixels + std::min(count, width * rowsAtOnce * (strip + 1));
        for (QRgb *pixel = pixels + width * rowsAtOnce * strip; pixel != end; ++pixel)
            *pixel |= 0xff000000;
    });
}

} // namespace

ScreenMemory::~ScreenMemory() { release(); }

QImage ScreenMemory::read(const QRect &rect)
{
    Display *const display = x11Display();
    m_isAvailable = m_isAvailable && display && hasUsualPixels(display) && canShareMemory(x11Connection());
    if (!m_isAvailable || rect.isEmpty())
        return {};
    const size_t size = size_t(rect.width()) * size_t(rect.height()) * bytesPerPixel;
    const Segment *segment = findFree(size);
    if (!segment && add(size))
        segment = &m_segments.back();
    if (!segment || !fill(*segment, rect))
        return {};

    const auto giveBack = [](void *holder) { delete static_cast<std::shared_ptr<void> *>(holder); };
    QImage image(static_cast<uchar *>(segment->memory.get()), rect.width(), rect.height(),
                 qsizetype(rect.width()) * bytesPerPixel, QImage::Format_RGB32, giveBack,
                 new std::shared_ptr<void>(segment->memory));
    setUnusedByte(image);
    return image;
}

bool ScreenMemory::fill(const Segment &segment, const QRect &rect)
{
    // A server in another container may have found memory of its own under the same number.
    auto *const firstPixel = static_cast<quint32 *>(segment.memory.get());
    const quint32 mark = 0x5a000000 | QRandomGenerator::global()->bounded(0x1000000);
    *firstPixel = mark;

    xcb_connection_t *const connection = x11Connection();
    xcb_generic_error_t *error = nullptr;
    const auto request = xcb_shm_get_image(connection, quint32(DefaultRootWindow(x11Display())), qint16(rect.x()),
                                           qint16(rect.y()), quint16(rect.width()), quint16(rect.height()), ~0U,
                                           XCB_IMAGE_FORMAT_Z_PIXMAP, segment.serverId, 0);
    const auto reply = owned(xcb_shm_get_image_reply(connection, request, &error));
    std::free(error);
    if (!reply)
        return false; // as for an area that reaches beyond the screens
    m_isAvailable = *firstPixel != mark;
    return m_isAvailable;
}

void ScreenMemory::release()
{
    for (const Segment &segment : m_segments)
        detach(segment);
    m_segments.clear();
}

// Keeps one at most of those that no picture uses.
ScreenMemory::Segment *ScreenMemory::findFree(size_t size)
{
    const auto isFree = [](const Segment &segment) { return segment.memory.use_count() == 1; };
    const auto fits = [&](const Segment &segment) { return isFree(segment) && segment.size >= size; };
    const auto found = std::find_if(m_segments.begin(), m_segments.end(), fits);
    const quint32 kept = found == m_segments.end() ? 0 : found->serverId;
    std::erase_if(m_segments, [&](const Segment &segment) {
        const bool isNeedless = isFree(segment) && segment.serverId != kept;
        if (isNeedless)
            detach(segment);
        return isNeedless;
    });
    const auto usable = std::find_if(m_segments.begin(), m_segments.end(), fits);
    return usable == m_segments.end() ? nullptr : &*usable;
}

bool ScreenMemory::add(size_t size)
{
    const int id = shmget(IPC_PRIVATE, size, IPC_CREAT | 0600);
    if (id < 0)
        return false;
    Segment segment;
    segment.size = size;
    if (void *const address = shmat(id, nullptr, 0); address != reinterpret_cast<void *>(-1))
        segment.memory = {address, [](void *memory) { shmdt(memory); }};
    if (segment.memory) {
        xcb_connection_t *const connection = x11Connection();
        segment.serverId = xcb_generate_id(connection);
        const auto request = xcb_shm_attach_checked(connection, segment.serverId, quint32(id), false);
        m_isAvailable = !owned(xcb_request_check(connection, request)); // a remote server has no access
        if (m_isAvailable)
            m_segments.push_back(segment);
    }
    shmctl(id, IPC_RMID, nullptr); // it goes with its last user
    return segment.memory && m_isAvailable;
}

void ScreenMemory::detach(const Segment &segment)
{
    if (xcb_connection_t *const connection = x11Connection()) {
        xcb_shm_detach(connection, segment.serverId);
        xcb_flush(connection);
    }
}
