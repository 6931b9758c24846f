/*
 * Proxy styles that correct single answers of the style below them and pass on the rest. For
 * frames, the application style hands the base style a copy of the option with another window
 * colour, and only when hidesFrames() finds the dark mode together with the Fusion style. Sizes
 * start from the base style's result and are then adjusted to the text. The two smaller styles
 * change one thing each: the width of push buttons and the place of a combo box's list.
 */
#include "ui/theme/appstyles.h"

#include "settings/globals.h"
#include "ui/theme/themer.h"

#include <QPainter>
#include <QStyleOption>
#include <QWidget>

namespace {

// The base style derives the frame's colour from the window colour, so a mid grey there yields a
// frame that shows. The template copies the full option type; a copy as plain QStyleOption would
// cut off the fields that the base style reads. The caller's option stays as it is.
template <typename Option> Option withVisibleFrame(const Option &option)
{
    Option result = option;
    result.palette.setColor(QPalette::Window, QColor(150, 150, 150));
    return result;
}

} // namespace

int GlobalAppStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                              QStyleHintReturn *returnData) const
{
    // The answer is a mask of mouse buttons, not a yes or no.
    if (hint == SH_Slider_AbsoluteSetButtons)
        return Qt::LeftButton;
    if (hint == SH_Menu_Scrollable)
        return true; // what doesn't fit on the screen would come in columns
    return QProxyStyle::styleHint(hint, option, widget, returnData);
}

// The usual style draws frames a little darker than the window, which can't be seen on a dark one.
bool GlobalAppStyle::hidesFrames() const { return Themer::isAppDarkMode() && baseStyle()->inherits("QFusionStyle"); }

void GlobalAppStyle::drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                                   const QWidget *widget) const
{
    // Calls the base class by name; an unqualified call would come back to this method and never
    // end.
    const auto draw = [&](const QStyleOption &drawn) { QProxyStyle::drawPrimitive(element, &drawn, painter, widget); };
    const bool isMark = element == PE_IndicatorCheckBox || element == PE_IndicatorRadioButton;
    // The casts give null for an option of another type, and for null, so such calls reach the
    // plain branch at the end with their option unchanged.
    const auto *button = qstyleoption_cast<const QStyleOptionButton *>(option);
    const auto *frame = qstyleoption_cast<const QStyleOptionFrame *>(option);
    if (isMark && button && hidesFrames())
        draw(withVisibleFrame(*button));
    else if (element == PE_FrameLineEdit && frame && hidesFrames())
        draw(withVisibleFrame(*frame));
    else
        QProxyStyle::drawPrimitive(element, option, painter, widget);
}

// So it is with the lines between the entries of a menu.
void GlobalAppStyle::drawControl(ControlElement element, const QStyleOption *option, QPainter *painter,
                                 const QWidget *widget) const
{
    constexpr double margin = 5;
    constexpr int opacity = 60;
    const auto *entry = qstyleoption_cast<const QStyleOptionMenuItem *>(option);
    // Separators with a text are section titles and are left to the base style.
    const bool isLine = element == CE_MenuItem && entry && entry->text.isEmpty() &&
                        entry->menuItemType == QStyleOptionMenuItem::Separator;
    if (!isLine || !hidesFrames()) {
        QProxyStyle::drawControl(element, option, painter, widget);
        return;
    }
    QColor color = entry->palette.color(QPalette::Text);
    color.setAlpha(opacity);
    // The line is one pixel high in the middle of the entry and stops short of both edges: with a
    // scaled margin of 5, an entry 200 wide gets a line of 190.
    const QRect area = entry->rect.adjusted(scaled(margin), 0, -scaled(margin), 0);
    painter->fillRect(area.left(), area.center().y(), area.width(), 1, color);
}

