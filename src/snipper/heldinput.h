#pragma once

#include <QObject>
#include <QPointer>

#include <deque>
#include <memory>

class QAbstractScrollArea;
class QEvent;

// Keeps the keys and clicks for a window back while what they are meant for isn't there yet, and hands them over
// afterwards. Esc gets through at any time.
class HeldInput : public QObject
{
    Q_OBJECT

public:
    explicit HeldInput(QAbstractScrollArea *window); // which owns it

    void hold();
    void release(); // one of them may lead to the next hold
    void drop();    // nothing is there to get them any longer

protected:
    bool eventFilter(QObject *receiver, QEvent *event) override;

private:
    struct Held
    {
        QPointer<QObject> receiver;
        std::unique_ptr<QEvent> event;
    };

    bool m_isHolding = false;
    std::deque<Held> m_events;
};
