#include "ui/widgets/outputoptionswidget.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/windows/colordialogs.h"
#include "ui_outputoptionswidget.h"
#include "utils/system/screens.h"

#include <QCoreApplication>
#include <QEvent>
#include <QPointer>

OutputOptionsWidget::OutputOptionsWidget(QWidget *parent) : QWidget(parent), m_ui(new Ui_outputoptionswidget)
{
    m_ui->setupUi(this);
    m_ui->title->setAttribute(Qt::WA_NoMousePropagation);
    connect(Themer::instance(), &Themer::updateLanguage, this, &OutputOptionsWidget::retranslateUi);
    connect(m_ui->cb_shadow, &QCheckBox::toggled, this, &OutputOptionsWidget::shadowToggled);
    connect(m_ui->cb_border, &QCheckBox::toggled, this, &OutputOptionsWidget::borderToggled);

    Settings *settings = Settings::instance();
    m_ui->sb_shadow->setValue(settings->value(keys::outputShadowWidth).toInt());
    m_ui->sb_border->setValue(settings->value(keys::outputBorderWidth).toInt());
    connect(m_ui->sb_shadow, &QSpinBox::valueChanged, settings,
            [settings](int width) { settings->setValue(keys::outputShadowWidth, width); });
    connect(m_ui->sb_border, &QSpinBox::valueChanged, settings,
            [settings](int width) { settings->setValue(keys::outputBorderWidth, width); });

    setupColorButton(m_ui->pb_shadowColor, keys::outputShadowColor);
    setupColorButton(m_ui->pb_borderColor, keys::outputBorderColor);
    connect(m_ui->pb_shadowColor, &QPushButton::clicked, this, &OutputOptionsWidget::pickCustomShadowColor);
    connect(m_ui->pb_borderColor, &QPushButton::clicked, this, &OutputOptionsWidget::pickCustomBorderColor);
    updateSize(uiScale);

    connect(settings, &Settings::shadowWidthForOutputChanged, this, &OutputOptionsWidget::setShadowWidth);
    connect(settings, &Settings::borderWidthForOutputChanged, this, &OutputOptionsWidget::setBorderWidth);
    connect(settings, &Settings::shadowColorForOutputChanged, this, &OutputOptionsWidget::setShadowColor);
    connect(settings, &Settings::borderColorForOutputChanged, this, &OutputOptionsWidget::setBorderColor);
}

OutputOptionsWidget::~OutputOptionsWidget() = default;

void OutputOptionsWidget::setupColorButton(ColorButton *button, const QString &key)
{
    button->setAutoExclusive(true);
    button->wheelEnabled = false;
    button->setRainbowCornerVisible(true);
    button->setColors(QColor(Settings::instance()->value(key).toString()));
    connect(button, &ColorButton::colorChanged, this,
            [key](const QColor &color) { Settings::instance()->setValue(key, color.name(QColor::HexRgb)); });
}

void OutputOptionsWidget::retranslateUi() { m_ui->retranslateUi(this); }

bool OutputOptionsWidget::isShadowEnabled() const { return m_ui->cb_shadow->isChecked(); }
bool OutputOptionsWidget::isBorderEnabled() const { return m_ui->cb_border->isChecked(); }
bool OutputOptionsWidget::isShadowChosen() const
{
    return m_shadowTemporary ? m_savedShadowChecked : isShadowEnabled();
}
bool OutputOptionsWidget::isBorderChosen() const
{
    return m_borderTemporary ? m_savedBorderChecked : isBorderEnabled();
}
int OutputOptionsWidget::shadowWidth() const { return m_ui->sb_shadow->value(); }
int OutputOptionsWidget::borderWidth() const { return m_ui->sb_border->value(); }
QColor OutputOptionsWidget::shadowColor() const { return m_ui->pb_shadowColor->color(); }
QColor OutputOptionsWidget::borderColor() const { return m_ui->pb_borderColor->color(); }

void OutputOptionsWidget::enableShadow(bool on, bool temporary)
{
    if (temporary)
        m_savedShadowChecked = isShadowEnabled();
    m_shadowTemporary = temporary;
    m_ui->cb_shadow->setChecked(on);
    m_ui->cb_shadow->setEnabled(!temporary);
}

void OutputOptionsWidget::maybeRestoreShadow()
{
    if (m_shadowTemporary)
        enableShadow(m_savedShadowChecked);
}

void OutputOptionsWidget::enableBorder(bool on, bool temporary)
{
    if (temporary)
        m_savedBorderChecked = isBorderEnabled();
    m_borderTemporary = temporary;
    m_ui->cb_border->setChecked(on);
    m_ui->cb_border->setEnabled(!temporary);
}

void OutputOptionsWidget::maybeRestoreBorder()
{
    if (m_borderTemporary)
        enableBorder(m_savedBorderChecked);
}

void OutputOptionsWidget::setShadowWidth(int width) { m_ui->sb_shadow->setValue(width); }
void OutputOptionsWidget::setBorderWidth(int width) { m_ui->sb_border->setValue(width); }
void OutputOptionsWidget::setShadowColor(const QColor &color) { m_ui->pb_shadowColor->setColors(color); }
void OutputOptionsWidget::setBorderColor(const QColor &color) { m_ui->pb_borderColor->setColors(color); }

void OutputOptionsWidget::pickCustomShadowColor()
{
    pickColor(m_ui->pb_shadowColor, QCoreApplication::translate("PaintBar", "Shadow Color"));
}

void OutputOptionsWidget::pickCustomBorderColor()
{
    pickColor(m_ui->pb_borderColor, QCoreApplication::translate("PaintBar", "Border Color"));
}

void OutputOptionsWidget::pickColor(ColorButton *button, const QString &title)
{
    const QPointer<OutputOptionsWidget> self(this);
    emit pickingColor(true);
    const QColor color = getColorFromDialog(button->color(), this, title, false, {}, nullptr, {});
    if (!self)
        return;
    button->setColors(color);
    emit pickingColor(false);
}

void OutputOptionsWidget::updateSize(double scale)
{
    const int side = m_ui->sb_shadow->sizeHint().height() - 2 * qRound(scale - 0.01);
    m_ui->pb_shadowColor->setSwatchSize(side);
    m_ui->pb_borderColor->setSwatchSize(side);
}

void OutputOptionsWidget::setTitleHidden(bool hidden)
{
    if (m_ui->title->isHidden() == hidden)
        return;
    m_ui->title->setHidden(hidden);
    constexpr int titleGap = 2;
    const int change = hidden ? -titleGap : titleGap;
    m_ui->gridLayout->setContentsMargins(m_ui->gridLayout->contentsMargins() + QMargins(0, change, 0, change));
}

void OutputOptionsWidget::setMetricsDevice(QPaintDevice *device)
{
    m_ui->cb_shadow->metricsDevice = device;
    m_ui->cb_border->metricsDevice = device;
}

bool OutputOptionsWidget::event(QEvent *event)
{
    if (event->type() == QEvent::ScreenChangeInternal && parentWidget())
        updateSize(uiScaleOf(parentWidget()->screen()));
    return QWidget::event(event);
}
