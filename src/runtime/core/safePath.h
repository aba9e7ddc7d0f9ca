// Sanitizes untrusted names before they are used as file paths.
#pragma once

/// Returns the name as a normalized relative path. Returns nullopt if it is absolute, would escape its folder, or
/// contains characters that our file names never use.
std::optional<std::string> safePath(std::string_view name);
