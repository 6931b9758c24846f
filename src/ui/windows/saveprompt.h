#pragma once

#include "app/broadcaster.h"
#include "app/work.h"

#include <QImage>

class QWidget;

// Asks where to save, then saves on the thread pool. Yields whether the file was written.
QFuture<bool> saveImageWithPrompt(const QImage &image, QWidget *parent, const Work::Share &command = {},
                                  const ShowBubble &showFailure = showBubble);
