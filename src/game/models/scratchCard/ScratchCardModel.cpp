/*
 * Sells scratch cards for bonus scratches or cash and decides when to offer them. The server's
 * configuration supplies a chance table for each card type, and the player's account supplies the
 * bonus scratches. A purchase checks the means, draws the result, and only then pays and announces
 * the change. Balance changes made here are reported to the server with a player update message.
 */
#include "game/models/scratchCard/ScratchCardModel.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/inHouseEvents.h"
#include "game/analytics/transactionEvents.h"
#include "game/logging/sosTrace.h"
#include "game/models/Player.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "runtime/core/addCounts.h"

namespace {

// Stored with the client data, so renaming the key would lose the marks already saved.
constexpr const char* WAS_SHOWN_KEY = "scratchCardWasShownForPlayer";

}

void ScratchCardModel::deserializeConfig(
    const google::protobuf::RepeatedPtrField<protocol::ScratchLotteryDataMessage>& scratchLotteries,
    std::uint32_t minCashCount)
{
    minimumCashCount_ = std::int32_t(minCashCount);
    // A table replaces the one of the same name. Types missing from the message keep their old
    // table.
    for (const auto& lottery : scratchLotteries)
        chanceTableByType_[lottery.name()] = ScratchResultChanceTable().parse(&lottery);
}

// Some tables have enough amounts to fill a winning card but not a losing one. These are never used. Otherwise, only
// losses would fail, and the player could try again for free until a win.
bool ScratchCardModel::isPlayable(const std::string& type) const
{
    const auto found = chanceTableByType_.find(type);
    return found != chanceTableByType_.end() && found->second.isPlayable();
}

// An unknown type costs 0, so canAfford() lets it through for a player with no debt. drawCard()
// then refuses it, and nothing is paid.
std::int32_t ScratchCardModel::getPricePerScratch(const std::string& type) const
{
    const auto found = chanceTableByType_.find(type);
    if (found != chanceTableByType_.end())
        return found->second.price();
    sosTrace("Could not find price for scratch card type " + type, SOSLog::ERROR);
    return 0;
}

void ScratchCardModel::deserializeBonusScratches(const Account& account)
{
    // The account lists what the player has, so a missing item must count as zero rather than keep
    // the old number.
    bonusScratchesLow_ = bonusScratchesHigh_ = 0;
    for (const auto& item : account)
        if (item.type() == protocol::MINIGAME && item.powerup_type() == protocol::SCRATCH_LOW)
            bonusScratchesLow_ = std::int32_t(item.quantity());
        else if (item.type() == protocol::MINIGAME && item.powerup_type() == protocol::SCRATCH_HIGH)
            bonusScratchesHigh_ = std::int32_t(item.quantity());
    dispatchEvent(CHANGE);
}

// The reverse of deserializeBonusScratches(). It appends both items even when a count is zero, and
// doesn't look for existing ones.
void ScratchCardModel::addBonusScratchesToAccount(Account& account) const
{
    for (const auto& [type, count] : {std::pair(protocol::SCRATCH_LOW, bonusScratchesLow_),
             {protocol::SCRATCH_HIGH, bonusScratchesHigh_}}) {
        auto* item = account.Add();
        item->set_type(protocol::MINIGAME);
        item->set_powerup_type(type);
        item->set_quantity(std::uint32_t(count));
    }
}

std::int32_t ScratchCardModel::totalBonusScratches() const
{
    return addCounts(bonusScratchesLow_, bonusScratchesHigh_);
}

bool ScratchCardModel::hasBonusScratch(std::string_view type) const
{
    return (type == X20_CARD_TYPE && bonusScratchesLow_ > 0)
        || (type == X50_CARD_TYPE && bonusScratchesHigh_ > 0);
}

void ScratchCardModel::addBonusScratch(std::string_view cardType, std::int32_t quantity)
{
    if (cardType == X20_CARD_TYPE)
        bonusScratchesLow_ = addCounts(bonusScratchesLow_, quantity);
    else if (cardType == X50_CARD_TYPE)
        bonusScratchesHigh_ = addCounts(bonusScratchesHigh_, quantity);
    // Sent even if the card type matched neither counter. Unlike a purchase, this dispatches no
    // CHANGE.
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

bool ScratchCardModel::canAfford(const std::string& cardType) const
{
    const Player* player = Player::current();
    // A bonus scratch is enough on its own, whatever the cash. Without a signed-in player nothing
    // is affordable.
    return player
        && (hasBonusScratch(cardType) || std::int64_t(player->cashCount()) >= getPricePerScratch(cardType));
}

Ref<ScratchResult> ScratchCardModel::buyScratchCard(const std::string& cardType)
{
    if (!canAfford(cardType))
        return nullptr;
    // Draws before paying, so that a failed draw costs nothing. CHANGE comes last, when listeners
    // can read the new balances.
    Ref<ScratchResult> result = drawCard(cardType);
    if (!result)
        return nullptr;
    pay(cardType);
    dispatchEvent(CHANGE);
    return result;
}

Ref<ScratchResult> ScratchCardModel::drawCard(const std::string& cardType) const
{
    if (!isPlayable(cardType)) {
        sosTrace("No playable table for scratch card type " + cardType, SOSLog::ERROR);
        return nullptr;
    }
    auto result = make<ScratchResult>(cardType);
    // at() cannot throw here, because isPlayable() has just found the entry.
    const ScratchResultChanceTable& table = chanceTableByType_.at(cardType);
    result->generateFromItem(table.getRandomResult(), table.weightedItems());
    return result;
}

// Requires that canAfford() holds, as neither balance is checked again. Bonus scratches go first,
// and cash is taken only when none is left for this type.
void ScratchCardModel::pay(const std::string& cardType)
{
    AnalyticsManager* analytics = gameManager()->analyticsManager();
    std::int32_t price = 0;
    if (hasBonusScratch(cardType)) {
        // hasBonusScratch() is true only for the two known types, so anything but X20 is X50 here,
        // and the counter is above zero.
        --(cardType == X20_CARD_TYPE ? bonusScratchesLow_ : bonusScratchesHigh_);
    } else {
        price = getPricePerScratch(cardType);
        Player::current()->updateCashCount(-std::int64_t(price), "scratchCardBuy");
        analytics->sendEvent(BuyInGameItemEvent("scratchCard", 1, "cash", price));
    }
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
    // A bonus scratch is reported here too, with a price of 0, whereas the item event above is
    // sent for cash purchases only.
    analytics->sendDeltaDNAEvent(DDNAScratchCardTransactionEvent(cardType, std::uint32_t(price)));
}

bool ScratchCardModel::wasShownForPlayer() const
{
    return gameManager()->clientDataManager()->getValue(WAS_SHOWN_KEY, false).isSet();
}

void ScratchCardModel::markScratchCardAsShownForPlayer()
{
    gameManager()->clientDataManager()->setValue(WAS_SHOWN_KEY, true);
}

bool ScratchCardModel::shouldShowScratchCard() const
{
    const Player* player = Player::current();
    // Cash must exceed the minimum, not just equal it. Once marked as shown, the card stays on
    // offer even if the cash drops below that.
    return (player && std::int64_t(player->cashCount()) > minimumCashCount_) || wasShownForPlayer();
}
