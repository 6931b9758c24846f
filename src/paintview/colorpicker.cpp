/*
 * Draws a magnified patch of the picture around the pointer, reads the colour at its centre and
 * offers that colour as text. showFor() picks the view to follow, and a chain of single-shot timer
 * ticks through refresh() then drives everything until the view goes or no longer wants it. Each
 * pass grabs pixels, adapts scale and size, places the widget and only then draws, since the later
 * steps use the metrics set before them. The colour and format found while drawing stay in
 * members, which the clipboard call reads. Changes of settings or language end in updateSizes(),
 * which fits the widget to its content.
 */
#include "paintview/colorpicker.h"

#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/magnifierplace.h"
#include "paintview/paintview.h"
#include "platform/clipboard/clipboard.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/widgets/tabslabel.h"
#include "utils/async/timerfuture.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/screens.h"
#include "utils/system/session.h"
#include "utils/text/texthelpers.h"

#include <QBoxLayout>
#include <QFrame>
#include <QGuiApplication>
#include <QLabel>
#include <QMimeData>
#include <QPainter>
#include <QScreen>
#include <QThread>
#include <QTimer>

#include <algorithm>

namespace {

// Both numbers are odd, so that one pixel lies exactly in the middle: column 9 and row 7, counted
// from 0.
constexpr QSize gridSize(19, 15);   // in pixels of the source
constexpr int refreshInterval = 30; // ms
constexpr int crossLineAlpha = 88;
constexpr int gridLineAlpha = 64;
constexpr int backgroundAlpha = 188;
constexpr Qt::WindowFlags ownWindow = Qt::Tool | Qt::BypassWindowManagerHint | Qt::FramelessWindowHint |
                                      Qt::WindowStaysOnTopHint | Qt::WindowTransparentForInput |
                                      Qt::NoDropShadowWindowHint;

// Flat caps end a line exactly at its end points, which matters for the cross, whose pen is as
// wide as a cell. The mitre join keeps the corners of frames sharp.
QPen squarePen(const QColor &color, double width = 1)
{
    return {color, width, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin};
}

template <typename Value> Value setting(const QString &key) { return Settings::instance()->value(key).value<Value>(); }

// As some Wayland desktops do when the pointer comes upon another window
bool endsDragsAtWindows() { return isWaylandSession() && !isKdeDesktop() && !isGnomeDesktop(); }

} // namespace

// The form is built before anything that touches the labels. The source ratio starts at 0, so the
// call of setScreenMetrics() below finds a difference with a real ratio and computes the sizes.
ColorPicker::ColorPicker(QWidget *parent, const QFont &font, const QFont &tipsFont)
    : QWidget(parent, ownWindow), m_pixelScale(setting<int>(keys::interfaceMagnifierPixelScale)), m_uiScale(::uiScale),
      m_showGrid(setting<bool>(keys::interfaceShowMagnifierGridLines)),
      m_showCoordinate(setting<bool>(keys::interfaceShowCoordinate)),
      m_showTips(setting<bool>(keys::interfaceShowMagnifierTips)), m_refreshTimer(new QTimer(this))
{
    setAttribute(Qt::WA_TranslucentBackground);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_TransparentForMouseEvents);
    QPalette colors = palette();
    // The groups and the frame fill their own backgrounds with this inherited colour, while the
    // widget itself stays translucent.
    colors.setColor(QPalette::Window, QColor(0, 0, 0, backgroundAlpha));
    colors.setColor(QPalette::WindowText, Qt::white);
    setPalette(colors);
    QFont ownFont = font;
    ownFont.setLetterSpacing(QFont::PercentageSpacing, 100);
    setFont(ownFont);
    buildForm(tipsFont);

    connect(Themer::instance(), &Themer::updateLanguage, this, &ColorPicker::retranslateUi);
    m_refreshTimer->setInterval(refreshInterval);
    // refresh() starts the timer again when its work is done, so the interval counts from the end
    // of one pass and slow grabs can't pile up.
    m_refreshTimer->setSingleShot(true);
    connect(m_refreshTimer, &QTimer::timeout, this, &ColorPicker::refresh);

    // Has to be called here, because setScreenMetrics() rebuilds the tile only when the scale
    // differs from the one that the constructor has already stored.
    rebuildCheckerTile();
    setScreenMetrics(appDevicePixelRatio, uiScaleOf(screenNearestTo({})));
    enableCoordinate(m_showCoordinate);
    setColorValues(colorValueFormatsFromText(setting<QString>(keys::interfaceColorValues)));
}

