#pragma once

#include "platform/keyboard/keyboard.h"

#include <QAbstractNativeEventFilter>

// KWin on Wayland gives the keyboard only to windows that it manages. Asked for it while it hasn't noticed yet that the
// active window is gone, it comes back to the new one as soon as the user turns to another.
class KwinKeyboard : public Keyboard, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    KwinKeyboard();

    Qt::WindowFlags pinFlags(bool isTopmost) const override;
    bool isWith(const QWidget *window) const override { return isActiveForDesktop(window); }

protected:
    QWidget *activeOwner() const override;
    void give(QWidget *window, bool isNew) override;
    void release(QWidget *window) override;
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    bool m_isWaiting = false; // for KWin to notice
};
