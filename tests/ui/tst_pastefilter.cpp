/*
 * Tests that Ctrl+V puts the clipboard's text into different kinds of fields while its owner is
 * slow to answer. One PasteFilter on the application serves all rows; each row shows its field,
 * takes over the clipboard, presses the keys and reads a property back.
 */
#include "support/clipboardowner.h"
#include "support/testsettings.h"
#include "ui/widgets/multirowlineedit.h"
#include "ui/widgets/pastefilter.h"

#include <QApplication>
#include <QComboBox>
#include <QLineEdit>
#include <QSpinBox>
#include <QTest>

#include <memory>

using Field = std::shared_ptr<QWidget>;
// Test data is copied and widgets can't be, so the rows share pointers to them.
Q_DECLARE_METATYPE(Field)

// Pastes into fields what another program takes its time to hand over.
class TestPasteFilter : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        initTestSettings(m_dir.path());
        qApp->installEventFilter(new PasteFilter(qApp));
    }

    void goesOnWhileTheClipboardIsRead_data()
    {
        QTest::addColumn<Field>("field");
        QTest::addColumn<QByteArray>("property");
        QTest::addColumn<QString>("expected");
        const auto comboBox = std::make_shared<QComboBox>();
        comboBox->setEditable(true);
        const auto spinBox = std::make_shared<QSpinBox>();
        // The default maximum of 99 would not admit 120, which comes of pasting 12 before the 0.
        spinBox->setMaximum(1000);
        const auto readOnly = std::make_shared<QLineEdit>("0");
        readOnly->setReadOnly(true);
        QTest::newRow("line") << Field(std::make_shared<QLineEdit>()) << QByteArray("text") << "12";
        QTest::newRow("read only") << Field(readOnly) << QByteArray("text") << "0";
        QTest::newRow("combo box") << Field(comboBox) << QByteArray("currentText") << "12";
        QTest::newRow("number") << Field(spinBox) << QByteArray("value") << "120"; // before the 0
        QTest::newRow("rows") << Field(std::make_shared<MultiRowLineEdit>()) << QByteArray("plainText") << "12";
    }
    void goesOnWhileTheClipboardIsRead()
    {
        QFETCH(const Field, field);
        QFETCH(const QByteArray, property);
        field->show();
        field->activateWindow();
        QVERIFY(QTest::qWaitForWindowActive(field.get()));
        ClipboardOwner owner("12");
        owner.hangFor(100);
        QTest::keyClick(field.get(), Qt::Key_V, Qt::ControlModifier);
        // Read without waiting, so the paste has to be finished when keyClick returns. Properties
        // give one way to read all these fields, and toString also turns the spin box's number
        // into text.
        QTEST(field->property(property).toString(), "expected");
    }

private:
    QTemporaryDir m_dir;
};

QTEST_MAIN(TestPasteFilter)
#include "tst_pastefilter.moc"
