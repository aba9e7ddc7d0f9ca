// Names that come from outside and are to become files.
#pragma once

/// The name as a relative path that stays below its folder, without empty parts; none when it would leave it,
/// is absolute or holds what no file of ours has in its name.
std::optional<std::string> safePath(std::string_view name);
