#pragma once

#include "recognition/ocrresult.h"

#include <QJsonValue>

#include <array>

// Reads the words in a service's answer. The members have other names with each service.
struct WordReader
{
    QString text;
    QString rect;
    std::array<QString, 4> sides; // left, top, width, height

    QList<OcrWord> wordsIn(const QJsonValue &list) const;

private:
    QRect rectOf(const QJsonObject &word) const;
};
