#include "game/models/Player.h"

#include "game/Constants.h"
#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/core/Deployment.h"
#include "game/core/Settings.h"
#include "game/logging/sosTrace.h"
#include "game/models/economy/CommodityType.h"
#include "game/models/game/GameData.h"
#include "game/models/offers/CustomOfferManager.h"
#include "game/models/powerups/PowerupModel.h"
#include "game/models/quests/QuestModel.h"
#include "game/models/room/Room.h"
#include "game/models/tournament/TournamentData.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "game/platform/IFacebookManager.h"
#include "game/platform/PlatformServices.h"
#include "game/store/items/CashStoreItem.h"
#include "protocol/records.h"
#include "runtime/core/shared.h"
#include "runtime/net/address.h"

namespace {

// Client data keys
constexpr std::string_view CARDS_PRICE = "cardsPrice", WON_CARDS = "wonCards";

struct SignedIn : Object {
    Ref<Player> player;
};

/// Returns the new balance, or nullopt if it would be negative.
std::optional<std::uint32_t> newBalance(std::uint32_t balance, std::int64_t change, const std::string& source)
{
    constexpr std::int64_t maxBalance = std::numeric_limits<std::uint32_t>::max();
    if (change < -std::int64_t(balance)) {
        sosTrace("Insufficient balance", change, balance, source, SOSLog::ERROR);
        return {};
    }
    return std::uint32_t(std::min(balance + std::min(change, maxBalance), maxBalance));
}

/// Returns the change, clamped to the 32-bit range used by analytics and quests.
std::int32_t difference(std::uint32_t after, std::uint32_t before)
{
    using Limits = std::numeric_limits<std::int32_t>;
    return std::int32_t(std::clamp<std::int64_t>(std::int64_t(after) - before, Limits::min(), Limits::max()));
}

protocol::CommodityItemMessage emptyReward(protocol::Type type)
{
    protocol::CommodityItemMessage item;
    item.set_type(type);
    item.set_quantity(0);
    return item;
}

}

const Ref<Player>& Player::current()
{
    return shared<SignedIn>()->player;
}

void Player::setCurrent(Player* player)
{
    shared<SignedIn>()->player = player;
}

std::string Player::playerId(const std::string& emptyString)
{
    return current() ? std::to_string(current()->playerId()) : emptyString;
}

Player::Player(const protocol::PlayerMessage& record)
{
    deserialize(record);
}

void Player::deserialize(const protocol::PlayerMessage& record)
{
    const protocol::PlayerMessage earlier = std::exchange(record_, record);
    // Keep the previous values of fields that the record omits.
    if (!record_.has_periodic_bonus_time_millis())
        record_.set_periodic_bonus_time_millis(earlier.periodic_bonus_time_millis());
    if (!record_.has_customizationsettings())
        customizers() = earlier.customizationsettings();

    record_.clear_account();
    for (const auto& item : record.account())
        if (item.type() == protocol::CASH)
            cashCount_ = item.quantity();
        else if (item.type() == protocol::DUST)
            dustCount_ = item.quantity();
        else if (item.type() != protocol::POWERUP && item.type() != protocol::MINIGAME)
            *record_.add_account() = item;
    record_.clear_items();
    record_.clear_chest_slots();
    customizers().clear_customizations();
    cards_.clear();
    setChestsOpened(std::int32_t(record.open_chests_count()));
}

void Player::fillPlayerMessage(protocol::PlayerMessage& message) const
{
    message.set_player_id(playerId());
    message.set_xp_count(xpCount());
    message.set_xp_level(xpLevel());
    message.set_coins_count(cashCount_);
    message.set_bingos_count(bingosCount());
    message.set_daubs_count(daubsCount());
    message.set_games_count(gamesCount());
    message.set_powerups_used_count(powerupsUsedCount());
    message.set_magicboxes_opened_count(record_.magicboxes_opened_count());
    message.set_open_chests_count(std::uint32_t(chestsOpened_));
    *message.mutable_completed_objectives() = record_.completed_objectives();
    message.set_bonus_used_timestamp(record_.bonus_used_timestamp());
    message.set_lifetime_value(lifetimeValue());
    message.set_invites_sent_count(record_.invites_sent_count());
    message.set_periodic_bonus_time_millis(record_.periodic_bonus_time_millis());
    auto& selected = *message.mutable_customizationsettings();
    selected.set_selectedcardid(customizerCardId());
    selected.set_selecteddaubiconid(customizerDaubId());
    selected.set_selectedvoiceoverid(customizerVoiceOverId());
    selected.set_selectedavatarid(customizerAvatarId());

    for (const auto& [type, quantity] :
        {std::pair(protocol::CASH, cashCount_), {protocol::DUST, dustCount_}}) {
        auto* item = message.add_account();
        item->set_type(type);
        item->set_quantity(quantity);
    }
    message.mutable_account()->MergeFrom(record_.account());
}

