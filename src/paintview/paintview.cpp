#include "paintview/paintview.h"

#include "annotate/paintscene.h"
#include "paintbar/paintbar.h"
#include "paintview/canvasviewport.h"
#include "paintview/colorpicker.h"
#include "platform/x11/resolvedkey.h"
#include "platform/x11/x11helpers.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/windows/openwindows.h"
#include "utils/images/imagedecoration.h"
#include "utils/system/desktoplayout.h"
#include "utils/system/session.h"

#include <QApplication>
#include <QFocusEvent>
#include <QGraphicsItem>
#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>
#include <QThread>
#include <QTimer>
#include <QWindow>

#include <algorithm>
#include <functional>
#include <utility>

namespace {

QPointer<PaintView> primaryView;
// Their toolbars come back when the primary view has gone.
QList<QPointer<PaintView>> viewsWithDeferredPaintBar;
QPointer<ColorPicker> colorPicker; // may lie in a view and go with it

} // namespace

PaintView::PaintView(QWidget *parent, bool translucent, bool primary, bool unclipped, bool scrollBars,
                     Qt::WindowFlags toolbarFlags)
    : SceneView(parent), m_toolbarFlags(toolbarFlags), m_paintScene(new PaintScene(this, unclipped)),
      m_viewport(new CanvasViewport), m_primary(primary)
{
    setViewport(m_viewport);
    if (!scrollBars) {
        setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
        setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    }
    setScene(m_paintScene);
    setAttribute(Qt::WA_TranslucentBackground, translucent);
    if (translucent) {
        QPalette transparent = palette();
        transparent.setBrush(QPalette::Base, Qt::transparent);
        setPalette(transparent);
    }
    if (primary)
        primaryView = this;
    constexpr int shortestRest = 300; // ms
    m_mouseRest.setSingleShot(true);
    m_mouseRest.setInterval(shortestRest);
    connect(&m_mouseRest, &QTimer::timeout, this, &PaintView::leaveRestingMouse);
    connect(DesktopLayout::instance(), &DesktopLayout::scaleChanged, this, [this] {
        m_isPaintBarOutdated = m_paintBar;
        renewPaintBarSoon();
    });
    connect(OpenWindows::instance(), &OpenWindows::changed, this, &PaintView::renewPaintBarSoon);
}

PaintView::~PaintView()
{
    OpenWindows::instance()->disconnect(this); // its own ones are still to go
}

// The toolbar

void PaintView::makePaintBarLater() { m_makesPaintBarLater = true; }

PaintBar *PaintView::paintBar() const
{
    if (!m_paintBar)
        const_cast<PaintView *>(this)->makePaintBar();
    return m_paintBar;
}

void PaintView::makePaintBar()
{
    // Else the framework gives bars inside windows of their own, which the viewport can't paint.
    const bool isDirect = testAttribute(Qt::WA_PaintOnScreen);
    setAttribute(Qt::WA_PaintOnScreen, false);
    m_paintBar = new PaintBar(this, m_toolbarFlags);
    setAttribute(Qt::WA_PaintOnScreen, isDirect);
    if (const auto memory = std::move(m_toolMemory))
        m_paintBar->takeMemory(*memory);
    m_paintBar->enableUndo(m_paintScene->canUndo());
    m_paintBar->enableRedo(m_paintScene->canRedo());
    connectToolbar();
    if (m_isSetUp)
        setupPaintBar();
}

void PaintView::renewPaintBarSoon()
{
    if (m_isPaintBarOutdated)
        QTimer::singleShot(0, this, &PaintView::renewPaintBar);
}

// Not while somebody uses it: a running capture keeps its own, and a dialog or menu may belong to it.
void PaintView::renewPaintBar()
{
    const bool isInUse = (m_primary && isVisible()) || QApplication::activeModalWidget() ||
                         QApplication::activePopupWidget() || QThread::currentThread()->loopLevel() > 1;
    if (isInUse || !std::exchange(m_isPaintBarOutdated, false))
        return;
    const bool isWanted = m_paintBar->isWanted;
    m_toolMemory = std::make_unique<ToolMemory>(m_paintBar->memory());
    const QWidgetList bars{m_paintBar->toolBarWindow(), m_paintBar->paramBarWindow()};
    delete std::exchange(m_paintBar, nullptr);
    qDeleteAll(bars);
    if (isWanted)
        showPaintBar(false);
    else if (!m_makesPaintBarLater)
        makePaintBar();
}

