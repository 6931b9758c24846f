#pragma once

#include <QList>
#include <QStringList>

// Ready-made commands for menus, in menu order: the command and its name in the current language.
// An entry with an empty command is a separator.
QList<QStringList> commandTemplates(); // for hotkeys, the tray icon and hot corners
QList<QStringList> commandPresets();   // for keys inside the capture window and the pinned windows

QString translateHidden(const QString &text);       // the name of a command or hotkey
QString translateHiddenPreset(const QString &text); // a word of a preset's name
