#pragma once

#include "paintview/paintview.h"
#include "paster/imagegroupinfo.h"
#include "paster/pingeometry.h"
#include "paster/pinpicture.h"
#include "paster/pinselection.h"
#include "paster/pinstate.h"
#include "paster/pintypes.h"
#include "platform/detect/windowsnapshot.h"
#include "utils/images/anchor.h"

#include <QElapsedTimer>
#include <QFuture>
#include <QImage>

#include <functional>
#include <memory>
#include <optional>
#include <set>

class MaskItem;
class MovieLabel;
class PlaceKeeper;
struct PictureFile;
class QPinchGesture;
class QTimer;

// A pinned window: shows one picture or animation, with its own annotations, over all other windows. A margin around
// the picture holds its shadow. The controller owns all pinned windows and answers their requests.
class Paster : public PaintView, public PinnedWindow
{
    Q_OBJECT
    Q_PROPERTY(bool topmost READ isTopmost WRITE setTopmost)
    Q_PROPERTY(bool shadow READ isShadowShown WRITE showShadow)
    Q_PROPERTY(int desktop READ desktopNumber WRITE setDesktopNumber)

public:
    using Anchor = std::optional<QPointF>; // a point of the window that a zoom leaves where it is

    // Codes of processImage(); also the digit keys. The first two step through an animation.
    enum ImageOperation : int {
        PreviousOrLeft = 1,
        NextOrRight = 2,
        MirrorHorizontally = 3,
        MirrorVertically = 4,
        ToggleGrayscale = 5,
        ToggleInverted = 6,
        TogglePause = 7
    };

    // In `folder` lies the file of the picture when there is a record. Call setupView() afterwards.
    Paster(QWidget *parent, const CV::PasterOptions &options, const QString &folder);
    ~Paster() override;

    // All pinned windows together
    static inline bool pastersShown = true; // false while the user has hidden them
    static inline quint32 lastZOrder = 1;
    static inline Paster *lastTouched = nullptr;
    static inline PinSelection selectedWindows;

    bool closed = false; // by the user; it can be reopened

    // What the window is
    const PinState &state() const { return m_pin; } // its position is up to date only in a record
    PasteKind sourceKind() const { return m_pin.sourceKind; }
    QString sourcePath() const { return m_pin.sourcePath; }
    QString sourceUrl() const { return m_pin.sourceUrl; }
    QString sourceText() const;
    quint32 zOrder() const { return m_pin.zOrder; }
    bool isSolo() const { return m_pin.solo; }
    bool isTopmost() const { return m_pin.topmost; }
    bool isShadowShown() const { return m_pin.shadowShown; }
    bool isClickThrough() const { return m_pin.clickThrough; }
    bool isThumbnail() const { return m_pin.thumbnail; }
    int desktopNumber() const { return m_pin.desktopNumber; }
    bool isSelected() const { return selectedWindows.contains(this); }
    bool isEditing() const { return m_editing; } // with the annotation toolbar
    bool isFlashing() const { return m_flashStep >= 0; }
    static constexpr int flashColorCount = 3;
    bool isBeingMoved() const { return m_drag && m_drag->hasMoved && isDragMove(); } // by the mouse
    bool isMovie() const;
    MovieLabel *movieLabel() const { return m_movieLabel; }       // null for a still picture
    bool isUnmodified() const;                                    // shows its picture just as it was loaded
    bool isShownResized() const;                                  // not at 100 %
    const QImage &image() const { return m_image; }               // null for an animation
    bool hasSameImage(const QImage &image, double opacity = 1.0); // at which it would be pinned

    // Content (paster_load)
    bool setSourceImage(const QImage &image, const PasterSource &source);
    void setSourceInfo(const PasterSource &source);
    bool loadImageFile(const QString &path, const PasterSource *source = nullptr); // an animation or a picture
    QFuture<CV::PinAnswer> replaceByMimeData(const QMimeData *data, CV::PasterAction postAction, bool atCursor,
                                             bool leavesKeyboard = false);
    void pinThumbnailAsImage();
    void editPinnedColor();

    // The record (paster_record). The controller keeps it, with the picture.
    PinSnapshot snapshot();
    void standInFor(const PinSnapshot &former); // the window whose place it took, until its own picture is kept
    const PinPicture &picture() const { return m_picture; }
    void setKeptIn(const QString &folder); // there lies a file with the picture now
    QString backupFileName() const;        // without the folder; empty until it is on the disk
    QString backupFilePath() const;
    void writeRecord(QDataStream &stream);
    bool readRecord(QDataStream &stream, int version); // false when the picture is missing; reads on all the same

