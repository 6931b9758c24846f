/*
 * Qt Test cases for small widgets, styles and the theme. initTestCase() runs first and writes the
 * GIFs into m_folder that the movie cases load by name; the other cases build their own widgets on
 * the stack. Each _data() function fills a table, and Qt Test calls the function of the same name
 * once for each of its rows. Themer keeps its colour and dark mode from one case to the next, so a
 * case that turns dark mode on turns it off again at its end.
 */
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "ui/widgets/movielabel.h"
#include "ui/widgets/multirowlineedit.h"
#include "ui/widgets/smallwidgets.h"
#include "ui/widgets/spinner.h"
#include "ui/widgets/tabslabel.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QDataStream>
#include <QLineEdit>
#include <QMenu>
#include <QMimeData>
#include <QMovie>
#include <QProcess>
#include <QScreen>
#include <QSignalSpy>
#include <QSpinBox>
#include <QStyleOptionComboBox>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

class TestSmallWidgets : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void movieSpeed_data();
    void movieSpeed();
    void movieSteps_data();
    void movieSteps();
    void movieState();
    void movieRefusesPictures();
    void singleLineEdit();
    void tabs();
    void innerRange();
    void spinner();
    void theme();
    void sliderJumpsToTheClick();
    void longMenusStayInOneColumn();
    void fieldsInDarkWindowsHaveFrames();
    void comboBoxesFitTheirTextsAtAllScales();
    void buttonFitsItsContent();
    void comboBoxListFillsItsRow();

private:
    // Lives as long as the test object, so the pictures are there for each case and are removed
    // with the folder after the last one.
    QTemporaryDir m_folder;
};

void TestSmallWidgets::initTestCase()
{
    // Ten frames, once looping and once not.
    for (const auto &[name, loops] : {std::pair("loop.gif", "0"), std::pair("once.gif", "1")}) {
        // A delay of 5 hundredths of a second makes 50 ms for each frame.
        QStringList arguments{"-loop", loops, "-delay", "5", "-size", "8x8"};
        // The red value goes from 0 to 225 in steps of 25, so no two frames are alike. They are
        // numbered 0 to 9, which the expected frames in movieSteps_data() build on.
        for (int i = 0; i < 10; ++i)
            arguments << QString("xc:rgb(%1,0,0)").arg(i * 25);
        // execute() gives the exit code, or a negative number if the program can't be started, so
        // a missing convert already fails here and not in the movie cases.
        QCOMPARE(QProcess::execute("convert", arguments << m_folder.filePath(name)), 0);
    }
    QCOMPARE(QProcess::execute("convert", {"-size", "8x8", "xc:red", m_folder.filePath("still.gif")}), 0);

    // The same frames on 5000 × 5000 pixels: too much to keep them all
    QFile small(m_folder.filePath("loop.gif"));
    QFile large(m_folder.filePath("large.gif"));
    QVERIFY(small.open(QIODevice::ReadOnly) && large.open(QIODevice::WriteOnly));
    // A GIF starts with six bytes of signature and version, then come width and height with two
    // bytes each, low byte first. 5000 is 0x1388 and is therefore written as 88 13, once for each
    // of them.
    constexpr int placeOfSize = 6;
    // The file is closed, and so written out, when the function ends and before a movie case opens
    // it.
    large.write(small.readAll().replace(placeOfSize, 4, "\x88\x13\x88\x13"));
}

void TestSmallWidgets::movieSpeed_data()
{
    QTest::addColumn<int>("speed");
    QTest::addColumn<int>("delta");
    QTest::addColumn<int>("expected");
    // 100 + 7 makes 107, which falls back to 100, while 130 goes on to 150. 30 - 25 makes 5 and
    // stops at 10. The last row shows that a low speed isn't rounded in steps of 50: 10 + 20 stays
    // 30.
    QTest::newRow("small change") << 100 << 7 << 100;
    QTest::newRow("to the next step") << 100 << 30 << 150;
    QTest::newRow("lower limit") << 30 << -25 << 10;
    QTest::newRow("upper limit") << 1000 << 50 << 1000;
    QTest::newRow("slow") << 10 << 20 << 30;
}

void TestSmallWidgets::movieSpeed()
{
    QFETCH(int, speed);
    QFETCH(int, delta);
    MovieLabel label;
    QVERIFY(label.setFile(m_folder.filePath("loop.gif")));
    label.movie()->setSpeed(speed);
    label.increaseSpeed(delta);
    QTEST(label.movie()->speed(), "expected");
    // The way back to 100 must work from any of the speeds above, also from both limits.
    label.resetSpeed();
    QCOMPARE(label.movie()->speed(), 100);
}

