/*
 * Keeps the settings in memory, reads them from a file and writes changes back after a delay. A
 * change from the program or from the file goes through setValue, which limits the value, marks
 * the key as changed, sends the signals and arms the save timer; dump then writes the marked keys.
 * A second timer compares the file's stamp with the one last noted and reads the file again when
 * they differ. Built-in values have to be registered before a file is loaded, because unknown keys
 * are refused.
 */
#include "settings/settings.h"

#include "app/applog.h"
#include "app/broadcaster.h"
#include "settings/defaults.h"
#include "settings/globals.h"
#include "settings/inifile.h"
#include "settings/keys.h"
#include "settings/limits.h"
#include "settings/migration.h"

#include <QCoreApplication>
#include <QTimer>
#include <climits>
#include <cmath>

namespace {

constexpr int shortestSaveDelay = 200;

// Such keys are neither read from the file nor written to it, and setValue sends no signal for
// them.
bool isKeptInMemory(const QString &key) { return key.startsWith(QLatin1String("Internal/")); }

// Rounds up, so that 0.0004 seconds give 1 ms and not 0. Zero, negative values and texts that are
// no number give 0; the upper limit keeps the conversion to int defined.
int milliseconds(const QVariant &seconds)
{
    const double ms = std::ceil(seconds.toDouble() * 1000);
    return ms > 0 ? int(std::min(ms, double(INT_MAX))) : 0;
}

// Also works when another thread asks.
void armTimer(QTimer *timer, int ms)
{
    // The call runs in the timer's thread, the only one that may start a QTimer.
    QMetaObject::invokeMethod(timer, [timer, ms] { timer->start(ms); });
}

// Later: at the start the language comes with the settings.
void tellUser(const char *message)
{
    // The bare pointer is used only once the event loop gets to it, so message must be a literal
    // or live as long.
    QMetaObject::invokeMethod(
        Settings::instance(),
        [message] {
            constexpr int msecs = 5000;
            showBubble(
                {Settings::tr("Settings can't be saved"), Settings::tr(message), QSystemTrayIcon::Critical, msecs, {}});
        },
        Qt::QueuedConnection);
}

bool isList(const QVariant &value)
{
    return value.typeId() == QMetaType::QStringList || value.typeId() == QMetaType::QVariantList;
}

// Gives an entry of the file back the form that its setting has.
QVariant readBack(const QString &key, const QVariant &stored, const QVariant &builtIn)
{
    if (isList(builtIn) && !isList(stored) && stored.toString().isEmpty())
        return QVariant(builtIn.metaType()); // an emptied list comes back as nothing, or as a text from an editor
    // A text with commas that somebody typed without quotes; only the codes of a hotkey have a blank between them.
    if (isList(stored) && (builtIn.typeId() == QMetaType::QString || builtIn.typeId() == QMetaType::QFont))
        return stored.toStringList().join(key.startsWith(hotkeyKey({})) ? ", " : ",");
    return stored;
}

} // namespace

// The thread that calls first owns the object and both timers.
Settings *Settings::instance()
{
    static Settings settings;
    return &settings;
}

Settings::Settings() : m_saveTimer(new QTimer(this)), m_reloadTimer(new QTimer(this))
{
    m_saveTimer->setSingleShot(true);
    m_reloadTimer->setSingleShot(true);
    connect(m_saveTimer, &QTimer::timeout, this, qOverload<>(&Settings::dump));
    connect(m_reloadTimer, &QTimer::timeout, this, &Settings::autoLoad);
    // An instance created before the application object doesn't get these connections, which keep
    // the timers from firing once the program is quitting.
    if (const QCoreApplication *application = QCoreApplication::instance()) {
        connect(application, &QCoreApplication::aboutToQuit, m_saveTimer, &QTimer::stop);
        connect(application, &QCoreApplication::aboutToQuit, m_reloadTimer, &QTimer::stop);
    }
}

void Settings::init(const std::function<void()> &report)
{
    // Has to be first, since load goes through the registered keys.
    buildDefaults();
    if (report)
        report();
    instance()->load(configFilePath, true);
    instance()->autoLoad(); // arms the reload timer
}

