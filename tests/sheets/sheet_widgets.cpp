// Shows the widgets of the program's own, and those of Qt in its style, on light and on dark ground. A group of widgets
// is one function here. QT_ENABLE_HIGHDPI_SCALING=0 QT_FONT_DPI=144 shows them at the scale 1.5.

#include "settings/globals.h"
#include "support/testsettings.h"
#include "ui/icons/icons.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "ui/widgets/colorbutton.h"
#include "ui/widgets/cvcombobox.h"
#include "ui/widgets/cvmenu.h"
#include "ui/widgets/cvwidgets.h"
#include "ui/widgets/menubutton.h"
#include "ui/widgets/multicombobox.h"
#include "ui/widgets/outputoptionswidget.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QFormLayout>
#include <QGroupBox>
#include <QHBoxLayout>
#include <QMenu>
#include <QPainter>
#include <QProgressBar>
#include <QRadioButton>
#include <QSpinBox>
#include <QTemporaryDir>

namespace {

// Puts the widgets side by side, with a stretch at the end that keeps them at the left. Once the
// row is in the form they belong to the form's parent widget and are deleted with it.
void addRow(QFormLayout *form, const QString &name, const QList<QWidget *> &widgets)
{
    auto *row = new QHBoxLayout;
    for (QWidget *widget : widgets)
        row->addWidget(widget);
    row->addStretch();
    form->addRow(name, row);
}

// Creates a button without a parent, which addRow() later places in the form. Leaving out the
// second colour passes an invalid one.
ColorButton *swatch(double scale, const QColor &color, const QColor &second = {}, bool checked = false)
{
    auto *button = new ColorButton;
    // Has to come before setChecked(), which does nothing on a button that can't be checked.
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
        // One row for each scale: plain, checked, translucent, white, black and two-coloured. The
        // button with the rainbow corner and one that can't be checked are added at the end. Only
        // the scale given to the button changes from row to row, the swatch size stays the same.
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
    // Combines both kinds of arrow with raised and flat buttons, which makes four.
    for (int kind : {MenuButton::BottomRightArrow, MenuButton::TopRightCorner}) {
        for (bool flat : {false, true}) {
            auto *button = new MenuButton;
            button->setFixedSize(toolButtonExtent, toolButtonExtent);
            button->setFlat(flat);
            // The menu is a child of its button and so is deleted with it.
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

// Works for any button type that can be created from a text, here check boxes and radio buttons.
template <typename Button> Button *toggle(const QString &text, bool checked, bool enabled = true)
{
    auto *button = new Button(text);
    button->setChecked(checked);
    button->setEnabled(enabled);
    return button;
}

// The first text added to an empty box becomes the current one, so the box shows it without a
// further call.
template <typename Box> Box *filledBox(const QStringList &texts, bool editable = false)
{
    auto *box = new Box;
    box->setEditable(editable);
    box->addItems(texts);
    return box;
}

void addFields(QFormLayout *form)
{
    addRow(form, "Check boxes",
           {toggle<CvCheckBox>("Off", false), toggle<CvCheckBox>("On", true), toggle<CvCheckBox>("Off", false, false),
            toggle<CvCheckBox>("On", true, false)});
    // Radio buttons with the same parent exclude each other, so no more than one in this row can
    // be on.
    addRow(form, "Radio buttons",
           {toggle<QRadioButton>("Off", false), toggle<QRadioButton>("On", true),
            toggle<QRadioButton>("Off", false, false)});
    auto *empty = new CvLineEdit;
    empty->setPlaceholderText("Placeholder");
    addRow(form, "Edits", {new CvLineEdit("Text"), empty, new QSpinBox});

    addRow(form, "Combo boxes", {filledBox<QComboBox>({"Choice"}), filledBox<QComboBox>({"Editable"}, true)});
    auto *flat = filledBox<CvComboBox>({"In a toolbar"});
    auto *number = filledBox<CvComboBox>({"12", "14"}, true);
    // Called for the combo boxes that are meant for toolbars. The two in the row above keep the
    // standard look for comparison.
    flat->useAlignedStyle();
    flat->setMinimumWidth(scaled(110));
    number->useAlignedStyle();
    number->setMinimumWidth(scaled(50));
    addRow(form, "", {flat, number});
    auto *multi = new MultiComboBox;
    multi->addComboBox(2, {"Ctrl", "Shift"});
    multi->addComboBox(2, {"Left click", "Right click"});
    addRow(form, "", {multi});

    auto *slider = new CvSlider(Qt::Horizontal);
    slider->setValue(40);
    slider->setMinimumWidth(scaled(120));
    auto *progress = new QProgressBar;
    progress->setValue(40);
    addRow(form, "Sliders", {slider, progress});

    auto *group = new QGroupBox("Group");
    // Created on the group, so the buttons added to it become children of the group box, which
    // itself goes into the row.
    auto *column = new QHBoxLayout(group);
    column->addWidget(new QPushButton("Button"));
    auto *disabled = new QPushButton("Disabled");
    disabled->setEnabled(false);
    column->addWidget(disabled);
    addRow(form, "Buttons", {group});
}

void addPanels(QFormLayout *form)
{
    auto *menu = new CvMenu;
    // The text after the tab is shown as the shortcut in a column of its own. It is text only and
    // sets no shortcut.
    menu->addAction(icons::pin(), "Entry\tCtrl+P");
    for (bool on : {false, true}) {
        QAction *action = menu->addAction(on ? "Checked" : "Not checked");
        action->setCheckable(true);
        action->setChecked(on);
    }
    menu->addSeparator();
    menu->addAction("Disabled")->setEnabled(false);
    // A menu is a popup window by default. As a plain widget it can stand in the row and be
    // grabbed along with the panel.
    menu->setWindowFlags(Qt::Widget);
    addRow(form, "Menu, options", {menu, new OutputOptionsWidget});
}

// Sets mode and palette before it creates any widget, because some colours are read while the
// widgets are built, as Themer::iconColor() in addMenuButtons(). The palette is changed for dark
// only and not put back, so the light panel has to be drawn first.
QImage drawPanel(bool dark)
{
    Themer::setAppDarkMode(dark);
    if (dark)
        QApplication::setPalette(QPalette(QColor(50, 50, 50)));
    QWidget panel;
    auto *form = new QFormLayout(&panel);
    form->setContentsMargins(16, 16, 16, 16);
    addColorButtons(form);
    addMenuButtons(form);
    addWheelableButtons(form);
    addFields(form);
    addPanels(form);
    // The panel is never shown, so it gets its size here, from the layout. grab() also draws
    // hidden widgets, and the panel takes its children with it when the function returns.
    panel.resize(panel.sizeHint());
    return panel.grab().toImage();
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    const QTemporaryDir folder;
    initTestSettings(folder.path());
    // The scale comes first, then the sizes that depend on it, and both before the first widget,
    // since swatch() and the tool buttons read them when they are created.
    uiScale = iconUiScale = uiScaleOf(nullptr);
    smallIconExtent = scaled(16);
    // Rounds down to an even number, as for the swatches below: 39 becomes 38.
    toolButtonExtent = scaled(32) & ~1;
    swatchExtent = scaled(26) & ~1;
    QApplication::setStyle(new GlobalAppStyle);
    Themer::setThemeColor(systemAccentColor());
    const QImage light = drawPanel(false);
    const QImage dark = drawPanel(true);
    // The panels can differ in height, so the sheet takes the larger one, and white fills what is
    // left below the shorter.
    QImage sheet(light.width() + dark.width(), qMax(light.height(), dark.height()), QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    painter.drawImage(0, 0, light);
    painter.drawImage(light.width(), 0, dark);
    painter.end();
    // Without a file name the panels are drawn but not saved, and the exit code is 1.
    return app.arguments().size() > 1 && sheet.save(app.arguments().at(1)) ? 0 : 1;
}
