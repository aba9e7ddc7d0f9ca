#include "host/Client.h"

#include "host/GameServer.h"
#include "runtime/core/log.h"

namespace host {

namespace {

    // Limited because saved client data must fit into the sign-in reply, together with the static data.
    constexpr std::size_t LONGEST_REQUEST = 1 << 20;

}

Client::Client(GameServer* server, Line line) : server_(server), line_(std::move(line)) { }

void Client::receive(std::string_view bytes)
{
    try {
        frames_.add(bytes);
        while (const std::optional<std::string> frame = frames_.next()) {
            if (frame->size() > LONGEST_REQUEST)
                throw protocol::WireError("Too long for a client: " + std::to_string(frame->size()));
            protocol::BaseMessage message;
            protocol::decode(*frame, message);
            server_->receive(*this, message);
            if (!connected())
                return;
        }
    } catch (const protocol::WireError& error) {
        logLine("A client sent what is no message: " + std::string(error.what()), "ERROR");
        hangUp();
    }
}

void Client::hasHungUp()
{
    line_ = {};
    if (server_)
        server_->lose(*this);
}

void Client::send(const protocol::BaseMessage& message)
{
    if (connected() && server_)
        server_->send(*this, message);
}

void Client::sendBytes(std::string bytes)
{
    if (connected())
        line_.send(std::move(bytes));
}

void Client::hangUp()
{
    if (!connected())
        return;
    const Line line = std::exchange(line_, {});
    line.hangUp();
    if (server_)
        server_->lose(*this);
}

}
