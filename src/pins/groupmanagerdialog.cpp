/*
 * Shows the image groups in a list where they can be renamed, dragged into another order, added
 * and removed. The rows are only a copy: each change goes to ImageGroups, and its groupsUpdated
 * signal builds them anew, with the group id as the link between a row and its group. While a name
 * is being typed the rebuilding is put off until the editor closes. Renaming and reordering are
 * passed on through the event loop, after the list has dealt with the event that caused them.
 */
#include "pins/groupmanagerdialog.h"

#include "pins/imagegroups.h"
#include "ui/icons/icons.h"
#include "ui/theme/themer.h"
#include "ui/windows/messageboxes.h"
#include "ui/windows/placement.h"
#include "ui_groupmanager.h"
#include "utils/images/appicon.h"

#include <QEvent>
#include <QLineEdit>
#include <QPainter>
#include <QPointer>
#include <QScreen>
#include <QStyledItemDelegate>
#include <QTimer>

namespace {

enum ItemData { GroupId = Qt::UserRole, PasterCount, IsCurrent };

// Shows the number of images at the right edge, underlined for the current group.
class AlignBothDelegate : public QStyledItemDelegate
{
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    void paint(QPainter *painter, const QStyleOptionViewItem &option, const QModelIndex &index) const override
    {
        constexpr int gap = 3;
        QStyleOptionViewItem item = option;
        initStyleOption(&item, index);
        item.state &= ~QStyle::State_HasFocus;
        const QStyle *style = item.widget->style();
        // The style draws the whole row first, and the number goes on top. The focus state is
        // cleared beforehand so that no focus frame appears.
        style->drawControl(QStyle::CE_ItemViewItem, &item, painter, item.widget);

        painter->save();
        QFont font = item.font;
        font.setUnderline(index.data(IsCurrent).toBool());
        painter->setFont(font);
        painter->setPen(
            item.palette.color(item.state & QStyle::State_Selected ? QPalette::HighlightedText : QPalette::Text));
        const int margin = style->pixelMetric(QStyle::PM_FocusFrameHMargin, &item, item.widget) + gap;
        const QRect place = style->subElementRect(QStyle::SE_ItemViewItemText, &item, item.widget);
        painter->drawText(place.adjusted(margin, 0, -margin, 0), Qt::AlignRight | Qt::AlignVCenter,
                          index.data(PasterCount).toString());
        painter->restore();
    }
};

} // namespace

void GroupManagerDialog::showInstance(ImageGroups *groups)
{
    // The dialog deletes itself when it is closed, which empties this pointer, and the next call
    // creates a new one. While one is open, it stays with the groups it was created for.
    static QPointer<GroupManagerDialog> instance;
    if (!instance)
        instance = new GroupManagerDialog(groups);
    instance->show();
    bringToFront(instance);
}

GroupManagerDialog::GroupManagerDialog(ImageGroups *groups)
    : QDialog(nullptr, Qt::Window | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint | Qt::CustomizeWindowHint |
                           Qt::WindowCloseButtonHint),
      m_ui(std::make_unique<Ui::groupmanager>()), m_groups(groups)
{
    setAttribute(Qt::WA_DeleteOnClose);
    m_ui->setupUi(this);
    setWindowIcon(appIconEx());
    for (QPushButton *button : {m_ui->pb_add, m_ui->pb_remove})
        button->setMaximumWidth(button->sizeHint().height());
    setButtonIcon(m_ui->pb_add, icons::plus());
    setButtonIcon(m_ui->pb_remove, icons::minus());
    setupList();

    connect(Themer::instance(), &Themer::updateLanguage, this, &GroupManagerDialog::retranslateUi);
    // The dialog has no parent that would delete it, and m_groups would dangle if it outlived the
    // groups.
    connect(groups, &QObject::destroyed, this, [this] { delete this; });
    connect(groups, &ImageGroups::groupsUpdated, this, &GroupManagerDialog::updateGroupList);
    connect(this, &GroupManagerDialog::itemMoved, groups, [this] { m_groups->setGroupOrder(groupIds()); });
    connect(m_ui->pb_add, &QPushButton::clicked, this, [this] { m_groups->showNewGroupDialog(this); });
    connect(m_ui->pb_remove, &QPushButton::clicked, this, &GroupManagerDialog::removeSelected);
}

// A name that is still being edited is taken when its editor is deleted, which is too late here.
GroupManagerDialog::~GroupManagerDialog()
{
    // Members such as m_ui are destroyed before the base class deletes the child widgets. A signal
    // from the list at that point would reach slots that use m_ui.
    m_ui->list->disconnect(this);
    m_ui->list->itemDelegate()->disconnect(this);
}

