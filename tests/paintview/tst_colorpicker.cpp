/*
 * Tests the color picker window against a fake view whose pointer, buttons, picture and pixels are
 * plain fields, so the real screen content never matters. A fresh view and picker are built before
 * each test or data row. The picker is handed the view through showFor, reads it through the
 * overridden getters and grabRegion, and the tests look at its color, geometry, labels or
 * clipboard data. After a field changes, a test either calls refresh or waits for the picker to
 * notice by itself. One test leaves the window out and checks the placing function with made-up
 * screens.
 */
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/magnifierplace.h"
#include "platform/clipboard/clipboard.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QLabel>
#include <QMimeData>
#include <QScreen>
#include <QTemporaryDir>
#include <QTest>

namespace {

// QColor ignores the alpha byte of such a number, so this is an opaque dark gray. It must differ
// from every color handed to setPicked, or a wrongly chosen pixel would go unnoticed.
constexpr int otherPixels = 0x202020;

// A view whose pixel under the pointer consists of as many device pixels as the ratio says.
class PickedView : public TestPaintView
{
public:
    using TestPaintView::TestPaintView;

    QPoint pointer{300, 200};
    QRect controls;
    QRect picture{0, 0, 400, 300};
    bool wanted = true;
    bool local = false;
    QImage picked; // square, as wide as the ratio

    // Takes one color or four. Four make a 2 by 2 image and so a ratio of 2; a single one makes a
    // ratio of 1.
    void setPicked(const QList<QColor> &clockwise)
    {
        const int ratio = clockwise.size() == 4 ? 2 : 1;
        picked = QImage(ratio, ratio, QImage::Format_ARGB32);
        // Clockwise from the top left, the order in which pickNextSubPixel is expected to go
        // around.
        const QPoint places[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
        for (int i = 0; i < clockwise.size(); ++i)
            picked.setPixelColor(places[i], clockwise.at(i));
    }

    // Both positions come from one field, so moving the pointer is a single assignment.
    QPoint globalCursorPos() const override { return pointer; }
    QPoint cursorPos() const override { return pointer; }
    bool wantsColorPicker() const override { return wanted; }
    bool pickerShowsImageCoordinates() const override { return local; }
    QRect imageGeometry() const override { return picture; }
    QRect controlsGeometry() const override { return controls; }
    // Returns gray everywhere but at the pointer, where the picked pixels are put. With a ratio of
    // 2, a region starting at (290, 192) and the pointer at (300, 200), the offset is (20, 16),
    // and columns 20 and 21 of rows 16 and 17 are set. The region has to contain the pointer, and
    // setPicked must have been called.
    QPixmap grabRegion(const QRect &rect) override
    {
        const int ratio = picked.width();
        QImage image(rect.size() * ratio, QImage::Format_ARGB32);
        image.fill(QColor(otherPixels));
        const QPoint offset = (pointer - rect.topLeft()) * ratio;
        for (int y = 0; y < ratio; ++y) {
            for (int x = 0; x < ratio; ++x)
                image.setPixelColor(offset + QPoint(x, y), picked.pixelColor(x, y));
        }
        // Makes the pixmap count as rect.size() again in logical pixels; otherwise it would look
        // like a region of twice the size at a ratio of 2.
        image.setDevicePixelRatio(ratio);
        return QPixmap::fromImage(image);
    }
};

} // namespace

class TestColorPicker : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void init();
    void cleanup();

    void followsAViewAsLongAsItIsWanted();
    void showsThePixelUnderThePointer();
    void picksOneOfSeveralDevicePixels();
    void staysBesideThePointer_data();
    void staysBesideThePointer();
    void leavesTheToolbarFree();
    void staysWholeAndNear_data();
    void staysWholeAndNear();
    void showsTheCoordinatesOfTheNextView();
    void writesColorsAsTheUserWants();
    void switchesTheFormat_data();
    void switchesTheFormat();
    void copiesTheColor();

private:
    QString text(const char *name) const { return m_picker->findChild<QLabel *>(QLatin1String(name))->text(); }

    // Members are destroyed from the last to the first, so the folder with the settings goes after
    // the view and the picker.
    QTemporaryDir m_folder;
    std::unique_ptr<PickedView> m_view;
    std::unique_ptr<ColorPicker> m_picker;
};

// Orange has three different channel values, so swapped channels would show in every test that
// uses it.
void TestColorPicker::init()
{
    m_view = std::make_unique<PickedView>();
    m_view->setPicked({QColor(255, 128, 0)});
    m_picker = std::make_unique<ColorPicker>(nullptr, monospaceFont(0.9), interfaceFont(0.9));
}

