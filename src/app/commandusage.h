#pragma once

#include <string>

// How to call the program: a line for each command with its options, made from the grammar.
std::string commandUsage();
