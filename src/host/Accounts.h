// The players that the host knows. Each is a text file in the data folder.
#pragma once
#include <host/host.pb.h>

namespace host {

class Accounts {
public:
    /// `newcomer` is what a new player begins with.
    Accounts(std::string folder, protocol::PlayerMessage newcomer);

    /// The account that the request proves to own, or a new one; none when the proof is wrong.
    Account* signIn(const protocol::SignInMessage& request);
    /// None for an id that nobody has.
    Account* find(std::uint64_t playerId);
    std::map<std::uint64_t, Account>& all() { return accounts_; }

    void save(const Account& account) const;

private:
    Account& create();

    std::string folder_;
    protocol::PlayerMessage newcomer_;
    std::map<std::uint64_t, Account> accounts_;
};

/// Takes over what a client may say about its player. What the host alone keeps, such as names and medals, stays.
void mergeUpdate(protocol::PlayerMessage& stored, protocol::PlayerMessage update);

/// What one player is told of another.
protocol::PlayerMessage asOthersSee(const protocol::PlayerMessage& player);

/// What the social network of the host gives out at a log-in.
std::string socialToken(const std::string& socialId);
/// A short proof that two secrets are the same, for those that need not be kept.
std::string digest(std::string_view secret);

}
