#pragma once

#include <QColor>
#include <QList>
#include <QMap>
#include <QString>

// Values that can be written as text.
class ShareData
{
public:
    virtual int typeId() const = 0;
    virtual QString toText() const = 0;
    virtual bool isValid() const = 0;

protected:
    ~ShareData() = default;
};

// The palettes of the colour board, one for each number of colours. The first
// colour is the board's current one, the others are its candidates.
class SharePalette final : public ShareData
{
public:
    SharePalette(); // from the settings
    explicit SharePalette(const QString &text);

    QMap<int, QList<QColor>> palettes; // by number of colours
    int currentSize = -1;

    int typeId() const override { return 1; }
    QString toText() const override;
    bool isValid() const override;

    QList<QColor> find(int size) const;
    void setPalette(const QList<QColor> &colors);
    bool ensurePalette(int size); // derives a missing one from the largest
    QColor currentColor() const;
    void loadFromSettings();
    void fromText(const QString &text); // replaces the palettes of the text, keeps the others

    static QString defaultPaletteText();
};
