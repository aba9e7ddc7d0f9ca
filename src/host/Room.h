// The bingo room: runs one round after another, for players and bots.
#pragma once
#include "host/Round.h"
#include "runtime/core/Timers.h"

namespace host {

class Client;
class GameServer;

class Room : public Object {
public:
    explicit Room(GameServer* server);

    /// Deals the requested cards for the next round, or for the running one if Options::lateJoin allows it.
    void buy(Client& client, const protocol::BuyCardsMessage& request);
    /// Sends the player's cards, also after a reconnect.
    void sendCards(Client& client);
    /// Checks a player's bingo claim, and announces a win to all clients.
    void claim(Client& client, const protocol::BingoMessage& request);
    /// Removes the player's cards.
    void leave(std::uint64_t playerId);
    /// Whether the player has cards for the next round.
    bool waitsForRound(std::uint64_t playerId);

    /// Returns the room's state as sent to clients.
    protocol::RoomMessage message() const;
    /// Fills the reply to a client that joins the room.
    void fillJoin(protocol::JoinOkMessage& join) const;
    bool running() const { return running_; }
    const std::vector<std::uint32_t>& called() const { return called_; }

    /// Makes the next step, such as the next ball, happen this many milliseconds from now.
    void rescheduleNextStep(std::int64_t milliseconds) { wait(milliseconds, next_); }
    /// Ends the running round at once.
    void endRound() { finish(); }

private:
    struct Seat {
        protocol::PlayerMessage player;
        bool bot = false;
        bool playing = false; // true if the cards are for the running round, false if for the next
        std::uint32_t stake = 1;
        std::vector<Card> cards;
        std::vector<std::uint32_t> places; // the finishing position of each of this player's bingos, from 1
    };

    void countDown();
    void start();
    void callBall();
    void letBotsClaim();
    void finish();

    void claimForBot(std::int64_t round, std::uint32_t cardId);
    void announceWin(Seat& seat);
    /// Returns the round-over message for one client. `seat` is null if the client has no cards.
    protocol::BaseMessage result(const Seat* seat);
    std::vector<Card> deal(std::uint32_t count);
    Seat* seatOf(std::uint64_t playerId);
    /// Counts the cards for the running round, or those for the next one.
    int countCards(bool playing) const;
    void wait(std::int64_t milliseconds, void (Room::*next)());

    Weak<GameServer> server_;
    std::vector<Seat> seats_;
    std::vector<std::uint32_t> balls_, called_; // all balls in calling order, and those already called
    std::vector<protocol::PlayerBingoedMessage> bingos_;
    std::uint32_t bingosLeft_ = 0; // the round ends after this many more wins
    std::int64_t roundId_ = 0, startsAt_ = 0;
    std::uint32_t lastCard_ = 0; // id of the last card dealt
    bool running_ = false;
    TimerId timer_ = 0;
    void (Room::*next_)() = nullptr;
};

}
