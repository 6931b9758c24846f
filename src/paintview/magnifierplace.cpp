#include "paintview/magnifierplace.h"

#include <QList>

#include <algorithm>

namespace {

QRect withinScreen(QRect rect, const QRect &screen)
{
    rect.moveRight(qMin(rect.right(), screen.right()));
    rect.moveBottom(qMin(rect.bottom(), screen.bottom()));
    rect.moveTopLeft({qMax(rect.left(), screen.left()), qMax(rect.top(), screen.top())});
    return rect;
}

// The worst thing about a place counts more than all that follow.
int drawbacks(const QRect &place, const QPoint &pointer, const MagnifierSurroundings &surroundings)
{
    const int distance = qMax(place.top() - pointer.y(), pointer.y() - place.bottom());
    const bool list[] = {
        place.contains(pointer),
        distance > place.height(),
        place.intersects(surroundings.controls),
        place.intersects(surroundings.bars),
        place.intersects(surroundings.hints),
    };
    int sum = 0;
    for (const bool isTrue : list)
        sum = 2 * sum + isTrue;
    return sum;
}

} // namespace

QPoint placeMagnifier(const QSize &size, const QPoint &pointer, const MagnifierGaps &gaps,
                      const MagnifierSurroundings &surroundings)
{
    const QRect &screen = surroundings.screen;
    const int right = pointer.x() + gaps.around;
    const int left = pointer.x() - gaps.around - size.width();
    const int below = pointer.y() + gaps.below;
    const int above = pointer.y() - gaps.around - size.height();
    const bool fitsRight = right + size.width() < screen.right();
    const bool fitsBelow = below + size.height() <= screen.bottom();
    const int columns[] = {fitsRight ? right : left, fitsRight ? left : right};
    const auto rowsPast = [&](const QRect &obstacle) {
        return QList<int>{obstacle.bottom() + gaps.around, obstacle.top() - gaps.around - size.height()};
    };

    QList<int> rows{fitsBelow ? below : above};
    if (QRect(QPoint(columns[0], rows.first()), size).intersects(surroundings.controls))
        rows += rowsPast(surroundings.controls);
    rows += {above, below};

    QList<QRect> places;
    const auto addPlaces = [&](const QList<int> &tops) {
        for (const int column : columns) {
            for (const int top : tops)
                places.append(withinScreen({QPoint(column, top), size}, screen));
        }
    };
    addPlaces(rows);
    if (!surroundings.bars.isEmpty())
        addPlaces(rowsPast(surroundings.bars));
    const auto best = std::min_element(places.cbegin(), places.cend(), [&](const QRect &a, const QRect &b) {
        return drawbacks(a, pointer, surroundings) < drawbacks(b, pointer, surroundings);
    });
    return best->topLeft();
}
