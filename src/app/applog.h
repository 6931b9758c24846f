/*
 * Declares the log and the functions that write to it. The templates check the format string
 * against the argument types at compile time and ask isEnabled() at run time, so a suppressed line
 * costs little more than an atomic read. Lines that pass go to write(), which isn't a template and
 * keeps spdlog itself out of this header.
 */
#pragma once

#include "app/logformat.h"

#include <QString>
#include <QtGlobal>
#include <functional>
#include <memory>

namespace spdlog {
class logger;
}

struct LogSettings
{
    int level = 2; // 0 trace to 5 critical, anything else: off
    int flushSeconds = 0;
    QString file; // absolute
    // The number of older files to keep; 0 or less writes one file without rotation, and
    // rotateSizeMb then has no effect.
    int rotate = 1;
    double rotateSizeMb = 2.0;
};

// The process-wide log. Components write through the functions of namespace `logging` below.
class AppLog
{
public:
    static AppLog *instance();
    static void setSource(std::function<LogSettings()> source);
    static void reload();

    std::shared_ptr<spdlog::logger> logger() const; // never null; discards everything after shutdown
    QString filePath() const;                       // empty while logging is off

    void applySettings();
    void configure(int level);
    void disable();
    void setLevel(int level);
    void shutdown();
    void flush();

private:
    AppLog();
    ~AppLog();

    struct Private;
    std::unique_ptr<Private> d;
};

void qtMessageToLog(QtMsgType type, const QMessageLogContext &context, const QString &message);

// One line in the log, with "{}" for each value: logging::warn("Can't save {}", path)
namespace logging {
// The numbers must stay equal to those of spdlog's levels, because write() converts them with a
// plain cast.
enum class Level { Trace = 0, Debug = 1, Info = 2, Warn = 3, Error = 4, Critical = 5 };

bool isEnabled(Level level);
void write(Level level, fmt::string_view format, fmt::format_args arguments);

template <typename... Args> void line(Level level, fmt::format_string<Args...> format, Args &&...args)
{
    // Only the formatting is saved for a suppressed line: the caller has evaluated the arguments
    // already, so costly ones need their own isEnabled() check.
    if (isEnabled(level))
        write(level, format, fmt::make_format_args(args...));
}

template <typename... Args> void trace(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Trace, format, std::forward<Args>(args)...);
}
template <typename... Args> void debug(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Debug, format, std::forward<Args>(args)...);
}
template <typename... Args> void info(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Info, format, std::forward<Args>(args)...);
}
template <typename... Args> void warn(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Warn, format, std::forward<Args>(args)...);
}
template <typename... Args> void error(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Error, format, std::forward<Args>(args)...);
}
template <typename... Args> void critical(fmt::format_string<Args...> format, Args &&...args)
{
    line(Level::Critical, format, std::forward<Args>(args)...);
}
} // namespace logging
