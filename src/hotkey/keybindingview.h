#pragma once

#include <QTableView>

// Shows all keys and gestures, to be read only.
class KeyBindingView : public QTableView
{
    Q_OBJECT

public:
    explicit KeyBindingView(QWidget *parent = nullptr);

    int preferredWidth() const;
    void retranslateUi();

public slots:
    void copy(); // the whole table, as an image
};
