#pragma once

class QString;

// Registers all settings with their defaults. Their file, the history and the temporary files lie in the given folder.
void initTestSettings(const QString &folder);
