#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "app/applog.h"
#include "app/constants.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "platform/detect/threadedwindowdetector.h"
#include "platform/grab/screengrabber.h"
#include "platform/keyboard/keyboard.h"
#include "platform/x11/eventtype.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "snipper/areamarkers.h"
#include "snipper/axisitems.h"
#include "snipper/cornertipitem.h"
#include "snipper/heldinput.h"
#include "snipper/overlayorder.h"
#include "snipper/textitems.h"
#include "snipper/windowpicker.h"
#include "ui/theme/themer.h"
#include "ui/windows/geometryguard.h"
#include "ui/windows/openwindows.h"
#include "utils/system/screens.h"
#include "utils/system/soundplayer.h"

#include <QApplication>
#include <QFontMetrics>
#include <QPainter>
#include <QResizeEvent>
#include <QTimer>

#include <cmath>
#include <xcb/xproto.h>

namespace {

constexpr Qt::WindowFlags toolbarFlags =
    Qt::SubWindow | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::NoDropShadowWindowHint;
constexpr double controlsGap = 6; // between the on-canvas buttons, the area and the toolbar

} // namespace

Snipper::Snipper(QWidget *parent)
    : PaintView(parent, true, true, true, false, toolbarFlags), m_geometryGuard(new GeometryGuard(this)),
      m_windowPicker(new WindowPicker(ThreadedWindowDetector::instance(), this)), m_heldInput(new HeldInput(this))
{
    setWindowFlags(Keyboard::instance()->captureFlags());
    setWindowTitle(windowTitleForKind(windowkind::capture));
}

Snipper::~Snipper() { logging::info("The capture window is gone"); }

// Set-up, once

void Snipper::setupPaintBar()
{
    if (!m_mask)
        setupParts();
    PaintBar *bar = paintBar();
    bar->hideDoneButton();
    connect(bar, qOverload<DestinationFlags>(&PaintBar::outputRequest), this,
            qOverload<DestinationFlags>(&Snipper::output));
    connect(bar, qOverload<const Destination &>(&PaintBar::outputRequest), this,
            qOverload<const Destination &>(&Snipper::output));
    connect(bar, &PaintBar::editToggled, this, &Snipper::setDrawing);
    connect(bar, &PaintBar::pickingColor, this, &Snipper::onChildWindowChanged);
    bar->toolBarWindow()->installEventFilter(this);
    bar->paramBarWindow()->installEventFilter(this);
}

void Snipper::setupParts()
{
    m_mask = new MaskItem(false);
    m_mask->setZValue(overlayorder::mask);
    setMaskColor(QColor(Settings::instance()->defaultValue(keys::snipMaskColor).toString())); // should another be none
    paintScene()->addItem(m_mask);
    m_markers = std::make_unique<AreaMarkers>(paintScene(), m_mask);
    createControls();
    m_tooltip = new TooltipItem(interfaceFont(1.0));
    m_tooltip->setZValue(overlayorder::tips);
    paintScene()->addItem(m_tooltip);
    setFocusPolicy(Qt::NoFocus);
    setContextMenuPolicy(Qt::PreventContextMenu);

    connectParts();
    updateBorderColor();
    auto *detector = ThreadedWindowDetector::instance();
    detector->setup();
    detector->sleep();
    m_geometryGuard->setGeometry(QRect(virtualDesktopRect().topLeft(), QSize(1, 1))); // its place between captures
    retranslateUi();
    paintDirectly();
    createWindow(); // before a capture needs it
}

void Snipper::connectParts()
{
    PaintScene *scene = paintScene();
    connect(scene, qOverload<const QString &>(&PaintScene::tooltipChanged), m_tooltip,
            qOverload<const QString &>(&TooltipItem::setText));
    connect(scene, qOverload<const QStringList &>(&PaintScene::tooltipChanged), m_tooltip,
            qOverload<const QStringList &>(&TooltipItem::setText));
    connect(this, &Snipper::cursorScenePosChanged, m_tooltip, &TooltipItem::updatePos);
    connect(this, &Snipper::snipRectChanged, scene, &PaintScene::updateTimestamp);
    connect(this, &Snipper::modifierChanged, this, &Snipper::handleModiferChange);
    connect(m_mask, &MaskItem::animationRectChanged, this, &Snipper::onMaskRectChanged);

    connect(Themer::instance(), &Themer::themeColorChanged, this, &Snipper::updateBorderColor);
    connect(Themer::instance(), &Themer::updateLanguage, this, &Snipper::retranslateUi);

    connect(OpenWindows::instance(), &OpenWindows::changed, this, &Snipper::updatePlacing);

    // The toolbar makes room while the area changes.
    connect(this, &Snipper::areaAboutToResize, this, [this] {
        m_capture->barWantedBeforeResize = isPaintBarWanted();
        if (m_capture->barWantedBeforeResize)
            hidePaintBar(false, false, true);
    });
    connect(this, &Snipper::areaResized, this, [this] {
        if (std::exchange(m_capture->barWantedBeforeResize, false))
            showPaintBar(true);
    });

    connect(ScreenGrabber::instance(), &ScreenGrabber::screenRead, this, &Snipper::takeKeysEarly);
    connect(Keyboard::instance(), &Keyboard::escapedEarly, this, &Snipper::breakOff);
    connect(Keyboard::instance(), &Keyboard::otherActivated, this, &Snipper::abortForOtherWindow);
    connect(ThreadedWindowDetector::instance(), &ThreadedWindowDetector::gotRect, this, &Snipper::handleDetectedRect);
    connect(m_windowPicker, &WindowPicker::found, this, &Snipper::showPickedArea);
    connect(m_windowPicker, &WindowPicker::foundFirstArea, this, &Snipper::showFirstArea);
    connect(m_windowPicker, &WindowPicker::due, this, &Snipper::updateWindowPicker);
    connect(m_windowPicker, &WindowPicker::clickAnswered, this, &Snipper::finishClick);
    connect(&m_history, &SnipHistory::requested, this, &Snipper::reopen);
    connect(BarcodeDecoder::instance(), &BarcodeDecoder::newResult, this, &Snipper::handleDecodedResult);
}

