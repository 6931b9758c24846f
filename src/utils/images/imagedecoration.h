#pragma once

#include "app/destination.h"

#include <QColor>
#include <QImage>
#include <QPixmap>
#include <QRect>

class QPainter;

// A tile of two by two cells, to be used as a repeating brush.
QPixmap checkerBoardPixmap(int cell, bool dark);
QPixmap maskedCheckerBoardPixmap(const QSize &size, const QColor &color, int cell, bool dark);

// The blurred halo around a rounded square.
QImage shadowTileImage(int cornerRadius, int shadowWidth, double devicePixelRatio);
// Paints a shadow into the band of the shadow width along the edges of the
// painter's device. May be used on any thread.
void drawDropShadow(QPainter *painter, const ImageDecoration &decoration);

// The image with its shadow, border, round corners and background. May be used on any thread.
QImage addBorderAndShadow(const QImage &image, ImageDecoration decoration);

int clampCornerRadius(int radius, int width, int height);
// Fills the ring of the given width inside the rectangle.
void drawRoundedRing(QPainter *painter, const QRect &rect, int width, const QColor &color, double radius);
// Fills the solid band of the given width outside the rectangle.
void drawRectShadow(QPainter *painter, const QRect &rect, int radius, int width, const QColor &color);

// A copy in which everything visible has the colour.
QPixmap tintedPixmap(const QPixmap &pixmap, const QColor &color);
QImage tintedImage(const QImage &image, const QColor &color);
QPixmap invertedPixmap(const QPixmap &pixmap);

bool hasTransparentPixel(const QImage &image);
