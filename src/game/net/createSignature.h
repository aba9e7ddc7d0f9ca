// The text at the start of every error report to the server. Despite its name, it signs nothing.
#pragma once

/// Describes the device, the player and the recent screens: "platform=1, id: 5, time=81204, ...".
std::string createSignature();
