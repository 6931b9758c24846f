#pragma once

#include <QList>
#include <QStringList>
#include <QUrl>

struct VersionInfo;

// An update as the feed describes it, with the places reached in its lists of addresses.
struct ProposedUpdate
{
    QString pubDate;
    QString version;
    QString minimumVersion; // older ones can't take this update; empty: all can
    QString platform;
    QString checksum; // SHA-1 of the package in lower case

    QString releaseNotesUrlTemplates;         // %1 stands for the version, %2 for the language
    QStringList releaseNotesVersions;         // newest first
    QList<QList<QUrl>> releaseNotesUrlGroups; // for each version the addresses of its notes
    uint notesGroupIndex = 0;
    uint notesUrlIndex = 0;
    bool notesRestart = true;

    QList<QUrl> packUrls; // of the package, on several servers
    uint packIndex = 0;
    uint packAttempts = 0;

    bool isComplete() const;
    void clear();
    bool setField(const QString &name, const QString &value); // an element or attribute of the feed
    void setPackUrls(const QString &value);

    // The notes of all versions after the installed one, in the user's language where they exist
    void buildReleaseNotesUrls(const VersionInfo &installed);
    QUrl currentReleaseNotesUrl() const;
    QUrl nextReleaseNotesUrl(bool skipGroup); // empty at the end

    QUrl currentPackUrl() const;
    QUrl nextPackUrl(); // empty when all have been tried
};

bool isCurrentPlatform(const QString &platform);
QString platformName(const ProposedUpdate &update);