// Widgets are created without a parent and get one from the layout they are added to, which then
// owns them through the widget tree. The groups can be shown and hidden as a whole.
void ColorPicker::buildForm(const QFont &tipsFont)
{
    setObjectName(QStringLiteral("magnifier"));
    auto *form = new QVBoxLayout(this);
    form->setContentsMargins({});
    form->setSpacing(0);

    m_frame = new QFrame;
    m_frame->setObjectName(QStringLiteral("frame"));
    m_frame->setFrameStyle(QFrame::StyledPanel | QFrame::Raised);
    m_frame->setAutoFillBackground(true);
    m_source = new QLabel;
    m_source->setObjectName(QStringLiteral("source"));
    m_source->setFrameShape(QFrame::Box);
    auto *sourceRow = new QHBoxLayout(m_frame);
    sourceRow->setContentsMargins({});
    sourceRow->addStretch();
    sourceRow->addWidget(m_source);
    sourceRow->addStretch();
    form->addWidget(m_frame);

    const auto addGroup = [form](const char *name) {
        auto *group = new QWidget;
        group->setObjectName(QLatin1String(name));
        group->setAutoFillBackground(true);
        auto *row = new QHBoxLayout(group);
        row->setContentsMargins({});
        form->addWidget(group);
        return group;
    };
    const auto addLabel = [](QWidget *group, const char *name) {
        auto *label = new QLabel;
        label->setObjectName(QLatin1String(name));
        group->layout()->addWidget(label);
        return label;
    };

    m_coordinateGroup = addGroup("group_coordinate");
    m_posX = addLabel(m_coordinateGroup, "pos_x");
    m_posX->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    QLabel *delimiter = addLabel(m_coordinateGroup, "pos_delimiter");
    delimiter->setText(QStringLiteral(","));
    delimiter->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    m_posY = addLabel(m_coordinateGroup, "pos_y");
    m_coordinateGroup->layout()->setSpacing(0);

    m_tabs = new TabsLabel;
    m_tabs->setObjectName(QStringLiteral("tabs"));
    form->addWidget(m_tabs);

    m_colorValueGroup = addGroup("group_colorValue");
    // The cast holds because addGroup() gives each group a QHBoxLayout. The stretches before and
    // after the labels keep swatch and text together in the middle.
    auto *valueRow = static_cast<QHBoxLayout *>(m_colorValueGroup->layout());
    valueRow->addStretch();
    m_colorSmall = addLabel(m_colorValueGroup, "color_small");
    m_colorText = addLabel(m_colorValueGroup, "colorText");
    m_colorText->setAlignment(Qt::AlignCenter);
    valueRow->addStretch();

    m_tipsGroup = addGroup("group_tips");
    m_tips = addLabel(m_tipsGroup, "tips");
    m_tips->setFont(tipsFont);
    m_tips->setAlignment(Qt::AlignCenter);
    m_tips->setWordWrap(true);
    m_tips->setTextInteractionFlags(Qt::NoTextInteraction);

    m_bottomLabel = new QLabel;
    m_bottomLabel->setObjectName(QStringLiteral("bottomLabel"));
    m_bottomLabel->setAutoFillBackground(true);
    m_bottomLabel->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    form->addWidget(m_bottomLabel);
    form->addStretch();
}

void ColorPicker::paintEvent(QPaintEvent *event)
{
    QWidget::paintEvent(event);
    emit painted();
}

// Following a view

