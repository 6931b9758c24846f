/*
 * Draws annotations with simulated mouse input on a test view and saves a grab of its viewport as
 * one picture. main() prepares the settings and the pixel ratio and then creates the Page, whose
 * background image is sized by that ratio. The draw functions set up a tool through the paint bar
 * and then drag, click or scribble at fixed positions, each in its own area of the page. They
 * share one bar, so several of them put the pen style or fill mode back when they are done.
 */
#include "annotate/paintscene.h"
#include "annotate/simplepaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "ui/icons/arrowpath.h"

#include <QApplication>
#include <QPainter>

#include <cmath>

// Every tool in every style over a page of text: lines and arrows, strokes, highlighter,
// eraser, mosaic and blur, magnifiers, numbers, rectangles and ellipses. QT_SCALE_FACTOR=2
// draws it for a dense screen.

namespace {

// In logical pixels: at a pixel ratio of 2 the image behind it has 3000 x 2360.
constexpr QSize pageSize(1500, 1180);

QImage page()
{
    QImage image(pageSize * appDevicePixelRatio, QImage::Format_RGB32);
    // Set before painting starts, so that the painter below works in logical coordinates and the
    // text has the same size on the page at each ratio.
    image.setDevicePixelRatio(appDevicePixelRatio);
    QPainter painter(&image);
    QLinearGradient gradient(0, 0, pageSize.width(), pageSize.height());
    gradient.setColorAt(0, QColor(255, 253, 246));
    gradient.setColorAt(1, QColor(198, 216, 236));
    painter.fillRect(QRect(QPoint(), pageSize), gradient);
    painter.setPen(QColor(60, 64, 72));
    QFont font("DejaVu Sans");
    font.setPixelSize(13);
    painter.setFont(font);
    const QString line = "The quick brown fox jumps over the lazy dog 0123456789 while five boxing wizards watch. ";
    // Baselines are 22 pixels apart. The sentence is repeated to fill the width, and what is too
    // long is cut off at the edge.
    for (int y = 24; y < pageSize.height(); y += 22)
        painter.drawText(12, y, line.repeated(3));
    return image;
}

// Turns gestures into finished annotations: drag(), polyline() and scribble() each end with
// finish(), so the next gesture starts a new item. Callers that need several gestures for one item
// use view() and call finish() themselves, as drawMagnifiers() does.
class Page
{
public:
    Page() : m_view(pageSize)
    {
        m_view.setImage(page());
        m_view.show();
        // Lets the view be shown and laid out before the first gesture arrives.
        QApplication::processEvents();
    }

    PaintBar *bar() { return m_view.paintBar(); }
    TestPaintView *view() { return &m_view; }

    // Colour and width come after the tool, so that they are set while it is the current one. The
    // width is given in logical pixels and multiplied by the pixel ratio, 5 becoming 10 at a ratio
    // of 2, but for numbers it is passed on as it is.
    void choose(Shape tool, const QColor &color, double width)
    {
        if (bar()->currentShape() != tool)
            bar()->setShape(tool);
        bar()->setColor(color);
        bar()->setPenWidth(width * (tool == Shape::Number ? 1 : appDevicePixelRatio));
    }

    PaintItem *drag(const QPointF &from, const QPointF &to)
    {
        m_view.drag(from, to);
        // Fetched before finish(), after which the item need not be the current one any more. It
        // can be null, so callers check it before they use it.
        PaintItem *item = m_view.paintScene()->currentItem();
        m_view.paintScene()->finish();
        return item;
    }

    // Clicks on each point and ends the line with a double click on the last. The list must not be
    // empty, since last() needs an element.
    void polyline(const QList<QPointF> &points)
    {
        for (const QPointF &point : points)
            m_view.click(point);
        m_view.doubleClick(points.last());
        m_view.paintScene()->finish();
    }

