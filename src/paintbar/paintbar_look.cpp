#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "ui/filters/imagefilters.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/widgets/colorbutton.h"
#include "ui_paintbar0.h"
#include "ui_paintbar1.h"
#include "utils/images/colorvalues.h"

#include <QGraphicsScene>
#include <QGraphicsView>
#include <QGuiApplication>
#include <QLineEdit>
#include <QPainter>
#include <QScopedValueRollback>

namespace {

constexpr int maxIconRadius = 3;

// A designed length at the scale of a bar.
int scaledTo(double scale, double length) { return qRound(length * scale - 0.01); }

// Shows the entry without reporting a choice.
void showItem(QComboBox *box, int data)
{
    const QSignalBlocker blocker(box);
    if (const int index = box->findData(data); index >= 0)
        box->setCurrentIndex(index);
}

template <typename PaintIcon> void setItemIcons(QComboBox *box, const QSize &size, const PaintIcon &paintIcon)
{
    box->setIconSize(size);
    for (int i = 0; i < box->count(); ++i)
        box->setItemIcon(i, paintIcon(box->itemData(i).toInt()));
}

// The styles hardly change a light icon on a dark button that is disabled.
QIcon withFadedVariant(QIcon icon, int extent)
{
    const QPixmap pixmap = icon.pixmap(QSize(extent, extent), appDevicePixelRatio);
    QPixmap faded(pixmap.size());
    faded.setDevicePixelRatio(appDevicePixelRatio);
    faded.fill(Qt::transparent);
    QPainter painter(&faded);
    painter.setOpacity(0.4);
    painter.drawPixmap(0, 0, pixmap);
    painter.end();
    icon.addPixmap(faded, QIcon::Disabled);
    return icon;
}

} // namespace

int PaintBar::barIconSize() const { return qRound(smallIconExtent * m_barScale / uiScale); }

double PaintBar::iconCornerRadius() const { return qMin(currentParams().penRadius, maxIconRadius) * uiScale; }

// Widgets follow the tool

void PaintBar::checkWidgetStates()
{
    const QScopedValueRollback checking(m_checkingWidgets, true);
    if (!m_paramBarForm->group_pen->isHidden())
        checkPenButtons();
    if (m_currentShape == Shape::Text || m_currentShape == Shape::Number)
        updateFontScaleWidget();
    checkPopupSliders();
    checkToolWidgets();
    if (shapeHasEffect(m_currentShape)) {
        updateEffectTooltip();
        updateEffectLevelWidget();
        emit effectLevelChanged(currentEffectLevel());
    }
    if (!m_paramBarForm->cbb_penStyle->isHidden())
        showItem(m_paramBarForm->cbb_penStyle, params().penStyle);
    updateBackgroundColorButtons();
    updateOutlineColorButtons();
    // A button at the end of the bar would stick out of its round corner.
    const int endGap = m_colorBoard->isHidden() ? scaledTo(m_barScale, 4) : 0;
    m_paramBarForm->horizontalLayout_6->setContentsMargins(0, 0, endGap, 0);
    setColor(params().penColor);
}

// The pens and the fills exclude each other.
void PaintBar::checkPenButtons()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    for (int slot = 0; slot < m_penButtons.size(); ++slot)
        updatePenButton(slot);

    if (params().fillMode == FillMode::PenColorFill) {
        const bool isEllipse = !ui.pb_ellipseFill->isHidden() && params().subShape == SubShape::Ellipse;
        QPushButton *button = isEllipse ? ui.pb_ellipseFill : ui.pb_rectFill;
        if (!button->isHidden() || !ui.pb_ellipseFill->isHidden())
            button->setChecked(true);
        return;
    }
    if (params().fillMode == FillMode::TranslucentFill && !ui.pb_strokeFill->isHidden())
        ui.pb_strokeFill->setChecked(true);
    if (QPushButton *pen = m_penButtons.value(params().penSlot))
        pen->setChecked(true);
}

