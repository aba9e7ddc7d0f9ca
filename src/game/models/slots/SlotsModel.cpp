/*
 * Turns the server's static data into weighted chance tables and plays spins on them.
 * deserializeStaticData() has to come first, since it fills the stakes and tables on which spins,
 * bonus spins and the dialog depend. useSpin() makes the checks that can refuse a spin, then takes
 * the payment, draws a reward and credits it through the delegate before it returns.
 * getRewardTypes() only chooses symbols that fit a reward already drawn. Bonus spins live in an
 * account list here, while the chosen bet and the tutorial's progress are kept in the client data.
 */
#include "game/models/slots/SlotsModel.h"

#include "game/GameManager.h"
#include "game/analytics/AnalyticsManager.h"
#include "game/analytics/progressEvents.h"
#include "game/assets/MovieClipAsset.h"
#include "game/core/LayoutHelper.h"
#include "game/models/Player.h"
#include "game/net/ClientDataManager.h"
#include "game/net/ConnectionManager.h"
#include "runtime/core/addCounts.h"
#include "runtime/core/numbers.h"

#include <set>

namespace {

using Type = SlotMachineRewardType;

constexpr const char* BET_INDEX_KEY = "slotMachineBetIndex";
constexpr const char* TUTOR_SPIN_COUNT_KEY = "slotMachineTutorSpinCount";
// Once the stored count reaches this number, paid spins no longer raise it.
constexpr std::int32_t TUTOR_SPINS = 8;
// Ends the redrawing in drawResult() when a table holds nothing but free spins.
constexpr int MAX_REDRAWS = 100;

template <class List, class Item>
bool contains(const List& list, const Item& item)
{
    return std::ranges::find(list, item) != list.end();
}

// Returns null for a type that pays nothing, such as NO_WIN or an unknown one.
// SlotMachineReward::isWin() relies on this.
Ref<CommodityItem> itemOf(std::string_view type, std::int32_t quantity)
{
    const std::optional<CommodityType> commodity = Type::getCommodityType(type);
    if (!commodity)
        return nullptr;
    return CommodityItem::create(*commodity, std::string(Type::getCommoditySubType(type)), quantity);
}

void sendPlayerUpdate()
{
    gameManager()->connectionManager()->sendPlayerUpdateMessage();
}

}

SlotsModel::SlotsModel(Ref<SlotsDelegate> delegate) : delegate_(std::move(delegate)) { }

SlotsModel::~SlotsModel() = default;

// Tables

void SlotsModel::deserializeStaticData(const protocol::StaticDataMessage& staticData)
{
    // New static data replaces the old instead of adding to it. The bonus spins go too, so
    // deserializeBonusSpins() has to run after this method.
    rewardsChanceTableBySpinType_.clear();
    betList_.clear();
    reelRewards_.clear();
    cashPayoutsData_.clear();
    itemsPayoutsData_.clear();
    bonusSpinsAccount_.clear();
    // The quantities must be known before the rows are read, because each reward's item is
    // computed from them.
    readQuantities(staticData);

    std::set<std::string> knownTypes;
    for (const protocol::SlotMachineStatic& row : staticData.slotmachinestatic()) {
        const auto reward = make<SlotMachineReward>();
        reward->parse(row);
        reward->commodityItem = getCommodityItemByTypeAndStake(reward->rewardType, reward->stake);
        // A type can occur in many rows, one for each stake and spin type. Only its first row
        // reaches the payout lists and the reels, so each type appears there once.
        if (knownTypes.insert(reward->rewardType).second)
            addPayout(reward);
        addToTable(reward->spinType, reward->stake, reward);
    }
    // Largest payout first; equal ones keep the order of the table.
    std::ranges::stable_sort(cashPayoutsData_, std::greater(), &Payout::count);
}

void SlotsModel::readQuantities(const protocol::StaticDataMessage& staticData)
{
    freeSpinsCountByStake_.clear();
    rewardCountByType_.clear();
    std::int32_t fewest = 0, most = 0;
    for (const protocol::GenericDropDataMessage& row : staticData.genericdropdata()) {
        const std::int32_t count = toInt32(row.weight());
        if (row.type() == "slotsWinningsQuantities") {
            rewardCountByType_[row.entry()] = count;
        } else if (row.type() == "freeSpinsByBet") {
            freeSpinsCountByStake_[toInt32(leadingNumber(row.entry()))] = count;
            // While `most` is 0, no count has been seen, and the first one sets both ends. Counts
            // of 5, 3 and 10 give 5 to 5, then 3 to 5, then 3 to 10.
            fewest = most == 0 ? count : std::min(fewest, count);
            most = std::max(most, count);
        }
    }
    // The text is "3-10" for a range, "5" if both ends are equal, and "0" if there are no rows.
    freeSpinsMinMax_ = std::to_string(fewest) + (fewest == most ? "" : "-" + std::to_string(most));
}

