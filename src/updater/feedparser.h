#pragma once

#include "updater/proposedupdate.h"
#include "updater/versioninfo.h"

#include <optional>

// The first update of the feed that this program can take; an incomplete one when there is none. Nothing when the feed
// can't be read, with a message for the user.
std::optional<ProposedUpdate> parseFeed(const QByteArray &feed, const VersionInfo &installed, QString *error = nullptr);
