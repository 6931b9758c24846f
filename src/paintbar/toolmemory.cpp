/*
 * Turns what a toolbar remembers into a binary record and back, and builds the starting values of
 * a new toolbar from the settings. Reading takes the tools, the candidate colours and the common
 * part from the stream in the order they were written, then converts the tool codes of old
 * formats. The stream holds no field names or sizes, so each version test decides both what a
 * value means and how many bytes are taken: one wrong bound shifts all that follows. Everything is
 * read into a copy, which replaces the caller's values only if the stream has held out to the end.
 */
#include "paintbar/toolmemory.h"

#include "paintbar/sharepalette.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "utils/images/colorvalues.h"

#include <QDataStream>

#include <cmath>
#include <utility>

// The record as it is written, in format 201 of the records around it:
//
//   int  number of tools, then for each:
//          int pen slot, fill mode, last fill mode, outline mode, last outline mode;
//          QColor pen, background, outline; int radius; double outline width;
//          int pen style, shape styles, shape flags, sub-shape;
//          int count, double pen widths; int effect; int count, int effect levels
//   int  number of candidate colours, QColor each
//   QFont text font
//   int  pen alpha, highlighter alpha, last line styles
//   bool shadow, border; int remembered decoration
//   int  current tool
//
// The readers know all formats back to 100.

namespace {

template <typename T> T read(QDataStream &stream)
{
    T value{};
    stream >> value;
    return value;
}

// Makes readList<QColor> go through readColor() too, since it takes each entry with read<T>.
template <> QColor read<QColor>(QDataStream &stream) { return readColor(stream); }

template <typename T> T readCode(QDataStream &stream) { return T(read<qint32>(stream)); }

template <typename T> QList<T> readList(QDataStream &stream)
{
    // A negative count gives an empty list. A count of 1000 before only 3 values ends after the
    // fourth read, which fails and still appends a default value, so the result counts only if the
    // stream's status is Ok.
    const qint32 count = read<qint32>(stream);
    QList<T> values;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i)
        values.append(read<T>(stream));
    return values;
}

template <typename T> void writeList(QDataStream &stream, const QList<T> &values)
{
    stream << qint32(values.size());
    for (const T value : values)
        stream << value;
}

void writeTool(QDataStream &stream, const ToolParams &p)
{
    // The casts fix enums, flags and ints at 32 bits. The order has to match readTool() field by
    // field.
    stream << qint32(p.penSlot) << qint32(p.fillMode) << qint32(p.lastFillMode) << qint32(p.outlineMode)
           << qint32(p.lastOutlineMode) << p.penColor << p.customBackgroundColor << p.customOutlineColor
           << qint32(p.penRadius) << p.outlineWidth << qint32(p.penStyle) << qint32(p.shapeStyles)
           << qint32(p.shapeFlags) << qint32(p.subShape);
    writeList(stream, p.penWidths);
    stream << qint32(p.effect);
    writeList(stream, p.effectLevels);
}

