// Tags that distinguish instances of the same command in the log.
#pragma once

/// Returns a new alphanumeric tag on each call.
std::string logTag();