ToolMemory PaintView::toolMemory() const
{
    if (m_paintBar)
        return m_paintBar->memory();
    return m_toolMemory ? *m_toolMemory : defaultToolMemory();
}

void PaintView::setToolMemory(const ToolMemory &memory)
{
    if (m_paintBar || memory.currentTool != ::Shape::NoShape)
        paintBar()->takeMemory(memory);
    else
        m_toolMemory = std::make_unique<ToolMemory>(memory);
}

// All that goes from the toolbar into the picture
void PaintView::connectToolbar()
{
    const PaintBar *bar = m_paintBar;
    PaintScene *scene = m_paintScene;
    connect(bar, &PaintBar::shapeAboutToChange, scene, &PaintScene::onShapeAboutToChangeTo);
    connect(bar, &PaintBar::shapeChanged, scene, &PaintScene::onShapeChanged);
    connect(bar, &PaintBar::colorChanged, scene, &PaintScene::setColor);
    connect(bar, &PaintBar::backgroundColorChanged, scene, &PaintScene::setBackgroundColor);
    connect(bar, &PaintBar::outlineColorChanged, scene, &PaintScene::setOutlineColor);
    connect(bar, &PaintBar::outlineWidthChanged, scene, &PaintScene::setOutlineWidth);
    connect(bar, &PaintBar::penStyleChanged, scene, &PaintScene::setPenStyle);
    connect(bar, &PaintBar::penSlotChanged, scene, &PaintScene::setPenSlot);
    connect(bar, &PaintBar::penWidthChanged, scene, &PaintScene::setPenWidth);
    connect(bar, &PaintBar::penRadiusChanged, scene, &PaintScene::setPenRadius);
    connect(bar, &PaintBar::shapeStylesChanged, scene, &PaintScene::setShapeStyles);
    connect(bar, &PaintBar::subShapeChanged, scene, &PaintScene::setSubShape);
    connect(bar, &PaintBar::fontChanged, scene, &PaintScene::setFont);
    connect(bar, &PaintBar::shapeFlagsChanged, scene, &PaintScene::setShapeFlags);
    connect(bar, &PaintBar::fillModeChanged, scene, &PaintScene::setFillMode);
    connect(bar, &PaintBar::outlineModeChanged, scene, &PaintScene::setOutlineMode);
    connect(bar, &PaintBar::effectChanged, scene, &PaintScene::setEffect);
    connect(bar, &PaintBar::effectLevelChanged, scene,
            [scene](int level) { scene->setEffectLevel(scene->effectLevelToPixels(level)); });
    connect(bar, &PaintBar::undoClicked, scene, &PaintScene::onUndo);
    connect(bar, &PaintBar::redoClicked, scene, &PaintScene::onRedo);
    connect(scene, &PaintScene::canUndoChanged, bar, &PaintBar::enableUndo);
    connect(scene, &PaintScene::canRedoChanged, bar, &PaintBar::enableRedo);
    connect(this, &PaintView::focusLost, bar, &PaintBar::updateShiftIcons);
}

ToolBox *PaintView::toolBox() const { return m_paintBar; }

ToolBox *PaintView::neededToolBox() { return paintBar(); }

bool PaintView::isPaintBarWanted() const { return m_paintBar && m_paintBar->isWanted; }

bool PaintView::isPaintBarShown() const { return m_paintBar && m_paintBar->isShown(); }

bool PaintView::isColorPickerShown() const { return isColorPickerVisible(); }

