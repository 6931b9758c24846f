#pragma once

#include "app/grammar/records.h"

#include <vector>

namespace grammar {

// One level of a cursor: a child of a group. The grammar must outlive all cursors in it.
struct cursor_frame
{
    const param_group *parent = nullptr;
    const grammar_node *current = nullptr;
    const grammar_node *end = nullptr;

    bool at_end() const { return current == end; }
    bool at_last_child() const { return end - current == 1; }
};

struct cursor_mark
{
    int depth = 0;
    cursor_frame frame;
};

// A place in the grammar, in depth-first order: a group comes before its children.
class tree_cursor
{
public:
    tree_cursor() = default;
    explicit tree_cursor(const param_group &group);

    int depth() const { return int(m_frames.size()); }
    bool exhausted() const { return m_frames.empty(); }
    const std::vector<cursor_frame> &frames() const { return m_frames; }
    const grammar_node *current() const; // null when exhausted
    const parameter *current_parameter() const;
    const param_group *current_group() const;
    const param_group *parent() const;
    const param_group *root() const;
    bool same_place(const tree_cursor &other) const; // an exhausted cursor has no place

    void advance();
    void step_over();
    void skip_rest();
    void climb_to(const param_group &group);
    void clear() { m_frames.clear(); }

    cursor_mark mark() const;
    void restore(const cursor_mark &mark);

    bool in_alternative() const;
    void pin_alternative(); // from now on other alternatives are passed over
    bool at_last_leaf() const;
    const param_group *repeat_group() const;         // innermost, or null
    const param_group *blocking_group() const;       // innermost, or null
    const param_group *spent_blocking_group() const; // outermost whose last child the cursor has reached, or null
    bool passes_through(const param_group &group) const;

private:
    void leave_finished_groups();

    std::vector<cursor_frame> m_frames; // outermost first
};

// The matcher's place in the grammar. It knows what the last match has opened and closed.
class scoped_cursor
{
public:
    explicit scoped_cursor(const param_group &group) : cursor(group) {}

    bool exhausted() const { return cursor.exhausted(); }

    void advance();
    void advance_after_match(scoped_cursor matched);

    tree_cursor cursor;
    tree_cursor last_match;
    bool ignore_blocking = false;
    bool repeat_started = false; // the last match began a new pass through a repeatable group

private:
    void check_scope_exit();
    void leave_scopes();
    void return_to_depth(int depth);
    void restore_top_scope();
    bool still_repeats() const;
    bool starts_repeat(const scoped_cursor &matched) const;
    void enter_blocking_match(tree_cursor matched);

    tree_cursor m_after_match;
    std::vector<cursor_mark> m_scopes; // places to fall back to
    bool m_repeat_continues = false;
};

} // namespace grammar