    // Geometry (paster_paint, paster_zoom). Positions are global, sizes in logical pixels.
    PinGeometry pinGeometry() const;
    QRect imageRect() const; // of the picture in the window
    QRect imageGlobalRect() const override;
    QRect imageFrameRect() const; // the picture as it is
    void moveImageTo(const QPoint &topLeft);
    void moveImageCenterTo(const QPoint &center);
    void centerOnScreen();
    bool isOffScreen() const;
    bool ensureOnScreen();                                              // true when it wasn't
    void bringIntoReach();                                              // from where hardly anything of it is seen
    void followScale(double former);                                    // of the interface; to be resized next
    double setImageOpacity(double opacity);                             // answers the possible one
    void resetView(const QPointF &anchor, double zoom, double opacity); // negative: the default

    // Output (paster_output)
    QImage renderImage(bool keepFormat = true, double opacity = -1); // negative: that of the window
    QList<QRect> detectionRects() const override;
    QList<QRect> occupiedRects() const; // with its toolbar
    QString soleTextAnnotation() const; // empty when there is anything else
    void outputUnzoomed(DestinationFlags flags);

    // Selection (paster_bulk)
    static void selectAllVisible();
    static QList<Paster *> allByStacking(); // the lowest first
    void setSolo(bool on);
    void joinSolo() { m_pin.solo = true; } // a window that appears among those that are shown alone
    void setBackgroundModeBulk(int mode);

    // Thumbnails (paster_thumbnail)
    void setThumbnail(bool on);

    // Life (paster_life)
    void startFlashing(int intervalMs, double opacity); // an opacity of 0 or less stays as it is
    void raiseWithBars();
    void raiseAndActivate();
    void adaptToCompositor(); // when one has appeared or gone

    // What the scene, the toolbar and the colour picker ask
    QPoint globalCursorPos() const override { return QCursor::pos(); }
    QPoint cursorPos() const override { return mapFromGlobal(QCursor::pos()); }
    bool wantsColorPicker() const override;
    bool pickerShowsImageCoordinates() const override { return true; }
    QPixmap grabRegion(const QRect &rect) override;
    bool isDoubleClickCommand() const override { return false; }
    bool keepsOwnCursor() const override { return false; }
    bool showAnnotationContextMenu() override;
    QRectF paintAreaInScene() const override;
    QRect imageGeometry() const override { return imageRect(); }
    QRect paintableRect() const override { return imageRect(); }
    QRect imageViewRect() const override;
    double rotationAngle() const override { return m_pin.rotation; }
    double zoomFactor() const override { return m_pin.zoom; }
    bool smoothTransform() const override;
    void setOpacity(double opacity) override;
    void setupPaintBar() override;
    void doShowPaintBar(bool animation) override;
    void doHidePaintBar(bool reset, bool animation) override;
    void drawBackgroundLayer(QPainter *painter, const QRectF &rect) override;
    QRect dialogArea() const override { return imageGlobalRect(); }
    bool isCaptureWindow() const override { return false; }

signals:
    void imageHidden(Paster *window); // closed by the user
    void imageChanged();
    void pictureChanged(); // a new file is to keep it
    void shadowToggled();
    void rotationChanged();
    void mirroringChanged();
    void stateChanged(bool mouseClicked);
    void selectedChanged(bool selected);
    void touched(); // what its record holds has changed
    void drawn();   // the same, by an annotation
    void requestToggleActive();
    void requestDestroy();
    void requestPreferencesDialog();
    void soloChanged(bool on);

    // Answered at once, through direct connections
    void requestNewPaster(const QMimeData *md, CV::PinOptions pinOpt, CV::PasterOptions options,
                          QFuture<CV::PinAnswer> &answer); // which may come later
    void requestGroupsInfo(QList<ImageGroupInfo> &infos);
    void requestCurrentGroupTitle(QString &title);
    void moveToGroupRequest(const QList<Paster *> &windows, int index); // destroys them here afterwards

public slots:
    void retranslateUi() {}

    // Look
    void showShadow(bool b);
    void setIgnoreFormat(bool b);
    void enableSmoothScaling(bool b);
    void setCornerRadius(int cornerRadius);
    void setEditing(bool b);

