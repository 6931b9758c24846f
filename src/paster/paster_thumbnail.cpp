#include "paster/paster.h"

void Paster::setThumbnail(bool) {}

QRect Paster::thumbnailRectAround(const QPoint &) const { return {}; }

void Paster::applyThumbnailRect(const QRect &, const QPoint &) {}

void Paster::applyThumbnailTransform() {}
