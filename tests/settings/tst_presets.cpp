#include "app/commandline.h"
#include "app/commandtext.h"
#include "settings/commandtables.h"
#include "settings/keys.h"
#include "settings/mouseactioncode.h"
#include "settings/presetregion.h"
#include "settings/settings.h"

#include <QTest>

class PresetsTest : public QObject
{
    Q_OBJECT

private slots:
    void readsPresetRegions_data();
    void readsPresetRegions();
    void keepsPresetRegions();
    void offersValidCommands();
    void packsMouseActions_data();
    void packsMouseActions();
    void refusesForeignMouseActions();
};

void PresetsTest::readsPresetRegions_data()
{
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("label");
    const auto row = [](const char *line, const char *text, const char *label) {
        QTest::newRow(line) << text << label;
    };
    row("500 500", "500 500", "500 × 500");
    row(" 200  50 20 20 ", "200 50 20 20", "(200, 50)  20 × 20");
    row("1280 720 720p", "1280 720 720p", "720p");
    row("-5 -6 20 20 my  icon 2", "-5 -6 20 20 my icon 2", "my icon 2");
    for (const char *bad :
         {"", "500", "1 2 3", "1 2 3 4 5", "0 500", "5 5 -1 5", "wide high", " --- ", "99999999999 1"})
        row(bad, "", "");
}

void PresetsTest::readsPresetRegions()
{
    const PresetRegion region = PresetRegion::fromText(QTest::currentDataTag());
    QTEST(region.toText(), "text");
    QTEST(region.displayText(), "label");
}

void PresetsTest::keepsPresetRegions()
{
    Settings::instance()->addDefault(keys::snipPresetRegions, QStringList());
    QVERIFY(loadPresetRegions().isEmpty());

    savePresetRegions(presetRegionsFromText("\n100 200\n---\n---\nnonsense\n100 200\n1 2 3 4 icon\n"));
    QCOMPARE(Settings::instance()->value(keys::snipPresetRegions).toStringList(),
             QStringList({"100 200", "---", "---", "1 2 3 4 icon"}));
    QCOMPARE(presetRegionsToText(loadPresetRegions()), "100 200\n---\n---\n1 2 3 4 icon");
    QCOMPARE(PresetRegion(QRect(1, 2, 3, 4)).toText(), "1 2 3 4");
    QVERIFY(!PresetRegion(QRect()).size);
}

void PresetsTest::offersValidCommands()
{
    const QList<QStringList> templates = commandTemplates();
    QCOMPARE(templates.size(), 30);
    for (const QStringList &entry : templates) {
        const bool isSeparator = &entry == &templates.at(14) || &entry == &templates.at(21);
        QCOMPARE(entry.first().isEmpty(), isSeparator);
        QCOMPARE(entry.last().isEmpty(), isSeparator);
        QVERIFY2(isSeparator || CommandLine(argumentsOfCommand(entry.first()), false).valid, qPrintable(entry.first()));
    }

    const QList<QStringList> presets = commandPresets();
    QCOMPARE(presets.size(), 15);
    QCOMPARE(presets.at(0), QStringList({"snip -o clipboard", "Copy"}));
    QCOMPARE(presets.at(4), QStringList({"tool rectangle", "Tool: Rectangle/Ellipse"}));
    QCOMPARE(presets.at(13), QStringList({"", ""}));
}

void PresetsTest::packsMouseActions_data()
{
    QTest::addColumn<int>("parts");
    QTest::addColumn<Qt::KeyboardModifiers>("modifiers");
    QTest::addColumn<int>("gesture");
    QTest::addColumn<int>("code");
    const int one = MouseActionPart::Modifier1;
    const int two = one | MouseActionPart::Modifier2;
    const int three = two | MouseActionPart::Modifier3;
    const int withGesture = one | MouseActionPart::Action;
    const auto row = [](const char *name, int parts, Qt::KeyboardModifiers modifiers, int gesture, int code) {
        QTest::newRow(name) << parts << modifiers << gesture << code;
    };
    row("nothing", two, Qt::NoModifier, 0, 0);
    row("Ctrl", two, Qt::ControlModifier, 0, 11);
    row("Shift, Meta", two, Qt::ShiftModifier | Qt::MetaModifier, 0, 25);
    row("Ctrl, Alt", two, Qt::ControlModifier | Qt::AltModifier, 0, 15);
    row("three", three, Qt::ControlModifier | Qt::ShiftModifier | Qt::AltModifier, 0, (1 * 11 + 2) * 11 + 4);
    row("double click", withGesture, Qt::NoModifier, MouseGesture::LeftDoubleClick, 2);
    row("Shift, double click", withGesture, Qt::ShiftModifier, MouseGesture::LeftDoubleClick, 48);
    row("Shift, right release", withGesture, Qt::ShiftModifier, MouseGesture::RightRelease, 50);
}

void PresetsTest::packsMouseActions()
{
    QFETCH(int, parts);
    QFETCH(Qt::KeyboardModifiers, modifiers);
    QFETCH(int, gesture);
    QFETCH(int, code);
    QCOMPARE(encodeMouseAction(parts, modifiers, gesture), code);

    int foundModifiers = -1;
    int foundGesture = -1;
    decodeMouseAction(code, parts, foundModifiers, foundGesture);
    QCOMPARE(foundModifiers, int(modifiers));
    QCOMPARE(foundGesture, gesture);
}

void PresetsTest::refusesForeignMouseActions()
{
    QCOMPARE(encodeMouseAction(1, Qt::ControlModifier | Qt::ShiftModifier, 0), 0);
    QCOMPARE(encodeMouseAction(3, Qt::ControlModifier | Qt::KeypadModifier, 0), 0);
    for (const auto &[code, parts] : {std::pair(121, 3), std::pair(5, 17), std::pair(-1, 17)}) {
        int modifiers = -1;
        int gesture = -1;
        decodeMouseAction(code, parts, modifiers, gesture);
        QCOMPARE(modifiers, 0);
        QCOMPARE(gesture, 0);
    }
}

QTEST_GUILESS_MAIN(PresetsTest)
#include "tst_presets.moc"
