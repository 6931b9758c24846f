/*
 * Brings pinned windows on the screen and away, and sets how the window system treats them. A
 * request to show ends in showEvent, which restores the desktop and placing from m_pin and leaves
 * activation and stacking to the next pass of the event loop. One-shot flags that are set before a
 * show tell it whether to activate. Some changes need a new native window: they hide the widget,
 * destroy the native one and show again, so showEvent may run many times in one pin's life.
 * Flashing changes only the opacity that is shown, while m_pin keeps the one to return to.
 */
#include "app/applog.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paster/paster.h"
#include "paster/pasteroptions.h"
#include "paster/zoominputdialog.h"
#include "platform/keyboard/keyboard.h"
#include "platform/services/virtualdesktop.h"
#include "platform/services/windowroles.h"
#include "platform/x11/x11helpers.h"
#include "ui/widgets/movielabel.h"
#include "ui/widgets/tiplabel.h"
#include "ui/windows/openwindows.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QCloseEvent>
#include <QTimer>
#include <QWindow>

#include <algorithm>

namespace {

// A negative number stands for all desktops, so such a window counts as being on the current one.
bool isOnCurrentDesktop(int desktop) { return desktop < 0 || desktop == VirtualDesktop::instance()->currentDesktop(); }

} // namespace

// Order among the pinned windows

void Paster::touch(bool changeZOrder)
{
    // Nothing counts as a touch while m_loading is set: the stored order stays as it is and nobody
    // is told.
    if (m_loading)
        return;
    // The counter rises only when another window takes the lead. If it stands at 5, touching A, A
    // and then B gives A 6 and B 7.
    if (changeZOrder && lastTouched != this) {
        lastTouched = this;
        m_pin.zOrder = ++lastZOrder;
    }
    emit touched();
}

// Coming and going

void Paster::showEvent(QShowEvent *event)
{
    event->accept();
    keepContentInPlace(this);
    setDesktopNumber(m_pin.desktopNumber);
    updatePlacing();
    closed = false;
    windowHandle()->installEventFilter(this); // it may be a new one
    if (isPaintBarWanted())
        showPaintBar(false);
    // Both flags hold for one show only. They are read and cleared here even if no activation
    // follows, else they would act on a later show.
    const bool mayActivate = !std::exchange(m_noActivationOnNextShow, false);
    const bool leavesKeyboard = std::exchange(m_leavesKeyboardOnNextShow, false);
    if (mayActivate && PasterOptions::instance()->activateOnPasted && isOnCurrentDesktop(m_pin.desktopNumber)) {
        // The window may be hidden again before this runs, hence the second look at isVisible().
        QTimer::singleShot(0, this, [this, leavesKeyboard] {
            if (!isVisible())
                return;
            raiseWithBars(); // first: what lies below the pointer may get the keyboard
            if (!leavesKeyboard)
                takeKeyboard();
        });
    }
    // Deferred because setTopmost may hide, destroy and show the window, and this still is its
    // show event. The repetition ends as soon as the window flags agree with m_pin.topmost.
    QTimer::singleShot(0, this, [this] { setTopmost(m_pin.topmost); });
    emit stateChanged(mayActivate);
}

// Also when the window manager takes the window away, as on another desktop
bool Paster::eventFilter(QObject *watched, QEvent *event)
{
    // The movie rests while nothing of the window is exposed. The event itself is not consumed but
    // goes on to PaintView.
    if (m_movieLabel && event->type() == QEvent::Expose && watched == windowHandle())
        m_movieLabel->setResting(!windowHandle()->isExposed());
    return PaintView::eventFilter(watched, event);
}

void Paster::showUntouched()
{
    // Has to come before show(), whose showEvent reads it.
    m_noActivationOnNextShow = true;
    show();
}

void Paster::showAndTouch()
{
    // The window comes to the front without the keyboard. On another desktop it still counts as
    // touched but isn't raised.
    showUntouched();
    touch(true);
    if (isOnCurrentDesktop(m_pin.desktopNumber))
        QTimer::singleShot(0, this, &Paster::raiseWithBars);
}

void Paster::raiseWithBars()
{
    // The window goes first, else it would cover its own bars.
    raise();
    if (isPaintBarWanted())
        paintBar()->raiseBars();
}

// While a popup is open it would lose the keyboard.
void Paster::activateLater()
{
    // Asks again every 80 ms until no popup is open: if one closes after 200 ms, the tick at 240
    // ms takes the keyboard.
    constexpr int interval = 80;
    if (isActiveWindow() || m_activateTimer)
        return;
    // A timer that exists also means that an activation is pending, so further calls return above.
    m_activateTimer = new QTimer(this);
    connect(m_activateTimer, &QTimer::timeout, this, [this] {
        if (QApplication::activePopupWidget())
            return;
        if (!isActiveWindow())
            takeKeyboard();
        m_activateTimer->stop();
        // The member is cleared at once, so that a new request can start. The timer itself must
        // outlive its own signal, hence deleteLater().
        std::exchange(m_activateTimer, nullptr)->deleteLater();
    });
    m_activateTimer->start(interval);
}

