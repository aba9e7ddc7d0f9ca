// JSON texts.
#pragma once
#include "runtime/storage/Value.h"

/// Throws std::runtime_error when the text is damaged, or larger or deeper than any that we are sent.
Value parseJson(std::string_view text);

/// Without blanks. An absent member is left out; not-a-number becomes null, as do dates and bytes.
std::string jsonText(const Value& value);
