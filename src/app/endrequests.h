#pragma once

class QObject;

// Lets the program end as by its exit command when the system asks it to: at the end of a session, from a service
// manager or from a terminal. A second Ctrl+C there ends the process at once. For as long as the owner lives.
void followEndRequests(QObject *owner);
