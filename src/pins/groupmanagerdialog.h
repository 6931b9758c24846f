#pragma once

#include <QDialog>

#include <memory>

class ImageGroups;

namespace Ui {
class groupmanager;
}

// Lists the image groups to add, rename, remove and sort them. There is one at a time, which deletes itself.
class GroupManagerDialog : public QDialog
{
    Q_OBJECT

public:
    static void showInstance(ImageGroups *groups);
    ~GroupManagerDialog() override;

signals:
    void itemMoved();

public slots:
    void updateGroupList();
    void retranslateUi();
    void onItemEdited(QWidget *lineEdit);

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    explicit GroupManagerDialog(ImageGroups *groups);
    void setupList();
    void removeSelected();
    QStringList groupIds() const; // in the order of the list

    std::unique_ptr<Ui::groupmanager> m_ui;
    ImageGroups *m_groups;
    bool m_isOutdated = false; // groups have changed while a name was typed
};
