#pragma once

#include "platform/keyboard/keyboard.h"

// GNOME on Wayland takes care of the windows that it manages, such as the capture. Pinned images aren't: it would push
// them into the screen. Those have to ask the X server.
class GnomeKeyboard : public Keyboard
{
    Q_OBJECT

public:
    Qt::WindowFlags captureFlags() const override;
    Qt::WindowFlags pinFlags(bool isTopmost) const override;

protected:
    void give(QWidget *window, bool isNew) override;
    void release(QWidget *window) override;
};
