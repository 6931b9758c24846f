#pragma once

#include "paintbar/toolmemory.h"
#include "paintview/snipbuttons.h"

#include <QList>
#include <QRect>

// What the capture window remembers between two runs, as plain values.
struct CaptureMemory
{
    ToolMemory tools = defaultToolMemory();
    QList<QRect> areas; // of earlier snips, the newest last
    PixelUnit pixelUnit = PixelUnit::Px;
};

// A part of the history header. The stream has recordStreamVersion.
void writeCaptureMemory(QDataStream &stream, const CaptureMemory &memory);
// Reads a part of any supported format. What it lacks stays as it is in `memory`. False for a damaged one.
bool readCaptureMemory(QDataStream &stream, int format, CaptureMemory &memory);
