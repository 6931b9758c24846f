#include "paster/paster.h"

#include "annotate/paintscene.h"
#include "app/constants.h"
#include "paintbar/paintbar.h"
#include "paintview/colorpicker.h"
#include "paintview/maskitem.h"
#include "paster/magneticwindow.h"
#include "paster/pasteroptions.h"
#include "paster/placekeeper.h"
#include "platform/keyboard/keyboard.h"
#include "platform/services/virtualdesktop.h"
#include "platform/services/windowroles.h"
#include "platform/x11/resolvedkey.h"
#include "platform/x11/x11helpers.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/theme/themer.h"
#include "ui/windows/openwindows.h"
#include "utils/system/mimemap.h"

#include <QCoreApplication>
#include <QFocusEvent>
#include <QGestureEvent>
#include <QKeyEvent>
#include <QPaintEvent>
#include <QPinchGesture>

#include <algorithm>
#include <cmath>

namespace {

constexpr Qt::WindowFlags unmanagedOnTop =
    Qt::X11BypassWindowManagerHint | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint | Qt::NoDropShadowWindowHint;
constexpr int surfaceLifetime = 120000; // ms

double snappedZoom(double zoom)
{
    constexpr double nearby = 0.02;
    for (const double usual : {0.3333, 0.5, 1.0, 1.5, 2.0, 2.5, 3.0}) {
        if (std::abs(zoom - usual) < nearby)
            return usual;
    }
    return zoom;
}

} // namespace

Paster::Paster(QWidget *parent, const CV::PasterOptions &options, const QString &folder)
    : PaintView(parent, true, false, false, false, Qt::Tool | unmanagedOnTop), m_folder(folder)
{
    setWindowFlags(Keyboard::instance()->pinFlags(true));
    setAttribute(Qt::WA_TranslucentBackground, isCompositingActive()); // else it would only take time
    setWindowTitle(windowTitleForKind(windowkind::pinned));
    m_pin.shadowShown = options.shadow;
    m_pin.ignoreFormat = options.ignoreFormat;
    m_pin.smoothScaling = options.smoothScaling;
    m_pin.backgroundMode = options.backgroundMode;
    m_pin.backgroundColor = options.backgroundColor;
    if (!options.onAllDesktops)
        m_pin.desktopNumber = VirtualDesktop::instance()->currentDesktop();

    WindowRoles::instance()->leaveOutOfTaskbar(this);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAcceptDrops(true);
    viewport()->setMouseTracking(true);
    grabGesture(Qt::PinchGesture);
    setMaximumSize(pinGeometry().maxWindowSize());
    connectParts();
    makePaintBarLater(); // most pins are only looked at
    new MagneticWindow(this, Qt::ShiftModifier);
    m_placeKeeper = new PlaceKeeper(this);
    paintDirectly();
}

Paster::~Paster()
{
    selectedWindows.setSelected(this, false);
    if (lastTouched == this)
        lastTouched = nullptr;
    if (isColorPickerVisible())
        getColorPicker()->hide();
}

void Paster::connectParts()
{
    connect(Themer::instance(), &Themer::shadowColorChanged, this, [this] { viewport()->update(); });
    connect(Themer::instance(), &Themer::updateLanguage, this, &Paster::retranslateUi);
    connect(OpenWindows::instance(), &OpenWindows::changed, this, &Paster::updatePlacing);
    connect(this, &PaintView::modifierChanged, this, &Paster::handleModiferChange);
    connect(PasterController::instance(), &PasterController::queryAll, this,
            [this](std::set<Paster *> &all) { all.insert(this); });
    connect(PasterOptions::instance(), &PasterOptions::maxImageSizeChanged, this, [this] {
        const QSize maximum = pinGeometry().maxWindowSize();
        if (maximum == maximumSize())
            return;
        setZoom(m_pin.zoom);
        setMaximumSize(maximum);
    });
    connect(this, &Paster::imageChanged, this,
            [this] { setPicture(m_image.isNull() ? PinPicture() : PinPicture::of(m_image)); });
    connect(this, &Paster::imageChanged, this, qOverload<>(&Paster::reset));
    connect(this, &Paster::rotationChanged, this, &Paster::updateMinSize);
    connect(this, &Paster::shadowToggled, this, &Paster::updateMinSize);
    connect(this, &Paster::rotationChanged, this, &Paster::updateTransform);
    connect(this, &Paster::mirroringChanged, this, &Paster::updateTransform);
    connect(this, &Paster::stateChanged, this, &Paster::touch);
    connect(paintScene(), &PaintScene::paintChanged, this, &Paster::clicked);
    connect(paintScene(), &PaintScene::paintChanged, this, [this] {
        if (!m_loading)
            emit drawn();
    });
    paintScene()->scheduleResetSurfaces(surfaceLifetime);
}

