#pragma once

#include <QList>
#include <QString>
#include <QStringList>

// File suffixes in lower case: compare them with a suffix in lower case.
inline const QStringList animatedImageSuffixes{"gif", "webp", "png", "apng"};
inline const QStringList loadableImageSuffixes{"png", "jpg", "jpeg", "bmp", "tga", "apng",
                                               "svg", "ico", "tiff", "dds", "webp"};
inline const QStringList excludedFileSuffixes{"zip", "rar", "gz",  "tgz",  "iso", "7z",  "exe", "mp3",
                                              "pdf", "txt", "doc", "pptx", "ppt", "xls", "docx"};
inline const QStringList outputImageSuffixes{"png", "jpg", "jpeg", "webp", "bmp"};

// Names in the history folder. Files of earlier runs are found by them.
inline const QString historyHeaderFileName = QStringLiteral("header.dat");
inline const QString groupFilePrefix = QStringLiteral("group.dat");     // each group's record file
inline const QString historyRecordFileName = QStringLiteral("%1.snip"); // %1 the record's number
inline const QString historyRecordNamePattern = QStringLiteral("*.snip");
inline const QString historyLeftoverPattern = QStringLiteral("*.snip.*"); // of writes that never ended

// Scales of the pixel-unit button.
inline const QList<int> pixelUnitChoices{1, 2};

// The program's own windows are recognised by their titles.
namespace windowkind {
inline constexpr int capture = 1;
inline constexpr int pinned = 2;
inline constexpr int shareHelper = 3;
} // namespace windowkind

QString windowTitleForKind(int kind); // empty for any other kind
