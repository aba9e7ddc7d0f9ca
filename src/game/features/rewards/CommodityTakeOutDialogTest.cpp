#include "game/features/rewards/CommodityTakeOutDialog.h"

#include "game/assets/AnimationContainer.h"
#include "game/assets/AtlasAsset.h"
#include "game/features/rewards/AwardImageAssetContainer.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/XButton.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/loadFromPack.h"
#include "testing/offlinePlayer.h"
#include "testing/tap.h"

namespace {

class CommodityTakeOutDialogTest : public GameViewTest {
protected:
    using Items = std::vector<Ref<CommodityItem>>;

    CommodityTakeOutDialogTest()
    {
        loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase()});
        signInOffline();
    }

    View* open(const Items& items, Callback<> onComplete = {})
    {
        View* dialog = stage->addChild(make<CommodityTakeOutDialog>(items, true, 1, std::move(onComplete)));
        wait(1.5);
        return dialog;
    }
};

TEST_F(CommodityTakeOutDialogTest, onlyRewardsWithAnImageBecomeCards)
{
    struct Case {
        const char *type, *subType;
        std::size_t cards;
    };
    for (const Case& each : {Case{"cash", "", 1}, Case{"dust", "", 1}, Case{"powerup", "daub", 1},
             Case{"powerup", "rarityRare", 1}, Case{"powerup", "unknown", 0},
             Case{"powerup_card", "rarityMagic", 1}, Case{"collection", "", 0}, Case{"chest", "1", 0},
             Case{"eventScore", "", 1}, Case{"slot_free_spins", "", 1}})
        EXPECT_EQ(findViews<AwardImageAssetContainer>(
                      open({CommodityItem::create(parseCommodityType(each.type), each.subType, 3)}))
                      .size(),
            each.cards)
            << each.type << " " << each.subType;
}

TEST_F(CommodityTakeOutDialogTest, gridMakesRoomForTheCat)
{
    struct Case {
        std::size_t cards, columns;
        double gridCentre, buttonX;
    };
    for (const Case& each :
        {Case{1, 1, 760, 760}, Case{2, 2, 815, 815}, Case{7, 4, 815, 640}, Case{17, 7, 640, 640}}) {
        View* dialog = open(Items(each.cards, CommodityItem::create(CommodityType::CASH, "", 5)));
        const auto cards = findViews<AwardImageAssetContainer>(dialog);
        EXPECT_NEAR((cards[0]->x() + cards[each.columns - 1]->x()) / 2, each.gridCentre * pxScale(), 1)
            << each.cards;
        EXPECT_NEAR(findView<XButton>(dialog)->x(), each.buttonX * pxScale(), 1) << each.cards;
        EXPECT_EQ(findViews<AnimationContainer>(dialog).size(), each.cards <= 16 ? 1U : 0U);
    }
}

TEST_F(CommodityTakeOutDialogTest, titleAndButtonStayInsideWebWindows)
{
    for (const auto& [width, height] : {std::pair(1280, 720), {1920, 1080}, {2560, 1440}, {900, 900}}) {
        startWithStage(Edition::canvas);
        layoutHelper()->initScreen(width, height);
        layoutHelper()->applyTo(*stage);
        loadFromPack({AtlasAsset::CommonAtlas(), MovieClipAsset::PackBase()});
        signInOffline();
        DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
        const auto dialog =
            make<CommodityTakeOutDialog>(Items(3, CommodityItem::create(CommodityType::CASH, "", 5)));
        DialogsManager::addDialog(dialog, true);
        wait(1.5);
        const Rect window{0, 0, layoutHelper()->stageWidth(), layoutHelper()->stageHeight()};
        EXPECT_TRUE(window.contains(findView<XButton>(dialog)->boundsIn(stage))) << width << " x " << height;
        for (const XTextField* text : findViews<XTextField>(dialog))
            EXPECT_TRUE(window.contains(text->boundsIn(stage))) << text->text() << " " << height;
    }
}

TEST_F(CommodityTakeOutDialogTest, nextCallsBackOnceAndThenReleasesTheReserves)
{
    Player::current()->grantCash(5, "test");
    int calls = 0;
    const Ref<View> dialog =
        open({CommodityItem::create(CommodityType::CASH, "", 5)}, always([&calls] { ++calls; }));
    ::tap(findView<XButton>(dialog));
    dynamic_cast<IDialog&>(*dialog).close();
    wait(0.8);
    EXPECT_FALSE(dialog->stage());
    EXPECT_EQ(Player::current()->reservedCashCount(), 5);
    wait(1);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(Player::current()->reservedCashCount(), 0);
}

}
