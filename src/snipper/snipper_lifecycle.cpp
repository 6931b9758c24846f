#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "app/broadcaster.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "platform/detect/threadedwindowdetector.h"
#include "platform/grab/screengrabber.h"
#include "platform/keyboard/keyboard.h"
#include "platform/x11/foreignmenus.h"
#include "platform/x11/heldkeys.h"
#include "platform/x11/uncoveredwindow.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "snipper/areageometry.h"
#include "snipper/areamarkers.h"
#include "snipper/heldinput.h"
#include "snipper/overlayorder.h"
#include "snipper/textitems.h"
#include "snipper/windowpicker.h"
#include "ui/widgets/tiplabel.h"
#include "ui/windows/geometryguard.h"
#include "ui/windows/placement.h"
#include "ui/windows/windowhiding.h"
#include "utils/async/futurechain.h"
#include "utils/async/timerfuture.h"
#include "utils/files/filenamepattern.h"
#include "utils/system/diagnostics.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QDateTime>
#include <QEventLoop>
#include <QFocusEvent>
#include <QHideEvent>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QScopeGuard>
#include <QScreen>
#include <QTimer>
#include <QWindow>

namespace {

constexpr int preparationLimitMs = 3000;
constexpr int activeScreenIntervalMs = 200;
constexpr int activeScreenMargin = 19; // pixels that the cursor may leave the screen by
constexpr int superSnipIntervalMs = 30;
constexpr int missedMovesIntervalMs = 50;
constexpr int restartDelayMs = 250;
constexpr int controlsDelayMs = 250;

void showScreenError()
{
    constexpr int msecs = 3000;
    showBubble({QStringLiteral("Corvella"),
                Snipper::tr("Error: cannot detect display device. Please restart Corvella."),
                QSystemTrayIcon::Information,
                msecs,
                {}});
}

// Other programs and our own windows get the time to repaint; the user can't interfere.
void waitWithoutInput(int ms)
{
    QEventLoop loop;
    QTimer::singleShot(ms, &loop, &QEventLoop::quit);
    loop.exec(QEventLoop::ExcludeUserInputEvents);
}

bool readsScreen(const SnipOptions &options)
{
    if (options.earlierSnip)
        return false;
    if (options.type == SnipType::TransparentWhiteboard)
        return !isCompositingActive(); // else it shines through the window
    return !options.color.isValid();
}

int distanceOutside(int value, int first, int last) { return qMax(0, qMax(first - value, value - last)); }

} // namespace

// Start

QFuture<void> Snipper::start(const SnipOptions &options, const Destination &autoDestination)
{
    if (m_state != State::Idle || m_isTakingSilentSnip)
        ScreenGrabber::instance()->remind();
    return startWhenFree(options, autoDestination);
}

QFuture<void> Snipper::startWhenFree(const SnipOptions &options, const Destination &autoDestination)
{
    auto clearing = qScopeGuard([this] { m_clearing.finish(); });
    if (!canStart(options.type, autoDestination)) {
        autoDestination.reportFailure();
        return makeFinishedFuture();
    }
    if (const int pause = pauseBefore(options)) {
        clearing.dismiss();
        const auto startAgain = [this, options, autoDestination] { return startWhenFree(options, autoDestination); };
        return FutureChain::observe(delayFuture(pause)).context(this, startAgain).future();
    }

    logging::info("Start a capture of type {} for the targets {}", int(options.type), int(autoDestination.flags));
    begin(options, autoDestination);
    if (const std::optional<QFuture<void>> silentSnip = trySilentSnip(autoDestination))
        return *silentSnip;

    if (options.type != SnipType::SuperSnip)
        hideModalWidgets();
    const auto allSent = [begun = m_capture] { return begun->allSent(); };
    const QFuture<void> ended = FutureChain::observe(this, &Snipper::snipped).subscribe(allSent).future();
    const std::weak_ptr<Capture> capture = m_capture;
    setState(State::Starting);
    if (!prepare()) {
        autoDestination.reportFailure();
        if (isCurrent(capture))
            closeWithoutOutput();
        return makeFinishedFuture();
    }
    processEventsFor(preparationLimitMs);
    // Whatever happened meanwhile may have ended the capture.
    if (isCurrent(capture) && m_state == State::Hovering)
        appear();
    return ended;
}

