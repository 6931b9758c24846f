#pragma once

#include "annotate/shape.h"
#include "utils/images/anchor.h"

#include <QByteArray>
#include <QColor>
#include <QElapsedTimer>
#include <QFont>
#include <QList>
#include <QPainterPath>
#include <QPointF>
#include <QRectF>
#include <QTransform>

#include <functional>

class PaintScene;
class SceneView;
class QBrush;
class QDataStream;
class QGraphicsItem;
class QPainter;
class QPen;

// One annotation, as the scene, the undo commands and the toolbar see it. Every
// annotation is also a QGraphicsItem, which this class reaches by graphicsItem();
// paintItemOf() goes the other way. Items in a scene belong to the scene, others
// to the command that took them out.
//
// An item in rect mode is the rectangle between its two points, any other item a
// stroke through all its points. Points are in item coordinates.
class PaintItem
{
public:
    // The handles and buttons that an item shows. Bits 0 to 7 are the resize
    // handles in the order of AnchorPos.
    enum HandleFlag : int {
        ResizeHandles = 0xFF,
        CornerHandles = 0xF,
        PlusFlag = 0x100,
        MinusFlag = 0x200,
        CloseFlag = 0x400,
        BottomRightGrip = 0x800,
        BottomLeftGrip = 0x1000,
        TopLeftGrip = 0x2000,
        RestartFlag = 0x4000,
        RotateFlag = 0x10000,
        SelectionFrame = 0x20000, // dashed frame while selected
        HoverFrame = 0x40000      // dashed frame while highlighted
    };

    // While an item is being edited, changes that follow each other within this time are one step.
    static constexpr int quickChange = 650; // ms

    // What save() writes: all for a record, or one state, or only what rounding errors can't change.
    enum class Content { Record, State, Look };

    PaintItem(QGraphicsItem *item, bool rectMode);
    virtual ~PaintItem();

    virtual QColor color() const;
    virtual void setShapeStyles(ShapeStyles styles);
    virtual void setShapeFlag(ShapeFlag flag, bool on);
    virtual void setShapeFlags(ShapeFlags flags);
    virtual bool setFillMode(FillMode mode); // false: the item can't take it
    virtual void setEffect(Effect effect);
    virtual void setEffectLevel(int level);
    virtual bool hasSubShapes() const;
    virtual void setSubShape(SubShape subShape);
    virtual AnchorPos hitTest(const QPointF &pos) const;
    virtual bool isValid() const; // has enough content to stay in the scene
    virtual bool isReeditable() const;
    virtual bool isSelectable(bool select) const;
    virtual bool hasColor() const;
    virtual void finishEditing();
    virtual void resumeEditing();
    virtual bool takeSnapshot(); // true when a new state was recorded
    virtual double handleSize() const;
    virtual Shape shapeCode() const = 0;
    virtual QRectF rect() const;
    virtual QList<QRectF> sourceRects() const;
    virtual void save(QDataStream &stream) const;
    virtual void load(QDataStream &stream, int version);
    virtual void setPenWidth(double width);
    virtual void setPenRadius(int radius);
    virtual void setOutlineWidth(double width);
    virtual void setPenStyle(Qt::PenStyle style);
    virtual bool doubleClickButton();
    virtual bool isShiftConstrained() const;
    virtual bool isCtrlConstrained() const;
    virtual void setUp();
    virtual void startDrawing(PaintScene *scene, const QPointF &scenePos);
    virtual void setUpDone();
    virtual void prepareGeometryChange() = 0;
    virtual double cornerRadius() const;
    virtual void applyConstraints();

    // Something below the item has changed. Items that show a picture of what is
    // below them take a new one at their next paint.
    virtual void invalidateSource();
    // Only texts have a font; they keep its family and style, their size is the pen width.
    virtual void setFontScaled(const QFont & /*font*/) {}
    virtual QFont textFont() const { return {}; }
    // Connects the item's signals to the scene, once, when it first enters one.
    virtual void connectToScene(PaintScene *scene) = 0;

    // Parameters
    QColor outlineColor() const { return m_outlineColor; }
    QColor backgroundColor() const { return m_backgroundColor; }
    FillMode fillMode() const { return m_fillMode; }
    OutlineMode outlineMode() const { return m_outlineMode; }
    SubShape subShape() const { return m_subShape; }
    int penSlot() const { return m_penSlot; }
    double penWidth() const { return m_penWidth; }
    int penRadius() const { return m_penRadius; }
    double outlineWidth() const { return m_outlineWidth; }
    Effect effect() const { return m_effect; }
    int effectLevel() const { return m_effectLevel; }
    Qt::PenStyle penStyle() const { return m_penStyle; }
    ShapeStyles shapeStyles() const { return m_shapeStyles; }
    ShapeFlags shapeFlags() const { return m_shapeFlags; }
    void setColor(const QColor &color);
    void setOutlineColor(const QColor &color);
    void setBackgroundColor(const QColor &color);
    void setOutlineMode(OutlineMode mode);
    void setPenSlot(int slot) { m_penSlot = slot; }