void PaintBar::updatePenButton(int slot)
{
    QPushButton *button = m_penButtons.value(slot);
    if (!button || slot >= params().penWidths.size())
        return;
    const double width = params().penWidths[slot];
    setButtonIcon(button, icons::dot(barIconSize(), {}, width * penUnitScale(m_currentShape)));
    button->setToolTip(QString::number(width, 'g', 6));
}

void PaintBar::checkPopupSliders()
{
    if (!m_paramBarForm->pb_rect->isHidden()) {
        m_radiusSlider->setRange(minPenRadius(m_currentShape), maxPenRadius(m_currentShape));
        m_radiusSlider->setValue(params().penRadius);
    }
    if (m_currentShape == Shape::Text && params().fillMode != FillMode::NoFill) {
        m_textRadiusSlider->setRange(minPenRadius(m_currentShape), maxPenRadius(m_currentShape));
        m_textRadiusSlider->setValue(params().penRadius);
        m_backgroundAlphaSlider->setValue(currentBackgroundColor().alpha());
    }
    m_outlineWidthSlider->setValue(qRound(params().outlineWidth * outlineSteps));
}

void PaintBar::checkToolWidgets()
{
    const Ui_paintbar1 &ui = *m_paramBarForm;
    const ToolParams &p = params();
    switch (m_currentShape) {
    case Shape::RectEllipse:
        (p.subShape == SubShape::Ellipse ? ui.pb_ellipse : ui.pb_rect)->setChecked(true);
        break;
    case Shape::Arrow:
        showItem(ui.cbb_arrowStartStyle, p.shapeStyles & ~0xFFFF);
        showItem(ui.cbb_arrowEndStyle, p.shapeStyles & 0xFFFF);
        updateArrowToggle();
        break;
    case Shape::Text: {
        const QSignalBlocker blocker(ui.cbb_fontFamily);
        ui.cbb_fontFamily->setCurrentFont(m_memory.font);
        ui.pb_bold->setChecked(m_memory.font.weight() > QFont::Medium);
        ui.pb_italic->setChecked(m_memory.font.style() != QFont::StyleNormal);
        ui.pb_outlined->setChecked(p.outlineMode != OutlineMode::NoOutline);
        ui.pb_background->setChecked(p.fillMode != FillMode::NoFill);
        break;
    }
    case Shape::Number: {
        QPushButton *styles[] = {ui.pb_filledNumber, ui.pb_strokeFilledNumber, ui.pb_strokeNumber};
        styles[p.shapeStyles == 1 || p.shapeStyles == 2 ? p.shapeStyles : 0]->setChecked(true);
        break;
    }
    case Shape::Magnifier:
        (p.subShape == SubShape::Ellipse ? ui.pb_ellipse : ui.pb_rect)->setChecked(true);
        showItem(ui.cbb_magnifyStyle, p.shapeStyles);
        updateMagnifyStyleIcons();
        ui.pb_clearContent->setChecked(!p.shapeFlags.testFlag(ShapeFlag::MagnifyAnnotations));
        break;
    default:
        break;
    }
}

// The scale counts the steps of the width above its minimum, from 1.
void PaintBar::updateFontScaleWidget()
{
    CvComboBox *box = m_paramBarForm->cbb_fontScale;
    const double steps = (penWidthAt(m_currentShape, 0) - minPenWidth(m_currentShape)) / penWidthStep(m_currentShape);
    const double scale = 1 + steps;
    const QSignalBlocker blocker(box);
    box->setCurrentText(QString::number(scale, 'g', scale >= 10 ? 4 : 3));
}

void PaintBar::updateBackgroundColorButtons()
{
    static const QHash<FillMode, int> swatches{
        {FillMode::PenColorFill, 0}, {FillMode::WhiteFill, 1}, {FillMode::BlackFill, 2}, {FillMode::CustomFill, 3}};
    const int index = swatches.value(params().fillMode, -1);
    if (index < 0)
        return;
    m_backgroundColorButtons.last()->setColors(withAlpha(params().customBackgroundColor, 255));
    m_backgroundColorButtons[index]->setChecked(true);
}

