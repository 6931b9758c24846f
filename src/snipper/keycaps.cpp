/*
 * Builds, measures and draws one row of key pictures followed by a description.
 * buildKeyCapLayout() chooses the caps and the text for a tip type. measure() has to follow, since
 * it stores the font, the scale and the rectangles that size() and draw() work with. draw() paints
 * from the origin of the painter and leaves mouse pictures to drawMouseGlyph().
 */
#include "snipper/keycaps.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/cornertipitem.h"
#include "utils/system/inputhelpers.h"
#include "utils/text/texthelpers.h"

#include <QCoreApplication>
#include <QFontMetricsF>
#include <QPainter>
#include <QStringList>
#include <QtMath>

namespace {

constexpr double smallFontFactor = 0.9;
constexpr double capGap = 4.5;
constexpr double descriptionGap = 14;
constexpr double mouseProportion = 0.73; // width to height
const QColor frameColor(188, 188, 188);

// The font must be sized in points, because pointSizeF() is -1 for one sized in pixels. 10 points
// become 9.
QFont smallFont(const QFont &font)
{
    QFont small = font;
    small.setPointSizeF(font.pointSizeF() * smallFontFactor);
    return small;
}

QList<KeyCap> smallKeys(const QStringList &labels)
{
    QList<KeyCap> keys;
    for (const QString &label : labels)
        keys.append({KeyCapKind::SmallKey, localizedKeys(label), {}});
    return keys;
}

// The setting flips both calls in keysOf(), so the pointer and the area swap their keys and don't
// end up with the same ones.
QList<KeyCap> movementKeys(bool arrows)
{
    if (Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool())
        arrows = !arrows;
    if (arrows)
        return smallKeys({QStringLiteral("↑"), QStringLiteral("↓"), QStringLiteral("←"), QStringLiteral("→")});
    // On a French keyboard Z, Q, S and D are where W, A, S and D are on an English one.
    const bool isFrench = keyboardLayoutKind() == 2;
    return smallKeys(isFrench ? QStringList{"Z", "Q", "S", "D"} : QStringList{"W", "A", "S", "D"});
}

// Expects a single flag; a combination falls through to the empty list. A connector has to stand
// between two caps, as draw() takes its ends from the neighbours.
QList<KeyCap> keysOf(int tipType)
{
    switch (tipType) {
    case CornerTipItem::MovePointer:
        return movementKeys(false);
    case CornerTipItem::MoveArea:
        return movementKeys(true);
    case CornerTipItem::SwitchDetection:
        return smallKeys({"Tab"});
    case CornerTipItem::ChangePenWidth:
    case CornerTipItem::StepThroughElements:
    case CornerTipItem::ResizeArea:
        return smallKeys({"1", "2"}) + QList<KeyCap>{{KeyCapKind::Text, "/", {}}, {KeyCapKind::MouseWheel, {}, {}}};
    case CornerTipItem::FrameElement:
        return {{KeyCapKind::MouseRightButton, {}, {}}};
    case CornerTipItem::SelectScreen:
        return smallKeys({"Ctrl"}) + QList<KeyCap>{{KeyCapKind::Connector, {}, {}}, {KeyCapKind::SmallKey, "A", {}}};
    case CornerTipItem::EarlierAreas:
        // Reads as R, then Shift joined to R: the connector links just the caps next to it.
        return smallKeys({"R", "Shift"}) +
               QList<KeyCap>{{KeyCapKind::Connector, {}, {}}, {KeyCapKind::SmallKey, "R", {}}};
    case CornerTipItem::EarlierSnips:
        return {{KeyCapKind::Key, ",", {}}, {KeyCapKind::Key, ".", {}}};
    case CornerTipItem::ShowPointer:
        return {{KeyCapKind::Key, "`", {}}, {KeyCapKind::Text, "/", {}}, {KeyCapKind::Key, "!", {}}};
    case CornerTipItem::Refresh:
        return smallKeys({"F5"});
    default:
        return {};
    }
}

QString descriptionOf(int tipType)
{
    const char *text = nullptr;
    switch (tipType) {
    case CornerTipItem::MovePointer:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Move the pointer by one pixel");
        break;
    case CornerTipItem::MoveArea:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Move the area by one pixel");
        break;
    case CornerTipItem::SwitchDetection:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Detect windows or their elements");
        break;
    case CornerTipItem::ChangePenWidth:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Change the pen width");
        break;
    case CornerTipItem::StepThroughElements:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Choose a smaller or larger element");
        break;
    case CornerTipItem::ResizeArea:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Grow or shrink the area");
        break;
    case CornerTipItem::FrameElement:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Frame the element under the pointer");
        break;
    case CornerTipItem::SelectScreen:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Select the whole screen");
        break;
    case CornerTipItem::EarlierAreas:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Earlier or later area");
        break;
    case CornerTipItem::EarlierSnips:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Show an older or newer snip");
        break;
    case CornerTipItem::ShowPointer:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Show or hide the captured mouse pointer");
        break;
    case CornerTipItem::Refresh:
        text = QT_TRANSLATE_NOOP("KeybindingModel", "Take the screenshot again");
        break;
    }
    // QT_TRANSLATE_NOOP merely marks the texts for extraction; the lookup happens here, so the
    // context must be the same in both places.
    return text ? QCoreApplication::translate("KeybindingModel", text) : QString();
}

} // namespace

