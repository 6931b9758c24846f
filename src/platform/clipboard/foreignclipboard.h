#pragma once

#include <QMimeData>
#include <QStringList>

#include <memory>

// What other programs offer through the X server. They are asked over a connection of its own, on another thread: to
// ask through Qt stops this program until the other one answers. Events are handled meanwhile. Empty when it never
// does.

std::unique_ptr<QMimeData> readForeignClipboard();
// While a drop is being handled that was expected since it was dragged here
void expectForeignDrop();
std::unique_ptr<QMimeData> readForeignDrop(const QStringList &formats);
