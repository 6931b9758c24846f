#include "platform/x11/modifierwatch.h"

#include "platform/x11/x11helpers.h"

#include <QCoreApplication>
#include <utility>

#include <X11/XKBlib.h>
#include <X11/Xlib.h>
#include <X11/Xproto.h>
#include <X11/extensions/XKBproto.h>

int keyboardEventType()
{
    int opcode = 0;
    int event = 0;
    int error = 0;
    int major = XkbMajorVersion;
    int minor = XkbMinorVersion;
    Display *display = x11Display();
    return display && XkbQueryExtension(display, &opcode, &event, &error, &major, &minor) ? event : 0;
}

ModifierWatch::ModifierWatch(QObject *parent) : QObject(parent) { qApp->installNativeEventFilter(this); }

ModifierWatch::~ModifierWatch() { qApp->removeNativeEventFilter(this); }

bool ModifierWatch::nativeEventFilter(const QByteArray &, void *message, qintptr *)
{
    const auto *event = static_cast<const xkbStateNotify *>(message);
    const bool isState = m_eventType != 0 && event->type == m_eventType && event->xkbType == XkbStateNotify;
    if (isState && std::exchange(m_modifiers, event->baseMods) != event->baseMods)
        emit changed();
    return false;
}
