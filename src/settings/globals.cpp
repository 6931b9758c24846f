#include "settings/globals.h"

#include <cmath>

double uiScale = 1.0;
double iconUiScale = 1.0;
double appDevicePixelRatio = 1.0;
bool highPixelRatio = false;
int smallIconExtent = 16;
int swatchExtent = 26;
int toolButtonExtent = 32;
bool gpuEffectsEnabled = false;
QString configDir;
QString defaultConfigFilePath;
QString configFilePath;
QString configPathText;

static int evenExtent(double k) { return scaled(k) & ~1; }

void setInterfaceScale(double scale, double pixelRatio)
{
    uiScale = scale;
    iconUiScale = scale;
    appDevicePixelRatio = pixelRatio;
    highPixelRatio = pixelRatio > 1.0;
    smallIconExtent = scaled(16);
    swatchExtent = evenExtent(26);
    toolButtonExtent = evenExtent(32);
}

int scaled(double k) { return scaled(k, uiScale); }

int scaled(double k, double scale) { return int(std::round(k * scale - 0.01)); }

QColor systemAccentColor() { return QColor(0x3c, 0x76, 0xf4); }
