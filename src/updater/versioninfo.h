#pragma once

#include <QString>
#include <QVersionNumber>
#include <compare>

// "2.12-beta3": numbers, the first letter of the stage in lower case and the number of the stage. Released versions
// have the last letter, so that they follow all their stages.
struct VersionInfo
{
    static constexpr QChar released = u'z';
    static constexpr QChar beta = u'b';

    QVersionNumber numbers; // empty when the text isn't a version
    QChar stage = released;
    quint16 stageNumber = 0;

    bool operator==(const VersionInfo &other) const = default;
    std::strong_ordering operator<=>(const VersionInfo &other) const;
};

VersionInfo parseVersion(const QString &text);
VersionInfo installedVersion(); // developers may pretend another one
