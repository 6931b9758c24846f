/*
 * Builds the controls of the parameter bar and ties them to the setters and signals of PaintBar. A
 * popup is made by createPopup, filled row by row through addPopupRow and handed to its button by
 * attachPopup at the end, when its slider and number edit exist. Slider and setting are connected
 * both ways; for radius and outline width the circle ends because the setter ignores an equal
 * value and QSlider does not report an unchanged one. Entries of the icon combo boxes carry their
 * meaning as item data, which the setters look up by index.
 */
#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "paintbar/sharepalette.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/icons/arrowpath.h"
#include "ui/widgets/colorbutton.h"
#include "ui_paintbar1.h"
#include "utils/system/inputhelpers.h"

#include <QIntValidator>
#include <QMenu>
#include <QTimer>
#include <QWidgetAction>

// What the form of the parameter bar lacks: pens, popups, the entries of the combo
// boxes and the colour board.

namespace {

// In the order of the entries in both arrow boxes. The values are those for the end of the line;
// setupArrowStyles() shifts them for the start.
const int arrowHeads[] = {
    0, ArrowHeadBar, ArrowHeadDot, ArrowHeadDiamond, ArrowHeadNormal, ArrowHeadClean, ArrowHeadFancy, ArrowHeadHollow};

// The same for all toolbars.
const QStringList &fontScales()
{
    // The lambda runs once, at the first call; later calls return the same list.
    static const QStringList scales = [] {
        QStringList texts;
        for (int scale : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 14, 16, 20, 24, 32, 40, 48, 60, 72})
            texts.append(QString::number(scale));
        return texts;
    }();
    return scales;
}

// The value is the entry's user data, which itemData(index) gives back. Icon and text stay empty
// here.
void addIconItem(QComboBox *box, int value) { box->addItem(QIcon(), QString(), value); }

} // namespace

void PaintBar::setupPenButtons()
{
    // A button's index in m_penButtons is its slot, so the buttons must be appended in slot order.
    const int penCount = penSlotCount();
    for (int slot = 0; slot < penCount; ++slot) {
        auto *button = new WheelableButton(m_paramBarForm->group_pen);
        button->setObjectName(QStringLiteral("pb_pen%1").arg(slot));
        button->setFocusPolicy(Qt::NoFocus);
        button->setCheckable(true);
        // Works among the checkable buttons of one parent, here group_pen, so checking one pen
        // releases the former.
        button->setAutoExclusive(true);
        // Inserting at the slot puts the pens in front of whatever the form already has in this
        // layout.
        m_paramBarForm->pensLayout->insertWidget(slot, button);
        m_penButtons.append(button);
    }
}

// Popups and their rows

QMenu *PaintBar::createPopup(QWidget *bar)
{
    auto *popup = new QMenu(bar);
    // Changing the window flags hides a widget, so this is done before the menu is first shown.
    popup->setWindowFlags(popup->windowFlags() | Qt::FramelessWindowHint | Qt::NoDropShadowWindowHint);
    popup->setAttribute(Qt::WA_TranslucentBackground); // round corners
    return popup;
}

// Returns an empty row for the caller to fill. The margins come in unscaled units and are scaled
// here.
QHBoxLayout *PaintBar::addPopupRow(QMenu *menu, const QMargins &margins)
{
    auto *row = new QWidget(m_paramBar);
    auto *layout = new QHBoxLayout(row);
    layout->setContentsMargins(scaled(margins.left()), scaled(margins.top()), scaled(margins.right()),
                               scaled(margins.bottom()));
    // The action takes ownership of the row, while the menu does not own the action; that belongs
    // to this object.
    auto *action = new QWidgetAction(this);
    action->setDefaultWidget(row);
    menu->addAction(action);
    return layout;
}

CvSlider *PaintBar::createSlider(int singleStep, int pageStep)
{
    // The bar is the parent only for now: adding the slider to the layout of a row moves it into
    // that row. The same goes for the captions.
    auto *slider = new CvSlider(Qt::Horizontal, m_paramBar);
    slider->setSingleStep(singleStep);
    slider->setPageStep(pageStep);
    return slider;
}

// The wheel over the caption moves the slider.
CvLabel *PaintBar::createCaption(CvSlider *slider, MenuButton *button)
{
    auto *label = new CvLabel(m_paramBar);
    label->metricsDevice = this;
    // Keeps clicks on the caption from going on to the widgets beneath it.
    label->setAttribute(Qt::WA_NoMousePropagation);
    // Stored as a pointer to the base class, so a reader can ask for QSlider * without knowing
    // CvSlider.
    label->setProperty("WheelProxy", QVariant::fromValue<QSlider *>(slider));
    label->installEventFilter(button);
    return label;
}

