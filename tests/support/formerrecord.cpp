/*
 * Serialises an annotation field by field as a given format version laid it out. A record has no
 * field names, so the order of the writes and each version limit decide whether a reader stays in
 * step.
 */
#include "support/formerrecord.h"

#include "annotate/shape.h"
#include "utils/files/recordfile.h"

#include <QColor>
#include <QDataStream>
#include <QIODevice>
#include <QTransform>

QByteArray FormerItem::toRecord() const
{
    QByteArray bytes;
    QDataStream out(&bytes, QIODevice::WriteOnly);
    out.setVersion(recordStreamVersion);
    // Up to version 128 the code is offset: 1 is stored as 65537.
    out << qint32(version <= 128 ? code + 0x10000 : code);
    if (version > 171)
        out << true; // no states follow
    out << qint32(points.size());
    for (const QPointF &point : points)
        out << point;
    out << QColor(Qt::red);
    if (version >= 177)
        out << QColor() << QColor();
    // The pen slot is stored here up to 147 and at the next place from 186; versions 148 to 185
    // have none.
    if (version <= 147)
        out << qint32(penSlot);
    if (version >= 186)
        out << qint32(penSlot);
    if (version > 132)
        out << penWidth;
    if (version >= 176)
        out << qint32(5);
    if (version >= 179)
        out << 2.4 << qint32(Qt::SolidLine);
    if (version >= 180)
        out << qint32(shapeStyles);
    if (version >= 190)
        out << qint32(0x1); // an outline, of the contrasting colour
    // Versions 149 to 167 keep only whether there is a fill, so mode 2 is stored as true; from 168
    // the number itself is kept.
    if (version >= 168)
        out << qint32(fillMode);
    else if (version >= 149)
        out << (fillMode != 0);
    if (version >= 199)
        out << qint32(1);
    if (version >= 187)
        out << qint32(subShape);
    if (version >= 189)
        out << qint32(effect) << qint32(effectLevel);
    if (version >= 155)
        out << (fillMode != 0);
    out << QTransform();
    if (version > 152)
        out << 0.0;
    out << QPointF(7, 8) << QPointF() << QTransform() << 1.0 << 0.0;
    if (version <= 171)
        out << true;
    return bytes;
}
