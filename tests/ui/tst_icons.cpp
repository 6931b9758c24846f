#include "settings/globals.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"

#include <QLabel>
#include <QPixmapCache>
#include <QPushButton>
#include <QSignalSpy>
#include <QTest>

namespace {

QImage imageOf(const QIcon &icon, QIcon::Mode mode = QIcon::Normal, QIcon::State state = QIcon::Off)
{
    const QSize size = icon.availableSizes(mode, state).value(0);
    return icon.pixmap(size / appDevicePixelRatio, appDevicePixelRatio, mode, state)
        .toImage()
        .convertToFormat(QImage::Format_ARGB32);
}

QImage imageOf(const QCursor &cursor) { return cursor.pixmap().toImage().convertToFormat(QImage::Format_ARGB32); }

bool isEmpty(const QImage &image)
{
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            if (qAlpha(image.pixel(x, y)) > 0)
                return false;
        }
    }
    return true;
}

// Whether everything that can be seen well has the colour.
bool hasOnly(const QImage &image, const QColor &color)
{
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x) {
            const QColor pixel = image.pixelColor(x, y);
            if (pixel.alpha() > 128 && qAbs(pixel.red() - color.red()) + qAbs(pixel.green() - color.green()) +
                                               qAbs(pixel.blue() - color.blue()) >
                                           12)
                return false;
        }
    }
    return true;
}

} // namespace

class IconsTest : public QObject
{
    Q_OBJECT

private slots:
    void cleanup();
    void iconsHaveTheirColorAtAllSizes();
    void defaultsShareTheCache();
    void checkedVariantIsNearWhite();
    void highPixelRatioGivesSharpIcons();
    void numberIsCutOutOfItsBadge();
    void scanLineRunsDownAndUp();
    void dotThatDoesNotFitShowsItsSize();
    void buttonsAndLabelsFollowTheDarkMode();
    void cursorsHaveTheirSizes();
    void penCursorShowsTheColor();
    void angleIsShownWithinOneTurn();
};

void IconsTest::cleanup()
{
    appDevicePixelRatio = 1;
    highPixelRatio = false;
    iconUiScale = 1;
    Themer::setAppDarkMode(false);
    QPixmapCache::clear();
}

void IconsTest::iconsHaveTheirColorAtAllSizes()
{
    using namespace icons;
    using Painter = QIcon (*)(int, QColor);
    const QList<Painter> painters{rectEllipse, ellipse,     circle,    line,      lineStrip,    lineStripArrow,
                                  pencil,      markerPen,   mosaic,    caret,     icons::text,  magnify,
                                  eraser,      pointer,     ocr,       undo,      redo,         share,
                                  save,        copy,        pin,       accept,    reject,       forbidden,
                                  tick,        cross,       plus,      minus,     normalArrow,  cleanArrow,
                                  fancyArrow,  hollowArrow, dotArrow,  outerFill, clearContent, bold,
                                  italic,      outline,     smileFace, play,      heart,        unhappy,
                                  bug,         help,        caution,   hint};
    const QColor color(200, 40, 90);
    for (int i = 0; i < painters.size(); ++i) {
        for (int extent : {16, 20, 24, 28, 32}) {
            const QImage image = imageOf(painters[i](extent, color));
            const QByteArray where = QByteArray::number(i) + " at " + QByteArray::number(extent);
            QCOMPARE(image.size(), QSize(extent, extent));
            QVERIFY2(!isEmpty(image), where);
            QVERIFY2(hasOnly(image, color), where);
        }
    }
}

void IconsTest::defaultsShareTheCache()
{
    const QIcon byDefault = icons::undo();
    const QIcon explicitly = icons::undo(smallIconExtent, Themer::iconColor());
    QCOMPARE(byDefault.pixmap(16).cacheKey(), explicitly.pixmap(16).cacheKey());
    QPixmap cached;
    QVERIFY(QPixmapCache::find("undo16#ff323232", &cached));
    QVERIFY(QPixmapCache::find("rect2.516#ff323232", &cached) == false);
    icons::rect(0, {}, 2.5);
    QVERIFY(QPixmapCache::find("rect2.516#ff323232", &cached));
}

void IconsTest::checkedVariantIsNearWhite()
{
    const QIcon icon = icons::accept(24);
    const QImage normal = imageOf(icon);
    const QImage checked = imageOf(icon, QIcon::Normal, QIcon::On);
    QCOMPARE(checked, imageOf(icon, QIcon::Selected));
    QVERIFY(hasOnly(checked, QColor(0xf2, 0xf2, 0xf2)));
    for (int x = 0; x < 24; ++x)
        QCOMPARE(qAlpha(checked.pixel(x, 12)), qAlpha(normal.pixel(x, 12)));
    QVERIFY(icons::help().availableSizes(QIcon::Normal, QIcon::On).isEmpty());
}

void IconsTest::highPixelRatioGivesSharpIcons()
{
    appDevicePixelRatio = 2;
    highPixelRatio = true;
    const QPixmap pixmap = icons::mosaic(16).pixmap(QSize(16, 16), 2);
    QCOMPARE(pixmap.size(), QSize(32, 32));
    QCOMPARE(pixmap.deviceIndependentSize(), QSizeF(16, 16));
    QPushButton button;
    setButtonIcon(&button, icons::mosaic(16));
    QCOMPARE(button.iconSize(), QSize(16, 16));
}

