#include "paintbar/colorboard.h"

#include "settings/globals.h"
#include "ui/theme/themer.h"
#include "ui/widgets/colorbutton.h"
#include "ui/windows/colordialogs.h"
#include "utils/images/colorvalues.h"

#include "ui_colorboard.h"

#include <QCoreApplication>
#include <QPointer>

namespace {

constexpr int alphaStep = 5;
constexpr int maxRow = 7; // more candidates stand in two rows

int roundedToEven(double value) { return qRound(value) & ~1; }

} // namespace

ColorBoard::ColorBoard(QWidget *parent) : QWidget(parent), m_ui(std::make_unique<Ui_colorboard>()), m_dpiScale(uiScale)
{
    m_ui->setupUi(this);
    connect(Themer::instance(), &Themer::updateLanguage, this, &ColorBoard::retranslateUi);

    ColorButton *current = m_ui->customColor;
    current->setRainbowCornerVisible(true);
    current->setDropMode(ColorButton::AcceptDrops);
    current->dragEnabled = true;
    current->wheelEnabled = true;
    connect(current, &ColorButton::wheeled, this,
            [this](int steps) { setAlpha(currentColor().alpha() + steps * alphaStep); });
    connect(current, &ColorButton::colorChanged, this, &ColorBoard::colorChanged);
    connect(current, &ColorButton::colorChanged, this, &ColorBoard::anyColorChanged);
    connect(current, &ColorButton::clicked, this, &ColorBoard::pickCustomColor);
}

ColorBoard::~ColorBoard() = default;

void ColorBoard::retranslateUi() { m_ui->retranslateUi(this); }

QColor ColorBoard::currentColor() const { return m_ui->customColor->color(); }

void ColorBoard::setCurrentColor(const QColor &color)
{
    if (color != currentColor())
        m_ui->customColor->setColors(color);
}

void ColorBoard::setAlpha(int alpha) { setCurrentColor(withAlpha(currentColor(), qBound(0, alpha, 255))); }

void ColorBoard::stepAlpha(bool increase) { setAlpha(currentColor().alpha() + (increase ? alphaStep : -alphaStep)); }

void ColorBoard::setAlphaEnabled(bool on)
{
    m_alphaEnabled = on;
    if (!on)
        setCurrentColor(withAlpha(currentColor(), 255));
}

void ColorBoard::pickCustomColor()
{
    emit pickingColor(true);
    const QColor former = currentColor();
    const QPointer<ColorBoard> self(this);
    const QColor chosen =
        getColorFromDialog(former, parentWidget(), QCoreApplication::translate("PaintBar", "Custom Color"),
                           m_alphaEnabled, {}, this, [this](const QColor &color) { setCurrentColor(color); });
    if (!self)
        return;
    setCurrentColor(chosen.isValid() ? chosen : former);
    emit pickingColor(false);
}

// Candidates

bool ColorBoard::isValidCandidateSize(int count)
{
    return count >= 4 && count <= 20 && (!hasTwoRows(count) || count % 2 == 0);
}

QList<int> ColorBoard::validCandidateSizes() { return {4, 5, 6, 7, 8, 10, 12, 14, 16, 18, 20}; }

bool ColorBoard::hasTwoRows(int candidateCount) { return candidateCount > maxRow; }

ColorButton *ColorBoard::createCandidate()
{
    auto *candidate = new ColorButton(this);
    candidate->setFocusPolicy(Qt::NoFocus);
    candidate->dragEnabled = true;
    candidate->setDropMode(ColorButton::SwapDrops);
    candidate->setDpiScale(m_dpiScale);
    connect(candidate, &ColorButton::colorChanged, this, &ColorBoard::candidateColorChanged);
    connect(candidate, &ColorButton::colorChanged, this, &ColorBoard::anyColorChanged);
    connect(candidate, &ColorButton::clicked, this, &ColorBoard::onCandidateClicked);
    return candidate;
}

bool ColorBoard::setCandidateSize(int count)
{
    if (!isValidCandidateSize(count))
        return false;
    if (count == m_candidates.size())
        return true;
    for (ColorButton *candidate : std::as_const(m_candidates)) {
        m_ui->form_layout->removeWidget(candidate);
        candidate->hide();
        candidate->deleteLater();
    }
    m_candidates.clear();

    const int perRow = hasTwoRows(count) ? count / 2 : count;
    for (int i = 0; i < count; ++i) {
        ColorButton *candidate = createCandidate();
        m_ui->form_layout->addWidget(candidate, 1 + i / perRow, i % perRow);
        m_candidates.append(candidate);
    }
    updateSize();
    return true;
}

QList<QColor> ColorBoard::candidates() const
{
    QList<QColor> colors;
    for (const ColorButton *candidate : m_candidates)
        colors.append(candidate->color());
    return colors;
}

void ColorBoard::setCandidates(const QList<QColor> &colors)
{
    if (!setCandidateSize(int(colors.size())))
        return;
    for (int i = 0; i < m_candidates.size(); ++i)
        m_candidates[i]->setColors(colors[i]);
}

QList<QColor> ColorBoard::candidateColors() const { return QList<QColor>{currentColor()} + candidates(); }

bool ColorBoard::setCandidateColors(const QList<QColor> &colors)
{
    if (colors.size() != m_candidates.size() + 1 && !setCandidateSize(int(colors.size()) - 1))
        return false;
    for (int i = 0; i < m_candidates.size(); ++i)
        m_candidates[i]->setColors(withAlpha(colors[i + 1], 255));
    setCurrentColor(m_alphaEnabled ? colors.first() : withAlpha(colors.first(), 255));
    return true;
}

void ColorBoard::onCandidateClicked()
{
    auto *candidate = qobject_cast<ColorButton *>(sender());
    if (!candidate)
        return;
    if (candidatesEditable) {
        editCandidate(candidate);
        return;
    }
    setCurrentColor(withAlpha(candidate->color(), currentColor().alpha()));
}

void ColorBoard::editCandidate(ColorButton *candidate)
{
    const QPointer<ColorButton> edited(candidate); // the number of candidates may change behind the dialog
    const QColor chosen =
        getColorFromDialog(candidate->color(), parentWidget(), tr("Edit Color"), false, {}, nullptr, {});
    if (edited)
        edited->setColors(chosen);
}

// Size

void ColorBoard::setScale(double scale)
{
    m_scale = scale;
    updateSize();
}

void ColorBoard::setDpiScale(double scale)
{
    m_dpiScale = scale;
    m_ui->customColor->setDpiScale(scale);
    for (ColorButton *candidate : std::as_const(m_candidates))
        candidate->setDpiScale(scale);
    updateSize();
}

void ColorBoard::updateSize()
{
    if (m_candidates.isEmpty())
        return;
    const int side = roundedToEven(swatchExtent * m_scale);
    const int gap = roundedToEven(m_scale);
    m_ui->horizontalLayout->setSpacing(gap);
    m_ui->form_layout->setSpacing(gap);

    const bool twoRows = hasTwoRows(int(m_candidates.size()));
    const int padding = twoRows ? 0 : qRound(side * 0.05);
    const int candidateSide = twoRows ? (side - gap) / 2 : side;
    const int dragSide = candidateSide - 2 * padding;
    const auto setUp = [&](ColorButton *button, int swatchSize) {
        button->setSwatchSize(swatchSize);
        button->setPadding(padding);
        button->dragPixmapSize = QSize(dragSide, dragSide);
    };
    setUp(m_ui->customColor, side);
    for (ColorButton *candidate : std::as_const(m_candidates))
        setUp(candidate, candidateSide);
    emit sizeChanged();
}
