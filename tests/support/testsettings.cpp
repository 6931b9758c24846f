#include "support/testsettings.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"

void initTestSettings(const QString &folder)
{
    guardWindows(true);
    configDir = folder;
    configFilePath = defaultConfigFilePath = folder + QStringLiteral("/config.ini");
    Settings::init({});
    Settings::instance()->setValue(keys::internalHistoryDir, folder + QStringLiteral("/history"));
    Settings::instance()->setValue(keys::internalTempDir, folder + QStringLiteral("/temp"));
}
