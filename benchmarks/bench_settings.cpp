/*
 * Measures the settings in two ways: looking up one value, and a whole round of making the
 * defaults, changing a value and applying everything from the file. The first is compared with a
 * plain hash that holds the same values, the second with QSettings reading the same keys from an
 * INI file of its own and writing one back.
 */
#include "binding/settingbinder.h"
#include "process.h"
#include "settings/defaults.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QDir>
#include <QSettings>
#include <benchmark/benchmark.h>

static void BM_setting_lookup(benchmark::State &state)
{
    initSettings();
    const Settings *settings = Settings::instance();
    for (auto _ : state)
        benchmark::DoNotOptimize(settings->value(keys::snipMaxAreas).toInt());
}
BENCHMARK(BM_setting_lookup);

static void BM_setting_lookup_reference(benchmark::State &state)
{
    initSettings();
    QHash<QString, QVariant> table;
    // Filled before the loop, so that only the lookup in the hash is timed.
    for (const QString &key : Settings::instance()->keys)
        table.insert(key, Settings::instance()->value(key));
    for (auto _ : state)
        benchmark::DoNotOptimize(table.value(keys::snipMaxAreas).toInt());
}
BENCHMARK(BM_setting_lookup_reference);

// A start: the built-in values are made, the file is read, written and checked, and everything is applied.
static void BM_load_and_apply_settings(benchmark::State &state)
{
    initSettings();
    Settings *settings = Settings::instance();
    int value = 0;
    for (auto _ : state) {
        benchmark::DoNotOptimize(allDefaults());
        settings->quiet = true;
        // Counts up, so that each round has a changed value. The flag is set only for this call
        // and is off again when everything is applied.
        settings->setValue(keys::snipMaxAreas, ++value);
        settings->quiet = false;
        SettingBinder::applyAll(configFilePath);
    }
}
BENCHMARK(BM_load_and_apply_settings)->Unit(benchmark::kMillisecond);

static void BM_load_and_apply_settings_reference(benchmark::State &state)
{
    initSettings();
    const QString path = QDir::temp().filePath("corvella-reference.ini");
    const QStringList keys = Settings::instance()->keys;
    int value = 0;
    for (auto _ : state) {
        QSettings file(path, QSettings::IniFormat);
        for (const QString &key : keys)
            benchmark::DoNotOptimize(file.value(key));
        file.setValue(QString(keys::snipMaxAreas), ++value);
        // Writes the change within the round instead of leaving it to a later time.
        file.sync();
    }
}
BENCHMARK(BM_load_and_apply_settings_reference)->Unit(benchmark::kMillisecond);
