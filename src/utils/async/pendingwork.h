#pragma once

// At the end of the program: lets what was begun come to its end, on the thread pool and in the steps that events carry
// on from there, for at most that long.
void finishPendingWork(int longestMs);
