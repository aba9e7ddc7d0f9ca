// Tells runs of the same command apart in the log.
#pragma once

/// Letters and digits, others each time.
std::string logTag();
