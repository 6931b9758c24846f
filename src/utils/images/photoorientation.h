#pragma once

#include <QImage>

class QImageReader;

// The picture as the camera was held, where the reader that gave it leaves that to others.
QImage turnedUpright(const QImage &image, const QImageReader &reader);
