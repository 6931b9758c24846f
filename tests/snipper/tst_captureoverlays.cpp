/*
 * Runs real captures over a desktop window with a known picture and checks what lies on top of it:
 * markers, mask, buttons, guide lines, toolbar, key hints and colour picker. The desktop is shared
 * by the whole class, while init() makes a new snipper for each test and cleanup() brings it back
 * to Idle before it is destroyed. A typical test starts a capture, waits for the state it needs,
 * acts through mouse, key or property calls, and then looks at the items of the scene or at pixels
 * read back. Whatever needs the event loop or another thread is polled instead of checked at once.
 */
#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/buttoncontaineritem.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "paintview/snipbuttons.h"
#include "platform/clipboard/clipboard.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/axisitems.h"
#include "snipper/cornertipitem.h"
#include "support/capture.h"
#include "support/readableimages.h"
#include "support/testsettings.h"

#include <QPainter>
#include <QPushButton>
#include <QTest>

#include <functional>

using State = Snipper::State;

// What a capture shows over the frozen screen.
class TestCaptureOverlays : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();

    void hidesTheMarkersOfSmallAreas();
    void remembersTheRadiusOfRoundedCorners();
    void roundsAsTheButtonSays();
    void buttonIsReleasedWithTheFocus();
    void showsLinesThroughThePointer();
    void offersTheTextOfABarcode();
    void leavesAnswersForAFormerCapture();
    void scansABarcode();
    void paintsOnlyWhatChanges();
    void showsTheToolbarAsItChanges();
    void takesTheKeyHintsFromUnderTheToolbar();
    void colorPickerLeavesTheKeyHintsFree();
    void colorPickerComesBackAfterARefresh();
    void leavesNothingBehind();
    void oddSettingsDoNoHarm();

private:
    // Hidden items are found too, so an empty list means that the items are gone from the scene,
    // not merely invisible. Callers that take first() rely on there being at least one.
    template <typename Item> QList<Item *> items() const
    {
        QList<Item *> found;
        for (QGraphicsItem *item : m_snipper->paintScene()->items()) {
            if (auto *match = dynamic_cast<Item *>(item))
                found.append(match);
        }
        return found;
    }
    // The markers stay in the scene when they are hidden, so isVisible() has to be asked of each
    // one.
    int visibleMarkers() const
    {
        const QList<MarkerItem *> markers = items<MarkerItem>();
        return std::count_if(markers.cbegin(), markers.cend(),
                             [](const MarkerItem *item) { return item->isVisible(); });
    }
    // Has to come before start(), as the capture freezes what the screen shows at that moment. The
    // code is placed inside the area 300,200 200x150 that the barcode tests select.
    void showBarcode()
    {
        QImage picture = m_desktop->picture(m_desktop->rect());
        // The temporary painter ends with this statement, so the picture is complete before it is
        // handed to the desktop.
        QPainter(&picture).drawImage(QPoint(330, 210), qrCode("Corvella 42"));
        m_desktop->setPicture(picture);
        QVERIFY(m_desktop->waitUntilShown());
    }
    // The buttons are found as QObject children of the scene; the result is null if there is none
    // of that type.
    template <typename Button> Button *button() const { return m_snipper->paintScene()->findChild<Button *>(); }

    // Members are destroyed in reverse order: the snipper goes before the desktop it captures, and
    // the folder with the settings goes last.
    QTemporaryDir m_folder;
    std::unique_ptr<KnownDesktop> m_desktop;
    std::unique_ptr<DrivenSnipper> m_snipper;
};

void TestCaptureOverlays::initTestCase()
{
    // The settings are directed to the temporary folder before any snipper is made, so none starts
    // with those of the user.
    initTestSettings(m_folder.path());
    m_desktop = std::make_unique<KnownDesktop>();
}

void TestCaptureOverlays::init()
{
    QVERIFY(m_desktop->waitUntilShown()); // the last capture has just gone from it
    m_snipper = std::make_unique<DrivenSnipper>();
    // These properties are set for every test because a changed one can end up in the settings,
    // which outlive the snipper.
    m_snipper->setProperty("show_anchors", true);
    m_snipper->setProperty("show_tips", true);
    // A negative radius means that rounding is off but 8 is remembered, so the first toggle turns
    // it on.
    m_snipper->setProperty("corner_radius", -8);
}

