#pragma once

#include <QColor>
#include <QList>
#include <QRect>

// Shows a marker for each rectangle; the corner kinds are those of CornerWidget.
// They vanish after the time, if that is positive. Empty or uneven lists close all.
void showScreenFlashes(const QList<QRect> &rects, const QList<int> &cornerKinds, const QList<QColor> &colors,
                       int msecs);

// Shows the hot corners of all screens until showScreenFlashes is called with empty
// lists; the highlighted one (-1 for none) has a colour of its own.
void previewHotCorners(int size, int highlighted);
