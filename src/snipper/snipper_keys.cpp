#include "snipper/snipper.h"

#include "annotate/paintscene.h"
#include "paintview/colorpicker.h"
#include "platform/clipboard/clipboard.h"
#include "platform/x11/resolvedkey.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "snipper/areacontrols.h"
#include "snipper/areageometry.h"
#include "snipper/customsnipdialog.h"
#include "snipper/windowpicker.h"
#include "ui/widgets/tiplabel.h"
#include "utils/system/inputhelpers.h"
#include "utils/system/screens.h"

#include <QApplication>
#include <QCheckBox>
#include <QKeyEvent>
#include <QMessageBox>
#include <QScreen>
#include <QStyle>
#include <QTimer>

namespace {

constexpr Qt::KeyboardModifiers ctrlShift = Qt::ControlModifier | Qt::ShiftModifier;

constexpr GuideLineTypes allGuideLines = GuideLineType::HorizontalEdgeLines | GuideLineType::VerticalEdgeLines |
                                         GuideLineType::HorizontalCenterLine | GuideLineType::VerticalCenterLine;

bool isArrowKey(int key)
{
    return key == Qt::Key_Left || key == Qt::Key_Up || key == Qt::Key_Right || key == Qt::Key_Down;
}

bool isPlain(const QKeyEvent *event) { return (resolvedModifiers(event) & ~Qt::KeypadModifier) == Qt::NoModifier; }

} // namespace

void Snipper::keyPressEvent(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    finishClick();
    updateModifier(key, true, event->timestamp());
    event->accept();
    if (m_state == State::Idle || m_state == State::Quitting ||
        execKeyBinding(QKeyCombination(event->modifiers(), Qt::Key(key)).toCombined()))
        return;
    setKeyAutoRepeating(event->isAutoRepeat());
    if (m_capture->options.type == SnipType::ColorPicking) {
        handlePickingKey(event, key);
        return;
    }

    if (m_capture->spaceMove) {
        if (m_capture->pressedButtons.testFlag(Qt::LeftButton))
            return;
        endSpaceMove(); // its release went to another window
    }
    const bool isDragging = m_state == State::Dragging || m_state == State::Adjusting;
    const bool belongsToDrag = (key == Qt::Key_Space && isResizing()) || (key == Qt::Key_Shift && isDragging);
    if (!belongsToDrag) {
        forwardKeyPress(event);
        if (event->isAccepted())
            return;
        event->accept();
    }
    if (!handleMovementKey(event, key) && !handleOutputKey(event, key) && !handleFinishingKey(event, key))
        handleKey(event, digitOrKey(event));
}

void Snipper::handlePickingKey(QKeyEvent *event, int key)
{
    switch (key) {
    case Qt::Key_Return:
    case Qt::Key_Enter:
    case Qt::Key_C:
        m_capture->hasCopiedText = getColorPicker()->sendColorToClipboard();
        if (m_capture->hasCopiedText)
            closeWithoutOutput();
        break;
    case Qt::Key_Escape:
        closeWithoutOutput();
        break;
    case Qt::Key_Shift:
    case Qt::Key_Control:
        if (getColorPicker()->isVisible())
            forwardKeyPress(event); // their release switches what the picker shows
        break;
    default:
        moveCursorForKey(key, true, {});
        break;
    }
}

// The keys that finish a capture and no other view. True when the key is one of them.
bool Snipper::handleFinishingKey(const QKeyEvent *event, int key)
{
    const Qt::KeyboardModifiers modifiers = event->modifiers();
    switch (key) {
    case Qt::Key_C:
        if (getColorPicker()->isVisible())
            takePickedColor();
        break;
    case Qt::Key_T:
        if (modifiers == Qt::ControlModifier && m_capture->childWindowCount <= 0)
            output(DestinationFlag::Pin, true);
        break;
    case Qt::Key_V:
        if (modifiers == Qt::NoModifier && m_state != State::Drawing && !m_capture->isWhiteboard()) {
            const QSize size = m_capture->area.size();
            Clipboard::instance()->setText(QStringLiteral("%1 x %2").arg(size.width()).arg(size.height()));
            closeWithoutOutput();
        }
        break;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        output(DestinationFlags(m_settings.enterKeyOutput), m_settings.quitAfterEnterKey);
        break;
    default:
        return false;
    }
    return true;
}

