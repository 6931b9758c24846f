#pragma once

#include <cstddef>
#include <string>
#include <vector>

// A small library that describes a command line as a tree of parameters and matches arguments against it.
// Texts are bytes; nothing in it depends on the locale or throws for bad input.
namespace grammar {

// The piece of a text that a parameter accepts.
struct match_span
{
    static constexpr std::size_t npos = std::string::npos;

    std::size_t position = npos;
    std::size_t length = 0;

    bool is_front() const { return position == 0; }
    bool is_whole(const std::string &text) const { return position != npos && length == text.size(); }
};

void strip_spaces(std::string &text); // everywhere
void trim_left(std::string &text);
void trim_right(std::string &text);
std::string common_prefix(const std::vector<std::string> &texts);

// The first number in a text, as positions in the trimmed text. Single separators between the digits belong to it.
match_span scan_integer(std::string text, char separator);
match_span scan_number(std::string text, char separator, char point, char exponent);

namespace match {

struct never
{
    bool operator()(const std::string &) const { return false; }
};

struct not_empty
{
    bool operator()(const std::string &text) const { return !text.empty(); }
};

struct integers
{
    char separator = ' ';

    match_span operator()(const std::string &text) const { return scan_integer(text, separator); }
};

struct numbers
{
    char point = '.';
    char separator = ' ';
    char exponent = 'e';

    match_span operator()(const std::string &text) const { return scan_number(text, separator, point, exponent); }
};

} // namespace match
} // namespace grammar
