#include "host/Sockets.h"

#include "host/ports.h"
#include "runtime/core/log.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace host {

namespace {

    constexpr std::array ports{WEB_PORT, GAME_PORT, LOG_PUSH_PORT, LOG_VIEWER_PORT};
    constexpr int ATTEMPTS = 1000;

    std::string anyLoopback()
    {
        return "127." + std::to_string(randomIndex(255) + 1) + "." + std::to_string(randomIndex(256)) + "."
            + std::to_string(randomIndex(254) + 1);
    }

}

Sockets::Sockets(GameServer* game) : game_(game), web_(make<Web>(game))
{
    std::string& address = game_->options.address;
    if (!address.empty()) {
        if (!listen(address))
            throw std::runtime_error("Cannot listen on " + address + ": " + std::strerror(errno));
        return;
    }
    for (int attempt = 0; attempt < ATTEMPTS; ++attempt)
        if (listen(address = anyLoopback()))
            return;
    throw std::runtime_error("Found no free address in 127.0.0.0/8");
}

Sockets::~Sockets()
{
    closeDoors();
    for (const Ref<Caller>& caller : callers_)
        close(caller->socket);
}

bool Sockets::listen(const std::string& address)
{
    for (const int port : ports) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(std::uint16_t(port));
        // Whoever asks for another address than a local one is refused: nothing here is meant for a network.
        if (inet_pton(AF_INET, address.c_str(), &place.sin_addr) != 1 || !address.starts_with("127.")) {
            errno = EADDRNOTAVAIL;
            return false;
        }
        const int door = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        const int yes = 1;
        setsockopt(door, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        doors_.push_back({port, door});
        if (bind(door, reinterpret_cast<sockaddr*>(&place), sizeof place) || ::listen(door, SOMAXCONN)) {
            const int error = errno;
            closeDoors();
            errno = error;
            return false;
        }
    }
    return true;
}

void Sockets::closeDoors()
{
    for (const Door& door : doors_)
        close(door.socket);
    doors_.clear();
}

void Sockets::poll(int milliseconds)
{
    std::vector<pollfd> watched;
    for (const Door& door : doors_)
        watched.push_back({door.socket, POLLIN, 0});
    const std::vector<Ref<Caller>> callers = callers_;
    for (const Ref<Caller>& caller : callers)
        watched.push_back({caller->socket, short(caller->leaving.empty() ? POLLIN : POLLIN | POLLOUT), 0});
    ::poll(watched.data(), watched.size(), milliseconds);

    for (std::size_t i = 0; i < doors_.size(); ++i)
        if (watched[i].revents)
            letIn(doors_[i]);
    for (std::size_t i = 0; i < callers.size(); ++i) {
        const short happened = watched[doors_.size() + i].revents;
        if (happened & (POLLIN | POLLHUP | POLLERR))
            read(*callers[i]);
        if (happened & POLLOUT)
            write(*callers[i]);
    }
    std::erase_if(callers_, [](const Ref<Caller>& caller) {
        const bool gone = caller->done && caller->leaving.empty();
        if (gone)
            close(caller->socket);
        return gone;
    });
}

void Sockets::letIn(const Door& door)
{
    const int socket = accept4(door.socket, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0)
        return;
    const int yes = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    auto caller = make<Caller>(door.port, socket);
    callers_.push_back(caller);
    if (door.port != GAME_PORT)
        return;
    const Weak<Caller> line = caller.get();
    const auto send = [this, line](std::string bytes) {
        if (!line)
            return;
        line->leaving += bytes;
        write(*line);
    };
    const auto hangUp = [line] {
        if (line)
            line->done = true;
    };
    caller->client = game_->connect({send, hangUp});
}

void Sockets::read(Caller& caller)
{
    std::array<char, 65536> bytes;
    while (!caller.done) {
        const ssize_t count = recv(caller.socket, bytes.data(), bytes.size(), 0);
        if (count < 0 && (errno == EAGAIN || errno == EINTR))
            return;
        if (count <= 0) {
            caller.done = true;
            caller.leaving.clear();
            if (caller.client)
                caller.client->hasHungUp();
            return;
        }
        if (caller.client) {
            caller.client->receive({bytes.data(), std::size_t(count)});
            continue;
        }
        caller.arrived.append(bytes.data(), std::size_t(count));
        if (caller.port == LOG_VIEWER_PORT)
            keepLog(caller);
        else
            answerWeb(caller);
    }
}

void Sockets::write(Caller& caller)
{
    while (!caller.leaving.empty()) {
        const ssize_t count =
            ::send(caller.socket, caller.leaving.data(), caller.leaving.size(), MSG_NOSIGNAL);
        if (count < 0 && (errno == EAGAIN || errno == EINTR))
            return;
        if (count <= 0) {
            caller.leaving.clear(); // reading will find out why
            return;
        }
        caller.leaving.erase(0, std::size_t(count));
    }
}

void Sockets::answerWeb(Caller& caller)
{
    try {
        bool awaitsLeave = false;
        while (const std::optional<HttpRequest> request = takeRequest(caller.arrived, awaitsLeave)) {
            const HttpReply reply = web_->answer(*request);
            const auto send = [this, caller = &caller, text = toText(reply)] {
                caller->leaving += text;
                write(*caller);
            };
            if (reply.delay)
                timers.once(reply.delay, {&caller, send});
            else
                send();
        }
        if (awaitsLeave)
            caller.leaving += "HTTP/1.1 100 Continue\r\n\r\n";
    } catch (const std::exception& error) {
        logLine(error.what(), "ERROR");
        caller.leaving += toText({400, "text/plain", error.what(), 0});
        caller.done = true;
    }
    write(caller);
}

// A mirrored log is a row of texts, each with a zero byte at its end.
void Sockets::keepLog(Caller& caller)
{
    std::size_t end;
    while ((end = caller.arrived.find('\0')) != std::string::npos) {
        game_->reports.add("viewer", caller.arrived.substr(0, end));
        caller.arrived.erase(0, end + 1);
    }
}

}