void Paster::setupPaintBar()
{
    PaintBar *bar = paintBar();
    bar->useAvailableGeometry = true;
    for (QWidget *window : {bar->toolBarWindow(), bar->paramBarWindow()})
        WindowRoles::instance()->stackToolBar(window, m_pin.topmost);
    bar->hideCancelButton();
    bar->hidePinButton();
    connect(bar, qOverload<DestinationFlags>(&PaintBar::outputRequest), this,
            qOverload<DestinationFlags>(&Paster::output));
    connect(bar, qOverload<const Destination &>(&PaintBar::outputRequest), this,
            qOverload<const Destination &>(&Paster::output));
    connect(bar, &PaintBar::editToggled, this, &Paster::setEditing);
    connect(bar, &PaintBar::paintBoardChanged, this, &Paster::clicked);
    connect(bar, &PaintBar::parameterChanged, this, &Paster::clicked);
}

// Look

void Paster::showShadow(bool b)
{
    if (b == m_pin.shadowShown && !m_loading)
        return;
    m_pin.shadowShown = b;
    updateShape();
    viewport()->update();
    emit shadowToggled();
    emit stateChanged(false);
}

void Paster::enableSmoothScaling(bool b)
{
    if (b == m_pin.smoothScaling)
        return;
    m_pin.smoothScaling = b;
    viewport()->update();
    emit stateChanged(false);
}

void Paster::setCornerRadius(int cornerRadius)
{
    m_pin.cornerRadius = cornerRadius;
    updateShape();
    viewport()->update();
}

void Paster::setEditing(bool b)
{
    m_editing = b;
    if (b)
        paintScene()->setDisplayFlags(paintScene()->displayFlags() | PaintScene::ShowAnnotations);
    viewport()->update();
}

// Groups

void Paster::moveToGroupBulk(int index)
{
    QList<Paster *> moved = selectedWindows.windows();
    if (!moved.contains(this))
        moved << this;
    emit moveToGroupRequest(moved, index);
}

// Events

bool Paster::event(QEvent *event)
{
    switch (event->type()) {
    case QEvent::NativeGesture:
        return true;
    case QEvent::Gesture:
        if (QGesture *pinch = static_cast<QGestureEvent *>(event)->gesture(Qt::PinchGesture))
            handlePinch(static_cast<QPinchGesture *>(pinch));
        return true;
    case QEvent::WindowActivate:
        Keyboard::instance()->adopt(this);
        break;
    case QEvent::WindowDeactivate:
        m_pickerModifierHeld = false;
        break;
    case QEvent::ActivationChange:
        updateFrame(); // the shadow shows it
        break;
    default:
        break;
    }
    return PaintView::event(event);
}

void Paster::handlePinch(const QPinchGesture *gesture)
{
    constexpr double quarterTurnAngle = 15;
    const QPinchGesture::ChangeFlags changes = gesture->changeFlags();
    if (changes.testFlag(QPinchGesture::RotationAngleChanged)) {
        Pinch &pinch = m_pinch ? *m_pinch : m_pinch.emplace(Pinch{m_pin.zoom});
        pinch.rotation += gesture->rotationAngle() - gesture->lastRotationAngle();
        if (std::abs(pinch.rotation) > quarterTurnAngle)
            processImageBulk(std::exchange(pinch.rotation, 0.0) < 0 ? PreviousOrLeft : NextOrRight);
    } else if (changes.testFlag(QPinchGesture::ScaleFactorChanged) && !m_editing && !isMovie() && !m_pin.thumbnail) {
        const Pinch &pinch = m_pinch ? *m_pinch : m_pinch.emplace(Pinch{m_pin.zoom});
        const Anchor center = mapFromGlobal(gesture->startCenterPoint());
        setZoomBulk(snappedZoom(pinch.startZoom * gesture->totalScaleFactor()),
                    PasterOptions::instance()->zoomAtCursor ? center : Anchor());
    }
    if (gesture->state() == Qt::GestureFinished || gesture->state() == Qt::GestureCanceled)
        m_pinch.reset();
}

void Paster::keyReleaseEvent(QKeyEvent *event)
{
    updateModifier(resolvedKey(event), false, event->timestamp());
    PaintView::keyReleaseEvent(event);
    event->accept();
}

void Paster::focusOutEvent(QFocusEvent *event)
{
    resetModifiers();
    PaintView::focusOutEvent(event);
}

void Paster::enterEvent(QEnterEvent *) {}

void Paster::leaveEvent(QEvent *)
{
    if (m_editing || m_drag)
        return;
    updateHoverAnchor();
    const bool hasLeftPointer = QCursor::pos() == m_pointerAtKey; // moved, turned or shrunk by keys: more may follow
    if (isActiveWindow() && !isPaintBarShown() && !hasLeftPointer)
        Keyboard::instance()->reviewSoon();
}

bool Paster::wantsColorPicker() const
{
    return m_pickerModifierHeld && isVisible() && !(isPaintBarShown() && paintBar()->containsCursor()) &&
           imageRect().contains(cursorPos());
}
