#pragma once

#include <QByteArray>
#include <QList>
#include <QPointF>

// An annotation as an older program would have written it, with the fields that its
// format had. What the kind of annotation adds to its record comes after it.
struct FormerItem
{
    int version = 201;
    int code = 1;
    QList<QPointF> points{{0, 0}, {30, 20}};
    int penSlot = 0;
    double penWidth = 3;
    int shapeStyles = 0;
    int fillMode = 1;
    int subShape = 0;
    int effect = 0;
    int effectLevel = 1;

    QByteArray toRecord() const;
};
