#pragma once

// Divides the screen of the test's X server into two monitors side by side. To be
// called before the application object is made. False when the server refuses.
bool splitIntoTwoMonitors(int leftWidth, int rightWidth, int height);
