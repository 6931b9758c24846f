#include "paintbar/barplacement.h"

namespace {

void placeVertically(ToolBarPlace &place, const BarSurroundings &around, const QRect &visibleArea, int paramBarSpace)
{
    QRect &bar = place.geometry;
    const QRect &screen = around.screen;
    const int spaceAbove = visibleArea.top() - screen.top();
    const int spaceBelow = screen.bottom() - visibleArea.bottom();
    if (bar.height() - 1 + around.gap + paramBarSpace < spaceBelow) {
        place.side = BarSide::Below;
        bar.moveTop(visibleArea.bottom() + around.gap + around.borderWidth);
    } else if (spaceAbove - around.gap > bar.height()) {
        place.side = BarSide::Above;
        bar.moveTop(visibleArea.top() - around.borderWidth - around.gap - bar.height());
    } else if (spaceAbove > spaceBelow) {
        place.side = BarSide::InsideTop;
        bar.moveTop(visibleArea.top() + around.gap - 1);
    } else if (paramBarSpace > 0) {
        placeVertically(place, around, visibleArea, 0); // the bar stays in its place when a tool is chosen
    } else {
        place.side = BarSide::InsideBottom;
        bar.moveBottom(visibleArea.bottom() - around.gap);
    }
}

// Never across two screens: on the one that holds more of the area.
void keepOnOneScreen(QRect &bar, const QRect &visibleArea, const ScreenRectAt &screenRectAt)
{
    const QRect left = screenRectAt(bar.topLeft());
    const QRect right = screenRectAt(bar.topRight());
    if (left == right)
        return;
    if (left.right() - visibleArea.left() < visibleArea.right() - right.left())
        bar.moveLeft(right.left());
    else
        bar.moveRight(left.right());
}

void avoidKeptFree(ToolBarPlace &place, const BarSurroundings &around, const QRect &visibleArea)
{
    QRect &bar = place.geometry;
    if (!bar.intersects(around.keptFree))
        return;
    if (place.side == BarSide::Above) {
        if (around.keptFree.top() - around.screen.top() - around.gap > bar.height()) {
            bar.moveTop(around.keptFree.top() - around.borderWidth - around.gap - bar.height());
        } else {
            place.side = BarSide::InsideTop;
            bar.moveTop(visibleArea.top() + around.gap - 1);
        }
    } else if (place.side == BarSide::InsideTop) {
        place.side = BarSide::InsideBottom;
        bar.moveBottom(visibleArea.bottom() - around.gap);
    }
}

// A bar that is larger than the screen shows its start.
void moveInside(QRect &bar, const QRect &screen)
{
    bar.moveLeft(qMax(screen.left(), qMin(bar.left(), screen.right() + 1 - bar.width())));
    bar.moveTop(qMax(screen.top(), qMin(bar.top(), screen.bottom() + 1 - bar.height())));
}

} // namespace

QRect screenOfArea(const QRect &area, const ScreenRectAt &screenRectAt)
{
    const int middle = (area.top() + area.bottom()) / 2;
    const QRect left = screenRectAt({area.left(), middle});
    const QRect right = screenRectAt({area.right(), middle});
    return area.right() - right.left() > left.right() - area.left() ? right : left;
}

ToolBarPlace placeToolBar(const QSize &size, const BarSurroundings &around, int paramBarSpace,
                          const ScreenRectAt &screenRectAt)
{
    ToolBarPlace place{QRect(QPoint(), size)};
    const QRect visibleArea = around.area & around.screen;
    place.geometry.moveRight(visibleArea.right());
    if (place.geometry.left() < around.screen.left())
        place.geometry.moveLeft(around.screen.left());
    placeVertically(place, around, visibleArea, paramBarSpace);
    keepOnOneScreen(place.geometry, visibleArea, screenRectAt);
    avoidKeptFree(place, around, visibleArea);
    moveInside(place.geometry, around.screen);
    return place;
}

QRect placeParamBar(const QSize &size, const ToolBarPlace &toolBar, int spacing, const QRect &screen)
{
    const QRect &bar = toolBar.geometry;
    const bool prefersBelow = toolBar.side == BarSide::Below || toolBar.side == BarSide::InsideBottom;
    const bool fitsBelow = bar.bottom() + spacing + size.height() - 1 <= screen.bottom();
    const bool fitsAbove = bar.top() - screen.top() >= size.height() + spacing;
    const bool below = prefersBelow ? fitsBelow : !fitsAbove;
    QRect place({bar.left(), below ? bar.top() + bar.height() + spacing : bar.top() - size.height() - spacing}, size);
    if (place.left() + place.width() > screen.right())
        place.moveLeft(screen.right() - place.width());
    return place;
}