void Paster::raiseAndActivate()
{
    WindowRoles::instance()->raise(this);
    if (isPaintBarWanted())
        paintBar()->raiseBars();
    takeKeyboard();
}

void Paster::takeKeyboard() { Keyboard::instance()->take(this, Keyboard::Use::Pin); }

void Paster::setVisible(bool visible)
{
    // The keyboard goes back while the window is still visible. QWidget::hide() comes through here
    // too, so the calls of it in setTopmost and adaptToCompositor also give the keyboard back.
    if (!visible && isVisible())
        Keyboard::instance()->giveBack(this);
    PaintView::setVisible(visible);
}

void Paster::hide()
{
    if (!isVisible())
        return;
    setSelected(false);
    QWidget::hide();
    // With pastersShown set, this one window is being closed: it is marked so, and imageHidden
    // ends its downloads. Otherwise it only leaves the screen, and closed and solo keep their
    // values.
    if (pastersShown) {
        hidePaintBar(true, false, false);
        closed = true;
        emit imageHidden(this);
        emit stateChanged(false);
        m_pin.solo = false;
    } else {
        hidePaintBar(false, false, true);
    }
    if (isColorPickerVisible())
        getColorPicker()->hide();
}

// A window is translucent from its beginning or never.
void Paster::adaptToCompositor()
{
    const bool isTranslucent = isCompositingActive();
    if (testAttribute(Qt::WA_TranslucentBackground) == isTranslucent)
        return;
    const bool wasVisible = isVisible();
    if (wasVisible) {
        hidePaintBar(false, false, true);
        QWidget::hide();
    }
    setAttribute(Qt::WA_TranslucentBackground, isTranslucent);
    // The attribute counts only when a native window is made, so the old one has to go. The next
    // show makes another.
    destroy();
    updateShape();
    // A window that is merely rebuilt must not draw the keyboard to itself.
    disableActivationForNextShow();
    if (wasVisible)
        show();
}

// The window manager can't close it, the program can.
void Paster::closeEvent(QCloseEvent *event) { event->setAccepted(!event->spontaneous()); }

// Flashing draws the eye to a window: its frame takes one colour after the other.

void Paster::startFlashing(int intervalMs, double opacity)
{
    if (isFlashing())
        return;
    m_flashInterval = intervalMs;
    m_flashStep = 0;
    // Flashing may lower the opacity but never raises it: an image at 0.3 stays there if 0.5 is
    // asked for. m_pin.imageOpacity isn't touched, so flash() can return to it.
    if (PasterOptions::instance()->translucentWhenFlashing && opacity > 0 && m_pin.imageOpacity > opacity)
        setOpacity(opacity);
    flash();
}

void Paster::flash()
{
    // Step 0 shows at once and step n after n intervals. A window that was hidden meanwhile ends
    // here early, with its opacity restored all the same.
    if (!isVisible() || m_flashStep >= flashColorCount) {
        m_flashStep = -1;
        setOpacity(m_pin.imageOpacity);
        updateFrame();
        return;
    }
    updateFrame();
    QTimer::singleShot(m_flashInterval, this, [this] {
        ++m_flashStep;
        flash();
    });
}

// What the window system does with the window

void Paster::setInputTransparency(bool b)
{
    m_pin.clickThrough = b;
    // Changing a window flag through Qt hides a visible window, so that way is left to hidden
    // ones.
    if (isVisible())
        setTransparentForInput(this, b);
    else
        setWindowFlag(Qt::WindowTransparentForInput, b); // stays hidden
    viewport()->update();
    emit stateChanged(false);
}

void Paster::toggleInputTransparency()
{
    setInputTransparency(!m_pin.clickThrough);
    showTip(m_pin.clickThrough ? tr("Clicks go through the image") : tr("The image takes clicks again"));
}

// Other windows of the program are to lie above it.
void Paster::updatePlacing()
{
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    // Without any open windows this is true, and topmost alone decides. A move can change the
    // answer, so moveEvent asks again.
    const bool isClear = std::none_of(windows.cbegin(), windows.cend(), [this](const OpenWindows::Area &window) {
        return window.rect.intersects(geometry());
    });
    WindowRoles::instance()->setPlacedFreely(this, m_pin.topmost && isClear);
}

