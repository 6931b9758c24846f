#pragma once

#include <QString>
#include <QVariant>
#include <optional>

// What a setting may hold, for the store and for the controls that offer its values.
struct SettingRange
{
    int minimum = 0;
    int maximum = 0;
};

std::optional<SettingRange> rangeOf(const QString &key);
QVariantList choicesOf(const QString &key); // in the order in which they are offered; empty: no such list

// The value itself when it can be used, else the nearest end of the range or the built-in value.
QVariant withinLimits(const QString &key, const QVariant &value, const QVariant &builtIn);
