#pragma once

#include "app/broadcaster.h"

#include <QLabel>

// A notice in the corner of the screen, above the ones that are there, for desktops without a service that shows them.
// Deletes itself.
class CornerNotice : public QLabel
{
    Q_OBJECT

public:
    explicit CornerNotice(const Bubble &bubble);

    const Bubble &bubble() const { return m_bubble; }

protected:
    void mousePressEvent(QMouseEvent *event) override;

private:
    void fitIntoCorner();

    Bubble m_bubble;
};
