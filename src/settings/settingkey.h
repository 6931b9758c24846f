#pragma once

#include <QString>

// The name of a setting. Unlike a QString it is there without any work before the program begins, of which each source
// file that knows the keys would do its share.
class SettingKey
{
public:
    template <std::size_t Size> constexpr SettingKey(const char16_t (&text)[Size]) : m_text(text), m_length(Size - 1) {}

    operator QString() const { return QString::fromRawData(reinterpret_cast<const QChar *>(m_text), m_length); }

private:
    const char16_t *m_text;
    qsizetype m_length;
};
