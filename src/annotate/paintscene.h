#pragma once

#include "annotate/scenepicture.h"
#include "annotate/shape.h"
#include "platform/x11/x11helpers.h"

#include <QColor>
#include <QCursor>
#include <QElapsedTimer>
#include <QFont>
#include <QGraphicsScene>
#include <QImage>

#include <functional>
#include <memory>
#include <type_traits>

class BlurSurface;
class MosaicPaintItem;
class MosaicSurface;
class NumberCounter;
class ToolBox;
class PaintItem;
class SceneView;
class QTimer;
class QUndoStack;
class ShadowSurface;
class SimplePaintItem;
class TextPaintItem;

// As it stands in the records of scenes, and before format 191 in those of snips
CursorImage readCursorImage(QDataStream &stream, int version);

// The annotations over the image of one view, with their undo history. Changes of
// the view's toolbar go to the selected annotation, and its parameters to the toolbar.
//
// The current item is the one that is being drawn (not selected, never finished)
// or edited (selected). It is set down by finish().
class PaintScene : public QGraphicsScene
{
    Q_OBJECT

public:
    // What is painted. Output images show the annotations only.
    enum DisplayFlag : int {
        ShowAnnotations = 0x1,
        ShowDecorations = 0x2, // of the selection, and the guides of the capture window
        ShowMask = 0x4
    };

    // The id of window-detection queries whose answer goes to addQuickRectItem()
    static constexpr int quickRectRequest = 11;

    // An unclipped scene draws its background everywhere and lets items leave the view's area.
    PaintScene(SceneView *view, bool unclipped);
    ~PaintScene() override;

    SceneView *view() const { return m_view; }
    ToolBox *toolBox() const; // null as long as nothing has needed it
    Shape currentTool() const;
    PaintItem *currentItem() const { return m_currentItem; }
    QUndoStack *undoStack() const { return m_undoStack; }
    NumberCounter *numberCounter() const { return m_numberCounter.get(); }
    const QImage &backgroundImage() const { return m_background; }
    double backgroundPixelRatio() const; // 1 without a background
    int displayFlags() const { return m_displayFlags; }
    void setDisplayFlags(int flags) { m_displayFlags = flags; } // from the next repaint on
    int paintTime() const { return m_paintTime; }               // ms that the last repaint took
    bool isUnclipped() const { return m_unclipped; }
    void setDrawOutside(bool on) { m_drawOutside = on; }
    bool isDrawing() const; // the current item is being drawn
    bool isDragging() const { return m_dragging; }
    bool isBusy() const { return m_dragging || isDrawing(); }
    bool isLoading() const { return m_loading; }
    bool isExecuting() const { return m_executing; }
    bool canSyncToolbar() const { return m_toolbarSync && !m_loading; }
    bool canUndo() const { return m_canUndo; }
    bool canRedo() const { return m_canRedo; }

    bool isWriting() const; // a text
    void endComposition();  // what an input method shows becomes a part of the text
    void setCurrentItem(PaintItem *item);
    bool pickItemAt(const QPointF &scenePos); // brings its tool along
    // During the press that chose the item. Its handles come with the release.
    bool isPicking(const PaintItem *item) const { return m_isPicking && item == m_currentItem; }
    void selectCurrentItem(bool select);
    void assignCurrentItem(PaintItem *item);
    void selectCommandItems(const QList<PaintItem *> &items);
    bool setHoverItem(PaintItem *item); // false: the item may not be picked now

    // Before and after a change that isn't made by the user's hand: the item may lie below others.
    void refreshSourcesOver(const PaintItem *item);
    // The z value that undoing the next change of the item has to give it: picking an item up has raised it.
    double takeFormerZ(const PaintItem *item);
    void putBack(PaintItem *item, double zValue);

    QList<PaintItem *> paintItems() const; // top-most first
    QList<PaintItem *> selectedPaintItems() const;
    QList<QRectF> itemSceneRects() const;

    void setBackgroundImage(const QImage &image, bool clearItems);
    void setBackgroundPixmap(const QPixmap &pixmap, bool clearItems);
    void setCursorImage(const CursorImage &image);
    void setCursorLayerVisible(bool show);
    bool isCursorLayerVisible() const { return m_showCursorLayer; }
    bool hasCursorImage() const { return !m_cursorImage.image.isNull(); }
    void setViewRects(const QList<QRectF> &rects); // made see-through for the dialogs below them

