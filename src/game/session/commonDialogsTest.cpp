#include "game/Game.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/core/Settings.h"
#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/features/offers/FreebiesManager.h"
#include "game/features/rewards/ClaimBonusDialog.h"
#include "game/features/social/RateDialogManager.h"
#include "game/features/social/RateUsDialog.h"
#include "game/models/ModelTest.h"
#include "game/models/collections/Collection.h"
#include "game/net/ClientDataManager.h"
#include "game/session/NewVersionDialog.h"
#include "game/session/ReconnectDialog.h"
#include "game/session/TransferRateWarningDialog.h"
#include "game/store/IStore.h"
#include "game/store/items/CashStoreItem.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/dialogs/InfoDialog.h"
#include "game/ui/widgets/StarTitle.h"
#include "runtime/device/Program.h"
#include "testing/GameViewTest.h"
#include "testing/findView.h"
#include "testing/paymentSheet.h"
#include "testing/waitUntil.h"

namespace {

class CommonDialogsTest : public GameViewTest {
protected:
    CommonDialogsTest() { begin(); }

    ~CommonDialogsTest() override
    {
        startProgram = usualStart_;
        stopLoading();
    }

    /// Starts the game on a device, with a signed-in player.
    void begin(Edition edition = Edition::google, const std::string& name = "phone")
    {
        stopLoading();
        startWithStage(edition, name);
        DialogsManager::setDialogsLayer(stage->addChild(make<View>()));
        Player::setCurrent(make<Player>(read<protocol::PlayerMessage>("player_id: 7")).get());
        Settings::instance()->parseFromJSON(R"({"app_url":"https://game.example/"})");
        startProgram = [this](const std::vector<std::string>& command, const auto&) {
            opened_ += command.back() + " ";
            return true;
        };
    }

    template <class Dialog, class... Arguments>
    Ref<Dialog> show(Arguments... arguments)
    {
        auto dialog = make<Dialog>(arguments...);
        DialogsManager::addDialog(dialog);
        wait(1);
        return dialog;
    }

    void press(const View* button)
    {
        const Rect area = button->boundsIn(nullptr);
        tap({area.x + area.width / 2, area.y + area.height / 2});
    }

    void pressRetry()
    {
        const auto dialog = make<ReconnectDialog>(
            ReconnectDialog::TYPE_RECONNECT, "", "", std::nullopt, Callback<>(always([] { })));
        DialogsManager::addDialog(dialog);
        wait(1);
        press(dialog->bottomButton());
        wait(1);
    }

    /// Returns all texts in a view, one per line.
    static std::string textsOf(View* view)
    {
        std::string all;
        for (const Label* label : findViews<Label>(view))
            if (label->visible() && !label->text().empty())
                all += label->text() + "\n";
        return all;
    }

    /// Returns the external URLs opened since the last call.
    std::string opened() { return std::exchange(opened_, ""); }

private:
    /// Cancels any cat animation that a dialog has started loading.
    static void stopLoading()
    {
        MovieClipAsset::CatDisconnect()->purge();
        MovieClipAsset::CatIdle()->purge();
    }

    std::string opened_;
    std::function<bool(const std::vector<std::string>&, Callback<const ProgramOutput&>)> usualStart_ =
        startProgram;
};

TEST_F(CommonDialogsTest, dialogDispatchesCloseEvents)
{
    const auto dialog = show<InfoDialog>("TITLE", "Text", "OK");
    std::string events;
    for (const EventType<>& type :
        {BaseDialog::DIALOG_OK_EVENT, BaseDialog::DIALOG_CLOSED_EVENT, BaseDialog::DIALOG_REMOVED_EVENT})
        dialog->addEventListener(
            type, {dialog, [&events, name = type.name] { events += std::string(name) + " "; }});
    tap({5, 5});
    EXPECT_EQ(events, "") << "only the button closes it";
    press(dialog->bottomButton());
    EXPECT_EQ(events, "DialogOkEvent DialogClosedEvent ");
    wait(0.24);
    EXPECT_TRUE(dialog->stage());
    wait(0.04);
    EXPECT_EQ(events, "DialogOkEvent DialogClosedEvent dialogRemovedEvent ");
    EXPECT_FALSE(dialog->stage());
}

TEST_F(CommonDialogsTest, dialogClosedBeforeShowingIsRemovedImmediately)
{
    const auto dialog = make<InfoDialog>("TITLE", "Text", "OK");
    dialog->close();
    wait(1);
    DialogsManager::addDialog(dialog);
    wait(0.3);
    EXPECT_FALSE(dialog->stage());
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(CommonDialogsTest, frameFillsTallStages)
{
    for (const char* name : {"phone", "tablet", "notch"}) {
        SCOPED_TRACE(name);
        begin(Edition::google, name);
        const auto dialog = show<InfoDialog>("TITLE", "Text", "OK");
        const auto images = findViews<Image>(dialog);
        const Rect window = images[0]->boundsIn(nullptr), panel = images[1]->boundsIn(nullptr);
        const Rect title = dialog->starTitle()->boundsIn(nullptr),
                   button = dialog->bottomButton()->boundsIn(nullptr);
        const auto middle = [](const Rect& area) { return area.y + area.height / 2; };
        const double stageHeight = layoutHelper()->stageHeight();
        EXPECT_LE(window.y, 0);
        EXPECT_GE(window.y + window.height, stageHeight);
        EXPECT_NEAR(middle(panel), middle(window), 0.01);
        EXPECT_NEAR(middle(title), panel.y / 2, 1);
        EXPECT_NEAR(middle(button), (panel.y + panel.height + stageHeight) / 2, 4);
        const double scale = layoutHelper()->independentScaleFromEtalonMin();
        const double beyond = std::max(0.0, stageHeight / scale - 720 * 1.182);
        EXPECT_NEAR(panel.height, (720 * 0.61 + beyond) * scale, 0.01);
    }
}

TEST_F(CommonDialogsTest, longTextsStayBetweenTitleAndButton)
{
    std::string title, text;
    for (int i = 0; i < 60; ++i) {
        title += "W";
        text += "Some more about the maintenance. ";
    }
    const auto dialog = show<ReconnectDialog>(ReconnectDialog::TYPE_RECONNECT, title, text);
    const Rect window = findView<Image>(dialog)->boundsIn(nullptr);
    const Rect heading = dialog->starTitle()->boundsIn(nullptr);
    EXPECT_GT(heading.x, window.x);
    EXPECT_LT(heading.right(), window.right());
    const auto* field = dynamic_cast<Label*>(dialog->content());
    const Rect area = field->boundsIn(nullptr), drawn = field->textBounds();
    const double scale = area.height / field->height();
    EXPECT_GT(area.y + drawn.y * scale, heading.bottom());
    EXPECT_LT(area.y + drawn.bottom() * scale, dialog->bottomButton()->boundsIn(nullptr).y);
}

TEST_F(CommonDialogsTest, reconnectDialogCallsEachCallbackOnce)
{
    const auto counter = make<Object>();
    int retries = 0, helps = 0;
    auto dialog = make<ReconnectDialog>(ReconnectDialog::TYPE_INFO_ALERT, "TITLE", "Text", 0.0,
        Callback<>{counter, [&retries] { ++retries; }}, "RETRY");
    dialog->setProperties({.buttonsWidth = 200,
        .secondBottomButtonTitle = "HELP",
        .secondBottomButtonStyle = XButtonStyle::LoadAtlasDialogBigGreen,
        .secondBottomButtonCallback = {counter, [&helps] { ++helps; }},
        .invertBottomButtonsAlign = true});
    DialogsManager::addDialog(dialog);
    wait(1);
    EXPECT_FALSE(dialog->closeButton());
    EXPECT_LT(dialog->secondBottomButton()->x(), dialog->bottomButton()->x());
    press(dialog->secondBottomButton());
    press(dialog->secondBottomButton());
    EXPECT_EQ(helps, 1);
    EXPECT_EQ(DialogsManager::activeDialog(), dialog);
    press(dialog->bottomButton());
    press(dialog->bottomButton());
    wait(0.3);
    EXPECT_EQ(retries, 1);
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(CommonDialogsTest, slowConnectionWarningShowsCatWithoutHost)
{
    for (const Edition edition : {Edition::google, Edition::canvas}) {
        begin(edition);
        for (const char* time : {"first", "second"}) {
            const auto dialog = show<TransferRateWarningDialog>();
            EXPECT_TRUE(waitUntil([&] {
                wait(0.1);
                return dialog->cat();
            })) << time;
            press(dialog->bottomButton());
            wait(1);
            EXPECT_FALSE(DialogsManager::activeDialog());
        }
    }
}

TEST_F(CommonDialogsTest, releasingRetryReloadsWebPage)
{
    begin(Edition::canvas);
    const auto dialog = make<ReconnectDialog>(
        ReconnectDialog::TYPE_RECONNECT, "", "", std::nullopt, Callback<>(always([] { })));
    DialogsManager::addDialog(dialog);
    wait(1);
    const Rect button = dialog->bottomButton()->boundsIn(nullptr);
    touch(TouchPhase::began, {button.x + 9, button.y + 9});
    touch(TouchPhase::ended, {button.x - 99, button.y + 9});
    EXPECT_EQ(opened(), "");
    press(dialog->bottomButton());
    EXPECT_EQ(opened(), "https://game.example/ ");
}

TEST_F(CommonDialogsTest, retryKeepsWebPageUntilItHasAnsweredAPayment)
{
    begin(Edition::canvas);
    const auto item = make<CashStoreItem>(Value::object({{"itemId", "cash_1"}, {"price", 0.99}}));
    PlatformServices::store()->purchaseItem(item);
    pressRetry();
    EXPECT_EQ(opened(), "");
    paymentSheet()->answer(false);
    pressRetry();
    EXPECT_EQ(opened(), "https://game.example/ ");
}

TEST_F(CommonDialogsTest, retryKeepsWebPageUntilItsFreebieIsTaken)
{
    begin(Edition::canvas);
    gameManager()->freebiesManager()->parseFreebies("summer"); // from the address, which the new page lacks
    pressRetry();
    EXPECT_EQ(opened(), "");
    gameManager()->freebiesManager()->claimFreebie("summer");
    pressRetry();
    EXPECT_EQ(opened(), "https://game.example/ ");
}

TEST_F(CommonDialogsTest, outdatedVersionCannotContinue)
{
    const auto forced = show<NewVersionDialog>(false);
    for (int i = 0; i < 2; ++i)
        press(forced->bottomButton());
    tap({5, 5});
    wait(1);
    EXPECT_EQ(opened(), "https://game.example/ https://game.example/ ");
    EXPECT_EQ(DialogsManager::activeDialog(), forced);
    forced->removeDialog();

    const auto skipped = show<NewVersionDialog>(true);
    press(skipped->closeButton());
    wait(1);
    EXPECT_FALSE(DialogsManager::activeDialog());
}

TEST_F(CommonDialogsTest, freebieIsCreditedOnce)
{
    protocol::ClaimOfferOkMessage offer;
    offer.set_offer_type("coins");
    offer.set_offer_value(500);
    const auto freebie = show<ClaimBonusDialog>(ClaimBonusDialog::TYPE_FREEBIE_CLAIM, offer, "summer");
    EXPECT_NE(textsOf(freebie).find("\n500\n"), std::string::npos);
    for (int i = 0; i < 3; ++i)
        press(freebie->bottomButton());
    EXPECT_EQ(Player::current()->cashCount(), 500U);
    wait(1);

    offer.set_offer_type("mystery");
    const auto unknown = show<ClaimBonusDialog>(ClaimBonusDialog::TYPE_FREEBIE_CLAIM, offer, "autumn");
    press(unknown->bottomButton());
    EXPECT_EQ(Player::current()->cashCount(), 500U);
}

TEST_F(CommonDialogsTest, pageRewardIsCreditedWhenItsDialogIsShown)
{
    const auto collection = make<Collection>(read<protocol::CollectionDataMessage>(R"(name: "Spring"
        pages { id: 3 name: "Birds" trophy: "bird.png" one_time_prizes { type: 0 quantity: 1000 }
            permanent_prizes { type: 2 quantity: 10 } })"));
    CollectionPage* page = collection->pages()[0];
    bool closed = false;
    const auto dialog =
        make<CollectionPageRewardDialog>(page, Callback<>(always([&closed] { closed = true; })));
    DialogsManager::addDialog(make<InfoDialog>("", "", ""));
    DialogsManager::addDialog(dialog);
    wait(1);
    EXPECT_EQ(Player::current()->cashCount(), 0U) << "the dialog is still queued";
    DialogsManager::instance()->closeDialogByClass<InfoDialog>();
    wait(1);
    EXPECT_EQ(Player::current()->cashCount(), 1000U);
    EXPECT_TRUE(page->completionMarked());
    const std::string texts = textsOf(dialog);
    for (const char* text :
        {"PAGE COMPLETED\n", "\n1000\n", "\n0\n", "+10% CASH BONUS PAYOUT\nIN SPRING TOURNEY\n"})
        EXPECT_NE(texts.find(text), std::string::npos) << text << " in " << texts;
    press(dialog->button());
    EXPECT_TRUE(closed);
    wait(1);

    const auto again = show<CollectionPageRewardDialog>(page);
    EXPECT_EQ(Player::current()->cashCount(), 1000U);
    EXPECT_FALSE(again->stage());
    page->trophyImage()->purge();
}

class RateUsTest : public CommonDialogsTest {
protected:
    void open(Edition edition = Edition::google)
    {
        begin(edition);
        protocol::StaticDataMessage data;
        data.set_rate_us_android_url("market://details?id=bingo");
        data.set_rate_us_ios_url("itms-apps://bingo");
        RateDialogManager::instance()->deserializeStaticData(data);
        dialog = show<RateUsDialog>();
        // The star slots are the first five images in the row.
        View* row = findViews<Image>(dialog).back()->parent();
        slots.clear();
        for (int i = 0; i < RateUsDialog::STARS_COUNT; ++i)
            slots.push_back(findViews<Image>(row)[std::size_t(i)]->boundsIn(nullptr));
    }

    Point on(std::size_t slot) const { return {slots[slot].x + 9, slots[slot].y + 9}; }

    static int ratedStars()
    {
        return gameManager()->clientDataManager()->getValue("rateUsDialogRatedStars").toInt32();
    }

    Ref<RateUsDialog> dialog;
    std::vector<Rect> slots;
};

TEST_F(RateUsTest, draggingSelectsStars)
{
    open();
    EXPECT_FALSE(dialog->bottomButton()->visible());
    touch(TouchPhase::began, on(2));
    EXPECT_EQ(dialog->stars(), 3);
    EXPECT_TRUE(dialog->bottomButton()->visible());
    touch(TouchPhase::moved, {slots[4].x + 500, 5});
    EXPECT_EQ(dialog->stars(), 5) << "also beside the row";
    touch(TouchPhase::moved, {slots[0].x - 20, on(0).y});
    EXPECT_EQ(dialog->stars(), 0);
    EXPECT_FALSE(dialog->bottomButton()->visible());
    touch(TouchPhase::ended, on(3));
    EXPECT_EQ(dialog->stars(), 0);
    press(dialog->closeButton());
    wait(1);
    EXPECT_EQ(ratedStars(), 0);
    EXPECT_FALSE(dialog->stage());
}

TEST_F(RateUsTest, goodRatingOpensAppStore)
{
    const struct {
        Edition edition;
        std::size_t stars;
        const char* opened;
        bool thanks;
    } cases[]{
        {Edition::google, 3, "", true},
        {Edition::google, 4, "market://details?id=bingo ", true},
        {Edition::ios, 1, "itms-apps://bingo ", false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.stars);
        open(each.edition);
        tap(on(each.stars - 1));
        press(dialog->bottomButton());
        EXPECT_EQ(ratedStars(), int(each.stars));
        EXPECT_EQ(opened(), each.opened);
        wait(1);
        EXPECT_EQ(bool(dialog->stage()), each.thanks);
        if (!each.thanks)
            continue;
        EXPECT_EQ(dialog->bottomButton()->text(), "OKAY");
        tap(on(0));
        EXPECT_EQ(dialog->stars(), int(each.stars)) << "the rating is final";
        press(dialog->bottomButton());
        wait(1);
        EXPECT_FALSE(dialog->stage());
    }
}

}