// 0 when the capture can begin, else the ms after which to ask again.
int Snipper::pauseBefore(const SnipOptions &options)
{
    constexpr int turnTime = 20;
    if (m_state == State::Quitting) // the last one has left the screen
        return turnTime;
    if (m_isTakingSilentSnip) // a desktop that takes the picture doesn't always answer to several questions at once
        return turnTime;
    return readsScreen(options) ? m_clearing.nextStep(options.type != SnipType::SuperSnip) : 0;
}

bool Snipper::canStart(SnipType type, const Destination &autoDestination) const
{
    if (!autoDestination.isUsable()) {
        logging::error("No capture: its targets aren't valid");
        return false;
    }
    if (areTopLevelWindowsHidden() || isDialogElsewhere()) {
        logging::warn("No capture while a dialog is open that the windows are hidden for");
        if (autoDestination.hasTargets())
            showBubble({tr("No snip was taken"), tr("A file dialog is open."), QSystemTrayIcon::Warning});
        else
            bringToFront(QApplication::activeModalWidget()); // it may be on another desktop
        return false;
    }
    if ((m_state != State::Idle && m_state != State::Quitting) || isVisible()) {
        logging::warn("No capture: another one is in state {}", int(m_state));
        if (autoDestination.hasTargets()) // somebody may wait for the picture
            showBubble({tr("No snip was taken"), tr("Another capture is open."), QSystemTrayIcon::Warning});
        return false;
    }
    const QList<QRect> &areas = m_earlierAreas.all();
    const bool isUnattended = autoDestination.hasTargets() && !autoDestination.hold; // else the user chooses another
    if (type == SnipType::LastArea && isUnattended && !areas.isEmpty() && !screensRegion().intersects(areas.last())) {
        logging::warn("No capture: the last area lies on no screen");
        showBubble({tr("No snip was taken"), tr("The last area is on none of the screens."), QSystemTrayIcon::Warning});
        return false;
    }
    return true;
}

void Snipper::begin(const SnipOptions &options, const Destination &autoDestination)
{
    if (m_capture->area.isValid())
        setSnipRect(QRect()); // of a silent snip that is still being saved
    m_capture = std::make_shared<Capture>();
    m_capture->sinceStart.start();
    m_capture->snipTime = autoDestination.snipTime ? autoDestination.snipTime : QDateTime::currentMSecsSinceEpoch();
    m_capture->options = options;
    m_capture->autoDestination = autoDestination;
    m_earlierAreas.startStepping();
    setRecordedWindowTitle(frontWindowTitle());

    const ImageDecoration &decoration = autoDestination.decoration;
    paintBar()->setShadowWidthForOutput(decoration.shadowWidth);
    paintBar()->setBorderWidthForOutput(decoration.borderWidth);
    if (autoDestination.hold && (decoration.shadowWidth == 0 || decoration.shadowWidth == 1))
        paintBar()->enableShadowForOutput(decoration.shadowWidth == 1);
}

// Preparation: everything that a capture needs before its window appears

bool Snipper::prepare()
{
    logging::info("Prepare the capture");
    if (!updateDesktopRect())
        return false;
    m_windowPicker->start(m_settings.detectUiElements);
    if (isWindowDetectionActive())
        ThreadedWindowDetector::instance()->prepare(m_capture->desktopRect); // while the screens are grabbed
    if (const QSize size = m_capture->options.size; m_capture->options.keepAspectRatio)
        setAspectRatio(double(size.width()) / qMax(size.height(), 1), true);
    resetModifiers();
    setGuideLines({});
    if (!grabScreens(true))
        return false;
    paintScene()->setDrawOutside(m_settings.drawOutsideArea);
    logScreenInfo();
    prepareCursorImage();
    setState(State::Hovering);
    setCursorPos(QCursor::pos());
    hidePaintBar(true, false, false);
    prepareArea();
    if (!m_stats && Settings::instance()->value(keys::miscDevMode).toBool())
        createStats();
    logging::info("Prepared a capture of type {}", int(m_capture->options.type));
    return true;
}

