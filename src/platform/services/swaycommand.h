#pragma once

#include <QByteArray>

// The messages that sway takes over its socket: "i3-ipc", the length of what follows, the type and the text.
QByteArray swayMessage(quint32 type, const QByteArray &text);

// Has sway carry out a command of its configuration. Other desktops hear nothing.
void tellSway(const QByteArray &command);
