#pragma once

#include "utils/images/anchor.h"

#include <QList>
#include <QPoint>
#include <QRect>
#include <QRegion>

class QScreen;

// The logical DPI of the screen, of the primary one for null, 96 without screens.
double logicalDpiOf(const QScreen *screen);
// The interface scale for a logical DPI: 1.0, 1.25, 1.5, 1.75 or 2.0.
double dpiScaleFactor(int dpi);
double uiScaleOf(const QScreen *screen);
int defaultSmallIconExtent();

int distanceTo(const QRect &rect, const QPoint &point); // both ways added up; 0 inside
QRect virtualDesktopRect();
// The area covered by screens, panels included.
QRegion screensRegion();
bool isInReach(const QRect &rect, const QRect &screen); // enough of it can be seen to be taken hold of
// The screen that contains the point, else the nearest; null without screens.
QScreen *screenNearestTo(const QPoint &point);
// The top-left position at which the rectangle lies in the area, at least with its beginning.
QPoint positionInside(const QRect &rect, const QRect &area);
// The same on the screen that holds most of it
QPoint keepRectOnScreen(const QRect &rect);

// For every screen four squares: top left, top right, bottom left, bottom right.
QList<QRect> hotCornerRects(int size);
QList<QPoint> screenCornerPoints();
// Those corners of screens that are also corners of the whole desktop.
QList<QPoint> outerDesktopCorners();
