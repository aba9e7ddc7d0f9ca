// What reports to the server begin with.
#pragma once

/// The device, the player, and what was on the screen: "platform=1, id: 5, time=81204, ...".
std::string createSignature();
