#include "platform/clipboard/heldrequests.h"

#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"

#include <QCoreApplication>

#include <utility>

#include <X11/Xlib.h>
#include <xcb/xproto.h>

HeldRequests::HeldRequests(const IsReady &isReady) : m_isReady(isReady)
{
    Display *display = x11Display();
    if (!display)
        return;
    m_selection = quint32(XInternAtom(display, "CLIPBOARD", False));
    qApp->installNativeEventFilter(this);
}

// Whatever is copied next answers who still waits. That is newer than the question, and would be refused to one that
// names its time.
HeldRequests::~HeldRequests()
{
    if (qApp)
        qApp->removeNativeEventFilter(this);
    for (Request &request : m_requests) {
        request.time = CurrentTime;
        send(request);
    }
}

void HeldRequests::repeat()
{
    for (const Request &request : std::exchange(m_requests, {}))
        send(request);
}

void HeldRequests::send(const Request &request)
{
    Display *display = x11Display();
    if (!display)
        return;
    XEvent event = {};
    event.xselectionrequest = {.type = SelectionRequest,
                               .display = display,
                               .owner = request.owner,
                               .requestor = request.requestor,
                               .selection = request.selection,
                               .target = request.target,
                               .property = request.property,
                               .time = request.time};
    XSendEvent(display, request.owner, False, NoEventMask, &event); // back to this program
    XFlush(display);
}

bool HeldRequests::nativeEventFilter(const QByteArray &eventType, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_generic_event_t *>(message);
    if (eventType != "xcb_generic_event_t" || x11EventType(event) != XCB_SELECTION_REQUEST)
        return false;
    const auto *request = static_cast<const xcb_selection_request_event_t *>(message);
    if (request->selection != m_selection)
        return false;
    char *const name = XGetAtomName(x11Display(), request->target);
    const bool isReady = !name || m_isReady(name);
    XFree(name);
    if (isReady)
        return false;
    m_requests.append(
        {request->owner, request->requestor, request->selection, request->target, request->property, request->time});
    return true;
}