void TestSmallWidgets::movieSteps_data()
{
    QTest::addColumn<QString>("file");
    QTest::addColumn<int>("step");
    QTest::addColumn<int>("expected");
    // Steps count from frame 0. With ten frames a loop wraps around: -1 gives 9, -10 gives 0 and
    // 12 gives 2. Without a loop the walk stops at the ends, at 0 or 9. The large picture must
    // give the same numbers as the small one.
    QTest::newRow("back in a loop") << "loop.gif" << -1 << 9;
    QTest::newRow("a whole round back") << "loop.gif" << -10 << 0;
    QTest::newRow("beyond the end of a loop") << "loop.gif" << 12 << 2;
    QTest::newRow("back in a large picture") << "large.gif" << -1 << 9;
    QTest::newRow("beyond the end of a large picture") << "large.gif" << 12 << 2;
    QTest::newRow("back without a loop") << "once.gif" << -1 << 0;
    QTest::newRow("beyond the end") << "once.gif" << 12 << 9;
}

void TestSmallWidgets::movieSteps()
{
    QFETCH(QString, file);
    QFETCH(int, step);
    MovieLabel label;
    QVERIFY(label.setFile(m_folder.filePath(file)));
    // A step is refused while the movie plays, and walk() tells so by returning false.
    QVERIFY(!label.walk(step)); // runs
    label.togglePause();
    // Some frames may have passed before the pause, so the start is set by hand. Otherwise the
    // expected frame would depend on the time.
    label.movie()->jumpToFrame(0);
    QVERIFY(label.walk(step));
    QTEST(label.movie()->currentFrameNumber(), "expected");
}

void TestSmallWidgets::movieState()
{
    MovieLabel label;
    QVERIFY(label.setFile(m_folder.filePath("loop.gif")));
    const auto saved = [&] {
        QByteArray bytes;
        QDataStream stream(&bytes, QIODevice::WriteOnly);
        label.saveState(stream);
        return bytes;
    };
    // A running movie is saved as two numbers of four bytes. A paused one takes four bytes more,
    // as the position matters only if the picture stands still.
    QCOMPARE(saved().size(), 8);
    label.togglePause();
    label.movie()->jumpToFrame(4);
    label.increaseSpeed(50);
    const QByteArray paused = saved();
    QCOMPARE(paused.size(), 12);

    // A second label proves that pause, frame and speed come from the stream and not from what the
    // first one still holds.
    MovieLabel restored;
    QVERIFY(restored.setFile(m_folder.filePath("loop.gif")));
    QDataStream stream(paused);
    restored.loadState(stream, 201);
    QCOMPARE(restored.movie()->state(), QMovie::Paused);
    QCOMPARE(restored.movie()->currentFrameNumber(), 4);
    QCOMPARE(restored.movie()->speed(), 150);

    // Old records of a stopped picture have no frame.
    QByteArray old;
    // The 77 stands for whatever follows the record in the stream.
    QDataStream(&old, QIODevice::WriteOnly) << qint32(100) << qint32(0) << qint32(77);
    QDataStream oldStream(old);
    qint32 next = 0;
    // Just the first two numbers may be read here. If a frame were read as well, it would swallow
    // the 77 and the next value would be wrong. The label has no file at this point, which must
    // not matter.
    MovieLabel().loadState(oldStream, 172);
    oldStream >> next;
    QCOMPARE(next, 77);
}

void TestSmallWidgets::movieRefusesPictures()
{
    MovieLabel label;
    QVERIFY(label.setFile(m_folder.filePath("loop.gif")));
    // A refused file must leave the running movie in place. Comparing the pointers shows that it
    // is the same object and not one loaded anew.
    const QMovie *movie = label.movie();
    QVERIFY(!label.setFile(m_folder.filePath("still.gif")));
    QVERIFY(!label.setFile(m_folder.filePath("missing.gif")));
    QCOMPARE(label.movie(), movie);
}

void TestSmallWidgets::singleLineEdit()
{
    // The function is protected in the base class; making it public lets the case insert text
    // without the clipboard.
    class Edit : public MultiRowLineEdit
    {
    public:
        using MultiRowLineEdit::insertFromMimeData;
    } edit;
    edit.maxRows = 3;
    edit.setFixedHeight(20);
    edit.resize(120, 20);
    edit.show();
    QTest::keyClicks(&edit, "ab");
    QTest::keyClick(&edit, Qt::Key_Return);
    QMimeData data;
    data.setText("c\nd");
    // Return added nothing to "ab", and of the two lines only the "c" before the break gets in,
    // which makes "abc".
    edit.insertFromMimeData(&data);
    QCOMPARE(edit.toPlainText(), "abc");
    // Pasting from an empty clipboard must leave the text alone.
    QGuiApplication::clipboard()->clear();
    edit.paste();
    QCOMPARE(edit.toPlainText(), "abc");
    edit.setPlainText("first\nsecond");
    QCOMPARE(edit.toPlainText(), "first");

    const int oneRow = edit.height();
    // Sixty wide letters don't fit into 120 pixels, so the text wraps and the field grows. The
    // factor is below 2 because margins don't grow with the rows.
    edit.setPlainText(QString(60, 'm'));
    const int manyRows = edit.height();
    QVERIFY(manyRows > 1.8 * oneRow);
    // Ten times the text gives no more height: the field has already reached maxRows.
    edit.setPlainText(QString(600, 'm'));
    QCOMPARE(edit.height(), manyRows);
}

