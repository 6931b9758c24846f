/*
 * Changes the resolution of texts and the size of the screen while a picture is pinned, and checks
 * that the picture keeps its place, size and pixels although the window around it changes. Each
 * test starts with a new window showing 300 x 200 pixels at (700, 300), after the desktop layout
 * has reported that it rests. Changes go through one helper that waits for the layout's signal, so
 * the checks after it see the new state. Since the desktop is shared by the tests, they have to
 * leave it as they found it.
 */
#include "paintbar/paintbar.h"
#include "paster/paster.h"
#include "paster/picturereader.h"
#include "platform/x11/textresolution.h"
#include "support/desktop.h"
#include "support/monitors.h"
#include "support/testsettings.h"
#include "ui/theme/themer.h"
#include "utils/files/recordfile.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

// Pinned windows while the desktop changes. The screen has 1280 x 800 pixels and 96 DPI at first.
class TestPlaceKeeper : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void init();
    void cleanup();
    void pictureStaysWithAnotherScale();
    void thumbnailStaysWithAnotherScale();
    void toolbarGetsAnotherScale();
    void pictureComesBackWithItsScreen();
    void keptPictureComesBackAtAnotherScale();

private:
    // The signal has to arrive after the wait has begun, through the event loop. A change to the
    // value already set can't be expected to cause one, so callers must ask for something
    // different. A failing check returns from this helper alone: the test is marked as failed, but
    // its function goes on.
    void changeTo(const std::function<bool()> &change) const
    {
        QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
        QVERIFY(change());
        QVERIFY(changes.wait());
    }
    // Reads the screen and not the window, so it also notices when something covers the picture.
    static QImage shown(const Paster &window) { return screenAt(window.imageGlobalRect()); }

    QTemporaryDir m_folder;
    std::unique_ptr<Paster> m_window;
};

void TestPlaceKeeper::initTestCase()
{
    initTestSettings(m_folder.path());
    Themer::setThemeColor(Qt::blue); // toolbars get their look with it
    new TextResolution(qApp);
}

// When this fails, Qt Test skips the test function. toolbarGetsAnotherScale() also calls it itself
// to get a second window; there the new one is made before the old one is destroyed.
void TestPlaceKeeper::init()
{
    m_window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder.path());
    m_window->setupView();
    QVERIFY(m_window->setSourceImage(picture({300, 200}), {}));
    m_window->moveImageTo({700, 300});
    m_window->show();
    QVERIFY(QTest::qWaitForWindowExposed(m_window.get()));
    // Being exposed isn't enough: the tests start after the layout has come to rest, so that no
    // late reaction to showing the window mixes with the first change.
    QVERIFY(QSignalSpy(DesktopLayout::instance(), &DesktopLayout::rested).wait());
}

void TestPlaceKeeper::cleanup()
{
    // The window goes first, so it doesn't take part in the way back to 96 DPI. The size of the
    // screen isn't restored here; tests that change it do that themselves.
    m_window.reset();
    if (ScreenLayout::current().dpi != 96)
        changeTo([] { return setResolutionOfTexts(96); });
}

// Twice the DPI must not enlarge the picture, which stays at 300 x 200. Just the margin of the
// window grows, to the outside.
void TestPlaceKeeper::pictureStaysWithAnotherScale()
{
    const QImage before = shown(*m_window);
    const QRect windowBefore = m_window->geometry();
    changeTo([] { return setResolutionOfTexts(192); });
    QCOMPARE(m_window->imageGlobalRect(), QRect(700, 300, 300, 200));
    QVERIFY(m_window->width() > windowBefore.width()); // the shadow is wider
    QTRY_COMPARE(shown(*m_window), before);

    changeTo([] { return setResolutionOfTexts(96); });
    // The whole geometry has to be the same again, so rounding there and back must not shift it by
    // a pixel.
    QCOMPARE(m_window->geometry(), windowBefore);
    QTRY_COMPARE(shown(*m_window), before);
}

void TestPlaceKeeper::thumbnailStaysWithAnotherScale()
{
    m_window->setThumbnail(true);
    QVERIFY(QSignalSpy(DesktopLayout::instance(), &DesktopLayout::rested).wait());
    const QRect before = m_window->geometry();
    // Relative to the window, so its position is added for the screen. The margin may change with
    // the scale, so in between just the size of this part is compared, not its place in the
    // window.
    const QRect part = m_window->imageRect();
    const QImage partBefore = screenAt(part.translated(m_window->pos()));
    changeTo([] { return setResolutionOfTexts(192); });
    QCOMPARE(m_window->imageRect().size(), part.size());
    QTRY_COMPARE(screenAt(m_window->imageRect().translated(m_window->pos())), partBefore);

    changeTo([] { return setResolutionOfTexts(96); });
    QCOMPARE(m_window->geometry(), before);
    m_window->setThumbnail(false);
    // The full picture was hidden during both changes and still has to come back to its first
    // place.
    QCOMPARE(m_window->imageGlobalRect(), QRect(700, 300, 300, 200));
}

