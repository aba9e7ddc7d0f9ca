#include "game/features/tournament/PodiumAvatar.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/features/tournament/tournamentViews.h"
#include "game/models/Player.h"
#include "game/ui/UIUtils.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "game/ui/widgets/PreloaderXImageWrapper.h"

using namespace tournamentViews;

namespace {

struct Place {
    std::string_view badge, border;
    Color nameColor;
};

constexpr std::array<Place, PodiumAvatar::PLACES> places{{
    {"dialogs/leaderboard/place_1", "dialogs/leaderboard/gold_border", 0xf2da0e},
    {"dialogs/leaderboard/place_2", "dialogs/leaderboard/silver_border", 0xa3e7ff},
    {"dialogs/leaderboard/place_3", "dialogs/leaderboard/bronze_border", 0xffb769},
}};
constexpr Color BOT_COLOR = 0xf05a5c;
constexpr double NAME_WIDTH = 220;

}

PodiumAvatar::PodiumAvatar(int placeIndex, const protocol::TournamentTopPlayer& topPlayer)
{
    const Place& style = places.at(std::size_t(placeIndex));
    const auto player = make<Player>(topPlayer.player());
    const int side = int(SIDE * pxScale());

    auto* avatar = addChild(make<PreloaderXImageWrapper>(AtlasAsset::getEmptyTexture(),
        Player::getAvatarURL(player->avatarSource(), player->facebookId(), side, side), true));
    avatar->setWidth(side);
    avatar->setHeight(side);
    avatar->setMask(UIUtils::createRoundedRectMaskCanvas(SIDE, SIDE, 22));
    addPanel(this, style.border, {-6, -6, SIDE + 12, SIDE + 12}, {30, 30, 4, 4});
    addIcon(this, style.badge, {4, 8})->setRotation(-0.45);

    const Color color = player->isBot() && revealsBots() ? BOT_COLOR : style.nameColor;
    const auto name = make<MultiCharsLabel>(XTextFieldStyle::getWalrus(28, color), NAME_WIDTH * pxScale(),
        (HEIGHT - SIDE) * pxScale(), player->firstName(), true);
    place(addChild(Ref(name->textField())), {(SIDE - NAME_WIDTH) / 2, SIDE + 6});
}
