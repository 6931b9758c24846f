/*
 * Tests the row of buttons that stands beside the captured area, and several of its buttons.
 * init() makes a view as large as the primary screen and puts an empty row into its scene; each
 * test adds the buttons it needs and calls adjust() where the position of the row matters. Pointer
 * input goes to the row in scene coordinates, and the row passes it on to the button concerned.
 * The tests near the end use the unit, web address and barcode code without relying on the row's
 * position.
 */
#include "annotate/paintscene.h"
#include "paintview/buttoncontaineritem.h"
#include "paintview/snipbuttons.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QScreen>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

class TestButtonContainer : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void init();
    void cleanup() { m_view.reset(); }

    void placesTheRowBesideTheArea_data();
    void placesTheRowBesideTheArea();
    void leavesOutHiddenButtons();
    void keepsTheHoverDuringAPress();
    void endsTheHoverWhenTheRowMovesAway();
    void repeatsALongPress();
    void givesTheTipOfTheHoveredButtonToTheScene();

    void showsTheSizeInItsUnit();
    void stepsThroughTheUnits();
    void changesTheRadiusByItsArrows();
    void opensWebAddressesOnly_data();
    void opensWebAddressesOnly();
    void shortensBarcodeTexts_data();
    void shortensBarcodeTexts();

private:
    template <typename Button> Button *add(Button *button);
    // The rectangles of the buttons are in the coordinates of the row, while its mouse handlers
    // take scene positions. The result holds only until the row moves.
    QPointF centreOf(const BaseGraphicsButton *button) const { return m_row->mapToScene(button->rect().center()); }

    QTemporaryDir m_folder;
    std::unique_ptr<TestPaintView> m_view;
    // Belongs to the scene once it has been added, so it goes with the view in cleanup().
    ButtonContainerItem *m_row = nullptr;
};

// Returns the button in its own type, so that a call such as setNativeSize() can follow directly.
template <typename Button> Button *TestButtonContainer::add(Button *button)
{
    button->setFont(monospaceFont(1.0));
    m_row->addButton(button);
    return button;
}

void TestButtonContainer::init()
{
    // The view has the size of the screen, so an area given in screen coordinates can be used in
    // the scene as it is.
    m_view = std::make_unique<TestPaintView>(QGuiApplication::primaryScreen()->size(), true);
    m_row = new ButtonContainerItem;
    m_view->paintScene()->addItem(m_row);
    m_row->setArea(QRect(300, 300, 200, 100));
}

void TestButtonContainer::placesTheRowBesideTheArea_data()
{
    QTest::addColumn<QRect>("area");
    QTest::addColumn<QString>("place");

    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    QTest::newRow("above") << QRect(300, 300, 200, 100) << "above";
    QTest::newRow("left of an area at the top") << QRect(600, 0, 300, 100) << "left";
    QTest::newRow("right of an area in the corner") << QRect(0, 0, 200, 100) << "right";
    // Above, left and right of this area no room is left, so only below remains.
    QTest::newRow("below an area as wide as the screen") << QRect(0, 0, screen.width(), 100) << "below";
    QTest::newRow("inside an area as large as the screen") << screen << "inside";
    // 32 pixels less the gap of 6 leave 26 above the area. The row stays above but is expected
    // right at the top edge of the screen.
    QTest::newRow("above, where little more than the row fits") << QRect(300, 32, 200, 100) << "at the top";
    // From the left edge of this area only 21 pixels remain to the edge of the screen, so the row
    // has to move left to stay on it.
    QTest::newRow("above, pulled back to the screen") << QRect(screen.right() - 20, 300, 10, 10) << "above";
}

