// The room of the game: one round after the other, for players and bots.
#pragma once
#include "host/Round.h"
#include "runtime/core/Timers.h"

namespace host {

class Client;
class GameServer;

class Room : public Object {
public:
    explicit Room(GameServer* server);

    void buy(Client& client, const protocol::BuyCardsMessage& request);
    /// What he has bought, also to a player who comes back after his connection was lost.
    void tellCards(Client& client);
    void claim(Client& client, const protocol::BingoMessage& request);
    /// Takes the player's cards back.
    void leave(std::uint64_t playerId);

    protocol::RoomMessage message() const;
    void fillJoin(protocol::JoinOkMessage& join) const;
    bool running() const { return running_; }
    const std::vector<std::uint32_t>& called() const { return called_; }
    std::int64_t startsAt() const { return startsAt_; }

    /// When the next ball, or whatever comes next, is to come.
    void continueIn(std::int64_t milliseconds) { wait(milliseconds, next_); }

    /// What the next winner gets instead of a drawn chest.
    void setNextChest(const protocol::ChestWinMessage& chest) { nextChest_ = chest; }

private:
    struct Seat {
        protocol::PlayerMessage player;
        bool bot = false;
        bool playing = false; // in the running round, else in the next
        std::uint32_t stake = 1;
        std::vector<Card> cards;
        std::vector<std::uint32_t> places; // of the bingos won
    };

    void countDown();
    void start();
    void callBall();
    void letBotsClaim();
    void finish();

    void claimForBot(std::int64_t round, std::uint32_t cardId);
    void announceWin(Seat& seat);
    protocol::BaseMessage result(const Seat* seat);
    std::vector<Card> deal(std::uint32_t count);
    Seat* seatOf(std::uint64_t playerId);
    int countCards() const;
    void wait(std::int64_t milliseconds, void (Room::*next)());

    Weak<GameServer> server_;
    std::vector<Seat> seats_;
    std::vector<std::uint32_t> balls_, called_; // balls_ in the order in which they will come
    std::vector<protocol::PlayerBingoedMessage> bingos_;
    std::uint32_t bingosLeft_ = 0;
    std::int64_t roundId_ = 0, startsAt_ = 0;
    std::uint32_t lastCard_ = 0;
    bool running_ = false;
    std::optional<protocol::ChestWinMessage> nextChest_;
    TimerId timer_ = 0;
    void (Room::*next_)() = nullptr;
};

}
