#include "recognition/wordreader.h"

#include <QJsonArray>
#include <QJsonObject>

QList<OcrWord> WordReader::wordsIn(const QJsonValue &list) const
{
    QList<OcrWord> words;
    for (const QJsonValue &item : list.toArray()) {
        const QJsonObject word = item.toObject();
        words.append({word.value(text).toString(), rectOf(word)});
    }
    return words;
}

QRect WordReader::rectOf(const QJsonObject &word) const
{
    const QJsonObject object = word.value(rect).toObject();
    std::array<int, 4> numbers{};
    for (size_t i = 0; i < sides.size(); ++i) {
        const QJsonValue number = object.value(sides[i]);
        if (!number.isDouble())
            return {};
        numbers[i] = number.toInt();
    }
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}