void PaintView::setupView()
{
    setOptimizationFlag(DontSavePainterState);
    setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    setTransformationAnchor(AnchorUnderMouse);
    setFrameShape(QFrame::NoFrame);
    setAttribute(Qt::WA_InputMethodEnabled);
    setAttribute(Qt::WA_NoSystemBackground);
    if (!m_makesPaintBarLater)
        paintBar();
    m_isSetUp = true;
    if (m_paintBar)
        setupPaintBar();
    if (!windowFlags().testFlag(Qt::X11BypassWindowManagerHint))
        return;
    installEventFilter(this);
    connect(OpenWindows::instance(), &OpenWindows::changed, this, &PaintView::makeRoomForWindows);
    applyInputExclusion();
}

void PaintView::setOpacity(double opacity)
{
    m_opacity = opacity;
    update();
}

// Keeps both scroll bars where the current transform needs them.
void PaintView::resetScrollBars()
{
    const QTransform scroll = transform().inverted() * viewportTransform();
    const int x = horizontalScrollBar()->value() + qRound(scroll.dx());
    const int y = verticalScrollBar()->value() + qRound(scroll.dy());
    horizontalScrollBar()->setRange(x, x);
    verticalScrollBar()->setRange(y, y);
}

void PaintView::togglePaintBar()
{
    if (isPaintBarShown())
        hidePaintBar(false, true, false);
    else
        showPaintBar(true);
}

void PaintView::showPaintBar(bool animation)
{
    paintBar()->isWanted = true;
    doShowPaintBar(animation);
}

void PaintView::hidePaintBar(bool reset, bool animation, bool temporary)
{
    if (!m_paintBar)
        return;
    if (temporary) {
        m_paintBar->hideBars(reset, animation);
        return;
    }
    m_paintBar->isWanted = false;
    doHidePaintBar(reset, animation);
}

void PaintView::toggleAnnotations()
{
    m_paintScene->setDisplayFlags(m_paintScene->displayFlags() ^ PaintScene::ShowAnnotations);
    m_paintScene->update();
}

void PaintView::forwardKeyPress(QKeyEvent *event)
{
    QCoreApplication::sendEvent(m_paintScene, event);
    m_lastPressedKey = resolvedKey(event);
}

// Modifiers

void PaintView::updateModifier(int key, bool pressed, quint64 time)
{
    if (pressed)
        m_lastPressedKey = 0; // until it is forwarded: a drag or a binding may take the key
    Qt::KeyboardModifier modifier = Qt::NoModifier;
    switch (key) {
    case Qt::Key_Shift:
        modifier = Qt::ShiftModifier;
        break;
    case Qt::Key_Control:
        modifier = Qt::ControlModifier;
        m_lastCtrlTime = quint32(time);
        break;
    case Qt::Key_Meta:
        modifier = Qt::MetaModifier;
        break;
    case Qt::Key_Alt:
        modifier = Qt::AltModifier;
        break;
    default:
        return;
    }
    m_heldModifiers.setFlag(modifier, pressed);
    emit modifierChanged(modifier, pressed);
}

void PaintView::resetModifiers()
{
    const Qt::KeyboardModifiers held = std::exchange(m_heldModifiers, Qt::NoModifier);
    for (const auto modifier : {Qt::ControlModifier, Qt::ShiftModifier, Qt::AltModifier, Qt::MetaModifier}) {
        if (held.testFlag(modifier))
            emit modifierChanged(modifier, false);
    }
}

bool PaintView::isCtrlCTooSoon(quint64 time) const
{
    const quint32 minimum = Settings::instance()->value(keys::snipCtrlCMinInterval).toUInt();
    const bool isTimeKnown = time != 0; // not of keys that an input method has passed on
    return isTimeKnown && m_lastCtrlTime && quint32(time) - *m_lastCtrlTime < minimum;
}

// Painting

void PaintView::paintDirectly()
{
    const bool hasBarsInside = !(m_toolbarFlags & Qt::Window);
    if (SharedCanvas::instance()->isAvailable())
        m_viewport->paintDirectly(hasBarsInside);
}

bool PaintView::isPaintedDirectly() const { return m_viewport->isPaintedDirectly(); }

