// Ends the session: the connection is lost or cannot be made, or the game may not go on.
#pragma once
#include "game/Constants.h"
#include "game/core/CommandBase.h"
#include "game/session/ReconnectDialog.h"

/// Closes the connection and covers the game with a dialog; its button loads everything anew. While such a dialog is
/// up already, no second one opens.
class ShowNoConnectionDialog : public CommandBase {
public:
    /// `source` is who has noticed it, as DDNAReconnectShownEvent names them. An empty one is not reported.
    ShowNoConnectionDialog(std::string source, std::string description,
        std::string type = ReconnectDialog::TYPE_RECONNECT,
        std::string title = Constants::TITLE_UNABLE_TO_CONNECT,
        std::string text = Constants::TEXT_UNABLE_TO_CONNECT, std::string buttonText = "RETRY");

protected:
    void startExecution() override;

private:
    void report() const;
    void onRetry();

    std::string source_, description_, type_, title_, text_, buttonText_;
};
