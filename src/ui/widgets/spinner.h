/*
 * Declares a busy indicator that is set up through its setters and then switched with start and
 * stop. The length and the inner radius also fix the widget's size, and the number of lines and
 * the speed together give the timer's interval.
 */
#pragma once

#include <QColor>
#include <QWidget>

class QTimer;

// A ring of bars that turns while something is busy, inside its parent widget.
class BusySpinner : public QWidget
{
    Q_OBJECT

public:
    // The spinner begins hidden; with the defaults it centres itself in the parent and disables
    // that parent from start to stop.
    BusySpinner(QWidget *parent, bool centerOnParent = true, bool disableParentWhileSpinning = true);

    void setColor(const QColor &color);
    void setRoundness(double percent);
    void setMinimumTrailOpacity(double percent);
    void setTrailFadePercentage(double percent);
    void setRevolutionsPerSecond(double revolutions);
    void setNumberOfLines(int lines);
    void setLineLength(double length);
    void setLineWidth(double width);
    void setInnerRadius(double radius);

    QColor color() const { return m_color; }
    double roundness() const { return m_roundness; }
    double minimumTrailOpacity() const { return m_minimumTrailOpacity; }
    double trailFadePercentage() const { return m_trailFadePercentage; }
    double revolutionsPerSecond() const { return m_revolutionsPerSecond; }
    int numberOfLines() const { return m_numberOfLines; }
    double lineLength() const { return m_lineLength; }
    double lineWidth() const { return m_lineWidth; }
    int innerRadius() const { return m_innerRadius; }
    bool isSpinning() const { return m_spinning; }

public slots:
    void start();
    void stop();
    void rotate();

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void updateTimer();
    void updateSize();
    void updatePosition();
    QColor lineColor(int line) const;

    QColor m_color = Qt::black;
    double m_roundness = 100.0;
    // In percent, like the roundness and the fade; lineColor divides it by 100 for the alpha of
    // the bars furthest behind.
    double m_minimumTrailOpacity = 3.141592653589793;
    double m_trailFadePercentage = 80.0;
    double m_revolutionsPerSecond = 1.5707963267948966;
    double m_lineWidth = 2.0;
    double m_lineLength = 10.0;
    int m_numberOfLines = 20;
    int m_innerRadius = 10;
    QTimer *m_timer;
    bool m_centerOnParent;
    bool m_disableParentWhileSpinning;
    // Index of the bar in full colour; it has to stay below m_numberOfLines for lineColor to get
    // its distances right.
    int m_counter = 0;
    bool m_spinning = false;
};
