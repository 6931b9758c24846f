/*
 * Assigns arguments to parameters by walking cursors over the grammar. match_one tries several
 * readings of an argument, and each reading is complete before record_match moves m_position and
 * updates bindings and pending parameters, so one that fails halfway leaves no trace. When none
 * fits, the same attempts run on a copy or a new matcher that passes over blocks. Parameters and
 * groups are told apart by their address, so the grammar must stay alive and unchanged until the
 * report has been used. Whatever is still pending when report() is called counts as missing.
 */
#include "app/grammar/matcher.h"

#include <algorithm>
#include <utility>

namespace grammar {
namespace {

bool is_selected(const parameter *parameter, selector select)
{
    if (!parameter)
        return false;
    return select == selector::any || parameter->flags.empty() == (select == selector::values);
}

// The required parameters that are expected from here on, as long as the cursor doesn't rise above its depth.
std::vector<tree_cursor> find_required(tree_cursor cursor)
{
    std::vector<tree_cursor> found;
    const int depth = cursor.depth();
    while (!cursor.exhausted() && cursor.depth() >= depth) {
        const grammar_node &node = *cursor.current();
        if (node.as_group()) {
            if (node.required())
                cursor.advance();
            else
                cursor.step_over();
        } else if (node.required()) {
            found.push_back(cursor);
            cursor.advance();
        } else if (node.blocking()) {
            // What stands behind an optional blocking parameter is expected only once that has
            // matched; add_pending_after adds it then.
            cursor.skip_rest();
        } else {
            cursor.advance();
        }
    }
    return found;
}

bool takes_other_alternative(const tree_cursor &cursor, const cursor_frame &chosen)
{
    return std::any_of(cursor.frames().begin(), cursor.frames().end(), [&chosen](const cursor_frame &frame) {
        return frame.parent == chosen.parent && frame.current != chosen.current;
    });
}

// A word that must stand on its own never is the beginning of a longer argument, such as a file name.
bool can_start_sequence(const parameter &parameter)
{
    return parameter.blocking && !(parameter.required && !parameter.flags.empty());
}

} // namespace

// Looks from the cursor on for the parameter that accepts the longest beginning of the text. With
// flags "-o" and "-out", "-outfile" gives "-out", as 4 bytes beat 2. A parameter that accepts the
// whole text ends the search at once, and of equal lengths the first stays. Without a match the
// returned cursor is exhausted, which the callers test before they use the text.
cursor_match find_longest_prefix(scoped_cursor cursor, const std::string &text, selector select)
{
    scoped_cursor nothing = cursor;
    nothing.cursor.clear();
    cursor_match longest{{}, nothing};
    for (; !cursor.exhausted(); cursor.advance()) {
        const parameter *candidate = cursor.cursor.current_parameter();
        if (!is_selected(candidate, select))
            continue;
        const match_span span = candidate->match(text);
        if (!span.is_front())
            continue;
        if (span.is_whole(text))
            return {text, cursor};
        if (span.length > longest.text.size())
            longest = {text.substr(0, span.length), cursor};
    }
    return longest;
}

// match_one counts up before it matches, so the index starts one below first_index. What is
// required from the very start is reported as missing behind that index.
arg_matcher::arg_matcher(const param_group &root, int first_index)
    : m_root(&root), m_position(root), m_index(first_index - 1)
{
    add_pending(tree_cursor(root), nullptr, false);
}

void arg_matcher::match_one(const std::string &text)
{
    ++m_index;
    // m_blocked is never reset, so from then on arguments skip the regular attempts and can only
    // be bound as blocked.
    if (!m_blocked && try_all(text))
        return;
    if (retry_ignoring_blocks(text))
        return;

    const tree_cursor &place = m_position.cursor;
    // An argument that fits nowhere while a required blocking parameter or group is still waiting
    // closes the way for the later ones. The place of the last match isn't waiting any more.
    if (!place.exhausted() && !place.same_place(m_position.last_match) && place.current()->required() &&
        place.current()->blocking())
        m_blocked = true;
    m_bindings.push_back({.index = m_index, .text = text});
}

bool arg_matcher::retry_ignoring_blocks(const std::string &text)
{
    // A copy goes on from here first; then a new matcher starts at the root and so also reaches
    // what lies before the current position. It gets m_index + 1 because its constructor takes one
    // off.
    if (!m_position.exhausted() && adopt_blocked(*this, text))
        return true;
    arg_matcher fresh(*m_root, m_index + 1);
    return adopt_blocked(std::move(fresh), text);
}

// Takes over only the bindings that the trial added, marked as blocked. The own position and
// pending list stay as they were, so a required parameter matched this way is still reported as
// missing.
bool arg_matcher::adopt_blocked(arg_matcher trial, const std::string &text)
{
    const std::size_t known = trial.m_bindings.size();
    trial.m_position.ignore_blocking = true;
    if (!trial.try_all(text))
        return false;
    for (std::size_t i = known; i < trial.m_bindings.size(); ++i) {
        m_bindings.push_back(std::move(trial.m_bindings[i]));
        m_bindings.back().blocked = true;
    }
    return true;
}

bool arg_matcher::try_all(const std::string &text)
{
    // The order decides between readings. Flags come before values, because a value that accepts
    // any text would take "-v" otherwise; only a greedy parameter at the current position goes
    // before them.
    return try_greedy(text) || try_whole(text, selector::flags) || try_joined(text, selector::flags) ||
           try_sequence(text, selector::flags) || try_whole(text, selector::values) ||
           try_sequence(text, selector::any) || try_joined(text, selector::any);
}

bool arg_matcher::try_greedy(const std::string &text)
{
    const parameter *current = m_position.cursor.current_parameter();
    if (!current || !current->blocking || !current->greedy || !current->match(text).is_whole(text))
        return false;
    record_match({text, m_position});
    return true;
}

bool arg_matcher::try_whole(const std::string &text, selector select)
{
    for (scoped_cursor cursor = m_position; !cursor.exhausted(); cursor.advance()) {
        const parameter *candidate = cursor.cursor.current_parameter();
        if (is_selected(candidate, select) && candidate->match(text).is_whole(text)) {
            record_match({text, cursor});
            return true;
        }
    }
    return false;
}

bool arg_matcher::try_joined(const std::string &text, selector select)
{
    const auto split = [&](const param_group &group) {
        return split_joined(group, text, select, select == selector::flags ? group.flag_prefix() : std::string());
    };
    const param_group *parent = m_position.cursor.parent();
    if (parent && parent->joinable)
        return split(*parent);

    scoped_cursor cursor = m_position;
    while (!cursor.exhausted()) {
        const param_group *group = cursor.cursor.current_group();
        if (!group || !group->joinable) {
            cursor.advance();
            continue;
        }
        if (split(*group))
            return true;
        cursor.cursor.step_over();
    }
    return false;
}

// Cuts the text into pieces on a trial matcher for the group alone and records them only if the
// trial reports no error. A required parameter left out, or a second match that isn't allowed,
// therefore spoils the whole split.
bool arg_matcher::split_joined(const param_group &group, const std::string &text, selector select,
                               const std::string &prefix)
{
    arg_matcher trial(group, 0);
    std::vector<cursor_match> pieces;
    std::string rest = text;
    while (!rest.empty()) {
        cursor_match piece = find_longest_prefix(trial.m_position, rest, select);
        if (piece.cursor.exhausted())
            return false;
        rest.erase(0, piece.text.size());
        // With -a and -b, "-ab" loses "-a" and the rest "b" becomes "-b". A flag equal to the
        // prefix doesn't get it back: the rest would keep its length and the loop might never end.
        if (!rest.empty() && !rest.starts_with(prefix) && prefix != piece.text)
            rest.insert(0, prefix);
        trial.record_match(piece);
        pieces.push_back(std::move(piece));
    }
    if (pieces.empty() || trial.report().has_error())
        return false;
    for (const cursor_match &piece : pieces)
        record_match(piece);
    return true;
}

// An option and its values in one argument: -ofile
bool arg_matcher::try_sequence(const std::string &text, selector select)
{
    cursor_match first = find_longest_prefix(m_position, text, select);
    if (first.cursor.exhausted())
        return false;
    if (first.text == text) {
        record_match(first);
        return true;
    }
    const parameter &start = *first.cursor.cursor.current_parameter();
    if (!can_start_sequence(start))
        return false;

    scoped_cursor cursor = first.cursor;
    // The start isn't recorded yet, so its block has to be ignored to reach what stands behind it.
    cursor.ignore_blocking = true;
    const param_group *parent = cursor.cursor.parent();
    if (!start.repeatable)
        cursor.advance();

    std::string rest = text.substr(first.text.size());
    std::vector<cursor_match> pieces{std::move(first)};
    while (!rest.empty()) {
        const parameter *next = cursor.cursor.current_parameter();
        if (!next || !next->blocking || cursor.cursor.parent() != parent)
            return false;
        const match_span span = next->match(rest);
        // For "-ofile" with an optional blocking -o and a value behind it, the first piece has 2
        // bytes and the value takes the other 4; both are bound to the same index. An empty span
        // is refused, as it wouldn't shorten the rest.
        if (span.is_front() && span.length > 0) {
            pieces.push_back({rest.substr(0, span.length), cursor});
            rest.erase(0, span.length);
            if (!next->repeatable)
                cursor.advance();
        } else if (next->repeatable) {
            cursor.advance();
        } else {
            return false;
        }
    }
    for (const cursor_match &piece : pieces)
        record_match(piece);
    return true;
}

// The order of steps matters: repeat_started is read only after the position has advanced, and
// conflicts are looked for among the earlier bindings before this one joins them. The first match
// of a new pass isn't checked, since it may choose another alternative.
void arg_matcher::record_match(const cursor_match &match)
{
    const tree_cursor &place = match.cursor.cursor;
    const parameter *matched = place.current_parameter();
    if (!matched)
        return;
    m_position.advance_after_match(match.cursor);

    arg_binding binding{.index = m_index, .text = match.text, .cursor = place};
    const auto earlier = std::find_if(m_bindings.rbegin(), m_bindings.rend(),
                                      [matched](const arg_binding &other) { return other.matched() == matched; });
    if (earlier != m_bindings.rend())
        binding.repeat = earlier->repeat + 1;
    binding.starts_repeat = m_position.repeat_started;
    binding.conflict = !m_position.repeat_started && mark_conflicts(place);
    m_bindings.push_back(std::move(binding));

    add_pending_after(match);
    drop_pending_for(*matched);
    drop_alternative_pending(place);
}

// Marks the earlier arguments that chose another alternative since the last pass through a repeatable group began.
bool arg_matcher::mark_conflicts(const tree_cursor &matched)
{
    bool found = false;
    for (const cursor_frame &frame : matched.frames()) {
        if (!frame.parent->exclusive)
            continue;
        for (auto binding = m_bindings.rbegin(); binding != m_bindings.rend(); ++binding) {
            // This comes before the break because the argument that began the pass belongs to it.
            // With alternatives a and b, "a" then "b" marks a here and b through the result.
            if (!binding->blocked && takes_other_alternative(binding->cursor, frame)) {
                binding->conflict = true;
                found = true;
            }
            if (binding->starts_repeat)
                break;
        }
    }
    return found;
}

bool arg_matcher::is_pending(const parameter &parameter) const
{
    return std::any_of(m_pending.begin(), m_pending.end(), [&parameter](const pending_required &entry) {
        return entry.cursor.current_parameter() == &parameter;
    });
}

// When a new pass begins, the required parameters of the repeated group are added even if they are
// pending already, so that each pass can miss its own. Otherwise a parameter that is pending isn't
// listed again.
void arg_matcher::add_pending(const tree_cursor &start, const param_group *repeat_group, bool starts_repeat)
{
    for (tree_cursor &cursor : find_required(start)) {
        const bool expected =
            starts_repeat ? cursor.repeat_group() == repeat_group : !is_pending(*cursor.current_parameter());
        if (expected)
            m_pending.push_back({std::move(cursor), m_index, starts_repeat});
    }
}

void arg_matcher::add_pending_after(const cursor_match &match)
{
    const tree_cursor &place = match.cursor.cursor;
    tree_cursor next = place;
    if (next.in_alternative())
        next.pin_alternative();
    next.advance();

    if (const param_group *group = place.repeat_group()) {
        if (m_position.repeat_started)
            add_pending(next, group, true);
        return;
    }
    const parameter &matched = *place.current_parameter();
    // For an optional -o with a required value, the value becomes expected now and would be
    // missing behind the index of -o. Once the cursor has risen out of the group, nothing more
    // depends on -o.
    if (matched.blocking && !matched.required && next.depth() >= place.depth())
        add_pending(next, nullptr, false);
}

void arg_matcher::drop_pending_for(const parameter &matched)
{
    // Searched from the back, so that of several passes the latest entry goes and older gaps stay.
    // next(entry).base() is the forward iterator to the same entry.
    const auto entry = std::find_if(m_pending.rbegin(), m_pending.rend(), [&matched](const pending_required &entry) {
        return entry.cursor.current_parameter() == &matched;
    });
    if (entry != m_pending.rend())
        m_pending.erase(std::next(entry).base());
}

// What other alternatives require isn't expected any more. Entries of earlier passes through a repeatable group stay.
void arg_matcher::drop_alternative_pending(const tree_cursor &matched)
{
    for (const cursor_frame &frame : matched.frames()) {
        if (!frame.parent->exclusive)
            continue;
        for (std::size_t i = m_pending.size(); i-- > 0;) {
            const bool is_other = takes_other_alternative(m_pending[i].cursor, frame);
            const bool starts_repeat = m_pending[i].starts_repeat;
            if (is_other)
                m_pending.erase(m_pending.begin() + std::ptrdiff_t(i));
            if (is_other ? i > 0 && m_pending[i - 1].starts_repeat : starts_repeat)
                break;
        }
    }
}

std::vector<missing_param> arg_matcher::collect_missing() const
{
    std::vector<missing_param> missing;
    for (const pending_required &entry : m_pending)
        missing.push_back({entry.cursor.current_parameter(), entry.index});
    return missing;
}

parse_report arg_matcher::report() const { return {m_bindings, collect_missing()}; }

parse_report match_args(const std::vector<std::string> &arguments, const param_group &root, int first_index)
{
    arg_matcher matcher(root, first_index);
    for (const std::string &argument : arguments)
        matcher.match_one(argument);
    return matcher.report();
}

} // namespace grammar
