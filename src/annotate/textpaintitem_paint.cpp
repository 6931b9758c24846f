/*
 * Paints the text as filled glyph shapes, with its background, outline, shadow, selection and
 * caret. On screen paintPicture() keeps the result in m_picture and renews it when it is empty,
 * looks different or no longer fits the painter; without a widget paintText() draws straight to
 * the painter. paintText() sets the order of the layers: background, outline, marks, letters, then
 * the marked letters again in their own colours. Glyph shapes are collected in m_letterShapes,
 * which even const methods fill. The caret is drawn last and outside the picture, so that blinking
 * needs no new one.
 */
#include "annotate/textpaintitem.h"

#include "annotate/emojifont.h"
#include "annotate/paintscene.h"
#include "ui/filters/imagefilters.h"
#include "ui/gpu/effectsurfaces.h"
#include "utils/images/imagedecoration.h"

#include <QAbstractTextDocumentLayout>
#include <QFontMetricsF>
#include <QGlyphRun>
#include <QPainter>
#include <QStyleOptionGraphicsItem>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>
#include <QTextLayout>

#include <algorithm>
#include <cmath>
#include <iterator>

namespace {

// Letters are painted as shapes, so that they are sharp at any scale and their outline fits them. Each is one by
// itself: the time for a shape grows with the square of its length.
struct Letters
{
    QList<Letter> shapes;
    QList<QGlyphRun> emoji; // have colours of their own and no outline
};

// A part of the text that looks different: selected, or still being composed
struct Mark
{
    QRectF area;
    QTextCharFormat format;
};

// In the coordinates of the document. Glyphs and lines are placed relative to their block, so its
// top left corner has to be added to them.
QRectF placeOf(const QTextBlock &block) { return block.document()->documentLayout()->blockBoundingRect(block); }

QPointF positionOf(const QTextBlock &block) { return placeOf(block).topLeft(); }

// A shape is relative to the glyph's own origin, so one serves every place where the glyph stands.
// A font not seen before gets an empty entry first.
QPainterPath shapeOf(LetterShapes &known, const QRawFont &font, quint32 glyph)
{
    QHash<quint32, QPainterPath> &shapes = known[font];
    const auto found = shapes.constFind(glyph);
    if (found != shapes.cend())
        return *found;
    QPainterPath shape = font.pathForGlyph(glyph);
    // Where contours of a glyph overlap, the odd-even rule would leave holes.
    shape.setFillRule(Qt::WindingFill);
    shapes.insert(glyph, shape);
    return shape;
}

// Those in the area only: a text may be far longer than the picture is high.
Letters lettersIn(const QRectF &area, const QTextDocument *document, LetterShapes &known)
{
    Letters letters;
    for (QTextBlock block = document->begin(); block.isValid(); block = block.next()) {
        const QRectF place = placeOf(block);
        // Blocks follow each other downwards: those above the area are skipped, and the first one
        // below it ends the search.
        if (place.bottom() < area.top())
            continue;
        if (place.top() > area.bottom())
            break;
        const QPointF origin = place.topLeft();
        // Composed text is in the layout but not in the block. For "abc" with two letters being
        // composed this is 3, 1 for the end of the block, and 2.
        const int length = block.length() + int(block.layout()->preeditAreaText().size());
        for (QGlyphRun run : block.layout()->glyphRuns(0, length)) { // the layout itself doesn't know the length
            QList<QPointF> positions = run.positions();
            for (QPointF &position : positions)
                position += origin;
            const QRawFont font = run.rawFont();
            // Such a run is kept whole, moved to its place in the document, because filling its
            // shapes with one colour would lose its own.
            if (hasOwnColors(font)) {
                run.setPositions(positions);
                letters.emoji.append(run);
                continue;
            }
            const QList<quint32> glyphs = run.glyphIndexes();
            for (qsizetype i = 0; i < glyphs.size(); ++i) {
                const Letter letter{shapeOf(known, font, glyphs[i]), positions[i]};
                // A space has an empty shape and is dropped. The bounds are those of the control
                // points, which may be larger than the letter but never smaller, so no visible
                // letter is missed.
                if (!letter.shape.isEmpty() && letter.bounds().intersects(area))
                    letters.shapes.append(letter);
            }
        }
    }
    return letters;
}

// Adds one mark for each line that the range touches. The range counts from the start of the block
// and may reach beyond it: 3 to 12 over lines of 8 characters gives 3 to 8 and 8 to 12.
void addMarks(QList<Mark> &marks, const QTextBlock &block, int start, int end, const QTextCharFormat &format)
{
    const QPointF origin = positionOf(block);
    for (int i = 0; i < block.layout()->lineCount(); ++i) {
        const QTextLine line = block.layout()->lineAt(i);
        const int from = qMax(start, line.textStart());
        const int to = qMin(end, line.textStart() + line.textLength());
        if (from >= to)
            continue;
        const double left = line.cursorToX(from);
        const double right = line.cursorToX(to);
        // In text that runs from right to left the end lies left of the start, and the width is
        // negative until normalized.
        marks.append({QRectF(left, line.y(), right - left, line.height()).normalized().translated(origin), format});
    }
}

void addSelection(QList<Mark> &marks, const QTextCursor &cursor, const QTextCharFormat &format)
{
    QTextBlock block = cursor.document()->findBlock(cursor.selectionStart());
    // From the second block on, the start is negative: a selection from 4 to 15 is -6 to 5 in a
    // block at 10, and addMarks() cuts it to the line. An empty selection gives no mark.
    for (; block.isValid() && block.position() < cursor.selectionEnd(); block = block.next())
        addMarks(marks, block, cursor.selectionStart() - block.position(), cursor.selectionEnd() - block.position(),
                 format);
}

// Qt's text editing puts the formats of a composition on the layout, not into the document. Their
// ranges already count the composed letters.
QList<Mark> compositionMarks(const QTextBlock &block)
{
    QList<Mark> marks;
    for (const QTextLayout::FormatRange &range : block.layout()->formats())
        addMarks(marks, block, range.start, range.start + range.length, range.format);
    return marks;
}

void fillShapes(QPainter *painter, const QList<Letter> &letters, const QBrush &brush)
{
    for (const Letter &letter : letters)
        painter->fillPath(letter.path(), brush);
}

// Letters that only reach into the area are included, so the caller has to clip.
QList<Letter> lettersAt(const QRectF &area, const QList<Letter> &letters)
{
    QList<Letter> found;
    std::copy_if(letters.cbegin(), letters.cend(), std::back_inserter(found),
                 [&area](const Letter &letter) { return letter.bounds().intersects(area); });
    return found;
}

// The determinant is the factor for areas, and its root the one for lengths: doubled both ways it
// is 4, which gives 2. Turning doesn't change it, and mirroring only its sign.
double scaleOf(const QTransform &transform) { return std::sqrt(std::abs(transform.determinant())); }

} // namespace

