#pragma once

#include "ui/filters/stackblur.h"

#include <QImage>

// What the graphics card does for annotations, computed here. The kinds are 1 mosaic, 2 blur and 4 magnify;
// any other gives a copy.
QImage applyImageEffect(const QImage &source, int kind, bool randomise, int seed, double amount);

QImage blurImage(const QImage &source, double radius);
QImage mosaicImage(const QImage &source, bool randomise, int seed, double tileSize); // one pixel for each tile
QImage magnifyImage(const QImage &source, bool smooth, double factor);

QImage grayscaleImage(const QImage &source);
QImage invertImage(const QImage &source);

// Cuts an image down to its bright part: rows and columns in which more than `fraction` of the pixels are brighter
// than `threshold`, both from 0 to 1.
QImage cropToContent(const QImage &source, double threshold, double fraction);
