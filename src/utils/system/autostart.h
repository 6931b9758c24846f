#pragma once

#include <QString>

QString autostartEntryPath();
bool isOwnAutostartEntry();            // the entry exists and was written by this program
bool writeAutostartEntry(bool enable); // false when the entry couldn't be written or removed
bool setLaunchAtLogin(bool enable);
QString quotePathForCommand(const QString &path); // one argument of a command line