void TestColorPicker::cleanup()
{
    // The picker goes first, so it does not outlive the view it was shown for.
    m_picker.reset();
    m_view.reset();
    // Settings are shared by all tests. Without this, the switches set in
    // writesColorsAsTheUserWants would stay on and copiesTheColor would get "FF8000" instead of
    // "#ff8000".
    for (const SettingKey &key : {keys::interfaceUppercaseHex, keys::interfaceCopyWithoutSharp})
        Settings::instance()->setValue(key, false);
}

// Apart from showFor nothing is called on the picker here, so the new color and the hiding must
// come from its own updates. The QTRY macros keep the event loop running while they wait.
void TestColorPicker::followsAViewAsLongAsItIsWanted()
{
    QVERIFY(m_picker->showFor(m_view.get()));
    QTRY_VERIFY(m_picker->isVisible());
    m_view->setPicked({Qt::green});
    QTRY_COMPARE(m_picker->color(), QColor(Qt::green));
    m_view->wanted = false;
    QTRY_VERIFY(!m_picker->isVisible());
    QVERIFY(!m_picker->showFor(m_view.get()));
    m_view->wanted = true;
    QVERIFY(m_picker->showFor(m_view.get()));
    m_view->wanted = false; // for a moment, just when it would come up
    QCoreApplication::processEvents();
    m_view->wanted = true;
    QVERIFY(m_picker->showFor(m_view.get()));
    QTRY_VERIFY(m_picker->isVisible());
    m_view.reset(); // a pinned window may go at any time
    // Gives the picker time for updates of its own while its view is already gone; it must neither
    // use the view nor stay visible.
    QTest::qWait(50);
    QVERIFY(!m_picker->showFor(nullptr));
    QVERIFY(!m_picker->isVisible());
}

void TestColorPicker::showsThePixelUnderThePointer()
{
    m_picker->showFor(m_view.get());
    // No events are processed after showFor, so the color must be known when it returns.
    QCOMPARE(m_picker->color(), QColor(255, 128, 0));
    const QImage grid = m_picker->findChild<QLabel *>("source")->pixmap().toImage();
    // 19 by 15 cells of 8 pixels each, 152 by 120 in all. The center is (75, 59), which lies in
    // column 9 and row 7 counted from 0, the middle cell, and that one shows the pixel under the
    // pointer. The point (12, 12) is in the middle of cell (1, 1), well away from it.
    QCOMPARE(grid.size(), QSize(19 * 8, 15 * 8));
    QCOMPARE(grid.pixelColor(grid.rect().center()), QColor(255, 128, 0));
    QCOMPARE(grid.pixelColor(12, 12), QColor(otherPixels));
}

void TestColorPicker::picksOneOfSeveralDevicePixels()
{
    const QList<QColor> colors{Qt::red, Qt::green, Qt::blue, Qt::yellow};
    m_view->setPicked(colors);
    m_picker->showFor(m_view.get());
    // One step more than there are pixels, so the last pass checks the way back to the first
    // color.
    for (int i = 0; i < 5; ++i) {
        QCOMPARE(m_picker->color(), colors.at(i % 4));
        m_picker->pickNextSubPixel();
        m_picker->refresh();
    }
    // Five steps have left the index at 1, which a single pixel does not have. The picker must
    // fall back to 0 and stay there at the next step.
    m_view->setPicked({Qt::magenta});
    m_picker->refresh();
    QCOMPARE(m_picker->color(), QColor(Qt::magenta));
    m_picker->pickNextSubPixel();
    QCOMPARE(m_picker->subPixelIndex(), 0);
}

// The place has two words, the side of the pointer and then the height. Edges come from the real
// screen, as the picker asks for that one; right() and bottom() are the last pixels still on it.
void TestColorPicker::staysBesideThePointer_data()
{
    QTest::addColumn<QPoint>("pointer");
    QTest::addColumn<QRect>("controls");
    QTest::addColumn<QString>("place");

    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    QTest::newRow("below right") << QPoint(100, 100) << QRect() << "right below";
    QTest::newRow("at the right edge") << QPoint(screen.right(), 100) << QRect() << "left below";
    QTest::newRow("at the bottom edge") << QPoint(100, screen.bottom()) << QRect() << "right above";
    QTest::newRow("off the buttons") << QPoint(100, 100) << QRect(90, 130, 300, 30) << "right below";
    // Only 60 pixels are left below the pointer, fewer than the 120 of the pixel grid alone, so
    // the picker must go up and also pass the buttons there.
    QTest::newRow("above buttons at the bottom")
        << QPoint(100, screen.bottom() - 60) << QRect(90, screen.bottom() - 120, 300, 30) << "right above";
}

