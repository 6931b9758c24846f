#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

// Drops what the mouse did on a window that has disappeared since. With a button down the framework would take note of
// that window, and still look at it after it has been deleted.
class LateMouseEvents : public QObject, QAbstractNativeEventFilter
{
public:
    explicit LateMouseEvents(QObject *parent);

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;
};
