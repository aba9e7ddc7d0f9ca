#include "gallery/GalleryPage.h"
#include "game/assets/ImageAsset.h"
#include "game/assets/MovieClipAsset.h"
#include "game/features/collections/CollectionPageRewardDialog.h"
#include "game/features/rewards/ClaimBonusDialog.h"
#include "game/features/social/FacebookConnectDialog.h"
#include "game/features/social/RateUsDialog.h"
#include "game/models/Player.h"
#include "game/models/collections/Collection.h"
#include "game/session/NewVersionDialog.h"
#include "game/session/ReconnectDialog.h"
#include "game/session/TransferRateWarningDialog.h"
#include "game/ui/dialogs/DialogsManager.h"
#include "game/ui/dialogs/InfoDialog.h"
#include "testing/loadFromPack.h"

namespace {

constexpr auto GAME = GalleryPage::Stage::game;

/// Shows a dialog over the game's background.
void show(GallerySheet& sheet, Ref<View> dialog)
{
    sheet.addBackground();
    loadFromPack({MovieClipAsset::CatDisconnect(), MovieClipAsset::CatIdle()});
    DialogsManager::addDialog(std::move(dialog));
}

Ref<View> pageReward()
{
    protocol::CollectionDataMessage collection;
    collection.set_name("Spring");
    auto& page = *collection.add_pages();
    page.set_id(11);
    page.set_trophy("collections/fair/trophy_treats.png");
    const auto add = [&page](int type, std::uint32_t quantity) {
        auto& prize = *page.add_one_time_prizes();
        prize.set_type(type);
        prize.set_quantity(quantity);
    };
    add(protocol::CASH, 1000);
    add(protocol::POWERUP, 5);
    auto& effect = *page.add_permanent_prizes();
    effect.set_type(protocol::CASH_MOD);
    effect.set_quantity(10);
    protocol::PlayerMessage player;
    player.set_player_id(7);
    Player::setCurrent(make<Player>(player).get());
    static Ref<Collection> shown;
    shown = make<Collection>(collection);
    loadFromPack({shown->pages()[0]->trophyImage()});
    return make<CollectionPageRewardDialog>(shown->pages()[0]);
}

const GalleryPage reconnect{
    "dialog, connection lost", [](GallerySheet& sheet) { show(sheet, make<ReconnectDialog>()); }, GAME};

const GalleryPage alert{"dialog, two buttons", [](GallerySheet& sheet) {
    auto dialog = make<ReconnectDialog>(ReconnectDialog::TYPE_INFO_ALERT, "FRIENDS",
        "Let the game see your friends,\nand send gifts to each other!", 10, nullptr, "ALLOW", 0.8);
    dialog->setProperties({.fontSize = 36,
        .secondBottomButtonTitle = "LATER",
        .secondBottomButtonStyle = XButtonStyle::DialogBigGreenButtonStyle});
    show(sheet, dialog);
}, GAME};

const GalleryPage page{"dialog, long page", [](GallerySheet& sheet) {
    std::string text = "<font color='#ffdc5c'><b>OFFER summer_sale</b></font><br>";
    for (int i = 1; i <= 14; ++i)
        text += "pack " + std::to_string(i) + ": <font color='#98e95c'>" + std::to_string(i * 250)
            + "</font> cash, shown " + std::to_string(i % 4) + " times<br>";
    auto dialog = make<ReconnectDialog>(
        ReconnectDialog::TYPE_INFO, "", text, std::nullopt, nullptr, "reset this client data");
    dialog->setProperties(ReconnectDialog::smallText("reset current and refresh"));
    show(sheet, dialog);
}, GAME};

void showBonus(GallerySheet& sheet, const char* type, std::uint32_t value)
{
    protocol::ClaimOfferOkMessage offer;
    offer.set_offer_type("coins");
    offer.set_offer_value(value);
    show(sheet, make<ClaimBonusDialog>(type, offer));
}

const GalleryPage freebie{"dialog, freebie",
    [](GallerySheet& sheet) { showBonus(sheet, ClaimBonusDialog::TYPE_FREEBIE_CLAIM, 500); }, GAME};

const GalleryPage gift{"dialog, gift",
    [](GallerySheet& sheet) { showBonus(sheet, ClaimBonusDialog::TYPE_FACEBOOK_BONUS, 200); }, GAME};

const GalleryPage info{"dialog, information", [](GallerySheet& sheet) {
    show(sheet, make<InfoDialog>("OFFER EXPIRED", "This offer has expired.", "OK"));
}, GAME};

const GalleryPage warning{"dialog, slow connection",
    [](GallerySheet& sheet) { show(sheet, make<TransferRateWarningDialog>()); }, GAME};

const GalleryPage version{
    "dialog, new version", [](GallerySheet& sheet) { show(sheet, make<NewVersionDialog>(true)); }, GAME};

const GalleryPage connect{
    "dialog, social network", [](GallerySheet& sheet) { show(sheet, make<FacebookConnectDialog>()); }, GAME};

const GalleryPage reward{
    "dialog, page completed", [](GallerySheet& sheet) { show(sheet, pageReward()); }, GAME};

const GalleryPage rate{
    "dialog, rating", [](GallerySheet& sheet) { show(sheet, make<RateUsDialog>()); }, GAME};

const GalleryPage thanks{"dialog, rated",
    [](GallerySheet& sheet) { show(sheet, make<RateUsDialog>(RateUsDialog::MODE_AFTER_RATE)); }, GAME};

}
