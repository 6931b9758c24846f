#pragma once

// Keys that are down now were meant for the window that is about to give up the keyboard. What the X server repeats of
// them until they are released would go to the next one: it is dropped.
void dropRepeatsOfHeldKeys();
