/*
 * Draws a numbered marker as a circle around the item's origin and decides which of its buttons
 * can be used. The size has one source, the pen width: resizing turns a rectangle into a pen
 * width, and updatePoints() derives the two corner points from it. Number and group come from the
 * scene's NumberCounter through the setters, which also refresh the buttons, since these depend on
 * the marker's place in its group.
 */
#include "annotate/numberpaintitem.h"

#include "annotate/numbercounter.h"
#include "annotate/paintscene.h"
#include "utils/images/colorvalues.h"
#include "utils/images/outlinedtext.h"

#include <QDataStream>
#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>

#include <cmath>

namespace {

// Pixel height of the digits at an interface scale of 1.
constexpr double digitSize = 14;

}

NumberPaintItem::NumberPaintItem() : SimplePaintItem(true), m_font(QStringLiteral("Arial"))
{
    m_font.setPixelSize(scaled(digitSize));
    m_font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferQuality | QFont::PreferAntialias));
    // Taken from the height of a digit in the font just set, so the font's size has to be set
    // before.
    m_baseRadius = penUnitScale(Shape::Number) * QFontMetricsF(m_font).boundingRect(u'1').height() * 1.2;
    connect(this, &NumberPaintItem::penWidthChanged, this, &NumberPaintItem::updatePoints);
}

void NumberPaintItem::setNumber(int number)
{
    if (number == m_number)
        return;
    m_number = number;
    updateButtons();
    update();
}

void NumberPaintItem::setGroupId(int id)
{
    if (id == m_groupId)
        return;
    m_groupId = id;
    updateButtons();
    update();
}

void NumberPaintItem::setUp()
{
    SimplePaintItem::setUp();
    // Set after the base class has done its part, so that these flags stand. The restart button is
    // listed here and hidden by updateButtons() where it has no use.
    m_handleFlags = CloseFlag | PlusFlag | MinusFlag | RestartFlag | BottomRightGrip | SelectionFrame;
}

void NumberPaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    SimplePaintItem::startDrawing(scene, scenePos);
    setFillMode(FillMode::PenColorFill);
    // Has to follow the base class: updatePoints() does nothing while there are no points, and
    // otherwise makes them the full circle.
    updatePoints();
}

void NumberPaintItem::load(QDataStream &stream, int version)
{
    SimplePaintItem::load(stream, version);
    if (version <= 183 && !m_loadedSnapshot) {
        // Read and dropped, so that the stream stands at the right place for what follows.
        qint32 formerNumber = 0; // numbers now follow from the history
        stream >> formerNumber;
    }
    // Reads the loaded points, which updatePoints() then overwrites, so the order matters.
    keepRecordedSize();
    updatePoints();
}

// Its points tell the scale of the interface when it was drawn.
void NumberPaintItem::keepRecordedSize()
{
    const bool isCircle = m_points.size() == 2 && m_points[0] == -m_points[1] && m_points[1].x() > 0;
    if (!isCircle)
        return; // an old record
    constexpr double scaleStep = 0.25;
    const double radius = m_points[1].x() / m_penWidth;
    // Rounded to quarters: a recorded radius of 18 against a base radius of 12 at scale 1 gives
    // 1.5. Results outside 1 to 2 are ignored and the present scale stays.
    const double scale = std::round(m_scale * radius / m_baseRadius / scaleStep) * scaleStep;
    if (scale == m_scale || scale < 1 || scale > 2)
        return;
    m_scale = scale;
    m_baseRadius = radius;
    // The small subtraction makes halves round down: at scale 1.25, 17.5 becomes 17 and not 18.
    m_font.setPixelSize(qRound(digitSize * m_scale - 0.01));
}

void NumberPaintItem::updatePoints()
{
    if (m_points.isEmpty())
        return;
    // Qt needs this call before the bounds change, or its index of the scene goes stale.
    prepareGeometryChange();
    const double radius = m_baseRadius * m_penWidth;
    m_points = {QPointF(-radius, -radius), QPointF(radius, radius)};
}

