#pragma once

#include <QObject>

// Brings a pinned window to the front when the user clicks into a window that
// belongs to it. Installed on the application object, which owns it.
class GlobalEventFilter : public QObject
{
    Q_OBJECT

public:
    using QObject::QObject;

    bool eventFilter(QObject *watched, QEvent *event) override;
};
