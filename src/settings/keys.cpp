/*
 * Builds both keys from the id: snip gives Hotkey/snip and Hotkey/snip_data.
 */
#include "settings/keys.h"

QString hotkeyKey(const QString &id) { return QStringLiteral("Hotkey/") + id; }

QString hotkeyDataKey(const QString &id) { return hotkeyKey(id) + QStringLiteral("_data"); }
