#pragma once

#include "settings/configfile.h"

#include <QColor>
#include <QHash>
#include <QObject>
#include <QReadWriteLock>
#include <QSet>
#include <QStringList>
#include <QVariant>
#include <functional>

class QTimer;

// All settings of the program by key (settings/keys.h), kept in an INI file that people may edit while the
// program runs. Values may be read on any thread and are changed on the GUI thread.
class Settings : public QObject
{
    Q_OBJECT

public:
    static Settings *instance();
    static void init(const std::function<void()> &report); // registers the defaults, then loads the file

    bool addDefault(const QString &key, const QVariant &value);
    bool registerHotkey(const QString &id);

    bool contains(const QString &key) const;
    QVariant defaultValue(const QString &key) const;
    QVariant value(const QString &key) const;
    QVariant value(const QString &key, const QVariant &fallback) const;

    void setValue(const QString &key, const QVariant &wanted); // stores what settings/limits.h allows of it
    void reset(const QString &key);
    void followScale(); // of the interface: the built-in sizes change, those that the user has set stay

    void load(const QString &path, bool quietly);
    bool write(ConfigFile &file, bool pendingOnly);
    static bool checkWritable(const ConfigFile &file); // tells the user when it isn't
    QStringList expandHotkeyIds() const;

    QString configPath;
    QStringList keys; // in order of registration
    bool quiet = false;

signals:
    void settingUpdated(QString key);
    void shadowWidthForOutputChanged(int);
    void borderWidthForOutputChanged(int);
    void shadowColorForOutputChanged(QColor color);
    void borderColorForOutputChanged(QColor color);

public slots:
    void dump(QString fileName);
    void dump();
    void autoLoad();

private:
    Settings();

    static void buildDefaults();
    void load(ConfigFile &file, const QStringList &skip);
    void migrateLegacyKeys(ConfigFile &file);
    void takeFromFile(const QString &key, const QVariant &value);
    void noteOwnSize(const QString &key, bool isOwn);
    void scheduleSave();
    void reloadIfEdited();
    void reportFailedSave();

    mutable QReadWriteLock m_lock; // guards the two tables
    QHash<QString, QVariant> m_defaults;
    QHash<QString, QVariant> m_values;
    QSet<QString> m_sizes;         // whose default follows the scale of the interface
    QSet<QString> m_ownSizes;      // set by the user, even where the default has become the same
    QSet<QString> m_changedKeys;   // not yet in the file
    FileStamp m_loadedFile;        // as it was when the values were last known to be those of the file
    FileStamp m_seenFile;          // as it was when the reload timer last looked
    bool m_isFailureKnown = false; // the user has been told that the file can't be written
    QTimer *m_saveTimer;
    QTimer *m_reloadTimer;
};
