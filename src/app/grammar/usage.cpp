/*
 * Writes a grammar as a usage text by recursion: text_of gives the bare text, and usage_of puts
 * brackets around it unless the first parameter in it is required.
 */
#include "app/grammar/usage.h"

namespace grammar {
namespace {

std::string text_of(const parameter &parameter)
{
    std::string text = parameter.flags.empty() ? '<' + parameter.label + '>' : parameter.flags.front();
    for (size_t i = 1; i < parameter.flags.size(); ++i)
        text += '|' + parameter.flags[i];
    return parameter.repeatable ? text + "..." : text;
}

std::string text_of(const grammar_node &node);

std::string text_of(const param_group &group)
{
    std::string text;
    for (const grammar_node &child : group.children) {
        // In a sequence the first child gets no brackets of its own, as usage_of decides by it for
        // the whole group: an optional -o and the required value behind it share one pair.
        if (group.exclusive)
            text += (text.empty() ? "" : " | ") + text_of(child);
        else
            text += text.empty() ? text_of(child) : ' ' + usage_of(child);
    }
    return text;
}

std::string text_of(const grammar_node &node)
{
    return node.as_parameter() ? text_of(*node.as_parameter()) : text_of(*node.as_group());
}

// Values behind an option have to be there only when it is.
bool must_be_there(const grammar_node &node)
{
    const grammar_node *first = &node;
    // Each group on the way down needs a child, since front() of an empty vector is undefined.
    while (const param_group *group = first->as_group())
        first = &group->children.front();
    return first->as_parameter()->required;
}

} // namespace

std::string usage_of(const grammar_node &node)
{
    return must_be_there(node) ? text_of(node) : '[' + text_of(node) + ']';
}

} // namespace grammar