void TestPlaceKeeper::toolbarGetsAnotherScale()
{
    // Updates the bar before measuring, so the size belongs to the present scale and tool.
    const auto barSize = [this] {
        m_window->updatePaintBar();
        return m_window->paintBar()->toolBarWindow()->size();
    };
    m_window->showPaintBar(false);
    QTRY_VERIFY(m_window->isPaintBarShown());
    m_window->paintBar()->setShape(Shape::Pencil);
    const QSize former = barSize();
    changeTo([] { return setResolutionOfTexts(192); });
    QTRY_VERIFY(m_window->isPaintBarShown() && barSize() != former);
    const QSize size = barSize();
    // The tool chosen before has to outlast the change of the toolbar, and the bar has to lie
    // below the picture, whose last row is 499.
    QCOMPARE(m_window->paintBar()->currentShape(), Shape::Pencil);
    QVERIFY(m_window->paintBar()->toolBarGlobalRect().top() > m_window->imageGlobalRect().bottom());

    // A toolbar that was never made for another scale is as large.
    init();
    m_window->showPaintBar(false);
    QTRY_VERIFY(m_window->isPaintBarShown());
    QCOMPARE(barSize(), size);
}

void TestPlaceKeeper::pictureComesBackWithItsScreen()
{
    // The picture starts at x = 700: at a width of 640 it lies outside, at 710 ten columns remain.
    // It has to be moved inside without being made smaller, and yet remember its own place. Each
    // round ends on the large screen, so the second starts like the first.
    for (const int width : {640, 710}) { // none of it would be seen there, or hardly anything
        changeTo([width] { return setScreenSize(width, 480); });
        QVERIFY(QRect(0, 0, width, 480).contains(m_window->imageGlobalRect()));
        QCOMPARE(m_window->imageGlobalRect().size(), QSize(300, 200));
        changeTo([] { return setScreenSize(1280, 800); });
        QCOMPARE(m_window->imageGlobalRect(), QRect(700, 300, 300, 200));
    }
}

void TestPlaceKeeper::keptPictureComesBackAtAnotherScale()
{
    // The picture has to lie in the folder before its window can be restored from a record, and it
    // is read in advance below.
    QVERIFY(inTest([this] { return m_window->picture().writeTo(m_folder.path()); }));
    m_window->setKeptIn(m_folder.path());
    const QFuture<void> reading = PictureReader::instance()->prepare({m_window->backupFilePath()});
    QTRY_VERIFY(reading.isFinished());
    // Does what a new start would do: a fresh window gets its state from the record alone. The
    // version of the stream must be the one the record was written with. The window isn't shown,
    // as its place can be asked for without that.
    const auto readAgain = [this](const QByteArray &record) {
        m_window = std::make_unique<Paster>(nullptr, CV::PasterOptions(), m_folder.path());
        m_window->setupView();
        QDataStream stream(record);
        stream.setVersion(recordStreamVersion);
        return m_window->readRecord(stream, recordFormat);
    };
    // Taken at 96 DPI on the large screen, before either changes.
    const QByteArray record = m_window->snapshot().record;
    changeTo([] { return setResolutionOfTexts(192); });
    QVERIFY(readAgain(record));
    QCOMPARE(m_window->imageGlobalRect(), QRect(700, 300, 300, 200));

    // On a smaller screen it waits for its own, also over several starts.
    changeTo([] { return setScreenSize(640, 480); });
    QVERIFY(readAgain(record));
    QVERIFY(QRect(0, 0, 640, 480).contains(m_window->imageGlobalRect()));
    // This record comes from a window that was moved aside for the small screen. It has to hold
    // the original place and not the makeshift one, else the last check would find the picture
    // wherever it was put for 640 x 480.
    QVERIFY(readAgain(m_window->snapshot().record));
    changeTo([] { return setScreenSize(1280, 800); });
    QCOMPARE(m_window->imageGlobalRect(), QRect(700, 300, 300, 200));
}

QTEST_MAIN(TestPlaceKeeper)
#include "tst_placekeeper.moc"