bool Snipper::updateDesktopRect()
{
    if (m_capture->options.activeScreenOnly) {
        if (!m_activeScreenTimer)
            m_activeScreenTimer = createCaptureTimer(activeScreenIntervalMs, &Snipper::checkActiveScreen);
        if (QGuiApplication::screens().size() > 1)
            m_activeScreenTimer->start();
        const QScreen *screen = screenNearestTo(QCursor::pos());
        m_capture->desktopRect = screen ? screen->geometry() : QRect();
    } else {
        m_capture->desktopRect = virtualDesktopRect();
    }
    if (!m_capture->desktopRect.isValid()) {
        logging::error("Invalid screen information. Desktop: {}", m_capture->desktopRect);
        showScreenError();
        return false;
    }
    m_mask->setFullRect(m_capture->desktopRect);
    if (auto *detector = ThreadedWindowDetector::instance(); detector->isReady())
        emit detector->updateDesktop(m_capture->desktopRect);
    logging::info("Desktop: {}", m_capture->desktopRect);
    return true;
}

// Runs while captures do.
QTimer *Snipper::createCaptureTimer(int intervalMs, void (Snipper::*onTimeout)())
{
    auto *timer = new QTimer(this);
    timer->setInterval(intervalMs);
    connect(timer, &QTimer::timeout, this, onTimeout);
    connect(this, &Snipper::snipped, timer, &QTimer::stop);
    return timer;
}

// Leaves the screenshot as it is when the screens can't be grabbed.
bool Snipper::grabScreens(bool clearItems)
{
    if (!m_capture->desktopRect.isValid())
        return false;
    const std::weak_ptr<Capture> capture = m_capture;
    if (isColorPickerVisible())
        getColorPicker()->hideForScreenGrab();
    const QPixmap screenshot = takeScreenshot();
    if (!isCurrent(capture) || m_state == State::Idle)
        return false; // ended while the desktop took the picture
    if (screenshot.isNull()) {
        logging::warn("The screens can't be grabbed");
        explainMissingPicture();
        return false;
    }
    m_capture->screenshot = screenshot;
    applyScreenshot(clearItems);
    logging::info("Screenshot of {} x {} pixels", screenshot.width(), screenshot.height());
    return true;
}

void Snipper::explainMissingPicture()
{
    const QString reason = ScreenGrabber::instance()->refusal();
    if (reason.isEmpty())
        return;
    m_capture->autoDestination.reportFailure(reason);
    showBubble({tr("No snip was taken"), reason, QSystemTrayIcon::Warning});
}

QPixmap Snipper::takeScreenshot() const
{
    if (!readsScreen(m_capture->options))
        return solidScreenshot(m_capture->options.color.isValid() ? m_capture->options.color : Qt::transparent);
    ScreenGrabber *grabber = ScreenGrabber::instance();
    grabber->setHdrColorCorrection(m_settings.hdrColorCorrection);
    return grabber->grab(m_capture->desktopRect);
}

QPixmap Snipper::solidScreenshot(const QColor &color) const
{
    const QSizeF size = QSizeF(m_capture->desktopRect.size()) * appDevicePixelRatio;
    QPixmap pixmap(size.toSize());
    pixmap.setDevicePixelRatio(appDevicePixelRatio);
    pixmap.fill(color);
    return pixmap;
}

bool Snipper::wantsCursorImage() const
{
    if (!m_settings.captureCursor && m_settings.neverCaptureCursor)
        return false;
    if (m_capture->options.type == SnipType::SuperSnip)
        return !m_capture->outputsWhenSelected();
    return m_capture->options.type != SnipType::ColorPicking && m_capture->options.type != SnipType::BarcodeScan;
}

void Snipper::prepareCursorImage()
{
    if (!wantsCursorImage()) {
        paintScene()->setCursorImage({});
        return;
    }
    paintScene()->setCursorImage(grabCursorImage()); // global, as the scene is once the window is in place
    paintScene()->setCursorLayerVisible(m_settings.captureCursor);
}