// A new tip type needs a case in both functions: without keys measure() and draw() do nothing, and
// without a text the row has no description.
KeyCapLayout buildKeyCapLayout(int tipType)
{
    KeyCapLayout layout;
    layout.keys = keysOf(tipType);
    layout.description = descriptionOf(tipType);
    return layout;
}

void KeyCapLayout::measure(const QFont &font, double scale)
{
    if (keys.isEmpty())
        return;
    this->font = font;
    this->scale = scale;
    const QFontMetricsF metrics(font);
    const QFontMetricsF smallMetrics(smallFont(font));
    const double capHeight = smallMetrics.height() + 2 * scale;
    const QSizeF textSize = metrics.size(Qt::AlignLeft | Qt::AlignTop, description);
    // The caps are centred in the row. With small text 14 high and a scale of 1 a cap is 16 high
    // and the row at least 20, so caps start at y = 2 unless the description is taller.
    height = qMax(smallMetrics.height() + 6 * scale, textSize.height());
    descriptionWidth = textSize.width();

    // Half the width of the frame pen, which is centred on the edge of a cap; at 0 the left half
    // of the stroke would be cut off.
    double x = 0.5 * scale;
    for (KeyCap &key : keys) {
        switch (key.kind) {
        case KeyCapKind::Text:
            key.rect = QRectF(x, 0, metrics.horizontalAdvance(key.label), height);
            break;
        case KeyCapKind::SmallKey:
        case KeyCapKind::Key: {
            // At least as wide as high, so short labels get a square cap: a letter 7 wide needs 15
            // at a scale of 1 but gets 16.
            const double width = qMax(smallMetrics.horizontalAdvance(key.label) + 8 * scale, capHeight);
            key.rect = QRectF(x, (height - capHeight) / 2, width, capHeight);
            break;
        }
        case KeyCapKind::MouseWheel:
        case KeyCapKind::MouseRightButton:
            key.rect = QRectF(x, (height - capHeight) / 2, mouseProportion * capHeight, capHeight);
            break;
        default:
            // Skips the step of x as well, so a connector takes no room of its own.
            continue; // a connector fills the gap between its keys
        }
        x += key.rect.width() + capGap * scale;
    }
    // Measured between the outer edges of the strokes. Two caps 16 wide at a scale of 1 span 0.5
    // to 37, which gives 36.5 + 1 = 37.5. The first and last entries must have rectangles, so
    // neither may be a connector.
    keysWidth = keys.last().rect.right() - keys.first().rect.left() + scale;
}

QSizeF KeyCapLayout::size() const { return {descriptionGap * scale + keysWidth + descriptionWidth, height}; }

