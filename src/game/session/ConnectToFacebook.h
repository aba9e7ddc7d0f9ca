// The startup step that lets the player log in to the social network or skip the login.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"

class LoadingScreen;

class ConnectToFacebook : public CommandBase {
public:
    /// The loading screen shows the login buttons. If it is null, nothing is shown.
    explicit ConnectToFacebook(LoadingScreen* loadingScreen = nullptr);
    ~ConnectToFacebook() override;

    /// Shows the login buttons and waits for the player. Skips the login on a mobile device that is new to the game.
    /// The command calls this itself if the player is not logged in.
    void showFacebookLoginBlock();

protected:
    void startExecution() override;
    void stopInternal() override { dropCallbacks(); }

private:
    void requestProfile();
    void onLoginFinished();
    void onProfileFailed();
    void onLogInFailed();
    void skipLogIn();
    void giveUp();
    void end();
    /// Replaces the login buttons with the progress bar.
    void showProgress();

    Weak<LoadingScreen> loadingScreen_;
};
