// The host's player accounts, each stored as a text file in the data folder.
#pragma once
#include <host/host.pb.h>

namespace host {

class Accounts {
public:
    /// `newPlayer` is the record that new players start with.
    Accounts(std::string folder, protocol::PlayerMessage newPlayer);

    /// Returns the account that the credentials belong to, creating one for a new player. Returns null for wrong
    /// credentials.
    Account* signIn(const protocol::SignInMessage& request);
    /// Returns null for an unknown id.
    Account* find(std::uint64_t playerId);
    std::map<std::uint64_t, Account>& all() { return accounts_; }

    void save(const Account& account) const;

private:
    Account& create();

    std::string folder_;
    protocol::PlayerMessage newPlayer_;
    std::map<std::uint64_t, Account> accounts_;
};

/// Merges a client's player update. Server-owned fields, such as names and medals, are kept.
void mergeUpdate(protocol::PlayerMessage& stored, protocol::PlayerMessage update);

/// Returns the part of a record that other players may see.
protocol::PlayerMessage publicRecord(const protocol::PlayerMessage& player);

/// Returns the access token that a player receives when logging in to the social network, which the host imitates.
std::string socialToken(const std::string& socialId);
/// Hashes a secret, so that it can be compared without being stored.
std::string digest(std::string_view secret);

}
