#include "paintview/snipbuttons.h"

#include "app/constants.h"
#include "paintview/buttoncontaineritem.h"
#include "paintview/paintview.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/images/imagedecoration.h"
#include "utils/text/characters.h"
#include "utils/text/webtext.h"

#include <QDesktopServices>
#include <QMenu>
#include <QPainter>
#include <QPainterPath>
#include <QRegularExpression>
#include <QTimer>
#include <QtMath>

namespace {

QString unitTitle(PixelUnit unit)
{
    switch (unit) {
    case PixelUnit::Px:
        return QStringLiteral("px");
    case PixelUnit::Dip:
        return QStringLiteral("dip");
    case PixelUnit::Pt:
        return QStringLiteral("pt");
    }
    return {};
}

// Lines of thin pens look too weak on screens where a pixel is large.
bool hasCoarsePixels(const BaseGraphicsButton *button, double belowScale)
{
    return button->uiScale() < belowScale && button->devicePixelRatio() < 2;
}

QRectF centredRect(const QRectF &around, double width, double height)
{
    return {around.center().x() - width / 2, around.center().y() - height / 2, width, height};
}

// The line between two buttons that belong together doesn't reach the edges of the row.
void paintShortSeparator(QPainter *painter, const ButtonStyle &style, const QRectF &rect)
{
    const double inset = style.innerMargin + style.paddings.top();
    style.paintLine(painter, {rect.left(), rect.top() + inset}, {rect.left(), rect.bottom() - inset});
}

void fillTriangle(QPainter *painter, const QRectF &box, bool up, const QColor &color)
{
    const double base = up ? box.bottom() : box.top();
    const QPointF points[] = {
        {box.left(), base}, {box.right(), base}, {box.center().x(), up ? box.top() : box.bottom()}};
    painter->setPen(Qt::NoPen);
    painter->setBrush(color);
    painter->drawPolygon(points, 3);
}

} // namespace

// ResolutionButton

ResolutionButton::ResolutionButton(QGraphicsScene *scene) : BaseGraphicsButton(scene, AlwaysShown)
{
    connect(this, &BaseGraphicsButton::deviceMetricsChanged, this, &ResolutionButton::updateTitle);
}

double ResolutionButton::displayFactor() const
{
    switch (m_pixelUnit) {
    case PixelUnit::Px:
        return devicePixelRatio();
    case PixelUnit::Dip:
        return devicePixelRatio() / uiScale();
    case PixelUnit::Pt:
        break;
    }
    return 1.0;
}

QSize ResolutionButton::toDisplayUnit(const QSize &size) const
{
    const double factor = displayFactor();
    return {qRound(size.width() * factor), qRound(size.height() * factor)};
}

QSize ResolutionButton::fromDisplayUnit(const QSize &size) const
{
    const double factor = displayFactor();
    return {qRound(size.width() / factor), qRound(size.height() / factor)};
}

void ResolutionButton::updateTitle()
{
    const QSize size = displaySize();
    setTitle(QStringLiteral("%1 × %2").arg(size.width()).arg(size.height()));
}

void ResolutionButton::setNativeSize(const QSize &size)
{
    if (size == m_nativeSize)
        return;
    m_nativeSize = size;
    updateTitle();
}

void ResolutionButton::setPixelUnit(PixelUnit unit)
{
    if (unit == m_pixelUnit)
        return;
    m_pixelUnit = unit;
    updateTitle();
}

// PixelUnitButton

PixelUnitButton::PixelUnitButton(QGraphicsScene *scene, ResolutionButton *resolutionButton)
    : BaseGraphicsButton(scene, AlwaysShown), m_resolutionButton(resolutionButton)
{
    connect(this, &BaseGraphicsButton::mouseWheeled, this, &PixelUnitButton::onMouseWheeled);
    setPixelUnit(PixelUnit::Px);
}

void PixelUnitButton::setPixelUnit(PixelUnit unit)
{
    if (!pixelUnitChoices.contains(int(unit)))
        unit = PixelUnit::Px;
    if (unit == m_pixelUnit)
        return;
    m_pixelUnit = unit;
    setTitle(unitTitle(unit));
    emit pixelUnitChanged(unit);
}

