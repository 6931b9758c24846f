#pragma once

#include <QColor>
#include <QImage>
#include <QList>
#include <QString>
#include <QStringList>

class QDataStream;

// The notations in which the program shows and copies colours.
enum class ColorValue : int { Rgb = 1, Hex = 2, Hsv = 3, Hsb = 4, Hsl = 5, Hsi = 6 };

QStringList colorValueFormatNames(const QList<ColorValue> &values);
// Reads names separated by commas; at most four, without repeats.
QList<ColorValue> colorValueFormatsFromText(const QString &text);

// Hue in degrees, the other values in percent. Nothing is written when a pointer is null.
void toHsvValues(const QColor &color, int *hue, int *saturation, int *value);
void toHslValues(const QColor &color, int *hue, int *saturation, int *lightness);
void toHsiValues(const QColor &color, int *hue, int *saturation, int *intensity);

// Reads "#rgb", "#rrggbb" and their forms with alpha (which is ignored), "0.5, 0.2, 1.0"
// and "128, 64, 255"; an invalid colour for any other text.
QColor parseColorText(const QString &text);

// The places where colours change between colour spaces, which this platform doesn't need.
QColor convertColorSpace(const QColor &color, int from, int to);
QColor colorForColorSpace(const QColor &color, int space);
QColor pickedColorForColorSpace(const QColor &color, int space);

// A picture of the colour with all its values.
QImage colorCardImage(const QColor &color);

QColor withAlpha(QColor color, int alpha);
bool isDarkColor(const QColor &color);
// White or dark grey, for text on the colour; keeps its alpha.
QColor contrastingTextColor(const QColor &background);
// White or black, for text on the colour; keeps its alpha.
QColor readableTextColor(const QColor &background);

// Reads a colour as QDataStream does, but marks the stream as damaged for one of an unknown kind.
QColor readColor(QDataStream &stream);