    // Life
    void hide(); // closes the window, unless all are being hidden
    void setDesktopNumber(int number);
    void setTopmost(bool b);
    void touch(bool changeZOrder);
    void clicked() { touch(true); }
    void tuned() { touch(false); }
    void setInputTransparency(bool b);
    void toggleInputTransparency();
    void showAndTouch();
    void showUntouched(); // it keeps its place among the others
    void setVisible(bool visible) override;
    void disableActivationForNextShow() { m_noActivationOnNextShow = true; }
    void leaveKeyboardOnNextShow(bool b) { m_leavesKeyboardOnNextShow = b; }
    void activateLater();
    void flash();
    void showTip(const QString &text);
    void showResizeDialog();
    void updatePaintBar();
    void updateColorPicker(bool force = false) override;

    // Zoom, opacity and turning
    void setZoom(double zoom, const Paster::Anchor &anchor = {}, bool tips = false);
    void deltaZoom(double delta, const Paster::Anchor &anchor = {}, bool tips = false);
    void setZoomBulk(double zoom, const Paster::Anchor &anchor = {});
    void deltaZoomBulk(double delta, const Paster::Anchor &anchor = {});
    void zoomBySteps(int steps, bool changeOpacity, const Paster::Anchor &anchor = {});
    void deltaImageOpacity(double delta);
    void deltaMovieSpeed(double delta);
    void rotateImage(int delta);
    void setMirroring(bool x, bool y);
    void updateTransform();
    void updateMinSize();
    void reset(const QPoint &clickPos); // to the default view, and back
    void reset();                       // after a new picture
    void resetBulk(const QPoint &clickPos);

    // Content and output
    void replaceByClipboard();
    void replaceByFile(const QString &fn, CV::PasterAction postAction);
    void replaceByOpenFile();
    bool replaceByUrl(const QString &url, CV::PasterAction postAction);
    void replaceByImage(const QImage &img);
    bool backupImageFile(); // asks for a file of the picture if there is none; true when there is one
    void output(const Destination &destination) override;
    void output(DestinationFlags flags);
    void exportSelected();
    void copyText(const QString &type = {}); // of the words in pintypes.h
    void processImage(int op);               // of ImageOperation
    void processImageBulk(int op);

    // Selection and groups
    void setSelected(bool b);
    void toggleSeleted() { setSelected(!isSelected()); }
    void unselect() { setSelected(false); }
    void unselectBulk();
    void moveBulk(); // takes the other selected windows along
    void soloSelection() { setSolo(true); }
    void toggleSolo() { setSolo(!isSolo()); }
    void performDangerousBulkAction(CV::PasterAction action);
    void doAction(CV::PasterAction action);
    void moveToGroupBulk(int index); // with the other selected windows; -1: to a new one

