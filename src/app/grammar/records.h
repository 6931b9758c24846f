#pragma once

#include "app/grammar/actions.h"
#include "app/grammar/match.h"

#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace grammar {

class grammar_node;

namespace detail {

struct node_base
{
    std::string documentation;
    bool repeatable = false;
    bool blocking = false; // what follows can only be matched after it
};

} // namespace detail

// A leaf of the grammar: a word with fixed spellings (flags), or a value that its matcher accepts.
class parameter : public detail::node_base, public detail::action_provider<parameter>
{
public:
    struct predicate_adapter
    {
        std::function<bool(const std::string &)> predicate;

        match_span operator()(const std::string &text) const
        {
            return predicate(text) ? match_span{0, text.size()} : match_span{};
        }
    };
    using match_function = std::function<match_span(const std::string &)>;

    parameter() = default;
    explicit parameter(std::vector<std::string> flag_texts); // white space in them is dropped
    explicit parameter(match_function matcher, std::string label = {});

    match_span match(const std::string &text) const;

    std::vector<std::string> flags;
    match_function matcher = predicate_adapter{match::never()};
    std::string label;
    bool required = false;
    bool greedy = false; // takes the next argument even when it looks like a flag
};

// Parameters and groups in order, or, when exclusive, alternatives.
class param_group : public detail::node_base
{
public:
    explicit param_group(std::vector<grammar_node> nodes);
    param_group(const param_group &other);
    param_group(param_group &&other) noexcept;
    param_group &operator=(const param_group &other);
    param_group &operator=(param_group &&other) noexcept;
    ~param_group();

    void append(grammar_node node);
    void prepend(parameter first);

    bool all_blocking() const;
    bool is_blocking() const;
    std::string flag_prefix() const; // what all flags below begin with

    std::vector<grammar_node> children;
    bool exclusive = false;
    bool joinable = false; // flags may stand together in one argument: -abc
    bool scoped = true;
};

// A child of a group: a parameter or a group, owned by value.
class grammar_node
{
public:
    grammar_node(parameter held) : m_held(std::move(held)) {}
    grammar_node(param_group held) : m_held(std::move(held)) {}

    const parameter *as_parameter() const { return std::get_if<parameter>(&m_held); }
    const param_group *as_group() const { return std::get_if<param_group>(&m_held); }

    bool required() const;
    bool blocking() const;
    bool repeatable() const;

private:
    std::variant<parameter, param_group> m_held;
};

} // namespace grammar
