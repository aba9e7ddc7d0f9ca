#include "gallery/GalleryPage.h"
#include "gallery/galleryPlayer.h"
#include "game/GameManager.h"
#include "game/assets/MovieClipAsset.h"
#include "game/features/social/FriendsManager.h"
#include "game/features/social/InviteFriendsDialog.h"
#include "game/models/FacebookData.h"
#include "game/models/gifts/GiftsModel.h"
#include "game/net/TimeService.h"
#include "testing/loadFromPack.h"

namespace {

constexpr auto GAME = GalleryPage::Stage::game;

/// Prepares the page for a dialog. `friends` is the number of friends who play the game, and also of those who don't.
FriendsManager* prepare(GallerySheet& sheet, int friends, int gifts = 0)
{
    sheet.addBackground();
    loadFromPack({MovieClipAsset::PackBase()});
    galleryPlayer();
    FriendsManager::DEBUG_MODE = true;
    FacebookData::instance()->clear();
    FacebookData::instance()->parseSignInMessage({});
    FacebookData::instance()->debugInjectFakeFriends(friends, friends);
    gameManager()->giftsModel()->clear();
    gameManager()->giftsModel()->debugAddGifts(gifts);
    return FriendsManager::instance();
}

const GalleryPage inbox{
    "inbox", [](GallerySheet& sheet) { prepare(sheet, 5, 12)->showInboxDialog({}); }, GAME};

const GalleryPage limit{"inbox, limit reached", [](GallerySheet& sheet) {
    FriendsManager* friends = prepare(sheet, 5, 3);
    protocol::SignInOkMessage signIn;
    signIn.mutable_player()->set_gifts_accepted_in_session_count(GiftsModel::GIFT_HARD_LIMIT);
    signIn.mutable_player()->set_last_gift_accepted_timestamp_millis(
        std::uint64_t(TimeService::serverTimeMs() - 3'600'000));
    gameManager()->giftsModel()->parseSignInMessage(signIn);
    friends->showInboxDialog({});
}, GAME};

const GalleryPage empty{
    "inbox, empty", [](GallerySheet& sheet) { prepare(sheet, 0)->showInboxDialog({}); }, GAME};

const GalleryPage send{
    "send gifts", [](GallerySheet& sheet) { prepare(sheet, 25)->showSendGiftsDialog(); }, GAME};

const GalleryPage permission{"send gifts, permission", [](GallerySheet& sheet) {
    prepare(sheet, 0);
    FacebookData::instance()->askFriendsPermittion({});
}, GAME};

const GalleryPage invite{"invite friends", [](GallerySheet& sheet) {
    prepare(sheet, 25)->showInviteFriendsDialog(InviteFriendsDialog::MODE_INVITE);
}, GAME};

const GalleryPage lonely{"invite friends, none", [](GallerySheet& sheet) {
    prepare(sheet, 0)->showInviteFriendsDialog(InviteFriendsDialog::MODE_FREE_CASH);
}, GAME};

}
