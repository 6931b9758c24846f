#pragma once

#include <QMenu>
#include <QTest>
#include <QWindow>

// Moves the pointer over the entry, as a hand does, and clicks. The framework takes a click in an open menu without such
// a movement for the one that has opened it.
inline void clickEntry(QMenu *menu, const QAction *entry, Qt::MouseButton button = Qt::LeftButton)
{
    constexpr int steps = 8;
    const QPoint pos = menu->actionGeometry(const_cast<QAction *>(entry)).center();
    for (int i = steps; i >= 0; --i)
        QTest::mouseMove(menu->windowHandle(), pos - QPoint(i, 0));
    QTest::mouseClick(menu->windowHandle(), button, {}, pos);
}
