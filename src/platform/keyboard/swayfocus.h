#pragma once

#include <QLocalSocket>
#include <QObject>
#include <QTimer>

#include <optional>

class QJsonObject;

// Which window sway has given the keyboard, as it tells itself: the X server hears only of those of X11 programs.
// When the pointer comes from another monitor onto one of the program's own windows, sway marks the whole workspace
// there, and its key that closes a window would close all. So the one that was marked last is marked again.
class SwayFocus : public QObject
{
    Q_OBJECT

public:
    SwayFocus();

    void watch();
    void markWindow(); // if the pointer has just made sway mark a whole workspace

signals:
    void activated();             // another window: chosen by the user, or new
    void moved(bool isElsewhere); // else the same window has it again, or sway chose one when it closed

private:
    void send(quint32 type, const QByteArray &text = {});
    void readMessages();
    void readFocus(const QJsonObject &event);

    QLocalSocket m_sway;
    std::optional<qint64> m_window; // 0: none has it
    bool m_isClosed = false;        // that window: the next one is sway's own choice
    QByteArray m_wayToWindow;       // from the marked workspace, in sway's commands
    QTimer m_pointerCheck;
    bool m_isMarking = false;
};
