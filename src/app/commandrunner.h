#pragma once

#include "app/commandline.h"

#include <QFuture>
#include <functional>

// Runs a command text as typed; the future ends when the command is done. Set by the controller.
inline std::function<QFuture<void>(const QString &, CMD_TRIGGER_SOURCE)> runCommand;
