#pragma once

// A desktop that was once told to refuse screenshots remembers it and never asks again. When that is why there is no
// picture, this tells the user, who can have it forgotten.
void explainScreenshotRefusal();

// For a desktop without the service that takes them.
void explainMissingScreenshots();
