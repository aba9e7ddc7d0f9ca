// A client's connection to the game server.
#pragma once
#include "protocol/frames.h"
#include "runtime/core/Object.h"

namespace host {

class GameServer;

/// The transport: a socket, or a test acting as the client.
struct Line {
    std::function<void(std::string bytes)> send;
    std::function<void()> hangUp;
};

class Client : public Object {
public:
    Client(GameServer* server, Line line);

    /// Called by the transport.
    void receive(std::string_view bytes);
    void hasHungUp();

    void send(const protocol::BaseMessage& message);
    void sendBytes(std::string bytes);
    void hangUp();
    bool connected() const { return bool(line_.send); }

    std::uint64_t playerId = 0; // 0 before sign-in
    std::uint32_t updateVersion = 0; // version of the last accepted player update; the next must be higher

private:
    Weak<GameServer> server_;
    Line line_;
    protocol::FrameReader frames_;
};

}