// Cash payouts list the plain count, not multiplied by a stake. Other payouts list the quantity of
// the reward's item, or 0 if it has none. NO_WIN is in neither list.
void SlotsModel::addPayout(SlotMachineReward* reward)
{
    if (reward->placeOnReel())
        reelRewards_.emplace_back(reward);
    if (reward->isCashReward())
        cashPayoutsData_.push_back({reward, rewardCount(reward->rewardType)});
    else if (reward->rewardType != Type::NO_WIN)
        itemsPayoutsData_.push_back({reward, reward->commodityItem ? reward->commodityItem->quantity : 0});
}

void SlotsModel::addToTable(const std::string& spinType, std::int32_t stake, SlotMachineReward* reward)
{
    // The lookup creates an empty slot for a new pair of spin type and stake, and the reference
    // lets the code below fill it in place.
    Ref<SlotMachineChanceTable>& table = rewardsChanceTableBySpinType_[spinType][stake];
    if (!table) {
        table = make<SlotMachineChanceTable>();
        table->spinType = spinType;
        table->stake = stake;
    }
    table->weightedList.addWeightedItem(reward, reward->weight);
    // Keeps the stakes ascending and free of duplicates: 5, 1, 5, 2 become 1, 2, 5. Bet indexes
    // refer to this order, and stakeOf() takes the first element as the lowest stake.
    if (!contains(betList_, stake))
        betList_.insert(std::ranges::lower_bound(betList_, stake), stake);
}

SlotMachineChanceTable* SlotsModel::findTable(const std::string& spinType, std::int32_t stake) const
{
    const auto tables = rewardsChanceTableBySpinType_.find(spinType);
    if (tables == rewardsChanceTableBySpinType_.end())
        return nullptr;
    const auto table = tables->second.find(stake);
    return table == tables->second.end() ? nullptr : table->second.get();
}

std::int32_t SlotsModel::rewardCount(std::string_view type) const
{
    const auto found = rewardCountByType_.find(type);
    // A type without a quantity row counts as one.
    return found == rewardCountByType_.end() ? 1 : found->second;
}

Ref<CommodityItem> SlotsModel::getCommodityItemByTypeAndStake(std::string_view type, std::int32_t stake) const
{
    // Without this, cash prizes at stake 0 would be multiplied down to nothing.
    stake = std::max(stake, 1);
    if (type == Type::FREE_SPINS) {
        const auto found = freeSpinsCountByStake_.find(stake);
        return itemOf(type, found == freeSpinsCountByStake_.end() ? 1 : found->second);
    }
    // Only cash grows with the stake: a count of 50 at stake 4 pays 200, while a chest stays at
    // its plain count. The product is formed as a double, so it cannot overflow 32 bits before the
    // conversion.
    return itemOf(type, toInt32(double(rewardCount(type)) * (Type::isCashType(type) ? stake : 1)));
}

// Spins

Ref<SpinResult> SlotsModel::useSpin(
    const std::string& spinType, int betIndex, bool acceleratedMode, SpinResult* debugSpinResult)
{
    const Player* player = Player::current();
    // The index is checked for bonus spins too, although they ignore the chosen stake. This also
    // guarantees a non-empty stake list, which stakeOf() needs.
    if (!player || betIndex < 0 || betIndex >= std::ssize(betList_))
        return nullptr;
    // A prepared result is only credited. It costs nothing and skips the draw, the tutorial count,
    // the analytics and the CHANGE event.
    if (debugSpinResult) {
        debugSpinResult->spinType = spinType;
        grant(debugSpinResult->reward);
        return debugSpinResult;
    }

    std::int32_t stake = betList_[std::size_t(betIndex)];
    const bool paid = spinType == SpinType::DEFAULT;
    if (paid && std::int64_t(player->cashCount()) < stake) {
        // At the lowest stake there is no lower one to suggest.
        delegate_->showNoMoney(
            betIndex == 0 ? "NOT ENOUGHT CASH!" : "NOT ENOUGHT CASH. TRY LOWER THE STAKE!");
        return nullptr;
    }
    const Minigame* bonusSpins = nullptr;
    if (spinType == SpinType::BONUS_MINIGAME) {
        bonusSpins = nextBonusSpins();
        if (!bonusSpins)
            return nullptr;
        // Bonus spins bring their own stake, which replaces the one selected by `betIndex`.
        stake = stakeOf(*bonusSpins);
    }
    // Bonus spins and spins won on the machine share the FREE tables.
    const char* tableType = paid ? SpinType::DEFAULT : SpinType::FREE;
    const SlotMachineChanceTable* table = findTable(tableType, stake);
    // This has to be settled before anything is paid, so that a missing table costs the player
    // neither cash nor a spin.
    if (!table) {
        sosTrace("The slot machine has no rows of the type \"" + std::string(tableType) + "\" for the stake "
                + std::to_string(stake),
            SOSLog::ERROR);
        return nullptr;
    }

    if (paid)
        payStake(stake);
    else if (bonusSpins)
        removeBonusSpinFromAccount(*bonusSpins);
    else
        --freeSpins_;
    Ref<SpinResult> result = drawResult(*table, spinType);
    grant(result->reward);
    // Counted after the draw, because drawResult() passes on the number of spins already made: the
    // first paid spin sees 0. Free and bonus spins do not advance the tutorial.
    if (paid && tutorSpinCount() < TUTOR_SPINS)
        setTutorSpinCount(tutorSpinCount() + 1);
    gameManager()->analyticsManager()->sendDeltaDNAEvent(
        DDNASlotSpinEvent(spinType, stake, tutorSpinCount(), *result, acceleratedMode));
    dispatchEvent(CHANGE);
    return result;
}

