#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>
#include <QWidget>

#include <vector>
#include <xcb/xproto.h>

// What the user types between the command for a capture and its window is meant for the capture. A tiny window outside
// the screen gets it and keeps it until then. Owned by the keyboard.
class EarlyKeys : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    void open();
    void close();
    WId window() const { return m_window; } // which the desktop has yet to give the keyboard
    void handOver(WId window);              // all that came until now

signals:
    void escapePressed();

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    WId m_window = 0;
    std::vector<xcb_key_press_event_t> m_events;
};
