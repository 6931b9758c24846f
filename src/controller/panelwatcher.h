#pragma once

#include <QAbstractNativeEventFilter>
#include <QObject>

// Waits for a panel that shows tray icons: one that takes them as windows, or one that reads them from the session bus.
// The framework chooses between the two once, when the first icon is made. Owned by the tray icon.
class PanelWatcher : public QObject, private QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit PanelWatcher(QObject *parent = nullptr);
    ~PanelWatcher() override;

    void start();

signals:
    void found();

private slots:
    void askBus();

private:
    void findTray();
    bool nativeEventFilter(const QByteArray &eventType, void *message, qintptr *result) override;

    unsigned long m_managerAtom = 0;
    unsigned long m_trayAtom = 0; // also the name of the selection that such a panel owns
    bool m_isTrayEnough = false;  // without a panel on the bus
};
