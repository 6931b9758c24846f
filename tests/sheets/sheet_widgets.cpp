// Shows the widgets of the program's own, on light and on dark ground. A group of widgets is one function here.

#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/colorbutton.h"
#include "ui/widgets/menubutton.h"

#include <QApplication>
#include <QFormLayout>
#include <QHBoxLayout>
#include <QMenu>
#include <QPainter>

namespace {

void addRow(QFormLayout *form, const QString &name, const QList<QWidget *> &widgets)
{
    auto *row = new QHBoxLayout;
    for (QWidget *widget : widgets)
        row->addWidget(widget);
    row->addStretch();
    form->addRow(name, row);
}

ColorButton *swatch(double scale, const QColor &color, const QColor &second = {}, bool checked = false)
{
    auto *button = new ColorButton;
    button->setCheckable(true);
    button->setChecked(checked);
    button->setColors(color, second);
    button->setSwatchSize(swatchExtent);
    button->setDpiScale(scale);
    return button;
}

void addColorButtons(QFormLayout *form)
{
    for (double scale : {1.0, 1.5, 2.0}) {
        QList<QWidget *> buttons{swatch(scale, QColor(233, 66, 66)),
                                 swatch(scale, QColor(77, 144, 254), {}, true),
                                 swatch(scale, QColor(128, 195, 66, 110)),
                                 swatch(scale, Qt::white),
                                 swatch(scale, Qt::black),
                                 swatch(scale, QColor(255, 199, 0), QColor(77, 144, 254))};
        auto *custom = swatch(scale, QColor(255, 199, 0), {}, true);
        custom->setRainbowCornerVisible(true);
        auto *plain = new ColorButton;
        plain->setColors(QColor(128, 195, 66));
        plain->setSwatchSize(swatchExtent);
        plain->setDpiScale(scale);
        addRow(form, QString("Colour buttons at %1").arg(scale), buttons << custom << plain);
    }
}

void addMenuButtons(QFormLayout *form)
{
    QList<QWidget *> buttons;
    for (int kind : {MenuButton::BottomRightArrow, MenuButton::TopRightCorner}) {
        for (bool flat : {false, true}) {
            auto *button = new MenuButton;
            button->setFixedSize(toolButtonExtent, toolButtonExtent);
            button->setFlat(flat);
            button->setMenu(new QMenu(button));
            button->setArrow(Themer::iconColor());
            button->setArrowKind(kind);
            setButtonIcon(button, icons::save());
            buttons << button;
        }
    }
    addRow(form, "Menu buttons", buttons);
}

void addWheelableButtons(QFormLayout *form)
{
    QList<QWidget *> buttons;
    for (double width : {2.0, 5.0, 11.0, 24.0}) {
        auto *button = new WheelableButton;
        button->setFixedSize(toolButtonExtent, toolButtonExtent);
        setButtonIcon(button, icons::dot(0, {}, width));
        buttons << button;
    }
    addRow(form, "Wheelable buttons", buttons);
}

QImage drawPanel(bool dark)
{
    Themer::setAppDarkMode(dark);
    QWidget panel;
    panel.setPalette(QPalette(dark ? QColor(50, 50, 50) : QColor(242, 242, 242)));
    auto *form = new QFormLayout(&panel);
    form->setContentsMargins(16, 16, 16, 16);
    addColorButtons(form);
    addMenuButtons(form);
    addWheelableButtons(form);
    panel.resize(panel.sizeHint());
    return panel.grab().toImage();
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QImage light = drawPanel(false);
    const QImage dark = drawPanel(true);
    QImage sheet(light.width() + dark.width(), qMax(light.height(), dark.height()), QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    painter.drawImage(0, 0, light);
    painter.drawImage(light.width(), 0, dark);
    painter.end();
    return app.arguments().size() > 1 && sheet.save(app.arguments().at(1)) ? 0 : 1;
}
