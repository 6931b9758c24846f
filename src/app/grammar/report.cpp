/*
 * Turns the outcome of matching into action calls or readable lines. Both go through the bindings
 * in the order they were recorded and then through the missing parameters. A matched argument with
 * an error runs the actions for that error instead of its arg_actions, and doesn't keep other
 * arguments from running theirs.
 */
#include "app/grammar/report.h"

#include <algorithm>

namespace grammar {
namespace {

std::string name_of(const parameter &parameter)
{
    if (!parameter.flags.empty())
        return parameter.flags.front();
    return parameter.label.empty() ? "<?>" : parameter.label;
}

void run(const std::vector<parameter::index_action> &actions, int index)
{
    for (const auto &action : actions)
        action(index);
}

void run_binding(const arg_binding &binding)
{
    const parameter *matched = binding.matched();
    if (!matched)
        return;
    // A permitted repeat runs these too; repeat is 0 for the first match.
    if (binding.repeat > 0)
        run(matched->repeat_actions, binding.index);
    if (binding.blocked)
        run(matched->blocked_actions, binding.index);
    if (binding.conflict)
        run(matched->conflict_actions, binding.index);
    if (binding.has_error())
        return;
    // The pointer is good only as long as the report keeps the text, so an action that needs it
    // later has to copy the bytes.
    for (const auto &action : matched->arg_actions)
        action(binding.text.c_str());
}

std::string describe(const arg_binding &binding)
{
    // A repeatable -v given again as argument 2 becomes "#2 -v -> -v", a tab and "[repeat 1]".
    std::string line = '#' + std::to_string(binding.index) + ' ' + binding.text + " -> ";
    if (!binding.matched())
        return line + " [unmapped]\n";
    line += name_of(*binding.matched()) + " \t";
    if (binding.repeat > 0)
        line += std::string(binding.bad_repeat() ? "[bad repeat " : "[repeat ") + std::to_string(binding.repeat) + ']';
    if (binding.blocked)
        line += " [blocked]";
    if (binding.conflict)
        line += " [conflict]";
    return line + "\n";
}

} // namespace

bool arg_binding::bad_repeat() const
{
    // matched() is tested first because it can be null. Within a repeatable group, a later pass
    // may match the parameter again.
    return matched() && repeat > 0 && !matched()->repeatable && !cursor.repeat_group();
}

bool parse_report::has_error() const
{
    return !missing.empty() || std::any_of(bindings.begin(), bindings.end(),
                                           [](const arg_binding &binding) { return binding.has_error(); });
}

void run_actions(const parse_report &report)
{
    for (const arg_binding &binding : report.bindings)
        run_binding(binding);
    for (const missing_param &missing : report.missing)
        run(missing.expected->missing_actions, missing.after);
}

std::string describe(const parse_report &report)
{
    std::string text;
    for (const arg_binding &binding : report.bindings)
        text += describe(binding);
    for (const missing_param &missing : report.missing)
        text += name_of(*missing.expected) + " \t [missing after " + std::to_string(missing.after) + "]\n";
    return text;
}

} // namespace grammar
