/*
 * Keeps one view per chest type that is stored from the slot machine and animates the views along
 * a row. refresh compares the stored chests with the entries, adds the new types off stage and
 * slides them in while the older ones make room. A tap leads to openChest, which takes one chest
 * out of storage, runs the take-out command and drops the view if that was the last of its type.
 * Places depend on the number of entries, so alignChests runs after it changes.
 */
#include "game/features/slots/SlotsChestPile.h"

#include "game/features/chests/ChestPartsView.h"
#include "game/features/chests/ChestTakeOutCommand.h"
#include "game/features/slots/slotsLayout.h"
#include "game/models/chests/ChestsData.h"
#include "game/models/slots/SlotsModel.h"
#include "runtime/core/Clock.h"

namespace {

constexpr double CHEST_SCALE = 0.777;
constexpr double TILT = radians(20);
constexpr double OVERSHOOT = 20;

}

SlotsChestPile::SlotsChestPile()
{
    place(this, slots::CHEST_PILE);
}

SlotsChestPile::~SlotsChestPile() = default;

std::vector<std::int32_t> SlotsChestPile::storedTypes()
{
    // One element per stored chest, so a type with three chests appears three times and can be
    // counted.
    std::vector<std::int32_t> types;
    for (const StoredChest& chest : gameManager()->chestsData()->storedChests())
        if (chest.source == SlotsModel::SOURCE_ID)
            types.push_back(chest.type);
    return types;
}

void SlotsChestPile::refresh(bool justWon)
{
    const std::size_t shown = chests_.size();
    const std::vector<std::int32_t> types = storedTypes();
    // Searching chests_ again for each element keeps a type that occurs twice from getting two
    // views.
    for (const std::int32_t type : types)
        if (std::ranges::find(chests_, type, &Entry::type) == chests_.end())
            addChest(type);
    if (chests_.size() > shown)
        alignChests(shown, 0.3);
    for (std::size_t i = shown; i < chests_.size(); ++i)
        slideIn(i, 0.2 * double(i - shown), justWon);
    for (const Entry& chest : chests_)
        chest.view->setCountValue(int(std::ranges::count(types, chest.type)));
}

void SlotsChestPile::addChest(std::int32_t type)
{
    ChestPartsView* view = addChild(make<ChestPartsView>(type, CHEST_SCALE));
    view->setX(offStageX());
    view->setRotation(-TILT);
    view->setCountValueProperties(int(50 * pxScale()), int(57 * pxScale()));
    view->setHandCursor(true);
    // Captures the type, not the index, which shifts when an earlier entry is erased.
    view->addEventListener(TOUCH, {this, [this, type](const Touch& touch) {
        if (touch.phase == TouchPhase::ended && !touch.cancelled)
            openChest(type);
    }});
    chests_.push_back({type, view});
}

void SlotsChestPile::slideIn(std::size_t index, double delay, bool withSmoke)
{
    ChestPartsView* chest = chests_[index].view;
    const double x = restX(index);
    auto& overshoot = animationClock.tween(chest, 0.35, Ease::in).to(X, x).after(delay).then(0.08);
    overshoot.to(X, x + OVERSHOOT * pxScale())
        .to(ROTATION, TILT)
        .then(0.45, Ease::outBack)
        .to(X, x)
        .to(ROTATION, 0);
    // The smoke starts with the overshoot, at the moment the chest reaches its place.
    if (withSmoke)
        overshoot.onStart({chest, &ChestPartsView::showSmokeExplosion});
}

// Moves the first `count` chests to their places.
void SlotsChestPile::alignChests(std::size_t count, double delay)
{
    for (std::size_t i = 0; i < count; ++i) {
        animationClock.removeTweens(chests_[i].view);
        animationClock.tween(chests_[i].view, 0.25).to(X, restX(i)).to(ROTATION, 0).after(delay);
    }
}

// The oldest is at the right end, and a single chest is in the middle.
double SlotsChestPile::restX(std::size_t index) const
{
    // With three chests the places are 140, 70 and 0 design pixels. A single one would divide zero
    // by zero, hence the fixed half.
    const double last = double(chests_.size() - 1);
    return CHESTS_CONTAINER_WIDTH * pxScale() * (last == 0 ? 0.5 : (last - double(index)) / last);
}

double SlotsChestPile::offStageX() const
{
    return globalToLocal({0, 0}).value_or(Point{}).x - 200 * pxScale();
}

void SlotsChestPile::openChest(std::int32_t type)
{
    if (gameManager()->slotsModel()->freeSpins() > 0 || std::ranges::count(storedTypes(), type) == 0)
        return;
    const Ref<ChestData> chest = ChestData::create(type);
    if (!chest->canBeOpened())
        return;
    // Taken out of storage first, so the count below no longer includes it.
    gameManager()->chestsData()->removeStoredChestBySourceAndType(SlotsModel::SOURCE_ID, type);
    constexpr bool overCurrent = true, handleSoundtrackVolume = false, showReservedDrops = false;
    make<ChestTakeOutCommand>(chest, Callback<>(), nullptr, overCurrent, SlotsModel::SOURCE_ID, std::nullopt,
        handleSoundtrackVolume, showReservedDrops)
        ->execute();
    hasOpenedChest_ = true;

    const auto entry = std::ranges::find(chests_, type, &Entry::type);
    if (const int left = int(std::ranges::count(storedTypes(), type)); left > 0) {
        entry->view->setCountValue(left);
    } else {
        entry->view->destroy();
        chests_.erase(entry);
    }
    alignChests(chests_.size(), 0);
}

void SlotsChestPile::slideOut()
{
    setTouchable(false);
    for (std::size_t i = 0; i < chests_.size(); ++i) {
        animationClock.removeTweens(chests_[i].view);
        // The leftmost leaves first: of three chests, index 2 starts at once and index 0 after
        // 0.12 seconds.
        animationClock.tween(chests_[i].view, 0.15)
            .to(X, offStageX())
            .after(0.06 * double(chests_.size() - 1 - i));
    }
}
