#include "paintbar/paintbar.h"

#include "paintbar/colorboard.h"
#include "ui/widgets/outputoptionswidget.h"
#include "utils/images/colorvalues.h"

#include <QDataStream>
#include <QIODevice>
#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <optional>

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
// The readers know all formats back to 100. Nothing is taken over from behind a damaged
// place: the stream stays in its failed state and the rest of the toolbar as it was.

namespace {

template <typename T> T read(QDataStream &stream)
{
    T value{};
    stream >> value;
    return value;
}

template <typename T> T readCode(QDataStream &stream) { return T(read<qint32>(stream)); }

template <typename T> QList<T> readList(QDataStream &stream)
{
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
        p.penStyle = penStyle >= 0 && penStyle <= Qt::DashDotDotLine ? Qt::PenStyle(penStyle) : Qt::SolidLine;
    }
    if (version >= 180)
        p.shapeStyles = read<qint32>(stream);
    if (version >= 190)
        p.shapeFlags = readCode<ShapeFlags>(stream);
    if (version >= 189)
        p.subShape = readCode<SubShape>(stream);
    p.penWidths = readList<double>(stream);
    if (version >= 189) {
        p.effect = readCode<Effect>(stream);
        p.effectLevels = readList<qint32>(stream);
    }
}

void deriveOutlineMode(ToolParams &p, bool isOutlined)
{
    const OutlineMode mode = outlineModeFromLegacyColor(p.customOutlineColor);
    p.outlineMode = isOutlined ? mode : OutlineMode::NoOutline;
    p.lastOutlineMode = isOutlined ? OutlineMode::NoOutline : mode;
}

} // namespace

void PaintBar::saveParams(QDataStream &stream) const
{
    stream << qint32(toolCount);
    for (const ToolParams &p : m_toolParams)
        writeTool(stream, p);
    m_colorBoard->save(stream);
    stream << m_font << qint32(m_penAlpha) << qint32(m_highlighterAlpha) << qint32(m_lastLineStyles)
           << (m_outputOptions && m_outputOptions->isShadowChosen())
           << (m_outputOptions && m_outputOptions->isBorderChosen()) << qint32(m_decorationChoice)
           << qint32(m_currentShape);
}

// What follows the tools and the colours. Values that a format lacks stay empty.
struct PaintBar::CommonParams
{
    CommonParams(QDataStream &stream, uint version);
    void readOldTail(QDataStream &stream, uint version);
    void readDecoration(QDataStream &stream);

    std::optional<SubShape> rectSubShape;
    QFont font;
    std::optional<QColor> penColor; // of all tools
    std::optional<ShapeStyles> lineStyles;
    int penAlpha = 255;
    int highlighterAlpha = 128;
    std::optional<ShapeStyles> lastLineStyles;
    std::optional<bool> isTextOutlined;
    std::optional<Effect> mosaicEffect;
    int pixelateLevel = 0; // these two come with the effect
    int blurLevel = 0;
    std::optional<double> lineWidth;
    std::optional<double> textWidth;
    std::optional<bool> shadow;
    std::optional<bool> border;
    std::optional<int> decorationChoice;
    Shape tool = Shape::NoShape;
};

PaintBar::CommonParams::CommonParams(QDataStream &stream, uint version)
{
    if (version >= 158 && version <= 188)
        rectSubShape = readCode<SubShape>(stream);
    stream >> font;
    if (version <= 163)
        penColor = readColor(stream);
    if (version <= 131)
        lineStyles = read<bool>(stream) + 1;
    else if (version <= 179)
        lineStyles = read<qint32>(stream);
    if (version >= 139) {
        penAlpha = read<qint32>(stream);
        highlighterAlpha = read<qint32>(stream);
    }
    if (version >= 193)
        lastLineStyles = read<qint32>(stream);
    if (version <= 189)
        isTextOutlined = read<bool>(stream);
    if (version <= 188) {
        readOldTail(stream, version);
    } else {
        readDecoration(stream);
        decorationChoice = read<qint32>(stream);
    }
    tool = readCode<Shape>(stream);
}

void PaintBar::CommonParams::readOldTail(QDataStream &stream, uint version)
{
    mosaicEffect = version <= 158 ? Effect(read<bool>(stream) + 1) : readCode<Effect>(stream);
    pixelateLevel = read<qint32>(stream);
    blurLevel = version >= 159 ? read<qint32>(stream) : pixelateLevel;
    if (version >= 140 && version <= 147) {
        constexpr double oldWidthUnit = 0.28;
        lineWidth = std::round(read<double>(stream) / oldWidthUnit);
        textWidth = read<double>(stream);
    }
    if (version >= 182)
        readDecoration(stream);
    if (version >= 183)
        decorationChoice = read<qint32>(stream);
}

void PaintBar::CommonParams::readDecoration(QDataStream &stream)
{
    shadow = read<bool>(stream);
    border = read<bool>(stream);
}

