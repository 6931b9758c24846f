#pragma once

#include <QFuture>

class QString;

QFuture<void> delayFuture(int ms);                                  // already finished for 0 and less
void processEventsFor(int ms);                                      // delivers what is queued, for at most that long
void waitForFile(const QString &path, int limitMs, int intervalMs); // events go on meanwhile
