#pragma once

#include <QHash>

#include <optional>

class QKeyEvent;

// The X server repeats a held key as releases and presses, each pair with one time. Qt doesn't recognise them all as
// repeats; this does. Belongs to one window and sees all of its key events.
class KeyRepeat
{
public:
    bool isRepeat(const QKeyEvent *event);
    void clear() { m_heldKeys.clear(); } // the window loses the keyboard

private:
    QHash<quint32, std::optional<quint64>> m_heldKeys; // scan codes, with the time of a release that looked repeated
};
