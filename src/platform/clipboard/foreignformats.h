#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

#include <utility>

// What is asked of other programs that have copied something: each format of ours with their names for it, the best one
// first. The clipboard's helper shares this.
using ForeignFormat = std::pair<QString, QList<QByteArray>>;
const QList<ForeignFormat> &foreignFormats();

// The data that were offered by that name: texts in UTF-8, all others as they are
QByteArray decodeForeign(const QByteArray &name, const QByteArray &data);
