#include "platform/grab/screenmemory.h"

#include "utils/async/pools.h"

#include "platform/x11/x11helpers.h"

#include <QtConcurrent>

#include <X11/Xlib.h>
#include <sys/mman.h>
#include <xcb/shm.h>

namespace {

constexpr int stripCount = 2; // one is written while the other is copied
constexpr size_t pixelsPerStrip = 256 * 1024;
constexpr size_t stripBytes = pixelsPerStrip * sharedBytesPerPixel;

template <typename T> using Reply = std::unique_ptr<T, decltype(&std::free)>;
template <typename T> Reply<T> owned(T *reply) { return {reply, &std::free}; }

// Large pages, if there are any: the first use of small ones takes longer than reading the screen.
std::shared_ptr<void> reservePages(size_t size)
{
    void *const address = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (address == MAP_FAILED)
        return {};
    madvise(address, size, MADV_HUGEPAGE);
    return {address, [size](void *memory) { munmap(memory, size); }};
}

// The server leaves in the unused byte what it likes.
void copyOpaque(const QRgb *source, QRgb *target, size_t count)
{
    constexpr size_t partSize = 64 * 1024;
    QList<size_t> parts;
    for (size_t start = 0; start < count; start += partSize)
        parts << start;
    QtConcurrent::blockingMap(partsPool(), parts, [=](size_t start) {
        const size_t end = std::min(start + partSize, count);
        for (size_t i = start; i < end; ++i)
            target[i] = source[i] | 0xff000000;
    });
}

} // namespace

ScreenMemory::~ScreenMemory() { release(); }

QImage ScreenMemory::read(const QRect &rect)
{
    if (rect.isEmpty() || !canShareMemory())
        return {};
    if (!m_strips)
        m_strips = shareMemory(stripCount * stripBytes);
    if (!m_strips)
        return {};
    const qsizetype bytesPerLine = qsizetype(rect.width()) * sharedBytesPerPixel;
    const std::shared_ptr<Block> block = takeBlock(size_t(bytesPerLine) * size_t(rect.height()));
    if (!block)
        return {};
    const auto giveBack = [](void *holder) {
        const std::unique_ptr<std::shared_ptr<Block>> given(static_cast<std::shared_ptr<Block> *>(holder));
        (*given)->isUsed.store(false, std::memory_order_release);
    };
    const QImage image(static_cast<uchar *>(block->memory.get()), rect.width(), rect.height(), bytesPerLine,
                       QImage::Format_RGB32, giveBack, new std::shared_ptr<Block>(block));
    return readStrips(rect, static_cast<QRgb *>(block->memory.get())) ? image : QImage();
}

bool ScreenMemory::readStrips(const QRect &rect, QRgb *pixels) const
{
    const auto *const shared = static_cast<const QRgb *>(m_strips->bytes.get());
    xcb_connection_t *const connection = x11Connection();
    const auto root = quint32(DefaultRootWindow(x11Display()));
    const int rowsAtOnce = int(pixelsPerStrip) / rect.width();
    const int strips = (rect.height() + rowsAtOnce - 1) / rowsAtOnce;
    const auto rowsOf = [&](int strip) { return std::min(rowsAtOnce, rect.height() - strip * rowsAtOnce); };
    const auto request = [&](int strip) {
        return xcb_shm_get_image(connection, root, qint16(rect.x()), qint16(rect.y() + strip * rowsAtOnce),
                                 quint16(rect.width()), quint16(rowsOf(strip)), ~0U, XCB_IMAGE_FORMAT_Z_PIXMAP,
                                 m_strips->serverId, quint32(strip % stripCount * stripBytes));
    };

    const ServerGrab grab; // all strips are of one moment
    auto next = request(0);
    for (int strip = 0; strip < strips; ++strip) {
        xcb_generic_error_t *error = nullptr;
        const auto reply = owned(xcb_shm_get_image_reply(connection, next, &error));
        std::free(error);
        if (!reply)
            return false; // as for an area that reaches beyond the screens
        if (strip + 1 < strips)
            next = request(strip + 1);
        copyOpaque(shared + strip % stripCount * pixelsPerStrip,
                   pixels + size_t(strip) * size_t(rowsAtOnce) * size_t(rect.width()),
                   size_t(rowsOf(strip)) * size_t(rect.width()));
    }
    return true;
}

void ScreenMemory::release()
{
    m_blocks.clear();
    if (m_strips)
        detachFromServer(*m_strips);
    m_strips.reset();
}

// Keeps one at most of those that no picture uses.
std::shared_ptr<ScreenMemory::Block> ScreenMemory::takeBlock(size_t size)
{
    const auto isFree = [](const std::shared_ptr<Block> &block) {
        return !block->isUsed.load(std::memory_order_acquire);
    };
    const auto found = std::find_if(m_blocks.begin(), m_blocks.end(), [&](const std::shared_ptr<Block> &block) {
        return isFree(block) && block->size >= size;
    });
    std::shared_ptr<Block> block;
    if (found != m_blocks.end()) {
        block = *found;
        block->isUsed = true;
    }
    std::erase_if(m_blocks, isFree);
    if (!block) {
        if (const std::shared_ptr<void> memory = reservePages(size))
            m_blocks.emplace_back(block = std::make_shared<Block>(memory, size));
    }
    return block;
}
