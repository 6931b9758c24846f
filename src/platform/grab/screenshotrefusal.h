#pragma once

// Tell the user why there is no picture.

// The desktop was asked and gave none. One that was once told to refuse screenshots remembers it and never asks again:
// the user can have that forgotten.
void explainFailedScreenshot();

// For a desktop without the service that takes them, or without the program that this needs.
void explainMissingScreenshots();

// The desktop, or the user whom it asked for permission, let the time pass.
void explainUnansweredScreenshot();