// What the type of the capture decides: the first area and the tools at hand.
void Snipper::prepareArea()
{
    const SnipType type = m_capture->options.type;
    const bool isQuickSuperSnip = m_capture->isQuickSuperSnip();
    const bool isColorPicking = type == SnipType::ColorPicking;
    m_controls->setButtonsVisible(!isQuickSuperSnip && !isColorPicking && !m_capture->isWhiteboard());
    m_controls->setButtonsEnabled(false); // they are for a fixed area
    paintBar()->setKeepTool(isQuickSuperSnip || isColorPicking || m_capture->isWhiteboard());
    m_mask->maskSuppressed = isQuickSuperSnip || isColorPicking;
    m_mask->setCornerRadius(cornerRadius());
    if (type == SnipType::SuperSnip)
        m_capture->magnifierEnabled = m_settings.autoMagnifierForSuperSnip;
    else
        m_capture->magnifierEnabled = isColorPicking || m_settings.autoMagnifierForNormalSnip;

    const std::optional<QRect> area = initialArea();
    if (!area)
        return;
    if (!area->isValid()) {
        m_capture->options.type = SnipType::Normal;
        return;
    }
    setSnipRect(*area);
    if (type == SnipType::FromTopLeft) {
        m_capture->pressPos = m_capture->options.topLeft;
        m_capture->areaAtPress = *area;
        m_capture->pressedButtons = Qt::LeftButton; // the drag from that point has begun
    }
}

// None: the user is to choose it.
std::optional<QRect> Snipper::initialArea()
{
    switch (m_capture->options.type) {
    case SnipType::FullDesktop:
    case SnipType::Whiteboard:
    case SnipType::TransparentWhiteboard:
        return m_capture->desktopRect;
    case SnipType::LastArea:
        return previousArea();
    case SnipType::SizeAtCursor:
        return areaAtCursor(m_capture->options.size) & virtualDesktopRect();
    case SnipType::GivenArea:
        return QRect(m_capture->options.topLeft, m_capture->options.size) & m_capture->desktopRect;
    case SnipType::FromTopLeft:
        return spannedArea(m_capture->options.topLeft, m_capture->cursorPos) & m_capture->desktopRect;
    case SnipType::ColorPicking:
        return QRect(m_capture->cursorPos, m_capture->cursorPos);
    default:
        return std::nullopt;
    }
}

// The window

void Snipper::appear()
{
    logging::info("Show the capture");
    closeForeignMenus(); // the picture has been taken
    prepareWindow();
    placeOverDesktop();
    prepareMemory();
    prepareToShow();
    preloadFonts();
    show();
    setFocus(Qt::OtherFocusReason);
    takeFocus(); // before the first picture: the user may be quick
    QTimer::singleShot(0, this, [this] {
        if (!isVisible())
            return;
        setStaysOnTop(this, true);
        raise();
        getColorPicker()->raise();
    });
    m_capture->active = true;
    windowHandle()->installEventFilter(this);
    getColorPicker()->installEventFilter(this);
    if (!m_missedMovesTimer)
        m_missedMovesTimer = createCaptureTimer(missedMovesIntervalMs, &Snipper::catchUpWithCursor);
    m_missedMovesTimer->start();
    emit ready();
    logging::info("The capture is there after {} ms", m_capture->sinceStart.elapsed());
}

void Snipper::takeKeysEarly()
{
    if (m_state == State::Starting)
        Keyboard::instance()->takeEarly(this);
}

void Snipper::takeFocus() { Keyboard::instance()->take(this, Keyboard::Use::Capture); }

void Snipper::returnKeyboard() { Keyboard::instance()->giveBack(this); }

// Makes the coordinates of the scene global ones.
void Snipper::placeOverDesktop()
{
    setTransform(QTransform::fromTranslate(-m_capture->desktopRect.left(), -m_capture->desktopRect.top()));
    m_capture->windowRect = m_capture->desktopRect;
    if (highPixelRatio)
        m_capture->windowRect.adjust(0, 0, 1, 1); // rounding may leave the last pixels uncovered
    m_geometryGuard->setGeometry(m_capture->windowRect);
    if (size() == m_capture->windowRect.size())
        updateViewRect(m_capture->windowRect);
}

