#pragma once

#include <QString>

// The pictures of a history are as they were before anything was hidden in them. In a folder that the user has chosen,
// and that others may read, whatever earlier versions have left there is taken from them, and nothing else.
void hideHistoryFromOthers(const QString &historyFolder);
