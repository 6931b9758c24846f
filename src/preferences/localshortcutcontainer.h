#pragma once

#include <QFormLayout>

class HotkeyRow;
class QJsonArray;

// The user's commands for the capture window and the pinned windows, as rows of a page. They are stored at once, and
// follow what somebody else stores.
class LocalShortcutContainer : public QFormLayout
{
    Q_OBJECT

public:
    static constexpr int maxUserCommands = 10;

    LocalShortcutContainer();

    void addItem(const QString &name, const QString &command);
    int itemCount() const { return int(m_rows.size()); }

signals:
    void itemNumberChanged();

private:
    void loadSettings();
    void saveSettings();
    QJsonArray commands() const;
    HotkeyRow *appendRow();
    void removeItem(HotkeyRow *row);
    void updateIcons();

    QList<HotkeyRow *> m_rows;
};