std::string Player::fullName() const
{
    return lastName().empty() ? firstName() : firstName() + " " + lastName();
}

bool Player::isAdmin() const
{
    return record_.access_level() == deployment.adminAccessLevel;
}

bool Player::isBot() const
{
    return protocol::isBot(record_);
}

std::string Player::getAvatarURL(const std::string& url, const std::string& facebookId, int width, int height)
{
    if (!url.empty() || facebookId.empty() || facebookId == "0" || Constants::SOCIAL_HOST().empty())
        return url;
    return Settings::instance()->avatarProxyPrefix() + Constants::SOCIAL_HOST() + "/"
        + PlatformServices::facebookManager()->graphApiVersion() + "/" + percentEncode(facebookId)
        + "/picture?width=" + std::to_string(width) + "&height=" + std::to_string(height);
}

std::string Player::getAlternativeAvatarURL(const protocol::PlayerMessage& record)
{
    if (record.avatar().empty() || Constants::AVATARS_URL().empty())
        return {};
    std::string path;
    for (const std::string& part : split(record.avatar(), '/'))
        path += (path.empty() ? "" : "/") + percentEncode(part);
    return Constants::AVATARS_URL() + path;
}

void Player::setXpLevel(std::uint32_t level)
{
    if (level == xpLevel())
        return;
    record_.set_xp_level(level);
    dispatchEvent(EVENT_LEVEL_CHANGE);
}

std::uint32_t Player::level() const
{
    const GameData* data = gameManager()->gameData();
    return data->playerLevels().empty() ? xpLevel() : data->getLevelForXp(xpCount());
}

std::uint64_t Player::getXpForNextLevel() const
{
    return gameManager()->gameData()->getXpCountForLevel(level() + 1);
}

