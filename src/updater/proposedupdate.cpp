/*
 * Holds one update and walks through its addresses. Fields of the feed arrive by setField;
 * buildReleaseNotesUrls needs the version, the templates and the list of versions in place and
 * groups the addresses of the notes by version. nextReleaseNotesUrl and nextPackUrl then move a
 * place in these lists and return an empty address at the end.
 */
#include "updater/proposedupdate.h"

#include "settings/keys.h"
#include "settings/settings.h"
#include "updater/versioninfo.h"

#include <QHash>

namespace {

const QString addressSeparator = QStringLiteral(";;");

// Empty parts stay: "a;; b" gives "a" and "b", an empty text gives one empty part.
QStringList trimmedParts(const QString &text)
{
    QStringList parts = text.split(addressSeparator);
    for (QString &part : parts)
        part = part.trimmed();
    return parts;
}

QString currentLanguage() { return Settings::instance()->value(keys::language).toString(); }

} // namespace

bool ProposedUpdate::isComplete() const
{
    return !version.isEmpty() && !platform.isEmpty() && !checksum.isEmpty() && !packUrls.isEmpty();
}

// The date and the templates and versions of the notes stay, so what a feed has said about them
// before or between its items isn't lost when readItems moves on.
void ProposedUpdate::clear()
{
    for (QString *text : {&version, &minimumVersion, &platform, &checksum})
        text->clear();
    packUrls.clear();
    packIndex = packAttempts = 0;
}

bool ProposedUpdate::setField(const QString &name, const QString &value)
{
    static const QHash<QString, QString ProposedUpdate::*> texts{
        {QStringLiteral("pubdate"), &ProposedUpdate::pubDate},
        {QStringLiteral("version"), &ProposedUpdate::version},
        {QStringLiteral("minimumversion"), &ProposedUpdate::minimumVersion},
        {QStringLiteral("platform"), &ProposedUpdate::platform},
        {QStringLiteral("checksum"), &ProposedUpdate::checksum},
        {QStringLiteral("notesurl"), &ProposedUpdate::releaseNotesUrlTemplates},
    };
    const QString field = name.toLower();
    if (const auto text = texts.value(field))
        this->*text = value;
    else if (field == QLatin1String("url"))
        setPackUrls(value);
    else if (field == QLatin1String("notesversion"))
        releaseNotesVersions << value;
    return !name.isEmpty();
}

void ProposedUpdate::setPackUrls(const QString &value)
{
    packUrls.clear();
    packIndex = packAttempts = 0;
    for (const QString &part : trimmedParts(value))
        packUrls << QUrl(part);
}

void ProposedUpdate::buildReleaseNotesUrls(const VersionInfo &installed)
{
    // Comes before the test of the version: the groups of an earlier update must not remain for
    // one without a valid version.
    releaseNotesUrlGroups.clear();
    notesRestart = true;
    const VersionInfo proposed = parseVersion(version);
    if (proposed.numbers.isNull())
        return;

    // English notes have no folder of their own.
    const QString language = currentLanguage().toLower();
    QStringList languageFolders{QString()};
    if (!language.isEmpty() && language != QLatin1String("en"))
        languageFolders.prepend(language + '/');

    QStringList templates = trimmedParts(releaseNotesUrlTemplates);
    templates.removeAll(QString());
    // With 1.8 installed, 2.0 proposed and the list 2.1, 2.0, 1.9, 1.8, the first is skipped, 2.0
    // and 1.9 get a group and 1.8 ends the loop. Stopping there relies on the order, newest first.
    for (const QString &text : std::as_const(releaseNotesVersions)) {
        const VersionInfo described = parseVersion(text);
        if (described.numbers.isNull() || described <= installed)
            break;
        if (described > proposed)
            continue;
        QList<QUrl> addresses;
        // All servers come with the user's language before any comes with English: for de and two
        // servers that is de on both, then English on both.
        for (const QString &folder : languageFolders) {
            for (const QString &address : std::as_const(templates))
                addresses << QUrl(address.arg(text, folder));
        }
        releaseNotesUrlGroups << addresses;
    }
}

QUrl ProposedUpdate::currentReleaseNotesUrl() const
{
    return releaseNotesUrlGroups.value(notesGroupIndex).value(notesUrlIndex);
}

// For the groups {a, b} and {c} the calls give a, b, c and then an empty address; skipGroup after
// a leads straight to c.
QUrl ProposedUpdate::nextReleaseNotesUrl(bool skipGroup)
{
    if (notesRestart) {
        notesRestart = false;
        notesGroupIndex = notesUrlIndex = 0;
        return currentReleaseNotesUrl();
    }
    if (!skipGroup) {
        ++notesUrlIndex;
        if (const QUrl url = currentReleaseNotesUrl(); !url.isEmpty())
            return url;
    }
    ++notesGroupIndex;
    notesUrlIndex = 0;
    return currentReleaseNotesUrl();
}

QUrl ProposedUpdate::currentPackUrl() const { return packUrls.value(packIndex); }

// The first server is the one for China.
QUrl ProposedUpdate::nextPackUrl()
{
    const uint count = uint(packUrls.size());
    // Also keeps an empty list from the division by zero below.
    if (packAttempts >= count)
        return {};
    // Three servers and a stored 2 give 2, 0, 1. Without a stored number the usual 1 gives 1, 2,
    // 0, and the remainder turns it into 0 for a single server.
    if (packAttempts == 0) {
        bool isNumber = false;
        const int wanted = Settings::instance()->value(keys::updateLastUpack).toInt(&isNumber);
        const uint usual = currentLanguage() == QLatin1String("zh_cn") ? 0 : 1;
        packIndex = (isNumber && wanted >= 0 ? uint(wanted) : usual) % count;
    } else {
        packIndex = (packIndex + 1) % count;
    }
    ++packAttempts;
    return currentPackUrl();
}

bool isCurrentPlatform(const QString &platform)
{
    return platform.trimmed().compare(QLatin1String("Q_OS_LINUX"), Qt::CaseInsensitive) == 0;
}

QString platformName(const ProposedUpdate &update)
{
    // Q_OS_LINUX becomes Linux.
    const QString name = update.platform.trimmed().section('_', -1);
    return name.isEmpty() ? QStringLiteral("Linux") : name.left(1) + name.mid(1).toLower();
}
