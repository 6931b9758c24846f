#pragma once

#include <QList>
#include <QString>
#include <QVariant>

struct DefaultEntry
{
    QString key;
    QVariant value;
    bool followsScale = false; // of the interface
};
using DefaultEntries = QList<DefaultEntry>;

// The built-in value of every setting that initAppGlobals doesn't register, in the order in which settings are
// loaded and applied. Takes scale, fonts and folders as they are at the moment.
DefaultEntries allDefaults();
DefaultEntries customHotkeyDefaults(const QString &id);

// The built-in colour palettes, packed as the setting holds them.
inline const QString defaultPaletteText = QStringLiteral(
    "AAAApHjaY2JgYGAEYlEgZgVikf9A4j/Dohf/lTb6/Lf3OPO/YNK+//X19f87GET/z7z56v9izyX/tz6T/b+zKvz/4cOH/5/Y//z/WxmV/++f"
    "bPj/v179//91J///P8n3//8nhv9AADKXl4FXCGQJG4jBBGKx8zIIQ5kcUCYHyBW8DKxsvPxAHjOHMDeXgCAfJzsLDwBaSjhK");
