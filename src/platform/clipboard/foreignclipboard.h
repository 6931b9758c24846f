#pragma once

#include <QVariantMap>

// What another program offers on the clipboard of the X server, as a MIME map. It is asked over a connection of its
// own, for any thread: to ask through Qt stops this program until the other one answers. Empty when it never does.
QVariantMap readForeignClipboard();