void Snipper::handleKey(const QKeyEvent *event, int key)
{
    const Qt::KeyboardModifiers modifiers = event->modifiers();
    const bool isFirstPress = !event->isAutoRepeat();
    const bool isHovering = m_state == State::Hovering;
    const bool isChoosing = isHovering || m_state == State::Selected;
    const bool isDrawing = m_state == State::Drawing;

    switch (key) {
    case Qt::Key_Space:
        if (isFirstPress)
            handleSpace();
        break;
    case Qt::Key_Exclam:
    case Qt::Key_QuoteLeft:
        if (paintScene()->hasCursorImage())
            paintScene()->setCursorLayerVisible(!paintScene()->isCursorLayerVisible());
        break;
    case Qt::Key_Comma:
        if (isChoosing && !m_capture->isWhiteboard()) // what was drawn on that would be gone
            loadOlderRecord();
        break;
    case Qt::Key_Period:
        if (isChoosing)
            loadNewerRecord();
        break;
    case Qt::Key_1:
    case Qt::Key_2:
        if (isPlain(event))
            handleWheelStep(key == Qt::Key_1 ? -1 : 1);
        break;
    case Qt::Key_A:
        if (modifiers == Qt::ControlModifier && isChoosing)
            selectScreen();
        break;
    case Qt::Key_R:
        if (m_earlierAreas.isStepping())
            showEarlierArea(modifiers.testFlag(Qt::ShiftModifier));
        break;
    case Qt::Key_U:
        if (modifiers == Qt::NoModifier && !isDrawing)
            enableRoundedCorner(m_settings.cornerRadius <= 0);
        break;
    case Qt::Key_Escape:
        if (isFirstPress && m_capture->childWindowCount <= 0)
            handleEscape();
        break;
    case Qt::Key_Tab:
        if (isFirstPress && isHovering && isWindowDetectionActive())
            m_windowPicker->toggleElements();
        break;
    case Qt::Key_Left:
    case Qt::Key_Up:
    case Qt::Key_Right:
    case Qt::Key_Down:
        if ((isDrawing || m_state == State::Selected) && (modifiers & ctrlShift)) {
            const bool isOutwards = modifiers.testFlag(Qt::ControlModifier);
            setSnipRect(
                stretchedByArrow(m_capture->area, Qt::Key(key), isOutwards, m_aspectRatio, m_capture->desktopRect),
                false);
        }
        break;
    case Qt::Key_F5:
        if (isPlain(event) && isFirstPress)
            startRefreshingScreen();
        break;
    default:
        break;
    }
}

void Snipper::keyReleaseEvent(QKeyEvent *event)
{
    const int key = resolvedKey(event);
    updateModifier(key, false, event->timestamp());
    if (!event->isAutoRepeat()) {
        if (key == Qt::Key_Space && m_capture->spaceMove)
            endSpaceMove();
        else if (key == Qt::Key_F5 && m_state == State::Refreshing && setState(State::Selected))
            maybeShowPaintBar(true);
    }
    PaintView::keyReleaseEvent(event);
}

// Movement

// On French keyboards Z and Q lie where others have W and A.
bool Snipper::isWasdMoveKey(const QKeyEvent *event) const
{
    const int key = resolvedKey(event);
    const bool isFrench = keyboardLayoutKind() == 2;
    if (key != (isFrench ? Qt::Key_Z : Qt::Key_W) && key != (isFrench ? Qt::Key_Q : Qt::Key_A) && key != Qt::Key_S &&
        key != Qt::Key_D)
        return false;
    if (m_capture->centerResize && m_capture->pressedButtons)
        return true; // Ctrl is held for the drag

    const Qt::KeyboardModifiers modifiers = event->modifiers();
    const bool isChoosing = m_state == State::Hovering || m_state == State::Selected;
    const bool isCommand = (key == Qt::Key_Z && modifiers.testFlag(Qt::ControlModifier)) ||
                           (key == Qt::Key_S && (modifiers == Qt::ControlModifier || modifiers == ctrlShift)) ||
                           (key == Qt::Key_A && modifiers == Qt::ControlModifier && isChoosing);
    return !isCommand;
}

bool Snipper::isArrowMoveKey(const QKeyEvent *event, bool otherStates) const
{
    if (!isArrowKey(resolvedKey(event)))
        return false;
    if (m_state == State::Drawing || m_state == State::Selected)
        return !(event->modifiers() & ctrlShift);
    return otherStates;
}