void KeyCapLayout::draw(QPainter *painter) const
{
    if (keys.isEmpty())
        return;
    const QPen framePen(frameColor, scale);
    const double radius = 3.5 * scale;
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter->setBrush(Qt::NoBrush);
    for (int i = 0; i < keys.size(); ++i) {
        const KeyCap &key = keys.at(i);
        // Set for each cap, because drawing a label leaves the pen white.
        painter->setPen(framePen);
        switch (key.kind) {
        case KeyCapKind::SmallKey:
        case KeyCapKind::Key:
            painter->drawRoundedRect(key.rect, radius, radius);
            // A key gets its label the same way as plain text, on top of its frame.
            [[fallthrough]];
        case KeyCapKind::Text:
            painter->setFont(key.kind == KeyCapKind::SmallKey ? smallFont(font) : font);
            painter->setPen(Qt::white);
            painter->drawText(key.rect, Qt::AlignCenter, key.label);
            break;
        case KeyCapKind::Connector:
            // At either end of the list there is no neighbour to draw to.
            if (i > 0 && i + 1 < keys.size()) {
                const QRectF &before = keys.at(i - 1).rect;
                const QRectF &after = keys.at(i + 1).rect;
                painter->drawLine(QPointF(before.right(), before.center().y()),
                                  QPointF(after.left(), after.center().y()));
            }
            break;
        case KeyCapKind::MouseWheel:
        case KeyCapKind::MouseRightButton:
            drawMouseGlyph(painter, key.rect, key.kind);
            break;
        }
    }
    painter->setFont(font);
    painter->setPen(Qt::white);
    const QRectF textRect(keys.last().rect.right() + descriptionGap * scale, 0, descriptionWidth, height);
    painter->drawText(textRect, Qt::AlignLeft | Qt::AlignVCenter, description);
    painter->restore();
}

// Draws in the pen the caller has set; its width also insets the arrows and its colour fills the
// pressed button.
void drawMouseGlyph(QPainter *painter, const QRectF &rect, KeyCapKind kind)
{
    const double centerX = rect.center().x();
    // The buttons take the upper 45 percent, rounded down to a whole unit: 7 for a height of 16.
    // The line there is drawn without antialiasing to keep it sharp.
    const double buttonsBottom = rect.top() + qFloor(0.45 * rect.height());
    const double penWidth = painter->pen().widthF();
    painter->save();
    painter->setRenderHint(QPainter::Antialiasing, false);
    painter->drawLine(QPointF(rect.left(), buttonsBottom), QPointF(rect.right(), buttonsBottom));
    painter->setRenderHint(QPainter::Antialiasing);
    const int passes = appDevicePixelRatio <= 1 ? 2 : 1; // one pass looks too thin where pixels are large
    for (int pass = 0; pass < passes; ++pass)
        painter->drawRoundedRect(rect, 0.4 * rect.width(), 0.4 * rect.width());

    if (kind == KeyCapKind::MouseWheel) {
        const double half = 0.15 * rect.width();
        // The arrows start one pen width inside the frame and the line, so they don't touch
        // either.
        const double top = rect.top() + penWidth;
        const double bottom = buttonsBottom - penWidth;
        const QPointF up[] = {{centerX, top}, {centerX - half, top + half}, {centerX + half, top + half}};
        const QPointF down[] = {{centerX, bottom}, {centerX - half, bottom - half}, {centerX + half, bottom - half}};
        painter->setPen(Qt::NoPen);
        painter->setBrush(Qt::white);
        painter->drawPolygon(up, 3);
        painter->drawPolygon(down, 3);
    } else if (kind == KeyCapKind::MouseRightButton) {
        painter->drawLine(QPointF(centerX, rect.top()), QPointF(centerX, buttonsBottom));
        // Limits the fill to the right button, so the rounded rectangle below shows just its upper
        // right part and keeps the curve of the corner. Intersecting respects a clip the caller
        // may have set.
        painter->setClipRect(QRectF(centerX, rect.top(), rect.width() / 2, buttonsBottom - rect.top()),
                             Qt::IntersectClip);
        // Has to be read before the pen is replaced, since Qt::NoPen brings its own colour.
        painter->setBrush(painter->pen().color());
        painter->setPen(Qt::NoPen);
        painter->drawRoundedRect(rect, 0.3 * rect.width(), 0.3 * rect.width());
    }
    // Also lifts the clip, which would otherwise cut off the caps and the description drawn next.
    painter->restore();
}
