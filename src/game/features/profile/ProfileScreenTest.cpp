#include "game/features/profile/ProfileScreen.h"

#include "game/core/StringUtils.h"
#include "game/features/inventory/InventoryScreen.h"
#include "game/features/profile/AvatarContainer.h"
#include "game/features/profile/StatsBlock.h"
#include "game/features/profile/TrophiesBlock.h"
#include "game/features/profile/TrophyRenderer.h"
#include "game/models/ModelTest.h"
#include "game/models/collections/CollectionsData.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/widgets/TooltipTrigger.h"
#include "game/ui/widgets/XButton.h"
#include "game/ui/widgets/XImage.h"
#include "testing/GameViewTest.h"
#include "testing/WebPages.h"
#include "testing/findView.h"
#include "testing/waitUntil.h"

namespace {

class ProfileTest : public GameViewTest {
protected:
    ProfileTest() { DialogsManager::setDialogsLayer(stage->addChild(make<View>())); }

    static Player* signIn(const std::string& record)
    {
        Player::setCurrent(make<Player>(read<protocol::PlayerMessage>(record)).get());
        return Player::current();
    }

    static std::vector<std::string> texts(View* view)
    {
        std::vector<std::string> texts;
        for (const XTextField* label : findViews<XTextField>(view))
            texts.push_back(label->text());
        return texts;
    }

