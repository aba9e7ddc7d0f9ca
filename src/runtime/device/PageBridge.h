// The script bridge between the canvas edition (the game embedded in a web page) and that page.
#pragma once
#include "runtime/device/Billing.h"
#include "runtime/device/SocialNetwork.h"

/// The argument and the result of a call from the page into the game.
struct PageCall {
    Value argument;
    Value answer;
};

/// The page is emulated: cookies are stored in files, login and friends are requested from the social
/// network's URL, and the page's dialogs are shown as system dialogs (Sheet).
class PageBridge : public Object {
public:
    /// Takes the social network's base URL, such as "http://127.0.0.1:9093".
    explicit PageBridge(const std::string& socialAddress);

    /// Returns true in the canvas edition. Elsewhere calls do nothing.
    bool available() const;

    /// Logs the player in, as the page does before loading the game. Afterwards parameters() is filled.
    void open(Callback<> ready);

    /// The start-up parameters from the page.
    const std::map<std::string, std::string>& parameters() const { return parameters_; }

    /// Calls a page function: "getCookie", "setCookie", "fbLogin", "fbUI" (a payment or request dialog), "showLikeBox"
    /// or "navigator" (browser information). Dialogs reply later by calling the game's "facebookCallback".
    Value call(std::string_view function, const std::vector<Value>& arguments = {});

    /// Registers a function for the page to call, replacing one with the same name. An empty callback removes it.
    void addCallback(const std::string& name, Callback<PageCall&> function);
    /// Calls a registered function as the page would. Returns an absent value if there is none.
    Value callGame(const std::string& name, const Value& argument = {});

    /// Returns the open dialog, or null.
    Sheet* sheet() const;

private:
    void showDialog(const Value& parameters);
    void answerDialog(const Value& answer);

    std::map<std::string, std::string> parameters_;
    std::map<std::string, Callback<PageCall&>> functions_;
    Ref<SocialNetwork> network_;
    Ref<Billing> billing_ = make<Billing>();
};