// Plus and minus stop at the ends of the group; only its last marker can start a new one.
void NumberPaintItem::updateButtons()
{
    // Buttons of unselected markers are left out of date; itemChange() brings them up to date on
    // selection.
    if (!isSelected())
        return;
    const PaintScene *scene = paintScene();
    int disabled = 0;
    if (scene) {
        const NumberCounter *counter = scene->numberCounter();
        // In a group that starts at 1 with 3 markers the next number is 4, so 3 is the last. This
        // can change without the marker's own number changing, as when another joins the group.
        const bool isLast = m_number + 1 == counter->nextNumber(m_groupId);
        // Restarting a 1 in a group that starts at 1 would give 1 again.
        const bool isFresh = m_number == 1 && counter->groupStart(m_groupId) == 1;
        m_hiddenButtons = !isLast || isFresh ? RestartFlag : 0;
        if (isLast && counter->groupSize(m_groupId) >= 2)
            disabled |= PlusFlag;
        if (m_number == 1)
            disabled |= MinusFlag;
    }
    m_disabledButtons = disabled;
    update();
}

bool NumberPaintItem::doubleClickButton()
{
    if (m_anchor == AnchorPos::PlusButton) {
        if (!(m_disabledButtons & PlusFlag))
            emit plusClicked();
        // A disabled button still counts as hit, though it sends no signal.
        return true;
    }
    if (m_anchor == AnchorPos::MinusButton) {
        if (!(m_disabledButtons & MinusFlag))
            emit minusClicked();
        return true;
    }
    return false;
}

bool NumberPaintItem::setRect(const QRectF &rect)
{
    const double former = m_penWidth;
    // A width of 60 at a base radius of 15 gives a size factor of 2; the height is ignored.
    setPenWidth(0.5 * rect.width() / m_baseRadius);
    updatePoints(); // also when the size has come to its limit
    return m_penWidth != former;
}

QList<QRectF> NumberPaintItem::sourceRects() const { return {itemRect()}; }

void NumberPaintItem::mouseMoveEvent(QGraphicsSceneMouseEvent *event)
{
    SimplePaintItem::mouseMoveEvent(event);
    // Turns the dragged rectangle into a size factor, which makes the points a circle around the
    // origin again.
    if (isResizing())
        setRect(rect());
}

QVariant NumberPaintItem::itemChange(GraphicsItemChange change, const QVariant &value)
{
    if (change == ItemSelectedHasChanged && scene())
        updateButtons();
    return SimplePaintItem::itemChange(change, value);
}

void NumberPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    if (!isValid() || isItemSceneLacking(this, PaintScene::ShowAnnotations))
        return;

    enum Style { Disc = 0, DiscWithRing = 1, Ring = 2 };
    const QRectF disc = itemRect();
    const double ring = m_penWidth * penUnitScale(shapeCode()) * 1.4 * m_scale;
    // A pen is centred on its outline, so a ring 4 wide is drawn 2 further in and ends at the edge
    // of the disc.
    const QRectF ringRect = disc.adjusted(ring / 2, ring / 2, -ring / 2, -ring / 2);
    const QColor contrast = contrastingTextColor(m_color);

    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    if (m_shapeStyles == DiscWithRing) {
        painter->setPen(QPen(contrast, ring, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        painter->setBrush(m_color);
        painter->drawEllipse(ringRect);
    } else if (m_shapeStyles == Ring) {
        painter->setPen(QPen(m_color, ring, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        painter->setBrush(Qt::NoBrush);
        painter->drawEllipse(ringRect);
    } else {
        painter->setPen(Qt::NoPen);
        painter->setBrush(m_color);
        painter->drawEllipse(disc);
        // For the digits, which are drawn with the pen that is set last. In the plain ring style
        // that is the marker's own colour.
        painter->setPen(contrast);
    }
    paintNumber(painter, disc);
    painter->restore();

    SimplePaintItem::paint(painter, option, widget);
}

void NumberPaintItem::paintNumber(QPainter *painter, const QRectF &disc) const
{
    const double scale = m_penWidth * penUnitScale(shapeCode());
    const QString text = QString::number(m_number);
    QTextLayout layout(text, m_font);
    QTextLayout::FormatRange range;
    range.start = 0;
    range.length = int(text.size());
    applySingleFormatRange(&layout, range, Qt::transparent, false, 0);

    const QRectF bounds = layout.boundingRect();
    painter->scale(scale, scale);
    // The centre is divided by the scale because the painter is already scaled. The caller's
    // restore() takes the scaling back.
    layout.draw(painter, disc.center() / scale - QPointF(bounds.width() / 2, bounds.height() / 2));
}
