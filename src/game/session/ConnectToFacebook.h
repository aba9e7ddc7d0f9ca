// Lets the player log in to the social network before he plays, or go on without it.
#pragma once
#include "game/core/CommandBase.h"
#include "runtime/core/Tween.h"

class LoadingScreen;

class ConnectToFacebook : public CommandBase {
public:
    explicit ConnectToFacebook(LoadingScreen* loadingScreen = nullptr);
    ~ConnectToFacebook() override;

    /// Waits for the player, unless he is new here: he is left in peace.
    void showFacebookLoginBlock();

protected:
    void startExecution() override;
    void stopInternal() override { dropCallbacks(); }

private:
    void askWhoThePlayerIs();
    void onKnown();
    void onUnknown();
    void onLogInFailed();
    void goOnWithout();
    void giveUp();
    void end();
    /// In place of the buttons to log in
    void showProgress();

    Weak<LoadingScreen> loadingScreen_;
};
