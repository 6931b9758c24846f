#pragma once

#include <QColor>
#include <QString>

extern double uiScale;     // 1.0, 1.25, 1.5, 1.75 or 2.0
extern double iconUiScale; // scale of the next icon or cursor; PaintScene sets it
extern double appDevicePixelRatio;
extern bool highPixelRatio; // appDevicePixelRatio > 1
extern int smallIconExtent;
extern int swatchExtent;
extern int toolButtonExtent;
extern bool gpuEffectsEnabled; // set at start, cleared when a surface fails
extern QString configDir;
extern QString defaultConfigFilePath; // absolute; the redirect is stored here
extern QString configFilePath;
extern QString configPathText;
void setInterfaceScale(double scale, double pixelRatio); // and all sizes that follow from them
int scaled(double k); // k × uiScale − 0.01, rounded, halves away from zero
int scaled(double k, double scale);
QColor systemAccentColor(); // desktops here don't offer one: the program's own blue