void TestCaptureOverlays::cleanup()
{
    // With no destination flags the capture ends without an output. Tests that have already
    // reached Idle pass the wait at once.
    m_snipper->output(DestinationFlags(), true);
    QVERIFY(m_snipper->waitFor(State::Idle));
    m_snipper.reset();
    // Takes away a barcode or a white picture left by the test. Nothing waits for the change here,
    // since init() does so before the next capture.
    m_desktop->setPicture(KnownDesktop::pictureOf(m_desktop->size(), 0));
}

void TestCaptureOverlays::hidesTheMarkersOfSmallAreas()
{
    m_snipper->start(QRect(300, 200, 200, 150));
    QVERIFY(m_snipper->waitFor(State::Selected));
    QCOMPARE(visibleMarkers(), 8);
    // One short side is enough: the width is still 200, but a height of 79 hides all the markers.
    m_snipper->setSnipRect(QRect(300, 200, 200, 79)); // the threshold is 80
    QCOMPARE(visibleMarkers(), 0);
    // The threshold itself still counts as large enough.
    m_snipper->setSnipRect(QRect(300, 200, 80, 80));
    QCOMPARE(visibleMarkers(), 8);
    // Rounding leaves half of the eight markers, even though the area keeps its size.
    m_snipper->toggleRoundedCorner();
    QCOMPARE(visibleMarkers(), 4);
}

void TestCaptureOverlays::remembersTheRadiusOfRoundedCorners()
{
    m_snipper->start(QRect(300, 200, 200, 150));
    QVERIFY(m_snipper->waitFor(State::Selected));
    // The pointer is kept for the whole test, so the mask item has to be updated in place and not
    // replaced.
    const MaskItem *mask = items<MaskItem>().first();
    m_snipper->setCornerRadius(6);
    QVERIFY(button<RoundedCornerButton>()->isChecked());
    QCOMPARE(mask->cornerRadius(), 6);
    m_snipper->toggleRoundedCorner();
    QVERIFY(!button<RoundedCornerButton>()->isChecked());
    QCOMPARE(mask->cornerRadius(), 0);
    // Switching off flips the sign instead of storing 0. The mask draws 0 while the setting holds
    // -6, and the next toggle turns that back into 6.
    QCOMPARE(Settings::instance()->value(keys::snipCornerRadius).toInt(), -6);
    m_snipper->toggleRoundedCorner();
    QCOMPARE(mask->cornerRadius(), 6);
}

// The button has a smallest value, and what it shows is what is done.
void TestCaptureOverlays::roundsAsTheButtonSays()
{
    m_snipper->setCornerRadius(8);
    // 2 is below what the button can show, so button, mask and property all have to agree on 4.
    m_snipper->setCornerRadius(2);
    QCOMPARE(button<PlusMinusButton>()->value(), 4);
    QCOMPARE(items<MaskItem>().first()->cornerRadius(), 4);
    QCOMPARE(m_snipper->property("corner_radius").toInt(), 4);
    m_snipper->setCornerRadius(0);
    QCOMPARE(items<MaskItem>().first()->cornerRadius(), 0);
    // After 0 the radius comes back as 4, which is both the last one used and the smallest one
    // allowed.
    m_snipper->enableRoundedCorner(true);
    QCOMPARE(items<MaskItem>().first()->cornerRadius(), 4);
    // The button goes from 4 to 4 here, so the property must come out right without any change of
    // the button's value to trigger it.
    m_snipper->setCornerRadius(2); // with the button at its smallest value already
    QCOMPARE(m_snipper->property("corner_radius").toInt(), 4);
}

// Held, it would go on counting, and no other button would answer.
void TestCaptureOverlays::buttonIsReleasedWithTheFocus()
{
    m_snipper->start(QRect(300, 200, 300, 150));
    QVERIFY(m_snipper->waitFor(State::Selected));
    // The test is about losing the focus, so the window must have it first.
    QTRY_VERIFY(m_snipper->isActiveWindow());
    m_snipper->setCornerRadius(8);
    const ButtonContainerItem *controls = items<ButtonContainerItem>().first();
    // This corner of the button holds the arrow that counts down: one press takes the radius from
    // 8 to 7.
    const QPoint arrow = button<PlusMinusButton>()->rect().toRect().bottomRight() - QPoint(4, 4);
    m_snipper->press(controls->globalGeometry().topLeft() + arrow);
    QCOMPARE(m_snipper->property("corner_radius").toInt(), 7);
    // The event is sent directly and handled before sendEvent() returns, while the mouse button is
    // still down.
    QFocusEvent focusOut(QEvent::FocusOut, Qt::OtherFocusReason);
    QApplication::sendEvent(m_snipper.get(), &focusOut);
    m_snipper->release();
    // Moves off the controls. A button that was still held would remain the hovered one here.
    m_snipper->move({400, 300});
    QTRY_VERIFY(!controls->hoveredButton()); // the X server tells the former place a little later
}

