#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

int keyboardEventType(); // of all events that tell of the keyboard's state and layout; 0 without an X server

// Tells when modifier keys go down or up, whichever program has the keyboard. The X server sends this by itself, so
// that nobody has to ask it again and again.
class ModifierWatch : public QObject, public QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit ModifierWatch(QObject *parent = nullptr);
    ~ModifierWatch() override;

    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

signals:
    void changed();

private:
    const int m_eventType = keyboardEventType();
    int m_modifiers = 0;
};
