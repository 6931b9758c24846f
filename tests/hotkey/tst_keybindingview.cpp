/*
 * Checks that copying a key binding view puts a picture of the whole list on the clipboard, beyond
 * the rows in sight, and leaves the view itself as it was.
 */
#include "hotkey/keybindingview.h"
#include "platform/clipboard/clipboard.h"

#include <QScrollBar>
#include <QTest>

class TestKeyBindingView : public QObject
{
    Q_OBJECT

private slots:
    void copiesAllRows();
};

void TestKeyBindingView::copiesAllRows()
{
    QWidget window; // the size of a window isn't the view's to change
    KeyBindingView view(&window);
    view.resize(view.preferredWidth(), 200);
    window.show();
    QVERIFY(QTest::qWaitForWindowExposed(&window));
    // Scrolled away from the top, so that the last comparison also notices a scroll position that
    // copy() didn't restore.
    view.verticalScrollBar()->setValue(5);
    const QImage before = view.grab().toImage();

    view.copy();
    QTRY_VERIFY(!Clipboard::instance()->image().isNull());
    const QImage copied = Clipboard::instance()->image();
    const int lastRow = view.model()->rowCount() - 1;
    QVERIFY(copied.height() > lastRow * view.rowHeight(lastRow));
    const int bottom = copied.height() - view.rowHeight(lastRow) / 2;
    QSet<QRgb> colors; // of the text in the last row
    for (int x = 0; x < copied.width(); ++x)
        colors << copied.pixel(x, bottom);
    // More than two colours on a line through the middle of the last row mean that text was
    // painted there.
    QVERIFY(colors.size() > 2);
    QCOMPARE(view.grab().toImage(), before);
}

QTEST_MAIN(TestKeyBindingView)
#include "tst_keybindingview.moc"
