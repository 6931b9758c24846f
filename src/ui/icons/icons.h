#pragma once

#include <QColor>
#include <QCursor>
#include <QIcon>
#include <QPixmap>
#include <QPolygonF>
#include <QSize>

class QAbstractButton;
class QLabel;
class QPainter;

// Every icon and tool cursor of the program, painted in code at the size and in
// the colour asked for and kept in the pixmap cache. An extent of 0 is the small
// icon size of the screen, an invalid colour the icon colour of the theme.
namespace icons {

// Tools
QIcon rectEllipse(int extent = 0, QColor color = {});
QIcon rect(int extent = 0, QColor color = {}, double radius = 0);
QIcon square(int extent = 0, QColor color = {}, double radius = 0);
QIcon ellipse(int extent = 0, QColor color = {});
QIcon circle(int extent = 0, QColor color = {});
QIcon line(int extent = 0, QColor color = {});
QIcon lineStrip(int extent = 0, QColor color = {});
QIcon lineStripArrow(int extent = 0, QColor color = {});
QIcon pencil(int extent = 0, QColor color = {});
QIcon markerPen(int extent = 0, QColor color = {});
QIcon mosaic(int extent = 0, QColor color = {});
QIcon caret(int extent = 0, QColor color = {});
QIcon text(int extent = 0, QColor color = {});
QIcon number(int style, int extent = 0, QColor color = {});
QIcon magnify(int extent = 0, QColor color = {});
QIcon eraser(int extent = 0, QColor color = {});
QIcon pointer(int extent = 0, QColor color = {});

// Actions
QIcon ocr(int extent = 0, QColor color = {});
QIcon animatedOcr(int extent, const QColor &color, int frame);
QIcon undo(int extent = 0, QColor color = {});
QIcon redo(int extent = 0, QColor color = {});
QIcon share(int extent = 0, QColor color = {});
QIcon save(int extent = 0, QColor color = {});
QIcon copy(int extent = 0, QColor color = {});
QIcon pin(int extent = 0, QColor color = {});
QIcon threeDots(const QSize &size, QColor color = {});
QIcon accept(int extent = 0, QColor color = {});
QIcon reject(int extent = 0, QColor color = {});
QIcon forbidden(int extent = 0, QColor color = {});

// Marks
QIcon blank(int extent = 0);
QIcon tick(int extent = 0, QColor color = {});
QIcon cross(int extent = 0, QColor color = {});
QIcon plus(int extent = 0, QColor color = {});
QIcon minus(int extent = 0, QColor color = {});
QIcon message(const QString &text, int extent = 0, QColor color = {});
QIcon dot(int extent, QColor color, double diameter); // the number instead of a dot that doesn't fit
QIcon menuCheckMark(int extent, const QColor &color, const QColor &activeColor);

// Previews of styles; the width is not part of the cache key
QIcon penStyle(const QSize &size, Qt::PenStyle style, QColor color, double width);
QIcon arrowStyle(const QSize &size, uint styles, QColor color, double width);
QIcon magnifyStyle(const QSize &size, uint style, int shape, QColor color, double width);
QIcon arrowToggle(bool arrowOn, uint styles, int penStyle, int extent = 0, QColor color = {});
QIcon normalArrow(int extent = 0, QColor color = {});
QIcon cleanArrow(int extent = 0, QColor color = {});
QIcon fancyArrow(int extent = 0, QColor color = {});
QIcon hollowArrow(int extent = 0, QColor color = {});
QIcon dotArrow(int extent = 0, QColor color = {});

// Fills and text formats
QIcon rectFill(bool outlined, int extent = 0, QColor color = {}, double radius = 0);
QIcon squareFill(bool outlined, int extent = 0, QColor color = {}, double radius = 0);
QIcon ellipseFill(bool outlined, int extent = 0, QColor color = {});
QIcon circleFill(bool outlined, int extent = 0, QColor color = {});
QIcon outerFill(int extent = 0, QColor color = {});
QIcon clearContent(int extent = 0, QColor color = {});
QIcon bold(int extent = 0, QColor color = {});
QIcon italic(int extent = 0, QColor color = {});
QIcon outline(int extent = 0, QColor color = {});
QIcon background(int extent = 0, QColor color = {}, double radius = 0);

// Pictograms
QIcon smileFace(int extent = 0, QColor color = {});
QIcon play(int extent = 0, QColor color = {});
QIcon heart(int extent = 0, QColor color = {});
QIcon unhappy(int extent = 0, QColor color = {});
QIcon bug(int extent = 0, QColor color = {});
QIcon help(int extent = 0, QColor color = {});
QIcon caution(int extent = 0, QColor color = {});
QIcon hint(int extent = 0, QColor color = {});

// Cursors. Angles are in degrees, counter-clockwise, 0 pointing right.
QCursor roundBrushCursor(const QColor &color, double diameter);
QCursor penCursor(const QColor &color, double width);
QCursor ringCursor(double diameter);
QCursor discCursor(double diameter);
QCursor numberCursor(const QString &text, int style, const QColor &color, double factor);
QCursor rotateCursor(const QColor &fill, const QColor &outline, double angle);
QCursor resizeCursor(const QColor &fill, const QColor &outline, double angle);
QCursor crossCursor(const QColor &fill, QColor outline);
QCursor sizeAllCursor(const QColor &fill, QColor outline);
QCursor textCursor(const QString &text, const QColor &textColor, QColor outline);
QCursor angleCursor(const QColor &fill, const QColor &outline, double angle);

// Helpers
void drawDot(QPainter *painter, const QColor &color, double centerX, double centerY, double diameter);
QPixmap textPixmap(const QString &text, int pixelSize, const QColor &fill, const QColor &textColor);
QPixmap tintPixmap(const QPixmap &pixmap, const QColor &color);
QIcon makeIcon(const QPixmap &pixmap, bool addCheckedVariant, bool cacheTint);
QPolygonF arrowHeadPolygon(const QPointF &center, double radius, double angle, double spread);

} // namespace icons

// Both keep the icon in the icon colour when the dark mode changes.
void setLabelIcon(QLabel *label, const QIcon &icon, int extent = 0);
void setButtonIcon(QAbstractButton *button, const QIcon &icon);