void Snipper::prepareToShow()
{
    if (const SnipHistory::Snip &snip = m_capture->options.earlierSnip) {
        m_capture->historyPosition = m_history.positionOf(snip);
        m_capture->shown->earlier = snip;
        restoreRecord(snip->read());
        return;
    }
    switch (m_capture->options.type) {
    case SnipType::SuperSnip:
        setState(State::Dragging);
        updateResizeType();
        if (!m_superSnipTimer)
            m_superSnipTimer = createCaptureTimer(superSnipIntervalMs, &Snipper::followCursor);
        m_superSnipTimer->start();
        break;
    case SnipType::FullDesktop:
    case SnipType::LastArea:
    case SnipType::SizeAtCursor:
    case SnipType::GivenArea:
        if (setState(State::Selected))
            maybeShowPaintBar();
        break;
    case SnipType::Whiteboard:
    case SnipType::TransparentWhiteboard:
        setState(State::Selected);
        paintBar()->setShape(::Shape::Pencil);
        break;
    case SnipType::FromTopLeft:
        setState(State::Dragging);
        updateResizeType();
        break;
    default:
        offerFirstArea();
        break;
    }
}

void Snipper::offerFirstArea()
{
    if (!isWindowDetectionActive()) {
        setSnipRect(QRect(m_capture->cursorPos, m_capture->cursorPos));
        return;
    }
    m_windowPicker->askForFirstArea(m_capture->cursorPos);
    updateWindowPicker();
}

// States

bool Snipper::setState(State state)
{
    const State former = m_state;
    if (state == former)
        return true;
    logging::debug("State {} to {}", int(former), int(state));
    const auto tips = qScopeGuard([this] { updateTips(); });

    if (former == State::Idle) {
        if (state != State::Starting && state != State::Quitting)
            return false;
        m_state = state;
        return true;
    }
    if (!m_capture->area.isValid() && m_capture->options.type != SnipType::SuperSnip && state >= State::Dragging)
        setSnipRect(QRect(m_capture->cursorPos, m_capture->cursorPos));
    if (state == State::Selected && m_capture->outputsWhenSelected()) {
        if (former == State::Refreshing)
            setState(State::Hovering);                           // there is nothing to send yet
        else if (!std::exchange(m_capture->hasSentItself, true)) // a double click is one wish
            output(m_capture->autoDestination, true);
        return false;
    }

    followState(former, state);
    const bool showsControls = changeOverlays(state);
    if (showsControls)
        enableControlsFor(state);
    if (former == State::Selected && state != State::Refreshing)
        m_controls->reset();
    else if (former == State::Starting)
        return true;

    if (former == State::Refreshing) {
        finishRefreshingScreen(); // before the colour picker comes back into the picture
        if (m_state != state)
            return false; // ended while the other windows repainted
    }
    updateCursorShape();
    updateWindowPicker();
    updateColorPicker(false);
    return true;
}

void Snipper::followState(State former, State state)
{
    if (former == State::Hovering)
        emit ThreadedWindowDetector::instance()->clearLevels();
    if (state == State::Hovering) {
        m_earlierAreas.startStepping();
    } else if (former != State::Hovering && m_earlierAreas.isStepping()) {
        m_earlierAreas.stopStepping();
        m_capture->historyPaused = false;
    }
    if (state == State::Adjusting)
        emit areaAboutToResize();
    if (former == State::Adjusting)
        emit areaResized();
}

