#pragma once

#include "app/broadcaster.h"

#include <QPushButton>

// A red dot at the corner of a widget that has a tip the user hasn't read. A click
// shows the tip, which is its accessible name, and removes every badge of it. Owned by its target.
class TipBadge : public QPushButton
{
    Q_OBJECT

public:
    TipBadge(QWidget *target, Tip tip, const QString &text);

    static bool isTipUnread(Tip tip);
    static void markTipRead(Tip tip);
    static void showIfUnread(QWidget *target, Tip tip, const QString &text); // a badge that is there takes the text

    bool eventFilter(QObject *watched, QEvent *event) override;
    void updateIcon();

private:
    void followScreen(const QWidget *target);
    void openTip();

    Tip m_tip;
    double m_scale;
};
