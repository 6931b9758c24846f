/*
 * Draws letters with a coloured outline, either straight onto a painter or through the formats of
 * a QTextLayout. For a painter, each paragraph is broken into lines, its glyphs are gathered as
 * contours in one path, and that path is stroked and then filled. For a layout, the outline is a
 * pen set in the format ranges, and the layout does the drawing later.
 */
#include "utils/images/outlinedtext.h"

#include "utils/text/texthelpers.h"

#include <QFontMetrics>
#include <QGlyphRun>
#include <QPainter>
#include <QPainterPath>
#include <QRawFont>
#include <QTextCharFormat>
#include <QTextOption>

namespace {

QPen outlinePen(const QColor &color, double width)
{
    // Round joins keep sharp corners of letters from growing spikes.
    return QPen(QBrush(color, Qt::SolidPattern), width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
}

// Breaks one paragraph into lines from y on and returns where the next one starts.
double layOutParagraph(QTextLayout &layout, double width, double leading, double y)
{
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(width);
        // The height of a line doesn't include the leading, so it is added before each one. With a
        // leading of 2 and a height of 14, two lines from 0 on are placed at 2 and 18, and the
        // next paragraph starts at 32.
        y += leading;
        line.setPosition({0, y});
        y += line.height();
    }
    layout.endLayout();
    return y;
}

void addLetters(QPainterPath &path, const QTextLayout &layout)
{
    // Glyph numbers mean something only in the font of their run, and a text can have several runs
    // when a fallback font fills in missing letters.
    for (const QGlyphRun &run : layout.glyphRuns()) {
        const QList<quint32> letters = run.glyphIndexes();
        const QList<QPointF> positions = run.positions();
        for (int i = 0; i < letters.size(); ++i)
            path.addPath(run.rawFont().pathForGlyph(letters[i]).translated(positions[i]));
    }
}

} // namespace

void drawTextWithOutline(QPainter *painter, const QString &text, const QRectF &rect, const QColor &textColor,
                         const QFont &font, const QColor &outlineColor, double outlineWidth)
{
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter->setPen(QPen(textColor));
    painter->setFont(font);
    const double leading = QFontMetrics(font, painter->device()).leading();
    QTextOption option;
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);

    if (outlineWidth <= 0) {
        // Moved down by the leading, so that the first line starts as high as with an outline.
        painter->drawText(rect.translated(0, leading), text, option);
        painter->restore();
        return;
    }

    QPainterPath letters;
    // With the default rule, places where neighbouring letters overlap would become holes.
    letters.setFillRule(Qt::WindingFill);
    double y = 0;
    // A QTextLayout holds a single paragraph and doesn't break at a newline. Empty paragraphs
    // still take up a line.
    for (const QString &paragraph : text.split(u'\n')) {
        QTextLayout layout(paragraph, font, painter->device());
        layout.setTextOption(option);
        y = layOutParagraph(layout, rect.width(), leading, y);
        addLetters(letters, layout);
    }
    letters.translate(rect.topLeft());
    // The stroke is centred on the contour: of a width of 4, 2 remain visible outside the letters
    // after the fill.
    painter->strokePath(letters, outlinePen(outlineColor, outlineWidth));
    painter->fillPath(letters, textColor); // the outline's inner half would hide thin letters
    painter->restore();
}

void applyOutlinedFormatRanges(QTextLayout *layout, QList<QTextLayout::FormatRange> &ranges, const QColor &outlineColor,
                               bool noOutline, double outlineWidth)
{
    // An empty pen is set too, so that an outline the ranges had before goes away. The caller's
    // ranges are changed in place.
    const QPen pen = noOutline ? QPen(Qt::NoPen) : outlinePen(outlineColor, outlineWidth);
    for (QTextLayout::FormatRange &range : ranges)
        range.format.setTextOutline(pen);
    layout->setFormats(ranges);
    layoutTextSize(*layout);
}

void applySingleFormatRange(QTextLayout *layout, const QTextLayout::FormatRange &range, const QColor &outlineColor,
                            bool noOutline, double outlineWidth)
{
    // A copy, since the range passed in must stay as it is. This one range replaces all formats
    // the layout had.
    QList<QTextLayout::FormatRange> ranges{range};
    applyOutlinedFormatRanges(layout, ranges, outlineColor, noOutline, outlineWidth);
}
