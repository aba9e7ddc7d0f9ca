// The social network, as its own software on a handset offers it: log-in, questions, and requests to friends.
#pragma once
#include "runtime/device/Sheet.h"
#include "runtime/storage/Value.h"

/// Here the local host plays the network. All answers come later, between frames.
class SocialNetwork : public Object {
public:
    enum class LogIn { done, cancelled, failed };

    /// Where the network answers, such as "http://127.0.0.1:9093".
    explicit SocialNetwork(std::string address);

    /// The secret that speaks for the player; empty when nobody is logged in. It lasts between runs.
    const std::string& token() const { return token_; }

    /// Empty until the first answer.
    const std::string& playerId() const { return playerId_; }

    /// What the player has allowed, such as "user_friends".
    bool permits(std::string_view permission) const;

    /// Asks the player first.
    void logIn(Callback<LogIn> done);
    /// As a web page does, on which the player has logged in before. `done` takes whether that worked.
    void openSession(Callback<bool> done);
    void logOut();

    /// Asks in the player's name for a path such as "/v3.1/me". The answer is a JSON text, empty when there is none.
    void ask(const std::string& path, const std::string& query, Callback<const std::string&> answer);

    /// Asks the player whether to send a request to friends. Without a list of recipients it goes to all. The
    /// answer is absent if the player declines; otherwise it has the members "request" and "to".
    void sendRequest(const std::string& title, const std::string& message, const Value& recipients,
        Callback<const Value&> answer);

    /// The open question; none when nothing is asked.
    Sheet* sheet() const { return sheet_; }

private:
    void get(const std::string& pathAndQuery, Callback<const std::string&> answer);
    void ask(const Sheet::Words& words, Callback<bool> answered);
    void readPermissions(const std::string& answer);
    void save() const;

    std::string address_;
    std::string token_;
    std::string playerId_;
    std::vector<std::string> permissions_;
    Ref<Sheet> sheet_;
};
