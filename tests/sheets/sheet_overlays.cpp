/*
 * Composes the overlays of the capture window and its dialogs into one image, stacked from top to
 * bottom. The main function first sets the scale, settings and theme, which the items and widgets
 * read from globals, and then takes four pictures. The capture pictures place items directly in
 * the scene of a view that shows an artificial screenshot, whereas the dialog pictures grab real
 * widgets after switching the colour mode. That mode outlasts the call, so the capture pictures
 * have to be taken first to come out in the light mode.
 */
#include "annotate/paintscene.h"
#include "paintview/buttoncontaineritem.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "paintview/snipbuttons.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/axisitems.h"
#include "snipper/cornertipitem.h"
#include "snipper/customsnipdialog.h"
#include "snipper/sizepresetsdialog.h"
#include "snipper/textitems.h"
#include "support/testpaintview.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"

#include <QApplication>
#include <QPainter>
#include <QScreen>

// What the capture window shows over a screenshot, and its dialogs, in light and dark.
// Run it with QT_FONT_DPI=144 to see it at another scale.

namespace {

// Stands in for the screen contents: a diagonal gradient from light to dark, so overlays are seen
// on both, with a line of text every 24 pixels that ends in its own y position.
QImage screenshot(const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient gradient(0, 0, size.width(), size.height());
    gradient.setColorAt(0, QColor(250, 250, 245));
    gradient.setColorAt(1, QColor(90, 110, 140));
    painter.fillRect(image.rect(), gradient);
    painter.setPen(Qt::black);
    for (int y = 20; y < size.height(); y += 24)
        painter.drawText(12, y, QStringLiteral("The quick brown fox jumps over the lazy dog, line %1").arg(y));
    return image;
}

// A view whose surroundings are fixed, so that the pictures do not depend on where the real mouse
// is or what the real screen shows.
class Capture : public TestPaintView
{
public:
    using TestPaintView::TestPaintView;

    QPoint pointer{320, 250};

