#pragma once

#include "app/singleinstanceapp.h"

#include <functional>

// Ends the event loop once the work that the program has taken on is done, or can't be done in time: then the user is
// told. Commands of other starts aren't taken any more. Not as QCoreApplication::quit(), which closes all windows
// first: one that refuses would keep the program running.
void endProgram(Successor successor = Successor::Anybody);

// Closes whatever waits for the user; false while it is still there. Set by the controller.
inline std::function<bool()> closeQuestions;

// Lets the program end as by its exit command when the system asks it to: at the end of a session, from a service
// manager or from a terminal. A second Ctrl+C there ends the process at once. For as long as the owner lives.
void followEndRequests(QObject *owner);
