// A text-only client that plays one round against a host and prints what happens.
#include "host/Accounts.h"
#include "host/Round.h"
#include "host/ports.h"
#include "protocol/frames.h"
#include "runtime/core/Phase.h"
#include "runtime/core/Timers.h"
#include "runtime/net/Socket.h"

#include <thread>

namespace {

using host::Card;

class Watcher : public Object {
public:
    explicit Watcher(const std::string& address)
    {
        socket_->addEventListener(Socket::DATA, {this, &Watcher::read});
        socket_->addEventListener(Socket::CLOSED, {this, [this] { end("The host has disconnected"); }});
        socket_->addEventListener(Socket::FAILED, {this, &Watcher::end});
        socket_->connect(address, host::GAME_PORT);
    }

    bool done = false;

private:
    void end(const std::string& why)
    {
        std::printf("%s\n", why.c_str());
        done = true;
    }

    void send(const protocol::BaseMessage& message)
    {
        socket_->write(protocol::frame(protocol::encode(message)));
        socket_->flush();
    }

    void read(std::string_view bytes)
    {
        frames_.add(bytes);
        while (const auto frame = frames_.next()) {
            protocol::BaseMessage message;
            protocol::decode(*frame, message);
            react(message);
        }
        std::fflush(stdout);
    }

    void react(const protocol::BaseMessage& message)
    {
        if (message.has_hello_message())
            signIn();
        if (message.has_sign_in_ok_message())
            buyCards(message.sign_in_ok_message());
        if (message.has_error_message())
            end("Refused: " + message.error_message().description());
        if (message.has_buy_cards_ok_message())
            addCards(message.buy_cards_ok_message());
        if (message.has_round_started_message())
            begin(message.round_started_message().room());
        if (message.has_ball_message())
            daub(message.ball_message().number());
        if (message.has_bingo_ok_message())
            std::printf("\nBINGO on card %u, place %u\n", message.bingo_ok_message().card_id(),
                message.bingo_ok_message().place());
        if (message.has_bad_bingo_message())
            std::printf("\nNo bingo on card %u\n", message.bad_bingo_message().card_id());
        if (message.has_player_bingoed_message())
            std::printf(" [%s %u]", message.player_bingoed_message().player().first_name().c_str(),
                message.player_bingoed_message().place());
        if (message.has_round_over_message() && playing_)
            finish(message.round_over_message());
    }

    void signIn()
    {
        protocol::BaseMessage request;
        request.mutable_sign_in_message()->set_platform(protocol::SignInMessage::GOOGLE_PLAY);
        request.mutable_sign_in_message()->set_pwd_hash(host::digest(secretBytes(16)).substr(0, 32));
        send(request);
    }

    void buyCards(const protocol::SignInOkMessage& reply)
    {
        std::printf("Signed in as %s, player %llu. The tournament is %s.\n",
            reply.player().first_name().c_str(), static_cast<unsigned long long>(reply.player().player_id()),
            reply.tournament_info().live_event_name().c_str());
        protocol::BaseMessage request;
        request.mutable_buy_cards_message()->set_cards_count(4);
        request.mutable_buy_cards_message()->set_stake(1);
        send(request);
    }

    void addCards(const protocol::BuyCardsOkMessage& reply)
    {
        for (const protocol::CardMessage& dealt : reply.cards())
            cards_.push_back(host::cardFrom(dealt));
        for (int row = 0; row < host::SIDE; ++row) {
            for (const Card& card : cards_) {
                for (int column = 0; column < host::SIDE; ++column) {
                    const std::uint32_t number = card.numbers[std::size_t(row * host::SIDE + column)];
                    std::printf(number ? "%3u" : "  *", number);
                }
                std::printf("    ");
            }
            std::printf("\n");
        }
    }

    void begin(const protocol::RoomMessage& room)
    {
        playing_ = true;
        std::printf("The round starts with %u players, %u cards and %u bingos.\n", room.players_count(),
            room.cards_count(), room.bingos_left());
    }

    void daub(std::uint32_t number)
    {
        if (!playing_)
            return;
        called_.push_back(number);
        std::printf(" %c%u", "BINGO"[(number - 1) / 15], number);
        for (Card& card : cards_) {
            if (card.settled || !host::wins(card, {called_, {}, 0}, called_))
                continue;
            card.settled = true;
            protocol::BaseMessage claim;
            claim.mutable_bingo_message()->set_card_id(card.id);
            claim.mutable_bingo_message()->mutable_daubed_numbers()->Add(called_.begin(), called_.end());
            send(claim);
        }
    }

    void finish(const protocol::RoundOverMessage& result)
    {
        std::printf("\nThe round is over.");
        for (const protocol::CommodityItemMessage& prize : result.prizes())
            std::printf(
                " %s %u", protocol::Type_Name(protocol::Type(prize.type())).c_str(), prize.quantity());
        if (result.has_chest_win())
            std::printf(", and a chest: %s",
                protocol::ChestType_Name(protocol::ChestType(result.chest_win().type())).c_str());
        end("");
    }

    Ref<Socket> socket_ = make<Socket>();
    protocol::FrameReader frames_;
    std::vector<Card> cards_;
    std::vector<std::uint32_t> called_;
    bool playing_ = false;
};

}

int main(int count, char** arguments)
{
    if (count != 2) {
        std::fprintf(stderr, "Usage: bingo_watch ADDRESS\nbingo_host prints its address when it starts.\n");
        return 2;
    }
    const auto watcher = make<Watcher>(arguments[1]);
    while (!watcher->done) {
        arrivals.run();
        timers.run();
        Object::sweep();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}
