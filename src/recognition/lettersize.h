#pragma once

class QImage;

// The size in pixels of the font that most of the picture's lines are written in, roughly. Where no lines are found,
// the height of the picture.
int letterSize(const QImage &image);
