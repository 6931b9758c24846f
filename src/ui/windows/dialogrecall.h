#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

// Brings a modal dialog to the front when a window that it blocks is clicked and the dialog can't be seen, minimized or
// on another desktop. The framework drops such clicks, and the window would seem dead.
class DialogRecall : public QObject, QAbstractNativeEventFilter
{
public:
    explicit DialogRecall(QObject *parent);

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;
};
