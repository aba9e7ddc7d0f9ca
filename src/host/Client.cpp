#include "host/Client.h"

#include "host/GameServer.h"
#include "runtime/core/log.h"

namespace host {

namespace {

    // Limited because saved client data must fit into the sign-in reply, together with the static data.
    constexpr std::size_t MAX_REQUEST_SIZE = 1 << 20;

}

Client::Client(GameServer* server, Transport transport)
    : server_(server), transport_(std::move(transport)) { }

void Client::receive(std::string_view bytes)
{
    try {
        frames_.add(bytes);
        while (const std::optional<std::string> frame = frames_.next()) {
            if (frame->size() > MAX_REQUEST_SIZE)
                throw protocol::WireError("Message too long: " + std::to_string(frame->size()));
            protocol::BaseMessage message;
            protocol::decode(*frame, message);
            server_->receive(*this, message);
            if (!connected())
                return;
        }
    } catch (const protocol::WireError& error) {
        logLine("Invalid message from a client: " + std::string(error.what()), "ERROR");
        disconnect();
    }
}

void Client::onDisconnected()
{
    transport_ = {};
    if (server_)
        server_->removeClient(*this);
}

void Client::send(const protocol::BaseMessage& message)
{
    if (connected() && server_)
        server_->send(*this, message);
}

void Client::sendBytes(std::string bytes)
{
    if (connected())
        transport_.send(std::move(bytes));
}

void Client::disconnect()
{
    if (!connected())
        return;
    const Transport transport = std::exchange(transport_, {});
    transport.disconnect();
    if (server_)
        server_->removeClient(*this);
}

}
