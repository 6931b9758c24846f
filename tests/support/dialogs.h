#pragma once

#include <QApplication>
#include <QTimer>
#include <functional>

// Runs the action once a modal window of the type is open.
template <typename Dialog> void whenOpen(const std::function<void(Dialog *)> &action)
{
    constexpr int pollMs = 10;
    QTimer::singleShot(pollMs, qApp, [action] {
        auto *dialog = qobject_cast<Dialog *>(QApplication::activeModalWidget());
        if (dialog && dialog->isVisible())
            action(dialog);
        else
            whenOpen<Dialog>(action);
    });
}
