// The local host's ports. They can be constants because each running host has its own loopback address.
#pragma once

namespace host {

constexpr int WEB_PORT = 9093; // settings, content, analytics and the social network
constexpr int GAME_PORT = 9094;
constexpr int LOG_PUSH_PORT = 9095; // for whole logs that a client uploads
constexpr int LOG_VIEWER_PORT = 4444; // for log lines as they are written

}
