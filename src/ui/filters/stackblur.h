#pragma once

#include <QImage>

// Blurs in place; the cost doesn't depend on the radius. Large images are shared out over the thread pool.
void stackBlur(QImage &image, double radius);