// Old formats hold fewer parameters; the others stay as the tool before has left them.
void readTool(QDataStream &stream, uint version, ToolParams &p)
{
    p.penSlot = read<qint32>(stream);
    // The old flag takes one byte and the later code four, so the type that is read has to follow
    // the format.
    if (version < 168)
        p.fillMode = read<bool>(stream) ? FillMode::PenColorFill : FillMode::NoFill;
    else
        p.fillMode = readCode<FillMode>(stream);
    if (version >= 181)
        p.lastFillMode = readCode<FillMode>(stream);
    if (version >= 199) {
        p.outlineMode = readCode<OutlineMode>(stream);
        p.lastOutlineMode = readCode<OutlineMode>(stream);
    }
    // Formats up to 163 hold one colour for all tools, which readCommon() fills in later.
    if (version >= 164)
        p.penColor = readColor(stream);
    if (version >= 181)
        p.customBackgroundColor = readColor(stream);
    if (version >= 177)
        p.customOutlineColor = readColor(stream);
    if (version >= 176)
        p.penRadius = read<qint32>(stream);
    if (version >= 179) {
        stream >> p.outlineWidth;
        const qint32 penStyle = read<qint32>(stream);
        // Qt::DashDotDotLine is 5, so a 6 or a negative number becomes a solid line.
        p.penStyle = penStyle >= 0 && penStyle <= Qt::DashDotDotLine ? Qt::PenStyle(penStyle) : Qt::SolidLine;
    }
    if (version >= 180)
        p.shapeStyles = read<qint32>(stream);
    if (version >= 190)
        p.shapeFlags = readCode<ShapeFlags>(stream);
    if (version >= 189)
        p.subShape = readCode<SubShape>(stream);
    p.penWidths = readList<double>(stream);
    // Older formats record an effect for the mosaic tool alone, in the common part.
    if (version >= 189) {
        p.effect = readCode<Effect>(stream);
        p.effectLevels = readList<qint32>(stream);
    }
}

// Needs customOutlineColor to be in place, as the mode comes from it. That mode goes to
// outlineMode if the outline is on, else to lastOutlineMode, and NoOutline takes the other place.
void deriveOutlineMode(ToolParams &p, bool isOutlined)
{
    const OutlineMode mode = outlineModeFromLegacyColor(p.customOutlineColor);
    p.outlineMode = isOutlined ? mode : OutlineMode::NoOutline;
    p.lastOutlineMode = isOutlined ? OutlineMode::NoOutline : mode;
}

// Each format begins with the parameters of the tools.
void readTools(QDataStream &stream, uint version, ToolMemory &memory)
{
    if (version <= 147) {
        // The result is dropped, but the list has to be taken from the stream to reach what
        // follows. The tools stay as the caller had them.
        readList<qint32>(stream); // pens of a time before the tools had their own
        return;
    }
    // Has to come before the next declaration, whose name hides the read() template in the rest of
    // the function.
    const qint32 count = read<qint32>(stream);
    // One set serves all rounds, which is how a parameter passes on to the next tool. It starts
    // from the defaults of ToolParams, not from `memory`.
    ToolParams read;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        readTool(stream, version, read);
        // These formats have no field for either value. As `read` lives on into the next round,
        // the tools after Text get both as well.
        if (version <= 180 && Shape(i) == Shape::Text) {
            read.lastFillMode = FillMode::BlackFill;
            read.customBackgroundColor.setAlpha(210);
        }
        // Formats before 190 have no flags either, so there the outline comes out as off.
        if (version <= 198)
            deriveOutlineMode(read, read.shapeFlags.testFlag(ShapeFlag::LegacyOutline));
        // Surplus tools are still read, to reach the data behind them, but not stored.
        if (i >= ToolMemory::toolCount)
            continue;
        // The whole entry is replaced, so the effect has to be put back where the format has none.
        // Otherwise the magnifier, for one, would end up with NoEffect.
        const ToolParams former = std::exchange(memory.tools[size_t(i)], read);
        if (version < 189) {
            memory.tools[size_t(i)].effect = former.effect;
            memory.tools[size_t(i)].effectLevels = former.effectLevels;
        }
    }
    if (version <= 189) {
        ToolParams &magnifier = memory.tool(Shape::Magnifier);
        // In these formats style 1 means the same as this flag, so it is tested before the style
        // is overwritten below. A flag that is already set stays set.
        magnifier.shapeFlags.setFlag(ShapeFlag::MagnifyAnnotations,
                                     magnifier.shapeStyles == 1 ||
                                         magnifier.shapeFlags.testFlag(ShapeFlag::MagnifyAnnotations));
        magnifier.shapeStyles = 2;
    }
}

void readDecoration(QDataStream &stream, ToolMemory &memory)
{
    memory.hasShadow = read<bool>(stream);
    memory.hasBorder = read<bool>(stream);
}

