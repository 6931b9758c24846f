#pragma once

#include "app/destination.h"

#include <QString>

// The settings of the capture window that nobody else keeps.
struct SnipSettings
{
    // What a capture shows
    bool showAnchors = true;
    bool showAnchorsInMagnifier = true;
    bool hide1x1 = true;
    bool autoCrossLines = false;
    bool disableAuxiliaryLines = false;
    bool showTips = false;
    bool autoMagnifierForNormalSnip = true;
    bool autoMagnifierForSuperSnip = false;
    bool drawOutsideArea = false;
    QColor borderColor;   // invalid: that of the theme
    int cornerRadius = 0; // negative: square, but remembered
    int defaultShape = 0; // of the toolbar

    // What is in the picture
    bool captureCursor = false;
    bool neverCaptureCursor = false;
    bool hdrColorCorrection = false;

    // How it is used
    bool detectWindows = true;
    bool detectUiElements = true;
    bool disableMouseScroll = false;
    bool askForConfirmOnEsc = true;
    bool abortOnFocusOut = false;

    // Where the area goes
    int enterKeyOutput = int(DestinationFlag::Clipboard);
    int doubleClickOutput = int(DestinationFlag::Clipboard);
    int middleClickOutput = int(DestinationFlag::Pin);
    bool quitAfterEnterKey = true;
    bool quitAfterDoubleClick = true;
    bool quitAfterMiddleClick = true;
    bool clipboardSound = false;
    bool quickSaveSound = false;
    QString soundFile;

    // What is kept of it
    bool autoSave = false;
    bool recordUnsavedScreenshots = false;
};
