// A connection to a game server.
#pragma once
#include "protocol/frames.h"
#include "runtime/core/Object.h"

class Socket;

/// Good for one connection. The game speaks through the current one; what an earlier one still hears is ignored.
class ServerConnection : public Object {
public:
    /// With SSL the server has to prove its name.
    ServerConnection(std::string host, int port, bool useSSL);
    ~ServerConnection() override;

    /// None before the first one, and after the server has hung up.
    static ServerConnection* current();
    static void setCurrent(ServerConnection* connection);

    void connect();
    /// Also when it is still connecting. Nobody is told.
    void close();
    bool connected() const;

    const std::string& host() const { return host_; }

    /// False when there is no connection; then the message is lost. `doNotLog` keeps its content out of the log.
    bool sendMessage(const google::protobuf::Message& message, bool doNotLog = false);

    // How the log shows messages: by their class, and with as much of their content as somebody may read. The text
    // throws protocol::WireError for a constant that has no name.
    static std::string typeName(const google::protobuf::Message& message);
    static std::string text(const google::protobuf::Message& message);

private:
    void onConnect();
    void onData(std::string_view bytes);
    void onError(const std::string& problem);
    /// The server has hung up, the connection broke, or what it brings makes no sense any more.
    void onClose();
    void parse(const std::string& frame);

    std::string host_;
    int port_;
    Ref<Socket> socket_;
    protocol::FrameReader frames_;
};