// The legacy tools of a new toolbar have no widths, and first() must not be called on an empty
// list.
void setFirstWidth(ToolParams &tool, double width)
{
    if (!tool.penWidths.isEmpty())
        tool.penWidths.first() = width;
}

void readOldEffectAndDecoration(QDataStream &stream, uint version, ToolMemory &memory)
{
    ToolParams &mosaic = memory.tool(Shape::Mosaic);
    // The flag is moved up by one: false gives effect code 1, true gives 2.
    mosaic.effect = version <= 158 ? Effect(read<bool>(stream) + 1) : readCode<Effect>(stream);
    const int pixelateLevel = read<qint32>(stream);
    // Formats before 159 hold one level for both effects: a stored 6 gives {0, 6, 6, 0, 0}.
    const int blurLevel = version >= 159 ? read<qint32>(stream) : pixelateLevel;
    mosaic.effectLevels = {0, pixelateLevel, blurLevel, 0, 0};
    if (version >= 140 && version <= 147) {
        constexpr double oldWidthUnit = 0.28;
        // A stored 1.4 becomes 1.4 / 0.28 = 5. Both numbers leave the stream even if a tool has no
        // width to set.
        setFirstWidth(memory.tool(Shape::Arrow), std::round(read<double>(stream) / oldWidthUnit));
        setFirstWidth(memory.tool(Shape::Text), read<double>(stream));
    }
    if (version >= 182)
        readDecoration(stream, memory);
    if (version >= 183)
        memory.decorationChoice = read<qint32>(stream);
}

// What follows the tools and the colours
void readCommon(QDataStream &stream, uint version, ToolMemory &memory)
{
    // From 189 on readTool() takes the sub-shape of each tool, and nothing is stored here.
    if (version >= 158 && version <= 188)
        memory.tool(Shape::RectEllipse).subShape = readCode<SubShape>(stream);
    stream >> memory.font;
    if (version <= 163) {
        const QColor color = readColor(stream);
        for (ToolParams &tool : memory.tools)
            tool.penColor = color;
    }
    // The flag gives 1 or 2. From 180 on readTool() has already taken the styles, so neither
    // branch may read.
    if (version <= 131)
        memory.tool(Shape::Arrow).shapeStyles = read<bool>(stream) + 1;
    else if (version <= 179)
        memory.tool(Shape::Arrow).shapeStyles = read<qint32>(stream);
    // Missing alphas get fixed values instead of staying as they are in `memory`.
    memory.penAlpha = version >= 139 ? read<qint32>(stream) : 255;
    memory.highlighterAlpha = version >= 139 ? read<qint32>(stream) : 128;
    if (version >= 193)
        memory.lastLineStyles = read<qint32>(stream);
    // Replaces what readTools() has derived for the text tool, as these formats keep its outline
    // in a flag of its own.
    if (version <= 189)
        deriveOutlineMode(memory.tool(Shape::Text), read<bool>(stream));
    if (version <= 188) {
        readOldEffectAndDecoration(stream, version, memory);
    } else {
        readDecoration(stream, memory);
        memory.decorationChoice = read<qint32>(stream);
    }
    memory.currentTool = readCode<Shape>(stream);
}

// Ellipses and plain lines were tools of their own.
void convertOldTools(uint version, ToolMemory &memory)
{
    if (version <= 157) {
        const bool isEllipse = memory.currentTool == Shape::LegacyEllipse;
        memory.tool(Shape::RectEllipse).subShape = isEllipse ? SubShape::Ellipse : SubShape::Rectangle;
        if (isEllipse)
            memory.currentTool = Shape::RectEllipse;
    }
    if (version <= 191) {
        ShapeStyles &styles = memory.tool(Shape::Arrow).shapeStyles;
        // With the old line tool current the arrow's own index doesn't count. Running this twice
        // would translate a style that is already converted.
        styles = memory.currentTool == Shape::LegacyLine ? 0 : arrowStyleFromLegacyIndex(styles);
    }
}

} // namespace