void PaintBar::loadParams(QDataStream &stream, uint version)
{
    const QScopedValueRollback loading(m_loadingParams, true);
    loadTools(stream, version);
    if (version >= 152)
        m_colorBoard->load(stream);
    const CommonParams common(stream, version);
    if (stream.status() != QDataStream::Ok)
        return;
    takeCommonParams(common);

    Shape tool = common.tool;
    if (version <= 157) {
        const bool isEllipse = tool == Shape::LegacyEllipse;
        params(Shape::RectEllipse).subShape = isEllipse ? SubShape::Ellipse : SubShape::Rectangle;
        if (isEllipse)
            tool = Shape::RectEllipse;
    }
    if (version <= 191) {
        ShapeStyles &styles = params(Shape::Arrow).shapeStyles;
        styles = tool == Shape::LegacyLine ? 0 : arrowStyleFromLegacyIndex(styles);
    }
    setShape(tool);
}

void PaintBar::loadTools(QDataStream &stream, uint version)
{
    if (version <= 147) {
        readList<qint32>(stream); // pens of a time before the tools had their own
        return;
    }
    const qint32 count = read<qint32>(stream);
    ToolParams read;
    for (int i = 0; i < count; ++i) {
        readTool(stream, version, read);
        if (stream.status() != QDataStream::Ok)
            return;
        if (version <= 180 && Shape(i) == Shape::Text) {
            read.lastFillMode = FillMode::BlackFill;
            read.customBackgroundColor.setAlpha(210);
        }
        if (version <= 198)
            deriveOutlineMode(read, read.shapeFlags.testFlag(ShapeFlag::LegacyOutline));
        if (i < toolCount)
            takeToolParams(Shape(i), read, version >= 189);
    }
    if (version <= 189) {
        ToolParams &magnifier = params(Shape::Magnifier);
        magnifier.shapeFlags.setFlag(ShapeFlag::MagnifyAnnotations,
                                     magnifier.shapeStyles == 1 ||
                                         magnifier.shapeFlags.testFlag(ShapeFlag::MagnifyAnnotations));
        magnifier.shapeStyles = 2;
    }
}

// The number of pens and of effect levels is that of this toolbar.
void PaintBar::takeToolParams(Shape tool, const ToolParams &read, bool withEffect)
{
    const ToolParams former = std::exchange(params(tool), read);
    ToolParams &p = params(tool);
    p.penWidths = former.penWidths;
    p.effect = former.effect;
    p.effectLevels = former.effectLevels;
    p.penRadius = former.penRadius;
    p.outlineWidth = former.outlineWidth;

    const int slotCount = int(qMin(read.penWidths.size(), p.penWidths.size()));
    p.penSlot = qBound(0, read.penSlot, qMax(0, slotCount - 1));
    setPenRadius(tool, read.penRadius);
    setOutlineWidth(tool, read.outlineWidth);
    for (int slot = 0; slot < slotCount; ++slot)
        setPenWidthAt(tool, slot, read.penWidths[slot]);
    if (!withEffect)
        return;
    p.effect = read.effect;
    std::copy_n(read.effectLevels.cbegin(), qMin(read.effectLevels.size(), p.effectLevels.size()),
                p.effectLevels.begin());
}

void PaintBar::takeCommonParams(const CommonParams &common)
{
    m_font = common.font;
    m_penAlpha = common.penAlpha;
    m_highlighterAlpha = common.highlighterAlpha;
    m_lastLineStyles = common.lastLineStyles.value_or(m_lastLineStyles);
    m_decorationChoice = common.decorationChoice.value_or(m_decorationChoice);
    if (common.shadow)
        enableShadowForOutput(*common.shadow);
    if (common.border)
        enableBorderForOutput(*common.border);

    if (common.rectSubShape)
        params(Shape::RectEllipse).subShape = *common.rectSubShape;
    if (common.penColor) {
        for (ToolParams &p : m_toolParams)
            p.penColor = *common.penColor;
    }
    if (common.lineStyles)
        params(Shape::Arrow).shapeStyles = *common.lineStyles;
    if (common.isTextOutlined)
        deriveOutlineMode(params(Shape::Text), *common.isTextOutlined);
    if (common.mosaicEffect) {
        ToolParams &mosaic = params(Shape::Mosaic);
        mosaic.effect = *common.mosaicEffect;
        mosaic.effectLevels[int(Effect::Pixelate)] = common.pixelateLevel;
        mosaic.effectLevels[int(Effect::Blur)] = common.blurLevel;
    }
    if (common.lineWidth)
        setPenWidthAt(Shape::Arrow, 0, *common.lineWidth);
    if (common.textWidth)
        setPenWidthAt(Shape::Text, 0, *common.textWidth);
}

void PaintBar::copyParamsFrom(const PaintBar *source, bool resetTool)
{
    if (!source)
        return;
    QByteArray record;
    QDataStream out(&record, QIODevice::WriteOnly);
    out.setVersion(historyStreamVersion);
    source->saveParams(out);
    QDataStream in(record);
    in.setVersion(historyStreamVersion);
    loadParams(in, historyFormatVersion);
    enableShadowForOutput(source->isShadowForOutputEnabled()); // also what is forced for this capture
    enableBorderForOutput(source->isBorderForOutputEnabled());
    if (resetTool)
        resetShape();
}