    // The global and the local position are the same point, which amounts to a view whose corner
    // lies at the origin of the screen.
    QPoint globalCursorPos() const override { return pointer; }
    QPoint cursorPos() const override { return pointer; }
    bool wantsColorPicker() const override { return true; }
    // Cuts the region out of the scene's background image instead of grabbing the screen.
    QPixmap grabRegion(const QRect &rect) override
    {
        return QPixmap::fromImage(paintScene()->backgroundImage().copy(rect));
    }
};

// Returns the button with its concrete type, so that addRow() can create, add and keep it in one
// expression and still call the setters of that type.
template <typename Button> Button *addButton(ButtonContainerItem *row, Button *button)
{
    button->setFont(monospaceFont(1.0));
    row->addButton(button);
    return button;
}

// A row of buttons; the one at the index is under the pointer.
void addRow(PaintView *view, const QRect &area, int hoveredIndex, bool rounded)
{
    auto *row = new ButtonContainerItem;
    PaintScene *scene = view->paintScene();
    scene->addItem(row);
    row->setZValue(10);
    auto *resolution = addButton(row, new ResolutionButton(scene));
    resolution->setTip(1 << 4);
    addButton(row, new PixelUnitButton(scene, resolution));
    auto *corner = addButton(row, new RoundedCornerButton(scene));
    corner->setCheckable(true);
    corner->setChecked(rounded);
    auto *radius = addButton(row, new PlusMinusButton(scene, corner));
    radius->setMouseTracking(true);
    radius->setValue(12);
    auto *lock = addButton(row, new LockAspectRatioButton(scene));
    lock->setCheckable(true);
    lock->setChecked(rounded);
    addButton(row, new RefreshButton(scene));
    auto *barcode = addButton(row, new BarcodeButton(scene));
    // The plain row carries a run of digits, the rounded one a text marked as a matrix code, so
    // both kinds of result get drawn.
    Barcodes::Result result;
    result.text = rounded ? QStringLiteral("https://corvella.invalid") : QStringLiteral("4006381333931");
    result.isMatrixCode = rounded;
    barcode->setResult({QRect(0, 0, 9, 9), {result}});
    resolution->setNativeSize(area.size());
    row->setArea(area);
    row->adjust();
    int index = 0;
    // The hovered index counts only the five buttons listed here, not the whole row: 1 is the
    // rounded corner button, 2 the radius, 4 the barcode. The pixel unit and refresh buttons
    // cannot be chosen, and -1 matches none.
    for (const BaseGraphicsButton *button :
         std::initializer_list<BaseGraphicsButton *>{resolution, corner, radius, lock, barcode}) {
        if (index++ == hoveredIndex)
            row->handleMouseMove(row->mapToScene(button->rect().bottomRight() - QPointF(5, 5)));
    }
}

// Builds one capture scene and flattens it into an image. The items are created with plain new
// because addItem() hands them to the scene, which deletes them together with the view at the end
// of the function.
QImage capturePicture(bool rounded)
{
    const QSize size = QGuiApplication::primaryScreen()->size();
    Capture view(size, true);
    view.setImage(screenshot(size));
    view.show();
    PaintScene *scene = view.paintScene();
    const QRect area(560, 180, 420, 260);

    auto *mask = new MaskItem(false);
    scene->addItem(mask);
    mask->maskColor = QColor(0, 0, 0, 140);
    mask->borderColor = Themer::themeColor();
    mask->borderWidth = scaled(2);
    mask->setFullRect(QRect(QPoint(), size));
    mask->setCornerRadius(rounded ? 24 : 0);
    mask->setMaskRect(area, false);
    if (rounded)
        mask->setGuideLines(GuideLineTypes(15));
    else
        mask->addBarcodeOutline(QPolygon(QRect(600, 220, 90, 60)));
    // With square corners all eight anchors get a marker; with rounded ones the loop starts at 4
    // and draws just the last four.
    for (int anchor = rounded ? 4 : 0; anchor < 8; ++anchor) {
        auto *marker = new MarkerItem(AnchorPos(anchor));
        scene->addItem(marker);
        marker->setZValue(5);
        marker->setColor(Themer::themeColor());
        marker->setRadius(4.5 * uiScale);
        marker->updatePos(area, mask->borderWidth * 0.5);
    }
    // Two rows per picture show different buttons under the pointer: none and the corner button in
    // the plain picture, the radius and the barcode in the rounded one.
    addRow(&view, area, rounded ? 2 : -1, rounded);
    addRow(&view, QRect(560, 100, 100, 20), rounded ? 4 : 1, rounded);

    auto *tips = new CornerTipItem(interfaceFont(1.0));
    scene->addItem(tips);
    tips->setZValue(20);
    // The masks share bits 0 and 1; between them the two pictures cover every bit from 0 to 11.
    tips->setTipTypes(rounded ? 0xfc3 : 0x03f);
    tips->setArea(area);
    auto *stats = new StatsItem(interfaceFont(2.0));
    scene->addItem(stats);
    stats->setArea(area);
    stats->setText(QStringLiteral("7"));
    auto *tooltip = new TooltipItem(interfaceFont(1.0));
    scene->addItem(tooltip);
    tooltip->setZValue(20);
    tooltip->setArea(area);
    tooltip->updatePos(QPointF(area.center()));
    tooltip->setText(QStringList{QStringLiteral("Click to copy the text"),
                                 QStringLiteral("A text of more than one line\nand this is the second")});

    // Lets pending layout and paint events run, so that the grab shows the finished state.
    QApplication::processEvents();
    QImage image = view.grab().toImage();
    // The picker has no parent and is a window of its own, so the grab of the view does not
    // contain it. It is drawn afterwards, with its window position used as the position in the
    // image.
    ColorPicker picker(nullptr, monospaceFont(0.9), interfaceFont(0.9));
    // Written before showFor(), so that the value is in place when the picker appears.
    Settings::instance()->setValue(keys::interfaceColorValues, rounded ? "RGB,HEX,HSV" : "HEX");
    picker.showFor(&view);
    QApplication::processEvents();
    QPainter painter(&image);
    painter.drawPixmap(picker.pos(), picker.grab());
    picker.hide();
    return image;
}

// Sets the mode and the palette and handles the resulting events before any dialog exists, so the
// dialogs are built with the final colours.
QImage dialogPicture(bool dark)
{
    Themer::setAppDarkMode(dark);
    // From this one button colour QPalette derives the other roles, the window and text colours
    // included.
    QApplication::setPalette(QPalette(dark ? QColor(50, 50, 50) : QColor(242, 242, 242)));
    QApplication::processEvents();
    CustomSnipDialog snip;
    snip.setDelayRange(0, 60);
    snip.setSizeAndTopLeft(QSize(640, 480), QPoint(20, 30));
    // The same dialog once more without its delay row, to show its second form.
    CustomSnipDialog size;
    size.hideDelayRow();
    SizePresetsDialog presets;
    presets.resize(scaled(175), scaled(250));
    QImage image(QSize(700, 300) * uiScale, QImage::Format_RGB32);
    image.fill(dark ? QColor(60, 60, 60) : QColor(200, 200, 200));
    QPainter painter(&image);
    QPoint pos(10, 10);
    for (QWidget *dialog : std::initializer_list<QWidget *>{&snip, &presets}) {
        dialog->show();
        QApplication::processEvents();
        painter.drawPixmap(pos, dialog->grab());
        pos.rx() += dialog->width() + 10;
    }
    size.show();
    QApplication::processEvents();
    // Below the first dialog: 10 for the top margin, its height, and 10 for the gap. The height is
    // read after the loop has shown that dialog and so laid it out.
    painter.drawPixmap(QPoint(10, 20 + snip.height()), size.grab());
    return image;
}

} // namespace

int main(int argc, char **argv)
{
    QApplication app(argc, argv);
    QApplication::setStyle(new GlobalAppStyle);
    // The usual 96 dpi stay at scale 1, while QT_FONT_DPI=144 exceeds the limit and gives 1.5.
    uiScale = iconUiScale = QGuiApplication::primaryScreen()->logicalDotsPerInch() > 140 ? 1.5 : 1.0;
    Settings::init({});
    Themer::setThemeColor(QColor(60, 118, 244));
    Themer::updateThemeColor();
    Themer::setMarkerBorderColor(Qt::white);

    // Braces guarantee evaluation from left to right, which the colour mode depends on.
    const QList<QImage> pictures{capturePicture(false), capturePicture(true), dialogPicture(false),
                                 dialogPicture(true)};
    QSize size;
    // The sheet is as wide as the widest picture and as high as all of them together; narrower
    // ones leave white at their right.
    for (const QImage &picture : pictures)
        size = QSize(qMax(size.width(), picture.width()), size.height() + picture.height());
    QImage sheet(size, QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    int y = 0;
    for (const QImage &picture : pictures) {
        painter.drawImage(0, y, picture);
        y += picture.height();
    }
    painter.end();
    return sheet.save(QString::fromLocal8Bit(argc > 1 ? argv[1] : "overlays.png")) ? 0 : 1;
}
