/*
 * Checks the tray icon in two respects: the picture it draws for a color and a state, and the ways
 * its notices reach the user. The pictures are compared pixel by pixel at 16 pixels. Notices go to
 * a balloon at the icon when a TrayPanel is there, to the desktop's service when NoticeService
 * plays it, and otherwise to a stack of CornerNotice windows. The tests of notices wait for real
 * windows and real time, so they need a running display and session bus.
 */
#include "controller/cornernotice.h"
#include "controller/trayicon.h"
#include "controller/traymenu.h"
#include "hotkey/hotkeyregistry.h"
#include "support/noticeservice.h"
#include "support/testsettings.h"
#include "support/traypanel.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QLabel>
#include <QPainter>
#include <QScreen>
#include <QTest>

class TestTrayIcon : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(QDir::tempPath()); }

    void followsTheColor_data();
    void followsTheColor();
    void isSeenOnAnyPanel_data();
    void isSeenOnAnyPanel();
    void marksStates();
    void staysBusyForAWhile();
    void closesTheNoticeThatThePointerHasLeft();
    void showsANoticeLongAfterAnother();
    void showsNoticesByTheDesktop();
    void stacksNoticesWithoutAService();

private:
    static QImage picture(const TrayIcon &icon) { return icon.icon().pixmap(16).toImage(); }

    // Has to stand before the menu, which is constructed with it and destroyed before it.
    HotkeyRegistry m_hotkeys;
    TrayMenu m_menu{m_hotkeys};
};

void TestTrayIcon::followsTheColor_data()
{
    QTest::addColumn<QColor>("color");
    QTest::addColumn<QList<QColor>>("expected"); // of the upper two parts
    // The alpha value chooses the mode: 1 means monochrome, 0 the icon's own colors, and the other
    // values here a tint. The last row shows that a tint of alpha 128 is still drawn opaque.
    QTest::newRow("monochrome") << QColor(200, 10, 10, 1) << QList<QColor>{Qt::white, Qt::white};
    QTest::newRow("own colors") << QColor(200, 10, 10, 0) << QList<QColor>{QColor("#4d90fe"), QColor("#ffc700")};
    QTest::newRow("tinted") << QColor(200, 10, 10) << QList<QColor>{QColor(200, 10, 10), QColor(200, 10, 10)};
    QTest::newRow("tinted, half opaque") << QColor(1, 2, 3, 128) << QList<QColor>{QColor(1, 2, 3), QColor(1, 2, 3)};
}

void TestTrayIcon::followsTheColor()
{
    QFETCH(QColor, color);
    QFETCH(QList<QColor>, expected);
    TrayIcon icon(nullptr, &m_menu);
    icon.setColor(color);
    // The two points lie left and right in the upper half, one in each part. The comparison
    // includes the alpha value.
    QCOMPARE(QList<QColor>({picture(icon).pixelColor(4, 4), picture(icon).pixelColor(11, 4)}), expected);
}

void TestTrayIcon::isSeenOnAnyPanel_data()
{
    QTest::addColumn<QColor>("panel");
    QTest::newRow("dark") << QColor(Qt::black);
    QTest::newRow("light") << QColor(Qt::white);
}

void TestTrayIcon::isSeenOnAnyPanel()
{
    QFETCH(QColor, panel);
    TrayIcon icon(nullptr, &m_menu);
    icon.setColor(QColor(0, 0, 0, 1));
    for (const TrayStatus status : {TrayStatus::Normal, TrayStatus::Busy}) {
        icon.setStatus(status);
        QImage shown(16, 16, QImage::Format_RGB32);
        shown.fill(panel);
        // The painter is a temporary, so it has finished when the pixels are read below.
        QPainter(&shown).drawImage(0, 0, picture(icon));
        int seen = 0;
        // Counts the pixels whose gray differs from the panel by more than 80 of 255. White parts
        // add nothing on the white panel, so there the icon needs enough darker pixels to get
        // above 20 of 256.
        for (int i = 0; i < 256; ++i)
            seen += std::abs(qGray(shown.pixel(i % 16, i / 16)) - qGray(panel.rgb())) > 80;
        QVERIFY2(seen > 20, qPrintable(QString::number(seen)));
    }
}

