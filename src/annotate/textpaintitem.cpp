#include "annotate/textpaintitem.h"

#include "annotate/emojifont.h"
#include "annotate/paintscene.h"
#include "annotate/sceneview.h"
#include "annotate/textselection.h"
#include "annotate/toolbox.h"
#include "ui/theme/themer.h"
#include "utils/images/colorvalues.h"

#include <QApplication>
#include <QDataStream>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QTextCursor>
#include <QTextDocument>

namespace {

constexpr int letterSize = 24;
constexpr int largestScale = 2; // of the interface

} // namespace

TextPaintItem::TextPaintItem() : PaintItem(this, true), m_letterSize(scaled(letterSize))
{
    constexpr int pictureInterval = 500; // ms
    m_pictureTimer.setSingleShot(true);
    m_pictureTimer.setInterval(pictureInterval);
    connect(&m_pictureTimer, &QTimer::timeout, this, &TextPaintItem::refresh);
    connect(&m_blinkTimer, &QTimer::timeout, this, &TextPaintItem::blinkCaret);
    connect(this, &QGraphicsObject::scaleChanged, this, [this] { emit penWidthChanged(scale()); });
}

void TextPaintItem::setUp()
{
    setTextInteractionFlags(Qt::TextEditorInteraction);
    setAcceptHoverEvents(true);
    setAcceptDrops(false); // what is dropped is for the view
    m_handleFlags = CloseFlag | BottomRightGrip | BottomLeftGrip | TopLeftGrip | RotateFlag | SelectionFrame;
    connect(Themer::instance(), &Themer::markerBorderColorChanged, this, &TextPaintItem::refresh);

    document()->setUndoRedoEnabled(false); // typing is undone like every other change, by the scene
    if (QObject *control = document()->parent())
        control->setProperty("acceptRichText", false);
    m_emojiFont = new EmojiFont(document());
    connect(document(), &QTextDocument::contentsChanged, this, &TextPaintItem::redraw);
}

void TextPaintItem::connectToScene(PaintScene *scene)
{
    connect(this, &TextPaintItem::penWidthChanged, scene, &PaintScene::itemParamChanged);
    connect(this, &TextPaintItem::textChanged, scene, &PaintScene::itemParamChanged);
    connect(this, &TextPaintItem::textChanged, scene, &PaintScene::updateCursor);
    connect(this, &TextPaintItem::penWidthChanged, scene, [scene](double width) {
        if (scene->canSyncToolbar() && scene->toolBox())
            scene->toolBox()->setPenWidth(Shape::Text, width);
    });
    connect(this, &TextPaintItem::undoCommandAdded, scene, [this, scene] { scene->pushModifiedItem(this); });
    connect(this, &TextPaintItem::closeClicked, scene, &PaintScene::deleteSelected);
}

// Place and size

void TextPaintItem::prepareGeometryChange() { QGraphicsItem::prepareGeometryChange(); }

double TextPaintItem::handleSize() const { return 5 * uiScale; }

QRectF TextPaintItem::textRect() const { return QGraphicsTextItem::boundingRect(); }

// Letters with long tails, and their outline, reach beyond the margin.
double TextPaintItem::letterReach() const { return font().pixelSize() / 2.0; }

QRectF TextPaintItem::inkRect() const
{
    const double reach = letterReach();
    return textRect().adjusted(-reach, -reach, reach, reach);
}

QList<QRectF> TextPaintItem::sourceRects() const { return {textRect().adjusted(0, 0, 0.5, 0.5)}; }

QRectF TextPaintItem::boundingRect() const
{
    const double margin = handleSize() / viewScale();
    QRectF box = inkRect() | textRect().adjusted(-margin, -margin, margin, margin) | rotationHandleRect();
    for (const QRectF &button : buttonRects())
        box |= button;
    return box;
}

QPainterPath TextPaintItem::shape() const
{
    QPainterPath path = shownControls();
    path.addRect(textRect());
    return path;
}

