/*
 * Hands out one broadcaster and holds bubbles back until a receiver fetches them.
 */
#include "app/broadcaster.h"

namespace {
bool gone = false;
}

Broadcaster *Broadcaster::instance()
{
    static Broadcaster broadcaster;
    return gone ? nullptr : &broadcaster;
}

Broadcaster::Broadcaster()
{
    qRegisterMetaType<Bubble>("Bubble");
    qRegisterMetaType<TrayStatus>("TrayStatus");
    connect(this, &Broadcaster::requestBubble, this, [this](const Bubble &bubble) { m_pending.append(bubble); });
}

Broadcaster::~Broadcaster() { gone = true; }

QList<Bubble> Broadcaster::takePendingBubbles()
{
    // Stops the collecting, or later bubbles would pile up here unread. A receiver should be
    // connected by then, or bubbles in between are lost.
    disconnect(this, &Broadcaster::requestBubble, this, nullptr);
    return std::exchange(m_pending, {});
}

void showBubble(const Bubble &bubble)
{
    if (Broadcaster *broadcaster = Broadcaster::instance())
        emit broadcaster->requestBubble(bubble);
}
