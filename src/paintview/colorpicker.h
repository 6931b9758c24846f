#pragma once

#include "utils/images/colorvalues.h"

#include <QColor>
#include <QList>
#include <QPixmap>
#include <QPointer>
#include <QWidget>

#include <optional>

class PaintView;
class QFrame;
class QLabel;
class QTimer;
class TabsLabel;

// The magnifier beside the pointer, with its position and the colour under it. One serves all views; it follows
// one view at a time for as long as that wants it. It takes no input: the views call it for their keys.
class ColorPicker : public QWidget
{
    Q_OBJECT
    Q_PROPERTY(bool enable_tips MEMBER m_showTips WRITE enableTips)
    Q_PROPERTY(bool show_coordinate MEMBER m_showCoordinate WRITE enableCoordinate)

public:
    ColorPicker(QWidget *parent, const QFont &font, const QFont &tipsFont);

    void hideForScreenGrab(); // returns when it has left the screen
    ColorValue currentColorValue() const { return m_currentValue; }
    QColor color() const { return m_pickedColor; }
    QString colorValueText(const QColor &color, ColorValue value, bool padded) const;
    double sourcePixelRatio() const { return m_sourcePixelRatio; } // of the picture under the pointer
    void pickNextSubPixel(); // of those under the pointer, where the ratio is 2 or more
    int subPixelIndex() const { return m_subPixelIndex; }

signals:
    void painted();

public slots:
    void setPixelScale(int scale);
    void showGridLines(bool b);
    void enableCoordinate(bool b);
    void enableTips(bool b);
    void setColorValues(const QList<ColorValue> &values);
    void switchColovValue();
    bool sendColorToClipboard();
    void retranslateUi();
    void hide();
    void refresh();
    bool showFor(PaintView *view);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void buildForm(const QFont &tipsFont);
    void moveInto(QWidget *window); // null: a window of its own
    void followSettings();
    int cell() const; // the side of a magnified pixel
    void placeNearCursor(const QPoint &cursor, const QRect &controls, const QRect &hints, const QList<QRect> &bars);
    void updateCoordinates(const QPoint &cursor);
    void drawFromSource(const QPixmap &source, const QColor &crossColor);
    void drawMagnifier(const QPixmap &source, const QColor &crossColor);
    void drawCrossLines(QPainter *painter, const QColor &color) const;
    void drawGrid(QPainter *painter) const;
    void drawCentreMarker(QPainter *painter) const;
    QPointF quarterOffset(const QSizeF &size) const;
    void drawSwatch(const QImage &pixels);
    void setCurrentColorValue(ColorValue value);
    void updateTipsAndTabs();
    void retranslateTips();
    void updateSizes();
    void setScreenMetrics(double sourcePixelRatio, double uiScale);
    void fitHeight();
    void rebuildCheckerTile();
    void clearLabelPixmaps();

    QLabel *m_source = nullptr;
    QFrame *m_frame = nullptr;
    QWidget *m_coordinateGroup = nullptr;
    QLabel *m_posX = nullptr;
    QLabel *m_posY = nullptr;
    TabsLabel *m_tabs = nullptr;
    QWidget *m_colorValueGroup = nullptr;
    QLabel *m_colorSmall = nullptr;
    QLabel *m_colorText = nullptr;
    QWidget *m_tipsGroup = nullptr;
    QLabel *m_tips = nullptr;
    QLabel *m_bottomLabel = nullptr;

    QRect m_sourceRect; // shown, in coordinates of the view's source
    QColor m_pickedColor = Qt::transparent;
    int m_pixelScale;
    int m_subPixelIndex = 0;               // clockwise from the top left
    std::optional<QPoint> m_lastGlobalPos; // that the window was placed for, with the next one
    QRect m_avoidedControls;
    QRect m_avoidedHints;
    QList<QRect> m_avoidedBars;
    double m_sourcePixelRatio = 0.0;
    double m_uiScale;
    QPixmap m_checkerTile;
    bool m_showGrid;
    bool m_showCoordinate;
    bool m_showTips;
    QPointer<PaintView> m_view;
    QTimer *m_refreshTimer;
    QList<ColorValue> m_colorValues;
    ColorValue m_currentValue = ColorValue::Rgb;
};
