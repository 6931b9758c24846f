#pragma once

#include "app/grammar/cursor.h"

#include <string>
#include <vector>

namespace grammar {

// What an argument, or a piece of one, was matched to.
struct arg_binding
{
    int index = 0;
    std::string text;
    tree_cursor cursor; // exhausted when nothing matched
    std::size_t repeat = 0;
    bool starts_repeat = false;
    bool blocked = false;  // matched only out of order
    bool conflict = false; // another alternative was given as well

    const parameter *matched() const { return cursor.current_parameter(); }
    bool bad_repeat() const;
    bool has_error() const { return !matched() || blocked || conflict || bad_repeat(); }
};

struct missing_param
{
    const parameter *expected = nullptr;
    int after = 0; // index of the argument behind which it was expected
};

// The outcome of matching. It points into the grammar.
struct parse_report
{
    std::vector<arg_binding> bindings;
    std::vector<missing_param> missing;

    bool has_error() const;
};

void run_actions(const parse_report &report); // also those of the good arguments of a bad line
std::string describe(const parse_report &report);

} // namespace grammar
