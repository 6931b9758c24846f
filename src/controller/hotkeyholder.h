/*
 * Declares the widget that owns one shortcut edit for each bound hotkey and renews them when the
 * settings change.
 */
#pragma once

#include <QTimer>
#include <QWidget>

// Holds the global hotkeys of the settings. Never shown.
class HotkeyHolder : public QWidget
{
    Q_OBJECT

public:
    explicit HotkeyHolder(QWidget *parent = nullptr);
    ~HotkeyHolder() override;

signals:
    void reloaded();

private:
    void clear();
    void rebuild();
    bool addHotkey(const QString &id);
    void followSwitch();
    void onSettingUpdated(const QString &key);
    void reload();

    // Bound ids without duplicates; clear() depends on it.
    QStringList m_ids;
    QTimer m_reloadTimer;
};
