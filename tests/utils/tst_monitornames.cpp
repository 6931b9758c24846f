#include "utils/system/monitornames.h"

#include <QTest>

class TestMonitorNames : public QObject
{
    Q_OBJECT

private slots:
    void monitorsKeepTheirNames();
    void connectorsAreLeftAlone();

private:
    static QStringList namesIn(MonitorNames &names, QList<Monitor> monitors)
    {
        names.replaceIn(monitors);
        QStringList list;
        for (const Monitor &monitor : monitors)
            list << monitor.name;
        return list;
    }
};

void TestMonitorNames::monitorsKeepTheirNames()
{
    const QRect left(0, 0, 1280, 800);
    const QRect middle(1280, 0, 1280, 800);
    const QRect right(2560, 0, 1280, 800);
    const QStringList all{"XWAYLAND0", "XWAYLAND1", "XWAYLAND2"};
    MonitorNames names;
    QCOMPARE(namesIn(names, {{"XWAYLAND0", left}, {"XWAYLAND1", middle}, {"XWAYLAND2", right}}), all);
    QCOMPARE(namesIn(names, {{"XWAYLAND0", left}}), all.first(1));
    QCOMPARE(namesIn(names, {{"XWAYLAND0", left}, {"XWAYLAND3", right}}), QStringList({"XWAYLAND0", "XWAYLAND2"}));
    const QRect scaled(2560, 0, 1920, 1200);
    QCOMPARE(namesIn(names, {{"XWAYLAND0", {0, 0, 2560, 1600}}, {"XWAYLAND4", scaled}, {"XWAYLAND3", right}}), all);
    QCOMPARE(names.firstNameOf("XWAYLAND4"), "XWAYLAND1");
    QCOMPARE(namesIn(names, {{"XWAYLAND5", {}}, {"XWAYLAND6", {}}, {"XWAYLAND7", {}}, {"XWAYLAND8", {}}}),
             all + QStringList("XWAYLAND8"));
}

void TestMonitorNames::connectorsAreLeftAlone()
{
    MonitorNames names;
    QCOMPARE(namesIn(names, {{"eDP-1", {}}, {"DP-1", {}}}), QStringList({"eDP-1", "DP-1"}));
    QCOMPARE(namesIn(names, {{"eDP-1", {}}, {"DP-2", {}}}), QStringList({"eDP-1", "DP-2"}));
}

QTEST_MAIN(TestMonitorNames)
#include "tst_monitornames.moc"
