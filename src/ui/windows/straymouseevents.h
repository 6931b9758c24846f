#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

// Looks after what the mouse does on windows that can't take it. The framework would still look at one that has
// disappeared since, also after it has been deleted, and it drops the clicks on one that a modal dialog blocks. When
// that can't be seen, minimized or on another desktop, such a click brings it to the front: else all would seem dead.
class StrayMouseEvents : public QObject, QAbstractNativeEventFilter
{
public:
    explicit StrayMouseEvents(QObject *parent);

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    int m_extension = 0; // the X server's number for the one that tells of the mouse
};
