#pragma once

#include "annotate/simplepaintitem.h"

#include <QPen>

// The base of everything that is drawn with a stroke of the pen. With a fill, the
// highlighter, the eraser and the mosaic are boxes instead; that is settled when
// drawing begins.
class LinePaintItem : public SimplePaintItem
{
    Q_OBJECT

public:
    LinePaintItem();

    bool setFillMode(FillMode mode) override;
    bool isValid() const override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void setUpDone() override;

protected:
    double scenePenWidth() const;
    QPen strokePen(const QColor &color) const;
    void drawPoints(QPainter *painter, const QPen &pen) const; // the line through all of them
    bool showsBoxGuide() const;                                // a box that is being drawn or dragged has an outline
    void drawBoxGuide(QPainter *painter, const QRectF &box) const;
};

// A line through any number of points, each set by a click.
class LinestripPaintItem : public LinePaintItem
{
    Q_OBJECT

public:
    Shape shapeCode() const override { return Shape::LegacyLine; }
    bool isValid() const override;
    void finishEditing() override;
    void extendTo(const QPointF &scenePos) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

    bool isPolyline() const override { return true; }
    void appendPoint(const QPointF &scenePos) override;
    void removeLastPoint() override;
    bool isLongEnough() const override;

protected:
    void drawLine(QPainter *painter) const;

private:
    bool endsTwice() const; // in the same place
};

// A line with heads as its style word says (ui/icons/arrowpath.h), or without any.
class ArrowPaintItem : public LinestripPaintItem
{
    Q_OBJECT

public:
    explicit ArrowPaintItem(bool legacyLine = false); // records of plain lines hold no heads

    Shape shapeCode() const override { return Shape::Arrow; }
    QRectF boundingRect() const override;
    void save(QDataStream &stream) const override;
    void load(QDataStream &stream, int version) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

private:
    double shownWidth() const; // thinner when the line is shorter than its heads, which would hide it

    double m_headLengthFactor = 4.5;
    double m_headWidthRatio = 0.5;
    bool m_legacyLine;
};

// A straight marker line or a box through which the image stays readable.
class HightlightPaintItem : public LinePaintItem
{
    Q_OBJECT

public:
    Shape shapeCode() const override { return Shape::Highlighter; }
    bool hasSubShapes() const override { return true; }
    bool isValid() const override;
    void load(QDataStream &stream, int version) override;
    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;
};
