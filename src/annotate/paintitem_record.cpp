#include "annotate/paintitem.h"

#include "annotate/paintscene.h"
#include "utils/files/recordfile.h"

#include <QDataStream>
#include <QDateTime>
#include <QGraphicsItem>
#include <QIODevice>
#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

// The record of an annotation. The record around it tells its format; formats
// before the current one lack some of the fields.
//
//   bool       snapshot: no states follow at the end
//   QPointF[]  points, after their number
//   QColor     pen, outline, background
//   qint32     pen slot          double  pen width       qint32  pen radius
//   double     outline width     qint32  pen style, shape styles, shape flags,
//                                        fill mode, outline mode, sub-shape,
//                                        effect, effect level
//   bool       rect mode         QTransform, double      view transform and rotation
//   QPointF    position, transform origin
//   QTransform, double, double   transform, scale, rotation of the item
//   QByteArray[], qint32, bool   states after their number, state index, finished
//
// Each kind of annotation adds its own fields behind these.

namespace {

// Like Qt's own reader, but a damaged count doesn't make it allocate anything.
template <typename T> void readList(QDataStream &stream, QList<T> &list)
{
    list.clear();
    quint32 count = 0;
    stream >> count;
    for (quint32 i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        T value;
        stream >> value;
        list.append(value);
    }
    if (stream.status() != QDataStream::Ok)
        list.clear();
}

template <typename T> void readNumber(QDataStream &stream, T &value)
{
    qint32 number = 0;
    stream >> number;
    value = T(number);
}

bool readBool(QDataStream &stream)
{
    bool value = false;
    stream >> value;
    return value;
}

constexpr double farthest = 1e7;
constexpr int highestEffectLevel = 10000; // far above what the toolbar offers

bool isWithinReach(double value) { return std::abs(value) <= farthest; } // not of NaN

bool isWithinReach(const QTransform &t)
{
    for (double value : {t.m11(), t.m12(), t.m13(), t.m21(), t.m22(), t.m23(), t.m31(), t.m32(), t.m33()}) {
        if (!isWithinReach(value))
            return false;
    }
    return true;
}

} // namespace

bool isWithinReach(const QPointF &point) { return isWithinReach(point.x()) && isWithinReach(point.y()); }

bool isWithinReach(const QRectF &rect) { return isWithinReach(rect.topLeft()) && isWithinReach(rect.bottomRight()); }

void PaintItem::save(QDataStream &stream) const
{
    const auto saveMeasures = [&](const auto &...measures) {
        if (m_savedContent != Content::Look)
            (stream << ... << measures);
    };
    stream << (m_savedContent != Content::Record) << qint32(m_points.size());
    for (const QPointF &point : m_points)
        saveMeasures(point);
    stream << m_color << m_outlineColor << m_backgroundColor << qint32(m_penSlot);
    saveMeasures(m_penWidth);
    stream << qint32(m_penRadius);
    saveMeasures(recordedOutlineWidth());
    stream << qint32(m_penStyle) << qint32(m_shapeStyles) << qint32(m_shapeFlags.toInt());
    stream << qint32(m_fillMode) << qint32(m_outlineMode) << qint32(m_subShape);
    stream << qint32(m_effect) << qint32(m_effectLevel) << m_rectMode;
    saveMeasures(m_viewTransform, m_viewRotation);
    saveMeasures(m_graphicsItem->pos(), m_graphicsItem->transformOriginPoint(), m_graphicsItem->transform());
    saveMeasures(double(m_graphicsItem->scale()), double(m_graphicsItem->rotation()));
    if (m_savedContent != Content::Record)
        return;

    stream << qint32(m_states.size());
    for (const QByteArray &state : m_states)
        stream << state;
    stream << qint32(m_stateIndex) << m_finished;
}

void PaintItem::load(QDataStream &stream, int version)
{
    m_loadedSnapshot = version > 171 && readBool(stream);
    readList(stream, m_points);
    stream >> m_color;
    loadParameters(stream, version);

    QTransform viewTransform;
    double viewRotation = m_viewRotation;
    stream >> viewTransform;
    if (version > 152)
        stream >> viewRotation;

    QPointF pos;
    QPointF origin;
    QTransform transform;
    double scale = 1.0;
    double rotation = 0.0;
    stream >> pos >> origin >> transform >> scale >> rotation;

    const bool sound =
        isWithinReach(viewTransform) && viewTransform.determinant() != 0 && isWithinReach(transform) &&
        isWithinReach(pos) && isWithinReach(origin) && isWithinReach(viewRotation) && isWithinReach(scale) &&
        scale != 0 && isWithinReach(rotation) && isWithinReach(m_penWidth) && isWithinReach(m_outlineWidth) &&
        std::all_of(m_points.cbegin(), m_points.cend(), [](const QPointF &point) { return isWithinReach(point); });
    if (!sound) {
        stream.setStatus(QDataStream::ReadCorruptData);
        return;
    }
    setViewTransform(viewTransform, viewRotation);
    m_graphicsItem->setPos(pos);
    m_graphicsItem->setTransformOriginPoint(origin);
    m_graphicsItem->setTransform(transform);
    m_graphicsItem->setScale(scale);
    m_graphicsItem->setRotation(rotation);

    if (!m_loadedSnapshot) {
        if (version > 171) {
            readList(stream, m_states);
            qint32 index = 0;
            stream >> index;
            m_stateIndex = qBound(0, int(index), qMax(0, int(m_states.size()) - 1));
        }
        m_finished = readBool(stream);
    }
    m_finishTime = QDateTime::currentMSecsSinceEpoch();
}

