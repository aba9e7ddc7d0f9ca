// A client's connection to the game server.
#pragma once
#include "protocol/frames.h"
#include "runtime/core/Object.h"

namespace host {

class GameServer;

/// The transport of a connection: a socket, or a test acting as the client.
struct Transport {
    std::function<void(std::string bytes)> send;
    std::function<void()> disconnect;
};

class Client : public Object {
public:
    Client(GameServer* server, Transport transport);

    /// Called by the transport when data has arrived.
    void receive(std::string_view bytes);
    /// Called by the transport when the other side has closed the connection.
    void onDisconnected();

    void send(const protocol::BaseMessage& message);
    /// Sends an encoded frame.
    void sendBytes(std::string bytes);
    /// Closes the connection from this side.
    void disconnect();
    bool connected() const { return bool(transport_.send); }

    std::uint64_t playerId = 0; // 0 before sign-in
    std::uint32_t updateVersion = 0; // version of the last accepted player update; the next must be higher

private:
    Weak<GameServer> server_;
    Transport transport_;
    protocol::FrameReader frames_;
};

}
