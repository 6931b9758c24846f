#include "annotate/shape.h"

#include "annotate/erasermosaic.h"
#include "annotate/linepaintitem.h"
#include "annotate/magnifypaintitem.h"
#include "annotate/numberpaintitem.h"
#include "annotate/rectellipsepaintitem.h"
#include "annotate/textpaintitem.h"
#include "app/commandwords.h"
#include "ui/icons/arrowpath.h"

const QList<int> shapeToolOrder{0, 1, 4, 5, 6, 8, 7, 10, 11, 9};

int arrowStyleFromLegacyIndex(int index)
{
    static constexpr auto atStart = [](int head) { return head << arrowStartShift; };
    static const int styles[] = {
        ArrowHeadNormal,
        ArrowHeadFancy,
        ArrowHeadHollow,
        ArrowHeadClean,
        ArrowHeadDot,
        atStart(ArrowHeadNormal),
        atStart(ArrowHeadFancy),
        atStart(ArrowHeadHollow),
        atStart(ArrowHeadClean),
        atStart(ArrowHeadDot),
        atStart(ArrowHeadNormal) | ArrowHeadNormal,
        atStart(ArrowHeadClean) | ArrowHeadClean,
        atStart(ArrowHeadDot) | ArrowHeadDot,
    };
    return index >= 0 && index < int(std::size(styles)) ? styles[index] : ArrowHeadNormal;
}

OutlineMode outlineModeFromLegacyColor(const QColor &color)
{
    if (!color.isValid())
        return OutlineMode::ContrastOutline;
    if (color == Qt::white)
        return OutlineMode::WhiteOutline;
    return color == Qt::black ? OutlineMode::BlackOutline : OutlineMode::CustomOutline;
}

std::optional<Shape> shapeFromName(const QString &name)
{
    for (const commandwords::ToolName &tool : commandwords::toolNames) {
        if (name == tool.name)
            return Shape(tool.shape);
    }
    return std::nullopt;
}

PaintItem *createPaintItem(int shape)
{
    switch (Shape(shape)) {
    case Shape::RectEllipse:
    case Shape::LegacyEllipse:
        return new RectEllipsePaintItem;
    case Shape::LegacyLine:
    case Shape::Arrow:
        return new ArrowPaintItem(Shape(shape) == Shape::LegacyLine);
    case Shape::Pencil:
        return new PencilPaintItem;
    case Shape::Highlighter:
        return new HightlightPaintItem;
    case Shape::Text:
        return new TextPaintItem;
    case Shape::Mosaic:
        return new MosaicPaintItem;
    case Shape::Eraser:
        return new EraserPaintItem;
    case Shape::Number:
        return new NumberPaintItem;
    case Shape::Magnifier:
        return new MagnifyPaintItem;
    default:
        return nullptr;
    }
}