void PaintItem::loadParameters(QDataStream &stream, int version)
{
    if (version >= 177)
        stream >> m_outlineColor >> m_backgroundColor;
    if (version <= 147)
        readNumber(stream, m_legacyPenSlot);
    if (version >= 186)
        readNumber(stream, m_penSlot);
    if (version > 132)
        stream >> m_penWidth;
    if (version >= 176)
        readNumber(stream, m_penRadius);
    if (version >= 179) {
        qint32 penStyle = 0;
        stream >> m_outlineWidth >> penStyle;
        if (penStyle >= Qt::NoPen && penStyle <= Qt::CustomDashLine)
            m_penStyle = Qt::PenStyle(penStyle);
        else
            stream.setStatus(QDataStream::ReadCorruptData);
    }
    if (version >= 180)
        readNumber(stream, m_shapeStyles);
    if (version >= 190) {
        qint32 flags = 0;
        stream >> flags;
        m_shapeFlags = ShapeFlags::fromInt(flags);
    } else {
        fixLegacyMagnifier();
    }

    if (version >= 168)
        readNumber(stream, m_fillMode);
    else if (version >= 149)
        m_fillMode = readBool(stream) ? FillMode::PenColorFill : FillMode::NoFill;
    if (version >= 199)
        readNumber(stream, m_outlineMode);
    else
        setFormerOutline(m_shapeFlags.testFlag(ShapeFlag::LegacyOutline));
    if (version >= 187)
        readNumber(stream, m_subShape);
    if (version >= 189) {
        readNumber(stream, m_effect);
        readNumber(stream, m_effectLevel);
        m_effectLevel = qBound(1, m_effectLevel, highestEffectLevel); // no tile or zoom of nothing
    }
    m_rectMode = version >= 155 ? readBool(stream) : m_fillMode != FillMode::NoFill;
}

void PaintItem::setFormerOutline(bool isOutlined)
{
    m_outlineMode = isOutlined ? outlineModeFromLegacyColor(m_outlineColor) : OutlineMode::NoOutline;
}

// Old magnifiers showed annotations by their style, and had one effect and level.
void PaintItem::fixLegacyMagnifier()
{
    if (shapeCode() != Shape::Magnifier)
        return;
    m_shapeFlags.setFlag(ShapeFlag::MagnifyAnnotations, m_shapeStyles == 1);
    m_shapeStyles = 2;
    m_effect = Effect::SmoothMagnify;
    m_effectLevel = 200;
}

// Records before format 148 hold one of four pen sizes, the first of which means filled.
void PaintItem::applyLegacyPenSlot(Shape recordedShape)
{
    if (m_legacyPenSlot == 0) {
        setFillMode(FillMode::PenColorFill);
    } else if (recordedShape == Shape::Arrow) {
        constexpr double thicknessFactor = 0.28;
        setPenWidth(m_penWidth / thicknessFactor);
    } else if (recordedShape != Shape::Text) {
        setPenWidth(legacyPenSlotWidth(recordedShape, m_legacyPenSlot));
    }
}

void PaintItem::saveSnapshot(QDataStream &stream) const
{
    const QScopedValueRollback content(m_savedContent, Content::State);
    save(stream);
}

void PaintItem::appendBytes(QByteArray &bytes) const
{
    QDataStream stream(&bytes, QIODevice::Append);
    stream << recordFormat;
    stream.setVersion(recordStreamVersion);
    saveSnapshot(stream);
}

QByteArray PaintItem::toBytes() const
{
    QByteArray bytes;
    appendBytes(bytes);
    return bytes;
}

bool PaintItem::loadFromBytes(const QByteArray &bytes)
{
    QDataStream stream(bytes);
    qint32 version = 0;
    stream >> version;
    stream.setVersion(recordStreamVersion);
    load(stream, version);
    return stream.status() == QDataStream::Ok && hasPossiblePlace();
}

void PaintItem::restoreFromBytes(const QByteArray &bytes)
{
    const QByteArray former = toBytes();
    prepareGeometryChange();
    if (!loadFromBytes(bytes))
        loadFromBytes(former); // a damaged state
    repaint();
}

// In pixels that can be counted
bool PaintItem::hasPossiblePlace() const
{
    return isWithinReach(m_graphicsItem->boundingRect()) && isWithinReach(m_graphicsItem->sceneBoundingRect());
}

// States

