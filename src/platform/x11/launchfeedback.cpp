#include "platform/x11/launchfeedback.h"

#include "platform/x11/x11helpers.h"

#include <QByteArray>

#include <X11/Xlib.h>
#include <algorithm>

namespace {

// In pieces, as X11 messages are short
void tellDesktop(Display *display, const QByteArray &text)
{
    constexpr qsizetype pieceSize = 20;
    const Window root = DefaultRootWindow(display);
    XEvent event{};
    event.xclient.type = ClientMessage;
    event.xclient.window = root;
    event.xclient.message_type = XInternAtom(display, "_NET_STARTUP_INFO_BEGIN", False);
    event.xclient.format = 8;
    for (qsizetype start = 0; start <= text.size(); start += pieceSize) { // with the zero at its end
        const QByteArray piece = text.mid(start, pieceSize).leftJustified(pieceSize, '\0');
        std::copy(piece.begin(), piece.end(), event.xclient.data.b);
        XSendEvent(display, root, False, PropertyChangeMask, &event);
        event.xclient.message_type = XInternAtom(display, "_NET_STARTUP_INFO", False);
    }
    XFlush(display);
}

} // namespace

void endLaunchFeedback()
{
    constexpr const char *variable = "XDG_ACTIVATION_TOKEN"; // where the framework puts what the desktop has sent
    QByteArray token = qgetenv(variable);
    if (token.isEmpty() || !x11Display())
        return;
    qunsetenv(variable); // it isn't for the programs that the user's commands start
    token.replace('\\', "\\\\").replace('"', "\\\"");
    tellDesktop(x11Display(), "remove: ID=\"" + token + '"');
}
