/*
 * Draws the same set of annotations at scale 1 on the left and 1.5 on the right, at rest in the
 * upper half and selected in the lower. Shapes and numbers are created as a user would, by setting
 * up the paint bar and then dragging or clicking in the view. Because the scene has one current
 * item at a time, the lower half is put together from one rendering per item. The scale is global,
 * so each picture sets it before it builds its view.
 */
#include "annotate/paintscene.h"
#include "annotate/simplepaintitem.h"
#include "paintbar/paintbar.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QPainter>

// Annotations in every state: at rest, under the pointer, selected, with their handles and buttons.

namespace {

// Draws shapes through the view's paint bar. It only borrows the view, which has to outlive it.
class Sheet
{
public:
    explicit Sheet(TestPaintView *view) : m_view(view) {}

    void draw(Shape tool, SubShape subShape, FillMode fill, const QPointF &at)
    {
        PaintBar *bar = m_view->paintBar();
        if (bar->currentShape() != tool)
            bar->setShape(tool);
        bar->setSubShape(subShape);
        bar->setFillMode(fill);
        // Every shape is 150 by 90, whatever its kind, so the callers only space the starting
        // points.
        m_view->drag(at, at + QPointF(150, 90));
        m_view->paintScene()->finish();
    }

private:
    TestPaintView *m_view;
};

QImage backdrop(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient gradient(0, 0, size.width(), size.height());
    gradient.setColorAt(0, QColor(250, 250, 245));
    gradient.setColorAt(1, QColor(90, 110, 140));
    painter.fillRect(image.rect(), gradient);
    return image;
}

// Sets the scale first and then builds a new view, so nothing from the previous scale is carried
// over. The view keeps 900 by 520 at both scales; only what is drawn in it grows.
QImage picture(double scale)
{
    uiScale = scale;
    iconUiScale = scale;
    const QSize size(900, 520);
    TestPaintView view(size);
    view.setImage(backdrop(size));
    view.show();
    QApplication::processEvents();

    Sheet sheet(&view);
    PaintBar *bar = view.paintBar();
    bar->setShape(Shape::RectEllipse);
    bar->setColor(QColor(230, 50, 40));
    const FillMode fills[] = {FillMode::NoFill, FillMode::PenColorFill, FillMode::TranslucentFill};
    // The columns start at 40, 260 and 480, which leaves 70 between shapes that are 150 wide. The
    // first has radius 0 and pen width 2, the others radius 12 with widths 4 and 6.
    for (int i = 0; i < 3; ++i) {
        bar->setPenRadius(i == 0 ? 0 : 12);
        bar->setPenWidth(2 + 2 * i);
        sheet.draw(Shape::RectEllipse, SubShape::Rectangle, fills[i], QPointF(40 + 220 * i, 50));
        sheet.draw(Shape::RectEllipse, SubShape::Ellipse, fills[i], QPointF(40 + 220 * i, 240));
    }
    bar->setShape(Shape::Number);
    for (int style = 0; style < 3; ++style) {
        bar->setShapeStyles(style);
        // The numbers stand in a column to the right of the shapes, at heights 80, 190 and 300.
        view.click(QPointF(760, 80 + 110 * style));
        view.paintScene()->finish();
    }

    QImage result(size.width(), size.height() * 2, QImage::Format_RGB32);
    QPainter painter(&result);
    constexpr int shown = PaintScene::ShowAnnotations | PaintScene::ShowDecorations;
    // Selected, one after the other: each is painted on top of the sheet so far.
    painter.drawImage(0, 0, view.render(shown));
    // Starts as a copy of the state at rest, onto which the loop pastes the selected state of each
    // item.
    QImage selected = view.render(shown);
    for (PaintItem *item : view.paintScene()->paintItems()) {
        view.paintScene()->setCurrentItem(item);
        const QPointF center = item->graphicsItem()->mapToScene(item->rect().center());
        // The margin of 20 makes room for what is drawn outside the item's own bounds once it is
        // selected.
        const QRectF bounds = item->graphicsItem()->sceneBoundingRect().adjusted(-20, -20, 20, 20);
        // An unfilled shape has empty ground at its centre, so the pointer goes to the middle of
        // its left edge; the others are pointed at in the centre.
        view.move(item->fillMode() == FillMode::NoFill
                      ? item->graphicsItem()->mapToScene(QPointF(item->rect().left(), item->rect().center().y()))
                      : center,
                  Qt::NoButton);
        const QImage now = view.render(shown);
        // Copies only the surroundings of this item, as the earlier ones are no longer selected in
        // the new rendering. The temporary painter ends with the statement and leaves the image
        // free for the next pass.
        QPainter(&selected).drawImage(bounds.toRect(), now, bounds.toRect());
    }
    painter.drawImage(0, size.height(), selected);
    return result;
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    Settings::init({});
    Themer::setThemeColor(QColor(60, 118, 244));
    Themer::updateThemeColor();
    Themer::setMarkerBorderColor(Qt::white);
    const QImage small = picture(1.0);
    const QImage large = picture(1.5);
    // Both pictures have the same size, 900 by 1040, so the height of one serves for the sheet.
    QImage sheet(small.width() + large.width(), small.height(), QImage::Format_RGB32);
    QPainter painter(&sheet);
    painter.drawImage(0, 0, small);
    painter.drawImage(small.width(), 0, large);
    painter.end();
    return sheet.save(QString::fromLocal8Bit(argc > 1 ? argv[1] : "selection.png")) ? 0 : 1;
}
