/*
 * Holds the grammar tree and answers what matching and the usage text ask about a node. A
 * parameter matches by its flags or, without any, by its matcher; a group derives its answers from
 * its children, down to the leaves. Children are held by value and can move when one is added, so
 * the tree has to be complete before cursors or reports point into it.
 */
#include "app/grammar/records.h"

#include <algorithm>

namespace grammar {
namespace {

void collect_flag_prefixes(const param_group &group, std::vector<std::string> &prefixes)
{
    for (const grammar_node &child : group.children) {
        if (const param_group *inner = child.as_group()) {
            collect_flag_prefixes(*inner, prefixes);
            continue;
        }
        // A value has no flags and so an empty prefix. Listed, it would empty the prefix of the
        // whole group.
        std::string prefix = common_prefix(child.as_parameter()->flags);
        if (!prefix.empty())
            prefixes.push_back(std::move(prefix));
    }
}

} // namespace

parameter::parameter(std::vector<std::string> flag_texts)
{
    for (std::string &flag : flag_texts) {
        strip_spaces(flag);
        // An empty flag would stand at the start of every text. If no flag is left, the default
        // matcher decides and accepts nothing.
        if (!flag.empty())
            flags.push_back(std::move(flag));
    }
}

parameter::parameter(match_function matcher, std::string label) : matcher(std::move(matcher)), label(std::move(label))
{
}

match_span parameter::match(const std::string &text) const
{
    if (flags.empty())
        return matcher(text);
    // "--all-files" begins with both "--all" and "--all-files"; only the longer one, with 11
    // bytes, makes it a whole match.
    std::size_t longest = 0;
    for (const std::string &flag : flags) {
        if (text.starts_with(flag))
            longest = std::max(longest, flag.size());
    }
    return longest > 0 ? match_span{0, longest} : match_span{};
}

param_group::param_group(std::vector<grammar_node> nodes) : children(std::move(nodes)) {}
// Defaulted here, where grammar_node is complete; the class definition sees only its forward
// declaration.
param_group::param_group(const param_group &other) = default;
param_group::param_group(param_group &&other) noexcept = default;
param_group &param_group::operator=(const param_group &other) = default;
param_group &param_group::operator=(param_group &&other) noexcept = default;
param_group::~param_group() = default;

void param_group::append(grammar_node node) { children.push_back(std::move(node)); }

void param_group::prepend(parameter first) { children.insert(children.begin(), std::move(first)); }

bool param_group::all_blocking() const
{
    return std::all_of(children.begin(), children.end(), [](const grammar_node &child) { return child.blocking(); });
}

// A sequence blocks only when its own member says so, but alternatives also do when each of them
// blocks.
bool param_group::is_blocking() const { return blocking || (exclusive && all_blocking()); }

std::string param_group::flag_prefix() const
{
    std::vector<std::string> prefixes;
    collect_flag_prefixes(*this, prefixes);
    return common_prefix(prefixes);
}

bool grammar_node::required() const
{
    if (const parameter *held = as_parameter())
        return held->required;
    const param_group &group = *as_group();
    const auto is_required = [](const grammar_node &child) { return child.required(); };
    // One optional alternative is enough to make the choice as a whole optional.
    if (group.exclusive)
        return std::all_of(group.children.begin(), group.children.end(), is_required);
    return std::any_of(group.children.begin(), group.children.end(), is_required);
}

bool grammar_node::blocking() const
{
    const parameter *held = as_parameter();
    return held ? held->blocking : as_group()->is_blocking();
}

bool grammar_node::repeatable() const
{
    const parameter *held = as_parameter();
    return held ? held->repeatable : as_group()->repeatable;
}

} // namespace grammar