void TestButtonContainer::placesTheRowBesideTheArea()
{
    QFETCH(QRect, area);
    QFETCH(QString, place);
    add(new ResolutionButton(m_view->paintScene()))->setNativeSize(area.size());
    m_row->setSpacingMode(2);
    m_row->setArea(area);
    m_row->adjust();

    const QRectF row = m_row->sceneBoundingRect();
    // A row narrower than this would fit beside the right edge of the screen unmoved, and the last
    // row of the data would test nothing.
    QVERIFY(row.width() > 20);
    constexpr double gap = 4 + 2;
    const QRect screen = QGuiApplication::primaryScreen()->geometry();
    QVERIFY(QRectF(screen).contains(row));
    // For an area whose top is 300 the row ends at 294.
    if (place == "above")
        QCOMPARE(row.bottom(), area.top() - gap);
    else if (place == "left")
        QVERIFY(qAbs(row.right() - (area.left() - gap)) < 1); // it lies on whole pixels
    else if (place == "right")
        QCOMPARE(row.left(), area.right() + gap);
    else if (place == "at the top")
        QCOMPARE(row.top(), double(screen.top()));
    else if (place == "below")
        QCOMPARE(row.top(), area.bottom() + gap);
    else
        QCOMPARE(row.topLeft(), QPointF(area.topLeft()));
}

void TestButtonContainer::leavesOutHiddenButtons()
{
    PaintScene *scene = m_view->paintScene();
    auto *resolution = add(new ResolutionButton(scene));
    auto *lock = add(new LockAspectRatioButton(scene));
    auto *refresh = add(new RefreshButton(scene));
    resolution->setNativeSize(QSize(200, 100));
    const double wide = m_row->boundingRect().width();
    QCOMPARE(lock->rect().left(), resolution->rect().right());

    lock->setEnabled(false); // not shown while disabled
    // The next button closes up: it begins where the resolution button ends, and the row loses
    // exactly the width of the hidden one.
    QCOMPARE(refresh->rect().left(), resolution->rect().right());
    QCOMPARE(m_row->boundingRect().width(), wide - lock->rect().width());

    QSignalSpy changes(resolution, &BaseGraphicsButton::visibilityChanged);
    // Hides the other buttons but not the size, which stays without even a signal that its
    // visibility changed. The row then shrinks to that button and a margin of 1.5.
    m_row->setButtonsVisible(false);
    QVERIFY(resolution->isShown());
    QCOMPARE(changes.count(), 0);
    QCOMPARE(m_row->boundingRect().width(), resolution->rect().width() + 0.5 + 1);
}

void TestButtonContainer::keepsTheHoverDuringAPress()
{
    PaintScene *scene = m_view->paintScene();
    auto *lock = add(new LockAspectRatioButton(scene));
    auto *refresh = add(new RefreshButton(scene));
    // Makes the press itself visible: it toggles the button before any release.
    lock->setCheckable(true);
    m_row->adjust();

    QSignalSpy released(lock, &BaseGraphicsButton::released);
    m_row->handleMouseMove(centreOf(lock));
    QVERIFY(m_row->handleMousePress(centreOf(lock)));
    QVERIFY(lock->isChecked());
    // While the button is held, moving over its neighbour doesn't move the hover. The release is
    // reported by the pressed button, and only then does the hover catch up.
    m_row->handleMouseMove(centreOf(refresh));
    QCOMPARE(m_row->hoveredButton(), lock);
    m_row->handleMouseRelease(centreOf(refresh));
    QCOMPARE(released.count(), 1);
    QCOMPARE(m_row->hoveredButton(), refresh);
    QVERIFY(refresh->isHovered() && !lock->isHovered());

    // The origin of the scene lies away from the row. A press there reports that nobody took it,
    // and the lock keeps its state.
    m_row->handleMouseMove(QPointF());
    QVERIFY(!m_row->handleMousePress(QPointF()));
    QVERIFY(lock->isChecked());
}

void TestButtonContainer::endsTheHoverWhenTheRowMovesAway()
{
    auto *lock = add(new LockAspectRatioButton(m_view->paintScene()));
    m_row->adjust();
    // Kept as a scene position, because the pointer rests while the row moves away and back.
    const QPointF pointer = centreOf(lock);
    m_row->handleMouseMove(pointer);
    QCOMPARE(m_row->hoveredButton(), lock);

    const QRect area = m_row->area();
    m_row->setArea(area.translated(200, 200));
    m_row->adjust();
    QVERIFY(!m_row->hoveredButton());

    m_row->setArea(area);
    m_row->adjust();
    // No mouse move came in between: adjust() itself finds the button that has come to lie under
    // the pointer.
    QCOMPARE(m_row->hoveredButton(), lock);
}

