#pragma once

// Desktops may show a busy pointer from a click on the tray icon on, until the program tells that it has taken the click.
void endLaunchFeedback();