// Annotations may be composed as a whole, whatever is shown of them.
void PaintView::paintEvent(QPaintEvent *event)
{
    m_viewport->paint(event->region(), !m_paintScene->paintItems().isEmpty(), [this](const QRegion &region) {
        QPaintEvent part(region);
        SceneView::paintEvent(&part);
    });
}

// An item that has moved or shrunk has its former place repainted by a posted call. Painting makes the scene forget
// that place, so the call must come first.
bool PaintView::viewportEvent(QEvent *event)
{
    if (event->type() == QEvent::UpdateRequest)
        QCoreApplication::sendPostedEvents(m_paintScene, QEvent::MetaCall);
    if (m_primary && event->isPointerEvent())
        grabMovingMouse();
    return SceneView::viewportEvent(event);
}

bool PaintView::nativeEvent(const QByteArray &eventType, void *message, qintptr *result)
{
    if (eventType == "xcb_generic_event_t" && m_viewport->isKnownExposure(message))
        return true;
    return SceneView::nativeEvent(eventType, message, result);
}

bool PaintView::event(QEvent *event)
{
    if (event->type() == QEvent::FocusOut)
        m_keyRepeat.clear();
    if (event->type() == QEvent::Hide)
        renewPaintBarSoon();
    if (event->type() == QEvent::Show)
        QTimer::singleShot(0, this, &PaintView::repeatShape);
    QPoint offset;
    if (event->type() == QEvent::Paint && m_viewport->isPaintedDirectly() && !redirected(&offset)) { // else a picture
        m_viewport->expose(static_cast<QPaintEvent *>(event)->region());
        return true;
    }
    if (event->type() == QEvent::UpdateRequest)
        QCoreApplication::sendPostedEvents(m_paintScene, QEvent::MetaCall); // as for the viewport
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::KeyRelease) {
        const bool isHandled = SceneView::event(event);
        if (event->type() == QEvent::Move || event->type() == QEvent::Resize)
            applyInputExclusion();
        return isHandled;
    }

    // Keys that are held do different things than keys that are pressed again and again.
    auto *key = static_cast<QKeyEvent *>(event);
    if (!m_keyRepeat.isRepeat(key) || key->isAutoRepeat())
        return SceneView::event(event);
    QKeyEvent repeat(key->type(), key->key(), key->modifiers(), key->nativeScanCode(), key->nativeVirtualKey(),
                     key->nativeModifiers(), key->text(), true, ushort(key->count()), key->device());
    repeat.setTimestamp(key->timestamp());
    const bool isHandled = SceneView::event(&repeat);
    event->setAccepted(repeat.isAccepted());
    return isHandled;
}

// The mouse

void PaintView::enableMouseGrab()
{
    if (!m_mouseGrabbed && windowHandle())
        m_mouseGrabbed = windowHandle()->setMouseGrabEnabled(true);
}

void PaintView::disableMouseGrab()
{
    if (m_mouseGrabbed && windowHandle())
        m_mouseGrabbed = !windowHandle()->setMouseGrabEnabled(false);
}

// On X11 no screen can be locked while a program has grabbed the mouse. So it is free whenever it rests.
void PaintView::grabMovingMouse()
{
    if (!isActiveWindow() || !windowFlags().testFlag(Qt::X11BypassWindowManagerHint))
        return;
    enableMouseGrab();
    m_mouseRest.start();
}

void PaintView::leaveRestingMouse()
{
    if (!QGuiApplication::mouseButtons() && !QApplication::activePopupWidget()) // else the menu would lose it
        disableMouseGrab();
}

// Other windows of the program, over which this one lies when no window manager controls it

bool PaintView::eventFilter(QObject *watched, QEvent *event)
{
    if (watched == this) {
        if (m_primary)
            filterPrimaryEvent(event);
        if (isVisible())
            filterOwnEvent(event);
    }
    return SceneView::eventFilter(watched, event);
}

void PaintView::filterPrimaryEvent(QEvent *event)
{
    if (event->type() == QEvent::WindowActivate) {
        grabMovingMouse();
    } else if (event->type() == QEvent::WindowDeactivate) {
        disableMouseGrab();
    } else if (event->type() == QEvent::Hide) {
        for (const QPointer<PaintView> &view : std::exchange(viewsWithDeferredPaintBar, {})) {
            if (view && view->isVisible())
                view->m_paintBar->show(false);
        }
    }
}

