#pragma once

#include <QByteArray>

#include <functional>

// The clipboard's data go through pipes. The program on the other side may be slow: nothing waits for it here.

void writeToPipe(int pipe, const QByteArray &data); // closes it

// Takes all that comes until the other side closes it: nothing when that doesn't happen, or when it is too much.
void readFromPipe(int pipe, const std::function<void(const QByteArray &data)> &take);