bool ColorPicker::showFor(PaintView *view)
{
    // Returns true while the view is followed. Asking again for the same view changes nothing, so
    // settings are read only when the view changes or after hide() has dropped it.
    if (!view) {
        hide();
        return false;
    }
    if (view == m_view)
        return true;
    m_view = view;
    followSettings();
    if (!view->wantsColorPicker()) {
        hide();
        return false;
    }
    // Comes before refresh(), which places the widget in coordinates of its parent.
    if (endsDragsAtWindows())
        moveInto(view->isCaptureWindow() ? view : nullptr);
    refresh();
    // Showing waits for the event loop, and the wish of the view is asked again, as it may have
    // changed by then. With this object as context the call lapses if the picker is destroyed
    // first.
    QTimer::singleShot(0, this, [this] {
        if (m_view && m_view->wantsColorPicker())
            show();
        else
            hide(); // a view that is still followed couldn't ask again
    });
    return true;
}

void ColorPicker::moveInto(QWidget *window)
{
    // setParent() hides the widget even if the parent stays the same, hence the comparison. The
    // delayed show() in showFor() brings it back.
    if (parentWidget() != window)
        setParent(window, window ? Qt::SubWindow : ownWindow);
}

// They may have changed since the last time.
void ColorPicker::followSettings()
{
    // Set without a comparison because it only stores a flag. The other settings cost a new
    // layout.
    showGridLines(setting<bool>(keys::interfaceShowMagnifierGridLines));
    if (const int scale = setting<int>(keys::interfaceMagnifierPixelScale); scale != m_pixelScale)
        setPixelScale(scale);
    if (const bool isShown = setting<bool>(keys::interfaceShowCoordinate); isShown != m_showCoordinate)
        enableCoordinate(isShown);
    if (const bool areShown = setting<bool>(keys::interfaceShowMagnifierTips); areShown != m_showTips)
        enableTips(areShown);
    const auto values = colorValueFormatsFromText(setting<QString>(keys::interfaceColorValues));
    // setColorValues() goes back to the first format, so an unchanged list must not be set again:
    // the format chosen with the switch key would be lost with each new view.
    if (values != m_colorValues)
        setColorValues(values);
}

// Replaces QWidget::hide(), which isn't virtual: a call through a QWidget pointer would leave the
// view followed and the timer running. View and timer are dropped even if the widget isn't visible
// yet, which also cancels a show() that is still waiting.
void ColorPicker::hide()
{
    m_view.clear();
    m_refreshTimer->stop();
    if (!isVisible())
        return;
    clearLabelPixmaps(); // else the old picture shows for a moment next time
    // Paints at once, and must precede the hiding, since a hidden widget isn't painted.
    repaint();
    QWidget::hide();
}

void ColorPicker::clearLabelPixmaps()
{
    for (QLabel *label : {m_source, m_colorSmall}) {
        QPixmap pixmap = label->pixmap();
        if (pixmap.isNull())
            continue;
        // Filling the pixmap instead of removing it keeps its size, and so the layout of the
        // label.
        pixmap.fill(Qt::transparent);
        label->setPixmap(pixmap);
    }
}

void ColorPicker::hideForScreenGrab()
{
    constexpr int eventTime = 5;   // ms
    constexpr int screenTime = 50; // ms, that a compositor may take to show what is below
    if (!isVisible())
        return;
    // This also drops the view, so the picker returns only after another showFor(). The caller is
    // held up for the two times above.
    hide();
    processEventsFor(eventTime);
    QThread::msleep(screenTime);
}

