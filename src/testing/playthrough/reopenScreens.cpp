#include "testing/playthrough/reopenScreens.h"

#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/chests/ChestsView.h"
#include "game/features/collections/CollectionsScreen.h"
#include "game/features/devtools/KeyboardController.h"
#include "game/features/devtools/ServiceDialog.h"
#include "game/features/devtools/serviceActions.h"
#include "game/features/inventory/InventoryScreen.h"
#include "game/features/profile/ProfileScreen.h"
#include "game/features/quests/QuestsScreen.h"
#include "game/features/scratchCard/ScratchCardWindow.h"
#include "game/features/slots/SlotsDialog.h"
#include "game/features/social/FriendsManager.h"
#include "game/features/social/InviteFriendsDialog.h"
#include "game/features/store/ShowStore.h"
#include "game/features/tournament/LeaderboardDialog.h"
#include "game/features/tournament/TournamentResultDialog.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/models/offers/OfferManager.h"
#include "game/models/scratchCard/ScratchCardModel.h"
#include "game/models/slots/SlotsModel.h"
#include "testing/playthrough/Walkthrough.h"

namespace {

constexpr int PASSES = 20;
constexpr int WARM_UP_PASSES = 5; // caches fill during these
constexpr double TOLERANCE = 1.05; // the lobby's particles, the quests and the log vary

/// Lets the dialog that is opening play its entrance, then closes it.
void watchAndClose(Walkthrough& walk, std::string_view name)
{
    ASSERT_TRUE(walk.passUntil(DialogsManager::activeDialog, 5)) << name;
    walk.pass(4);
    walk.takeScreenshot(name);
    DialogsManager::closeAll();
    walk.pass(1.5);
}

template <class Dialog, class... Arguments>
void visit(Walkthrough& walk, Arguments... arguments)
{
    const auto dialog = make<Dialog>(arguments...);
    DialogsManager::addDialog(dialog);
    watchAndClose(walk, dialog->className());
}

void visitSideMenu(Walkthrough& walk)
{
    walk.screen()->showSideMenu();
    walk.pass(2);
    walk.takeScreenshot("side menu");
    walk.screen()->closeSideMenu();
    walk.pass(1);
}

void visitShops(Walkthrough& walk)
{
    for (const StoreMode mode : {ShowStore::CASH_MODE, ShowStore::POWERUPS_MODE, ShowStore::CHESTS_MODE}) {
        make<ShowStore>(mode)->execute();
        watchAndClose(walk, "store");
    }
    OfferManager* offers = gameManager()->offerManager();
    for (const auto& [text, offer] : offers->debugGetActiveOffers())
        if (offer) {
            offers->setInitOffer("");
            offers->showDialog(offer, true, false, true, true);
            watchAndClose(walk, offer->id);
            offers->setDebugOffer(nullptr);
        }
}

void visitSocialDialogs(Walkthrough& walk)
{
    if (!FriendsManager::DEBUG_MODE) {
        serviceActions::addDebugFriends();
        serviceActions::addDebugGifts(10);
    }
    FriendsManager* friends = FriendsManager::instance();
    friends->showInboxDialog({});
    watchAndClose(walk, "inbox");
    friends->showSendGiftsDialog();
    watchAndClose(walk, "send gifts");
    friends->showInviteFriendsDialog(InviteFriendsDialog::MODE_INVITE);
    watchAndClose(walk, "invite");
    visit<LeaderboardDialog>(walk);
    visit<TournamentResultDialog>(walk, KeyboardController::debugGetTournamentResultMessage());
}

void visitChest(Walkthrough& walk)
{
    gameManager()->chestsData()->cleanChests();
    gameManager()->chestsData()->debugCreateNewAwardChest(protocol::SUPER);
    walk.lobby()->chestsView()->takeOutNewAwardChests();
    walk.pass(2);
    for (ChestSlotView* slot : walk.lobby()->chestsView()->slots())
        if (slot->data()->type() == protocol::SUPER)
            tap(slot);
    watchAndClose(walk, "chest popup");
    make<ChestTakeOutCommand>(ChestData::create(protocol::SUPER).get())->execute();
    walk.pass(2);
    walk.takeScreenshot("chest take-out");
    walk.finishChest();
}

void visitSlotMachine(Walkthrough& walk)
{
    SlotsModel* model = gameManager()->slotsModel();
    const auto dialog = [] { return DialogsManager::instance()->getDialogByClass<SlotsDialog>(); };
    model->showDialog();
    ASSERT_TRUE(walk.passUntil(dialog, 5));
    walk.pass(2);
    const auto megaWin = make<SpinResult>();
    megaWin->reward =
        SlotMachineReward::create("vaults", model->getCommodityItemByTypeAndStake("vaults", 25));
    dialog()->debugSpin(megaWin);
    walk.pass(8);
    watchAndClose(walk, "slot machine");
    walk.pass(3);
    walk.closeStartDialogs();
}

struct Usage {
    int objects, pages, megabytes;
};

/// Draws where the playthrough would save a screenshot, so that labels and textures reach the driver.
class DrawnWalkthrough : public Walkthrough {
public:
    using Walkthrough::Walkthrough;

    void takeScreenshot(std::string_view) override { loop()->draw(); }

    Usage usage()
    {
        loop()->draw(); // passes pending changes to the renderer, because take() discards them
        return {Object::living, GpuImageChanges::take().pages, int(Device::memoryInUse() / 1'000'000)};
    }
};

}

void visitEveryScreen(Walkthrough& walk)
{
    Player::current()->updateCashCount(1000, "test");
    walk.buyCards(4);
    walk.playRound();
    walk.leaveResults();
    walk.waitForDrops();
    visitChest(walk);
    visitSlotMachine(walk);
    visit<ScratchCardWindow>(walk, ScratchCardModel::X50_CARD_TYPE);
    visit<QuestsScreen>(walk);
    walk.screen()->backToSplash();
    walk.pass(3);
    visitSideMenu(walk);
    visit<ProfileScreen>(walk);
    visit<CollectionsScreen>(walk);
    for (const auto mode :
        {InventoryScreen::DAUBER_MODE, InventoryScreen::CARD_BACK_MODE, InventoryScreen::VOICEOVER_MODE})
        visit<InventoryScreen>(walk, mode);
    visitShops(walk);
    visitSocialDialogs(walk);
    visit<ServiceDialog>(walk);
    walk.pass(5);
}

void reopenScreens(const StartOptions& options, const std::string& folder)
{
    DrawnWalkthrough walk(options, folder);
    walk.goToLobby(options.edition);
    Usage settled{}, latest{};
    for (int pass = 1; pass <= PASSES; ++pass) {
        visitEveryScreen(walk);
        latest = walk.usage();
        std::printf("pass %2d: %d objects, %d atlas pages, %d MB\n", pass, latest.objects, latest.pages,
            latest.megabytes);
        std::fflush(stdout);
        if (pass == WARM_UP_PASSES)
            settled = latest;
    }
    EXPECT_LT(latest.objects, settled.objects * TOLERANCE) << Object::census();
    EXPECT_LE(latest.pages, settled.pages);
    EXPECT_LT(latest.megabytes, settled.megabytes * TOLERANCE);
}
