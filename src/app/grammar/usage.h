#pragma once

#include "app/grammar/records.h"

#include <string>

namespace grammar {

// What may be written for a part of the grammar: "--delay <seconds>", "[--full | --last]".
std::string usage_of(const grammar_node &node);

} // namespace grammar
