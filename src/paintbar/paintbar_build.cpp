/*
 * Builds the two bars of the paint tools and wires their widgets to the setters of PaintBar. The
 * PaintBar widget itself stays hidden at zero size and acts as the controller of both bars, which
 * are children of the host widget. A click, a wheel turn or a new selection calls a setter; the
 * change signals of the setters are gathered into parameterChanged, and some of them also lead
 * back to widgets. The constructor depends on its order: the forms come first, then the popups and
 * button lists, then the connections, and last the theme and the texts that need those widgets.
 */
#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "platform/services/shareui.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/widgets/outputoptionswidget.h"
#include "ui/widgets/tipbadge.h"
#include "ui_paintbar0.h"
#include "ui_paintbar1.h"

#include <QKeyEvent>
#include <QMenu>
#include <QWidgetAction>

namespace {

constexpr Tip penWidthTip = 2;
constexpr Tip lineToolTip = 4;
constexpr Tip effectTip = 8;

} // namespace

PaintBar::PaintBar(QWidget *host, Qt::WindowFlags flags)
    : QWidget(host), m_toolBarForm(new Ui_paintbar0), m_paramBarForm(new Ui_paintbar1), m_hostWidget(host),
      m_barScale(uiScale)
{
    Q_CHECK_PTR(host);
    // Without WindowDoesNotAcceptFocus, a click on a bar that is a window of its own would take
    // the keyboard focus from the host.
    const Qt::WindowFlags barFlags = flags | Qt::WindowDoesNotAcceptFocus | Qt::MSWindowsFixedSizeDialogHint;
    m_toolBar = new QWidget(host, barFlags);
    m_paramBar = new QWidget(host, barFlags);

    connect(Themer::instance(), &Themer::themeColorChanged, this, &PaintBar::applyThemeColor);
    connect(Themer::instance(), &Themer::updateLanguage, this, &PaintBar::retranslateUi);
    connect(Themer::instance(), &Themer::appDarkModeChanged, this, &PaintBar::updateBarStyle);
    connect(this, &PaintBar::effectChanged, this, &PaintBar::updateSlidersStyle);
    // setEffect emits effectChanged before effectLevelChanged, so the slider has the range of the
    // new effect before its value is set. The other way round, a slider still ranging from 3 to 24
    // would clamp a level of 300 to 24.
    connect(this, &PaintBar::effectChanged, this, &PaintBar::updateEffectLevelWidget);

    // Nothing is drawn here: what the user sees are m_toolBar and m_paramBar.
    setFixedSize(0, 0);
    m_toolBarForm->setupUi(m_toolBar);
    m_paramBarForm->setupUi(m_paramBar);
    m_paramBarForm->cbb_fontFamily->useAlignedStyle();
    // Its width is fixed: there is no need to measure the name of every font.
    m_paramBarForm->cbb_fontFamily->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    setupPenButtons();
    setupRadiusPopup();
    setupTextBackgroundPopup();
    setupTextOutlinePopup();
    setupFontScales();
    setupPenStyles();
    setupArrowStyles();
    setupMagnifyStyles();
    setupOutputOptions();
    // m_penButtons must be filled by now: the badges take its first element, and connectPenButtons
    // below loops over it.
    showTipBadges();
    setupToolButtons();
    connectParameterWidgets();
    setupBarWindow(m_toolBar);
    setupBarWindow(m_paramBar);

    // The button is hidden but stays the first entry of m_toolButtons, so that the others keep
    // their place against shapeToolOrder.
    m_toolBarForm->pb_none->hide();
    enableUndo(false);
    enableRedo(false);
    // The layout then goes by the slider's real rectangle instead of the one the style reports,
    // which may leave out a margin.
    m_paramBarForm->hs_effectLevel->setAttribute(Qt::WA_LayoutUsesWidgetRect);
    m_paramBarForm->lb_effectLevelLabel->metricsDevice = this;
    m_paramBarForm->lb_effectLevelLabel->wheelable = true;
    setupColorBoard();
    // The signal of the Themer tells of later changes, so the colour in force at the start is
    // fetched here.
    applyThemeColor(Themer::themeColor());
    setupIconSignals();
    refreshIcons();
    if (!Settings::instance()->value(keys::interfaceShowShareButton).toBool() || !ShareUI::isAvailable())
        m_toolBarForm->pb_share->hide();
    // This writes to the labels of the popups without a null check, so it has to come after the
    // popups are set up.
    updateTooltips();
    // An explicit hide also keeps Qt from showing this child together with its host.
    hide();
}