void PaintBar::updateOutlineColorButtons()
{
    m_outlineColorButtons.last()->setColors(withAlpha(params().customOutlineColor, 255));
    if (ColorButton *button = m_outlineColorButtons.value(int(params().outlineMode) - 1))
        button->setChecked(true);
}

// Icons

void PaintBar::refreshIcons()
{
    const Ui_paintbar0 &tools = *m_toolBarForm;
    const Ui_paintbar1 &ui = *m_paramBarForm;
    const int extent = barIconSize();
    const double radius = iconCornerRadius();
    const std::pair<QAbstractButton *, QIcon> buttons[] = {
        {tools.pb_rectEllipse, icons::rectEllipse(extent)},
        {tools.pb_arrow, icons::lineStripArrow(extent)},
        {tools.pb_pencil, icons::pencil(extent)},
        {tools.pb_mosaic, icons::mosaic(extent)},
        {tools.pb_highlight, icons::markerPen(extent)},
        {tools.pb_text, icons::text(extent)},
        {tools.pb_number, icons::number(0, extent)},
        {tools.pb_magnify, icons::magnify(extent)},
        {tools.pb_eraser, icons::eraser(extent)},
        {tools.pb_undo, withFadedVariant(icons::undo(extent), extent)},
        {tools.pb_redo, withFadedVariant(icons::redo(extent), extent)},
        {tools.pb_cancel, icons::cross(extent)},
        {tools.pb_ocr, icons::ocr(extent)},
        {tools.pb_share, icons::share(extent)},
        {tools.pb_pin, icons::pin(extent)},
        {tools.pb_save, icons::save(extent)},
        {tools.pb_copy, icons::copy(extent)},
        {tools.pb_done, icons::tick(extent)},
        {tools.pb_more, icons::threeDots({qRound(0.3 * extent), extent})},
        {ui.pb_rectFill, icons::rectFill(false, extent, {}, radius)},
        {ui.pb_ellipseFill, icons::ellipseFill(false, extent)},
        {ui.pb_strokeFill, icons::rectFill(true, extent, {}, radius)},
        {ui.pb_bold, icons::bold(extent)},
        {ui.pb_clearContent, icons::clearContent(extent)},
        {ui.pb_italic, icons::italic(extent)},
        {ui.pb_outlined, icons::outline(extent)},
        {ui.pb_background, icons::background(extent, {}, radius)},
        {ui.pb_rect, icons::rect(extent, {}, radius)},
        {ui.pb_ellipse, icons::ellipse(extent)},
        {ui.pb_filledNumber, icons::number(0, extent)},
        {ui.pb_strokeFilledNumber, icons::number(1, extent)},
        {ui.pb_strokeNumber, icons::number(2, extent)},
    };
    for (const auto &[button, icon] : buttons)
        setButtonIcon(button, icon);
    for (int slot = 0; slot < m_penButtons.size(); ++slot)
        updatePenButton(slot);
}

void PaintBar::setupIconSignals()
{
    const auto follow = [this](void (PaintBar::*update)(), auto... signals_) {
        (connect(this, signals_, this, update), ...);
    };
    follow(&PaintBar::updateRectFillIcon, &PaintBar::shapeChanged, &PaintBar::subShapeChanged,
           &PaintBar::fillModeChanged, &PaintBar::shiftModifierChanged, &PaintBar::penRadiusChanged);
    follow(&PaintBar::updateEllipseFillIcon, &PaintBar::shapeChanged, &PaintBar::subShapeChanged,
           &PaintBar::fillModeChanged, &PaintBar::shiftModifierChanged);
    follow(&PaintBar::updateRectIcon, &PaintBar::shapeChanged, &PaintBar::subShapeChanged,
           &PaintBar::shiftModifierChanged, &PaintBar::penRadiusChanged);
    follow(&PaintBar::updateEllipseIcon, &PaintBar::shapeChanged, &PaintBar::subShapeChanged,
           &PaintBar::shiftModifierChanged);
    connect(this, &PaintBar::shapeChanged, this, &PaintBar::updateBackgroundIcon);
    connect(this, &PaintBar::penRadiusChanged, this, &PaintBar::updateBackgroundIcon);
    connect(this, &PaintBar::subShapeChanged, this, &PaintBar::updateMagnifyStyleIcons);
}