void Snipper::createControls()
{
    m_controls = new AreaControls(paintScene());
    m_controls->setZValue(overlayorder::controls);
    connect(m_controls, &ButtonContainerItem::geometryChanged, this, &Snipper::updateShownBars);
    connect(m_controls->resolution, &ResolutionButton::pressed, this, &Snipper::showSizeDialog);
    connect(m_controls->pixelUnit, &PixelUnitButton::pressed, this, &Snipper::showResolutionUnitMenu);
    connect(m_controls->roundedCorner, &RoundedCornerButton::toggled, this, &Snipper::enableRoundedCorner);
    connect(m_controls->cornerRadius, &PlusMinusButton::valueChanged, this, &Snipper::setCornerRadius);
    connect(m_controls->lockAspectRatio, &LockAspectRatioButton::pressed, this, &Snipper::toggleAspectRatio);
    connect(m_controls->refresh, &RefreshButton::pressed, this, &Snipper::startRefreshingScreen);
    connect(m_controls->barcode, &BarcodeButton::hovered, this, &Snipper::showBarcodeMask);
    connect(m_controls->barcode, &BarcodeButton::pressed, this, &Snipper::closeWithoutOutput);
    connect(this, &Snipper::modifierChanged, m_controls->barcode, &BarcodeButton::handleModiferChange);
}

void Snipper::createStats()
{
    constexpr double fontFactor = 2.0;
    m_stats = new StatsItem(interfaceFont(fontFactor));
    m_stats->setZValue(overlayorder::tips);
    paintScene()->addItem(m_stats);
    connect(paintScene(), &QGraphicsScene::changed, this, &Snipper::updateStats);
}

void Snipper::retranslateUi() { m_controls->retranslateUi(m_aspectRatio != 0); }

void Snipper::setSoundFile(const QString &pattern) { m_settings.soundFile = soundPath(pattern); }

// The first picture of the overlays finds the fonts loaded.
void Snipper::preloadFonts()
{
    for (const QFont &font : {interfaceFont(1.0), monospaceFont(1.0)})
        QFontMetrics(font).height();
}

void Snipper::applyScreenshot(bool clearItems)
{
    paintScene()->setBackgroundPixmap(m_capture->screenshot, clearItems);
    clearDecodedResult(); // of the former picture
    updateBarcodeDetection();
    updateViewRect(m_capture->desktopRect);
}

// Toolbar and on-canvas buttons

void Snipper::maybeShowPaintBar(bool animation)
{
    const SnipType type = m_capture->options.type;
    if (type != SnipType::ColorPicking && type != SnipType::BarcodeScan && !m_capture->isQuickSuperSnip())
        showPaintBar(animation);
}

void Snipper::doShowPaintBar(bool animation)
{
    updateBars();
    paintBar()->show(animation);
    paintBar()->raiseBars();
    const bool hasDefaultShape =
        m_settings.defaultShape >= int(::Shape::RectEllipse) && m_settings.defaultShape <= int(::Shape::Magnifier);
    if (m_capture->historyPosition == 0 && paintBar()->currentShape() == ::Shape::NoShape && hasDefaultShape)
        paintBar()->setShape(m_settings.defaultShape);
    getColorPicker()->raise();
    if (areControlsTiedToToolbar())
        m_controls->show();
}

void Snipper::doHidePaintBar(bool reset, bool animation)
{
    paintBar()->hideBars(reset, animation);
    if (areControlsTiedToToolbar())
        m_controls->hide();
}

bool Snipper::areControlsTiedToToolbar() const
{
    const bool isFree = m_state == State::Hovering || m_state == State::Dragging || m_state == State::Refreshing;
    return !isFree && !m_capture->isWhiteboard();
}

void Snipper::updateBars()
{
    const double marker = std::ceil(m_markers->radiusAt(m_capture->area.bottomRight()));
    const int gap = qMax(int(marker) + scaled(2), scaled(controlsGap));
    paintBar()->updatePaintRect(m_capture->area, borderWidth(), gap, controlsGeometry());
}

