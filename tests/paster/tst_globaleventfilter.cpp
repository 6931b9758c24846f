#include "paster/globaleventfilter.h"

#include <QApplication>
#include <QDialog>
#include <QLineEdit>
#include <QTest>

namespace {
// Stands for the pinned window.
class Paster : public QWidget
{
    Q_OBJECT

public:
    int activations = 0;

public slots:
    void activateLater() { ++activations; }
};
} // namespace

class TestGlobalEventFilter : public QObject
{
    Q_OBJECT

private slots:
    void clickBringsThePinnedWindow_data();
    void clickBringsThePinnedWindow();
};

void TestGlobalEventFilter::clickBringsThePinnedWindow_data()
{
    QTest::addColumn<bool>("isModal");
    QTest::addColumn<bool>("hasParent");
    QTest::addColumn<int>("expected");
    QTest::newRow("dialog") << false << true << 1;
    QTest::newRow("modal dialog") << true << true << 0;
    QTest::newRow("window of its own") << false << false << 0;
}

void TestGlobalEventFilter::clickBringsThePinnedWindow()
{
    QFETCH(bool, isModal);
    QFETCH(bool, hasParent);
    GlobalEventFilter filter;
    qApp->installEventFilter(&filter);
    Paster pinned;
    QLineEdit edit(&pinned);
    pinned.show();
    edit.setFocus();
    QDialog dialog(hasParent ? &pinned : nullptr);
    dialog.setModal(isModal);
    dialog.show();
    QVERIFY(QTest::qWaitForWindowExposed(&dialog));
    QTest::mouseClick(dialog.windowHandle(), Qt::LeftButton);
    QTEST(pinned.activations, "expected");
}

QTEST_MAIN(TestGlobalEventFilter)
#include "tst_globaleventfilter.moc"