void ColorPicker::refresh()
{
    if (!m_view || !m_view->wantsColorPicker()) {
        hide();
        return;
    }
    // refresh() may also be called between two ticks. One timer, stopped here and started at the
    // end, keeps that from making a second chain.
    m_refreshTimer->stop();
    raise();
    // With the pointer at (100, 50) the rectangle starts at (91, 43) and ends at (109, 57), which
    // puts the pointer's pixel in the middle.
    m_sourceRect = QRect(m_view->cursorPos() - QPoint(gridSize.width() / 2, gridSize.height() / 2), gridSize);
    const QPoint cursor = m_view->globalCursorPos();
    const QPixmap source = m_view->grabRegion(m_sourceRect);
    // Comes before placing and drawing: both need the new scale, and a changed height clears the
    // last position, so that the widget is placed anew in this same pass.
    setScreenMetrics(source.devicePixelRatio(), uiScaleOf(screenNearestTo(cursor)));
    placeNearCursor(cursor, m_view->controlsGeometry(), m_view->hintsGeometry(),
                    m_view->hasPaintBar() ? m_view->paintBar()->barGeometries() : QList<QRect>());
    QColor crossColor = Themer::themeColor();
    crossColor.setAlpha(crossLineAlpha);
    drawFromSource(source, crossColor);
    m_refreshTimer->start();
}

void ColorPicker::placeNearCursor(const QPoint &cursor, const QRect &controls, const QRect &hints,
                                  const QList<QRect> &bars)
{
    updateCoordinates(cursor); // the image may move below a pointer at rest
    const QScreen *screen = screenNearestTo(cursor);
    // An empty last position equals no point, so resetting it forces a new placement even if the
    // pointer rests. The obstacles are compared too, as they can move by themselves.
    const bool isPlaced =
        cursor == m_lastGlobalPos && controls == m_avoidedControls && hints == m_avoidedHints && bars == m_avoidedBars;
    if (isPlaced || !screen)
        return;
    m_lastGlobalPos = cursor;
    m_avoidedControls = controls;
    m_avoidedHints = hints;
    m_avoidedBars = bars;

    // The pointer may be on its way to the toolbar.
    QRect barArea;
    for (const QRect &bar : bars)
        barArea |= bar;
    // A separate window that the pointer could run into would end a drag on these desktops, so it
    // keeps a wider distance than a child of the view does.
    const bool isApart = endsDragsAtWindows() && isWindow();
    const MagnifierGaps gaps{scaled(isApart ? 64 : 8, m_uiScale), scaled(isApart ? 64 : 20, m_uiScale)};
    const QPoint place = placeMagnifier(size(), cursor, gaps, {screen->geometry(), controls, barArea, hints});
    // The place is global, but move() expects coordinates of the parent if there is one.
    move(parentWidget() ? parentWidget()->mapFromGlobal(place) : place);
}

void ColorPicker::updateCoordinates(const QPoint &cursor)
{
    QPoint pos = cursor;
    // If the pointer is at (120, 90) in the view and the image starts at (20, 10), the labels show
    // 100 and 80.
    if (m_view->pickerShowsImageCoordinates())
        pos = m_view->mapFromGlobal(cursor) - m_view->imageGeometry().topLeft();
    m_posX->setNum(pos.x());
    m_posY->setNum(pos.y());
}

// Drawing

int ColorPicker::cell() const { return scaled(m_pixelScale, m_uiScale); }

void ColorPicker::drawFromSource(const QPixmap &source, const QColor &crossColor)
{
    drawMagnifier(source, crossColor);
    // At a ratio of 2 the grab has 38 x 30 device pixels and its centre() is (18, 14). The 2 x 2
    // pixels from there on are those of source pixel (9, 7).
    const int count = qMax(1, qRound(m_sourcePixelRatio)); // of device pixels on each side of a source pixel
    QImage pixels = source.copy(QRect(source.rect().center(), QSize(count, count))).toImage();
    // An empty grab gives a null image. A transparent one of the same size lets the swatch be
    // drawn and read as usual.
    if (pixels.isNull()) {
        pixels = QImage(count, count, QImage::Format_ARGB32_Premultiplied);
        pixels.fill(Qt::transparent);
    }
    pixels.setDevicePixelRatio(1);
    drawSwatch(pixels);
}