void PixelUnitButton::onMouseWheeled(int delta)
{
    const int index = qMax(0, int(pixelUnitChoices.indexOf(int(m_pixelUnit))));
    const int count = pixelUnitChoices.size();
    setPixelUnit(PixelUnit(pixelUnitChoices.at((index + (delta >= 1 ? 1 : count - 1)) % count)));
}

void PixelUnitButton::showMenu()
{
    QPointer<QMenu> menu = new QMenu(view());
    for (const int choice : pixelUnitChoices) {
        const auto unit = PixelUnit(choice);
        const QString name = unit == PixelUnit::Px ? tr("Pixels (px)") : tr("Device-independent pixels (dip)");
        QAction *action = menu->addAction(name, this, [this, unit] { setPixelUnit(unit); });
        action->setCheckable(unit == m_pixelUnit);
        action->setChecked(unit == m_pixelUnit);
    }
    menu->exec(QCursor::pos());
    delete menu; // unless the view is gone and has taken it along
}

void PixelUnitButton::paintSeparator(QPainter *painter, const ButtonStyle &style)
{
    if (!isHovered() && !m_resolutionButton->isHovered())
        paintShortSeparator(painter, style, rect());
}

// RoundedCornerButton

RoundedCornerButton::RoundedCornerButton(QGraphicsScene *scene) : BaseGraphicsButton(scene, ShownWhileEnabled)
{
    connect(this, &BaseGraphicsButton::toggled, this, &RoundedCornerButton::updateTooltip);
    connect(this, &BaseGraphicsButton::mouseWheeled, this, &RoundedCornerButton::onMouseWheeled);
}

void RoundedCornerButton::updateTooltip()
{
    setTooltip(tr("Rounded corners (%1)").arg(isChecked() ? tr("on") : tr("off")));
}

void RoundedCornerButton::onMouseWheeled(int delta)
{
    if (isChecked())
        emit adjustRadius(delta);
}

void RoundedCornerButton::paint(QPainter *painter, const ButtonStyle &style)
{
    paintBackground(painter, style);
    const QColor color = isHovered() ? style.hoveredTextColor : style.textColor;
    const QRectF content = rect().marginsRemoved(style.paddings);
    QRectF icon = content;
    icon.setLeft(content.right() - style.iconSize);
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    if (const QString text = title().trimmed(); !text.isEmpty()) {
        painter->setPen(QPen(color, 1.2 * style.lineWidth));
        painter->setFont(scaledFont());
        painter->drawText(content.adjusted(0, 0, -style.iconSize - style.spacing, 0), Qt::AlignCenter, text);
    }

    // The top-left corner of a rectangle whose other corners are clipped away
    const int height = qRound(icon.height());
    const int width = qRound(1.25 * height);
    const QRect clip(centredRect(icon, width, height).topLeft().toPoint(), QSize(width, height));
    const int inset = qCeil(0.05 * width);
    const QRect outline(clip.topLeft() + QPoint(inset, inset), clip.size() * 2);
    const int radius = isChecked() ? qRound(0.3 * width) : 0;
    painter->setClipRect(clip, Qt::IntersectClip);
    if (hasCoarsePixels(this, 1.2)) {
        drawRoundedRing(painter, outline, qRound(style.lineWidth), color, radius);
    } else {
        painter->setPen(QPen(color, style.lineWidth));
        painter->setBrush(Qt::NoBrush);
        painter->drawRoundedRect(outline, radius, radius);
    }
    painter->restore();
}

// PlusMinusButton

