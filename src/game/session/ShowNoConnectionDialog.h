// Ends the session after a lost or failed connection, or another fatal error.
#pragma once
#include "game/Constants.h"
#include "game/core/CommandBase.h"
#include "game/session/ReconnectDialog.h"

/// Closes the connection and shows a modal dialog whose button reloads the game. Does not open a second dialog if one
/// is already showing.
class ShowNoConnectionDialog : public CommandBase {
public:
    /// `source` (one of the DDNAReconnectShownEvent constants) and `description` report the cause to analytics. Without
    /// a source, nothing is reported. The other parameters are those of ReconnectDialog.
    ShowNoConnectionDialog(std::string source, std::string description,
        std::string type = ReconnectDialog::TYPE_RECONNECT,
        std::string title = Constants::TITLE_UNABLE_TO_CONNECT,
        std::string text = Constants::TEXT_UNABLE_TO_CONNECT, std::string buttonText = "RETRY");

    /// Tells the player that their login is refused, and adds a button that logs them out of the social network. They can
    /// then log in again or play as a guest. Call this before execute().
    void offerLogOut();

protected:
    void startExecution() override;

private:
    void report() const;
    void onRetry();

    std::string source_, description_, type_, title_, text_, buttonText_;
    bool offersLogOut_ = false;
};