// Lowering the reserved cash too keeps the lobby's cash bar unchanged until the reels have stopped.
void SlotsModel::payStake(std::int32_t stake)
{
    Player* player = Player::current();
    player->updateCashCount(-std::int64_t(stake), SOURCE_ID);
    player->setReservedCashCount(player->reservedCashCount() - stake);
}

// The steps build on each other: a random reward, then the tutorial's choice, which may replace it
// with null, then NO_WIN in place of null. The debug switch comes last, so it also overrides free
// spins chosen by the tutorial.
Ref<SpinResult> SlotsModel::drawResult(const SlotMachineChanceTable& table, const std::string& spinType)
{
    const auto draw = [&table] {
        Ref<SlotMachineReward> reward = table.getResult();
        return reward ? reward : SlotMachineReward::create(Type::NO_WIN);
    };
    auto result = make<SpinResult>();
    result->reward = draw();
    result->spinType = spinType;
    result->spinPattern = SpinPattern::getWeightedSpinPattern();
    delegate_->applyTutor(table.stake, tutorSpinCount(), *result, table);
    if (!result->reward)
        result->reward = SlotMachineReward::create(Type::NO_WIN);
    // Draws up to 100 times and then settles for NO_WIN, which ends the loop.
    for (int redraws = 0; debugDisableFreeSpins && result->reward->rewardType == Type::FREE_SPINS; ++redraws)
        result->reward = redraws < MAX_REDRAWS ? draw() : SlotMachineReward::create(Type::NO_WIN);
    return result;
}

// Accepts null and rewards that pay nothing, and ignores both.
void SlotsModel::grant(const SlotMachineReward* reward)
{
    if (reward && reward->isWin())
        delegate_->grant(reward->commodityItem);
}

// Picks among the reel symbols without regard to their weights. If the exclusions leave nothing,
// they are relaxed in two steps: first everything but the note is allowed, then the note as well.
// The result is null only if there are no reel symbols at all.
SlotMachineReward* SlotsModel::getRandomReward(const std::vector<std::string>& excludeIds) const
{
    const auto drawExcept = [this](const std::vector<std::string>& excluded) {
        std::vector<SlotMachineReward*> candidates;
        candidates.reserve(reelRewards_.size());
        for (SlotMachineReward* reward : reelRewards_)
            if (!contains(excluded, reward->rewardType))
                candidates.push_back(reward);
        return candidates.empty() ? nullptr : candidates[std::size_t(randomIndex(candidates.size()))];
    };
    SlotMachineReward* drawn = drawExcept(excludeIds);
    if (!drawn) // a repeated symbol is better than a cash note, which would look like a win
        drawn = drawExcept({Type::CASH_2});
    return drawn ? drawn : drawExcept({});
}

