#pragma once

#include <QRect>

// What dialogs ask of the window they are opened from. The capture window and the
// pinned windows implement it.
struct HostWindow
{
    virtual ~HostWindow() = default;

    // The area that a dialog should leave free, in global coordinates.
    virtual QRect dialogArea() const = 0;
    virtual bool isCaptureWindow() const = 0;
};