void PaintBar::updateShiftIcons()
{
    updateRectFillIcon();
    updateEllipseFillIcon();
    updateRectIcon();
    updateEllipseIcon();
}

bool PaintBar::isSceneFocused() const
{
    const auto *view = qobject_cast<QGraphicsView *>(m_hostWidget);
    return view && view->scene() && view->scene()->hasFocus();
}

namespace {

bool isShiftHeld() { return QGuiApplication::queryKeyboardModifiers().testFlag(Qt::ShiftModifier); }

} // namespace

void PaintBar::updateRectFillIcon()
{
    QPushButton *button = m_paramBarForm->pb_rectFill;
    if (m_currentShape == Shape::NoShape || button->isHidden())
        return;
    const bool isElliptic = m_paramBarForm->pb_ellipseFill->isHidden() && params().subShape != SubShape::Rectangle;
    const bool isRegular = (isSceneFocused() || m_paramBar->isActiveWindow()) && button->isChecked() &&
                           params().fillMode != FillMode::NoFill && isShiftHeld();
    if (isElliptic)
        setButtonIcon(button, (isRegular ? icons::circleFill : icons::ellipseFill)(false, barIconSize(), {}));
    else
        setButtonIcon(button,
                      (isRegular ? icons::squareFill : icons::rectFill)(false, barIconSize(), {}, iconCornerRadius()));
    updateFillTooltip();
}

void PaintBar::updateEllipseFillIcon()
{
    QPushButton *button = m_paramBarForm->pb_ellipseFill;
    if (m_currentShape == Shape::NoShape || button->isHidden())
        return;
    const bool isCircle =
        isSceneFocused() && button->isChecked() && params().fillMode != FillMode::NoFill && isShiftHeld();
    setButtonIcon(button, (isCircle ? icons::circleFill : icons::ellipseFill)(false, barIconSize(), {}));
}

void PaintBar::updateRectIcon()
{
    QPushButton *button = m_paramBarForm->pb_rect;
    if (m_currentShape == Shape::NoShape || button->isHidden())
        return;
    const bool isSquare = isSceneFocused() && button->isChecked() && isShiftHeld();
    setButtonIcon(button, (isSquare ? icons::square : icons::rect)(barIconSize(), {}, iconCornerRadius()));
}

void PaintBar::updateEllipseIcon()
{
    QPushButton *button = m_paramBarForm->pb_ellipse;
    if (m_currentShape == Shape::NoShape || button->isHidden())
        return;
    const bool isCircle = isSceneFocused() && button->isChecked() && isShiftHeld();
    setButtonIcon(button, (isCircle ? icons::circle : icons::ellipse)(barIconSize(), {}));
}

void PaintBar::updateBackgroundIcon()
{
    QPushButton *button = m_paramBarForm->pb_background;
    if (m_currentShape != Shape::NoShape && !button->isHidden())
        setButtonIcon(button, icons::background(barIconSize(), {}, iconCornerRadius()));
}

void PaintBar::updateFillTooltip()
{
    const bool isOnlyFill = m_paramBarForm->pb_ellipseFill->isHidden();
    m_paramBarForm->pb_rectFill->setToolTip(isOnlyFill ? tr("Fill") : tr("Filled rectangle"));
}

