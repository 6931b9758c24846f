#pragma once

#include "app/grammar/report.h"

#include <string>
#include <vector>

namespace grammar {

enum class selector { flags, values, any };

// A match that isn't recorded yet. Nothing matched when the cursor is exhausted.
struct cursor_match
{
    std::string text;
    scoped_cursor cursor;
};

// A required parameter that no argument has matched so far.
struct pending_required
{
    tree_cursor cursor;
    int index = 0;
    bool starts_repeat = false;
};

// Decides for one argument after the other which parameter it belongs to. It looks ahead on copies of itself.
class arg_matcher
{
public:
    arg_matcher(const param_group &root, int first_index);

    void match_one(const std::string &text);
    parse_report report() const;

private:
    bool try_all(const std::string &text);
    bool try_greedy(const std::string &text);
    bool try_whole(const std::string &text, selector select);
    bool try_joined(const std::string &text, selector select);
    bool try_sequence(const std::string &text, selector select);
    bool split_joined(const param_group &group, const std::string &text, selector select, const std::string &prefix);
    bool retry_ignoring_blocks(const std::string &text);
    bool adopt_blocked(arg_matcher trial, const std::string &text);

    void record_match(const cursor_match &match);
    bool mark_conflicts(const tree_cursor &matched);
    void add_pending(const tree_cursor &start, const param_group *repeat_group, bool starts_repeat);
    void add_pending_after(const cursor_match &match);
    void drop_pending_for(const parameter &matched);
    void drop_alternative_pending(const tree_cursor &matched);
    bool is_pending(const parameter &parameter) const;
    std::vector<missing_param> collect_missing() const;

    const param_group *m_root;
    scoped_cursor m_position;
    int m_index;
    std::vector<arg_binding> m_bindings;
    std::vector<pending_required> m_pending;
    bool m_blocked = false; // a required parameter was passed over: nothing behind it can match any more
};

cursor_match find_longest_prefix(scoped_cursor cursor, const std::string &text, selector select);

parse_report match_args(const std::vector<std::string> &arguments, const param_group &root, int first_index);

} // namespace grammar