void TestColorPicker::staysBesideThePointer()
{
    QFETCH(QPoint, pointer);
    QFETCH(QRect, controls);
    QFETCH(QString, place);
    m_view->pointer = pointer;
    m_view->controls = controls;
    m_picker->showFor(m_view.get());
    const QRect rect = m_picker->geometry(); // right from the start
    QVERIFY(!rect.contains(pointer));
    QVERIFY(!rect.intersects(controls));
    QVERIFY(QGuiApplication::primaryScreen()->geometry().contains(rect));
    // Each word of the place turns into one comparison, so "left" and "above" are checked as the
    // opposite of "right" and "below".
    QCOMPARE(rect.left() > pointer.x(), place.startsWith("right"));
    QCOMPARE(rect.top() > pointer.y(), place.endsWith("below"));

    // Buttons now start in the middle of the picker while the pointer rests, so refresh has to
    // move it without any pointer movement.
    m_view->controls = QRect(rect.center(), QSize(300, 30)); // have come up there
    m_picker->refresh();
    QVERIFY(!m_picker->geometry().intersects(m_view->controls));
}

void TestColorPicker::leavesTheToolbarFree()
{
    PaintBar *bar = m_view->paintBar();
    bar->show(false);
    m_view->pointer = QPoint(600, 400);
    m_view->controls = QRect(100, 70, 200, 30);
    // Both areas end at y = 400, on the pointer's row. The pointer is the lower right corner of
    // the first, and 50 pixels from the left end of the second, so the toolbar below takes the
    // place the picker would like best.
    for (const QRect &area : {QRect(100, 100, 501, 301), QRect(550, 100, 501, 301)}) {
        bar->updatePaintRect(area, 2, 8);
        // Makes sure the toolbar really is below the area; elsewhere the checks that follow would
        // prove little.
        QVERIFY(bar->toolBarGlobalRect().top() > area.bottom());
        m_picker->showFor(m_view.get());
        m_picker->refresh();
        QVERIFY(!m_picker->geometry().intersects(bar->toolBarGlobalRect()));
        QVERIFY(!m_picker->geometry().contains(m_view->pointer));
    }

    // A small area at the bottom has the toolbar above it.
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    // This constructor takes two corners, both included, so the area is 40 by 30 pixels. The
    // pointer is then put on its upper left corner.
    bar->updatePaintRect(QRect(screen.bottomRight() - QPoint(39, 29), screen.bottomRight()), 2, 8);
    m_view->pointer = screen.bottomRight() - QPoint(39, 29);
    m_view->controls = {};
    m_picker->refresh();
    QVERIFY(!m_picker->geometry().intersects(bar->toolBarGlobalRect()));
}

// Screens are given as numbers, so these rows do not depend on the machine.
void TestColorPicker::staysWholeAndNear_data()
{
    QTest::addColumn<QSize>("size");
    QTest::addColumn<QPoint>("pointer");
    QTest::addColumn<MagnifierSurroundings>("around");

    const QRect screen(0, 0, 1920, 1080);
    const QSize large(310, 450);
    const QSize usual(155, 230);
    // Free rows are 210 to 909. Above the pointer that leaves 410 and below it fewer than 290,
    // both too few for a height of 450, so the only way is beside the pointer at a shifted height.
    QTest::newRow("large, between buttons and toolbar")
        << large << QPoint(500, 620)
        << MagnifierSurroundings{screen, {200, 140, 700, 70}, {200, 910, 1400, 130}, {24, 500, 700, 556}};
    QTest::newRow("at the lower left, beside hints")
        << usual << QPoint(100, 1076) << MagnifierSurroundings{screen, {}, {}, {12, 700, 420, 368}};
    // No place is free here, so only the screen and the pointer can still be respected.
    QTest::newRow("buttons all over") << usual << QPoint(1919, 500)
                                      << MagnifierSurroundings{screen, screen, screen, {}};
    // Neither the 400 rows above the pointer nor the 367 below it hold 450.
    QTest::newRow("low screen") << large << QPoint(700, 400) << MagnifierSurroundings{{0, 0, 1366, 768}, {}, {}, {}};
    QTest::newRow("second screen") << usual << QPoint(1921, 3)
                                   << MagnifierSurroundings{{1920, 0, 1280, 800}, {1930, 0, 300, 30}, {}, {}};
}

void TestColorPicker::staysWholeAndNear()
{
    QFETCH(QSize, size);
    QFETCH(QPoint, pointer);
    QFETCH(MagnifierSurroundings, around);
    const QRect place(placeMagnifier(size, pointer, {8, 20}, around), size);
    QVERIFY(around.screen.contains(place));
    QVERIFY(!place.contains(pointer));
    // Reaches one width and one height of the magnifier from the pointer to each side. A place
    // that does not touch it would be too far away to belong to the pointer.
    const QRect reach(pointer - QPoint(size.width(), size.height()), 2 * size);
    QVERIFY(place.intersects(reach));
    // Left out for the row whose buttons cover the screen, since every place would intersect them.
    if (around.controls != around.screen)
        QVERIFY(!place.intersects(around.controls) && !place.intersects(around.bars));
}

