/*
 * Checks tips, the badges that announce them and the popup that shows their text, on a screen of
 * 1280 x 800. The cases show tips and popups through static functions and find the windows with
 * shownWindows(), so a case must not leave one visible for the next to count. Which tips have been
 * read is kept in the settings, which the cases share.
 */
#include "settings/keys.h"
#include "settings/settings.h"
#include "support/desktop.h"
#include "ui/widgets/tipbadge.h"
#include "ui/widgets/tiplabel.h"
#include "ui/widgets/tipsdialog.h"

#include <QApplication>
#include <QCursor>
#include <QPointer>
#include <QTest>

#include <memory>

class TestTips : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void oneTipForEachOwner();
    void tipStaysOnTheScreen_data();
    void tipStaysOnTheScreen();
    void tipExpires();
    void tipLeavesTheMouseToWhatIsBelow();
    void readTips();
    void badgesOfATipCloseTogether();
    void popupStaysOnTheScreen();
    void anyClickClosesThePopup();
    void popupClosesWithItsSubject();
};

// Looks through all top level widgets of the application and keeps the visible ones of the wanted
// type. Their order isn't fixed, so an index makes sense only where one window is expected.
template <typename Widget> static QList<Widget *> shownWindows()
{
    QList<Widget *> windows;
    for (QWidget *widget : QApplication::topLevelWidgets())
        if (auto *window = qobject_cast<Widget *>(widget); window && window->isVisible())
            windows << window;
    return windows;
}

// Without a frame, so that it is where it was asked to be
class ClickedWindow : public QWidget
{
public:
    ClickedWindow() : QWidget(nullptr, Qt::Tool | Qt::X11BypassWindowManagerHint)
    {
        // Takes the pointer away from the place of the window, so that it gets there only through
        // click().
        QCursor::setPos(10, 10);
        setGeometry(100, 100, 200, 100);
        show();
        [[maybe_unused]] const bool isExposed = QTest::qWaitForWindowExposed(this);
    }
    void click() const
    {
        const QPoint center = geometry().center();
        xdotool({"mousemove", QString::number(center.x()), QString::number(center.y()), "click", "1"});
    }

    int clicks = 0;

protected:
    void mousePressEvent(QMouseEvent *) override { ++clicks; }
    // The second of two quick clicks arrives as a double click and not as a press. Counting both
    // kinds makes clicks the number of times the button went down.
    void mouseDoubleClickEvent(QMouseEvent *) override { ++clicks; }
};

// Zero means that no tip has been read yet.
void TestTips::initTestCase() { Settings::instance()->addDefault(keys::readTips, 0); }

void TestTips::oneTipForEachOwner()
{
    QWidget first;
    QPointer<QWidget> second = new QWidget;
    // An empty text shows nothing, and further down it closes the tip that its owner still has.
    TipLabel::showText({10, 10}, "", &first);
    QVERIFY(shownWindows<TipLabel>().isEmpty());
    TipLabel::showText({10, 10}, "One", &first);
    // The same owner gets no second window: its tip takes the new text and the new place.
    TipLabel::showText({20, 30}, "Two", &first);
    QCOMPARE(shownWindows<TipLabel>().size(), 1);
    QCOMPARE(shownWindows<TipLabel>()[0]->text(), "Two");
    QCOMPARE(shownWindows<TipLabel>()[0]->pos(), QPoint(20, 30));

    TipLabel::showText({10, 10}, "Other", second);
    QCOMPARE(shownWindows<TipLabel>().size(), 2);
    // A tip goes at once with its owner, while that of the other owner stays.
    delete second;
    QCOMPARE(shownWindows<TipLabel>().size(), 1);

    // A tip that follows a hidden one at once is a new one that stays.
    shownWindows<TipLabel>()[0]->hideTipImmediately();
    TipLabel::showText({10, 10}, "Three", &first);
    // Carries out the deletions that are still waiting. If the hidden tip had been used again for
    // "Three", it would vanish here.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    QCOMPARE(shownWindows<TipLabel>().size(), 1);
    TipLabel::showText({10, 10}, "", &first);
    QTRY_VERIFY(shownWindows<TipLabel>().isEmpty());
}

void TestTips::tipStaysOnTheScreen_data()
{
    QTest::addColumn<QPoint>("pos");
    QTest::newRow("free") << QPoint(100, 100);
    QTest::newRow("corner") << QPoint(1270, 795);
    QTest::newRow("outside") << QPoint(-50, -50);
}

