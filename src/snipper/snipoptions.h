#pragma once

#include "app/commandline.h"

#include <QColor>
#include <QPoint>
#include <QSize>

// How a capture starts.
struct SnipOptions
{
    SnipType type = SnipType::Normal;
    bool activeScreenOnly = false;
    bool keepAspectRatio = false; // that of the size
    QColor color;                 // of a whiteboard; invalid: a real screenshot
    QPoint topLeft;
    QSize size;
};