AnchorPos TextPaintItem::hitTest(const QPointF &pos) const
{
    const double pixel = 1 / viewScale();
    if (!shape().intersects(QRectF(pos, QSizeF(pixel, pixel))))
        return AnchorPos::NoAnchor;
    const AnchorPos handle = handleAt(pos);
    if (handle != AnchorPos::Move)
        return handle;
    const double margin = document()->documentMargin();
    const bool isOnLetters = textRect().adjusted(margin, margin, -margin, -margin).contains(pos);
    return isOnLetters ? AnchorPos::Inside : AnchorPos::Move;
}

void TextPaintItem::recentreOrigin()
{
    const QPointF former = mapToParent(QPointF());
    setTransformOriginPoint(textRect().center());
    setPos(pos() + former - mapToParent(QPointF()));
}

void TextPaintItem::setPenWidth(double width)
{
    prepareGeometryChange();
    recentreOrigin();
    PaintItem::setPenWidth(width);
    setScale(m_penWidth);
}

// A new text stands upright and in its own size on the screen, however the view is zoomed or turned.
QVariant TextPaintItem::itemChange(GraphicsItemChange change, const QVariant &value)
{
    if (change == ItemSceneChange && needsPlacement()) {
        const auto *scene = qobject_cast<PaintScene *>(value.value<QGraphicsScene *>());
        if (scene && scene->view()) {
            const QTransform view = scene->view()->viewportTransform();
            const QPointF viewPos = view.map(pos());
            setViewTransform(view, scene->view()->rotationAngle());
            setTransform(transform() * QTransform::fromTranslate(viewPos.x(), viewPos.y()) * view.inverted() *
                         QTransform::fromTranslate(-pos().x(), -pos().y()));
        }
    }
    return QGraphicsTextItem::itemChange(change, value);
}

// Parameters

bool TextPaintItem::isValid() const { return !document()->isEmpty(); }

double TextPaintItem::cornerRadius() const { return m_fillMode == FillMode::NoFill ? 0 : m_penRadius; }

void TextPaintItem::setFontScaled(const QFont &font)
{
    constexpr double marginInLetters = 0.3125;
    QFont own = font;
    own.setPixelSize(m_letterSize);
    own.setStyleStrategy(QFont::StyleStrategy(QFont::PreferQuality | QFont::PreferAntialias));
    own.setHintingPreference(QFont::PreferNoHinting); // which fits one size only
    prepareGeometryChange();
    m_letterShapes.clear();
    document()->setDocumentMargin(marginInLetters * m_letterSize);
    setFont(own);
    redraw();
}

void TextPaintItem::redraw()
{
    m_picture = {};
    update();
}

// Life

void TextPaintItem::startDrawing(PaintScene *scene, const QPointF &scenePos)
{
    const ToolStyle style = scene->toolBox()->toolStyle(shapeCode());
    setFontScaled(style.font);
    setFillMode(style.fillMode);
    setPenRadius(style.penRadius);
    setPenWidth(style.penWidth);
    m_color = style.color;
    m_backgroundColor = style.backgroundColor;
    m_outlineMode = style.outlineMode;
    m_outlineColor = style.outlineColor;
    setOutlineWidth(style.outlineWidth);
    setShapeFlags(style.shapeFlags);
    setShapeStyles(style.shapeStyles);

    // The line begins at the position, which is at half its height.
    setPos({});
    const QPointF lineStart = mapToParent(QPointF(document()->documentMargin(), textRect().center().y()));
    setTransform(QTransform::fromTranslate(-lineStart.x(), -lineStart.y()));
    setPos(scenePos);
    setCaretPaused(false);
    m_hovered = true;
}

void TextPaintItem::finishEditing()
{
    if (m_finished)
        return;
    endComposition();
    prepareGeometryChange();
    PaintItem::finishEditing();
    setCaretPaused(true);
    QInputMethodEvent noComposition;
    inputMethodEvent(&noComposition);

    QTextCursor cursor = textCursor();
    m_savedCursorAnchor = cursor.anchor();
    m_savedCursorPosition = cursor.position();
    cursor.clearSelection();
    setTextCursor(cursor);
    setTextInteractionFlags(Qt::NoTextInteraction);
    takeSnapshot();
}

