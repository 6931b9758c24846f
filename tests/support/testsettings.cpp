#include "support/testsettings.h"

#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QCoreApplication>

void initTestSettings(const QString &folder)
{
    guardWindows(true);
    QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs); // as the program does
    configDir = folder;
    configFilePath = defaultConfigFilePath = folder + QStringLiteral("/config.ini");
    Settings::init({});
    Settings::instance()->setValue(keys::internalHistoryDir, folder + QStringLiteral("/history"));
    Settings::instance()->setValue(keys::internalTempDir, folder + QStringLiteral("/temp"));
}
