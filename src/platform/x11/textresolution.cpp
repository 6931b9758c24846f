#include "platform/x11/textresolution.h"

#include "app/applog.h"
#include "platform/x11/eventtype.h"
#include "platform/x11/x11helpers.h"
#include "utils/system/screens.h"

#include <QGuiApplication>

#include <X11/Xlib.h>
#include <dlfcn.h>
#include <xcb/xproto.h>

namespace {

constexpr int usualDpi = 96; // where the resources name none

// The framework's own way in for its platforms. A program that is linked to it needs exactly the version with which it
// was built. One that lacks it leaves the texts as they are.
using ResolutionTeller = void (*)(QScreen *screen, double dpiX, double dpiY);
ResolutionTeller resolutionTeller()
{
    static const auto teller = reinterpret_cast<ResolutionTeller>(
        dlsym(RTLD_DEFAULT, "_ZN22QWindowSystemInterface36handleScreenLogicalDotsPerInchChangeEP7QScreendd"));
    return teller;
}

QByteArray readResources(Display *display, Atom property)
{
    constexpr long mostWords = 1'000'000;
    Atom type = 0;
    int format = 0;
    unsigned long length = 0;
    unsigned long left = 0;
    unsigned char *data = nullptr;
    if (XGetWindowProperty(display, DefaultRootWindow(display), property, 0, mostWords, False, AnyPropertyType, &type,
                           &format, &length, &left, &data) != Success)
        return {};
    const QByteArray resources(reinterpret_cast<const char *>(data), format == 8 ? qsizetype(length) : 0);
    XFree(data);
    return resources;
}

int dpiIn(const QByteArray &resources)
{
    const QByteArray name = "Xft.dpi:";
    for (const QByteArray &line : resources.split('\n')) {
        if (line.startsWith(name))
            return qRound(line.mid(name.size()).trimmed().toDouble());
    }
    return 0;
}

} // namespace

TextResolution::TextResolution(QObject *parent) : QObject(parent), m_dpi(qRound(logicalDpiOf(nullptr)))
{
    Display *display = x11Display();
    if (!display || !resolutionTeller())
        return;
    m_resources = XInternAtom(display, "RESOURCE_MANAGER", False);
    QCoreApplication::instance()->installNativeEventFilter(this);
    connect(qGuiApp, &QGuiApplication::screenAdded, this, [this](QScreen *screen) {
        if (m_hasChanged)
            tell(screen);
    });
    if (dpiIn(readResources(display, m_resources)) > 0)
        follow(); // the desktop may have written it since the framework's start
}

// The framework has asked for the events of the root window.
bool TextResolution::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xcb_property_notify_event_t *>(message);
    if (x11EventType(event) == XCB_PROPERTY_NOTIFY && event->atom == m_resources)
        QMetaObject::invokeMethod(this, &TextResolution::follow, Qt::QueuedConnection);
    return false;
}

// Other resources change, too, and a settings manager may have told the framework another resolution meanwhile.
void TextResolution::follow()
{
    const int told = dpiIn(readResources(x11Display(), m_resources));
    const int dpi = told > 0 ? told : usualDpi;
    if (std::exchange(m_dpi, dpi) == dpi)
        return;
    logging::info("The desktop shows texts with {} DPI now", dpi);
    m_hasChanged = true;
    for (QScreen *screen : QGuiApplication::screens())
        tell(screen);
}

void TextResolution::tell(QScreen *screen) const { resolutionTeller()(screen, m_dpi, m_dpi); }