std::vector<std::string> SlotsModel::getRewardTypes(
    std::string_view pattern, const SlotMachineReward* reward, int reelsCount) const
{
    const auto count = std::size_t(reelsCount);
    const std::string won = reward ? reward->rewardType : Type::NO_WIN;
    // Any other win is shown as its own symbol on every reel.
    if (won != Type::NO_WIN && won != Type::CASH_1)
        return std::vector(count, won);

    // The note is excluded from the start, so that it does not turn up by chance beside the one
    // placed for CASH_1.
    std::vector<std::string> excluded{Type::CASH_2};
    const auto drawOther = [&] {
        const SlotMachineReward* drawn = getRandomReward(excluded);
        // emplace_back() returns the new element, so the drawn type is returned and at the same
        // time barred from later draws. This keeps the symbols different as long as enough types
        // remain.
        return excluded.emplace_back(drawn ? drawn->rewardType : "");
    };
    const bool oneNote = won == Type::CASH_1;
    // All reels but the last show the same symbol, and the last one breaks the row. With three
    // reels, CASH_1 can give dust, dust, cash2. For CASH_1 the short pattern is not treated this
    // way and falls through to the mixed symbols below.
    if (pattern == SpinPattern::TWISTING || (!oneNote && pattern == SpinPattern::TWISTING_SHORT)) {
        // One draw is copied to all these reels, which makes them match.
        std::vector<std::string> symbols(count - 1, drawOther());
        symbols.push_back(oneNote ? Type::CASH_2 : drawOther());
        return symbols;
    }
    std::vector<std::string> symbols;
    if (oneNote)
        symbols.emplace_back(Type::CASH_2);
    while (symbols.size() < count)
        symbols.push_back(drawOther());
    // The note was placed first to make sure that it is there; shuffling lets it land on any reel.
    if (oneNote)
        shuffle(symbols);
    return symbols;
}

// Bonus spins

void SlotsModel::deserializeBonusSpins(const Account& account)
{
    // exchange() stores the new id and returns the old one. Free spins survive another account
    // update for the same player but are not passed on to a different one.
    if (const std::string player = Player::playerId(""); std::exchange(playerId_, player) != player)
        freeSpins_ = 0;
    bonusSpinsAccount_.clear();
    for (const auto& item : account)
        if (item.type() == protocol::MINIGAME && item.powerup_type() >= protocol::SPIN_5
            && item.powerup_type() <= protocol::SPIN_50)
            bonusSpinsAccount_.push_back({item.powerup_type(), std::int32_t(item.quantity())});
    dispatchEvent(CHANGE);
}

void SlotsModel::fillPlayerMessage(protocol::PlayerMessage& message) const
{
    // Used-up bonus spins stay in the list, so they are sent with quantity 0.
    for (const Minigame& spins : bonusSpinsAccount_) {
        auto* item = message.add_account();
        item->set_type(protocol::MINIGAME);
        item->set_powerup_type(spins.type);
        item->set_quantity(std::uint32_t(spins.quantity));
    }
}

std::int32_t SlotsModel::totalBonusSpins() const
{
    std::int32_t total = 0;
    for (const Minigame& spins : bonusSpinsAccount_)
        total = addCounts(total, spins.quantity);
    return total;
}

bool SlotsModel::canPlay(const Minigame& bonusSpins) const
{
    // The empty check has to come first, since stakeOf() reads the front of the list.
    return !betList_.empty() && findTable(SpinType::FREE, stakeOf(bonusSpins));
}

/// If the machine lacks their stake, bonus spins are played at its lowest one.
std::int32_t SlotsModel::stakeOf(const Minigame& bonusSpins) const
{
    // With stakes 1, 5 and 10, bonus spins for 5 are played at 5, and those for 25 at 1.
    return contains(betList_, bonusSpins.getBet()) ? bonusSpins.getBet() : betList_.front();
}

void SlotsModel::addBonusSpin(const Minigame& drop)
{
    // There is one entry for each type, so a drop of a known type only raises its quantity.
    const auto found = std::ranges::find(bonusSpinsAccount_, drop.type, &Minigame::type);
    if (found != bonusSpinsAccount_.end())
        found->quantity = addCounts(found->quantity, drop.quantity);
    else
        bonusSpinsAccount_.push_back(drop);
    sendPlayerUpdate();
    dispatchEvent(CHANGE);
}

void SlotsModel::removeBonusSpinFromAccount(const Minigame& toPlay)
{
    const auto bonusSpins = std::ranges::find_if(bonusSpinsAccount_,
        [&](const Minigame& each) { return each.type == toPlay.type && each.quantity > 0; });
    // The entry is kept even when its quantity reaches 0; nextBonusSpins() skips it then.
    if (bonusSpins != bonusSpinsAccount_.end())
        --bonusSpins->quantity;
    sendPlayerUpdate();
    dispatchEvent(CHANGE);
}