void PaintView::filterOwnEvent(QEvent *event)
{
    if (event->type() == QEvent::WindowBlocked) {
        hidePaintBarForDialog();
    } else if (event->type() == QEvent::WindowUnblocked) {
        returnPaintBar();
    }
}

void PaintView::makeRoomForWindows()
{
    applyInputExclusion();
    if (m_primary || !isVisible() || !isPaintBarWanted() || QApplication::activeModalWidget())
        return;
    const QList<OpenWindows::Area> &windows = OpenWindows::instance()->areas();
    const auto active = std::find_if(windows.cbegin(), windows.cend(), std::mem_fn(&OpenWindows::Area::isActive));
    const QList<QRect> bars = m_paintBar->barGeometries();
    if (active == windows.cend())
        returnPaintBar();
    else if (std::any_of(bars.cbegin(), bars.cend(), [&](const QRect &bar) { return bar.intersects(active->rect); }))
        hidePaintBarForDialog();
}

void PaintView::hidePaintBarForDialog()
{
    if (!isPaintBarShown())
        return;
    m_paintBarHiddenForDialog = true;
    m_paintBar->hideBars(false, false);
}

void PaintView::returnPaintBar()
{
    if (!std::exchange(m_paintBarHiddenForDialog, false) || !isPaintBarWanted())
        return;
    if (!primaryView || primaryView == this || !primaryView->isVisible())
        m_paintBar->show(false);
    else if (!viewsWithDeferredPaintBar.contains(this))
        viewsWithDeferredPaintBar.append(this);
}

// Sight and clicks go through this window where it would cover another one of the program. The capture leaves open only
// what belongs to it.
void PaintView::applyInputExclusion()
{
    const bool isUnmanaged = windowFlags().testFlag(Qt::X11BypassWindowManagerHint);
    const QList<OpenWindows::Area> windows =
        isUnmanaged ? OpenWindows::instance()->areas() : QList<OpenWindows::Area>();
    if (windows.isEmpty() && m_holes.isEmpty())
        return;
    QList<QRectF> holesInScene;
    m_holes = {};
    for (const OpenWindows::Area &window : windows) {
        const QRect local(mapFromGlobal(window.rect.topLeft()), window.rect.size());
        if ((m_primary && !window.isModal) || !local.intersects(rect()))
            continue;
        m_holes += local;
        holesInScene << mapToScene(local).boundingRect();
    }
    if (!isWaylandSession()) {
        updateShape();
        return;
    }
    m_paintScene->setViewRects(holesInScene); // not all compositors there know shapes
    if (!isTransparentForInput(this))
        setWindowInputRegion(this, rect(), m_holes);
}

void PaintView::updateShape()
{
    const QRegion former = mask();
    const QRegion seen = opaqueArea() - (isWaylandSession() ? QRegion() : m_holes);
    // A window that loses its shape while it is shown keeps its holes with some compositors.
    if (seen == QRegion(rect()) && (mask().isEmpty() || !isVisible()))
        clearMask();
    else
        setMask(seen.isEmpty() ? QRegion(-1, -1, 1, 1) : seen); // an empty one would be none
    if (!isVisible() && mask() != former)
        m_isShapeUnseen = true;
}

// Some compositors overlook the shape that a hidden window gets, and show it in the former one.
void PaintView::repeatShape()
{
    if (!isVisible() || !std::exchange(m_isShapeUnseen, false))
        return;
    if (mask().isEmpty())
        setMask(QRegion(rect()));
    else
        windowHandle()->setMask(mask()); // the widget has it already
}

void PaintView::resizeEvent(QResizeEvent *event)
{
    SceneView::resizeEvent(event);
    updateShape();
}

// The layer below the image

