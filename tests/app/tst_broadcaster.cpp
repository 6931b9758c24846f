/*
 * Checks how Broadcaster holds bubbles back until somebody asks for them: requests made early are
 * kept in order, takePendingBubbles hands them over, and from then on a request reaches the
 * connected listeners instead of the list.
 */
#include "app/broadcaster.h"

#include <QSignalSpy>
#include <QTest>
#include <thread>

class TestBroadcaster : public QObject
{
    Q_OBJECT

private slots:
    void keepsBubblesUntilTheyAreTaken()
    {
        Broadcaster *relay = Broadcaster::instance();
        int clicks = 0;
        emit relay->requestBubble({.title = "first", .onClicked = [&] { ++clicks; }});
        // join ends the other thread before anything is checked, and processEvents then delivers
        // what was queued for this thread. Without both steps the second bubble could be absent
        // from the list.
        std::thread([relay] { emit relay->requestBubble({.title = "second", .icon = 2}); }).join();
        QCoreApplication::processEvents();

        const QList<Bubble> pending = relay->takePendingBubbles();
        QCOMPARE(pending.size(), 2);
        QCOMPARE(pending[0].title, "first");
        // The request gave no msecs, so this is the default of the field.
        QCOMPARE(pending[0].msecs, 2000);
        pending[0].onClicked();
        QCOMPARE(clicks, 1);
        QCOMPARE(pending[1].icon, 2);

        // From now on they go to the tray icon, whose slot may be connected by its name.
        QSignalSpy shown(relay, SIGNAL(requestBubble(Bubble)));
        emit relay->requestBubble({.title = "third"});
        QCOMPARE(shown.size(), 1);
        QCOMPARE(shown[0][0].value<Bubble>().title, "third");
        QVERIFY(relay->takePendingBubbles().isEmpty());
    }
};

QTEST_GUILESS_MAIN(TestBroadcaster)
#include "tst_broadcaster.moc"
