#pragma once

#include <QFuture>

class QString;

QFuture<void> delayFuture(int ms);                                  // already finished for 0 and less
void processEventsFor(int ms);                                      // delivers what is queued, for at most that long
void waitForFile(const QString &path, int limitMs, int intervalMs); // events go on meanwhile

// Back when the future has ended. Events go on meanwhile, unless that is too soon to be noticed. False when it was
// cancelled, or when the program ends first.
bool waitForFuture(const QFuture<void> &future);
