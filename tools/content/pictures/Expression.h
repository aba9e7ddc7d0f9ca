// The sums, settings and repetitions of the art and clip sources.
#pragma once
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

using Vars = std::map<std::string, std::string, std::less<>>;

/// Fills in the "{...}" of a text: numbers, 'texts', names, + - * / %, comparisons, && || !, a ? b : c,
/// min max abs floor round sin cos (degrees) rnd(seed) pick(i, a, b, ..) upper(text).
/// Throws std::runtime_error on an unknown name.
std::string substitute(std::string_view text, const Vars& vars);

/// Whether the element is one of these: <if test="..">, <let a=".." b="..">, <each i="0..4">,
/// <each letter="b=sky i=coral"> (the word after "=" is `hue`), <each kind="gold silver" wood="fur sky"> (in step).
bool isScope(std::string_view name);

/// Calls the body as often as the element says, with what is known inside.
void forScope(pugi::xml_node node, const Vars& vars, const std::function<void(const Vars&)>& body);

/// Between the separators, but not those in brackets.
std::vector<std::string> split(std::string_view text, char separator);

/// With at most three digits behind the point.
std::string numberText(double value);
