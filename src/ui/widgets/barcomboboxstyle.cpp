/*
 * Draws toolbar combo boxes as a rounded frame with a small triangle, and lays out their parts to
 * match. The scale is taken from the widget at each call and nothing is kept in the style, so
 * boxes of different scales can share it. The size hint and the part rectangles use the same gap
 * and arrow space and must change together, or the text no longer fits. The list's rectangle is
 * left to AlignedComboBoxStyle.
 */
#include "ui/widgets/barcomboboxstyle.h"

#include "ui/theme/themer.h"
#include "ui/widgets/cvcombobox.h"

#include <QPainter>
#include <QPainterPath>
#include <QStyleOption>

namespace {

// At a scale of 1
constexpr double boxHeight = 24;
constexpr double contentsGap = 5; // before the icon or the text
constexpr double arrowSpace = 17; // at the end
constexpr double arrowWidth = 7;

// Null and widgets of another class count as scale 1.
double scaleOf(const QWidget *box)
{
    const auto *comboBox = qobject_cast<const CvComboBox *>(box);
    return comboBox ? comboBox->dpiScale() : 1.0;
}

// Exact halves round down: at a scale of 1.5, 5 gives 7 and 17 gives 25.
int scaledTo(const QWidget *box, double length) { return qRound(scaleOf(box) * length - 0.01); }

QColor withAlpha(QColor color, int alpha)
{
    color.setAlpha(alpha);
    return color;
}

} // namespace

void BarComboBoxStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                                          const QWidget *widget) const
{
    if (control != CC_ComboBox) {
        AlignedComboBoxStyle::drawComplexControl(control, option, painter, widget);
        return;
    }
    const double scale = scaleOf(widget);
    const double line = qMax(1, scaledTo(widget, 1));
    // On is the state of a box whose list is open.
    const bool isActive = option->state & (State_MouseOver | State_On);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(isActive ? Themer::highlightColor() : withAlpha(Themer::iconColor(), 90), line));
    painter->setBrush(withAlpha(Qt::white, Themer::isAppDarkMode() ? 20 : 150));
    // The pen is centred on the path, so half its width inwards keeps the whole line inside the
    // box.
    const double margin = line / 2;
    painter->drawRoundedRect(QRectF(option->rect).adjusted(margin, margin, -margin, -margin), 3 * scale, 3 * scale);

    const QRectF arrow = subControlRect(control, option, SC_ComboBoxArrow, widget);
    const double side = arrowWidth * scale;
    // At scale 1 the triangle is 7 wide and 3.5 high around the middle of the arrow's space and
    // points down; fillPath closes the third side.
    QPainterPath triangle(arrow.center() - QPointF(side / 2, side / 4));
    triangle.lineTo(arrow.center() + QPointF(side / 2, -side / 4));
    triangle.lineTo(arrow.center() + QPointF(0, side / 4));
    painter->fillPath(triangle, withAlpha(Themer::iconColor(), 190));
    painter->restore();
}

QRect BarComboBoxStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl subControl,
                                       const QWidget *widget) const
{
    const QRect box = option->rect;
    const int arrow = scaledTo(widget, arrowSpace);
    // QRect::right() is the last pixel inside, hence the 1: in a box 82 wide the arrow's 17 pixels
    // start at 65. visualRect mirrors this for right-to-left layouts, which puts them at 0.
    if (control == CC_ComboBox && subControl == SC_ComboBoxArrow)
        return visualRect(option->direction, box, {box.right() + 1 - arrow, box.top(), arrow, box.height()});
    if (control == CC_ComboBox && subControl == SC_ComboBoxEditField) {
        const int line = qMax(1, scaledTo(widget, 1));
        return visualRect(option->direction, box, box.adjusted(scaledTo(widget, contentsGap), line, -arrow, -line));
    }
    return AlignedComboBoxStyle::subControlRect(control, option, subControl, widget);
}

QSize BarComboBoxStyle::sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &contentsSize,
                                         const QWidget *widget) const
{
    if (type != CT_ComboBox)
        return AlignedComboBoxStyle::sizeFromContents(type, option, contentsSize, widget);
    // The counterpart of the edit field above: a content of 60 gives 60 + 5 + 17 = 82, from which
    // the field gets its 60 back. The lengths are rounded one by one, as there. The height depends
    // on the scale alone, not on the content.
    return {contentsSize.width() + scaledTo(widget, contentsGap) + scaledTo(widget, arrowSpace),
            scaledTo(widget, boxHeight)};
}

int BarComboBoxStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                                QStyleHintReturn *returnData) const
{
    if (hint == SH_ComboBox_Popup)
        return false; // a list below the bar, not a menu over it
    return AlignedComboBoxStyle::styleHint(hint, option, widget, returnData);
}