void TestTrayIcon::marksStates()
{
    TrayIcon icon(nullptr, &m_menu);
    icon.updateIcon();
    const QImage plain = picture(icon);
    icon.setClickThrough(true);
    const QImage striped = picture(icon);
    QVERIFY(striped != plain);
    // Hotkeys are switched for the whole process, so they are switched back below before the
    // picture is compared with the plain one. Both states are on here, and the picture has to
    // differ from each of the earlier ones.
    toggleHotkeys();
    icon.updateIcon();
    QVERIFY(picture(icon) != striped && picture(icon) != plain);
    toggleHotkeys();
    icon.setClickThrough(false);
    QCOMPARE(picture(icon), plain);
}

// A short work shows five pictures; a new one meanwhile goes on with them.
void TestTrayIcon::staysBusyForAWhile()
{
    TrayIcon icon(nullptr, &m_menu);
    icon.updateIcon();
    const QImage normal = picture(icon);
    QElapsedTimer timer;
    timer.start();
    icon.setStatus(TrayStatus::Busy);
    QVERIFY(picture(icon) != normal);
    // The work is over at once, but the icon has to stay busy long enough to be noticed.
    icon.setStatus(TrayStatus::Normal);
    QVERIFY(picture(icon) != normal);
    icon.setStatus(TrayStatus::Busy);
    icon.setStatus(TrayStatus::Normal);
    // Starts at 1 for the picture already visible. The lambda below adds one whenever a poll sees
    // another picture that isn't the normal one.
    int pictures = 1;
    QImage last = picture(icon);
    const auto isNormalAgain = [&] {
        const QImage shown = picture(icon);
        pictures += shown != normal && shown != last;
        last = shown;
        return shown == normal;
    };
    QVERIFY(QTest::qWaitFor(isNormalAgain));
    // If the second work began the run of pictures anew, more than five could be seen. The lower
    // limit of 300 ms catches a run that ends too early.
    QVERIFY2(pictures <= 5, qPrintable(QString::number(pictures)));
    QVERIFY2(timer.elapsed() >= 300, qPrintable(QString::number(timer.elapsed())));
}

static QWidget *balloon()
{
    for (QWidget *window : QApplication::topLevelWidgets()) {
        // The class is private to Qt and can't be named in a cast, so it is found by its name.
        if (window->isVisible() && window->inherits("QBalloonTip"))
            return window;
    }
    return nullptr;
}

void TestTrayIcon::closesTheNoticeThatThePointerHasLeft()
{
    constexpr int msecs = 1000; // the pointer has to be there before, also on a busy machine
    const TrayPanel panel;
    TrayIcon icon(nullptr, &m_menu);
    icon.setIconVisible(true);
    // The geometry stays empty until the panel has taken the icon in, and a balloon needs a place
    // to point to.
    QTRY_VERIFY(!icon.geometry().isEmpty());
    QElapsedTimer time;
    icon.showBubble({"Title", "Text", QSystemTrayIcon::Information, msecs, {}});
    QTRY_VERIFY(balloon());
    time.start();
    QCursor::setPos(balloon()->geometry().center());
    // After 2000 ms the 1000 ms of the notice are surely over, so the pointer on it is what keeps
    // it open. The wait fits into the 5 seconds that QTRY_VERIFY allows by default.
    QTRY_VERIFY(time.hasExpired(2 * msecs));
    QVERIFY(balloon());
    QCursor::setPos(0, 500);
    QTRY_VERIFY(!balloon());
}

void TestTrayIcon::showsANoticeLongAfterAnother()
{
    const TrayPanel panel;
    TrayIcon icon(nullptr, &m_menu);
    icon.setIconVisible(true);
    QTRY_VERIFY(!icon.geometry().isEmpty());
    const auto isShown = [](const QString &text) {
        const QList<QLabel *> labels = balloon() ? balloon()->findChildren<QLabel *>() : QList<QLabel *>();
        return std::any_of(labels.begin(), labels.end(), [&](const QLabel *label) { return label->text() == text; });
    };
    icon.showBubble({"Title", "First", QSystemTrayIcon::Warning, 8000, {}});
    QTRY_VERIFY(isShown("First"));
    QElapsedTimer time;
    time.start();
    QTRY_VERIFY(time.hasExpired(3000)); // longer than others have to wait
    // The first notice still has about 5 of its 8 seconds left, so the second one has to replace
    // it rather than wait for its end.
    icon.showBubble({"Title", "Second", QSystemTrayIcon::Warning, 8000, {}});
    QTRY_VERIFY(isShown("Second"));
}

