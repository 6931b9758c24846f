#include "settings/globals.h"
#include "ui/widgets/colorbutton.h"
#include "ui/widgets/menubutton.h"

#include <QCursor>
#include <QDrag>
#include <QHBoxLayout>
#include <QMenu>
#include <QMouseEvent>
#include <QPointer>
#include <QProcess>
#include <QSignalSpy>
#include <QSlider>
#include <QTest>
#include <QTimer>
#include <QWheelEvent>

namespace {

void turnWheel(QWidget *widget, const QPoint &delta)
{
    QWheelEvent event(QPointF(5, 5), widget->mapToGlobal(QPointF(5, 5)), {}, delta, Qt::NoButton, Qt::NoModifier,
                      Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(widget, &event);
}

void sendMouse(QWidget *widget, QEvent::Type type, const QPoint &position)
{
    const bool moving = type == QEvent::MouseMove;
    QMouseEvent event(type, position, widget->mapToGlobal(position), moving ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(widget, &event);
}

// A real drag, by another process, since a drag has an event loop of its own.
void dragWithMouse(const QPoint &from, const QPoint &to)
{
    QStringList arguments{"mousemove", QString::number(from.x()), QString::number(from.y()), "mousedown", "1"};
    for (double part : {0.3, 0.6, 0.9, 1.0}) {
        const QPoint point = from + (to - from) * part;
        arguments << "sleep"
                  << "0.05"
                  << "mousemove" << QString::number(point.x()) << QString::number(point.y());
    }
    arguments << "sleep"
              << "0.1"
              << "mouseup"
              << "1";
    QProcess mouse;
    QSignalSpy finished(&mouse, &QProcess::finished);
    mouse.start("xdotool", arguments);
    QVERIFY(finished.wait());
}

// A button whose menu opens when the pointer comes to it.
struct HoverMenu
{
    QWidget window;
    MenuButton button{&window};
    QMenu menu;
    QAction *entry = menu.addAction("One entry of some width");

    bool show()
    {
        window.resize(300, 100);
        button.setGeometry(100, 40, 60, 30);
        menu.installEventFilter(&button);
        button.setMenu(&menu);
        button.showMenuOnHover = true;
        button.autoCloseMenu = true;
        leave();
        window.show();
        return QTest::qWaitForWindowActive(&window);
    }
    void enter() { QCursor::setPos(button.mapToGlobal(QPoint(30, 15))); }
    void leave() { QCursor::setPos(1000, 700); }
};

} // namespace

class ButtonsTest : public QObject
{
    Q_OBJECT

private slots:
    void wheelAndDragGiveSteps();
    void colorsAreAnnounced();
    void draggedColorsAreExchanged();
    void swatchMayGoAwayWhileItIsDragged();
    void menuOpensOnHoverAndClosesAfterIt();
    void menuClosesWhenPointerHasLeftUnseen();
    void nothingIsWatchedOnceTheMenuIsClosed();
    void hoverMenuTakesNoClick();
    void firstClickKeepsHoverMenu();
    void menuStaysOnTheScreen();
    void menuPassesKeysAndWheelOn();
};

void ButtonsTest::wheelAndDragGiveSteps()
{
    WheelableButton button;
    button.resize(60, 30);
    QSignalSpy steps(&button, &WheelableButton::wheeled);
    turnWheel(&button, {0, 120});
    turnWheel(&button, {0, -120});
    turnWheel(&button, {120, 0});
    QCOMPARE(steps, (QList<QVariantList>{{1}, {-1}}));

    steps.clear();
    sendMouse(&button, QEvent::MouseButtonPress, {5, 5});
    sendMouse(&button, QEvent::MouseMove, {14, 5});
    QVERIFY(steps.isEmpty());
    sendMouse(&button, QEvent::MouseMove, {30, 25});
    sendMouse(&button, QEvent::MouseMove, {15, 25});
    sendMouse(&button, QEvent::MouseButtonRelease, {15, 25});
    QCOMPARE(steps, (QList<QVariantList>{{2}, {-1}}));

    button.wheelEnabled = false;
    turnWheel(&button, {0, 120});
    QCOMPARE(steps.size(), 2);
}

void ButtonsTest::colorsAreAnnounced()
{
    ColorButton button;
    QSignalSpy changes(&button, &ColorButton::colorChanged);
    button.setColors(Qt::red);
    button.setColors(Qt::red);
    button.setColors(QColor(), Qt::blue);
    QCOMPARE(changes.size(), 1);
    QCOMPARE(button.color(), QColor(Qt::red));
    button.setColors(Qt::red, Qt::blue);
    QCOMPARE(changes.size(), 2);
    QVERIFY(!changes.last().first().value<QColor>().isValid());
}

void ButtonsTest::draggedColorsAreExchanged()
{
    QWidget window;
    auto *layout = new QHBoxLayout(&window);
    QList<ColorButton *> buttons;
    for (const QColor &color : {QColor(Qt::red), QColor(Qt::green), QColor(Qt::blue)}) {
        auto *button = new ColorButton(&window);
        button->setColors(color);
        button->setSwatchSize(40);
        button->setDropMode(ColorButton::SwapDrops);
        button->dragEnabled = true;
        button->dragPixmapSize = QSize(16, 16);
        layout->addWidget(button);
        buttons << button;
    }
    buttons[2]->setDropMode(ColorButton::AcceptDrops);
    window.show();
    QVERIFY(QTest::qWaitForWindowActive(&window));

    const auto center = [](QWidget *widget) { return widget->mapToGlobal(widget->rect().center()); };
    dragWithMouse(center(buttons[0]), center(buttons[1]));
    QTRY_COMPARE(buttons[0]->color(), QColor(Qt::green));
    QCOMPARE(buttons[1]->color(), QColor(Qt::red));

    dragWithMouse(center(buttons[1]), center(buttons[2]));
    QTRY_COMPARE(buttons[2]->color(), QColor(Qt::red));
    QCOMPARE(buttons[1]->color(), QColor(Qt::red));
}

void ButtonsTest::swatchMayGoAwayWhileItIsDragged()
{
    QWidget window;
    window.resize(300, 100);
    QPointer<ColorButton> button = new ColorButton(&window);
    button->setColors(Qt::red);
    button->setSwatchSize(40);
    button->dragEnabled = true;
    button->dragPixmapSize = QSize(16, 16);
    window.show();
    QVERIFY(QTest::qWaitForWindowActive(&window));

    QTimer watch;
    connect(&watch, &QTimer::timeout, this, [&] {
        if (button && button->findChild<QDrag *>())
            delete button;
    });
    watch.start(20);
    dragWithMouse(button->mapToGlobal(QPoint(10, 10)), window.mapToGlobal(QPoint(250, 50)));
    QTRY_VERIFY(!button);
}

void ButtonsTest::menuOpensOnHoverAndClosesAfterIt()
{
    HoverMenu hover;
    QVERIFY(hover.show());

    // The open menu has an event loop of its own.
    int left = 0;
    QTimer watch;
    connect(&watch, &QTimer::timeout, this, [&] {
        if (!hover.menu.isVisible() || left)
            return;
        left = hover.menu.x();
        hover.leave();
    });
    watch.start(100);
    hover.enter();
    QTRY_VERIFY(left);
    QTRY_VERIFY(!hover.menu.isVisible());
    QCOMPARE(left, hover.button.mapToGlobal(QPoint(0, 0)).x());
}

void ButtonsTest::menuClosesWhenPointerHasLeftUnseen()
{
    HoverMenu hover;
    QVERIFY(hover.show());
    QSignalSpy shown(&hover.menu, &QMenu::aboutToShow);
    QTimer::singleShot(0, &hover.button, &QPushButton::showMenu);
    QTRY_COMPARE(shown.size(), 1);
    QTRY_VERIFY(!hover.menu.isVisible());
}

// The pointer stays where the chosen entry was.
void ButtonsTest::nothingIsWatchedOnceTheMenuIsClosed()
{
    HoverMenu hover;
    QVERIFY(hover.show());
    const auto *watch = hover.button.findChild<QTimer *>();
    bool wasWatched = false;
    connect(&hover.menu, &QMenu::aboutToShow, this, [&] {
        QTimer::singleShot(100, &hover.menu, [&] {
            wasWatched = watch->isActive();
            QCursor::setPos(hover.menu.mapToGlobal(hover.menu.actionGeometry(hover.entry).center()));
            hover.menu.close();
        });
    });
    hover.enter();
    QTRY_VERIFY(wasWatched);
    QTRY_VERIFY(!watch->isActive());
}

// The mouse crosses the button with the menu on its way to another one.
void ButtonsTest::hoverMenuTakesNoClick()
{
    HoverMenu hover;
    QPushButton other(&hover.window);
    other.setGeometry(200, 40, 60, 30);
    QVERIFY(hover.show());

    QSignalSpy clicked(&other, &QPushButton::clicked);
    const QPoint position = other.mapToGlobal(QPoint(30, 15));
    connect(&hover.menu, &QMenu::aboutToShow, this, [position] {
        QTimer::singleShot(100, [position] {
            QProcess::startDetached("xdotool",
                                    {"mousemove", QString::number(position.x()), QString::number(position.y()),
                                     "mousedown", "1", "sleep", "0.05", "mouseup", "1"});
        });
    });
    hover.enter();
    QTRY_COMPARE(clicked.size(), 1);
    QVERIFY(!hover.menu.isVisible());
    QVERIFY(!other.isDown());
}

// Who clicks on the button wants the menu, which the pointer's arrival has just opened.
void ButtonsTest::firstClickKeepsHoverMenu()
{
    HoverMenu hover;
    QVERIFY(hover.show());
    int clicks = 0;
    QTimer hand; // the open menu has an event loop of its own
    connect(&hand, &QTimer::timeout, this, [&] {
        if (!hover.menu.isVisible() || clicks == 2)
            return;
        ++clicks;
        QTest::mouseClick(&hover.menu, Qt::LeftButton, {}, hover.menu.mapFromGlobal(QCursor::pos()));
    });
    hand.start(50);
    hover.enter();
    QTRY_COMPARE(clicks, 2);
    QVERIFY(!hover.menu.isVisible());
}

void ButtonsTest::menuStaysOnTheScreen()
{
    MenuButton button;
    QMenu menu;
    menu.addAction("An entry that is wider than the button");
    menu.installEventFilter(&button);
    button.setMenu(&menu);
    const QRect screen = button.screen()->geometry();
    button.setGeometry(screen.right() - 30, 100, 30, 30);
    menu.popup(button.geometry().bottomLeft());
    QVERIFY(screen.contains(menu.geometry()));
    menu.close();
}

void ButtonsTest::menuPassesKeysAndWheelOn()
{
    QWidget parent;
    MenuButton button(&parent);
    QMenu menu;
    menu.addAction("Entry");
    menu.installEventFilter(&button);
    button.setMenu(&menu);

    struct KeyWatcher : QObject
    {
        int key = 0;
        bool eventFilter(QObject *, QEvent *event) override
        {
            if (event->type() == QEvent::KeyPress)
                key = static_cast<QKeyEvent *>(event)->key();
            return false;
        }
    } watcher;
    parent.installEventFilter(&watcher);
    QTest::keyPress(&menu, Qt::Key_T);
    QTRY_COMPARE(watcher.key, int(Qt::Key_T));

    QSlider slider;
    slider.setRange(0, 10);
    slider.setValue(5);
    QWidget caption;
    caption.setProperty("WheelProxy", QVariant::fromValue(&slider));
    caption.installEventFilter(&button);
    turnWheel(&caption, {0, -120});
    QCOMPARE(slider.value(), 4);

    QSignalSpy steps(&button, &WheelableButton::wheeled);
    caption.setProperty("WheelProxy", {});
    turnWheel(&caption, {0, 120});
    QCOMPARE(steps, (QList<QVariantList>{{1}}));
}

QTEST_MAIN(ButtonsTest)
#include "tst_buttons.moc"
