// A connection to a game server.
#pragma once
#include "protocol/frames.h"
#include "runtime/core/Object.h"

class Socket;

/// Each instance connects only once. The game sends through the current connection, and ignores data that
/// arrives on older ones.
class ServerConnection : public Object {
public:
    /// With SSL, the server's certificate must match the host name.
    ServerConnection(std::string host, int port, bool useSSL);
    ~ServerConnection() override;

    /// Returns the connection that the game uses. Null before the first one, and after a connection was lost.
    static ServerConnection* current();
    static void setCurrent(ServerConnection* connection);

    /// Replaces the current connection with a new one to the same server.
    static void reopen();

    /// Starts connecting. If this is the current connection, the event bus then dispatches
    /// ConnectionManager::CONNECTION_ESTABLISHED_EVENT or CONNECTION_ERROR_EVENT.
    void connect();
    /// Closes the connection or aborts connecting. Unlike a lost connection, this does not dispatch
    /// ConnectionManager::CONNECTION_CLOSED_EVENT.
    void close();
    bool connected() const;

    const std::string& host() const { return host_; }

    /// Returns false and drops the message if disconnected. `doNotLog` keeps its content out of the log.
    bool sendMessage(const google::protobuf::Message& message, bool doNotLog = false);

    /// Sends the sign-in request and keeps it: the reply does not say which credentials it answers, and the player may
    /// have logged in to the social network since.
    void signIn(const protocol::SignInMessage& request);
    /// Empty until signIn() is called.
    const protocol::SignInMessage& signInRequest() const { return signInRequest_; }

    // Format a message for the log, with private fields redacted. text() throws protocol::WireError for an unknown enum
    // value.
    static std::string typeName(const google::protobuf::Message& message);
    static std::string text(const google::protobuf::Message& message);

private:
    void onConnect();
    void onData(std::string_view bytes);
    void onError(const std::string& problem);
    /// Handles a close by the server, a broken connection or a corrupt stream.
    void onClose();
    void parse(const std::string& frame);

    std::string host_;
    int port_;
    bool useSSL_;
    Ref<Socket> socket_;
    protocol::FrameReader frames_;
    protocol::SignInMessage signInRequest_;
};
