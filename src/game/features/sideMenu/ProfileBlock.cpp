#include "game/features/sideMenu/ProfileBlock.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/ui/widgets/MultiCharsLabel.h"
#include "game/ui/widgets/XImage.h"

namespace {

constexpr double AVATAR_SIZE = 72;

}

ProfileBlock::ProfileBlock() : SideMenuBlock({0x00a2ff, 0x10b2ff, 1, 72}, 75)
{
    addLine(this, 72);
    addAvatar();
    addLevel();
    addName();
}

ProfileBlock::~ProfileBlock() = default;

// The avatar is scaled to the size of its placeholder.
void ProfileBlock::addAvatar()
{
    std::string address;
    const int size = int(std::ceil(AVATAR_SIZE * pxScale()));
    if (IFacebookManager* network = PlatformServices::facebookManager(); network->isConnected())
        address = Player::getAvatarURL("", network->facebookId(), size, size);
    addChild(make<XImage>(commonTexture("side_menu/avatar_placeholder"), address))
        ->setPosition(37 * pxScale(), pxScale());
}

void ProfileBlock::addLevel()
{
    const auto badge = addChild(make<Image>(commonTexture("side_menu/xp_background")));
    badge->centerPivot();
    badge->setPosition(158 * pxScale(), 37 * pxScale());

    const Player* player = Player::current();
    const auto level = addChild(make<XTextField>(64 * pxScale(), 40 * pxScale(),
        XTextFieldStyle::MenuProfileXpLabel, player ? std::to_string(player->level()) : "-"));
    level->setShrinkToFit(true);
    level->centerPivot();
    level->setPosition(badge->x(), badge->y() + 2 * pxScale());
}

void ProfileBlock::addName()
{
    const Player* player = Player::current();
    nameLabel_ = make<MultiCharsLabel>(XTextFieldStyle::MenuProfileNickNameLabel, 240 * pxScale(),
        50 * pxScale(), player ? player->firstName() : "no player", true);
    XTextField* name = nameLabel_->textField();
    name->setPosition(202 * pxScale(), 12 * pxScale());
    addChild(Ref(name));
}
