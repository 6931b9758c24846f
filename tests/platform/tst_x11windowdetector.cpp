/*
 * Checks which rect the window detector offers at a point of the screen, with real windows of
 * other programs, pinned images and windows of this program. A test arranges its windows, then
 * takes a snapshot and prepares the detector from it, and then asks for rects, which come back
 * through the signal gotRect. What changes on the screen later is seen only after preparing again.
 * The last test does the same through a detector that works in the background while another client
 * locks the server.
 */
#include "app/constants.h"
#include "platform/detect/threadedwindowdetector.h"
#include "platform/detect/x11windowdetector.h"
#include "platform/x11/x11helpers.h"
#include "support/foreignwindow.h"

#include <QApplication>
#include <QScreen>
#include <QSignalSpy>
#include <QTest>

#include <X11/Xlib.h>

namespace {

// The window is 12 pixels larger than its image on each side. It offers two rects for detection,
// the image and a small one within it that plays an annotation, both in screen coordinates.
class PinnedImage : public QWidget, public PinnedWindow
{
public:
    PinnedImage() : QWidget(nullptr, Qt::Window | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint)
    {
        setWindowTitle(windowTitleForKind(2));
    }
    QRect imageGlobalRect() const override { return geometry().adjusted(12, 12, -12, -12); }
    QList<QRect> detectionRects() const override
    {
        return {imageGlobalRect(), QRect(pos() + QPoint(50, 50), QSize(20, 20))};
    }
};

// Works only with a detector that answers before queryRect() returns, since nothing here waits for
// the signal. If no answer has come, the value() calls fall back to defaults and the result is a
// null rect.
QRect rectAt(WindowDetector &detector, const QPoint &pos, bool deep)
{
    QSignalSpy answers(&detector, &WindowDetector::gotRect);
    detector.queryRect(pos, deep, 1, {});
    return answers.value(0).value(0).toRect();
}

// The snapshot comes first: it settles which of the program's own windows count, and prepare()
// then makes the list from it.
void prepare(WindowDetector &detector)
{
    detector.setSnapshot(WindowSnapshot::take());
    detector.prepare(QGuiApplication::primaryScreen()->virtualGeometry());
}

} // namespace

class TestX11WindowDetector : public QObject
{
    Q_OBJECT

private slots:
    void findsWindowsOfOtherPrograms()
    {
        const ForeignWindow lower("lower", QRect(100, 100, 400, 300));
        ForeignWindow upper("upper", QRect(300, 200, 400, 300));
        WindowDetector_linux detector;
        prepare(detector);
        // The point lies in both windows, which overlap from 300 to 499 across and from 200 to 399
        // down, so the upper one has to win.
        QCOMPARE(rectAt(detector, QPoint(350, 250), false), upper.rect());
        QCOMPARE(rectAt(detector, QPoint(150, 300), false), lower.rect());
        QCOMPARE(rectAt(detector, lower.innerRect().center(), true), lower.innerRect());
        QCOMPARE(rectAt(detector, QPoint(1000, 700), false), QGuiApplication::primaryScreen()->availableGeometry());

        QStringList titles;
        for (int i = 0; i < detector.levelCount(); ++i)
            titles.append(detector.levelTitle(i));
        // Levels are counted from the top of the stack downwards.
        QVERIFY(titles.contains("lower") && titles.indexOf("upper") < titles.indexOf("lower"));

        upper.close();
        prepare(detector);
        QCOMPARE(rectAt(detector, QPoint(350, 250), false), lower.rect());
    }

    void stepsOutToTheFrameOfTheWindowManager()
    {
        const ForeignWindow window("framed", QRect(100, 100, 400, 300));
        WindowDetector_linux detector;
        prepare(detector);
        const QPoint pos = window.innerRect().center();
        QRect rect = rectAt(detector, pos, true);
        // Each answer is the start of the next question, leading from the contents outwards. The
        // spy is made anew each time, so that value(0) is the answer to this step.
        for (int step = 0; step < 3; ++step) {
            QSignalSpy answers(&detector, &WindowDetector::gotRect);
            detector.queryParentRect(pos, rect, 1);
            rect = answers.value(0).value(0).toRect();
        }
        QCOMPARE(rect, window.rect());
    }

    void hiddenWindowsAreNotThere()
    {
        const ForeignWindow window("hidden", QRect(100, 100, 400, 300));
        // This only asks the window manager. The snapshot has to wait until the window is really
        // unmapped, or it would still be found.
        XIconifyWindow(x11Display(), window.id(), 0);
        XFlush(x11Display());
        QTRY_VERIFY(!window.isMapped());
        WindowDetector_linux detector;
        prepare(detector);
        QCOMPARE(rectAt(detector, QPoint(200, 200), false), QGuiApplication::primaryScreen()->availableGeometry());
    }

    void shadowsDrawnByTheProgramDontCount()
    {
        const ForeignWindow window("shadow", QRect(100, 100, 400, 300));
        // The order is left, right, top, bottom, while adjusted() takes left, top, right, bottom.
        // Four different numbers reveal any mix-up of the sides.
        const long extents[] = {20, 21, 22, 23};
        XChangeProperty(x11Display(), window.id(), XInternAtom(x11Display(), "_GTK_FRAME_EXTENTS", False),
                        XInternAtom(x11Display(), "CARDINAL", False), 32, PropModeReplace,
                        reinterpret_cast<const unsigned char *>(extents), 4);
        XSync(x11Display(), False);
        WindowDetector_linux detector;
        prepare(detector);
        QCOMPARE(rectAt(detector, window.rect().center(), false), window.rect().adjusted(20, 22, -21, -23));
    }

