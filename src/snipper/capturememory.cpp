#include "snipper/capturememory.h"

#include <QDataStream>

// In format 201:
//
//   tools        as written by writeToolMemory
//   QList<QRect> areas
//   qint32       pixel unit

namespace {

constexpr int firstWithDouble = 141; // of no use any more
constexpr int lastWithDouble = 165;
constexpr int firstWithOneArea = 143;
constexpr int firstWithAreas = 145;
constexpr int firstWithPixelUnit = 185;

// A damaged count may be huge: the framework would make room for all of it first.
QList<QRect> readAreas(QDataStream &stream)
{
    qint32 count = 0;
    stream >> count;
    QList<QRect> areas;
    for (int i = 0; i < count && stream.status() == QDataStream::Ok; ++i) {
        QRect area;
        stream >> area;
        areas << area;
    }
    return areas;
}

} // namespace

void writeCaptureMemory(QDataStream &stream, const CaptureMemory &memory)
{
    writeToolMemory(stream, memory.tools);
    stream << memory.areas << qint32(memory.pixelUnit);
}

bool readCaptureMemory(QDataStream &stream, int format, CaptureMemory &memory)
{
    CaptureMemory read = memory;
    if (!readToolMemory(stream, uint(format), read.tools))
        return false;
    if (format >= firstWithDouble && format <= lastWithDouble) {
        double unused = 0;
        stream >> unused;
    }
    if (format >= firstWithAreas) {
        read.areas = readAreas(stream);
    } else if (format >= firstWithOneArea) {
        QRect area;
        stream >> area;
        if (area.isValid())
            read.areas = {area};
    }
    if (format >= firstWithPixelUnit) {
        qint32 unit = 0;
        stream >> unit;
        read.pixelUnit = PixelUnit(unit);
    }
    if (stream.status() != QDataStream::Ok)
        return false;
    memory = read;
    return true;
}
