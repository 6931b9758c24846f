#include "startup.h"

#include "app/applog.h"
#include "app/destination.h"
#include "paster/globaleventfilter.h"
#include "platform/grab/screengrabber.h"
#include "platform/services/virtualdesktop.h"
#include "platform/x11/frontwindow.h"
#include "platform/x11/x11helpers.h"
#include "settings/configfile.h"
#include "settings/globals.h"
#include "settings/keys.h"
#include "settings/settings.h"
#include "ui/gpu/offscreensurface.h"
#include "ui/theme/appstyles.h"
#include "ui/theme/themer.h"
#include "ui/widgets/pastefilter.h"
#include "ui/windows/straymouseevents.h"
#include "utils/async/futurechain.h"
#include "utils/async/pools.h"
#include "utils/files/filenamepattern.h"
#include "utils/files/pathutils.h"
#include "utils/images/appicon.h"
#include "utils/images/colorvalues.h"
#include "utils/system/diagnostics.h"
#include "utils/system/screens.h"
#include "utils/text/translations.h"

#include <QApplication>
#include <QDirIterator>
#include <QFileInfo>
#include <QImageReader>
#include <QPalette>
#include <QSettings>
#include <spdlog/logger.h>
#include <sys/stat.h>
#include <unistd.h>
#include <xcb/xcb.h>

namespace {

const QString configFileName = QStringLiteral("config.ini");
const QStringList logKeys = {keys::logLevel, keys::logFlushInterval, keys::logFile, keys::logRotate,
                             keys::logRotateSizeMb};

const QString programFile = QStringLiteral("/proc/self/exe");

// Others than those who could change the program itself
bool canOthersChange(const QString &path, mode_t safeguard = 0)
{
    struct stat state = {};
    if (::stat(QFile::encodeName(path).constData(), &state) != 0)
        return true;
    const bool isTrusted =
        state.st_uid == 0 || state.st_uid == ::geteuid() || state.st_uid == QFileInfo(programFile).ownerId();
    return !isTrusted || ((state.st_mode & (S_IWGRP | S_IWOTH)) && !(state.st_mode & safeguard));
}

// Plug-ins are code that runs in the program.
bool isTrustedPluginFolder(QDir folder)
{
    if (canOthersChange(folder.path()))
        return false;
    QDirIterator content(folder.path(), QDir::AllEntries | QDir::NoDotAndDotDot, QDirIterator::Subdirectories);
    while (content.hasNext()) {
        if (canOthersChange(content.next()))
            return false;
    }
    while (folder.cdUp()) {
        if (canOthersChange(folder.path(), S_ISVTX)) // in one like /tmp nobody can replace what isn't his own
            return false;
    }
    return true;
}

QDir programFolder() { return QFileInfo(QFile::symLinkTarget(programFile)).absoluteDir(); }

// Plug-ins that were installed with the program, else those of the framework that QTDIR names.
std::optional<QByteArray> pluginFolder()
{
    QDir dir = programFolder();
    if (dir.cdUp() && dir.cd(QStringLiteral("plugins")) && isTrustedPluginFolder(dir.canonicalPath()))
        return dir.canonicalPath().toLocal8Bit();
    if (qEnvironmentVariableIsSet("QTDIR"))
        return qgetenv("QTDIR") + "/plugins";
    return std::nullopt;
}

// Empty unless the text, which may be a pattern and relative to the configuration folder, names a file.
QString existingConfigFile(const QString &text)
{
    return existingFilePath(expandFileNamePattern(text, true, false, true, false), configDir);
}

// The file is the default one, or the one of --config. Either may name another in turn, once.
void findConfigFile()
{
    configDir = homeConfigDir();
    defaultConfigFilePath = configDir + QLatin1Char('/') + configFileName;
    configFilePath = defaultConfigFilePath;
    configPathText = configFileName;

    const QString argument = findPrefixedArgument();
    if (const QString file = existingConfigFile(argument); !file.isEmpty()) {
        configFilePath = file;
        defaultConfigFilePath = file;
        configPathText = argument;
    }
    const QString redirect = QSettings(configFilePath, QSettings::IniFormat).value(QString(keys::config)).toString();
    if (const QString file = existingConfigFile(redirect); !file.isEmpty()) {
        configFilePath = file;
        configPathText = redirect;
    }
    if (const QString file = QFileInfo(configFilePath).canonicalFilePath(); !file.isEmpty())
        configFilePath = file;
}

LogSettings readLogSettings()
{
    const auto value = [](const QString &key) { return Settings::instance()->value(key); };
    LogSettings settings;
    settings.level = value(keys::logLevel).toInt();
    settings.flushSeconds = value(keys::logFlushInterval).toInt();
    settings.file = QDir(homeConfigDir()).absoluteFilePath(value(keys::logFile).toString());
    settings.rotate = value(keys::logRotate).toInt();
    settings.rotateSizeMb = value(keys::logRotateSizeMb).toDouble();
    return settings;
}

// The log is needed before the settings are loaded as a whole.
void startLog()
{
    Settings *settings = Settings::instance();
    settings->addDefault(keys::config, configPathText);
    const LogSettings builtIn;
    settings->addDefault(keys::logLevel, builtIn.level);
    settings->addDefault(keys::logFlushInterval, builtIn.flushSeconds);
    settings->addDefault(keys::logFile, QStringLiteral("cvlog.txt"));
    settings->addDefault(keys::logRotate, builtIn.rotate);
    settings->addDefault(keys::logRotateSizeMb, builtIn.rotateSizeMb);

    const ConfigFile file(configFilePath);
    settings->quiet = true;
    for (const QString &key : logKeys)
        settings->setValue(key, file.contains(key) ? file.value(key) : settings->value(key));
    settings->quiet = false;

    AppLog::setSource(readLogSettings);
    AppLog::reload();
}

// The style's own placeholder colour is hard to read on a dark background.
void brightenPlaceholders(QPalette palette)
{
    const QColor color(255, 255, 255, 92);
    for (const auto group : {QPalette::Active, QPalette::Inactive, QPalette::Disabled})
        palette.setColor(group, QPalette::PlaceholderText, color);
    QApplication::setPalette(palette);
}

} // namespace