void GroupManagerDialog::setupList()
{
    constexpr int mostRows = 16;
    QListWidget *list = m_ui->list;
    // The rows must be there before the size hints below are asked for.
    updateGroupList();
    auto *delegate = new AlignBothDelegate(this);
    list->setItemDelegate(delegate);
    list->installEventFilter(this);
    list->setDragDropMode(QAbstractItemView::InternalMove);
    list->setDefaultDropAction(Qt::MoveAction);
    if (list->count() > 0) {
        // Leaves room for two more rows, up to 16 in all: 5 groups get the height of 7 rows, 20
        // groups that of 16. The width ends at half the screen.
        const QSize content(std::min(list->sizeHintForColumn(0), screen()->geometry().width() / 2),
                            list->sizeHintForRow(0) * std::min(list->count() + 2, mostRows));
        list->setMinimumSize(content + QSize(2, 2) * list->frameWidth());
    }
    connect(list, &QListWidget::itemSelectionChanged, this,
            [this] { m_ui->pb_remove->setEnabled(!m_ui->list->selectedItems().isEmpty()); });
    connect(delegate, &QAbstractItemDelegate::commitData, this, &GroupManagerDialog::onItemEdited);
    const auto catchUp = [this] {
        if (m_isOutdated)
            updateGroupList();
    };
    // Queued, so that the rows aren't cleared while the view is still dealing with the end of the
    // editing. If another editor is open by then, updateGroupList() puts it off once more.
    connect(delegate, &QAbstractItemDelegate::closeEditor, this, catchUp, Qt::QueuedConnection);
    list->setCurrentRow(0);
}

void GroupManagerDialog::updateGroupList()
{
    QListWidget *list = m_ui->list;
    QListWidgetItem *const current = list->currentItem();
    // indexWidget() also returns an open editor. Clearing the list now would destroy it with the
    // text typed so far, so the flag leaves the work to the handler of closeEditor.
    m_isOutdated = current && list->indexWidget(list->currentIndex()); // its name is being typed
    if (m_isOutdated)
        return;
    // Remembered by id, because clear() deletes the items. Groups that no longer exist drop out of
    // the selection by themselves.
    const QList<QListWidgetItem *> selected = list->selectedItems();
    QStringList selectedIds;
    for (const QListWidgetItem *item : selected)
        selectedIds << item->data(GroupId).toString();

    list->clear();
    for (const ImageGroup &group : m_groups->list().groups()) {
        auto *item = new QListWidgetItem(ImageGroups::groupDisplayTitle(group), list);
        // Without the drop flag a dragged row can land between others but not on one of them.
        item->setFlags((item->flags() | Qt::ItemIsEditable) & ~Qt::ItemIsDropEnabled);
        item->setData(GroupId, group.id);
        item->setData(PasterCount, group.pasterCount);
        item->setData(IsCurrent, group.id == m_groups->list().currentId());
        item->setSelected(selectedIds.contains(group.id));
    }
}

void GroupManagerDialog::retranslateUi()
{
    m_ui->retranslateUi(this);
    updateGroupList();
}

// The list is built anew when the editor has closed.
void GroupManagerDialog::onItemEdited(QWidget *lineEdit)
{
    QListWidgetItem *item = m_ui->list->currentItem();
    const auto *editor = qobject_cast<QLineEdit *>(lineEdit);
    if (!item || !editor)
        return;
    const QString id = item->data(GroupId).toString();
    const int index = m_groups->list().indexOf(id);
    const QString former = index < 0 ? QString() : ImageGroups::groupDisplayTitle(m_groups->list().groups().at(index));
    // An empty name brings back the shown title. An unchanged one isn't passed on, so a default
    // title that was merely opened for editing doesn't become the group's own.
    if (editor->text().isEmpty())
        item->setText(former);
    else if (editor->text() != former)
        QTimer::singleShot(0, m_groups, [groups = m_groups, id, title = editor->text()] {
            // The index is looked up only now, since the list may have changed since the editing;
            // a group that has gone gives -1. With m_groups as context the call still happens when
            // the dialog is closed first, but not once the groups are destroyed.
            groups->renameGroup(groups->list().indexOf(id), title);
        });
}

void GroupManagerDialog::removeSelected()
{
    const QList<QListWidgetItem *> selected = m_ui->list->selectedItems();
    QStringList ids;
    int imageCount = 0;
    // Everything needed is copied before the question: while that is open the list may be rebuilt,
    // which deletes these items.
    for (const QListWidgetItem *item : selected) {
        ids << item->data(GroupId).toString();
        imageCount += item->data(PasterCount).toInt();
    }
    // The dialog may be deleted while the question is open, for instance together with the groups;
    // then nothing of it may be used.
    const QPointer<GroupManagerDialog> self(this);
    const bool isAsked = imageCount > 0;
    if (isAsked &&
        !askConfirmation(tr("Remove image groups"),
                         tr("Do you want to remove the selected groups with all their images (%1)?").arg(imageCount),
                         {}, {}, QMessageBox::Cancel, this))
        return;
    // Groups without images go without a question, and removeGroups() then gets true as its second
    // argument; after a confirmed question it gets false.
    if (self)
        m_groups->removeGroups(ids, !isAsked);
}

QStringList GroupManagerDialog::groupIds() const
{
    QStringList ids;
    for (int row = 0; row < m_ui->list->count(); ++row)
        ids << m_ui->list->item(row)->data(GroupId).toString();
    return ids;
}

// The object of a drag that began in the list goes when the drag ends.
bool GroupManagerDialog::eventFilter(QObject *object, QEvent *event)
{
    // The timer lets the view finish the move, so that groupIds() reads the settled rows. If
    // another child of the list goes, the signal comes too and passes on the order that is already
    // shown.
    if (object == m_ui->list && event->type() == QEvent::ChildRemoved)
        QTimer::singleShot(0, this, &GroupManagerDialog::itemMoved);
    return QDialog::eventFilter(object, event);
}