CvLineEdit *PaintBar::createNumberEdit(CvSlider *slider)
{
    auto *edit = new CvLineEdit(QString::number(slider->value()), slider);
    edit->metricsDevice = this;
    edit->setContextMenuPolicy(Qt::NoContextMenu);
    // Enough for the outline width, which ends at 40. The opacity slider goes up to 255 and has no
    // number edit. The limit also cuts texts set by code.
    edit->setMaxLength(2);
    edit->setAlignment(Qt::AlignCenter);
    auto *validator = new QIntValidator(edit);
    edit->setValidator(validator);
    // Typing 12 sets the slider to 12, which writes "12" back; the text is the same, so no further
    // signal follows. An empty edit is no number and leaves the slider where it is.
    connect(edit, &QLineEdit::textChanged, slider, [slider](const QString &text) {
        bool isNumber = false;
        const int value = text.toInt(&isNumber);
        if (isNumber)
            slider->setValue(value);
    });
    connect(slider, &QSlider::valueChanged, edit, [edit](int value) { edit->setText(QString::number(value)); });
    connect(slider, &QSlider::rangeChanged, validator, &QIntValidator::setRange);
    return edit;
}

// Contrast colour, white, black and the user's own, which is chosen anew by a click
// on it while it is selected.
QList<ColorButton *> PaintBar::addSwatchRow(QMenu *menu, const std::function<void(int)> &choose)
{
    QHBoxLayout *row = addPopupRow(menu, {5, 4, 4, 0});
    row->setSpacing(scaled(4));
    // Clicks between the swatches stop at the row and do not reach the menu.
    row->parentWidget()->setAttribute(Qt::WA_NoMousePropagation);
    QList<ColorButton *> buttons;
    for (int i = 0; i < 4; ++i) {
        // All four share the row as parent, which makes them one exclusive group, apart from the
        // swatches of other popups.
        auto *button = new ColorButton(row->parentWidget());
        button->setAutoExclusive(true);
        button->setCheckable(true);
        button->setSwatchSize(swatchExtent);
        row->addWidget(button);
        buttons.append(button);
    }
    buttons[0]->setColors(Qt::white, Qt::black);
    buttons[1]->setColors(Qt::white);
    buttons[2]->setColors(Qt::black);
    buttons[3]->setRainbowCornerVisible(true);
    // Checked before the connections are made, so that building the popup does not call choose().
    buttons[0]->setChecked(true);
    for (int i = 0; i < buttons.size(); ++i) {
        // A change toggles two buttons, the old one off and the new one on; only the latter is
        // passed on, which gives one call for each choice.
        connect(buttons[i], &ColorButton::toggled, this, [choose, i](bool on) {
            if (on)
                choose(i);
        });
    }
    return buttons;
}

// The popup belongs to the button only while that is checked.
void PaintBar::attachPopup(MenuButton *button, QMenu *popup, CvSlider *slider, CvLineEdit *edit)
{
    popup->installEventFilter(button);
    // With the focus on the slider the arrow keys change the value as soon as the popup is open.
    connect(popup, &QMenu::aboutToShow, slider, qOverload<>(&QWidget::setFocus));
    connect(popup, &QMenu::aboutToHide, edit, &QLineEdit::deselect);
    button->wheelEnabled = true;
    button->showMenuOnHover = true;
    button->autoCloseMenu = true;
    // The 0.01 pushes halves away from zero: at a uiScale of 1.5 the offsets are qRound(-1.51) =
    // -2 and qRound(-3.01) = -3.
    button->setArrow(Qt::white, {qRound(-uiScale - 0.01), qRound(-2 * uiScale - 0.01)});
    connect(button, &QPushButton::toggled, this, [button, popup](bool on) {
        // Without a menu, a click on the unchecked button just checks it; a QPushButton that has a
        // menu opens it when pressed.
        button->setMenu(on ? popup : nullptr);
        // Only a button under the cursor opens its popup, not one checked from code while the
        // cursor is elsewhere. showMenu() returns only when the menu is closed, so it waits for
        // the next turn of the event loop and does not hold up the other receivers of toggled.
        if (on && isCursorOverWidget(button))
            QTimer::singleShot(0, button, &QPushButton::showMenu);
    });
}

