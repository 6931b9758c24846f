#pragma once

#include "platform/keyboard/keyboard.h"

#include <QAbstractNativeEventFilter>
#include <QDeadlineTimer>

// Any window gets the keyboard that asks the X server for it. Many window managers overlook that: for them the former
// window is still the active one, so that a click there changes nothing. Then this gives the keyboard back as soon as
// the user turns to something else than a pinned image.
class X11Keyboard : public Keyboard, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    X11Keyboard();

    void reviewSoon() override;
    bool isWith(const QWidget *window) const override;
    QEvent::Type takingClick() const override { return QEvent::MouseButtonPress; }

protected:
    void give(QWidget *window, bool isNew) override;
    void release(QWidget *window) override;
    void takeFromDialog() override;
    void resume() override {} // it has the keyboard since the release
    bool eventFilter(QObject *watched, QEvent *event) override;
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    static void takeFor(QWidget *window);
    void heedButton();
    void lendToPin(QWidget *window, WId former);
    bool staysWithOthers();
    void giveBackUnnoticed();

    const int m_keyboardEventType;
    WId m_beforeCapture = 0; // which had the keyboard
    QPointer<QWidget> m_pin; // the last one that took it
    WId m_beforePins = 0;
    bool m_isUnasked = false; // the pinned image may have come while the user was typing elsewhere
    QTimer m_review;
    QDeadlineTimer m_choice; // until then the window manager may choose another window than that of a closed dialog
};