void Settings::buildDefaults()
{
    for (const DefaultEntry &entry : allDefaults()) {
        instance()->addDefault(entry.key, entry.value);
        if (entry.followsScale)
            instance()->m_sizes.insert(entry.key);
    }
}

bool Settings::addDefault(const QString &key, const QVariant &value)
{
    if (contains(key)) {
        logging::error("The setting {} is registered twice", key);
        return false;
    }
    keys << key;
    // Locked only now, because contains takes the same lock and a thread that waits for itself
    // would hang.
    const QWriteLocker locker(&m_lock);
    m_defaults.insert(key, value);
    m_values.insert(key, value);
    return true;
}

bool Settings::registerHotkey(const QString &id)
{
    if (contains(hotkeyKey(id)))
        return false;
    for (const DefaultEntry &entry : customHotkeyDefaults(id))
        addDefault(entry.key, entry.value);
    return true;
}

bool Settings::contains(const QString &key) const
{
    const QReadLocker locker(&m_lock);
    return m_values.contains(key);
}

QVariant Settings::defaultValue(const QString &key) const
{
    const QReadLocker locker(&m_lock);
    return m_defaults.value(key);
}

QVariant Settings::value(const QString &key) const
{
    const QReadLocker locker(&m_lock);
    return m_values.value(key); // a registered key always has a value
}

QVariant Settings::value(const QString &key, const QVariant &fallback) const
{
    const QReadLocker locker(&m_lock);
    return m_values.value(key, fallback);
}

void Settings::setValue(const QString &key, const QVariant &wanted)
{
    QVariant value = wanted;
    {
        // The lock ends before the signals, so that a listener can read or change settings. For
        // the same reason m_defaults is read directly here, not through defaultValue.
        const QWriteLocker locker(&m_lock);
        const auto current = m_values.find(key);
        if (current == m_values.end()) {
            qWarning("There is no setting \"%s\"", qUtf8Printable(key));
            return;
        }
        if (!value.isValid()) {
            qWarning("The setting \"%s\" can't take an invalid value", qUtf8Printable(key));
            return;
        }
        value = withinLimits(key, value, m_defaults.value(key));
        // Compared after limiting: a value cut back to the current one sends no signal and needs
        // no saving.
        if (*current == value)
            return;
        *current = value;
    }
    if (isKeptInMemory(key))
        return;
    m_changedKeys.insert(key);
    noteOwnSize(key, value != defaultValue(key));

    if (!quiet) {
        emit settingUpdated(key);
        if (key == keys::outputShadowWidth)
            emit shadowWidthForOutputChanged(value.toInt());
        else if (key == keys::outputBorderWidth)
            emit borderWidthForOutputChanged(value.toInt());
        else if (key == keys::outputBorderColor)
            emit borderColorForOutputChanged(QColor(value.toString()));
        else if (key == keys::outputShadowColor)
            emit shadowColorForOutputChanged(QColor(value.toString()));
    }
    // Loading arms the timer too; dump does nothing if takeFromFile has removed all marks by then.
    scheduleSave();
}

// m_ownSizes holds those scale-dependent settings that have a value of the user's own, which
// followScale must not replace.
void Settings::noteOwnSize(const QString &key, bool isOwn)
{
    if (isOwn && m_sizes.contains(key))
        m_ownSizes.insert(key);
    else
        m_ownSizes.remove(key);
}

void Settings::followScale()
{
    for (const DefaultEntry &entry : allDefaults()) {
        if (!m_sizes.contains(entry.key))
            continue;
        const bool isOwn = m_ownSizes.contains(entry.key);
        {
            const QWriteLocker locker(&m_lock);
            // The built-in value changes for an own size too, so that a reset gives the new one.
            // When it goes from 2 to 4, an own 3 stays 3 and a size without its own value becomes
            // 4.
            m_defaults.insert(entry.key, entry.value);
            if (!isOwn)
                m_values.insert(entry.key, entry.value);
        }
        if (!isOwn)
            emit settingUpdated(entry.key);
    }
}