    // The scene without the items at or above the z value; null while the view isn't ready.
    QImage renderBelow(double zLimit) { return pictureBelow(zLimit, {}).image; }
    enum class PictureContent { Annotations, Mosaics }; // these with the erasers, which take them away
    // A null rectangle means all of it.
    ScenePicture pictureBelow(double zLimit, const QRectF &wanted,
                              PictureContent content = PictureContent::Annotations);
    // What a lens may show: nothing that a mosaic hides, wherever that lies in the stack.
    ScenePicture pictureForLens(double zValue, const QRectF &wanted, PictureContent content);
    QList<MosaicPaintItem *> mosaicsOver(const QRectF &sceneRect) const; // lowest first
    bool isRenderingBelow() const { return m_renderingSource; }
    // Null when effects don't run on the GPU.
    BlurSurface *blurSurface();
    MosaicSurface *mosaicSurface();
    ShadowSurface *shadowSurface();
    void scheduleResetSurfaces(int ms);
    void disableOpenGL(); // for the whole process
    int effectLevelToPixels(int level) const;
    int effectLevelFromPixels(int pixels) const;

    void saveHistory(QDataStream &stream) const;
    void loadHistory(QDataStream &stream, int version);
    void moveHistory(const QPointF &offset); // all annotations, with the places they had before

    // A cursor shape, or Qt::BitmapCursor for the cursor of the tool.
    void cursorFor(int kind, Shape tool = Shape::NoShape, double angle = 0.0);

signals:
    void backgroundChanged(const QImage &image);
    void canUndoChanged(bool canUndo);
    void canRedoChanged(bool canRedo);
    void itemParamChanged();
    void paintChanged();
    void tooltipChanged(const QString &text);
    void tooltipChanged(const QStringList &text);

public slots:
    void setColor(const QColor &color);
    void setBackgroundColor(const QColor &color);
    void setOutlineColor(const QColor &color);
    void setOutlineWidth(double width);
    void setPenStyle(Qt::PenStyle style);
    void setPenSlot(int slot);
    void setPenWidth(double width);
    void setPenRadius(int radius);
    void setShapeStyles(ShapeStyles styles);
    void setSubShape(SubShape subShape);
    void setFont(const QFont &font);
    void setShapeFlags(ShapeFlags flags);
    void setFillMode(FillMode mode);
    void setOutlineMode(OutlineMode mode);
    void setEffect(Effect effect);
    void setEffectLevel(int itemLevel); // in device pixels
    void onShapeAboutToChangeTo(Shape shape);
    void onShapeChanged();
    void setTooltip(const QString &tooltip);
    void setTooltips(const QStringList &tooltip);

    void addPaintItem(PaintItem *item);
    void removePaintItem(PaintItem *item);
    void clearPaintItems();
    void deleteAll(); // as a step that can be undone
    void finish();
    void updateZValue(PaintItem *item, double zValue);
    void updateZValue(PaintItem *item); // to the top
    void updateItemSource(QGraphicsItem *item);
    void updateItemsSources();
    bool deleteSelected();
    bool copySelected();
    bool paste();
    void onItemPlusClicked();
    void onItemMinusClicked();
    void onItemRestartClicked();
    void syncPaintBarWithNumberGroup(int groupId);
    void addQuickRectItem(const QRect &rect, int requestId);
    void updateTimestamp();
    void resetSurfaces();

    void undo();
    void redo();
    void onUndo();
    void onRedo();
    void redoAll();
    void pushModifiedItem(PaintItem *item);
    void pushSelectedItemState();
    void checkUndoRedoAvailability();

