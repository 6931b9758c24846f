#pragma once

#include "app/destination.h"
#include "paintview/guidelines.h"
#include "paintview/paintview.h"
#include "snipper/capture.h"
#include "snipper/earlierareas.h"
#include "snipper/screenclearing.h"
#include "snipper/sniphistory.h"
#include "snipper/snipoutput.h"
#include "snipper/snipsettings.h"

#include <QEvent>

#include <memory>
#include <optional>

class AreaControls;
class AreaMarkers;
class AxisLineItem;
class CornerTipItem;
class GeometryGuard;
class HeldInput;
class MaskItem;
class QTimer;
struct CaptureMemory;
struct CustomSnipArgs;
class StatsItem;
class TooltipItem;
class WindowPicker;

// The capture window: covers all screens with their frozen picture, lets the user select an area, annotate it and
// send it somewhere. One object serves all captures and is hidden between them; the controller owns it.
// Its area, its cursor position and its scene are in global coordinates.
class Snipper : public PaintView
{
    Q_OBJECT

    // Each has the name of a settings key in the group Snip and follows it.
    Q_PROPERTY(QColor color_color READ borderColor WRITE setBorderColor)
    Q_PROPERTY(QColor mask_color READ maskColor WRITE setMaskColor)
    Q_PROPERTY(QColor anchor_border_color READ anchorBorderColor WRITE setAnchorBorderColor)
    Q_PROPERTY(uint max_records MEMBER(m_history.maximum) WRITE setMaxReplayNum)
    Q_PROPERTY(uint max_areas MEMBER(m_earlierAreas.maximum))
    Q_PROPERTY(int border_width READ borderWidth WRITE setBorderWidth)
    Q_PROPERTY(bool show_anchors MEMBER(m_settings.showAnchors))
    Q_PROPERTY(bool show_mask_in_magnifier READ isMaskInMagnifier WRITE enableMaskInMagnifier)
    Q_PROPERTY(bool show_border_in_magnifier READ isBorderInMagnifier WRITE enableBorderInMagnifier)
    Q_PROPERTY(bool show_anchors_in_magnifier MEMBER(m_settings.showAnchorsInMagnifier) WRITE enableMarkersInMagnifier)
    Q_PROPERTY(bool detect_windows MEMBER(m_settings.detectWindows))
    Q_PROPERTY(bool ask_for_confirm_on_esc MEMBER(m_settings.askForConfirmOnEsc))
    Q_PROPERTY(bool hide_1x1 MEMBER(m_settings.hide1x1))
    Q_PROPERTY(bool detect_ui_elements MEMBER(m_settings.detectUiElements))
    Q_PROPERTY(bool auto_cross_lines MEMBER(m_settings.autoCrossLines))
    Q_PROPERTY(bool show_tips MEMBER(m_settings.showTips))
    Q_PROPERTY(bool capture_cursor MEMBER(m_settings.captureCursor))
    Q_PROPERTY(bool never_capture_cursor MEMBER(m_settings.neverCaptureCursor))
    Q_PROPERTY(bool hdr_color_correction MEMBER(m_settings.hdrColorCorrection))
    Q_PROPERTY(bool disable_mouse_scroll MEMBER(m_settings.disableMouseScroll))
    Q_PROPERTY(bool disable_auxiliary_lines MEMBER(m_settings.disableAuxiliaryLines))
    Q_PROPERTY(bool abort_on_focus_out MEMBER(m_settings.abortOnFocusOut))
    Q_PROPERTY(bool clipboard_sound MEMBER(m_settings.clipboardSound))
    Q_PROPERTY(bool quick_save_sound MEMBER(m_settings.quickSaveSound))
    Q_PROPERTY(int enter_key_output MEMBER(m_settings.enterKeyOutput))
    Q_PROPERTY(int double_click_output MEMBER(m_settings.doubleClickOutput))
    Q_PROPERTY(int middle_click_output MEMBER(m_settings.middleClickOutput))
    Q_PROPERTY(bool quit_after_enter_key MEMBER(m_settings.quitAfterEnterKey))
    Q_PROPERTY(bool quit_after_double_click MEMBER(m_settings.quitAfterDoubleClick))
    Q_PROPERTY(bool quit_after_middle_click MEMBER(m_settings.quitAfterMiddleClick))
    Q_PROPERTY(bool loop_history_areas MEMBER(m_earlierAreas.loops))
    Q_PROPERTY(bool auto_save MEMBER(m_settings.autoSave))
    Q_PROPERTY(bool record_unsaved_screenshots MEMBER(m_settings.recordUnsavedScreenshots))
    Q_PROPERTY(bool draw_outside_area MEMBER(m_settings.drawOutsideArea))
    Q_PROPERTY(bool auto_magnifier_for_normal_snip MEMBER(m_settings.autoMagnifierForNormalSnip))
    Q_PROPERTY(bool auto_magnifier_for_super_snip MEMBER(m_settings.autoMagnifierForSuperSnip))
    Q_PROPERTY(int default_shape MEMBER(m_settings.defaultShape))
    Q_PROPERTY(int corner_radius MEMBER(m_settings.cornerRadius) WRITE setCornerRadius)
    Q_PROPERTY(QString sound_file MEMBER(m_settings.soundFile) WRITE setSoundFile)

public:
    enum class State : int {
        Idle = 0,       // no capture; the window is hidden
        Starting = 1,   // the screens are being grabbed
        Hovering = 2,   // the area follows the window under the cursor
        Dragging = 3,   // a new area
        Drawing = 4,    // with an annotation tool, on a fixed area
        Selected = 5,   // the area is fixed
        Adjusting = 6,  // the fixed area is being moved or resized
        Refreshing = 7, // the live screens show through until they are grabbed again
        Quitting = 8
    };
    Q_ENUM(State)

