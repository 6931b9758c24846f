#pragma once

#include "app/broadcaster.h"

#include <QColor>
#include <QElapsedTimer>
#include <QIcon>
#include <QSystemTrayIcon>
#include <QTimer>
#include <memory>

class DesktopNotices;
class PanelWatcher;
class TrayMenu;

// The program's icon in the system tray. It tells whether the program is busy, whether hotkeys are switched off and
// whether clicks go through the pinned images, and shows notices. Owned by the controller.
class TrayIcon : public QObject
{
    Q_OBJECT

public:
    TrayIcon(QObject *parent, TrayMenu *menu);
    ~TrayIcon() override;

    QIcon icon() const { return m_icon; }
    QString toolTip() const { return m_toolTip; }
    void setToolTip(const QString &text);
    QRect geometry() const;                        // empty when the panel doesn't tell it, or without a panel
    bool isVisible() const { return m_isVisible; } // as soon as there is a panel
    bool isInPanel() const { return m_isVisible && m_docked; }

    // Before and after a picture of the screen is taken. The program's own windows are closed by the one that asks;
    // what tells of more than a success is shown again.
    bool withdrawNotices(); // false when there are none any more
    void returnNotices();

    // The alpha value chooses how the icon is drawn: 1 in the one colour that suits the panel, 0 in its own colours,
    // any other in the given colour.
    void setColor(const QColor &color);
    QColor color() const { return m_color; }
    void setClickThrough(bool on);

signals:
    void activated(QSystemTrayIcon::ActivationReason reason);

public slots:
    void setIconVisible(bool visible);
    void showBubble(const Bubble &bubble);
    void setStatus(TrayStatus status);
    void updateIcon();

private:
    void dock();
    QIcon normalIcon() const;
    QIcon busyIcon() const;
    void applyStatus(TrayStatus requested);
    void showNextBubble();
    bool hasBalloons() const;
    void showBalloon(const Bubble &bubble);
    void closeForgottenBalloon();

    TrayMenu *m_menu;
    std::unique_ptr<PanelWatcher> m_panelWatcher;
    std::unique_ptr<QSystemTrayIcon> m_docked; // made when a panel is there
    bool m_isVisible = false;
    QIcon m_icon;
    QString m_toolTip;
    QColor m_color = Qt::white;
    TrayStatus m_status = TrayStatus::Normal;
    int m_animationFrame = 0; // how many busy pictures the running animation has shown
    bool m_clickThrough = false;

    std::unique_ptr<DesktopNotices> m_desktopNotices; // made when one is first shown
    QList<Bubble> m_bubbles;                          // not shown yet
    QList<Bubble> m_withdrawn;
    Bubble m_balloon; // the last one
    QTimer m_bubbleTimer;
    QTimer m_balloonTimer; // runs while one may be open
    QElapsedTimer m_sinceShown;
};