    // Draws a sine wave in steps of 3 pixels. One period is 2 * pi * 14, about 88 pixels, so a
    // width of 150 shows some 1.7 waves. The button is released at the height of the start,
    // wherever the wave has got to.
    void scribble(const QPointF &from, double width, double height)
    {
        m_view.press(from);
        for (double x = 0; x <= width; x += 3)
            m_view.move(from + QPointF(x, height * std::sin(x / 14)));
        m_view.release(from + QPointF(width, 0));
        m_view.paintScene()->finish();
    }

private:
    TestPaintView m_view;
};

const QColor red(226, 43, 48);
const QColor blue(38, 99, 235);
const QColor green(22, 150, 90);

void drawArrows(Page &page)
{
    const int heads[] = {ArrowHeadNormal, ArrowHeadFancy, ArrowHeadHollow, ArrowHeadClean,
                         ArrowHeadDot,    ArrowHeadBar,   ArrowHeadDiamond};
    const double widths[] = {2, 5, 10};
    for (int i = 0; i < 7; ++i) {
        for (int j = 0; j < 3; ++j) {
            page.choose(Shape::Arrow, j == 1 ? red : blue, widths[j]);
            page.bar()->setPenStyle(Qt::SolidLine);
            page.bar()->setShapeStyles(heads[i]);
            const QPointF at(40 + j * 150, 30 + i * 44);
            page.drag(at, at + QPointF(110, 22));
        }
        // At both ends, with dashes; the tapered ones stand at the start alone.
        const bool isTapered = heads[i] == ArrowHeadFancy || heads[i] == ArrowHeadHollow;
        page.choose(Shape::Arrow, green, 4);
        // Runs through the five pen styles from solid to dash-dot-dot. The sixth and seventh heads
        // start over with solid and dashed.
        page.bar()->setPenStyle(Qt::PenStyle(Qt::SolidLine + i % 5));
        // The head at the start is stored in the same number as the one at the end, shifted by
        // arrowStartShift. A 0 in the lower part leaves the end without a head.
        page.bar()->setShapeStyles((heads[i] << arrowStartShift) | (isTapered ? 0 : heads[i]));
        const QPointF at(500, 30 + i * 44);
        page.drag(at, at + QPointF(140, 16));
    }
    page.bar()->setPenStyle(Qt::SolidLine);
    for (int i = 0; i < 4; ++i) {
        // The first style, 0, has no head, so that line shows its bends and ends alone.
        const int styles[] = {0, ArrowHeadNormal, ArrowHeadFancy, ArrowHeadHollow};
        page.choose(Shape::Arrow, i % 2 ? red : QColor(38, 99, 235, 140), 6);
        page.bar()->setShapeStyles(styles[i]);
        const QPointF at(700 + i * 190, 50);
        page.polyline({at, at + QPointF(60, 90), at + QPointF(100, 10), at + QPointF(160, 100)});
    }
}

void drawStrokes(Page &page)
{
    page.choose(Shape::Pencil, red, 3);
    const double widths[] = {1, 3, 8, 16};
    for (int i = 0; i < 4; ++i) {
        page.choose(Shape::Pencil, i == 3 ? QColor(38, 99, 235, 110) : red, widths[i]);
        page.scribble(QPointF(700 + i * 190, 210), 150, 22);
    }
    for (int i = 0; i < 4; ++i) {
        page.choose(Shape::Pencil, green, 4);
        // Counts from DashLine through the four styles that are not solid.
        page.bar()->setPenStyle(Qt::PenStyle(Qt::DashLine + i));
        page.scribble(QPointF(700 + i * 190, 290), 150, 18);
    }
    page.bar()->setPenStyle(Qt::SolidLine);
}

void drawCovers(Page &page)
{
    // Something to cover
    page.choose(Shape::RectEllipse, red, 4);
    // Three wide frames, 30 high and 60 apart, from y = 372 to 522. The strokes and areas below
    // are placed between 370 and 520 and so lie across them.
    for (int i = 0; i < 3; ++i)
        page.drag(QPointF(30, 372 + i * 60), QPointF(1460, 402 + i * 60));

    const struct
    {
        Shape tool;
        Effect effect;
        int level;
    } covers[] = {{Shape::Highlighter, Effect::NoEffect, 0},
                  {Shape::Eraser, Effect::NoEffect, 0},
                  {Shape::Mosaic, Effect::Pixelate, 8},
                  {Shape::Mosaic, Effect::Blur, 6}};
    for (int i = 0; i < 4; ++i) {
        const QPointF at(50 + i * 365, 370);
        page.choose(covers[i].tool, QColor(255, 225, 0, 200), 18);
        // A level of 0 marks the tools without an effect, and the bar's effect is left alone for
        // them.
        if (covers[i].level > 0) {
            page.bar()->setEffect(covers[i].effect);
            page.bar()->setEffectLevel(covers[i].level);
        }
        // Without a fill the tool draws along the path of the mouse. The highlighter gets a single
        // drag, the others a wave.
        page.bar()->setFillMode(FillMode::NoFill);
        if (covers[i].tool == Shape::Highlighter)
            page.drag(at, at + QPointF(150, 40));
        else
            page.scribble(at + QPointF(0, 30), 150, 30);
        // With a fill the same tool covers areas: a rectangle, an ellipse and a second rectangle
        // that is turned.
        page.bar()->setFillMode(FillMode::PenColorFill);
        page.bar()->setSubShape(SubShape::Rectangle);
        page.drag(at + QPointF(0, 90), at + QPointF(140, 150));
        page.bar()->setSubShape(SubShape::Ellipse);
        page.drag(at + QPointF(180, 10), at + QPointF(320, 80));
        page.bar()->setSubShape(SubShape::Rectangle);
        if (PaintItem *item = page.drag(at + QPointF(190, 95), at + QPointF(310, 145))) {
            // Rotation goes around the origin point, by default (0, 0) of the item. The centre
            // keeps the rectangle in its place while it turns.
            item->graphicsItem()->setTransformOriginPoint(item->rect().center());
            item->graphicsItem()->setRotation(20);
        }
        page.bar()->setFillMode(FillMode::NoFill);
    }
}

void drawMagnifiers(Page &page)
{
    const struct
    {
        SubShape subShape;
        int mark;
        double width;
        int radius;
        Effect effect;
    } lenses[] = {
        {SubShape::Rectangle, 2, 2, 0, Effect::SmoothMagnify}, {SubShape::Rectangle, 2, 6, 14, Effect::SmoothMagnify},
        {SubShape::Ellipse, 2, 3, 0, Effect::PixelMagnify},    {SubShape::Rectangle, 1, 4, 8, Effect::PixelMagnify},
        {SubShape::Ellipse, 1, 8, 0, Effect::SmoothMagnify},   {SubShape::Rectangle, 0, 0, 10, Effect::SmoothMagnify}};
    for (int i = 0; i < 6; ++i) {
        const auto &lens = lenses[i];
        // The fifth lens is translucent blue. Of the others, those with an odd index are blue and
        // the rest red.
        page.choose(Shape::Magnifier, i == 4 ? QColor(38, 99, 235, 140) : i % 2 ? blue : red, lens.width);
        page.bar()->setSubShape(lens.subShape);
        page.bar()->setShapeStyles(lens.mark);
        page.bar()->setPenRadius(lens.radius);
        page.bar()->setEffect(lens.effect);
        // Lenses with an odd index have the flag for magnifying annotations, the others have no
        // flags.
        page.bar()->setShapeFlags(i % 2 ? ShapeFlags(ShapeFlag::MagnifyAnnotations) : ShapeFlags());
        const QPointF at(60 + i * 240, 590);
        TestPaintView *view = page.view();
        // Drags on the view directly, because Page::drag() would finish the item after the first
        // drag, and a magnifier takes two: its source, 70 x 44, and then the lens.
        view->drag(at, at + QPointF(70, 44));
        view->drag(at + QPointF(-20, 22), at + QPointF(50, 150)); // the lens, beside its source
        view->paintScene()->finish();
    }
    page.choose(Shape::Number, red, 1.08);
    for (int i = 0; i < 9; ++i) {
        page.bar()->setShapeStyles(i % 3);
        // Nine sizes from 0.8 to 4.0 in steps of 0.4, replacing the width that choose() has set.
        page.bar()->setPenWidth((0.8 + 0.4 * i) * appDevicePixelRatio);
        page.view()->click(QPointF(60 + i * 100, 900));
        page.view()->paintScene()->finish();
    }
}

void drawShapes(Page &page)
{
    const struct
    {
        FillMode fillMode;
        double width;
        int radius;
        Qt::PenStyle penStyle;
    } shapes[] = {{FillMode::NoFill, 1, 0, Qt::SolidLine},        {FillMode::NoFill, 2, 0, Qt::SolidLine},
                  {FillMode::NoFill, 3, 0, Qt::DashLine},         {FillMode::NoFill, 6, 0, Qt::SolidLine},
                  {FillMode::NoFill, 12, 0, Qt::DotLine},         {FillMode::NoFill, 3, 12, Qt::SolidLine},
                  {FillMode::PenColorFill, 2, 0, Qt::SolidLine},  {FillMode::PenColorFill, 2, 12, Qt::SolidLine},
                  {FillMode::TranslucentFill, 2, 0, Qt::DashLine}};
    int column = 0;
    for (const auto &shape : shapes) {
        page.choose(Shape::RectEllipse, column % 2 ? blue : red, shape.width);
        page.bar()->setFillMode(shape.fillMode);
        page.bar()->setPenRadius(shape.radius);
        page.bar()->setPenStyle(shape.penStyle);
        // The column is raised after its use here, so the colour above is still chosen by the old
        // value. The ninth column starts at 30 + 8 * 160 = 1310 and its upright shapes end at
        // 1430, within the 1500 of the page.
        const QPointF at(30 + column++ * 160, 975);
        page.bar()->setSubShape(SubShape::Rectangle);
        page.drag(at, at + QPointF(120, 40));
        if (PaintItem *item = page.drag(at + QPointF(20, 60), at + QPointF(110, 90))) {
            item->graphicsItem()->setTransformOriginPoint(item->rect().center());
            item->graphicsItem()->setRotation(15);
        }
        page.bar()->setSubShape(SubShape::Ellipse);
        page.drag(at + QPointF(0, 120), at + QPointF(120, 180));
    }
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    Settings::init({});
    // Has to come before the Page, which reads the ratio for its image, and before choose(), which
    // scales widths by it.
    appDevicePixelRatio = app.devicePixelRatio();
    Settings::instance()->setValue(keys::interfaceFreeSelect, false); // a press draws, whatever lies below
    Page page;
    drawArrows(page);
    drawStrokes(page);
    drawCovers(page);
    drawMagnifiers(page);
    drawShapes(page);
    // Stays alive until main() returns, so the grab below is made with these display flags.
    const SceneDisplayFlagsGuard annotationsOnly(page.view(), PaintScene::ShowAnnotations);
    const QPixmap sheet = page.view()->viewport()->grab();
    // Without an argument the picture goes to tools.png in the current folder.
    return sheet.save(QString::fromLocal8Bit(argc > 1 ? argv[1] : "tools.png")) ? 0 : 1;
}
