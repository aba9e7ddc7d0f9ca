// Waits for other programs to connect, as the local host does for the game.
#pragma once
#include "runtime/core/Callback.h"

class Socket;

class ListeningSocket : public Object {
public:
    /// Port 0 takes a free one. Throws std::runtime_error when the place is taken. `accepted` takes each new
    /// socket, connected already, and keeps a Ref to it; otherwise it closes.
    ListeningSocket(const std::string& address, int port, Callback<Socket*> accepted);
    ~ListeningSocket() override;

    int port() const;

private:
    void accept();

    int descriptor_;
    Callback<Socket*> accepted_;
};
