/*
 * Writes log lines to a file through one spdlog worker thread, and takes in Qt's own messages as
 * well. A line is first checked against an atomic threshold, then formatted on the calling thread
 * and handed to the current logger, which queues it. Settings come from a callback, so setSource()
 * has to run before reload() has any effect. While logging is off a discarding logger takes the
 * place of the file logger, so callers need no null check. After shutdown() logging can't be
 * turned on again.
 */
#include "app/applog.h"

#include <QDir>
#include <QFileInfo>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <future>
#include <mutex>
#include <spdlog/async.h>
#include <spdlog/sinks/base_sink.h>
#include <spdlog/sinks/basic_file_sink.h>
#include <spdlog/sinks/null_sink.h>
#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/spdlog.h>
#include <sstream>

using namespace std::chrono_literals;

namespace {

const char offLoggerName[] = "off";
const char plainLoggerName[] = "plain";
const char rotatingLoggerName[] = "rotating";
const char linePattern[] = "[%Y-%m-%d %H:%M:%S.%e] [%L] %v";

constexpr size_t queueLength = 1024;
constexpr double bytesPerMegabyte = 1048576.0;
constexpr int offLevel = spdlog::level::off;

// The level below which a line isn't even formatted. Read for each line, on every thread.
std::atomic<int> threshold = offLevel;

using Logger = std::shared_ptr<spdlog::logger>;

Logger makeDiscardLogger()
{
    return std::make_shared<spdlog::logger>(offLoggerName, std::make_shared<spdlog::sinks::null_sink_st>());
}

size_t rotateBytes(double megabytes)
{
    // Written this way, the test catches NaN along with zero and negative sizes. The default of
    // 2.0 gives 2097152 bytes, and sizes beyond the range of qint32 are cut to its maximum.
    if (!(megabytes > 0))
        megabytes = LogSettings().rotateSizeMb;
    return size_t(std::min(std::round(megabytes * bytesPerMegabyte), double(std::numeric_limits<qint32>::max())));
}

Logger makeFileLogger(const LogSettings &settings)
{
    const std::string path = settings.file.toStdString();
    // Without rotation a single file keeps growing. Both kinds of logger get registered in spdlog
    // under their name, and when the queue is full the oldest line gives way, so that the caller
    // never waits for the disk.
    if (settings.rotate <= 0)
        return spdlog::create_async_nb<spdlog::sinks::basic_file_sink_mt>(plainLoggerName, path);
    return spdlog::create_async_nb<spdlog::sinks::rotating_file_sink_mt>(
        rotatingLoggerName, path, rotateBytes(settings.rotateSizeMb), size_t(settings.rotate));
}

// Tells when the log's worker has come to it. The worker writes one line after the other, so then all earlier
// lines are in the file.
class ArrivalSink : public spdlog::sinks::base_sink<std::mutex>
{
public:
    std::future<void> arrival() { return m_arrived.get_future(); }

private:
    void sink_it_(const spdlog::details::log_msg &) override
    {
        // More than one marker may arrive, and a promise throws when its value is set a second
        // time.
        if (!m_done.exchange(true))
            m_arrived.set_value();
    }
    void flush_() override {}

    std::promise<void> m_arrived;
    std::atomic<bool> m_done = false;
};

bool waitForWorker(std::chrono::milliseconds limit)
{
    const auto pool = spdlog::thread_pool();
    // Without a pool there is no queue, so nothing can be outstanding.
    if (!pool)
        return true;
    const auto sink = std::make_shared<ArrivalSink>();
    const auto arrived = sink->arrival();
    const auto marker =
        std::make_shared<spdlog::async_logger>("marker", sink, pool, spdlog::async_overflow_policy::overrun_oldest);
    // Other threads that fill the queue may push the marker out, hence several tries.
    for (auto waited = 0ms; waited < limit; waited += 50ms) {
        // With the limit of 2000 ms that flush() gives, this makes up to 40 tries of 50 ms each.
        marker->info("");
        if (arrived.wait_for(50ms) == std::future_status::ready)
            return true;
    }
    return false;
}

} // namespace

