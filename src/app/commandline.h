#pragma once

#include "app/destination.h"

#include <QPoint>
#include <QSize>
#include <QStringList>

// What a command asks for. Hotkeys, the tray, hot corners and later starts all end in one of these.
enum class CmdMode : int {
    None = 0,
    Snip = 1,
    Paste = 2,
    Whiteboard = 3,
    TransparentWhiteboard = 4,
    ShowImages = 5,
    HideImages = 6,
    EmptyGroup = 7,
    ToggleImages = 8,
    SwitchGroups = 9,
    SwitchGroupPrev = 10,
    SwitchGroup = 11,
    CreateGroup = 12,
    NoClickThrough = 13,
    ToggleClickThrough = 14,
    DisableHotkeys = 15,
    EnableHotkeys = 16,
    ToggleHotkeys = 17,
    DisableHotCorners = 18,
    EnableHotCorners = 19,
    ToggleHotCorners = 20,
    ClearSnipHistory = 21,
    ShowTrayMenu = 22,
    OpenPreferences = 23,
    Docs = 24,
    Exit = 25,
    External = 26,
    PasteAsImage = 28,
    PasteAsPlainText = 29,
    ShowBubble = 30,
    ShowTranslatedBubble = 31,
    ShowMessageBox = 32,
    ShowTranslatedMessageBox = 33,
    ShowGroupManager = 35,
    BarcodeScan = 36,
    BarcodeDecode = 37,
    ClearEmptyGroups = 41,
    Restart = 43,
    RenameGroup = 44,
    RemoveGroup = 45,
    RecoverImages = 46
};
enum class SnipType : int {
    Normal = 0,
    SuperSnip = 1,
    FullDesktop = 2,
    Custom = 3,
    LastArea = 4,
    ActiveWindow = 6,
    ActiveScreen = 7,
    SizeAtCursor = 8,
    GivenArea = 9,
    Whiteboard = 10,
    TransparentWhiteboard = 11,
    FromTopLeft = 12,
    ColorPicking = 13,
    BarcodeScan = 14
};
enum class CMD_TRIGGER_SOURCE : int {
    TestRun = 0,
    TrayIcon = 1,
    TrayMenu = 2,
    Hotkey = 3,
    HotCorner = 4,
    SecondInstance = 5,
    AfterSuperSnip = 6
};
struct CommandLine
{
    bool valid = false;
    double blockSeconds = 0; // 0 no wait, negative without limit
    CmdMode mode = CmdMode::None;
    SnipType snipType = SnipType::Normal;
    Destination destination;
    int x = 0, y = 0, width = 0, height = 0;
    bool keepAspectRatio = false;
    QStringList args;
    double delay = 0; // seconds
    QString text;
    int groupIndex = -1;
    bool isHtml = false;
    bool hasPos = false;

    CommandLine() = default;
    explicit CommandLine(CmdMode mode); // valid, the rest as above
    CommandLine(int argc, char **argv, bool printDiagnostics);
    CommandLine(const QStringList &arguments, bool printDiagnostics); // first entry = program

private:
    void init(int argc, char **argv, bool printDiagnostics);
};
