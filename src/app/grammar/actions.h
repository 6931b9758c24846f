#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace grammar::detail {

// Both hold the address of a variable that outlives the grammar, so every copy of a parameter fills the same one.
template <typename T> struct assign_value
{
    T *target = nullptr;
    T value{};

    void operator()() const
    {
        if (target)
            *target = value;
    }
};

template <typename T> struct map_arg_to
{
    T *target = nullptr;

    void operator()(const char *text) const
    {
        if (text && target)
            store(text);
    }

private:
    void store(const char *text) const;
};
template <> void map_arg_to<int>::store(const char *text) const;    // limited to the range of int
template <> void map_arg_to<double>::store(const char *text) const; // with a decimal point in every locale
template <> void map_arg_to<std::string>::store(const char *text) const;
template <> void map_arg_to<std::vector<std::string>>::store(const char *text) const; // appends

// What happens when a parameter is matched or missing. Each list runs in the order in which it was filled.
template <typename Derived> class action_provider
{
public:
    using arg_action = std::function<void(const char *text)>;
    using index_action = std::function<void(int index)>;

    template <typename Callable> struct simple_action_adapter
    {
        Callable action;

        void operator()(const char *) const { action(); }
    };

    std::vector<arg_action> arg_actions;
    std::vector<index_action> repeat_actions;
    std::vector<index_action> missing_actions;
    std::vector<index_action> blocked_actions;
    std::vector<index_action> conflict_actions;

    template <typename Callable> Derived &on_match_call(Callable action)
    {
        if constexpr (std::is_invocable_v<Callable>)
            arg_actions.push_back(simple_action_adapter<Callable>{std::move(action)});
        else
            arg_actions.push_back(std::move(action));
        return static_cast<Derived &>(*this);
    }

    template <typename T> Derived &on_match_assign(T &target, std::type_identity_t<T> value)
    {
        return on_match_call(assign_value<T>{&target, std::move(value)});
    }

    template <typename T> Derived &on_match_store(T &target) { return on_match_call(map_arg_to<T>{&target}); }
};

} // namespace grammar::detail
