#include "game/features/round/hud/WinnersPane.h"

#include "game/core/DelayCallUtils.h"
#include "game/core/LayoutHelper.h"
#include "game/features/round/hud/WinnerPlate.h"
#include "runtime/core/Clock.h"
#include "runtime/core/random.h"

namespace {

constexpr double NEXT_PLATE_DELAY = 0.05;
constexpr std::uint64_t FAKE_PLAYER_ID = 1125;
constexpr const char* DEFAULT_NAME = "Guest";

protocol::PlayerBingoedMessage fakeWinner(
    const std::string& facebookId, const std::string& name, const std::string& avatar)
{
    protocol::PlayerBingoedMessage message;
    message.mutable_room();
    protocol::PlayerMessage& player = *message.mutable_player();
    player.set_player_id(FAKE_PLAYER_ID);
    if (!facebookId.empty())
        player.set_facebook_id_string(facebookId);
    player.set_first_name(name.empty() ? DEFAULT_NAME : name);
    if (!avatar.empty())
        player.set_avatar(avatar);
    return message;
}

}

Color WinnersPane::noAvatarBgColor()
{
    const std::size_t index = noAvatarBgColorIndex % NO_AVATAR_BG_COLORS.size();
    noAvatarBgColorIndex = index + 1;
    return NO_AVATAR_BG_COLORS[index];
}

WinnersPane::WinnersPane()
{
    noAvatarBgColorIndex = std::size_t(randomIndex(NO_AVATAR_BG_COLORS.size()));
    for (int i = 0; i < MOBILE_CAPACITY; ++i)
        addPlate();
}

WinnersPane::~WinnersPane() = default;

void WinnersPane::addPlate()
{
    const std::size_t index = plates_.size();
    auto* plate = addChild(make<WinnerPlate>(int(index)));
    plate->setY(ITEM_HEIGHT_AND_GAP * double(index) * pxScale());
    plates_.push_back(plate);
    if (appearCalled_)
        plate->tweenAppear(0);
}

void WinnersPane::appear(double baseDelay)
{
    blockAddNewWinners_ = false;
    appearCalled_ = true;
    for (std::size_t i = 0; i < plates_.size(); ++i)
        plates_[i]->tweenAppear(baseDelay + NEXT_PLATE_DELAY * double(i));
}

void WinnersPane::addWinnerFromPlayerBingoedMessage(
    const protocol::PlayerBingoedMessage& message, bool animate)
{
    if (blockAddNewWinners_)
        return;
    nextPlateIndex_ = std::min(nextPlateIndex_, plates_.size() - 1);
    WinnerPlate* plate = plates_[nextPlateIndex_++];
    plate->setWinnerData(message);
    if (!animate)
        plate->needToAnimate = false;
    ++winnersCount_;
}

void WinnersPane::reset(bool isStartGame)
{
    winnersCount_ = 0;
    nextPlateIndex_ = 0;
    appearCalled_ = false;
    blockAddNewWinners_ = !isStartGame;
    for (const auto& plate : plates_)
        plate->reset();
}

void WinnersPane::resize()
{
    for (const auto& plate : plates_)
        plate->resize();
    const double space = layoutHelper()->stageHeight() - y();
    const double plateHeight = ITEM_HEIGHT_AND_GAP * pxScale() * scale();
    const auto count = std::size_t(std::max<double>(MOBILE_CAPACITY, space / plateHeight));
    while (plates_.size() < count)
        addPlate();
    while (plates_.size() > count) {
        plates_.back()->destroy();
        plates_.pop_back();
    }
    setScale(scale() * std::min(1.0, space / (plateHeight * double(count))));
}

void WinnersPane::deviceOrientationChanged()
{
    for (const auto& plate : plates_)
        plate->deviceOrientationChanged();
}

void WinnersPane::addTutorialPlayer(double delay,
    const std::optional<protocol::PlayerBingoedMessage>& message, const std::string& facebookId,
    const std::string& userNickName, const std::string& avatarUrl)
{
    const auto add = [this, winner = message.value_or(fakeWinner(facebookId, userNickName, avatarUrl))] {
        protocol::PlayerBingoedMessage placed = winner;
        placed.set_place(winnersCount_ + 1);
        addWinnerFromPlayerBingoedMessage(placed);
    };
    if (delay <= 0)
        add();
    else
        DelayCallUtils::add(animationClock.delayedCall(delay, {this, add}), DELAY_CALLS_BUNDLE);
}

protocol::PlayerBingoedMessage WinnersPane::debugGetPlayerBingoedMessage(
    bool hasFacebookID, std::uint32_t place)
{
    // Fake account ids
    static constexpr std::array accounts{"100000000000001", "100000000000002", "100000000000003"};
    protocol::PlayerBingoedMessage message =
        fakeWinner(hasFacebookID ? accounts[std::size_t(randomIndex(accounts.size()))] : "",
            (hasFacebookID ? "fbUser " : "noFbUser ") + std::to_string(place), "");
    message.set_place(place);
    return message;
}
