#pragma once

#include "annotate/sceneview.h"
#include "app/destination.h"
#include "platform/x11/keyrepeat.h"
#include "ui/windows/hostwindow.h"

#include <QFont>
#include <QFuture>
#include <QPointer>
#include <QTimer>

#include <memory>
#include <optional>

class CanvasViewport;
class ColorPicker;
class PaintBar;
class PaintScene;
struct ToolMemory;

// A view that shows an image with annotations: the base of the capture window and
// of the pinned windows. It owns the annotation scene and the toolbar.
class PaintView : public SceneView, public HostWindow
{
    Q_OBJECT

public:
    // The primary view is the capture window; others bring their toolbars back only when it is gone.
    PaintView(QWidget *parent, bool translucent, bool primary, bool unclipped, bool scrollBars,
              Qt::WindowFlags toolbarFlags);
    ~PaintView() override;
    void makePaintBarLater(); // not in setupView(), but when something needs it
    void setupView();         // once, after the derived constructor

    PaintBar *paintBar() const; // made when there is none yet
    bool hasPaintBar() const { return m_paintBar; }
    // What the toolbar remembers, or will when there is one
    ToolMemory toolMemory() const;
    void setToolMemory(const ToolMemory &memory);
    PaintScene *paintScene() const { return m_paintScene; }
    bool isPaintBarWanted() const;
    bool isPaintBarShown() const;
    Qt::KeyboardModifiers heldModifiers() const { return m_heldModifiers; }

    // What the toolbar and the colour picker ask of the window, beside what the scene asks
    virtual QPoint globalCursorPos() const = 0;
    // Like grabRegion() and imageGeometry(): global in the capture window, else in view coordinates.
    virtual QPoint cursorPos() const = 0;
    virtual bool wantsColorPicker() const = 0;
    virtual bool pickerShowsImageCoordinates() const { return false; }
    virtual QPixmap grabRegion(const QRect &rect) = 0;
    virtual QRect imageGeometry() const = 0;
    virtual QRect controlsGeometry() const { return {}; } // of the window's own buttons on the image
    virtual QRect hintsGeometry() const { return {}; }    // of what is to be read there
    virtual void setOpacity(double opacity);
    virtual void setupPaintBar() {} // whenever the toolbar has been made
    virtual void doShowPaintBar(bool animation) = 0;
    virtual void doHidePaintBar(bool reset, bool animation) = 0;
    virtual bool execKeyBinding(int keyCombination); // true when a binding took the key
    void drawBackgroundLayer(QPainter *painter, const QRectF &rect) override;
    ToolBox *toolBox() const override;
    ToolBox *neededToolBox() override;
    bool isColorPickerShown() const override;

    // Sends the image to all targets and returns at once. The future holds the decorated image when something
    // was output and a null image when nothing was, as after a cancelled dialog. It is cancelled when a target
    // failed: the user has been told, and the window should stay as it is.
    QFuture<QImage> outputImageGeneral(QImage image, const Destination &destination);

    // Copies, saves, prints the image or reads its text. False for a key that does none of this.
    bool handleOutputKey(const QKeyEvent *event, int key);
    // What an output gets: a border or shadow that is only "on" or "as chosen" has its width and colour from the
    // toolbar.
    ImageDecoration decorationFor(const ImageDecoration &wanted, int cornerRadius) const;

    // Keys and modifiers, from the key handling of the window
    void forwardKeyPress(QKeyEvent *event);                   // to the scene; see event->isAccepted() afterwards
    void updateModifier(int key, bool pressed, quint64 time); // the event's
    void resetModifiers();
    bool isCtrlCTooSoon(quint64 time) const; // at the time of the C: a simulated copy key

    void enableMouseGrab();
    void disableMouseGrab();
    void setColorFromColorPicker();