PaintBar::~PaintBar() = default;

// The keys are for the view.
void PaintBar::keyPressEvent(QKeyEvent *event) { event->ignore(); }
// Qt hands an ignored key event on to the parent widget, which here is the host.
void PaintBar::keyReleaseEvent(QKeyEvent *event) { event->ignore(); }

// Those of an open popup would end at a bar that is a window of its own.
bool PaintBar::eventFilter(QObject *watched, QEvent *event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    // A bar that is a plain child of the host needs no help, since Qt passes its unused keys up to
    // the parent, but that passing stops at a window. The cast holds as long as the filter is
    // installed on widgets, as setupBarWindow does.
    if (!isKey || !static_cast<QWidget *>(watched)->isWindow())
        return QWidget::eventFilter(watched, event);
    // sendEvent delivers at once and leaves the event with its owner. Returning true afterwards
    // keeps the bar from handling the same key a second time.
    QCoreApplication::sendEvent(m_hostWidget, event);
    return true;
}

// Runs for both bars, whether they are windows or children of the host. A child would otherwise
// take over the cursor of the host and pass it the clicks that fall between the buttons; a window
// would be activated when it is shown.
void PaintBar::setupBarWindow(QWidget *bar)
{
    bar->installEventFilter(this);
    bar->setCursor(Qt::ArrowCursor);
    bar->setAttribute(Qt::WA_NoMousePropagation);
    bar->setAttribute(Qt::WA_ShowWithoutActivating);
}

void PaintBar::setupOutputOptions()
{
    MenuButton *button = m_toolBarForm->pb_more;
    // Used for the starting state and again when the setting changes, so that the visibility and
    // the look of the button are updated together.
    const auto offer = [this, button] {
        button->setVisible(offersOutputOptions());
        updateOutputOptionsButton();
    };
    // The button is the context object: the connection ends with it, so the lambda can't use a
    // deleted button.
    connect(Settings::instance(), &Settings::settingUpdated, button, [offer](const QString &key) {
        if (key == keys::interfaceHideOutputOptions)
            offer();
    });
    m_outputOptions = new OutputOptionsWidget(m_toolBar);
    m_outputOptions->setMetricsDevice(m_toolBar);
    connect(m_outputOptions, &OutputOptionsWidget::pickingColor, this, &PaintBar::pickingColor);
    connect(m_outputOptions, &OutputOptionsWidget::shadowToggled, this, &PaintBar::updateOutputOptionsButton);
    connect(m_outputOptions, &OutputOptionsWidget::borderToggled, this, &PaintBar::updateOutputOptionsButton);
    connect(this, &PaintBar::dpiChanged, m_outputOptions, &OutputOptionsWidget::updateSize);

    auto *action = new QWidgetAction(m_toolBar);
    // The action becomes the owner of the widget and is itself owned by the tool bar, so neither
    // needs to be deleted by hand.
    action->setDefaultWidget(m_outputOptions);
    m_outputOptionsMenu = createPopup(m_toolBar);
    m_outputOptionsMenu->addAction(action);

    button->wheelEnabled = false;
    button->setMenu(m_outputOptionsMenu);
    button->showMenuOnHover = true;
    button->autoCloseMenu = true;
    button->setArrowKind(MenuButton::TopRightCorner);
    // The button also sees the events of its menu, which it wouldn't get otherwise, as an open
    // popup receives the mouse events itself.
    m_outputOptionsMenu->installEventFilter(button);
    offer();
}

// Pairs the buttons with their tools by position: button i selects shapeToolOrder[i]. The list
// below and shapeToolOrder must therefore keep the same order, and a button added here needs an
// entry there, or the loop reads past its end.
void PaintBar::setupToolButtons()
{
    const Ui_paintbar0 &ui = *m_toolBarForm;
    m_toolButtons = {ui.pb_none,   ui.pb_rectEllipse, ui.pb_arrow,  ui.pb_pencil,  ui.pb_highlight,
                     ui.pb_mosaic, ui.pb_text,        ui.pb_number, ui.pb_magnify, ui.pb_eraser};
    for (int i = 0; i < m_toolButtons.size(); ++i) {
        const int tool = shapeToolOrder[i];
        connect(m_toolButtons[i], &QPushButton::clicked, this, [this, tool] { setShape(tool); });
    }
    connect(ui.pb_undo, &QPushButton::clicked, this, &PaintBar::undoClicked);
    connect(ui.pb_redo, &QPushButton::clicked, this, &PaintBar::redoClicked);

    // An output button differs from the next by its flags alone, so a new one takes a single row.
    // Cancel asks for an output with no destination.
    const std::pair<QPushButton *, DestinationFlags> outputs[] = {
        {ui.pb_cancel, {}},
        {ui.pb_save, DestinationFlag::FileDialog},
        {ui.pb_copy, DestinationFlag::Clipboard},
        {ui.pb_pin, DestinationFlag::Pin},
        {ui.pb_done, DestinationFlag::Success},
        {ui.pb_share, DestinationFlag::Share},
        {ui.pb_ocr, DestinationFlag::OcrToClipboard},
    };
    // The flags are copied into the lambda because the table is gone when the function returns.
    // The form "flags = flags" is needed since C++17 lambdas can't capture a structured binding
    // directly.
    for (const auto &[button, flags] : outputs)
        connect(button, &QPushButton::clicked, this, [this, flags = flags] { requestOutput(flags); });
}

