#pragma once

#include <QSet>

class QKeyEvent;

// The X server repeats a held key as releases and presses. Qt doesn't recognise them all as repeats; this does.
// Belongs to one window and sees all of its key events.
class KeyRepeat
{
public:
    bool isRepeat(const QKeyEvent *event);
    void clear() { m_heldKeys.clear(); } // the window loses the keyboard

private:
    QSet<quint32> m_heldKeys; // scan codes
};