void PaintBar::setupRadiusPopup()
{
    MenuButton *button = m_paramBarForm->pb_rect;
    QMenu *menu = createPopup(m_paramBar);
    m_radiusSlider = createSlider(1, 1);
    // Goes to the radius of the current tool. Dragging to 8 stores 8 and emits
    // penRadiusChanged(8), which finds the slider at 8 already and ends there.
    connect(m_radiusSlider, &QSlider::valueChanged, this, qOverload<int>(&PaintBar::setPenRadius));
    connect(this, &PaintBar::penRadiusChanged, m_radiusSlider, &QSlider::setValue);
    m_radiusLabel = createCaption(m_radiusSlider, button);
    CvLineEdit *edit = createNumberEdit(m_radiusSlider);

    QHBoxLayout *row = addPopupRow(menu, {6, 5, 5, 6});
    row->addWidget(m_radiusLabel);
    row->addWidget(m_radiusSlider);
    row->addWidget(edit);
    attachPopup(button, menu, m_radiusSlider, edit);
}

void PaintBar::setupTextOutlinePopup()
{
    MenuButton *button = m_paramBarForm->pb_outlined;
    QMenu *menu = createPopup(m_paramBar);
    // The modes must stand in the order of the swatches in addSwatchRow(): contrast, white, black,
    // own colour.
    m_outlineColorButtons = addSwatchRow(menu, [this](int index) {
        static constexpr OutlineMode modes[] = {OutlineMode::ContrastOutline, OutlineMode::WhiteOutline,
                                                OutlineMode::BlackOutline, OutlineMode::CustomOutline};
        setOutlineMode(modes[index]);
    });
    connect(m_outlineColorButtons.last(), &ColorButton::clickedWhenChecked, this, &PaintBar::pickCustomOutlineColor);
    connect(this, &PaintBar::outlineColorChanged, this, &PaintBar::updateOutlineColorButtons);

    m_outlineWidthSlider = createSlider(1, 1);
    m_outlineWidthSlider->setRange(0, 40);
    m_outlineWidthSlider->setSizePolicy(QSizePolicy::MinimumExpanding, QSizePolicy::Preferred);
    // The slider counts whole steps, outlineSteps of them to one unit of width. On the way back
    // qRound() turns the product into a whole step again.
    connect(m_outlineWidthSlider, &QSlider::valueChanged, this,
            [this](int value) { setOutlineWidth(value / outlineSteps); });
    connect(this, &PaintBar::outlineWidthChanged, m_outlineWidthSlider,
            [slider = m_outlineWidthSlider](double width) { slider->setValue(qRound(width * outlineSteps)); });
    m_outlineWidthLabel = createCaption(m_outlineWidthSlider, button);
    m_outlineWidthLabel->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Preferred);
    CvLineEdit *edit = createNumberEdit(m_outlineWidthSlider);

    QHBoxLayout *row = addPopupRow(menu, {6, 6, 5, 6});
    row->addWidget(m_outlineWidthLabel);
    // The stretch gives spare width to the slider, while the caption takes no more than its size
    // hint.
    row->addWidget(m_outlineWidthSlider, 1);
    row->addWidget(edit);
    attachPopup(button, menu, m_outlineWidthSlider, edit);
}