// Connections

void PaintBar::connectParameterWidgets()
{
    connectPenButtons();
    connectFillButtons();
    connectStyleWidgets();
    connectTextWidgets();
    connectEffectWidgets();
    connectParameterSignals();
}

void PaintBar::connectPenButtons()
{
    // The wheel changes the pen under the pointer, which need not be the selected one. The shape
    // is read when the wheel turns, so one connection serves whichever tool is current. With a
    // step of 0.5, two steps up from a width of 3 ask for 3 + 2 * 0.5 = 4.
    for (int slot = 0; slot < m_penButtons.size(); ++slot) {
        connect(m_penButtons[slot], &QPushButton::clicked, this, [this, slot] { selectPen(slot); });
        connect(m_penButtons[slot], &WheelableButton::wheeled, this, [this, slot](int steps) {
            const double width = penWidthAt(m_currentShape, slot) + steps * penWidthStep(m_currentShape);
            setPenWidthAt(m_currentShape, slot, width);
        });
    }
}

// Where there are two fill buttons, each also chooses its shape.
void PaintBar::connectFillButtons()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    // toggled is also emitted when code sets the check state, and m_checkingWidgets holds back the
    // setters in that case. Checking a button sets its fill and its sub-shape. Unchecking one sets
    // NoFill; for the buttons that stand for the rectangle it also sets Rectangle, while the
    // ellipse button leaves the sub-shape as it was.
    const auto fillWith = [this](FillMode mode, SubShape subShape, bool on) {
        if (m_checkingWidgets)
            return;
        setFillMode(on ? mode : FillMode::NoFill);
        // isHidden asks about the button itself. isVisible would also be false while the whole bar
        // is not shown.
        if (!m_paramBarForm->pb_ellipseFill->isHidden() && (on || subShape == SubShape::Rectangle))
            setSubShape(subShape);
    };
    connect(ui.pb_rectFill, &QPushButton::toggled, this,
            [fillWith](bool on) { fillWith(FillMode::PenColorFill, SubShape::Rectangle, on); });
    connect(ui.pb_strokeFill, &QPushButton::toggled, this,
            [fillWith](bool on) { fillWith(FillMode::TranslucentFill, SubShape::Rectangle, on); });
    connect(ui.pb_ellipseFill, &QPushButton::toggled, this,
            [fillWith](bool on) { fillWith(FillMode::PenColorFill, SubShape::Ellipse, on); });
}

void PaintBar::connectStyleWidgets()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    connect(ui.pb_rect, &MenuButton::wheeled, this,
            [this](int steps) { setPenRadius(params().penRadius + steps * penRadiusStep()); });
    // clicked comes from the user, not from setChecked, so these buttons can be checked to match
    // the parameters without calling the setters again.
    connect(ui.pb_rect, &QPushButton::clicked, this, [this] { setSubShape(SubShape::Rectangle); });
    connect(ui.pb_ellipse, &QPushButton::clicked, this, [this] { setSubShape(SubShape::Ellipse); });
    connect(ui.pb_filledNumber, &QPushButton::clicked, this, [this] { setShapeStyles(0); });
    connect(ui.pb_strokeFilledNumber, &QPushButton::clicked, this, [this] { setShapeStyles(1); });
    connect(ui.pb_strokeNumber, &QPushButton::clicked, this, [this] { setShapeStyles(2); });
    // currentIndexChanged is also emitted when code changes the index, and with -1 when the box
    // loses its selection. The setters get that number as it is.
    connect(ui.cbb_arrowEndStyle, &QComboBox::currentIndexChanged, this, &PaintBar::setArrowEndStyle);
    connect(ui.cbb_arrowStartStyle, &QComboBox::currentIndexChanged, this, &PaintBar::setArrowStartStyle);
    connect(ui.cbb_magnifyStyle, &QComboBox::currentIndexChanged, this, &PaintBar::setMagnifyStyle);
    connect(ui.cbb_penStyle, &QComboBox::currentIndexChanged, this, qOverload<int>(&PaintBar::setPenStyle));
    connect(ui.pb_arrowToggle, &QPushButton::clicked, this, &PaintBar::switchSubShape);
}