PlusMinusButton::PlusMinusButton(QGraphicsScene *scene, RoundedCornerButton *roundedCornerButton)
    : BaseGraphicsButton(scene, ShownWhileEnabled), m_roundedCornerButton(roundedCornerButton)
{
    connect(this, &BaseGraphicsButton::mouseWheeled, this, &PlusMinusButton::adjustValue);
    connect(this, &BaseGraphicsButton::pressed, this, &PlusMinusButton::onPressed);
    connect(this, &BaseGraphicsButton::released, this, &PlusMinusButton::onReleased);
    connect(this, &BaseGraphicsButton::longPressed, this, &PlusMinusButton::onLongPressed);
    connect(this, &BaseGraphicsButton::mouseMoved, this, &PlusMinusButton::onMouseMoved);
    connect(roundedCornerButton, &BaseGraphicsButton::toggled, this, &BaseGraphicsButton::visibilityChanged);
    setTitle(QStringLiteral(" "));
}

void PlusMinusButton::setValue(int value)
{
    value = bounded(value);
    if (value == m_value)
        return;
    m_value = value;
    setTitle(QStringLiteral("%1").arg(value, 2, 10, QLatin1Char(' ')));
    if (m_roundedCornerButton->isChecked()) {
        requestUpdate();
        emit valueChanged(value);
    }
}

void PlusMinusButton::setRange(int minimum, int maximum)
{
    m_minimum = minimum;
    m_maximum = maximum;
    setValue(m_value);
}

void PlusMinusButton::adjustValue(int delta) { setValue(delta > 0 ? m_value + 1 : m_value - 1); }

bool PlusMinusButton::isCursorOverArrows() const
{
    if (m_spinning)
        return true;
    const std::optional<QPointF> mouse = container() ? container()->mousePos() : std::nullopt;
    return isHovered() && mouse && mouse->x() >= rect().right() - m_arrowsWidth;
}

bool PlusMinusButton::isCursorInUpperHalf() const
{
    const std::optional<QPointF> mouse = container() ? container()->mousePos() : std::nullopt;
    return mouse && mouse->y() <= rect().center().y();
}

void PlusMinusButton::onPressed()
{
    m_spinning = isCursorOverArrows();
    if (!m_spinning)
        return;
    m_spinsUp = isCursorInUpperHalf();
    onLongPressed(1);
}

void PlusMinusButton::onLongPressed(double speedRate)
{
    if (!m_spinning)
        return;
    const int step = int(qMin(std::round(speedRate), double(m_maximum))); // held for long, the rate leaves the integers
    setValue(m_spinsUp ? m_value + step : m_value - step);
}

void PlusMinusButton::onReleased()
{
    m_spinning = false;
    requestUpdate();
}

void PlusMinusButton::onMouseMoved()
{
    setTooltip(isCursorOverArrows() ? QString() : tr("Corner radius: scroll the mouse wheel to change it"));
    requestUpdate();
}

Qt::CursorShape PlusMinusButton::cursorShape() const
{
    return isCursorOverArrows() ? Qt::PointingHandCursor : Qt::ArrowCursor;
}

bool PlusMinusButton::isShown() const { return BaseGraphicsButton::isShown() && m_roundedCornerButton->isChecked(); }

void PlusMinusButton::paint(QPainter *painter, const ButtonStyle &style)
{
    m_arrowsWidth = 0.9 * style.iconSize;
    QRectF number = rect();
    number.setRight(rect().right() - m_arrowsWidth);
    QRectF arrows = rect();
    arrows.setLeft(number.right());
    painter->save();
    painter->fillRect(rect(), style.backgroundColor);
    painter->setFont(scaledFont());
    painter->setPen(QPen(style.textColor, 1.2 * style.lineWidth));
    painter->drawText(number, Qt::AlignCenter, QString::number(m_value));
    paintArrows(painter, style, arrows);
    painter->restore();
}

void PlusMinusButton::paintArrows(QPainter *painter, const ButtonStyle &style, const QRectF &zone) const
{
    QRectF upper = zone;
    upper.setHeight(zone.height() / 2);
    const QRectF lower = upper.translated(0, upper.height());
    const bool isOver = isCursorOverArrows();
    const bool isUp = m_spinning ? m_spinsUp : isCursorInUpperHalf();
    if (isOver)
        painter->fillRect(isUp ? upper : lower, style.hoveredBackgroundColor);
    style.paintLine(painter, zone.topLeft(), zone.bottomLeft());
    if (!isOver)
        style.paintLine(painter, lower.topLeft(), lower.topRight());
    painter->setRenderHint(QPainter::Antialiasing);
    const double half = upper.height();
    const auto color = [&](bool isHoveredHalf) { return isHoveredHalf ? style.hoveredTextColor : style.textColor; };
    fillTriangle(painter, centredRect(upper, 0.55 * half, 0.3 * half), true, color(isOver && isUp));
    fillTriangle(painter, centredRect(lower, 0.55 * half, 0.3 * half), false, color(isOver && !isUp));
}

