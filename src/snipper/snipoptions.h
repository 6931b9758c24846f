#pragma once

#include "app/commandline.h"

#include <QColor>
#include <QPoint>
#include <QSize>

#include <memory>

struct PresentSnip;

// How a capture starts.
struct SnipOptions
{
    SnipType type = SnipType::Normal;
    bool activeScreenOnly = false;
    bool keepAspectRatio = false; // that of the size
    QColor color;                 // of a whiteboard; invalid: a real screenshot
    QPoint topLeft;
    QSize size;
    std::shared_ptr<PresentSnip> earlierSnip; // is shown in place of the screens
};
