/*
 * Tests how the program follows a desktop that changes its scale or screen size while it runs. The
 * tests really change the resolution of texts and the size of the display they run on, then wait
 * for DesktopLayout to announce the change. Those changes outlast a test, so the tests of the
 * scale go back to 96 at their end.
 */
#include "platform/x11/textresolution.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/monitors.h"
#include "support/testsettings.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QLabel>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

// A screen of 1280 x 800 with 96 DPI
class TestDesktopLayout : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void scaleChanges();
    void ownSizesStay();
    void screenChangesItsSize();
    void windowsRest();

private:
    static int setting(const QString &key) { return Settings::instance()->value(key).toInt(); }

    QTemporaryDir m_folder;
};

void TestDesktopLayout::initTestCase()
{
    initTestSettings(m_folder.path());
    new TextResolution(qApp);
    // Asked for up front, so that the object exists before a test changes anything.
    DesktopLayout::instance();
}

void TestDesktopLayout::scaleChanges()
{
    QLabel inherited("Text");
    // One label takes the font of the application and the other has been given its own; both have
    // to grow with the scale.
    QLabel own("Text");
    own.setFont(QFont("Sans", 20));
    const QSize formerInherited = inherited.sizeHint();
    const QSize formerOwn = own.sizeHint();
    QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);

    // Desktops take several steps.
    for (const int dpi : {120, 144, 192})
        QVERIFY(setResolutionOfTexts(dpi));
    QVERIFY(changes.wait());
    // The three steps have to arrive as one change, from 96 straight to 192, with nothing told of
    // 120 and 144.
    QCOMPARE(changes.size(), 1);
    QCOMPARE(changes.first().at(0).value<ScreenLayout>().dpi, 96.0);
    QCOMPARE(changes.first().at(1).value<ScreenLayout>().dpi, 192.0);
    QCOMPARE(uiScale, 2.0);
    QCOMPARE(toolButtonExtent, 64);
    QLabel newOwn("Text");
    newOwn.setFont(QFont("Sans", 20));
    QVERIFY(newOwn.sizeHint().height() > 1.5 * formerOwn.height());
    // A label made after the change shows the right size, and the older one has to match it. The
    // check before makes sure that the text has really grown.
    QCOMPARE(own.sizeHint(), newOwn.sizeHint());
    QCOMPARE(inherited.sizeHint(), QLabel("Text").sizeHint());

    QVERIFY(setResolutionOfTexts(96));
    QVERIFY(changes.wait());
    // Going back has to restore the exact sizes, without rounding left over from the way there.
    QCOMPARE(inherited.sizeHint(), formerInherited);
    QCOMPARE(own.sizeHint(), formerOwn);
}

void TestDesktopLayout::ownSizesStay()
{
    QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
    Settings::instance()->setValue(keys::snipBorderWidth, 4); // the built-in one of the next scale
    QCOMPARE(setting(keys::pasteThumbnailWidth), 50);

    QVERIFY(setResolutionOfTexts(192));
    QVERIFY(changes.wait());
    QCOMPARE(setting(keys::pasteThumbnailWidth), 100);
    Settings::instance()->load(configFilePath, true); // as a new start does
    // A size that was set must stay a set one even while it equals the built-in value. Otherwise
    // it would shrink with the scale further down, as the thumbnail width does from 100 to 50.
    QCOMPARE(setting(keys::snipBorderWidth), 4);

    QVERIFY(setResolutionOfTexts(96));
    QVERIFY(changes.wait());
    QCOMPARE(setting(keys::snipBorderWidth), 4);
    QCOMPARE(setting(keys::pasteThumbnailWidth), 50);
}

void TestDesktopLayout::screenChangesItsSize()
{
    QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
    QVERIFY(setScreenSize(1024, 768));
    QVERIFY(changes.wait());
    const auto present = changes.first().at(1).value<ScreenLayout>();
    QVERIFY(present.find("screen"));
    QCOMPARE(present.find("screen")->geometry, QRect(0, 0, 1024, 768));
    // An unknown name finds nothing, so the result has to be checked before it is used.
    QVERIFY(!present.find("another"));
}

void TestDesktopLayout::windowsRest()
{
    QSignalSpy rests(DesktopLayout::instance(), &DesktopLayout::rested);
    QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
    DesktopLayout::instance()->expectMore();
    QVERIFY(rests.wait());
    // When announced changes don't come, the waiting still ends with rested, and changed isn't
    // sent.
    QCOMPARE(changes.size(), 0);
}

QTEST_MAIN(TestDesktopLayout)
#include "tst_desktoplayout.moc"