    explicit Snipper(QWidget *parent = nullptr);
    ~Snipper() override;

    State state() const { return m_state; }
    SnipType snipType() const { return m_capture->options.type; }
    bool wasTouched() const { return m_capture->touched; } // a super snip, by a mouse button
    int childWindowCount() const { return m_capture->childWindowCount; }
    QRect area() const { return m_capture->area; }
    void toggleClickThrough();
    void breakOff(); // at the end of the program

    // What is kept between two runs
    CaptureMemory memory() const;
    void saveAtSuddenEnd(); // what is still under way
    void recall(const CaptureMemory &memory);

    // Step through the areas of earlier snips; invalid when there is none, or none of it on the screens.
    QRect previousArea();
    QRect nextArea();

    QColor borderColor() const;
    QColor maskColor() const;
    QColor anchorBorderColor() const;
    void setAnchorBorderColor(const QColor &color);
    int borderWidth() const;
    bool isMaskInMagnifier() const;
    bool isBorderInMagnifier() const;

    QPoint globalCursorPos() const override { return m_capture->cursorPos; }
    QPoint cursorPos() const override { return m_capture->cursorPos; }
    bool wantsColorPicker() const override;
    QPixmap grabRegion(const QRect &rect) override;
    bool isDoubleClickCommand() const override { return true; }
    bool keepsOwnCursor() const override { return true; }
    QRectF paintAreaInScene() const override { return m_capture->area; }
    QRect imageGeometry() const override { return m_capture->desktopRect; }
    QRect controlsGeometry() const override;
    QRect hintsGeometry() const override;
    QRect paintableRect() const override { return m_capture->area.translated(-m_capture->desktopRect.topLeft()); }
    QRect imageViewRect() const override { return rect(); }
    void setupPaintBar() override;
    void doShowPaintBar(bool animation) override;
    void doHidePaintBar(bool reset, bool animation) override;
    QRect dialogArea() const override { return m_capture->area; }
    bool isCaptureWindow() const override { return true; }

signals:
    void areaAboutToResize();
    void areaResized();
    void painted();
    void ready(); // the window has appeared
    void snipRectChanged(const QRect &rect);
    void aboutToQuit();
    void snipped(); // the capture has ended
    void requestRectDetection(const QPoint &screenPos, bool deepScan, bool excludeFullWins);

public slots:
    void maybeShowPaintBar(bool animation = true);

    // Start a capture. The future ends with it, at once when nothing was started.
    QFuture<void> start(const SnipOptions &options, const Destination &autoDestination = {});
    QFuture<void> start(SnipType type, const Destination &autoDestination = {});
    QFuture<void> start(const QRect &area, const Destination &autoDestination = {});
    QFuture<void> start(const QPoint &topLeft, const Destination &autoDestination = {});
    QFuture<void> start(const QSize &size, bool keepAspectRatio, const Destination &autoDestination = {});
    QFuture<void> start(const Destination &autoDestination = {});
    QFuture<void> startAndAutoCopy();
    QFuture<void> startDelayed(double seconds, const Destination &autoDestination = {});
    QFuture<void> startWhiteboard(bool activeScreenOnly, const QColor &color = {},
                                  const Destination &autoDestination = {});
    QFuture<void> startSuperSnip();
    bool endSuperSnip();
    QFuture<void> startCustomSnip(const Destination &autoDestination = {});

