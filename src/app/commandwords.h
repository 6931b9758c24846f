#pragma once

#include <QLatin1String>

// Words that several places must agree on when they write, read or compare commands.
// The complete grammar is in commandline.cpp.
namespace commandwords {

inline constexpr QLatin1String program("corvella"); // stands for the program's path in front of a command text
inline constexpr QLatin1String configOption("--config=");
inline constexpr QLatin1String helpOption("--help");
inline constexpr QLatin1String versionOption("--version");

inline constexpr QLatin1String snip("snip"); // the only command with an output option
inline constexpr QLatin1String outputOption("-o");
inline constexpr QLatin1String longOutputOption("--output");
inline constexpr QLatin1String external("external");
inline constexpr QLatin1String createGroup("create-group");
inline constexpr QLatin1String pastedFiles("--files");
inline constexpr QLatin1String barcodeDecode("barcode-decode");

inline constexpr QLatin1String bubble("notify");
inline constexpr QLatin1String translatedBubble("notify-tr");
inline constexpr QLatin1String translatedMessageBox("message-tr");
inline constexpr QLatin1String restart("restart");

inline constexpr QLatin1String toggleHotkeys("toggle-hotkeys"); // keeps its hotkey while hotkeys are off,
inline constexpr QLatin1String enableHotkeys("enable-hotkeys"); // and so does this one
inline constexpr QLatin1String switchGroups("switch-groups");   // needs image groups that are kept between runs

// Only for keys inside the capture window and the pinned windows
inline constexpr QLatin1String tool("tool");
inline constexpr QLatin1String toolAlias("shape");
inline constexpr QLatin1String doNothing("none");

struct ToolName
{
    int shape; // a value of Shape
    QLatin1String name;
};
inline constexpr ToolName toolNames[] = {
    {1, QLatin1String("rectangle")},   {4, QLatin1String("line")},       {5, QLatin1String("pencil")},
    {6, QLatin1String("highlighter")}, {8, QLatin1String("mosaic")},     {7, QLatin1String("text")},
    {10, QLatin1String("number")},     {11, QLatin1String("magnifier")}, {9, QLatin1String("eraser")},
};

} // namespace commandwords
