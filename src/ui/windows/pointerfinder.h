#pragma once

#include "ui/windows/menubackdrop.h"

#include <QTimer>

// Tells where the pointer is, once. A Wayland desktop says it only over the windows of X11 programs: beside them an
// invisible one covers the screens until it does. Deletes itself.
class PointerFinder : public InvisibleWindow
{
    Q_OBJECT

public:
    static PointerFinder *start();

signals:
    void found(const QPoint &place);

protected:
    bool event(QEvent *event) override;

private:
    PointerFinder();
    void end();

    QTimer m_giveUp;
    QTimer m_asking;
    bool m_isOver = false;
};