    void clearScenes();
    void setBorderColor(const QColor &color);
    void updateBorderColor();
    void setMaskColor(const QColor &color);
    void enableRoundedCorner(bool on);
    void toggleRoundedCorner();
    void setCornerRadius(int radius); // negative: square, but remembered
    void enableMaskInMagnifier(bool on);
    void enableBorderInMagnifier(bool on);
    void enableMarkersInMagnifier(bool on);
    void setMaxReplayNum(uint count);
    void setBorderWidth(int width);
    void setSoundFile(const QString &pattern);
    void retranslateUi();

    void setSnipRect(const QRect &rect, bool checkRatio = true); // the one way to change the area
    void resizeSnipRect(const QSize &size);

    // Without targets these only end the capture.
    void output(const Destination &destination) override;
    void output(const Destination &destination, bool thenQuit);
    void output(DestinationFlags flags);
    void output(DestinationFlags flags, bool thenQuit);
    void outputByShortcut(DestinationFlags flags, bool thenQuit);

    bool postMouseEvent(Qt::MouseButton button, QEvent::Type type);
    bool postMouseMoveEvent();
    void resetAspectRatio();
    void toggleAspectRatio();
    void setAspectRatio(double ratio, bool updateControl = false);
    void updateColorPicker(bool force = false) override;

protected:
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void hideEvent(QHideEvent *event) override;
    bool nativeEvent(const QByteArray &eventType, void *message, qintptr *result) override;
    void drawBackground(QPainter *painter, const QRectF &rect) override;
    bool eventFilter(QObject *watched, QEvent *event) override;

private slots:
    void checkActiveScreen();
    void checkDesktop();
    void handleDetectedRect(const QRect &rect, int requestId);

    void updateBarcodeDetection();
    void detectBarcode();
    void handleDecodedResult(const BarcodeDecoder::Result &result, qulonglong id);
    void setDecodedResult(const BarcodeDecoder::Result &result);
    void clearDecodedResult();
    void showBarcodeMask(bool show);

    void setDrawing(bool drawing);
    void clearChildWindowCount() { m_capture->childWindowCount = 0; }
    void onChildWindowChanged(bool isShown); // around every dialog and menu of the capture
    void updateCursorShape();
    void updateCursorShapeLater();
    void updateTips();
    void updateStats();
    void updateResizeType();
    void reviseCursorPosForResizing();
    void showBorders(bool show);
    void setGuideLines(GuideLineTypes lines);
    void showCrossLines(bool show);
    void updateCrossLinePositions();
    void updateCrossLineVisibility();
    void onMaskRectChanged(const QRectF &rect);
    void updateWindowPicker();
    void updateBars();
    void updateShownBars();
    void showSizeDialog();
    void showResolutionUnitMenu();
    void showEscConfirmationDialog();
    void startRefreshingScreen();
    void finishRefreshingScreen(); // by setState, on leaving Refreshing
    void stopScreenRefreshAnimation();
    void setIgnoreNextClick() { m_capture->ignoreNextClick = true; }
    void resetClickIgnorance() { m_capture->ignoreNextClick = false; }
    void handleModiferChange(Qt::KeyboardModifier modifier, bool pressed);

private:
    // Set-up
    void setupParts();
    void createControls();
    void createStats();
    void connectParts();
    void createWindow();
    void renewWindow();
    void updatePlacing();
    void prepareWindow();
    void prepareMemory();
    void renewWindowLater();
    void preloadFonts();
    void applyScreenshot(bool clearItems);
    bool areControlsTiedToToolbar() const; // the on-canvas buttons come and go with it

    // One capture, from start to end
    bool setState(State state); // the one way to change the state; false: the wish was refused or led elsewhere
    void followState(State former, State state);
    bool changeOverlays(State state);
    void enableControlsFor(State state);
    bool canStart(SnipType type, const Destination &autoDestination) const;
    int pauseBefore(const SnipOptions &options);
    void begin(const SnipOptions &options, const Destination &autoDestination);
    QFuture<void> startWhenFree(const SnipOptions &options, const Destination &autoDestination);
    QFuture<void> startCustom(const CustomSnipArgs &args, const Destination &autoDestination);
    bool prepare();
    void prepareCursorImage();
    int cornerRadius() const; // of this capture; 0 or less: square
    void prepareArea();
    std::optional<QRect> initialArea();
    void prepareToShow();
    void offerFirstArea();
    void appear();
    void takeKeysEarly();
    void takeFocus();
    void returnKeyboard();
    bool updateDesktopRect();
    QTimer *createCaptureTimer(int intervalMs, void (Snipper::*onTimeout)());
    void followCursor(); // in a super snip
    bool grabScreens(bool clearItems);
    bool grabBehindWindow();
    void explainMissingPicture();
    bool wantsCursorImage() const;
    void placeOverDesktop();
    QPixmap takeScreenshot() const;
    QPixmap solidScreenshot(const QColor &color) const;
    void quit(bool record = false);
    void leaveScreen();
    void finishQuit();
    bool isCurrent(const std::weak_ptr<Capture> &capture) const { return capture.lock() == m_capture; }
    bool dropCapture(); // true when another one follows by itself
    void closeWithoutOutput() { output(DestinationFlags(), true); }
    bool isAreaFixed() const;
    std::optional<QFuture<void>> trySilentSnip(const Destination &destination);
    QRect silentSnipArea();
    void abortOnFocusOut(Qt::FocusReason reason);
    void abortForOtherWindow();