void TextPaintItem::paint(QPainter *painter, const QStyleOptionGraphicsItem *option, QWidget *widget)
{
    // An empty text is left out only once finished; before that its caret must show.
    if (isItemSceneLacking(this, PaintScene::ShowAnnotations) || (m_finished && !isValid()))
        return;
    if (widget)
        paintPicture(painter, option->palette);
    else
        paintText(painter, option->palette); // for an image that stays
    if (isItemSceneLacking(this, PaintScene::ShowDecorations))
        return;
    paintCaret(painter);
    // Hidden while a handle or the frame is dragged, which is when m_mouseHeld is set.
    if (isSelected() && !m_mouseHeld)
        paintSelection(painter, m_fillMode != FillMode::NoFill);
}

// The picture on screen

TextPaintItem::Look TextPaintItem::currentLook() const
{
    const QTextCursor cursor = textCursor();
    // Filled by position, so the order must be that of the fields in Look. Two colours swapped
    // would still compile.
    return {m_color,        m_outlineColor, m_backgroundColor,       m_fillMode,           m_outlineMode,
            m_outlineWidth, m_penRadius,    cursor.selectionStart(), cursor.selectionEnd()};
}

// Whether the picture may be scaled or turned for a while instead of being painted anew. A short text that is
// being scaled stays sharp.
bool TextPaintItem::mayPictureLag() const
{
    constexpr int longText = 9;
    // Without a drag only a finished text may lag; one being edited is painted anew as soon as it
    // doesn't fit.
    if (!m_mouseHeld)
        return m_finished;
    // The count includes the end of the last paragraph: eight letters make 9 and stay sharp, nine
    // make 10 and may lag.
    return m_anchor == AnchorPos::Move || m_anchor == AnchorPos::Rotate || document()->characterCount() > longText;
}

