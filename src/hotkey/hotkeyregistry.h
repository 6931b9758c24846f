#pragma once

#include "hotkey/globalshortcut.h"

#include <QHash>
#include <QTimer>

bool hotkeysEnabled(); // the switch of all hotkeys
void toggleHotkeys();
bool isCommandAvailable(const QString &command); // image groups are there only with their backups

// Keys as the settings store them: a text such as "F1" or two numbers, the keys and the modifiers with the X code of
// the key. Those that a user has just recorded have a prefix until their editor has completed them.
inline const QString recordedKeysPrefix = QStringLiteral("::");
QKeySequence storedKeys(const QString &text);

// Holds the hotkeys of the settings, whether or not a window shows them, and follows each change. Owned by the
// controller; the editors borrow from it.
class HotkeyRegistry : public QObject
{
    Q_OBJECT

public:
    explicit HotkeyRegistry(QObject *parent = nullptr);

    void load();                                                     // once the settings are applied
    QStringList ids() const { return m_ids; }                        // in the order of the settings
    std::shared_ptr<GlobalShortcut> hotkey(const QString &id) const; // null when there is none

    QString hotkeyText(const QString &id) const; // empty when its keys don't work in all windows
    QStringList failedHotkeyTexts() const;

public slots:
    void updateGlobalHotkeys(); // lets go what the switches or the program in front exclude, takes the others

signals:
    void activated(const QString &command);
    void changed(const QString &id);
    void loaded();                         // hotkeys may have come, gone or got other names
    void failed(const QStringList &texts); // keys of changed settings that couldn't be had

private:
    void onSettingUpdated(const QString &key);
    void settle();
    void readHotkeys();
    void takeKeys();
    std::shared_ptr<GlobalShortcut> createHotkey(const QString &id);

    QStringList m_ids;
    QHash<QString, std::shared_ptr<GlobalShortcut>> m_hotkeys;
    QStringList m_knownFailures; // the user was told of them
    QTimer m_settleTimer;
};
