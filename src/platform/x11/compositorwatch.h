#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

// Tells when a compositor begins or ends its work: windows can be translucent only with one.
class CompositorWatch : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit CompositorWatch(QObject *parent);

signals:
    void changed();

protected:
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

private:
    int m_selectionEvent = -1; // the X server's number for a new owner of a selection
    bool m_isActive = false;
};