// Enters the state and gives the overlays their look in it. True when the on-canvas buttons are shown.
bool Snipper::changeOverlays(State state)
{
    const bool followsToolbar =
        state == State::Idle || state == State::Starting || state == State::Drawing || state == State::Quitting;
    const bool isPicking = isWindowDetectionActive() && m_capture->historyPosition == 0;
    const bool showsSinglePixel =
        (isPicking || !m_settings.hide1x1) && m_capture->options.type != SnipType::ColorPicking;
    bool showsBorders = showsSinglePixel || state != State::Hovering;
    bool showsControls = showsBorders && (!followsToolbar || paintBar()->isShown());
    bool showsMarkers = m_settings.showAnchors;
    if (m_capture->isWhiteboard())
        showsBorders = showsControls = showsMarkers = false;

    m_state = state;
    updateBarcodeDetection();
    showBorders(showsBorders);
    if (showsMarkers)
        m_markers->create(m_capture->area);
    else
        m_markers->remove();
    updateCrossLineVisibility();
    m_controls->setVisible(showsControls);
    return showsControls;
}

// Short changes, as during a drag, don't make the buttons flicker.
void Snipper::enableControlsFor(State state)
{
    m_capture->disableControlsLater = state != State::Selected && state != State::Refreshing;
    if (!m_capture->disableControlsLater) {
        m_controls->setButtonsEnabled(true);
        return;
    }
    QTimer::singleShot(state == State::Drawing ? 0 : controlsDelayMs, this, [this, capture = std::weak_ptr(m_capture)] {
        if (isCurrent(capture) && m_capture->disableControlsLater)
            m_controls->setButtonsEnabled(false);
    });
}

void Snipper::setDrawing(bool drawing)
{
    if (drawing && m_state != State::Idle)
        setState(State::Drawing);
    else if (!drawing && m_state == State::Drawing)
        setState(State::Selected);
}

// New screenshot of the same capture

void Snipper::startRefreshingScreen()
{
    if (m_state != State::Hovering && m_state != State::Selected)
        return;
    m_controls->refresh->startAnimation();
    m_capture->screenshotBeforeRefresh = m_capture->screenshot;
    if (isCompositingActive()) { // else the window would be black
        m_capture->screenshot = solidScreenshot(Qt::transparent);
        applyScreenshot(false);
    }
    setState(State::Refreshing);
    update();
}

void Snipper::finishRefreshingScreen()
{
    if (m_capture->screenshotBeforeRefresh.isNull())
        return;
    const QPixmap former = std::exchange(m_capture->screenshotBeforeRefresh, {});
    stopScreenRefreshAnimation();
    const std::weak_ptr<Capture> capture = m_capture;
    const bool isGrabbed = m_capture->active && grabBehindWindow();
    if (!isCurrent(capture) || m_state == State::Idle)
        return; // ended meanwhile
    if (!isGrabbed) {
        m_capture->screenshot = former;
        applyScreenshot(false);
    } else if (isWindowDetectionActive()) {
        ThreadedWindowDetector::instance()->prepare(m_capture->desktopRect); // the windows may have moved as well
    }
    update();
    QTimer::singleShot(0, this, [this] {
        raise();
        getColorPicker()->raise();
    });
    postSyntheticMouseEvent(this, Qt::NoButton, QEvent::MouseMove);
}

void Snipper::stopScreenRefreshAnimation() { m_controls->refresh->stopAnimation(); }

// Grabs what the window covers. It stays mapped, so that it keeps the focus.
bool Snipper::grabBehindWindow()
{
    const bool isComposited = isCompositingActive();
    std::optional<UncoveredWindow> uncovered;
    if (isComposited) {
        setWindowOpacity(0);
        paintBar()->setBarsOpacity(0);
        repaint();
    } else {
        uncovered.emplace(this);
    }
    m_clearing.waitForRest();
    while (const int pause = m_clearing.nextStep(false))
        waitWithoutInput(pause);
    const bool isGrabbed = m_capture->active && grabScreens(false);
    m_clearing.finish();
    if (isComposited) {
        paintBar()->setBarsOpacity(1);
        setWindowOpacity(1);
    }
    return isGrabbed;
}

