/*
 * Makes the Tab key visit the fields of a window in the order in which they are seen, and names
 * those that have no text of their own for screen readers. Layouts are split into rows, and the
 * two collect functions call each other down the tree, passing along the nearest title. orderFocus
 * then links the widgets found into one chain.
 */
#include "preferences/focusorder.h"

#include <QAbstractButton>
#include <QAbstractSpinBox>
#include <QBoxLayout>
#include <QComboBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>
#include <QTabBar>
#include <QTabWidget>

namespace {

using Row = QList<QLayoutItem *>;

// As they are seen: a form keeps its items in the order in which they were added.
QList<Row> rowsOf(const QLayout *layout)
{
    QList<Row> rows;
    if (const auto *form = qobject_cast<const QFormLayout *>(layout)) {
        for (int i = 0; i < form->rowCount(); ++i) {
            Row row{form->itemAt(i, QFormLayout::LabelRole), form->itemAt(i, QFormLayout::FieldRole),
                    form->itemAt(i, QFormLayout::SpanningRole)};
            // itemAt gives null for a role that the row does not use.
            row.removeAll(nullptr);
            rows << row;
        }
        return rows;
    }
    // A horizontal box is one row, so a title reaches the fields beside it. In other layouts each
    // item is its own row: three items in a vertical box give three rows.
    const auto *box = qobject_cast<const QBoxLayout *>(layout);
    const bool isOneRow =
        box && (box->direction() == QBoxLayout::LeftToRight || box->direction() == QBoxLayout::RightToLeft);
    for (int i = 0; i < layout->count(); ++i) {
        if (i == 0 || !isOneRow)
            rows << Row();
        rows.last() << layout->itemAt(i);
    }
    return rows;
}

// Units and words between two fields are none.
bool isTitle(const QLabel *label)
{
    return label && (label->text().endsWith(QLatin1Char(':')) || label->text().endsWith(QChar(0xff1a)));
}

// The first field behind a title becomes its buddy, later ones only share the name. "Delay :"
// becomes "Delay"; isTitle has made sure that the last character is a colon. The tooltip serves
// only where there is no title.
void nameField(QWidget *widget, QLabel *title)
{
    const auto *button = qobject_cast<QAbstractButton *>(widget);
    const bool isNameless = qobject_cast<QComboBox *>(widget) || qobject_cast<QAbstractSpinBox *>(widget) ||
                            qobject_cast<QLineEdit *>(widget) || (button && button->text().isEmpty());
    if (!isNameless)
        return;
    if (title && !title->buddy())
        title->setBuddy(widget);
    if (title)
        widget->setAccessibleName(title->text().chopped(1).trimmed());
    else if (!widget->toolTip().isEmpty())
        widget->setAccessibleName(widget->toolTip());
}

void collect(QWidget *widget, QLabel *title, QList<QWidget *> &found);

void collect(const QLayout *layout, QLabel *outerTitle, QList<QWidget *> &found)
{
    for (const Row &row : rowsOf(layout)) {
        // Each row starts again from the outer title, so a title never leaks into the next row.
        QLabel *title = outerTitle;
        for (QLayoutItem *item : row) {
            if (auto *label = qobject_cast<QLabel *>(item->widget()); isTitle(label))
                title = label;
            if (item->widget())
                collect(item->widget(), title, found);
            else if (item->layout())
                collect(item->layout(), title, found);
        }
    }
}

void collect(QWidget *widget, QLabel *title, QList<QWidget *> &found)
{
    // A widget with a focus proxy passes the focus on, so it is no stop itself.
    if ((widget->focusPolicy() & Qt::TabFocus) && !widget->focusProxy()) {
        found << widget;
        nameField(widget, title);
    }
    // Pages and scrolled contents start without a title, as one outside does not describe their
    // fields.
    if (const auto *tabs = qobject_cast<QTabWidget *>(widget)) {
        found << tabs->tabBar();
        for (int i = 0; i < tabs->count(); ++i)
            collect(tabs->widget(i), nullptr, found);
    } else if (const auto *area = qobject_cast<QScrollArea *>(widget)) {
        collect(area->widget(), nullptr, found);
    } else if (widget->layout()) {
        collect(widget->layout(), title, found);
    }
}

} // namespace

// Call it once the window has its layout and fields. Pairs are linked from front to back: A to B,
// then B to C.
void orderFocus(QWidget *window)
{
    QList<QWidget *> widgets;
    collect(window->layout(), nullptr, widgets);
    for (int i = 1; i < widgets.size(); ++i)
        QWidget::setTabOrder(widgets.at(i - 1), widgets.at(i));
}