void ColorPicker::drawMagnifier(const QPixmap &source, const QColor &crossColor)
{
    const QSize size = gridSize * cell();
    QPixmap pixmap(size * m_sourcePixelRatio);
    pixmap.setDevicePixelRatio(m_sourcePixelRatio);
    QPainter painter(&pixmap);
    // A new pixmap has undefined content. Source mode overwrites it, alpha included, instead of
    // blending with it.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(QRect(QPoint(), size), m_checkerTile);
    painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
    // The source rectangle counts device pixels, the target logical ones. Without a hint for
    // smooth scaling, each pixel becomes a sharp square. The checker pattern shows through where
    // the source is transparent.
    painter.drawPixmap(QRect(QPoint(), size), source, source.rect());
    drawCrossLines(&painter, crossColor);
    if (m_showGrid)
        drawGrid(&painter);
    drawCentreMarker(&painter);
    painter.end();
    m_source->setPixmap(pixmap);
}

// Over the row and the column of the centre, but not over its neighbours
void ColorPicker::drawCrossLines(QPainter *painter, const QColor &color) const
{
    const double side = cell();
    const double width = gridSize.width() * side;
    const double height = gridSize.height() * side;
    const QPointF centre(width / 2, height / 2);
    // One line of this width fills a whole row or column. With a cell of 10 the centre is at (95,
    // 75), and the horizontal arms run from x = 5 to 85 and from 105 to 185.
    painter->setPen(squarePen(color, side));
    painter->drawLine(QPointF(side / 2, centre.y()), centre - QPointF(side, 0));
    painter->drawLine(centre + QPointF(side, 0), QPointF(width - side / 2, centre.y()));
    painter->drawLine(QPointF(centre.x(), side / 2), centre - QPointF(0, side));
    painter->drawLine(centre + QPointF(0, side), QPointF(centre.x(), height - side / 2));
}

// Between the pixels of the image only, and a frame around all
void ColorPicker::drawGrid(QPainter *painter) const
{
    const int side = cell();
    QPixmap tile(side, side);
    tile.fill(Qt::transparent);
    QPainter tilePainter(&tile);
    tilePainter.setPen(QColor(255, 255, 255, gridLineAlpha));
    // Stops one pixel short, because the next line covers the corner. Painted twice, the
    // translucent corner would come out brighter than the rest.
    tilePainter.drawLine(side - 1, 0, side - 1, side - 2);
    tilePainter.drawLine(0, side - 1, side - 1, side - 1);
    tilePainter.end();

    // Beyond the edge of the image no grid is wanted. If the image starts 3 pixels right of the
    // shown rectangle, the grid starts at 3 cells. Offsets are whole cells, so the tile pattern,
    // which counts from the origin, still meets the pixel borders.
    const QRect visible = m_view ? m_sourceRect & m_view->imageGeometry() : m_sourceRect;
    const QPoint offset = visible.topLeft() - m_sourceRect.topLeft();
    // Difference mode brightens dark pixels and darkens bright ones, so the lines stand out on
    // both.
    painter->setCompositionMode(QPainter::CompositionMode_Difference);
    painter->fillRect(QRect(offset * side, visible.size() * side), tile);
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setPen(squarePen(Qt::white));
    // A line one wide is centred on its path, so half a pixel inwards keeps it wholly within the
    // pixmap.
    painter->drawRect(QRectF(QPointF(), gridSize * side).adjusted(0.5, 0.5, -0.5, -0.5));
}

QPointF ColorPicker::quarterOffset(const QSizeF &size) const
{
    // Index 0 is top left, 1 top right, 2 bottom right and 3 bottom left. Given the size of a
    // quarter this yields a drawing offset, given (1, 1) the position of a pixel.
    const bool isRight = m_subPixelIndex == 1 || m_subPixelIndex == 2;
    const bool isBottom = m_subPixelIndex >= 2;
    return {isRight ? size.width() : 0, isBottom ? size.height() : 0};
}