    // Input
    void handleModiferChange(Qt::KeyboardModifier mod, bool pressed);
    bool doMouseAction(Qt::KeyboardModifiers mod, int mouse, const QPoint &clickPos = {}); // of MouseGesture
    void showContextMenu();

protected:
    bool event(QEvent *event) override;
    bool eventFilter(QObject *watched, QEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseReleaseEvent(QMouseEvent *event) override;
    void mouseDoubleClickEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;
    void wheelEvent(QWheelEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void enterEvent(QEnterEvent *event) override;
    void leaveEvent(QEvent *event) override;
    void paintEvent(QPaintEvent *event) override;
    void moveEvent(QMoveEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;
    void showEvent(QShowEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    void dragEnterEvent(QDragEnterEvent *event) override;
    void dragMoveEvent(QDragMoveEvent *event) override;
    void dropEvent(QDropEvent *event) override;
    void drawForeground(QPainter *painter, const QRectF &rect) override;
    QRegion opaqueArea() const override;

private:
    // From a press of the left button to its release
    struct Drag
    {
        QPoint cursor; // global, at the press; so are the others
        QPoint window;
        QRect image;
        bool hasMoved = false;
        bool hadPaintBar = false; // it is away while the window moves
    };
    struct Pinch
    {
        double startZoom = 1.0;
        double rotation = 0.0; // not yet turned into a quarter turn
    };
    // Zooms that follow each other quickly keep the same point where it is.
    struct ZoomAnchor
    {
        QPoint global;
        QPointF inImage; // as fractions of its size
        QElapsedTimer lastUse;
    };

    void connectParts();
    void updatePlacing();
    void handlePinch(const QPinchGesture *gesture);

    void takeKeyboard();
    void activateByClick(const QMouseEvent *event);

    // Content
    void setImage(const QImage &image, bool clearScene);
    void updateScenePicture(bool clearScene); // grey or inverted, if so
    bool loadMovie(const QString &path, const PictureFile &file, const PasterSource &source);
    bool playMovie(const QByteArray &content);
    void removeMovie();
    bool loadKeptPicture(const QString &path); // that its record names
    void replaceByDownload(const QString &url, const QString &path, CV::PasterAction postAction);

    // Output
    bool isShownPlainly() const;
    QImage renderFrame() const;
    QImage renderView(QImage::Format format);
    QImage renderUnzoomed();
    void processMovie(int op);
    void turnPicture(int op);
    void setTones(bool grayscale, bool inverted);

    // The file of the picture
    void setPicture(const PinPicture &picture);
    void applyState();
    void readTools(QDataStream &stream, int version);

    // Painting
    QColor groundOnScreen();
    void drawRoundedCorners(QPainter *painter) const;
    int shownCornerRadius() const;     // in the window
    QRect solidRect() const;           // of the window, without a compositor
    void drawFrame(QPainter *painter); // everything around the picture
    void updateFrame();                // paints it anew, without the marker of the selection
    void drawFlashFrame(QPainter *painter) const;
    void drawSelectionMarker(QPainter *painter) const;
    void drawThumbnailFrame(QPainter *painter) const;
    void updateHoverAnchor() { updateHoverAnchor(cursorPos()); }
    void updateHoverAnchor(const QPoint &pos);
    bool isDragMove() const; // a drag moves the window, else it resizes the picture

    // Zoom
    QPoint anchoredPosition(const QPointF &anchor); // of the window at its new zoom
    QPoint positionOnScreen() const;                // likewise
    void zoomSelection(const Anchor &anchor, const std::function<void(Paster *, const Anchor &)> &zoom);

    // Thumbnails
    QRect thumbnailRectAround(const QPoint &pos) const;
    void applyThumbnailRect(const QRect &crop, const QPoint &offset); // `offset` of this window in the full one
    void updateThumbnailTransform();
    void applyThumbnailTransform();
    void leaveThumbnail();
    void followResizedThumbnail();

    // Mouse
    void pressLeft(QMouseEvent *event);
    void pressRight(QMouseEvent *event);
    void releaseLeft(QMouseEvent *event);
    void releaseRight(QMouseEvent *event);
    bool closeByMouse(bool isPlainDoubleClick); // false when it explains itself instead
    void dragTo(const QPoint &cursor);
    void resizeImage(const QPoint &offset); // of the cursor since the press
    void endDrag();
    void stretchRubberBand(const QPoint &pos);
    bool cancelRubberBand(); // true when there was one
    bool finishRubberBand(); // true when it marked an area

    // Keys
    bool outputsByKey(const QKeyEvent *event, int key) const;
    bool handleCombination(const QKeyEvent *event, int key);
    void handleKey(const QKeyEvent *event, int key);
    void handleEscape(Qt::KeyboardModifiers modifiers);
    void handleSpace();
    void explainClosing();
    void takePickedColor();
    void zoomByKey(int step, const QKeyEvent *event);
    void moveByKey(int key);

    void setBackground(int mode, const QColor &color);

    PinState m_pin;
    QImage m_image;
    std::optional<QColor> m_ground; // behind the picture on the screen; found when it is painted
    bool m_isPaintingScreen = false;
    MovieLabel *m_movieLabel = nullptr; // in the scene, while an animation is shown
    bool m_loading = false;             // a record is being read
    bool m_editing = false;

    PinPicture m_picture;
    QString m_folder;      // with the file of the picture
    bool m_isKept = false; // that file is there
    std::shared_ptr<const PinSnapshot> m_former;

    PlaceKeeper *m_placeKeeper;
    double m_minZoom = 1.0;
    std::optional<ZoomAnchor> m_zoomAnchor;
    std::optional<Pinch> m_pinch;
    bool m_unzoomedOutput = false; // the next output is made at 100 %

    std::optional<Drag> m_drag;
    Qt::KeyboardModifiers m_pressModifiers; // with which the left button went down last
    AnchorPos m_hoverAnchor = AnchorPos::Inside;
    std::unique_ptr<MaskItem> m_selectionItem; // the rubber band of a selection thumbnail
    QPoint m_rubberBandStart;
    int m_wheelAccumulator = 0;
    QPoint m_pointerAtKey;    // when the last key was pressed
    qint64 m_lastKeyTime = 0; // of a key whose second press acts differently
    bool m_pickerModifierHeld = false;

    QTimer *m_activateTimer = nullptr;
    int m_flashStep = -1; // -1: no flash
    int m_flashInterval = 300;
    bool m_noActivationOnNextShow = false;
    bool m_leavesKeyboardOnNextShow = false;
};