void PaintBar::setupTextBackgroundPopup()
{
    MenuButton *button = m_paramBarForm->pb_background;
    QMenu *menu = createPopup(m_paramBar);
    // Same order as the swatches; here the first one stands for a fill derived from the pen
    // colour.
    m_backgroundColorButtons = addSwatchRow(menu, [this](int index) {
        static constexpr FillMode modes[] = {FillMode::PenColorFill, FillMode::WhiteFill, FillMode::BlackFill,
                                             FillMode::CustomFill};
        setFillMode(modes[index]);
    });
    connect(m_backgroundColorButtons.last(), &ColorButton::clickedWhenChecked, this,
            &PaintBar::pickCustomBackgroundColor);
    connect(this, &PaintBar::backgroundColorChanged, this, &PaintBar::updateBackgroundColorButtons);

    m_backgroundAlphaSlider = createSlider(5, 10);
    m_backgroundAlphaSlider->setRange(0, 255);
    connect(m_backgroundAlphaSlider, &QSlider::valueChanged, this, &PaintBar::setBackgroundColorAlpha);
    // While there is no fill the slider ignores the colour and keeps its position.
    connect(this, &PaintBar::backgroundColorChanged, m_backgroundAlphaSlider, [this](const QColor &color) {
        if (params().fillMode != FillMode::NoFill)
            m_backgroundAlphaSlider->setValue(color.alpha());
    });
    m_backgroundAlphaLabel = createCaption(m_backgroundAlphaSlider, button);
    QHBoxLayout *alphaRow = addPopupRow(menu, {6, 4, 5, 4});
    alphaRow->addWidget(m_backgroundAlphaLabel);
    alphaRow->addWidget(m_backgroundAlphaSlider);

    m_textRadiusSlider = createSlider(1, 1);
    // Names the text tool outright, so the value goes there whichever tool is current.
    connect(m_textRadiusSlider, &QSlider::valueChanged, this,
            [this](int radius) { setPenRadius(Shape::Text, radius); });
    connect(this, &PaintBar::penRadiusChanged, m_textRadiusSlider, [this](int radius) {
        if (m_currentShape == Shape::Text) // each tool has a radius of its own
            m_textRadiusSlider->setValue(radius);
    });
    m_textRadiusLabel = createCaption(m_textRadiusSlider, button);
    CvLineEdit *edit = createNumberEdit(m_textRadiusSlider);
    QHBoxLayout *radiusRow = addPopupRow(menu, {6, 4, 5, 6});
    radiusRow->addWidget(m_textRadiusLabel);
    radiusRow->addWidget(m_textRadiusSlider);
    radiusRow->addWidget(edit);

    connect(menu, &QMenu::aboutToShow, this, &PaintBar::checkPopupSliders);
    attachPopup(button, menu, m_textRadiusSlider, edit);
}

// Combo boxes

void PaintBar::setupFontScales()
{
    CvComboBox *box = m_paramBarForm->cbb_fontScale;
    box->useAlignedStyle();
    box->insertItems(0, fontScales());
    box->setFocusPolicy(Qt::NoFocus);
    box->setEditable(true);
    box->setEditReadOnly(true);
    // The box is editable, and without this Return could add entries to the list.
    box->setInsertPolicy(QComboBox::NoInsert);
    box->invertWheel = true;
}

void PaintBar::setupPenStyles()
{
    CvComboBox *box = m_paramBarForm->cbb_penStyle;
    box->useAlignedStyle();
    // The values run from 1 to 5, leaving out Qt::NoPen, which is 0. Index and style thus differ
    // by one, and setPenStyle(int) has to read the item data.
    for (int style = Qt::SolidLine; style <= Qt::DashDotDotLine; ++style)
        addIconItem(box, style);
}

void PaintBar::setupArrowStyles()
{
    CvComboBox *starts = m_paramBarForm->cbb_arrowStartStyle;
    CvComboBox *ends = m_paramBarForm->cbb_arrowEndStyle;
    for (CvComboBox *box : {starts, ends}) {
        box->useAlignedStyle();
        // All heads fit into the open list without scrolling.
        box->setMaxVisibleItems(int(std::size(arrowHeads)));
    }
    // Both boxes have the same heads at the same index, only the bits differ. Thus setArrowHeads()
    // can join a start and an end in one word.
    for (int head : arrowHeads) {
        addIconItem(starts, head << arrowStartShift);
        addIconItem(ends, head);
    }
}

void PaintBar::setupMagnifyStyles()
{
    CvComboBox *box = m_paramBarForm->cbb_magnifyStyle;
    box->useAlignedStyle();
    for (int style = 0; style < 3; ++style)
        addIconItem(box, style);
}

void PaintBar::setupColorBoard()
{
    // Created without a parent; adding it to the layout below gives it to the parameter bar.
    m_colorBoard = new ColorBoard;
    connect(m_colorBoard, &ColorBoard::pickingColor, this, &PaintBar::pickingColor);
    connect(m_colorBoard, &ColorBoard::colorChanged, this, &PaintBar::colorChanged);
    // Queued, so that the layouts have taken in the board's new size before the bar asks for its
    // size hint.
    connect(
        m_colorBoard, &ColorBoard::sizeChanged, m_paramBar, [bar = m_paramBar] { bar->resize(bar->sizeHint()); },
        Qt::QueuedConnection);
    // Listens to the bar's own signal, so changes from the board, passed on by the line above, and
    // those emitted by the bar itself both arrive.
    connect(this, &PaintBar::colorChanged, this, &PaintBar::updateCurrentColor);
    m_paramBarForm->horizontalLayout_6->addWidget(m_colorBoard);
    const SharePalette palette;
    m_colorBoard->setCandidateColors(palette.find(palette.currentSize));
}