void TestTrayIcon::showsNoticesByTheDesktop()
{
    NoticeService service;
    TrayIcon icon(nullptr, &m_menu);
    int clicks = 0;
    icon.showBubble({"Title", "Click here & there", QSystemTrayIcon::Information, 100, [&clicks] { ++clicks; }});
    QTRY_COMPARE(service.shown.size(), 1);
    const NoticeService::Notice notice = service.shown.first();
    // The service reads the message as markup, so a typed ampersand has to be escaped.
    QCOMPARE(notice.message, "Click here &amp; there");
    QCOMPARE(notice.actions, (QStringList{"default", "Click here"})); // XFCE shows a button, if it has a text
    QCOMPARE(notice.hints.value("urgency").toInt(), 1);               // GNOME hides what is less urgent
    QVERIFY(notice.hints.contains("image-data"));
    service.click(service.shown.firstKey());
    QTRY_COMPARE(clicks, 1);

    // For a picture of the screen they go. What may not have been read comes back.
    QTRY_VERIFY(!icon.withdrawNotices());
    // One notice of each kind: the information is dropped when notices are withdrawn, while the
    // warning has to come back.
    icon.showBubble({"Title", "saved", QSystemTrayIcon::Information, 100, {}});
    QTRY_COMPARE(service.shown.size(), 1);
    icon.showBubble({"Title", "not saved", QSystemTrayIcon::Warning, 100, {}});
    QTRY_COMPARE(service.shown.size(), 2);
    // True means that there was something to take down. The call is then repeated until it returns
    // false, when the screen is free of them.
    QVERIFY(icon.withdrawNotices());
    QTRY_VERIFY(!icon.withdrawNotices());
    QVERIFY(service.shown.isEmpty());
    icon.returnNotices();
    QTRY_COMPARE(service.shown.size(), 1);
    QCOMPARE(service.shown.first().message, "not saved");
}

void TestTrayIcon::stacksNoticesWithoutAService()
{
    const auto notices = [] {
        QList<CornerNotice *> shown;
        for (QWidget *window : QApplication::topLevelWidgets()) {
            if (auto *notice = qobject_cast<CornerNotice *>(window); notice && notice->isVisible())
                shown << notice;
        }
        return shown;
    };
    // A connection of its own takes the name of the service without offering any object, so calls
    // to it fail and the icon has to show its own windows.
    QDBusConnection bus = QDBusConnection::connectToBus(QDBusConnection::SessionBus, "nobody");
    QVERIFY(bus.registerService("org.freedesktop.Notifications")); // the bus might start one
    // Long enough that no notice ends by itself while they are counted.
    constexpr int msecs = 60000;
    TrayIcon icon(nullptr, &m_menu);
    int clicks = 0;
    // Fifty sentences make the notice tall, which tests that it still fits on the screen and that
    // the next one is placed clear of it.
    icon.showBubble({"Title", QString("A long text. ").repeated(50), 1, msecs, [&clicks] { ++clicks; }});
    QTRY_COMPARE(notices().size(), 1);
    CornerNotice *first = notices().first();
    icon.showBubble({"Title", "Short", 1, msecs, {}});
    QTRY_COMPARE(notices().size(), 2);
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    for (const CornerNotice *notice : notices()) {
        QVERIFY(screen.contains(notice->geometry()));
        QVERIFY(notice == first || !notice->geometry().intersects(first->geometry()));
    }
    QTest::mouseClick(first, Qt::LeftButton);
    // The click runs the action and closes that notice, and the other one stays.
    QCOMPARE(clicks, 1);
    QTRY_COMPARE(notices().size(), 1);
    notices().first()->close();
    QDBusConnection::disconnectFromBus("nobody");
}

QTEST_MAIN(TestTrayIcon)
#include "tst_trayicon.moc"