bool PaintItem::takeSnapshot()
{
    const PaintScene *scene = paintScene();
    if (!scene || scene->isLoading() || scene->isExecuting())
        return false;
    if (m_states.isEmpty()) {
        recordFirstState();
        return !m_states.isEmpty();
    }

    const Appearance now = appearance();
    if (now == m_recorded)
        return false;

    const bool quick = m_sinceLastState.isValid() && m_sinceLastState.elapsed() < quickChange;
    const bool isLast = m_stateIndex == m_states.size() - 1;
    const bool isChangedBack = now == m_formerRecorded;
    if (!m_finished && quick && isLast && !isChangedBack && isValid()) {
        m_states[m_stateIndex] = toBytes();
        m_recorded = now;
        return false;
    }
    recordState(now);
    return true;
}

void PaintItem::recordFirstState()
{
    if (m_states.isEmpty() && isValid()) {
        m_stateIndex = -1;
        m_recorded = {};
        recordState(appearance());
    }
}

PaintItem::Appearance PaintItem::appearance() const
{
    Appearance found;
    QDataStream stream(&found.look, QIODevice::WriteOnly);
    const QScopedValueRollback content(m_savedContent, Content::Look);
    save(stream);
    found.measures = {m_penWidth, m_outlineWidth};
    for (const QPointF &point : m_graphicsItem->mapToScene(keyPoints()))
        found.measures << point.x() << point.y();
    return found;
}

// Positions differ in their last digits after each way to the screen and back.
bool PaintItem::Appearance::operator==(const Appearance &other) const
{
    constexpr double rounding = 1e-4;
    const auto isAlike = [](double a, double b) { return std::abs(a - b) < rounding; };
    return look == other.look &&
           std::equal(measures.cbegin(), measures.cend(), other.measures.cbegin(), other.measures.cend(), isAlike);
}

QPolygonF PaintItem::keyPoints() const { return m_rectMode ? QPolygonF(rect()) : QPolygonF(m_points); }

void PaintItem::moveWithStates(const QPointF &offset)
{
    const QByteArray current = toBytes();
    const auto restoreMoved = [&](const QByteArray &state) {
        restoreFromBytes(state);
        m_graphicsItem->setPos(m_graphicsItem->pos() + offset);
    };
    for (QByteArray &state : m_states) {
        restoreMoved(state);
        state = toBytes();
    }
    restoreMoved(current);
    m_recorded = appearance();
}

void PaintItem::recordState(const Appearance &now)
{
    m_states.resize(m_stateIndex + 1);
    m_states.append(toBytes());
    ++m_stateIndex;
    m_formerRecorded = std::exchange(m_recorded, now);
    m_sinceLastState.start();
}

bool PaintItem::restoreState(int index)
{
    if (index < 0 || index >= m_states.size() || index == m_stateIndex)
        return false;
    const PaintScene *scene = paintScene();
    if (!scene || !scene->isLoading()) // a loaded item already is as it was saved
        restoreFromBytes(m_states[index]);
    m_stateIndex = index;
    m_recorded = appearance(); // which may differ from the state by rounding errors
    m_sinceLastState.invalidate();
    return true;
}

// Records of items

void writePaintItem(const PaintItem *item, QDataStream &stream)
{
    stream << qint32(item->shapeCode());
    item->save(stream);
}

PaintItem *readPaintItem(QDataStream &stream, int version)
{
    qint32 code = 0;
    stream >> code;
    if (version <= 128)
        code -= 0x10000;
    const bool isLegacyEllipse = code == int(Shape::LegacyEllipse);

    std::unique_ptr<PaintItem> item(createPaintItem(code));
    if (!item || (isLegacyEllipse && version > 157)) {
        // What follows can't be told apart any more.
        stream.setStatus(QDataStream::ReadCorruptData);
        return nullptr;
    }
    item->initLoadedItem(stream, version);
    if (stream.status() == QDataStream::Ok && !item->hasPossiblePlace())
        stream.setStatus(QDataStream::ReadCorruptData);
    if (stream.status() != QDataStream::Ok)
        return nullptr;
    if (isLegacyEllipse)
        item->setSubShape(SubShape::Ellipse);
    if (version <= 147)
        item->applyLegacyPenSlot(Shape(code));
    return item.release();
}

QByteArray writePaintItems(const QList<PaintItem *> &items)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << recordFormat;
    stream.setVersion(recordStreamVersion);
    for (const PaintItem *item : items) {
        stream << qint32(item->shapeCode());
        item->saveSnapshot(stream);
    }
    return bytes;
}

QList<PaintItem *> readPaintItems(const QByteArray &bytes)
{
    QDataStream stream(bytes);
    qint32 version = 0;
    stream >> version;
    stream.setVersion(recordStreamVersion);
    QList<PaintItem *> items;
    while (!stream.atEnd() && stream.status() == QDataStream::Ok) {
        if (PaintItem *item = readPaintItem(stream, version))
            items.append(item);
    }
    return items;
}