// Hidden ones get their place when they are shown.
void Snipper::updateShownBars()
{
    if (paintBar()->isShown())
        updateBars();
}

// Hints under the pointer aren't shown anyway.
QRect Snipper::hintsGeometry() const
{
    const QRect hints = m_cornerTips ? m_cornerTips->place() : QRect();
    return hints.contains(m_capture->cursorPos) ? QRect() : hints;
}

QRect Snipper::controlsGeometry() const
{
    const QRect geometry = m_controls->globalGeometry();
    return geometry.isValid() ? geometry.adjusted(0, 0, scaled(controlsGap), 0) : QRect();
}

// The click that closes the menu isn't one on the area.
void Snipper::showResolutionUnitMenu()
{
    const std::weak_ptr<Capture> capture = m_capture;
    onChildWindowChanged(true);
    setIgnoreNextClick();
    m_controls->pixelUnit->showMenu();
    if (!isCurrent(capture))
        return; // ended meanwhile
    onChildWindowChanged(false);
    QTimer::singleShot(0, this, &Snipper::resetClickIgnorance);
}

// Colour picker and pictures

bool Snipper::wantsColorPicker() const
{
    const bool isOnButton = m_controls->isVisible() && m_controls->hoveredButton();
    if (!hasFocus() || m_capture->childWindowCount > 0 || paintBar()->containsCursor() || !m_capture->area.isValid() ||
        m_capture->options.type == SnipType::TransparentWhiteboard || isOnButton)
        return false;
    if (m_capture->guideToggle && m_capture->options.type != SnipType::SuperSnip)
        return true;
    if (!m_capture->magnifierEnabled)
        return false;
    switch (m_state) {
    case State::Hovering:
    case State::Dragging:
        return true;
    case State::Drawing:
        return m_capture->resizeType <= AnchorPos::Left && m_capture->pressedButtons.testFlag(Qt::LeftButton);
    case State::Selected:
        return m_capture->area.contains(m_capture->cursorPos);
    case State::Adjusting:
        return m_capture->resizeType != AnchorPos::Move;
    default:
        return false;
    }
}

void Snipper::updateColorPicker(bool force)
{
    ColorPicker *picker = getColorPicker();
    if (!picker->isVisible())
        picker->showFor(this);
    else if (force)
        picker->refresh();
}

// Shows what the display flags of the scene allow at that moment.
QPixmap Snipper::grabRegion(const QRect &rect)
{
    const QRect region = rect.isValid() ? rect : m_capture->area;
    if (!region.isValid())
        return {};
    if (m_state == State::Idle)
        return ScreenGrabber::instance()->grab(region);
    return QPixmap::fromImage(renderRegion(region), Qt::NoOpaqueDetection);
}

// Events of the window

bool Snipper::nativeEvent(const QByteArray &eventType, void *message, qintptr *result)
{
    const auto *event = static_cast<xcb_generic_event_t *>(message);
    if (eventType != "xcb_generic_event_t" || x11EventType(event) != XCB_CONFIGURE_NOTIFY || m_state == State::Idle)
        return PaintView::nativeEvent(eventType, message, result);

    const auto *change = static_cast<xcb_configure_notify_event_t *>(message);
    const QRect geometry(change->x, change->y, change->width, change->height);
    const QRect expected(m_capture->windowRect.topLeft() * appDevicePixelRatio,
                         m_capture->windowRect.size() * appDevicePixelRatio);
    if (change->window != internalWinId() || change->width == 1 || geometry == expected)
        return PaintView::nativeEvent(eventType, message, result);
    moveResizeNativeWindow(this, expected);
    return true;
}

void Snipper::resizeEvent(QResizeEvent *event)
{
    updateViewRect(geometry());
    PaintView::resizeEvent(event);
}

// Shortly after the start other windows may still push themselves to the front.
void Snipper::leaveEvent(QEvent *event)
{
    constexpr int settlingMs = 2000;
    if (m_capture->sinceStart.isValid() && m_capture->sinceStart.elapsed() <= settlingMs &&
        !QApplication::activePopupWidget()) {
        raise();
        getColorPicker()->raise();
    }
    PaintView::leaveEvent(event);
}

void Snipper::paintEvent(QPaintEvent *event)
{
    PaintView::paintEvent(event);
    emit painted();
}

void Snipper::drawBackground(QPainter *painter, const QRectF &rect)
{
    if (m_state != State::Idle)
        PaintView::drawBackground(painter, rect);
}

// Settings that others keep

QColor Snipper::borderColor() const { return m_mask->borderColor; }

QColor Snipper::maskColor() const { return m_mask->maskColor; }

QColor Snipper::anchorBorderColor() const { return Themer::markerBorderColor(); }

void Snipper::setAnchorBorderColor(const QColor &color) { Themer::setMarkerBorderColor(color); }

int Snipper::borderWidth() const { return m_mask->borderWidth; }

bool Snipper::isMaskInMagnifier() const { return m_mask->maskInMagnifier; }

bool Snipper::isBorderInMagnifier() const { return m_mask->borderInMagnifier; }
