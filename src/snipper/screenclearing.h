#pragma once

#include "platform/x11/uncoveredwindow.h"

#include <QElapsedTimer>
#include <QImage>
#include <list>

// Takes tips, notices and dialogs of the program from the screen before a capture reads it. Costs nothing when there
// are none. Owned by the capture window.
class ScreenClearing
{
public:
    // 0 when the screen can be read, else the ms after which to ask again.
    int nextStep(bool includesDialogs);
    void waitForRest(); // also without them: the capture window was hidden

    void finish(); // dialogs that are still open come back

private:
    bool uncoverWindows(bool includesDialogs);
    void fillPins() const;
    bool isAtRest();

    std::list<UncoveredWindow> m_uncovered;
    QElapsedTimer m_sinceHidden;
    bool m_mayFade = false;
    QImage m_picture; // of the screen, at the last step
};