void Player::setChestsOpened(std::int32_t count)
{
    if (std::exchange(chestsOpened_, count) != count)
        gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void Player::setLifetimeValue(std::uint32_t value)
{
    record_.set_lifetime_value(value);
    dispatchEvent(EVENT_LIFE_TIME_VALUE_CHANGE);
}

void Player::setNextPeriodicTimeValue(std::int64_t time)
{
    record_.set_periodic_bonus_time_millis(std::uint64_t(time));
}

void Player::setCashCount(std::uint32_t count, const std::string& source)
{
    if (count == cashCount_)
        return;
    const std::int32_t change = difference(count, cashCount_);
    cashCount_ = count;
    gameManager()->customOfferManager()->triggerCriticalResourceValues();
    gameManager()->analyticsManager()->sendCommodityAddedEvent(CommodityType::CASH, change, source);
    gameManager()->questModel()->cashCollected(change, source);
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
    dispatchEvent(EVENT_CASH_CHANGE);
}

void Player::updateCashCount(std::int64_t change, const std::string& source)
{
    if (const auto count = newBalance(cashCount_, change, source))
        setCashCount(*count, source);
}

void Player::setDustCount(std::uint32_t count, const std::string& source)
{
    if (count == dustCount_)
        return;
    const std::int32_t change = difference(count, dustCount_);
    dustCount_ = count;
    gameManager()->analyticsManager()->sendCommodityAddedEvent(CommodityType::DUST, change, source);
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void Player::updateDustCount(std::int64_t change, const std::string& source)
{
    if (const auto count = newBalance(dustCount_, change, source))
        setDustCount(*count, source);
}

void Player::grantCash(std::int64_t quantity, const std::string& source)
{
    const std::uint32_t before = cashCount_;
    updateCashCount(quantity, source);
    reservedCash_->add(difference(cashCount_, before));
}

void Player::grantDust(std::int64_t quantity, const std::string& source)
{
    const std::uint32_t before = dustCount_;
    updateDustCount(quantity, source);
    reservedDust_->add(difference(dustCount_, before));
}

void Player::consumeStoreItem(const IStoreItem& item, std::int32_t restValue)
{
    if (const auto* cash = dynamic_cast<const CashStoreItem*>(&item))
        grantCash(cash->quantity(), "storeItem:" + item.itemId());
    setLifetimeValue(lifetimeValue() + std::uint32_t(item.value() - restValue));
    dispatchEvent(PURCHASE_REGISTERED);
}

double Player::currentLiveEventScore() const
{
    return gameManager()->tournamentData()->currentLiveEventScore();
}

void Player::setCurrentLiveEventScore(double score)
{
    gameManager()->tournamentData()->setCurrentLiveEventScore(score);
}

std::uint32_t Player::currentLiveEventRank() const
{
    return gameManager()->tournamentData()->currentLiveEventRank();
}

void Player::setCurrentLiveEventRank(std::uint32_t rank)
{
    gameManager()->tournamentData()->setCurrentLiveEventRank(rank);
}

void Player::cleanAll()
{
    protocol::PlayerMessage fresh;
    fresh.set_player_id(record_.player_id());
    fresh.set_avatar(record_.avatar());
    fresh.set_first_name(record_.first_name());
    fresh.set_last_name(record_.last_name());
    fresh.set_facebook_id_string(record_.facebook_id_string());
    fresh.set_magicboxes_opened_count(record_.magicboxes_opened_count());
    fresh.set_xp_level(record_.xp_level());
    *fresh.mutable_account() = record_.account();
    record_ = fresh;
    setXpLevel(0);
    setLifetimeValue(0);
    setChestsOpened(0);
    clearCards();
}

std::string Player::cardsIdsHash() const
{
    std::string ids;
    for (const auto& card : cards_)
        ids += std::to_string(card->cardId);
    return ids;
}

void Player::parseCardMessages(const google::protobuf::RepeatedPtrField<protocol::CardMessage>& messages)
{
    cards_.clear();
    for (const auto& message : messages)
        cards_.push_back(make<Card>(message));
}

void Player::clearCards()
{
    cards_.clear();
    for (const std::string_view key : {CARDS_PRICE, WON_CARDS})
        gameManager()->clientDataManager()->deleteValue(key);
}

void Player::refundAndClearCards()
{
    if (hasCards())
        updateCashCount(cardsPrice(), "cardRefund");
    clearCards();
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

void Player::refundLostCards()
{
    const Value price = gameManager()->clientDataManager()->getValue(CARDS_PRICE);
    if (hasCards() || !price.isPresent())
        return;
    updateCashCount(price.toUint32(), "cardRefund");
    clearCards();
}

void Player::setCardsPrice(std::uint32_t price)
{
    gameManager()->clientDataManager()->deleteValue(WON_CARDS);
    gameManager()->clientDataManager()->setValue(CARDS_PRICE, price);
}

std::uint32_t Player::cardsPrice() const
{
    const Value price = gameManager()->clientDataManager()->getValue(CARDS_PRICE);
    // An earlier version of the game did not store it.
    return price.isPresent() ? price.toUint32()
                             : gameManager()->tournamentData()->getCardCost(std::uint32_t(cards_.size()));
}

bool Player::addWonCard(std::uint32_t cardId)
{
    if (hasWon(cardId))
        return false;
    std::vector<Value> won = gameManager()->clientDataManager()->getValue(WON_CARDS).values();
    won.emplace_back(cardId);
    gameManager()->clientDataManager()->setValue(WON_CARDS, Value::list(std::move(won)));
    return true;
}

bool Player::hasWon(std::uint32_t cardId) const
{
    const std::vector<Value> won = gameManager()->clientDataManager()->getValue(WON_CARDS).values();
    return std::ranges::find(won, Value(cardId)) != won.end();
}

void Player::debugCreateCards(std::uint32_t count)
{
    cards_.clear();
    for (std::uint32_t id = count; id-- > 0;) {
        std::array<std::array<std::uint32_t, 15>, 5> columns;
        for (std::uint32_t column = 0; column < columns.size(); ++column) {
            for (std::uint32_t i = 0; i < 15; ++i)
                columns[column][i] = 15 * column + 1 + i;
            shuffle(columns[column]);
        }
        std::vector<std::uint32_t> numbers;
        for (std::size_t row = 0; row < 5; ++row)
            for (std::size_t column = 0; column < 5; ++column)
                if (row != 2 || column != 2)
                    numbers.push_back(columns[column][row]);
        cards_.push_back(make<Card>(id, std::move(numbers)));
    }
}

void Player::clearEarned()
{
    xpEarned_ = 0;
    cashEarnedInRound_ = 0;
    cashEarnedFromRoundPrizes_ = 0;
    powerupsUsedInRound_ = 0;
    liveEventScoreEarned_ = 0;
}

PowerupCounts Player::consumeEarned()
{
    grantCash(cashEarnedFromRoundPrizes_, "bingoPrize");
    grantCash(cashEarnedInRound_, "daubCell");

    PowerupModel* powerups = gameManager()->powerupModel();
    const PowerupCounts earned =
        powerups->addPowerupsFromDrop(std::uint32_t(PowerupModel::getEarnedPowerup(powerupsUsedInRound_)),
            powerups->roundEndDropTable(), "roundEnd");
    powerupsEarned_ = totalOf(earned);

    setCurrentLiveEventScore(currentLiveEventScore() + liveEventScoreEarned_);
    StakeData* stake =
        Room::current() ? Room::current()->stakeData() : gameManager()->gameData()->getDefaultStake();
    gameManager()->questModel()->scoreEarned(std::int32_t(liveEventScoreEarned_), stake);
    return earned;
}

std::vector<protocol::CommodityItemMessage> Player::consumeExp()
{
    const std::vector<XPLevel>& levels = gameManager()->gameData()->playerLevels();
    const std::uint32_t oldLevel = level();
    // Cap XP at the last level, but never reduce it.
    const std::uint64_t maxXp = levels.empty()
        ? std::numeric_limits<std::uint32_t>::max()
        : std::max<std::uint64_t>(gameManager()->gameData()->maxXp(), xpCount());
    setXpCount(std::uint32_t(std::min(std::uint64_t(xpCount()) + xpEarned_, maxXp)));
    if (!levels.empty())
        setXpLevel(level());

    auto cash = emptyReward(protocol::CASH);
    auto powerups = emptyReward(protocol::POWERUP);
    for (const XPLevel& row : levels) {
        if (row.level <= std::int32_t(oldLevel) || row.level > std::int32_t(xpLevel()))
            continue;
        for (const auto& reward : row.rewards)
            if (reward.type() == protocol::CASH) {
                updateCashCount(reward.quantity(), "levelUp");
                cash.set_quantity(cash.quantity() + reward.quantity());
            } else if (reward.type() == protocol::POWERUP) {
                gameManager()->powerupModel()->addPowerupFromMessage(reward, "levelUp");
                powerups.set_quantity(powerups.quantity() + reward.quantity());
            }
        gameManager()->analyticsManager()->sendDeltaDNAEvent(DDNALevelUpEvent(row));
    }
    return {cash, powerups};
}

std::int64_t Player::getBadBingoFinishTime(const std::string& roomTypeName, std::uint32_t cardId) const
{
    const auto found = badBingos_.find(roomTypeName + std::to_string(cardId) + "timestamp");
    return found == badBingos_.end() ? 0 : found->second;
}

void Player::setBadBingoFinishTime(const std::string& roomTypeName, std::uint32_t cardId, std::int64_t time)
{
    badBingos_[roomTypeName + std::to_string(cardId) + "timestamp"] = time;
}

std::int32_t Player::getBadBingoTimeCoefficient(
    const std::string& roomTypeName, std::uint32_t /*cardId*/) const
{
    const auto found = badBingos_.find(roomTypeName + "coefficient");
    return found == badBingos_.end() ? 0 : std::int32_t(found->second);
}

void Player::setBadBingoTimeCoefficient(
    const std::string& roomTypeName, std::uint32_t /*cardId*/, std::int32_t count)
{
    badBingos_[roomTypeName + "coefficient"] = count;
}

void Player::clearBadBingoFinishTimes(const std::string& roomTypeName)
{
    std::erase_if(
        badBingos_, [&](const auto& entry) { return entry.first.find(roomTypeName) != std::string::npos; });
}