void PaintBar::updateEffectTooltip()
{
    if (m_currentShape == Shape::Mosaic)
        m_paramBarForm->pb_effectPreview->setToolTip(
            tr("Click to switch between mosaic and blur, turn the wheel to change the strength"));
    else if (m_currentShape == Shape::Magnifier)
        m_paramBarForm->pb_effectPreview->setToolTip(
            tr("Click to switch between smooth and sharp pixels, turn the wheel to change the zoom"));
}

void PaintBar::updateArrowToggle()
{
    const ToolParams &line = params(Shape::Arrow);
    const bool hasHeads = line.shapeStyles != 0;
    setButtonIcon(m_paramBarForm->pb_arrowToggle,
                  icons::arrowToggle(hasHeads, hasHeads ? line.shapeStyles : m_memory.lastLineStyles, line.penStyle,
                                     barIconSize()));
}

void PaintBar::updatePenStyleIcons()
{
    const QSize size(scaledTo(m_barScale, 40), scaledTo(m_barScale, 20));
    setItemIcons(m_paramBarForm->cbb_penStyle, size,
                 [&](int style) { return icons::penStyle(size, Qt::PenStyle(style), {}, 1.5 * m_barScale); });
}

void PaintBar::updateArrowStyleIcons()
{
    const QSize size(scaledTo(m_barScale, 15), scaledTo(m_barScale, 20));
    for (QComboBox *box : {m_paramBarForm->cbb_arrowStartStyle, m_paramBarForm->cbb_arrowEndStyle})
        setItemIcons(box, size, [&](int styles) { return icons::arrowStyle(size, styles, {}, 1.5 * m_barScale); });
}

void PaintBar::updateMagnifyStyleIcons()
{
    const QSize size(scaledTo(m_barScale, 40), scaledTo(m_barScale, 20));
    const int subShape = int(toolParams(Shape::Magnifier).subShape);
    setItemIcons(m_paramBarForm->cbb_magnifyStyle, size,
                 [&](int style) { return icons::magnifyStyle(size, style, subShape, {}, 1.33 * m_barScale); });
}

// The mark at the button tells that the next output is decorated.
void PaintBar::updateOutputOptionsButton()
{
    const bool isDecorated = isShadowForOutputEnabled() || isBorderForOutputEnabled();
    m_toolBarForm->pb_more->setArrow(isDecorated ? m_themeColor : QColor(Qt::transparent));
}

