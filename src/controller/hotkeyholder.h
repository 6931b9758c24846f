#pragma once

#include <QWidget>

// Holds the global hotkeys of the settings. Never shown.
class HotkeyHolder : public QWidget
{
    Q_OBJECT

public:
    explicit HotkeyHolder(QWidget *parent = nullptr);
    ~HotkeyHolder() override;

private:
    void clear();
    void rebuild();
    bool addHotkey(const QString &id);
    void followSwitch();

    QStringList m_ids;
};