// The cursor moves while an area is being chosen, afterwards the area. True when the key is done with.
bool Snipper::handleMovementKey(const QKeyEvent *event, int key)
{
    const bool isWasd = isWasdMoveKey(event);
    switch (m_state) {
    case State::Hovering:
    case State::Dragging:
    case State::Adjusting:
        if (!isWasd && !isArrowMoveKey(event, true))
            return false;
        moveCursorForKey(key, true, {});
        return true;
    case State::Drawing:
    case State::Selected: {
        if (!isWasd && !isArrowMoveKey(event, false))
            return false;
        const bool usesWasd = Settings::instance()->value(keys::hotkey2ExchangeWasdAndArrowKeys).toBool();
        const QPoint offset = usesWasd ? wasdKeyOffset(key) : arrowKeyOffset(key);
        if (!offset.isNull())
            moveSnipRect(offset, false);
        return true;
    }
    default:
        return isWasd;
    }
}

void Snipper::handleSpace()
{
    if (m_state == State::Hovering) {
        if (setState(State::Selected))
            showPaintBar(true);
    } else if (isResizing()) {
        beginSpaceMove();
    } else if (m_state != State::Dragging && !paintScene()->isBusy()) {
        togglePaintBar();
    }
}

// While Space is held, the resize that is going on moves the whole area.
void Snipper::beginSpaceMove()
{
    m_capture->spaceMove = true;
    m_capture->resizeTypeBeforeSpace = m_capture->resizeType;
    m_capture->areaBeforeSpace = m_capture->areaAtPress;
    m_capture->resizeType = AnchorPos::Move;
    beginDrag();
    updateCursorShapeLater();
    if (m_state == State::Drawing) // else the state tells it for the whole drag
        emit areaAboutToResize();
}

// The resize goes on as if it had begun at the new place.
void Snipper::endSpaceMove()
{
    m_capture->spaceMove = false;
    m_capture->resizeType = m_capture->resizeTypeBeforeSpace;
    m_capture->areaAtPress =
        m_capture->areaBeforeSpace.translated(m_capture->area.topLeft() - m_capture->areaAtPress.topLeft());
    updateCursorShapeLater();
    updateColorPicker(false);
    if (m_state == State::Drawing)
        emit areaResized();
}

// Areas

// The screen under the cursor, and when that is selected already, all of them. Offering it isn't selecting it.
void Snipper::selectScreen()
{
    const QScreen *screen = m_capture->options.activeScreenOnly ? nullptr : screenNearestTo(QCursor::pos());
    const bool wantsAll = !screen || (m_state == State::Selected && m_capture->area == screen->geometry());
    setSnipRect(wantsAll ? m_capture->desktopRect : screen->geometry());
    if (setState(State::Selected))
        showPaintBar(true);
}

void Snipper::showEarlierArea(bool isNewer)
{
    const QRect area = isNewer ? nextArea() : previousArea();
    if (!area.isValid()) {
        QApplication::beep();
        return;
    }
    setSnipRect(area);
    setCursorPos(QCursor::pos());
    if (m_settings.defaultShape != 0)
        m_capture->historyPaused = true;
    else if (setState(State::Selected))
        showPaintBar(true);
}

// A screen may have gone since.
QRect Snipper::previousArea() { return m_earlierAreas.previous() & virtualDesktopRect(); }

QRect Snipper::nextArea() { return m_earlierAreas.next() & virtualDesktopRect(); }

// All guide lines, for as long as this is on
void Snipper::toggleGuideLines()
{
    m_capture->guideToggle = !m_capture->guideToggle;
    setGuideLines(m_capture->guideToggle && !m_settings.disableAuxiliaryLines ? allGuideLines : GuideLineTypes());
    updateCrossLineVisibility();
    updateColorPicker(false);
}

// Commands

void Snipper::takePickedColor()
{
    if (m_state != State::Drawing) {
        if (getColorPicker()->sendColorToClipboard())
            closeWithoutOutput();
        return;
    }
    setColorFromColorPicker();
    if (m_capture->guideToggle)
        toggleGuideLines();
}

