#pragma once

#include <QStringList>
#include <functional>

namespace utils {

// Restarts the program: a request ends the event loop, and the new process starts as the last act of the old one,
// when the place of the first instance is free again.
class Restarter
{
public:
    static Restarter &instance();

    static void restart(const QString &text);
    static void requestRestartAsChildProcess(const QString &text);
    static bool isRequested();
    static void runIfRequested();
    static QString argumentsText(); // the steps taken, for the log

private:
    static void requestRestart(const QString &text);
    static void setRestartEnvironment(const QString &text);

    std::function<void()> m_action;
    bool m_requested = false;
    QStringList m_arguments;
};

} // namespace utils

void clearRestartEnvironment();