    // Some window managers lay one over each frame, for the mouse to grab it.
    void windowsThatOnlyTakeInputDontCount()
    {
        const ForeignWindow window("below", QRect(100, 100, 400, 300));
        // Ten pixels larger on every side, so that this window would give a different rect if it
        // were counted. An InputOnly window must have neither border nor depth, hence the two
        // zeros below.
        const QRect around = window.rect().adjusted(-10, -10, 10, 10);
        XSetWindowAttributes attributes{};
        attributes.override_redirect = True;
        const WId handle =
            XCreateWindow(x11Display(), DefaultRootWindow(x11Display()), around.x(), around.y(), uint(around.width()),
                          uint(around.height()), 0, 0, InputOnly, nullptr, CWOverrideRedirect, &attributes);
        XMapRaised(x11Display(), handle);
        XSync(x11Display(), False);
        WindowDetector_linux detector;
        prepare(detector);
        QCOMPARE(rectAt(detector, window.rect().center(), false), window.rect());
        XDestroyWindow(x11Display(), handle);
        XFlush(x11Display());
    }

    void knowsThePinnedImagesAndTheCaptureWindow()
    {
        PinnedImage image;
        image.setGeometry(200, 200, 300, 200);
        image.show();
        QWidget capture(nullptr, Qt::Window | Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint);
        capture.setWindowTitle(windowTitleForKind(1));
        capture.setGeometry(QGuiApplication::primaryScreen()->geometry());
        capture.show();
        QVERIFY(QTest::qWaitForWindowExposed(&capture));
        WindowDetector_linux detector;
        prepare(detector);
        // The capture window shows what lies below it.
        QVERIFY(detector.isPinnedLevel(0));
        // The image without its margin of 12: the corner moves from 200 to 212, and 300 by 200
        // shrinks to 276 by 176.
        QCOMPARE(rectAt(detector, QPoint(300, 300), false), QRect(212, 212, 276, 176));
        const QRect annotation(250, 250, 20, 20);
        // Both rects of the image contain this point. Starting from the annotation, the answer is
        // the whole image.
        QCOMPARE(detector.subRectAt(0, QPoint(255, 255), annotation), QRect(212, 212, 276, 176));

        // Any other window that covers everything hides them.
        capture.setWindowTitle("player");
        // Preparing is part of the repeated expression, because the new title may reach the server
        // late and a list once made doesn't follow it.
        QTRY_COMPARE((prepare(detector), rectAt(detector, QPoint(300, 300), false)),
                     QGuiApplication::primaryScreen()->availableGeometry());
    }

    // The capture shows them itself, perhaps before the windows are listed.
    void ownWindowsThatCameUpLaterDontCount()
    {
        QWidget magnifier(nullptr, Qt::Window | Qt::X11BypassWindowManagerHint);
        magnifier.setGeometry(300, 300, 100, 100);
        // Creates the native window without showing it, so it exists when the snapshot is taken
        // but comes up only afterwards.
        magnifier.winId();
        WindowDetector_linux detector;
        detector.setSnapshot(WindowSnapshot::take());
        magnifier.show();
        QVERIFY(QTest::qWaitForWindowExposed(&magnifier));
        detector.prepare(QGuiApplication::primaryScreen()->virtualGeometry());
        QCOMPARE(rectAt(detector, QPoint(350, 350), false), QGuiApplication::primaryScreen()->availableGeometry());
        prepare(detector);
        QCOMPARE(rectAt(detector, QPoint(350, 350), false), magnifier.geometry());
    }

    void levelRectsListsEverything()
    {
        const ForeignWindow window("listed", QRect(100, 100, 400, 300));
        WindowDetector_linux detector;
        // The detector hasn't been prepared here, and it has no levels left afterwards.
        QVERIFY(WindowDetector::levelRects(&detector).contains(window.rect()));
        QCOMPARE(detector.levelCount(), 0);
    }

    // A program that no longer answers must not hold up anything.
    void frozenProgramIsFoundLikeAnyOther()
    {
        ForeignWindow window("frozen", QRect(100, 100, 400, 300));
        // From here on the program answers nothing, so its rects have to be found without its
        // help.
        window.freeze();
        WindowDetector_linux detector;
        prepare(detector);
        QCOMPARE(rectAt(detector, QPoint(300, 300), false), window.rect());
        QCOMPARE(rectAt(detector, window.innerRect().center(), true), window.innerRect());
    }

    // Another program may keep the whole X server to itself for a moment.
    void lockedServerDoesntStallThisProgram()
    {
        const ForeignWindow window("behind the lock", QRect(100, 100, 400, 300));
        const QPoint inside = window.innerRect().center();
        ThreadedWindowDetector detector([] { return WindowDetector::create(); });
        detector.prepare(QGuiApplication::primaryScreen()->geometry());
        QTRY_VERIFY(detector.isReady());

        Display *other = XOpenDisplay(nullptr);
        XGrabServer(other);
        // Xlib only collects requests until something sends them. The lock has to be in force
        // before the search starts.
        XSync(other, False);
        QSignalSpy answers(&detector, &ThreadedWindowDetector::gotRect);
        detector.queryRectQueued(inside, true, 1);
        QTRY_VERIFY(!detector.isReady()); // the search was given up while this thread went on
        XUngrabServer(other);
        XCloseDisplay(other);

        // Nobody calls prepare() again: once the lock is gone, the detector has to recover by
        // itself.
        QTRY_VERIFY(detector.isReady());
        detector.queryRectQueued(inside, false, 2);
        QTRY_COMPARE(answers.size(), 1);
        // The only answer carries the number 2, so the search that was given up hasn't delivered
        // anything late.
        QCOMPARE(answers[0], QVariantList({window.rect(), 2}));
    }
};

QTEST_MAIN(TestX11WindowDetector)
#include "tst_x11windowdetector.moc"
