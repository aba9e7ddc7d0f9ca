// The startup step that lets the player log in to the social network or skip the login.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"

class LoadingScreen;

class ConnectToFacebook : public CommandBase {
public:
    /// The loading screen shows the login buttons. If it is null, there are no buttons, but the command still waits for
    /// a login.
    explicit ConnectToFacebook(LoadingScreen* loadingScreen = nullptr);
    ~ConnectToFacebook() override;

    /// False until a round has ended on this device. Until then, mobile players are not asked to log in.
    static bool hasPlayedHere();

    /// Shows the login buttons. On a mobile device on which the game has never been played, skips the login instead.
    /// The command calls this itself if the player is not logged in; other code need not call it.
    void showFacebookLoginBlock();

protected:
    void startExecution() override;
    void stopInternal() override { dropCallbacks(); }

private:
    void requestProfile();
    void onLoginFinished();
    void onProfileFailed();
    void onLogInFailed();
    /// Finishes the command successfully, without a login.
    void skipLogIn();
    /// Makes the command fail.
    void giveUp();
    /// Cleans up before the command finishes or fails.
    void end();
    /// Replaces the login buttons with the progress bar.
    void showProgress();

    Weak<LoadingScreen> loadingScreen_;
};
