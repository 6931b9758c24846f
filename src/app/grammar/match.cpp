/*
 * Cleans up texts and finds the number in them that a value may take. Both scanners trim their own
 * copy, start at the first byte that can open a number, walk on while the bytes fit and let
 * span_of_number turn the two ends into a match_span. A span without a position means that there
 * is no number. Nothing is converted here, so a number too large for its type still gets a span.
 */
#include "app/grammar/match.h"

#include <algorithm>
#include <cctype>

namespace grammar {
namespace {

constexpr char number_starts[] = "0123456789+-";

bool is_space(char byte) { return std::isspace(static_cast<unsigned char>(byte)) != 0; }

bool is_digit(char byte) { return byte >= '0' && byte <= '9'; }

match_span span_of_number(const std::string &text, std::size_t start, std::size_t end)
{
    // A lone sign or point isn't a number: "-" gives no span, but "7" gives {0, 1}.
    if (end - start == 1 && !is_digit(text[start]))
        return {};
    return {start, end - start};
}

} // namespace

void strip_spaces(std::string &text) { text.erase(std::remove_if(text.begin(), text.end(), is_space), text.end()); }

void trim_left(std::string &text) { text.erase(text.begin(), std::find_if_not(text.begin(), text.end(), is_space)); }

void trim_right(std::string &text)
{
    // base() is the place just behind the last byte that isn't a space. With spaces only it is
    // begin(), and the whole text goes.
    text.erase(std::find_if_not(text.rbegin(), text.rend(), is_space).base(), text.end());
}

std::string common_prefix(const std::vector<std::string> &texts)
{
    if (texts.empty())
        return {};
    std::string prefix = texts.front();
    for (const std::string &text : texts) {
        // mismatch stops at the end of the shorter text, so the prefix can only shrink: "--in" and
        // "--out" leave "--".
        const auto end = std::mismatch(prefix.begin(), prefix.end(), text.begin(), text.end()).first;
        prefix.erase(end, prefix.end());
    }
    return prefix;
}

match_span scan_integer(std::string text, char separator)
{
    trim_left(text);
    trim_right(text);
    const std::size_t start = text.find_first_of(number_starts);
    if (start == std::string::npos)
        return {};

    std::size_t end = start + 1;
    bool after_separator = false;
    for (; end < text.size(); ++end) {
        const bool is_separator = text[end] == separator;
        if (is_separator ? after_separator : !is_digit(text[end]))
            break;
        after_separator = is_separator;
    }
    return span_of_number(text, start, end);
}

match_span scan_number(std::string text, char separator, char point, char exponent)
{
    trim_left(text);
    trim_right(text);
    std::size_t start = text.find_first_of(number_starts);
    if (start == std::string::npos)
        start = text.find(point);
    if (start == std::string::npos)
        return {};

    const auto lower = [](char byte) { return std::tolower(static_cast<unsigned char>(byte)); };
    bool has_point = false;
    std::size_t exponent_at = std::string::npos;
    bool after_separator = false;
    std::size_t end = start + 1;
    for (; end < text.size(); ++end) {
        const char byte = text[end];
        const bool has_exponent = exponent_at != std::string::npos;
        if (byte == separator) {
            if (after_separator)
                break;
            after_separator = true;
            continue;
        }
        after_separator = false;
        if (byte == point) {
            if (has_point || has_exponent)
                break;
            has_point = true;
        } else if (lower(byte) == lower(exponent)) {
            if (has_exponent)
                break;
            exponent_at = end;
        } else if (has_exponent && end == exponent_at + 1 && (byte == '+' || byte == '-')) {
            // A sign counts only right behind the exponent: in "1.5e-3" the e is at 3 and the sign
            // at 4, so all six bytes belong to the number.
            continue;
        } else if (!is_digit(byte)) {
            break;
        }
    }
    return span_of_number(text, start, end);
}

} // namespace grammar
