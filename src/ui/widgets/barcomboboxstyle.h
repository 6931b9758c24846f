#pragma once

#include "ui/theme/appstyles.h"

// The flat look of the combo boxes in the toolbars, in the colours of the bars and at
// the scale of the box. Serves any number of boxes, which must be CvComboBoxes.
class BarComboBoxStyle : public AlignedComboBoxStyle
{
    Q_OBJECT

public:
    using AlignedComboBoxStyle::AlignedComboBoxStyle;

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                            const QWidget *widget = nullptr) const override;
    QRect subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl subControl,
                         const QWidget *widget = nullptr) const override;
    QSize sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &contentsSize,
                           const QWidget *widget = nullptr) const override;
    int styleHint(StyleHint hint, const QStyleOption *option = nullptr, const QWidget *widget = nullptr,
                  QStyleHintReturn *returnData = nullptr) const override;
};