struct AppLog::Private
{
    mutable std::mutex mutex; // guards the logger and the path, which any thread may ask for
    // Never null: the discarding logger stands in while there is no file, and isOff() knows it by
    // its name.
    Logger logger = makeDiscardLogger();
    QString filePath;

    std::function<LogSettings()> source;
    bool started = false;
    bool ended = false;

    void install(const Logger &newLogger, const QString &path)
    {
        const std::lock_guard lock(mutex);
        logger = newLogger;
        filePath = path;
    }
    bool isOff() const { return logger->name() == offLoggerName; }
};

// Never destroyed: static destructors and pool threads may still have something to say at exit.
AppLog *AppLog::instance()
{
    static AppLog *log = new AppLog;
    return log;
}

AppLog::AppLog() : d(std::make_unique<Private>()) {}

AppLog::~AppLog() = default;

// Until somebody names a source of settings nothing is written and the framework's messages go where they went.
void AppLog::setSource(std::function<LogSettings()> source) { instance()->d->source = std::move(source); }

void AppLog::reload() { instance()->applySettings(); }

std::shared_ptr<spdlog::logger> AppLog::logger() const
{
    const std::lock_guard lock(d->mutex);
    return d->logger;
}

QString AppLog::filePath() const
{
    const std::lock_guard lock(d->mutex);
    return d->filePath;
}

void AppLog::applySettings()
{
    if (!d->source || d->ended)
        return;
    if (!d->started) {
        d->started = true;
        // The pool has to exist before the first file logger is made, else spdlog creates one with
        // its default size. A single worker keeps the lines in the order of the queue, which
        // waitForWorker() counts on. The pattern also comes first, as new loggers take it over
        // from the registry.
        spdlog::init_thread_pool(queueLength, 1);
        spdlog::set_pattern(linePattern);
        qInstallMessageHandler(qtMessageToLog);
        // Before the library's own tables go, whoever forgets to shut the log down.
        std::atexit([] { instance()->shutdown(); });
    }
    const int level = d->source().level;
    if (level >= spdlog::level::trace && level <= spdlog::level::critical)
        configure(level);
    else
        disable();
}

// A running file logger keeps its file and its way of rotating; only its level follows the settings.
void AppLog::configure(int level)
{
    if (d->ended || !d->source)
        return;
    // A changed path or rotation therefore takes effect only after disable() has removed the
    // running logger.
    if (!d->isOff()) {
        if (d->logger->level() != level)
            setLevel(level);
        return;
    }

    const LogSettings settings = d->source();
    if (level >= spdlog::level::info && settings.flushSeconds > 0)
        spdlog::flush_every(std::chrono::seconds(settings.flushSeconds));
    QDir().mkpath(QFileInfo(settings.file).absolutePath());
    try {
        const Logger logger = makeFileLogger(settings);
        // By default spdlog reports failed writes on stderr; the empty handler keeps them quiet.
        logger->set_error_handler([](const std::string &) {});
        // This must come before setLevel(), which does nothing while the discarding logger is
        // installed.
        d->install(logger, settings.file);
    } catch (const spdlog::spdlog_ex &) {
        // The file couldn't be opened, for example. The discarding logger is still in place and
        // the threshold still off, so the program runs on without a log.
        disable();
        return;
    }
    setLevel(level);
}

void AppLog::disable()
{
    if (d->isOff())
        return;
    // The threshold goes first, so that new lines stop before the logger is exchanged. Dropping
    // the name matters too: spdlog refuses to register a second logger under a name in use, and
    // the next configure() may want the same one.
    threshold = offLevel;
    spdlog::drop(d->logger->name());
    d->install(makeDiscardLogger(), {});
}

// Each line is flushed behind its writing: what a crash leaves behind is complete.
void AppLog::setLevel(int level)
{
    if (level < spdlog::level::trace || level > spdlog::level::off || d->isOff())
        return;
    // New spdlog loggers start at info, so without this the logger would itself discard debug and
    // trace lines that the threshold lets through.
    d->logger->set_level(spdlog::level::level_enum(level));
    d->logger->flush_on(spdlog::level::level_enum(level));
    threshold = level;
}