void TestCaptureOverlays::showsLinesThroughThePointer()
{
    m_snipper->setProperty("auto_cross_lines", true);
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    // One line is horizontal and the other vertical, so each has to match the pointer in only one
    // coordinate.
    QCOMPARE(items<AxisLineItem>().size(), 2);
    const QPoint pointer = m_snipper->globalCursorPos();
    for (const AxisLineItem *item : items<AxisLineItem>())
        QVERIFY(item->line().y1() == pointer.y() || item->line().x1() == pointer.x());
    // Once an area is being selected the lines are removed from the scene, not just hidden.
    m_snipper->drag(QRect(300, 200, 200, 150));
    QCOMPARE(items<AxisLineItem>().size(), 0);
}

void TestCaptureOverlays::offersTheTextOfABarcode()
{
    const QRect area(300, 200, 200, 150);
    // This first capture has no barcode in it. Its output becomes the older snip that the end of
    // the test steps back to.
    m_snipper->start(area);
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->output(DestinationFlag::Clipboard, true);
    QVERIFY(m_snipper->waitFor(State::Idle));

    showBarcode();
    m_snipper->start(area);
    // The text is decoded in the background and arrives some time after the area has been
    // selected.
    QTRY_VERIFY(button<BarcodeButton>()->isShown());
    QCOMPARE(button<BarcodeButton>()->title(), "Corvella 42");
    // Checked without polling: an area that still contains the whole code must not make the button
    // vanish.
    m_snipper->setSnipRect(QRect(310, 210, 180, 130)); // still holds it
    QVERIFY(button<BarcodeButton>()->isShown());
    // The area now ends at x = 369, while the code begins at 330, so part of it lies outside.
    m_snipper->setSnipRect(QRect(310, 210, 60, 130)); // cuts it
    QTRY_VERIFY(!button<BarcodeButton>()->isShown());
    m_snipper->setSnipRect(area);
    QTRY_VERIFY(button<BarcodeButton>()->isShown());

    // An older snip has none of the barcodes of the live screen.
    const auto isGoneInOlderSnip = [this] {
        QTest::keyClick(m_snipper.get(), Qt::Key_Comma); // once it has been written
        return !button<BarcodeButton>()->isShown();
    };
    QVERIFY(QTest::qWaitFor(isGoneInOlderSnip));
}

void TestCaptureOverlays::leavesAnswersForAFormerCapture()
{
    // An answer is made up and emitted by hand while the capture is still hovering and no area has
    // been selected.
    Barcodes::Result found;
    found.text = "late";
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    // The answer carries the address of this very snipper, converted to Snipper as the base class
    // would see itself. The address alone must therefore not be enough for the text to be taken
    // over.
    emit BarcodeDecoder::instance()->newResult({QRect(300, 200, 200, 150), {found}},
                                               qulonglong(static_cast<Snipper *>(m_snipper.get())));
    QVERIFY(button<BarcodeButton>()->title().isEmpty());
}

void TestCaptureOverlays::scansABarcode()
{
    showBarcode();
    m_snipper->start(SnipType::BarcodeScan);
    QVERIFY(m_snipper->waitFor(State::Hovering));
    // Releasing the mouse completes a scan: the snipper goes back to Idle by itself, with the text
    // in the clipboard and no area left to edit.
    m_snipper->drag(QRect(300, 200, 200, 150));
    QVERIFY(m_snipper->waitFor(State::Idle));
    QCOMPARE(Clipboard::instance()->text(), "Corvella 42");
}

void TestCaptureOverlays::paintsOnlyWhatChanges()
{
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    m_snipper->press({200, 200});
    m_snipper->move({600, 500});
    // Counting begins with a large selection already drawn, so that the steps below measure small
    // changes to it.
    PaintCounter counter(m_snipper->viewport());
    m_snipper->move({1000, 700});
    QTRY_VERIFY(counter.pixels > 0);
    // The long move before this is waited for and then dropped from the count.
    counter.pixels = 0;
    constexpr int steps = 5;
    for (int i = 1; i <= steps; ++i) {
        const qint64 before = counter.pixels;
        m_snipper->move(QPoint(1000, 700) + QPoint(4, 4) * i);
        // Waiting after each move keeps several of them from being merged into a single repaint,
        // which would make the average too low.
        QTRY_VERIFY(counter.pixels > before);
    }
    const qint64 screen = qint64(m_snipper->width()) * m_snipper->height();
    // On a screen of 1920x1080 the limit is 103,680 pixels a step. The selection covers about
    // 800x500, or 400,000, so repainting all of it each time would fail.
    QVERIFY(counter.pixels / steps < screen / 20);
    m_snipper->release();
}

