#pragma once

#include <QString>

bool loadTranslations(const QString &language);       // empty: the one of the settings; false: nothing changed
QString languageInUse();                              // the code that was loaded last
QString languageDisplayName(const QString &language); // in that language itself
