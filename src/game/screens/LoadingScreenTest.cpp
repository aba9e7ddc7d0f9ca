#include "game/screens/LoadingScreen.h"

#include "game/assets/loading/AssetQueue.h"
#include "game/dialogs/DialogsManager.h"
#include "game/dialogs/TransferRateWarningDialog.h"
#include "runtime/core/time.h"
#include "testing/GameViewTest.h"

namespace {

TEST_F(GameViewTest, whoLoadsForLongHearsThatHisConnectionIsSlow)
{
    HeldTime time;
    DialogsManager::cleanUpAndDeferShowingDialogs();
    const auto screen = make<LoadingScreen>();
    stage->addChild(screen);
    const auto queue = make<AssetQueue>("a large one");
    screen->watchAssetQueue(queue);
    screen->hideFacebookLoginBlock(); // from now on it is loading
    time.pass(59'000);
    queue->dispatchEvent(AssetQueue::CHANGE);
    EXPECT_FALSE(DialogsManager::activeDialog());
    time.pass(2'000);
    queue->dispatchEvent(AssetQueue::CHANGE);
    const auto* dialog = dynamic_cast<TransferRateWarningDialog*>(DialogsManager::activeDialog());
    ASSERT_TRUE(dialog) << "at once, though all others wait for the lobby";
    wait(1);

    screen->tweenHide({});
    wait(0.3);
    EXPECT_FALSE(DialogsManager::activeDialog());
    queue->dispatchEvent(AssetQueue::CHANGE);
    EXPECT_FALSE(DialogsManager::activeDialog()) << "once is enough";
}

}