void PlusMinusButton::paintSeparator(QPainter *painter, const ButtonStyle &style)
{
    if (!m_roundedCornerButton->isHovered())
        paintShortSeparator(painter, style, rect());
}

// LockAspectRatioButton

LockAspectRatioButton::LockAspectRatioButton(QGraphicsScene *scene) : BaseGraphicsButton(scene, ShownWhileEnabled) {}

void LockAspectRatioButton::paint(QPainter *painter, const ButtonStyle &style)
{
    paintBackground(painter, style);
    const QRectF content = rect().marginsRemoved(style.paddings);
    const int height = qRound(content.height());
    const int width = qRound(4 * height / 3.0);
    const QRect frame(centredRect(content, width, height).topLeft().toPoint(), QSize(width, height));
    const int inset = qRound(0.15 * width);
    const int arm = qRound((height - inset) / 2.0);
    const QPointF topLeft = frame.topLeft() + QPoint(inset, inset);
    const QPointF bottomRight = QPointF(frame.topLeft()) + QPointF(width - inset, height - inset);

    QPainterPath path;
    path.addRect(frame);
    path.moveTo(topLeft + QPointF(0, arm));
    path.lineTo(topLeft);
    path.lineTo(topLeft + QPointF(arm, 0));
    path.moveTo(bottomRight - QPointF(0, arm));
    path.lineTo(bottomRight);
    path.lineTo(bottomRight - QPointF(arm, 0));

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    if (isChecked())
        painter->fillRect(frame, Qt::white);
    const QColor color = isHovered() || isChecked() ? style.hoveredTextColor : style.textColor;
    painter->setPen(QPen(color, qRound(style.lineWidth - 0.01)));
    painter->setBrush(Qt::NoBrush);
    painter->drawPath(path);
    painter->restore();
}

// RefreshButton

namespace {
constexpr double restingAngle = -56.0; // degrees
constexpr double turnStep = 5.0;
constexpr int turnInterval = 30; // ms
} // namespace

RefreshButton::RefreshButton(QGraphicsScene *scene)
    : BaseGraphicsButton(scene, ShownWhileEnabled), m_angle(restingAngle)
{
}

void RefreshButton::startAnimation()
{
    if (m_timer)
        return;
    m_timer = new QTimer(this);
    connect(m_timer, &QTimer::timeout, this, &RefreshButton::updateAnimation);
    m_timer->start(turnInterval);
}

void RefreshButton::updateAnimation()
{
    m_angle += turnStep;
    requestUpdate();
}

void RefreshButton::stopAnimation()
{
    if (m_timer) {
        m_timer->stop();
        m_timer->deleteLater();
        m_timer = nullptr;
    }
    m_angle = restingAngle;
    requestUpdate();
}

void RefreshButton::paint(QPainter *painter, const ButtonStyle &style)
{
    constexpr int arcSpan = 124; // degrees
    paintBackground(painter, style);
    const QRectF content = rect().marginsRemoved(style.paddings);
    const double penWidth = 1.25 * style.lineWidth;
    const double diameter = qMin(content.width(), content.height()) - penWidth / 2;
    const double radius = diameter / 2;
    const double headWidth = 0.23 * diameter; // half of it
    const double headHeight = 1.2 * headWidth;
    const QColor color = isHovered() ? style.hoveredTextColor : style.textColor;

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->translate(content.center());
    painter->rotate(m_angle);
    const int passes = hasCoarsePixels(this, 1.5) ? 2 : 1;
    for (int pass = 0; pass < passes; ++pass) {
        for (const int start : {0, 180}) {
            painter->setPen(QPen(color, penWidth));
            painter->setBrush(Qt::NoBrush);
            painter->drawArc(QRectF(-radius, -radius, diameter, diameter), start * 16, arcSpan * 16);
            const bool isRight = start == 0;
            const QRectF head((isRight ? radius : -radius) - headWidth, isRight ? 0 : -headHeight, 2 * headWidth,
                              headHeight);
            fillTriangle(painter, head, !isRight, color);
        }
    }
    painter->restore();
}