void TestButtonContainer::repeatsALongPress()
{
    auto *button = add(new RefreshButton(m_view->paintScene()));
    // The factor grows with every repetition: the first signal carries 2 and the third 2 * 2 * 2 =
    // 8.
    button->setLongPressAcceleration(2.0);
    m_row->adjust();
    QSignalSpy longPresses(button, &BaseGraphicsButton::longPressed);
    m_row->handleMouseMove(centreOf(button));
    m_row->handleMousePress(centreOf(button));
    QTRY_COMPARE(longPresses.count(), 3);
    QCOMPARE(longPresses.at(0).first().toDouble(), 2.0);
    QCOMPARE(longPresses.at(2).first().toDouble(), 8.0);
    m_row->handleMouseRelease(centreOf(button));
    // wait() returns false if no signal comes within 300 ms, so the release has stopped the
    // repetition.
    QVERIFY(!longPresses.wait(300));
}

void TestButtonContainer::givesTheTipOfTheHoveredButtonToTheScene()
{
    auto *button = add(new RefreshButton(m_view->paintScene()));
    m_row->adjust();
    QStringList tips;
    // tooltipChanged is overloaded, so the version that carries a list has to be chosen
    // explicitly.
    connect(m_view->paintScene(), qOverload<const QStringList &>(&PaintScene::tooltipChanged), this,
            [&tips](const QStringList &text) { tips = text; });
    button->setTooltip("first");
    m_row->handleMouseMove(centreOf(button));
    QCOMPARE(tips, QStringList("first"));
    // A new tip for the button under the pointer reaches the scene at once, without another mouse
    // move.
    button->setTooltip("second");
    QCOMPARE(tips, QStringList("second"));
    m_row->hide(); // below a pointer at rest
    QCOMPARE(tips, QStringList());
    m_row->show();
    QCOMPARE(tips, QStringList("second"));
    m_row->reset();
    QCOMPARE(tips, QStringList());
}

void TestButtonContainer::showsTheSizeInItsUnit()
{
    ResolutionButton button(m_view->paintScene());
    button.setNativeSize(QSize(100, 50));
    button.setDeviceMetrics(1.0, 1.25);
    QCOMPARE(button.title(), QStringLiteral("100 × 50"));
    // The second factor divides: 100 / 1.25 = 80 and 50 / 1.25 = 40. fromDisplayUnit() goes the
    // other way, 80 * 1.25 = 100.
    button.setPixelUnit(PixelUnit::Dip);
    QCOMPARE(button.title(), QStringLiteral("80 × 40"));
    QCOMPARE(button.fromDisplayUnit(QSize(80, 40)), QSize(100, 50));
    button.setDeviceMetrics(2.0, 1.0);
    // The first factor multiplies: 100 * 2.0 / 1.0 = 200.
    QCOMPARE(button.displaySize(), QSize(200, 100));
}

void TestButtonContainer::stepsThroughTheUnits()
{
    ResolutionButton size(m_view->paintScene());
    // Takes the address of the size button, which is declared first and so outlives it.
    PixelUnitButton button(m_view->paintScene(), &size);
    QCOMPARE(button.title(), QString("px"));
    button.onMouseWheeled(-1);
    QCOMPARE(button.title(), QString("dip"));
    button.onMouseWheeled(1);
    QCOMPARE(button.pixelUnit(), PixelUnit::Px);
    button.setPixelUnit(PixelUnit::Pt); // isn't offered
    QCOMPARE(button.pixelUnit(), PixelUnit::Px);
}

