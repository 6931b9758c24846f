#pragma once

#include "app/singleinstanceapp.h"

// Ends the event loop, and commands of other starts aren't taken any more. Not as QCoreApplication::quit(), which
// closes all windows first: one that refuses would keep the program running.
void endProgram(Successor successor = Successor::Anybody);

// Lets the program end as by its exit command when the system asks it to: at the end of a session, from a service
// manager or from a terminal. A second Ctrl+C there ends the process at once. For as long as the owner lives.
void followEndRequests(QObject *owner);