void IconsTest::numberIsCutOutOfItsBadge()
{
    const auto centerAlpha = [](int style) {
        const QImage image = imageOf(icons::number(style, 32));
        return qAlpha(image.pixel(16, 16));
    };
    QVERIFY(centerAlpha(0) < 64);
    QVERIFY(centerAlpha(1) < 64);
    QVERIFY(centerAlpha(2) > 192);
}

void IconsTest::scanLineRunsDownAndUp()
{
    const auto lineRow = [](int frame) {
        const QImage image = imageOf(icons::animatedOcr(24, Qt::black, frame));
        for (int y = 2; y < 22; ++y) { // beside the letter and between the brackets only the line is painted
            if (qAlpha(image.pixel(4, y)) > 192 && qAlpha(image.pixel(19, y)) > 192)
                return y;
        }
        return -1;
    };
    QCOMPARE(lineRow(10), 11);
    QCOMPARE(lineRow(30), 15);
    QCOMPARE(lineRow(44 + 10), 11);
    icons::animatedOcr(0, Qt::black, 3); // has no period
}

void IconsTest::dotThatDoesNotFitShowsItsSize()
{
    const QIcon dot = icons::dot(16, Qt::red, 4);
    QCOMPARE(imageOf(dot).pixelColor(8, 8), QColor(Qt::red));
    const QImage digits = imageOf(icons::dot(16, Qt::red, 20));
    QCOMPARE(digits, imageOf(icons::message("20", 16)));
    QVERIFY(hasOnly(digits, Themer::iconColor()));
}

void IconsTest::buttonsAndLabelsFollowTheDarkMode()
{
    QPushButton button;
    setButtonIcon(&button, icons::pencil());
    setButtonIcon(&button, icons::pencil());
    QLabel label;
    setLabelIcon(&label, icons::pencil(), 24);
    const QImage checked = imageOf(button.icon(), QIcon::Normal, QIcon::On);

    Themer::setAppDarkMode(true);
    emit Themer::instance()->appDarkModeChanged(true);
    const QColor light(0xf2, 0xf2, 0xf2);
    QVERIFY(hasOnly(imageOf(button.icon()), light));
    QVERIFY(hasOnly(label.pixmap().toImage(), light));
    QCOMPARE(button.icon().availableSizes(QIcon::Normal, QIcon::Off).size(), 1);
    QCOMPARE(imageOf(button.icon(), QIcon::Normal, QIcon::On), checked);

    QIcon twoSizes = icons::pencil(16);
    twoSizes.addPixmap(icons::pencil(32).pixmap(32));
    setButtonIcon(&button, twoSizes);
    QCOMPARE(button.iconSize(), QSize(smallIconExtent, smallIconExtent));
}

void IconsTest::cursorsHaveTheirSizes()
{
    const auto side = [](const QCursor &cursor) { return cursor.pixmap().width(); };
    QCOMPARE(side(icons::roundBrushCursor(Qt::red, 10)), 11);
    QCOMPARE(side(icons::roundBrushCursor(Qt::red, 9.2)), 11);
    QCOMPARE(side(icons::penCursor(Qt::red, 4)), 21);
    QCOMPARE(icons::penCursor(Qt::red, 4).hotSpot(), QPoint(10, 10));
    QCOMPARE(side(icons::crossCursor(Qt::white, Qt::black)), 21);
    iconUiScale = 2;
    QCOMPARE(side(icons::crossCursor(Qt::white, Qt::black)), 40);
    QCOMPARE(side(icons::rotateCursor(Qt::white, Qt::black, 30)), 51);
    QCOMPARE(side(icons::sizeAllCursor(Qt::white, Qt::black)), 51);
}

void IconsTest::penCursorShowsTheColor()
{
    const QImage image = imageOf(icons::penCursor(QColor(255, 0, 0, 128), 6));
    const QPoint center = image.rect().center();
    QCOMPARE(image.pixelColor(center).alpha(), 128);
    QCOMPARE(image.pixelColor(center + QPoint(8, 0)), QColor(Qt::red));
    QCOMPARE(icons::penCursor(Qt::red, 0).shape(), Qt::CrossCursor);
    QCOMPARE(icons::penCursor(Qt::transparent, 6).shape(), Qt::CrossCursor);
    QCOMPARE(icons::crossCursor(Qt::transparent, Qt::transparent).shape(), Qt::CrossCursor);
}

void IconsTest::angleIsShownWithinOneTurn()
{
    const auto shown = [](double angle) { return imageOf(icons::angleCursor(Qt::white, Qt::black, angle)); };
    QCOMPARE(shown(-30), shown(330));
    QCOMPARE(shown(725), shown(5));
    QCOMPARE(shown(359.6), shown(0));
    QVERIFY(shown(5) != shown(0));
}

QTEST_MAIN(IconsTest)
#include "tst_icons.moc"
