#include "updater/versioninfo.h"

#include "app/applog.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QCoreApplication>
#include <algorithm>

std::strong_ordering VersionInfo::operator<=>(const VersionInfo &other) const
{
    if (const int order = QVersionNumber::compare(numbers, other.numbers))
        return order <=> 0;
    if (stage != other.stage)
        return stage.unicode() <=> other.stage.unicode();
    return stageNumber <=> other.stageNumber;
}

VersionInfo parseVersion(const QString &text)
{
    qsizetype end = 0;
    VersionInfo version{.numbers = QVersionNumber::fromString(text, &end).normalized()};
    const QStringView rest = QStringView(text).mid(end);
    if (rest.size() < 2 || rest.front() != u'-')
        return version;
    version.stage = rest.at(1).toLower();
    const auto digit = std::find_if(rest.begin() + 1, rest.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
    version.stageNumber = rest.mid(digit - rest.begin()).toUShort(); // 0 when it isn't one
    return version;
}

VersionInfo installedVersion()
{
    const Settings *settings = Settings::instance();
    if (settings->value(keys::miscDevMode).toBool()) {
        const QString text = settings->value(keys::updateFakeVersion).toString();
        const VersionInfo pretended = parseVersion(text);
        if (!pretended.numbers.isNull()) {
            logging::debug("Pretending to be version {}", text);
            return pretended;
        }
    }
    return parseVersion(QCoreApplication::applicationVersion());
}
