// Sends a text, as a rule the log as a page, to where the makers of the game read it.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"
#include "runtime/net/HttpRequest.h"

/// Tells the player how it goes, unless showPreloader is false, and nobody else.
class SendLog : public CommandBase {
public:
    SendLog(std::string fileName, std::string content, bool showPreloader = true);

    /// Where logs are taken: on the machine of the game server. Empty while no server is known.
    static std::string address();

protected:
    void startExecution() override;

private:
    void onProgress();
    void onAnswer(HttpAnswer& answer);
    void onTimeout();

    std::string fileName_, content_;
    bool showPreloader_;
    Ref<HttpRequest> request_;
    ClockId timeout_ = 0;
};
