#include "platform/x11/sharedmemory.h"

#include "platform/x11/x11helpers.h"

#include <QRandomGenerator>
#include <QSysInfo>

#include <cstdlib>

#include <X11/Xlib.h>
#include <sys/ipc.h>
#include <sys/shm.h>
#include <xcb/shm.h>

namespace {

// Others are left to the framework, which converts them.
bool hasUsualPixels(Display *display)
{
    const int screen = DefaultScreen(display);
    const Visual *const visual = DefaultVisual(display, screen);
    return DefaultDepth(display, screen) == 24 && ImageByteOrder(display) == LSBFirst && visual->red_mask == 0xff0000 &&
           visual->green_mask == 0xff00 && visual->blue_mask == 0xff && QSysInfo::ByteOrder == QSysInfo::LittleEndian;
}

bool attach(SharedMemory &memory, int id)
{
    xcb_connection_t *const connection = x11Connection();
    memory.serverId = xcb_generate_id(connection);
    const auto request = xcb_shm_attach_checked(connection, memory.serverId, quint32(id), false);
    xcb_generic_error_t *const error = xcb_request_check(connection, request);
    std::free(error);
    return !error;
}

// A server in another container may have found memory of its own under the same number.
bool isSeenByServer(const SharedMemory &memory)
{
    auto *const firstPixel = static_cast<quint32 *>(memory.bytes.get());
    const quint32 mark = 0x5a000000 | QRandomGenerator::global()->bounded(0x1000000);
    *firstPixel = mark;
    xcb_connection_t *const connection = x11Connection();
    const auto request = xcb_shm_get_image(connection, quint32(DefaultRootWindow(x11Display())), 0, 0, 1, 1, ~0U,
                                           XCB_IMAGE_FORMAT_Z_PIXMAP, memory.serverId, 0);
    xcb_shm_get_image_reply_t *const reply = xcb_shm_get_image_reply(connection, request, nullptr);
    std::free(reply);
    return reply && *firstPixel != mark;
}

} // namespace

bool canShareMemory()
{
    Display *const display = x11Display();
    if (!display || !hasUsualPixels(display))
        return false;
    const xcb_query_extension_reply_t *const extension = xcb_get_extension_data(x11Connection(), &xcb_shm_id);
    return extension && extension->present;
}

std::optional<SharedMemory> shareMemory(size_t size)
{
    const int id = shmget(IPC_PRIVATE, size, IPC_CREAT | 0600);
    if (id < 0)
        return std::nullopt;
    SharedMemory memory;
    memory.size = size;
    if (void *const address = shmat(id, nullptr, 0); address != reinterpret_cast<void *>(-1))
        memory.bytes = {address, [](void *bytes) { shmdt(bytes); }};
    const bool isAttached = memory.bytes && attach(memory, id);
    shmctl(id, IPC_RMID, nullptr); // it goes with its last user
    if (!isAttached)
        return std::nullopt;
    if (isSeenByServer(memory))
        return memory;
    detachFromServer(memory);
    return std::nullopt;
}

void detachFromServer(const SharedMemory &memory)
{
    if (xcb_connection_t *const connection = x11Connection()) {
        xcb_shm_detach(connection, memory.serverId);
        xcb_flush(connection);
    }
}
