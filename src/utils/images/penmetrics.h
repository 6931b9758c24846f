#pragma once

#include "settings/globals.h"

#include <cmath>

// The annotation tool, and the type code of an item in the saved history.
enum class Shape : int {
    NoShape = 0,
    RectEllipse = 1,
    LegacyEllipse = 2, // only in old records
    LegacyLine = 3,    // only in old records
    Arrow = 4,
    Pencil = 5,
    Highlighter = 6,
    Text = 7,
    Mosaic = 8,
    Eraser = 9,
    Number = 10,
    Magnifier = 11
};

// Widths below are in pen units, which penUnitScale turns into scene units.
// The pen width of a text or a number is the factor that scales it.

inline bool isBroadPen(Shape shape)
{
    return shape == Shape::Highlighter || shape == Shape::Mosaic || shape == Shape::Eraser;
}

inline bool shapeHasEffect(Shape shape) { return shape == Shape::Mosaic || shape == Shape::Magnifier; }

inline double minPenWidth(Shape shape)
{
    if (isBroadPen(shape))
        return std::floor(4 * uiScale * appDevicePixelRatio);
    switch (shape) {
    case Shape::Text:
        return 0.25;
    case Shape::Number:
        return 0.6 * appDevicePixelRatio;
    case Shape::Magnifier:
        return 0.0;
    default:
        return 1.0;
    }
}

inline double penWidthStep(Shape shape)
{
    if (isBroadPen(shape) || shape == Shape::Pencil)
        return std::floor(uiScale * appDevicePixelRatio);
    switch (shape) {
    case Shape::Text:
        return minPenWidth(shape) * 0.5;
    case Shape::Number:
        return minPenWidth(shape) * 0.2;
    default:
        return 1.0;
    }
}

inline double maxPenWidth(Shape shape)
{
    if (isBroadPen(shape) || shape == Shape::Pencil)
        return std::ceil(50 * uiScale * appDevicePixelRatio);
    switch (shape) {
    case Shape::Text:
    case Shape::Number: {
        constexpr int stepCount = 71;
        return penWidthStep(shape) * stepCount + minPenWidth(shape);
    }
    case Shape::Magnifier:
        return std::ceil(30 * uiScale * appDevicePixelRatio);
    default:
        return std::ceil(16 * uiScale * appDevicePixelRatio);
    }
}

inline double defaultPenWidth(Shape shape)
{
    if (isBroadPen(shape))
        return std::floor(14 * uiScale * appDevicePixelRatio);
    switch (shape) {
    case Shape::Arrow:
        return std::floor(5 * uiScale);
    case Shape::Text:
        return 0.625;
    case Shape::Number:
        return 1.08 * appDevicePixelRatio;
    default:
        return std::floor(2 * uiScale * appDevicePixelRatio);
    }
}

inline double penUnitScale(Shape = Shape::NoShape) { return 1.0 / appDevicePixelRatio; }

inline int penRadiusStep(Shape = Shape::NoShape) { return 1; }

inline int minPenRadius(Shape = Shape::NoShape) { return 0; }

inline int maxPenRadius(Shape = Shape::NoShape) { return 30; }

// Old records hold one of four pen sizes instead of a width.
inline double legacyPenSlotWidth(Shape shape, int slot)
{
    const bool broad = isBroadPen(shape);
    switch (slot) {
    case 0:
        return 0.0;
    case 2:
        return (broad ? 21 : 5) * uiScale;
    case 3:
        return (broad ? 27 : 9) * uiScale;
    default:
        return (broad ? 15 : 2) * uiScale;
    }
}
