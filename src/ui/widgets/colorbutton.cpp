#include "ui/widgets/colorbutton.h"

#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "utils/images/imagedecoration.h"

#include <QApplication>
#include <QDrag>
#include <QLinearGradient>
#include <QMimeData>
#include <QMouseEvent>
#include <QPainter>
#include <QPointer>
#include <QStyleOption>

ColorButton::ColorButton(QWidget *parent) : WheelableButton(parent), m_dpiScale(uiScale)
{
    wheelEnabled = false;
    setAutoDefault(false); // Enter in a field beside it opens no color dialog
    setAttribute(Qt::WA_Hover);
}

// A drag whose object dies with the button would never end.
ColorButton::~ColorButton()
{
    if (auto *drag = findChild<QDrag *>()) {
        drag->setParent(nullptr); // deletes itself
        QDrag::cancel();
    }
}

void ColorButton::setColors(const QColor &main, const QColor &second)
{
    if (!main.isValid())
        return;
    const QColor previous = color();
    m_mainColor = main;
    m_secondColor = second;
    update();
    if (color() != previous)
        emit colorChanged(color());
}

QColor ColorButton::color() const { return m_secondColor.isValid() ? QColor() : m_mainColor; }

void ColorButton::setDropMode(int mode)
{
    m_dropMode = mode;
    setAcceptDrops(mode != NoDrops);
}

void ColorButton::setPadding(int padding)
{
    m_padding = padding;
    update();
}

void ColorButton::setDpiScale(double scale)
{
    m_dpiScale = scale;
    updateFixedSize();
}

void ColorButton::setSwatchSize(int size)
{
    if (m_swatchSize == size)
        return;
    m_swatchSize = size;
    updateFixedSize();
}

void ColorButton::setRainbowCornerVisible(bool visible)
{
    if (m_rainbowCornerVisible == visible)
        return;
    m_rainbowCornerVisible = visible;
    update();
}

void ColorButton::updateFixedSize()
{
    setFlat(true);
    const int side = qRound(m_dpiScale / uiScale * m_swatchSize);
    setFixedSize(side, side);
    update();
}

int ColorButton::borderWidth() const { return qRound(m_dpiScale - 0.01); }

QPen ColorButton::borderPen() const
{
    return QPen(Themer::swatchBorderColor(), borderWidth(), Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
}

// A checkable swatch leaves room for its selection frame; the hovered one grows.
double ColorButton::swatchInset() const
{
    QStyleOption option;
    option.initFrom(this);
    const bool hovered = option.state & QStyle::State_MouseOver;
    if (!isCheckable())
        return hovered ? 0 : borderWidth();
    const int frame = qRound(3 * m_dpiScale - 0.01);
    return hovered && !isChecked() ? frame : frame + borderWidth();
}

void ColorButton::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    const double margin = borderWidth() / 2.0 + m_padding;
    const QRectF outer = QRectF(rect()).adjusted(margin, margin, -margin, -margin);
    if (isCheckable() && isChecked()) {
        painter.setPen(borderPen());
        painter.drawRect(outer);
    }

    const double inset = swatchInset();
    const QRectF swatch = outer.adjusted(inset, inset, -inset, -inset);
    if (m_mainColor.alpha() < 255)
        painter.fillRect(swatch, QBrush(checkerBoardPixmap(qRound(0.2 * swatch.width()), false)));
    paintColors(&painter, swatch);
    if (m_rainbowCornerVisible)
        paintRainbowCorner(&painter, swatch);
    painter.setPen(borderPen());
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(swatch);
}

void ColorButton::paintColors(QPainter *painter, const QRectF &rect) const
{
    painter->setPen(Qt::NoPen);
    if (!m_secondColor.isValid()) {
        painter->setBrush(m_mainColor);
        painter->drawRect(rect);
        return;
    }
    painter->setBrush(m_mainColor);
    painter->drawPolygon(QPolygonF({rect.topLeft(), rect.topRight(), rect.bottomLeft()}));
    painter->setBrush(m_secondColor);
    painter->drawPolygon(QPolygonF({rect.bottomRight(), rect.topRight(), rect.bottomLeft()}));
}

