#pragma once

#include "utils/images/penmetrics.h"

#include <QFlags>
#include <QList>
#include <QString>

#include <optional>

class PaintItem;
class QColor;

// The words that tools and annotations are described with. The values are part of
// the saved history and must not change.

enum class SubShape : int { Rectangle = 0, Ellipse = 1 };

enum class ShapeFlag : int {
    LegacyOutline = 0x1, // only in old records
    MagnifyAnnotations = 0x100
};
Q_DECLARE_FLAGS(ShapeFlags, ShapeFlag)
Q_DECLARE_OPERATORS_FOR_FLAGS(ShapeFlags)

// The style word of a tool. Arrows: the heads at both ends (ui/icons/arrowpath.h);
// numbers: 0 filled, 1 filled with a ring, 2 ring; magnifier: how the source is
// marked, 1 a dot, 2 an outline.
using ShapeStyles = int;

// For highlighter, mosaic and eraser any fill means a box instead of a stroke.
enum class FillMode : int {
    NoFill = 0,
    PenColorFill = 1,
    TranslucentFill = 2,
    WhiteFill = 3,
    BlackFill = 4,
    CustomFill = 5
};

enum class OutlineMode : int {
    NoOutline = 0,
    ContrastOutline = 1,
    WhiteOutline = 2,
    BlackOutline = 3,
    CustomOutline = 4
};

enum class Effect : int { NoEffect = 0, Pixelate = 1, Blur = 2, SmoothMagnify = 3, PixelMagnify = 4 };

constexpr double maxOutlineWidth = 8.0;

// The tools in the order of their buttons; 0 is no tool.
extern const QList<int> shapeToolOrder;

// The arrow style word for the index that old records hold.
int arrowStyleFromLegacyIndex(int index);

// Records before format 199 tell an outline only by its colour.
OutlineMode outlineModeFromLegacyColor(const QColor &color);

// Tools by the names that key bindings use.
std::optional<Shape> shapeFromName(const QString &name);

// A new annotation for a type code of the saved history, null for an unknown one.
// The caller owns it until it is in a scene.
PaintItem *createPaintItem(int shape);