// Compares the picture with one of the same size and format that is filled with its first pixel.
static bool isOfOneColor(const QImage &image)
{
    QImage color(image.size(), image.format());
    color.fill(image.pixelColor(0, 0));
    return image == color;
}

void TestCaptureOverlays::showsTheToolbarAsItChanges()
{
    // Over plain white, the place of the button has a single colour whenever the toolbar isn't
    // there.
    QImage desktop(m_desktop->size(), QImage::Format_RGB32);
    desktop.fill(Qt::white);
    m_desktop->setPicture(desktop);
    QVERIFY(m_desktop->waitUntilShown());
    m_snipper->start(QRect(100, 200, 600, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    const auto *button = m_snipper->paintBar()->toolBarWindow()->findChild<QPushButton *>("pb_pencil");
    // Reads the screen and not the widget, so it counts what has really arrived there, including
    // the mask below the toolbar.
    const auto shown = [&] {
        const QRect place(button->mapToGlobal(QPoint()), button->size());
        return m_snipper->screen()->grabWindow(0, place.x(), place.y(), place.width(), place.height()).toImage();
    };
    QTRY_VERIFY(button->isVisible());
    m_snipper->hidePaintBar(false, false, false);
    QImage capture;
    // One colour that isn't white means that the toolbar is gone and the dimmed desktop shows. The
    // assignment within the condition keeps the last picture polled for the comparisons below.
    QTRY_VERIFY(isOfOneColor(capture = shown()) && capture.pixelColor(0, 0) != Qt::white);
    m_snipper->showPaintBar(false);
    QTRY_VERIFY(shown() != capture);
    const QImage bar = shown();
    m_snipper->paintBar()->setShape(::Shape::Pencil);
    // The chosen tool has to change the look of its button on the screen, and the toolbar must not
    // have vanished instead.
    QTRY_VERIFY(shown() != bar && shown() != capture);
    m_snipper->hidePaintBar(false, false, false);
    QTRY_COMPARE(shown(), capture);
}

void TestCaptureOverlays::takesTheKeyHintsFromUnderTheToolbar()
{
    m_snipper->start(QRect(100, 200, 600, 100));
    QVERIFY(m_snipper->waitFor(State::Selected));
    const CornerTipItem *panel = items<CornerTipItem>().first();
    const QWidget *toolbar = m_snipper->paintBar()->toolBarWindow();
    QTRY_VERIFY(toolbar->isVisible());
    QVERIFY(panel->isVisible());
    const int above = int(panel->y());
    // The area ends at above - 21, so a toolbar placed beneath it reaches the panel.
    m_snipper->setSnipRect(QRect(100, above - 120, 600, 100)); // the panel is below it, and so is the toolbar
    QTRY_VERIFY(!panel->isVisible());
    m_snipper->hidePaintBar(false, false, false);
    QTRY_VERIFY(panel->isVisible());
}

void TestCaptureOverlays::colorPickerLeavesTheKeyHintsFree()
{
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    const CornerTipItem *panel = items<CornerTipItem>().first();
    // The place is null until the panel has been laid out, and the pointer position below is
    // derived from it.
    QTRY_VERIFY(!panel->place().isNull());
    // Sixty pixels above the panel, a picker that opened below the pointer could cover the hints,
    // so it has to open above.
    const QPoint nearby = panel->place().topLeft() + QPoint(20, -60);
    m_snipper->move(nearby);
    const ColorPicker *picker = getColorPicker();
    QTRY_VERIFY(picker->isVisible() && picker->geometry().bottom() < nearby.y());
    QVERIFY(panel->isVisible());
}

void TestCaptureOverlays::colorPickerComesBackAfterARefresh()
{
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    m_snipper->move({700, 300});
    QTRY_VERIFY(getColorPicker()->isVisible());
    // The refresh ends in Selected although no area has been drawn, and the picker is asked for
    // only after another move.
    QTest::keyClick(m_snipper.get(), Qt::Key_F5);
    QVERIFY(m_snipper->waitFor(State::Selected));
    m_snipper->move({710, 310});
    QTRY_VERIFY(getColorPicker()->isVisible());
}

// Compares byte by byte, so both pictures need the same format. The sizes are compared first,
// which keeps std::equal from reading past the end of the other one.
static bool looksLike(const QImage &image, const QImage &other)
{
    constexpr int rounding = 2; // smooth edges depend a little on where their piece begins
    const auto isClose = [](uchar a, uchar b) { return qAbs(a - b) <= rounding; };
    return image.size() == other.size() &&
           std::equal(image.constBits(), image.constBits() + image.sizeInBytes(), other.constBits(), isClose);
}

// What has been repainted piece by piece looks as if painted at once.
void TestCaptureOverlays::leavesNothingBehind()
{
    // A magnifier would follow the pointer and is not part of this comparison.
    m_snipper->setProperty("auto_magnifier_for_normal_snip", false);
    m_snipper->start();
    QVERIFY(m_snipper->waitFor(State::Hovering));
    const auto pressAlt = [this] { QTest::keyClick(m_snipper.get(), Qt::Key_Alt); }; // the guide lines
    // Each step continues from the scene the one before it left, so their order matters. They
    // cover growing, shrinking, rounding and guide lines, and end with an area of 60x60, too small
    // for markers.
    const QList<std::function<void()>> steps{
        [this] {
            m_snipper->move({700, 300});
        },
        [this] {
            m_snipper->press({300, 200});
        },
        [this] {
            m_snipper->move({800, 500});
        },
        [this] {
            m_snipper->move({620, 450});
        },
        [this] { m_snipper->release(); },
        [this] { m_snipper->setCornerRadius(12); },
        [this] { m_snipper->setSnipRect(QRect(400, 100, 300, 301)); },
        [this] { m_snipper->setCornerRadius(40); },
        pressAlt,
        [this] { m_snipper->setSnipRect(QRect(420, 130, 280, 260)); },
        [this, pressAlt] {
            pressAlt();
            m_snipper->toggleRoundedCorner();
        },
        [this] { m_snipper->setSnipRect(QRect(420, 130, 60, 60)); },
    };
    const auto isClean = [this] {
        // With repaints still to come, grab() would make the scene forget where its items were.
        QApplication::processEvents();
        QApplication::sendPostedEvents();
        // This is what the single repaints have added up to on the screen, while grab() below
        // paints everything anew.
        QImage shown = m_snipper->screen()->grabWindow(m_snipper->winId()).toImage();
        QImage whole = m_snipper->grab().toImage();
        // The toolbar and the colour picker are windows of their own: the screen shows them, but
        // grab() doesn't. Their places are blackened in both pictures.
        const QList<QRect> others = m_snipper->paintBar()->barGeometries() << getColorPicker()->geometry();
        for (QImage *picture : {&shown, &whole}) {
            for (const QRect &other : others)
                QPainter(picture).fillRect(other, Qt::black);
        }
        return looksLike(shown.convertToFormat(QImage::Format_RGB32), whole.convertToFormat(QImage::Format_RGB32));
    };
    for (const std::function<void()> &step : steps) {
        step();
        QTRY_VERIFY(isClean());
    }
}

// As typed into the settings file
void TestCaptureOverlays::oddSettingsDoNoHarm()
{
    Settings::instance()->setValue(keys::snipMaskColor, "nonsense");
    // A failed check returns from the test early, and the guard restores the default even then.
    const auto restore = qScopeGuard([] {
        auto *settings = Settings::instance();
        settings->setValue(keys::snipMaskColor, settings->defaultValue(keys::snipMaskColor));
    });
    // The old snipper goes first, so that there are never two at once, and the new one is made
    // with the odd colour already in the settings.
    m_snipper.reset();
    m_snipper = std::make_unique<DrivenSnipper>();
    m_snipper->setProperty("border_width", 1'000'000'000);
    m_snipper->setProperty("corner_radius", std::numeric_limits<int>::min());
    m_snipper->start(QRect(300, 300, 200, 150));
    QVERIFY(m_snipper->waitFor(State::Selected));
    // Well outside the area, where the mask is expected. A border as wide as requested would reach
    // this point.
    const QPoint outside(1200, 700);
    const int shown = m_snipper->grab().toImage().pixelColor(outside).red();
    const int onScreen = m_desktop->picture({outside, outside}).pixelColor(0, 0).red();
    // An unreadable colour must still give a mask that dims by about half: with 150 on the screen,
    // 51 to 99 would pass.
    QVERIFY2(shown > onScreen / 3 && shown < onScreen * 2 / 3, qPrintable(QString::number(shown)));
    // The smallest int has no positive counterpart, so it has to be limited before its sign can be
    // flipped. The result stays negative, which keeps rounding off.
    QCOMPARE(m_snipper->property("corner_radius").toInt(), -5000);
}

QTEST_MAIN(TestCaptureOverlays)
#include "tst_captureoverlays.moc"
