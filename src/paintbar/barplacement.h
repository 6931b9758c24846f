#pragma once

#include <QRect>

#include <functional>

// Where the tool bar stands to the annotated area.
enum class BarSide : int { Above = 0, InsideTop = 1, Below = 2, InsideBottom = 3 };

// What the bars are placed around. All rectangles here are global.
struct BarSurroundings
{
    QRect area;
    int borderWidth = 0; // of the frame around the area
    int gap = 0;         // between the frame and the tool bar
    QRect keptFree;      // not to be covered by the tool bar; null: nothing
    QRect screen;        // the one that the bars are to stand on
};

struct ToolBarPlace
{
    QRect geometry;
    BarSide side = BarSide::Below;
};

using ScreenRectAt = std::function<QRect(const QPoint &)>; // of the nearest screen

// The rectangle of the screen that holds more of the area's width.
QRect screenOfArea(const QRect &area, const ScreenRectAt &screenRectAt);

// `paramBarSpace` is the height to leave for the parameter bar, 0 without one.
ToolBarPlace placeToolBar(const QSize &size, const BarSurroundings &around, int paramBarSpace,
                          const ScreenRectAt &screenRectAt);

// On the side of the tool bar that is away from the area, when it fits there.
QRect placeParamBar(const QSize &size, const ToolBarPlace &toolBar, int spacing, const QRect &screen);
