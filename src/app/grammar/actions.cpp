/*
 * Converts the text of a matched argument to the type of its target variable and stores it there.
 * Numbers first pass through a copy that strip_spaces() may change.
 */
#include "app/grammar/actions.h"

#include "app/grammar/match.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <limits>

namespace grammar::detail {
namespace {

std::string without_digit_separators(const char *text)
{
    std::string number(text);
    strip_spaces(number);
    return number;
}

} // namespace

template <> void map_arg_to<int>::store(const char *text) const
{
    using limits = std::numeric_limits<int>;
    // Too large a number is limited twice, first by strtoll, then to int: 3000000000 becomes
    // 2147483647. Text without a number gives 0.
    const long long number = std::strtoll(without_digit_separators(text).c_str(), nullptr, 10);
    *target = int(std::clamp<long long>(number, limits::min(), limits::max()));
}

template <> void map_arg_to<double>::store(const char *text) const
{
    const std::string number = without_digit_separators(text);
    const char *first = number.c_str();
    // from_chars accepts a minus sign but no plus sign.
    if (*first == '+')
        ++first;
    double value = 0;
    std::from_chars(first, number.c_str() + number.size(), value);
    *target = value;
}

// A later match replaces the text of an earlier one.
template <> void map_arg_to<std::string>::store(const char *text) const { *target = text; }

template <> void map_arg_to<std::vector<std::string>>::store(const char *text) const { target->emplace_back(text); }

} // namespace grammar::detail