    // Output
    QFuture<void> startOutput(const Destination &destination, bool thenQuit); // ends when all targets are served
    SnipOutput *createOutput();
    QFuture<void> sendArea(bool thenQuit);
    QFuture<void> sendSilently(SnipOutput *output);
    bool wantsOutputSound(DestinationFlags flags) const;
    bool autoSaveApplies() const;
    QImage renderArea();
    QImage renderRegion(const QRect &region);
    QImage renderPixels(const QRect &region);
    void completeOutput(const Destination &sent, SnipOutput::End end, bool thenQuit);
    void continueByHand();
    bool isTooSmallForSuperSnip() const;

    // History
    SnipRecord makeRecord() const;
    QByteArray serialiseScene() const;
    void restoreRecord(const SnipRecord &record);
    void keepFailedSnip();
    void reopen(const SnipHistory::Snip &snip);
    void findRecord(int step, const std::function<void()> &whenNone); // from the one that is shown
    void showRecord(const SnipHistory::Found &found);
    void loadOlderRecord();
    void loadNewerRecord();

    // Mouse
    void pressWhileDrawing(QMouseEvent *event);
    void pressOnArea(QMouseEvent *event);
    void beginDrag();
    void moveWhileHovering();
    void catchUpWithCursor();
    void makeUpForMissedPress(const QMouseEvent *move);
    void setCursorPos(const QPoint &globalPos);
    void dragSnipRect();
    bool isResizing() const;
    void moveSnipRect(const QPoint &offset, bool fromPressRect);
    bool handleWheelStep(int steps);
    bool isWindowDetectionActive() const;
    void showPickedArea(const QRect &area);
    void showFirstArea(const QRect &area);
    double effectiveAspectRatio() const;
    void followAspectRatio();
    void finishClick();
    void onLeftButtonReleased();
    void hoverAtCursor();
    void updateDragCursorShape();

    // Keys
    void handlePickingKey(QKeyEvent *event, int key);
    bool handleFinishingKey(const QKeyEvent *event, int key);
    void handleKey(const QKeyEvent *event, int key);
    bool handleMovementKey(const QKeyEvent *event, int key);
    void handleSpace();
    void beginSpaceMove();
    void endSpaceMove();
    void handleEscape();
    void showWayOut();
    void selectScreen();
    void showEarlierArea(bool isNewer);
    void takePickedColor();
    QPoint placeBelow(const QRect &button, const QSize &dialog) const;
    bool isWasdMoveKey(const QKeyEvent *event) const;
    bool isArrowMoveKey(const QKeyEvent *event, bool otherStates) const;
    void toggleGuideLines();

    // Items of the scene, which owns them
    MaskItem *m_mask = nullptr;
    AreaControls *m_controls = nullptr;
    TooltipItem *m_tooltip = nullptr;
    StatsItem *m_stats = nullptr; // null without the developer mode

    // Others that come and go
    std::unique_ptr<AreaMarkers> m_markers;
    std::unique_ptr<AxisLineItem> m_horizontalLine; // both null while hidden
    std::unique_ptr<AxisLineItem> m_verticalLine;
    std::unique_ptr<CornerTipItem> m_cornerTips; // null while switched off

    GeometryGuard *m_geometryGuard;
    bool m_isPlacedFreely = false;
    WindowPicker *m_windowPicker;

    State m_state = State::Idle;
    std::shared_ptr<Capture> m_capture = std::make_shared<Capture>(); // never null, as the view is always asked
    double m_aspectRatio = 0;                                         // width / height, 0 free
    EarlierAreas m_earlierAreas;
    ScreenClearing m_clearing;
    bool m_isTakingSilentSnip = false; // events may go on meanwhile
    SnipHistory m_history;
    HeldInput *m_heldInput; // while an earlier snip is read
    QTimer *m_activeScreenTimer = nullptr;
    QTimer *m_superSnipTimer = nullptr;
    QTimer *m_missedMovesTimer = nullptr;
    SnipSettings m_settings;
};

QRect areaAtCursor(const QSize &size); // centred on it

// Posts an event at the cursor, as if the mouse had caused it.
void postSyntheticMouseEvent(QWidget *view, Qt::MouseButton button, QEvent::Type type);
