#pragma once

#include <QColor>
#include <QList>
#include <QMap>
#include <QString>

// The palettes of the colour board, one for each number of colours. The first
// colour is the board's current one, the others are its candidates.
class SharePalette
{
public:
    SharePalette(); // from the settings
    explicit SharePalette(const QString &text);

    QMap<int, QList<QColor>> palettes; // by number of colours
    int currentSize = -1;

    QString toText() const;
    bool isValid() const;

    QList<QColor> find(int size) const;
    void setPalette(const QList<QColor> &colors);
    bool ensurePalette(int size); // derives a missing one from the largest
    QColor currentColor() const;
    void loadFromSettings();
    void fromText(const QString &text); // replaces the palettes of the text, keeps the others

    static QString defaultPaletteText();
};
