#pragma once

#include "utils/system/monitornames.h"

#include <QRect>

// Where a pinned image is and how large: enough to bring it back there as large as it was when the desktop has changed.
struct PinPlace
{
    QRect image; // global, without the margin around it
    double zoom = 1.0;
    Monitor monitor;             // as it was then
    double interfaceScale = 1.0; // when this was read: the margin depends on it

    bool operator==(const PinPlace &) const = default;
};
