#include "ui/widgets/multicombobox.h"

#include "ui/windows/widgethelpers.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QHBoxLayout>
#include <QLabel>
#include <algorithm>

MultiComboBox::MultiComboBox(QWidget *parent) : QWidget(parent), m_layout(new QHBoxLayout(this))
{
    m_layout->setContentsMargins(0, 0, 0, 0);
}

bool MultiComboBox::addComboBox(int maxCount, const QStringList &texts, const QVariantList &data)
{
    if (maxCount < texts.size() || (!data.isEmpty() && data.size() != texts.size()))
        return false;
    if (!m_boxes.isEmpty()) {
        auto *plus = new QLabel("+", this);
        plus->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred); // spare width is for the boxes
        m_layout->addWidget(plus);
    }
    auto *box = new QComboBox(this);
    box->setMaxCount(maxCount);
    box->setMinimumContentsLength(1);
    box->view()->setTextElideMode(Qt::ElideNone);
    box->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    m_boxes << box;
    m_layout->addWidget(box);
    for (int i = 0; i < texts.size(); ++i)
        box->addItem(texts.at(i), data.value(i));
    connect(box, &QComboBox::activated, this, [this] { emit activated(value()); });
    return true;
}

qlonglong MultiComboBox::encode(const QList<int> &digits) const
{
    if (digits.size() != m_boxes.size())
        return -1;
    qlonglong value = 0;
    for (int i = 0; i < digits.size(); ++i)
        value = value * m_boxes.at(i)->maxCount() + digits.at(i);
    return value;
}

QList<int> MultiComboBox::digitsOf(qlonglong value) const
{
    QList<int> digits(m_boxes.size());
    for (int i = int(m_boxes.size()) - 1; i >= 0; --i) {
        const int radix = std::max(1, m_boxes.at(i)->maxCount());
        digits[i] = int(value % radix);
        value /= radix;
    }
    return digits;
}

qlonglong MultiComboBox::value() const
{
    QList<int> digits;
    for (const QComboBox *box : m_boxes)
        digits << box->currentIndex();
    return encode(digits);
}

bool MultiComboBox::isValueAllowed(qlonglong value) const
{
    if (value < 0 || m_boxes.isEmpty() || m_excluded.contains(value))
        return false;
    const QList<int> digits = digitsOf(value);
    for (int i = 0; i < digits.size(); ++i) {
        if (digits.at(i) >= m_boxes.at(i)->count())
            return false;
    }
    return true;
}

bool MultiComboBox::setValue(qlonglong value)
{
    if (!isValueAllowed(value)) {
        restoreDefault();
        return false;
    }
    const QList<int> digits = digitsOf(value);
    for (int i = 0; i < digits.size(); ++i) {
        QComboBox *box = m_boxes.at(i);
        box->setCurrentIndex(digits.at(i));
        for (int j = 0; j < box->count(); ++j)
            setComboBoxItemDisabled(box, j, false);
    }

    // No change of a single box may lead to an excluded value.
    for (const qlonglong excluded : std::as_const(m_excluded)) {
        const QList<int> other = digitsOf(excluded);
        int differences = 0;
        int box = -1;
        for (int i = 0; i < digits.size(); ++i) {
            if (digits.at(i) != other.at(i)) {
                ++differences;
                box = i;
            }
        }
        if (differences == 1)
            setComboBoxItemDisabled(m_boxes.at(box), other.at(box), true);
    }
    return true;
}

void MultiComboBox::restoreDefault()
{
    const qlonglong value = defaultValue();
    if (isValueAllowed(value))
        setValue(value);
}

void MultiComboBox::excludeValue(qlonglong value)
{
    if (value >= 0)
        m_excluded.insert(value);
}

void MultiComboBox::excludeIndexes(const QList<int> &digits) { excludeValue(encode(digits)); }

int MultiComboBox::count() const { return int(m_boxes.size()); }

QComboBox *MultiComboBox::comboBox(int i) const { return m_boxes.value(i); }

int MultiComboBox::currentIndex(int i) const
{
    const QComboBox *box = comboBox(i);
    return box ? box->currentIndex() : -1;
}

QVariant MultiComboBox::currentData(int i) const
{
    const QComboBox *box = comboBox(i);
    return box ? box->currentData() : QVariant(-1);
}

QVariant MultiComboBox::itemData(int i, int j) const
{
    const QComboBox *box = comboBox(i);
    return box ? box->itemData(j) : QVariant();
}