void TextPaintItem::paintPicture(QPainter *painter, const QPalette &palette)
{
    const Look look = currentLook();
    const bool isMoved = !m_picture.fits(painter);
    // An unfitting picture is kept only while the timer from the last such repaint runs. A
    // different look doesn't wait for it.
    const bool isKept = isMoved && m_pictureTimer.isActive() && mayPictureLag() && !m_picture.isCut();
    if (m_picture.isEmpty() || look != m_look || (isMoved && !isKept)) {
        m_picture = DeviceLayer(painter, inkRect());
        m_look = look;
        if (m_picture.isEmpty())
            return;
        m_picture.paint([&](QPainter *p) { paintText(p, palette); });
        // Started only after a repaint for a picture that didn't fit, so a mere change of colour
        // or selection doesn't begin a time of lagging.
        if (isMoved)
            m_pictureTimer.start();
    }
    m_picture.drawOn(painter, QPainter::CompositionMode_SourceOver);
}

// The text

void TextPaintItem::paintText(QPainter *painter, const QPalette &palette) const
{
    painter->save();
    painter->setCompositionMode(QPainter::CompositionMode_SourceOver);
    painter->setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    if (m_fillMode != FillMode::NoFill && m_backgroundColor.isValid())
        fillRectOrEllipse(painter, textRect(), m_backgroundColor, SubShape::Rectangle, m_penRadius);

    const double reach = letterReach();
    // Widened, because a letter or its outline may reach into view from a place outside it.
    const QRectF visible = areaOnDevice(painter).adjusted(-reach, -reach, reach, reach);
    const Letters letters = lettersIn(visible, document(), m_letterShapes);
    // All outlines go below all letters, or one letter's outline would cover its neighbour. The
    // inner half of each line disappears under the letter: of a width of 4, 2 remain visible.
    if (m_outlineMode != OutlineMode::NoOutline && m_outlineWidth > 0)
        paintOutline(painter, letters.shapes);

    QList<Mark> marks = compositionMarks(textCursor().block());
    // The selection is a decoration and is left out with the others, while the marks of a
    // composition stay.
    if (!isItemSceneLacking(this, PaintScene::ShowDecorations)) {
        QTextCharFormat selected;
        selected.setBackground(palette.brush(QPalette::Highlight));
        selected.setForeground(palette.brush(QPalette::HighlightedText));
        addSelection(marks, textCursor(), selected);
    }
    marks.removeIf([&visible](const Mark &mark) { return !mark.area.intersects(visible); });
    // Backgrounds come before the letters, which they would otherwise hide. The selection was
    // added last and so covers the marks of a composition.
    for (const Mark &mark : std::as_const(marks)) {
        if (mark.format.hasProperty(QTextFormat::BackgroundBrush))
            painter->fillRect(mark.area, mark.format.background());
    }
    fillShapes(painter, letters.shapes, m_color);
    painter->setPen(m_color);
    for (const QGlyphRun &run : letters.emoji)
        painter->drawGlyphRun({}, run);

    const QFontMetricsF metrics(font());
    // The letters are there already in the text colour; here those in a mark are filled again in
    // its own. The clip lets a letter that is only partly marked change colour just there.
    for (const Mark &mark : std::as_const(marks)) {
        painter->save();
        painter->setClipRect(mark.area, Qt::IntersectClip);
        if (mark.format.hasProperty(QTextFormat::ForegroundBrush))
            fillShapes(painter, lettersAt(mark.area, letters.shapes), mark.format.foreground());
        if (mark.format.underlineStyle() != QTextCharFormat::NoUnderline) {
            // Measured from the top of the line: at 10, with an ascent of 20 and an underline 2
            // below the baseline, it is drawn at 32.
            const double y = mark.area.top() + metrics.ascent() + metrics.underlinePos();
            painter->fillRect(QRectF(mark.area.left(), y, mark.area.width(), metrics.lineWidth()), m_color);
        }
        painter->restore();
    }
    painter->restore();
}