void TestSmallWidgets::tabs()
{
    TabsLabel label;
    label.setTabs({"RGB", "HEX", "HSV"});
    label.setCurrentTab("HSV");
    // The position runs from 0 at the first tab to 1 at the last, so the third of three is at 2 /
    // 2 and the second at 1 / 2. It may take a while to get there, hence the waiting comparison.
    QTRY_COMPARE(label.backgroundPosition(), 1.0);
    // An unknown name must not get in the way of the next change.
    label.setCurrentTab("none");
    label.setCurrentTab("HEX");
    QTRY_COMPARE(label.backgroundPosition(), 0.5);
}

void TestSmallWidgets::innerRange()
{
    DoubleRangesSlider slider;
    slider.setRange(0, 100);
    // The outer range still allows 90 and 5, but the value stops at the nearer inner limit, 80 or
    // 20.
    slider.setInnerRange(20, 80);
    slider.setValue(90);
    QCOMPARE(slider.value(), 80);
    slider.setValue(5);
    QCOMPARE(slider.value(), 20);
}

void TestSmallWidgets::spinner()
{
    QWidget parent;
    parent.resize(200, 100);
    BusySpinner spinner(&parent);
    QCOMPARE(spinner.size(), QSize(40, 40));
    spinner.setLineLength(10.2);
    QCOMPARE(spinner.size(), QSize(42, 42));
    // Roundness is a percentage and is cut off at 100.
    spinner.setRoundness(150);
    QCOMPARE(spinner.roundness(), 100.0);
    spinner.setNumberOfLines(0); // no division by it
    spinner.setNumberOfLines(12);
    spinner.setRevolutionsPerSecond(1);
    // Twelve lines in one second make 1000 / 12 = 83.3 ms for each step, kept as whole
    // milliseconds.
    QCOMPARE(spinner.findChild<QTimer *>()->interval(), 83);

    spinner.start();
    // Centred in the parent: (200 - 42) / 2 = 79 and (100 - 42) / 2 = 29.
    QCOMPARE(spinner.pos(), QPoint(79, 29));
    // The parent is disabled while the spinner turns, and stop() has to enable it again.
    QVERIFY(!parent.isEnabled() && spinner.isSpinning());
    spinner.stop();
    QVERIFY(parent.isEnabled() && spinner.isHidden());
}

void TestSmallWidgets::theme()
{
    // Holds only as long as no earlier case has set a colour.
    QVERIFY(!Themer::themeColor().isValid());
    QSignalSpy changes(Themer::instance(), &Themer::themeColorChanged);
    Themer::setThemeColor({});
    Themer::setThemeColor(Qt::red);
    Themer::setThemeColor(Qt::red);
    Themer::setAutoThemeColor(true);
    // Only the first red counts. An invalid colour in place of an invalid one, the same red again
    // and the automatic mode change nothing, so they must not send a signal.
    QCOMPARE(changes.size(), 1);
    QCOMPARE(changes[0][0].value<QColor>(), QColor(Qt::red));
    QCOMPARE(Themer::themeColor(), QColor(Qt::red));

    QCOMPARE(Themer::textColor(), QColor(Qt::black));
    Themer::setAppDarkMode(true);
    QCOMPARE(Themer::textColor(), QColor(Qt::white));
    Themer::setAppDarkMode(false);
}

void TestSmallWidgets::sliderJumpsToTheClick()
{
    QSlider slider(Qt::Horizontal);
    GlobalAppStyle style;
    slider.setStyle(&style);
    slider.setRange(0, 100);
    slider.resize(300, 30);
    slider.show();
    QTest::mouseClick(&slider, Qt::LeftButton, {}, {150, 15});
    // The middle of 300 pixels is the middle of the range; the tolerance is for the width of the
    // handle. A slider that only moved by its page step would be at 10.
    QVERIFY(qAbs(slider.value() - 50) <= 2);
}

