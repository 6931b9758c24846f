/*
 * Prepares settings that make several notices due at once, then calls showStartupNotices three
 * times and counts what reaches the Broadcaster. What has been told must not come again, except
 * the failed hotkeys, which stay wrong until the user changes them.
 */
#include "app/broadcaster.h"
#include "controller/startupnotices.h"
#include "hotkey/hotkeyregistry.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testsettings.h"

#include <QDir>
#include <QSignalSpy>
#include <QTest>

class TestStartupNotices : public QObject
{
    Q_OBJECT

private slots:
    void tellsWhatIsDueOnce()
    {
        initTestSettings(QDir::tempPath());
        Settings *settings = Settings::instance();
        // Two refused hotkeys, so that the message has to list both: it is expected to have two
        // line breaks.
        for (const QString id : {"snip", "custom_snip"})
            settings->setValue(hotkeyKey(id), "A"); // too simple
        settings->setValue(keys::updateStatus, 2);
        settings->setValue(keys::updateChangelog, "new things");
        HotkeyRegistry hotkeys;
        hotkeys.load();

        // The spies have to exist before the first call, as they record nothing that was sent
        // earlier.
        QSignalSpy bubbles(Broadcaster::instance(), &Broadcaster::requestBubble);
        QSignalSpy reports(Broadcaster::instance(), &Broadcaster::updateReport);
        showStartupNotices(hotkeys, true);
        QCOMPARE(bubbles.size(), 2); // failed hotkeys, then the greeting
        QCOMPARE(bubbles.first().first().value<Bubble>().message.count('\n'), 2);
        QCOMPARE(reports.size(), 1);
        QCOMPARE(reports.first().last().toString(), "new things");
        // The stored changes are emptied once reported, which is why the later calls add no
        // report.
        QCOMPARE(settings->value(keys::updateChangelog).toString(), "");

        // Looks at the last bubble, since the greeting comes after the one about hotkeys.
        const auto greeting = [&bubbles] { return bubbles.last().first().value<Bubble>().message; };
        QVERIFY(greeting().contains("tray icon"));
        settings->setValue(keys::firstRun, true);
        // With false there is no icon to point to, so the greeting names a command that opens the
        // menu instead.
        showStartupNotices(hotkeys, false);
        QVERIFY(!greeting().contains("tray icon"));
        QVERIFY(greeting().contains("corvella show-tray-menu"));

        bubbles.clear();
        showStartupNotices(hotkeys, true);
        // The greeting has been given and firstRun isn't set again, so one bubble is left.
        QCOMPARE(bubbles.size(), 1);
        QCOMPARE(reports.size(), 1);
    }
};

QTEST_MAIN(TestStartupNotices)
#include "tst_startupnotices.moc"
