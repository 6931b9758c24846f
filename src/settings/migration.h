#pragma once

#include <QString>
#include <QVariant>
#include <functional>

class ConfigFile;

// What a migration needs of the settings: their values, and a way to store one in both the settings and the file.
struct MigrationTarget
{
    std::function<QVariant(const QString &key)> value;
    std::function<void(const QString &key, const QVariant &value)> store;
};

// Entries that earlier versions wrote in another form. Each one leaves the file once it has been taken over.
void migrateLegacyEntries(ConfigFile &file, const MigrationTarget &target);

// Removes hotkeys that were emptied by accident and the text recognition account of trial versions.
void cleanObsoleteEntries(ConfigFile &file);