void TestButtonContainer::changesTheRadiusByItsArrows()
{
    PaintScene *scene = m_view->paintScene();
    auto *corner = add(new RoundedCornerButton(scene));
    // Gets the corner button because it is shown only while that one is checked.
    auto *radius = add(new PlusMinusButton(scene, corner));
    radius->setMouseTracking(true);
    radius->setRange(4, 10);
    QSignalSpy values(radius, &PlusMinusButton::valueChanged);
    radius->setValue(5);
    QCOMPARE(values.count(), 0); // the corners aren't rounded
    QVERIFY(!radius->isShown());
    corner->setChecked(true);
    QVERIFY(radius->isShown());
    m_row->adjust();
    m_view->show();
    QVERIFY(QTest::qWaitForWindowExposed(m_view.get()));
    QTRY_VERIFY(!m_view->grab().isNull()); // the arrows are where they were painted

    // A whole click at a point of the row. The move comes first, so that the button under the
    // point is hovered when it is pressed.
    const auto pressAt = [&](const QPointF &point) {
        const QPointF scenePos = m_row->mapToScene(point);
        m_row->handleMouseMove(scenePos);
        m_row->handleMousePress(scenePos);
        m_row->handleMouseRelease(scenePos);
    };
    const QRectF rect = radius->rect();
    // Four pixels inside the upper right corner lies the arrow that raises the value, here from 5
    // to 6.
    pressAt(rect.topRight() + QPointF(-4, 4));
    QCOMPARE(radius->value(), 6);
    // Four presses on the lower arrow, though two reach the lower limit: 6, 5, 4 and then no
    // further.
    for (int i = 0; i < 4; ++i)
        pressAt(rect.bottomRight() - QPointF(4, 4));
    QCOMPARE(radius->value(), 4);
    pressAt(rect.center() - QPointF(rect.width() / 4, 0)); // the number
    QCOMPARE(radius->value(), 4);
    QCOMPARE(values.last().first().toInt(), 4);
    // The number is padded to two characters, the width of the upper limit 10.
    QCOMPARE(radius->title(), QString(" 4"));
}

void TestButtonContainer::opensWebAddressesOnly_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("address");

    // The blanks around the address are dropped.
    QTest::newRow("web") << " https://example.invalid/a?b=c "
                         << "https://example.invalid/a?b=c";
    QTest::newRow("without scheme") << "www.example.invalid"
                                    << "http://www.example.invalid";
    // Looks like a path but begins with a host name, so it gets a scheme, unlike the path with a
    // leading slash below.
    QTest::newRow("host and path") << "example.org/etc/passwd"
                                   << "http://example.org/etc/passwd";
    QTest::newRow("scheme that isn't allowed") << "ftp://example.invalid/file"
                                               << "";
    QTest::newRow("local file") << "file:///etc/passwd"
                                << "";
    QTest::newRow("path") << "/etc/passwd"
                          << "";
    QTest::newRow("text") << "4006381333931"
                          << "";
}

void TestButtonContainer::opensWebAddressesOnly()
{
    QFETCH(QString, text);
    QFETCH(QString, address);
    // The list names the schemes that may be opened; an address without one is completed with
    // http.
    QCOMPARE(openableAddress(text, {"http", "https"}).toString(), address);
}

void TestButtonContainer::shortensBarcodeTexts_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("title");

    QTest::newRow("fits") << QString(35, 'a') << QString(35, 'a');
    // 35 characters still fit, but a longer text is cut to 31 and three dots, 34 in all.
    QTest::newRow("too long") << QString(40, 'a') << QString(31, 'a') + "...";
    QTest::newRow("two lines") << "first\nsecond"
                               << "first...";
    // The line break counts before the length: the title ends after the 20 characters of the first
    // line, and nothing of the second appears.
    QTest::newRow("long with a short first line")
        << QString(20, 'a') + '\n' + QString(40, 'b') << QString(20, 'a') + "...";
}

void TestButtonContainer::shortensBarcodeTexts()
{
    QFETCH(QString, text);
    QFETCH(QString, title);
    auto *button = add(new BarcodeButton(m_view->paintScene()));
    QVERIFY(!button->isShown());
    Barcodes::Result result;
    result.text = text;
    button->setResult({QRect(0, 0, 10, 10), {result}});
    QVERIFY(button->isShown());
    QCOMPARE(button->title(), title);
    // Whatever the title leaves out, the second entry of the tooltip has the text in full.
    QCOMPARE(button->tooltips().value(1), text);
    button->clear();
    QVERIFY(!button->isShown());
}

QTEST_MAIN(TestButtonContainer)
#include "tst_buttoncontainer.moc"
