// Uploads a text, usually the HTML log, to the developers' log server, which shares the game server's host name.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"
#include "runtime/net/HttpRequest.h"

/// Shows the progress and result on screen unless `showPreloader` is false. Never calls CommandBase's
/// completion or error callbacks.
class SendLog : public CommandBase {
public:
    SendLog(std::string fileName, std::string content, bool showPreloader = true);

    /// Returns the URL for uploads, or "" while the game server's host name is not known.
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