namespace {

// One of several pixels, with a line in white and one in black around it
void drawQuarterMarker(QPainter *painter, const QRectF &quarter, const QRectF &clip)
{
    painter->save();
    // An invalid clip means no clipping. Otherwise the white line stays within the centre marker,
    // and the black one may reach one pixel further, where the black frame of the marker runs.
    if (clip.isValid())
        painter->setClipRect(clip);
    painter->setPen(squarePen(Qt::white));
    painter->drawRect(quarter.adjusted(-0.5, -0.5, 0.5, 0.5));
    if (clip.isValid())
        painter->setClipRect(clip.adjusted(-1, -1, 1, 1));
    painter->setPen(squarePen(QColor(0, 0, 0, backgroundAlpha)));
    painter->drawRect(quarter.adjusted(-1.5, -1.5, 1.5, 1.5));
    painter->restore();
}

} // namespace

void ColorPicker::drawCentreMarker(QPainter *painter) const
{
    const double side = cell();
    // With a cell of 10 the centre cell spans 90 to 100 and the marker starts at 89.5. With the
    // grid it ends at 99.5, on the grid line inside the cell; without it at 100.5, just outside,
    // so that no part of the colour is covered.
    const double extent = m_showGrid ? side : side + 1; // the grid takes a line of each cell
    const QPointF corner = QPointF(gridSize.width() - 1, gridSize.height() - 1) * side / 2 - QPointF(0.5, 0.5);
    const QRectF marker(corner, QSizeF(extent, extent));
    painter->setBrush(Qt::NoBrush);
    painter->setPen(squarePen(Qt::white));
    painter->drawRect(marker);
    painter->setPen(squarePen(Qt::black));
    painter->drawRect(marker.adjusted(-1, -1, 1, 1));
    if (m_sourcePixelRatio < 2)
        return;
    const QSizeF quarter = marker.size() / 2;
    drawQuarterMarker(painter, {marker.topLeft() + quarterOffset(quarter), quarter}, marker);
}

void ColorPicker::drawSwatch(const QImage &pixels)
{
    const bool hasSubPixels = m_sourcePixelRatio >= 2;
    // Four sub-pixels need more room than a single colour, so the swatch then takes the full
    // height of the text.
    const int side = qRound(m_colorText->fontMetrics().height() * (hasSubPixels ? 1.0 : 0.8));
    QPixmap pixmap(QSize(side, side) * m_sourcePixelRatio);
    pixmap.setDevicePixelRatio(m_sourcePixelRatio);
    QPainter painter(&pixmap);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.setPen(squarePen(Qt::white));
    painter.drawRect(QRectF(0.5, 0.5, side - 1, side - 1));
    const QRectF inside(1, 1, side - 2, side - 2);
    painter.drawImage(inside, pixels);

    // Index 2, for example, gives pixel (1, 1). That is within the image, which has at least 2
    // pixels on each side when the ratio is 2 or more.
    const QPoint picked = hasSubPixels ? quarterOffset({1, 1}).toPoint() : QPoint();
    // color() and the clipboard use this value, so they give what was last drawn and not what lies
    // under the pointer at the moment of the call.
    m_pickedColor = pixels.pixelColor(picked);
    if (hasSubPixels)
        drawQuarterMarker(&painter, {inside.topLeft() + quarterOffset(inside.size() / 2), inside.size() / 2}, {});
    painter.end();
    m_colorSmall->setPixmap(pixmap);
    m_colorText->setText(colorValueText(m_pickedColor, m_currentValue, true));
}

void ColorPicker::pickNextSubPixel()
{
    // Goes round from 3 to 0. Only the index changes here; marker, colour and text follow with the
    // next refresh().
    if (m_sourcePixelRatio >= 2)
        m_subPixelIndex = (m_subPixelIndex + 1) % 4;
}

// Colour values

