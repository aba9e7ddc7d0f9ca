// The header of error reports to the server.
#pragma once

/// Describes the device, the player and the recent screens: "platform=1, id: 5, time=81204, ...".
std::string createSignature();
