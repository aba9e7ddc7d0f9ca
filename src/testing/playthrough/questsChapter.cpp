#include "game/features/quests/QuestBadgeView.h"
#include "game/features/quests/QuestCatsController.h"
#include "game/features/quests/QuestRenderer.h"
#include "game/features/quests/QuestRenderer3DContainer.h"
#include "game/features/quests/QuestSkipRenderer.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/quests/QuestType.h"
#include "game/net/TimeService.h"
#include "runtime/controls/Button.h"
#include "testing/playthrough/Chapter.h"

namespace {

constexpr int EVENT_SLOT = 0, DAILY_SLOT = 1, BONUS_SLOT = 2;

QuestBase* activeQuest(const char* type)
{
    return gameManager()->questModel()->getActiveQuestByType(type);
}

QuestsScreen::Card* card(int slot)
{
    return QuestsScreen::current()->cardByIndex(slot);
}

void tapCard(int slot)
{
    tap(card(slot), {});
}

void openScreen(Walkthrough& walk)
{
    if (walk.lobby()->state() == LobbyUI::STATE_LOBBY)
        tap(findView<PlayButton>(walk.lobby()));
    walk.takeScreenshotAfter(3, "badge");
    tap(walk.lobby()->questsBadge());
}

void closeScreen(Walkthrough& walk)
{
    tap(findViews<Button>(QuestsScreen::current()).back());
    walk.pass(1.5);
    EXPECT_FALSE(QuestsScreen::current());
}

void watchTutorial(Walkthrough& walk)
{
    walk.takeScreenshotAfter(0.5, "drop-in");
    walk.takeScreenshotAfter(2.5, "tutorial-objective");
    walk.takeScreenshotAfter(1.8, "tutorial-reward");
    walk.takeScreenshotAfter(1.8, "tutorial-progress");
    walk.takeScreenshotAfter(1.4, "cards");
    EXPECT_EQ(gameManager()->questModel()->activeQuests().size(), 3U);
}

void watchCats(Walkthrough& walk)
{
    using Kind = QuestCat::Kind;
    QuestCatsController* cats = QuestsScreen::current()->cats();
    cats->hideFunCats();
    walk.pass(0.5);
    cats->showCat(EVENT_SLOT, Kind::walk);
    cats->showCat(BONUS_SLOT, Kind::face);
    cats->showCat(BONUS_SLOT, Kind::arm);
    cats->showCat(EVENT_SLOT, Kind::pointing);
    cats->showCat(DAILY_SLOT, Kind::popup);
    walk.takeScreenshotAfter(0.9, "cats");
    EXPECT_EQ(findViews<QuestCat>(QuestsScreen::current()).size(), 5U);
    cats->hideFunCats();
    walk.pass(0.5);
}

void skipEventQuest(Walkthrough& walk)
{
    const std::uint32_t cash = Player::current()->cashCount();
    const QuestBase* skipped = activeQuest(QuestType::EVENT_QUEST);
    tapCard(EVENT_SLOT);
    walk.takeScreenshotAfter(0.25, "turning");
    walk.takeScreenshotAfter(0.8, "skip");
    Button* button = findView<Button>(card(EVENT_SLOT)->questSkipRenderer());
    tap(button);
    walk.takeScreenshotAfter(0.4, "skip-confirm");
    tap(button);
    walk.takeScreenshotAfter(0.2, "skip-out");
    walk.pass(2.5);
    EXPECT_EQ(Player::current()->cashCount(), cash - 10);
    EXPECT_NE(card(EVENT_SLOT)->questRenderer()->quest(), skipped);
}

void shakeDailyCard(Walkthrough& walk)
{
    for (int taps = 0; taps < 20 && !card(DAILY_SLOT)->isBackState(); ++taps) {
        tapCard(DAILY_SLOT);
        walk.pass(0.1);
    }
    walk.takeScreenshotAfter(2, "oops");
    ASSERT_TRUE(card(DAILY_SLOT)->questSkipRenderer());
    tap(findView<Button>(card(DAILY_SLOT)->questSkipRenderer()));
    walk.pass(1);
}

void expireBonusQuest(Walkthrough& walk)
{
    QuestBase* quest = activeQuest(QuestType::BONUS_QUEST);
    quest->setTimeStart(TimeService::serverTime() + 2 - quest->duration());
    gameManager()->questModel()->refreshQuests();
    EXPECT_TRUE(walk.passUntil([quest] { return activeQuest(QuestType::BONUS_QUEST) != quest; }, 4));
    walk.takeScreenshotAfter(0.8, "times-up");
    walk.pass(2.5);
}

void claimDailyQuest(Walkthrough& walk)
{
    walk.takeScreenshotAfter(1.2, "counting-up");
    walk.takeScreenshotAfter(0.8, "confetti");
    walk.takeScreenshotAfter(2, "completed");
    const std::uint32_t cash = Player::current()->cashCount();
    tap(findView<XButton>(card(DAILY_SLOT)));
    walk.takeScreenshotAfter(0.7, "claimed");
    EXPECT_EQ(Player::current()->cashCount(), cash + 100);
    walk.takeScreenshotAfter(3.5, "next-daily");
}

/// Doesn't compare the quest's progress, because later chapters may add to it.
void expectDailyQuestAfterRestart(Walkthrough& walk)
{
    const QuestBase* daily = activeQuest(QuestType::DAILY_QUEST);
    walk.afterRestart([id = daily->id(), style = daily->style(), start = daily->timeStart()] {
        const QuestBase* restored = activeQuest(QuestType::DAILY_QUEST);
        ASSERT_TRUE(restored);
        EXPECT_FALSE(restored->isTutor());
        if (restored->timeStart() == start) // a new quest starts when a tournament ends
            EXPECT_EQ(std::pair(restored->id(), restored->style()), std::pair(id, style));
    });
}

const Chapter questsChapter{"quests", 50, [](Walkthrough& walk) {
    openScreen(walk);
    ASSERT_TRUE(QuestsScreen::current());
    watchTutorial(walk);
    watchCats(walk);
    skipEventQuest(walk);
    shakeDailyCard(walk);
    expireBonusQuest(walk);
    closeScreen(walk);

    walk.buyCards(4);
    walk.playRound();
    walk.leaveResults();

    openScreen(walk);
    ASSERT_TRUE(QuestsScreen::current());
    claimDailyQuest(walk);
    closeScreen(walk);
    expectDailyQuestAfterRestart(walk);
}};

}
