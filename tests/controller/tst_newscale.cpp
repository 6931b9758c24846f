/*
 * Changes the resolution of texts while the program runs and checks that its windows then have the
 * sizes they would have after a fresh start. Program opens and closes the windows through commands
 * and returns their sizes by name. The test measures before and after the change, tries the
 * toolbar of a capture, and at last compares with a second Program that has never known the former
 * resolution.
 */
#include "controller/corvella.h"
#include "controller/traymenu.h"
#include "dialogs/helpdialog.h"
#include "paintbar/paintbar.h"
#include "preferences/optionsdialog.h"
#include "snipper/snipper.h"
#include "support/desktop.h"
#include "support/monitors.h"
#include "support/testsettings.h"
#include "utils/system/desktoplayout.h"

#include <QApplication>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {

// Takes the first match among all widgets, hidden ones too, or gives nullptr. The cast is sound
// because the search has checked the type.
template <typename Widget> Widget *find()
{
    const QWidgetList widgets = QApplication::allWidgets();
    const auto found = std::find_if(widgets.begin(), widgets.end(),
                                    [](const QWidget *widget) { return qobject_cast<const Widget *>(widget); });
    return found == widgets.end() ? nullptr : static_cast<Widget *>(*found);
}

// The program, which keeps its windows for the next time
class Program
{
public:
    // Using the windows once here means that later calls meet windows that have already been shown
    // and closed.
    Program() { useWindows(); }
    ~Program() { QApplication::closeAllWindows(); }

    QMap<QString, QSize> useWindows()
    {
        for (const char *command : {"open-preferences", "docs"})
            m_controller.execCmd(command, CMD_TRIGGER_SOURCE::Hotkey);
        // The capture window is made later than the commands return, so both are awaited. If that
        // takes too long, the result is an empty map.
        const bool isThere = QTest::qWaitFor([] { return find<Snipper>() && find<HelpDialog>()->isVisible(); });
        if (!isThere)
            return {};
        // The dialogs are open and have real sizes. The tray menu and the toolbar aren't opened
        // here, so their size hints stand for them.
        const QMap<QString, QSize> sizes{{"preferences", find<OptionsDialog>()->size()},
                                         {"help", find<HelpDialog>()->size()},
                                         {"tray menu", find<TrayMenu>()->sizeHint()},
                                         {"toolbar", find<Snipper>()->paintBar()->toolBarWindow()->sizeHint()}};
        find<OptionsDialog>()->close();
        find<HelpDialog>()->close();
        // Carries out pending deleteLater calls now, so that the next search doesn't find a window
        // that is about to go.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        return sizes;
    }

    bool showsToolbarOfCapture() const
    {
        auto *const snipper = find<Snipper>();
        snipper->start(QRect(100, 200, 600, 100));
        if (!QTest::qWaitFor([snipper] { return snipper->isPaintBarShown(); }))
            return false;
        const QRect bar = snipper->paintBar()->toolBarGlobalRect();
        // The same place is taken once without the bar and once with it, so a difference shows
        // that the bar is really drawn there and not just marked as shown. Events are processed in
        // between to let the hiding take effect.
        snipper->hidePaintBar(false, false);
        QCoreApplication::processEvents();
        const QImage below = screenAt(bar);
        snipper->showPaintBar(false);
        const bool isSeen = QTest::qWaitFor([&] { return screenAt(bar) != below; });
        snipper->breakOff();
        return isSeen;
    }

private:
    Corvella m_controller;
};

} // namespace

class TestNewScale : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { initTestSettings(m_folder.path()); }
    void windowsAreAsOfAFreshStart();

private:
    QTemporaryDir m_folder;
};

void TestNewScale::windowsAreAsOfAFreshStart()
{
    QMap<QString, QSize> sizes;
    {
        Program program;
        const QMap<QString, QSize> former = program.useWindows();
        // Made before the resolution changes, so that the signal can't come before anybody
        // listens.
        QSignalSpy changes(DesktopLayout::instance(), &DesktopLayout::changed);
        QVERIFY(setResolutionOfTexts(192));
        QVERIFY(changes.wait());
        // The layout signal doesn't mean that all widgets have been laid out again, so the
        // measuring waits until the toolbar asks for another size.
        QTRY_VERIFY(find<Snipper>()->paintBar()->toolBarWindow()->sizeHint() != former.value("toolbar"));
        sizes = program.useWindows();
        for (auto it = sizes.cbegin(); it != sizes.cend(); ++it)
            QVERIFY2(it->width() > former.value(it.key()).width(), qPrintable(it.key()));
        QVERIFY(program.showsToolbarOfCapture());
    }
    // The first program is gone by now, so the search finds the windows of the new one.
    QCOMPARE(sizes, Program().useWindows());
}

QTEST_MAIN(TestNewScale)
#include "tst_newscale.moc"
