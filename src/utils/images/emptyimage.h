#pragma once

#include <QImage>

// A transparent picture to paint on, of any size at once. Null when there is no memory.
QImage emptyImage(const QSize &size);