    QPaintEngine *paintEngine() const override { return nullptr; } // the viewport has all pixels

signals:
    void modifierChanged(Qt::KeyboardModifier modifier, bool pressed);
    // Unconnected, pinning fails.
    void pinImageRequest(const QImage &image, const QPoint &pos, int cornerRadius, bool leavesKeyboard);
    void focusLost();
    void cursorScenePosChanged(const QPointF &pos);
    void copied(double dpr, int cornerRadius, const std::optional<QPoint> &pos);

public slots:
    void resetScrollBars();
    void togglePaintBar();
    void toggleAnnotations();
    void showPaintBar(bool animation = true);
    void hidePaintBar(bool reset = true, bool animation = true, bool temporary = false);
    virtual void output(const Destination &destination) = 0;
    virtual void updateColorPicker(bool force = false) = 0;

protected:
    void paintDirectly(); // where it can; once the window has all its parts
    bool isPaintedDirectly() const;
    bool event(QEvent *event) override;
    bool viewportEvent(QEvent *event) override;
    bool nativeEvent(const QByteArray &eventType, void *message, qintptr *result) override;
    void paintEvent(QPaintEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void drawBackground(QPainter *painter, const QRectF &rect) override;
    void clickAnnotation(const QPoint &pos); // before a tool is chosen: takes along that of what was drawn there
    virtual QRegion opaqueArea() const { return rect(); } // what of the window can be shown
    void updateShape();                                   // to what is shown of it

    double m_opacity = 1.0;
    int m_backgroundMode = 0; // 0 none, 1 nearly transparent, 2 dark board, 3 light board, 4 colour
    QColor m_backgroundColor = Qt::white;

private:
    void makePaintBar();
    void renewPaintBar(); // for another scale of the interface
    void renewPaintBarSoon();
    void connectToolbar();
    bool outputByCommand(const QString &command);
    bool chooseTool(const QString &name);
    static QFuture<QImage> serveTargets(const QPointer<PaintView> &view, const QImage &finished,
                                        const Destination &destination);
    QFuture<bool> requestPin(const QImage &image, const QPoint &pos, int cornerRadius, const Destination &destination);
    void applyInputExclusion();
    void repeatShape();
    void grabMovingMouse();
    void leaveRestingMouse();
    void filterPrimaryEvent(QEvent *event);
    void filterOwnEvent(QEvent *event);
    void makeRoomForWindows();
    void hidePaintBarForDialog();
    void returnPaintBar();

    std::optional<quint32> m_lastCtrlTime; // ms of the X server, which begin anew after 49 days
    PaintBar *m_paintBar = nullptr;
    Qt::WindowFlags m_toolbarFlags;
    bool m_makesPaintBarLater = false;
    bool m_isPaintBarOutdated = false; // made for a former scale
    bool m_isSetUp = false;
    std::unique_ptr<ToolMemory> m_toolMemory; // for a toolbar that isn't there yet
    PaintScene *m_paintScene;
    CanvasViewport *m_viewport;
    int m_lastPressedKey = 0;
    KeyRepeat m_keyRepeat;
    Qt::KeyboardModifiers m_heldModifiers;
    bool m_primary;
    bool m_mouseGrabbed = false;
    QTimer m_mouseRest;
    bool m_paintBarHiddenForDialog = false;
    QRegion m_holes;              // where other windows of the program lie below this one
    bool m_isShapeUnseen = false; // set while the window was hidden
};

// Paints the scene of a view with other display flags while it lives.
class SceneDisplayFlagsGuard
{
public:
    SceneDisplayFlagsGuard(const PaintView *view, int flags);
    ~SceneDisplayFlagsGuard();
    Q_DISABLE_COPY_MOVE(SceneDisplayFlagsGuard)

private:
    PaintScene *m_scene;
    int m_formerFlags;
};

PaintView *viewOf(const QGraphicsItem *item); // null outside an annotation scene

QFont monospaceFont(double factor);
QFont interfaceFont(double factor); // about as high as the monospace font

// The colour picker that all views share, created on first use.
ColorPicker *getColorPicker();
// Doesn't create it.
bool isColorPickerVisible();
