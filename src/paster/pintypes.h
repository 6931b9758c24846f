#pragma once

#include <QColor>
#include <QPoint>
#include <QString>
#include <climits>

namespace CV {

// How one image is pinned.
struct PinOptions
{
    static constexpr QPoint noPosition{INT_MIN, INT_MIN};
    QPoint pos = noPosition;
    int cornerRadius = 0;
    bool centerOnPos = false;
    bool checkDuplicates = false;
    bool reopenClosed = false;
    bool select = false;
    bool plainOutput = false;
    bool leavesKeyboard = false; // nobody at the keyboard asked for it
};

inline constexpr int solidBackground = 4;

// What a pinned window starts with.
struct PasterOptions
{
    bool shadow = true;
    bool ignoreFormat = false;
    bool smoothScaling = false;
    bool onAllDesktops = true;
    double opacity = 1.0;
    int backgroundMode = 0; // 0 transparent, 1 same but clickable, 2 dark, 3 light board, solidBackground: a colour
    QColor backgroundColor = Qt::white;
};

// What came of a request to pin something.
struct PinAnswer
{
    bool hasPinned = false;  // a window is new
    bool isComplete = false; // all is on the screen now
};

// What follows a replacement or a bulk operation.
enum class PasterAction : int { None = 0, Hide = 1, Destroy = 2 };

} // namespace CV

// What Paster::copyText() takes
namespace copiedtext {
inline const QString annotation = QStringLiteral("annotation");
inline const QString path = QStringLiteral("path"); // or the plain text of the content
inline const QString html = QStringLiteral("html");
inline const QString htmlSource = QStringLiteral("html-source");
} // namespace copiedtext
