#pragma once

#include <QAbstractNativeEventFilter>
#include <QString>
#include <QWidget>

// The window of another program that is in front, or was until one of ours got the keyboard. Wayland's own windows
// don't show here.
class FrontWindow : QAbstractNativeEventFilter
{
public:
    static FrontWindow *instance(); // follows from the first call on

    QString title() const;
    QRect rect() const; // null while it isn't shown

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    FrontWindow();
    void update();

    WId m_window = 0;
};
