#pragma once

#include "ui/widgets/multicombobox.h"

// Edits a mouse action: modifiers and a gesture that are stored as one code (settings/mouseactioncode.h).
class MouseActionEdit : public MultiComboBox
{
    Q_OBJECT

public:
    explicit MouseActionEdit(QWidget *parent = nullptr);

    void setup(int parts); // adds the boxes for these parts of the code, once

public slots:
    void retranslateUi();

private:
    int m_parts = 0;
};
