#pragma once

#include "ui/filters/stackblur.h"

#include <QImage>
#include <QPoint>
#include <QRect>
#include <QSize>

// Where an image was cut out of a larger one; by default it is all there is.
struct ImagePart
{
    QPoint pos;
    QSize wholeSize;

    QSize wholeSizeFor(const QImage &image) const { return wholeSize.isEmpty() ? image.size() : wholeSize; }
};

// What the graphics card does for annotations, computed here. The kinds are 1 mosaic, 2 blur and 4 magnify;
// any other gives a copy.
QImage applyImageEffect(const QImage &source, int kind, bool randomise, int seed, double amount);

QImage blurImage(const QImage &source, double radius);
QSize mosaicGridSize(const QSize &size, double tileSize);
// One pixel for each tile of the whole; where there is no source they mean nothing.
QImage mosaicImage(const QImage &source, bool randomise, int seed, double tileSize, const ImagePart &part = {});
QImage magnifyImage(const QImage &source, bool smooth, double factor);

QImage grayscaleImage(const QImage &source);
QImage invertImage(const QImage &source);

// The bright part of an image: rows and columns in which more than `fraction` of the pixels are brighter than
// `threshold`, both from 0 to 1. Without one it is the whole image.
QRect contentRect(const QImage &source, double threshold, double fraction);
QImage cropToContent(const QImage &source, double threshold, double fraction);
