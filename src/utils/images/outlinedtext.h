#pragma once

#include <QColor>
#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>
#include <QTextLayout>

class QPainter;

// Draws a text whose letters have an outline, from the top of the rectangle and wrapped to its width.
void drawTextWithOutline(QPainter *painter, const QString &text, const QRectF &rect, const QColor &textColor,
                         const QFont &font, const QColor &outlineColor, double outlineWidth);

// Gives the ranges an outline, or none with noOutline, and lays the text out again.
void applyOutlinedFormatRanges(QTextLayout *layout, QList<QTextLayout::FormatRange> &ranges, const QColor &outlineColor,
                               bool noOutline, double outlineWidth);
void applySingleFormatRange(QTextLayout *layout, const QTextLayout::FormatRange &range, const QColor &outlineColor,
                            bool noOutline, double outlineWidth);