void PaintView::drawBackgroundLayer(QPainter *painter, const QRectF &rect)
{
    constexpr double boardCell = 20;
    painter->save();
    painter->setClipRect(paintAreaInScene());
    switch (m_backgroundMode) {
    case 1:
        painter->fillRect(rect, QColor(0, 0, 0, 1)); // just enough to take clicks
        break;
    case 2:
    case 3:
        painter->fillRect(rect, checkerBoardPixmap(scaled(boardCell), m_backgroundMode == 2));
        break;
    case 4:
        painter->fillRect(rect, m_backgroundColor);
        break;
    default:
        break;
    }
    painter->restore();
}

void PaintView::drawBackground(QPainter *painter, const QRectF &rect)
{
    drawBackgroundLayer(painter, rect);
    SceneView::drawBackground(painter, rect);
}

void PaintView::keyReleaseEvent(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    if (isColorPickerVisible() && key == m_lastPressedKey) { // no other key in between
        if (key == Qt::Key_Shift)
            getColorPicker()->switchColovValue();
        else if (key == Qt::Key_Control)
            getColorPicker()->pickNextSubPixel();
    }
    SceneView::keyReleaseEvent(event);
}

// Ctrl has another meaning on annotations than in other scenes.

void PaintView::mousePressEvent(QMouseEvent *event)
{
    event->setModifiers(event->modifiers() & ~Qt::ControlModifier);
    SceneView::mousePressEvent(event);
}

void PaintView::mouseReleaseEvent(QMouseEvent *event)
{
    event->setModifiers(event->modifiers() & ~Qt::ControlModifier);
    SceneView::mouseReleaseEvent(event);
}

// The click goes on to it: in a text it sets the caret.
void PaintView::clickAnnotation(const QPoint &pos)
{
    if (!paintScene()->pickItemAt(mapToScene(pos)))
        return;
    const QPoint globalPos = mapToGlobal(pos);
    QMouseEvent press(QEvent::MouseButtonPress, pos, globalPos, Qt::LeftButton, Qt::LeftButton, {});
    PaintView::mousePressEvent(&press);
    QMouseEvent release(QEvent::MouseButtonRelease, pos, globalPos, Qt::LeftButton, {}, {});
    PaintView::mouseReleaseEvent(&release);
}

void PaintView::focusOutEvent(QFocusEvent *event)
{
    SceneView::focusOutEvent(event);
    emit focusLost();
}

void PaintView::setColorFromColorPicker() { paintBar()->setColorWithAutoAlpha(getColorPicker()->color()); }

PaintView *viewOf(const QGraphicsItem *item)
{
    const auto *paintScene = qobject_cast<const PaintScene *>(item->scene());
    return paintScene ? qobject_cast<PaintView *>(paintScene->view()) : nullptr;
}

ColorPicker *getColorPicker()
{
    if (!colorPicker) {
        constexpr double fontFactor = 0.9;
        colorPicker = new ColorPicker(nullptr, monospaceFont(fontFactor), interfaceFont(fontFactor));
        qAddPostRoutine([] { delete colorPicker; }); // no window outlives the application
    }
    return colorPicker;
}

bool isColorPickerVisible() { return colorPicker && colorPicker->isVisible(); }

QFont monospaceFont(double factor)
{
    constexpr double pointSize = 12;
    QFont font(QStringLiteral("Consolas"), qRound(pointSize * factor));
    font.setStyleHint(QFont::Monospace);
    return font;
}

QFont interfaceFont(double factor)
{
    constexpr double pointSize = 12;
    QFont font;
    font.fromString(Settings::instance()->defaultValue(keys::interfaceFont).toString());
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferQuality | QFont::PreferAntialias));
    font.setPointSizeF(pointSize);
    static const double ratio = QFontMetricsF(monospaceFont(1.0)).height() / QFontMetricsF(font).height();
    font.setPointSize(qRound(ratio * pointSize * factor));
    return font;
}

SceneDisplayFlagsGuard::SceneDisplayFlagsGuard(const PaintView *view, int flags)
    : m_scene(view->paintScene()), m_formerFlags(m_scene->displayFlags())
{
    m_scene->setDisplayFlags(flags);
}

SceneDisplayFlagsGuard::~SceneDisplayFlagsGuard() { m_scene->setDisplayFlags(m_formerFlags); }