QString ColorPicker::colorValueText(const QColor &color, ColorValue value, bool padded) const
{
    // The conversion comes before the choice of format, so all formats describe the same converted
    // colour.
    const QColor shown = pickedColorForColorSpace(color, setting<int>(keys::interfaceColorSpace));
    int a = 0;
    int b = 0;
    int c = 0;
    switch (value) {
    case ColorValue::Hex: {
        // name() gives "#rrggbb" without alpha. With both settings on, "#ff8800" becomes "FF8800".
        QString text = shown.name();
        if (setting<bool>(keys::interfaceCopyWithoutSharp))
            text.remove(0, 1);
        return setting<bool>(keys::interfaceUppercaseHex) ? text.toUpper() : text;
    }
    case ColorValue::Rgb:
        a = shown.red();
        b = shown.green();
        c = shown.blue();
        break;
    case ColorValue::Hsv:
    case ColorValue::Hsb:
        toHsvValues(shown, &a, &b, &c);
        break;
    case ColorValue::Hsl:
        toHslValues(shown, &a, &b, &c);
        break;
    case ColorValue::Hsi:
        toHsiValues(shown, &a, &b, &c);
        break;
    default:
        // An unknown format gives an empty text, which sendColorToClipboard() takes as a failure.
        return {};
    }
    // Padding to three places keeps the shown text from jumping as the numbers change: 7 takes as
    // much room as 255 in a font with equal widths. Copied text goes without it.
    const int width = padded ? 3 : 0;
    return QStringLiteral("%1, %2, %3").arg(a, width).arg(b, width).arg(c, width);
}

bool ColorPicker::sendColorToClipboard()
{
    const QString text = colorValueText(m_pickedColor, m_currentValue, false);
    if (text.isEmpty())
        return false;
    auto *data = new QMimeData;
    // This is the colour as picked, while the text holds the converted one. The colour space
    // setting goes along as a separate entry.
    data->setColorData(m_pickedColor);
    data->setData(QStringLiteral("corvella/color-space"), QByteArray::number(setting<int>(keys::interfaceColorSpace)));
    data->setText(text);
    Clipboard::instance()->setMimeData(data);
    logging::info("Color copied: {}", text);
    return true;
}

void ColorPicker::setColorValues(const QList<ColorValue> &values)
{
    m_colorValues = values;
    // The tabs must exist before one of them is made current. An empty list leaves the current
    // format as it was, so a colour can still be copied.
    updateTipsAndTabs();
    if (!values.isEmpty())
        setCurrentColorValue(values.first());
}

void ColorPicker::setCurrentColorValue(ColorValue value)
{
    m_currentValue = value;
    m_tabs->setCurrentTab(colorValueFormatNames({value}).value(0));
}

void ColorPicker::switchColovValue()
{
    // The format may then be one that isn't in the list, which is why this case never looks it up.
    // A single format other than these two stays.
    if (m_colorValues.size() == 1) { // then the two usual ones
        if (m_currentValue == ColorValue::Rgb)
            setCurrentColorValue(ColorValue::Hex);
        else if (m_currentValue == ColorValue::Hex)
            setCurrentColorValue(ColorValue::Rgb);
        return;
    }
    // With Rgb, Hex and Hsl, the step after Hsl leads back to Rgb. An empty list gives -1 here,
    // which also prevents the division by its size.
    const int index = m_colorValues.indexOf(m_currentValue);
    if (index >= 0)
        setCurrentColorValue(m_colorValues.at((index + 1) % m_colorValues.size()));
}

// Settings and texts

void ColorPicker::setPixelScale(int scale)
{
    m_pixelScale = scale;
    // The tile is two cells wide, so it depends on the scale as the sizes do.
    rebuildCheckerTile();
    updateSizes();
}

void ColorPicker::showGridLines(bool b) { m_showGrid = b; }

void ColorPicker::enableCoordinate(bool b)
{
    m_showCoordinate = b;
    m_coordinateGroup->setVisible(b);
    updateSizes();
}

void ColorPicker::enableTips(bool b)
{
    m_showTips = b;
    updateTipsAndTabs();
}

void ColorPicker::retranslateUi()
{
    retranslateTips();
    updateSizes();
}

