#pragma once

#include "ui/widgets/wheelablebutton.h"

#include <QColor>

class QPainter;

// A square colour swatch, of one colour or of two split along the diagonal.
// Its colour can be dragged away and dropped on other swatches.
class ColorButton : public WheelableButton
{
    Q_OBJECT

public:
    enum DropMode {
        NoDrops = 0,
        AcceptDrops = 1,
        SwapDrops = 2 // two siblings in this mode exchange their colours
    };

    explicit ColorButton(QWidget *parent = nullptr);
    ~ColorButton() override;

    QSize dragPixmapSize; // at UI scale; the icon size while it is not set
    bool dragEnabled = false;

    void setColors(const QColor &main, const QColor &second = {});
    QColor color() const; // invalid while two colours are shown
    void setDropMode(int mode);
    void setPadding(int padding);
    void setDpiScale(double scale);
    void setSwatchSize(int size);
    void setRainbowCornerVisible(bool visible);
    void updateFixedSize();

signals:
    void colorChanged(const QColor &color);
    void clickedWhenChecked();

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void dragEnterEvent(QDragEnterEvent *event) override;
    void dragLeaveEvent(QDragLeaveEvent *event) override;
    void dropEvent(QDropEvent *event) override;

private:
    int borderWidth() const;
    QPen borderPen() const;
    double swatchInset() const;
    void paintColors(QPainter *painter, const QRectF &rect) const;
    void paintRainbowCorner(QPainter *painter, const QRectF &rect) const;
    QPixmap dragPixmap() const;
    void startColorDrag();

    QColor m_mainColor;
    QColor m_secondColor;
    QPoint m_pressPos;
    bool m_rainbowCornerVisible = false;
    int m_swatchSize = 0;
    int m_padding = 0;
    int m_dropMode = NoDrops;
    double m_dpiScale;
};
