// Draws every painted icon and cursor at the scales 1, 1.25, 1.5 and 2, on light and on dark ground.
// QT_SCALE_FACTOR=2 shows them as on a screen with that pixel ratio.

#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QPainter>

#include <functional>

namespace {

// One labelled picture of the sheet. The painting is kept as a function rather than a finished
// pixmap, so that the same entry can be drawn again after the scale or the colour mode has
// changed.
struct Entry
{
    QString name;
    std::function<QPixmap()> paint;
};

// Each entry is painted once per value, in this order from left to right.
constexpr double scales[] = {1.0, 1.25, 1.5, 2.0};
constexpr int columnCount = 5;
constexpr QSize cellSize(370, 56);
constexpr int nameWidth = 110;

// Puts the scale into the globals that the painting functions read when they run, so it has to be
// called before an entry's paint(). The extent is computed after the assignment so that it can
// follow the new scale.
void setScale(double scale)
{
    uiScale = iconUiScale = scale;
    smallIconExtent = scaled(16);
}

// Wraps a function that makes an icon. It runs anew on each paint() and therefore sees the scale
// and colours of that moment.
Entry icon(const QString &name, const std::function<QIcon()> &make)
{
    return {name, [make] {
                const QIcon icon = make();
                // The first listed size is divided by the pixel ratio because pixmap() multiplies
                // by it again: at ratio 2, a listed 32 is requested as 16 and comes back with 32
                // device pixels. For an icon that lists no size, value(0) gives an invalid QSize,
                // where at(0) would be out of range.
                return icon.pixmap(icon.availableSizes().value(0) / appDevicePixelRatio, appDevicePixelRatio);
            }};
}

// For icons that are wider than high and need a size passed in. The width is captured unscaled and
// goes through scaled() inside the function, since a size computed here would stay that of the
// scale in force while the list is built.
Entry preview(const QString &name, double width, const std::function<QIcon(const QSize &)> &make)
{
    return icon(name, [=] { return make(QSize(scaled(width), scaled(20))); });
}

// Relies on cursors that are built from a pixmap; for a cursor with a standard shape,
// QCursor::pixmap() returns a null pixmap and the cell would stay empty.
Entry cursor(const QString &name, const std::function<QCursor()> &make)
{
    return {name, [make] { return make().pixmap(); }};
}

// Each call sits in a lambda of its own because default arguments and expressions such as 3 *
// uiScale are evaluated at the call. Called directly while the list is built, they would all be
// fixed at one scale and one colour mode.
QList<Entry> toolIcons()
{
    using namespace icons;
    return {icon("rectEllipse", [] { return rectEllipse(); }),
            icon("rect", [] { return rect(); }),
            icon("rect, rounded", [] { return rect(0, {}, 3 * uiScale); }),
            icon("square", [] { return square(); }),
            icon("ellipse", [] { return ellipse(); }),
            icon("circle", [] { return circle(); }),
            icon("line", [] { return line(); }),
            icon("lineStrip", [] { return lineStrip(); }),
            icon("lineStripArrow", [] { return lineStripArrow(); }),
            icon("pencil", [] { return pencil(); }),
            icon("markerPen", [] { return markerPen(); }),
            icon("mosaic", [] { return mosaic(); }),
            icon("caret", [] { return caret(); }),
            icon("text", [] { return text(); }),
            icon("number, filled", [] { return number(0); }),
            icon("number, ringed", [] { return number(1); }),
            icon("number, outlined", [] { return number(2); }),
            icon("magnify", [] { return magnify(); }),
            icon("eraser", [] { return eraser(); }),
            icon("pointer", [] { return pointer(); }),
            icon("ocr", [] { return ocr(); }),
            icon("animatedOcr", [] { return animatedOcr(smallIconExtent, Themer::iconColor(), smallIconExtent / 4); }),
            icon("undo", [] { return undo(); }),
            icon("redo", [] { return redo(); }),
            icon("share", [] { return share(); }),
            icon("save", [] { return save(); }),
            icon("copy", [] { return copy(); }),
            icon("pin", [] { return pin(); }),
            icon("threeDots", [] { return threeDots(QSize(scaled(6), scaled(24))); }),
            icon("accept", [] { return accept(); }),
            icon("reject", [] { return reject(); }),
            icon("forbidden", [] { return forbidden(); })};
}

QList<Entry> markIcons()
{
    using namespace icons;
    // Style 1 for the start in the top byte and style 1 for the end in the low byte, the same
    // split by which stylePreviews() labels its arrow styles.
    const uint bothNormal = 0x1000001;
    return {icon("tick", [] { return tick(); }),
            icon("cross", [] { return cross(); }),
            icon("plus", [] { return plus(); }),
            icon("minus", [] { return minus(); }),
            icon("message", [] { return message("OK"); }),
            icon("dot, 2", [] { return dot(0, {}, 2 * uiScale); }),
            icon("dot, 5", [] { return dot(0, {}, 5 * uiScale); }),
            icon("dot, 40", [] { return dot(0, {}, 40); }),
            icon("menuCheckMark",
                 [] {
                     // icon() asks for the default state of an icon, which is Off, whereas the
                     // check mark is wanted in the state On. Its On pixmap is therefore put into a
                     // new icon under the default mode and state.
                     QIcon mark;
                     mark.addPixmap(menuCheckMark(smallIconExtent, Themer::iconColor(), Qt::white)
                                        .pixmap(smallIconExtent, QIcon::Normal, QIcon::On));
                     return mark;
                 }),
            icon("normalArrow", [] { return normalArrow(); }),
            icon("cleanArrow", [] { return cleanArrow(); }),
            icon("fancyArrow", [] { return fancyArrow(); }),
            icon("hollowArrow", [] { return hollowArrow(); }),
            icon("dotArrow", [] { return dotArrow(); }),
            icon("arrowToggle, on", [=] { return arrowToggle(true, bothNormal, Qt::SolidLine); }),
            icon("arrowToggle, off", [] { return arrowToggle(false, 1, Qt::SolidLine); }),
            icon("rectFill", [] { return rectFill(false); }),
            icon("rectFill, outlined", [] { return rectFill(true); }),
            icon("squareFill, outlined", [] { return squareFill(true); }),
            icon("ellipseFill", [] { return ellipseFill(false); }),
            icon("ellipseFill, outlined", [] { return ellipseFill(true); }),
            icon("circleFill, outlined", [] { return circleFill(true); }),
            icon("outerFill", [] { return outerFill(); }),
            icon("clearContent", [] { return clearContent(); }),
            icon("bold", [] { return bold(); }),
            icon("italic", [] { return italic(); }),
            icon("outline", [] { return outline(); }),
            icon("background", [] { return background(0, {}, 2 * uiScale); }),
            icon("smileFace", [] { return smileFace(); }),
            icon("play", [] { return play(); }),
            icon("heart", [] { return heart(); }),
            icon("unhappy", [] { return unhappy(); }),
            icon("bug", [] { return bug(); }),
            icon("help", [] { return help(); }),
            icon("caution", [] { return caution(); }),
            icon("hint", [] { return hint(); })};
}

// Builds the entries in loops over the style values. The style is captured by value, as the loop
// variable is gone by the time the entry is painted, while the uiScale in the line width is read
// only then.
QList<Entry> stylePreviews()
{
    QList<Entry> entries;
    for (Qt::PenStyle style : {Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine})
        entries << preview(QString("penStyle %1").arg(style), 40,
                           [=](const QSize &size) { return icons::penStyle(size, style, {}, 1.5 * uiScale); });
    // Zero and then one bit at a time, first in the low byte for the end of the line, then in the
    // top byte for its start. A value above 0xff is labelled by its top byte: 0x4000000 >> 24
    // gives "arrowStyle start 4", while 0x40 gives "arrowStyle end 64".
    for (uint style : {0x0, 0x1, 0x2, 0x4, 0x8, 0x10, 0x20, 0x40, 0x1000000, 0x2000000, 0x4000000, 0x8000000,
                       0x10000000, 0x20000000, 0x40000000})
        entries << preview(style > 0xff ? QString("arrowStyle start %1").arg(style >> 24)
                                        : QString("arrowStyle end %1").arg(style),
                           15, [=](const QSize &size) { return icons::arrowStyle(size, style, {}, 1.5 * uiScale); });
    for (uint style : {0, 1, 2})
        entries << preview(QString("magnifyStyle %1").arg(style), 40,
                           [=](const QSize &size) { return icons::magnifyStyle(size, style, 1, {}, 1.33 * uiScale); });
    return entries;
}

QList<Entry> cursors()
{
    using namespace icons;
    // The two colours are locals that are gone when the cursors are painted, so the lambdas below
    // must copy them with [=]; a capture by reference would dangle.
    const QColor white = Qt::white;
    const QColor black = Qt::black;
    return {cursor("roundBrushCursor", [] { return roundBrushCursor(QColor(255, 200, 0, 128), 14 * uiScale); }),
            cursor("penCursor, red", [] { return penCursor(QColor(230, 40, 40), 4 * uiScale); }),
            cursor("penCursor, yellow", [] { return penCursor(QColor(255, 220, 0, 160), 8 * uiScale); }),
            cursor("ringCursor", [] { return ringCursor(24 * uiScale); }),
            cursor("discCursor", [] { return discCursor(24 * uiScale); }),
            cursor("numberCursor 0", [] { return numberCursor("1", 0, QColor(230, 40, 40), 1.08); }),
            cursor("numberCursor 1", [] { return numberCursor("12", 1, QColor(230, 40, 40), 1.08); }),
            cursor("numberCursor 2", [] { return numberCursor("8", 2, QColor(230, 40, 40), 1.08); }),
            cursor("rotateCursor", [=] { return rotateCursor(white, black, 0); }),
            cursor("rotateCursor 45", [=] { return rotateCursor(white, black, 45); }),
            cursor("resizeCursor 0", [=] { return resizeCursor(white, black, 0); }),
            cursor("resizeCursor 90", [=] { return resizeCursor(white, black, 90); }),
            cursor("resizeCursor 45", [=] { return resizeCursor(white, black, 45); }),
            cursor("crossCursor", [=] { return crossCursor(white, black); }),
            cursor("sizeAllCursor", [=] { return sizeAllCursor(white, black); }),
            cursor("textCursor", [=] { return textCursor("Text", white, black); }),
            cursor("angleCursor", [=] { return angleCursor(white, black, -30); })};
}

// Draws the name and then the picture at each scale in a row, all centred vertically in the cell.
// It changes the global scale on the way and leaves it at 1.
void paintEntry(QPainter &painter, const QRect &cell, const Entry &entry)
{
    painter.setPen(Themer::textColor());
    // The text starts 8 units into the cell and is elided to 110, so it ends at 118 at the latest,
    // before the first picture at 122.
    painter.drawText(cell.adjusted(8, 0, 0, 0), Qt::AlignVCenter | Qt::AlignLeft | Qt::TextWordWrap,
                     painter.fontMetrics().elidedText(entry.name, Qt::ElideRight, nameWidth));
    int x = cell.left() + nameWidth + 12;
    for (double scale : scales) {
        // Has to come before paint(), which takes the scale from the globals.
        setScale(scale);
        const QPixmap pixmap = entry.paint();
        // The sheet has a pixel ratio too, so positions are counted in device independent units: a
        // pixmap of 32 pixels with ratio 2 takes up 16.
        const QSize size = pixmap.deviceIndependentSize().toSize();
        painter.drawPixmap(x, cell.center().y() - size.height() / 2, pixmap);
        // Counting at least 16 units keeps very small pictures apart: one that is 4 wide still
        // moves the next by 16 + 12 = 28.
        x += qMax(size.width(), 16) + 12;
    }
    // Without this the last scale, 2, would stay in force after the entry.
    setScale(1);
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    // Must be set before the first entry is painted, because icon() divides by it and requests its
    // pixmaps with it. Building the lists below does not paint anything yet.
    appDevicePixelRatio = app.devicePixelRatio();
    highPixelRatio = appDevicePixelRatio > 1;
    const QList<Entry> entries = toolIcons() + markIcons() + stylePreviews() + cursors();
    // Rounds up so that a last, partly filled group still gets its row: 11 entries in 5 columns
    // give (11 + 4) / 5 = 3 rows.
    const int rowCount = (int(entries.size()) + columnCount - 1) / columnCount;
    const QSize panel(columnCount * cellSize.width(), rowCount * cellSize.height());

    // One panel for light and one below it for dark. The image is created in device pixels and
    // then given the ratio, so that all the drawing below can use logical coordinates.
    QImage sheet(QSize(panel.width(), 2 * panel.height()) * appDevicePixelRatio, QImage::Format_RGB32);
    sheet.setDevicePixelRatio(appDevicePixelRatio);
    QPainter painter(&sheet);
    QFont font = painter.font();
    font.setPixelSize(11);
    painter.setFont(font);
    for (bool dark : {false, true}) {
        // Comes before any colour of the panel is read. The entries are the same for both passes
        // and pick up the new mode because they paint on demand.
        Themer::setAppDarkMode(dark);
        const QPoint origin(0, dark ? panel.height() : 0);
        // rgb() yields the colour without its transparency. The fill is thus opaque and covers the
        // pixels of the new image, which start out uninitialised.
        painter.fillRect(QRect(origin, panel), QColor(Themer::barBackgroundColor().rgb()));
        for (int i = 0; i < entries.size(); ++i) {
            // Fills the columns from top to bottom. With 22 rows, entry 25 lands in column 25 / 22
            // = 1 and row 25 % 22 = 3, at (370, 168).
            const QPoint cell(i / rowCount * cellSize.width(), i % rowCount * cellSize.height());
            paintEntry(painter, QRect(origin + cell, cellSize), entries[i]);
        }
    }
    // Ends the painting before the image is read for saving.
    painter.end();
    // Succeeds only if a path was given and the sheet could be written to it; without a path
    // everything is painted, but the result is 1.
    return app.arguments().size() > 1 && sheet.save(app.arguments().at(1)) ? 0 : 1;
}
