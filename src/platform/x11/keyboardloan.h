#pragma once

#include <QAbstractNativeEventFilter>
#include <QPointer>
#include <QTimer>
#include <QWidget>

// The keyboard that a window has on X11 although no window manager controls it. Many managers overlook that: for them
// the former window is still the active one, so that a click there changes nothing. Then this gives the keyboard back
// as soon as the user turns to something else. There is one for all such windows.
class KeyboardLoan : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    static KeyboardLoan *instance();

    void begin(QWidget *borrower); // which takes the keyboard right after this
    void review();                 // soon: the user may have turned away from the borrower
    void end(QWidget *borrower);   // which is about to disappear

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    KeyboardLoan();
    void giveBackUnnoticed();
    bool isBorrowedBy(const QWidget *window) const;

    const int m_keyboardEventType;
    QPointer<QWidget> m_borrower;
    WId m_lender = 0;         // the last window that had the keyboard before
    bool m_isUnasked = false; // the borrower may have come while the user was typing elsewhere
    QTimer m_settling;        // until the window manager has done its part
};
