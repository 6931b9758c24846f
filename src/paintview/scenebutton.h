#pragma once

#include "app/broadcaster.h"

#include <QColor>
#include <QFont>
#include <QMarginsF>
#include <QObject>
#include <QPointer>
#include <QRectF>
#include <QScreen>
#include <QStringList>

class ButtonContainerItem;
class PaintView;
class QGraphicsScene;
class QPainter;

// What the buttons of a row are painted with. The row fills in the measures at each layout.
struct ButtonStyle
{
    QColor textColor{232, 232, 232};
    QColor hoveredTextColor{Qt::black};
    QColor backgroundColor{0, 0, 0, 144};
    QColor hoveredBackgroundColor{255, 255, 255, 192};
    QColor lineColor{88, 88, 88};
    double lineWidth = 0.0;
    double innerMargin = 0.0;
    double iconSize = 0.0;
    double spacing = 0.0;
    QMarginsF paddings;

    // A horizontal or vertical one, on whole pixels so that it is sharp at every scale
    void paintLine(QPainter *painter, const QPointF &from, const QPointF &to) const;
};

// A button drawn over the image beside the selected area. It keeps its state and paints itself; its row lays it
// out and tells it what the mouse does. Owned by the scene, which has to be the annotation scene of a view.
class BaseGraphicsButton : public QObject
{
    Q_OBJECT

public:
    enum UsabilityFlag : int { AlwaysShown = 0x1, ShownWhileEnabled = 0x2 };

    BaseGraphicsButton(QGraphicsScene *scene, int usabilityFlags);

    virtual int iconCount() const { return 0; } // beside the title
    virtual Qt::CursorShape cursorShape() const { return Qt::PointingHandCursor; }
    virtual bool isShown() const;
    virtual void paint(QPainter *painter, const ButtonStyle &style);
    virtual void paintBackground(QPainter *painter, const ButtonStyle &style);
    virtual void paintTitle(QPainter *painter, const ButtonStyle &style);
    virtual void paintTipBadge(QPainter *painter, const ButtonStyle &style);
    virtual void paintSeparator(QPainter *painter, const ButtonStyle &style); // on its left

    void setFont(const QFont &font); // as on the screen of the view
    void setDeviceMetrics(double devicePixelRatio, double uiScale);
    void setTip(Tip tip) { m_tip = tip; }
    void setMouseTracking(bool on) { m_mouseTracking = on; }
    void setLongPressAcceleration(double factor) { m_longPressAcceleration = factor; }
    void setCheckable(bool checkable) { m_checkable = checkable; }
    void setChecked(bool checked); // emits toggled() when it changes
    void setTooltip(const QString &text);
    void setTooltips(const QStringList &lines);

    ButtonContainerItem *container() const { return m_container; }
    bool hasMouseTracking() const { return m_mouseTracking; }
    double longPressAcceleration() const { return m_longPressAcceleration; }
    bool isEnabled() const { return m_enabled; }
    bool isCheckable() const { return m_checkable; }
    bool isChecked() const { return m_checked; }
    bool isHovered() const { return m_hovered; }
    QRectF rect() const { return m_rect; } // in coordinates of the row
    QString title() const { return m_title; }
    QStringList tooltips() const { return m_tooltips; }
    QFont scaledFont() const { return m_scaledFont; }
    double devicePixelRatio() const { return m_devicePixelRatio; }
    double uiScale() const { return m_uiScale; }
    double titleWidth() const;
    double fontHeight() const;

signals:
    void pressed();
    void released();
    void longPressed(double speedRate);
    void mouseMoved();
    void mouseWheeled(int delta);
    void toggled(bool checked);
    void hovered(bool b);
    void tooltipChanged();
    void titleChanged();
    void fontChanged(const QFont &font);
    void visibilityChanged();
    void deviceMetricsChanged();
    void updateRequest(const QRectF &rect);

public slots:
    void setVisible(bool b);
    void setEnabled(bool b);
    void updateSceen(QScreen *screen);
    void setIsHovered(bool b) { m_hovered = b; }

protected:
    void setTitle(const QString &title); // emits titleChanged() when it changes
    void requestUpdate() { emit updateRequest(m_rect); }
    QGraphicsScene *scene() const { return m_scene; }
    PaintView *view() const;

private:
    friend class ButtonContainerItem;

    void handlePress();
    void updateScaledFont();
    void changeShown(bool &flag, bool value);

    QGraphicsScene *m_scene;
    int m_usabilityFlags;
    ButtonContainerItem *m_container = nullptr;
    Tip m_tip = 0;
    bool m_mouseTracking = false;
    bool m_enabled = true;
    bool m_visible = true;
    bool m_checkable = false;
    bool m_checked = false;
    QRectF m_rect;
    QString m_title;
    QStringList m_tooltips;
    QFont m_font;
    QFont m_scaledFont; // as large on the screen of the area as m_font on that of the view
    QPointer<QScreen> m_screen;
    double m_devicePixelRatio = 1.0;
    double m_uiScale = 1.0;
    bool m_hovered = false;
    double m_longPressAcceleration = 1.0;
};
