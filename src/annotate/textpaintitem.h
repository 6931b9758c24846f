#pragma once

#include "annotate/devicelayer.h"
#include "annotate/paintitem.h"

#include <QGraphicsTextItem>
#include <QHash>
#include <QRawFont>
#include <QTimer>

class EmojiFont;

// A letter of a text as it is painted
struct Letter
{
    QPainterPath shape; // shared by all that look alike
    QPointF pos;

    QPainterPath path() const { return shape.translated(pos); }
    QRectF bounds() const { return shape.controlPointRect().translated(pos); }
};

using LetterShapes = QHash<QRawFont, QHash<quint32, QPainterPath>>; // by glyph

// A text that is typed on the image. Its letters always have the same size; the pen width
// is the scale of the item.
//
// While it is edited, the keys either type, or, with the caret paused, act on the item as
// on any other annotation. Typing goes on where something is typed or clicked.
class TextPaintItem : public QGraphicsTextItem, public PaintItem
{
    Q_OBJECT

public:
    TextPaintItem();

    Shape shapeCode() const override { return Shape::Text; }
    QRectF textRect() const; // the text with the margin around it
    QRectF rect() const override { return textRect(); }
    QList<QRectF> sourceRects() const override;
    QRectF boundingRect() const override;
    QPainterPath shape() const override;
    AnchorPos hitTest(const QPointF &pos) const override;
    bool isValid() const override;
    double handleSize() const override;
    double cornerRadius() const override;
    void setPenWidth(double width) override;
    void setFontScaled(const QFont &font) override; // keeps the size of the letters
    QFont textFont() const override { return font(); }

    void setUp() override;
    void startDrawing(PaintScene *scene, const QPointF &scenePos) override;
    void finishEditing() override;
    void resumeEditing() override;
    bool takeSnapshot() override;
    void save(QDataStream &stream) const override;
    void load(QDataStream &stream, int version) override;
    void prepareGeometryChange() override;
    void connectToScene(PaintScene *scene) override;

    void endComposition(); // by an input method: what is open becomes text
    void setCaretPaused(bool paused);
    bool isCaretPaused() const { return m_caretPaused; }

    void paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget) override;

public slots:
    void refresh() { update(); }

signals:
    void textChanged(); // by the user
    void penWidthChanged(double width);
    void undoCommandAdded();
    void closeClicked();

protected:
    bool sceneEvent(QEvent *event) override;
    void mousePressEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseMoveEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseReleaseEvent(QGraphicsSceneMouseEvent *event) override;
    void mouseDoubleClickEvent(QGraphicsSceneMouseEvent *event) override;
    void contextMenuEvent(QGraphicsSceneContextMenuEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void inputMethodEvent(QInputMethodEvent *event) override;
    void focusOutEvent(QFocusEvent *event) override;
    void hoverEnterEvent(QGraphicsSceneHoverEvent *event) override;
    void hoverMoveEvent(QGraphicsSceneHoverEvent *event) override;
    void hoverLeaveEvent(QGraphicsSceneHoverEvent *event) override;
    QVariant itemChange(GraphicsItemChange change, const QVariant &value) override;

private:
    // What the kept picture was painted with, besides the letters themselves
    struct Look
    {
        QColor color;
        QColor outlineColor;
        QColor backgroundColor;
        FillMode fillMode = FillMode::NoFill;
        OutlineMode outlineMode = OutlineMode::NoOutline;
        double outlineWidth = 0;
        int radius = 0;
        int selectionStart = 0;
        int selectionEnd = 0;
        bool operator==(const Look &) const = default;
    };

    double letterReach() const; // beyond its place
    QRectF inkRect() const;
    void recentreOrigin(); // the text turns and grows around its middle
    void restoreCursor();
    void redraw();
    void blinkCaret();
    void updateCaret();

    void pressText(QGraphicsSceneMouseEvent *event);
    void pasteByMouse();
    void pasteText();
    void turnTo(const QPointF &scenePos);
    void scaleTo(const QPointF &scenePos);
    bool isItemKey(const QKeyEvent *event, int key) const;
    void startNewLine();

    Look currentLook() const;
    bool mayPictureLag() const;
    void paintPicture(QPainter *painter, const QPalette &palette);
    void paintText(QPainter *painter, const QPalette &palette) const;
    void paintOutline(QPainter *painter, const QList<Letter> &letters) const;
    QImage withShadow(const QImage &outline, double radius) const;
    void paintCaret(QPainter *painter) const;
    QRectF caretRect() const;

    EmojiFont *m_emojiFont = nullptr;
    int m_letterSize;      // in pixels, as the scale of the interface was when the text was begun
    QPointF m_pressOrigin; // in the scene
    double m_pressScale = 1.0;
    double m_pressRotation = 0.0;
    int m_savedCursorAnchor = 0; // of the text cursor, while the item is finished
    int m_savedCursorPosition = 0;
    bool m_caretShown = false;
    bool m_caretPaused = true;
    QTimer m_blinkTimer{this};

    mutable LetterShapes m_letterShapes; // kept, so that a key press needs only the new ones

    // The text as it is on screen. While the view is being zoomed it is painted anew only now and then.
    DeviceLayer m_picture;
    Look m_look;
    QTimer m_pictureTimer{this};
};
