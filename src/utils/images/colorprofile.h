#pragma once

#include <QImage>

// The picture with the values that a screen without a profile of its own needs. What has no profile, or one that makes
// no visible difference, stays as it is.
QImage convertedToSrgb(QImage image);