    // State
    QGraphicsItem *graphicsItem() const { return m_graphicsItem; }
    PaintScene *paintScene() const; // null while in none
    SceneView *sceneView() const;   // null without a scene
    bool rectMode() const { return m_rectMode; }
    const QList<QPointF> &points() const { return m_points; }
    const QList<QByteArray> &states() const { return m_states; }
    int stateIndex() const { return m_stateIndex; }
    AnchorPos anchor() const { return m_anchor; }
    int handleFlags() const { return m_handleFlags; }
    int disabledButtons() const { return m_disabledButtons; }
    bool isFinished() const { return m_finished; }
    qint64 finishTime() const { return m_finishTime; } // 0: never finished
    bool isLoadedFromStream() const { return m_loadedFromStream; }
    bool clampToView() const { return m_clampToView; }
    bool canBePicked() const; // by a click
    bool hoverHighlight() const { return m_hoverHighlight; }
    void setHoverHighlight(bool on) { m_hoverHighlight = on; }
    bool isMouseHeld() const { return m_mouseHeld; }
    void ensureConnected(PaintScene *scene);

    // Geometry
    QRectF itemRect() const;
    double viewScale() const; // a length L on screen is L / viewScale() in the item
    double rotationHandleSize() const;
    QPointF rotationHandlePos() const;
    QPainterPath shapePath() const;
    QList<QRectF> handleRects(int mask, double half) const;
    QRectF buttonRect(HandleFlag button) const;
    QList<QRectF> buttonRects() const;
    AnchorPos anchorAtPosition(const QPointF &scenePos) const;
    QPointF clampToViewItem(const QPointF &pos) const;
    QPointF clampToViewScene(const QPointF &scenePos) const;
    // A new item takes over the view's transform when it first enters a scene, so that
    // its coordinates are those of the screen.
    bool needsPlacement() const { return !m_isPlaced; }
    void setViewTransform(const QTransform &transform, double rotation);
    double viewRotation() const { return m_viewRotation; }
    void moveBy(const QPointF &offset); // in screen directions
    bool moveByKey(int key);

    // Dragging; positions are in item coordinates
    void beginDrag(const QPointF &pos);
    void dragTo(const QPointF &pos);
    void endDrag();
    bool startSpaceMove();
    void endSpaceMove();

    // Decorations
    void paintSelection(QPainter *painter, bool dashed);
    void paintHoverDecoration(QPainter *painter);

    // Records. A snapshot holds the item as it is now, without its recorded states.
    void saveSnapshot(QDataStream &stream) const;
    QByteArray toBytes() const;
    void appendBytes(QByteArray &bytes) const;
    void restoreFromBytes(const QByteArray &bytes);
    bool hasPossiblePlace() const; // false after a damaged record was loaded
    bool restoreState(int index);
    void recordFirstState();                    // of items from records that hold no states
    void moveWithStates(const QPointF &offset); // as if it had always been there
    void applyLegacyPenSlot(Shape recordedShape);
    void initNewItem(PaintScene *scene, const QPointF &scenePos);
    void initLoadedItem(QDataStream &stream, int version);

protected:
    void repaint() const;
    void enterByPointer();
    void takeHover(); // at each move of the pointer: the scene refuses until it has left the item set down last
    void leaveByPointer();
    bool showsRotationHandle() const { return (m_handleFlags & RotateFlag) && !m_finished && !m_hoverHighlight; }
    bool showsButton(HandleFlag button) const { return (m_handleFlags & button) && !(m_hiddenButtons & button); }
    QRectF rotationHandleRect() const;
    QPainterPath shownControls() const;
    virtual bool showsHandles() const;                       // only those that can be seen can be taken
    virtual QRectF areaWithoutHandles() const { return {}; } // but with something of the item that they would cover
    double shownHandleReach() const;                         // from its middle
    double mouseReach() const;                               // the same, for the mouse
    virtual QRectF handleFrame() const { return rect(); }    // has the handles on it and takes the mouse
    bool isResizing() const { return m_anchor >= AnchorPos::TopLeft && m_anchor <= AnchorPos::Left; }
    QPointF alongOneAxis(const QPointF &offset) const; // while Shift is held
    void setFormerOutline(bool isOutlined);
    // The handle or button of a rect item under the point, Move on its body.
    AnchorPos handleAt(const QPointF &pos, QPointF *grabOffset = nullptr) const;
    // With the painter's pen and brush
    static void drawRectOrEllipse(QPainter *painter, const QRectF &rect, SubShape subShape, double radius);
    static void fillRectOrEllipse(QPainter *painter, const QRectF &rect, const QBrush &brush, SubShape subShape,
                                  double radius);
    static void strokeRectOrEllipse(QPainter *painter, const QRectF &rect, const QPen &pen, SubShape subShape,
                                    double radius);

