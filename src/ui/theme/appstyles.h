#pragma once

#include <QProxyStyle>

// Styles draw the frames of fields a little darker than the window, which can't be seen
// on a dark one.
void keepFramesVisible(QWidget *field);

// The application style: a click on a slider's groove moves the handle there.
class GlobalAppStyle : public QProxyStyle
{
    Q_OBJECT

public:
    using QProxyStyle::QProxyStyle;

    int styleHint(StyleHint hint, const QStyleOption *option = nullptr, const QWidget *widget = nullptr,
                  QStyleHintReturn *returnData = nullptr) const override;
};

// For push buttons that are to be only as wide as their content.
class FitContentPushButtonStyle : public QProxyStyle
{
    Q_OBJECT

public:
    using QProxyStyle::QProxyStyle;

    QSize sizeFromContents(ContentsType type, const QStyleOption *option, const QSize &contentsSize,
                           const QWidget *widget = nullptr) const override;
};

// Opens the list of a combo box at the edges of the row that holds the box.
class AlignedComboBoxStyle : public QProxyStyle
{
    Q_OBJECT

public:
    using QProxyStyle::QProxyStyle;

    QRect subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl subControl,
                         const QWidget *widget = nullptr) const override;
};
