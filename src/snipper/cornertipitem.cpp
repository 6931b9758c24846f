/*
 * Shows a panel of key hints in the bottom left corner of the screen nearest to an area. The
 * setters store what the panel depends on, and layout() turns that into cached row pictures, a
 * common key column, a size and a place, then shows or hides the item. setAvoidArea() and
 * setControls() just store, so their callers run layout() themselves. paint() relies on the scale,
 * rows and column width that layout() left behind.
 */
#include "snipper/cornertipitem.h"

#include "paintview/paintview.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/keycaps.h"
#include "snipper/textitems.h"
#include "utils/system/inputhelpers.h"
#include "utils/system/screens.h"

#include <QHash>
#include <QLocale>
#include <QPainter>
#include <QPixmapCache>
#include <QScreen>
#include <QTextStream>
#include <QtMath>

#include <utility>

namespace {

constexpr double margin = 12; // around the rows and around the panel
constexpr double rowGap = 8;
// Labels and descriptions change with the language, the exchange setting and the keyboard layout,
// so these are part of the key and a change gives a new picture.
QString cacheKey(int tipType, double scale, const QFont &font)
{
    QString key;
    QTextStream(&key) << "TipPixmap" << tipType << scale << quint16(QLocale().language()) << font.toString()
                      << Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool()
                      << keyboardLayoutKind();
    return key;
}

QPixmap renderRow(const KeyCapLayout &row)
{
    // Device pixels, rounded up so that no fraction is cut off: 100.4 at a ratio of 1.5 becomes
    // 151. With the ratio set on the pixmap, draw() can go on in logical units.
    const QSizeF size = row.size() * appDevicePixelRatio;
    QPixmap pixmap(qCeil(size.width()), qCeil(size.height()));
    pixmap.setDevicePixelRatio(appDevicePixelRatio);
    // A new QPixmap has undefined contents.
    pixmap.fill(Qt::transparent);
    QPainter painter(&pixmap);
    row.draw(&painter);
    return pixmap;
}

// Where the keys of a cached picture end isn't in the picture, so both are kept together under one key.
CornerTipItem::Row rowFor(int tipType, double scale, const QFont &font)
{
    static QHash<QString, double> keysWidths;
    const QString key = cacheKey(tipType, scale, font);
    CornerTipItem::Row row;
    // QPixmapCache may drop a picture at any time while the hash keeps its width, so a hit needs
    // both, and a miss rebuilds both.
    if (keysWidths.contains(key) && QPixmapCache::find(key, &row.pixmap)) {
        row.keysWidth = keysWidths.value(key);
        return row;
    }
    KeyCapLayout layout = buildKeyCapLayout(tipType);
    if (layout.keys.isEmpty())
        return {};
    layout.measure(font, scale);
    row = {renderRow(layout), layout.keysWidth};
    QPixmapCache::insert(key, row.pixmap);
    keysWidths.insert(key, row.keysWidth);
    return row;
}

} // namespace

CornerTipItem::CornerTipItem(const QFont &font) : m_font(font), m_size(-1, -1) {}

void CornerTipItem::setTipTypes(int types)
{
    if (types == m_tipTypes)
        return;
    m_tipTypes = types;
    layout();
}

void CornerTipItem::setArea(const QRect &area)
{
    if (area == m_area)
        return;
    m_area = area;
    layout();
}

void CornerTipItem::setAvoidArea(bool b) { m_avoidArea = b; }

void CornerTipItem::setControls(const QRect &controls) { m_controls = controls; }

void CornerTipItem::setWindowsAbove(const QList<QRect> &windows)
{
    if (windows == m_windowsAbove)
        return;
    m_windowsAbove = windows;
    layout();
}

// Compares in screen coordinates. A null m_place intersects nothing, so without a place this is
// false.
bool CornerTipItem::isCovered() const
{
    return std::any_of(m_windowsAbove.cbegin(), m_windowsAbove.cend(),
                       [this](const QRect &window) { return window.intersects(m_place); });
}

