#pragma once

#include <QtGlobal>

// The kind of an X event, such as XCB_PROPERTY_NOTIFY: without the mark of those that a program has sent.
inline int x11EventType(const void *event)
{
    constexpr int sentByProgram = 0x80;
    return *static_cast<const quint8 *>(event) & ~sentByProgram;
}
