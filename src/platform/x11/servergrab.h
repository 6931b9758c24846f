#pragma once

#include <QElapsedTimer>

// While it lives, the X server serves no other program: none sees a state in between. The whole desktop stands still
// meanwhile, so the holder waits for nothing but the server and threads that already run (waitguard.h). After a second
// another thread gives the server back, whatever the holder does. GUI thread only.
class ServerGrab
{
public:
    ServerGrab();
    ~ServerGrab() { release(); }
    Q_DISABLE_COPY_MOVE(ServerGrab)

    static bool prepare(); // starts that thread. Without it nothing is ever held

    bool isHeld() const { return m_time.isValid(); }
    void release();

private:
    QElapsedTimer m_time; // since the beginning
};