void TextPaintItem::paintOutline(QPainter *painter, const QList<Letter> &letters) const
{
    if (!m_outlineColor.isValid() || m_outlineColor.alpha() == 0 || letters.isEmpty())
        return;
    // Needs a layer of its own: the Source mode used in it replaces what is there, and would wipe
    // out the picture if used on the painter itself.
    DeviceLayer outline(painter, inkRect());
    if (outline.isEmpty())
        return;
    outline.paint([&](QPainter *p) {
        p->setCompositionMode(QPainter::CompositionMode_Source); // translucent parts don't add up
        const QPen pen(m_outlineColor, m_outlineWidth, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
        for (const Letter &letter : letters)
            p->strokePath(letter.path(), pen);
    });
    constexpr double shadowRadius = 1.5;
    // The layer is in pixels of the device, so the radius is scaled to match: at a scale of 2 it
    // is 3 pixels.
    outline.setImage(withShadow(outline.image(), shadowRadius * scaleOf(painter->combinedTransform())));
    if (m_color.alpha() < 255) { // else it would show through the letters
        outline.paint([&](QPainter *p) {
            // Cuts the letters out of the outline and its shadow. Only the opacity of the black
            // counts here, not its colour.
            p->setCompositionMode(QPainter::CompositionMode_DestinationOut);
            fillShapes(p, letters, Qt::black);
        });
    }
    outline.drawOn(painter, QPainter::CompositionMode_SourceOver);
}

// With a soft dark shadow below it
QImage TextPaintItem::withShadow(const QImage &outline, double radius) const
{
    const QColor shadowColor(0, 0, 0, 128);
    PaintScene *scene = paintScene();
    if (ShadowSurface *surface = scene ? scene->shadowSurface() : nullptr) {
        surface->resize(outline.size());
        if (surface->isValid()) {
            surface->clear();
            surface->setRadius(qRound(radius));
            surface->setColor(shadowColor);
            QPainter painter(surface->paintDevice());
            painter.drawImage(0, 0, outline);
            // The painter has to be done with the surface before it is rendered.
            painter.end();
            surface->render();
            if (const QImage shadowed = surface->toImage(); !shadowed.isNull())
                return shadowed;
        }
    }
    // The tinted copy is blurred to become the shadow, and the sharp outline is then drawn over
    // it.
    QImage image = blurImage(tintedImage(outline, shadowColor), radius);
    QPainter painter(&image);
    painter.drawImage(0, 0, outline);
    return image;
}

// The caret

QRectF TextPaintItem::caretRect() const
{
    const QTextCursor cursor = textCursor();
    const QTextBlock block = cursor.block();
    const QTextLayout *layout = block.layout();
    // Puts the caret behind the whole composition: at 5 in the block with 2 letters being
    // composed, it stands at 7 in the layout.
    const int position = cursor.positionInBlock() + int(layout->preeditAreaText().size());
    const QTextLine line = layout->lineForTextPosition(position);
    // A block that isn't laid out yet has no line to stand on, and the caret is empty.
    if (!line.isValid())
        return {};
    return QRectF(line.cursorToX(position), line.y(), 1, line.height()).translated(positionOf(block));
}

void TextPaintItem::paintCaret(QPainter *painter) const
{
    if (!m_caretShown)
        return;
    const QRectF caret = caretRect();
    QPen pen(Qt::white, scaled(1), Qt::SolidLine, Qt::FlatCap);
    // A cosmetic pen keeps its width whatever the scale of the item, so a large text doesn't get a
    // thick caret.
    pen.setCosmetic(true);
    drawInContrast(painter, pen, [&] { painter->drawLine(caret.topLeft(), caret.bottomLeft()); });
}