// Spins with the lowest type value are played first. The pointer leads into bonusSpinsAccount_, so
// it must not be used after entries are added or the list is cleared.
const Minigame* SlotsModel::nextBonusSpins() const
{
    const Minigame* lowest = nullptr;
    for (const Minigame& bonusSpins : bonusSpinsAccount_)
        if (bonusSpins.quantity > 0 && (!lowest || bonusSpins.type < lowest->type))
            lowest = &bonusSpins;
    return lowest;
}

// Client data

int SlotsModel::storedBetIndex() const
{
    const int stored = gameManager()->clientDataManager()->getValue(BET_INDEX_KEY, 0).toInt32();
    // The stored index may come from a longer stake list: with 4 stakes, 7 becomes 3. An empty
    // list gives an upper limit of -1, and the outer max() turns that into 0.
    return std::max(0, std::min(stored, int(betList_.size()) - 1));
}

void SlotsModel::setStoredBetIndex(int index)
{
    gameManager()->clientDataManager()->setValue(BET_INDEX_KEY, index);
}

std::int32_t SlotsModel::tutorSpinCount() const
{
    return gameManager()->clientDataManager()->getValue(TUTOR_SPIN_COUNT_KEY, 0).toInt32();
}

void SlotsModel::setTutorSpinCount(std::int32_t count)
{
    gameManager()->clientDataManager()->setValue(TUTOR_SPIN_COUNT_KEY, count);
}

void SlotsModel::skipTutor()
{
    // Looks like a finished tutorial to useSpin(), which then stops counting.
    setTutorSpinCount(TUTOR_SPINS);
}

// Opening

MovieClipAsset* SlotsModel::animationAsset()
{
    // Created on first use, so the asset mode at that moment decides which version is loaded.
    if (!animationAsset_)
        animationAsset_ = make<MovieClipAsset>(
            layoutHelper()->isBigAssetMode() ? "heaven_hell_slot" : "heaven_hell_slot_480");
    return animationAsset_;
}

bool SlotsModel::isResoursesLoaded()
{
    return animationAsset()->loaded();
}

void SlotsModel::loadResources(Callback<> onComplete)
{
    onResourcesLoaded_ = std::move(onComplete);
    // Success and failure end the same way, so whoever waits has to check isResoursesLoaded(). The
    // member is emptied before the call, which lets the callback start another load with a new
    // callback of its own.
    const auto finish = [this] { std::exchange(onResourcesLoaded_, {})(); };
    animationAsset()->load({this, finish}, {this, finish});
}

void SlotsModel::commitLoadResources()
{
    // The flag is set even if a load is already running, so only the first call can start one.
    // Skipping a running load also keeps its waiting callback from being replaced by an empty one.
    if (!std::exchange(loadCommitted_, true) && !animationAsset()->loading())
        loadResources({});
}

void SlotsModel::showDialog()
{
    if (betList_.empty()) {
        sosTrace("The slot machine has no tables", SOSLog::WARNING);
        return;
    }
    if (!isResoursesLoaded())
        delegate_->showLoadingWheel(true);
    loadResources({this, &SlotsModel::openDialog});
}

void SlotsModel::openDialog()
{
    // The wheel goes away after a failure too. The tables are checked again because new static
    // data may have arrived during the load.
    delegate_->showLoadingWheel(false);
    if (isResoursesLoaded() && !betList_.empty())
        delegate_->openDialog();
}

// Developer tools

void SlotsModel::addDebugZeroStake()
{
    // An existing table for stake 0 means that the prizes are already there; adding them again
    // would double the rows.
    if (findTable(SpinType::DEFAULT, 0))
        return;
    constexpr std::pair<const char*, std::int32_t> prizes[] = {{Type::CASH_2, 10}, {Type::CASES, 50},
        {Type::PACKS, 100}, {Type::SACKS, 300}, {Type::VAULTS, 1000}, {Type::GOLD_CHEST, 1},
        {Type::SUPER_CHEST, 1}, {Type::DUST, 1}, {Type::INSTABINGO, 1}, {Type::THREE_DAUBS, 1}};
    for (const auto& [type, quantity] : prizes) {
        // All ten prizes have the weight 10, so each has a chance of 10 in 100.
        const auto reward = SlotMachineReward::create(type, itemOf(type, quantity), 10);
        // This also adds 0 to the stake list, ahead of the positive stakes, so their bet indexes
        // move up by one.
        addToTable(SpinType::DEFAULT, 0, reward);
        addToTable(SpinType::FREE, 0, reward);
        // A type that the reels already show keeps its present reward, so no symbol becomes more
        // frequent.
        if (std::ranges::none_of(
                reelRewards_, [&reward](const auto& each) { return each->rewardType == reward->rewardType; }))
            reelRewards_.push_back(reward);
    }
}