void GlobalAppStyle::drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                                        const QWidget *widget) const
{
    const auto draw = [&](const QStyleOptionComplex &drawn) {
        QProxyStyle::drawComplexControl(control, &drawn, painter, widget);
    };
    const auto *spinBox = qstyleoption_cast<const QStyleOptionSpinBox *>(option);
    const auto *comboBox = qstyleoption_cast<const QStyleOptionComboBox *>(option);
    // Scroll bars and dials use the same option type, so the control has to be checked as well.
    const auto *slider = control == CC_Slider ? qstyleoption_cast<const QStyleOptionSlider *>(option) : nullptr;
    if (spinBox && hidesFrames())
        draw(withVisibleFrame(*spinBox));
    else if (comboBox && comboBox->editable && hidesFrames())
        draw(withVisibleFrame(*comboBox));
    else if (slider && hidesFrames())
        draw(withVisibleFrame(*slider));
    else
        QProxyStyle::drawComplexControl(control, option, painter, widget);
}

// The usual style counts with an arrow of the smallest size, and the box without the room around the letters.
QSize GlobalAppStyle::sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &contentsSize,
                                       const QWidget *widget) const
{
    const QSize size = QProxyStyle::sizeFromContents(type, option, contentsSize, widget);
    const auto *button = type == CT_PushButton ? qstyleoption_cast<const QStyleOptionButton *>(option) : nullptr;
    if (button && (button->features & QStyleOptionButton::HasMenu))
        return size + QSize(button->fontMetrics.averageCharWidth(), 0); // or the arrow touches the text
    const auto *comboBox = qstyleoption_cast<const QStyleOptionComboBox *>(option);
    if (type != CT_ComboBox || !comboBox)
        return size;
    // While a size is being worked out, the option's rectangle is not the one in question. The
    // copy gets the proposed size, and subControlRect then tells how much of it is left for the
    // text.
    QStyleOptionComboBox sized = *comboBox;
    sized.rect = QRect(QPoint(), size);
    const int textMargins = 2 + comboBox->fontMetrics.height() / 4;
    // With a font height of 16 the margins are 2 + 4 = 6. If the edit field is 98 wide, 92 remain
    // for the text, and a content of 100 makes the box 8 wider. A box with room to spare is never
    // made narrower.
    const int textWidth = subControlRect(CC_ComboBox, &sized, SC_ComboBoxEditField, widget).width() - textMargins;
    return size + QSize(qMax(0, contentsSize.width() - textWidth), 0);
}

QSize FitContentPushButtonStyle::sizeFromContents(ContentsType type, const QStyleOption *option,
                                                  const QSize &contentsSize, const QWidget *widget) const
{
    // The height stays that of the base style; only the width is replaced below.
    QSize size = QProxyStyle::sizeFromContents(type, option, contentsSize, widget);
    // The common rule is the content with its margins; the other styles add a minimum width.
    if (type == CT_PushButton && qstyleoption_cast<const QStyleOptionButton *>(option))
        size.setWidth(QCommonStyle::sizeFromContents(type, option, contentsSize, widget).width());
    return size;
}

QRect AlignedComboBoxStyle::subControlRect(ComplexControl control, const QStyleOptionComplex *option,
                                           SubControl subControl, const QWidget *widget) const
{
    QRect rect = QProxyStyle::subControlRect(control, option, subControl, widget);
    const auto *box = qstyleoption_cast<const QStyleOptionComboBox *>(option);
    const QWidget *row = widget ? widget->parentWidget() : nullptr;
    // Without a parent there is no row to align with. Editable boxes and all other parts keep the
    // usual rectangle.
    if (control != CC_ComboBox || subControl != SC_ComboBoxListBoxPopup || !box || box->editable || !row)
        return rect;
    // The rectangle is in the box's coordinates, the geometries in those of the parents. For a row
    // at 0 that is 34 high and a box in it at 5 that is 24 high, the top moves from 0 to -5 and
    // the bottom from 23 to 23 + 33 - 28 = 28, the row's edges as seen from the box.
    rect.setTop(rect.top() - (widget->geometry().top() + row->geometry().top()));
    rect.setBottom(rect.bottom() + row->geometry().bottom() - widget->geometry().bottom());
    return rect;
}
