#include "game/features/devtools/QuestServiceDialog.h"
#include "game/features/devtools/ServiceDialog.h"
#include "game/features/sideMenu/InfoArea.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestType.h"
#include "game/ui/widgets/XTextField.h"
#include "testing/playthrough/Chapter.h"
#include "testing/serviceTaps.h"

namespace {

void openDialog(Walkthrough& walk)
{
    pressChord('7');
    walk.pass(1);
}

void closeDialog(Walkthrough& walk)
{
    tap(dynamic_cast<BaseDialog&>(*DialogsManager::activeDialog()).closeButton());
    walk.pass(1);
}

void pickFirstEntry(Walkthrough& walk, std::size_t picker, std::string_view screenshot)
{
    tap(servicePicker(picker));
    walk.takeScreenshotAfter(0.3, screenshot);
    TextRow* row = findViews<TextRow>(walk.stage).at(1); // row 0 is a placeholder
    tap(row);
}

void dropChests(Walkthrough& walk)
{
    tap(findView<PlayButton>(walk.lobby()));
    walk.pass(3);
    gameManager()->chestsData()->cleanChests();
    walk.screen()->showSideMenu();
    walk.pass(1);
    tap(findView<XTextField>(findView<InfoArea>(walk.stage)));
    walk.takeScreenshotAfter(1, "service-dialog");
    for (const char* label : {"chest Bronze", "chest Silver", "chest Gold", "chest Super", "coins +1000"})
        tapServiceButton(label);
    closeDialog(walk);
    walk.takeScreenshotAfter(2.5, "chests");
    for (const auto& chest : gameManager()->chestsData()->chests())
        EXPECT_NE(chest->type(), protocol::NONE);
}

void showOfferInfo(Walkthrough& walk)
{
    openDialog(walk);
    pickFirstEntry(walk, 1, "offer-picker");
    walk.takeScreenshotAfter(1.2, "offer-info");
    closeDialog(walk);
}

void advanceQuest(Walkthrough& walk)
{
    for (const bool picks : {true, false}) {
        openDialog(walk);
        tapServiceButton("Quests");
        walk.pass(1.5);
        if (picks) {
            servicePicker(1)->setSelectedIndex(0); // so that picking a quest is a change
            pickFirstEntry(walk, 1, "quest-picker");
        } else {
            tapServiceButton("dailyQuest 0/");
            walk.takeScreenshotAfter(0.2, "quests");
        }
        closeDialog(walk);
    }
    EXPECT_GT(gameManager()->questModel()->getActiveQuestByType(QuestType::DAILY_QUEST)->getProgress(), 0);
}

void showOverlays(Walkthrough& walk)
{
    for (const bool on : {true, false}) {
        openDialog(walk);
        for (const char* label : {"show FPS", "X", "Screen Ratios"})
            tapServiceButton(label);
        if (on)
            walk.takeScreenshotAfter(1.2, "overlays");
    }
    pressChord('6'); // the third state of the notch preview: off
}

void playFakeRound(Walkthrough& walk)
{
    openDialog(walk);
    tapServiceButton("fake round 3 card");
    pressChord('T');
    walk.takeScreenshotAfter(4, "slow-motion");
    pressChord('T');
    walk.pass(6);
    pressChord('U');
    pressChord('9');
    walk.takeScreenshotAfter(2, "fake-round");
    EXPECT_EQ(walk.screen()->gameUI()->gameCardsView()->cards().size(), 3U);
    EXPECT_EQ(Room::current()->numbers().size(), 17U);

    openDialog(walk);
    tapServiceButton("show results win");
    walk.leaveResults();
}

// The tools change the player's goods, so the account is put back for the checks of the other chapters.
const Chapter devtoolsChapter{"devtools", 120, [](Walkthrough& walk) {
    host::Account& account = walk.account();
    host::Account saved;
    walk.restart([&] {
        saved = account;
        account.mutable_player()->set_access_level("DEVELOPER");
    });

    dropChests(walk);
    showOfferInfo(walk);
    advanceQuest(walk);
    showOverlays(walk);
    playFakeRound(walk);

    walk.restart([&] { account = saved; });
    EXPECT_FALSE(Player::current()->isAdmin());
}};

}
