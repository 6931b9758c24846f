/*
 * Independent helpers for menus, combo boxes, labels, text edits and quitting. The combo box
 * functions share comboBoxItem, whose null result makes the setters do nothing and the query
 * answer false.
 */
#include "ui/windows/widgethelpers.h"

#include "settings/globals.h"
#include "ui/icons/icons.h"

#include <QComboBox>
#include <QCoreApplication>
#include <QMenu>
#include <QScrollBar>
#include <QStandardItemModel>
#include <QTextDocument>
#include <QTextEdit>
#include <QtMath>

#include <cstdlib>

namespace {

// Null as well for a box with another kind of model and for a row out of range, such as the -1
// that findData gives for unknown data.
QStandardItem *comboBoxItem(const QComboBox *box, int row)
{
    const auto *model = box ? qobject_cast<const QStandardItemModel *>(box->model()) : nullptr;
    return model ? model->item(row) : nullptr;
}

} // namespace

void clearMenuDeep(QMenu *menu)
{
    if (!menu)
        return;
    // Has to come before clear(), which empties the list. Sub-menus with another parent are left
    // alone.
    for (const QAction *action : menu->actions()) {
        QMenu *subMenu = action->menu();
        if (subMenu && subMenu->parent() == menu)
            subMenu->deleteLater(); // the click that leads here may come from it
    }
    menu->clear();
}

void setComboBoxItemDisabled(QComboBox *box, int row, bool disabled)
{
    QStandardItem *item = comboBoxItem(box, row);
    if (!item)
        return;
    constexpr Qt::ItemFlags flags = Qt::ItemIsSelectable | Qt::ItemIsEnabled;
    item->setFlags(disabled ? item->flags() & ~flags : item->flags() | flags);
    // An empty QVariant drops the colour again, and the item follows the palette.
    item->setData(disabled ? box->palette().color(QPalette::Disabled, QPalette::Text) : QVariant(), Qt::ForegroundRole);
}

void setComboBoxItemDisabledByData(QComboBox *box, const QVariant &data, bool disabled)
{
    if (box)
        setComboBoxItemDisabled(box, box->findData(data), disabled);
}

bool isComboBoxItemEnabled(const QComboBox *box, int row)
{
    const QStandardItem *item = comboBoxItem(box, row);
    return item && item->flags() & (Qt::ItemIsSelectable | Qt::ItemIsEnabled);
}

void showVerdict(QLabel *label, bool isGood)
{
    setLabelIcon(label,
                 isGood ? icons::accept(0, QColor(0x33, 0xB6, 0x38)) : icons::reject(0, QColor(0xE9, 0x42, 0x42)));
}

void fitTextEditToContent(QTextEdit *edit)
{
    edit->document()->setDocumentMargin(scaled(5));
    edit->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // Without wrapping, the ideal width is that of the longest line. If it is 200.3, it is rounded
    // up to 201; with a scroll bar of 14 and a frame of 1 that makes 217, so the line still fits
    // beside the scroll bar.
    edit->setLineWrapMode(QTextEdit::NoWrap);
    edit->setMinimumWidth(edit->verticalScrollBar()->sizeHint().width() + qCeil(edit->document()->idealWidth()) +
                          2 * edit->frameWidth());
    edit->setLineWrapMode(QTextEdit::WidgetWidth);
}

void quitApplication(bool immediately)
{
    // _Exit ends the process right here, without destructors or exit handlers; quit() returns and
    // lets the event loop end.
    if (immediately)
        std::_Exit(0);
    QCoreApplication::quit();
}
