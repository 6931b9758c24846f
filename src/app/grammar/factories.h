#pragma once

#include "app/grammar/records.h"

namespace grammar {

parameter make_command(std::string word);              // must be there
parameter make_option(std::vector<std::string> flags); // may be there

// Values. Each is stored in its target; a list collects all that follow.
parameter make_value(std::string label);
parameter make_value(std::string label, std::string &target);
parameter make_optional_value(std::string label, std::string &target);
parameter make_optional_value(std::string label, double &target);
parameter make_value_list(std::string label, std::vector<std::string> &target);
parameter make_integer(std::string label, int &target);
parameter make_number(std::string label, double &target);

parameter make_greedy(parameter value);

param_group make_alternatives(std::vector<grammar_node> nodes);

// One after the other, in this order.
param_group make_sequence(parameter first, parameter second);
param_group make_sequence(param_group first, parameter second);

// Together, in any order.
param_group combine(param_group first, parameter second);
param_group combine(param_group first, param_group second);
param_group combine(parameter first, param_group second);

} // namespace grammar
