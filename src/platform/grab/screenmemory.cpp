#include "platform/grab/screenmemory.h"

#include "platform/x11/servergrab.h"
#include "platform/x11/x11helpers.h"
#include "utils/async/jobpart.h"
#include "utils/system/largepages.h"

#include <X11/Xlib.h>
#include <cstdlib>
#include <deque>
#include <utility>
#include <xcb/shm.h>

namespace {

constexpr int stripCount = 4;  // some are copied while others are written
constexpr int stripsAhead = 2; // that the server has been asked for
constexpr size_t pixelsPerStrip = 128 * 1024;
constexpr size_t stripBytes = pixelsPerStrip * sharedBytesPerPixel;

// Each thread gets large pages of its own. In the order of the picture all would wait for the same one.
void usePages(uchar *pixels, size_t size)
{
    constexpr size_t pageSize = 4096;
    constexpr size_t largePageSize = 2 << 20;
    const auto endOfPage = [=](size_t start) {
        return std::min(size, start + largePageSize - (reinterpret_cast<size_t>(pixels) + start) % largePageSize);
    };
    QList<size_t> parts;
    for (size_t start = 0; start < size; start = endOfPage(start))
        parts << start;
    finishInParts(parts, [=](size_t start) {
        for (size_t i = start, end = endOfPage(start); i < end; i += pageSize)
            const_cast<volatile uchar *>(pixels)[i] = 0;
    });
}

// The server leaves in the unused byte what it likes.
void copyOpaque(const QRgb *source, QRgb *target, size_t count)
{
    for (size_t i = 0; i < count; ++i)
        target[i] = source[i] | 0xff000000;
}

// Asks the server for parts of the screen. It answers one after the other.
class PartReader
{
public:
    explicit PartReader(quint32 memoryId) : m_memoryId(memoryId) {}
    ~PartReader()
    {
        for (const xcb_shm_get_image_cookie_t question : m_questions)
            xcb_discard_reply(m_connection, question.sequence);
    }
    Q_DISABLE_COPY_MOVE(PartReader)

    void ask(const QRect &part, size_t offset)
    {
        m_questions.push_back(xcb_shm_get_image(m_connection, m_root, qint16(part.x()), qint16(part.y()),
                                                quint16(part.width()), quint16(part.height()), ~0U,
                                                XCB_IMAGE_FORMAT_Z_PIXMAP, m_memoryId, quint32(offset)));
        xcb_flush(m_connection);
    }

    bool waitForNext() // false for an area that reaches beyond the screens
    {
        xcb_generic_error_t *error = nullptr;
        xcb_shm_get_image_reply_t *const reply = xcb_shm_get_image_reply(m_connection, m_questions.front(), &error);
        m_questions.pop_front();
        std::free(error);
        std::free(reply);
        return reply;
    }

private:
    xcb_connection_t *const m_connection = x11Connection();
    const quint32 m_root = quint32(DefaultRootWindow(x11Display()));
    const quint32 m_memoryId;
    std::deque<xcb_shm_get_image_cookie_t> m_questions;
};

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
    return readStrips(rect, *block) ? image : QImage();
}

// The server writes some strips while others are copied, each by one thread, so that none waits for others at its end.
bool ScreenMemory::readStrips(const QRect &rect, Block &block) const
{
    const int rowsAtOnce = int(pixelsPerStrip) / rect.width();
    const int strips = (rect.height() + rowsAtOnce - 1) / rowsAtOnce;
    const auto partOf = [&](int strip) {
        return QRect(rect.x(), rect.y() + strip * rowsAtOnce, rect.width(), rowsAtOnce) & rect;
    };
    const auto *const shared = static_cast<const QRgb *>(m_strips->bytes.get());
    auto *const pixels = static_cast<QRgb *>(block.memory.get());
    const auto width = size_t(rect.width());

    if (!std::exchange(block.hasPages, true))
        usePages(static_cast<uchar *>(block.memory.get()), block.size);
    std::vector<JobPart> copies;
    ServerGrab grab; // all strips are of one moment
    PartReader reader(m_strips->serverId);
    const auto ask = [&](int strip) {
        if (strip >= strips)
            return;
        if (strip >= stripCount)
            copies[size_t(strip - stripCount)].finish(); // which had the same place
        reader.ask(partOf(strip), size_t(strip % stripCount) * stripBytes);
    };
    for (int strip = 0; strip < stripsAhead; ++strip)
        ask(strip);
    while (int(copies.size()) < strips && reader.waitForNext()) {
        const int strip = int(copies.size());
        copies.emplace_back([source = shared + size_t(strip % stripCount) * pixelsPerStrip,
                             target = pixels + size_t(strip * rowsAtOnce) * width,
                             count = size_t(partOf(strip).height()) * width] { copyOpaque(source, target, count); });
        ask(strip + stripsAhead);
    }
    grab.release();
    for (JobPart &copy : copies)
        copy.finish();
    return int(copies.size()) == strips;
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
        if (const std::shared_ptr<void> memory = reserveLargePages(size))
            m_blocks.emplace_back(block = std::shared_ptr<Block>(new Block{memory, size}));
    }
    return block;
}
