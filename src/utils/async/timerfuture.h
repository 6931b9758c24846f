#pragma once

#include <QFuture>

class QString;

QFuture<void> delayFuture(int ms);                                  // already finished for 0 and less
void processEventsFor(int ms);                                      // delivers what is queued, for at most that long
void waitForFile(const QString &path, int limitMs, int intervalMs); // events go on meanwhile

// Over when the other one has ended in any way, or after that time: a disk or a program may never answer.
QFuture<void> settledWithin(const QFuture<void> &future, int longestMs);

// Back when the future has ended. Events go on meanwhile, unless that is too soon to be noticed. False when it was
// cancelled, when it takes too long, or when the program ends first.
bool waitForFuture(const QFuture<void> &future);

// The same without events, as at the end of the program. False when it takes longer.
bool blockUntilFinished(const QFuture<void> &future, int longestMs);

template <typename T> T waitForResult(const QFuture<T> &future, const T &otherwise = {})
{
    return waitForFuture(QFuture<void>(future)) ? future.result() : otherwise;
}