    virtual double recordedOutlineWidth() const { return m_outlineWidth; }

    // Points of the item that tell, with its pen, where it is and how large.
    virtual QPolygonF keyPoints() const;

    QPointF m_lastPos;
    AnchorPos m_anchor = AnchorPos::NoAnchor; // being dragged, or under the mouse
    QList<QByteArray> m_states;
    int m_stateIndex = 0;
    QElapsedTimer m_sinceLastState;
    bool m_clampToView = false; // drags stay inside the view's paintable area
    QList<QPointF> m_points;
    QColor m_color;
    QColor m_outlineColor;
    QColor m_backgroundColor;
    bool m_rectMode;
    FillMode m_fillMode = FillMode::NoFill;
    OutlineMode m_outlineMode = OutlineMode::NoOutline;
    SubShape m_subShape = SubShape::Rectangle;
    QTransform m_viewTransform; // of the view that the item was drawn in
    double m_recordedViewScale = 1.0;
    bool m_isPlaced = false;
    double m_viewRotation = 0.0;
    int m_penSlot = 0;
    double m_penWidth = 1.0;
    int m_penRadius = 0;
    double m_outlineWidth = 2.4;
    Effect m_effect = Effect::NoEffect;
    int m_effectLevel = 1;
    Qt::PenStyle m_penStyle = Qt::SolidLine;
    ShapeStyles m_shapeStyles = 0;
    ShapeFlags m_shapeFlags;
    bool m_connected = false;
    bool m_finished = false;
    QRectF m_pressRect;
    QList<int> m_grabbedPoints;
    int m_handleFlags = ResizeHandles | HoverFrame;
    int m_disabledButtons = 0;
    int m_hiddenButtons = 0;
    bool m_loadedFromStream = false;
    mutable Content m_savedContent = Content::Record;
    bool m_loadedSnapshot = false;
    AnchorPos m_savedAnchor = AnchorPos::NoAnchor; // of the drag that a Space move suspends
    QPointF m_pressPos;
    QPointF m_pressScenePos;
    QPointF m_pressItemPos;
    QPointF m_grabOffset;
    Qt::KeyboardModifiers m_modifiers;
    bool m_snapped = false;
    QPointF m_unsnappedPoint;
    bool m_hoverHighlight = false;
    bool m_hovered = false;
    bool m_hoverWaits = false; // the pointer is here, but the scene hasn't taken the item yet
    bool m_mouseHeld = false;
    qint64 m_finishTime = 0;
    int m_legacyPenSlot = 1;

private:
    void handleResizing_rect();
    void moveByDrag();
    void constrainPoint();
    void grabPoints(const QPointF &pos);
    QRectF resizedAroundCentre(const QPointF &handlePos, double ratio) const;
    QRectF resizedFromCorner(const QPointF &handlePos, double ratio) const;
    void paintRotationHandle(QPainter *painter) const;
    QRectF rotationDisc() const;
    QList<QRectF> shownHandles() const;
    void paintFrame(QPainter *painter) const;
    void paintButtons(QPainter *painter) const;
    void fixLegacyMagnifier();
    void loadParameters(QDataStream &stream, int version);
    // What a step has to change: else it would be one without effect.
    struct Appearance
    {
        QByteArray look;
        QList<double> measures;
        bool operator==(const Appearance &other) const;
    };
    Appearance appearance() const;
    void recordState(const Appearance &now);
    bool loadFromBytes(const QByteArray &bytes);

    QGraphicsItem *m_graphicsItem;
    Appearance m_recorded;       // as the current state has it
    Appearance m_formerRecorded; // the state before, as long as quick changes may still become one with the current
};

PaintItem *paintItemOf(QGraphicsItem *item);

// Looks the same where only a part of the shape is painted
void strokeShape(QPainter *painter, const QPainterPath &shape, const QPen &pen);

// Draws hairlines that show on any colour: they invert what lies below. Mid-grey is nearly
// its own inverse and is darkened around them; black and white stay as they are.
void drawGuide(QPainter *painter, bool dashed, const std::function<void()> &draw);
// Black or white, whichever is farther from what lies below, for each of its colours
void drawInContrast(QPainter *painter, QPen pen, const std::function<void()> &draw);

// A new item of the toolbar's current tool, begun at the position; null without a tool.
PaintItem *beginItemAt(PaintScene *scene, const QPointF &scenePos);

// False for places that only damaged records name
bool isWithinReach(const QPointF &point);
bool isWithinReach(const QRectF &rect);

void writePaintItem(const PaintItem *item, QDataStream &stream);
PaintItem *readPaintItem(QDataStream &stream, int version);
QByteArray writePaintItems(const QList<PaintItem *> &items);
QList<PaintItem *> readPaintItems(const QByteArray &bytes);
