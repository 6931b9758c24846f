#pragma once

#include "app/work.h"

#include <QColor>
#include <QFlags>
#include <QMap>
#include <QRect>
#include <QStringList>
#include <functional>

class ExpectedImage;
struct Bubble;

// Where a finished image is to go.
enum class DestinationFlag : int {
    Success = 0x1,
    Clipboard = 0x4,
    CopyAsFile = 0x8,
    Pin = 0x10,
    FileDialog = 0x20,
    Printer = 0x40,
    Files = 0x80,
    Share = 0x100,
    QuickSave = 0x200,
    OcrToClipboard = 0x400,
    Command = 0x800,
    Invalid = int(0x80000000) // signed, so that int(flags) < 0 finds it
};
Q_DECLARE_FLAGS(DestinationFlags, DestinationFlag)
Q_DECLARE_OPERATORS_FOR_FLAGS(DestinationFlags)

struct ImageDecoration
{ // -1 = not given, 0 = off
    int shadowWidth = -1;
    int borderWidth = -1;
    int cornerRadius = 0;
    QColor shadowColor;
    QColor borderColor;
    QColor backgroundColor{0, 0, 0, 0};
};

struct Destination
{
    DestinationFlags flags;
    qint64 snipTime = 0; // ms since the epoch, 0 = now
    ImageDecoration decoration;
    QStringList files;
    QStringList patternFiles; // those whose names a pattern made: nobody has asked to replace just these
    bool uniqueNames = false;
    QString command;
    QString commandFolder;               // where it runs; empty: in the program's own folder
    QMap<QString, QString> commandFiles; // the paths by the names that it has for the files
    bool notify = true;
    bool noAutoSave = false;
    bool hold = false;
    bool leavesKeyboard = false; // the pinned image: another program asked for it, and somebody may be typing
    bool whiteClipboardBackground = false;
    QRect sourceRect;
    QString sourceFile;                      // a file that already holds the image; copy as file takes its bytes
    Work::Share work;                        // the command that it belongs to; null when the user asked by hand
    std::shared_ptr<ExpectedImage> expected; // the clipboard is kept free for the image
    // Tells the user that a target didn't get the image; none: the notice is shown as it is
    std::function<void(const Bubble &)> showFailure;

    bool hasTargets() const { return int(flags) > 0; }
    bool isUsable() const { return int(flags) >= 0; }
    void reportFailure(const QString &reason = {}) const
    {
        if (work)
            work->fail(reason);
    }
    void reportLateWork(const QFuture<void> &step) const { (work ? work : Work::begin())->await(step); }
    void reportPause(int ms) const
    {
        if (work)
            work->pause = QDeadlineTimer(ms);
    }
};

// Expands the file name of an output option. The running instance sets it; without it a name stays as it is.
extern std::function<QString(const QString &)> expandOutputName;

// Adds the targets and side effects of an output option's value to the destination: "clipboard;shot.png;silent".
void parseOutputList(const QString &list, Destination &destination);
