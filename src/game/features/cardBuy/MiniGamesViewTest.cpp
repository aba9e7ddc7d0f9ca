#include "game/features/cardBuy/MiniGamesView.h"

#include "game/assets/AtlasAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/features/cardBuy/MiniGamesSwitch.h"
#include "game/features/scratchCard/ScratchCardTitle.h"
#include "game/features/scratchCard/ScratchCardWindow.h"
#include "game/models/slots/SlotsModel.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"
#include "testing/offlinePlayer.h"
#include "testing/scratchTables.h"
#include "testing/slotTables.h"

namespace {

class MiniGamesViewTest : public GameViewTest {
protected:
    MiniGamesViewTest() { signInOffline(); }

    static std::string textOf(const AlertSignView* badge)
    {
        return badge->visible() ? badge->text() : "hidden";
    }

    SlotsModel* slots = gameManager()->slotsModel();
};

TEST_F(MiniGamesViewTest, badgeFollowsTheBonusSpinsAndCatchesUpOnReturn)
{
    const auto chooser = make<MiniGamesView>(nullptr);
    stage->addChild(chooser);
    const AlertSignView* badge = findViews<AlertSignView>(chooser).back();
    EXPECT_EQ(textOf(badge), "hidden");
    slots->addBonusSpin({protocol::SPIN_5, 1});
    slots->addBonusSpin({protocol::SPIN_5, 120});
    EXPECT_EQ(textOf(badge), "121");
    chooser->removeFromParent();
    slots->removeBonusSpinFromAccount({protocol::SPIN_5});
    stage->addChild(chooser);
    EXPECT_EQ(textOf(badge), "120");
}

TEST_F(MiniGamesViewTest, switchAdvertisesTheFirstSpinOnlyWhileVisible)
{
    MiniGamesSwitch* button = stage->addChild(make<MiniGamesSwitch>());
    const auto badgeText = [&] {
        button->updateIndicator();
        return textOf(findView<AlertSignView>(button));
    };
    button->setVisible(false);
    EXPECT_EQ(badgeText(), "hidden");
    button->setVisible(true);
    EXPECT_EQ(badgeText(), "!");
    slots->skipTutor();
    EXPECT_EQ(badgeText(), "hidden");
    slots->addBonusSpin({protocol::SPIN_10, 2});
    EXPECT_EQ(badgeText(), "2");
}

TEST_F(MiniGamesViewTest, onlyTheFirstTapOpensAGame)
{
    loadFromPack({AtlasAsset::ScratchCardAtlas(), MovieClipAsset::PackCommon(), slots->animationAsset()});
    slots->deserializeStaticData(slotTables());
    loadScratchTables();
    const MiniGamesView* chooser = stage->addChild(make<MiniGamesView>(nullptr));
    DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
    for (Button* button : {chooser->scratchButton(), chooser->scratchButton(), chooser->slotButton()})
        button->dispatchEvent(View::TRIGGERED);
    auto* window = DialogsManager::instance()->getDialogByClass<ScratchCardWindow>();
    ASSERT_TRUE(window);
    window->close();
    wait(0.5);
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(MiniGamesViewTest, onlyScratchCardsWithATableAreOffered)
{
    loadFromPack({AtlasAsset::ScratchCardAtlas(), MovieClipAsset::PackCommon()});
    const MiniGamesView* chooser = stage->addChild(make<MiniGamesView>(nullptr));
    DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
    chooser->scratchButton()->dispatchEvent(View::TRIGGERED);
    EXPECT_FALSE(DialogsManager::activeDialog());

    loadScratchTables(scratchOutcomes, true);
    chooser->scratchButton()->dispatchEvent(View::TRIGGERED);
    wait(1);
    const auto* title = findView<ScratchCardTitle>(DialogsManager::activeDialog());
    EXPECT_TRUE(title->rightTab()->visible());
    EXPECT_FALSE(title->leftTab()->visible() || title->swapButton()->visible());
}

}
