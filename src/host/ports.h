// The local host's ports. Each run has its own loopback address, so they can be fixed.
#pragma once

namespace host {

constexpr int WEB_PORT = 9093; // settings, content, analytics and the social network
constexpr int GAME_PORT = 9094;
constexpr int LOG_PUSH_PORT = 9095;
constexpr int LOG_VIEWER_PORT = 4444;

}
