// The host's doors on loopback.
#pragma once
#include "host/GameServer.h"
#include "host/Web.h"

namespace host {

class Sockets : public Object {
public:
    /// Listens on the address of the game's options; without one it finds a free one and enters it there.
    /// Throws std::runtime_error when somebody else listens there.
    explicit Sockets(GameServer* game);
    ~Sockets() override;

    /// Waits at most so long, then deals with what has arrived.
    void poll(int milliseconds);

private:
    struct Door {
        int port;
        int socket;
    };

    /// Whoever has come in by one of the doors.
    struct Caller : Object {
        Caller(int door, int handle) : port(door), socket(handle) { }

        int port;
        int socket;
        Ref<Client> client; // of the game server
        std::string arrived, leaving;
        bool done = false; // may go when all has left
    };

    bool listen(const std::string& address);
    void closeDoors();
    void letIn(const Door& door);
    void read(Caller& caller);
    void write(Caller& caller);
    void answerWeb(Caller& caller);
    void keepLog(Caller& caller);

    Ref<GameServer> game_;
    Ref<Web> web_;
    std::vector<Door> doors_;
    std::vector<Ref<Caller>> callers_;
};

}
