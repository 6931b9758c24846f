#pragma once

#include <QObject>

// Pastes into the input fields of all dialogs. By themselves they would stop the program until the owner of the
// clipboard answers. Installed on the application object, which owns it.
class PasteFilter : public QObject
{
    Q_OBJECT

public:
    using QObject::QObject;

    bool eventFilter(QObject *watched, QEvent *event) override;
};
