// Draws the application icon, decorated pictures, colour cards and outlined text.
#include "utils/images/appicon.h"
#include "utils/images/colorvalues.h"
#include "utils/images/imagedecoration.h"
#include "utils/images/outlinedtext.h"

#include <QApplication>
#include <QPainter>

static QImage picture(int width, int height)
{
    // The new image holds no defined pixels, so the gradient has to cover the whole rectangle.
    QImage image(width, height, QImage::Format_RGB32);
    QPainter painter(&image);
    QLinearGradient sky(0, 0, 0, height);
    sky.setColorAt(0, QColor(90, 150, 230));
    sky.setColorAt(1, QColor(240, 200, 150));
    painter.fillRect(image.rect(), sky);
    return image;
}

static void drawIcons(QPainter &painter)
{
    int x = 20;
    for (const int size : {16, 20, 22, 24, 32, 48, 64, 128}) {
        painter.drawPixmap(x, 20, appIconPixmap(size));
        // Each step is the icon's own width plus a gap of 16: x goes 20, 52, 88 and so on, and
        // ends at 502, where the first of the QIcon variants is drawn.
        x += size + 16;
    }
    for (const QIcon &icon : {appIconEx(Qt::transparent, false, true), appIconEx(Qt::transparent, false, false, true),
                              appIconEx(Qt::black, false, true, true), appIconEx(QColor(60, 118, 244))}) {
        painter.drawPixmap(x, 20, icon.pixmap(64));
        painter.drawPixmap(x, 100, icon.pixmap(16));
        // An offset of 24 leaves 8 pixels beside the 16 pixel icon, and both fit below the 64
        // pixel one within the step of 80.
        painter.drawPixmap(x + 24, 100, icon.pixmap(22));
        x += 80;
    }
}

int main(int argc, char **argv)
{
    QApplication application(argc, argv);
    QImage sheet(1200, 900, QImage::Format_RGB32);
    sheet.fill(QColor(200, 215, 200));
    QPainter painter(&sheet);
    drawIcons(painter);

    const QList<ImageDecoration> decorations{
        {.shadowWidth = 32, .shadowColor = "#909090"},
        {.shadowWidth = 32, .borderWidth = 1, .shadowColor = "#909090", .borderColor = Qt::black},
        {.shadowWidth = 12, .borderWidth = 4, .cornerRadius = 12, .shadowColor = "#3c76f4", .borderColor = Qt::white},
        {.borderWidth = 6, .cornerRadius = 20, .borderColor = "#3c76f4"},
        {.cornerRadius = 16, .backgroundColor = Qt::yellow},
    };
    int x = 10;
    for (const ImageDecoration &decoration : decorations) {
        const QImage image = addBorderAndShadow(picture(150, 110), decoration);
        painter.drawImage(x, 170, image);
        // The step follows the width of the returned image rather than the 150 of the picture, so
        // a decoration that enlarges its image can't run into the next one.
        x += image.width() + 16;
    }
    x = 10;
    for (const ImageDecoration &decoration : decorations) { // the corners, four times as large
        // The top left 56 by 56 pixels become 224 by 224. Scaling uses Qt's default fast mode, so
        // each pixel turns into a plain 4 by 4 block instead of being smoothed. With a step of
        // 234, the fifth corner spans 946 to 1170 and stays inside the sheet's 1200.
        const QImage corner = addBorderAndShadow(picture(150, 110), decoration).copy(0, 0, 56, 56);
        painter.drawImage(x, 370, corner.scaled(224, 224));
        x += 234;
    }

    x = 20;
    for (const QColor &color : {QColor(60, 118, 244), QColor(Qt::white), QColor(0, 100, 0)}) {
        painter.drawImage(x, 620, colorCardImage(color));
        x += 180;
    }
    QFont font("Sans Serif");
    font.setPixelSize(28);
    // The three cards have moved x from 20 to 560. This text and the one below share that left
    // edge until x advances to 860.
    drawTextWithOutline(&painter, "Outlined text\nthat wraps in its rectangle", QRectF(x, 620, 260, 200), Qt::white,
                        font, QColor(60, 118, 244), 3);
    drawTextWithOutline(&painter, "Without an outline", QRectF(x, 760, 300, 100), Qt::black, font, {}, 0);
    x += 300;
    // A pixmap brush is tiled from the painter's origin, not from the corner of the rectangle, so
    // where the pattern starts inside the square depends on x.
    painter.fillRect(x, 620, 100, 100, QBrush(checkerBoardPixmap(8, false)));
    painter.fillRect(x + 110, 620, 100, 100, QBrush(checkerBoardPixmap(8, true)));
    painter.drawPixmap(x, 730, maskedCheckerBoardPixmap({100, 100}, QColor(60, 118, 244, 128), 8, false));
    drawRoundedRing(&painter, QRect(x + 110, 730, 100, 100), 6, Qt::darkGreen, 20);
    // Inset by 20 on every side of the 100 pixel ring before it: 130 - 110 and 750 - 730, with 20
    // + 60 + 20 filling the width.
    drawRectShadow(&painter, QRect(x + 130, 750, 60, 60), 8, 4, QColor(0, 0, 0, 100));
    painter.end();
    return sheet.save(QString::fromLocal8Bit(argv[1])) ? 0 : 1;
}