void ColorPicker::updateTipsAndTabs()
{
    // Matches the cases in which switchColovValue() can do something. For a single other format
    // the hint would promise a key without effect, so the whole group is hidden, the hint for
    // copying included.
    const bool canSwitch =
        m_colorValues.size() > 1 || m_colorValues == QList{ColorValue::Rgb} || m_colorValues == QList{ColorValue::Hex};
    m_tipsGroup->setVisible(m_showTips && canSwitch);
    m_tabs->setVisible(m_colorValues.size() > 1);
    m_tabs->setTabs(colorValueFormatNames(m_colorValues));
    m_colorValueGroup->setVisible(!m_colorValues.isEmpty());
    // Comes last, as the hint depends on the formats and the height on which groups are hidden.
    retranslateUi();
}

void ColorPicker::retranslateTips()
{
    const bool hasOthers = std::any_of(m_colorValues.cbegin(), m_colorValues.cend(), [](ColorValue value) {
        return value != ColorValue::Rgb && value != ColorValue::Hex;
    });
    const auto key = [](const QString &name) { return QStringLiteral("<b>%1</b>").arg(name); };
    const QString switchHint = hasOthers ? tr("%1: next format") : tr("%1: RGB/HEX");
    // Both texts go into one arg() call, so a percent sign in the first can't be taken for a place
    // to fill by the second.
    m_tips->setText(
        QStringLiteral("%1<br>%2")
            .arg(switchHint.arg(key(localizedKeys("Shift"))), tr("%1: copy the color").arg(key(QStringLiteral("C")))));
}

// Sizes

void ColorPicker::setScreenMetrics(double sourcePixelRatio, double uiScale)
{
    // Called with each refresh, so the usual case of equal values must cost nothing.
    if (sourcePixelRatio == m_sourcePixelRatio && uiScale == m_uiScale)
        return;
    if (sourcePixelRatio != m_sourcePixelRatio) {
        m_sourcePixelRatio = sourcePixelRatio;
        // Another ratio means other sub-pixels, so the choice starts again at the top left.
        m_subPixelIndex = 0;
    }
    if (uiScale != m_uiScale) {
        m_uiScale = uiScale;
        rebuildCheckerTile();
    }
    updateSizes();
}

void ColorPicker::rebuildCheckerTile() { m_checkerTile = checkerBoardPixmap(2 * cell(), false); }

void ColorPicker::updateSizes()
{
    // A frame takes room on both sides. With a cell of 10 the picture needs 190 x 150, and the
    // lines of the frames are added to that.
    const int frame = 2 * m_source->frameWidth();
    setFixedWidth(gridSize.width() * cell() + frame + 2 * m_frame->lineWidth());
    m_source->setFixedHeight(gridSize.height() * cell() + frame);
    m_bottomLabel->setFixedHeight(scaled(2, m_uiScale));
    m_posY->setIndent(scaled(4, m_uiScale));
    const int margin = scaled(4, m_uiScale);
    for (const QWidget *group : {m_coordinateGroup, m_colorValueGroup, m_tipsGroup})
        group->layout()->setContentsMargins(0, margin, 0, margin);
    // Asks isHidden() and not isVisible(), which would be false for all parts as long as the
    // picker itself isn't shown.
    m_bottomLabel->setVisible(!m_coordinateGroup->isHidden() || !m_tipsGroup->isHidden() || !m_tabs->isHidden());
    fitHeight();
}

// Also while hidden, for the first place beside the pointer depends on the size.
void ColorPicker::fitHeight()
{
    for (const QWidget *group : {m_coordinateGroup, m_colorValueGroup, m_tipsGroup})
        group->layout()->activate(); // else the new height of a text arrives here with a later event
    layout()->activate();
    // The wrapped hint grows taller as the picker gets narrower, so the height is asked for the
    // width that updateSizes() has fixed before.
    const int height =
        layout()->hasHeightForWidth() ? layout()->totalHeightForWidth(width()) : layout()->totalSizeHint().height();
    if (height == this->height())
        return;
    resize(width(), height);
    // The old place was chosen for the old height, so the next pass must choose again.
    m_lastGlobalPos.reset();
}
