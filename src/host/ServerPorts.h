// Where clients come in: the ports of the host, on an address of its own.
#pragma once
#include "host/GameServer.h"
#include "host/Web.h"
#include "runtime/net/ListeningSocket.h"

class Socket;

namespace host {

/// Works with the arrivals of every frame, whether the host runs alone or beside a client in one process.
class ServerPorts : public Object {
public:
    /// Listens on the address of the game's options; without one it finds a free one and enters it there.
    /// Throws std::runtime_error when somebody else listens there.
    explicit ServerPorts(GameServer* game);

private:
    void open(const std::string& address);
    std::string openAnywhere();
    void keep(Socket* socket);
    void hangUp(Socket* socket);
    void reply(Socket* socket, const HttpReply& reply);
    void letPlayerIn(Socket* socket);
    void letBrowserIn(Socket* socket);
    void letLogIn(Socket* socket);

    Ref<GameServer> game_;
    Ref<Web> web_;
    std::vector<Ref<ListeningSocket>> doors_;
    std::vector<Ref<Socket>> callers_;
};

}
