// A stand-in for the social network's mobile SDK: login, API calls and requests to friends.
#pragma once
#include "runtime/device/Sheet.h"
#include "runtime/storage/Value.h"

/// All callbacks run later, between frames.
class SocialNetwork : public Object {
public:
    enum class LogIn { done, cancelled, failed };

    /// Takes the network's base URL, such as "http://127.0.0.1:9093".
    explicit SocialNetwork(std::string address);

    /// The access token; empty when logged out. It persists between runs.
    const std::string& token() const { return token_; }

    /// The player's social network id; empty until a login has provided it.
    const std::string& playerId() const { return playerId_; }

    /// Returns true if the player has granted a permission such as "user_friends".
    bool permits(std::string_view permission) const;
    const std::vector<std::string>& permissions() const { return permissions_; }
    /// Known only after a login in this run.
    const std::vector<std::string>& declinedPermissions() const { return declinedPermissions_; }

    /// Describes why the last login or API call failed.
    const std::string& error() const { return error_; }
    /// Whether the last API call failed because the network no longer accepts the token.
    bool tokenRejected() const { return tokenRejected_; }

    /// Logs in after the player confirms.
    void logIn(Callback<LogIn> done);
    /// Logs in without confirmation, as on a web page where the player is already logged in. `done` receives true if
    /// the login succeeded.
    void openSession(Callback<bool> done);
    void logOut();

    /// Sends an authenticated GET for a path such as "/v3.1/me". The answer is JSON, or empty on failure.
    void callApi(const std::string& path, const std::string& query, Callback<const std::string&> answer);

    /// Asks the player whether to send a request to friends. If `recipients` is not a list, the request goes to all
    /// friends. `answer` receives an object with the members "request" (an id) and "to" (the recipients), or an empty
    /// Value if the player declines.
    void sendRequest(const std::string& title, const std::string& message, const Value& recipients,
        Callback<const Value&> answer);

    /// Returns the open confirmation sheet, or null.
    Sheet* sheet() const { return sheet_; }

private:
    void get(const std::string& pathAndQuery, Callback<const std::string&> answer);
    /// Shows a prompt. `answered` receives whether the player confirmed.
    void confirm(const Sheet::Content& content, Callback<bool> answered);
    void readPermissions(const std::string& answer);
    void save() const;

    std::string address_;
    std::string token_;
    std::string playerId_;
    std::vector<std::string> permissions_, declinedPermissions_;
    std::string error_;
    bool tokenRejected_ = false;
    Ref<Sheet> sheet_;
};
