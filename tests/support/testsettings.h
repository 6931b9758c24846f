#pragma once

class QString;

// Registers all settings with their defaults. Their file and the temporary folder lie in the given folder.
void initTestSettings(const QString &folder);
