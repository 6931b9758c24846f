#pragma once

#include <QFormLayout>

class HotkeyRegistry;
class HotkeyRow;

// The hotkeys, which work on the whole desktop, as rows of a page. They follow the registry.
class GlobalShortcutContainer : public QFormLayout
{
    Q_OBJECT

public:
    explicit GlobalShortcutContainer(const HotkeyRegistry &hotkeys);

signals:
    void itemNumberChanged();

private:
    void followHotkeys();
    void addItem(const QString &id);
    void removeItem(int index);

    const HotkeyRegistry &m_hotkeys;
    QStringList m_ids;
    QList<HotkeyRow *> m_rows;
};