// The cursor has gone to another screen: the capture starts again there.
void Snipper::checkActiveScreen()
{
    if (m_state != State::Starting && m_state != State::Hovering)
        return;
    const QPoint pos = QCursor::pos();
    const int dx = distanceOutside(pos.x(), m_capture->desktopRect.left(), m_capture->desktopRect.right());
    const int dy = distanceOutside(pos.y(), m_capture->desktopRect.top(), m_capture->desktopRect.bottom());
    if (qMax(dx, dy) <= activeScreenMargin)
        return;
    m_capture->successor = SnipOptions();
    quit();
}

// A monitor has come or gone: the capture starts again on what is there now. A fixed area stays with its picture.
void Snipper::checkDesktop()
{
    const bool isChosen = m_state != State::Hovering || m_capture->historyPosition > 0;
    if (isChosen || m_capture->childWindowCount > 0 || m_capture->options.activeScreenOnly ||
        virtualDesktopRect() == m_capture->desktopRect)
        return;
    m_capture->successor = m_capture->options;
    quit();
}

// Focus and visibility

void Snipper::focusInEvent(QFocusEvent *event)
{
    logging::info("The capture has the focus");
    postSyntheticMouseEvent(this, Qt::NoButton, QEvent::MouseMove);
    m_tooltip->show();
    PaintView::focusInEvent(event);
}

void Snipper::focusOutEvent(QFocusEvent *event)
{
    logging::info("The capture has lost the focus, reason {}", int(event->reason()));
    if (m_state == State::Idle || m_state == State::Quitting)
        return;
    resetModifiers();
    if (m_capture->spaceMove)
        endSpaceMove(); // nobody would tell the release of the key
    m_tooltip->hide();
    const bool isSuperSnip = m_capture->options.type == SnipType::SuperSnip;
    const bool isDragged =
        m_capture->childWindowCount == 0 && !QApplication::activePopupWidget() && isMouseButtonDown();
    if (!isSuperSnip && m_capture->pressedButtons.testFlag(Qt::LeftButton) && !isDragged) {
        m_capture->pressedButtons = {};
        if (m_state != State::Drawing) {
            if (m_capture->childWindowCount == 0) // else at the end of the dialog
                m_controls->handleMouseRelease(mapToScene(mapFromGlobal(QCursor::pos())));
            onLeftButtonReleased();
        }
    } else if (m_state == State::Refreshing) {
        onLeftButtonReleased(); // nobody would tell the release of the key
    }
    abortOnFocusOut(event->reason());
    PaintView::focusOutEvent(event);
}

// A window that the capture itself opened, such as a menu of the toolbar, doesn't count.
void Snipper::abortOnFocusOut(Qt::FocusReason reason)
{
    if (reason != Qt::ActiveWindowFocusReason)
        return;
    for (const QWidget *window = QApplication::activeWindow(); window; window = window->parentWidget()) {
        if (window == this)
            return;
    }
    abortForOtherWindow();
}

void Snipper::abortForOtherWindow()
{
    if (!m_settings.abortOnFocusOut || m_state == State::Idle || m_state == State::Quitting ||
        m_capture->options.activeScreenOnly || m_capture->isQuickSuperSnip() || m_capture->childWindowCount > 0 ||
        isTransparentForInput(this))
        return;
    logging::info("Another window has the focus: the capture ends");
    closeWithoutOutput();
}

void Snipper::hideEvent(QHideEvent *event)
{
    qInfo("Snipper: hide");
    if (m_state != State::Idle && m_capture->active && m_capture->childWindowCount < 1)
        quit();
    PaintView::hideEvent(event);
}

void Snipper::onChildWindowChanged(bool isShown)
{
    m_capture->childWindowCount = qMax(m_capture->childWindowCount + (isShown ? 1 : -1), 0);
    if (isShown)
        return;
    resetModifiers();
    const QPointF pos = mapToScene(mapFromGlobal(QCursor::pos()));
    if (m_capture->childWindowCount > 0) {
        m_controls->handleMouseMove(pos);
        return;
    }
    m_capture->pressedButtons = {}; // the press that opened the dialog was released over it
    m_controls->handleMouseRelease(pos);
    if (std::exchange(m_capture->endsAfterDialog, false))
        quit();
    else if (m_capture->active && m_state != State::Idle && !isVisible())
        quit(); // hidden while the dialog was open
}

