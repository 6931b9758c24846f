#pragma once

#include <QObject>

class Paster;

// Lets a pinned window snap to the edges of windows and screens when a move ends while one of the keys is held. A child
// of its window, whose events it watches.
class MagneticWindow : public QObject
{
    Q_OBJECT

public:
    MagneticWindow(Paster *target, Qt::KeyboardModifiers requiredModifiers);

    bool eventFilter(QObject *watched, QEvent *event) override;

public slots:
    void magneticAttach();

private:
    Paster *m_target;
    Qt::KeyboardModifiers m_requiredModifiers;
    int m_threshold;
    bool m_isDragged = false;
};