void TestColorPicker::showsTheCoordinatesOfTheNextView()
{
    PickedView pinned;
    pinned.setPicked({Qt::red});
    pinned.local = true;
    pinned.picture.moveTo(10, 20);
    pinned.QWidget::move(50, 60);
    m_picker->showFor(&pinned);
    // Positions count from the corner of the picture within the window. With the window at (50,
    // 60), x is 300 - 50 - 10 = 240 and y is 200 - 60 - 20 = 120.
    QCOMPARE(text("pos_x"), QString::number(pinned.mapFromGlobal(pinned.pointer).x() - 10));
    QCOMPARE(text("pos_y"), QString::number(pinned.mapFromGlobal(pinned.pointer).y() - 20));
    pinned.picture.moveTo(15, 20); // below the pointer
    m_picker->refresh();
    QCOMPARE(text("pos_x"), QString::number(pinned.mapFromGlobal(pinned.pointer).x() - 15));
    // The pointer has not moved, but this view wants global coordinates, so the texts must not be
    // kept from the view before. It also takes the picker off the pinned view before that one is
    // destroyed at the end of the function.
    m_picker->showFor(m_view.get()); // at the same place
    QCOMPARE(text("pos_x"), QString("300"));
    QCOMPARE(text("pos_y"), QString("200"));
}

void TestColorPicker::writesColorsAsTheUserWants()
{
    const QColor orange(255, 128, 0);
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Hex, true), QString("#ff8000"));
    Settings::instance()->setValue(keys::interfaceCopyWithoutSharp, true);
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Hex, false), QString("ff8000"));
    Settings::instance()->setValue(keys::interfaceUppercaseHex, true);
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Hex, false), QString("FF8000"));
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Rgb, false), QString("255, 128, 0"));
    // With the last argument true, numbers are padded to three places, so the text keeps its
    // length while colors change.
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Rgb, true), QString("255, 128,   0"));
    // The hue is 60 * 128 / 255, about 30 degrees; saturation and value are percentages.
    QCOMPARE(m_picker->colorValueText(orange, ColorValue::Hsv, false), QString("30, 100, 100"));
}

void TestColorPicker::switchesTheFormat_data()
{
    using Values = QList<ColorValue>;
    QTest::addColumn<Values>("configured");
    QTest::addColumn<Values>("expected");

    // RGB as the only format takes turns with hex, whereas HSL as the only one stays.
    QTest::newRow("RGB alone") << Values{ColorValue::Rgb} << Values{ColorValue::Hex, ColorValue::Rgb};
    QTest::newRow("HSL alone") << Values{ColorValue::Hsl} << Values{ColorValue::Hsl, ColorValue::Hsl};
    // Begins with Hsv, as setting a list goes back to its first entry. Had Rgb from the earlier
    // list been kept, the first switch would give Hex.
    QTest::newRow("three") << Values{ColorValue::Hex, ColorValue::Hsv, ColorValue::Rgb}
                           << Values{ColorValue::Hsv, ColorValue::Rgb, ColorValue::Hex};
    QTest::newRow("none") << Values{} << Values{ColorValue::Rgb};
}

void TestColorPicker::switchesTheFormat()
{
    QFETCH(QList<ColorValue>, configured);
    QFETCH(QList<ColorValue>, expected);
    // Gives each row the same earlier state, which matters most for the empty list.
    m_picker->setColorValues({ColorValue::Rgb});
    m_picker->setColorValues(configured);
    for (const ColorValue value : expected) {
        m_picker->switchColovValue();
        QCOMPARE(m_picker->currentColorValue(), value);
    }
}

void TestColorPicker::copiesTheColor()
{
    Settings::instance()->setValue(keys::interfaceColorValues, "HEX");
    m_picker->showFor(m_view.get());
    QVERIFY(m_picker->sendColorToClipboard());
    const QMimeData *data = Clipboard::instance()->mimeData();
    QCOMPARE(data->text(), QString("#ff8000"));
    // The same copy carries the color itself beside the text, for programs that accept colors.
    QCOMPARE(data->colorData().value<QColor>(), QColor(255, 128, 0));
    QCOMPARE(data->data("corvella/color-space"), QByteArray("0"));
}

QTEST_MAIN(TestColorPicker)
#include "tst_colorpicker.moc"
