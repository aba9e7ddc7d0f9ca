#include "game/session/ConnectToFacebook.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/SharedObjectManager.h"
#include "game/session/ReconnectDialog.h"
#include "game/session/loading/LoadingScreen.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double BUTTONS_HIDE_TIME = 0.5; // seconds
constexpr double LEADING = 10;

}

ConnectToFacebook::ConnectToFacebook(LoadingScreen* loadingScreen) : loadingScreen_(loadingScreen) { }

ConnectToFacebook::~ConnectToFacebook() = default;

bool ConnectToFacebook::hasPlayedHere()
{
    return SharedObjectManager::instance()->getSharedProperty(Constants::SHARED_PROPERTY_FIRST_START).isSet();
}

void ConnectToFacebook::startExecution()
{
    Game::addEventListener(Game::FACEBOOK_SESSION_OPENED_EVENT, {this, &ConnectToFacebook::requestProfile});
    Game::addEventListener(Game::FACEBOOK_SESSION_ERROR_EVENT, {this, &ConnectToFacebook::onLogInFailed});
    Game::addEventListener(
        Game::FACEBOOK_ME_REQUEST_COMPLETED_EVENT, {this, &ConnectToFacebook::onLoginFinished});
    Game::addEventListener(
        Game::FACEBOOK_ME_REQUEST_CANCELLED_EVENT, {this, &ConnectToFacebook::onLoginFinished});
    Game::addEventListener(
        Game::FACEBOOK_ME_REQUEST_ERROR_EVENT, {this, &ConnectToFacebook::onProfileFailed});
    Game::addEventListener(Game::FACEBOOK_LOGIN_CANCELLED, {this, &ConnectToFacebook::skipLogIn});
    if (PlatformServices::facebookManager()->isConnected())
        requestProfile();
    else if (Constants::isLocalBuild())
        skipLogIn();
    else
        showFacebookLoginBlock();
}

void ConnectToFacebook::requestProfile()
{
    PlatformServices::facebookManager()->startMeRequest();
    if (running() && loadingScreen_)
        loadingScreen_->hideFacebookLoginBlock();
}

void ConnectToFacebook::showFacebookLoginBlock()
{
    if (PlatformServices::isMobile() && !hasPlayedHere())
        skipLogIn();
    else if (loadingScreen_)
        loadingScreen_->showFacebookLoginBlock();
}

void ConnectToFacebook::skipLogIn()
{
    showProgress();
    animationClock.delayedCall(BUTTONS_HIDE_TIME, {this, &ConnectToFacebook::onLoginFinished});
}

void ConnectToFacebook::onLoginFinished()
{
    end();
    finish();
}

void ConnectToFacebook::onProfileFailed()
{
    if (PlatformServices::isCanvas())
        return giveUp();
    const bool hasExpired = !PlatformServices::facebookManager()->isConnected();
    if (hasExpired && loadingScreen_)
        loadingScreen_->showFacebookLoginBlock(); // skipping the login would create a new guest
    else
        showFacebookLoginBlock();
}

void ConnectToFacebook::onLogInFailed()
{
    if (PlatformServices::isCanvas())
        return giveUp();
    const auto dialog = make<ReconnectDialog>(ReconnectDialog::TYPE_RECONNECT, "FACEBOOK LOGIN ERROR",
        "Facebook login error. Try later.", LEADING, always([] { }), Constants::BTN_CONTINUE);
    // Wait until the dialog is removed: while it is open, it blocks any other connection error dialog.
    dialog->addEventListener(BaseDialog::DIALOG_REMOVED_EVENT, {this, &ConnectToFacebook::giveUp});
    DialogsManager::addDialog(dialog, true, true);
}

void ConnectToFacebook::giveUp()
{
    end();
    fail();
}

void ConnectToFacebook::end()
{
    showProgress();
    dropCallbacks();
}

void ConnectToFacebook::showProgress()
{
    if (!loadingScreen_)
        return;
    loadingScreen_->hideFacebookLoginBlock();
    loadingScreen_->showProgress();
}