// The framework would abort the process.
bool hasDisplay()
{
    xcb_connection_t *connection = xcb_connect(nullptr, nullptr);
    const bool isThere = xcb_connection_has_error(connection) == 0;
    xcb_disconnect(connection);
    return isThere;
}

// The program measures and scales its windows itself, and its captures need an X connection also on Wayland.
FrameworkEnvironment::FrameworkEnvironment()
{
    replace("QT_QPA_PLATFORM", "xcb");
    replace("QT_ENABLE_HIGHDPI_SCALING", "0");
    replace("QT_SCALE_FACTOR", "1");
    replace("QT_SCREEN_SCALE_FACTORS", std::nullopt);
    replace("QT_USE_PHYSICAL_DPI", "-1");
    const auto plugins = pluginFolder();
    if (plugins)
        replace("QT_QPA_PLATFORM_PLUGIN_PATH", plugins);
    // The framework would also look right beside the program. It leaves out only folders that it knows already.
    const QString besideProgram = programFolder().path();
    replace("QT_PLUGIN_PATH", plugins.value_or(qgetenv("QT_PLUGIN_PATH")) + ':' + besideProgram.toLocal8Bit());
    QCoreApplication::removeLibraryPath(besideProgram);
}

void FrameworkEnvironment::replace(const char *name, const std::optional<QByteArray> &value)
{
    m_variables.push_back({name, qEnvironmentVariableIsSet(name) ? std::optional(qgetenv(name)) : std::nullopt});
    if (value)
        qputenv(name, *value);
    else
        qunsetenv(name);
}

void FrameworkEnvironment::restore()
{
    for (const Variable &variable : m_variables) {
        if (variable.formerValue)
            qputenv(variable.name.constData(), *variable.formerValue);
        else
            qunsetenv(variable.name.constData());
    }
    m_variables.clear();
}

// Names in hotkeys and the like begin at the home folder.
static QString expandedOutputName(const QString &name)
{
    const QString expanded = expandOutputPath(name);
    return expanded.isEmpty() ? expanded : QDir::home().absoluteFilePath(expanded);
}

void initAppGlobals()
{
    setInterfaceScale(uiScaleOf(nullptr), qApp->devicePixelRatio());
    findConfigFile();
    makePrivateDir(configDir);
    startLog();
    expandOutputName = expandedOutputName;
    frontWindowTitle = [window = FrontWindow::instance()] { return window->title(); };
}

void logStartupDiagnostics()
{
    if (!logging::isEnabled(logging::Level::Info))
        return;
    logging::info("{0:*^60}", " Corvella ");
    logApplicationInfo();
    logging::info("Log level: {}", int(AppLog::instance()->logger()->level()));
    logging::info("Program folder: {}", QCoreApplication::applicationDirPath());
    logging::info("Current folder: {}", absolutePathOf({}));
    logging::info("Configuration file: {}", configFilePath);
    logging::info("Library paths: {}", QCoreApplication::libraryPaths());
    logging::info("Interface scale: {}", uiScale);
    logging::info("Device pixel ratio: {}", appDevicePixelRatio);
    logScreenInfo();
    logging::info("Virtual desktops: {}", VirtualDesktop::instance()->desktopCount());
    logging::info("Support HDR color correction: {}", ScreenGrabber::instance()->supportsHdrColorCorrection());
}

// The driver takes as long to load as all the rest of the start and more memory than that, so it waits for the first
// effect. Until it is there effects are computed without it.
void applyGpuAcceleration()
{
    enum Mode { Off = 0, On = 1 }; // any other value: automatic
    const int mode = Settings::instance()->value(keys::gpuAcceleration).toInt();
    gpuEffectsEnabled = false;
    if (mode == Off) {
        logging::info("Effects on the graphics card are switched off");
        return;
    }
    enableGpuEffects = [mode] {
        FutureChain::observe(runInBackground(WaitsFor::Nothing, loadOpenGLDriver)).context(qApp, [mode] {
            gpuEffectsEnabled = probeOpenGLSupport(mode != On);
            logging::info("Effects on the graphics card: {}", gpuEffectsEnabled);
        });
    };
}

void installAppStyle()
{
    constexpr int largestImageMb = 256;

    QApplication::setStyle(new GlobalAppStyle);
    loadTranslations({});
    qApp->installEventFilter(new GlobalEventFilter(qApp));
    new StrayMouseEvents(qApp);
    qApp->installEventFilter(new PasteFilter(qApp));
    QGuiApplication::setQuitOnLastWindowClosed(false);
    QImageReader::setAllocationLimit(largestImageMb);
    QGuiApplication::setWindowIcon(appIconEx(Qt::transparent));

    const QPalette palette = QApplication::palette();
    const bool dark = isDarkColor(palette.color(QPalette::Window));
    Themer::setAppDarkMode(dark);
    if (dark)
        brightenPlaceholders(palette);
}
