#pragma once

// Another program: a window at the corner of the screen from which a text can be dragged. It takes a second to hand it
// over. A test starts itself with an argument and calls this then.
int runSlowSource(int argc, char **argv);
