// The web page around the game: the functions of the page that the game calls, and those that the page calls.
#pragma once
#include "runtime/device/Billing.h"
#include "runtime/device/SocialNetwork.h"

/// What the page hands to a function of the game, and gets back.
struct PageCall {
    Value argument;
    Value answer;
};

/// There is a page in the canvas edition only, and here it is played: its cookies are files, its log-in and friends
/// come from the local host, and its dialogs are sheets.
class PageBridge : public Object {
public:
    /// Where the social network answers, such as "http://127.0.0.1:9093".
    explicit PageBridge(const std::string& socialAddress);

    /// Whether there is a page at all; otherwise nothing happens and nothing is answered.
    bool available() const;

    /// The page logs the player in, as it does before it loads the game. Then parameters() are known.
    void open(Callback<> ready);

    /// What the page tells the game at its start.
    const std::map<std::string, std::string>& parameters() const { return parameters_; }

    /// "getCookie", "setCookie", "fbLogin", "fbUI", "showLikeBox" or "navigator". Dialogs answer later, through
    /// "facebookCallback".
    Value call(std::string_view function, const std::vector<Value>& arguments = {});

    /// Takes the place of an earlier function of that name. An empty one only removes it.
    void addCallback(const std::string& name, Callback<PageCall&> function);
    /// What the page does; absent when the game has no such function.
    Value callGame(const std::string& name, const Value& argument = {});

    /// The dialog that is open; none otherwise.
    Sheet* sheet() const;

private:
    void showDialog(const Value& parameters);
    void answerDialog(const Value& answer);

    std::map<std::string, std::string> parameters_;
    std::map<std::string, Callback<PageCall&>> functions_;
    Ref<SocialNetwork> network_;
    Ref<Billing> billing_ = make<Billing>();
};
