#pragma once

#include <QRect>

// What the magnifier is placed among. All rectangles are global; those after the screen are left free when there is
// room, the first above all.
struct MagnifierSurroundings
{
    QRect screen; // of the pointer
    QRect controls;
    QRect bars;
    QRect hints;
};

struct MagnifierGaps
{
    int around = 0; // of the pointer
    int below = 0;  // where its picture is
};

// Always whole on the screen and close to the pointer
QPoint placeMagnifier(const QSize &size, const QPoint &pointer, const MagnifierGaps &gaps,
                      const MagnifierSurroundings &surroundings);