// BarcodeButton

QUrl openableAddress(const QString &text, const QStringList &allowedSchemes)
{
    QString scheme;
    const QString address = text.trimmed();
    if (!isWebUrl(address, &scheme))
        return {};
    if (!scheme.isEmpty())
        return allowedSchemes.contains(scheme) ? QUrl(address, QUrl::TolerantMode) : QUrl();
    // The text comes from anywhere: without a scheme it must not become the path of a local file.
    const QUrl url = QUrl::fromUserInput(address);
    const bool isWeb = url.scheme() == QLatin1String("http") || url.scheme() == QLatin1String("https");
    return isWeb ? url : QUrl();
}

QString barcodeTitle(const QString &text)
{
    constexpr int longestTitle = 35;
    constexpr int cutLength = 31;
    static const QRegularExpression lineBreak(QStringLiteral("[\\r\\n\\x{2028}\\x{2029}]"));
    qsizetype length = text.size() <= longestTitle ? text.size() : startOfCharacter(text, cutLength);
    const qsizetype breakAt = text.left(length).indexOf(lineBreak);
    if (breakAt >= 0)
        length = breakAt;
    return length < text.size() ? text.left(length) + QStringLiteral("...") : text;
}

BarcodeButton::BarcodeButton(QGraphicsScene *scene) : BaseGraphicsButton(scene, ShownWhileEnabled)
{
    connect(this, &BaseGraphicsButton::pressed, this, &BarcodeButton::openBarcode);
    connect(this, &BaseGraphicsButton::hovered, this, &BarcodeButton::onHoveringChanged);
}

bool BarcodeButton::isShown() const { return BaseGraphicsButton::isShown() && !m_results.isEmpty(); }

QString BarcodeButton::firstText() const { return m_results.isEmpty() ? QString() : m_results.first().text; }

bool BarcodeButton::isCtrlHeld() const { return view() && view()->heldModifiers().testFlag(Qt::ControlModifier); }

void BarcodeButton::setResult(const BarcodeDecoder::Result &result)
{
    const bool wasShown = isShown();
    m_results = result.results;
    m_address = openableAddress(firstText(), Settings::instance()->value(keys::miscAllowedUrlSchemes).toStringList());
    setTitle(barcodeTitle(firstText()));
    updateTooltip();
    if (isShown() != wasShown)
        emit visibilityChanged();
}

void BarcodeButton::clear() { setResult({}); }

void BarcodeButton::updateTooltip()
{
    if (m_results.isEmpty()) {
        setTooltips({});
        return;
    }
    QString hint = tr("Click to copy the text");
    if (!m_address.isEmpty())
        hint = isCtrlHeld() ? tr("Click to open the address")
                            : hint + QLatin1Char('\n') + tr("Ctrl+click to open the address");
    setTooltips({hint, firstText()});
}

void BarcodeButton::openBarcode()
{
    if (!m_address.isEmpty() && isCtrlHeld())
        QDesktopServices::openUrl(m_address);
    else
        Clipboard::instance()->setText(firstText());
}

void BarcodeButton::handleModiferChange(Qt::KeyboardModifier mod, bool)
{
    if (mod != Qt::ControlModifier)
        return;
    updateTooltip();
    onHoveringChanged();
}

void BarcodeButton::onHoveringChanged()
{
    if (!m_address.isEmpty())
        requestUpdate();
}