// A whiteboard holds work that isn't kept anywhere: it takes two quick presses.
void Snipper::handleEscape()
{
    if (m_capture->isWhiteboard()) {
        const int interval = Settings::instance()->value(keys::miscDoubleTapInterval).toInt();
        const bool isSecond = m_capture->sinceEscape.isValid() && !m_capture->sinceEscape.hasExpired(interval);
        m_capture->sinceEscape.start();
        if (isSecond)
            closeWithoutOutput();
        else
            QTimer::singleShot(interval, this, [this, capture = std::weak_ptr(m_capture)] {
                if (isCurrent(capture) && m_capture->active)
                    showWayOut();
            });
    } else if (m_settings.askForConfirmOnEsc) {
        showEscConfirmationDialog();
    } else {
        closeWithoutOutput();
    }
}

// Without a toolbar, a whiteboard looks like a screen that has frozen.
void Snipper::showWayOut()
{
    constexpr int displayTime = 4000;
    constexpr double distance = 14;
    TipLabel::showText(m_capture->cursorPos + QPoint(scaled(distance), 0),
                       tr("Press Esc twice quickly to leave the whiteboard."), this, displayTime);
}

// Dialogs

void Snipper::showEscConfirmationDialog()
{
    QMessageBox box(QMessageBox::Question, tr("Quit snipping"), tr("Do you want to quit snipping?"),
                    QMessageBox::Ok | QMessageBox::Cancel, nullptr,
                    Qt::Tool | Qt::MSWindowsFixedSizeDialogHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint |
                        Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint);
    box.setDefaultButton(QMessageBox::Ok);
    box.setCheckBox(new QCheckBox(tr("&Don't ask again")));

    constexpr double margin = 40;
    const QSize size = box.sizeHint() + QSize(0, style()->pixelMetric(QStyle::PM_TitleBarHeight));
    QList<QRect> screens;
    for (const QScreen *screen : QApplication::screens())
        screens.append(screen->geometry());
    const QPoint center =
        dialogCenterOver(m_capture->area, size + QSize(scaled(margin), scaled(margin)), screens, QCursor::pos());
    box.move(center - QPoint(size.width() / 2, size.height() / 2));

    const std::weak_ptr<Capture> capture = m_capture;
    onChildWindowChanged(true);
    const bool isConfirmed = box.exec() == QMessageBox::Ok;
    if (isConfirmed && box.checkBox()->isChecked()) {
        m_settings.askForConfirmOnEsc = false;
        Settings::instance()->setValue(keys::snipAskForConfirmOnEsc, false);
    }
    if (!isCurrent(capture))
        return; // another capture has begun
    if (isConfirmed && m_capture->active)
        closeWithoutOutput();
    onChildWindowChanged(false);
}

void Snipper::showSizeDialog()
{
    CustomSnipDialog dialog;
    dialog.setWindowTitle(tr("Size of the area"));
    dialog.hideDelayRow();
    dialog.setMaximumSnipSize(m_controls->resolution->toDisplayUnit(m_capture->desktopRect.size()));
    dialog.setSizeAndTopLeft(m_controls->resolution->displaySize(), m_capture->area.topLeft());
    dialog.adjustSize();
    dialog.move(placeBelow(m_controls->resolution->rect().toRect(), dialog.size()));

    const std::weak_ptr<Capture> capture = m_capture;
    onChildWindowChanged(true);
    const bool isAccepted = dialog.exec() == QDialog::Accepted;
    if (!isCurrent(capture))
        return;
    if (isAccepted && m_capture->active) {
        const CustomSnipArgs args = dialog.args();
        std::optional<QPoint> topLeft;
        std::optional<QSize> size;
        if (args.topLeftEnabled)
            topLeft = args.topLeft;
        if (args.sizeEnabled)
            size = m_controls->resolution->fromDisplayUnit(args.size);
        setSnipRect(placedArea(m_capture->area, topLeft, size, m_capture->desktopRect), false);
        followAspectRatio();
    }
    onChildWindowChanged(false);
}

// Where a dialog stands below a button of the row beside the area
QPoint Snipper::placeBelow(const QRect &button, const QSize &dialog) const
{
    constexpr double gap = 25;
    constexpr double screenMargin = 15;
    const QPoint row = m_controls->globalGeometry().topLeft();
    QRect place(QPoint(), dialog);
    place.moveTopLeft({row.x() + button.center().x() - dialog.width() / 2, row.y() + button.bottom() + scaled(gap)});
    if (const QScreen *screen = screenNearestTo(place.center())) {
        const int margin = scaled(screenMargin);
        confineRect(place, screen->geometry().adjusted(margin, margin, -margin, -margin));
    }
    return place.topLeft();
}
