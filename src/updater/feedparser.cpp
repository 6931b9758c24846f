/*
 * Reads a feed in one pass into a single update that is filled, tested and emptied again until one
 * fits. readItems collects the fields of an item and has isOffered judge them at each enclosure;
 * the first that passes ends the reading, so the order in the feed decides. parseFeed then tells
 * damage from the mere lack of an update and prepares the addresses of the notes.
 */
#include "updater/feedparser.h"

#include "app/applog.h"
#include "settings/keys.h"
#include "settings/settings.h"

#include <QCoreApplication>
#include <QXmlStreamReader>

namespace {

bool offersBetas(const VersionInfo &installed)
{
    return installed.stage == VersionInfo::beta || Settings::instance()->value(keys::updateIncludeBeta).toBool();
}

bool isOffered(const ProposedUpdate &update, const VersionInfo &installed)
{
    if (!update.isComplete() || !isCurrentPlatform(update.platform))
        return false;
    const VersionInfo version = parseVersion(update.version);
    const VersionInfo minimum = parseVersion(update.minimumVersion);
    const bool isNewer = installed.numbers.isNull() || version > installed;
    // With a minimum of 2.0 an installed 1.9 can't take the update; without a minimum any version
    // can.
    const bool canBeTaken = minimum.numbers.isNull() || minimum <= installed;
    const bool isWanted =
        version.stage == VersionInfo::released || (version.stage == VersionInfo::beta && offersBetas(installed));
    return isNewer && canBeTaken && isWanted;
}

void readAttributes(const QXmlStreamReader &reader, ProposedUpdate &update)
{
    const QXmlStreamAttributes attributes = reader.attributes();
    for (const QXmlStreamAttribute &attribute : attributes)
        update.setField(attribute.name().toString(), attribute.value().toString());
}

// An item holds its fields as elements or as attributes of its enclosure, which ends it.
void readItems(QXmlStreamReader &reader, const VersionInfo &installed, ProposedUpdate &update)
{
    QString element;
    while (!reader.atEnd()) {
        reader.readNext();
        // The name stays that of the last start tag. Without the test for white space, the line
        // breaks between elements would overwrite the field just read.
        if (reader.isCharacters() && !reader.isWhitespace())
            update.setField(element, reader.text().trimmed().toString());
        if (!reader.isStartElement())
            continue;
        element = reader.name().toString();
        if (element == QLatin1String("item"))
            update.clear();
        if (element != QLatin1String("enclosure"))
            continue;
        readAttributes(reader, update);
        if (isOffered(update, installed))
            return;
        // A rejected item must not leave its fields to the next one.
        update.clear();
    }
}

} // namespace

std::optional<ProposedUpdate> parseFeed(const QByteArray &feed, const VersionInfo &installed, QString *error)
{
    ProposedUpdate update;
    QXmlStreamReader reader(feed);
    readItems(reader, installed, update);
    // Reading stops at an accepted enclosure, so damage behind it doesn't count.
    if (reader.hasError()) {
        if (error) {
            *error = QCoreApplication::translate("UpdateChecker", "The list of updates is damaged in line %1.")
                         .arg(reader.lineNumber());
        }
        return std::nullopt;
    }
    if (update.isComplete() && !isOffered(update, installed)) // an item without an enclosure
        update.clear();
    update.buildReleaseNotesUrls(installed);
    logging::debug("Read the list of updates");
    return update;
}
