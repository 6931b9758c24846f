#pragma once

#include "platform/keyboard/keyboard.h"
#include "platform/keyboard/swayfocus.h"

#include <QAbstractNativeEventFilter>
#include <QDeadlineTimer>

// sway and its like give the keyboard to any window that has just appeared, and back when it goes, but to none that
// asks for it. So a tiny window appears for the owner, and the X server hands it the keys.
class SwayKeyboard : public Keyboard, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    SwayKeyboard();

    Qt::WindowFlags captureFlags() const override;
    Qt::WindowFlags pinFlags(bool isTopmost) const override;
    bool isLossSeen() const override { return false; }

protected:
    void give(QWidget *window, bool isNew) override;
    void giveEarly(WId window) override;
    void release(QWidget *window) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    void hold();
    void holdSoon();
    void closeTakers();
    void endWithPointer();
    void followFocus(bool isElsewhere);
    void raiseWindows();

    const unsigned long m_stackingAtom;
    QList<WId> m_takers; // the tiny windows. When one goes, sway moves the keyboard: they stay until the end
    SwayFocus m_focus;
    QTimer m_pointerCheck;
    QDeadlineTimer m_captureEnds; // until then the X server may not know where the pointer is
};