void TestTips::tipStaysOnTheScreen()
{
    QFETCH(QPoint, pos);
    QWidget owner;
    TipLabel::showText(pos, "A tip of some length", &owner);
    const QRect rect = shownWindows<TipLabel>().value(0)->geometry();
    QVERIFY(QRect(0, 0, 1280, 800).contains(rect));
    // Near the corner the tip changes to the other side of the point, 4 pixels to the left and 24
    // above. One of 100 x 20 would start at 1270 - 104 = 1166 and 795 - 44 = 751.
    if (pos == QPoint(1270, 795))
        QCOMPARE(rect.topLeft(), pos - QPoint(rect.width() + 4, rect.height() + 24));
}

void TestTips::tipExpires()
{
    QWidget owner;
    // The last argument limits the time of the tip to 50 ms.
    TipLabel::showText({10, 10}, "Short", &owner, 50);
    QCOMPARE(shownWindows<TipLabel>().size(), 1);
    QTRY_VERIFY(shownWindows<TipLabel>().isEmpty());
}

void TestTips::tipLeavesTheMouseToWhatIsBelow()
{
    ClickedWindow below;
    // Starts a little to the left of the centre and above it, so that the tip lies over the very
    // point that click() hits.
    TipLabel::showText(below.geometry().center() - QPoint(10, 5), "A longer text", &below);
    QVERIFY(QTest::qWaitForWindowExposed(shownWindows<TipLabel>().value(0)));
    below.click();
    QTRY_COMPARE(below.clicks, 1);
}

void TestTips::readTips()
{
    // Each tip is one bit of the stored number. With 1 stored, tip 1 is read and 4 isn't; marking
    // 4 gives 1 | 4 = 5. Zero has no bit and is never unread.
    Settings::instance()->setValue(keys::readTips, 1);
    QVERIFY(!TipBadge::isTipUnread(0));
    QVERIFY(!TipBadge::isTipUnread(1));
    QVERIFY(TipBadge::isTipUnread(4));
    TipBadge::markTipRead(4);
    QVERIFY(!TipBadge::isTipUnread(4));
    QCOMPARE(Settings::instance()->value(keys::readTips).toUInt(), 5u);
}

void TestTips::badgesOfATipCloseTogether()
{
    QWidget window;
    QPushButton first("First", &window), second("Second", &window), third("Third", &window);
    // Two badges share tip 8, the third belongs to 16. A click on one of the pair marks the tip as
    // read, closes both and opens the dialog, so only the badge of 16 is left.
    TipBadge::showIfUnread(&first, 8, "The tip");
    TipBadge::showIfUnread(&second, 8, "The tip");
    TipBadge::showIfUnread(&third, 16, "Another tip");
    window.show();
    QCOMPARE(window.findChildren<TipBadge *>().size(), 3);
    QTest::mouseClick(first.findChild<TipBadge *>(), Qt::LeftButton);
    QTRY_COMPARE(window.findChildren<TipBadge *>().size(), 1);
    QVERIFY(!TipBadge::isTipUnread(8));

    QCOMPARE(shownWindows<TipsDialog>().size(), 1);
    TipsDialog *dialog = shownWindows<TipsDialog>()[0];
    QVERIFY(dialog->findChildren<QLabel *>().last()->text() == "The tip");
    QTest::mouseClick(dialog->findChild<QPushButton *>(), Qt::LeftButton);
    QTRY_VERIFY(shownWindows<TipsDialog>().isEmpty());
}

void TestTips::popupStaysOnTheScreen()
{
    // So close to the lower right corner a popup that simply started at the pointer would stick
    // out.
    QCursor::setPos(1275, 790);
    TipsDialog::popup("Some text");
    TipsDialog *dialog = shownWindows<TipsDialog>().value(0);
    QVERIFY(QRect(0, 0, 1280, 800).contains(dialog->geometry()));
    QTest::keyClick(dialog, Qt::Key_Escape);
    QTRY_VERIFY(shownWindows<TipsDialog>().isEmpty());
}

void TestTips::anyClickClosesThePopup()
{
    ClickedWindow below;
    TipsDialog::popup("Some text");
    // Without waiting the click could come before the popup is there and go straight to the
    // window.
    QVERIFY(QTest::qWaitForWindowExposed(shownWindows<TipsDialog>().value(0)));
    below.click();
    // The first click is used up by closing the popup, although it hits another window.
    QTRY_VERIFY(shownWindows<TipsDialog>().isEmpty());
    below.click();
    QTRY_COMPARE(below.clicks, 1); // by the second one only
}

// As with a pinned image when its group is left
void TestTips::popupClosesWithItsSubject()
{
    auto subject = std::make_unique<QObject>();
    TipsDialog::popup("Some text", subject.get());
    QCOMPARE(shownWindows<TipsDialog>().size(), 1);
    // Destroying the subject is enough; nobody has to close the popup.
    subject.reset();
    QTRY_VERIFY(shownWindows<TipsDialog>().isEmpty());
}

QTEST_MAIN(TestTips)
#include "tst_tips.moc"