void Paster::setTopmost(bool b)
{
    m_pin.topmost = b;
    // Stops here if the flags already agree, which saves the window from being rebuilt at every
    // show.
    if (windowFlags().testFlag(Qt::WindowStaysOnTopHint) == b)
        return;
    logging::debug("A pinned window stays on top: {}", b);
    const bool wasVisible = isVisible();
    QWidget::hide();
    destroy(); // else the new window is made behind the widget's back, which goes on asking for the old one
    // This replaces the whole set of flags, so the transparency for input has to be carried over.
    setWindowFlags(Keyboard::instance()->pinFlags(b) | (windowFlags() & Qt::WindowTransparentForInput));
    if (hasPaintBar()) {
        for (QWidget *window : {paintBar()->toolBarWindow(), paintBar()->paramBarWindow()})
            WindowRoles::instance()->stackToolBar(window, b);
    }
    if (wasVisible)
        show();
    emit stateChanged(false);
}

void Paster::setDesktopNumber(int number)
{
    VirtualDesktop *desktops = VirtualDesktop::instance();
    // With four desktops, 0 to 3 move the window there, and -1 or any lower number puts it on all
    // of them. A number of 4 or more, as from a time with more desktops, moves nothing: the stored
    // number is then taken from where the window is.
    if (number < 0) {
        m_pin.desktopNumber = -1;
        desktops->pinWindow(this);
    } else if (number < desktops->desktopCount()) {
        m_pin.desktopNumber = number;
        desktops->setWindowDesktop(this, number);
        // A window that goes out of sight leaves the selection.
        if (number != desktops->currentDesktop())
            setSelected(false);
    } else {
        m_pin.desktopNumber = desktops->isWindowOnAllDesktops(this) == 1 ? -1 : desktops->currentDesktop();
    }
}

// What belongs to the window

void Paster::showTip(const QString &text)
{
    constexpr int displayTime = 1000;
    constexpr double distance = 2;
    TipLabel::showText(imageGlobalRect().topLeft() + QPoint(scaled(distance), scaled(distance)), text, this,
                       displayTime);
}

void Paster::showResizeDialog()
{
    const PinGeometry geometry = pinGeometry();
    // The dialog gets the size as it is seen: a frame of 400×300 that is turned by a quarter
    // counts as 300×400.
    const QSize size = geometry.isTurned() ? geometry.frame.transposed() : geometry.frame;
    const QSize smallest(PinGeometry::smallestSide(), PinGeometry::smallestSide());
    ZoomInputDialog dialog(this, size, smallest, m_pin.zoom, geometry.maxZoom());
    if (dialog.exec() == QDialog::Accepted)
        setZoomBulk(dialog.zoom());
}

void Paster::updateColorPicker(bool force)
{
    // A picker that is already open is only refreshed, and only if forced. Otherwise it opens when
    // it is wanted and agrees to show for this window.
    if (isColorPickerVisible()) {
        if (force)
            getColorPicker()->refresh();
    } else if (wantsColorPicker() && getColorPicker()->showFor(this)) {
        takeKeyboard();
        getColorPicker()->raise();
    }
}

void Paster::doShowPaintBar(bool animation)
{
    if (isMovie() || !isVisible())
        return; // a hidden window shows it when it appears
    QTimer::singleShot(0, this, [this, animation] {
        if (!isVisible() || !isPaintBarWanted())
            return;
        updatePaintBar();
        // Asked a second time because updatePaintBar() hides the bar of a window that is off the
        // screen.
        if (isPaintBarWanted())
            paintBar()->show(animation);
        emit stateChanged(false);
    });
}

void Paster::doHidePaintBar(bool reset, bool animation)
{
    if (!isPaintBarShown())
        return;
    paintBar()->hideBars(reset, animation && !m_loading);
    emit stateChanged(false);
}

void Paster::updatePaintBar()
{
    constexpr double distance = 8;
    if (isOffScreen()) {
        hidePaintBar(true, false, false);
        return;
    }
    const int frame = m_pin.thumbnail ? PinGeometry::thumbnailFrameWidth() : 0;
    // The bars keep to the part of the image that is on the screens. The frame of a thumbnail adds
    // to their distance.
    paintBar()->updatePaintRect(imageGlobalRect() & virtualDesktopRect(), 0, scaled(distance) + frame);
}

void Paster::setOpacity(double opacity)
{
    // Anything above 1 becomes 1, and anything too low becomes the lowest opacity. Only the shown
    // value changes here, not the one in m_pin.
    const double possible = qBound(PinState::lowestOpacity, opacity, 1.0);
    if (possible == m_opacity)
        return;
    m_opacity = possible;
    setWindowOpacity(possible); // the compositor does it, without a new picture
    if (m_pin.thumbnail)
        viewport()->update(); // for its frame
    emit stateChanged(false);
}