void Settings::scheduleSave()
{
    // Starting a running timer begins the wait anew, so a burst of changes is saved once. An
    // interval of 0 gives 200 ms, 0.5 seconds give 500 ms.
    armTimer(m_saveTimer, std::max(shortestSaveDelay, milliseconds(value(keys::miscSaveConfigIntervalSec))));
}

void Settings::reset(const QString &key)
{
    const QVariant builtIn = defaultValue(key);
    if (builtIn != value(key))
        setValue(key, builtIn);
}

QStringList Settings::expandHotkeyIds() const
{
    QStringList hotkeys;
    for (const QString &id : value(keys::hotkeyAll).toStringList())
        hotkeys << hotkeyKey(id);
    return hotkeys;
}

void Settings::load(const QString &path, bool quietly)
{
    if (!path.isEmpty()) {
        dump(); // what is pending belongs to the file in use so far
        logging::info("Loading the settings from {}", path);
        configPath = path;
        m_changedKeys.clear();
    }
    if (configPath.isEmpty())
        return;

    // Noted before reading, so that an edit made meanwhile shows up as a difference at the next
    // check.
    m_loadedFile = FileStamp::of(configPath);
    ConfigFile file(configPath);
    quiet = quiet || quietly;
    // write leaves this key out as well, so the file neither sets nor stores it.
    load(file, {keys::config});
    if (quietly)
        quiet = false;

    file.makePrivate();
    if (!path.isEmpty()) {
        removeLeftDrafts(configPath);
        // If the user has just been told, the failing write below must not bring a second message.
        m_isFailureKnown = !checkWritable(file);
        if (!write(file, false))
            reportFailedSave();
        logging::info("The settings are loaded");
    }
}

void Settings::load(ConfigFile &file, const QStringList &skip)
{
    cleanObsoleteEntries(file);

    // The ids add keys of their own, which must be registered before the list of keys is copied.
    if (file.contains(keys::hotkeyAll)) {
        for (const QString &id : file.value(keys::hotkeyAll).toStringList())
            registerHotkey(id);
    }
    const QStringList known = keys;
    // Say a listener changes a setting from 5 to 7 during the load. A 5 in the file equals the
    // former value, so 7 stays; a 6 was edited and wins.
    const QHash<QString, QVariant> former = m_values;
    for (const QString &key : known) {
        if (isKeptInMemory(key) || skip.contains(key))
            continue;
        const bool isInFile = file.contains(key);
        const QVariant builtIn = defaultValue(key);
        const QVariant stored =
            isInFile ? withinLimits(key, readBack(key, file.value(key), builtIn), builtIn) : builtIn;
        // Somebody may have answered a change of this very load. Only an edited entry is newer than that.
        if (m_changedKeys.contains(key) && (!isInFile || stored == former.value(key)))
            continue;
        takeFromFile(key, stored);
        // Being in the file is enough to count as the user's own, even with the built-in value.
        noteOwnSize(key, isInFile);
    }
    migrateLegacyKeys(file);
}

// Stores a value that needs no saving, unless somebody who was told of it changes it again.
void Settings::takeFromFile(const QString &key, const QVariant &stored)
{
    // This marks the key as changed. The mark goes only if the value is still the stored one; a
    // newer one has to be saved.
    setValue(key, stored);
    if (value(key) == stored)
        m_changedKeys.remove(key);
}

void Settings::migrateLegacyKeys(ConfigFile &file)
{
    QStringList migrated;
    migrateLegacyEntries(file, {[this](const QString &key) { return value(key); },
                                [&](const QString &key, const QVariant &newValue) {
                                    setValue(key, newValue);
                                    file.setValue(key, newValue);
                                    migrated << key;
                                }});
    const FileStamp before = FileStamp::of(configPath);
    // If saving fails, the migrated keys keep their marks and a later save tries again.
    if (!file.isModified() || !file.isWritable() || !file.save())
        return;
    if (before == m_loadedFile)
        m_loadedFile = FileStamp::of(configPath);
    for (const QString &key : migrated) {
        // A value that was limited or replaced by a listener differs from the file's and still has
        // to be saved.
        if (file.value(key) == value(key))
            m_changedKeys.remove(key);
    }
}

