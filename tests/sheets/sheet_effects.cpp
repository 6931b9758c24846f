// Draws each image effect as the processor (upper row) and the graphics card (lower row) compute it.
#include "ui/filters/imagefilters.h"
#include "ui/gpu/effectsurfaces.h"

#include <QApplication>
#include <QPainter>

namespace {

constexpr QSize tile(300, 200);

QImage picture()
{
    QImage image(tile, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    QLinearGradient sky(0, 0, 0, tile.height());
    sky.setColorAt(0, QColor(70, 130, 220));
    sky.setColorAt(1, QColor(250, 210, 150));
    painter.fillRect(0, 0, tile.width(), tile.height(), sky);
    painter.setBrush(QColor(230, 60, 40));
    painter.drawEllipse(QPoint(70, 70), 40, 40);
    painter.setFont(QFont("Sans Serif", 26, QFont::Bold));
    painter.drawText(120, 90, "Effects");
    // Source mode replaces pixels, alpha included, instead of blending. The lower right corner of
    // the otherwise opaque picture thus gets alpha 110, and the effects also have translucent
    // input to handle.
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.fillRect(150, 120, 150, 80, QColor(0, 120, 60, 110));
    return image;
}

// Works for any surface type with render() and toImage(). Rendering comes first so that the image
// is taken from the finished result.
template <typename Surface> QImage rendered(Surface &surface)
{
    surface.render();
    return surface.toImage();
}

} // namespace

int main(int argc, char **argv)
{
    setDefaultSurfaceFormat();
    QApplication application(argc, argv);
    const QImage source = picture();
    BlurSurface blur;
    blur.initialise();
    blur.setImage(source);
    blur.setRadius(8);
    MosaicSurface mosaic;
    mosaic.initialise();
    mosaic.setImage(source, 4, 12);
    ShadowSurface shadow;
    shadow.resize(tile);
    shadow.clear();
    shadow.setRadius(5);
    shadow.setColor(QColor(0, 0, 0, 128));
    // This painter draws straight into the surface's own paint device, so the resize and clear
    // above must come before it, and it has to end before the surface is rendered below.
    QPainter text(shadow.paintDevice());
    text.setFont(QFont("Sans Serif", 36, QFont::Bold));
    text.setPen(QColor(250, 200, 40));
    text.drawText(QRect(QPoint(), tile), Qt::AlignCenter, "Shadow");
    text.end();

    // Blur and mosaic get the same values in both rows (8, and 4 with 12), so the first three
    // columns can be compared directly. From the fourth column on the rows are independent:
    // magnified above, shadow below, and the last two lower cells stay white.
    const QList<QList<QImage>> rows = {
        {source, blurImage(source, 8), mosaicImage(source, true, 4, 12), magnifyImage(source, false, 2),
         grayscaleImage(source), invertImage(source)},
        {source, rendered(blur), rendered(mosaic), rendered(shadow)},
    };
    QImage sheet(6 * tile.width(), 2 * tile.height(), QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    for (int row = 0; row < rows.size(); ++row) {
        // Drawing into a rectangle of tile size scales an image of another size to fit its cell.
        for (int column = 0; column < rows[row].size(); ++column)
            painter.drawImage(QRect(QPoint(column * tile.width(), row * tile.height()), tile), rows[row][column]);
    }
    painter.end();
    // The conditional binds last, so a missing path gives exit code 1 just as a failed save does.
    return argc > 1 && sheet.save(QString::fromLocal8Bit(argv[1])) ? 0 : 1;
}
