/*
 * Checks which keys a view takes and what they set off: an output, a drawing tool or nothing.
 * Bindings live in a table outside the view, which buildKeyBindingTable fills from JSON before a
 * key is run; the test view records the outputs it is asked for instead of the tests looking for
 * files or clipboard data. Built-in output keys are tested apart, by handing key events straight
 * to handleOutputKey.
 */
#include "paintbar/paintbar.h"
#include "paintview/keybindings.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/testpaintview.h"
#include "support/testsettings.h"

#include <QJsonObject>
#include <QTest>

// Lets the flags be stored in a QVariant, which the test data columns are made of.
Q_DECLARE_METATYPE(DestinationFlags)

class TestKeyBindings : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_dir.path()); }
    void runs_data();
    void runs();
    void defaultSavesAndCopies();
    void outputKeys_data();
    void outputKeys();

private:
    QTemporaryDir m_dir;
};

// The name is the same in every entry, so only key and command can make a difference.
static QJsonObject entry(const QString &key, const QString &command)
{
    return {{"name", "any"}, {"command", command}, {"key", key}};
}

void TestKeyBindings::runs_data()
{
    QTest::addColumn<int>("key");
    QTest::addColumn<bool>("taken");
    QTest::addColumn<int>("flags"); // of the output; 0: none
    QTest::addColumn<Shape>("shape");

    // Key and modifiers become one number, the form that execKeyBinding and lookupKeyBinding take.
    // Rows that expect no output and no tool leave out the last two values.
    const auto row = [](const char *name, QKeyCombination key, bool taken, int flags = 0,
                        Shape shape = Shape::NoShape) {
        QTest::newRow(name) << key.toCombined() << taken << flags << shape;
    };
    // Ctrl+D is bound twice, and the later "none" must not replace the first. The command names
    // two targets, hence two bits in the flags.
    row("output, the first of two", Qt::CTRL | Qt::Key_D, true, 0x204);
    row("output without modifiers", Qt::Key_D, false);
    row("output to a file", Qt::Key_F, true, 0x80);
    row("no output named", Qt::Key_G, false);
    row("not understood", Qt::Key_H, false);
    row("tool", Qt::Key_1, true, 0, Shape::Pencil);
    row("tool by the other word", Qt::Key_2, true, 0, Shape::Text);
    // The keypad modifier is part of the number, so this is another key than the plain 1.
    row("tool on the keypad", Qt::KeypadModifier | Qt::Key_1, false);
    // Bound to "tool Pencil": names of tools are case-sensitive.
    row("unknown tool", Qt::Key_3, false);
    row("tool without a name", Qt::Key_4, false);
    // A lone "none" takes the key and does nothing, so the key has no other effect either. With
    // further words it is no command at all.
    row("switched off", Qt::CTRL | Qt::Key_S, true);
    row("switched off with more words", Qt::Key_5, false);
    // Bound as "K, L"; the first key alone must not set it off.
    row("start of a chord", Qt::Key_K, false);
    row("not bound", Qt::Key_Z, false);
}

void TestKeyBindings::runs()
{
    QFETCH(int, key);
    // The string and the empty object are no usable entries and must not keep the later ones from
    // being read. Spaces around a command are dropped, while the two inside the quoted path have
    // to survive.
    buildKeyBindingTable({entry("Ctrl+D", " snip -o quick-save;clipboard "), entry("Ctrl+D", "none"), "no object",
                          QJsonObject(), entry("F", "snip -o \"/tmp/a  b.png\""), entry("G", "snip --full"),
                          entry("H", "snip -o"), entry("1", "tool pencil and more"), entry("2", "shape text"),
                          entry("3", "tool Pencil"), entry("4", "tool"), entry("Ctrl+S", "none"),
                          entry("5", "none at all"), entry("K, L", "none")});
    TestPaintView view;
    QTEST(view.execKeyBinding(key), "taken");
    QTEST(isKeyCommand(lookupKeyBinding(key).command), "taken"); // as the preferences tell before
    QFETCH(int, flags);
    QCOMPARE(view.outputs.size(), flags ? 1 : 0);
    // For an empty list value(0) gives a default output, whose flags are 0, so rows without output
    // need no case of their own.
    QCOMPARE(int(view.outputs.value(0).flags), flags);
    if (key == Qt::Key_F)
        QCOMPARE(view.outputs[0].files, QStringList("/tmp/a  b.png"));
    QFETCH(Shape, shape);
    QCOMPARE(view.paintBar()->currentShape(), shape);
    // Choosing a tool by key must also bring up the paint bar, and an output must not.
    QCOMPARE(view.isPaintBarWanted(), shape != Shape::NoShape);
}

void TestKeyBindings::defaultSavesAndCopies()
{
    // Takes the commands as the settings give them with nothing stored by this test, and replaces
    // the table left by the rows before.
    buildKeyBindingTable(Settings::instance()->value(keys::outputCommands).toJsonArray());
    TestPaintView view;
    QVERIFY(view.execKeyBinding((Qt::CTRL | Qt::Key_D).toCombined()));
    QCOMPARE(view.outputs.value(0).flags, DestinationFlag::QuickSave | DestinationFlag::Clipboard);
}

// Those that need no binding
void TestKeyBindings::outputKeys_data()
{
    QTest::addColumn<QKeyCombination>("key");
    QTest::addColumn<DestinationFlags>("targets"); // none: the key does something else
    const DestinationFlags clipboard = DestinationFlag::Clipboard;
    QTest::newRow("copy") << (Qt::CTRL | Qt::Key_C) << clipboard;
    QTest::newRow("copy, the old way") << (Qt::CTRL | Qt::Key_Insert) << clipboard;
    QTest::newRow("copy as file") << (Qt::CTRL | Qt::ALT | Qt::Key_C) << (clipboard | DestinationFlag::CopyAsFile);
    QTest::newRow("C alone") << QKeyCombination(Qt::Key_C) << DestinationFlags();
    QTest::newRow("save") << (Qt::CTRL | Qt::Key_S) << DestinationFlags(DestinationFlag::FileDialog);
    QTest::newRow("quick save") << (Qt::CTRL | Qt::SHIFT | Qt::Key_S) << DestinationFlags(DestinationFlag::QuickSave);
    QTest::newRow("print") << (Qt::CTRL | Qt::Key_P) << DestinationFlags(DestinationFlag::Printer);
    // Differs from print by Shift alone, so modifiers must match exactly for this key.
    QTest::newRow("preferences") << (Qt::CTRL | Qt::SHIFT | Qt::Key_P) << DestinationFlags();
    QTest::newRow("read the text") << (Qt::CTRL | Qt::SHIFT | Qt::Key_T)
                                   << DestinationFlags(DestinationFlag::OcrToClipboard);
}

void TestKeyBindings::outputKeys()
{
    QFETCH(QKeyCombination, key);
    QFETCH(DestinationFlags, targets);
    Settings::instance()->setValue(keys::outputCopyAsFileTrigger, 2);
    TestPaintView view;
    const QKeyEvent event(QEvent::KeyPress, key.key(), key.keyboardModifiers());
    // The return value tells whether the key was used up. It has to agree with the outputs:
    // exactly one if true, none if false.
    QCOMPARE(view.handleOutputKey(&event, key.key()), bool(targets));
    QCOMPARE(view.outputs.size(), targets ? 1 : 0);
    if (targets)
        QCOMPARE(view.outputs.first().flags, targets);
}

QTEST_MAIN(TestKeyBindings)
#include "tst_keybindings.moc"
