#pragma once

#include <QFont>
#include <QList>
#include <QRectF>
#include <QString>

class QPainter;

enum class KeyCapKind : int {
    Text = 0,      // between keys, without a frame
    SmallKey = 1,  // with a small label
    Key = 2,       // with a large label, for punctuation
    Connector = 3, // joins two keys that are pressed together
    MouseWheel = 4,
    MouseRightButton = 5
};

struct KeyCap
{
    KeyCapKind kind = KeyCapKind::Text;
    QString label;
    QRectF rect;
};

// A row of keys and what they do, drawn as pictures of the keys with a text.
struct KeyCapLayout
{
    QList<KeyCap> keys;
    QString description;
    double descriptionWidth = -1.0;
    double height = -1.0;
    double keysWidth = 0.0;
    double scale = 0.0;
    QFont font;

    void measure(const QFont &font, double scale);
    void draw(QPainter *painter) const;
    QSizeF size() const; // once measured
};

// The row for one of the bits of CornerTipItem; an empty one for anything else.
KeyCapLayout buildKeyCapLayout(int tipType);
void drawMouseGlyph(QPainter *painter, const QRectF &rect, KeyCapKind kind);