namespace {

// These draw with the pen of the painter.

void paintMatrixGlyph(QPainter *painter, const QRectF &box)
{
    const double side = qMin(box.width(), box.height());
    const double finder = 0.4 * side;
    const QRectF square = centredRect(box, side, side);
    const QRectF topLeft(square.topLeft(), QSizeF(finder, finder));
    const double step = side - finder;
    for (const QPointF &offset : {QPointF(0, 0), QPointF(step, 0), QPointF(0, step)}) {
        const QRectF frame = topLeft.translated(offset);
        painter->drawRect(frame);
        painter->fillRect(centredRect(frame, 0.3 * finder, 0.3 * finder), painter->pen().color());
    }
    painter->fillRect(topLeft.translated(step, step), QBrush(painter->pen().color(), Qt::Dense4Pattern));
}

void paintBarsGlyph(QPainter *painter, const QRectF &box)
{
    const double height = 0.9 * box.height();
    const int width = qRound(4 * height / 3);
    const int unit = qMax(1, qRound(0.08 * width));
    const QRectF area = centredRect(box, width, height);
    const QList<int> firstBars{1, 1, 2, 1, 2};
    double x = std::round(area.left());
    for (int i = 0; x < area.right(); ++i) {
        const int bar = firstBars.value(i, 1) * unit;
        painter->fillRect(QRectF(x, area.top(), bar, height), painter->pen().color());
        x += bar + unit;
    }
}

// Two sheets, one behind the other
void paintCopyGlyph(QPainter *painter, const QRectF &box)
{
    const int offset = qRound(0.125 * box.height());
    const double width = 0.75 * box.height() - offset;
    const double height = box.height() - 2 * offset;
    const QRectF middle = centredRect(box, width, height);
    const QRectF front = middle.translated(offset / 2.0, offset / 2.0 + 0.5);
    const QRectF back = middle.translated(-offset / 2.0 - 1, -offset / 2.0 - 0.5);
    painter->drawRect(front);
    painter->save();
    QPainterPath visible;
    visible.addRect(back.adjusted(-2, -2, 2, 2));
    QPainterPath covered;
    covered.addRect(front);
    painter->setClipPath(visible - covered, Qt::IntersectClip);
    painter->drawRect(back);
    painter->restore();
}

// A disc with an arrow head that points to the right
void paintOpenGlyph(QPainter *painter, const QRectF &box)
{
    const double diameter = 0.9 * qMin(box.width(), box.height());
    const QRectF circle = centredRect(box, diameter, diameter);
    painter->drawEllipse(circle);
    const double size = 0.22 * diameter;
    const QPointF center = circle.center();
    const QPointF arrow[] = {center + QPointF(-0.6 * size, -size), center + QPointF(size, 0),
                             center + QPointF(-0.6 * size, size)};
    painter->save();
    painter->setBrush(painter->pen().color());
    painter->drawPolygon(arrow, 3);
    painter->restore();
}

} // namespace

void BarcodeButton::paint(QPainter *painter, const ButtonStyle &style)
{
    paintBackground(painter, style);
    const QRectF content = rect().marginsRemoved(style.paddings);
    const QRectF code(content.left(), content.top(), style.iconSize, content.height());
    const QRectF action = code.translated(content.width() - style.iconSize, 0);
    const QRectF text = content.adjusted(style.iconSize + style.spacing, 0, -style.iconSize - style.spacing, 0);
    const QColor color = isHovered() ? style.hoveredTextColor : style.textColor;

    painter->save();
    painter->setRenderHint(QPainter::Antialiasing);
    painter->setPen(QPen(color, style.lineWidth));
    if (!m_results.isEmpty() && m_results.first().isMatrixCode)
        paintMatrixGlyph(painter, code);
    else
        paintBarsGlyph(painter, code);
    if (isHovered() && !m_address.isEmpty() && isCtrlHeld())
        paintOpenGlyph(painter, action);
    else
        paintCopyGlyph(painter, action);

    for (const double x : {code.right(), action.left()})
        style.paintLine(painter, {x, rect().top()}, {x, rect().bottom()});

    QFont font = scaledFont();
    font.setUnderline(!m_address.isEmpty());
    painter->setFont(font);
    painter->setPen(color);
    painter->setClipRect(text, Qt::IntersectClip);
    painter->drawText(text, Qt::AlignCenter, title());
    painter->restore();
}