void AppLog::shutdown()
{
    if (d->ended)
        return;
    // Set for good: applySettings() and configure() refuse from here on. The handler registered
    // with atexit calls this function again after an explicit shutdown, and then returns above.
    d->ended = true;
    threshold = offLevel;
    d->install(makeDiscardLogger(), {});
    // This ends the pool, whose worker first writes what is still queued.
    if (d->started)
        spdlog::shutdown();
}

void AppLog::flush()
{
    constexpr auto longest = 2000ms;
    if (d->started && !d->ended)
        waitForWorker(longest);
}

void qtMessageToLog(QtMsgType type, const QMessageLogContext &, const QString &message)
{
    using logging::Level;
    switch (type) {
    case QtInfoMsg:
        logging::info("{}", message);
        break;
    case QtWarningMsg:
        logging::warn("{}", message);
        break;
    case QtCriticalMsg:
        logging::error("{}", message);
        break;
    case QtFatalMsg:
        // The process aborts right after this: say why on the terminal too, and leave nothing in the queue.
        logging::critical("{}", message);
        std::fprintf(stderr, "%s\n", message.toLocal8Bit().constData());
        AppLog::instance()->flush();
        break;
    default:
        logging::debug("{}", message);
    }
}

namespace logging {

// Relaxed order is enough, since only the number itself matters. With the threshold at 2, Warn (3)
// passes and Debug (1) doesn't; off is 6, above Critical (5).
bool isEnabled(Level level) { return int(level) >= threshold.load(std::memory_order_relaxed); }

void write(Level level, fmt::string_view format, fmt::format_args arguments)
{
    // The text is finished before it is queued, so the arguments need to live only for this call.
    // It is passed with its length, as the buffer has no terminating null, and braces in it aren't
    // formatted again. The shared pointer from logger() keeps the logger alive even if another
    // thread exchanges it meanwhile.
    fmt::memory_buffer text;
    fmt::vformat_to(std::back_inserter(text), format, arguments);
    AppLog::instance()->logger()->log(spdlog::level::level_enum(int(level)),
                                      spdlog::string_view_t(text.data(), text.size()));
}

} // namespace logging

std::ostream &operator<<(std::ostream &stream, const QRect &rect)
{
    return stream << "QRect(" << rect.x() << ", " << rect.y() << ", " << rect.width() << " x " << rect.height() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QRectF &rect)
{
    return stream << "QRectF(" << rect.x() << ", " << rect.y() << ", " << rect.width() << " x " << rect.height() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QPoint &point)
{
    return stream << "QPoint(" << point.x() << ", " << point.y() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QPointF &point)
{
    return stream << "QPointF(" << point.x() << ", " << point.y() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QSize &size)
{
    return stream << "QSize(" << size.width() << ", " << size.height() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QSizeF &size)
{
    return stream << "QSizeF(" << size.width() << ", " << size.height() << ')';
}

std::ostream &operator<<(std::ostream &stream, const QString &text)
{
    const QByteArray bytes = text.toUtf8();
    return stream.write(bytes.constData(), bytes.size());
}

std::ostream &operator<<(std::ostream &stream, const QStringList &texts)
{
    return stream << '(' << texts.join(QStringLiteral(", ")) << ')';
}

template <typename T>
fmt::format_context::iterator StreamedFormatter<T>::format(const T &value, fmt::format_context &context) const
{
    // Takes the detour through a stream so that the operators above alone decide how a value
    // looks.
    std::ostringstream stream;
    stream << value;
    const std::string text = stream.str();
    return std::copy(text.begin(), text.end(), context.out());
}

// The body of format() is visible only in this source file, so a type used elsewhere has to be
// instantiated here to be found by the linker.
template struct StreamedFormatter<QRect>;
template struct StreamedFormatter<QRectF>;
template struct StreamedFormatter<QPoint>;
template struct StreamedFormatter<QPointF>;
template struct StreamedFormatter<QSize>;
template struct StreamedFormatter<QSizeF>;
template struct StreamedFormatter<QString>;
template struct StreamedFormatter<QStringList>;