    void updateCursor();

protected:
    bool event(QEvent *event) override;
    void focusInEvent(QFocusEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void keyReleaseEvent(QKeyEvent *event) override;
    void mousePressEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseMoveEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseDoubleClickEvent(QGraphicsSceneMouseEvent *event) override;
    void wheelEvent(QGraphicsSceneWheelEvent *event) override;
    void drawBackground(QPainter *painter, const QRectF &rect) override;
    void drawForeground(QPainter *painter, const QRectF &rect) override;

private:
    // How a line of the arrow tool is being drawn.
    enum class LineState { None, Dragged, Clicked };

    // All that a cursor is painted with
    struct CursorLook
    {
        int kind = Qt::ArrowCursor; // Qt::BitmapCursor for that of the tool
        double angle = 0.0;
        double scale = 0.0;
        Shape tool = Shape::NoShape;
        double size = 0.0;
        QColor color;
        ShapeStyles styles = 0;
        int number = 0;
        bool operator==(const CursorLook &) const = default;
    };

    bool isSyncingFromItem() const;
    template <typename Value> void changeItem(void (PaintItem::*set)(Value), const std::remove_cvref_t<Value> &value);
    bool isCurrentItemSelected() const;
    void raiseCurrentItem();
    void keepRaised(PaintItem *item);
    // A place that looks different for all that lies at or above the z value
    struct Change
    {
        QRectF area;
        double z = 0;
    };
    static Change changeOf(const PaintItem *item, double z);
    QList<QGraphicsItem *> itemsWithEffect() const; // lowest first
    void refreshSources(QList<Change> changes);
    void refreshSourcesOverNumbers();
    void refreshSourcesIn(const QRectF &sceneRect);
    void resetViewCache();
    void clearHoverItem();
    void followPointer(const QPoint &screenPos);
    void hoverBeforePress(QGraphicsSceneMouseEvent *event);
    void pushNumberAdjustment(int kind);

    void changeStack(const std::function<void()> &change);
    void undoAndDrop();               // the last step, for good
    PaintItem *lastDrawnItem() const; // whose drawing is the last step
    void loadCommands(QDataStream &stream, int version);
    void replay(const std::function<void()> &commands);
    void loadOldestHistory(QDataStream &stream, int version);

    void openTextBox(TextPaintItem *box);
    void closeTextBox();
    void keepWriting(const std::function<void()> &change);

    bool isInsideArea(const QPointF &scenePos) const;
    bool isToolActive() const;
    void pressRight(QGraphicsSceneMouseEvent *event);
    void pressMiddle(QGraphicsSceneMouseEvent *event);
    void pressLeft(QGraphicsSceneMouseEvent *event);
    bool passPressToItem(QGraphicsSceneMouseEvent *event);
    void passKeyToItem(QKeyEvent *event);
    void drawAt(const QPointF &scenePos);
    void extendCurrentItem(const QPointF &scenePos);
    void removeFloatingPoint();
    bool endPolyline();
    void endPolyline(SimplePaintItem *line);
    void finishDrawnItem();
    void removeJustDrawnItem();
    bool duplicateCurrentItem(const QPointF &scenePos);
    bool stepToolParameter(bool up);
    bool stepEffectLevel(bool up);
    bool stepPenWidth(bool up);
    bool growCurrentItem(SimplePaintItem *item, bool up);

    enum class KeyResult { Ignored, Accepted, AcceptedKeepCursor };
    KeyResult handleKey(int key, Qt::KeyboardModifiers modifiers, bool autoRepeat);
    KeyResult handleToolKey(int key, Qt::KeyboardModifiers modifiers, bool autoRepeat);

    void updateCursorAt(const QPointF &scenePos);
    bool showItemCursor(PaintItem *item, const QPointF &scenePos);
    void showDragCursor(PaintItem *item, const QPointF &scenePos);
    void showToolCursor(Shape tool);
    double cursorAngle(const PaintItem *item) const;
    CursorLook toolCursorLook(Shape tool) const;
    void setViewCursor(const QCursor &cursor);

    QList<QGraphicsItem *> itemsBelow(double zLimit, PictureContent content) const;
    void drawCursorLayer(QPainter *painter) const;
    double effectLevelScale() const;
    template <typename Surface> Surface *surface(std::unique_ptr<Surface> &surface);
    void dropSurfaces();

    SceneView *m_view; // owns the scene
    PaintItem *m_currentItem = nullptr;
    bool m_isPicking = false;
    double m_formerZ = 0.0; // of the current item, before it was raised
    PaintItem *m_hoverItem = nullptr;
    PaintItem *m_emptyBox = nullptr; // of a text; becomes a step with its first letter
    QUndoStack *m_undoStack;
    bool m_toolbarSync = true;
    qint64 m_lastCreationTime = 0;
    qint64 m_timestamp = 0; // of the last change, ms since the epoch
    QImage m_background;
    bool m_unclipped;
    bool m_drawOutside = false;
    double m_nextZ = 1.0;
    QList<QRectF> m_holes;
    LineState m_lineState = LineState::None;
    bool m_dragging = false;
    bool m_pressDeletedItem = false; // the last one was on its close button
    bool m_loading = false;
    bool m_replaying = false; // the commands of a saved history
    bool m_canUndo = false;
    bool m_canRedo = false;
    std::unique_ptr<NumberCounter> m_numberCounter;
    CursorImage m_cursorImage;
    bool m_showCursorLayer = false;
    int m_displayFlags = ShowAnnotations | ShowDecorations | ShowMask;
    bool m_renderingSource = false; // renderBelow() is running

    CursorLook m_cursorLook; // of the view's cursor
    QCursor m_viewCursor;

    std::unique_ptr<BlurSurface> m_blurSurface;
    std::unique_ptr<MosaicSurface> m_mosaicSurface;
    std::unique_ptr<ShadowSurface> m_shadowSurface;
    QTimer *m_surfaceTimer = nullptr;
    int m_hoverBudget = 0; // while negative, the pointer has to travel before it picks an item
    QPoint m_pointerPos;   // on the screen
    bool m_executing = false;
    int m_wheelAccumulator = 0;
    QElapsedTimer m_paintTimer;
    int m_paintTime = 0;
};

// True when the item is in an annotation scene that doesn't show all the given things.
bool isItemSceneLacking(const QGraphicsItem *item, int displayFlags);