void ColorButton::paintRainbowCorner(QPainter *painter, const QRectF &rect) const
{
    const double side = 0.38 * rect.width();
    const QPointF corner = rect.bottomRight() - QPointF(0.5, 0.5);
    const QPointF above = corner - QPointF(0, side);
    const QPointF left = corner - QPointF(side, 0);

    QLinearGradient rainbow(left, above);
    rainbow.setSpread(QGradient::RepeatSpread);
    constexpr int steps = 6;
    for (int i = 0; i <= steps; ++i)
        rainbow.setColorAt(double(i) / steps, QColor::fromHslF(float(i) / steps, 0.95f, 0.5f));
    painter->setPen(QPen(Qt::black, 0.5 * m_dpiScale));
    painter->setBrush(rainbow);
    painter->drawPolygon(QPolygonF({corner, above, left}));
}

void ColorButton::mousePressEvent(QMouseEvent *event)
{
    if (event->button() == Qt::LeftButton)
        m_pressPos = event->position().toPoint();
    if (isChecked()) {
        const QPointer<ColorButton> self(this);
        emit clickedWhenChecked(); // opens a dialog
        if (!self)
            return;
    }
    WheelableButton::mousePressEvent(event);
}

void ColorButton::mouseMoveEvent(QMouseEvent *event)
{
    const QPoint distance = event->position().toPoint() - m_pressPos;
    if (dragEnabled && event->buttons() == Qt::LeftButton &&
        distance.manhattanLength() >= QApplication::startDragDistance()) {
        const QPointer<ColorButton> self(this);
        startColorDrag();
        if (!self)
            return;
    }
    QPushButton::mouseMoveEvent(event); // a drag across a swatch isn't a wheel step
}

QPixmap ColorButton::dragPixmap() const
{
    const QSize base = dragPixmapSize.width() > 0 && dragPixmapSize.height() > 0 ? dragPixmapSize : iconSize();
    const double scale = m_dpiScale / uiScale;
    const QSize size(qRound(base.width() * scale), qRound(base.height() * scale));
    QPixmap pixmap(qRound(size.width() * appDevicePixelRatio), qRound(size.height() * appDevicePixelRatio));
    pixmap.setDevicePixelRatio(appDevicePixelRatio);
    pixmap.fill(Qt::transparent);

    QPainter painter(&pixmap);
    painter.setPen(borderPen());
    painter.setBrush(QColor(m_mainColor.rgb()));
    const double inset = 1.5 * borderWidth();
    painter.drawRect(QRectF(QPointF(), size).adjusted(inset, inset, -inset, -inset));
    return pixmap;
}

void ColorButton::startColorDrag()
{
    auto *data = new QMimeData;
    data->setColorData(m_mainColor);
    auto *drag = new QDrag(this);
    drag->setMimeData(data);
    drag->setPixmap(dragPixmap());
    const int hotSpot = qRound(4 * m_dpiScale - 0.01);
    drag->setHotSpot({hotSpot, hotSpot});
    drag->exec(Qt::CopyAction);
}

void ColorButton::dragEnterEvent(QDragEnterEvent *event)
{
    if (m_dropMode == NoDrops || !event->mimeData()->hasColor() || event->source() == this)
        return;
    event->acceptProposedAction();
    update();
}

void ColorButton::dragLeaveEvent(QDragLeaveEvent *) { update(); }

void ColorButton::dropEvent(QDropEvent *event)
{
    if (event->mimeData()->hasColor()) {
        auto *source = qobject_cast<ColorButton *>(event->source());
        if (m_dropMode == SwapDrops && source && source->parentWidget() == parentWidget() &&
            source->m_dropMode == SwapDrops)
            source->setColors(color());
        if (m_dropMode != NoDrops) {
            setColors(event->mimeData()->colorData().value<QColor>());
            event->acceptProposedAction();
        }
    }
    update();
}
