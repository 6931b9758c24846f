#pragma once

#include <QSet>
#include <QStringList>
#include <QVariant>
#include <QWidget>

class QComboBox;
class QHBoxLayout;

// Shows one number as a row of combo boxes. Each box is a digit whose radix is the maximum count of the box; the
// last box is the least significant one.
class MultiComboBox : public QWidget
{
    Q_OBJECT

public:
    explicit MultiComboBox(QWidget *parent = nullptr);

    virtual qlonglong defaultValue() const { return 0; } // set in place of a value that isn't allowed

    bool addComboBox(int maxCount, const QStringList &texts, const QVariantList &data = {});

    qlonglong value() const;
    bool setValue(qlonglong value);
    void restoreDefault();
    bool isValueAllowed(qlonglong value) const;

    void excludeValue(qlonglong value); // takes effect with the next setValue
    void excludeIndexes(const QList<int> &digits);
    qlonglong encode(const QList<int> &digits) const; // -1 for a wrong number of digits

    int count() const;
    QComboBox *comboBox(int i) const;
    int currentIndex(int i) const;
    QVariant currentData(int i) const;
    QVariant itemData(int i, int j) const;

signals:
    void activated(qlonglong value);

private:
    QList<int> digitsOf(qlonglong value) const;

    QHBoxLayout *m_layout;
    QList<QComboBox *> m_boxes;
    QSet<qlonglong> m_excluded;
};