void TestSmallWidgets::longMenusStayInOneColumn()
{
    GlobalAppStyle style;
    QMenu menu;
    menu.setStyle(&style);
    // A hundred entries are higher than the screen, where a menu would otherwise start further
    // columns.
    for (int i = 0; i < 100; ++i)
        menu.addAction(QString::number(i));
    menu.popup(QPoint(100, 300));
    const QRect screen = menu.screen()->geometry();
    QVERIFY(screen.contains(menu.geometry()));
    // Equal left edges of the first and the last entry mean a single column.
    QCOMPARE(menu.actionGeometry(menu.actions().last()).left(), menu.actionGeometry(menu.actions().first()).left());
    // Choosing the last entry must scroll it into the visible part.
    menu.setActiveAction(menu.actions().last());
    QVERIFY(menu.rect().contains(menu.actionGeometry(menu.actions().last())));
}

void TestSmallWidgets::fieldsInDarkWindowsHaveFrames()
{
    GlobalAppStyle style;
    Themer::setAppDarkMode(true);
    QCheckBox checkBox;
    QLineEdit edit;
    QSpinBox spinBox;
    for (QWidget *field : QList<QWidget *>{&checkBox, &edit, &spinBox}) {
        field->setStyle(&style);
        field->setPalette(QPalette(QColor(50, 50, 50)));
        field->resize(field->sizeHint());
        const QImage image = field->grab().toImage();
        int brightest = 0;
        // Looks for the left part of the frame at half height. The window colour is a gray of 50,
        // so a value above 90 can't come from the background.
        for (int x = 0; x < 6; ++x)
            brightest = qMax(brightest, qGray(image.pixel(x, image.height() / 2)));
        QVERIFY(brightest > 90);
    }
    Themer::setAppDarkMode(false);
}

void TestSmallWidgets::comboBoxesFitTheirTextsAtAllScales()
{
    GlobalAppStyle style;
    // With this attribute fonts would be measured at 96 dots per inch whatever the image says, and
    // the three rounds would be the same.
    QCoreApplication::setAttribute(Qt::AA_Use96Dpi, false); // tests have it set
    QImage screen(1, 1, QImage::Format_RGB32);
    for (int dotsPerInch : {96, 144, 192}) {
        // An inch is 0.0254 m, so 96 dots per inch become 3780 per metre.
        screen.setDotsPerMeterY(qRound(dotsPerInch / 0.0254));
        QStyleOptionComboBox option;
        option.fontMetrics = QFontMetrics(QFont(), &screen);
        const QSize text(100, 20);
        // The style first tells how large the box must be for the text, then how much of that box
        // is left for it. Both answers have to agree at each scale.
        option.rect = QRect(QPoint(), style.sizeFromContents(QStyle::CT_ComboBox, &option, text, nullptr));
        const QRect field = style.subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, nullptr);
        QVERIFY(field.width() >= text.width() + 2); // the label has margins
    }
    // Set again for the cases that follow.
    QCoreApplication::setAttribute(Qt::AA_Use96Dpi);
}

void TestSmallWidgets::buttonFitsItsContent()
{
    QPushButton plain("ab"), fitted("ab");
    FitContentPushButtonStyle style;
    fitted.setStyle(&style);
    // Only the width shrinks; a fitted button must still line up with plain ones in a row.
    QVERIFY(fitted.sizeHint().width() < plain.sizeHint().width());
    QCOMPARE(fitted.sizeHint().height(), plain.sizeHint().height());
}

void TestSmallWidgets::comboBoxListFillsItsRow()
{
    QWidget window;
    QWidget row(&window);
    row.setGeometry(0, 40, 200, 60);
    QComboBox box(&row);
    box.setGeometry(10, 5, 100, 24);
    AlignedComboBoxStyle aligned;
    const auto listRect = [&](const QStyle *style) {
        QStyleOptionComboBox option;
        option.initFrom(&box);
        option.editable = box.isEditable();
        return style->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxListBoxPopup, &box);
    };
    const QRect plain = listRect(QApplication::style());
    // The top rises by 45: the box is 5 below the top of its row and the row 40 below that of the
    // window. 99 is the last line of the row in the window (40 + 60 - 1) and 28 that of the box in
    // the row (5 + 24 - 1), so the bottom goes down by 71. Left and right stay.
    QCOMPARE(listRect(&aligned), plain.adjusted(0, -45, 0, 99 - 28));
    // An editable box keeps the list where the application's style puts it.
    box.setEditable(true);
    QCOMPARE(listRect(&aligned), listRect(QApplication::style()));
}

// Makes the application and runs the private slots in the order of their declaration. The moc file
// is included below because the class is declared in this source file.
QTEST_MAIN(TestSmallWidgets)
#include "tst_smallwidgets.moc"
