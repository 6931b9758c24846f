#pragma once

// Another program: a window at the corner of the screen from which a text can be dragged. When it is asked for the text
// it says so and waits for a line. A test starts itself with an argument and calls this then.
int runSlowSource(int argc, char **argv);
