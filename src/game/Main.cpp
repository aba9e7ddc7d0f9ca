/*
 * Connects logging and error handlers on construction, then starts the game when the view reaches
 * a stage. stageChanged runs the whole sequence in a fixed order: the stage goes to the game
 * manager, the canvas edition reads its page parameters, the layout is applied, and only then is
 * Game created and told to load. Nearly all results are handed to the game manager; this view
 * keeps only the keyboard controller.
 */
#include "game/Main.h"

#include "game/Constants.h"
#include "game/Game.h"
#include "game/GameManager.h"
#include "game/Preloader.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/LoadingStateEvent.h"
#include "game/core/LayoutHelper.h"
#include "game/features/devtools/KeyboardController.h"
#include "game/features/offers/FreebiesManager.h"
#include "game/logging/SOSLog.h"
#include "game/platform/IInterceptor.h"
#include "game/platform/IPhoneModelDecoder.h"
#include "game/platform/PlatformServices.h"
#include "game/platform/canvas/pageBridge.h"
#include "game/session/AddErrorHandlers.h"
#include "runtime/device/Application.h"
#include "runtime/device/Device.h"
#include "runtime/display/Stage.h"
#include "runtime/storage/json.h"

namespace {

constexpr std::string_view ACCESS_TOKEN = "access_token", FACEBOOK_ID = "facebook_id";

}

Main::Main(Preloader* preloader)
{
    // The tracer and the error handlers are set up here, not in stageChanged, so they are already
    // in place while the start sequence runs.
    SOSLog::connectTracer();
    gameManager()->setPreloader(preloader);
    make<AddErrorHandlers>()->execute();
}

Main::~Main() = default;

void Main::stageChanged(bool shown)
{
    if (!shown)
        return;
    gameManager()->setStage(stage());
    if (PlatformServices::isCanvas())
        readParameters();
    setUpStage();
    gameManager()->analyticsManager()->sendEvent(LoadingStateEvent(LoadingStateEvent::INITIALIZED));
    Preloader::showStatusPixels(Preloader::STATUS_MAIN_ON_STAGE);
    // The flag is global, so it is settled before Game is created below and builds its views.
    if (IPhoneModelDecoder::needToDisableFilters(PlatformServices::interceptor()->getDeviceModelRaw()))
        Filter::optionalOn = false;
    exposePageFunctions();
    keyboardController_ = make<KeyboardController>(stage());
    stage()->addChild(make<Game>())->loadGame();
    // The links that launched the app are replayed only after loadGame has been called, so Game
    // exists by then.
    if (PlatformServices::isMobile())
        for (const std::string& link : device.launch)
            shared<Application>()->invoke(link);
}

void Main::setUpStage()
{
    // On canvas the stage dictates the size and the layout adapts to it; elsewhere the layout
    // helper knows the real size and the stage is set to it. applyTo comes last because both
    // branches only settle the size.
    if (PlatformServices::isCanvas())
        layoutHelper()->initScreen(stage()->screenWidth(), stage()->screenHeight());
    else
        stage()->setScreen(layoutHelper()->realScreenWidth(), layoutHelper()->realScreenHeight());
    layoutHelper()->applyTo(*stage());
}

// Reads the access token, the player's social network id and the tracking data from the web page. A local build takes
// only the first two, from Device::launch.
void Main::readParameters()
{
    const bool isLocal = Constants::isLocalBuild();
    Value tracking = Value::object();
    for (const auto& [name, value] : isLocal ? device.parameters() : pageBridge()->parameters()) {
        if (name == ACCESS_TOKEN)
            gameManager()->setAccessToken(value);
        else if (name == FACEBOOK_ID)
            gameManager()->setFacebookId(value);
        else
            tracking.set(name, value);
    }
    if (isLocal)
        return;
    gameManager()->freebiesManager()->parseFreebies(tracking["offer_ref"].toText());
    gameManager()->setTrackingData(jsonText(tracking));
    gameManager()->setTrackingDataAppOpen(jsonText(tracking));
}

void Main::exposePageFunctions()
{
    // The screenshot method is fixed when the callback is registered, but the interceptor is
    // looked up at each call from the page.
    const auto expose = [this](const char* name, std::string (IInterceptor::*takeScreenshot)()) {
        pageBridge()->addCallback(name, {this, [takeScreenshot](PageCall& call) {
            call.answer = (PlatformServices::interceptor()->*takeScreenshot)();
        }});
    };
    if (!pageBridge()->available())
        return;
    expose("exportScreenshot", &IInterceptor::exportScreenshot);
    expose("exportScreenshotHalfSized", &IInterceptor::exportScreenshotHalfSized);
}
