#pragma once

#include <QLocalSocket>
#include <QObject>
#include <QPoint>

#include <optional>

class QJsonObject;

// Which window sway has given the keyboard, as it tells itself: the X server hears only of those of X11 programs.
class SwayFocus : public QObject
{
    Q_OBJECT

public:
    SwayFocus();

    void watch();
    // No more news. While the pointer crosses the program's own windows to another monitor, sway takes the keyboard
    // from all others. Then the one below the pointer gets it.
    void leaveTo(const QPoint &pointer);

signals:
    void activated();             // another window: chosen by the user, or new
    void moved(bool isElsewhere); // else the same window has got it once more

private:
    void send(quint32 type, const QByteArray &text = {});
    void readMessages();
    void follow(qint64 window);
    void readTree(const QJsonObject &tree);

    QLocalSocket m_sway;
    std::optional<qint64> m_window;  // 0: none has it
    bool m_isClosed = false;         // that window: the next one is sway's own choice
    std::optional<QPoint> m_pointer; // when the program is done
};
