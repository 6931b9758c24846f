#include "ui/theme/appstyles.h"

#include "ui/theme/themer.h"

#include <QStyleOption>
#include <QWidget>

void keepFramesVisible(QWidget *field)
{
    if (!Themer::isAppDarkMode())
        return;
    QPalette palette = field->palette();
    palette.setColor(QPalette::Window, QColor(150, 150, 150));
    field->setPalette(palette);
}

int GlobalAppStyle::styleHint(StyleHint hint, const QStyleOption *option, const QWidget *widget,
                              QStyleHintReturn *returnData) const
{
    if (hint == SH_Slider_AbsoluteSetButtons)
        return Qt::LeftButton;
    return QProxyStyle::styleHint(hint, option, widget, returnData);
}

QSize FitContentPushButtonStyle::sizeFromContents(ContentsType type, const QStyleOption *option,
                                                  const QSize &contentsSize, const QWidget *widget) const
{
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
    if (control != CC_ComboBox || subControl != SC_ComboBoxListBoxPopup || !box || box->editable || !row)
        return rect;
    rect.setTop(rect.top() - (widget->geometry().top() + row->geometry().top()));
    rect.setBottom(rect.bottom() + row->geometry().bottom() - widget->geometry().bottom());
    return rect;
}