// The format number isn't part of what is written: the caller has to keep it and hand it to
// readToolMemory().
void writeToolMemory(QDataStream &stream, const ToolMemory &memory)
{
    stream << qint32(memory.tools.size());
    for (const ToolParams &tool : memory.tools)
        writeTool(stream, tool);
    writeList(stream, memory.candidateColors);
    // The bools go out without a cast, as one byte each, which is what readDecoration() takes.
    stream << memory.font << qint32(memory.penAlpha) << qint32(memory.highlighterAlpha) << qint32(memory.lastLineStyles)
           << memory.hasShadow << memory.hasBorder << qint32(memory.decorationChoice) << qint32(memory.currentTool);
}

bool readToolMemory(QDataStream &stream, uint version, ToolMemory &memory)
{
    // The readers store values before any damage shows, hence the copy.
    ToolMemory read = memory;
    readTools(stream, version, read);
    if (version >= 152)
        read.candidateColors = readList<QColor>(stream);
    readCommon(stream, version, read);
    // One test at the end is enough, as a QDataStream keeps its first error until the status is
    // reset.
    if (stream.status() != QDataStream::Ok)
        return false;
    // Depends on the current tool, which is the last value of the record.
    convertOldTools(version, read);
    memory = read;
    return true;
}

// A new toolbar

int penSlotCount() { return qBound(1, Settings::instance()->value(keys::interfaceMaxPens).toInt(), 5); }

ToolMemory defaultToolMemory()
{
    const SharePalette palette;
    // Empty if there is no palette of the current size. Then value(0) below gives an invalid
    // colour, whose alpha is 255, and there are no candidates.
    const QList<QColor> colors = palette.find(palette.currentSize);
    const QColor custom(255, 199, 0);
    ToolMemory memory;
    for (const QColor &color : colors.mid(1))
        memory.candidateColors.append(withAlpha(color, 255));
    memory.penAlpha = colors.value(0).alpha();
    memory.font.fromString(Settings::instance()->value(keys::interfaceFont).toString());
    for (int i = 0; i < ToolMemory::toolCount; ++i) {
        const Shape tool = Shape(i);
        ToolParams &p = memory.tool(tool);
        p.penColor = colors.value(0);
        p.customOutlineColor = custom;
        p.customBackgroundColor = custom;
        const int step = scaled(isBroadPen(tool) ? 6 : 3); // from one pen to the next
        switch (tool) {
        case Shape::NoShape:
            p.penWidths = {0.0};
            break;
        // Their codes still take up places in the array, but they get no pens.
        case Shape::LegacyEllipse:
        case Shape::LegacyLine:
            break;
        case Shape::Text:
        case Shape::Number:
            p.penWidths = {defaultPenWidth(tool)};
            break;
        default:
            // With a default width of 4 and a step of 3, three slots give 4, 7 and 10.
            for (int slot = 0; slot < penSlotCount(); ++slot)
                p.penWidths.append(defaultPenWidth(tool) + slot * step);
            break;
        }
    }

    ToolParams &mosaic = memory.tool(Shape::Mosaic);
    mosaic.effect = Effect::Pixelate;
    mosaic.effectLevels = {0, 6, 6, 0, 0};
    ToolParams &magnifier = memory.tool(Shape::Magnifier);
    magnifier.effect = Effect::SmoothMagnify;
    magnifier.effectLevels = {200};
    magnifier.fillMode = FillMode::TranslucentFill;
    magnifier.shapeStyles = 2;
    ToolParams &text = memory.tool(Shape::Text);
    text.penRadius = 5;
    // Has to follow the loop, which sets the whole colour.
    text.customBackgroundColor.setAlpha(210);
    return memory;
}