bool Settings::checkWritable(const ConfigFile &file)
{
    if (file.isWritable())
        return true;
    tellUser(
        ConfigFile::isReadable(file.path())
            ? QT_TR_NOOP("The settings file can't be written. Changes will be lost when the program ends.")
            : QT_TR_NOOP(
                  "The settings file can't be read. Until it can, the built-in settings apply and changes are lost "
                  "when the program ends."));
    return false;
}

void Settings::reportFailedSave()
{
    // A row of failures is reported once, until a successful write resets the flag.
    if (std::exchange(m_isFailureKnown, true))
        return;
    logging::error("Can't write the settings file {}", configPath);
    tellUser(QT_TR_NOOP("The settings file can't be written. Changes will be lost when the program ends."));
}

bool Settings::write(ConfigFile &file, bool pendingOnly)
{
    if (!file.isWritable())
        return false;
    // With pendingOnly the other entries aren't touched, so that edits to them in the file
    // survive.
    const QStringList candidates = pendingOnly ? m_changedKeys.values() : keys;
    for (const QString &key : candidates) {
        if (isKeptInMemory(key) || key == keys::config)
            continue;
        const QVariant current = value(key);
        // Built-in values are left out of the file. An own size stays in even when it equals the
        // built-in one, or it would follow the scale after the next load.
        if (current == defaultValue(key) && !m_ownSizes.contains(key))
            file.remove(key);
        else
            file.setValue(key, current);
    }

    // An export to another file must leave the marks and the stamp alone, as the changes are still
    // missing in the settings file.
    const bool isOwnFile = file.path() == configPath;
    const FileStamp before = FileStamp::of(file.path());
    if (!file.save())
        return false;
    if (isOwnFile) {
        if (before == m_loadedFile) // else somebody edited the file, and the next reload has to see it
            m_loadedFile = FileStamp::of(configPath);
        m_changedKeys.clear();
        m_isFailureKnown = false;
    }
    return true;
}

// Without a name the marked changes go to the settings file, and they keep their marks if that
// fails. With a name this is an export.
void Settings::dump(QString fileName)
{
    const bool pendingOnly = fileName.isEmpty();
    if (pendingOnly && (m_changedKeys.isEmpty() || configPath.isEmpty()))
        return;
    ConfigFile file(pendingOnly ? configPath : fileName);
    const bool isFileThere = FileStamp::of(configPath).size > 0; // a new one is to hold all settings
    if (write(file, pendingOnly && isFileThere))
        return;
    if (pendingOnly)
        reportFailedSave();
    else
        logging::error("The settings couldn't be exported to {}", fileName);
}

void Settings::dump() { dump(QString()); }

void Settings::reloadIfEdited()
{
    const FileStamp now = FileStamp::of(configPath);
    // Remembered at each check, so an emptied file takes two: the first sees a new stamp and
    // waits, the second sees the same one and loads.
    const FileStamp before = std::exchange(m_seenFile, now);
    if (now == m_loadedFile || !ConfigFile::isReadable(configPath))
        return;
    // Some editors empty or remove the file for a moment: only when it stays so, all built-in values are wanted.
    if (now.size > 0 || now == before)
        load(QString(), false);
}

void Settings::autoLoad()
{
    // The direct call from init has no sender and only arms the timer. Unsaved changes hold back a
    // reload, which could overwrite them.
    if (sender()) {
        if (m_changedKeys.isEmpty())
            reloadIfEdited();
        else if (!m_saveTimer->isActive())
            dump(); // the last attempt failed
    }
    // Read on each pass, so a new interval counts from the next one. With 0 the single-shot timer
    // isn't started again and the checks end.
    const int interval = milliseconds(value(keys::miscReloadConfigIntervalSec));
    if (interval > 0)
        armTimer(m_reloadTimer, interval);
}
