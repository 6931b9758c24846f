/*
 * Moves through the grammar tree while arguments are matched. A tree_cursor keeps one frame for
 * each level and only knows depth-first order. A scoped_cursor adds the rules of blocking: an
 * unmatched blocking node closes what follows it, and a match opens its surroundings. Before it
 * goes deeper it saves a mark, and it falls back to these marks, newest first, when the inner
 * level is used up.
 */
#include "app/grammar/cursor.h"

#include <algorithm>
#include <utility>

namespace grammar {
namespace {

bool is_single(const grammar_node *node) { return node && node->as_parameter() && !node->repeatable(); }

} // namespace

// A group without children gives a cursor that is exhausted from the start.
tree_cursor::tree_cursor(const param_group &group)
{
    const grammar_node *first = group.children.data();
    if (!group.children.empty())
        m_frames.push_back({&group, first, first + group.children.size()});
}

const grammar_node *tree_cursor::current() const { return exhausted() ? nullptr : m_frames.back().current; }

const parameter *tree_cursor::current_parameter() const { return exhausted() ? nullptr : current()->as_parameter(); }

const param_group *tree_cursor::current_group() const { return exhausted() ? nullptr : current()->as_group(); }

const param_group *tree_cursor::parent() const { return exhausted() ? nullptr : m_frames.back().parent; }

const param_group *tree_cursor::root() const { return exhausted() ? nullptr : m_frames.front().parent; }

bool tree_cursor::same_place(const tree_cursor &other) const
{
    return !exhausted() && !other.exhausted() && parent() == other.parent() && current() == other.current();
}

void tree_cursor::advance()
{
    // The frame of the outer level stays on the group while its children are visited;
    // leave_finished_groups() moves it on afterwards.
    if (const param_group *group = current_group())
        m_frames.push_back(tree_cursor(*group).m_frames.front());
    else
        step_over();
}

void tree_cursor::step_over()
{
    if (exhausted())
        return;
    ++m_frames.back().current;
    leave_finished_groups();
}

void tree_cursor::skip_rest()
{
    if (exhausted())
        return;
    m_frames.back().current = m_frames.back().end;
    leave_finished_groups();
}

void tree_cursor::leave_finished_groups()
{
    // Leaving one group can finish the next: behind the last child of a group that is itself a
    // last child, both levels go.
    while (!exhausted() && m_frames.back().at_end()) {
        m_frames.pop_back();
        if (!exhausted())
            ++m_frames.back().current;
    }
}

// Ends on the group itself, as a child of its parent. The root is nobody's child, so climbing to
// it exhausts the cursor.
void tree_cursor::climb_to(const param_group &group)
{
    while (!exhausted() && current_group() != &group)
        m_frames.pop_back();
}

// Holds the innermost frame only; restore() relies on the outer levels still being those of the
// marked place.
cursor_mark tree_cursor::mark() const { return {depth(), exhausted() ? cursor_frame() : m_frames.back()}; }

void tree_cursor::restore(const cursor_mark &mark)
{
    if (mark.depth < 1)
        return;
    // A deeper cursor is cut to the marked level. An exhausted one can only be revived by a mark
    // of depth 1, which needs no outer frames; in other cases the cursor stays where it is.
    if (depth() >= mark.depth) {
        m_frames.resize(std::size_t(mark.depth));
        m_frames.back() = mark.frame;
    } else if (exhausted() && mark.depth == 1) {
        m_frames.push_back(mark.frame);
    }
}

bool tree_cursor::in_alternative() const
{
    return std::any_of(m_frames.begin(), m_frames.end(),
                       [](const cursor_frame &frame) { return frame.parent->exclusive; });
}

void tree_cursor::pin_alternative()
{
    // Moves the end in the frame, not in the group: with the cursor on b in a, b, c, the level now
    // ends behind b and c is never reached.
    for (cursor_frame &frame : m_frames) {
        if (frame.parent->exclusive && !frame.at_end())
            frame.end = frame.current + 1;
    }
}

bool tree_cursor::at_last_leaf() const
{
    return current_parameter() && std::all_of(m_frames.begin(), m_frames.end(),
                                              [](const cursor_frame &frame) { return frame.at_last_child(); });
}

const param_group *tree_cursor::repeat_group() const
{
    const auto frame = std::find_if(m_frames.rbegin(), m_frames.rend(),
                                    [](const cursor_frame &frame) { return frame.parent->repeatable; });
    return frame == m_frames.rend() ? nullptr : frame->parent;
}

const param_group *tree_cursor::blocking_group() const
{
    const auto frame = std::find_if(m_frames.rbegin(), m_frames.rend(),
                                    [](const cursor_frame &frame) { return frame.parent->is_blocking(); });
    return frame == m_frames.rend() ? nullptr : frame->parent;
}

const param_group *tree_cursor::spent_blocking_group() const
{
    const param_group *found = nullptr;
    // Goes outwards only as long as each level is at its last child, and a later find replaces an
    // earlier one.
    for (auto frame = m_frames.rbegin(); frame != m_frames.rend() && frame->at_last_child(); ++frame) {
        if (frame->parent->is_blocking())
            found = frame->parent;
    }
    return found;
}

bool tree_cursor::passes_through(const param_group &group) const
{
    return std::any_of(m_frames.begin(), m_frames.end(),
                       [&group](const cursor_frame &frame) { return frame.parent == &group; });
}

void scoped_cursor::advance()
{
    if (exhausted())
        return;
    // Nothing follows in the tree, so the only places left are the saved ones.
    if (cursor.at_last_leaf()) {
        leave_scopes();
        return;
    }

    // Blocking has no say here: it is switched off, the node has just matched, or its children are
    // yet to be tried.
    if (ignore_blocking || cursor.same_place(last_match) || cursor.current_group()) {
        cursor.advance();
        check_scope_exit();
        return;
    }

    // An unmatched parameter that blocks closes what comes after it.
    const param_group *spent = cursor.spent_blocking_group();
    // The group was passed to its end without a match, so it blocks as a whole: what follows it on
    // its own level is closed too.
    if (spent && !last_match.passes_through(*spent)) {
        cursor.climb_to(*spent);
        cursor.skip_rest();
    } else if (cursor.current()->blocking()) {
        // An alternative that didn't match must not close the others beside it.
        if (cursor.parent()->exclusive)
            cursor.step_over();
        else
            cursor.skip_rest();
    } else {
        cursor.advance();
        check_scope_exit();
        return;
    }
    if (exhausted())
        leave_scopes();
    check_scope_exit();
}

void scoped_cursor::restore_top_scope()
{
    cursor.restore(m_scopes.back());
    m_scopes.pop_back();
}

void scoped_cursor::check_scope_exit()
{
    // The cursor has left the level on which the last match put it, so the places saved at this
    // depth or deeper are due.
    if (!m_after_match.exhausted() && cursor.depth() < m_after_match.depth()) {
        while (!m_scopes.empty() && m_scopes.back().depth >= cursor.depth())
            restore_top_scope();
        m_after_match.clear();
    }
    // A mark deeper than the cursor can't be returned to; this discards it, though one of depth 1
    // still revives an exhausted cursor.
    while (!m_scopes.empty() && m_scopes.back().depth > cursor.depth())
        restore_top_scope();
    m_repeat_continues = still_repeats();
}

void scoped_cursor::leave_scopes()
{
    m_after_match.clear();
    // With saved places the cursor isn't cleared: the loop below goes back through them to the
    // oldest.
    if (m_scopes.empty())
        cursor.clear();
    while (!m_scopes.empty())
        restore_top_scope();
    m_repeat_continues = false;
}

void scoped_cursor::return_to_depth(int depth)
{
    while (!m_scopes.empty() && cursor.depth() > depth)
        restore_top_scope();
}

bool scoped_cursor::still_repeats() const
{
    const param_group *group = cursor.repeat_group();
    // Can only end a repetition, never begin one: the flag must be set already.
    return m_repeat_continues && group && group == last_match.repeat_group() && !m_after_match.exhausted();
}

bool scoped_cursor::starts_repeat(const scoped_cursor &matched) const
{
    const param_group *group = matched.cursor.repeat_group();
    if (!group)
        return false;
    if (last_match.repeat_group() != group || !m_repeat_continues || !matched.m_repeat_continues || m_scopes.empty())
        return true;
    // Within a running repetition a new pass begins when the cursor is back in the repeated group
    // at the root and the saved place is its first child.
    return !exhausted() && group == cursor.root() && m_scopes.back().frame.current == group->children.data();
}

void scoped_cursor::advance_after_match(scoped_cursor matched)
{
    if (matched.exhausted() || ignore_blocking)
        return;
    // Must come first: it compares the match with the old last_match and the old flag, which the
    // next lines overwrite.
    repeat_started = starts_repeat(matched);
    m_repeat_continues = repeat_started;
    last_match = matched.cursor;

    tree_cursor place = std::move(matched.cursor);
    // For a match that doesn't block, the nearest blocking group around it takes its place.
    if (!place.current()->blocking()) {
        if (const param_group *group = place.blocking_group())
            place.climb_to(*group);
    }
    // The match was found elsewhere, so the blocking node at which the cursor waited is passed
    // over.
    if (!place.same_place(cursor) && !exhausted() && cursor.current()->blocking())
        cursor.step_over();

    if (!place.exhausted() && place.current()->blocking()) {
        enter_blocking_match(std::move(place));
    } else if (place.depth() < cursor.depth()) {
        return_to_depth(place.depth());
    }
    m_after_match = cursor;
    m_repeat_continues = still_repeats();
}

void scoped_cursor::enter_blocking_match(tree_cursor matched)
{
    // Changes only this copy; last_match was stored before and keeps its alternatives.
    if (matched.in_alternative())
        matched.pin_alternative();

    bool is_last = matched.at_last_leaf();
    // With a saved place, "last" means that the next step would leave the level of that place.
    if (!m_scopes.empty()) {
        tree_cursor next = matched;
        next.advance();
        is_last = next.depth() < m_scopes.back().depth;
    }

    const bool single = is_single(matched.current());
    if (is_last) {
        cursor = std::move(matched);
        if (single && !m_scopes.empty())
            cursor.restore(m_scopes.back());
        return;
    }

    // A parameter that can't repeat is done with; a repeatable one or a group stays current, to be
    // matched again or entered.
    if (single)
        matched.advance();
    // Must happen before the cursor is overwritten below: this is the place to return to after the
    // inner level.
    if (matched.depth() > cursor.depth())
        m_scopes.push_back(cursor.mark());
    if (matched.depth() < cursor.depth())
        return_to_depth(matched.depth());
    else
        cursor = std::move(matched);
}

} // namespace grammar
