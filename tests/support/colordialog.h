/*
 * Polls every 10 ms from a timer, because a modal dialog blocks its caller; call it before opening
 * the dialog, whose first sighting ends the polling.
 */
#pragma once

#include <QApplication>
#include <QColorDialog>
#include <QTimer>

// Answers the next colour dialog.
inline void answerColorDialog(const QColor &color, bool accept)
{
    auto *timer = new QTimer;
    QObject::connect(timer, &QTimer::timeout, timer, [=] {
        if (auto *dialog = qobject_cast<QColorDialog *>(QApplication::activeModalWidget())) {
            timer->deleteLater();
            dialog->setCurrentColor(color);
            accept ? dialog->accept() : dialog->reject();
        }
    });
    timer->start(10);
}
