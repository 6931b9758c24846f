#pragma once

#include "platform/keyboard/keyboard.h"

#include <QAbstractNativeEventFilter>

// GNOME on Wayland would push the windows that it manages into the screen, and let them grow as they come up. Others
// get the keyboard from the X server. GNOME overlooks that when it follows a change of its own, until it has done
// something else: it is asked a question first that changes nothing. A second one tells whether it has followed.
class GnomeKeyboard : public Keyboard, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    GnomeKeyboard();

    bool isWith(const QWidget *window) const override { return isActiveForDesktop(window); }

protected:
    QWidget *activeOwner() const override;
    void give(QWidget *window, bool isNew) override;
    void giveEarly(WId window) override;
    void endEarly() override;
    void release(QWidget *window) override;
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    void giveToPointedPin();
    void giveAfterAnswer(WId window);
    void ask();
    void heedAnswer();
    static void giveAnew(WId window);

    const WId m_question; // a window that is never shown, which GNOME changes for an answer
    QTimer m_review;
    int m_openQuestions = 0; // the last answer counts
    WId m_next = 0;          // then gets the keyboard
    int m_triesLeft = 0;
};