// The mosaic tool shows a ring with its effect on it, the magnifier a dot in its zoom.
QPixmap PaintBar::getEffectPreview() const
{
    const int side = qRound(toolButtonExtent * appDevicePixelRatio * m_barScale / uiScale);
    const QRectF area(0, 0, side / appDevicePixelRatio, side / appDevicePixelRatio);
    QImage image(side, side, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(appDevicePixelRatio);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);

    const Effect effect = currentParams().effect;
    const double level = currentEffectLevel();
    constexpr double sharpZoom = 1.25; // of the dot before it is magnified
    const auto drawDisc = [&](double zoom) {
        const double radius = 1.4 * m_barScale * zoom;
        painter.setPen(Qt::NoPen);
        painter.setBrush(Themer::iconColor());
        painter.drawEllipse(area.center(), radius, radius);
    };
    switch (effect) {
    case Effect::Pixelate:
    case Effect::Blur: {
        const double width = 2.5 * m_barScale;
        const double inset = 3.5 * width;
        painter.setPen(QPen(Themer::iconColor(), width, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
        painter.drawEllipse(area.adjusted(inset, inset, -inset, -inset));
        painter.end();
        constexpr double strongest = 14; // more would leave nothing of the ring
        image = applyImageEffect(image, int(effect), false, 0, qRound(qMin(level, strongest) * uiScale));
        break;
    }
    case Effect::SmoothMagnify:
        drawDisc(level * 0.01);
        break;
    case Effect::PixelMagnify:
        drawDisc(sharpZoom);
        painter.end();
        image = applyImageEffect(image, int(effect), true, 0, level * 0.01 / sharpZoom);
        break;
    default:
        break;
    }
    if (painter.isActive())
        painter.end();

    QPixmap preview(side, side);
    preview.setDevicePixelRatio(appDevicePixelRatio);
    preview.fill(Qt::transparent);
    QPainter previewPainter(&preview);
    previewPainter.setRenderHint(QPainter::SmoothPixmapTransform, effect == Effect::PixelMagnify);
    previewPainter.drawImage(area, image);
    return preview;
}

void PaintBar::updateEffectPreview()
{
    setButtonIcon(m_paramBarForm->pb_effectPreview, icons::makeIcon(getEffectPreview(), true, false));
    m_paramBarForm->lb_effectLevelLabel->setText(effectLevelText());
}

// Styles

void PaintBar::updateBarStyle()
{
    const double buttonSize = toolButtonExtent * m_barScale / uiScale;
    const QString sheet =
        QStringLiteral("QPushButton {width: %1px; height: %1px; border: none;}"
                       "QPushButton:flat:pressed {padding: %2px 0px 0px %2px;}"
                       "QLabel#lb_effectLevelLabel {min-width: %1px;}"
                       "QPushButton#pb_effectPreview:pressed {padding: %3px 0px 0px 0px; color: %4;}"
                       "QPushButton#pb_arrowToggle:pressed {padding: %3px 0px 0px 0px; color: %4;}"
                       "#pb_rectEllipse, #pb_pen0, #pb_bold, #pb_filledNumber "
                       "{border-top-left-radius: %3px; border-bottom-left-radius: %3px;}"
                       "QPushButton:checked {background-color: %4;}"
                       ".QPushButton:hover, .WheelableButton:hover "
                       "{border-bottom: %2px solid %4; padding-bottom:-%2px;}"
                       "#outerFrame {border: none; background-color: %5; border-radius: %3px;}"
                       "QLabel[objectName^=\"lb_seperator\"]"
                       " {background-color: %6; max-width: %7px; margin: %2px; max-height: %8px;}"
                       "QMenu, QComboBox QAbstractItemView {background-color: %9; border: %7px solid %6;}"
                       "QMenu {border-radius: %3px;}"
                       "QComboBox QAbstractItemView {color: %10;}")
            .arg(buttonSize)
            .arg(scaledTo(m_barScale, 2))
            .arg(scaledTo(m_barScale, 4))
            .arg(Themer::highlightColor().name(QColor::HexRgb))
            .arg(Themer::barBackgroundColor().name(QColor::HexArgb))
            .arg(Themer::separatorColor().name(QColor::HexArgb))
            .arg(scaledTo(m_barScale, 1))
            .arg(scaledTo(m_barScale, 14))
            .arg(Themer::barBackgroundColor().name(QColor::HexRgb))
            .arg(Themer::textColor().name(QColor::HexRgb));
    m_toolBar->setStyleSheet(sheet);
    m_paramBar->setStyleSheet(sheet);
    m_toolBarForm->pb_more->setStyleSheet(QStringLiteral("QPushButton {width: %1px; height: %2px; border: none;}"
                                                         "QPushButton:hover {background-color: transparent;}")
                                              .arg(buttonSize / 2)
                                              .arg(buttonSize));
    updateSlidersStyle();
    updateArrowStyleIcons();
    updateMagnifyStyleIcons();
    updatePenStyleIcons();
    m_colorBoard->setDpiScale(m_barScale);
    for (ColorButton *button : m_outlineColorButtons + m_backgroundColorButtons)
        button->setDpiScale(m_barScale);
    updateComboBoxStyle();
    updateOutputOptionsButton();
    updateEffectPreview();
    updateArrowToggle();
}

void PaintBar::updateComboBoxStyle()
{
    CvComboBox *family = m_paramBarForm->cbb_fontFamily;
    CvComboBox *scale = m_paramBarForm->cbb_fontScale;
    const int gap = scaledTo(m_barScale, 3);
    m_paramBarForm->horizontalLayout_2->setContentsMargins(gap, 0, gap, 0);
    m_paramBarForm->horizontalLayout_2->setSpacing(scaledTo(m_barScale, 4));
    for (CvComboBox *box : m_paramBar->findChildren<CvComboBox *>())
        box->setDpiScale(m_barScale);
    family->setStyleSheet(QStringLiteral("QComboBox {min-width: %2px; max-width: %2px;}"
                                         "QComboBox QAbstractItemView {padding: %1px;}")
                              .arg(scaledTo(m_barScale, 4))
                              .arg(scaledTo(m_barScale, 134.5)));
    scale->setMinimumWidth(scaledTo(m_barScale, 60));
    scale->popupWidth = scaledTo(m_barScale, 60);
    QFont font = family->font();
    font.setPixelSize(scaledTo(m_barScale, 13));
    family->setFont(font);
    scale->setFont(font);
    scale->lineEdit()->setFont(font);
    QPalette palette = scale->lineEdit()->palette(); // the bar's new style sheet has reset it
    palette.setColor(QPalette::Base, Qt::transparent);
    scale->lineEdit()->setPalette(palette);
}

QString PaintBar::sliderStyleSheet(bool rounded, int width) const
{
    const QString widthRule = QStringLiteral("min-width: %1px; max-width: %1px;").arg(width);
    return QStringLiteral("QSlider{%1 margin:0px %2px 0px %2px;}"
                          "QSlider::groove:horizontal{border: none; background: #bdb8b9; height: %3px;"
                          "border-radius: %4px; margin: %5px 0px %5px 0px;}"
                          "QSlider::handle:horizontal{background: #fff; width: %6px;margin: -%7px 0px -%7px 0px; "
                          "border-radius: %8px; border: %2px solid %9;}"
                          "QSlider::handle:horizontal:hover{background: %9; width: %6px;"
                          "margin: -%7px 0px -%7px 0px; border: %2px solid %9;}"
                          "QSlider::sub-page:horizontal{border-radius: %4px; background: %9; "
                          "margin: %5px 0px %5px 0px;}")
        .arg(width > 0 ? widthRule : QString())
        .arg(scaledTo(m_barScale, 2))
        .arg(scaledTo(m_barScale, 3))
        .arg(rounded ? scaledTo(m_barScale, 1.5) : 0)
        .arg(scaledTo(m_barScale, 10))
        .arg(scaledTo(m_barScale, 7))
        .arg(scaledTo(m_barScale, 4))
        .arg(rounded ? scaledTo(m_barScale, 5) : 0)
        .arg(m_themeColor.name(QColor::HexRgb));
}

void PaintBar::updateSlidersStyle()
{
    const int handleHeight = scaledTo(m_barScale, 3) + 2 * scaledTo(m_barScale, 4);
    const auto setStyle = [&](QSlider *slider, bool rounded, int width) {
        slider->setStyleSheet(sliderStyleSheet(rounded, width));
        slider->setMinimumHeight(handleHeight);
    };
    const Effect effect = currentParams().effect;
    const bool showsPixels = effect != Effect::Blur && effect != Effect::SmoothMagnify;
    setStyle(m_paramBarForm->hs_effectLevel, !showsPixels, scaledTo(m_barScale, 60));
    setStyle(m_radiusSlider, true, scaledTo(m_barScale, 50));
    setStyle(m_textRadiusSlider, true, scaledTo(m_barScale, 50));
    setStyle(m_backgroundAlphaSlider, true, 0);
    setStyle(m_outlineWidthSlider, true, 0);
    m_outlineWidthSlider->setMinimumWidth(scaledTo(m_barScale, 48));
}

void PaintBar::setBarScale(double scale)
{
    if (scale == m_barScale)
        return;
    m_barScale = scale;
    updateBarStyle();
    refreshIcons();
    adjustBarPositions();
    emit dpiChanged(scale);
}
