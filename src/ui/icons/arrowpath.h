#pragma once

#include <QList>
#include <QPainterPath>
#include <QPointF>

// Outlines of lines and arrows, to be filled by the caller. A style word names
// the head at the last point in its low byte and the head at the first point by
// the same value shifted by arrowStartShift; 0 is a plain line.

enum ArrowHead : int {
    ArrowHeadNormal = 0x1,
    ArrowHeadFancy = 0x2,  // with a tapered shaft; stands alone in its style word
    ArrowHeadHollow = 0x4, // the outline of such an arrow; stands alone too
    ArrowHeadClean = 0x8,
    ArrowHeadDot = 0x10,
    ArrowHeadBar = 0x20,
    ArrowHeadDiamond = 0x40
};

constexpr int arrowStartShift = 24;

struct ArrowHeadPoints
{
    QPointF tip;
    QPointF barbA;
    QPointF barbB;
    QPointF notch;
};

ArrowHeadPoints arrowHeadGeometry(const QPointF &base, const QPointF &tip, double width, double headScale,
                                  double widthRatio, int headStyle);
double arrowHeadLength(double width, double headScale);
double arrowHeadLengthLarge(double width, double headScale);

QPainterPath makeArrowPath(const QPointF &from, const QPointF &to, int styles, Qt::PenStyle penStyle, double width,
                           double headScale, double widthRatio);
QPainterPath makeArrowPolylinePath(const QList<QPointF> &points, int styles, Qt::PenStyle penStyle, double width,
                                   double headScale, double widthRatio);
QPainterPath buildStraightArrowPath(QList<QPointF> points, int styles, Qt::PenStyle penStyle, double width,
                                    double headScale, double widthRatio);
QPainterPath buildTaperedArrowPath(QList<QPointF> points, int styles, Qt::PenStyle penStyle, double width,
                                   double headScale, double widthRatio);
