#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

#include <utility>

// What is asked of other programs that have copied something: each format of ours with their names for it, the best one
// first. The clipboard's helper shares this.
using ForeignFormat = std::pair<QString, QList<QByteArray>>;
const QList<ForeignFormat> &foreignFormats();

// Some programs never come to an end.
inline constexpr qsizetype largestForeignCopy = 512 * 1024 * 1024;

// The data that were offered by that name: texts in UTF-8, all others as they are
QByteArray decodeForeign(const QByteArray &name, const QByteArray &data);