QFont CornerTipItem::rowFont() const
{
    QFont font(m_font, viewOf(this)); // the desktop may have got another resolution since
    // m_scale has to be that of the target screen by now. With 10 points, a scale of 1.5 and 1.0
    // for nullptr, the rows get 15 points.
    font.setPointSizeF(m_font.pointSizeF() * m_scale / uiScaleOf(nullptr));
    return font;
}

void CornerTipItem::layout()
{
    if (!m_area.isValid())
        return;
    const QScreen *screen = screenNearestTo(m_area.bottomLeft());
    if (!screen)
        return;
    m_scale = uiScaleOf(screen);
    m_keyColumnWidth = 0;
    m_place = {};
    // Kept to tell below whether the same pictures are shown again.
    const QList<Row> formerRows = std::exchange(m_rows, {});
    // The order of the flags is the order of the rows from top to bottom.
    for (int bit = MovePointer; bit <= Refresh; bit <<= 1) {
        if (!(m_tipTypes & bit))
            continue;
        m_rows.append(rowFor(bit, m_scale, rowFont()));
        m_keyColumnWidth = qMax(m_keyColumnWidth, m_rows.last().keysWidth);
    }
    if (m_rows.isEmpty()) {
        hide();
        return;
    }

    QSizeF size(0, (m_rows.size() - 1) * rowGap * m_scale);
    for (const Row &row : std::as_const(m_rows)) {
        // Keys end at a common column. Rows 200 and 220 wide with keys of 60 and 40 need 60 + 140
        // = 200 and 60 + 180 = 240, so the panel takes 240.
        size.setWidth(qMax(size.width(), m_keyColumnWidth + row.size().width() - row.keysWidth));
        size.rheight() += row.size().height();
    }
    size += QSizeF(2 * margin, 2 * margin) * m_scale;
    const QRect screenRect = screen->geometry();
    QRectF place({screenRect.left() + margin * m_scale, screenRect.bottom() - margin * m_scale - size.height()}, size);
    if (place.intersects(m_controls))
        place.moveBottom(m_controls.top() - margin * m_scale);
    // If the area is in the way or the top would leave the screen, m_place stays null and the
    // panel is hidden.
    const bool isFree = !m_avoidArea || !place.intersects(m_area);
    if (isFree && place.top() >= screenRect.top())
        m_place = place.toAlignedRect();
    if (m_place.isNull() || isCovered()) {
        hide();
        return;
    }
    setPos(place.topLeft());
    if (size != m_size) {
        // Has to come before m_size changes, because boundingRect() returns m_size and the scene
        // still needs the old one.
        prepareGeometryChange();
        m_size = size;
    } else if (m_rows != formerRows) {
        update(); // not while an area is only being dragged elsewhere
    }
    if (isVisible())
        return;
    show();
    if (const PaintView *view = viewOf(this))
        updateHover(view->cursorPos()); // it may have come up under the pointer
}

void CornerTipItem::updateHover(const QPointF &scenePos)
{
    if (!isVisible())
        return;
    const bool isInside = contains(mapFromScene(scenePos));
    if (isInside == m_hovered)
        return;
    m_hovered = isInside;
    update();
}

void CornerTipItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *, QWidget *widget)
{
    // There is no widget when QGraphicsScene::render() paints into a picture, so the panel stays
    // out of it. A hovered panel is left unpainted but stays visible, so updateHover() can notice
    // the pointer leaving.
    if (!widget || m_hovered)
        return;
    paintOverlayPanel(painter, boundingRect(), m_scale);
    double y = margin * m_scale;
    for (const Row &row : std::as_const(m_rows)) {
        painter->drawPixmap(QPointF(m_keyColumnWidth - row.keysWidth + margin * m_scale, y), row.pixmap);
        y += row.size().height() + rowGap * m_scale;
    }
}
