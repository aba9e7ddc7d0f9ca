#include "game/ui/widgets/LeaderboardAvatar.h"

#include "game/assets/AtlasAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/LiveEventLeaderboardPosition.h"
#include "game/models/Player.h"
#include "game/ui/UIUtils.h"
#include "game/ui/widgets/XImage.h"
#include "runtime/core/time.h"
#include "runtime/display/Quad.h"

namespace {

constexpr int STOCK_AVATARS_COUNT = 5;
constexpr double REQUESTED_SIDE = 85; // design pixels
constexpr std::int64_t LOAD_INTERVAL = 500; // milliseconds
constexpr double RETRY_DELAY = 0.51; // seconds

}

LeaderboardAvatar::LeaderboardAvatar(double side)
    : side_(side * pxScale())
    , image_(addChild(make<XImage>(AtlasAsset::getEmptyTexture())))
    , lastLoadTime_(-LOAD_INTERVAL)
{
    setMask(make<Quad>(side_, side_));
    image_->addEventListener(COMPLETE, {this, &LeaderboardAvatar::alignAvatar});
}

void LeaderboardAvatar::show(const LiveEventLeaderboardPosition& position, int index)
{
    const int stock = index % STOCK_AVATARS_COUNT + 1;
    image_->setDefaultTexture(commonTexture("avatars/" + std::to_string(stock)));
    const int side = int(REQUESTED_SIDE * pxScale());
    address_ = position.hasAvatarSources()
        ? Player::getAvatarURL(position.avatarUrl(), position.facebookId(), side, side)
        : "";
    setAvatarImage();
}

void LeaderboardAvatar::setAvatarImage()
{
    animationClock.cancel(std::exchange(retryCall_, 0));
    if (!address_.empty() && image_->imageURL() == address_)
        return;
    const bool loads = !address_.empty() && !XImage::hasInCache(address_);
    if (loads && uptime() - lastLoadTime_ < LOAD_INTERVAL) {
        image_->setImageURL("");
        retryCall_ = animationClock.delayedCall(RETRY_DELAY, {this, &LeaderboardAvatar::setAvatarImage});
    } else {
        if (loads)
            lastLoadTime_ = uptime();
        image_->setImageURL(address_);
    }
    alignAvatar();
}

void LeaderboardAvatar::alignAvatar()
{
    image_->readjustSize();
    image_->setScale(1);
    UIUtils::fitInBounds(image_, {0, 0, side_, side_}, {}, HAlign::center, VAlign::center);
}