void PaintBar::connectTextWidgets()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    connect(ui.cbb_fontFamily, &QComboBox::currentTextChanged, this, &PaintBar::setFontFamily);
    connect(ui.cbb_fontScale, &QComboBox::currentTextChanged, this, &PaintBar::setFontScale);
    connect(ui.pb_bold, &QPushButton::clicked, this, &PaintBar::setFontBold);
    connect(ui.pb_italic, &QPushButton::clicked, this, &PaintBar::setFontItalic);
    // The button may be toggled by code to match the parameters. The comparison sees that the mode
    // already agrees and keeps toggleOutline from switching it back.
    connect(ui.pb_outlined, &QPushButton::toggled, this, [this](bool on) {
        if (on != (params().outlineMode != OutlineMode::NoOutline))
            toggleOutline();
    });
    // The width is counted in whole steps before it is changed, so that rounding errors don't add
    // up over many turns. Were outlineSteps 10.0, a width of 1.5 and two steps up would give (15 +
    // 2) / 10.0 = 1.7.
    connect(ui.pb_outlined, &MenuButton::wheeled, this, [this, button = ui.pb_outlined](int steps) {
        if (button->isChecked())
            setOutlineWidth((qRound(params().outlineWidth * outlineSteps) + steps) / outlineSteps);
    });
    // Switching on brings back the mode that setFillMode put aside in lastFillMode. As with the
    // outline, a toggle that already matches the mode does nothing.
    connect(ui.pb_background, &QPushButton::toggled, this, [this](bool on) {
        if (on != (params().fillMode != FillMode::NoFill))
            setFillMode(on ? params().lastFillMode : FillMode::NoFill);
    });
    // The radius always belongs to the text tool here, whichever tool is current.
    connect(ui.pb_background, &MenuButton::wheeled, this, [this, button = ui.pb_background](int steps) {
        if (button->isChecked())
            setPenRadius(Shape::Text, params(Shape::Text).penRadius + steps * penRadiusStep(Shape::Text));
    });
}

void PaintBar::connectEffectWidgets()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    // The button means the opposite of the flag: checked, it clears MagnifyAnnotations.
    connect(ui.pb_clearContent, &QPushButton::toggled, this,
            [this](bool on) { setShapeFlag(ShapeFlag::MagnifyAnnotations, !on); });
    connect(ui.hs_effectLevel, &QSlider::valueChanged, this, &PaintBar::setEffectLevel);
    connect(ui.pb_effectPreview, &QPushButton::clicked, this, &PaintBar::switchEffect);
    connect(ui.pb_effectPreview, &WheelableButton::wheeled, this, &PaintBar::increaseEffectLevel);
    connect(ui.lb_effectLevelLabel, &CvLabel::wheeled, this, &PaintBar::increaseEffectLevel);
}

// Whoever keeps the parameters hears of a change before the widgets follow it.
void PaintBar::connectParameterSignals()
{
    // One signal can feed another that takes fewer arguments, so signals with different arguments
    // can share parameterChanged. Qt calls receivers in the order of their connection, which makes
    // the order of these lines matter.
    connect(this, &PaintBar::shapeChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::penSlotChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::penWidthChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::penRadiusChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::shapeStylesChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::colorChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::backgroundColorChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::outlineColorChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::outlineWidthChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::penStyleChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::penStyleChanged, this, &PaintBar::updateArrowToggle);
    connect(this, &PaintBar::fontChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::shapeFlagsChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::fillModeChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::outlineModeChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::effectLevelChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::effectChanged, this, &PaintBar::parameterChanged);
    connect(this, &PaintBar::effectLevelChanged, this, &PaintBar::updateEffectPreview);
    // Slider and level call each other: valueChanged leads to setEffectLevel, which emits
    // effectLevelChanged, which sets the slider. The circle ends because setEffectLevel returns on
    // an unchanged level and the slider emits nothing for a value it already has.
    connect(this, &PaintBar::effectLevelChanged, m_paramBarForm->hs_effectLevel, &QSlider::setValue);
}