void TextPaintItem::endComposition()
{
    if (!hasFocus())
        return;
    QGuiApplication::inputMethod()->commit();
    QGuiApplication::inputMethod()->reset(); // some end it only here
}

void TextPaintItem::resumeEditing()
{
    if (!m_finished)
        return;
    prepareGeometryChange();
    m_finished = false;
    setTextInteractionFlags(Qt::TextEditorInteraction);
    restoreCursor();
    setCaretPaused(false);
}

void TextPaintItem::restoreCursor()
{
    const int length = document()->characterCount() - 1;
    QTextCursor cursor(document());
    cursor.setPosition(qBound(0, m_savedCursorAnchor, length));
    cursor.setPosition(qBound(0, m_savedCursorPosition, length), QTextCursor::KeepAnchor);
    setTextCursor(cursor);
}

bool TextPaintItem::takeSnapshot()
{
    const PaintScene *scene = paintScene();
    if (!scene || scene->isLoading() || scene->isExecuting())
        return false;
    recentreOrigin();
    const bool changed = PaintItem::takeSnapshot();
    if (changed)
        emit undoCommandAdded();
    return changed;
}

// The caret

void TextPaintItem::setCaretPaused(bool paused)
{
    m_caretPaused = paused;
    m_caretShown = !m_finished;
    const int interval = QApplication::cursorFlashTime() / 2;
    if (paused || interval <= 0) // carets don't blink on this desktop
        m_blinkTimer.stop();
    else
        m_blinkTimer.start(interval);
    updateCaret();
}

void TextPaintItem::blinkCaret()
{
    m_caretShown = !m_caretShown;
    updateCaret();
}

void TextPaintItem::updateCaret()
{
    const double margin = 2 * uiScale / viewScale();
    update(caretRect().adjusted(-margin, -margin, margin, margin));
}

// The record: the common one of annotations, then
//
//   QFont    font          QString  text
//   qint32   anchor and position of the text cursor, but not in snapshots
//
// Until format 189, a bool behind the font tells whether there is an outline. From 156
// to 171 an unfinished text has another one before its cursor, a finished one no cursor.

void TextPaintItem::save(QDataStream &stream) const
{
    PaintItem::save(stream);
    stream << font() << toPlainText();
    if (m_savedContent != Content::Record)
        return;
    const QTextCursor cursor = textCursor();
    stream << qint32(m_finished ? m_savedCursorAnchor : cursor.anchor())
           << qint32(m_finished ? m_savedCursorPosition : cursor.position());
}

void TextPaintItem::load(QDataStream &stream, int version)
{
    const QSignalBlocker blocker(this); // the scale is none of the user's changes
    PaintItem::load(stream, version);
    if (version <= 154)
        m_rectMode = true;

    QFont font;
    stream >> font;
    if (version <= 189) {
        bool isOutlined = false;
        stream >> isOutlined;
        setFormerOutline(isOutlined);
        if (isOutlined && !m_outlineColor.isValid())
            m_outlineColor = contrastingTextColor(m_color);
    }
    QString text;
    stream >> text;
    if (stream.status() != QDataStream::Ok)
        return;
    if (font.pixelSize() >= letterSize && font.pixelSize() <= largestScale * letterSize)
        m_letterSize = font.pixelSize();
    const int caret = m_finished ? m_savedCursorPosition : textCursor().position();
    const int place = placeOfChange(toPlainText(), text, caret);
    setFontScaled(font);
    setPlainText(text);
    m_emojiFont->rehighlight(); // by itself, a new one waits for the event loop
    m_savedCursorAnchor = m_savedCursorPosition = place;

    if (!m_loadedSnapshot && (version > 171 || !m_finished)) {
        bool unused = false;
        if (version >= 156 && version <= 171)
            stream >> unused;
        qint32 anchor = 0;
        qint32 position = 0;
        stream >> anchor >> position;
        m_savedCursorAnchor = anchor;
        m_savedCursorPosition = position;
    }
    if (m_finished)
        setTextInteractionFlags(Qt::NoTextInteraction);
    else
        restoreCursor();
    m_caretShown = !m_finished;
}
