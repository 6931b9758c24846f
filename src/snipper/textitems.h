#pragma once

#include <QFont>
#include <QGraphicsItem>
#include <QList>
#include <QObject>
#include <QRect>
#include <QStringList>

// How long the last repaint took, in a corner of the screen. For developers.
class StatsItem : public QGraphicsItem
{
public:
    explicit StatsItem(const QFont &font);

    void setText(const QString &text);
    void setArea(const QRect &area); // chooses the screen

    QRectF boundingRect() const override { return {QPointF(), m_size}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    void layout();

    QString m_text;
    QFont m_font;
    double m_scale = 0.0; // that the font is sized for
    QRect m_area;
    QSizeF m_size;
};

// Tips beside the pointer, one box below the other.
class TooltipItem : public QObject, public QGraphicsItem
{
    Q_OBJECT
    Q_INTERFACES(QGraphicsItem)

public:
    explicit TooltipItem(const QFont &font);

    void setArea(const QRect &area); // chooses the screen

    QRectF boundingRect() const override { return {QPointF(), m_size}; }
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

signals:
    void contentChanged();

public slots:
    void setText(const QString &text);
    void setText(const QStringList &textList);
    void updatePos(const QPointF &pos); // of the pointer, in the scene

private:
    struct TipLine
    {
        QString text;
        double width = 0.0;
        double height = 0.0;
        bool elided = false;
    };

    void layout();
    void measureLines();
    QFont scaledFont() const;
    void paintText(QPainter *painter, const TipLine &line, const QPointF &topLeft) const;

    QList<TipLine> m_lines;
    bool m_placedRight = true;
    QFont m_font;
    double m_scale = 0.0;
    QRect m_area;
    double m_maxLineWidth = -1.0;
    double m_totalHeight = -1.0;
    QSizeF m_size;
    QPointF m_cursorPos;
};

// The dark panel behind texts that lie over the screen.
void paintOverlayPanel(QPainter *painter, const QRectF &rect, double scale);
