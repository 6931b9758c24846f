/*
 * Builds the parameters and groups of a grammar with the settings that the matcher reads. Values
 * and commands are required and block, so what follows them stays closed until they match. The
 * sequence and combine functions join nodes, and keep the tree flat by growing an existing group
 * where its meaning allows it.
 */
#include "app/grammar/factories.h"

namespace grammar {
namespace {

parameter required_value(parameter value)
{
    value.required = true;
    value.blocking = true;
    return value;
}

parameter text_value(std::string label)
{
    return parameter(parameter::predicate_adapter{match::not_empty()}, std::move(label));
}

bool same_documentation(const param_group &group, const detail::node_base &other)
{
    // The text of a group would otherwise seem to cover a member that is documented differently.
    return group.documentation.empty() || group.documentation == other.documentation;
}

bool takes_members(const param_group &group, const detail::node_base &other)
{
    // A new member would turn into one more alternative of an exclusive group, or be repeated
    // along with a repeatable one.
    return !group.exclusive && !group.repeatable && !group.joinable && same_documentation(group, other);
}

// Only groups that combine() made itself grow; all others are wrapped.
bool is_open(const param_group &group, const detail::node_base &other)
{
    return !group.scoped && !group.blocking && takes_members(group, other);
}

param_group unscoped(std::vector<grammar_node> nodes)
{
    // The cleared flag is how is_open() knows such a group again: combining a and b, then adding
    // c, gives one group of three instead of a group within a group.
    param_group group(std::move(nodes));
    group.scoped = false;
    return group;
}

template <typename Node> param_group append_or_wrap(param_group first, Node second)
{
    if (is_open(first, second)) {
        first.append(std::move(second));
        return first;
    }
    return unscoped({std::move(first), std::move(second)});
}

} // namespace

parameter make_command(std::string word)
{
    return required_value(parameter(std::vector<std::string>{std::move(word)}));
}

parameter make_option(std::vector<std::string> flags) { return parameter(std::move(flags)); }

parameter make_value(std::string label) { return required_value(text_value(std::move(label))); }

parameter make_value(std::string label, std::string &target)
{
    // on_match_store() returns a reference to the temporary parameter; returning by value copies
    // it before the temporary is gone.
    return make_value(std::move(label)).on_match_store(target);
}

parameter make_optional_value(std::string label, std::string &target)
{
    return text_value(std::move(label)).on_match_store(target);
}

parameter make_optional_value(std::string label, double &target)
{
    return parameter(match::numbers(), std::move(label)).on_match_store(target);
}

parameter make_value_list(std::string label, std::vector<std::string> &target)
{
    // Each match appends, so entries that the target already has stay in front.
    parameter list = make_value(std::move(label)).on_match_store(target);
    list.repeatable = true;
    return list;
}

parameter make_integer(std::string label, int &target)
{
    return required_value(parameter(match::integers(), std::move(label))).on_match_store(target);
}

parameter make_number(std::string label, double &target)
{
    return required_value(parameter(match::numbers(), std::move(label))).on_match_store(target);
}

parameter make_greedy(parameter value)
{
    value.greedy = true;
    return value;
}

param_group make_alternatives(std::vector<grammar_node> nodes)
{
    param_group group(std::move(nodes));
    group.exclusive = true;
    return group;
}

param_group make_sequence(parameter first, parameter second)
{
    // The second parameter can't be reached before the first has matched.
    first.blocking = true;
    second.blocking = true;
    return param_group({std::move(first), std::move(second)});
}

param_group make_sequence(param_group first, parameter second)
{
    // Set before the check, so that a group which grows here still consists of blocking members
    // and can take the next one too: a, b and then c become one sequence of three.
    second.blocking = true;
    if (first.all_blocking() && takes_members(first, second)) {
        first.append(std::move(second));
        return first;
    }
    // Members that don't all block can't hold back what follows, so the group has to block as a
    // whole.
    if (!first.all_blocking())
        first.blocking = true;
    return param_group({std::move(first), std::move(second)});
}

param_group combine(param_group first, parameter second) { return append_or_wrap(std::move(first), std::move(second)); }

param_group combine(param_group first, param_group second)
{
    // The second group becomes a single child; its members aren't merged into the first.
    return append_or_wrap(std::move(first), std::move(second));
}

param_group combine(parameter first, param_group second)
{
    // Here the open group is the second one, so the parameter goes to its front to keep the order.
    if (is_open(second, first)) {
        second.prepend(std::move(first));
        return second;
    }
    return unscoped({std::move(first), std::move(second)});
}

} // namespace grammar
