#pragma once

#include "platform/keyboard/keyboard.h"

// KWin on Wayland gives the keyboard only to windows that it manages, and takes care of it from there.
class KwinKeyboard : public Keyboard
{
    Q_OBJECT

public:
    Qt::WindowFlags pinFlags(bool isTopmost) const override;

protected:
    void give(QWidget *window, bool isNew) override;
    void release(QWidget *window) override;
};
