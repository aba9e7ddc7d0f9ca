// A TCP server socket, used by the local game server (bingo_host).
#pragma once
#include "runtime/core/Callback.h"

class Socket;

class ListeningSocket : public Object {
public:
    /// Port 0 picks a free port. Throws std::runtime_error if the address is in use. `accepted` is called with a
    /// connected socket for each new client. The callback must keep a Ref to the socket, or the connection closes.
    ListeningSocket(const std::string& address, int port, Callback<Socket*> accepted);
    ~ListeningSocket() override;

    int port() const;

private:
    void accept();

    int descriptor_;
    Callback<Socket*> accepted_;
};
