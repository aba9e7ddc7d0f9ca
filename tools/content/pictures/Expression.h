// Expressions, variables and loops in the art and clip sources.
#pragma once
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

using Vars = std::map<std::string, std::string, std::less<>>;

/// Evaluates each "{...}" in a text: numbers, 'strings', variables, + - * / %, comparisons, && || !, a ? b : c,
/// min max abs floor round sin cos (degrees) rnd(seed) pick(i, a, b, ..) upper(text).
/// Throws std::runtime_error on an unknown name.
std::string substitute(std::string_view text, const Vars& vars);

/// Returns true for a scope element. Such an element omits its content, repeats its content, or sets variables:
/// <if test="..">, <let a=".." b="..">, <each i="0..4"> (0 to 4, both included),
/// <each letter="b=sky i=coral"> (the word after "=" is assigned to the variable `hue`),
/// <each kind="gold silver" wood="fur sky"> (the lists are iterated in parallel).
bool isScope(std::string_view name);

/// Calls `body` once per iteration of a scope element, with the variables of that iteration.
void forScope(pugi::xml_node node, const Vars& vars, const std::function<void(const Vars&)>& body);

/// Splits at the separator, except inside parentheses.
std::vector<std::string> split(std::string_view text, char separator);

/// Formats with at most three decimals.
std::string numberText(double value);
