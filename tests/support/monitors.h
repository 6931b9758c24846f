#pragma once

// Divides the screen of the test's X server into two monitors side by side. To be
// called before the application object is made. False when the server refuses.
bool splitIntoTwoMonitors(int leftWidth, int rightWidth, int height);

// While the program runs, as the settings of a desktop do it. The size may not be larger than that of the X server.
bool setResolutionOfTexts(int dpi);
bool setScreenSize(int width, int height);