// End

// What is on its way to its targets arrives there.
void Snipper::breakOff()
{
    if (m_state == State::Quitting || m_capture->isSending())
        return;
    m_capture->autoDestination.reportFailure();
    closeWithoutOutput();
}

// The first call decides whether a snip that wasn't sent is recorded.
void Snipper::quit(bool record)
{
    if (m_state == State::Quitting)
        return;
    m_capture->active = false;
    m_heldInput->drop();
    if (m_capture->options.keepAspectRatio)
        resetAspectRatio();
    if (m_state == State::Idle || m_state == State::Starting) {
        setState(State::Idle);
        returnKeyboard();
        setSnipRect(QRect());
        dropCapture();
        return;
    }

    logging::info("End the capture");
    emit aboutToQuit();
    setState(State::Quitting);
    leaveScreen();
    if (m_capture->shown->hasFailed) {
        keepFailedSnip();
    } else if (record && m_capture->options.type != SnipType::ColorPicking) {
        if (m_capture->outputDestination.flags)
            m_earlierAreas.remember(m_capture->area);
        m_history.release(m_history.add(makeRecord()));
    }
    QTimer::singleShot(0, this, &Snipper::finishQuit); // what asked for the end may be an item of the scene
}

// Before anything that takes time: the user goes on in another program.
void Snipper::leaveScreen()
{
    dropRepeatsOfHeldKeys();
    returnKeyboard();
    if (isColorPickerVisible())
        getColorPicker()->hide(); // with the capture, not a moment later
    hide();
    TipLabel::showText({}, {}, this);
    logging::info("The capture is hidden");
}

void Snipper::finishQuit()
{
    hidePaintBar(true, false, false);
    setSnipRect(QRect());
    paintScene()->setBackgroundImage(QImage(), true);
    emit ThreadedWindowDetector::instance()->clear();
    setState(State::Idle);
    clearDecodedResult();
    if (Settings::instance()->value(keys::miscDevMode).toBool())
        setWindowOpacity(1);
    hideOrRestoreTopLevelWindows(true);
    setWindowFlag(Qt::WindowTransparentForInput, false); // a click-through whiteboard; stays hidden
    const bool isFollowed = dropCapture();
    logging::info("The capture has ended");
    if (isFollowed)
        return;
    paintScene()->resetSurfaces();
    ThreadedWindowDetector::instance()->sleep();
    renewWindowLater();
}

bool Snipper::dropCapture()
{
    const std::shared_ptr<Capture> ended = std::exchange(m_capture, std::make_shared<Capture>());
    setRecordedWindowTitle({});
    if (ended->isGivenUp())
        ended->autoDestination.reportFailure(ended->whyGivenUp);
    if (ended->hasBegun())
        emit snipped();
    if (!ended->successor)
        return false;
    QTimer::singleShot(restartDelayMs, this, [this, ended] { start(*ended->successor, ended->autoDestination); });
    return true;
}

// Synthetic mouse events

void postSyntheticMouseEvent(QWidget *view, Qt::MouseButton button, QEvent::Type type)
{
    const QPoint globalPos = QCursor::pos();
    auto *area = qobject_cast<QAbstractScrollArea *>(view);
    auto *event = new QMouseEvent(type, view->mapFromGlobal(globalPos), globalPos, button, button, Qt::NoModifier,
                                  QPointingDevice::primaryPointingDevice());
    QCoreApplication::postEvent(area ? area->viewport() : view, event);
}

bool Snipper::postMouseEvent(Qt::MouseButton button, QEvent::Type type)
{
    const bool isSelecting = m_state == State::Hovering || m_state == State::Dragging;
    if (!m_capture->pressedButtons.testFlag(Qt::LeftButton) || m_capture->options.type != SnipType::SuperSnip ||
        !isSelecting)
        return false;
    postSyntheticMouseEvent(this, button, type);
    return true;
}

bool Snipper::postMouseMoveEvent() { return postMouseEvent(Qt::NoButton, QEvent::MouseMove); }

void Snipper::followCursor() { postMouseMoveEvent(); }