// Theme and language

void PaintBar::applyThemeColor(const QColor &color)
{
    // An invalid colour is ignored, and the bars keep the colour they had.
    if (!color.isValid())
        return;
    m_themeColor = color;
    m_toolBar->setAttribute(Qt::WA_TranslucentBackground);
    m_paramBar->setAttribute(Qt::WA_TranslucentBackground);
    updateBarStyle();
}

// The generated code writes the texts of the forms again, so the tooltips and captions put
// together in code have to follow it. The badges are shown again to pass on their text in the new
// language.
void PaintBar::retranslateUi()
{
    m_toolBarForm->retranslateUi(m_toolBar);
    m_paramBarForm->retranslateUi(m_paramBar);
    updateTooltips();
    showTipBadges();
}

void PaintBar::showTipBadges()
{
    TipBadge::showIfUnread(m_penButtons.first(), penWidthTip, tr("Turn the wheel over a pen to change its width."));
    TipBadge::showIfUnread(m_toolBarForm->pb_arrow, lineToolTip,
                           tr("Drag to draw a line, or click from point to point to draw a polyline.\n"
                              "Press Tab to switch between lines and arrows."));
    TipBadge::showIfUnread(m_paramBarForm->pb_effectPreview, effectTip,
                           tr("Click to switch the effect. Turn the wheel to change its strength."));
}

// Writes the texts that need a key name or that belong to widgets made in code. It runs at the
// start and after each change of language, as tr gives the text of the language in force at the
// call.
void PaintBar::updateTooltips()
{
    const Ui_paintbar0 &tools = *m_toolBarForm;
    const Ui_paintbar1 &ui = *m_paramBarForm;
    const struct
    {
        QWidget *widget;
        QString name;
        QString keys;
    } tooltips[] = {
        {tools.pb_redo, tr("Redo"), {}},
        {tools.pb_rectEllipse, tr("Rectangle/Ellipse"), "Ctrl+1"},
        {tools.pb_arrow, tr("Line/Arrow"), "Ctrl+2"},
        {tools.pb_pencil, tr("Pencil"), "Ctrl+3, B"},
        {tools.pb_highlight, tr("Highlighter"), "Ctrl+4"},
        {tools.pb_mosaic, tr("Mosaic/Blur"), "Ctrl+5"},
        {tools.pb_text, tr("Text"), "Ctrl+6, T"},
        {tools.pb_number, tr("Number"), "Ctrl+7"},
        {tools.pb_magnify, tr("Magnifier"), "Ctrl+8"},
        {tools.pb_eraser, tr("Eraser"), "Ctrl+9, E"},
        {tools.pb_ocr, tr("Recognize text"), "Ctrl+Shift+T"},
        {ui.pb_bold, tr("Bold"), "Ctrl+B"},
        {ui.pb_italic, tr("Italic"), "Ctrl+I"},
        {ui.pb_outlined, tr("Outline"), "Ctrl+O"},
        {ui.pb_background, tr("Background"), {}},
        {ui.pb_clearContent, tr("Magnify without annotations"), {}},
        {ui.pb_arrowToggle, tr("Switch between line and arrow"), "Tab"},
    };
    // The keys are only shown here, not registered. NativeText writes them the way of the
    // platform, so that Ctrl appears as the Command sign on macOS. A comma separates keys in a
    // QKeySequence, so "Ctrl+3, B" keeps both and the pencil reads "Pencil (Ctrl+3, B)".
    for (const auto &[widget, name, keys] : tooltips)
        widget->setToolTip(keys.isEmpty() ? name
                                          : QStringLiteral("%1 (%2)").arg(
                                                name, QKeySequence(keys).toString(QKeySequence::NativeText)));
    updateFillTooltip();
    updateEffectTooltip();

    const std::pair<CvLabel *, QString> captions[] = {
        {m_radiusLabel, tr("Radius:")},
        {m_textRadiusLabel, tr("Radius:")},
        {m_backgroundAlphaLabel, tr("Opacity:")},
        {m_outlineWidthLabel, tr("Width:")},
    };
    for (const auto &[label, text] : captions)
        label->setText(text);
    // Their sliders stand below each other.
    const int width = qMax(m_textRadiusLabel->sizeHint().width(), m_backgroundAlphaLabel->sizeHint().width());
    m_textRadiusLabel->setMinimumWidth(width);
    m_backgroundAlphaLabel->setMinimumWidth(width);
}