    static ProfileScreen* profile() { return DialogsManager::instance()->getDialogByClass<ProfileScreen>(); }
};

TEST_F(ProfileTest, statsShowWinPercentage)
{
    for (const auto& [games, bingos, percentage] :
        {std::tuple(0, 0, "-"), {3, 1, "33%"}, {8, 1, "13%"}, {2, 5, "250%"}}) {
        Player* player = signIn(StringUtils::substitute(
            "games_count: {0} bingos_count: {1} first_place_count: 7", games, bingos));
        player->setChestsOpened(-1); // not counted yet
        auto stats = stage->addChild(make<StatsBlock>());
        const std::vector<std::string> expected{"PLAYER STATS", "PLAYED GAMES:", std::to_string(games),
            "COLLECTED BINGOS:", std::to_string(bingos), "WIN PERCENTAGE:", percentage, "CHESTS OPENED:", "0",
            "7", "0", "0"};
        EXPECT_EQ(texts(stats), expected);
        stats->removeFromParent();
    }
    Player::setCurrent(nullptr);
    EXPECT_EQ(texts(stage->addChild(make<StatsBlock>())), std::vector<std::string>{"PLAYER STATS"});
}

TEST_F(ProfileTest, wonTrophiesComeFirst)
{
    signIn("player_id: 7");
    CollectionsData* collections = gameManager()->collectionsData();
    collections->deserializeStaticData(read<protocol::StaticDataMessage>(R"(
        collection_data { collection_id: 1 name: "Fair"
            pages { id: 1 name: "Treats" items { item_id: 11 } permanent_prizes { type: 4 quantity: 5 } }
            pages { id: 2 name: "Rides" items { item_id: 21 } permanent_prizes { type: 9 quantity: 5 } } }
        collection_data { collection_id: 2
            pages { id: 3 name: "Boats" items { item_id: 31 } } })"));
    collections->deserializePlayerInventory(
        read<protocol::PlayerMessage>("items { item_id: 31 quantity: 1 owned: true }").items());
    auto block = stage->addChild(make<TrophiesBlock>());
    EXPECT_TRUE(findViews<TrophyRenderer>(block).empty() || findViews<TrophyRenderer>(block)[0]->x() >= 598);
    wait(1.1);
    std::map<double, const TrophyRenderer*> trophies;
    for (const TrophyRenderer* trophy : findViews<TrophyRenderer>(block))
        trophies[trophy->x()] = trophy;
    const std::vector<std::tuple<double, std::string, std::string>> expected{std::tuple(42., "BOATS", ""),
        {204., "TREATS",
            "Trophy grants permanent bonus:\n<font color=\"#54c300\">+5% discount on cards</font> (Fair "
            "TOURNEY)"},
        {366., "RIDES", "Trophy grants permanent bonus:\n (Fair TOURNEY)"}};
    ASSERT_EQ(trophies.size(), expected.size());
    auto next = expected.begin();
    for (const auto& [x, trophy] : trophies) {
        auto* view = const_cast<TrophyRenderer*>(trophy);
        EXPECT_EQ(
            std::tuple(x, findView<XTextField>(view)->text(), findView<TooltipTrigger>(view)->text), *next++);
    }
}

TEST_F(ProfileTest, avatarShowsPlaceholderUnlessImageLoads)
{
    WebPages pages;
    pages.pages["/small"] = encodePng(Bitmap(43, 33, 0xff0000));
    pages.pages["/large"] = encodePng(Bitmap(486, 932, 0xff0000));
    pages.pages["/broken"] = "not an image";
    auto avatar = stage->addChild(make<AvatarContainer>());
    avatar->loadBySource("", "0");
    EXPECT_TRUE(findViews<XImage>(avatar).empty());

    const auto parts = [&] { return avatar->children()[0]->children().size(); };
    const std::size_t placeholderParts = parts();
    avatar->loadBySource(pages.address() + "/broken", "5");
    EXPECT_EQ(parts(), placeholderParts + 2) << "the loading image and the spinner";
    ASSERT_TRUE(waitUntil([&] { return parts() == placeholderParts + 1; }));
    EXPECT_FALSE(findView<XImage>(avatar)->visible());
    EXPECT_FALSE(avatar->isLoaded());

    avatar->loadBySource(pages.address() + "/small");
    avatar->loadBySource(pages.address() + "/small");
    ASSERT_TRUE(waitUntil([&] { return avatar->isLoaded(); }));
    EXPECT_EQ(pages.requests.size(), 2U);
    EXPECT_EQ(parts(), placeholderParts + 1);
    const Rect bounds = findView<XImage>(avatar)->boundsIn(avatar);
    EXPECT_EQ(bounds, (Rect{100, 100, 43, 33})) << "in the middle";

    avatar->loadBySource(pages.address() + "/large");
    ASSERT_TRUE(waitUntil([&] { return findView<XImage>(avatar)->visible(); }));
    EXPECT_EQ(findView<XImage>(avatar)->boundsIn(avatar), (Rect{0, -116.5, 243, 466})) << "fills the frame";
    avatar->clean();
    EXPECT_EQ(parts(), placeholderParts);
}

TEST_F(ProfileTest, inventoryOpensAfterProfileCloses)
{
    signIn("player_id: 7 first_name: 'Ann' last_name: 'Lee' facebook_id_string: '0'");
    DialogsManager::addDialog(make<ProfileScreen>());
    wait(2);
    const std::vector<std::string> shown = texts(profile());
    for (const char* text : {"PROFILE", "ANN LEE", "PLAYER ID: 7", "TROPHIES"})
        EXPECT_NE(std::ranges::find(shown, text), shown.end()) << text;

    const std::vector<XButton*> buttons = findViews<XButton>(profile());
    const auto inventory = std::ranges::find(buttons, "INVENTORY", &XButton::text);
    ASSERT_NE(inventory, buttons.end());
    (*inventory)->dispatchEvent(View::TRIGGERED);
    (*inventory)->dispatchEvent(View::TRIGGERED);
    const auto* manager = DialogsManager::instance();
    wait(0.45);
    EXPECT_TRUE(profile());
    EXPECT_FALSE(manager->getDialogByClass<InventoryScreen>());
    wait(0.1);
    EXPECT_FALSE(profile());
    ASSERT_TRUE(manager->getDialogByClass<InventoryScreen>());
    manager->getDialogByClass<InventoryScreen>()->close();
    wait(0.55);
    EXPECT_FALSE(DialogsManager::activeDialog()) << "the inventory opened only once";
}

TEST_F(ProfileTest, opensWithoutAPlayer)
{
    DialogsManager::addDialog(make<ProfileScreen>());
    wait(2);
    const std::vector<std::string> shown = texts(profile());
    for (const char* text : {"NO USER", "PLAYER ID:  - "})
        EXPECT_NE(std::ranges::find(shown, text), shown.end()) << text;
    profile()->close();
    wait(0.6);
    EXPECT_FALSE(profile());
}

}
